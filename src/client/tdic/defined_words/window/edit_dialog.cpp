/*
 * Edits the headword, translation and semantic feature of one word. The constructor fills the
 * controls before it connects the text signals, so the initial texts start no check. After that
 * each change sets a flag and restarts a short timer; when it runs out, followTyping() corrects
 * what changed and looks up the headword's translations. accept() checks both texts once more, and
 * word() then reads the result from the controls.
 */
#include "client/tdic/defined_words/window/edit_dialog.h"

#include "client/data/model/lost_characters.h"
#include "client/data/settings/app_param.h"
#include "client/tdic/defined_words/word_texts.h"
#include "platform/window/editable_list.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

#include <QComboBox>
#include <QDialogButtonBox>
#include <QFormLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QSignalBlocker>
#include <QStyledItemDelegate>

#include <algorithm>
#include <utility>

using platform::fromQString;
using platform::numbered;
using platform::toQString;

namespace {

constexpr int MostCharacters = 1024, Pause = 100; // milliseconds

// Two translations that are written alike differ in their feature: the list names it, the box does not.
constexpr int ShownInList = Qt::UserRole, CodeRole = Qt::UserRole + 1;

// Changes only what is drawn in the list. The item's own text must stay the bare translation,
// because an editable box copies it into its line when a row is chosen.
class TranslationPainter : public QStyledItemDelegate
{
public:
    using QStyledItemDelegate::QStyledItemDelegate;

protected:
    void initStyleOption(QStyleOptionViewItem* option, const QModelIndex& index) const override
    {
        QStyledItemDelegate::initStyleOption(option, index);
        option->text = index.data(ShownInList).toString();
    }
};

QString lengthMessage(int direction, bool ofHeadword)
{
    if (ofHeadword)
        return direction == DirectionEJ ? u"入力できる文字列は半角100文字までです。"_qs
                                        : u"入力できる文字列は全角半角を含めて50文字までです。"_qs;
    return direction == DirectionEJ ? u"入力できる文字列は全角50文字(半角100文字)までです。"_qs
                                    : u"入力できる文字列は半角200文字までです。"_qs;
}

QString messageFor(unsigned faults, const QString& lengthText, bool somethingIsLeft)
{
    // The faults are bits, so one message can name several of them, in the order of this table.
    const std::pair<unsigned, QString> texts[] = {
        {DefwordFault::LeadingSpace, u"先頭にスペースを入力することはできません。"_qs},
        {DefwordFault::ControlCode, u"制御コードは入力することはできません。"_qs},
        {DefwordFault::HalfWidthKana, u"半角カタカナを入力することはできません。"_qs},
        {DefwordFault::TooLong, lengthText},
    };
    QStringList lines;
    for (const auto& [fault, text] : texts)
        if (faults & fault)
            lines << text;
    // The promise to convert the text makes sense only if the correction left some of it.
    if (somethingIsLeft)
        lines << u"登録可能な文字列に変換します。"_qs;
    return lines.join(u'\n');
}

} // namespace

