// Translation memory exchange files as documents.
#include "client/data/formats/importer.h"
#include "client/data/formats/insertion.h"
#include "client/data/model/lost_characters.h"
#include "common/tm_module.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/system/system.h"
#include "platform/system/time.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <memory>

using namespace model;

namespace {

constexpr const char* Encoding = "UTF-8";
// Reading also asks for a cancel at this interval, so up to ten more units are read before a
// cancel takes effect.
constexpr int UnitsPerMessage = 10;
// Counted in UTF-16 units, as the name is cut after its conversion.
constexpr std::size_t MaximumUserName = 128;

// Objects of the engine are given back by Release, never by delete. unique_ptr does not call this
// for a null pointer.
struct ReleaseObject
{
    void operator()(mvtm::Object* object) const { object->Release(); }
};
template <class T> using TMAutoRelease = std::unique_ptr<T, ReleaseObject>;

// A new object of the engine; null when the engine cannot be had.
template <class T> TMAutoRelease<T> create(int (mavo::TmModule::*factory)(T**) const)
{
    // Being static, the module is loaded at the first call and stays. The variable belongs to the
    // instantiation, so there is one for each T, and a load that failed is not tried again.
    static const mavo::TmModule engine = [] {
        mavo::TmModule module;
        static_cast<void>(module.TryLoad(mavo::TmModule::GetEngineFile())); // or the factories fail
        return module;
    }();
    T* object = nullptr;
    return (engine.*factory)(&object) == mvtm::Ok ? TMAutoRelease<T>(object) : nullptr;
}

struct Languages
{
    int source, target;
    explicit Languages(const CdataNBase& document)
        : source(document.isEnglishSource() ? mvtm::English : mvtm::Japanese),
          target(document.isEnglishSource() ? mvtm::Japanese : mvtm::English)
    {}
};

// The entries' texts for the document, with a count of the characters that it cannot hold.
class TextReader
{
public:
    std::string text(const mvtm::TMEntry& entry, int language)
    {
        const char16_t* wide = entry.GetText(language);
        // An entry without a text in this language gives null, which is read as an empty text.
        platform::NarrowText narrow = platform::toCp932(wide ? wide : u"");
        // The first lost character is kept from the first text that lost one. With losses of 0, 2
        // and 3 it comes from the second text, and the count ends at 5.
        if (lost.lost == 0)
            lost.firstLost = narrow.firstLost;
        lost.lost += narrow.lost;
        // A member of a local variable is not moved by itself on return, so without std::move the
        // text would be copied.
        return std::move(narrow.text);
    }
    void report() const
    {
        if (lost.lost > 0)
            ReportLostCharacters(lost.lost, lost.firstLost);
    }

private:
    platform::NarrowText lost;
};

void addUnit(Insertion& insertion, const std::string& source, const std::string& target)
{
    constexpr std::uint16_t Finished = SentenceFlag::Translated | SentenceFlag::TranslationLock;
    insertion.addBreak("\n");
    insertion.addPair(source, target, target.empty() ? std::uint16_t(0) : Finished);
}

// The code of the last damage; a damaged unit does not end the file.
int readUnits(mvtm::TMFileReader& reader, const Languages& languages, Insertion& insertion, TextReader& texts)
{
    // Only the last failure is kept. Reading goes on behind it until the reader reports the end or
    // the user cancels.
    int damage = mvtm::Ok;
    for (int units = 1;; ++units) {
        mvtm::TMEntry* read = nullptr;
        bool atEnd = false;
        const int result = reader.Read(&read, &atEnd);
        // Owned at once, so that the entry is released on all the ways out of the round.
        const TMAutoRelease<mvtm::TMEntry> entry(read);
        if (result != mvtm::Ok)
            damage = result;
        if (atEnd)
            return damage;
        // A round that gave no entry adds nothing but still counts as a unit for the progress.
        if (entry)
            addUnit(insertion, texts.text(*entry, languages.source), texts.text(*entry, languages.target));
        if (units % UnitsPerMessage != 0)
            continue;
        const int percentage = reader.GetPercentage();
        // The damage is dropped here, as ReadTmx looks at wasCancelled before it looks at the
        // code.
        if (insertion.isCancelled(static_cast<std::size_t>(percentage), 100))
            return mvtm::Ok;
        CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, MessageId::ImportingMemoryFile,
                                    {percentage});
    }
}

// Null when the engine cannot be had or the file cannot be opened; the caller treats both as a
// file that was not saved.
TMAutoRelease<mvtm::TMFileWriter> openWriter(const platform::Path& file, const Languages& document)
{
    const int languages[] = {document.source, document.target}; // the first is the source for all readers
    auto writer = create(&mavo::TmModule::CreateFileWriter);
    const auto properties = create(&mavo::TmModule::CreateProperties);
    if (!writer || !properties)
        return nullptr;
    properties->Add("description", u"");
    properties->Add("comment", u"");
    const int result = writer->Open(file.c_str(), mvtm::FormatTmx11, Encoding, languages,
                                    static_cast<int>(std::size(languages)), properties.get(), 0);
    return result == mvtm::Ok ? std::move(writer) : nullptr;
}

