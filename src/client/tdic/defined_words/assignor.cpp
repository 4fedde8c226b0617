/*
 * Fills translations into a copy of a word list, from a table or from the lines of a file. Both
 * Run() functions ask progress at each step, and when it returns false they give back the words as
 * they came, without the partial work. The file is first cut into lines and then matched against
 * the list; headwords that the list lacks are not added.
 */
#include "client/tdic/defined_words/assignor.h"

#include "client/tdic/defined_words/word_texts.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"

DefwordAssignment CdefwordAssignor::Run(const CdataDefinedWordList& words,
                                        const DefwordProgress& progress) const
{
    DefwordAssignment result{.words = words};
    for (std::size_t i = 0; i < words.GetCount(); ++i) {
        if (!progress(std::int64_t(i), std::int64_t(words.GetCount())))
            return {DefwordAssignment::Stopped, words};
        CdataDefinedWordRecord word = *words.GetAt(i);
        const auto& translations = table.find(word.headword);
        if (translations.empty())
            continue;
        word.translation = translations.front().translation;
        // A feature code that features does not know is replaced by an empty one, so the word's
        // former code is lost as well.
        word.code = features.knows(translations.front().code) ? translations.front().code : "";
        result.words.Assign(i, word);
        ++result.assigned;
    }
    // The last report can still stop the work, and then the finished result is dropped too.
    return progress(1, 1) ? result : DefwordAssignment{DefwordAssignment::Stopped, words};
}

// The lines are views into text, which must live unchanged as long as they are used.
std::optional<std::vector<std::string_view>>
CdefwordAssignorWithFile::linesOf(std::string_view text, const DefwordProgress& progress) const
{
    std::vector<std::string_view> lines;
    for (std::size_t from = 0; from < text.size();) {
        // The last line may lack a line feed. For "a\r\nb" the ends are 2 and 4, then from becomes
        // 5 and the loop ends; the report is therefore limited to the size, 4. A line feed at the
        // very end adds no empty line.
        const std::size_t end = std::min(text.find('\n', from), text.size());
        lines.push_back(TrimDefwordText(text.substr(from, end - from), "\r"));
        from = end + 1;
        if (!progress(std::int64_t(std::min(from, text.size())), std::int64_t(text.size())))
            return std::nullopt;
    }
    return lines;
}

bool CdefwordAssignorWithFile::assign(CdataDefinedWordList& words, std::string_view line) const
{
    DefwordFields fields = SplitDefwordLine(line, separator);
    CorrectDefwordTranslation(fields.translation, direction);
    const auto place = words.IndexOf(fields.headword);
    // A word that has a translation keeps it, so of several lines for the same headword the first
    // usable one counts. place is tested before it is used.
    if (fields.headword.empty() || fields.translation.empty() || !place ||
        !words.GetAt(*place)->translation.empty())
        return false;
    CdataDefinedWordRecord word = *words.GetAt(*place);
    word.translation = fields.translation;
    // Without a feature name in the line, the word keeps its code.
    if (!fields.feature.empty())
        word.code = features.DefsemNameToCode(fields.feature);
    words.Assign(*place, word);
    return true;
}

DefwordAssignment CdefwordAssignorWithFile::Run(const CdataDefinedWordList& words,
                                                const DefwordProgress& progress,
                                                const std::function<void()>& secondPhase) const
{
    std::string text;
    // readFile() gives a value that counts as true when reading failed.
    if (platform::readFile(file, text))
        return {DefwordAssignment::Failed, words};
    // Spreadsheets may write UTF-8, which Japanese text in code page 932 hardly ever looks like.
    if (platform::isValidUtf8(text)) {
        // The byte order mark would otherwise stick to the first headword.
        const std::size_t mark = text.starts_with("\xEF\xBB\xBF") ? 3 : 0;
        text = platform::toCp932(platform::fromUtf8(std::string_view(text).substr(mark))).text;
    }
    // This has to follow the conversion, since replacing text would leave the views dangling.
    const auto lines = linesOf(text, progress);
    if (!lines)
        return {DefwordAssignment::Stopped, words};
    // From here progress counts lines, where it counted bytes before.
    secondPhase();
    DefwordAssignment result{.words = words};
    for (std::size_t i = 0; i < lines->size(); ++i) {
        if (!progress(std::int64_t(i), std::int64_t(lines->size())))
            return {DefwordAssignment::Stopped, words};
        // Adds 1 for a line that gave a word its translation, else 0.
        result.assigned += assign(result.words, (*lines)[i]);
    }
    return progress(1, 1) ? result : DefwordAssignment{DefwordAssignment::Stopped, words};
}
