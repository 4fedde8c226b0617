/*
 * Asks for the name and comment of a new or an existing memory, and what to do with an entry that
 * is there already. The two dialogs for memories tie their boxes to a TmMemoryInformation: showing
 * the form fills the boxes, and accept() takes the texts back. They are run through ask(), which
 * hands the result to the caller only on success. The question about an entry has no form; each of
 * its buttons stores its answer and closes the dialog.
 */
#include "transmem/dialogs/memory_dialogs.h"

#include "client/project/models/message_box.h"
#include "platform/window/dialog_items.h"
#include "platform/window/form.h"
#include "transmem/dialogs/text_length.h"
#include "transmem/models/string_resources.h"
#include "transmem/models/tm_setting.h"

#include <QDialogButtonBox>
#include <QLabel>
#include <QPushButton>
#include <QVBoxLayout>

namespace {

constexpr int NameMissing = 173; // string resource

QString shownFile(const platform::Path& file)
{
    return QString::fromStdString(mavo::RemoveExtension(file).native());
}

// Gives the form two functions, one that fills the box and one that reads it back. They hold
// `value` by reference, so it must live as long as the form uses them; the box is held as a
// pointer.
void tie(platform::Form& form, QLineEdit* box, std::u16string& value)
{
    form.tie([=, &value] { box->setText(QString::fromStdU16String(value)); },
             [=, &value] { value = box->text().toStdU16String(); });
}

void tie(platform::Form& form, QPlainTextEdit* box, std::u16string& value)
{
    form.tie([=, &value] { box->setPlainText(QString::fromStdU16String(value)); },
             [=, &value] { value = box->toPlainText().toStdU16String(); });
}

} // namespace

namespace mavo {

class TmAddMemoryDialog : public platform::Dialog
{
public:
    TmAddMemoryDialog(QWidget* owner, TmMemoryInformation& information)
        : Dialog(owner, 170, u"辞書"_qs), information(information), form(*this)
    {
        form.fixedText(1096, u"ファイル名(&F):"_qs, shownFile(information.file));
        tie(form, form.add(1097, u"名称(&N):"_qs, new QLineEdit(this)), information.name);
        auto* comment = form.add(1098, u"コメント(&C):"_qs, new QPlainTextEdit(this));
        // Tab moves on to the next control instead of going into the comment as a character.
        comment->setTabChangesFocus(true);
        comment->setFixedHeight(comment->fontMetrics().lineSpacing() * 4);
        tie(form, comment, information.comment);
        form.add(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}));
        form.show();
        // The name is what there is to type; the file name above it is fixed.
        platform::DlgSetFocusItem(this, 1097);
        resize(480, sizeHint().height());
    }

    void accept() override
    {
        form.take();
        // The old extension goes first, so that a file which already has one does not end up with
        // two. The form does not touch `file`, which it only shows.
        information.file = AddTmMemoryExtension(RemoveExtension(information.file));
        Dialog::accept();
    }

private:
    TmMemoryInformation& information;
    platform::Form form;
};

} // namespace mavo

namespace {

class CDlgName : public platform::Dialog
{
public:
    CDlgName(QWidget* owner, TmMemoryInformation& information)
        : Dialog(owner, 162, u"名称変更"_qs), form(*this)
    {
        form.fixedText(1069, u"ファイル名(&F):"_qs, shownFile(information.file));
        tie(form, form.add(1068, u"名称(&N):"_qs, new QLineEdit(this)), information.name);
        tie(form, form.add(1027, u"コメント(&C):"_qs, new QLineEdit(this)), information.comment);
        // The length of the name is checked before that of the comment, and && stops at the first
        // that fails, so the user hears of one fault at a time.
        form.mustHold(
            [this] { return ValidateTextLength(*this, 1068, 32) && ValidateTextLength(*this, 1027, 256); });
        form.mustHold([this] { return hasName(); });
        form.add(addButtons({{ok, u"OK"_qs}, {cancel, u"キャンセル"_qs}}));
        form.show();
        platform::DlgSetFocusItem(this, 1068);
        resize(480, sizeHint().height());
    }

