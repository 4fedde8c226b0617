// The web engine of this system, for windows that show pages.
#pragma once

namespace platform {

// Before the application object is made, in every program that shows pages. They are drawn without graphics
// drivers: loading these would take half of the program's start, and many remote desktops have none.
void prepareWebEngine();
// After it is made: programs that this one starts are to use the drivers.
void endWebEnginePreparation();

} // namespace platform
