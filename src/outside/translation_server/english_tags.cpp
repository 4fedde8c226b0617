/*
 * Holds the costs and word lists for deciding which part of speech an English word has in a
 * sentence. closedClasses() looks up the readings a function word or set phrase can have, each
 * with a cost of its own, and followCost() prices one reading coming straight after another. Both
 * draw on compact text in this file that is parsed into a table on the first call and only read
 * from then on. The two depend on each other: "not" is listed twice with different forms, and
 * followCost() uses that form to keep the "not" before a verb apart from the other one.
 */
#include "outside/translation_server/english_tags.h"

#include <algorithm>
#include <array>
#include <sstream>
#include <unordered_map>
#include <unordered_set>

namespace translation {

namespace {

// The position of a name here is the number of its tag, because tagOf() turns the position into a
// table index. A new tag needs its name at the same place as in Tag, or the costs land in the
// wrong rows.
constexpr std::array<const char*, std::size_t(Tag::Count)> names = {
    "Noun", "Pron", "Det", "Poss", "Adj",   "Adv", "Num", "Verb",  "Part",  "Ing", "Modal", "Be",   "Have",
    "Do",   "To",   "Not", "Prep", "Coord", "Sub", "Rel", "Quest", "There", "Int", "Punct", "Fixed"};

// In tenths; a pair that is not there costs 35.
constexpr char follows[] = R"(
Punct Det 8 Pron 9 Noun 13 Adj 16 Verb 17 Prep 15 Adv 14 Sub 11 Quest 13 Ing 24 Part 28 There 10 Num 20 To 24 Int 10
Punct Coord 15 Do 24 Rel 20 Be 30 Modal 30 Punct 10 Not 30 Fixed 10
Det Noun 5 Adj 8 Part 20 Ing 23 Num 15 Adv 28 Verb 80 Prep 60 Punct 50 Pron 60 Det 30 Modal 70 Be 60 Have 70 Do 70
Det To 60 Coord 50 Fixed 10 Sub 70 Rel 70
Poss Noun 5 Adj 8 Part 23 Ing 23 Num 15 Adv 35 Verb 80 Prep 60 Fixed 10
Adj Noun 4 Adj 18 Coord 20 Prep 18 Punct 19 To 18 Verb 60 Sub 22 Ing 35 Part 38 Det 45 Adv 35 Fixed 15 Num 35 Pron 50
Noun Verb 15 Noun 15 Punct 12 Prep 9 Coord 16 Be 12 Modal 14 Rel 17 Part 20 Ing 28 Have 18 Do 24 To 21 Adv 22 Poss 8
Noun Det 42 Adj 45 Pron 44 Sub 20 Num 26 Not 40 Quest 35 Fixed 20
Pron Verb 7 Be 8 Modal 8 Have 10 Do 14 Punct 16 Prep 18 Adv 17 To 19 Noun 50 Det 35 Adj 32 Coord 22 Sub 24 Rel 25
Pron Part 35 Ing 30 Fixed 25 Not 30
Verb Det 7 Pron 14 Noun 15 Prep 12 Adv 17 Adj 21 Punct 17 To 16 Sub 18 Ing 26 Num 24 Verb 60 Part 40 Coord 24
Verb Quest 22 Rel 25 Poss 50 Fixed 12 Be 60 Modal 70
Ing Det 7 Noun 12 Prep 13 Pron 17 Adv 19 Adj 19 Punct 17 To 19 Sub 22 Num 24 Coord 22 Verb 50 Be 22 Fixed 12
Part Prep 7 Punct 14 Noun 20 Adv 18 To 16 Det 20 Coord 20 Sub 18 Adj 26 Verb 45 Pron 28 Fixed 20 Num 26
Modal Verb 1 Be 6 Have 10 Not 10 Adv 14 Pron 20 Det 30 Noun 60 Do 18 Part 70 Adj 70 Ing 80 Fixed 20
Be Part 9 Adj 5 Ing 11 Det 11 Noun 18 Prep 16 Not 12 Adv 14 Pron 20 To 19 Verb 80 Punct 28 Num 24 Sub 26 Quest 30
Be Fixed 15 Be 20 There 20
Have Part 8 Det 9 Noun 15 Adj 17 Adv 17 Not 18 To 15 Num 19 Pron 20 Be 8 Have 10 Verb 80 Fixed 12 Do 15
Do Not 4 Pron 10 Det 14 Noun 20 Verb 24 Adv 25 Punct 24 Fixed 15
To Verb 1 Be 5 Have 14 Do 16 Adv 25 Noun 70 Det 80 Adj 80 Part 80 Ing 80 Fixed 20
Not Verb 8 Be 11 Part 12 Adj 14 Adv 18 Det 18 Ing 20 Noun 30 Have 14 To 22 Prep 24 Punct 28 Fixed 15
Prep Det 6 Noun 9 Pron 14 Ing 17 Adj 18 Num 16 Rel 25 Quest 28 Part 35 Verb 75 Prep 40 Adv 35 Be 70 Fixed 8 Punct 45
Coord Det 13 Noun 13 Verb 14 Adj 16 Pron 15 Adv 18 Prep 21 Part 22 Ing 22 Be 26 Sub 22 Num 20 Modal 28 To 26 Fixed 12
Coord Have 28 Not 26 Quest 26 Rel 28 There 22 Punct 35
Sub Pron 7 Det 6 Noun 11 There 13 Ing 20 Verb 35 Part 20 Adj 20 Num 25 Adv 25 Prep 25 To 26 Fixed 10 Be 50
Rel Verb 7 Be 7 Modal 9 Have 10 Pron 9 Det 12 Noun 17 Adv 20 Do 20 Fixed 15 Adj 25
Quest To 8 Be 11 Do 10 Pron 12 Modal 12 Noun 17 Verb 14 Det 14 Adj 18 Adv 20 Have 14 Fixed 15
There Det 9 Noun 14 Adj 14 Be 2 Modal 8 Punct 18 Verb 20 Have 18
Adv Verb 11 Adj 11 Adv 20 Part 13 Punct 13 Prep 17 Pron 19 Det 18 Be 20 Coord 22 Noun 26 Num 17 To 22 Sub 19 Ing 17
Adv Modal 24 Have 22 Not 25 Fixed 20
Num Noun 4 Modal 16 Punct 14 Adj 14 Coord 18 Prep 17 Num 20 Verb 28 Be 24 Fixed 10 Part 30
Int Punct 5 Pron 15 Noun 18
Fixed Verb 13 Be 10 Prep 10 Punct 10 Noun 18 Modal 12 Coord 14 Det 25 Fixed 10 Part 22 Have 14 Rel 18 To 20 Adv 22
)";

// This is the 35 tenths of an unlisted pair, already divided by ten. It is no upper limit: some
// listed pairs cost more, such as Noun before Det with 4.2 or To before Det with 8.
constexpr double Unusual = 3.5;

// The first index is the earlier tag, the second the later one, and the order matters: Det before
// Noun costs 0.5, Noun before Det 4.2.
const auto& followTable()
{
    using Row = std::array<double, std::size_t(Tag::Count)>;
    // A static local is filled once, on the first call, even if several threads arrive together;
    // later calls only index into it.
    static const auto table = [] {
        std::array<Row, std::size_t(Tag::Count)> all;
        // Every cell gets the default first, since the text below only overwrites the pairs it
        // names.
        for (Row& row : all)
            row.fill(Unusual);
        // The comparison is by content, as one side is a std::string. A name that is not in the
        // list would give Tag::Count, an index past the last row, so the text must spell each tag
        // exactly as names does.
        const auto tagOf = [](const std::string& name) {
            return static_cast<std::size_t>(std::find(names.begin(), names.end(), name) - names.begin());
        };
        std::istringstream lines(follows);
        // A tag may head several lines, as Punct and Noun do; each line just adds its pairs to the
        // same row. The empty line right after the opening bracket yields no pair and changes
        // nothing.
        for (std::string line; std::getline(lines, line);) {
            std::istringstream words(line);
            std::string previous, next;
            double cost = 0;
            // The first word of a line is the earlier tag, then come pairs of later tag and cost
            // until reading fails at the end of the line. "Det Noun 5 Adj 8" sets Det-Noun to 0.5
            // and Det-Adj to 0.8.
            for (words >> previous; words >> next >> cost;)
                all[tagOf(previous)][tagOf(next)] = cost / 10;
        }
        return all;
    }();
    return table;
}

using Table = std::unordered_map<std::string, std::vector<ClosedClass>>;

// Words between blanks; "_" stands for a blank within one.
struct ClosedWords
{
    // The list is split at blanks before "_" is replaced, so "because_of" stays one entry and is
    // stored as "because of".
    const char* words;
    Tag tag;
    // Weighs the readings of one word against each other: "that" costs 0.8 as a relative, 1.2 as a
    // subordinator and 1.5 as a determiner or pronoun.
    double cost = 0;
    // Null where the row gives no lemma; set where the word stands for another one, as "was" for
    // "be" or "that-joining" for "that".
    const char* lemma = nullptr;
    // For "not" this is no inflection but a mark: S is the "not" that a verb follows, Base the
    // other one, and followCost() tests for it.
    EnglishForm form = EnglishForm::Base;
};
// A word may stand in several rows and gets one reading from each, in the order of the rows. Where
// a list runs over several literals, each literal but the last has to end in a blank, because the
// compiler joins them directly and two words would otherwise become one.
constexpr ClosedWords closedClasses[] = {
    {"the a an my your his its our their this these those no every each any some another whose both either "
     "neither all such what which",
     Tag::Determiner},
    {"that", Tag::Determiner, 1.5},
    {"i you he she it we they me him them us myself yourself himself herself itself ourselves themselves "
     "yourselves mine yours hers ours theirs something anything nothing everything someone anyone everyone "
     "nobody no_one somebody everybody this these those one whatever_thing",
     Tag::Pronoun},
    {"her", Tag::Pronoun, 0.7},
    {"her", Tag::Determiner, 0.7},
    {"that all some any both each none others another", Tag::Pronoun, 1.5},
    {"can could will would shall should may might must cannot let's", Tag::Modal},
    {"is", Tag::Be, 0, "be", EnglishForm::S},
    {"am are be", Tag::Be, 0, "be"},
    {"was were", Tag::Be, 0, "be", EnglishForm::Past},
    {"been", Tag::Be, 0, "be", EnglishForm::Participle},
    {"being", Tag::Be, 0, "be", EnglishForm::Ing},
    {"have", Tag::Have, 0, "have"},
    {"has", Tag::Have, 0, "have", EnglishForm::S},
    {"had", Tag::Have, 0, "have", EnglishForm::Past},
    {"having", Tag::Have, 0.5, "have", EnglishForm::Ing},
    {"do", Tag::Do, 0, "do"},
    {"does", Tag::Do, 0, "do", EnglishForm::S},
    {"did", Tag::Do, 0, "do", EnglishForm::Past},
    {"to", Tag::To},
    {"to", Tag::Preposition, 0.3},
    {"not", Tag::Not},
    {"not", Tag::Not, 0, nullptr, EnglishForm::S}, // "does not": a verb follows
    {"of in on at for from with without by about into onto under over between among through during within "
     "against across behind beyond toward towards upon via per beside besides except despite throughout "
     "along around near inside outside past halfway_through above below up off because_of instead_of such_as "
     "in_front_of in_the_presence_of according_to in_accordance_with due_to based_on in_order_for next_to "
     "out_of as_to regardless_of along_with prior_to compared_with compared_to with_respect_to by_means_of "
     "rather_than in_case_of in_the_event_of depending_on out_of_reach_of out_of_the_reach_of unlike "
     "regarding concerning with_regard_to twice_as_much_as twice_as_many_as in_regard_to on_behalf_of "
     "in_addition_to in_connection_with "
     "in_response_to in_reply_to pursuant_to thanks_to except_for as_a_result_of as_of as_from away_from "
     "clear_of apart_from aside_from together_with other_than no_later_than not_later_than in_place_of "
     "in_favor_of in_favour_of in_excess_of in_view_of in_terms_of for_the_purpose_of for_purposes_of "
     "in_the_course_of by_way_of on_the_basis_of on_top_of ahead_of close_to opposite beneath underneath "
     "in_the_case_of at_the_time_of at_the_end_of in_the_middle_of subject_to in_compliance_with "
     "in_exchange_for in_return_for in_spite_of irrespective_of up_to including excluding "
     "within_the_scope_of in_conjunction_with in_combination_with at_the_request_of up_until "
     "at_the_expense_of in_line_with in_charge_of further_to within_walking_distance_of with_effect_from "
     "exclusive_of inclusive_of as_per in_light_of owing_to in_lieu_of on_account_of by_virtue_of "
     "in_respect_of in_relation_to for_the_duration_of for_the_remainder_of over_the_course_of "
     "during_the_course_of during_the_term_of throughout_the_term_of with_the_exception_of in_the_absence_of "
     "for_the_benefit_of as_part_of at_the_discretion_of in_the_form_of in_the_amount_of with_the_consent_of "
     "without_the_consent_of with_the_approval_of without_the_approval_of in_support_of under_the_terms_of "
     "at_a_rate_of at_the_rate_of notwithstanding within_walking_distance_of on_the_way_to "
     "for_the_first_time_at on_the_way_back_from",
     Tag::Preposition},
    {"as like before after since until till than", Tag::Preposition, 0.7},
    {"and or but nor as_well_as and/or", Tag::Coordinator},
    {"if when while because although though unless whether whenever wherever once whereas so_that as_soon_as "
     "in_case as_long_as even_if even_though provided_that providing_that only_if now_that given_that "
     "in_order_that except_that every_time each_time the_first_time on_the_second_occasion "
     "on_the_third_occasion the_next_time the_last_time by_the_time "
     "the_moment from_the_moment from_the_time from_the_day as_if as_though even_when even_after long_after "
     "long_before only_when only_while "
     "only_after except_when except_if except_as except_where in_such_a_way_that for_as_long_as "
     "only_for_as_long_as for_so_long_as so_long_as on_the_grounds_that on_condition_that in_the_event_that "
     "as_far_as insofar_as to_the_extent_that to_such_a_degree_that for_the_first_time_when just_when "
     "just_because especially_when especially_if",
     Tag::Subordinator},
    {"that", Tag::Subordinator, 1.2},
    {"that-is-told", Tag::Subordinator, 0, "that"},
    {"the-whole-time-that", Tag::Subordinator},
    {"when-then", Tag::Subordinator, 0, "when"},
    {"down-along up-along", Tag::Preposition},
    {"that-joining", Tag::Subordinator, 1.2, "that"},
    {"that-joining", Tag::Relative, 0.8, "that"},
    {"as before after since until till", Tag::Subordinator, 1},
    {"right_after just_after shortly_after immediately_after", Tag::Subordinator, 0.3, "right after"},
    {"right_after just_after shortly_after immediately_after", Tag::Preposition, 0.3, "right after"},
    {"right_before just_before shortly_before immediately_before", Tag::Subordinator, 0.3, "right before"},
    {"right_before just_before shortly_before immediately_before", Tag::Preposition, 0.3, "right before"},
    {"long_before well_before", Tag::Subordinator, 0.3, "long before"},
    {"long_before well_before", Tag::Preposition, 0.3, "long before"},
    {"long_after well_after", Tag::Subordinator, 0.3, "long after"},
    {"long_after well_after", Tag::Preposition, 0.3, "long after"},
    {"on_board", Tag::Preposition},
    {"opposite", Tag::Adjective, 0.5},
    {"across_from across_the_street_from across_the_road_from", Tag::Preposition, 0, "opposite"},
    {"so", Tag::Adverb, 0.3},
    {"who which whom", Tag::Relative},
    {"that", Tag::Relative, 0.8},
    {"where", Tag::Relative, 0.7},
    {"how what why where who", Tag::Question, 0.5},
    {"what-somebody-does", Tag::Question, 0, "what"},
    {"who-it-is-from who-it-is-for what-purpose what-floor how-long-it-is", Tag::Question, 0},
    {"which-that-is", Tag::Relative, 0, "which"},
    {"when", Tag::Question, 0.5},
    {"why_not", Tag::Question},
    {"there", Tag::There, 0},
    {"there", Tag::Adverb, 1},
    {"one two three four five six seven eight nine ten eleven twelve hundred thousand million",
     Tag::Number}, // spelledNumber() knows the others
    {"'s", Tag::Possessive},
    {"'s", Tag::Be, 2, "be", EnglishForm::S},
    {"no-one", Tag::Pronoun, 0, "no one"},
    {"in_order_to", Tag::To},
    {"comprising", Tag::Ing, 0, "comprise", EnglishForm::Ing},
    {"he_or_she she_or_he", Tag::Pronoun, 0, "that person"},
    {"him_or_her", Tag::Pronoun, 0, "that person"},
    {"his_or_her", Tag::Determiner, 0, "that person's"},
    {"each_other one_another", Tag::Pronoun, 0, "each other"},
    {"so_as_to in_order_not_to so_as_not_to", Tag::To},
    {"please", Tag::Adverb},
    {"either", Tag::Adverb, 0.5},
    {"a_total_of an_average_of no_closer_than no_longer_than no_more_than not_more_than no_less_than "
     "no_fewer_than as_many_as a_maximum_of a_minimum_of at_most "
     "just-over just-under",
     Tag::Adverb},
    {"more most less least", Tag::Adverb},
    {"o'clock", Tag::Noun},
    {"more most less fewer many much few several own same other", Tag::Adjective, 0.5},
};

Table makeClosedClasses()
{
    Table table;
    // Inside this unnamed namespace closedClasses means the array above, not the function of the
    // same name further down.
    for (const ClosedWords& row : closedClasses) {
        std::istringstream all(row.words);
        for (std::string word; all >> word;) {
            std::ranges::replace(word, '_', ' ');
            // Appending keeps the earlier readings: "to" ends up with To at 0 and Preposition at
            // 0.3.
            table[word].push_back({row.tag, row.cost, row.lemma, row.form});
        }
    }
    return table;
}

// Words from the closed lists that also live as ordinary nouns, verbs or adjectives, as in "a
// can", "a will" or "they like it". The set does not alter what closedClasses() returns. Unlike
// the tables it is built at program start, so isAlsoOpen() must not be called while globals of
// other files are still being set up.
const std::unordered_set<std::string> alsoOpen = {"like",  "once", "near", "inside",  "outside", "above",
                                                  "below", "can",  "will", "may",     "might",   "must",
                                                  "up",    "off",  "over", "own",     "other",   "same",
                                                  "many",  "much", "few",  "several", "more",    "most"};

const Table& closedTable()
{
    // Built on the first call and never changed afterwards, so references into it stay valid while
    // the program runs.
    static const Table table = makeClosedClasses();
    return table;
}

} // namespace

