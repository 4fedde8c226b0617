// The web engine of this system, for windows that show pages.
#pragma once

namespace platform {

// Before the application object is made, in every program that shows pages.
void prepareWebEngine();

} // namespace platform
