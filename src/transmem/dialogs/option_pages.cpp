/*
 * Builds the page for searches and the page for new entries on one shared copy of the settings.
 * build() ties the controls to fields of the copy, ResetPage() changes the copy and refreshes the
 * controls, and store() calls the base class and then assigns the whole copy to the application.
 * Until that assignment the application still holds the former values, and both pages need them:
 * to see whether a name was changed, and to bring back a date or creator when an automatic value
 * is switched off.
 */
#include "transmem/dialogs/option_pages.h"

#include "client/project/models/message_box.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/window/dialog_items.h"
#include "platform/window/stored_text.h"
#include "transmem/dialogs/text_length.h"
#include "transmem/models/string_resources.h"

#include <QLabel>
#include <QSlider>

#include <ctime>

using platform::fromQString;
using platform::toQString;

namespace {

constexpr int LongestName = 128, LongestComment = 256; // bytes
constexpr int Items = 1006, Date = 1026;
constexpr int DateFormWrong = 112, NoSuchDate = 121; // string resources

std::string currentDate()
{
    return CTransMemApp::ConvertDate(std::time(nullptr));
}

// A text of a length that a memory takes. Nobody could mend one that is disabled.
QLineEdit* addName(platform::Form& form, QWidget& page, int id, const QString& label, std::string& value)
{
    auto* box = form.text(id, label, value);
    // The check runs long after this function has returned, so box and id are captured by value
    // and only the page by reference.
    form.mustHold([=, &page] { return !box->isEnabled() || ValidateTextLength(page, id, LongestName); });
    return box;
}

// A name that follows the document goes on doing so unless the user has written another one.
void keepTyped(const std::string& shown, const std::string& written, std::string& typed)
{
    // An empty typed name stands for following the document. If "a.txt" was shown and is still
    // there, typed stays as it is; if "b.txt" was written, typed becomes "b.txt"; if the name of
    // the current document was written, typed becomes empty.
    if (written != shown)
        typed = written == CTransMemApp::NameOfDocument() ? std::string() : written;
}

} // namespace

CPageTM::CPageTM(std::shared_ptr<EditedTmSettings> settings)
    : TmSettingPage(139, u"検索オプション"_qs), settings(std::move(settings))
{}

void CPageTM::build(platform::Form& form)
{
    // The ties keep references into this object, which lives as long as the page because the page
    // shares its ownership.
    TmPaneSettings& values = settings->values;
    platform::Form& search = form.group(u"検索"_qs);
    search.check(1011, u"大、小文字を区別しない(&U)"_qs, values.ignoresCase);
    search.check(1014, u"スペースや句点などの違いを無視する(&I)"_qs, values.ignoresSpaces);
    search.check(1084, u"文型一致で再帰検索を使用する(&K)"_qs, values.findsRecursivePattern);
    AddLeastScore(search);

    platform::Form& shown = form.group(u"表示"_qs);
    shown.number(Items, u"表示件数(&N):"_qs, values.items, 1, 999);
    // The range of 1 to 999 says nothing about an empty box, so that is refused here, with the
    // focus put back into it.
    shown.mustHold([this] {
        if (!platform::DlgGetItemText(this, Items).isEmpty())
            return true;
        CmsgApi::instance().Display(window(), MessageKind::Box | MessageKind::Warning, MessageId::NotANumber);
        platform::DlgSetFocusItem(this, Items);
        return false;
    });
    platform::Form& columns = shown.line(u"表示項目:"_qs);
    columns.check(1033, u"訳文(&T)"_qs, values.showsTranslation);
    columns.check(1036, u"登録情報(&J)"_qs, values.showsInformation);
    AddOrder(form.group(u"表示順"_qs));
}

