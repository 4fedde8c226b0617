/*
 * Brings an English word to its base form and, the other way round, finds the forms that share a
 * base. Lemmatize asks the table of irregular forms first and otherwise applies one ending rule,
 * restoring the spelling that the ending had changed. FormsOf has no rules of its own: it builds
 * likely spellings and keeps those that Lemmatize leads back to the base. A change to an ending
 * rule therefore changes both directions.
 */
#include "engine/text/lemmatizer.h"

#include "engine/text/english_forms.h"
#include "engine/text/text.h"

#include <algorithm>

namespace mvtm {

namespace {

bool isVowel(char16_t c)
{
    return std::u16string_view(u"aeiou").find(c) != NoLimit;
}

bool isOneOf(char16_t c, std::u16string_view characters)
{
    return characters.find(c) != NoLimit;
}

bool endsWithAny(std::u16string_view word, std::initializer_list<std::u16string_view> endings)
{
    return std::ranges::any_of(endings,
                               [word](std::u16string_view ending) { return word.ends_with(ending); });
}

// Whether a stem that lost «ed» or «ing» lost a silent «e» with it: «mak», «chang», «provid», but not
// «visit».
bool lacksSilentE(std::u16string_view stem)
{
    // The stem needs two letters, which stripVerbEnding makes sure of.
    const std::size_t size = stem.size();
    const char16_t last = stem[size - 1], before = stem[size - 2];
    if (isOneOf(last, u"cvzu"))
        return true;
    if (last == u's')
        return before != u's';
    // «handl» becomes handle, but «curl» and «crawl» are whole.
    if (last == u'l' && !isVowel(before))
        return !isOneOf(before, u"lrw");
    // «manag» and «chang» need the e, «hang» and «belong» do not.
    if (last == u'g')
        return endsWithAny(stem, {u"chang", u"rang", u"eng", u"ung", u"rg", u"dg", u"lg"}) || isVowel(before);
    // These must come before the next test, which would refuse «creat», «associat» and «requir»
    // for their two vowels in a row.
    if (endsWithAny(stem, {u"iat", u"uat", u"creat", u"quir", u"quot", u"ced", u"cit", u"writ", u"plet"}))
        return true;
    // Two vowels before the last consonant, as in «clean», need no silent e. A y is no vowel here,
    // so «typ» is refused and the forms of type stand in the table.
    if (!isVowel(before) || isOneOf(last, u"wxyh") || isVowel(last) || (size > 2 && isVowel(stem[size - 3])))
        return false;
    const bool isOneSyllable = std::ranges::count_if(stem, isVowel) == 1;
    // «mak» has one vowel and gets its e. Longer stems need a listed ending: «provid» has one,
    // «visit» and «open» have none.
    return isOneSyllable ||
           endsWithAny(stem, {u"at", u"ot", u"ut", u"id", u"ud", u"ad", u"od", u"ir", u"ar", u"ur", u"in",
                              u"il", u"ol", u"ul", u"ib", u"ik", u"ak", u"ok", u"ap", u"um", u"im"});
}

// «stopp» loses the doubled letter, while «fill», «pass», «buzz» and «stuff» keep theirs and get
// no e either.
std::u16string baseOfStem(std::u16string_view stem)
{
    std::u16string base(stem);
    const std::size_t size = base.size();
    const bool isDoubled = base[size - 1] == base[size - 2] && !isVowel(base[size - 1]);
    if (isDoubled && !isOneOf(base.back(), u"lszf"))
        base.pop_back();
    else if (!isDoubled && lacksSilentE(base))
        base += u'e';
    return base;
}

// Cuts «ed» or «ing» off, when a syllable stays.
bool stripVerbEnding(std::u16string& word, std::u16string_view ending)
{
    // For a word shorter than the ending the subtraction wraps round and substr takes the whole
    // word; ends_with then refuses it.
    const std::u16string_view stem = std::u16string_view(word).substr(0, word.size() - ending.size());
    // Without a vowel or y in the stem the ending belongs to the word, as in «string»; «trying»
    // passes by its y.
    if (!word.ends_with(ending) || stem.size() < 2 ||
        std::ranges::none_of(stem, [](char16_t c) { return isVowel(c) || c == u'y'; }))
        return false;
    word = baseOfStem(stem);
    return true;
}

void stripPluralEnding(std::u16string& word)
{
    constexpr std::size_t shortestStem = 2;
    if (!word.ends_with(u's') || word.size() <= shortestStem || endsWithAny(word, {u"ss", u"us", u"is"}))
        return;
    // Cities becomes city, but pies is too short for this rule and only loses its s. Boxes loses
    // «es», houses just the s.
    if (word.ends_with(u"ies") && word.size() > 4)
        word.replace(word.size() - 3, 3, u"y");
    else if (endsWithAny(word, {u"sses", u"shes", u"ches", u"xes", u"zzes", u"oes"}))
        word.resize(word.size() - 2);
    else
        word.pop_back();
}

} // namespace

void EnglishLemmatizer::Lemmatize(std::u16string& word) const
{
    NormalizeAndLower(word);
    if (word.ends_with(u"'s"))
        word.resize(word.size() - 2);
    else if (word.ends_with(u"s'"))
        word.pop_back();

    // The table comes before the endings, as its entries include the words that those would spoil.
    if (const auto base = BaseOfIrregularForm(word)) {
        word = *base;
        return;
    }
    const bool isPlainWord = std::ranges::all_of(word, [](char16_t c) { return c >= u'a' && c <= u'z'; });
    if (!isPlainWord)
        return;
    // The first rule that fits is the only one: firemen, carried, then «ed» and «ing», and the
    // plural last. Words in «eed», such as need, are kept from losing «ed».
    if (word.ends_with(u"men") && word.size() > 5)
        word[word.size() - 2] = u'a';
    else if (word.ends_with(u"ied") && word.size() > 4)
        word.replace(word.size() - 3, 3, u"y");
    else if (word.ends_with(u"eed") || !(stripVerbEnding(word, u"ed") || stripVerbEnding(word, u"ing")))
        stripPluralEnding(word);
}

std::vector<std::u16string> EnglishLemmatizer::FormsOf(std::u16string_view word) const
{
    std::vector<std::u16string> forms = Lemmatizer::FormsOf(word);
    std::u16string base = forms[0];
    Lemmatize(base);
    // The spellings below use the last letter of the base, so it must not be empty.
    if (base.empty())
        return forms;

    // Whatever could be a form is tried: only those count that lead back to the base.
    std::vector<std::u16string> candidates = IrregularFormsOf(base);
    const std::u16string shortened = base.substr(0, base.size() - 1);
    for (const std::u16string_view ending : {u"", u"s", u"es", u"ed", u"d", u"ing"})
        candidates.push_back(base + std::u16string(ending));
    for (const std::u16string_view ending : {u"ies", u"ied", u"ing"}) // carries, making
        candidates.push_back(shortened + std::u16string(ending));
    for (const std::u16string_view ending : {u"ed", u"ing"}) // stopped
        candidates.push_back(base + base.back() + std::u16string(ending));
    // For stop, «stopped» leads back to stop and is kept, while «stoped» leads to «stope» and is
    // dropped. The search in forms keeps out duplicates, such as the word asked for.
    for (const std::u16string& candidate : candidates) {
        std::u16string itsBase = candidate;
        Lemmatize(itsBase);
        if (itsBase == base && std::ranges::find(forms, candidate) == forms.end())
            forms.push_back(candidate);
    }
    return forms;
}

const EnglishLemmatizer& EnglishLemmatizer::GetInstance()
{
    static const EnglishLemmatizer lemmatizer;
    return lemmatizer;
}

const EnglishLemmatizer& GetEnglishLemmatizer()
{
    return EnglishLemmatizer::GetInstance();
}

} // namespace mvtm
