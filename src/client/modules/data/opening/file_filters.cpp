// The filters of the file dialogs.
#include "client/modules/data/opening/file_types.h"

#include "outside/morvane/dictionary_list.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <initializer_list>

namespace {

// Turns each byte into one unit, which is right for ASCII only.
std::u16string wide(std::string_view ascii)
{
    return {ascii.begin(), ascii.end()};
}

// "text (*.a *.b)|*.a;*.b|"; the patterns come with blanks between them.
std::u16string item(std::u16string_view text, const std::u16string& patterns)
{
    // Only the list behind the bar gets semicolons; the text for the user keeps the blanks.
    std::u16string list = patterns;
    std::ranges::replace(list, u' ', u';');
    return std::u16string(text) + u" (" + patterns + u")|" + list + u"|";
}

std::u16string joined(std::initializer_list<std::u16string> items)
{
    std::u16string all;
    for (const std::u16string& one : items)
        all += one;
    return all;
}

// Every item ends with a bar, so items can be strung together as they are; GetFileFilter adds the
// last bar.
const std::u16string texts = item(u"テキストファイル", u"*.txt"),
                     pairs = item(u"対訳ファイル", u"*.txt *.out"),
                     csvPairs = u"対訳ファイル(カンマ区切り) (*.csv *.txt)|*.csv;*.txt|",
                     html = u"HTMLファイル (*.htm *.html)|*.htm;*.html|",
                     word = item(u"Wordファイル", u"*.doc *.docx"), pdf = item(u"PDFファイル", u"*.pdf"),
                     rtf = item(u"RTFファイル", u"*.rtf"), memories = item(u"TMXファイル", u"*.tmx"),
                     all = item(u"全てのファイル", u"*.*");

// All files that a command takes. Each extension for pages stands for both.
std::u16string inputItem(const std::u16string& patterns)
{
    std::u16string filter = item(u"入力ファイル", patterns);
    // The leading semicolon makes this hit the list and not the visible text, where blanks
    // separate the patterns. "*.txt *.html" thus shows unchanged in the brackets, but the list
    // becomes "*.txt;*.htm;*.html". A "*.html" that comes first in the list would not be found.
    if (const std::size_t page = filter.find(u";*.html"); page != std::u16string::npos)
        filter.insert(page, u";*.htm");
    return filter;
}

std::u16string openFilter(int direction, ProductKind product)
{
    const auto patternsOf = [&](TranslationDirection d) {
        return wide(EditorTables::documentNames(product, d).patterns);
    };
    const std::u16string english = patternsOf(TranslationDirection::EnglishToJapanese),
                         japanese = patternsOf(TranslationDirection::JapaneseToEnglish);
    // A negative direction means that none is fixed, so the documents of both are offered.
    const std::u16string own = direction < 0              ? english + u" " + japanese
                               : direction == DirectionEJ ? english
                                                          : japanese;
    // For Corvel the Word and RTF files are left out twice: here among the input patterns and
    // below as items of their own. A new file type has to be added in both places.
    const bool corvel = product == ProductKind::Corvel;
    std::u16string filter =
        inputItem(own + (corvel ? u" *.txt *.out *.csv *.html *.pdf *.tmx"
                                : u" *.txt *.out *.csv *.html *.doc *.docx *.pdf *.rtf *.tmx"));
    filter += texts + pairs + csvPairs + html;
    filter += corvel ? pdf : word + pdf + rtf;
    filter += memories + item(u"翻訳ファイル", own);
    // With both directions in the combined item, one more for each lets the user narrow the
    // choice.
    if (direction < 0)
        filter += item(u"EJ 翻訳ファイル", english) + item(u"JE 翻訳ファイル", japanese);
    return filter + all;
}

std::u16string saveFilter(int direction, ProductKind product)
{
    // The star is put straight before the extension, which must therefore come with its dot. Four
    // of these items take *.txt, so the extension alone does not tell which format was chosen.
    return joined({item(u"翻訳ファイル", u"*" + wide(GetDocumentExtension(direction, product))), pairs,
                   csvPairs, item(u"訳文ファイル", u"*.txt"), item(u"原文ファイル", u"*.txt"),
                   item(u"HTMLファイル(訳文)", u"*.htm *.html"), memories});
}

std::u16string translateFilter(int direction, ProductKind product)
{
    // A negative direction is taken as 0 here, unlike in openFilter, which then offers both
    // directions.
    const std::u16string own =
        wide(EditorTables::documentNames(product, static_cast<TranslationDirection>(std::max(direction, 0)))
                 .patterns);
    if (product == ProductKind::Corvel)
        return joined(
            {inputItem(own + u" *.txt *.html *.pdf"), texts, html, pdf, item(u"翻訳ファイル", own), all});
    // Pair files, CSV and TMX files, which openFilter offers, have no item here.
    return joined({inputItem(own + u" *.txt *.html *.doc *.docx *.pdf *.rtf"), texts, html, word, pdf, rtf,
                   item(u"翻訳ファイル", own), all});
}

} // namespace

// Builds the filter for the dialog of one command. Only opening, saving and translating depend on
// direction and product; the other commands ignore them.
std::u16string GetFileFilter(CommandId command, int direction, ProductKind product)
{
    std::u16string filter;
    switch (command) {
    case CommandId::Open:
        filter = openFilter(direction, product);
        break;
    case CommandId::SaveAs:
        filter = saveFilter(direction, product);
        break;
    case CommandId::InsertAtCaret:
        // Leaves out the program's own documents and the pages.
        filter = joined({inputItem(u"*.txt *.out *.csv *.tmx"), pairs, csvPairs,
                         item(u"訳文ファイル", u"*.txt"), texts, memories, all});
        break;
    case CommandId::TranslateFiles:
        filter = translateFilter(direction, product);
        break;
    case CommandId::OpenWebSearchPage:
        filter = joined({u"HTMLファイル |*.htm;*.html|", u"テキストファイル |*.txt|", u"PDFファイル |*.pdf|",
                         u"画像ファイル |*.bmp;*.jpg;*.gif;*.png|", all});
        break;
    default:
        // A command without a file dialog gets an empty string, without even the closing bar.
        return {};
    }
    // The last item has its own bar, so the filter ends in two, as in "*.tmx||", which marks the
    // end of the list.
    return filter + u"|";
}
