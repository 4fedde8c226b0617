/*
 * Adds to the common document settings what only the direction DirectionEJ has: its options, their
 * place in the engine's parameters and in work files, and the reports on them. The base class
 * calls the overrides for reading, writing and engine options, while `options` itself is kept
 * here. The block for work files also carries some values of the base class, namely the learning
 * dictionary and the sources of the translation, so reading it changes those too. The reports walk
 * the lists of specified translations in step with the document's values and build on the text and
 * table rows of the base class.
 */
#include "client/data/document_settings/doc_param_ej.h"

#include "client/data/document_settings/report.h"
#include "client/data/settings/counted_string.h"
#include "platform/text/cp932.h"

using namespace report;

CdataDocParamEJ::CdataDocParamEJ(OpenDocumentSettings& documents, SettingsWindow* window)
    : CdataDocParam(DirectionEJ, documents, window)
{}

void CdataDocParamEJ::CopyValues(const CdataDocParam& other)
{
    CdataDocParam::CopyValues(other);
    // The other settings may belong to another direction. Then the common values are taken over
    // and the options here stay as they are.
    if (const auto* english = dynamic_cast<const CdataDocParamEJ*>(&other))
        options = english->options;
}

void CdataDocParamEJ::readOptions(const mavoretix::RegIniAccessor& accessor, const std::string& section)
{
    readSettings(accessor, section, options);
}

bool CdataDocParamEJ::writeOptions(mavoretix::RegIniAccessor& accessor, const std::string& section) const
{
    return writeSettings(accessor, section, options);
}

CMorvaneParam CdataDocParamEJ::engineOptions() const
{
    EngineModeEJ engine;
    engine.lowerCapitals = options.lowerCapitals;
    engine.splitLongSentences = options.splitLongSentences;
    engine.imperativesAsStatements = options.imperativesAsStatements;
    engine.politeStyle = options.politeStyle;
    engine.middleDot = options.middleDot;
    engine.keepProperNouns = options.keepProperNouns;
    engine.splitCompounds = options.splitCompounds;
    engine.apostropheIsPossessive = options.apostropheIsPossessive;
    // The one value here that comes from the dictionary settings instead of the options.
    engine.useLearning = dictionaries.UseLearnDic;
    CMorvaneParam parameter;
    parameter.SetAttributeMode(engine);
    return parameter;
}

// 13 words (u32, little-endian): the first five options, use of the learning dictionary, sources of the
// translation as bits, machine translation, the other three options, use of the memory, -1. Older blocks have
// 8 words and -1.
namespace {

// The order is the order of the words in the block; moving an entry would make existing work files
// set the wrong options.
constexpr int EnglishModeRecord::*firstOptions[] = {
    &EnglishModeRecord::lowerCapitals, &EnglishModeRecord::splitLongSentences,
    &EnglishModeRecord::imperativesAsStatements, &EnglishModeRecord::politeStyle,
    &EnglishModeRecord::middleDot};
// Read as an int this is -1, which is how SetModeExtValues() recognises the end of an older block.
constexpr std::uint32_t blockEnd = 0xFFFFFFFF;
// The same values as in the block of GetModeValues(), but without the partial and automatic
// pattern sources, which only that block carries.
constexpr int exactBit = 1, nearBit = 2, patternBit = 4, machineBit = 16;
constexpr std::size_t longestBlock = 13 * 4;

} // namespace

std::string CdataDocParamEJ::GetModeExtValues() const
{
    BlockWriter writer;
    const auto word = [&writer](int value) { writer.word(static_cast<std::uint32_t>(value)); };
    for (const auto option : firstOptions)
        word(options.*option);
    word(dictionaries.UseLearnDic);
    word((mode.exact ? exactBit : 0) | (mode.near ? nearBit : 0) | (mode.pattern ? patternBit : 0) |
         (mode.machine ? machineBit : 0));
    // Machine translation is stored twice, as a bit among the sources and as a word of its own. On
    // reading, the later word decides.
    word(mode.machine != 0);
    word(options.keepProperNouns);
    word(options.splitCompounds);
    word(options.apostropheIsPossessive);
    word(mode.useMemory != 0);
    writer.word(blockEnd);
    return writer.block();
}

bool CdataDocParamEJ::SetModeExtValues(std::string_view block)
{
    // Only a block above 13 * 4 = 52 bytes is refused. A shorter one is accepted, and what it
    // lacks keeps its value.
    if (block.size() > longestBlock)
        return false;
    BlockReader reader(block);
    // False when the block ends before this word.
    const auto take = [&reader](int& value) {
        const std::optional<std::uint32_t> word = reader.word();
        value = word ? static_cast<int>(*word) : value;
        return word.has_value();
    };
    for (const auto option : firstOptions)
        take(options.*option);
    take(dictionaries.UseLearnDic);
    // Read into a local first, so that a block ending before this word leaves all four sources
    // untouched.
    if (int sources = 0; take(sources)) {
        mode.exact = sources & exactBit;
        mode.near = sources & nearBit;
        mode.pattern = sources & patternBit;
        mode.machine = sources & machineBit;
    }
    // Overrides the bit just taken from the sources: with sources 1 and a machine word of 1, the
    // field is first 0 and then 16.
    if (int machine = 0; take(machine))
        mode.machine = machine ? machineBit : 0;
    // This ninth word tells the formats apart. An older block has its -1 here, after 5 + 1 + 1 + 1
    // = 8 words, and reading stops with the newer options unchanged. A newer block has the option
    // itself, which must therefore never be stored as a negative number.
    int keepProperNouns = 0;
    if (!take(keepProperNouns) || keepProperNouns < 0)
        return true;
    options.keepProperNouns = keepProperNouns;
    take(options.splitCompounds);
    if (int apostrophe = 0; take(apostrophe))
        options.apostropheIsPossessive = apostrophe != 0;
    // The closing word after this one is not read.
    if (int useMemory = 0; take(useMemory))
        mode.useMemory = useMemory != 0;
    return true;
}

