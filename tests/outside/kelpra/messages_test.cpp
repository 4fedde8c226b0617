/*
 * Checks the message catalogue, the calls that use it and the handling of messages in batch work.
 * The catalogue is expanded into rows of name, number and text, from which the number of arguments
 * for each message follows. The source files are then searched as plain text for uses of a
 * message, and the arguments written there are counted and compared. This is no real parser: where
 * the arguments can't be seen in the braces behind the name, the place is passed over.
 */
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"

#include "platform/files/file.h"
#include "platform/text/cp932.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <cstring>
#include <map>
#include <optional>

namespace {

struct Row
{
    std::string name;
    int number;
    std::string text;
};

const std::vector<Row>& rows()
{
    // Built once, at the first call. The macro turns each catalogue line into a row, and #name
    // makes the name a string, so that it can be compared with what stands behind "MessageId::" in
    // the sources.
    static const std::vector<Row> all = {
#define MESSAGE(name, number, text) {#name, number, text},
#include "outside/kelpra/messages.def"
#undef MESSAGE
    };
    return all;
}

// How many arguments the text needs: its placeholders are %1 to %n, without a gap.
int placeholders(const std::string& text)
{
    // Stops at the first number that is missing: a text with %1 and %3 gives 1.
    int count = 0;
    while (text.find("%" + std::to_string(count + 1)) != std::string::npos)
        ++count;
    return count;
}

TEST(Messages, CatalogueIsSortedAndSpeaksJapanese)
{
    EXPECT_TRUE(std::ranges::is_sorted(rows(), {}, &Row::number));
    for (const Row& row : rows()) {
        EXPECT_THAT(row.text, testing::ContainsRegex("[^ -~]")) << row.name;
        // Counts each percent sign followed by 1 to 9, with `last` holding the character before. A
        // gap or a repetition shows as a difference: "%1 %3" has 2 signs but 1 placeholder, and so
        // has "%1 %1".
        const auto signs =
            std::count_if(row.text.begin(), row.text.end(), [&, last = char()](char c) mutable {
                return std::exchange(last, c) == '%' && c >= '1' && c <= '9';
            });
        EXPECT_EQ(signs, placeholders(row.text)) << row.name;
    }
}

// The call that the parenthesis around `position` belongs to.
std::string callAround(const std::string& code, std::size_t position)
{
    // Goes backwards and skips what is already closed. From the message in "Display(window, f(x),
    // MessageId::A" the ")" raises the depth to 1 and its "(" lowers it to 0; the next "(" is met
    // at 0 and ends the search, which gives "Display".
    int depth = 0;
    while (position-- > 0) {
        if (std::strchr(")}]", code[position]))
            ++depth;
        else if (std::strchr("({[", code[position]) && depth-- == 0)
            break;
    }
    // If no bracket is open, the last decrement wraps 0 round to npos, and the name becomes empty.
    const std::size_t end = position == std::string::npos ? 0 : position;
    std::size_t begin = end;
    while (begin > 0 && std::isalnum(static_cast<unsigned char>(code[begin - 1])))
        --begin;
    return code.substr(begin, end - begin);
}

// The number of arguments in the braces behind the message's name; none when they are not written there.
std::optional<int> argumentsBehind(const std::string& code, std::size_t position)
{
    position = code.find_first_not_of(" \n", position);
    // Something else behind the name, such as a comparison, isn't an argument list and says
    // nothing about the count.
    if (position == std::string::npos || (code[position] != ',' && code[position] != ')'))
        return std::nullopt;
    if (code[position] == ')')
        return 0;
    position = code.find_first_not_of(" \n", position + 1);
    if (code[position] != '{')
        return std::nullopt;
    // One more than the commas at depth 1, unless the braces are empty. "{12, f(a, b)}" starts
    // with 1 and its first comma makes 2; the second lies at depth 2 and isn't counted.
    int depth = 0, count = code[position + 1] == '}' ? 0 : 1;
    for (; position < code.size(); ++position) {
        if (std::strchr("({[", code[position]))
            ++depth;
        else if (std::strchr(")}]", code[position]) && --depth == 0)
            return count;
        else if (code[position] == ',' && depth == 1)
            ++count;
    }
    return std::nullopt;
}

TEST(Messages, EveryCallGivesTheArgumentsThatItsTextShows)
{
    std::map<std::string, int> needed;
    for (const Row& row : rows())
        needed[row.name] = placeholders(row.text);
    const std::string marker = "MessageId::";
    int files = 0;
    for (const char* room : {"src", "edition2"}) {
        const platform::Path folder = platform::Path(EDITOR_SOURCE) / room;
        // A folder that doesn't exist is passed over; the check at the end makes sure that at
        // least one file was read.
        if (!std::filesystem::exists(folder))
            continue;
        for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
            std::string code;
            if (file.path().extension() != ".cpp" || platform::readFile(file.path(), code))
                continue;
            ++files;
            for (std::size_t at = code.find(marker); at != std::string::npos;
                 at = code.find(marker, at + 1)) {
                std::size_t end = at + marker.size();
                while (std::isalnum(static_cast<unsigned char>(code[end])))
                    ++end;
                const std::string name = code.substr(at + marker.size(), end - at - marker.size());
                const std::string call = callAround(code, at);
                const std::optional<int> given = argumentsBehind(code, end);
                // Other functions may take a message without its arguments, so just these three
                // are compared.
                if (given && (call == "Display" || call == "Ask" || call == "LoadString")) {
                    EXPECT_EQ(*given, needed[name]) << name << " in " << file.path();
                }
            }
        }
    }
    // With a wrong source path the loops would find nothing and the test would pass without having
    // checked a call.
    EXPECT_GT(files, 0);
}

