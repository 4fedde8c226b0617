// Learns from example sentences who is meant where a clause names nobody, during the build:
//
//     learn_subjects EXAMPLES_FOLDER BASIC_DICTIONARY OUTPUT [HELD_OUT_FOLDER]
//
// With sentences that were held out it tells how often English then names the right one in them, and in which
// it doesn't.
//
// In an example "=" and a letter stand behind each predicate whose subject is left out: i "I", u "you", w
// "we", t "it", h "he" or "she", p "they". "駅に着いたら=u電話してください=u。" With s the reader is told to
// do it, though no request says so: "ふたを開けます=s。"
#include "outside/translation_server/japanese_to_english.h"
#include "outside/translation_server/je_experience.h"
#include "outside/translation_server/je_omitted_subjects.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <fstream>
#include <iostream>
#include <sstream>

using namespace translation;

namespace {

enum Subject : std::size_t { Reader = 1, Thing = 3 }; // "you" and "it" among the subjects

struct Sentence
{
    Text text;
    struct Mark
    {
        int place;
        std::size_t subject;
        bool isStep = false;
    };
    std::vector<Mark> marks;
};

Sentence sentenceOf(const Text& line)
{
    constexpr std::u16string_view letters = u"iuwthp"; // in the order of the subjects
    Sentence sentence;
    for (std::size_t i = 0; i < line.size(); ++i)
        if (line.substr(i, 2) == u"=s")
            sentence.marks.push_back({static_cast<int>(sentence.text.size()), Reader, true}), ++i;
        else if (line[i] == u'=' && i + 1 < line.size() && letters.find(line[i + 1]) != letters.npos)
            sentence.marks.push_back({static_cast<int>(sentence.text.size()), letters.find(line[++i])});
        else
            sentence.text += line[i];
    return sentence;
}

// The mark stands behind the predicate and its endings.
const Sentence::Mark* markOf(const Sentence& sentence, Range predicate)
{
    constexpr int Farthest = 8;
    const auto distance = [&](const Sentence::Mark& mark) { return std::abs(mark.place - predicate.end()); };
    const Sentence::Mark* nearest = nullptr;
    for (const Sentence::Mark& mark : sentence.marks)
        if (mark.place > predicate.start && distance(mark) <= Farthest &&
            (!nearest || distance(mark) < distance(*nearest)))
            nearest = &mark;
    return nearest;
}

// "I" and "we", "he" and "they" are mostly both true: which of them the rules say is then right.
std::size_t asRulesSay(std::size_t subject, const std::vector<std::string>& clues)
{
    constexpr std::size_t alike[] = {2, 1, 0, 3, 5, 4}; // in the order of the subjects
    const Text other(je::SubjectExperience::subjects[alike[subject]]);
    return std::ranges::find(clues, "rule " + platform::toUtf8(other)) != clues.end() ? alike[subject]
                                                                                      : subject;
}

bool isSameOne(std::u16string_view said, std::u16string_view known)
{
    const auto plain = [](std::u16string_view who) {
        return who == u"we" ? u"I" : who == u"she" || who == u"they" ? u"he" : who == u"this" ? u"it" : who;
    };
    return plain(said) == plain(known);
}

void tellHowOftenRight(const std::string& heldOut, const je::SubjectExperience& experience,
                       const JapaneseAnalyser& analyser, const Lexicon& lexicon)
{
    int right = 0, wrong = 0, none = 0, steps = 0, missed = 0; // English can do without one: "when using it"
    for (const std::string& line : exampleLines(heldOut)) {
        const Sentence sentence = sentenceOf(platform::fromUtf8(line));
        je::OmittedSubjects omitted;
        JapaneseKind kind;
        kind.omitted = &omitted;
        kind.experience = &experience;
        const auto translation = japaneseToEnglish(sentence.text, kind, {}, analyser, lexicon, {});
        std::string others;
        for (const Sentence::Mark& mark : sentence.marks) {
            const auto said = std::ranges::find_if(omitted.said, [&](const je::OmittedSubjects::Said& each) {
                return markOf(sentence, each.predicate) == &mark;
            });
            const std::u16string_view known = je::SubjectExperience::subjects[mark.subject];
            if (mark.isStep)
                (said == omitted.said.end() ? steps : missed) += 1;
            else if (said == omitted.said.end())
                ++none;
            else if (isSameOne(said->subject, known))
                ++right;
            else if (++wrong)
                others += ' ' + platform::toUtf8(said->subject) + " for " + platform::toUtf8(Text(known));
        }
        if (!others.empty())
            std::cout << line << "\n " << others << "\n  "
                      << (translation ? platform::toUtf8(translation->text) : "") << '\n';
    }
    std::cout << "held out: " << right << " right, " << wrong << " wrong, " << none << " without one; of "
              << steps + missed << " steps " << missed << " no orders\n";
}

} // namespace

