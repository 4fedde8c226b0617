// Makes the two basic dictionaries and the technical ones from free ones, during the build:
//
//     build_basic EDICT COMPDIC DICTD_INDEX DICTD_TEXT WORDNET_FOLDER WORDS_FOLDER OUTPUT.udc OUTPUT.jdc
//         TECHNICAL_FOLDER_EJ TECHNICAL_FOLDER_JE SENSES_FOLDER TERMS.csv
//
// A rank is 1000 times how unusual the word is in that class (10 · -ln of its share), plus the place of the
// translation among those of the class. It is below zero for a word that is rather one of its own than a form
// of another: "customs", "worn". The files of the words folder hold our own choice for the commonest
// words, which comes first: words/*.txt in the basic dictionaries, words/technical/FIELD.txt in those of a
// field.
#include "outside/dictionary/american_spelling.h"
#include "outside/dictionary/basic/fields.h"
#include "outside/dictionary/basic/kinds.h"
#include "outside/dictionary/basic/sources.h"
#include "outside/dictionary/dictionary_file.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <sstream>
#include <tuple>

using namespace basic;
using dictionary::Entry;

namespace {

constexpr std::size_t MostTranslations = 12; // of one headword in one class
constexpr std::size_t MostWords = 6;         // of an English headword
constexpr double Derived = 12;               // what a verb costs that only its noun is named for
constexpr double CoreCost = -100000, CoreStep = 1000;
constexpr int BytesOfCharacter = 3; // of a Japanese one in UTF-8

// Translations by headword and class, each with its cost; the lowest cost wins.
class Collection
{
public:
    // `strange`: what no reader thinks of here. It stays out where the headword has anything else.
    void add(const std::string& headword, WordClass wordClass, const std::string& translation,
             const std::string& grammar, double cost, bool strange = false)
    {
        if (headword.empty() || translation.empty())
            return;
        Found& found = words[dictionary::keyOf(headword)][wordClass][translation];
        found.strange &= strange;
        if (found.headword.empty())
            found = {headword, grammar, cost, cost, strange};
        else
            found.cost = std::min(found.cost, cost) - Agreement; // two sources are better than one
        // 眠る is ねむる, seldom ねぶる. Our own choice counts for every reading.
        // 真面目 is an adjective wherever English has one, though it has senses that are only nouns.
        const bool losesAdjective =
            wordClass == WordClass::Adjective && found.grammar == "adj-na" && grammar == "n";
        const bool gainsAdjective =
            wordClass == WordClass::Adjective && found.grammar == "n" && grammar == "adj-na";
        if (found.grammar.empty() || gainsAdjective ||
            ((cost < 0 || cost < found.leastCost) && !losesAdjective))
            found.grammar = grammar;
        found.leastCost = std::min(found.leastCost, cost);
    }

    // A meaning that some rule chooses, the last one unless the word has it anyway.
    void need(const std::string& headword, WordClass wordClass, const std::string& translation)
    {
        constexpr double Last = 1000;
        Found& found = words[dictionary::keyOf(headword)][wordClass][translation];
        if (found.headword.empty())
            found = {headword, "n", Last, Last, false};
        found.strange = false;
        found.isNeeded = true;
    }

    // `unusual`: how unusual the class is for this word, 0 to 99.
    template <class Unusual> std::vector<Entry> entries(Unusual unusual) const
    {
        std::vector<Entry> all;
        for (const auto& [key, classes] : words) {
            const bool isKnown = std::ranges::any_of(classes, [](const auto& ofClass) {
                return std::ranges::any_of(ofClass.second,
                                           [](const auto& item) { return !item.second.strange; });
            });
            for (const auto& [wordClass, translations] : classes) {
                std::vector<std::tuple<double, std::string, const Found*>> order;
                for (const auto& [translation, found] : translations)
                    if (!isKnown || !found.strange)
                        order.emplace_back(found.cost, translation, &found);
                std::ranges::sort(order);
                const auto rare = order.begin() + std::ptrdiff_t(std::min(order.size(), MostTranslations));
                order.erase(std::remove_if(rare, order.end(),
                                           [](const auto& item) { return !std::get<2>(item)->isNeeded; }),
                            order.end());
                int rank = 1000 * unusual(key, wordClass);
                for (const auto& [cost, translation, found] : order)
                    all.push_back({found->headword, wordClass, translation, found->grammar, rank++});
            }
        }
        return all;
    }

private:
    static constexpr double Agreement = 12;
    struct Found
    {
        std::string headword, grammar;
        double cost = 0, leastCost = 0; // the second without what more sources earn
        bool strange = true;
        bool isNeeded = false; // however rare it is
    };
    std::map<std::string, std::map<WordClass, std::map<std::string, Found>>> words;
};

bool has(const JapaneseWord::Sense& sense, std::string_view wanted)
{
    return std::ranges::find(sense.classes, wanted) != sense.classes.end();
}

bool isVerbClass(const std::string& name)
{
    return (name.starts_with('v') && name != "vs" && name != "vt" && name != "vi");
}

bool isAffix(const std::string& name)
{
    return name == "suf" || name == "pref" || name == "ctr" || name == "n-suf" || name == "n-pref";
}

// How the word inflects: "v5r", "adj-i" … with ",vt" or ",vi" for a verb that is only one of them.
std::string grammarOf(const JapaneseWord::Sense& sense)
{
    std::string grammar;
    if (const auto verb = std::ranges::find_if(sense.classes, isVerbClass); verb != sense.classes.end())
        grammar = *verb;
    else
        for (const char* name :
             {"adj-i", "adj-ix", "adj-na", "vs", "adj-no", "adj-pn", "adj-f", "adj-t", "adv", "n"})
            if (has(sense, name)) {
                grammar = name;
                break;
            }
    if (has(sense, "vt") != has(sense, "vi"))
        grammar += has(sense, "vt") ? ",vt" : ",vi";
    return grammar;
}

WordClass classOf(const JapaneseWord::Sense& sense)
{
    if (std::ranges::any_of(sense.classes, isVerbClass))
        return WordClass::Verb;
    const std::pair<const char*, WordClass> table[] = {
        {"adj-i", WordClass::Adjective},
        {"adj-ix", WordClass::Adjective},
        {"adj-na", WordClass::AdjectivalNoun},
        {"adj-t", WordClass::Adjective},
        {"adj-pn", WordClass::Determiner},
        {"adj-f", WordClass::Adjective},
        {"pn", WordClass::Pronoun},
        {"num", WordClass::Number},
        {"conj", WordClass::Conjunction},
        {"int", WordClass::Interjection},
        {"ctr", WordClass::Unit},
        {"prt", WordClass::Particle},
        {"n", WordClass::Noun},
        {"n-t", WordClass::Noun},
        {"adv", WordClass::Adverb},
        {"adv-to", WordClass::Adverb},
        {"n-adv", WordClass::Adverb},
        {"adj-no", WordClass::Adjective},
        {"exp", WordClass::Interjection},
    };
    for (const auto& [name, wordClass] : table)
        if (has(sense, name))
            return wordClass;
    return WordClass::Noun;
}

bool isKatakana(const std::string& word)
{
    // U+30A0 to U+30FF are the bytes E3 82 A0 to E3 83 BF.
    for (std::size_t i = 0; i + 2 < word.size(); i += 3)
        if (std::string_view(word).substr(i, 3) < "\xE3\x82\xA0" ||
            std::string_view(word).substr(i, 3) > "\xE3\x83\xBF")
            return false;
    return !word.empty() && word.size() % 3 == 0;
}

// "go to", "be in": the preposition belongs to what follows.
bool endsWithPreposition(const std::string& words)
{
    for (const std::string_view preposition :
         {" to",   " in",  " on",      " at",      " for",       " with",  " of",   " about",
          " from", " by",  " into",    " as",      " the",       " a",     " me",   " it",
          " you",  " one", " oneself", " someone", " something", " one's", " to be"})
        if (words.ends_with(preposition))
            return true;
    return false;
}

// What a text can say for the headword: "quantity of water" for "quantity or volume of water", "entering a
// park" for "entering a park, garden, zoo, etc.". Empty: it only explains, as "to give ... a try" does.
std::string tersely(std::string gloss)
{
    if (gloss.find("...") != std::string::npos)
        return {};
    if (const std::size_t more = gloss.find(" etc."); more != std::string::npos)
        gloss.erase(std::min(more, gloss.find(',')));
    const std::size_t other = gloss.find(" or ");
    const std::size_t end = other == std::string::npos ? other : gloss.find(' ', other + 4);
    for (const std::string_view next : {" of ", " in ", " from ", " with ", " on ", " to "})
        if (end != std::string::npos && gloss.compare(end, next.size(), next) == 0)
            return gloss.erase(other, end - other);
    return gloss;
}

// Long glosses are explanations, which come behind the words for the same sense.
double explaining(const std::string& gloss)
{
    constexpr std::ptrdiff_t ManyWords = 5;
    return std::ranges::count(gloss, ' ') + 1 < ManyWords ? 0 : 7;
}

class Builder
{
public:
    Builder(const Usage& usage, const Senses& senses) : usage(usage), senses(senses) {}

