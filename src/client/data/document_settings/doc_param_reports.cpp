/*
 * Describes the settings common to both directions as plain text and as HTML: how translations are
 * made, the dictionaries and the English check. The text methods build lines ending in CR LF, the
 * HTML methods use the row and heading helpers from report. GetModeHtml returns only rows, which
 * the caller must place inside a table, while the HTML for dictionaries and for the check is a
 * finished table with its title. Nothing here changes the settings.
 */
#include "client/data/document_settings/doc_param.h"

#include "client/data/document_settings/open_document_settings.h"
#include "client/data/document_settings/report.h"
#include "platform/system/network_paths.h"
#include "platform/text/cp932.h"

using namespace report;
using platform::Path;

namespace {

// Pairs a label with the member that holds its switch, so that a loop over a table can report the
// switches in order.
struct Source
{
    std::u16string_view label;
    int TranslationModeRecord::*value;
};
using Mode = TranslationModeRecord;
constexpr std::u16string_view usesMemory = u"翻訳メモリを訳に反映させる";

std::u16string_view checkName(const EnglishCheckRecord& check)
{
    return check.grammar ? u"スペル＋文法チェック" : u"スペルのみチェック";
}

std::u16string_view levelName(const EnglishCheckRecord& check)
{
    // Any level other than 0 and 1 is named as the formal one.
    return check.level == 0   ? u"カジュアル(プライベートな文書)"
           : check.level == 1 ? u"標準(一般的に使用される書類など)"
                              : u"フォーマル(契約/ビジネスの正式書類など)";
}

std::u16string fileText(const Path& path, const std::string& extension)
{
    // Paths are kept without an extension, so it is added here; an empty path stays empty instead
    // of showing a lone extension.
    return path.empty() ? std::u16string() : platform::shownPath(path) + platform::fromUtf8(extension);
}

std::u16string label(const CMorvaneDataDict& entry)
{
    // Name and kind are joined in code page 932 and converted once, giving "name [kind]".
    return platform::fromCp932(entry.GetDictName() + " [" + entry.GetKindName() + "]");
}

std::u16string line(std::u16string_view text)
{
    return (std::u16string(u"　") += text) += u"\r\n";
}

} // namespace

// The order of the table is the order of the lines. A derived class puts its own settings in front
// and ends with this text.
std::u16string CdataDocParam::GetModeText() const
{
    static constexpr Source sources[] = {
        {u"完全一致検索", &Mode::exact},
        {u"類似文検索", &Mode::near},
        {u"文型一致検索", &Mode::pattern},
        {u"自動文型一致検索", &Mode::autoPattern},
        {u"部分完全一致検索", &Mode::partialPerfect},
        {u"部分文型一致検索", &Mode::partialPattern},
        {u"機械翻訳", &Mode::machine},
    };
    std::u16string text = u"<訳文生成方法>\r\n";
    for (const auto& [label, value] : sources)
        text += switchLine(label, mode.*value);
    return text + u"<オプション翻訳>\r\n" + switchLine(usesMemory, mode.useMemory);
}

std::u16string CdataDocParam::GetModeHtml() const
{
    // The similar sentences stand elsewhere than in the text.
    static constexpr Source sources[] = {
        {u"完全一致検索", &Mode::exact},
        {u"文型一致検索", &Mode::pattern},
        {u"自動文型一致検索", &Mode::autoPattern},
        {u"部分完全一致検索", &Mode::partialPerfect},
        {u"部分文型一致検索", &Mode::partialPattern},
        {u"類似文検索", &Mode::near},
        {u"機械翻訳", &Mode::machine},
    };
    // Each switch takes two cells, which is why the headings here span two columns.
    const auto switchRow = [](std::u16string_view label, int on) {
        return row({{u"", std::u16string(label)}, {u"align=center", box(on)}});
    };
    std::u16string rows = heading(u"colspan=2", u"訳文生成方法");
    for (const auto& [label, value] : sources)
        rows += switchRow(label, mode.*value);
    return rows + heading(u"colspan=2", u"オプション翻訳") + switchRow(usesMemory, mode.useMemory);
}

// The path of the learning dictionary is shown even when it is not in use; GetDictHtml shows it
// only when it is. The text ends without a line break.
std::u16string CdataDocParam::GetDictText() const
{
    std::u16string text = u"<辞書>\r\n　使用中の辞書一覧\r\n";
    for (const CMorvaneDataDict& entry : dictionaries.active)
        text += u"　　" + label(entry) + u" " + fileText(entry.GetPathName(), entry.GetDictExt(direction)) +
                u"\r\n";
    ((text += u"<学習辞書>\r\n　学習辞書を使用する (") += plusMinus(dictionaries.UseLearnDic)) += u") ";
    if (dictionaries.UseLearnDic)
        text += dictionaries.LearnDicReadOnly ? u"　学習しない(読込専用)" : u"　学習する";
    return text + u"\r\n　学習辞書 = " + platform::shownPath(dictionaries.learningPath) +
           platform::fromUtf8(DictionaryLists::learningExtension(direction));
}

std::u16string CdataDocParam::GetDictHtml() const
{
    std::u16string page =
        tableTitle(u"辞書") + tableStart(u"border=1 width=100%") + heading(u"colspan=3", u"使用中の辞書");
    for (const CMorvaneDataDict& entry : dictionaries.active) {
        const std::u16string name = escaped(label(entry));
        // The basic dictionary gets dashes across both remaining columns in place of a path.
        if (entry.GetID() == DictionaryId::Basic) {
            page += row({{u"width=120", name}, {u"align=center colspan=2", u"---"}});
            continue;
        }
        Path place = entry.GetPathName();
        // For a local copy of a shared dictionary the report names the original in the network.
        // Any other path has no network path, and value_or keeps it; without shared files the port
        // may be null.
        if (const SharedFilesPort* shared = documents.sharedFiles; shared && shared->isActive())
            place = shared->networkPath(direction, place).value_or(place);
        page += row(
            {{u"width=120", name}, {u"colspan=2", escaped(fileText(place, entry.GetDictExt(direction)))}});
    }
    page += heading(u"colspan=3", u"学習辞書");
    // In use, the three cells fill the three columns that the headings span; otherwise a single
    // cell spans them all.
    if (dictionaries.UseLearnDic)
        page += row({{u"width=120 align=center", u"使用する"},
                     {u"width=120 align=center", dictionaries.LearnDicReadOnly ? u"学習しない" : u"学習する"},
                     {u"", escaped(platform::shownPath(dictionaries.learningPath)) +
                               platform::fromUtf8(DictionaryLists::learningExtension(direction))}});
    else
        page += row({{u"align=center colspan=3", u"使用しない"}});
    return page += tableEnd;
}

std::u16string CdataDocParam::GetSpellText() const
{
    std::u16string text = u"<チェック項目>\r\n" + line(checkName(check));
    // The level matters only to the grammar check, so the text leaves it out for spelling alone.
    // GetSpellHtml shows it in both cases.
    if (check.grammar)
        text += u"<文法チェックのレベル>\r\n" + line(levelName(check));
    return text;
}

std::u16string CdataDocParam::GetSpellHtml() const
{
    return tableTitle(u"英文チェック") + tableStart(u"border=1 width=100%") + heading(u"", u"チェック項目") +
           row({{u"", std::u16string(checkName(check))}}) + heading(u"", u"文法チェックのレベル") +
           row({{u"", std::u16string(levelName(check))}}) + std::u16string(tableEnd);
}
