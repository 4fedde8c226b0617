/*
 * Merges texts and dictionaries into a user dictionary, writes a dictionary out as a text, and
 * turns a text round for the other direction. Each command asks its questions in dialogs first and
 * returns quietly when one is cancelled; the work then runs inside runAndTell, which shows one box
 * with the result. Helpers report trouble by throwing Failure, so they may be called only from
 * inside that work. Results are gathered in memory and stored at the end, so that a stop noticed
 * before then leaves nothing half written.
 */
#include "outside/grenvo/grenvo.h"

#include "outside/grenvo/combine_dialog.h"
#include "outside/grenvo/source/dictionary_source.h"
#include "platform/window/progress.h"
#include "platform/window/standard_dialogs.h"

#include <QComboBox>
#include <QDialogButtonBox>
#include <QFormLayout>

using dictionary::DictionaryFile;
using dictionary::Entry;
using dictionary::SourceText;
using platform::BoxIcon;
using platform::Path;

namespace {

// CombineDialog takes 940 to 944, so these numbers stay clear of its range.
constexpr int SourceDialog = 950, DictionaryBox = 951;

QString nameOf(const Path& file)
{
    return QString::fromStdString(file.filename().string());
}

// Names and patterns alternate with "|" between them, and "||" ends the list. The file kind
// follows the language of the headwords.
QString sourceFilter(bool isEnglish)
{
    return isEnglish ? u"英日辞書ソースファイル (*.opt)|*.opt|全てのファイル (*.*)|*.*||"_qs
                     : u"日英辞書ソースファイル (*.dic)|*.dic|全てのファイル (*.*)|*.*||"_qs;
}

// Ends the work from any depth with a text for the user. runAndTell is the one place that catches
// it, so a throw outside its work would leave the command altogether.
struct Failure
{
    QString text;
};

// The words of a text or dictionary.
SourceText readSource(const Path& file, bool isEnglish)
{
    SourceText source;
    // Whatever its extension, a file is tried as a dictionary first; null means that it is read as
    // a text below.
    if (const auto words = DictionaryFile::open(file.string(), DictionaryFile::Access::Read)) {
        // Headwords of the other language would be filed under the wrong side of the target, so
        // such a dictionary is refused.
        if (words->property("headwords") != (isEnglish ? "en" : "ja"))
            throw Failure{u"%1 は翻訳方向の異なる辞書です。"_qs.arg(nameOf(file))};
        words->forEach([&](const Entry& entry) {
            source.entries.push_back(entry);
            return true;
        });
        return source;
    }
    std::string text;
    // An error code converts to true when it holds an error, so this branch is the failure.
    if (dictionary::readText(file, text))
        throw Failure{u"%1 を読み込めませんでした。"_qs.arg(nameOf(file))};
    // The extension decides only for tables with commas. Other texts are judged by their lines, so
    // a table with tabs is found under any other extension.
    if (platform::equalNames(file.extension().string(), ".csv"))
        return dictionary::parseTable(text, ',');
    return dictionary::isTabTable(text, isEnglish) ? dictionary::parseTable(text, '\t')
                                                   : dictionary::parseSource(text, isEnglish);
}

// What of a text was left out; empty when nothing was.
QString leftOut(const SourceText& source)
{
    // Each part begins with a line break, so the result can be appended to a message as it stands.
    QString text;
    if (source.unfilled)
        text += u"\n訳語のない見出し語が %1 件ありました。"_qs.arg(source.unfilled);
    if (source.unreadable)
        text += u"\n辞書ソースとして読み取れない行が %1 行ありました。"_qs.arg(source.unreadable);
    return text;
}

// What the user is told at the end.
QString combine(const std::vector<Path>& files, DictionaryFile& target, bool isEnglish,
                platform::Progress& progress)
{
    // All files are read before anything is added. If the third of five cannot be read, readSource
    // throws and nothing of the first two has reached the dictionary.
    SourceText all;
    for (std::size_t i = 0; i < files.size(); ++i) {
        // False means that the user has stopped. The count is that of files already finished: the
        // first of three reports 0 of 3.
        if (!progress.report(std::int64_t(i), std::int64_t(files.size()), nameOf(files[i])))
            return u"辞書一括登録を中止しました。"_qs;
        SourceText source = readSource(files[i], isEnglish);
        std::ranges::move(source.entries, std::back_inserter(all.entries));
        all.unfilled += source.unfilled;
        all.unreadable += source.unreadable;
    }
    // Without entries nothing is written, and the message at the end reports 0 together with what
    // was left out.
    if (!all.entries.empty() &&
        !dictionary::addAll(target, all.entries, [&] { return !progress.isStopped(); })) {
        // addAll returns false for a stop as well as for a failed write; the progress tells which
        // it was.
        if (progress.isStopped())
            return u"辞書一括登録を中止しました。"_qs;
        throw Failure{u"ユーザー辞書に書き込めませんでした。"_qs};
    }
    // Entries are counted as read: a translation that stands in two files counts twice, though
    // addAll keeps it once.
    return u"%1 件の訳語を登録しました。"_qs.arg(all.entries.size()) + leftOut(all);
}

// Runs it with a progress window, and tells how it went.
void runAndTell(QWidget* owner, const QString& title, const std::function<QString(platform::Progress&)>& work)
{
    QString text;
    BoxIcon icon = BoxIcon::Information;
    try {
        text = platform::runWithProgress(owner, {.title = title, .message = u"処理しています..."_qs}, work);
    } catch (const Failure& failure) {
        text = failure.text;
        icon = BoxIcon::Warning;
    }
    // Shown after the try block, so that success and failure share one box and the progress call
    // has ended by then.
    platform::showBox(owner, {.text = text, .icon = icon, .title = title});
}

void write(const Path& file, const std::string& text)
{
    if (dictionary::writeText(file, text))
        throw Failure{u"%1 に書き込めませんでした。"_qs.arg(nameOf(file))};
}

class ChooseDictionary : public platform::Dialog
{
public:
    ChooseDictionary(QWidget* owner, const QString& title, const std::vector<CMorvaneDataDict>& dictionaries)
        : Dialog(owner, SourceDialog, title), box(makeDictionaryBox(DictionaryBox, dictionaries))
    {
        auto* rows = new QFormLayout(this);
        rows->addRow(u"出力する辞書(&D):"_qs, box);
        rows->addRow(addButtons({{ok, u"出力(&S)..."_qs}, {cancel, u"キャンセル"_qs}}));
    }
    // With no selection currentIndex() is -1, which turns into a huge std::size_t that at() in the
    // caller refuses by throwing. hasDictionary rules out an empty list before the dialog is made.
    std::size_t chosen() const { return std::size_t(box->currentIndex()); }

private:
    QComboBox* const box;
};

// Call it before a dialog that offers the dictionaries. It tells the user itself, so the caller
// just returns on false.
bool hasDictionary(QWidget* owner, const QString& title, const std::vector<CMorvaneDataDict>& dictionaries)
{
    if (dictionaries.empty())
        platform::showBox(
            owner, {.text = u"ユーザー辞書がありません。"_qs, .icon = BoxIcon::Warning, .title = title});
    return !dictionaries.empty();
}

} // namespace