    // What the dictionary says of all readings is known before the words are added: 彼 is かれ to everybody,
    // though あれ can be written so, too.
    void notice(const JapaneseWord& word)
    {
        if (!word.common || word.senses.empty())
            return;
        common.insert(word.word);
        if (!word.senses.front().usuallyKana)
            commonAsWritten.insert(word.word);
    }

    void addJapanese(const JapaneseWord& word)
    {
        int senseNumber = 0;
        for (const JapaneseWord::Sense& sense : word.senses) {
            const std::string grammar = grammarOf(sense);
            grammars.try_emplace(word.word, grammar);
            if (has(sense, "vs"))
                actions.insert(word.word);
            if (senseNumber == 0 && std::ranges::all_of(sense.classes, isAffix))
                affixes.insert(word.word);
            int place = 0;
            std::set<std::string> spellings;
            for (const std::string& gloss : sense.glosses) {
                const std::string clean = withoutNotes(gloss);
                if (clean.empty())
                    continue;
                double cost = FirstMeaning + 8 * senseNumber + 4 * place++;
                cost += word.common ? 0 : 25;
                cost += sense.rare ? 60 : 0;
                cost += sense.field.empty() || isKatakana(word.word)
                            ? 0
                            : 15; // ツール is rather a tool than a tour
                cost += gloss.size() > clean.size() ? 3 : 0;
                if (const std::string terse = tersely(inAmerica(clean));
                    !terse.empty() && spellings.insert(terse).second) // "colour" and "color" are one opinion
                    addJapaneseHeadword(word, sense, terse, cost + explaining(terse));
                addEnglishHeadword(word, sense, clean, grammar, cost);
            }
            ++senseNumber;
        }
    }

    void addEnglish(const EnglishWord& word)
    {
        if (endsWithPreposition(word.word))
            return;
        double cost = 30;
        for (const std::string& translation : word.translations) {
            const auto known = grammars.find(translation);
            std::string grammar = known == grammars.end() ? std::string() : known->second;
            const bool isFirst = translation == word.translations.front();
            if (word.wordClass == WordClass::Verb && isNoAction(translation))
                continue;
            if (translation.starts_with('-') || translation.find("…") != translation.npos ||
                translation.find("...") != translation.npos ||
                (known != grammars.end() && isOfOtherClass(translation, grammar, word.wordClass, isFirst)))
                continue;
            if (word.wordClass == WordClass::Adverb && grammar == "adj-i") { // 早い: 早く
                english.add(word.word, word.wordClass, translation.substr(0, translation.size() - 3) + "く",
                            "adv", cost);
                cost += 6;
                continue;
            }
            if (word.wordClass == WordClass::Verb && !grammar.starts_with('v') && !grammar.empty())
                grammar = "vs"; // it gives the noun of a verb with する
            english.add(word.word, word.wordClass, translation, grammar, cost);
            if (grammar == "vs" && word.wordClass == WordClass::Verb)
                japanese.add(translation, WordClass::Verb, dictionary::keyOf(word.word), {}, cost);
            cost += 6;
        }
    }