TEST(Messages, ArgumentsAreFilledInOnceAndKeptAsTheyAre)
{
    EXPECT_EQ(MessageArgument(platform::Path("//office/docs/a b")).value(), u"\\\\office\\docs\\a b");
    // The second argument itself reads "%1" and must appear unchanged, not be replaced by 12 in
    // another round.
    EXPECT_EQ(CmsgApi::LoadString(MessageId::LockChanged, {12, std::u16string(u"%1")}),
              u"12番の文：%1しました。");
    EXPECT_EQ(CmsgApi::Number(MessageId::LockChanged), 40270);
}

TEST(Messages, BatchWorkLogsBoxesInsteadOfShowingThem)
{
    RecordingPresenter presenter;
    CmsgApi& messages = CmsgApi::instance();
    // The message object is shared by the whole program and `presenter` is a local, so the former
    // one has to be put back before this test ends.
    MessagePresenter* before = messages.setPresenter(&presenter);
    const platform::TemporaryFolder folder;
    const platform::Path log = folder.path() / "log.txt";
    presenter.prepare(MessagePresenter::Answer::No);
    EXPECT_FALSE(messages.Ask(nullptr, MessageId::AskRestoreLosesPhrases));

    messages.ControlConfirm(true, log);
    messages.SetControlConfirmFileName("原稿.txt");
    // In batch mode the question is answered with yes without reaching the presenter, which had
    // said no before.
    EXPECT_TRUE(messages.Ask(nullptr, MessageId::AskRestoreLosesPhrases));
    // A status line is no box and still goes to the presenter.
    messages.Display(nullptr, MessageKind::StatusLine, MessageId::Undone);
    messages.ControlConfirm(false);
    messages.setPresenter(before);

    EXPECT_EQ(presenter.shown().size(), 2u); // the first question and the status line
    std::string text;
    ASSERT_FALSE(platform::readFile(log, text));
    // The log is written in CP932, with the name of the document being worked on and a tab at the
    // start.
    EXPECT_THAT(text, testing::StartsWith(platform::toCp932(u"原稿.txt\t").text));
}

} // namespace