void CGrenvoDlgs::CreateDicCompDlg(const std::vector<CMorvaneDataDict>& dictionaries,
                                   const std::function<bool(const CMorvaneDataDict&)>& take)
{
    const QString title = u"辞書一括登録"_qs;
    if (!hasDictionary(owner, title, dictionaries))
        return;
    CombineDialog dialog(owner, direction, folder, dictionaries);
    if (!dialog.run())
        return;
    const CMorvaneDataDict& target = dictionaries.at(dialog.target());
    // The dictionary is reserved after the choice and before it is opened for writing. take has
    // explained a refusal, so no second box follows.
    if (!take(target))
        return;
    runAndTell(owner, title, [&](platform::Progress& progress) {
        // Opened inside the work, so that a failure reaches the user through the same box as the
        // result.
        const auto file =
            DictionaryFile::open(target.GetFile(direction).string(), DictionaryFile::Access::Write);
        if (!file)
            throw Failure{u"ユーザー辞書に書き込めません。"_qs};
        return combine(dialog.sources(), *file, direction == DirectionEJ, progress);
    });
}

void CGrenvoDlgs::CreateDicDecompDlg(const std::vector<CMorvaneDataDict>& dictionaries)
{
    const QString title = u"辞書ソース出力"_qs;
    if (!hasDictionary(owner, title, dictionaries))
        return;
    ChooseDictionary dialog(owner, title, dictionaries);
    if (!dialog.run())
        return;
    const CMorvaneDataDict& chosen = dictionaries.at(dialog.chosen());
    const bool isEnglish = direction == DirectionEJ;
    // The extension is appended to the dictionary's file name, not put in place of one: "names" is
    // proposed as "names.opt" or "names.dic".
    const auto file = platform::askFile(owner, {.kind = platform::FileRequest::Kind::Save,
                                                .title = title,
                                                .filters = sourceFilter(isEnglish),
                                                .defaultExtension = isEnglish ? u"opt"_qs : u"dic"_qs,
                                                .start = folder / (chosen.GetPathName().filename().string() +
                                                                   (isEnglish ? ".opt" : ".dic"))});
    if (!file)
        return;
    runAndTell(owner, title, [&](platform::Progress& progress) {
        const auto words =
            DictionaryFile::open(chosen.GetFile(direction).string(), DictionaryFile::Access::Read);
        if (!words)
            throw Failure{u"ユーザー辞書を読み込めませんでした。"_qs};
        std::string text;
        int count = 0;
        // On a stop the callback returns false, which ends the loop and leaves the text
        // incomplete.
        words->forEach([&](const Entry& entry) {
            text += dictionary::sourceLine(entry, isEnglish);
            ++count;
            return !progress.isStopped();
        });
        // Has to stand before write, or the incomplete text would go into the chosen file.
        if (progress.isStopped())
            return u"辞書ソース出力を中止しました。"_qs;
        write(*file, text);
        return u"%1 件の訳語を出力しました。"_qs.arg(count);
    });
}

