/*
 * Answers which base an English word form belongs to, and which forms belong to a base, from one
 * hash table of form to base. The table is built at the first question from three sources: the
 * lines of related forms, the comparatives and superlatives made from the list of adjectives, and
 * the lists of irregular_english.h. A form keeps the first base it is given, so the order in which
 * the sources are read settles conflicts between them. After that the table no longer changes, and
 * both lookups only read it.
 */
#include "engine/text/english_forms.h"

#include "engine/text/text.h"
#include "irregular_english.h"

#include <algorithm>
#include <string>
#include <unordered_map>

namespace mvtm {

namespace {

// A line holds a base form and what belongs to it. These count before the forms that WordNet lists.
constexpr std::u16string_view irregularForms = uR"(
be am is are was were been being
have has had having
do does did done
go goes went gone
arise arose arisen
awake awoke awoken
bear bore borne
beat beaten
become became
begin began begun
bend bent
bet
bind bound
bite bit bitten
bleed bled
blow blew blown
break broke broken
breed bred
bring brought
build built
burn burnt
buy bought
cast
catch caught catches
choose chose chosen
cling clung
come came
creep crept
cut
deal dealt
die dying died dies
dig dug
draw drew drawn
dream dreamt
drink drank drunk
drive drove driven
eat ate eaten
fall fell fallen
feed fed
feel felt
fight fought
find found
flee fled
fly flew flown
forbid forbade forbidden
forget forgot forgotten
forgive forgave forgiven
freeze froze frozen
get got gotten
give gave given
grind ground
grow grew grown
hang hung
hear heard
hide hid hidden
hold held
keep kept
kneel knelt
know knew known
lay laid
lead led
lean leant
leap leapt
learn learnt
leave left
lend lent
lie lying lay lain lied lies
light lit
lose lost
make made
mean meant
meet met
mistake mistook mistaken
overcome overcame
pay paid
prove proven
ride rode ridden
ring rang rung
rise rose risen
run ran
say said
see saw seen seeing
seek sought
sell sold
send sent
sew sewn
shake shook shaken
shine shone
shoot shot
show shown
shrink shrank shrunk
sing sang sung
sink sank sunk
sit sat
sleep slept
slide slid
speak spoke spoken
speed sped
spend spent
spin spun
split
spread
spring sprang sprung
stand stood
steal stole stolen
stick stuck
sting stung
strike struck stricken
string strung
strive strove striven
swear swore sworn
sweep swept
swim swam swum
swing swung
take took taken
teach taught
tear tore torn
tell told
think thought
throw threw thrown
tie tying tied ties
tread trod trodden
undergo underwent undergone undergoes
understand understood
undertake undertook undertaken
wake woke woken
wear wore worn
weave wove woven
weep wept
win won
wind wound
withdraw withdrew withdrawn
wring wrung
write wrote written

abandon abandoning
add added adding
adhere adhered adhering
agree agreed
become becoming
combat combated combating
compel compelled compelling
compete competed competing
complete
control controlled controlling
delete deleted deleting
disagree disagreed
excel excelled excelling
expel expelled expelling
explore explored exploring
focus focused focusing focuses
foresee foresaw foreseen
free freed
guarantee guaranteed
guide guided guiding
ignore ignored ignoring
interfere interfered interfering
intervene intervened intervening
invite invited inviting
mislead misled
murmur murmured murmuring
override overrode overridden
overcome overcoming
overwrite overwrote overwritten
owe owed owing
panic panicked panicking
patrol patrolled patrolling
persuade persuaded persuading
pilot piloted piloting
postpone postponed postponing
rebuild rebuilt
rename renamed renaming
restore restored restoring
rewrite rewrote rewritten
store stored storing
taste tasted tasting
type typed typing
underlie underlay underlain underlying underlies
undo undid undone undoes
unite united uniting
waste wasted wasting
welcome welcomed welcoming

man men
woman women
child children
person people
foot feet
tooth teeth
goose geese
mouse mice
louse lice
ox oxen
knife knives
life lives
wife wives
half halves
leaf leaves
loaf loaves
shelf shelves
self selves
thief thieves
wolf wolves
calf calves
analysis analyses
basis bases
crisis crises
hypothesis hypotheses
thesis theses
axis axes
criterion criteria
phenomenon phenomena
datum data
medium media
bacterium bacteria
appendix appendices
index indices
matrix matrices
vertex vertices
quiz quizzes
bus buses busses
gas gases
lens lenses
bonus bonuses
campus campuses
census censuses
circus circuses
menu menus
headache headaches
calorie calories
virus viruses
status statuses
shoe shoes
toe toes
ache aches
movie movies
cookie cookies
series
species
news
means
always
perhaps
towards
besides
whereas
sometimes
yes
alias aliases
atlas
bias
canvas
chaos
ourselves
themselves
yourselves
specimen
regimen
abdomen
anything
everything
something
nothing
during
morning
evening
ceiling
lightning
building
clothing
pudding
earring
offspring
upbringing
hundred
hatred
sacred
naked
wicked
embed

good better best
bad worse worst
much more most
little less least
far farther farthest further furthest
)";

// Adjectives that are compared by endings. Words in «er» are too often something else to strip it everywhere.
constexpr std::u16string_view comparedAdjectives = uR"(
big black bright broad cheap clean clear close cold cool dark deep dry early easy fast few fine flat fresh full great
happy hard heavy high hot kind large late light long loud low narrow near new nice old poor quick quiet rare rich safe
sharp short simple slow small smart smooth soft strong sweet tall thick thin tight tiny tough ugly warm weak wet white
wide wild wise young
)";

