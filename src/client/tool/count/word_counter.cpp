/*
 * Turns a file into its numbers of sentences, English words and characters. LoadText() settles the
 * type and the direction, has readableCopy() put a converted copy into a temporary folder where
 * one is needed, and imports the result into a document that lives just for this call.
 * countWords() then picks the English side of that document and adds up countEnglishWords() over
 * its sentences. Failures leave as exceptions, with text taken from the messages recorded during
 * the reading if there is one.
 */
#include "client/tool/count/word_counter.h"

#include "client/data/document/document_forms.h"
#include "client/data/formats/encoding.h"
#include "client/data/opening/document_text.h"
#include "client/project/models/exception.h"
#include "outside/kelpra/message_ids.h"
#include "outside/kelpra/thread_messages.h"
#include "outside/morvane/dictionary_list.h"
#include "outside/wendrik/wendrik.h"
#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <algorithm>

using platform::Path;

namespace mavo {

namespace {

bool isDigit(char16_t c)
{
    return (c >= u'0' && c <= u'9') || (c >= u'０' && c <= u'９');
}

// Full-width ones too.
bool isWordLetter(char16_t c)
{
    // Full-width forms lie in the same order as ASCII, so one shift maps them: u'Ｂ' - u'！' + u'!'
    // is u'B'. The last range below is that of accented Latin letters, without the two arithmetic
    // signs that lie in it.
    const char16_t ascii = c >= u'！' && c <= u'～' ? char16_t(c - u'！' + u'!') : c;
    return isDigit(c) || (ascii >= u'a' && ascii <= u'z') || (ascii >= u'A' && ascii <= u'Z') ||
           (c >= u'À' && c <= u'ɏ' && c != u'×' && c != u'÷');
}

// Tells whether the mark at `place` holds a word together. It reads the character before, so
// `place` must be at least 1; countEnglishWords() ensures this by starting at a letter or digit.
bool joinsWord(std::u16string_view text, std::size_t place)
{
    if (place + 1 >= text.size() || !isWordLetter(text[place + 1]))
        return false;
    // A comma joins digits only: "1,000" is one word, "a,b" are two.
    if (text[place] == u',')
        return isDigit(text[place - 1]) && isDigit(text[place + 1]);
    return std::u16string_view(u"'’-.").find(text[place]) != std::u16string_view::npos;
}

// Why the document could not be read: what the editor would have said.
std::u16string reason(const RecordingPresenter& said, std::u16string_view otherwise)
{
    // The first box with a text wins; messages of other kinds are passed over.
    for (const Message& message : said.shown()) {
        if (message.kind & MessageKind::Box && !message.text.empty())
            return message.text;
    }
    return std::u16string(otherwise);
}

// The file in code page 932, as text where it is a document of another program.
Path readableCopy(const FileToCount& file, OpenType type, const FileRules& rules, const Path& folder)
{
    // Returns the original path if no copy was needed. LoadText() compares the two paths to learn
    // whether the content was converted.
    Path content = file.file;
    if (IsConverterFileType(type)) {
        const Path text = folder / "CONV.txt";
        if (std::u16string error = WDRK_ConvertText(content, text).error; !error.empty())
            throw Exception(std::move(error));
        return text;
    }
    if (!IsTextSourceType(type, rules))
        return content;
    const Path copy = folder / file.file.filename();
    const EncodingResult encoding = ConvertTextEncoding(content, copy, file.codePage);
    if (encoding.outcome == EncodingResult::Failed)
        throw Exception(u"コードページ変換に失敗しました。");
    // Any outcome other than Failed and NotNeeded goes on with the copy.
    return encoding.outcome == EncodingResult::NotNeeded ? content : copy;
}

} // namespace

WordCounts& WordCounts::operator+=(const WordCounts& other)
{
    sentences += other.sentences;
    words += other.words;
    characters += other.characters;
    return *this;
}

int countEnglishWords(std::u16string_view text)
{
    int words = 0;
    for (std::size_t place = 0; place < text.size(); ++place) {
        if (!isWordLetter(text[place]))
            continue;
        ++words;
        // Stops at a character that is no part of the word, or at the end, so the step of the
        // outer loop skips nothing that counts. In "don't go." the apostrophe joins, the blank
        // ends the first word and the full stop the second: 2 words.
        while (place < text.size() && (isWordLetter(text[place]) || joinsWord(text, place)))
            ++place;
    }
    return words;
}

WordCounts countWords(const CdataNBase& document)
{
    const model::Side english = document.isEnglishSource() ? model::Side::Source : model::Side::Target;
    WordCounts counts{.sentences = document.IsEmpty() ? 0 : document.GetSentCount()};
    // Sentences are numbered from 1.
    for (int n = 1; n <= counts.sentences; ++n) {
        const std::u16string text =
            platform::fromCp932(document.GetDisplayText(model::atSentence(n), english));
        counts.words += countEnglishWords(text);
        // Counted after the conversion to UTF-16, so a double-byte character of code page 932
        // counts once.
        counts.characters += int(text.size());
    }
    return counts;
}

WordCounter::WordCounter(FileRules rules, Path installation)
    : rules(rules), installation(std::move(installation))
{}

WordCounts WordCounter::LoadText(const FileToCount& file) const
{
    // With an error code the test does not throw: a missing file and a folder both end in the
    // message below.
    std::error_code error;
    if (!std::filesystem::is_regular_file(file.file, error))
        throw Exception(CmsgApi::LoadString(MessageId::FileNotOpened));
    const FileClass found = ClassifyFile(file.file);
    // A type given by the caller goes before the one found; for the direction below it is the
    // other way round.
    const OpenType type = file.type == OpenType::None ? found.refined : file.type;
    if (type == OpenType::None)
        throw Exception(u"未対応のファイル形式です。");
    if (!rules.areWordsCounted ||
        (IsConverterFileType(type) && !IsOpenTypeAvailable(FilterUse::Input, type, rules)))
        throw Exception(CmsgApi::LoadString(MessageId::NamedFileTypeUnsupported, {file.file.filename()}));

    // Listening starts before the text is checked, so messages from that step are recorded too.
    RecordingPresenter said;
    const ThreadMessages listening(said);
    int direction = found.direction >= 0 ? found.direction : file.direction;
    if (direction < 0)
        direction = CheckDocumentText(file.file, type, rules).japanese ? DirectionJE : DirectionEJ;
    // Declared before the document, and so destroyed after it: the document gets this folder for
    // its work.
    const platform::TemporaryFolder folder;
    const Path content = readableCopy(file, type, rules, folder.path());

    CdataNBase document;
    if (document.Init(nullptr, direction == DirectionEJ ? model::EnglishSource : 0, folder.path()) < 0)
        throw Exception(CmsgApi::LoadString(MessageId::WorkFileNotCreated));
    auto importer = std::make_unique<CdataNIo>(
        document, CdataNIo::Options{.installFolder = installation,
                                    .eightBitConv = direction == DirectionEJ && content == file.file &&
                                                    file.codePage == CodePage::Ascii});
    // Taken before the pointer is moved into the document; the move changes the owner, not the
    // object.
    CdataNIo& files = *importer;
    document.SetImporter(std::move(importer));
    StoredSettings settings;
    const DocumentReading reading = readDocument({document, files, settings}, content, type,
                                                 installation / "common" / "DTD" / "html.cat");
    if (reading.outcome == DocumentReading::Refused)
        throw Exception(reason(said, u"ファイル読み込みに失敗しました。"));
    return countWords(document);
}

} // namespace mavo