int main(int count, char** arguments)
{
    if (count != 4 && count != 5) {
        std::cerr << "usage: learn_subjects EXAMPLES_FOLDER BASIC_DICTIONARY OUTPUT [HELD_OUT_FOLDER]\n";
        return 2;
    }
    const Lexicon lexicon(arguments[2], false);
    const JapaneseAnalyser analyser(std::filesystem::path(arguments[2]).replace_filename("terms.dic"));
    std::vector<je::SubjectExperience::Example> examples;
    for (const std::string& line : exampleLines(arguments[1])) {
        const Sentence sentence = sentenceOf(platform::fromUtf8(line));
        je::OmittedSubjects omitted;
        omitted.subjectOf = [&](Range predicate) {
            const Sentence::Mark* mark = markOf(sentence, predicate);
            return mark ? je::SubjectExperience::subjects[mark->subject] : std::u16string_view();
        };
        omitted.isStep = [&](Range predicate) {
            const Sentence::Mark* mark = markOf(sentence, predicate);
            return mark ? std::optional(mark->isStep) : std::nullopt;
        };
        JapaneseKind kind;
        kind.omitted = &omitted;
        const auto reading = lexicon.read(platform::toUtf8(sentence.text));
        (void)japaneseToEnglish(sentence.text, kind, {}, analyser, lexicon, {});
        const auto isOfAnother = [&](const Range& predicate, int place) { // いい考えだと思います=i
            return std::ranges::any_of(omitted.clauses, [&](const je::OmittedSubjects::Clause& other) {
                return other.predicate.start >= predicate.end() && other.predicate.start < place;
            });
        };
        if (!omitted.steps.empty())
            if (const Sentence::Mark* mark = markOf(sentence, omitted.steps.front().predicate)) {
                const bool isNoOrder = !mark->isStep && mark->subject == Reader; // 眠くなります
                examples.push_back(
                    {std::move(omitted.steps.front().clues), isNoOrder ? std::size_t(Thing) : mark->subject});
            }
        std::vector<int> done; // a clause can be read more than once
        for (je::OmittedSubjects::Clause& clause : omitted.clauses) {
            const Sentence::Mark* mark = markOf(sentence, clause.predicate);
            if (!mark || isOfAnother(clause.predicate, mark->place) ||
                std::ranges::find(done, clause.predicate.start) != done.end())
                continue;
            done.push_back(clause.predicate.start);
            const std::size_t subject = asRulesSay(mark->subject, clause.clues);
            examples.push_back({std::move(clause.clues), subject});
        }
    }
    je::SubjectExperience experience;
    experience.learn(examples);
    std::ofstream output(arguments[3]);
    output << experience.text();
    std::cout << examples.size() << " clauses without a subject\n";
    if (count == 5)
        tellHowOftenRight(arguments[4], experience, analyser, lexicon);
    return output.flush() ? 0 : 1;
}
