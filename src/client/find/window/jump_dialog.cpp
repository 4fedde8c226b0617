/*
 * Turns three buttons into one signal that carries a sentence number, and does not close after a
 * jump. The receiver does the jumping.
 */
#include "client/find/window/jump_dialog.h"

#include <QDialogButtonBox>
#include <QFormLayout>
#include <QIntValidator>
#include <QLineEdit>
#include <QPushButton>

#include <limits>

CfindJumpSentenceDlg::CfindJumpSentenceDlg(QWidget* window, int sentence)
    : Dialog(window, 737, u"文番号へジャンプ"_qs)
{
    constexpr int last = std::numeric_limits<int>::max();
    auto* number = platform::numbered(6017, new QLineEdit(QString::number(sentence), this));
    // Limits the field to whole numbers from 0 to the largest int. An emptied field is read as 0
    // by toInt().
    number->setValidator(new QIntValidator(0, last, number));
    number->selectAll();
    auto* buttons = addButtons({{6027, u"ジャンプ(&J)"_qs},
                                {6031, u"先頭へ(&T)"_qs},
                                {6034, u"末尾へ(&B)"_qs},
                                {cancel, u"閉じる"_qs}});
    auto* form = new QFormLayout(this);
    form->addRow(u"文番号(&N)"_qs, number);
    form->addRow(buttons);

    // The target is a function because the number must be read at the click, not when the dialog
    // is built.
    const auto onClick = [this, number](int id, auto target) {
        connect(platform::control<QPushButton>(*this, id), &QPushButton::clicked, this,
                [this, number, target] {
                    emit jumpWanted(target());
                    number->selectAll(); // the next number is typed over it
                });
    };
    onClick(6027, [number] { return number->text().toInt(); });
    onClick(6031, [] { return 1; });
    // The document's length is not known here, so the largest int stands for the end and the
    // receiver has to cope with it.
    onClick(6034, [] { return last; });
}