// Starts from the cost of the tag pair and adds surcharges where the forms do not fit together.
// The surcharges add up and none of them forbids a pair, so there is a finite cost for even the
// worst sequence. Both tags must be real ones below Tag::Count, as they are used as indexes
// unchecked.
double followCost(TaggedForm previous, TaggedForm next)
{
    double cost = followTable()[std::size_t(previous.tag)][std::size_t(next.tag)];
    // Wrong outweighs the 3.5 of an unlisted pair, while Odd is small enough for the neighbouring
    // words to make up for it.
    constexpr double Wrong = 6, Odd = 1.5;
    // Do asks for a base form only when a verb follows, since a noun after it may well be a
    // plural, as in "did things". After To and Modal the demand holds for whatever follows, apart
    // from the exceptions in the next test.
    const bool needsBase = previous.tag == Tag::To || previous.tag == Tag::Modal ||
                           (previous.tag == Tag::Do && next.tag == Tag::Verb);
    // Not is exempt because its S form is exactly the one wanted after a modal; without that,
    // "will not" would cost 7 instead of 1.
    if (needsBase && next.form != EnglishForm::Base && next.tag != Tag::Not && next.tag != Tag::Adverb)
        cost += Wrong;
    const bool helpsVerb = previous.tag == Tag::Do || previous.tag == Tag::Modal;
    // After Do or Modal the S entry of "not" is the right one, after anything else the Base entry.
    // "does not" costs 0.4 with S and 6.4 with Base; "is not" costs 1.2 with Base and 7.2 with S.
    if (next.tag == Tag::Not && helpsVerb != (next.form == EnglishForm::S))
        cost += Wrong;
    if (previous.tag == Tag::Not && next.tag == Tag::Verb && next.form != EnglishForm::Base)
        cost += Wrong; // "is not used": no past form
    // Together with the test on Do and Modal this settles words that are both verb and adjective.
    // In "is not open" the adjective way costs 1.2 + 1.4 = 2.6, the verb way at least 1.2 + 6.8 =
    // 8; in "does not open" the verb way costs only 0.4 + 0.8 = 1.2.
    if (previous.tag == Tag::Not && previous.form == EnglishForm::Base && next.tag == Tag::Verb)
        cost += Wrong; // "is not open": the quality
    // The S entry has to lead to a verb, so other followers are charged, an adjective for instance
    // with 1.4 + 6 = 7.4. The tags listed here go free because they can stand before the verb, be
    // a helping verb themselves or end the clause, as in "does not always work" or "will not be".
    if (previous.tag == Tag::Not && previous.form == EnglishForm::S && next.tag != Tag::Verb &&
        next.tag != Tag::Be && next.tag != Tag::Have && next.tag != Tag::Do && next.tag != Tag::Adverb &&
        next.tag != Tag::Punctuation && next.tag != Tag::Coordinator && // "The others will not."
        next.tag != Tag::Pronoun)                                       // "Can't you wait?"
        cost += Wrong;
    // Agreement between noun and verb, where S means plural on a noun but third person singular on
    // a verb. "The doors opens" raises the step from noun to verb from 1.5 to 3. An S verb at the
    // start of a sentence lacks its subject and is charged as well.
    if (next.tag == Tag::Verb && next.form == EnglishForm::S) {
        if ((previous.tag == Tag::Noun && previous.form == EnglishForm::S) ||
            previous.tag == Tag::Punctuation)
            cost += Odd;
    } else if (next.tag == Tag::Verb && next.form == EnglishForm::Base) {
        // The reverse case: a base form after a singular noun, as in "the door open". A base form
        // after punctuation is not charged, which keeps commands such as "Open the door" at 1.7.
        if (previous.tag == Tag::Noun && previous.form != EnglishForm::S)
            cost += Odd;
    } else if (next.tag == Tag::Verb && previous.tag == Tag::Punctuation) {
        cost += Odd; // a sentence that begins with a past form
    }
    return cost;
}