namespace {

struct Option
{
    std::u16string_view label;
    int EnglishModeRecord::*value;
};
// The order is that of the rows in both reports. The option middleDot goes to the engine and into
// work files, but is not reported.
constexpr Option shownOptions[] = {
    {u"大文字を小文字にして訳す", &EnglishModeRecord::lowerCapitals},
    {u"長い文章を節・区ごとに切って訳す", &EnglishModeRecord::splitLongSentences},
    {u"命令文を平叙文として訳す", &EnglishModeRecord::imperativesAsStatements},
    {u"ですます調で訳す", &EnglishModeRecord::politeStyle},
    {u"固有名詞を英語のまま表示する", &EnglishModeRecord::keepProperNouns},
    {u"合成語を分割して訳す", &EnglishModeRecord::splitCompounds},
    {u"「～'s」を常に所有格と訳す", &EnglishModeRecord::apostropheIsPossessive},
};

// How many entries with one headword stand together in this list; they share a cell.
std::size_t groupSize(const TranSpecList& list, std::size_t first)
{
    // Counts forward from `first` only, so the result is the full size of a group just at its
    // first entry. Entries with one headword must be neighbours in the list.
    std::size_t end = first + 1;
    while (end < list.entries.size() && list.entries[end].headword == list.entries[first].headword)
        ++end;
    return end - first;
}

// What the program itself has as a choice is shown as it is stored; what the user typed could be markup.
std::u16string valueText(const DdataTranSpecEntry& entry, const std::string& stored)
{
    // Decoded before the comparison, because the choices are UTF-16 while the stored value is
    // CP932.
    const std::u16string value = platform::fromCp932(stored);
    return std::ranges::find(entry.choices, value) == entry.choices.end() ? escaped(value) : value;
}

} // namespace

std::u16string CdataDocParamEJ::GetModeText() const
{
    std::u16string text = u"<訳出方法>\r\n";
    for (const auto& [label, value] : shownOptions)
        text += switchLine(label, options.*value);
    text += u"<訳の指定>\r\n　見出し語一覧\r\n";
    const std::vector<TranSpecList>& lists = tranSpecLists(direction);
    for (std::size_t list = 0; list < lists.size(); ++list) {
        text += u"　[" + lists[list].title + u"]\r\n";
        // The values have no names of their own: specification[list][i] belongs to entries[i] of
        // the same list, so both must keep the same order and length.
        for (std::size_t i = 0; i < lists[list].entries.size(); ++i) {
            const DdataTranSpecEntry& entry = lists[list].entries[i];
            std::u16string value;
            for (const char16_t unit : platform::fromCp932(specification[list][i]))
                (unit == u'<' ? value += u"&lt;" : unit == u'>' ? value += u"&gt;" : value += unit);
            text += u"　　\"" + entry.headword + u"\"" +
                    (entry.note.empty() ? u"" : u"(" + entry.note + u")") + u" = \"" + value + u"\"\r\n";
        }
    }
    return text + CdataDocParam::GetModeText();
}

std::u16string CdataDocParamEJ::GetModeHtml() const
{
    // An outer table without a border sets two tables side by side: the options on the left, and
    // on the right the part from the base class.
    std::u16string page = tableTitle(u"翻訳") + tableStart(u"border=0 width=100%") +
                          u"<tr>\n<td valign=top>\n" + tableStart(u"border=1 width=240") +
                          heading(u"colspan=2", u"訳出方法");
    for (const auto& [label, value] : shownOptions)
        page += row({{u"", std::u16string(label)}, {u"align=center", box(options.*value)}});
    // The base class's part is put inside a table opened here, so it has to consist of rows and
    // must not close that table.
    return page + u"</table>\n</td>\n<td valign=top>\n" + tableStart(u"border=1 width=230") +
           CdataDocParam::GetModeHtml() + u"</table>\n</td>\n</tr>\n</table>\n";
}

std::u16string CdataDocParamEJ::GetTranSpecHtml() const
{
    // The columns are headword, note and value. With three entries under one headword, the first
    // row has a headword cell with rowspan=3 and the next two rows have only note and value.
    std::u16string page = tableTitle(u"訳の指定") + tableStart(u"border=1 width=100%");
    const std::vector<TranSpecList>& lists = tranSpecLists(direction);
    for (std::size_t list = 0; list < lists.size(); ++list) {
        page += heading(u"colspan=3", lists[list].title);
        const std::vector<DdataTranSpecEntry>& entries = lists[list].entries;
        for (std::size_t i = 0; i < entries.size(); ++i) {
            const std::u16string value = valueText(entries[i], specification[list][i]);
            const std::size_t group = groupSize(lists[list], i);
            // Must be tested before the group size: the second of three entries still has a group
            // of 2 and would otherwise start another spanning cell.
            if (i > 0 && entries[i - 1].headword == entries[i].headword) {
                page += row({{u"", entries[i].note}, {u"", value}});
            } else if (group > 1) {
                const std::u16string span = u"rowspan=" + platform::fromUtf8(std::to_string(group));
                page += row({{span, entries[i].headword}, {u"", entries[i].note}, {u"", value}});
            } else {
                // A headword that stands alone needs no note to tell it from others, so its value
                // takes up the note's column as well.
                page += row({{u"", entries[i].headword}, {u"colspan=2", value}});
            }
        }
    }
    return page += tableEnd;
}
