/*
 * Carries the options for translation from Japanese between the settings store, the engine's
 * parameter, a binary block and the reports in text and HTML. All these paths share the one
 * options record; the block and the engine's parameter also take the learning switch from the
 * dictionary settings. CdataDocParam does the common part of copying and adds its own section to
 * both reports. The block has no names for its values, so GetModeExtValues and SetModeExtValues
 * must keep to the same order of words.
 */
#include "client/data/document_settings/doc_param_je.h"

#include "client/data/document_settings/open_document_settings.h"
#include "client/data/document_settings/report.h"
#include "client/data/settings/counted_string.h"
#include "common/editor_tables.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <span>

using namespace report;

CdataDocParamJE::CdataDocParamJE(OpenDocumentSettings& documents, SettingsWindow* window)
    : CdataDocParam(DirectionJE, documents, window)
{}

void CdataDocParamJE::CopyValues(const CdataDocParam& other)
{
    CdataDocParam::CopyValues(other);
    // For settings of the other direction the cast gives null: the common part has been copied,
    // and the options here stay as they were.
    if (const auto* japanese = dynamic_cast<const CdataDocParamJE*>(&other))
        options = japanese->options;
}

void CdataDocParamJE::readOptions(const mavoretix::RegIniAccessor& accessor, const std::string& section)
{
    readSettings(accessor, section, options);
    options.ownSubject = accessor.GetString(section, "SyugoStr", options.ownSubject);
    options.ownObject = accessor.GetString(section, "MokutekiStr", options.ownObject);
}

bool CdataDocParamJE::writeOptions(mavoretix::RegIniAccessor& accessor, const std::string& section) const
{
    bool written = writeSettings(accessor, section, options);
    // The call stands to the left of &&, so each write is tried even after an earlier one failed,
    // and one failure is enough for a result of false.
    written = accessor.WriteString(section, "SyugoStr", options.ownSubject) && written;
    return accessor.WriteString(section, "MokutekiStr", options.ownObject) && written;
}

namespace {

// Joins the words with tabs, the user's own word first, so that index 0 means the own word. With
// own "it" and the others "I" and "you" the result is "it\tI\tyou", and index 2 is "you". An empty
// own word still leaves its place before the first tab, which keeps the fixed words at 1 and up; a
// tab inside it would shift them.
std::string wordList(std::string own, std::span<const char* const> others)
{
    std::ranges::replace(own, '\t', ' '); // of a style file; the tabs are the list's
    for (const char* word : others)
        (own += '\t') += word;
    return own;
}

} // namespace

// Translates the options into the engine's own record. The engine gets both word lists with an
// index into each, not the chosen word.
CMorvaneParam CdataDocParamJE::engineOptions() const
{
    EngineModeJE engine;
    engine.fewerArticles = options.fewerArticles;
    engine.romanizeUnknown = options.romanizeUnknown;
    engine.useLearning = dictionaries.UseLearnDic;
    engine.shortNegations = options.shortNegations;
    // The numbers are passed on unchanged, so the values of this option and the next must match
    // the engine's enumerations.
    engine.noSubject = static_cast<EngineModeJE::NoSubject>(options.noSubject);
    engine.progressive = static_cast<EngineModeJE::Progressive>(options.progressive);
    engine.subject = options.subjectIndex;
    engine.subjects = wordList(options.ownSubject, JapaneseModeRecord::subjectWords);
    // When no object is to be supplied, index 0 is sent together with an empty own word, so the
    // index points at an empty place.
    engine.object = options.supplyObject ? options.objectIndex : 0;
    engine.objects = wordList(options.supplyObject && options.objectIndex == 0 ? options.ownObject : "",
                              JapaneseModeRecord::objectWords);
    CMorvaneParam parameter;
    parameter.SetAttributeMode(std::move(engine));
    return parameter;
}

