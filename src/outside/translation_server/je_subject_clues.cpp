// What a sentence shows of whom a clause without a subject is about.
#include "outside/translation_server/je_omission.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <utility>

namespace translation::je {

namespace {

// Turns a clause and the words around it into a sorted list of short text clues, by which learned
// examples are matched to decide whom the clause is about. Small helpers each sum up one side of
// an ending, a noun or a joint, mostly as a word with a space behind it, so that callers can glue
// them into longer clues. subjectClues builds the list for a clause without a subject, stepClues
// the one for a possible instruction. The strings themselves are what is learned and looked up, so
// new wording here no longer meets what was learned with the old.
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

// The caller gives the prefix with its own space: "last " and a past, negative ending yield "last
// past" and "last negative", while "end " marks the same flags as those of the sentence's last
// predicate.
void addEndings(std::vector<std::string>& clues, const std::string& whose, const Ending& ending)
{
    for (const auto& [name, says] : endings)
        if (ending.*says)
            clues.push_back(whose + name);
    // The joint is added even when it is empty, so that "joint " with nothing behind it is a clue
    // too: nothing is joined on here.
    clues.push_back(whose + "joint " + ending.joint);
}

// What one does by saying so: asks, promises, advises, guesses
std::string moodOf(const Ending& ending)
{
    // The first case that fits wins, so the order counts: an ending with both desire and perhaps
    // is a "wish", not a "guess", and one that must be done and may be a request is a "request".
    const std::string mood = ending.request || ending.imperative                      ? "request"
                             : ending.together || ending.invites || ending.volitional ? "together"
                             : ending.desire                                          ? "wish"
                             : ending.must || ending.need                             ? "duty"
                             : ending.may                                             ? "leave"
                             : ending.should                                          ? "advice"
                             : ending.perhaps || ending.probably || ending.expected   ? "guess"
                                                                                      : "plain";
    // The question mark stands before the space and keeps asking apart from telling: must gives
    // "duty ", must in a question "duty? ".
    return mood + (ending.question ? "? " : " ");
}

// Past is asked first, so an ending that is both past and progressive gives "past "; "now " is
// left for what still goes on.
std::string timeOf(const Ending& ending)
{
    return ending.past ? "past " : ending.progressive ? "now " : "then ";
}

// Manuals and papers write long sentences with foreign words; what they say one must do the reader must.
bool isLikeManual(const std::vector<JapaneseWord>& words)
{
    constexpr std::size_t Long = 9, Foreign = 3; // words; letters
    // The length is asked first, also because all_of holds for an empty surface. メール counts with
    // its three letters and so does "USB"; "PC" is too short, and 消しゴム has letters that are
    // neither katakana nor ASCII.
    const auto isForeign = [](const JapaneseWord& word) {
        return word.surface.size() >= Foreign && std::ranges::all_of(word.surface, [](char16_t letter) {
                   return (letter >= u'ァ' && letter <= u'ー') || letter < u'\x80';
               });
    };
    // More than nine means at least ten entries of the list, in which particles and symbols count
    // as well. A long sentence without a foreign word is not enough, nor is a foreign word in a
    // short one.
    return words.size() > Long && std::ranges::any_of(words, isForeign);
}

// For whom it is done, or by whom, and when
std::string voiceOf(const Ending& ending)
{
    // fromOthers is asked before byOthers, since both flags can stand on one ending; the subject
    // rules test for byOthers without fromOthers for the same reason. The plain "does " is left
    // when nothing else fits.
    const std::string voice = ending.fromOthers                  ? "from others "
                              : ending.byOthers                  ? "by others "
                              : ending.passive                   ? "done "
                              : ending.potential || ending.orCan ? "can "
                              : ending.honors                    ? "honors "
                              : ending.humble || ending.offers   ? "humble "
                                                                 : "does ";
    return voice + timeOf(ending);
}

// Joins mood, voice, time and negation into one key: a negative request gives "request does then
// not ", a past passive "plain done past ".
std::string actOf(const Ending& ending)
{
    return moodOf(ending) + voiceOf(ending) + (ending.negative ? "not " : "");
}

// 行くなら is no 行けば: who speaks answers what he has just heard.
std::string jointOf(const JapaneseWord* predicate)
{
    // A null pointer is allowed and gives "none ", while a predicate without a joint gives a
    // single space, so that "no predicate there" and "a predicate that joins nothing" remain two
    // different clues.
    return !predicate                              ? "none "
           : predicate->surface.ends_with(u"なら") ? "なら "
                                                   : predicate->ending.joint + ' ';
}

// The words for the speaker and the listener are asked before the general person, which would
// otherwise swallow them, and so are animals. There is no space behind the result because the
// particle follows directly: "me" and は give "meは".
std::string kindOf(const JapaneseWord& noun)
{
    return isOneOf(noun.base, {"私", "わたし", "僕", "ぼく", "俺"}) ? "me"
           : isOneOf(noun.base, {"あなた", "君", "お客様", "皆様"}) ? "you"
           : isAnimal(noun.base)                                    ? "animal"
           : noun.person || noun.name || noun.pronoun               ? "person"
           : noun.group                                             ? "group"
           : noun.time                                              ? "time"
           : isActing(noun)                                         ? "actor"
                                                                    : "thing";
}

// よ and ね behind the sentence
std::string closeOf(const std::vector<JapaneseWord>& words)
{
    std::string close;
    // Runs back from the end over particles and passes over symbols until another part of speech
    // comes. As it meets the last particle first, each one goes in at the front: よ, ね and 。 give
    // "よね ". Without such particles only the space is returned.
    for (std::size_t i = words.size(); i > 0; --i)
        if (words[i - 1].part == Part::Particle)
            close.insert(0, words[i - 1].base);
        else if (words[i - 1].part != Part::Symbol)
            break;
    return close + ' ';
}

// The predicate before this one, which says 引っ越すなら before 手伝うよ
const JapaneseWord* predicateBefore(const std::vector<JapaneseWord>& words, const JapaneseWord& predicate)
{
    const JapaneseWord* before = nullptr;
    // The last match before the predicate's place remains, so this is the nearest one. The result
    // points into the list and holds only as long as the list is not changed; it is null when
    // nothing comes before.
    for (const JapaneseWord& word : words) {
        if (word.place == predicate.place)
            break;
        if (word.predicate || !word.ending.joint.empty())
            before = &word;
    }
    return before;
}

// Who and what else is named, with which particle, and how far before
void addNamed(std::vector<std::string>& clues, const std::vector<JapaneseWord>& words,
              const JapaneseWord& predicate, const std::string& deed, const std::string& how)
{
    // Grows while the loop walks back from the end, so at each noun it holds how many predicates
    // lie between that noun and this predicate. Walking forward would need the count before it is
    // known.
    int between = 0; // predicates
    // Looks at neighbours, a noun and the particle behind it, hence the stop at two words; a
    // shorter list yields nothing.
    for (std::size_t i = words.size(); i > 1; --i) {
        const JapaneseWord &particle = words[i - 1], &noun = words[i - 2];
        const bool isBefore = particle.place.start < predicate.place.start;
        between += isBefore && (particle.predicate || !particle.ending.joint.empty());
        if (particle.part != Part::Particle || noun.part != Part::Noun ||
            !isOneOf(particle.base, {"は", "が", "も", "に", "を", "の"}))
            continue;
        const std::string role = kindOf(noun) + particle.base;
        // Behind the predicate only は, が and も are noted, as these can name the subject of a later
        // clause; an object there says little of this one.
        if (!isBefore) {
            if (isOneOf(particle.base, {"は", "が", "も"}))
                clues.push_back("later " + role);
            continue;
        }
        // In 母が来たので、父は帰った, seen from 帰った, 父は has no predicate between and is "here"; past 来た the
        // count is 1, so 母が is "before". From two on it is "far". The role also goes in joined
        // with the deed and with the mood.
        const std::string named = role + (between == 0 ? " here " : between == 1 ? " before " : " far ");
        clues.insert(clues.end(), {named, named + deed, named + how});
    }
}

void addWords(std::vector<std::string>& clues, const std::vector<JapaneseWord>& words,
              const JapaneseWord& predicate)
{
    bool isBefore = true;
    for (const JapaneseWord& word : words) {
        // Turns false at the predicate itself and cannot turn true again, so a predicate that is a
        // person counts as "person behind".
        isBefore = isBefore && word.place != predicate.place;
        if (word.part != Part::Particle && word.part != Part::Symbol && word.part != Part::Number)
            clues.push_back("says " + word.base);
        if (word.person || word.pronoun)
            clues.push_back(isBefore ? "person before" : "person behind");
        if (word.yours || word.honored)
            clues.push_back("honored");
    }
}

// How the predicate and the sentence's end are written: 〜てきます and 〜ておきます differ in who mostly says
// so, whatever grammar calls them.
void addSpelling(std::vector<std::string>& clues, std::u16string_view written, Range predicate)
{
    constexpr std::size_t Longest = 6;
    const auto start = static_cast<std::size_t>(predicate.start),
               end = static_cast<std::size_t>(predicate.end());
    // A place that reaches beyond the written text gives no spelling clues at all; without this
    // the substr calls below could start past the end and throw.
    if (end > written.size())
        return;
    // find_first_of gives npos when neither a full stop nor a line break follows, and the minimum
    // turns that into the end of the text.
    const std::size_t close = std::min(written.find_first_of(u"。\n", end), written.size());
    const auto add = [&](const char* what, std::size_t from, std::size_t length) {
        clues.push_back(what + std::to_string(length) + ' ' +
                        platform::toUtf8(Text(written.substr(from, length))));
    };
    // Takes pieces of growing length: two to six letters before the sentence's close, two to five
    // before the predicate's end, one to four behind it and one to three from its start. The
    // comparisons with close and end keep the subtractions from running below zero. Near the end
    // of the text substr simply gives fewer letters.
    for (std::size_t length = 1; length <= Longest; ++length) {
        if (length > 1 && length <= close)
            add("closes ", close - length, length);
        if (length > 1 && length < Longest && length <= end)
            add("ends in ", end - length, length);
        if (length < Longest - 1)
            add("then comes ", end, length);
        if (length < Longest - 2)
            add("begins ", start, length);
    }
}

// Which kind of deed or state it is holds for verbs that no example has.
std::string deedOf(const JapaneseWord& predicate, bool isThing, bool isFeeling)
{
    // The order decides where several fit: 壊す is a mishap even if it needs an object, unless it
    // was already taken for a thing, a feeling or a firm's action. What is no verb ends as "state
    // " before the verb lists are asked.
    return isThing                                       ? "thing "
           : isFeeling                                   ? "feeling "
           : predicate.part != Part::Verb                ? "state "
           : isFirmAction(predicate)                     ? "firm "
           : isMishap(predicate) || isHarmful(predicate) ? "mishap "
           : isOwnAction(predicate)                      ? "own "
           : predicate.needsObject                       ? "handles "
                                                         : "does ";
}

} // namespace

// The rules' own answer is part of the clues, so the examples can learn in which surroundings that
// answer goes wrong. omission.last may be null. The result is sorted and holds no clue twice.
std::vector<std::string> Grammar::subjectClues(const Omission& omission, std::u16string_view byRule) const
{
    const JapaneseWord& predicate = omission.predicate;
    const Ending& ending = omission.ending;
    const JapaneseWord* last = omission.last;
    // lastSubject and its like may already hold the word the user chose. If he chose "he", the
    // writer would otherwise give "before he" for him and "before I" for another user, and one
    // example would not serve both.
    const auto told = [this](const Text& subject) { // the writer, whatever the user calls him
        return !kind.subject.empty() && subject == kind.subject ? std::string("I")
                                                                : platform::toUtf8(subject);
    };
    const std::string rule = platform::toUtf8(Text(byRule)), place = omission.isLast ? "last " : "inner ",
                      deed = deedOf(predicate, omission.isThing, omission.isFeeling), act = actOf(ending),
                      close = closeOf(words), style = last && last->ending.polite ? "polite " : "plain ",
                      said = "said " + told(saidAloud) + ' '; // 忙しければ, who is it that rests?
    std::vector<std::string> clues{"rule " + rule,
                                   place + rule,
                                   "does " + predicate.base,
                                   "verb " + omission.clause.verb,
                                   place + "part " + std::to_string(int(predicate.part)),
                                   "before " + told(lastSubject),
                                   "named " + told(lastActor),
                                   "deed " + deed + rule};
    addEndings(clues, place, ending);
    // Doubles the clues so far, endings included, with the subject said aloud in front. The count
    // is taken before the loop because the list grows inside it; asking size() anew would never
    // end.
    for (std::size_t i = 0, count = clues.size(); i < count; ++i)
        clues.push_back(said + clues[i]);
    if (!spokenOf.empty())
        clues.insert(clues.end(), {"spoken of " + told(spokenOf), "spoken of " + deed,
                                   "spoken of " + place + moodOf(ending), "spoken of " + rule});

    // What is meant by saying so
    clues.insert(clues.end(), {"act " + place + act, "act " + place + act + deed,
                               "act " + place + style + moodOf(ending) + deed,
                               "does " + predicate.base + ' ' + place + moodOf(ending),
                               "does " + predicate.base + ' ' + jointOf(&predicate), place + close});
    if (isLikeManual(words))
        clues.insert(clues.end(), {"manual " + rule, "manual " + place + style + moodOf(ending),
                                   "manual " + place + voiceOf(ending) + deed});
    if (omission.isLast)
        clues.insert(clues.end(), {"close " + close + act, "close " + close + style + deed,
                                   "close " + close + moodOf(ending) + timeOf(ending) + deed});

    // What came before, and what is still to come
    const JapaneseWord* before = predicateBefore(words, predicate);
    const std::string after = "after " + jointOf(before);
    clues.insert(clues.end(), {after + (before ? actOf(before->ending) : ""), after + said + act,
                               after + said + deed, after + said + close + deed});
    // Only for a clause inside the sentence: what the last predicate asks or tells often shows who
    // is meant before it. In 忙しければ、休んでください a joint ば and a request behind it give "then ば request
    // ".
    if (last && !omission.isLast) {
        const std::string then = "then " + jointOf(&predicate), end = then + moodOf(last->ending);
        addEndings(clues, "end ", last->ending);
        clues.insert(clues.end(),
                     {"ends " + last->base, then + last->base, then + style + close, end, end + deed,
                      end + close, end + voiceOf(last->ending), end + voiceOf(last->ending) + act});
    }

    // Both answers are written out, "main yes" as well as "main no", so that the lack of something
    // can weigh as a clue too.
    for (const auto& [name, is] :
         {std::pair("main", isMain), std::pair("rules", isRules), std::pair("thing", omission.isThing),
          std::pair("needs object", predicate.needsObject), std::pair("of people", predicate.ofPeople),
          std::pair("object", omission.clause.roles.object.has_value())})
        clues.push_back(name + std::string(is ? " yes" : " no"));
    // A noun without a head is passed over. People are written as "person" whoever they are, so
    // that an example with one person also fits a sentence with another; things keep their own
    // word.
    const auto addNoun = [&](const Nominal& noun, const std::string& particle) {
        if (noun.head)
            clues.push_back(particle + ' ' + (noun.head->person ? "person" : noun.head->base));
    };
    if (omission.clause.roles.object)
        addNoun(*omission.clause.roles.object, "object");
    for (const Nominal& part : omission.clause.parts)
        addNoun(part, part.particle);
    addNamed(clues, words, predicate, deed, jointOf(before) + act);
    addWords(clues, words, predicate);
    addSpelling(clues, kind.written, predicate.place);
    // unique only drops equal neighbours, so the list has to be sorted first. Several helpers can
    // give the same clue, such as "person before" for two people.
    std::ranges::sort(clues);
    clues.erase(std::unique(clues.begin(), clues.end()), clues.end());
    return clues;
}

// What tells an order of a manual from what the writer himself will do
std::vector<std::string> Grammar::stepClues(const JapaneseWord& last, bool byRule) const
{
    // The two false values mean that "thing " and "feeling " cannot come up here; the deed is
    // judged by the predicate alone.
    const std::string rule = byRule ? "step " : "no step ", deed = deedOf(last, false, false),
                      close = closeOf(words);
    const JapaneseWord* before = predicateBefore(words, last);
    std::vector<std::string> clues{rule,
                                   "does " + last.base,
                                   "deed " + deed,
                                   "close " + close,
                                   "after " + jointOf(before),
                                   "after " + jointOf(before) + (before ? actOf(before->ending) : ""),
                                   "object " + std::string(hasDirectObject(last) ? "yes" : "no")};
    if (isLikeManual(words))
        clues.emplace_back("manual");
    addNamed(clues, words, last, deed, rule);
    addWords(clues, words, last);
    addSpelling(clues, kind.written, last.place);
    // The prefix keeps these clues apart from those about subjects, which use the same helpers and
    // would otherwise share strings such as "says …". It has to come after the helpers have added
    // theirs.
    for (std::string& clue : clues)
        clue.insert(0, "step ");
    std::ranges::sort(clues);
    clues.erase(std::unique(clues.begin(), clues.end()), clues.end());
    return clues;
}

} // namespace translation::je