    // "run v 走る 実行する": a headword, its class, its translations; "_" stands for a blank. A translation
    // can name its grammar: "変更する:vs-i,vt". Behind it can stand the words beside which it comes first:
    // "iron n 鉄 アイロン(shirt,press)"; of English ones the beginning is enough. "customs n! 税関": with the
    // "!" the word is rather this than a form of another one; a Japanese one is one noun, which MeCab would
    // cut into other words: "のこ刃 n! saw_blade". "good_book n =": each word for itself, whatever the free
    // dictionaries make of both.
    enum class Take { All, Phrases }; // what "free space" is in a field it is everywhere, other than "space"
    void addChosenWords(const std::filesystem::path& path, Take take = Take::All)
    {
        static const std::map<std::string, WordClass> classes = {
            {"n", WordClass::Noun},
            {"v", WordClass::Verb},
            {"a", WordClass::Adjective},
            {"d", WordClass::Adverb},
            {"na", WordClass::AdjectivalNoun},
            {"i", WordClass::Interjection},
            {"p", WordClass::ProperNoun},
            {"c", WordClass::Conjunction},
        };
        std::ifstream lines(path);
        for (std::string line; std::getline(lines, line);) {
            const std::vector<std::string> fields = split(trim(line), " ");
            if (fields.size() < 3 || line.starts_with('#'))
                continue;
            const auto spaced = [&](std::size_t i) {
                std::string text = fields[i];
                std::ranges::replace(text, '_', ' ');
                return text;
            };
            const std::string headword = spaced(0);
            const bool isPreferred = fields[1].ends_with('!');
            const auto wordClass = classes.find(fields[1].substr(0, fields[1].size() - isPreferred));
            const bool isPhrase = headword.find(' ') != std::string::npos;
            if (take == Take::Phrases &&
                (!isPhrase || (wordClass != classes.end() &&
                               chosen.contains({dictionary::keyOf(headword), wordClass->second}))))
                continue;
            if (wordClass == classes.end() ||
                !chosen.emplace(dictionary::keyOf(headword), wordClass->second).second)
                throw std::runtime_error(path.string() + ": \"" + headword + " " + fields[1] +
                                         "\" stands in the words already, or has an unknown class");
            if (isPreferred && isJapanese(headword))
                terms.insert(headword);
            else if (isPreferred)
                preferred.emplace(dictionary::keyOf(headword), wordClass->second);
            if (fields[2] == "=") {
                wordByWord.emplace(dictionary::keyOf(headword), wordClass->second);
                continue;
            }
            for (std::size_t i = 2; i < fields.size(); ++i) {
                const std::string translation = spaced(i);
                const std::size_t clues = std::min(translation.find('('), translation.size());
                const std::string word = translation.substr(0, clues);
                const bool fromJapanese = isJapanese(headword);
                if (clues < translation.size())
                    addContext(fromJapanese ? japaneseContexts : englishContexts, headword, wordClass->second,
                               word.substr(0, word.find(':')), translation.substr(clues));
                if (fromJapanese)
                    japanese.add(headword, wordClass->second, word, {}, CoreCost + CoreStep * double(i));
                else
                    addChosenWord(headword, wordClass->second, word, double(i));
            }
        }
    }
    // What nouns mean beside certain words ("the_string of:guitar = 弦") is one of their meanings anyway.
    void addMeanings(const std::string& nounSenses)
    {
        std::istringstream lines(nounSenses);
        for (std::string line; std::getline(lines, line);) {
            const std::size_t start = line.find('_') + 1, end = line.find(' '); // behind "the_", "amid_"
            std::ranges::replace(line, '_', ' ');
            const std::string noun = line.substr(start, end - start);
            const std::string meaning = line.substr(line.find(" = ") + 3);
            english.need(noun, WordClass::Noun, meaning);
        }
    }

    // A line for each translation that has clues: the headword, its class, the translation and the clues,
    // with tabs between them.
    std::string englishContexts, japaneseContexts;
    // Whether we chose what the word means first, so that no free dictionary decides it.
    bool isChosen(const Entry& entry) const
    {
        return chosen.contains({dictionary::keyOf(entry.headword), entry.wordClass});
    }

    // The words that MeCab cuts wrongly, as it reads them from a list
    void writeTerms(const std::filesystem::path& path) const
    {
        constexpr double LengthWeight = -400; // a long word is seldom there by chance
        std::ofstream lines(path);
        for (const std::string& term : terms) {
            const bool isAction = chosen.contains({dictionary::keyOf(term), WordClass::Verb});
            const int cost = int(LengthWeight * std::pow(double(term.size()) / BytesOfCharacter, 1.5));
            lines << term << (isAction ? ",1283,1283," : ",1285,1285,") << cost << ",名詞,"
                  << (isAction ? "サ変接続" : "一般") << ",*,*,*,*," << term << ",*,*\n";
        }
        if (!lines.flush())
            throw std::runtime_error("cannot write " + path.string());
    }

    std::vector<Entry> englishEntries() const
    {
        std::vector<Entry> entries = english.entries([this](const std::string& key, WordClass wordClass) {
            if (preferred.contains({key, wordClass}))
                return -1;
            const double share = usage.share(key, wordClass);
            if (share > 0)
                return std::min(98, int(-10 * std::log(share)));
            return usage.knows(key) && key.find(' ') == std::string::npos ? 99 : 0;
        });
        std::erase_if(entries, [this](const Entry& entry) {
            return wordByWord.contains({dictionary::keyOf(entry.headword), entry.wordClass});
        });
        addBritish(entries);
        return entries;
    }
    std::vector<Entry> japaneseEntries() const
    {
        // 美しい is not first of all "beautify".
        std::vector<Entry> entries = japanese.entries([](const std::string& key, WordClass wordClass) {
            return wordClass == WordClass::Verb && key.ends_with("い") ? 99 : 0;
        });
        // 中古の is "used", but 輸入の not "afferent": which nouns are adjectives before の we say.
        std::set<std::string> nouns;
        for (const Entry& entry : entries)
            if (entry.wordClass == WordClass::Noun && !qualities.contains(entry.headword))
                nouns.insert(entry.headword);
        std::set<std::string> described; // that English has an adjective for
        for (const Entry& entry : entries)
            if (entry.wordClass == WordClass::AdjectivalNoun && !isOnlyNoun(entry.translation))
                described.insert(entry.headword);
        std::erase_if(entries, [&](const Entry& entry) {
            const bool isNoQuality = entry.wordClass == WordClass::AdjectivalNoun &&
                                     !(isChosen(entry) && entry.rank == 0) && isOnlyNoun(entry.translation) &&
                                     described.contains(entry.headword);
            return isNoQuality || (entry.wordClass == WordClass::Adjective && !isChosen(entry) &&
                                   !entry.headword.ends_with("い") && nouns.contains(entry.headword));
        });
        // 海外 is "foreign" in some phrases, but nobody sells "to the foreign".
        std::map<std::string, std::string> first; // 今 is "now", and can be "soon"
        std::erase_if(entries, [&](const Entry& entry) {
            const std::string word = dictionary::keyOf(entry.translation);
            if (entry.wordClass != WordClass::Noun)
                return false;
            const auto [usual, isFirst] = first.try_emplace(entry.headword, word);
            return !isFirst && usage.knows(word) && usage.share(word, WordClass::Noun) == 0 &&
                   usage.share(usual->second, WordClass::Adverb) == 0;
        });
        return entries;
    }

