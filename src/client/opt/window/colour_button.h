// A button that shows a colour and lets the user choose another one.
#pragma once

#include "platform/window/form.h"

#include <QColor>
#include <QPushButton>

class CoptColorButton : public QPushButton
{
    Q_OBJECT
public:
    explicit CoptColorButton(QWidget* parent = nullptr);

    // As settings hold it: 0x00BBGGRR.
    std::uint32_t GetColor() const;
    void SetColor(std::uint32_t colour);

    QSize sizeHint() const override;

signals:
    void colourChosen(); // by the user

protected:
    void paintEvent(QPaintEvent*) override;

private:
    void choose();
    QColor shown = Qt::black;
};

void addColourButton(platform::Form& form, int id, const QString& label, std::uint32_t& colour);
