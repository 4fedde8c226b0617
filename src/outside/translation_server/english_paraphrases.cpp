#include "outside/translation_server/english_paraphrases.h"

#include "outside/translation_server/english_forms.h"

#include <algorithm>
#include <array>
#include <optional>
#include <sstream>
#include <unordered_map>

namespace translation {

namespace {

constexpr Paraphrase paraphrases[] = {
    // Letters
    {"^ thanks ?again ?so ?very ?much for", "thank you for"},
    {"^ many thanks for", "thank you very much for"},
    {"^ sorry =i/we/it/he/she/they/you", "i am sorry that 1"},
    {"your kind =help/support/words/letter/reply/invitation/cooperation/attention/assistance/offer",
     "your 1"},
    {"keep/kept =me/us/you/him/her/them posted/updated =on/about", "keep 1 informed 2"},
    {"~keep =me/us/you/him/her/them posted/updated/informed $", "~inform 1 of the progress"},
    {"~miss =my/your/his/her/our call", "could not answer 1 call"},
    {"~drop =me/us/you/him/her/them a line", "~contact 1"},
    {"~check in with =me/us/you/him/her/them/my/your", "~contact 1"},
    {"~touch base with", "~contact"},
    {"with/in reference to", "regarding"},
    {"by return of post/mail", "immediately"},
    {"like to take this opportunity to", "like to"},
    {"~take this opportunity to", "would like to"},
    {"it was ?such a pleasure meeting/seeing", "it was nice to meet"},
    {"it was ?such a pleasure talking/speaking to/with", "it was nice to talk to"},
    {"^ nice/great meeting you", "it was nice to meet you"},
    {"please bear with =me/us", "please wait a little"},
    {"sorry/apologize/apologise/apologies for any =confusion/trouble/delay/misunderstanding/problems/mistake",
     "sorry for the 1"},
    {"up in the air", "undecided"},
    {"out of town", "away"},
    {"on/at ?such short notice", "suddenly"},
    {"~run late", "~be late"},
    {"^ =our/my ?warmest/heartiest/sincere/very ?best congratulations on", "congratulations on"},
    {"hope ?that you will/can understand", "ask for your understanding"},
    {"hope ?for/that ?you ?will understand", "ask for your understanding"},
    {"~put =it/this/that/them in writing", "~write 1 down"},
    {"~look through =the/your/my/his/her/our/their/these/all "
     "=proposal/documents/document/report/contract/papers/draft/files/file/application/applications/list/"
     "notes/"
     "material/figures/offer/letter/email/manuscript/presentation",
     "~review 1 2"},
    {"since this morning", "since_this_morning"},
    {"since this afternoon", "since_this_afternoon"},
    {"~give a/an ?short/brief/quick/good overview/summary of", "~explain"},
    {"easy to reach =by/on", "easy to get to 1"},
    {"=new/small/old/large/cheap/light and in ?very good/excellent/perfect condition",
     "1 and is in good condition"},
    {"percent off =all/everything/your/the/our/any/selected", "percent discount on 1"},
    {"=almost/nearly half of", "1 50 percent of"},
    {"^ =has/did/does/is/was/will/would anyone/anybody", "1 someone"},
    {"=am/are having =problems/trouble/difficulty/difficulties/issues", "have 2"},
    {"is having =problems/trouble/difficulty/difficulties/issues", "has 1"},
    {"was/were having =problems/trouble/difficulty/difficulties/issues", "had 1"},
    {"having a =small/little/big/short/quick/farewell/birthday/surprise/special "
     "=party/meeting/sale/barbecue/picnic/celebration",
     "holding a 1 2"},
    {"having a =small/little/big =farewell/birthday/surprise/garden party", "holding a 1 2 party"},
    {"having a =party/meeting/sale/barbecue/picnic/conference/celebration", "holding a 1"},
    {"=is/are/was/were under ?growing/increasing/great/strong/heavy pressure to", "1 being urged to"},
    {"~get =my/your/his/her/our/their money back", "~receive a refund"},
    {"how much =i/we/you/they have left", "how much is left"},
    {"how many =i/we/you/they have left", "how many are left"},
    {"text =me/us/him/her/you/them", "send 1 a text message"},
    {"only =takes/take/took/costs/cost", "1 just"},
    {"=takes/take/took/costs/cost only", "1 just"},
    {"help yourselves", "help yourself"},
    {"^ =i/we can do =monday/tuesday/wednesday/thursday/friday/saturday/sunday", "1 have time on 2"},
    {"in/over/during/within the past/last few weeks", "in_recent_weeks"},
    {"in/over/during/within the past/last few days", "in_recent_days"},
    {"in/over/during/within the past/last few months", "in_recent_months"},
    {"in/over/during/within the past/last few years", "in_recent_years"},
    {"=train/bus/flight/plane/ferry/boat is due at/in", "1 will arrive at"},
    {"through no fault of", "without the fault of"},
    {"up to half off", "a discount of up to 50 percent on"},
    {"while ?our stocks/supplies last", "as_long_as_stocks_last"},
    {"clean and tidy", "clean"},
    {"neat and tidy", "neat"},
    {"~find @ guilty of", "~convict 1 of"},
    {"=than/over/for/nearly/almost/about/in/after half a century", "1 50 years"},
    {"=than/over/for/nearly/almost/about/in/after a century", "1 100 years"},
    {"=than/over/for/nearly/almost/about/in/after a decade", "1 ten years"},
    {"=thank/thanks ?you in advance for", "thank you for"},
    {"=anything/everything/something =you/i/we/he/she/they", "1 that 2"},
    {"=anything/everything/something else =you/i/we/he/she/they", "1 else that 2"},
    {"~settle in well", "~settle in"},
    {"~send ?my ?best regards to", "give my best regards to"},
    {"=is/was/are/were worth =almost/nearly/about/around/over", "has a value of 2"},
    {"~escape with =jewelry/money/cash/gold/paintings/goods", "~steal 1"},
    {"right on the =beach/lake/river/sea/coast", "on the 1"},
    {"^ there being no further business", "because there were no other topics"},
    {"~get worried", "~worry"},
    {"just very", "very"},
    {"~catch up over =coffee/lunch/dinner/drinks/tea", "~talk over 1"},
    {"~get @ mixed up", "~mix up 1"},
    {"=man/woman/person/people/couple/patient/driver in his/her/their ?early/mid/late teens", "aged-teens 1"},
    {"=man/woman/person/people/couple/patient/driver in his/her/their ?early/mid/late twenties",
     "aged-twenties 1"},
    {"=man/woman/person/people/couple/patient/driver in his/her/their ?early/mid/late thirties",
     "aged-thirties 1"},
    {"=man/woman/person/people/couple/patient/driver in his/her/their ?early/mid/late forties",
     "aged-forties 1"},
    {"=man/woman/person/people/couple/patient/driver in his/her/their ?early/mid/late fifties",
     "aged-fifties 1"},
    {"=man/woman/person/people/couple/patient/driver in his/her/their ?early/mid/late sixties",
     "aged-sixties 1"},
    {"=man/woman/person/people/couple/patient/driver in his/her/their ?early/mid/late seventies",
     "aged-seventies 1"},
    {"=man/woman/person/people/couple/patient/driver in his/her/their ?early/mid/late eighties",
     "aged-eighties 1"},
    {"=man/woman/person/people/couple/patient/driver in his/her/their ?early/mid/late nineties",
     "aged-nineties 1"},
    {"=were/was/are/is in favor $", "agreed"},
    {"~turn to =rain/snow/ice", "~become 1"},
    {"=have/has/had been meaning to", "1 wanted to"},
    {"to be back at work", "to resume work"},
    {"=like/want/wants my/our/your/his/her/their money back", "1 a refund"},
    {"^ can =everyone/everybody make it", "can 1 attend"},
    {"many years of experience", "a lot of experience"},
    {"=is/are/was/were/be/been turned into", "1 converted into"},
    {"a bit of =salt/sugar/pepper/water/milk/oil/butter/money/time/luck/help/rest/rain/bread/cheese",
     "a little 1"},
    {"either side =may/can/shall/must", "either party 1"},
    {"did =you/we/they/he/she/it manage to", "did 1"},
    {"=have/has/had managed to", "1 been able to"},
    {"=i/he/she/it managed to", "1 was able to"},
    {"managed to", "were able to"},
    {"=if/whether there is anything =i/we can do ?to ?help ?for ?you", "1 2 can help"},
    {"=is/was survived by", "1 mourned by"},
    {"probably around =one/two/three/four/five/six/seven/eight/nine/ten/eleven/twelve $",
     "probably at 1 o'clock"},
    {"^ would =monday/tuesday/wednesday/thursday/friday/saturday/sunday suit you ?instead ?better",
     "is 1 convenient for you"},
    {"^ would =monday/tuesday/wednesday/thursday/friday/saturday/sunday at "
     "=one/two/three/four/five/six/seven/eight/nine/ten/eleven/twelve suit you ?instead ?better",
     "is 1 at 2 o'clock convenient for you"},
    // Reports
    {"^ first ,", "first of all ,"},
    {"^ second ,", "secondly ,"},
    {"^ third ,", "thirdly ,"},
    {"rain forest", "rainforest"},
    {"rain forests", "rainforests"},
    {"~come to an end", "~end"},
    {"~take to the streets", "~protest in the streets"},
    {"=is/are/was/were/be on a =visit/trip to", "1 visiting"},
    {"will/to hit the market/shelves/stores/shops", "will go on sale"},
    {"~lose ground", "~fall"},
    {"~gain ground", "~rise"},
    {"~go to the polls", "~vote"},
    {"~go through the roof", "~soar"},
    // Verbs that hold their object
    {"~take @ into account/consideration", "~factor in 1"},
    {"~bring @ to an end/a_close", "~end 1"},
    {"~bring @ to a close", "~end 1"},
    {"~put @ on hold", "~suspend 1"},
    {"~keep @ in mind", "~remember 1"},
    {"~bear @ in mind", "~remember 1"},
    {"~put @ into practice", "~implement 1"},
    {"~put @ into operation", "~start 1"},
    {"~call @ into question", "~doubt 1"},
    {"~keep @ up to date", "~update 1"},
    {"~bring @ up to date", "~update 1"},
    {"~get @ ready for", "~prepare 1 for"},
    {"~hold @ responsible for", "~blame 1 for"},
    {"~set @ on fire", "~burn 1"},
    // Talk
    {"~have/take a ?good/quick/closer/close/brief/short/careful/proper look at", "~look at"},
    {"^ no wonder ?that ?,", "naturally ,"},
    {"a little =boy/girl/child/house/village/town/dog/cat/garden/shop/boat/room/bird/box/tree/island/church/"
     "cafe/restaurant/hut/puppy/kitten/store/hotel/park/lake/river/gift/present/surprise/mistake/accident/"
     "party/story/secret/problem/hole/bag/car/book/table/kitchen",
     "a small 1"},
    {"a cut on =my/his/her/your/the", "a wound on 1"},
    {"=o'clock/a.m./p.m./noon/midnight sharp", "1"},
    {"=is/are/was/were/am/be/been content with", "1 satisfied with"},
    {"=please/must/should/to/can/will be =here/there =at/by/before/on/in", "1 come 2 3"},
    {"~call it a day", "~stop working"},
    {"~give it a try/go/shot", "~try it"},
    {"~make up =my/your/his/her/our/their mind", "~decide"},
};

// The words for which a name in capitals stands.
constexpr std::pair<std::string_view, const char*> groups[] = {
    {"BE", "is/are/was/were/am/be/been/being"},
    {"IS", "is/are/was/were/am"},
    {"I", "i/you/he/she/it/we/they"},
    {"ME", "me/you/him/her/it/us/them"},
    {"MY", "my/your/his/her/its/our/their"},
};

struct Part
{
    std::vector<std::string> words;
    bool isOptional = false, isKept = false, isVerb = false, isStart = false, isEnd = false, isThing = false;
};

constexpr std::array Forms = {EnglishForm::Base, EnglishForm::S, EnglishForm::Past, EnglishForm::Participle,
                              EnglishForm::Ing};

struct SetPhrase
{
    std::vector<Part> parts;
    std::vector<std::string> plain;
};

Part partOf(std::string text)
{
    Part part;
    part.isStart = text == "^";
    part.isEnd = text == "$";
    part.isThing = text == "@";
    const auto isMarked = [&](char mark) {
        const bool isSo = text.starts_with(mark);
        text.erase(0, isSo ? 1 : 0);
        return isSo;
    };
    part.isOptional = isMarked('?');
    part.isKept = isMarked('=');
    part.isVerb = isMarked('~');
    for (const auto& [name, members] : groups)
        if (const std::size_t at = ("/" + text + "/").find("/" + std::string(name) + "/");
            at != std::string::npos)
            text.replace(at, name.size(), members);
    std::istringstream all(text);
    for (std::string word; std::getline(all, word, '/');)
        if (part.isVerb) // in the order of the forms
            for (const EnglishForm form : Forms)
                part.words.push_back(inflect(word, WordClass::Verb, form));
        else
            part.words.push_back(word);
    return part;
}

const std::vector<SetPhrase>& phrases()
{
    static const std::vector<SetPhrase> all = [] {
        std::vector<SetPhrase> read;
        for (const auto table : {std::span<const Paraphrase>(paraphrases), everydayParaphrases()})
            for (const auto& [said, plain] : table) {
                SetPhrase& phrase = read.emplace_back();
                std::istringstream parts{std::string(said)}, words{std::string(plain)};
                for (std::string part; parts >> part;)
                    phrase.parts.push_back(partOf(part));
                for (std::string word; words >> word;) {
                    std::ranges::replace(word, '_', ' ');
                    phrase.plain.push_back(word);
                }
            }
        return read;
    }();
    return all;
}

// The phrases that may begin with a word, by their places in the list; "" for those that may with any.
const std::vector<std::size_t>& phrasesFrom(const std::string& word)
{
    static const auto places = [] {
        std::unordered_map<std::string, std::vector<std::size_t>> found;
        const auto add = [&](const std::string& first, std::size_t place) {
            if (std::vector<std::size_t>& known = found[first]; known.empty() || known.back() != place)
                known.push_back(place);
        };
        for (std::size_t i = 0; i < phrases().size(); ++i)
            for (const Part& part : phrases()[i].parts) {
                if (part.isThing)
                    add("", i);
                for (const std::string& first : part.words)
                    add(first, i);
                if (!part.isStart && !part.isOptional)
                    break;
            }
        return found;
    }();
    static const std::vector<std::size_t> none;
    const auto found = places.find(word);
    return found == places.end() ? none : found->second;
}

struct Match
{
    std::size_t length = 0;
    std::vector<std::vector<Token>> kept;
    EnglishForm form = EnglishForm::Base;
};

std::optional<Match> matchAt(const std::vector<Token>& tokens, std::size_t first, const SetPhrase& phrase)
{
    Match match;
    std::size_t i = first;
    for (const Part& part : phrase.parts) {
        if (part.isStart || part.isEnd) {
            const bool isBorder =
                part.isStart ? i == 0 || !tokens[i - 1].isWord : i == tokens.size() || !tokens[i].isWord;
            if (!isBorder)
                return std::nullopt;
            continue;
        }
        if (part.isThing) {
            const std::vector<std::string>& behind = (&part + 1)->words;
            constexpr std::size_t MostWords = 6;
            std::size_t last = i;
            while (last < tokens.size() && last <= i + MostWords && tokens[last].isWord &&
                   std::ranges::find(behind, tokens[last].lower) == behind.end())
                ++last;
            const bool isAtEnd = last == tokens.size() || !tokens[last].isWord;
            if (last == i || isAtEnd != (&part + 1)->isEnd || last > i + MostWords)
                return std::nullopt;
            match.kept.emplace_back(tokens.begin() + static_cast<std::ptrdiff_t>(i),
                                    tokens.begin() + static_cast<std::ptrdiff_t>(last));
            i = last;
            continue;
        }
        const auto word =
            i < tokens.size() ? std::ranges::find(part.words, tokens[i].lower) : part.words.end();
        if (word == part.words.end()) {
            if (!part.isOptional)
                return std::nullopt;
            if (part.isKept)
                match.kept.emplace_back();
            continue;
        }
        if (part.isVerb)
            match.form = Forms[static_cast<std::size_t>(word - part.words.begin()) % Forms.size()];
        if (part.isKept)
            match.kept.push_back({tokens[i]});
        ++i;
    }
    match.length = i - first;
    return match;
}

// Each plain word stands for the one in its place; the last for all that are left.
void rewrite(std::vector<Token>& tokens, std::size_t first, const SetPhrase& phrase, const Match& match)
{
    const std::size_t last = first + match.length - 1;
    std::vector<Token> plain;
    for (const std::string& word : phrase.plain) {
        const std::size_t from = std::min(first + plain.size(), last);
        const std::size_t to = plain.size() + 1 == phrase.plain.size() ? last : from;
        const Range place{tokens[from].place.start, tokens[to].place.end() - tokens[from].place.start};
        if (word.size() == 1 && word[0] >= '1' && word[0] <= '6') {
            const std::vector<Token>& kept = match.kept[static_cast<std::size_t>(word[0] - '1')];
            plain.insert(plain.end(), kept.begin(), kept.end());
        } else if (word.starts_with('~'))
            plain.push_back({place, inflect(word.substr(1), WordClass::Verb, match.form)});
        else
            plain.push_back({place, word, word != ","});
    }
    const auto begin = tokens.begin() + static_cast<std::ptrdiff_t>(first);
    tokens.erase(begin, begin + static_cast<std::ptrdiff_t>(match.length));
    tokens.insert(tokens.begin() + static_cast<std::ptrdiff_t>(first), plain.begin(), plain.end());
}

} // namespace

void saySetPhrasesPlainly(std::vector<Token>& tokens)
{
    for (std::size_t i = 0; i < tokens.size(); ++i)
        for (const std::size_t place : phrasesFrom(tokens[i].lower))
            if (const SetPhrase& phrase = phrases()[place];
                const std::optional<Match> match = matchAt(tokens, i, phrase)) {
                rewrite(tokens, i, phrase, *match);
                break;
            }
}

} // namespace translation
