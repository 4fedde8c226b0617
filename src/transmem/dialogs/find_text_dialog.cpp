/*
 * Asks for a text to search for and its options. The form carries the values between the controls
 * and a TmFindOptions, and accept() takes them over before the dialog closes. AskFindText lets the
 * dialog work on a copy and hands that back only after a confirmed search for a text that is not
 * empty.
 */
#include "transmem/dialogs/find_text_dialog.h"

#include "platform/window/form.h"

#include <QDialogButtonBox>
#include <QPushButton>
#include <QScreen>
#include <QStyle>

namespace {

class CFindTextDlg : public platform::Dialog
{
public:
    CFindTextDlg(QWidget* owner, TmFindOptions& options) : Dialog(owner, 152, u"文字列を検索"_qs), form(*this)
    {
        auto* text = form.text(1089, u"検索文字列(&N):"_qs, options.text);
        form.check(1090, u"大文字と小文字を区別する(&C)"_qs, options.matchCase);
        form.check(1092, u"単語単位で探す(&W)"_qs, options.wholeWord)->setEnabled(false);
        auto* find = platform::numbered(1091, new QPushButton(u"次を検索(&F)"_qs, this));
        QDialogButtonBox* buttons = addButtons({{cancel, u"キャンセル"_qs}});
        buttons->addButton(find, QDialogButtonBox::AcceptRole);
        find->setDefault(true);
        form.add(buttons);

        const auto update = [=](const QString& typed) { find->setEnabled(!typed.isEmpty()); };
        connect(text, &QLineEdit::textChanged, this, update);
        form.show();
        // Filling the box with an empty text changes nothing and so sends no textChanged; without
        // this call the button would start enabled.
        update(text->text());
        text->selectAll();
        resize(360, sizeHint().height());
        if (owner) { // beside the text that is searched
            const QRect place(owner->mapToGlobal(QPoint()), owner->size());
            const int title = style()->pixelMetric(QStyle::PM_TitleBarHeight);
            // The lowest top edge at which title bar and dialog still fit: with the screen's
            // bottom at 1039, a height of 150 and a title of 30 it is 859.
            const int lowest = screen()->availableGeometry().bottom() - height() - title;
            move(place.right() / 2, std::min(place.top(), lowest));
        }
    }

    void accept() override
    {
        form.take();
        Dialog::accept();
    }

private:
    platform::Form form;
};

} // namespace

bool AskFindText(QWidget* owner, TmFindOptions& options)
{
    TmFindOptions edited = options;
    // An empty text counts as cancelled, even if the dialog was accepted.
    if (!CFindTextDlg(owner, edited).run() || edited.text.empty())
        return false;
    options = edited;
    return true;
}
