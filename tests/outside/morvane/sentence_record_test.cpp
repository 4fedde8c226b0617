/*
 * Checks how a server's answer becomes an analysis with groups of words. The helper builds such an
 * answer from a sentence and classified words, lets SentenceRecord::fromServer read it, and writes
 * each group as its words joined by "+". The tests then compare these groups for commas, a name
 * after a comma and a hyphen.
 */
#include "outside/morvane/sentence_record.h"

#include "outside/fendil/word_class.h"

#include <gmock/gmock.h>
#include <nlohmann/json.hpp>

namespace {

// The words of each group, as "red apples|..."
std::vector<std::string> groupsOf(const std::string& source,
                                  const std::vector<std::pair<std::string, WordClass>>& words)
{
    nlohmann::json answer = {{"text", "x"}, {"words", nlohmann::json::array()}};
    // A word's place is its first occurrence in the sentence and its length, so a test's words
    // must not also occur earlier inside another word.
    for (const auto& [word, wordClass] : words)
        answer["words"].push_back(
            {{"source", {{source.find(word), word.size()}}}, {"class", int(wordClass)}});
    const AnalysisRecord record = SentenceRecord::fromServer(source, {}, answer).analysis;
    std::vector<std::string> groups;
    for (const AnalysisRecord::Entry& entry : record.entries) {
        // Entries without children are single words, and the whole sentence is no group of
        // interest here.
        if (entry.children == 0 || entry.partOfSpeech == int(WordClass::Sentence))
            continue;
        std::string text;
        for (int i = 0; i < entry.children; ++i) {
            // Children are not stored in the entry: it has the start and the number of a run in
            // record.children, which holds indexes into record.entries.
            const int child = record.children[std::size_t(entry.firstChild + i)];
            const AnalysisRecord::Range& range = record.entries[std::size_t(child)].source.front();
            text += (i ? "+" : "") + source.substr(std::size_t(range.start), std::size_t(range.length));
        }
        groups.push_back(text);
    }
    return groups;
}

TEST(SentenceRecord, GroupsEndAtCommas)
{
    using enum WordClass;
    EXPECT_THAT(groupsOf("Red apples, green pears and plums", {{"Red", Adjective},
                                                               {"apples", Noun},
                                                               {"green", Adjective},
                                                               {"pears", Noun},
                                                               {"and", Coordinator},
                                                               {"plums", Noun}}),
                testing::ElementsAre("Red+apples", "green+pears"));
    EXPECT_THAT(groupsOf("Come in, Tom", {{"Come", Verb}, {"in", Preposition}, {"Tom", ProperNoun}}),
                testing::IsEmpty());
    // The hyphen does not end a group as the comma does.
    EXPECT_THAT(groupsOf("well-known people", {{"well", Adjective}, {"known", Adjective}, {"people", Noun}}),
                testing::ElementsAre("well+known+people"));
}

} // namespace
