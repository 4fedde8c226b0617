/*
 * Answers whether an English word or word group belongs to one of many word lists, each of which
 * stands for a way the word behaves when it is put into Japanese. The lists are kept as plain
 * text, one row per list, and the first question turns them into a map from each word to a set of
 * bits, one bit per list. Later questions read that map and no longer touch the text. A group of
 * words that has no entry may still be judged by its last word, but only for part of the lists.
 */
#include "outside/translation_server/ej_word_lists.h"

#include <bitset>
#include <sstream>
#include <unordered_map>

namespace translation::ej {

namespace {

using Lists = std::bitset<std::size_t(Words::Count)>;

// "_" stands for the blank in a word group.
constexpr std::pair<Words, const char*> lists[] = {
    // Being somewhere, not acting there: に, not で.
    {Words::BeingSomewhere,
     "load be live stay exist remain stand sit lie appear save store put place write enter arrive insert "
     "include "
     "park display locate set install add register attach fall occur depend keep leave hang drop list show "
     "print "
     "fit "
     "put_back put_back_on reach hide crouch kneel"},
    {Words::ShowingOneself, "come come_in come_out come_down go go_out leave arrive stand sit lie walk run "
                            "run_out dance sleep appear "
                            "turn_up show_up wait travel pose play work get_married marry be"},
    {Words::Reaching, "arrive finish reach get_to get_home come_home come_back get_back return grow_up "
                      "get_there get_here hear see meet come wake "
                      "wake_up get_up notice find land start begin stop ring boil melt appear learn"},
    {Words::DoneWithSomebody,
     "collide clash pair sync do_business talk speak meet live work agree compare replace connect go"},
    // A state that lasts: 知っている, not 知る.
    {Words::Lasting, "remember have know live own employ wear resemble look_forward look_forward_to"},
    // "is connected": what was done and lasts, 接続されている.
    {Words::LastingResult,
     "plug_in fasten connect install lock attach include locate set damage register insert break close "
     "equip fix mount enclose print store write hide cover fill decorate surround block tie park forbid "
     "prohibit allow permit untie unbutton unzip unlock reserve paint"},
    // "Are you going there tomorrow?" is a plan.
    {Words::Planned, "get_married marry go come leave arrive visit meet move open close launch start begin "
                     "introduce hold host "
                     "join take_over replace attend retire travel fly come_to_see go_to_see "
                     "have take get see play stay buy pick_up throw do give"},
    // "has worked here since 2009": he still does.
    {Words::Enduring, "work live lead run manage operate supply serve use produce make sell teach study own "
                      "belong provide support wait stay represent offer rent rely cooperate employ deal play "
                      "collect train coach "
                      "grow breed keep publish organize organise"},
    {Words::Saying, "say swear think believe know feel hope suggest understand consider assume doubt figure"},
    // What follows "that" is what somebody says: と, not こと.
    {Words::Quoting,
     "say swear think believe tell know feel hope reply expect suggest report state understand consider "
     "hear assume announce explain claim argue add conclude note hold warn promise insist mention remark "
     "confess predict declare guess boast joke shout estimate complain "
     "whisper scream cry"},
    // "decide to go": 行くことを決める
    {Words::ActionAsObject,
     "like decide plan agree learn promise refuse hope wish continue forget remember "
     "begin start expect intend "
     "allow enable help ask permit cause choose prefer attempt fail hesitate "
     "undertake offer propose seek manage tend decline aim endeavor endeavour strive pledge commit demand"},
    {Words::Ordering,
     "order tell ask request advise urge warn instruct remind require encourage invite signal "
     "shout_at yell_at scream_at beg"},
    {Words::ChangingByAmount, "rise fall increase decrease grow drop decline climb gain lose delay postpone "
                              "go_up go_down come_down shrink move_forward bring_forward push_back extend "
                              "shorten exceed differ reduce raise lower cut change move rotate turn "
                              "tilt jump leap surge soar plunge slump tumble slip slide dip advance rebound "
                              "plummet"},
    {Words::TakingTimeAsObject,
     "serve allow spend save take have set change enter need require receive get earn "
     "lose waste forget remember enjoy carry_over deal_with plan describe miss prefer book reserve "
     "pick change move count add deduct "
     "hate love choose endure dread survive span mark celebrate hate"},
    {Words::HavingReasons,
     "tell_off arrest fine blame punish criticize praise apologize thank scold forgive fire jail ban suspend "
     "laugh_at shout_at yell_at yell shout get_into_trouble tease sentence convict award honor expel "
     "disqualify"},
    {Words::Perceiving, "see hear watch notice feel"},
    // "the documents necessary for the visit"
    {Words::BehindNoun,
     "concerned necessary available suitable responsible required valid similar equal due relevant "
     "attributable specific intended capable typical appropriate subject full free independent"},
    // "click the link on the page": the link is there, not the click.
    {Words::Counter, "desk counter reception checkout gate entrance border cashier checkpoint"},
    {Words::Pointing,
     "click tap press select choose check see read view show list find look_at highlight align vacuum change "
     "replace lubricate unscrew oil turn_on turn_off switch_on switch_off empty "
     "drag loosen tighten double-click right-click examine study review own follow"},
    {Words::TakingIng,
     "start begin stop avoid finish keep consider recommend enjoy suggest continue mind resume "
     "quit risk practice postpone delay require involve include prevent permit allow try"},
    // What is asked, known or told may be a question: "find out which program is slow".
    // "was appointed head": what somebody becomes has に.
    {Words::Naming, "appoint elect name nominate promote"},
    // "on delivery": when it happens.
    {Words::Event,
     "delivery arrival receipt request completion expiry expiration termination signature departure "
     "shipment installation purchase renewal conclusion approval signing death resignation cancellation "
     "withdrawal acceptance payment presentation"},
    // "surprised to hear it": what was heard comes first.
    {Words::Emotion, "surprised sorry happy glad pleased sad disappointed shocked relieved delighted amazed "
                     "excited proud upset concerned lucky"},
    {Words::Asking,
     "ask know tell show find_out decide check see determine choose explain learn understand "
     "remember wonder describe specify enter indicate let_know verify confirm select define say "
     "discuss forget guess consider inform control realize teach"},
    // "can damage your hearing": it may happen, nobody is able to.
    // ", causing damage": what follows, not how it is done
    {Words::Resulting, "cause make allow result leave enable lead force reduce mean prevent"},
    // "notify the seller": 売主に
    {Words::Telling, "tell notify inform remind warn advise ask answer email write reply pay"},
    {Words::Harming,
     "damage harm injure hurt burn cause affect block ruin destroy break result lead lead_to explode "
     "ignite splash spill explode burst fade fail overheat leak crack fall catch spoil scratch melt shock "
     "kill crash reduce "
     "interfere prevent impair increase swallow inhale steal lose occur happen vary change differ get_stuck "
     "get_hot"},
    // "was given a key": what is given stays the object.
    {Words::Giving,
     "give send pay pay_for offer grant show teach award tell assign lend hand issue charge allow promise "
     "allocate deny refuse ask sell bring fine feed serve owe lend"},
    // "may not be sold": it is forbidden.
    {Words::Forbidden,
     "sell copy transfer assign use reproduce disclose modify amend distribute sublet pledge "
     "resell export treat dispose remove alter cancel terminate publish print share lend rent reveal "
     "withdraw open "
     "enter smoke park bring carry take exceed employ dismiss"},
    // "may be taken without flash": one is allowed to.
    {Words::Permitted,
     "take use bring park borrow buy purchase obtain order reserve eat reuse download enter return exchange "
     "add serve carry wear freeze reheat pick_up book rent hire wash view leave keep substitute visit play "
     "ride pay drink take_out swim carry_over transfer redeem postpone combine refill "
     "renew"},
    // "An error occurred": news, no topic.
    {Words::Appearing, "occur appear happen break_out explode erupt come_off arise display show open start "
                       "sound pop_up come_up emit enclose "
                       "attach light_up flash create need require"},
    // "close the lid gently": ふたをそっと閉じる
    {Words::Manner,
     "gently carefully slowly firmly securely tightly lightly thoroughly fully completely evenly properly "
     "correctly quickly briefly partially slightly loosely vigorously smoothly directly well clockwise "
     "counterclockwise anticlockwise forward backward forwards backwards upward downward upwards downwards "
     "halfway up down back sideways horizontally vertically upright counter-clockwise wide_open again "
     "separately regularly immediately at_once straight diagonally automatically manually in_half together "
     "apart flat outward inward out in out_completely all_the_way all_the_way_in individually repeatedly "
     "harder tighter faster more_slowly by_hand"},
    // What Japanese says somebody has as something that there is: 問題がある.
    {Words::ThereIs,
     "problem question time effect interest reason experience trouble value error doubt chance "
     "influence advantage impact difficulty opportunity meeting comment possibility objection reception "
     "signal branch office factory plant warehouse discount complaint inquiry enquiry appointment space room "
     "storage insufficient_funds shortage deficit "
     "surplus obligation reservation booking test exam examination class lesson game match date interview "
     "party "
     "concert rehearsal"},
    {Words::Required, "requirement need demand standard condition criterion criteria deadline target goal "
                      "expectation specification regulation cost obligation objective challenge"},
    {Words::Meeting,
     "meeting conference exhibition event ceremony election seminar party auction course workshop "
     "funeral wedding fair concert festival competition training interview which it session lecture"},
    // Of a contract
    {Words::Party,
     "party parties buyer seller licensee licensor supplier contractor lessee lessor tenant "
     "landlord renter purchaser employee employer borrower lender vendor distributor recipient "
     "company client customer author "
     "publisher organizer carrier owner agent consultant developer provider manufacturer "
     "guarantor insurer partner "
     "shareholder department staff team division board committee bank insured executive court franchisor "
     "franchisee operator participant applicant bidder issuer holder authority government sponsor host "
     "subcontractor trustee directors trainee intern guest passenger visitor member student resident user "
     "subscriber"},
    {Words::Person,
     "fireman fisherman salesman grandpa grandma dad mom mum daddy mommy mummy uncle aunt cousin "
     "person you-people whom-asked man woman lady gentleman guy child boy girl user customer student teacher "
     "people "
     "friend doctor "
     "employee member engineer translator climber i you he she we they me him her us them someone anyone "
     "somebody anybody everybody "
     "everyone nobody "
     "no_one who "
     "mother father electrician technician dealer plumber mechanic specialist professional expert pharmacist "
     "neighbor neighbour colleague director assistant arbitrator officer applicant candidate auditor lawyer "
     "trustee "
     "representative sales_representative resident tenant visitor guest participant inspector supervisor "
     "waiter nurse policeman farmer singer player driver conductor clerk cashier guard receptionist steward "
     "pilot patient owner manager boss staff crew customer_service son daughter brother sister husband wife "
     "cousin "
     "niece nephew baby coworker toddler sibling grandson granddaughter fiance stepfather stepmother "
     "foreigner "
     "mother-in-law father-in-law brother-in-law sister-in-law woodcutter witch wizard fairy dwarf knight "
     "shepherd hunter miller tailor merchant "
     "monk "
     "servant robber pirate stranger widow orphan fisherman"},
    // What lives, but is nobody: いる, 飼う
    {Words::Animal,
     "animal pet hare pup cub dog puppy cat kitten bird fish horse pony cow calf bull pig piglet sheep lamb "
     "goat duck "
     "duckling goose chicken hen rooster rabbit hamster mouse rat fox wolf bear lion tiger elephant monkey "
     "giraffe zebra deer squirrel hedgehog frog toad snake lizard turtle tortoise crocodile dinosaur dragon "
     "whale dolphin shark seal penguin owl eagle crow parrot swan turkey bee wasp ant spider butterfly fly "
     "mosquito worm snail beetle insect bug donkey camel kangaroo panda goldfish crab octopus bat beaver "
     "canary pigeon sparrow swallow caterpillar guinea_pig monster ghost creature"},
    {Words::Time,
     "day week weekend month year morning afternoon evening night monday tuesday wednesday thursday friday "
     "saturday sunday january february march april may june july august september october november "
     "december hour minute time summer winter spring autumn century today tomorrow yesterday "
     "tonight o'clock second seconds noon midnight quarter christmas easter"},
    {Words::Instrument, "piano guitar violin organ cello"},
    {Words::Recording, "music video song file recording movie sound cd dvd role part tape"},
    {Words::Building,
     "house home office room apartment flat station company school country town hotel building laboratory "
     "hall kitchen bathroom bedroom church theater restaurant"},
    // "the fair in Frankfurt"
    {Words::Place,
     "flat apartment house curve tunnel area zone garage fair branch plant factory store shop warehouse "
     "market conference court "
     "port museum hotel office "
     "university airport station school hospital exhibition meeting customer partner headquarters site farm "
     "premises ship"},
    // "the color in the catalog": what is there, not where something is done
    {Words::Document,
     "catalog list contract agreement table manual letter email e-mail document report invoice "
     "quotation brochure agenda statement drawing specification article chapter section clause "
     "proposal draft bill receipt"},
    {Words::Transport,
     "train bus car taxi plane ship fax phone telephone email e-mail mail bicycle subway "
     "stairs elevator lift escalator ladder "
     "card credit_card text_message sms voice boat air hand transfer check cheque cash courier post"},
    // "a way to save"
    {Words::WithPurpose,
     "qualification plan potential talent willingness desire readiness intention way method ability option "
     "time need "
     "opportunity place "
     "reason person "
     "permission right chance duty obligation "
     "power authority request decision attempt freedom tendency promise effort license offer "
     "try wish agreement refusal pledge instruction desire urge "
     "proposal suggestion invitation ambition resolution determination "
     "campaign talks bid fight battle struggle move drive appeal petition reluctance inability incentive "
     "excuse courage strength patience energy motivation temptation scheme project program programme "
     "law bill order call deal treaty capacity eagerness efforts race mission quest"},
    // "the conclusion that it works": という
    {Words::Content,
     "conclusion fact idea belief risk possibility hope assumption condition impression news "
     "opinion notice confirmation guarantee view rumor claim statement evidence proof message "
     "danger chance understanding feeling decision suggestion warning"},
    {Words::Aim,
     "trick thing point key secret resolution advice challenge hope wish dream intention solution job "
     "purpose aim goal objective plan idea task job way step option solution intention function "
     "role duty target method alternative policy mission practice intent priority strategy"},
    // "in red", "in English": how something is shown
    {Words::Shape,
     "celsius fahrenheit bold italics red green blue yellow white black color format unit percent "
     "english japanese german french spanish chinese language order size mode detail style capital "
     "letter font kilogram pound gram ounce inch centimeter meter foot liter minute second "
     "hour day percent dollar euro yen mile kilometer"},
    // "invoice 2045", "room 2014": numbers that look like years
    {Words::Numbered,
     "invoice order room model flight item part lot batch case ticket reservation booking contract "
     "account patent version series line port extension bus train gate code serial_number route"},
    // "a village by the sea", "sat by the window": のそば
    {Words::Spot,
     "sea river lake ocean shore stream brook creek pond window door gate entrance fire "
     "fireplace pool roadside seaside canal harbour harbor pier fountain bridge tree wall fence "
     "sofa bin fridge kettle swings counter phone telephone lift reception stove bed "
     "bank school station church hotel bus_stop pub supermarket shop cafe kiosk shed garage till "
     "stairs exit main_entrance front_door"},
    {Words::Anybody, "everyone everybody anyone anybody someone something anything everything those all"},
};

} // namespace

// The comparison is exact: the word has to come in lower case, in the form that is listed, with
// blanks between the words of a group. "put back" is found in BeingSomewhere, "put_back" and "Put
// back" are not. Nothing is inflected here, which is why "criterion" and "criteria", or "party"
// and "parties", both stand in their rows. An unknown single word and an empty string give false.
// One word may be in many lists, so a yes for one list says nothing about the others.
bool isAmong(Words list, const std::string& word)
{
    // Built once, when the first call gets here, and kept until the program ends. The language
    // makes sure that threads calling at the same time wait for the one that builds it, and since
    // the map is const afterwards, they can read it without a lock. The call that isAmong makes to
    // itself further down comes after this initialisation is complete. It must not move into the
    // lambda, because entering the initialisation of a static again from within itself is
    // undefined.
    static const auto table = [] {
        std::unordered_map<std::string, Lists> all;
        // The order of the rows has no influence on the result, as each row only adds bits. Two
        // rows for the same list would simply be joined, and a list without a row would answer
        // false for every word. A new list therefore needs both an enumerator with a value below
        // Words::Count, which gives the number of bits, and a row of its own.
        for (const auto& [which, words] : lists) {
            // The compiler joins the neighbouring literals of a row into one string before this
            // stream sees it. That is why each piece but the last has to end in a blank: "insert "
            // followed by "include " gives two words, while "insert" followed by "include " would
            // give the single word "insertinclude", and both would silently be missing from the
            // list. How a row is broken into lines makes no difference otherwise, since extra
            // blanks are skipped.
            std::istringstream each(words);
            // Extraction stops at white space and fails at the end of the row, which ends the
            // loop. A successful extraction holds at least one character, so the empty string
            // never becomes a key, and the lookup below can rely on that.
            for (std::string one; each >> one;) {
                // This has to come after the splitting. In the text the underscore holds a group
                // together, so "look_forward_to" arrives here as one piece and becomes the key
                // "look forward to". Replaced any earlier, it would fall apart into three separate
                // words. Hyphens stay as they are: "mother-in-law" is a key with its hyphens, and
                // "counterclockwise" and "counter-clockwise" are two different keys.
                std::ranges::replace(one, '_', ' ');
                // The first time a word turns up, the map creates its entry with all bits off, and
                // later rows add to the same entry. "work" thus collects the bits of
                // ShowingOneself, DoneWithSomebody and Enduring. A word repeated within a row,
                // like "hate" in TakingTimeAsObject, sets the same bit twice and changes nothing.
                // Verbs and nouns share an entry as well: "fire" is in HavingReasons for
                // dismissing somebody and in Spot for the place by the flames, so the caller has
                // to ask for the list that fits the role the word plays in the sentence.
                all[one].set(std::size_t(which));
            }
        }
        // Handed over without copying the entries one by one. From here on the map is const, so
        // lookups have to go through find: the [] used while building would insert words that are
        // merely asked about, and does not compile on a const map.
        return all;
    }();
    // The whole group is looked up before any part of it, so that a listed group can differ from
    // its last word.
    const auto found = table.find(word);
    // An entry is final, even when its answer is no. "text message" is listed under Transport, so
    // asking for Content gives false, although "message" alone is in Content. Listing a group is
    // therefore also the way to keep it from being judged by its last word, but the group then
    // needs to stand in every list it should belong to, as nothing is taken over from the last
    // word any more.
    if (found != table.end())
        return found->second.test(std::size_t(list));
    // An "exclusive right" is a right.
    const std::size_t blank = word.rfind(' ');
    // The last word decides only for lists whose enumerator is not below ThereIs. It is the order
    // of the enumerators that counts, not that of the rows, so moving one across ThereIs changes
    // the answers for its list. In a noun group the last word carries the meaning, but in a verb
    // group like "give up" it is just "up". For "exclusive right" the last blank is at 9, and the
    // second call gets "right", which is in WithPurpose. That call has no blank left, so it cannot
    // go deeper. A trailing blank leaves an empty string, which gives false.
    return list >= Words::ThereIs && blank != std::string::npos && isAmong(list, word.substr(blank + 1));
}

} // namespace translation::ej
