// The words behind the casing decision: function words, and the rules for all others (see casing.h).
//
// The rules were derived from the SCOWL word lists. Copyright 2000-2011 by Kevin Atkinson. Permission to use, copy,
// modify, distribute and sell these word lists, the associated scripts, the output created from the scripts, and its
// documentation for any purpose is hereby granted without fee, provided that the above copyright notice appears in all
// copies and that both that copyright notice and this permission notice appear in supporting documentation. Kevin
// Atkinson makes no representations about the suitability of this array for any purpose. It is provided "as is"
// without express or implied warranty.
#include "engine/values/casing.h"

namespace mvtm {

namespace {

// clang-format off
constexpr std::u16string_view functionWords[] = {
    u"a", u"abaft", u"aboard", u"about", u"above", u"absent", u"according", u"across", u"acrost", u"adjacent",
    u"afore", u"after", u"against", u"ain't", u"albeit", u"aloft", u"along", u"alongside", u"altho",
    u"although", u"am", u"amid", u"amidmost", u"amidst", u"among", u"amongst", u"an", u"and", u"anytime",
    u"apropos", u"are", u"around", u"as", u"aslant", u"assuming", u"astraddle", u"astride", u"at", u"athwart",
    u"atop", u"au", u"bar", u"barring", u"be", u"because", u"been", u"before", u"behind", u"being", u"below",
    u"beneath", u"beside", u"besides", u"beyond", u"but", u"by", u"can", u"can't", u"cannot", u"cause",
    u"chez", u"circa", u"come", u"con", u"concerning", u"considering", u"cos", u"could", u"cus", u"dare",
    u"despite", u"did", u"do", u"does", u"down", u"during", u"durst", u"early", u"effective", u"ere",
    u"everytime", u"except", u"excepting", u"excluding", u"failing", u"following", u"for", u"forasmuch",
    u"gainst", u"given", u"had", u"has", u"have", u"having", u"he", u"hence", u"her", u"hers", u"him", u"his",
    u"how", u"however", u"i", u"if", u"immediately", u"in", u"inasmuch", u"inbetween", u"inside", u"into",
    u"is", u"late", u"lest", u"let", u"let's", u"like", u"may", u"me", u"might", u"mine", u"minus", u"modulo",
    u"mote", u"must", u"my", u"near", u"neath", u"need", u"nigh", u"no", u"nor", u"notwithstanding", u"now",
    u"off", u"on", u"once", u"onct", u"onto", u"opposite", u"or", u"ought", u"oughta", u"oughter",
    u"oughtn't", u"out", u"outa", u"outside", u"outta", u"outwith", u"over", u"past", u"pending", u"per",
    u"plus", u"pon", u"preceding", u"provided", u"providing", u"pushing", u"qua", u"rather", u"regarding",
    u"respecting", u"round", u"sans", u"save", u"secundum", u"shall", u"shalt", u"she", u"should", u"since",
    u"so", u"starting", u"still", u"suppose", u"supposing", u"sur", u"syne", u"than", u"that", u"the",
    u"then", u"these", u"this", u"tho", u"those", u"though", u"thro", u"through", u"throughout", u"thru",
    u"thus", u"til", u"till", u"to", u"touching", u"toward", u"towards", u"unbe", u"under", u"underneath",
    u"unless", u"unlike", u"until", u"unto", u"up", u"upon", u"used", u"usedn't", u"versus", u"via", u"vice",
    u"wanting", u"was", u"wast", u"were", u"what", u"whatever", u"whatso", u"whatsoever", u"when", u"whenas",
    u"whenever", u"whensoever", u"where", u"whereas", u"whereto", u"whereupon", u"wherever", u"whether",
    u"which", u"whichever", u"whichsoever", u"while", u"whiles", u"whilst", u"who", u"whoever", u"whom",
    u"whomever", u"whomsoever", u"whomsomever", u"whosesover", u"whosever", u"whoso", u"whosoever", u"why",
    u"will", u"with", u"within", u"without", u"won't", u"would", u"yes", u"yet", u"you", u"your", u"yours",
};

constexpr std::u16string_view rules = uR"(
a$L a-*U a.*L anti-*L april*U arm'*L augu*U b-*U bible$B bikini$B bill$B buddha*? buddhism*? can'*L canon$B
carol$B catho*? china$U christ-*U co.*U doc$B don'*L dr$U dr.*U e.*L earth-cr*U east$B easter$U eco$B ed.*L
engl*U eve$B fig.*L gee$B gen-*U god$U h-*U hamburg$U harry*? hawaii$U he/*L i$B i'*U i.*L impressionism*U
impressionist*L janu*U jap*U joh*U lond*U lord$B ma'*L march$B march*L may$B me.*L merry$B micr*L mid-c*L
mid-su*U minister$B miss$B momm*? mond*U ne'*L new$B non-*L nor'*L north$B o'*L odys*? orient$B oriental$B p.*L
paris$U paris*L peru$U pole$B pre-*L prime$B rou*L shi'*U smith*? south$B st$U t-*U tedd*? thanks*? the$L to/*L
toky*U turn*L u-*U unite$L unite*? vol.*L von*? wat$B we'*L won*L x-g*U x-r*? xe*L xi*U y-*U yan*? year'*U zeb*L
zo*L zy*L
)";
// clang-format on

} // namespace

constinit const std::span<const std::u16string_view> CasingFunctionWords = functionWords;

std::vector<std::u16string_view> CasingRuleTable()
{
    constexpr std::u16string_view separators = u" \n";
    std::vector<std::u16string_view> table;
    for (std::size_t start = rules.find_first_not_of(separators); start != rules.npos;) {
        const std::size_t end = rules.find_first_of(separators, start);
        table.push_back(rules.substr(start, end - start));
        start = rules.find_first_not_of(separators, end);
    }
    return table;
}

} // namespace mvtm