// False after a failure.
bool writeUnits(const CdataNBase& document, mvtm::TMFileWriter& writer, int first, int last)
{
    const Languages languages(document);
    // Time and user are taken once, so all units of a file carry the same date and author.
    const std::int64_t now = platform::currentTime();
    const std::u16string user = platform::fromUtf8(platform::loginName()).substr(0, MaximumUserName);
    int written = 0;
    for (int n = first; n <= last; ++n) {
        const std::string source = document.GetDisplayText(atSentence(n), Side::Source);
        const std::string target = document.GetDisplayText(atSentence(n), Side::Target);
        // Only a pair with both sides empty is left out. If one side is empty, the unit is written
        // with the other language alone.
        if (source.empty() && target.empty())
            continue;
        const auto entry = create(&mavo::TmModule::CreateEntry);
        if (!entry)
            return false;
        if (!source.empty())
            entry->SetText(languages.source, platform::fromCp932(source).c_str());
        if (!target.empty())
            entry->SetText(languages.target, platform::fromCp932(target).c_str());
        entry->SetDate(now);
        entry->SetAuthor(user.c_str());
        if (writer.Write(entry.get()) != mvtm::Ok)
            return false;
        // Counts what was written, not the sentence number, so skipped pairs do not bring the
        // message forward. It shows the current sentence and how many are left.
        if (++written % UnitsPerMessage == 0)
            CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, MessageId::ImportingPairs,
                                        {n, last - n});
    }
    // A file counts as written only when closing it succeeds too. An empty range comes straight
    // here and gives a file without units.
    return writer.Close() == mvtm::Ok;
}

} // namespace

// Returns 0 on success, also when there was nothing to import, and -1 when the file cannot be
// read, the user cancels or a unit is damaged. After damage the units that could be read stay in
// the document.
int CdataNIo::ReadTmx(const platform::Path& file, LineAddress after)
{
    const auto reader = create(&mavo::TmModule::CreateFileReader);
    if (!reader ||
        reader->Open(file.c_str(), mvtm::FormatTmx11, Encoding, nullptr, nullptr, nullptr) != mvtm::Ok) {
        CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error,
                                    MessageId::FileNotReadable, {file});
        return -1;
    }
    TextReader texts;
    int damage = mvtm::Ok;
    {
        Insertion insertion(document, after);
        // If memory runs out, `damage` keeps its value Ok, and the case is handled below as a
        // cancelled import.
        insertion.attempt([&] { damage = readUnits(*reader, Languages(document), insertion, texts); });
        const int inserted = insertion.finish();
        if (insertion.wasCancelled()) {
            CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, MessageId::ImportCancelled);
            return -1;
        }
        // The caret goes to the first new line or sentence: behind 3 that is 4, and for an address
        // below 1 it is 1.
        if (PanePort* pane = document.linkedPane(); pane && inserted > 0)
            pane->SetCaretPos({{std::max(after.n, 0) + 1, after.numbering}});
        CmsgApi& messages = CmsgApi::instance();
        if (inserted > 0)
            messages.Display(nullptr, MessageKind::StatusLine, MessageId::SentencesImported,
                             {insertion.sentenceCount()});
        else
            messages.Display(nullptr, MessageKind::StatusLine, MessageId::NothingToImport);
    }
    // Stands behind the block because the insertion must be gone first: while it exists the panes
    // are not repainted, and they would stay so behind the message boxes.
    texts.report();
    if (damage == mvtm::Ok)
        return 0;
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error, MessageId::MemoryFileDamaged,
                                {file});
    return -1;
}

int CdataNIo::WriteTmx(const platform::Path& file, int firstSentence, int lastSentence)
{
    CmsgApi& messages = CmsgApi::instance();
    const int count = document.GetSentCount();
    // The lambda ends the wait cursor and releases the writer before a message is shown.
    const bool isWritten = [&] {
        const WaitCursor wait(document.linkedPane());
        const auto writer = openWriter(file, Languages(document));
        // A negative last sentence means the end of the document. In one of 50 sentences, 0 to -1
        // becomes 1 to 50.
        return writer && writeUnits(document, *writer, std::max(firstSentence, 1),
                                    lastSentence < 0 ? count : std::min(lastSentence, count));
    }();
    if (!isWritten) {
        messages.Display(nullptr, MessageKind::Box | MessageKind::Error, MessageId::FileNotSaved, {file});
        return -1;
    }
    messages.Display(nullptr, MessageKind::StatusLine, MessageId::MemoryFileSaved);
    return 0;
}