    // The Japanese words that are so by their first translation, one a line: what the server asks about words
    // besides their translation.
    // Of the translations: which verbs have an object, and which never have one.
    struct Traits
    {
        std::string needObject, persons, groups, noObject, ofPeople, takeFact;
    };
    Traits japaneseTraits(const std::vector<Entry>& entries, const Senses& senses,
                          const std::filesystem::path& withObject) const
    {
        std::set<std::string> actions;
        for (const std::string& line : linesOf(withObject))
            for (const std::string& action : split(line, " "))
                actions.insert(action);
        Traits traits;
        const Entry* before = nullptr;
        for (const Entry& entry : entries) {
            const bool isFirst =
                !before || before->headword != entry.headword || before->wordClass != entry.wordClass;
            before = &entry;
            if (!isFirst)
                continue;
            const std::string line = entry.headword + "\n";
            if (entry.wordClass == WordClass::Verb) {
                const auto known = grammars.find(entry.headword);
                const std::string_view grammar =
                    known == grammars.end() ? std::string_view() : std::string_view(known->second);
                if ((grammar.ends_with(",vt") && entry.headword != "生じる") ||
                    actions.contains(entry.headword) ||
                    (!grammar.ends_with(",vi") && senses.needsObject(entry.translation)))
                    traits.needObject += line;
                else if (senses.isDoneByPeople(entry.translation))
                    traits.ofPeople += line;
            } else if (entry.wordClass == WordClass::Noun) {
                // "younger brother"
                const std::string noun = entry.translation.substr(entry.translation.rfind(' ') + 1);
                if (usage.isMet(noun) && senses.isPerson(noun))
                    traits.persons += line;
                else if (usage.isMet(noun) && senses.isGroup(noun) && noun != "data" &&
                         noun != "package") // they do nothing
                    traits.groups += line;
            }
        }
        for (const std::string& verb : senses.alwaysWithObject())
            traits.needObject += "to " + verb + "\n";
        for (const std::string& verb : senses.withoutObject())
            traits.noObject += verb + "\n";
        for (const std::string& verb : senses.withFact())
            traits.takeFact += verb + "\n";
        return traits;
    }

    Traits englishTraits(const std::vector<Entry>& entries, const Senses& senses,
                         const std::filesystem::path& withoutObject) const
    {
        // Persons to WordNet first of all, but things in most texts that are translated.
        static const std::set<std::string> things = {
            "character", "screw", "driver",  "monitor", "host", "master", "editor", "reader", "player",
            "ruler",     "crane", "carrier", "hack",    "rip",  "punk",   "stud",   "speaker"};
        std::set<std::string> persons, seen;
        Traits traits;
        for (const std::string& line : linesOf(withoutObject))
            for (const std::string& action : split(line, " "))
                traits.noObject += action + "\n";
        for (const Entry& entry : entries) {
            const std::string key = dictionary::keyOf(entry.headword);
            const bool isUsual = entry.wordClass == WordClass::Noun && seen.insert(key).second;
            if (entry.wordClass == WordClass::Noun && !things.contains(key) &&
                ((usage.isMet(key) && senses.isPerson(key)) ||
                 (isUsual && isCalledPerson(entry.translation))))
                persons.insert(key);
        }
        for (const std::string& person : persons)
            traits.persons += person + "\n";
        for (const auto& [verb, grammar] : grammars)
            if (grammar.ends_with(",vi") &&
                verb > "\xE3\x90") // かける is many verbs: only those with a kanji
                traits.noObject += verb + "\n";
        return traits;
    }

private:
    // 回答者 and 倉庫作業員 are people, though WordNet may not say so; a 業者 is rather a firm.
    static bool isCalledPerson(std::string_view japanese)
    {
        static constexpr std::string_view firms[] = {"業者", "第三者", "当事者"};
        static constexpr std::string_view people[] = {
            "者",     "職員",   "社員",   "会員",   "作業員", "業員",   "警備員",  "議員",   "店員",
            "清掃員", "係員",   "部長",   "社長",   "店長",   "市長",   "校長",    "工場長", "弁護士",
            "税理士", "療法士", "衛生士", "技師",   "護師",   "産師",   "研修生",  "学生",   "実習生",
            "受講生", "代理人", "管理人", "査定人", "株主",   "秘書",   "司書",    "取締役", "上司",
            "担当",   "専門家", "農家",   "新人",   "隊員",   "従業員", "ターン生"};
        const auto endsSo = [&](std::string_view end) { return japanese.ends_with(end); };
        return std::ranges::any_of(people, endsSo) && std::ranges::none_of(firms, endsSo);
    }

    // Nobody says 原因する nor きれいする, though the free dictionaries have them.
    static bool isNoAction(const std::string& word)
    {
        static const std::set<std::string> none = {"原因", "評決",   "きれい", "カップリング",
                                                   "起因", "おかげ", "泣き声", "笑顔"};
        return none.contains(word);
    }

