/*
 * Keeps the style names and the selected index apart from the combo box that shows them, so that a
 * box made later starts with the same choice. fill() and enable() change this state, and show()
 * writes it into the box if there is one. A pick by the user comes back through choose(), which
 * tells a new choice from a repeated one.
 */
#include "client/frames/style_box.h"

#include <QAbstractItemView>
#include <QComboBox>
#include <QToolBar>

#include <algorithm>

namespace {

constexpr int boxWidth = 200;

} // namespace

// Tells when its list closes, also without a choice.
class StyleBox::Box : public QComboBox
{
public:
    explicit Box(StyleBox& owner) : owner(owner) {}

    void hidePopup() override
    {
        // Has to be read before the base class hides the list; afterwards it would be false.
        const bool wasOpen = view()->isVisible();
        QComboBox::hidePopup();
        if (wasOpen) // the list gives the focus back to the box first
            QMetaObject::invokeMethod(&owner, &StyleBox::left, Qt::QueuedConnection);
    }

private:
    StyleBox& owner;
};

QAction* StyleBox::makeControl(QToolBar& bar)
{
    if (bar.orientation() == Qt::Vertical)
        return nullptr;
    box = new Box(*this);
    box->setObjectName(QString::number(Number));
    box->setFixedWidth(boxWidth);
    box->setToolTip(u"翻訳スタイル"_qs);
    show();
    connect(box, &QComboBox::activated, this, &StyleBox::choose);
    return bar.addWidget(box);
}

void StyleBox::fill(const QStringList& styles, const QString& current)
{
    names = styles;
    selected = int(names.indexOf(current));
    // With the names "Standard" and "Business", "bus" equals neither but begins the second, so 1
    // is selected; "xyz" selects 0, and an empty list gives -1.
    if (selected < 0) {
        const auto similar = std::ranges::find_if(
            names, [&](const QString& name) { return name.startsWith(current, Qt::CaseInsensitive); });
        selected = similar != names.end() ? int(similar - names.begin()) : names.isEmpty() ? -1 : 0;
    }
    show();
}

void StyleBox::enable(bool on)
{
    enabled = on;
    // The names go too, so after enable(true) the box stays grey until fill() brings new ones.
    if (!on)
        fill({}, {});
    show();
}

void StyleBox::show()
{
    if (!box)
        return;
    box->clear();
    box->addItems(names);
    box->setCurrentIndex(selected);
    box->setEnabled(enabled && !names.isEmpty());
}

void StyleBox::choose(int index)
{
    if (index == selected) {
        emit left();
        return;
    }
    selected = index;
    emit chosen(names.value(index));
}
