#include "client/exp/window/control_bar.h"

CexpControlBar::CexpControlBar(int number, const QString& title, QWidget* mainWindow)
    : QDockWidget(title, mainWindow)
{
    setObjectName(QString::number(number));
    connect(this, &QDockWidget::dockLocationChanged, this, [this](Qt::DockWidgetArea side) {
        setFeatures(features().setFlag(DockWidgetVerticalTitleBar,
                                       side == Qt::TopDockWidgetArea || side == Qt::BottomDockWidgetArea));
    });
}