CdefwordEditDlg::CdefwordEditDlg(QWidget* owner, Mode mode, const CdataAppParam& app, int direction,
                                 const CdataDefinedWordRecord& word)
    : Dialog(owner, 801, mode == Mode::Register ? u"定義語の登録"_qs : u"定義語の変更"_qs),
      direction(direction), features(semanticFeatures(app, direction)),
      table(IsDefwordTableAvailable(app) ? &translationTable(app, direction) : nullptr)
{
    addControls(word);
    // Offers the translations without taking one, so the word's own translation and feature stay
    // as they were passed in.
    fillTranslations(false);
    selectFeature(word.code);
    auto* buttons =
        addButtons({{ok, mode == Mode::Register ? u"登録"_qs : u"変更"_qs}, {cancel, u"キャンセル"_qs}});
    static_cast<QFormLayout*>(layout())->addRow(buttons);
    auto* accepts = platform::control<QPushButton>(*this, ok);
    // The button depends on the headword alone; an empty translation is allowed.
    accepts->setEnabled(!word.headword.empty());

    QLineEdit* first = mode == Mode::Register ? headword : translation;
    first->setFocus();
    first->selectAll();

    // Each start() begins the pause anew, so a check comes only after 100 milliseconds without a
    // change, not at every key.
    pause.setSingleShot(true);
    pause.setInterval(Pause);
    connect(&pause, &QTimer::timeout, this, &CdefwordEditDlg::followTyping);
    // A correction made by correct() arrives here too, as it sets the text of the box; the
    // corrected text is therefore checked again after the pause.
    connect(headword, &QLineEdit::textChanged, this, [this, accepts](const QString& text) {
        accepts->setEnabled(!text.trimmed().isEmpty());
        headwordChanged = true;
        pause.start();
    });
    connect(translation, &QLineEdit::textChanged, this, [this] {
        translationChanged = true;
        pause.start();
    });
}

void CdefwordEditDlg::addControls(const CdataDefinedWordRecord& word)
{
    auto* rows = new QFormLayout(this);
    headword = numbered(6478, new QLineEdit(toQString(word.headword)));
    // Far above the lengths named in the messages, so that a text that is too long reaches the
    // check and is explained instead of being cut off silently.
    headword->setMaxLength(MostCharacters);
    rows->addRow(numbered(6481, new QLabel(u"見出し語："_qs)), headword);

    QWidget* box;
    if (table) {
        translations = numbered(6484, new QComboBox);
        translations->setEditable(true);
        // Without this, pressing Enter would add the typed text to the list as a row that has no
        // feature code.
        translations->setInsertPolicy(QComboBox::NoInsert);
        // An editable box completes what is typed from its rows by default, which would put text
        // there that the user did not type.
        translations->setCompleter(nullptr);
        translations->setItemDelegate(new TranslationPainter(translations));
        // The line exists only once the box has been made editable. From here on the translation
        // is read and set through it, whether or not there is a list.
        translation = translations->lineEdit();
        platform::tellOnlyChoices(*translations); // a typed text leaves the feature alone
        // Sent only when the user picks a row, not when the program sets one. The feature comes
        // from the row's code and not from its text, since two rows may have the same text.
        connect(translations, &QComboBox::activated, this, [this](int index) {
            translation->setText(translations->itemText(index));
            translation->selectAll();
            selectFeature(translations->itemData(index, CodeRole).toString().toStdString());
        });
        box = translations;
    } else {
        translation = numbered(6479, new QLineEdit);
        box = translation;
    }
    translation->setMaxLength(MostCharacters);
    translation->setText(toQString(word.translation));
    rows->addRow(numbered(6480, new QLabel(u"訳語："_qs)), box);

    feature = numbered(6485, new QComboBox);
    for (const DdefwordAssignMeaningData& each : features.all())
        feature->addItem(toQString(each.name));
    rows->addRow(numbered(6578, new QLabel(u"意味素性："_qs)), feature);
    setMinimumWidth(420);
}

void CdefwordEditDlg::selectFeature(const std::string& code)
{
    // A name that is not in the list gives -1, which becomes 0: the first feature is chosen
    // instead of none.
    feature->setCurrentIndex(std::max(feature->findText(toQString(features.DefsemCodeToName(code))), 0));
}

CdataDefinedWordRecord CdefwordEditDlg::word() const
{
    // Nobody sees a blank at the end, and the engine would look for it.
    return {fromQString(headword->text().trimmed()), fromQString(translation->text().trimmed()),
            features.DefsemNameToCode(fromQString(feature->currentText()))};
}

