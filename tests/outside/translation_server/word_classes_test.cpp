/*
 * Measures how well the analysis tells nouns, verbs, adjectives and other words apart in running
 * text, as a share of errors over all sentences together. marked() turns a line with marks into
 * plain text and a table from the end of a word to its class. The test analyses that plain text,
 * looks for words that end at the marked places and compares letterOf() of their tags with the
 * marks. Both sides meet only through these offsets, so text and marks have to be counted in the
 * same units. Words without a mark are not looked at.
 */
#include "outside/translation_server/english_analysis.h"
#include "places.h"
#include "platform/text/cp932.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <sstream>

using namespace translation;

namespace {

// Sentences that the examples in dictionary/basic/classes don't have, with the same marks.
constexpr const char* sentences = R"(
Turn/v the dial until the dots/n line/v up.
The rear/a brake/n wears/v faster than the front/a one.
Tighten the straps/n so that the load/n cannot shift/v.
We need/v to know/v by Friday whether you want/v to renew/v your lease/n.
The firm/n saw/v profits/n slide/v after a fire/n at its main/a plant/n.
If the dough feels/v dry/a, add/v a splash/n of water/n.
Police closed/v the road/n while crews/n cleared/v the spill/n.
The guard/n waved/v us through without a second/a look/n.
He plans/v to run/v the race/n for charity.
Cut/v the bread/n into thick/a slices/n and toast/v them lightly.
A new/a study/n links/v poor/a sleep/n to weight/n gain/n.
Staff/n must log/v their hours/n by noon on Fridays.
The deadline for bids/n is noon on 4 May.
Her speech drew/v loud/a cheers/n from the back/n of the hall.
Store/v seeds/n in a cool/a, dry/a place/n.
The old/a mill/n now houses/v a craft/n shop/n.
When the tank/n runs/v low/a, a red/a light/n comes/v on.
The club/n thanks/v all who gave/v time/n or money.
Fit/v the guard/n before you start/v the saw/n.
Parents may drop/v children off from eight.
The bank/n froze/v his account after a tip/n from the tax/n office/n.
Rinse/v the brush/n in warm/a water/n and let/v it air dry/v.
The play/n sold/v out in an hour.
Our room/n looked/v onto a quiet/a court/n with a fountain.
Clean/v up spills/n at once to avoid/v falls/n.
The bill/n passed/v the lower/a house/n by ten votes/n.
The device beeps/v if you leave/v the door open/a.
Load/v the van with the heavy/a boxes/n at the front/n.
She bit/v into the apple and found/v a worm/n.
The rent/n includes/v heat/n and water/n but not power/n.
Trains/n to the coast/n run/v every half hour in summer.
Let/v the soup cool/v before you blend/v it.
I left/v my coat/n at your place/n; can you bring/v it to work?
Dogs/n that bark/v all night upset/v the neighbours.
The last/a ship/n left/v port/n at dawn.
Check/v that both ends/n of the cable are firmly plugged/p in.
Workers at the port/n walked/v out over pay/n and hours/n.
The chart/n on page/n 4 shows/v how output/n grew/v.
Please park/v at the rear/n and use/v the side/n door.
Wind/n and rain/n delayed/v work/n on the roof/n.
The fund/n invests/v in firms/n that cut/v waste/n.
You will need/v a sharp/a knife, a spoon and a clean/a cloth/n.
The road/n rises/v steeply and then drops/v to a ford/n.
Water/v young/a trees weekly in dry/a spells/n.
The app crashes/v when I open/v large/a files/n.
Guests checked/v in late/r will find/v their keys/n in the safe/n.
A short/a drive/n takes/v you to the falls/n.
If the paint/n peels/v, sand/v the spot/n and paint/v it again.
He took/v a deep/a breath and jumped/v.
Prices/n start/v at $40 a night/n, and kids/n stay/v free/r.
The judge/n gave/v the firm/n a month/n to reply.
Keep/v your ticket/n, as staff/n may ask/v to see/v it.
The stove heats/v the whole/a house/n and burns/v little wood.
Stand/v clear/r of the closing doors.
The winner/n gets/v a free/a trip/n to Rome.
Orders/n over $50 ship/v free.
Two lanes will stay/v closed/p until the bridge/n is safe/a.
Press/v the foil flat/a so that it sticks/v.
They bought/v the farm/n next door and plan/v to plant/v vines.
My tooth hurts/v when I drink/v cold/a water/n.
Hand/v wash/v only.
The chair/n and the clerk sign/v the minutes/n.
Each guest/n gets/v a name/n tag/n and a map/n.
The new/a cuts/n will hit/v rural schools/n hardest.
Once the glue is dry/a, trim/v the edges/n.
The boys swim/v, fish/v and camp/v by the lake all summer.
She wanted/v to study/v law, but her father/n needed/v help/n on the farm/n.
Nobody claimed/v the prize/n, so it was drawn/p again.
Our guide/n pointed/v out nests/n in the cliff.
Tie/v back long/a hair before you use/v the drill/n.
The trial/n of the former/a coach/n starts/v on Monday.
Light/a winds/n will turn/v north overnight.
Before using the kettle for the first time, fill/v it to the MAX line/n, boil/v the water/n and pour/v it away.
Support/n for version 9 and earlier will end/v on March 31.
Wear/v safety glasses and ear protection, even/r for short/a jobs.
Thaw/v the samples/n on ice/n and vortex/v briefly/r before use.
We recommend/v that you back up your data before installing this update/n.
The orange/a light/n goes out when descaling is complete/a.
Open/v the rear cover and gently/r pull/v the jammed/a sheet out with both hands/n.
The link/n expires/v after 24 hours.
Charge/v the scooter fully/r before your first/a ride/n, which takes/v around five hours.
Hand-tighten/v the nuts/n first/r, then/r give/v them another quarter/n turn/n with a wrench/n.
Engage/v the parking brake and put/v the gear selector in P before getting out.
We removed/v the old/a export/n menu, which hardly anyone was using.
If you miss a dose, take/v it as soon as you remember/v, unless it is almost/r time/n for the next/a one.
Dispose/v of the waste/n in the container marked/p for halogenated liquids.
Enter/v the six-digit code/n shown/p in your authenticator app.
Place/v the litter box in a quiet/a spot/n, well/r away from the food bowls.
Clean/v brushes/n with soap and warm water right after use/n.
The warranty does not cover/v damage/n caused/p by misuse/n, normal wear or unauthorized repairs/n.
Fungus can grow/v inside the lens if the camera is stored/p somewhere damp.
Remove/v the old/a strings/n one at a time so that the neck/n stays/v under tension.
Try/v placing the router higher up and away from thick/a walls/n and microwave ovens.
Peel off the film/n, place/v the patch/n on clean/a, dry skin and change/v it every 12 hours.
Only/r trained personnel may open/v the guard/n, and only after the power/n has been locked out.
Set/v the bread maker to the Dough program/n and add/v the yeast last/r.
The doll's hair can be washed/p, but her body must not be put/p in water/n.
Rinse/v your mouth after each use to avoid/v a sore throat.
I am writing to complain/v about the service/n I received/v at your Leeds branch/n last Saturday.
Our records/n show/v that invoice no. 20418 for €3,760 is still/r outstanding.
Among those under thirty, nearly/r half/n said/v they were thinking of leaving within a year.
You mentioned/v that you were looking for a distributor for your ceramic/a knives in Canada.
Shareholders whose names/n appear/v on the register/n on 8 May will be entitled/p to receive/v it.
You can change/v or cancel/v your plan/n at any time in your account settings.
In my current/a job I oversee/v a staff of 35 and report/v directly/r to the general manager.
The surplus/n will have to be sold/p at a discount/n before the new/a range/n arrives/v.
She joins/v us from a leading food group/n, where she was in charge of investor relations.
If any instalment is not paid/p on time, the Lender may demand/v immediate repayment of the whole/a outstanding amount.
You may ask/v us at any time what information we hold/v about you.
The merger is expected/p to close/v in the third quarter, subject to approval/n by the competition authorities.
The Franchisee may not open/v a competing business/n within five miles during the term/n and for one year thereafter/r.
Users found/v the app easy/a to learn/v, although several/a complained/p that it drained/v their batteries.
Quick/a reminder that timesheets are due today/n.
Applications should reach/v us by 20 May, together with a CV and the names/n of two referees/n.
We note/v that the letter of credit expires/v on 3 June, whereas the vessel is not due to sail/v until the 7th.
My daughter is graduating, and I'd hate/v to miss/v it.
Engineering thinks/v the hinge can be strengthened/p without adding any weight.
What they care/v about is being able to talk/v to a real/a person when they have a problem.
The injured/a man/n, a temporary worker, had not been told/p to keep/v to the marked/a walkway.
Would you be able to recommend/v a good/a translator?
The two firms have been in talks/n since January but remain/v far/r apart/r on price/n.
Your parking permit has expired/p, and your car may be towed/p if it is not renewed/p by Monday.
Other than that, it reads/v well/r and can go out tomorrow/n.
Hey, are you still/r coming over tonight/r or has something come up?
Preheat/v the oven to 180 degrees and line/v a baking tray with parchment paper.
Dear/a Mrs. Holloway, thank you so much for the lovely/a scarf you knitted/v for Emma.
The man/n in the bunk below me snored/v all the way to the border/n.
I have a confession to make/v: I was the one who broke/v your favourite/a mug.
He was last/r seen/p near the playground on Elm Street/n on Sunday night.
The next day, drain/v them, cover/v with fresh water and simmer/v for about an hour, or until tender/a.
It's the one with the green/a door and the ridiculous number/n of gnomes.
No baking skills are required/p, just/r a friendly/a face/n and the ability to count/v change/n.
If you need/v help/n with shopping or a pushchair, ring/v Joe in flat/n 2.
The leeks don't seem/v to mind/v, and the kale is better/a for it.
She had been on the phone/n for twenty minutes, and I was getting ready to say/v something rude.
The boys haven't stopped/p talking about the tractor, and I haven't stopped/p thinking about your rhubarb pie.
I'm not angry with you, I'm just/r tired/a of always/r being the one who apologises/v first/a.
His daughter grew up without ever/r seeing his face/n.
From now on, no more/a biscuits after dinner, and I mean/v it this time.
I left/v some soup on your doorstep and ran away so you wouldn't have to talk/v to me.
Gradually/r pour in the warm water and knead/v for ten minutes until the dough no longer sticks to your hands/n.
The photography club is putting on a small/a exhibition in the main/a hall from the 9th to the 20th.
I was going to tidy/v the garage today/n, but I found/v my old/a guitar and that was the end/n of that.
I can't find/v my glasses anywhere/r, and I can't look for them without my glasses.
It rained/v all day, so we stayed in and taught/v Grandpa to play/v poker.
The stall/n has no sign/n, but just/r follow/v the smell/n and the line/n of taxi drivers.
It has two bedrooms and a small/a balcony where we can grow/v herbs.
Courts/n can be booked/p online/r up to a week in advance.
The only/a downside is that the lid is a bit fiddly to clean/v.
The company blamed/v rising steel/n prices/n and weak demand/n in China.
I've been baking sourdough for about three years now/r, and I still/r get/v it wrong/a sometimes/r.
A magnitude 5.8 earthquake struck/v off the coast/n of northern Chile on Sunday morning, but there was no tsunami warning.
Opposition parties have called/p on her to resign/v.
The storm/n left more/r than 40,000 homes without electricity, and some may not be reconnected/p until Friday.
Visitors are reminded/v that dogs must be kept on a lead/n at all times.
Johannes Kepler was a German/a astronomer best/r known/p for his laws of planetary motion/n.
United/n came/v from two goals/n down/r to beat/v City 3-2 in a thrilling match/n on Saturday night.
This backpack has room/n for a 15-inch laptop, a change of clothes and not much/a else/r.
Leave/v the dough to rest/v in the fridge for half/n an hour.
Set/p in a fishing village in the 1950s, the novel/n tells/v the story of two sisters who fall/v out over a boat.
The Danube rises/v in the Black/a Forest and flows/v through ten countries before emptying into the Black Sea.
A 34-year-old/a man/n has been charged/p with stealing more/r than £80,000 from the charity he worked/v for.
A brown/a bin and a roll/n of liners will be delivered/p to your door.
Police are appealing for witnesses/n after a cyclist was knocked down by a van that failed/v to stop/v.
Assembly takes/v around twenty minutes and requires/v two people.
If you're prone to seasickness, take/v a tablet an hour before you board/v.
An ant colony can contain/v anything from a few/a dozen to several/a million individuals.
You must give/v your tenant/n at least 24 hours' notice/n before you visit/v.
The Treaty of Tordesillas, signed/p in 1494, divided/v the newly/r discovered/p lands/n between Portugal and Spain.
The hospital apologised/v to the family/n and admitted/v that the operation should have been carried out sooner/r.
Membership renews/v automatically/r each year unless you cancel/v at least seven days before the renewal date.
Check/v on elderly/a neighbours/n, who may not realise/v how hot/a their homes have become/p.
The twins, separated/p at birth, met/v for the first time last month at the age/n of 52.
The phone/n is fast/a, the screen/n is gorgeous, and the camera takes/v better/a pictures/n than I do.
I ordered/v a medium/n, but it fits/v more/r like a large/n.
)";

