/*
 * Counts the words of a text and writes them with their numbers to a file the user chooses. The
 * dialog comes first, then count() feeds the text line by line to WordFrequencies under a progress
 * window, and the list is written once that has ended. A stop by the user gives 0; a failure to
 * read or write gives 1 with an empty output path.
 */
#include "outside/quess/quess.h"

#include "outside/grenvo/source/dictionary_source.h"
#include "outside/quess/count/word_frequencies.h"
#include "outside/quess/frequency_dialog.h"
#include "platform/text/cp932.h"
#include "platform/window/progress.h"

using platform::Path;

namespace {

// `isRead` tells a text without words from one that was not read to its end.
struct List
{
    std::string text;
    bool isRead = false;
};

List count(const Path& file, WordFrequencies& words, int least, platform::Progress& progress)
{
    std::string content;
    if (platform::readFile(file, content))
        return {};
    const auto size = std::int64_t(content.size());
    std::int64_t done = 0;
    platform::TextReader sentences(std::move(content));
    for (std::string sentence; sentences.readLine(sentence);) {
        // The 2 stands for the line break, CR and LF. Where a line ends in less, `done` runs past
        // the size, hence the minimum below.
        done += std::int64_t(sentence.size()) + 2;
        if (!progress.report(std::min(done, size), size))
            return {};
        words.add(platform::toUtf8(platform::fromCp932(sentence)));
    }
    List list{.isRead = true};
    for (const auto& [word, times] : words.words(least))
        list.text += word + "\t" + std::to_string(times) + "\n";
    return list;
}

} // namespace

int CQuessList::CreateQuessListDlg(QWidget* owner, int direction, const Path& installation,
                                   const CMorvaneDataDictList& dictionaries, const Path& text,
                                   const Path& proposal)
{
    output.clear();
    FrequencyDialog dialog(owner, proposal);
    if (!dialog.run())
        return 0;
    bool isStopped = false;
    const List list = platform::runWithProgress(
        owner, {.title = dialog.windowTitle(), .message = u"語を数えています..."_qs},
        [&](platform::Progress& progress) {
            WordFrequencies words(direction, installation, dictionaries);
            List counted = count(text, words, dialog.least(), progress);
            // Noted here because count() returns the same empty list for a stop and for an
            // unreadable file, and the progress object is at hand only in this function.
            isStopped = progress.isStopped();
            return counted;
        });
    if (isStopped)
        return 0;
    // writeText() gives a true value on failure, so `output` is set only after a successful write.
    if (list.isRead && !dictionary::writeText(dialog.file(), list.text))
        output = dialog.file();
    return 1;
}
