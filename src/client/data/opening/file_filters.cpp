// The filters of the file dialogs.
#include "client/data/opening/file_types.h"
#include "platform/window/command_ids.h"

#include "outside/morvane/dictionary_list.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace {

// Widens each byte by itself, which is right for ASCII such as extensions and patterns; Japanese
// text in code page 932 would come out as single bytes.
std::u16string wide(std::string_view ascii)
{
    return {ascii.begin(), ascii.end()};
}

using Items = std::vector<FileFilterItem>;

// "text (*.a *.b)|*.a;*.b|"; the patterns come with blanks between them.
FileFilterItem item(std::u16string_view text, const std::u16string& patterns, OpenType type = OpenType::None)
{
    std::u16string list = patterns;
    // The text keeps the blanks and the list gets semicolons: "*.doc *.docx" is shown as it stands
    // and matched as "*.doc;*.docx".
    std::ranges::replace(list, u' ', u';');
    return {std::u16string(text) + u" (" + patterns + u")|" + list + u"|", type};
}

const FileFilterItem texts = item(u"テキストファイル", u"*.txt", OpenType::Text),
                     pairs = item(u"対訳ファイル", u"*.txt *.out", OpenType::PairFile),
                     csvPairs = {u"対訳ファイル(カンマ区切り) (*.csv *.txt)|*.csv;*.txt|",
                                 OpenType::CsvPairFile},
                     html = {u"HTMLファイル (*.htm *.html)|*.htm;*.html|", OpenType::Html},
                     word = item(u"Wordファイル", u"*.doc *.docx", OpenType::Word),
                     pdf = item(u"PDFファイル", u"*.pdf", OpenType::Pdf),
                     rtf = item(u"RTFファイル", u"*.rtf", OpenType::Rtf),
                     memories = item(u"TMXファイル", u"*.tmx", OpenType::MemoryFile),
                     translations = item(u"訳文ファイル", u"*.txt", OpenType::TranslationText),
                     all = {u"全てのファイル (*.*)|*.*|", OpenType::None, true};

// All files that a command takes. Each extension for pages stands for both.
FileFilterItem inputItem(const std::u16string& patterns)
{
    FileFilterItem input = item(u"入力ファイル", patterns, OpenType::Text);
    // The semicolon in the search keeps it off the shown text, where blanks separate the patterns.
    // "*.txt *.html" still reads so in brackets, while its list becomes "*.txt;*.htm;*.html". A
    // list without pages, or with "*.html" in first place, stays as it is.
    if (const std::size_t page = input.filter.find(u";*.html"); page != std::u16string::npos)
        input.filter.insert(page, u";*.htm");
    input.followsFile = true;
    return input;
}

// Builds the choices for opening. The first one gathers the patterns of the others, so a type
// added below also has to go into its list to show up there.
Items openItems(int direction, const FileRules& rules)
{
    const auto patternsOf = [&](TranslationDirection d) {
        return wide(EditorTables::documentNames(rules.product, d).patterns);
    };
    const std::u16string english = patternsOf(TranslationDirection::EnglishToJapanese),
                         japanese = patternsOf(TranslationDirection::JapaneseToEnglish);
    // A direction below 0 takes the translation files of both directions, joined by a blank so
    // that item() can split them.
    const std::u16string own = direction < 0              ? english + u" " + japanese
                               : direction == DirectionEJ ? english
                                                          : japanese;
    const bool corvel = rules.product == ProductKind::Corvel;
    Items items = {inputItem(own + (!rules.hasConverter ? u" *.txt *.out *.csv *.html"
                                    : corvel            ? u" *.txt *.out *.csv *.html *.pdf *.tmx"
                                             : u" *.txt *.out *.csv *.html *.doc *.docx *.pdf *.rtf *.tmx")),
                   texts, pairs, csvPairs, html};
    // Without a converter none of the three passes; for Corvel the PDF choice alone does. The
    // patterns of the input choice above follow the same cases.
    for (const FileFilterItem* document : {&word, &pdf, &rtf})
        if (IsOpenTypeAvailable(FilterUse::Input, document->type, rules))
            items.push_back(*document);
    // Without a converter, memory files are a choice of their own only when both directions are
    // asked for.
    if (rules.hasConverter || direction < 0)
        items.push_back(memories);
    items.push_back(item(u"翻訳ファイル", own));
    if (direction < 0)
        items.insert(items.end(), {item(u"EJ 翻訳ファイル", english), item(u"JE 翻訳ファイル", japanese)});
    items.push_back(all);
    return items;
}