    // Such dictionaries call 借用語 a verb because "borrow" is one, 老いる and 歳 adjectives and 吹く a noun.
    // "Different" is 異なる, though.
    bool isOfOtherClass(const std::string& word, std::string_view grammar, WordClass wordClass,
                        bool isFirst) const
    {
        const bool isVerb = grammar.starts_with('v') && !grammar.starts_with("vs");
        if (wordClass == WordClass::Verb)
            return !grammar.starts_with('v') && !actions.contains(word) && !isKatakana(word);
        if (wordClass == WordClass::Adjective)
            return affixes.contains(word) || (isVerb && !isFirst && !word.ends_with("た"));
        if (wordClass == WordClass::Noun)
            return isVerb;
        return wordClass == WordClass::Adverb && (isVerb || grammar == "adj-pn");
    }

    static void addContext(std::string& contexts, const std::string& headword, WordClass wordClass,
                           const std::string& translation, std::string clues) // "(shirt,press)"
    {
        std::ranges::replace(clues, ',', '\t');
        contexts += dictionary::keyOf(headword) + "\t" + std::to_string(int(wordClass)) + "\t" + translation +
                    "\t" + clues.substr(1, clues.size() - 2) + "\n";
    }

    void addChosenWord(const std::string& headword, WordClass wordClass, const std::string& field,
                       double place)
    {
        const std::vector<std::string> parts = split(field, ":");
        const std::string& word = parts[0];
        const auto known = grammars.find(word);
        const std::string grammar = parts.size() > 1          ? parts[1]
                                    : known == grammars.end() ? ""
                                                              : known->second;
        english.add(headword, wordClass, word, grammar, CoreCost + CoreStep * place);
        if (constexpr std::string_view suru = "する"; wordClass == WordClass::Verb && word.ends_with(suru))
            japanese.add(word.substr(0, word.size() - suru.size()), wordClass, headword, {},
                         CoreCost / 2 + CoreStep * place);
        constexpr double OneOfSeveral = 50; // among what EDICT says
        if (wordClass == WordClass::Noun)
            japanese.add(word, wordClass, headword, {}, OneOfSeveral + place);
        if (wordClass == WordClass::ProperNoun) // ビル is rather a building than Bill
            japanese.add(word, wordClass, headword, {}, Derived);
    }

    // 私 as し, "private affairs"; "garnish", which is つま but never 妻; what 息子 is in bad company; 傘 as
    // "something shaped like an umbrella".
    bool isStrange(const JapaneseWord& word, const JapaneseWord::Sense& sense, const std::string& gloss) const
    {
        constexpr std::size_t OneCharacter = 3; // bytes
        const bool isCharacter = !word.reading.empty() && word.word.size() == OneCharacter,
                   isTemplate = gloss.find("somebody") != gloss.npos || gloss.find("someone") != gloss.npos ||
                                gloss.find("something") != gloss.npos ||
                                (gloss.find("one's ") != gloss.npos && classOf(sense) == WordClass::Noun);
        const bool isPrefix = has(sense, "n-pref") && !has(sense, "n"); // 犬侍
        return isTemplate || isPrefix || gloss.starts_with('-') ||
               (sense.gone && common.contains(word.word)) ||
               (isCharacter && ((!word.common && common.contains(word.word)) ||
                                ((sense.usuallyKana || word.senses.front().usuallyKana) &&
                                 commonAsWritten.contains(word.word) && classOf(sense) != WordClass::Verb)));
    }

    bool isOnlyNoun(const std::string& word) const
    {
        return usage.share(word, WordClass::Noun) > 0 && usage.share(word, WordClass::Adjective) == 0;
    }

    // 幸福な is "happy", though the free dictionary has only "happiness" for it, which 幸福 is as a noun.
    void addMeaning(const std::string& headword, const std::string& reading, WordClass wordClass,
                    const std::string& translation, double cost, bool strange)
    {
        if (wordClass != WordClass::AdjectivalNoun || !isOnlyNoun(translation)) {
            japanese.add(headword, wordClass, translation, reading, cost, strange);
            return;
        }
        const std::string quality = senses.adjectiveOf(translation);
        japanese.add(headword, WordClass::Noun, translation, reading, cost, strange);
        japanese.add(headword, wordClass, quality.empty() ? translation : quality, reading, cost, strange);
        qualities.insert(headword);
    }

    void addJapaneseHeadword(const JapaneseWord& word, const JapaneseWord::Sense& sense,
                             const std::string& gloss, double cost)
    {
        const WordClass wordClass = classOf(sense);
        const std::string translation =
            wordClass == WordClass::Verb ? withoutStart(gloss, {"to "}) : withoutStart(gloss, {"a ", "an "});
        const bool explains = wordClass == WordClass::Noun && explaining(gloss) > 0,
                   strange = explains || isStrange(word, sense, gloss);
        addMeaning(word.word, word.reading, wordClass, translation, cost, strange);
        if (!word.reading.empty() && (sense.usuallyKana || word.common))
            addMeaning(word.reading, word.reading, wordClass, translation,
                       cost + (sense.usuallyKana ? 0 : 80), sense.gone || explains);
        if (!has(sense, "vs") || wordClass != WordClass::Noun)
            return;
        const std::string verb = withoutStart(gloss, {"to "});
        const double asVerb = usage.share(verb, WordClass::Verb);
        const bool isVerb = asVerb > 0.05;
        japanese.add(word.word, WordClass::Verb, isVerb ? verb : verbOfAction(gloss), word.reading,
                     isVerb ? cost + Derived * (1 - asVerb) : cost + Derived, strange);
    }

    // What one does at a "shipment" or at "opening a new shop"; empty when no rule finds a verb.
    std::string verbOfAction(const std::string& action) const
    {
        static constexpr std::pair<std::string_view, std::string_view> endings[] = {
            {"ing", ""},  {"ing", "e"}, {"ment", ""}, {"ation", "e"}, {"ation", ""}, {"lation", ""},
            {"ion", "e"}, {"ion", ""},  {"al", "e"},  {"al", ""},     {"ance", ""},  {"ence", ""},
            {"ning", ""}, {"ting", ""}, {"ping", ""}, {"ption", "be"}};
        const std::string first = action.substr(0, action.find(' ')), rest = action.substr(first.size());
        if (!rest.empty() && (!first.ends_with("ing") || rest.find(" and ") != std::string::npos))
            return {};
        constexpr double OftenVerb = 0.1;
        std::string best;
        double mostUsed = 0; // "cooperation" is done by who cooperates, not by coopers
        for (const auto& [ending, verbal] : endings) {
            if (!first.ends_with(ending) || first.size() < ending.size() + 2)
                continue;
            const std::string verb = first.substr(0, first.size() - ending.size()) + std::string(verbal);
            const double share = usage.share(verb, WordClass::Verb), used = share * usage.count(verb);
            if (share > OftenVerb && used > mostUsed) {
                best = verb;
                mostUsed = used;
            }
        }
        return best.empty() ? best : best + rest;
    }