void CPageTM::AddLeastScore(platform::Form& form)
{
    platform::Form& line = form.line(u"一致率(&P)："_qs);
    auto* slider = line.add(1082, {}, new QSlider(Qt::Horizontal, this));
    slider->setRange(10, 100);
    slider->setTickPosition(QSlider::TicksBelow);
    slider->setTickInterval(10);
    auto* shown = line.add(1094, {}, new QLabel(this));
    // Room for the longest text, so that the label keeps its width between 10 and 100 percent.
    shown->setMinimumWidth(shown->fontMetrics().horizontalAdvance(u"【100%】"_qs));
    const auto show = [=](int percent) { shown->setText(u"【%1%】"_qs.arg(percent)); };
    connect(slider, &QSlider::valueChanged, this, show);
    // setRange() has already raised the slider from 0 to 10, before the connection was made. A
    // stored rate of 10 would then cause no valueChanged, and the label would stay empty without
    // this call.
    show(slider->value());
    int& rate = settings->values.rate;
    // The slider keeps to its range: a rate of 5 is shown as 10 and also comes back as 10.
    form.tie([=, &rate] { slider->setValue(rate); }, [=, &rate] { rate = slider->value(); });
}

void CPageTM::AddOrder(platform::Form& form)
{
    TmPaneSettings& values = settings->values;
    form.radio(1053, u"登録日時(降順)"_qs, values.sortBy, 0);
    platform::Form& creator = form.line();
    auto* byCreator = creator.radio(1055, u"作成者"_qs, values.sortBy, 1);
    // The name box is usable only while its order is chosen. A disabled box passes the length
    // check in addName(), so a long name there can't block the page.
    platform::Form::enableWith(byCreator, {addName(creator, *this, 1029, {}, values.sortUserName)});
    platform::Form& document = form.line();
    auto* byDocument = document.radio(1057, u"文書名"_qs, values.sortBy, 2);
    platform::Form::enableWith(byDocument, {addName(document, *this, 1032, {}, values.sortDocumentName)});
}

void CPageTM::store()
{
    TmSettingPage::store();
    TmPaneSettings& values = settings->values;
    // Has to come before the assignment below: afterwards the shown and the written name would be
    // equal and a newly typed one would go unnoticed.
    keepTyped(settings->application.settings.sortDocumentName, values.sortDocumentName,
              values.typedSortDocumentName);
    // This hands over the fields of the other page too, as both work on the same copy.
    settings->application.settings = values;
}

void CPageTM::ResetPage()
{
    TmPaneSettings& values = settings->values;
    const TmPaneSettings initial;
    values.ignoresCase = values.ignoresSpaces = values.findsRecursivePattern = true;
    values.ignoresCharacterForms = initial.ignoresCharacterForms;
    values.difference = initial.difference;
    values.items = initial.items;
    values.rate = initial.rate;
    values.showsTranslation = initial.showsTranslation;
    values.showsInformation = initial.showsInformation;
    values.sortBy = initial.sortBy;
    // Both names start from the present user and document and not from what was typed before.
    values.sortUserName = settings->application.logonName;
    values.sortDocumentName = CTransMemApp::NameOfDocument();
    values.searchKind = settings->application.settings.searchKind = 0; // at once, also when the user cancels
    // Without this the controls would keep their old contents, and the next store() would take
    // those back into the copy.
    refresh();
}

CPageReg::CPageReg(std::shared_ptr<EditedTmSettings> settings)
    : TmSettingPage(153, u"登録情報"_qs), settings(std::move(settings))
{}