using Forms = std::unordered_map<std::u16string, std::u16string>;

// The words of the first line that has any, and the rest of the text behind it.
TextList takeLine(std::u16string_view& text)
{
    // A last line without a line break reaches to the end of the text: find gives npos, which min
    // turns into the size.
    const std::size_t end = std::min(text.find(u'\n'), text.size());
    TextList words = SplitText(text.substr(0, end), u" ");
    // The line break goes as well, or the next call would stop at the same place and the callers'
    // loops would never end. Behind the last line there may be no break, hence the second min.
    text.remove_prefix(std::min(end + 1, text.size()));
    return words;
}

// Enters the forms in -er and -est, so that bigger and biggest lead to big. An adjective that ends
// in neither y nor e needs at least three letters, because the test for doubling looks at the
// third from the end.
void addComparison(Forms& forms, const std::u16string& adjective)
{
    const auto isVowel = [](char16_t c) { return std::u16string_view(u"aeiou").find(c) != NoLimit; };
    const std::size_t size = adjective.size();
    std::u16string stem = adjective;
    // Happy becomes «happi» and large becomes «larg». Big has a single vowel between consonants
    // and becomes «bigg»; clean and quiet have two vowels before the last letter and stay as they
    // are, and slow stays because w is not doubled.
    if (stem.back() == u'y')
        stem.back() = u'i';
    else if (stem.back() == u'e')
        stem.pop_back();
    else if (isVowel(stem[size - 2]) && !isVowel(stem[size - 3]) && !isVowel(stem.back()) &&
             stem.back() != u'w')
        stem += stem.back();
    forms.emplace(stem + u"er", adjective);
    forms.emplace(stem + u"est", adjective);
}

// Reads the sources in order of precedence: emplace does nothing when the form is already there.
// So «lay» stays its own base, because its line comes before the one of lie, which names it too.
Forms buildForms()
{
    Forms forms;
    // The first word of a line is entered as its own base too. This shields words that stand alone
    // on a line from the ending rules of the lemmatizer, which would make «sery» of series, «morn»
    // of morning and «speciman» of specimen.
    for (std::u16string_view rest = irregularForms; !rest.empty();)
        if (const TextList line = takeLine(rest); !line.empty())
            for (const std::u16string& form : line)
                forms.emplace(form, line[0]);
    for (std::u16string_view rest = comparedAdjectives; !rest.empty();)
        for (const std::u16string& adjective : takeLine(rest))
            addComparison(forms, adjective);
    // Here the form comes first and the base second, the other way round than in the lines above.
    // The second word is read without a check, so a line with a single word must not occur. A form
    // found in several lists keeps the base of the earliest: verb, then noun, then adjective.
    for (const std::string_view pairs :
         {irregular_english::verb, irregular_english::noun, irregular_english::adj}) {
        // The views taken from this copy must not outlive it; the table stores strings of its own.
        const std::u16string text(pairs.begin(), pairs.end()); // ASCII
        for (std::u16string_view rest = text; !rest.empty();)
            if (const TextList pair = takeLine(rest); !pair.empty())
                forms.emplace(pair[0], pair[1]);
    }
    return forms;
}

const Forms& allForms()
{
    // Built by the first caller, even when several threads arrive at once, and kept until the
    // program ends. The views that BaseOfIrregularForm hands out rely on that.
    static const Forms forms = buildForms();
    return forms;
}

} // namespace

// The lookup is exact, so the word must already be in lower case. «went» gives go and «evening»
// gives evening, while no value means that the table knows nothing and the endings may decide. The
// view points into the table, not into the argument.
std::optional<std::u16string_view> BaseOfIrregularForm(std::u16string_view word)
{
    const auto found = allForms().find(std::u16string(word));
    return found == allForms().end() ? std::nullopt : std::optional<std::u16string_view>(found->second);
}

// The table is indexed by form only, so this goes through all of it at each call. The forms come
// in no particular order, and the base is among them when it heads a line of its own. A base that
// is not in the table gives an empty list.
std::vector<std::u16string> IrregularFormsOf(std::u16string_view base)
{
    std::vector<std::u16string> forms;
    for (const auto& [form, itsBase] : allForms())
        if (itsBase == base)
            forms.push_back(form);
    return forms;
}

} // namespace mvtm
