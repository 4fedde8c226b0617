// Writes the sentence pairs of a document as a pair file.
#include "client/data/formats/importer.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/files/file.h"
#include "platform/text/csv_record_reader.h"

#include <algorithm>

using namespace model;

namespace {

// Returns 0, CannotOpen when the file could not be opened, or -1 when the commit failed. The user
// gets the same message for both failures.
int writeText(const platform::Path& file, std::string_view text)
{
    CmsgApi& messages = CmsgApi::instance();
    platform::AtomicFile target(file);
    const bool isOpen = !target.error();
    if (isOpen)
        target.write(platform::withCrLf(text));
    // The commit is only tried on an open file; a result other than 0 is a failure.
    if (!isOpen || target.commit()) {
        messages.Display(nullptr, MessageKind::Box | MessageKind::Error, MessageId::FileNotSaved, {file});
        return isOpen ? -1 : CannotOpen;
    }
    messages.Display(nullptr, MessageKind::StatusLine, MessageId::ExportDone);
    return 0;
}

} // namespace

int CdataNIo::ExportPairFile(const platform::Path& file, int firstSentence, int lastSentence, bool csv)
{
    const int count = document.GetSentCount();
    // A negative last sentence means the end of the document, and a number beyond it is cut to the
    // count.
    const int last = lastSentence < 0 ? count : std::min(lastSentence, count);
    std::string all;
    for (int n = std::max(firstSentence, 1); n <= last; ++n) {
        const LineAddress sentence = atSentence(n);
        // Whatever does not come from the machine is written as made by a person.
        const char origin = originOf(document.GetSentFlags(sentence)) == Origin::Machine ? 'M' : 'H';
        const std::string source = document.GetDisplayText(sentence, Side::Source);
        const std::string target = document.GetDisplayText(sentence, Side::Target);
        if (csv)
            all += platform::quoteCsvField(source) + ',' + platform::quoteCsvField(target) + ",\"" + origin +
                   "\"\n";
        else
            all += std::string("--/") + origin + '\n' + source + '\n' + target + '\n';
    }
    return writeText(file, all);
}