// Needs the exact spelling of the table, with blanks between the words of a phrase: "because of"
// is found, "because_of" is not. An unknown word gives a shared empty list rather than an error,
// and either result may be kept by reference.
const std::vector<ClosedClass>& closedClasses(const std::string& word)
{
    static const std::vector<ClosedClass> none;
    const auto found = closedTable().find(word);
    return found == closedTable().end() ? none : found->second;
}

// Tells whether a word opens some phrase of several words, so that a longer lookup can succeed.
// "long" does, through "long after", though it has no entry of its own. It says nothing about
// whether the words that follow complete the phrase.
bool beginsClosedClass(const std::string& word)
{
    static const std::unordered_set<std::string> beginnings = [] {
        std::unordered_set<std::string> found;
        // Entries of a single word have no blank and are passed over, as are hyphenated ones such
        // as "that-joining". Phrases that share a first word, like "in front of" and "in case",
        // leave just one "in" in the set.
        for (const auto& [words, classes] : closedTable())
            if (const std::size_t blank = words.find(' '); blank != words.npos)
                found.insert(words.substr(0, blank));
        return found;
    }();
    return beginnings.contains(word);
}

// Looks only at the short list above, so false does not mean that the word is closed; an unknown
// word gives false too.
bool isAlsoOpen(const std::string& word)
{
    return alsoOpen.contains(word);
}

} // namespace translation
