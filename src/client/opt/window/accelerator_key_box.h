// The box that shows which keys are pressed in it, to give them to a command. Tab leaves it; every other key
// belongs to it, also those that else close a dialog or press its buttons.
#pragma once

#include "platform/window/keys.h"

#include <QLineEdit>

class CoptAccelKeyEdit : public QLineEdit
{
    Q_OBJECT
public:
    explicit CoptAccelKeyEdit(QWidget* parent = nullptr);

    platform::PackedKey GetAccelKey() const { return key; } // 0: none that a command can have
    void ClearKey();

signals:
    void keyChanged();

protected:
    bool event(QEvent*) override;
    void focusOutEvent(QFocusEvent*) override;
    void contextMenuEvent(QContextMenuEvent*) override {}

private:
    void take(const QKeyEvent&);

    platform::PackedKey key = 0;
};
