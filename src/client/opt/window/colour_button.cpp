/*
 * Keeps a colour as a QColor, paints it on the button and converts it to the packed number when
 * read or set. colourChosen() is emitted only after the user picked a colour, not when code calls
 * SetColor().
 */
#include "client/opt/window/colour_button.h"

#include "platform/window/fonts.h"
#include "platform/window/standard_dialogs.h"

#include <QPainter>

CoptColorButton::CoptColorButton(QWidget* parent) : QPushButton(parent)
{
    setAutoDefault(false);
    connect(this, &QPushButton::clicked, this, &CoptColorButton::choose);
}

std::uint32_t CoptColorButton::GetColor() const
{
    return platform::fromQColor(shown);
}

void CoptColorButton::SetColor(std::uint32_t colour)
{
    shown = platform::toQColor(colour);
    update();
}

void CoptColorButton::choose()
{
    if (const auto chosen = platform::askColour(this, shown)) {
        SetColor(platform::fromQColor(*chosen));
        emit colourChosen();
    }
}

QSize CoptColorButton::sizeHint() const
{
    const int height = QPushButton::sizeHint().height();
    return {2 * height, height};
}

void CoptColorButton::paintEvent(QPaintEvent* event)
{
    QPushButton::paintEvent(event);
    // A disabled button shows no colour.
    if (!isEnabled())
        return;
    constexpr int margin = 5;
    QPainter painter(this);
    painter.setPen(Qt::black);
    painter.setBrush(shown);
    // The extra 1 makes up for the outline: a width of 40 gives a rectangle of 29, drawn 30 wide,
    // with 5 left on both sides. A pressed button shifts it by one pixel.
    painter.drawRect(
        rect().adjusted(margin, margin, -margin - 1, -margin - 1).translated(isDown(), isDown()));
}

void addColourButton(platform::Form& form, int id, const QString& label, std::uint32_t& colour)
{
    auto* button = form.add(id, label, new CoptColorButton);
    button->setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Fixed);
    // `colour` is held by reference, so it must outlive the form.
    form.tie([=, &colour] { button->SetColor(colour); }, [=, &colour] { colour = button->GetColor(); });
}