// Folds the tags of the analysis into the four letters that the marks are compared by: n, v, a and
// r. The letter r is what remains, so a word marked "/r" passes with whatever tag has no case of
// its own here, adverb or not. A new tag falls under r as well until it gets a case.
char letterOf(const EnglishWord& word)
{
    // A participle counts as an adjective and not as a verb. In "Two lanes will stay closed/p" the
    // readings Adjective and Participle both pass and Verb does not, while "Police closed/v the
    // road/n" needs a verb.
    switch (word.tag) {
    case Tag::Noun:
        return 'n';
    case Tag::Verb:
    case Tag::Ing:
        return 'v';
    case Tag::Adjective:
    case Tag::Participle: // "a broken leg"
        return 'a';
    default:
        return 'r';
    }
}

struct Marked
{
    Text text;
    // The key is the offset just behind the word's last character in text, which has no marks in
    // it, and so the same as place.end() of an EnglishWord. As the map is sorted, errors are
    // listed from left to right within a sentence.
    std::map<int, char> marks; // behind a word: its class
};

// Takes the letter behind a slash as the class of the word before it and leaves both out of the
// text. "Turn/v the dial until the dots/n line/v up." becomes "Turn the dial until the dots line
// up." with 4 for v, 28 for n and 33 for v. A slash with a character behind it is read as a mark
// wherever it stands, so a sentence can't contain something like "and/or".
Marked marked(const std::string& line)
{
    Marked found;
    // The line is walked in UTF-16 units because the analysis works on a Text. "€3,760" takes six
    // units but eight bytes in UTF-8, so counting bytes would shift the marks behind it by two.
    for (const char16_t c : platform::fromUtf8(line))
        if (!found.text.empty() && found.text.back() == u'/') {
            // The slash is already in the text, since only the character after it shows that a
            // mark has come. It has to go before the size is taken, or the key would lie one
            // behind the end of the word.
            found.text.pop_back();
            // A participle's p becomes a here, to agree with letterOf(). Other letters are taken
            // as they are, and one that letterOf() never returns would count as an error once its
            // word is found. A second mark behind the same word replaces the first, as the text
            // has the same length again.
            found.marks[static_cast<int>(found.text.size())] = c == u'p' ? 'a' : static_cast<char>(c);
        } else {
            found.text += c;
        }
    return found;
}

} // namespace

