// The box of translation styles on the translation bar: the styles of the active document's direction, with
// the one in force. On an upright bar a button stands in its place.
#pragma once

#include <QObject>
#include <QPointer>
#include <QStringList>

class QAction;
class QComboBox;
class QToolBar;

class StyleBox : public QObject
{
    Q_OBJECT
public:
    static constexpr int Number = 6434;

    using QObject::QObject;

    QAction* makeControl(QToolBar& bar); // none for an upright bar
    // Selects the style of this name, else the first whose name begins with it, else the first.
    void fill(const QStringList& styles, const QString& current);
    void enable(bool on);

signals:
    void chosen(const QString& style);
    void left(); // without another choice

private:
    void show();
    void choose(int index);

    class Box;

    QPointer<QComboBox> box;
    QStringList names;
    int selected = -1;
    bool enabled = true;
};