// Seven words (u32, little-endian), -1, the user's own subject and object as counted strings, -1, two words.
// One edition writes two more words behind the strings; older blocks end before the last word.
namespace {

// The order is the format of the block. Writer and reader both walk this table, so moving an entry
// would make stored blocks load values into the wrong options.
constexpr int JapaneseModeRecord::*firstValues[] = {
    &JapaneseModeRecord::shortNegations, &JapaneseModeRecord::noSubject,    &JapaneseModeRecord::subjectIndex,
    &JapaneseModeRecord::progressive,    &JapaneseModeRecord::supplyObject, &JapaneseModeRecord::objectIndex};
constexpr std::uint32_t mark = 0xFFFFFFFF;

} // namespace

std::string CdataDocParamJE::GetModeExtValues() const
{
    BlockWriter writer;
    const auto word = [&writer](int value) { writer.word(static_cast<std::uint32_t>(value)); };
    for (const auto value : firstValues)
        word(options.*value);
    // The learning switch belongs to the dictionaries, not to the options, so it can't stand in
    // the table and is written as the seventh word.
    word(dictionaries.UseLearnDic);
    writer.word(mark);
    writer.PackString(options.ownSubject);
    writer.PackString(options.ownObject);
    // These are the two additional words that SetModeExtValues steps over when it looks for the
    // second mark.
    if (app().edition.product == ProductKind::Ruk) {
        word(0);
        word(0);
    }
    writer.word(mark);
    word(options.romanizeUnknown);
    word(options.fewerArticles);
    return writer.block();
}

// Reads into a copy and assigns it only after the last check, so a block that is refused leaves
// options and learning switch untouched.
bool CdataDocParamJE::SetModeExtValues(std::string_view block)
{
    BlockReader reader(block);
    // Starting from the present options means that a value absent from the block keeps its present
    // setting.
    JapaneseModeRecord read = options;
    int useLearning = 0;
    // At the end of the block the value stays as it is and the result is false.
    const auto take = [&reader](int& value) {
        const std::optional<std::uint32_t> word = reader.word();
        value = word ? static_cast<int>(*word) : value;
        return word.has_value();
    };
    for (const auto value : firstValues)
        take(read.*value);
    take(useLearning);
    // The results of the reads above needn't be checked: if the block ended there, this read gives
    // no word either, and that differs from the mark.
    if (reader.word() != mark)
        return false;
    // The initialisers of one declaration run from left to right, so the subject is read before
    // the object, as it was written.
    const std::optional<std::string> subject = reader.UnpackString(), object = reader.UnpackString();
    // Usually this is already the mark. With words 0, 0, mark, next is first 0, the condition
    // below consumes the second 0, and next then becomes the mark.
    std::optional<std::uint32_t> next = reader.word();
    // Any edition may have written a file of any name, so the words themselves tell.
    if (next != mark && reader.word())
        next = reader.word();
    // The word after the mark is required, while the last one may be absent, as in older blocks.
    if (!subject || !object || next != mark || !take(read.romanizeUnknown))
        return false;
    take(read.fewerArticles);
    read.ownSubject = *subject;
    read.ownObject = *object;
    // Values from Omit upwards also hold the verb form: Omit + 2 gives verbForm 2. noSubject
    // itself keeps the full value.
    if (read.noSubject >= JapaneseModeRecord::Omit)
        read.verbForm = read.noSubject - JapaneseModeRecord::Omit;
    options = read;
    dictionaries.UseLearnDic = useLearning;
    return true;
}

std::u16string CdataDocParamJE::verbFormName() const
{
    constexpr auto& names = EditorTables::subjectForms;
    // A negative form turns into a very large number here, so the one comparison below catches
    // both ends of the range and gives an empty name.
    const auto form = static_cast<std::size_t>(options.verbForm);
    return std::u16string(form < names.size() ? names[form] : u"");
}