// The direction picks one extension here, so it has to be DirectionEJ or DirectionJE; a value
// below 0 does not mean both as it does in openItems. The translation file is given as WorkFileEd
// whatever extension the product has, as in SelectOpenType.
Items saveItems(int direction, ProductKind product)
{
    return {
        item(u"翻訳ファイル", u"*" + wide(GetDocumentExtension(direction, product)), OpenType::WorkFileEd),
        pairs,
        csvPairs,
        translations,
        item(u"原文ファイル", u"*.txt", OpenType::SourceText),
        item(u"HTMLファイル(訳文)", u"*.htm *.html", OpenType::Html),
        memories};
}

// Offers what can be translated as whole files: no pair files and no memories. A direction below 0
// counts as 0, because one set of patterns is needed for the table.
Items translateItems(int direction, const FileRules& rules)
{
    const std::u16string own = wide(
        EditorTables::documentNames(rules.product, static_cast<TranslationDirection>(std::max(direction, 0)))
            .patterns);
    const FileFilterItem works = item(u"翻訳ファイル", own);
    // The three lists repeat the cases of IsOpenTypeAvailable for input: no documents without a
    // converter, PDF alone for Corvel, otherwise Word, PDF and RTF. They have to change together.
    if (!rules.hasConverter)
        return {inputItem(own + u" *.txt *.html"), texts, html, works, all};
    if (rules.product == ProductKind::Corvel)
        return {inputItem(own + u" *.txt *.html *.pdf"), texts, html, pdf, works, all};
    return {
        inputItem(own + u" *.txt *.html *.doc *.docx *.pdf *.rtf"), texts, html, word, pdf, rtf, works, all};
}

} // namespace

// The order of the items is the order of the choices in the string from GetFileFilter, so a
// position in one stands for the same position in the other.
Items GetFileFilterItems(CommandId command, int direction, const FileRules& rules)
{
    switch (command) {
    case CommandId::Open:
    case CommandId::WordCount:
        return openItems(direction, rules);
    case CommandId::SaveAs:
        return saveItems(direction, rules.product);
    case CommandId::InsertAtCaret:
        return {inputItem(u"*.txt *.out *.csv *.tmx"), pairs, csvPairs, translations, texts, memories, all};
    case CommandId::TranslateFiles:
        return translateItems(direction, rules);
    case CommandId::OpenWebSearchPage:
        return {{u"HTMLファイル |*.htm;*.html|", OpenType::Html},
                {u"テキストファイル |*.txt|", OpenType::Text},
                {u"PDFファイル |*.pdf|", OpenType::Pdf},
                {u"画像ファイル |*.bmp;*.jpg;*.gif;*.png|"},
                all};
    // A command without filters gets an empty list, which GetFileFilter turns into an empty
    // string.
    default:
        return {};
    }
}

std::u16string GetFileFilter(CommandId command, int direction, const FileRules& rules)
{
    std::u16string filter;
    for (const FileFilterItem& choice : GetFileFilterItems(command, direction, rules))
        filter += choice.filter;
    // Each choice already ends in "|"; one more closes the whole list, as in "*.*||". An empty
    // filter stays empty instead of becoming a lone "|".
    return filter.empty() ? filter : filter + u"|";
}
