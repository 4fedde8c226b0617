// How documents of each direction are translated.
#include "client/opt/window/option_pages.h"

#include "common/editor_tables.h"
#include "platform/window/dialog_items.h"
#include "platform/window/stored_text.h"

#include <QLabel>

#include <algorithm>

using platform::Form;

namespace {

// The switches that say where translations come from, with the numbers that they have on one of the pages.
struct Sources
{
    // The tables below are filled by position, so a change of order here must be made there too.
    // The last one, useMemory, does not count as a source when the page checks that one is left.
    int exact, pattern, autoPattern, partialPerfect, partialPattern, near, machine, useMemory;
};
// The numbers do not rise with the fields: autoPattern is 6109 here, while near is 6107 and
// machine 6108.
constexpr Sources englishSources = {6105, 6106, 6109, 6111, 6112, 6107, 6108, 6487};
constexpr Sources japaneseSources = {6198, 6199, 6204, 6202, 6206, 6200, 6201, 6492};

void addSources(Form& form, const Sources& ids, TranslationModeRecord& values)
{
    Form& order = form.group(u"訳文生成方法（優先順）"_qs);
    order.check(ids.exact, u"完全一致文検索(&E)"_qs, values.exact);
    order.check(ids.pattern, u"文型一致文検索(&P)"_qs, values.pattern);
    order.check(ids.autoPattern, u"自動文型一致文検索(&V)"_qs, values.autoPattern);
    order.check(ids.partialPerfect, u"部分完全一致文検索(&W)"_qs, values.partialPerfect);
    order.check(ids.partialPattern, u"部分文型一致文検索(&Y)"_qs, values.partialPattern);
    order.check(ids.near, u"類似文検索(&S)"_qs, values.near);
    auto* machine = order.check(ids.machine, u"機械翻訳(&H)"_qs, values.machine);
    // A record without any source shows machine translation as ticked. Only the box changes, not
    // the record, which gets the tick when the page is stored. The tie is added after the boxes'
    // own, since filling the machine box later would undo the tick.
    order.tie(
        [=, &values] {
            if (!(values.exact || values.pattern || values.autoPattern || values.partialPerfect ||
                  values.partialPattern || values.near))
                machine->setChecked(true);
        },
        [] {});
    form.group(u"オプション翻訳"_qs)
        .check(ids.useMemory, u"翻訳メモリを訳に反映させる(&T)"_qs, values.useMemory);
}

// Without any source there would be no translation.
void keepSource(QWidget& page, const Sources& ids)
{
    const int all[] = {ids.exact,          ids.pattern, ids.autoPattern, ids.partialPerfect,
                       ids.partialPattern, ids.near,    ids.machine};
    // Asks the boxes and not the record, because the record still holds what was loaded or stored
    // last. If all seven are empty, machine translation is switched on without a message.
    if (std::ranges::none_of(all, [&](int id) { return platform::DlgGetCheck(&page, id); }))
        platform::DlgSetCheck(&page, ids.machine, true);
}

class CoptModePage : public RecordPage<CoptModeData>
{
public:
    explicit CoptModePage(CoptDataMgr& options) : RecordPage(745, u"翻訳"_qs, options, &OptionRecords::modeEJ)
    {}
    bool canLeave() override
    {
        // Done before the base class decides, so that the page it judges already has a source.
        keepSource(*this, englishSources);
        return RecordPage::canLeave();
    }

private:
    void build(Form& form) override
    {
        // Must be a reference: the boxes are bound to these fields, and a local copy would be gone
        // when build() returns.
        EnglishModeRecord& ways = values.options;
        Form& columns = form.line();
        Form& group = columns.column().group(u"訳出方法"_qs);
        group.check(6100, u"大文字を小文字にして訳す(&U)"_qs, ways.lowerCapitals);
        group.check(6101, u"長い文章を節・句ごとに区切って訳す(&L)"_qs, ways.splitLongSentences);
        group.check(6102, u"命令文を平叙文として訳す(&I)"_qs, ways.imperativesAsStatements);
        group.check(6103, u"ですます調で訳す(&D)"_qs, ways.politeStyle);
        group.check(6040, u"固有名詞を英語のまま表示する(&R)"_qs, ways.keepProperNouns);
        group.check(6041, u"合成語を分割して訳す(&C)"_qs, ways.splitCompounds);
        group.check(6043, u"「～'s」を常に所有格と訳す(&A)"_qs, ways.apostropheIsPossessive);
        addSources(columns.column(), englishSources, values.sources);
    }
};

// Words to choose from, behind the one that the user typed last.
QComboBox* addWords(Form& form, int id, std::span<const char* const> words, int& index, std::string& own)
{
    auto* box = form.add(id, {}, new QComboBox);
    box->setEditable(true);
    box->setCompleter(nullptr); // it would complete what the user does not want to write
    box->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
    // The lambdas keep references to index and own, and a span that does not own its words. The
    // record and the word array must therefore live as long as the page.
    form.tie(
        [=, &index, &own] {
            // The list is built anew at each filling, since a reset or an import can bring another
            // word for the first place.
            box->clear();
            box->addItem(platform::toQString(own));
            for (const char* word : words)
                box->addItem(QString::fromLatin1(word));
            // Entry 0 is the user's own word and the listed ones start at 1. With three listed
            // words the count is 4, so 1 to 3 are taken as they are, while 4 or -1 falls back to
            // 0.
            box->setCurrentIndex(index > 0 && index < box->count() ? index : 0);
        },
        [=, &index, &own] {
            const QString text = box->currentText().trimmed();
            if (text.isEmpty())
                return; // nothing to supply: what was chosen before stays
            // Case is ignored, so a listed word typed in capitals counts as the listed one and not
            // as a word of the user's.
            const auto isText = [&](const char* word) {
                return text.compare(QLatin1StringView(word), Qt::CaseInsensitive) == 0;
            };
            const auto listed = std::ranges::find_if(words, isText);
            // The 1 makes room for the user's word: the second listed word has offset 1 and gets
            // index 2. A text that is not listed gets 0.
            index = listed == words.end() ? 0 : int(listed - words.begin()) + 1;
            // Choosing a listed word leaves the user's own one in the record, so it is offered
            // again at the next filling.
            if (index == 0)
                own = platform::fromQString(text);
        });
    return box;
}

constexpr int longestWord = 20; // bytes
// These strings are what the record stores; the user sees the names from numberStyleName(). The
// first is also the fallback for a stored style that is not listed, so its place matters.
constexpr const char* numberStyles[] = {"auto", "legal", "digit", "spellout"};

class CoptModeJEPage : public RecordPage<CoptModeJEData>
{
public:
    explicit CoptModeJEPage(CoptDataMgr& options)
        : RecordPage(750, u"翻訳"_qs, options, &OptionRecords::modeJE)
    {}
    bool canLeave() override
    {
        // The two boxes that take free text, for the subject and for the object. A word that fails
        // either check keeps the user on the page, and the sources are not touched in that case.
        for (const int id : {6181, 6192}) {
            if (!platform::DlgCheckTextLength(*this, id, longestWord) ||
                !platform::DlgCheckCharacters(*this, id))
                return false;
        }
        keepSource(*this, japaneseSources);
        return RecordPage::canLeave();
    }

private:
    void build(Form& form) override
    {
        Form& columns = form.line();
        Form& left = columns.column();
        addSubject(left.group(u"主語がないとき"_qs));
        Form& object = left.group(u"目的語がないとき"_qs).line();
        auto* supplied = object.check(6191, u"目的語を補う（入力可）(&J)"_qs, values.supplyObject);
        // The word box is created inside this list, so it lands in the same line, right behind its
        // switch, and can be used only while that is ticked.
        Form::enableWith(supplied, {addWords(object, 6192, JapaneseModeRecord::objectWords,
                                             values.objectIndex, values.objectWord)});
        addOthers(left.group(u"その他"_qs));
        addSources(columns.column(), japaneseSources, values.sources);
    }
    void addSubject(Form& group)
    {
        // The three radio buttons sit in different lines but share one field, values.subject, and
        // each stands for one of its values. Two of them have a box beside them that depends on
        // them.
        Form& supply = group.line();
        auto* supplied =
            supply.radio<int>(6178, u"主語を補う（入力可）(&M)"_qs, values.subject, CoptModeJEData::Supply);
        Form::enableWith(supplied, {addWords(supply, 6181, JapaneseModeRecord::subjectWords,
                                             values.subjectIndex, values.subjectWord)});
        group.radio<int>(6179, u"受身にする(&Z)"_qs, values.subject, CoptModeJEData::Passive);
        Form& omit = group.line();
        auto* omitted = omit.radio<int>(6180, u"主語を省略する(&O)"_qs, values.subject, CoptModeJEData::Omit);
        QStringList forms;
        for (const std::u16string_view verb : EditorTables::subjectForms)
            forms << QString::fromStdU16String(std::u16string(verb));
        auto* verbs = omit.choice(6182, {}, forms, values.verbForm);
        Form::enableWith(omitted, {verbs});
        group.add(6213, {}, new QLabel(u"（動詞の人称・数を選択します）"_qs));
    }
    void addOthers(Form& group)
    {
        group.choice(6203, u"NOTの表記(&N)"_qs, {u"is not/cannot"_qs, u"isn't/can't"_qs},
                     values.shortNegations);
        group.choice(6205, u"「～している」の訳(&R)"_qs,
                     {u"現在形で訳す"_qs, u"現在進行形で訳す"_qs, u"完了形で訳す"_qs}, values.progressive);
        group.choice(6208, u"未知語(&U)"_qs, {u"原文のまま"_qs, u"ローマ字にする"_qs},
                     values.romanizeUnknown);
        group.choice(6453, u"冠詞推定(&A)"_qs, {u"自動"_qs, u"無冠詞優先"_qs}, values.fewerArticles);
        auto* numbers = group.add(6510, u"数の訳(&K)"_qs, new QComboBox);
        // The stored string travels with the entry as its data, so neither the shown text nor the
        // place in the list gets into the record.
        for (const char* style : numberStyles)
            numbers->addItem(QString::fromStdU16String(numberStyleName(style)), QString::fromLatin1(style));
        group.tie(
            [=, this] {
                // findData() gives -1 for an unknown style, and max() turns this into 0, the entry
                // "auto". Storing the page then replaces the unknown string by "auto".
                numbers->setCurrentIndex(std::max(0, numbers->findData(platform::toQString(values.numbers))));
            },
            [=, this] { values.numbers = platform::fromQString(numbers->currentData().toString()); });
    }
};

} // namespace

OptionPage* makeEnglishModePage(CoptDataMgr& options)
{
    return new CoptModePage(options);
}

OptionPage* makeJapaneseModePage(CoptDataMgr& options)
{
    return new CoptModeJEPage(options);
}
