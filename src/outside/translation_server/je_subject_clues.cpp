// What a sentence shows of whom a clause without a subject is about.
#include "outside/translation_server/je_omission.h"

#include "platform/text/cp932.h"

#include <utility>

namespace translation::je {

namespace {

constexpr std::pair<const char*, bool Ending::*> endings[] = {
    {"past", &Ending::past},
    {"negative", &Ending::negative},
    {"progressive", &Ending::progressive},
    {"passive", &Ending::passive},
    {"causative", &Ending::causative},
    {"potential", &Ending::potential},
    {"desire", &Ending::desire},
    {"request", &Ending::request},
    {"volitional", &Ending::volitional},
    {"must", &Ending::must},
    {"need", &Ending::need},
    {"may", &Ending::may},
    {"should", &Ending::should},
    {"perhaps", &Ending::perhaps},
    {"probably", &Ending::probably},
    {"question", &Ending::question},
    {"copula", &Ending::copula},
    {"imperative", &Ending::imperative},
    {"perfect", &Ending::perfect},
    {"planned", &Ending::planned},
    {"expected", &Ending::expected},
    {"excess", &Ending::excess},
    {"by others", &Ending::byOthers},
    {"from others", &Ending::fromOthers},
    {"together", &Ending::together},
    {"invites", &Ending::invites},
    {"could", &Ending::could},
    {"please", &Ending::please},
    {"offers", &Ending::offers},
    {"or can", &Ending::orCan},
    {"ever", &Ending::ever},
    {"just", &Ending::just},
    {"shall", &Ending::shall},
    {"easily", &Ending::easily},
    {"finishes", &Ending::finishes},
    {"starts", &Ending::starts},
    {"continues", &Ending::continues},
    {"tries", &Ending::tries},
    {"polite", &Ending::polite},
    {"deemed", &Ending::deemed},
    {"humble", &Ending::humble},
    {"beforehand", &Ending::beforehand},
    {"easy to", &Ending::easyTo},
    {"hard to", &Ending::hardTo},
    {"honors", &Ending::honors},
    {"intends", &Ending::intends},
    {"reported", &Ending::reported},
};

void addEndings(std::vector<std::string>& clues, const std::string& whose, const Ending& ending)
{
    for (const auto& [name, says] : endings)
        if (ending.*says)
            clues.push_back(whose + name);
    clues.push_back(whose + "joint " + ending.joint);
}

} // namespace

std::vector<std::string> Grammar::subjectClues(const Omission& omission, std::u16string_view byRule) const
{
    const JapaneseWord& predicate = omission.predicate;
    const auto told = [this](const Text& subject) { // the writer, whatever the user calls him
        return !kind.subject.empty() && subject == kind.subject ? std::string("I")
                                                                : platform::toUtf8(subject);
    };
    const std::string rule = platform::toUtf8(Text(byRule)), isLast = omission.isLast ? "last " : "inner ";
    std::vector<std::string> clues{"rule " + rule,
                                   isLast + rule,
                                   "does " + predicate.base,
                                   "verb " + omission.clause.verb,
                                   isLast + "part " + std::to_string(int(predicate.part)),
                                   "before " + told(lastSubject),
                                   "named " + told(lastActor)};
    addEndings(clues, isLast, omission.ending);
    // Which kind of deed or state it is holds for verbs that no example has
    const std::string deed = omission.isThing               ? "thing"
                             : omission.isFeeling           ? "feeling"
                             : predicate.part != Part::Verb ? "state"
                             : isFirmAction(predicate)      ? "firm"
                             : isOwnAction(predicate)       ? "own"
                             : predicate.needsObject        ? "handles"
                                                            : "does";
    clues.push_back("deed " + deed + ' ' + rule);
    const std::string said = "said " + told(saidAloud) + ' '; // 忙しければ, who is it that rests?
    for (std::size_t i = 0, count = clues.size(); i < count; ++i)
        clues.push_back(said + clues[i]);
    if (omission.last && !omission.isLast) {
        addEndings(clues, "end ", omission.last->ending);
        clues.push_back("ends " + omission.last->base);
    }
    for (const auto& [name, is] :
         {std::pair("main", isMain), std::pair("rules", isRules), std::pair("thing", omission.isThing),
          std::pair("needs object", predicate.needsObject),
          std::pair("object", omission.clause.roles.object.has_value())})
        clues.push_back(name + std::string(is ? " yes" : " no"));
    const auto addNoun = [&](const Nominal& noun, const std::string& particle) {
        if (noun.head)
            clues.push_back(particle + ' ' + (noun.head->person ? "person" : noun.head->base));
    };
    if (omission.clause.roles.object)
        addNoun(*omission.clause.roles.object, "object");
    for (const Nominal& part : omission.clause.parts)
        addNoun(part, part.particle);
    bool isBefore = true, isEnd = true;
    for (const JapaneseWord& word : words) {
        isBefore = isBefore && word.place != predicate.place;
        if (word.part != Part::Particle && word.part != Part::Symbol && word.part != Part::Number)
            clues.push_back("says " + word.base);
        if (word.person || word.pronoun)
            clues.push_back(isBefore ? "person before" : "person behind");
        if (word.yours || word.honored)
            clues.push_back("honored");
    }
    for (std::size_t i = words.size(); i > 0 && isEnd; --i) {
        isEnd = words[i - 1].part == Part::Particle || words[i - 1].part == Part::Symbol;
        if (words[i - 1].part == Part::Particle) // ね, よ
            clues.push_back("closes " + words[i - 1].base);
    }
    std::ranges::sort(clues);
    clues.erase(std::unique(clues.begin(), clues.end()), clues.end());
    return clues;
}

} // namespace translation::je