    // "10 minutes", which is written like "enough". The server counts by itself.
    static bool isAmount(const std::string& gloss)
    {
        const std::size_t unit = gloss.find_first_not_of("0123456789., ");
        return unit != 0 && unit != std::string::npos && gloss[unit - 1] == ' ' && std::islower(gloss[unit]);
    }

    static constexpr double FirstMeaning = 40; // of a common word

    // "become dark", "look stupid": the words say it already.
    bool saysChange(const std::string& verb) const
    {
        const std::size_t blank = verb.find(' ');
        static const std::set<std::string> changes = {"become", "get",  "grow", "feel",
                                                      "look",   "seem", "turn"};
        return blank != std::string::npos && changes.contains(verb.substr(0, blank)) &&
               usage.share(verb.substr(blank + 1), WordClass::Adjective) > 0.5;
    }

    void addEnglishHeadword(const JapaneseWord& word, const JapaneseWord::Sense& sense,
                            const std::string& gloss, const std::string& grammar, double cost)
    {
        if (std::ranges::count(gloss, ' ') >= std::ptrdiff_t(MostWords) ||
            gloss.find_first_not_of("abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789 '-.+#") !=
                std::string::npos)
            return;
        if (isAmount(gloss) || endsWithPreposition(gloss) || word.word.ends_with("？") ||
            (sense.rare && gloss.find(' ') != std::string::npos))
            return;
        // "Metal fork" is no 鉄叉 to anybody: what its words say is better than a rare and short name.
        constexpr std::size_t ShortName = 4 * 3; // bytes
        if (gloss.find(' ') != std::string::npos && !gloss.starts_with("to ") && !word.common &&
            word.word.size() <= ShortName && sense.field.empty() && !usage.knows(gloss))
            return;
        const std::string& written = sense.usuallyKana && !word.reading.empty() ? word.reading : word.word;
        const WordClass japaneseClass = classOf(sense);
        if (japaneseClass == WordClass::Unit || japaneseClass == WordClass::Particle || has(sense, "pref"))
            return;
        if (japaneseClass == WordClass::Verb || gloss.starts_with("to ")) {
            // To "come to see" somebody is no 目が明く, to "begin to write" no 描き始める: its words say it.
            const std::string verb = withoutStart(gloss, {"to "});
            const std::size_t to = verb.find(" to ");
            if (to != std::string::npos && !word.common && !usage.knows(verb) &&
                usage.share(verb.substr(to + 4, verb.find(' ', to + 4) - to - 4), WordClass::Verb) > 0.5)
                return;
            if (saysChange(verb) && cost > FirstMeaning) // "get angry" is 怒る, but "become pretty" no 色づく
                return;
            english.add(verb, WordClass::Verb, written, grammar, cost);
            return;
        }
        const std::string headword = withoutStart(gloss, {"a ", "an ", "the "});
        const auto add = [&](WordClass wordClass, double more) {
            // "very good" is no adverb of its own; what WordNet has as one is.
            const bool isNoun = wordClass == WordClass::Noun || wordClass == WordClass::ProperNoun;
            if (!isNoun && headword.find(' ') != std::string::npos && !usage.knows(headword))
                return;
            english.add(headword, wordClass, written, grammar, cost + more);
        };
        const bool adjective = usage.share(headword, WordClass::Adjective) > 0;
        const bool noun = usage.share(headword, WordClass::Noun) > 0;
        if (japaneseClass == WordClass::AdjectivalNoun)
            add(adjective || !noun ? WordClass::Adjective : WordClass::Noun, 0);
        else if (japaneseClass == WordClass::Noun && adjective && !noun)
            add(WordClass::Adjective, has(sense, "adj-no") ? 0 : 30);
        else if (japaneseClass == WordClass::Adverb && noun && usage.share(headword, WordClass::Adverb) == 0)
            add(WordClass::Noun, 10);
        else
            add(japaneseClass, 0);
        if (has(sense, "vs") && usage.share(headword, WordClass::Verb) > 0.05 && !isNoAction(word.word))
            add(WordClass::Verb, 5);
    }

    // "authorise", "tyre pressure": what only its American spelling has, or the lists give for it.
    void addBritish(std::vector<Entry>& entries) const
    {
        static constexpr std::pair<std::string_view, std::string_view> parts[] = {
            {"ize", "ise"},
            {"izing", "ising"},
            {"ization", "isation"},
            {"ized", "ised"},
            {"yze", "yse"},
            {"color", "colour"},
            {"center", "centre"},
            {"neighbor", "neighbour"},
            {"labor", "labour"},
            {"harbor", "harbour"},
            {"program", "programme"},
            {"tire", "tyre"},
            {"theater", "theatre"},
            {"fiber", "fibre"},
            {"license", "licence"},
            {"jewelry", "jewellery"},
            {"catalog", "catalogue"},
            {"defense", "defence"},
            {"gray", "grey"},
            {"installment", "instalment"},
            {"inquiry", "enquiry"},
            {"traveling", "travelling"},
            {"organizer", "organiser"},
            {"fertilizer", "fertiliser"},
            {"organizing", "organising"}};
        std::set<std::pair<std::string, WordClass>> replaced;
        std::set<std::string> known;
        for (const Entry& entry : entries)
            known.insert(dictionary::keyOf(entry.headword));
        const std::size_t count = entries.size();
        for (std::size_t i = 0; i < count; ++i) {
            std::string joined;
            const bool isNoun = entries[i].wordClass == WordClass::Noun;
            for (std::string& word : split(entries[i].headword, " ")) {
                const auto part = std::ranges::find_if(parts, [&](const auto& each) {
                    return word.ends_with(each.first) &&
                           (isNoun || each.first.find('z') != each.first.npos) && word != "size" &&
                           word != "prize" && word != "seize";
                });
                if (part != std::end(parts))
                    word.replace(word.size() - part->first.size(), part->first.size(), part->second);
                joined += (joined.empty() ? "" : " ") + word;
            }
            const std::pair spelled(dictionary::keyOf(joined), entries[i].wordClass);
            const bool isBetter = isChosen(entries[i]) && !chosen.contains(spelled);
            if (joined == entries[i].headword || (known.contains(spelled.first) && !isBetter))
                continue;
            if (known.contains(spelled.first))
                replaced.insert(spelled);
            Entry british = entries[i];
            british.headword = joined;
            entries.push_back(std::move(british));
        }
        const auto isReplaced = [&](const Entry& entry) {
            return replaced.contains({dictionary::keyOf(entry.headword), entry.wordClass});
        };
        entries.erase(std::remove_if(entries.begin(), entries.begin() + std::ptrdiff_t(count), isReplaced),
                      entries.begin() + std::ptrdiff_t(count));
    }