void CPageReg::build(platform::Form& form)
{
    TmPaneSettings& values = settings->values;
    // Comes before the controls are made, so that they start with the present time and the logon
    // name where these are wanted.
    ShowAutomaticValues();
    auto* usesCurrentTime = form.check(1058, u"システム日時を使う(&T)"_qs, values.usesCurrentTime);
    date = form.text(Date, u"登録日時:"_qs, values.registrationTime);
    auto* usesLogonName = form.check(1059, u"ログオンユーザー名を使う(&U)"_qs, values.usesLogonName);
    creator = addName(form, *this, 1062, u"作成者:"_qs, values.userName);
    addName(form, *this, 1032, u"文書名:"_qs, values.documentName);
    auto* comment = form.longText(1034, u"コメント:"_qs, values.comment);
    comment->setMinimumHeight(comment->fontMetrics().lineSpacing() * 4);
    form.mustHold([this] { return ValidateTextLength(*this, 1034, LongestComment); });
    platform::Form& kind = form.group(u"翻訳フラグ"_qs).line();
    kind.radio(1048, u"自動判別(&A)"_qs, values.translationFlag, 0);
    kind.radio(1050, u"機械翻訳(&M)"_qs, values.translationFlag, 1);
    kind.radio(1063, u"人間翻訳(&H)"_qs, values.translationFlag, 2);
    form.check(1052, u"訳文を確定する時、自動登録する(&G)"_qs, values.registersOnAdoption);
    form.check(1054, u"登録確認画面を表示しない(&C)"_qs, values.hidesRegistrationDialog);

    // This refers to the application object itself, so the handlers below can use it after build()
    // has returned.
    const CTransMemApp& application = settings->application;
    // Switching it off brings back the date from the application's settings. The one in the copy
    // may have been replaced by the current time in ShowAutomaticValues().
    connect(usesCurrentTime, &QCheckBox::toggled, this, [&, this](bool isOn) {
        date->setEnabled(!isOn);
        date->setText(toQString(isOn ? currentDate() : application.settings.registrationTime));
    });
    connect(usesLogonName, &QCheckBox::toggled, this, [&, this](bool isOn) {
        creator->setEnabled(!isOn);
        creator->setText(toQString(isOn ? application.logonName : application.settings.userName));
    });
    // Not before he has left the box: the name may be the beginning of another one.
    connect(creator, &QLineEdit::editingFinished, usesLogonName, [&, this, usesLogonName] {
        // Ticking the box sets off the handler above, which disables the creator's box. An empty
        // name is left out, so that it does not tick the box when the logon name is empty too.
        if (!creator->text().isEmpty() && fromQString(creator->text()) == application.logonName)
            usesLogonName->setChecked(true);
    });
    // toggled comes only with a change, so the state at the start is set by hand.
    date->setEnabled(!values.usesCurrentTime);
    creator->setEnabled(!values.usesLogonName);
}

void CPageReg::ShowAutomaticValues()
{
    TmPaneSettings& values = settings->values;
    // Values whose flag is off stay as the user wrote them.
    if (values.usesCurrentTime)
        values.registrationTime = currentDate();
    if (values.usesLogonName)
        values.userName = settings->application.logonName;
}

bool CPageReg::canLeave()
{
    // The date is checked first; if it is refused the base class is not asked, and the user gets
    // one message at a time.
    return HasValidDate() && TmSettingPage::canLeave();
}

bool CPageReg::HasValidDate()
{
    // A disabled box shows the system time, which the user could not correct anyway.
    if (!date->isEnabled())
        return true;
    std::string text = fromQString(date->text());
    // The null says that only the check is wanted, not the time. The text goes back into the box
    // afterwards, in the form in which the conversion leaves it.
    const auto result = CTransMemApp::ConvertDate(text, nullptr);
    if (result == CTransMemApp::DateResult::Valid) {
        date->setText(toQString(text));
        return true;
    }
    const int told = result == CTransMemApp::DateResult::WrongForm ? DateFormWrong : NoSuchDate;
    mavo::DisplayMessageBox(mavo::LoadStringResource(told), MessageKind::Warning, window());
    date->setFocus();
    return false;
}

void CPageReg::store()
{
    TmSettingPage::store();
    TmPaneSettings& values = settings->values;
    // Covers a logon name that was typed without the box being ticked: if the creator equals it,
    // the name is treated as automatic from now on.
    values.usesLogonName = values.usesLogonName || values.userName == settings->application.logonName;
    // Like in CPageTM::store(), the comparison needs the former settings and so precedes the
    // assignment.
    keepTyped(settings->application.settings.documentName, values.documentName, values.typedDocumentName);
    settings->application.settings = values;
}

void CPageReg::ResetPage()
{
    TmPaneSettings& values = settings->values;
    // The flags are set before ShowAutomaticValues(), which fills in the time and the name only
    // where they are on.
    values.usesLogonName = values.usesCurrentTime = true;
    values.translationFlag = 0;
    values.registersOnAdoption = values.hidesRegistrationDialog = false;
    values.documentName = CTransMemApp::NameOfDocument();
    values.comment.clear();
    ShowAutomaticValues();
    refresh();
}