namespace {

std::u16string_view negationName(const JapaneseModeRecord& options)
{
    return options.shortNegations ? u"isn't/can't" : u"is not/cannot";
}

std::u16string_view progressiveName(const JapaneseModeRecord& options)
{
    // Any value other than 1 and 2 is shown as the perfect form.
    return options.progressive == 1   ? u"現在形で訳す"
           : options.progressive == 2 ? u"現在進行形で訳す"
                                      : u"完了形で訳す";
}

std::u16string_view unknownWordName(const JapaneseModeRecord& options)
{
    return options.romanizeUnknown ? u"ローマ字にする" : u"原文のまま";
}

std::u16string_view articleName(const JapaneseModeRecord& options)
{
    // A value other than 0 and 1 has no name and is shown as empty text.
    return options.fewerArticles == 0 ? u"自動" : options.fewerArticles == 1 ? u"無冠詞優先" : u"";
}

std::u16string group(std::u16string_view title, std::u16string_view value)
{
    return (((std::u16string(u"<") += title) += u">\r\n　") += value) += u"\r\n";
}

} // namespace

std::u16string CdataDocParamJE::GetModeText() const
{
    std::u16string text = u"<主語がないとき>\r\n";
    // A value below Omit that is neither Supply nor Passive adds no line under the heading. The
    // chosen words are in code page 932 and are converted for the report.
    if (options.noSubject == JapaneseModeRecord::Supply)
        text += u"　主語を補う -> \"" + platform::fromCp932(options.subject()) + u"\"\r\n";
    else if (options.noSubject == JapaneseModeRecord::Passive)
        text += u"　受身にする\r\n";
    else if (options.noSubject >= JapaneseModeRecord::Omit)
        text += u"　主語を省略する -> \"" + verbFormName() + u"\"\r\n";
    ((text += u"<目的語がないとき>\r\n　目的語を補う (") += plusMinus(options.supplyObject)) += u") ";
    if (options.supplyObject)
        text += u" -> \"" + platform::fromCp932(options.object()) + u"\"";
    text += u"\r\n";
    text += u"<NOTの表記>\r\n　\"" + std::u16string(negationName(options)) + u"\"\r\n";
    text += group(u"～しているの訳", progressiveName(options)) + group(u"未知語", unknownWordName(options));
    // Reports for this one product leave out the article setting, here and in GetModeHtml.
    if (app().edition.product != ProductKind::Corvel)
        text += group(u"冠詞推定", articleName(options));
    return text + group(u"数の訳", numberStyleName(specification[0][0])) + CdataDocParam::GetModeText();
}

std::u16string CdataDocParamJE::GetModeHtml() const
{
    const auto value = [](std::u16string_view label, std::u16string_view text) {
        return row({{u"width=80", std::u16string(label)}, {u"", std::u16string(text)}});
    };
    // An outer table without a border holds two cells side by side; the first gets the table with
    // the options of this direction.
    std::u16string page = tableTitle(u"翻訳") + tableStart(u"border=0 width=100%") +
                          u"<tr>\n<td valign=top>\n" + tableStart(u"border=1 width=250") +
                          heading(u"colspan=2", u"主語がないとき");
    if (options.noSubject == JapaneseModeRecord::Supply)
        page += value(u"主語を補う", fromSettings(options.subject()));
    else if (options.noSubject == JapaneseModeRecord::Passive)
        page += row({{u"colspan=2", u"受身にする"}});
    else if (options.noSubject >= JapaneseModeRecord::Omit)
        page += value(u"主語を省略する", verbFormName());
    page += heading(u"colspan=2", u"目的語がないとき");
    page += value(u"目的語を補う",
                  options.supplyObject ? u"＋  \"" + fromSettings(options.object()) + u"\"\r\n" : u"－");
    page += heading(u"colspan=2", u"その他");
    page += value(u"NOTの表記", negationName(options)) + value(u"～しているの訳", progressiveName(options)) +
            value(u"未知語", unknownWordName(options));
    if (app().edition.product != ProductKind::Corvel)
        page += value(u"冠詞推定", articleName(options));
    page += value(u"数の訳", numberStyleName(specification[0][0]));
    // The base class returns bare rows, so the second cell must open a table for them and close it
    // afterwards, before the outer table ends.
    return page + u"</table>\n</td>\n<td valign=top>\n" + tableStart(u"border=1 width=220") +
           CdataDocParam::GetModeHtml() + u"</table>\n</td>\n</tr>\n</table>\n";
}