// Rebuilds the rows for the present headword. With takesFirst, the first row also goes into the
// box, but only if the box is empty or still holds the last proposal.
void CdefwordEditDlg::fillTranslations(bool takesFirst)
{
    if (!table)
        return;
    const auto& found = table->find(fromQString(headword->text().trimmed()));
    // Clearing and filling the list also changes the text of the box, so it is kept here and put
    // back at the end.
    const QString before = translation->text();
    {
        // Without the blockers, rebuilding the list would look like typing: it would mark the
        // translation as changed and restart the pause.
        const QSignalBlocker quiet(translations), alsoText(translation);
        translations->clear();
        for (const DdefwordAssignElementData& each : found) {
            const QString text = toQString(each.translation);
            // A translation found once is shown bare. If the same text occurs twice, both rows get
            // the name of their feature in brackets, as nothing else would tell them apart.
            const bool isAlone =
                std::ranges::count(found, each.translation, &DdefwordAssignElementData::translation) == 1;
            translations->addItem(text);
            const int row = translations->count() - 1;
            translations->setItemData(
                row,
                isAlone ? text : u"%1　[%2]"_qs.arg(text, toQString(features.DefsemCodeToName(each.code))),
                ShownInList);
            translations->setItemData(row, QString::fromStdString(each.code), CodeRole);
        }
        // Must come before the text is put back, because choosing no row empties the box.
        translations->setCurrentIndex(-1);
        translation->setText(before);
    }
    // What the user has typed himself stays.
    if (takesFirst && !found.empty() && (before.isEmpty() || before == proposal)) {
        // The blockers are gone by now, so a new text counts as a change and is checked after the
        // next pause.
        translations->setCurrentIndex(0);
        translation->selectAll();
        // Remembered for the next headword: if the box still holds this text then, it may be
        // replaced; once the user has edited it, it stays.
        proposal = translation->text();
        selectFeature(found.front().code);
    }
}

void CdefwordEditDlg::followTyping()
{
    // The flag is cleared before the check, not after it: a correction sets it again, and clearing
    // it later would lose that.
    if (std::exchange(translationChanged, false))
        checkTranslation();
    if (std::exchange(headwordChanged, false)) {
        // Comes before the lookup, so that translations are sought for the corrected headword.
        checkHeadword();
        fillTranslations(true);
    }
}

bool CdefwordEditDlg::checkHeadword()
{
    return correct(*headword, CorrectDefwordHeadword, lengthMessage(direction, true), {});
}

bool CdefwordEditDlg::checkTranslation()
{
    return correct(*translation, CorrectDefwordTranslation, lengthMessage(direction, false),
                   u"入力文字エラー"_qs);
}

bool CdefwordEditDlg::correct(QLineEdit& box, unsigned (*rules)(std::string&, int), const QString& lengthText,
                              const QString& title)
{
    const platform::NarrowText typed = platform::toCp932(box.text().toStdU16String());
    // The rules correct this copy in place and return the faults they met as bits.
    std::string text = typed.text;
    const unsigned faults = rules(text, direction);
    // Two things can go wrong independently: characters that CP932 cannot hold, and broken rules.
    // Only if neither happened does the box keep its text and cursor.
    if (typed && !faults)
        return true;
    // Set before the messages, so the user sees the corrected text behind them. Both messages can
    // appear, one after the other.
    box.setText(toQString(text));
    box.selectAll();
    if (!typed)
        ReportLostCharacters(typed.lost, typed.firstLost);
    if (faults)
        platform::showBox(this, {.text = messageFor(faults, lengthText, !text.empty()), .title = title});
    return false;
}

// Neither what was typed last nor what was proposed has been checked yet.
void CdefwordEditDlg::accept()
{
    // Stored first so that the headword is checked even when the translation had to be corrected.
    // After any correction the dialog stays open for the user to look at the result; with a blank
    // headword it stays open too.
    const bool isTranslationRight = checkTranslation();
    if (!checkHeadword() || !isTranslationRight || headword->text().trimmed().isEmpty())
        return;
    if (std::exchange(headwordChanged, false))
        fillTranslations(true); // who types fast gets the same
    Dialog::accept();
}
