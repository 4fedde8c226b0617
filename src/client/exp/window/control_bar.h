// A pane at the side of the main window. What it shows is put in with setWidget(). At the top or bottom its
// caption stands upright at the left, which leaves the height to the content.
#pragma once

#include <QDockWidget>

class CexpControlBar : public QDockWidget
{
    Q_OBJECT
public:
    // The number is also the name under which the pane's place is stored.
    CexpControlBar(int number, const QString& title, QWidget* mainWindow);

protected:
    void paintEvent(QPaintEvent*) override;

private:
    void DrawCaption();
};