    // "colour", "localisation": of two spellings the one that English texts here have.
    std::string inAmerica(const std::string& text) const
    {
        std::string joined;
        for (std::string& word : split(dictionary::inAmericanSpelling(text), " ")) {
            for (const std::string_view ending : {"ise", "ising", "isation"})
                if (word.ends_with(ending)) {
                    std::string american = word;
                    american[word.size() - ending.size() + 1] = 'z';
                    if (usage.knows(american) && usage.count(american) >= usage.count(word))
                        word = american;
                }
            joined += (joined.empty() ? "" : " ") + word;
        }
        return joined;
    }

    const Usage& usage;
    const Senses& senses;
    std::set<std::string> common, commonAsWritten;
    std::set<std::string> actions, affixes; // Japanese words that stand before する, and never alone
    std::set<std::string> qualities; // Japanese words that are nouns only because they are adjectives, too
    std::set<std::string> terms;     // Japanese nouns that MeCab doesn't know as such
    std::set<std::pair<std::string, WordClass>> chosen, preferred, wordByWord;
    Collection english, japanese;
    std::map<std::string, std::string> grammars; // of Japanese words
};

void write(const std::string& path, const std::string& name, const char* kind, bool englishHeadwords,
           const std::vector<Entry>& entries, const Builder::Traits& traits = {},
           const std::string& contexts = {}, const std::string& kinds = {}, const std::string& senses = {})
{
    std::filesystem::remove(path);
    const auto file = dictionary::DictionaryFile::create(path, name, englishHeadwords);
    if (!file || !file->put(entries) || !file->setProperty("kind", kind) ||
        !file->setProperty("needObject", traits.needObject) ||
        !file->setProperty("noObject", traits.noObject) || !file->setProperty("persons", traits.persons) ||
        !file->setProperty("groups", traits.groups) || !file->setProperty("ofPeople", traits.ofPeople) ||
        !file->setProperty("takeFact", traits.takeFact) || !file->setProperty("contexts", contexts) ||
        !file->setProperty("kinds", kinds) || !file->setProperty("senses", senses) ||
        !file->setProperty("licence",
                           "EDICT and COMPDIC: Electronic Dictionary Research and Development Group, EDRDG "
                           "General Dictionary Licence. FreeDict English-Japanese: FreeDict and WikDict "
                           "contributors, CC BY-SA 3.0. Word frequencies: WordNet, Princeton University, "
                           "WordNet 3.0 licence."))
        throw std::runtime_error("cannot write " + path);
}

std::filesystem::path chosenWords(const char* folder, const Field& field)
{
    return std::filesystem::path(folder) / "technical" / (std::string(field.key) + ".txt");
}

// The senses that belong to the field, or nothing.
JapaneseWord partOf(const JapaneseWord& word, const Field& field)
{
    JapaneseWord part = word;
    std::erase_if(part.senses, [&](const JapaneseWord::Sense& sense) { return !field.has(sense.field); });
    return part;
}

// What the basic dictionary says first for an English word. A technical one must not know it worse, but for
// what we chose for it.
class UsualTranslations
{
public:
    // With the Japanese words that are common.
    UsualTranslations(const Builder& builder, const std::vector<Entry>& entries,
                      const std::set<std::string>& commonWords)
        : basic(builder), common(commonWords)
    {
        for (const Entry& entry : entries) {
            first.try_emplace(keyOf(entry), entry.translation);
            headwords.insert(dictionary::keyOf(entry.headword));
        }
    }
    // "Process" is プロセス, not 算程, and "server" the usual サーバー, not サーバ.
    // What we chose gives way only to what we chose for the field: "message" is not 通報, nor "egg" 玉.
    void removeOdd(std::vector<Entry>& technical, const Builder& builder, bool isComputing) const
    {
        std::set<Key> agreed;
        for (const Entry& entry : technical)
            if (isFirst(entry))
                agreed.insert(keyOf(entry));
        std::erase_if(technical, [&](const Entry& entry) {
            if (builder.isChosen(entry))
                return false;
            if (entry.rank >= NeverInClass)
                return true; // the noun "install"
            const std::string word = dictionary::keyOf(entry.headword);
            if (word.starts_with("be ") || word.starts_with("not ")) // "He must be tired", "is not included"
                return true;
            if (isFirst(entry) || basic.isChosen(entry))
                return !isFirst(entry);
            const bool isAction = entry.wordClass == WordClass::Verb && !entry.grammar.starts_with("vs");
            return word.find(' ') == std::string::npos && headwords.contains(word) &&
                   (!isComputing || !first.contains(keyOf(entry)) || agreed.contains(keyOf(entry)) ||
                    !common.contains(entry.translation) || isAction); // "call" is not 叩く
        });
    }

private:
    static constexpr int NeverInClass = 99 * 1000;
    using Key = std::pair<std::string, WordClass>;
    static Key keyOf(const Entry& entry) { return {dictionary::keyOf(entry.headword), entry.wordClass}; }
    bool isFirst(const Entry& entry) const
    {
        const auto known = first.find(keyOf(entry));
        return known != first.end() && known->second == entry.translation;
    }

