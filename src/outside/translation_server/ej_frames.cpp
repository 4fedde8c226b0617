/*
 * Looks up which Japanese particle or verb an English pair needs: a verb with its preposition, a
 * noun with its preposition, or a verb with its object noun. Three constant lists group words that
 * behave alike. On its first call each lookup function spreads its list into a hash table with one
 * entry per word, and it keeps that table unchanged until the program ends. A pair without an
 * entry gives null or an empty view, which tells the caller to use the general rule. The functions
 * share no state but the way keys are built, which has to be the same when a table is filled and
 * when it is searched.
 */
#include "outside/translation_server/ej_frames.h"

#include <algorithm>
#include <sstream>
#include <unordered_map>

namespace translation::ej {

namespace {

// One row serves a whole group of verbs with the same preposition. In "provide the customer with
// parts" the row for "provide" and "with" gives を to the parts and に to the customer. In "replace
// the filter with a new one" the new one gets に, and the empty second text leaves the filter its
// usual を.
struct FrameRow
{
    // The first text is a list parted by blanks, the second is one preposition and is not split.
    // Phrasal verbs need "_" within them, since "hand in" with a blank would become the two verbs
    // "hand" and "in".
    const char *verbs, *preposition;
    VerbFrame frame;
};
// "_" stands for the blank in a word group.
constexpr FrameRow verbFrames[] = {
    {"notify inform advise remind warn assure convince", "of", {u"を", u"に"}},
    {"notify inform advise remind warn ask", "about", {u"について", u"に"}},
    {"provide supply furnish present equip issue", "with", {u"を", u"に"}},
    {"check inspect examine search test", "for", {u"がないか", u""}},
    {"compensate reimburse pay", "for", {u"を", u"に"}},
    {"replace exchange", "with", {u"に", u""}},
    {"depend rely focus concentrate agree act climb", "on", {u"に", u""}},
    {"depend rely", "upon", {u"に", u""}},
    {"bind", "by", {u"に", u""}},
    {"report comment lecture consult advise", "on", {u"について", u""}},
    {"estimate value", "at", {u"と", u""}},
    {"lodge file register", "with", {u"に", u""}},
    {"prohibit ban refrain abstain", "from", {u"を", u""}},
    {"qualify", "for", {u"の", u""}},
    {"exchange", "for", {u"と", u""}},
    {"insist decide work", "on", {u"を", u""}},
    {"click tap press press_down push_down", "on", {u"を", u""}},
    {"divide share distribute split", "among", {u"に", u""}},
    {"bring submit return hand_in send deliver ship mail", "with", {u"と一緒に", u""}},
    {"comply agree interfere cope come_into_contact", "with", {u"に", u""}},
    {"deal finish continue proceed", "with", {u"を", u""}},
    {"compare mix combine share cooperate merge communicate connect contact collaborate negotiate",
     "with",
     {u"と", u""}},
    {"tighten torque", "to", {u"で", u""}},
    {"compare", "to", {u"と", u""}},
    {"differ", "from", {u"と", u""}},
    {"suffer", "from", {u"に", u""}},
    {"beware", "of", {u"に", u""}},
    {"watch_out look_out", "for", {u"に", u""}},
    {"peel take lift wipe pull cut shake brush scrape clean knock fall slide slip come wash rinse",
     "off",
     {u"から", u""}},
    {"consist", "of", {u"から", u""}},
    {"dispose", "of", {u"を", u""}},
    {"thank", "for", {u"に対して", u"に"}},
    {"choose select", "between", {u"から", u""}},
    {"ask", "for", {u"を", u"に"}},
    {"scan wait look apologize account vote hope", "for", {u"を", u""}},
    {"apply register", "for", {u"に", u""}},
    {"give_back hand_back take_back bring_back sell_back send_back bring introduce explain sell",
     "to",
     {u"に", u""}},
    {"find_out hear learn", "from", {u"から", u""}},
    {"dissuade", "from", {u"を", u"に"}},
    {"deduct subtract", "from", {u"から", u""}},
    {"put_back place_back hang_back", "on", {u"に", u""}},
    {"put_back place_back", "in", {u"に", u""}},
    {"apply disclose return send deliver transfer submit give pay forward hand attach connect add move copy "
     "lend "
     "export "
     "move expose assign",
     "to",
     {u"に", u""}},
    {"participate succeed invest engage result specialize", "in", {u"に", u""}},
    {"arrive", "at", {u"に", u""}},
    {"look", "at", {u"を", u""}},
    {"look", "into", {u"を", u""}},
    {"know hear worry care dream", "about", {u"を", u""}},
    {"fight argue quarrel", "over", {u"をめぐって", u""}},
    {"marry", "to", {u"と", u""}},
    {"protect guard", "against", {u"から", u""}},
    {"insure", "against", {u"に備えて", u""}},
    {"check verify", "against", {u"と照合して", u""}},
    {"leave", "with", {u"に", u""}},
    {"vote", "against", {u"に反対して", u""}},
    {"protest demonstrate campaign", "against", {u"に対して", u""}},
    {"point aim", "at", {u"に", u""}},
    {"immerse soak submerge dip place put insert store keep enter type", "in", {u"に", u""}},
    {"press hold lean push rest", "against", {u"に", u""}},
    {"put place hang mount stick drop spread pour lay spray", "on", {u"に", u""}},
    {"sprinkle scatter drizzle pour spread grate squeeze drape", "over", {u"に", u""}},
    {"cut divide slice chop tear break fold roll shape form split separate", "into", {u"に", u""}},
    {"serve", "with", {u"を添えて", u""}},
    {"top sprinkle spray", "with", {u"を", u"に"}},
    {"change_trains change_buses", "for", {u"に行くには", u""}},
    {"adjust adapt", "to", {u"に合わせて", u""}},
    {"insert pass pull push thread feed route", "through", {u"に", u""}},
    {"align line_up match", "with", {u"に", u""}},
    {"type insert put pour plug enter load place screw feed push slide fit drop copy", "into", {u"に", u""}},
    {"sort filter group", "by", {u"で", u""}},
    {"run_low run_short", "on", {u"が", u""}},
    {"bill", "for", {u"の代金を", u"に"}},
    {"think", "of", {u"について", u""}},
    {"spend waste", "on", {u"に", u""}},
    {"prefer", "to", {u"より", u""}},
    {"name", "after", {u"にちなんで", u""}},
    {"spill", "on", {u"に", u""}},
    {"keep_in_touch stay_in_touch get_in_touch lose_touch", "with", {u"と", u""}},
    {"knock", "at", {u"を", u""}},
    {"knock", "on", {u"を", u""}},
    {"bark shout yell smile wave laugh stare glance throw", "at", {u"に", u""}},
    {"pour_water", "on", {u"に", u""}},
    {"pour_water", "over", {u"に", u""}},
    {"join", "for", {u"に", u""}},
    {"vote", "on", {u"について", u""}},
    {"accuse convict suspect", "of", {u"で", u""}},
    {"get_angry get_mad", "at", {u"に", u""}},
    {"charge", "on", {u"に対して", u""}},
    {"talk speak", "about", {u"について", u""}},
    {"speak talk", "to", {u"と", u""}},
};

// The particle links what follows the preposition to the noun, so it depends on both words:
// "interest" takes への with "in" but に対する with "on". It must not be empty, because nounParticle
// returns an empty text when it finds no row.
struct NounRow
{
    const char *nouns, *preposition;
    std::u16string_view particle;
};
// Where a word list goes on in a further literal, the literal before it has to end in a blank. The
// compiler joins the two directly, so without it the last word of one and the first word of the
// next would become a single word that nothing matches.
constexpr NounRow nounParticles[] = {
    {"insurance", "for", u"のための"},
    {"love fear hatred dislike distrust contempt", "of", u"への"},
    {"opinion impression knowledge", "of", u"についての"},
    {"order request demand need reason application price fee charge deadline reservation invoice basis plan "
     "requirement responsibility date instruction setting search name time password candidate market cost "
     "budget proposal offer procedure condition criterion payment bill agenda schedule plan figure forecast "
     "menu check cheque order_form address deadline earnings result profit",
     "for", u"の"},
    {"support compensation permission apology discount", "for", u"に対する"},
    {"link access visit trip invitation contribution damage connection journey return transition", "to",
     u"への"},
    {"change amendment adjustment addition modification update improvement", "to", u"への"},
    {"repair maintenance renovation", "to", u"の"},
    {"right claim answer reply response solution objection resistance title", "to", u"に対する"},
    {"way", "to", u"への"},
    {"alternative exception guide introduction attachment annex appendix entrance key", "to", u"の"},
    {"sign path road route stairs door gate trail footpath bridge", "to", u"への"},
    {"change increase decrease difference reduction improvement rise drop fall decline growth delay error "
     "defect "
     "experience crack hole share stake demand sales background",
     "in", u"の"},
    {"interest investment confidence trust participation", "in", u"への"},
    {"refund", "on", u"の"},
    {"course lesson degree diploma taste", "in", u"の"},
    {"talent ear passion excuse reason", "for", u"の"},
    {"tax limit restriction discount effect influence impact claim duty ban attack", "on", u"に対する"},
    {"information report book article data research advice decision law note detail lecture lesson essay "
     "thesis "
     "speech talk seminar documentary",
     "on", u"に関する"},
    {"information question news complaint detail concern doubt", "about", u"に関する"},
    {"information question", "regarding", u"に関する"},
    {"problem experience trouble difficulty fault delay error mistake issue mix-up help", "with", u"の"},
    {"appointment contract agreement contact connection cooperation relationship partnership interview trade",
     "with", u"との"},
    {"revenue profit proceeds data earnings request feedback", "from", u"からの"},
    {"noise sound wind", "from", u"からの"},
    {"cure remedy queue line", "for", u"の"},
    {"deduction fine punishment reward substitute replacement", "for", u"に対する"},
    {"seat place", "on", u"の"},
    {"voucher coupon", "for", u"のための"},
    {"implication consequence significance", "for", u"への"},
    {"devotion dedication loyalty", "to", u"への"},
    {"temperature", "for", u"の"},
    {"strike protest demonstration campaign", "against", u"に対する"},
    {"concern dispute argument debate", "over", u"に関する"},
    {"visitor", "to", u"への"},
    {"shortcut danger", "to", u"への"},
    {"respect love", "for", u"への"},
    {"investigation research inquiry", "into", u"に関する"},
    {"website web_site poem lie", "about", u"に関する"},
    {"letter message income reply order call email protection approval permission answer confirmation "
     "feedback "
     "request inquiry complaint delivery invoice offer support visitor",
     "from", u"からの"},
    {"photo picture snapshot souvenir memory", "from", u"の"},
    {"protection insurance claim complaint defense action measure", "against", u"に対する"},
    {"distance gap", "between", u"の間の"},
    {"difference fight war argument quarrel", "between", u"の"},
    {"distance", "to", u"までの"},
    {"relationship relation connection agreement contract comparison choice "
     "understanding",
     "between", u"の"},
    {"use", "by", u"による"},
    {"view", "over", u"の"},
    {"room apartment", "with", u"のある"},
    {"direction directions", "to", u"までの"},
    {"bus train flight ticket ferry shuttle tram taxi", "to", u"行きの"},
    {"ticket", "for", u"の"},
    {"bus train flight ferry shuttle tram bus_stop", "for", u"行きの"},
    {"instruction instructions label number date price name address text picture photo symbol mark arrow "
     "code "
     "warning space memory storage",
     "on", u"の"},
    {"word expression term phrase symbol", "for", u"を表す"},
    {"passenger", "for", u"の"},
    {"sign", "for", u"への"},
    {"key code lid recipe menu charger remote receipt color colour size shape location venue", "for", u"の"},
    {"cable adapter battery part screw bolt filter cartridge holder case cover kit tool hole bracket seal "
     "gasket hose blade bulb bin container tray accessory spare software driver space",
     "for", u"用の"},
    {"course workshop training class program programme exercise seminar textbook", "for", u"向けの"},
    {"interest_rate rate mortgage", "on", u"の"},
    {"delivery shipment transfer admission entry", "to", u"への"},
    {"book story film movie report talk lecture program documentary song leaflet brochure joke discussion "
     "conversation text",
     "about", u"に関する"},
    {"loss profit sales revenue turnover salary bonus rent", "for", u"の"},
    {"gift present", "for", u"への"},
    {"service staff food stay job position", "at", u"の"},
    {"item point number compartment slot port connector label arrow", "on", u"の"},
    {"control authority power", "over", u"に対する"},
    {"right obligation liability duty notice payment claim remedy power responsibility commitment license "
     "benefit service dispute",
     "under", u"に基づく"},
    {"liability responsibility penalty compensation", "for", u"に対する"},
    {"conflict discrepancy inconsistency dispute link correlation communication negotiation", "between",
     u"の"},
    {"copyright patent right title", "in", u"の"},
    {"notice payment obligation commitment service", "to", u"への"},
    {"expert specialist graduate", "in", u"の"},
    {"risk threat", "to", u"への"},
    {"representative delegate expert", "from", u"の"},
    {"consultation discussion negotiation meeting talks cooperation call phone_call video_call conversation",
     "with", u"との"},
    {"cooperation competition", "between", u"の間の"},
    {"increase decrease rise growth gain improvement decline drop", "over", u"からの"},
    {"interest fee", "on", u"に対する"},
    {"dependence reliance", "on", u"への"},
    {"refund", "for", u"に対する"},
    {"successor heir", "to", u"の"},
    {"translation conversion", "into", u"への"},
};

// Here the English verb takes the place that the preposition has in the other rows, and the result
// is a Japanese verb with its grammar instead of a particle.
struct LightRow
{
    // Only the nouns are split into words. The verb is taken whole, which is why "enter into" is
    // written with a plain blank and not with "_".
    const char *nouns, *verb;
    LightVerb japanese;
};
// The grammar code belongs to the verb beside it, 出す with "v5s" and 取る with "v5r", so the two have
// to be changed together. The nouns must be single words: "_" is not replaced for this list, and
// the lookup compares only the last word of a noun.
constexpr LightRow lightVerbs[] = {
    {"complaint", "make", {u"申し立てる", "v1"}},
    {"loss profit offer", "make", {u"出す", "v5s"}},
    {"mistake error", "make", {u"犯す", "v5s"}},
    {"payment investment adjustment arrangement alteration modification correction improvement purchase "
     "delivery announcement deposit presentation speech claim cut",
     "make",
     {u"行う", "v5u"}},
    {"reservation booking appointment copy", "make", {u"取る", "v5r"}},
    {"call", "make", {u"かける", "v1"}},
    {"call", "give", {u"かける", "v1"}},
    {"message letter email e-mail parcel package invoice", "get", {u"受け取る", "v5r"}},
    {"company firm", "leave", {u"退職する", "vs"}},
    {"inventory", "take", {u"行う", "v5u"}},
    {"tour", "give", {u"行う", "v5u"}},
    {"strike", "call", {u"宣言する", "vs"}},
    {"party barbecue picnic celebration banquet reception", "hold", {u"開く", "v5k"}},
    {"effort progress contribution request", "make", {u"する", "vs-i"}},
    {"decision", "make", {u"下す", "v5s"}},
    {"impression", "make", {u"与える", "v1"}},
    {"measure step action", "take", {u"講じる", "v1"}},
    {"responsibility", "take", {u"負う", "v5u"}},
    {"responsibility liability", "accept", {u"負う", "v5u"}},
    {"responsibility liability", "assume", {u"負う", "v5u"}},
    {"exam test", "take", {u"受ける", "v1"}},
    {"presentation speech talk lecture", "give", {u"行う", "v5u"}},
    {"refund", "give", {u"行う", "v5u"}},
    {"lunch dinner breakfast", "have", {u"取る", "v5r"}},
    {"attention", "pay", {u"払う", "v5u"}},
    {"order", "place", {u"出す", "v5s"}},
    {"question", "raise", {u"提起する", "vs"}},
    {"contract agreement", "enter into", {u"締結する", "vs"}},
};

// Adding entries to an unordered_map does not move the values it holds, and after filling the
// tables are constant. So the lookups can hand out pointers into them.
template <typename Value> using Table = std::unordered_map<std::string, Value>;

// The bar occurs in none of the lists, so two different pairs can't get the same key. A blank
// would be a poor divider, as words such as "hand in" contain one themselves.
std::string keyOf(const std::string& word, const std::string& preposition)
{
    return word + "|" + preposition;
}

// The two member pointers say which column holds the words and which the result, so that verb and
// noun rows can share this loop. The preposition is read by its name, so a row type without such a
// field can't be used; LightRow has a loop of its own.
template <typename Value, typename Rows, typename Words, typename Result>
Table<Value> tableOf(const Rows& rows, Words words, Result result)
{
    Table<Value> table;
    for (const auto& row : rows) {
        std::istringstream all(row.*words);
        // Reading with >> skips any run of blanks, so extra ones between words do no harm.
        for (std::string word; all >> word;) {
            // This has to come after the splitting: "hand_in" is one word up to here and is stored
            // as "hand in", the form that callers must ask for.
            std::ranges::replace(word, '_', ' ');
            // emplace leaves an existing entry as it is, so the first row wins when a pair occurs
            // again. "responsibility" with "for" gets の from the earlier row, though a later one
            // lists it with に対する. The order of rows therefore matters, while a word repeated
            // within one row changes nothing.
            table.emplace(keyOf(word, row.preposition), row.*result);
        }
    }
    return table;
}

} // namespace

// The verb has to match an entry exactly, in its base form and with its particle: "hand in" with
// "with" gives と一緒に, while "hand" is listed with "to" and gives に. Nothing is shortened or tried a
// second time, unlike in nounParticle.
const VerbFrame* frameOf(const std::string& verb, const std::string& preposition)
{
    // The language runs this initializer once, even when several threads make the first call
    // together. Afterwards the table is only read, so searching it needs no lock.
    static const auto table = tableOf<VerbFrame>(verbFrames, &FrameRow::verbs, &FrameRow::frame);
    const auto found = table.find(keyOf(verb, preposition));
    // The pointer leads into the static table. The caller does not own it and may keep it while
    // the program runs.
    return found == table.end() ? nullptr : &found->second;
}

// The noun may have words before it, but its last word must be in the listed form, as no plural is
// undone here: "mistake" is found, "mistakes" is not.
const LightVerb* lightVerb(const std::string& verb, const std::string& noun)
{
    static const auto table = [] {
        Table<LightVerb> all;
        for (const LightRow& row : lightVerbs) {
            std::istringstream nouns(row.nouns);
            // The key is the verb and then the noun, the reverse of their order in the row. The
            // search below builds it the same way, as in "make|mistake".
            for (std::string each; nouns >> each;)
                all.emplace(keyOf(row.verb, each), row.japanese);
        }
        return all;
    }();
    // Only the last word counts: "big mistake" is searched as "mistake". For a noun without a
    // blank rfind returns npos, and adding 1 wraps it to 0, so substr keeps the whole noun.
    const auto found = table.find(keyOf(verb, noun.substr(noun.rfind(' ') + 1)));
    return found == table.end() ? nullptr : &found->second;
}

// Tries the noun as it stands, then without a plural "s", then its last word alone, calling itself
// for the shorter forms. "entire agreements" with "between" becomes "entire agreement", then
// "agreement", and gives の. Each call gets a shorter noun, so the search comes to an end, also for
// an empty one.
std::u16string_view nounParticle(const std::string& noun, const std::string& preposition)
{
    // The views in the table point at the literals of the list, so a returned particle stays valid
    // however long the caller keeps it.
    static const auto table =
        tableOf<std::u16string_view>(nounParticles, &NounRow::nouns, &NounRow::particle);
    // The full form comes first so that listed plurals and word groups are found as they are:
    // "sales" with "in" has an entry, "sale" has none, and "bus stop" is found before "stop" is
    // tried.
    if (const auto found = table.find(keyOf(noun, preposition)); found != table.end())
        return found->second;
    // The length keeps short words such as "bus" and "gas" whole, and the test for "ss" does the
    // same for "access". "keys" has four letters and becomes "key".
    if (noun.size() > 3 && noun.ends_with('s') &&
        !noun.ends_with("ss")) // words that have a plural of their own
        return nounParticle(noun.substr(0, noun.size() - 1), preposition);
    const std::size_t blank = noun.rfind(' '); // an "entire agreement" is an agreement
    // A single word that has come this far is in no row, so the result is empty. Otherwise all
    // words before the last blank are dropped at once, and the last word goes through the same
    // steps, its plural included.
    return blank == std::string::npos ? std::u16string_view()
                                      : nounParticle(noun.substr(blank + 1), preposition);
}

} // namespace translation::ej
