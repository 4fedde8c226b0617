// A pane at the side of the main window, with a slim caption. What it shows is put in with setWidget().
#pragma once

#include <QDockWidget>

class CexpControlBar : public QDockWidget
{
    Q_OBJECT
public:
    // The number is also the name under which the pane's place is stored.
    CexpControlBar(int number, const QString& title, QWidget* mainWindow);
};