    const Builder& basic;
    const std::set<std::string>& common;
    std::map<Key, std::string> first;
    std::set<std::string> headwords;
};

// COMPDIC also has everyday senses, which would colour every sentence: "order" is not always a command. Of
// the words that EDICT has, too, only those senses count that it gives to the field.
void writeTechnical(char** arguments, const Usage& usage, const Senses& senses, const Builder& basic,
                    const std::vector<Entry>& everyday)
{
    std::vector<Builder> builders(std::size(fields), Builder(usage, senses));
    std::set<std::string> known, common;
    readEdict(arguments[1], [&](const JapaneseWord& word) {
        known.insert(word.word);
        if (word.common)
            common.insert(word.word);
        for (std::size_t i = 0; i < builders.size(); ++i)
            builders[i].addJapanese(partOf(word, fields[i]));
    });
    readEdict(arguments[2], [&](const JapaneseWord& word) {
        if (!known.contains(word.word))
            builders[computing].addJapanese(word);
    });
    const UsualTranslations usual(basic, everyday, common);
    const std::string english = arguments[9], japanese = arguments[10];
    for (std::size_t i = 0; i < builders.size(); ++i) {
        const std::string file = std::string("/") + fields[i].key;
        builders[i].addChosenWords(chosenWords(arguments[6], fields[i]));
        std::vector<Entry> entries = builders[i].englishEntries();
        usual.removeOdd(entries, builders[i], i == computing);
        std::vector<Entry> japaneseEntries = builders[i].japaneseEntries();
        std::erase_if(japaneseEntries, [&](const Entry& entry) {
            return !builders[i].isChosen(entry) && // 落とす is not always "download", nor ランプ a rump
                   (basic.isChosen(entry) || (i != computing && common.contains(entry.headword)));
        });
        write(english + file + ".udc", fields[i].name, "technical", true, entries);
        write(japanese + file + ".jdc", fields[i].name, "technical", false, japaneseEntries);
    }
}

} // namespace

int main(int count, char** arguments)
try {
    if (count != 13) {
        std::cerr << "build_basic: 12 paths are needed, see the source\n";
        return 2;
    }
    const Usage usage(arguments[5]);
    const Senses senses(arguments[5]);
    Builder builder(usage, senses);
    readEdict(arguments[1], [&](const JapaneseWord& word) { builder.notice(word); });
    readEdict(arguments[1], [&](const JapaneseWord& word) { builder.addJapanese(word); });
    readDictd(arguments[3], arguments[4], [&](const EnglishWord& word) { builder.addEnglish(word); });
    std::set<std::filesystem::path> words;
    for (const auto& file : std::filesystem::directory_iterator(arguments[6]))
        if (file.path().extension() == ".txt")
            words.insert(file.path());
    for (const std::filesystem::path& file : words)
        builder.addChosenWords(file);
    for (const Field& field : fields)
        builder.addChosenWords(chosenWords(arguments[6], field), Builder::Take::Phrases);
    const std::filesystem::path senseLists = arguments[11];
    const Kinds kinds(senseLists / "kinds.txt", arguments[5]);
    const std::string nounSenses = kinds.sensesFrom(senseLists / "english_noun_partners.txt") + // first
                                   kinds.sensesFrom(senseLists / "english_nouns.txt") +
                                   kinds.sensesFrom(senseLists / "english_topics.txt") +
                                   kinds.sensesFrom(senseLists / "english_noun_company.txt");
    builder.addMeanings(nounSenses);
    const std::vector<Entry> english = builder.englishEntries(), japanese = builder.japaneseEntries();
    const Builder::Traits japaneseTraits =
        builder.japaneseTraits(japanese, senses, senseLists / "with_object.txt");
    Builder::Traits englishTraits = builder.englishTraits(english, senses, senseLists / "without_object.txt");
    englishTraits.needObject = japaneseTraits.needObject;
    write(arguments[7], "基本語辞書", "basic", true, english, englishTraits, builder.englishContexts,
          kinds.forEnglish(),
          kinds.sensesFrom(senseLists / "english_acts.txt") + // before the more general lines
              kinds.sensesFrom(senseLists / "english_verb_partners.txt") +
              kinds.sensesFrom(senseLists / "english_qualities.txt") +
              kinds.sensesFrom(senseLists / "english_uses_of_verbs.txt") +
              kinds.sensesFrom(senseLists / "english_household.txt") +
              kinds.sensesFrom(senseLists / "english_ordinary.txt") +
              kinds.sensesFrom(senseLists / "english_devices.txt") +
              kinds.sensesFrom(senseLists / "english_business.txt") +
              kinds.sensesFrom(senseLists / "english_actions.txt") +
              kinds.sensesFrom(senseLists / "english_frequent.txt") +
              kinds.sensesFrom(senseLists / "english_verbs.txt") + nounSenses +
              kinds.sensesFrom(senseLists / "english_states.txt") +
              kinds.sensesFrom(senseLists / "english_default_meanings.txt"));
    write(arguments[8], "基本語辞書", "basic", false, japanese, japaneseTraits, builder.japaneseContexts,
          kinds.forJapanese(japanese),
          kinds.sensesFrom(senseLists / "japanese_daily_partners.txt") + // before the more general lines
              kinds.sensesFrom(senseLists / "japanese_usual_deeds.txt") +
              kinds.sensesFrom(senseLists / "japanese_partners.txt") +
              kinds.sensesFrom(senseLists / "japanese_uses.txt") +
              kinds.sensesFrom(senseLists / "japanese_devices.txt") +
              kinds.sensesFrom(senseLists / "japanese_plain_verbs.txt") +
              kinds.sensesFrom(senseLists / "japanese_business.txt") +
              kinds.sensesFrom(senseLists / "japanese_verbs.txt") +
              kinds.sensesFrom(senseLists / "japanese_sayings.txt") +
              kinds.sensesFrom(senseLists / "japanese_idioms.txt") +
              kinds.sensesFrom(senseLists / "japanese_phrases.txt"));
    writeTechnical(arguments, usage, senses, builder, english);
    builder.writeTerms(arguments[12]);
} catch (const std::exception& error) {
    std::cerr << "build_basic: " << error.what() << '\n';
    return 1;
}