    void accept() override
    {
        // Checked before take(), so that text which fails stays in the boxes and does not reach
        // the information.
        if (!form.isValid())
            return;
        form.take();
        Dialog::accept();
    }

private:
    // Besides testing, it tells the user and puts the focus back on the name, ready for typing.
    bool hasName()
    {
        if (!platform::DlgGetItemText(this, 1068).isEmpty())
            return true;
        mavo::DisplayMessageBox(mavo::LoadStringResource(NameMissing), MessageKind::Warning, this);
        platform::DlgSetFocusItem(this, 1068);
        return false;
    }

    platform::Form form;
};

// Shows the existing entry read-only and offers four answers. The caller reads `answer` after
// run().
class COverWrite : public platform::Dialog
{
public:
    COverWrite(QWidget* owner, const std::u16string& entry) : Dialog(owner, 166, u"上書き確認"_qs)
    {
        auto* shown = platform::numbered(1067, new QPlainTextEdit(QString::fromStdU16String(entry), this));
        shown->setReadOnly(true);
        shown->setTabChangesFocus(true);
        auto* column = new QVBoxLayout(this);
        column->addWidget(new QLabel(u"同じ文が既に存在します。上書きしますか？"_qs, this));
        column->addWidget(shown);
        column->addWidget(addAnswers());
        resize(520, sizeHint().height());
    }

    // Stays at Skip unless a button is clicked, so an entry is never overwritten without a click
    // or key on a button.
    TmOverwriteAnswer answer = TmOverwriteAnswer::Skip;

private:
    QWidget* addAnswers()
    {
        // In the order on screen, which is not that of the enum's values; those serve as the
        // numbers of the buttons.
        const std::pair<TmOverwriteAnswer, QString> answers[] = {
            {TmOverwriteAnswer::Overwrite, u"上書き(&O)"_qs},
            {TmOverwriteAnswer::OverwriteAll, u"全て上書き(&A)"_qs},
            {TmOverwriteAnswer::Skip, u"スキップ(&S)"_qs},
            {TmOverwriteAnswer::SkipAll, u"全てスキップ(&X)"_qs},
        };
        auto* row = new QWidget(this);
        auto* beside = new QHBoxLayout(row);
        beside->setContentsMargins({});
        beside->addStretch();
        for (const auto& [meaning, text] : answers) {
            auto* button = platform::numbered(int(meaning), new QPushButton(text, row));
            beside->addWidget(button);
            // The answer is copied into the handler, as the array is gone by the time of a click.
            // It is stored before accept(), which ends run().
            connect(button, &QPushButton::clicked, this, [this, meaning = meaning] {
                answer = meaning;
                accept();
            });
        }
        platform::control<QPushButton>(*row, int(TmOverwriteAnswer::Overwrite))->setFocus();
        return row;
    }
};

} // namespace

// The dialogs write into a copy, so that a cancelled one leaves no trace.
template <class Dialog> static bool ask(QWidget* owner, TmMemoryInformation& information)
{
    // Both dialogs keep references into `edited`. The dialog is a temporary of the condition below
    // and is destroyed with it, so nothing refers to the copy any more when it is moved from.
    TmMemoryInformation edited = information;
    if (!Dialog(owner, edited).run())
        return false;
    information = std::move(edited);
    return true;
}

bool AskNewMemory(QWidget* owner, TmMemoryInformation& information)
{
    return ask<mavo::TmAddMemoryDialog>(owner, information);
}

bool AskMemoryName(QWidget* owner, TmMemoryInformation& information)
{
    return ask<CDlgName>(owner, information);
}

TmOverwriteAnswer AskOverwriteEntry(QWidget* owner, const std::u16string& entry)
{
    COverWrite dialog(owner, entry);
    // A dialog that was closed without an answer skips this one entry only; the next equal entry
    // brings the question again.
    return dialog.run() ? dialog.answer : TmOverwriteAnswer::Skip;
}