TEST(WordClasses, AreReadInSentencesThatNobodyTaught)
{
    const Lexicon lexicon(EDITOR_STAGE "/ej/data/basic.udc", true);
    std::istringstream lines(sentences);
    int all = 0;
    std::string wrong;
    int wrongs = 0;
    // The raw string begins with a line break, so the first line is empty. It goes through the
    // same steps with a range from 0 to 0 and adds nothing to the counts, as it has no marks.
    for (std::string line; std::getline(lines, line);) {
        const auto [text, marks] = marked(line);
        // Both calls get the sentence without its marks, here in UTF-8 and below in UTF-16. The
        // result has a name so that it lasts until the end of this turn, beyond the analysis;
        // after a bare call it would be gone before that.
        const auto reading = lexicon.read(platform::toUtf8(text));
        const std::vector<EnglishWord> words =
            analyseEnglish(text, {0, static_cast<int>(text.size())}, lexicon, {});
        for (const auto& [end, expected] : marks) {
            // Only the end has to agree, not the beginning: at "Hand-tighten/v" both the whole
            // word and "tighten" alone would do. An entry of several words is refused, because its
            // tag speaks for the group. If "air dry" came back as one, it would end at the mark of
            // "dry/v" but have a space in its surface.
            const auto isThere = [&](const EnglishWord& word) { // several when it was said in other words
                return word.place.end() == end && word.surface.find(u' ') == Text::npos;
            };
            // Without a single word at this place there is nothing to compare, so the mark is
            // neither right nor wrong and stays out of both counts. Marks would also vanish here
            // in silence if the offsets drifted; the lower limit for all at the end catches that.
            if (std::ranges::none_of(words, isThere))
                continue;
            ++all;
            // One fitting word is enough when several end here, so an extra reading of another
            // class does no harm. The same word has to meet both conditions: the tag of a longer
            // entry that ends here can't stand in for it.
            if (std::ranges::any_of(words, [&](const EnglishWord& word) {
                    return isThere(word) && letterOf(word) == expected;
                }))
                continue;
            ++wrongs;
            // The offset counts in the text without marks, while the line is shown with them. In
            // the first sentence "dots" ends at 28 but is found at 30 in the printed line, as "/v"
            // behind "Turn" adds two characters.
            wrong += "word that ends at " + std::to_string(end) + " in " + line + "\n";
        }
    }
    constexpr int Most = 4; // of a hundred
    // With no marks counted, the next check would read 0 <= 0 and pass. This one makes sure that
    // enough words were found for a share to mean something.
    EXPECT_GT(all, 400);
    // Multiplied out, so that no division rounds the share. With 401 marks the right side is 1604:
    // 16 errors give 1600 and pass, 17 give 1700 and fail. The list of errors is printed only
    // then.
    EXPECT_LE(wrongs * 100, all * Most) << wrong;
}
