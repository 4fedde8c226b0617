// What every program with windows does first.
#pragma once

#include <QString>

class QApplication;

namespace platform {

// Title, fonts and the Japanese texts of Qt's own dialogs.
void setUpApplication(QApplication&, const QString& title);

} // namespace platform
