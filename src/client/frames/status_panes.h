// The status bar: the message, and what is true of the active document, the memory search and the keyboard.
#pragma once

#include <QObject>
#include <QString>

#include <vector>

class CqvDeskMainFrame;
class QLabel;

class StatusPanes : public QObject
{
    Q_OBJECT
public:
    explicit StatusPanes(CqvDeskMainFrame& frame);

    void setText(const QString& text);
    void update();

protected:
    bool eventFilter(QObject*, QEvent*) override;

private:
    CqvDeskMainFrame& frame;
    QString lastText;
    QLabel* message;
    std::vector<QLabel*> panes;
};