void CGrenvoDlgs::CreateDicConvDlg()
{
    const QString title = u"英⇔日変換"_qs;
    const auto from =
        platform::askFile(owner, {.title = title + u": 変換元の辞書ソース"_qs,
                                  .filters = u"辞書ソースファイル (*.opt;*.dic)|*.opt;*.dic||"_qs,
                                  .start = folder});
    if (!from)
        return;
    // The chosen file decides the direction here, not the member. Any extension but ".dic" counts
    // as English headwords, so "words.dic" gives false and the proposal "words.opt".
    const bool wasEnglish = !platform::equalNames(from->extension().string(), ".dic");
    const auto to =
        platform::askFile(owner, {.kind = platform::FileRequest::Kind::Save,
                                  .title = title + u": 変換先の辞書ソース"_qs,
                                  .filters = sourceFilter(!wasEnglish),
                                  .defaultExtension = wasEnglish ? u"dic"_qs : u"opt"_qs,
                                  .start = Path(*from).replace_extension(wasEnglish ? ".dic" : ".opt")});
    if (!to)
        return;
    runAndTell(owner, title, [&](platform::Progress& progress) {
        const SourceText source = readSource(*from, wasEnglish);
        if (source.entries.empty()) // a file that is there already stays as it is
            throw Failure{u"変換できる訳語がありません。"_qs + leftOut(source)};
        std::string text;
        // Both calls take the language of the result, the opposite of what readSource was given.
        for (const Entry& entry : dictionary::exchangeLanguages(source.entries, !wasEnglish))
            text += dictionary::sourceLine(entry, !wasEnglish);
        if (progress.isStopped())
            return u"変換を中止しました。"_qs;
        write(*to, text);
        return u"%1 件の訳語を変換しました。"_qs.arg(source.entries.size()) + leftOut(source);
    });
}
