// What a verb means beside which nouns: "take" is 飲む with a medicine and 乗る with a bus. The lists are in
// ../dictionary/basic/senses and come with the basic dictionary; the lexicon owns what is read from them.
//
// A line of theirs: the verb, the conditions, "=", the translation, and what becomes of its nouns.
//
//     take o:Medicine = 飲む:v5m               "o" is the object, "s" the subject, "to" what stands behind
//     "to" take o:Vehicle,lift = 乗る:v5r o:に      a kind begins with a capital; に takes the place of を
//     leave s:Vehicle -o = 出発する:vs         -o: no object; o:* any
//     get_on o:Vehicle = 乗る:v5r o:に         "on" may be a preposition or a part of the verb
//     have o:Food deed:* = 食べる:v1           "deed": somebody does it, it isn't just so ("had some bread")
//     get_to past:* = 着く:v5k o:に            "past": it has been done; "order", "modal", "passive": how it
//     is said lose o:temper = かっとなる:v5r o:x       "x": the noun isn't said; "-": it stands without a
//     particle 迎える を:Guest に:Facility = pick up に:at
//
// The first line that fits counts, so special cases stand first; one without conditions comes behind all
// others.
//
// "be_heavy" says what an adjective means of which thing, "the_string" what a noun means: noun_senses.h.
#pragma once

#include <bitset>
#include <functional>
#include <map>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace translation {

using NounKinds = std::bitset<192>;

struct VerbSense
{
    struct Condition
    {
        std::string role;
        bool isAbsent = false;
        NounKinds kinds;
        std::vector<std::string> nouns; // without them and without kinds any noun will do
    };
    std::vector<Condition> beside;
    std::string translation;
    std::string grammar;                          // of a Japanese verb
    std::map<std::string, std::string> particles; // by role: what stands there instead of the usual one
};

class VerbSenses
{
public:
    VerbSenses() = default;
    // `kinds`: a noun a line, with a tab and the names of its kinds; `senses`: the lines described above.
    VerbSenses(std::string_view kinds, std::string_view senses);

    // Of a word group that isn't known those of its last word.
    NounKinds kindsOf(std::string_view noun) const;
    bool isOf(std::string_view noun, std::string_view kind) const; // "bus" is a "Vehicle"
    std::vector<std::string> kindNamesOf(std::string_view noun) const;

    // The noun that has a role; nothing when the clause has none. An empty one is a noun nobody knows.
    using NounAt = std::function<std::optional<std::string>(std::string_view role)>;
    const VerbSense* find(const std::string& verb, const NounAt&) const; // null: what the verb usually means

    using Meets = std::function<bool(const VerbSense::Condition&)>;
    const VerbSense* findMeeting(const std::string& word, const Meets&) const; // in this spelling only
    std::span<const VerbSense> allOf(const std::string& word) const;
    bool has(const std::string& word) const { return senses.contains(word); }
    bool fits(const VerbSense::Condition&, const std::optional<std::string>& noun) const;

private:
    void readSense(const std::string& line);

    std::unordered_map<std::string, std::size_t> names; // of the kinds
    std::unordered_map<std::string, NounKinds> kinds;   // by noun
    std::unordered_map<std::string, std::vector<VerbSense>> senses;
};

} // namespace translation
