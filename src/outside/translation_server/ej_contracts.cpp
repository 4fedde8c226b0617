// What contracts, terms and reports say in their own way: remarks between commas, what is deemed, clause
// numbers, figures beside those of the year before.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_numbers.h"

#include "outside/translation_server/ej_word_lists.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

// The match is on the exact word, so of the plurals only "laws", "rules", "regulations" and
// "terms" count. basisParticle uses this to give "under" its particle, and readNothingIn to tell a
// rule from a place.
bool isRule(const std::string& noun)
{
    return isOneOf(noun, {"laws",       "rules",     "rule",    "regulations", "agreement", "contract",
                          "law",        "section",   "clause",  "act",         "policy",    "warranty",
                          "regulation", "terms",     "program", "scheme",      "license",   "provision",
                          "article",    "paragraph", "plan",    "lease"});
}

// The tests run in order and the first that fits decides. An empty text means that the pair has no
// particle of its own here: "under" with "contract" gives に基づいて, but "under" with "table" gives
// nothing.
Text basisParticle(const std::string& preposition, const std::string& noun)
{
    if (preposition == "under" && isRule(noun))
        return u"に基づいて";
    if (isOneOf(preposition, {"with", "upon"}) &&
        isOneOf(noun, {"consent", "approval", "permission", "authorization"}))
        return u"を得て";
    // The list holds the exceptions. A noun that isn't on it is taken as a source of information,
    // so "according to the survey" gives によると, while "according to the plan" falls through to the
    // empty text.
    if (preposition == "according to" && // others are followed: "according to the instructions"
        !isOneOf(noun, {"plan",          "schedule",  "instruction", "instructions", "manual",     "rule",
                        "contract",      "agreement", "law",         "direction",    "directions", "size",
                        "number",        "weight",    "type",        "procedure",    "recipe",     "need",
                        "standard",      "guideline", "requirement", "regulation",   "method",     "term",
                        "specification", "policy",    "condition",   "age",          "order",      "color",
                        "temperature",   "step",      "custom",      "wish",         "section",    "article",
                        "clause",        "terms",     "setting",     "model",        "usage",      "use",
                        "length",        "height",    "distance",    "amount",       "quantity",   "drawing",
                        "diagram",       "label",     "provision",   "provisions",   "paragraph",  "value",
                        "date",          "name",      "category",    "priority",     "ability",    "level",
                        "taste",         "season",    "weather",     "material",     "template",   "formula",
                        "regulations",   "rules",     "guidelines"}))
        return u"によると";
    if (preposition == "at" && isOneOf(noun, {"expense", "cost", "risk"}))
        return u"で"; // "store them at the buyer's expense"
    // Only the exact noun "notice" counts, with any of the four prepositions: "upon notice" gives
    // により.
    return isOneOf(preposition, {"with", "upon", "on", "by"}) && noun == "notice" ? u"により" : u"";
}

// 第5条, 第2項. Other texts have sections without such a name.
Text Grammar::unitOfContract(const std::string& noun) const
{
    // Sections, clauses and articles share 条, while paragraphs and subsections share 項, so the
    // English distinction within each group is lost.
    static constexpr std::pair<std::string_view, std::u16string_view> units[] = {{"section", u"条"},
                                                                                 {"clause", u"条"},
                                                                                 {"article", u"条"},
                                                                                 {"paragraph", u"項"},
                                                                                 {"subsection", u"項"}};
    // All of `words` is searched, not just what stands near the noun: a single "shall" or a party
    // to a contract anywhere in it is enough.
    const bool isContract = std::ranges::any_of(words, [](const EnglishWord& word) {
        // Only the last word of a lemma is compared with the list, so "purchase agreement" counts
        // as "agreement". Without a blank, rfind gives npos, and npos + 1 wraps round to 0, which
        // leaves the whole lemma.
        return word.lemma == "shall" || isAmong(Words::Party, word.lemma) ||
               isOneOf(
                   word.lemma.substr(word.lemma.rfind(' ') + 1),
                   {"agreement", "contract", "obligation", "provision", "law", "act", "liability", "terms"});
    });
    return isContract ? Text(valueFor(units, noun)) : Text();
}

// ", including part-time staff": パートタイムのスタッフを含む
bool Grammar::addExample(NounPhrase& phrase)
{
    // `at` must stand on the comma, with the preposition one word on and its noun behind that.
    // Nothing is consumed before all of this holds, so the caller can try another reading after
    // false.
    if (!isWord(",") || !is(Tag::Preposition, 1) || !beginsNoun(2) || phrase.pronoun || phrase.empty() ||
        !isOneOf(words[at + 1].lemma, {"including", "including but not limited to", "such as", "excluding",
                                       "except for", "with the exception of", "other than"}))
        return false;
    // Passes the comma, so that nounModifier starts at the preposition. What it returns goes in
    // front of the phrase, because Japanese puts modifiers before their noun.
    ++at;
    phrase.pieces = nounModifier(phrase).add(phrase.pieces);
    // A second comma belongs to the remark only if the main verb comes next, as in "staff,
    // including part-time staff, are". Otherwise it stays unread, since it may separate the items
    // of a list or two clauses.
    const bool goesOn = is(Tag::Verb, 1) || is(Tag::Be, 1) || is(Tag::Modal, 1) || is(Tag::Have, 1);
    at += isWord(",") && goesOn ? 1 : 0;
    return true;
}

// "a small number of customers": 少数の顧客, "a number of issues": いくつかの問題
bool Grammar::countsLoosely(NounPhrase& phrase)
{
    // "a" is the entry for a plain "a number of". The other keys are adjectives, and "grow" and
    // "increase" stand beside their -ing forms so that either lemma is found.
    static constexpr std::pair<std::string_view, std::u16string_view> amounts[] = {
        {"a", u"いくつかの"},
        {"small", u"少数の"},
        {"large", u"多数の"},
        {"great", u"多数の"},
        {"limited", u"限られた数の"},
        {"growing", u"ますます多くの"},
        {"increasing", u"ますます多くの"},
        {"grow", u"ますます多くの"},
        {"increase", u"ますます多くの"}};
    if (at < 2 || !beginsNoun(1))
        return false;
    // The adjective can be a word of its own or part of the head. With the head "number" the word
    // before it is looked up, which may be the article itself; with the head "small number" it is
    // "small".
    const std::string before =
        phrase.head == "number" ? earlier(2).lemma : phrase.head.substr(0, phrase.head.find(' '));
    // The article has to be "a", either directly before the counted word or one further back. "The
    // number of customers" is a real count, so it gets no amount and the method returns false.
    const bool isIndefinite = earlier(2).lemma == "a" || (at > 2 && earlier(3).lemma == "a");
    const Text amount(isIndefinite ? valueFor(amounts, before) : u"");
    if (amount.empty())
        return false;
    // earlier() counts back from `at`, so this number has to be taken before `at` moves on.
    const int number = earlier(1).number;
    ++at;
    // The phrase is replaced and not extended: its head is now the thing counted, so later tests
    // on the head see "customer" instead of "number".
    phrase = simpleNoun();
    phrase.pieces = Pieces(amount, number).add(phrase.pieces);
    return true;
}

// "the same rights as employees": 従業員と同じ権利
bool Grammar::addSameAs(NounPhrase& phrase)
{
    const auto isSame = [](const EnglishWord& word) { return word.lemma == "same"; };
    // The search for "same" covers at most the four words before "as": with `at` at 6 it looks at
    // words 2 to 5. Near the start it begins at word 0, so that the subtraction can't wrap round.
    const auto from = words.begin() + static_cast<std::ptrdiff_t>(at > 4 ? at - 4 : 0);
    if (!isWord("as") || !beginsNoun(1) || phrase.empty() || endsAsSubject(1) ||
        std::none_of(from, words.begin() + static_cast<std::ptrdiff_t>(at), isSame))
        return false;
    // Keeps the number of "as" for the と that stands for it, and steps past it so that simpleNoun
    // starts at the thing compared with.
    const int as = words[at++].number;
    // The phrase already holds 同じ権利, so putting 従業員と before it completes the comparison.
    phrase.pieces = simpleNoun().pieces.add(u"と", as).add(phrase.pieces);
    return true;
}

// "all warranties, express or implied": 明示または黙示の
bool Grammar::addAlternatives(NounPhrase& phrase)
{
    struct Pair
    {
        std::u16string_view first, second, japanese;
    };
    // Rows are compared with the surface and in this order of words, so every form and order needs
    // a row of its own: "written or oral" and "oral or written" have one each, but "implied or
    // express" isn't found.
    static constexpr Pair pairs[] = {
        {u"express", u"implied", u"明示または黙示の"}, {u"expressed", u"implied", u"明示または黙示の"},
        {u"direct", u"indirect", u"直接または間接の"}, {u"written", u"oral", u"書面または口頭の"},
        {u"oral", u"written", u"口頭または書面の"},    {u"new", u"used", u"新品または中古の"}};
    // This is the offset of the first adjective: 1 behind the comma, 2 if "either" or "whether"
    // stands between, and 0 if there is no comma at all.
    const std::size_t first = isWord(",") ? (isWord("either", 1) || isWord("whether", 1) ? 2 : 1) : 0;
    // The check that a word exists at first + 2 must come before the search below, which reads
    // that word without asking.
    if (!first || !is(Tag::Coordinator, first + 1) || !peek(first + 2) || phrase.empty())
        return false;
    const auto pair = std::ranges::find_if(pairs, [&](const Pair& row) {
        return words[at + first].surface == row.first && words[at + first + 2].surface == row.second;
    });
    if (pair == std::end(pairs))
        return false;
    phrase.pieces = Pieces(Text(pair->japanese), words[at + first].number).add(phrase.pieces);
    // Passes everything up to the second adjective. For ", express or implied" `first` is 1, so
    // `at` moves by 4; with "whether" it moves by 5.
    at += first + 3;
    return true;
}

// "the purposes described above": 上記の目的
bool Grammar::addMention(NounPhrase& phrase)
{
    const bool isAbove = isWord("above", 1);
    // If a noun follows, "below" is a preposition, as in "listed below the table", and the words
    // are left to other readings.
    if (!is(Tag::Participle) || !(isAbove || isWord("below", 1)) || beginsNoun(2) || phrase.empty() ||
        !isOneOf(words[at].lemma, {"describe", "list", "mention", "state", "specify", "define", "show",
                                   "set forth", "set out", "name", "give", "note", "refer to", "outline"}))
        return false;
    // Only "above" or "below" decides the wording. The participle isn't translated itself, so
    // "listed above" and "described above" both become 上記の, which carries the participle's number.
    phrase.pieces = Pieces(isAbove ? u"上記の" : u"下記の", words[at].number).add(phrase.pieces);
    at += 2;
    return true;
}

// "may, at its discretion, extend", "The Seller, at its own expense, shall": what stands between the commas.
bool Grammar::readInserted(Clause& read, const VerbGroup& group)
{
    // The comma counts as opening an insertion only if a verb group has begun or a subject has
    // been read; otherwise there would be nothing for it to interrupt.
    if (!isWord(",") || !is(Tag::Punctuation) || !(group.begun || read.subject) ||
        !(is(Tag::Adverb, 1) || is(Tag::Preposition, 1)))
        return false;
    // Starts behind the adverb or preposition at offset 1 and looks for the next punctuation of
    // whatever kind; the next step asks whether it is a comma.
    std::size_t close = 2;
    while (peek(close) && !is(Tag::Punctuation, close))
        ++close;
    // Tag::Punctuation stands here for "no way to go on": it is taken if the closing mark isn't a
    // comma or nothing follows it, and it fails the test below.
    const Tag next = isWord(",", close) && peek(close + 1) ? words[at + close + 1].tag : Tag::Punctuation;
    // After "may" only the rest of the verb group can follow, so a second modal or "do" is
    // accepted only if the group hasn't begun, as in "The Seller, at its own expense, shall".
    const bool goesOn = next == Tag::Verb || next == Tag::Be || next == Tag::Have ||
                        (!group.begun && (next == Tag::Modal || next == Tag::Do));
    if (!goesOn)
        return false;
    // `end` is drawn in to the closing comma for a while, so that the phrases read below can't run
    // on into the main verb. The old value has to be put back before a successful return.
    const std::size_t outer = std::exchange(end, at + close);
    ++at;
    while (peek()) {
        const std::size_t start = at;
        read.times.push_back(is(Tag::Preposition) && (beginsNoun(1) || is(Tag::Ing, 1))
                                 ? prepositionPhrase(OfVerb)
                                 : plainWord(words[at++]));
        // Leaves the loop if nothing was consumed; without this it would never end.
        if (at == start)
            break;
    }
    // Uses the narrowed `end`, so it has to come before `end` is restored. It puts `at` behind the
    // closing comma even if the loop stopped early.
    at = end + 1;
    end = outer;
    return true;
}

// "shall be deemed a waiver", "is considered confidential": とみなされる
bool Grammar::readDeemed(Clause& read, const EnglishWord& verb)
{
    if (!isOneOf(verb.lemma, {"deem", "consider", "regard as", "treat as", "view as"}))
        return false;
    Pieces state;
    // An adjective that modifies a following noun is left to the noun branch: "considered
    // confidential" is read here, "considered confidential information" below.
    if (is(Tag::Adjective) && !isModifier(0)) {
        Text quality = adjectiveText(words[at]).text();
        // と follows a plain noun or stem, so a final な or の is cut off. A quality ending in た
        // needs もの behind it to become something that と can mark.
        if (quality.ends_with(u'な') || quality.ends_with(u'の'))
            quality.pop_back();
        else if (quality.ends_with(u'た')) // 承認されたものとみなされる
            quality += u"もの";
        state = {quality, words[at++].number};
    } else if (is(Tag::Participle) && !isModifier(0)) { // "is deemed accepted"
        // The state is what has been done to the subject, hence passive and past: "accepted" gives
        // 承認されたもの.
        state = {verbOf(words[at], true).passive().past() + u"もの", words[at].number};
        ++at;
    } else if (beginsNoun()) {
        state = nounPhrase(true).pieces;
    } else {
        return false;
    }
    // Every verb of the list ends in the same みなされる. What the subject is deemed to be goes in as
    // an adverbial with と.
    read.adverbials.push_back(state.add(u"と"));
    read.say(Predicate::of(u"みなす", "v5s").passive());
    return true;
}

// "The new plant allows us to cut costs": 新しい工場により、コストを削減できる
bool Grammar::makesPossible(Clause& read, const Clause& action) const
{
    // Only a thing can be the means expressed by により. A person or a party to the contract who
    // allows something is giving permission, so those sentences are refused.
    const bool isThing = read.subject && !read.subject->person && !read.subject->empty() &&
                         !isAmong(Words::Party, read.subject->head);
    if (!isThing || read.group.passive || read.negative || !action.predicate || !action.predicate->isVerb())
        return false;
    // The doer is the object of "allow". It is compared as finished text, so the pronouns are
    // fetched in the current style, or they might not match.
    const Text doer = read.object.text();
    const bool isKnownDoer =
        doer == pronoun("us", style) || doer == pronoun("you", style) || doer == pronoun("me", style);
    // Takes the old subject away and puts it at the front as the means. This has to come before
    // the doer is set as the new subject.
    read.front.push_back(std::exchange(read.subject, std::nullopt)->pieces.add(u"により、"));
    // "us", "you" and "me" are left unsaid. Anyone else becomes the subject, and has to be moved
    // there before read.object is overwritten with the object of the action.
    if (!isKnownDoer)
        read.subject = NounPhrase{std::move(read.object)};
    read.object = action.object;
    read.complement = action.complement;
    read.sharingObject = action.sharingObject;
    read.adopt(action);
    read.verbWord = action.verbWord;
    // The potential form carries the meaning of "allow", so the verb itself disappears: 削減する
    // becomes 削減できる.
    read.say(action.predicate->potential());
    return true;
}

// "ensure that all workers are insured": 保険に入っているようにする
bool Grammar::assure(Clause& read, Clause state)
{
    while (is(Tag::Coordinator) && isWord("that", 1) && state.predicate) { // "… and that it is dry"
        const EnglishWord& joint = words[at];
        // Passes both the joining word and "that", so that clause() starts at the next subject.
        at += 2;
        Clause next = clause();
        // What was read so far goes to the front of the next clause, which then becomes the state.
        // After the loop only the last clause still needs an ending, however many were joined.
        next.front.insert(next.front.begin(), linked(state, joint));
        state = std::move(next);
    }
    read.adverbials.push_back(finish(state, Ending::Attributive).add(u"ように"));
    read.say(Predicate::of(u"する", "vs-i"));
    return true;
}

// "rose 8% to 42 million dollars": 8%増加し、4200万ドルとなった
void Grammar::sayNewAmount(Clause& read, const VerbGroup& group) const
{
    // The sentence is left as it is unless an active verb of change stands without object or
    // modal; with a modal, the stem form used below would lose its meaning.
    if (!group.verb || group.passive || !read.object.empty() || !read.predicate ||
        !read.predicate->isVerb() || !group.modal.empty() ||
        !isAmong(Words::ChangingByAmount, group.verb->lemma))
        return;
    const auto hasDigit = [](const Piece& piece) {
        return std::ranges::any_of(piece.text, [](char16_t c) { return c >= u'0' && c <= u'9'; });
    };
    // An extent such as "by 8%" joins the adverbials for the time being, so that one search finds
    // the change whether or not "by" was said.
    const bool hadExtent = !read.extent.empty();
    if (hadExtent) // "by 8%"
        read.adverbials.push_back(std::exchange(read.extent, {}));
    const auto change = std::ranges::find_if(
        read.adverbials, [](const Pieces& piece) { return !piece.empty() && piece.text().ends_with(u'%'); });
    // The new amount is a phrase with a digit whose last piece is に, as in 4200万ドルに. That piece
    // has to stand alone, because it is exchanged for と below.
    const auto reached = std::ranges::find_if(read.adverbials, [&](const Pieces& piece) {
        return piece.list.size() > 1 && piece.list.back().text == u"に" &&
               std::ranges::any_of(piece.list, hasDigit);
    });
    // Both the change and the new amount are needed. If one is missing, the extent is taken back
    // from the end of the list, where it was pushed, and the clause is as it was before.
    if (change == read.adverbials.end() || reached == read.adverbials.end()) {
        if (hadExtent)
            read.extent = std::move(read.adverbials.back()), read.adverbials.pop_back();
        return;
    }
    // The change and the stem of the old verb, 8% and 増加し、, go before the rest. The new amount
    // then becomes the complement of なる, so the verb is said before the predicate is replaced.
    read.before.add(*change).add(read.predicate->stemForm() + u"、", read.verbWord);
    read.complement = *reached;
    read.complement.list.back().text = u"と";
    // The phrases are compared by address and not by text, so a third phrase with the same words
    // stays. Both have been copied by now, so they can go.
    std::erase_if(read.adverbials,
                  [&](const Pieces& piece) { return &piece == &*change || &piece == &*reached; });
    read.say(Predicate::of(u"なる", "v5r"));
}

// "the period from January to March": 1月から3月までの期間
bool Grammar::addSpan(NounPhrase& phrase)
{
    // Two forms are read here: a superlative with "in" or "for" and a number of years, and a noun
    // such as "period" with "from". This flag is part of the loop's condition, so the loop doesn't
    // run for the second.
    const bool isSpanOfYears = is(Tag::Preposition) && (isWord("in") || isWord("for")) &&
                               is(Tag::Number, 1) && is(Tag::Noun, 2) && isTime(words[at + 2].lemma) &&
                               !phrase.empty();
    // Walks back from the preposition to the nearest determiner, so a superlative in an earlier
    // phrase doesn't count. Testing i before lowering it also ends the walk at word 0.
    for (std::size_t i = at; isSpanOfYears && i-- > 0 && words[i].tag != Tag::Determiner;)
        if (words[i].form == EnglishForm::Superlative || words[i].lemma == "most") {
            const int joint = words[at++].number; // "the hottest summer in ten years": 10年で最も暑い夏
            phrase.pieces = simpleNoun().pieces.add(u"で", joint).add(phrase.pieces);
            return true;
        }
    // Only nouns that name a stretch of time take the span, so "a letter from January" isn't read
    // here.
    if (!isWord("from") || !beginsNoun(1) || !isOneOf(phrase.head, {"period", "term", "years", "months"}))
        return false;
    // This clause is only a holder: readSpanOfTime writes 1月から3月まで into its complement, and の ties
    // that to the noun. If the reading fails, `at` has already been put back there.
    Clause span;
    if (!readSpanOfTime(span))
        return false;
    phrase.pieces = span.complement.add(u"の").add(phrase.pieces);
    return true;
}

// "298 million a year earlier": 1年前の2億9800万
bool Grammar::addYearBefore(NounPhrase& phrase)
{
    // counterOf has to know the unit, since the wording is built from it: 年 gives 1年前の. peek(2)
    // comes first, because the word at that offset is read below.
    const bool isSpan = (isWord("a") || isWord("one")) && peek(2) && !counterOf(words[at + 1].lemma).empty();
    // The word just before must be a number, so this is read only behind a figure such as "298
    // million".
    if (!isSpan || phrase.empty() || earlier(1).tag != Tag::Number ||
        !(words[at + 2].surface == u"earlier" || words[at + 2].surface == u"ago" ||
          words[at + 2].surface == u"before"))
        return false;
    phrase.pieces =
        Pieces(u"1" + counterOf(words[at + 1].lemma) + u"前の", words[at + 1].number).add(phrase.pieces);
    at += 3;
    return true;
}

// "concluded that it works": 結論付けた, not 締結した
void Grammar::saySenseWithThat(Clause& read, const std::string& verb) const
{
    // Each branch replaces the predicate with the sense the verb has before a "that" clause. For a
    // verb not named here, what was chosen earlier stays.
    if (verb == "conclude")
        read.say(Predicate::of(u"結論付ける", "v1"));
    else if (verb == "think" && !read.group.passive)
        read.say(Predicate::of(u"思う", "v5u"));
    else if (verb == "find" && read.subject && !read.subject->person && !read.subject->pronoun)
        read.say(Predicate::of(u"明らかにする", "vs-i")); // "The survey found that"
    else if (verb == "find") // "checked the goods and found that two were missing"
        read.say(Predicate::of(u"確認する", "vs"));
    else if (verb == "hold") // courts do
        read.say(Predicate::of(u"判断する", "vs"));
    else if (verb == "see" && read.past && !read.object.empty()) { // "saw that it was snowing"
        // 気付く takes に for what is noticed, so the particle of the object has to change along with
        // the verb.
        read.objectTo(u"に");
        read.say(Predicate::of(u"気付く", "v5k"));
    } else if (isOneOf(verb, {"realize", "realise"})) {
        read.objectTo(u"に");
        read.say(Predicate::of(u"気付く", "v5k"));
    } else if (verb == "note")
        read.say(Predicate::of(u"指摘する", "vs"));
    else if (verb == "suggest" && read.subject && !read.subject->person && !read.subject->pronoun)
        read.say(Predicate::of(u"示唆する", "vs").progressive());
}

// "You may cancel", but "you may notice": that happens.
bool Grammar::isAllowed(const Clause& read, const VerbGroup& group) const
{
    // read.subject is used without a test, so the caller must have read a subject.
    const std::string& who = read.subject->head;
    // Animals and chess pieces are listed because rules give them permission too: "the king may
    // move". A pronoun counts only if it is "you" or one of the words listed.
    const bool isSomebody = who == "you" || (read.subject->person && !read.subject->pronoun) ||
                            isOneOf(who, {"everyone", "everybody", "anyone", "anybody", "dog", "pet", "wolf",
                                          "piece", "king", "queen", "pawn", "knight", "rook", "bishop"});
    if (!group.verb)
        return false;
    // Only the first word of the lemma is compared, so "feel dizzy" is found as "feel". Without a
    // blank, find gives npos and the whole lemma is kept.
    const std::string act = group.verb->lemma.substr(0, group.verb->lemma.find(' ')); // "feel dizzy"
    // True means permission, false that something may happen. "Change" is let through even as a
    // harming verb if it has an object, since "you may change the date" is something one does.
    return isSomebody && !group.passive && !group.perfect && group.verb->tag != Tag::Have &&
           (!isAmong(Words::Harming, group.verb->lemma) || (act == "change" && !read.object.empty())) &&
           !isAmong(Words::Saying, group.verb->lemma) &&
           !isOneOf(act, {"need",      "notice", "see",    "experience", "find",   "hear",    "incur",
                          "encounter", "want",   "wish",   "receive",    "get",    "wonder",  "like",
                          "prefer",    "face",   "become", "miss",       "suffer", "feel",    "be",
                          "lose",      "faint",  "vomit",  "bleed",      "sweat",  "develop", "forget"});
}

// "Any amendment must …", "not … to any third party": "any" says nothing there.
void Grammar::leaveAnyOut(Clause& read) const
{
    // If the style has its own wording for "any", 任意の is kept everywhere and none of the changes
    // below apply.
    if (style.wordings.contains("any"))
        return;
    const bool isDenied = read.negative || read.group.negative || (read.subject && read.subject->negative);
    const auto saysAny = [](const Piece& piece) { return piece.text == u"任意の"; };
    // "Any" means a free choice with "can", or when "fine" or "ok" has just been read behind a
    // form of "be". Denials, questions and conditions are excluded, as "any" says something else
    // there.
    const bool isFree =
        !isDenied && !read.question && !inCondition &&
        (read.group.modal == "can" || (read.group.copula && read.group.modal.empty() && at > 0 &&
                                       isOneOf(earlier(1).lemma, {"fine", "ok", "okay"})));
    const auto sayWhichever = [&](Pieces& thing) { // "You can use any computer": どのコンピューターでも
        // The source word is checked as well as the text, so that 任意の from another English word
        // isn't changed. A phrase of one piece has no noun for どの to stand before.
        if (!isFree || thing.list.size() < 2 || !saysAny(thing.list.front()) ||
            thing.list.front().word == NoWord || wordOf(thing.list.front().word).lemma != "any")
            return false;
        thing.list.front().text = u"どの";
        thing.add(u"でも");
        return true;
    };
    if (read.subject)
        sayWhichever(read.subject->pieces);
    // With でも the object takes no を, so it moves to the adverbials and leaves the object empty.
    // The test for a quotation comes first, because sayWhichever already changes the phrase.
    if (!read.quoted && sayWhichever(read.object))
        read.adverbials.push_back(std::exchange(read.object, {}));
    // A subject that consists of 任意の alone is kept, or the sentence would lose its subject.
    if (read.subject && read.subject->pieces.list.size() > 1)
        std::erase_if(read.subject->pieces.list, saysAny);
    if (read.imperative && read.group.verb && isOneOf(read.group.verb->lemma, {"remove", "wipe off", "wipe"}))
        leaveOut(read.object, u"任意の"); // "remove any remaining dust"
    // "is not good at anything": 何も得意ではない, "isn't interested in anything": 何にも
    const auto denyAnything = [&](Pieces& piece) {
        // The limits on the length admit 何か with a particle of one to four characters and keep
        // longer phrases out.
        const Text text = piece.text();
        if (!isDenied || text.size() < 3 || text.size() > 6 || !text.starts_with(u"何か") ||
            piece.list.front().word == NoWord || wordOf(piece.list.front().word).lemma != "anything")
            return;
        // What follows the two characters of 何か is the particle. が and を give way to も, so 何かを
        // becomes 何も; others stay, so 何かに becomes 何にも.
        const Text particle = text.substr(2);
        piece = {particle == u"が" || particle == u"を" ? Text(u"何も") : u"何" + particle + u"も",
                 piece.list.front().word};
    };
    // denyAnything is applied to the adverbials alone. A phrase it has rewritten is down to one
    // piece, so the removal of 任意の below passes it by.
    for (Pieces& piece : read.adverbials) {
        denyAnything(piece);
        if (isDenied && piece.list.size() > 2)
            leaveOut(piece, u"任意の");
        if (isDenied && piece.text() == u"誰でもに") // "never told anyone my secret"
            piece = {u"誰にも", piece.list.front().word};
    }
}

// "the same day", "the following week"; empty for others.
std::pair<Text, std::size_t> Grammar::neighbouringDay() const
{
    static constexpr std::pair<std::string_view, std::u16string_view> which[] = {
        {"same", u"同じ"}, {"next", u"翌"}, {"following", u"翌"}, {"previous", u"前"}};
    static constexpr std::pair<std::string_view, std::u16string_view> spans[] = {{"day", u"日"},
                                                                                 {"week", u"週"},
                                                                                 {"month", u"月"},
                                                                                 {"year", u"年"},
                                                                                 {"business day", u"営業日"},
                                                                                 {"working day", u"営業日"}};
    // `at` isn't moved here. The second value says how many words the expression takes, so that
    // the caller can step over it.
    if (!isWord("the") || !peek(1))
        return {};
    const std::string& second = words[at + 1].lemma;
    const std::size_t blank = second.find(' '); // "next day" can be one word
    const bool isJoined = blank != std::string::npos;
    // "The" is counted too: "the next day" takes 3 words, or 2 if "next day" is one word.
    const std::size_t length = isJoined ? 2 : 3;
    // A noun behind the expression means that it only modifies, as in "the next day delivery", and
    // "of" means that the phrase goes on. Neither is a time by itself.
    if (!peek(length - 1) || is(Tag::Noun, length) || isWord("of", length))
        return {};
    const Text first(valueFor(which, second.substr(0, blank)));
    const Text span(valueFor(spans, isJoined ? second.substr(blank + 1) : words[at + 2].lemma));
    // The length is filled in even if one of the words wasn't found, so the text is what tells
    // whether there was a match. "The following week" gives 翌 + 週 + に and 3.
    return {first.empty() || span.empty() ? Text() : first + span + u"に", length};
}

// "Working hours are from 9 a.m. to 5 p.m."
bool Grammar::readSpanOfTime(Clause& read)
{
    // The first word is passed without a look, so the caller must already know that it is "from".
    // Its place is kept for the way back and for the number of から.
    const std::size_t start = at++;
    NounPhrase from = nounPhrase(false);
    // The first noun has to be a time or something counted, so "from Tokyo to Osaka" isn't taken
    // for a span. On failure `at` returns to "from", as if nothing had been read.
    if (!(isWord("to") || isWord("until")) || !beginsNoun(1) || !(from.time || from.counted)) {
        at = start;
        return false;
    }
    const int to = words[at++].number;
    read.complement =
        from.pieces.add(u"から", words[start].number).add(nounPhrase(false).pieces).add(u"まで", to);
    return true;
}

// Ends what was said with a 、 and goes on with this, which is true of the same time.
void Grammar::goOnWith(Draft& draft, Clause next)
{
    // The tense is copied while draft.open is still the earlier clause. That clause ends in its
    // stem, which shows no tense, so the last clause has to carry it for both.
    next.past = draft.open->past;
    close(draft, Ending::Stem);
    draft.text.add(u"、");
    draft.open = std::move(next);
}

// ", up 4.1% from the previous year": 前年比4.1%増
bool Grammar::readComparedFigure(Draft& draft)
{
    Clause figure;
    const bool tellsChange = // "fell to 3 million, down from 4 million" says it already
        draft.open->group.verb && isAmong(Words::ChangingByAmount, draft.open->group.verb->lemma);
    // This form has only the earlier figure, not the size of the change, so it says 130からの増加. A
    // number must follow "from"; `at` then skips "up from".
    if (!tellsChange && (isWord("up") || isWord("down")) && isWord("from", 1) && is(Tag::Number, 2)) {
        const EnglishWord& change = words[at]; // "received 214 applications, up from 130 last year"
        at += 2;
        figure.complement = nounPhrase(true).pieces.add(u"からの").add(
            change.lemma == "up" ? u"増加" : u"減少", change.number);
        // The predicate is a copula without words of its own, because the complement already says
        // everything.
        figure.predicate = Predicate({}, Predicate::Kind::Copula);
    } else if (!readChange(figure)) {
        return false;
    }
    goOnWith(draft, std::move(figure));
    return true;
}

// "up 4.1% from the previous year", also behind "was"
bool Grammar::readChange(Clause& figure)
{
    const bool rises = isWord("up");
    // An amount must follow directly, so "up from 130" is refused here. Nothing has been consumed
    // at this point.
    if (!(rises || isWord("down")) || !(is(Tag::Number, 1) || amountWords(1)))
        return false;
    const int change = words[at++].number;
    // English names the amount first and Japanese the base. The amount is therefore held back
    // until the base is in the complement: 前年比, then 4.1%, then 増.
    Pieces amount = simpleNoun().pieces;
    // The base is optional. Without it "up 4.1%" still becomes 4.1%増.
    if ((isWord("from") || isWord("on") || isWord("over") || isWord("compared with") ||
         isWord("compared to")) &&
        beginsNoun(1)) {
        const int base = words[at++].number;
        figure.complement = nounPhrase(true).pieces.add(u"比", base);
    }
    figure.complement.add(amount).add(rises ? u"増" : u"減", change);
    figure.predicate = Predicate({}, Predicate::Kind::Copula);
    return true;
}

// ", the lowest level in ten years": says more about what was said.
bool Grammar::readApposition(Draft& draft)
{
    // Looks ahead without moving to see where the remark stops. It counts only if it runs to the
    // full stop or the end of the text; another comma, a relative or a joining word rules it out.
    std::size_t last = 0;
    while (peek(last) && !is(Tag::Punctuation, last) && !is(Tag::Relative, last) &&
           !is(Tag::Coordinator, last))
        ++last;
    const bool isEnd = !peek(last) || isWord(".", last);
    const std::size_t length = measureLength(0);
    if (isEnd && length && comparativeLength(length) == 1 && draft.open->subject && !draft.open->imperative &&
        isOneOf(words[at + length].lemma, {"more", "less", "fewer"})) { // ", 30 percent more than expected"
        // The amount is read first because it stands first in English, but it is added behind the
        // thing compared with: more than expected, then 30 percent, then 多.
        const Pieces by = readExcess(length);
        const EnglishWord& more = words[at++];
        Clause excess;
        excess.adverbials.push_back(readOtherThing().add(by));
        excess.verbWord = more.number;
        // The adjective is given by its stem, and "less" and "fewer" share 少な.
        excess.predicate = Predicate(more.lemma == "more" ? u"多" : u"少な", Predicate::Kind::Adjective);
        goOnWith(draft, std::move(excess));
        return true;
    }
    const bool isMultiple =
        is(Tag::Number) && isWord("time", 1) && isWord("the", 2); // ", twice the expected level"
    if (!(is(Tag::Determiner) || isMultiple) || !isEnd || endsAsSubject(0) || draft.open->imperative ||
        !draft.open->subject)
        return false;
    // earlier(1) is the comma, so the word before it is two back. A capital letter marks it as a
    // name, and isTime keeps out words such as months, which are written with one too.
    const EnglishWord& named = earlier(2); // "has bought Harlow, a maker of garden tools": what Harlow is
    const bool isOfName = named.tag == Tag::Noun && !named.surface.empty() && named.surface.front() >= u'A' &&
                          named.surface.front() <= u'Z' && !isTime(named.lemma);
    Clause remark;
    NounPhrase what = nounPhrase(true);
    // Nouns such as "maker" may be marked as persons but can just as well name a company, so they
    // are taken up again with これ and not with この人.
    const bool isPerson =
        what.person && !isOneOf(what.head, {"maker", "producer", "supplier", "provider", "operator",
                                            "developer", "distributor", "retailer", "publisher"});
    remark.complement = std::move(what.pieces);
    // The rest goes into a clause of its own, so that its phrases can be changed before they are
    // adopted: に becomes で, as the years are the range of the comparison.
    Clause rest;
    readRest(rest, nullptr, false);
    for (std::vector<Pieces>* phrases : {&rest.times, &rest.adverbials})
        for (Pieces& phrase : *phrases)
            if (!phrase.empty() && phrase.list.back().text == u"に") // 10年で最も低い
                phrase.list.back().text = Text(u"で");
    remark.adopt(rest);
    remark.predicate = Predicate({}, Predicate::Kind::Copula);
    // A remark about a name becomes a sentence of its own. Joined with 、 it would speak of the
    // earlier subject, the buyer instead of what was bought. Here the tense isn't carried over, as
    // it is by goOnWith.
    if (isOfName) {
        close(draft, Ending::Final);
        draft.text.add(u"。");
        remark.subject = NounPhrase{Pieces(isPerson ? u"この人" : u"これ", NoWord), "this"};
        draft.open = std::move(remark);
        return true;
    }
    goOnWith(draft, std::move(remark));
    return true;
}

// Whether the noun takes する: 修理, 決定.
bool Grammar::namesAction(const std::string& noun) const
{
    // Takes the first word with this lemma and only its first choice. A noun that doesn't occur in
    // `words` counts only if it is one of the three listed.
    const auto word = std::ranges::find(words, noun, &EnglishWord::lemma);
    return isOneOf(noun, {"offer", "statement", "proposal"}) ||
           (word != words.end() && !word->choices.empty() && word->choices.front().entry.grammar == "vs");
}

// "Nothing in this clause limits …": この条項のいかなる規定も
bool Grammar::readNothingIn(Clause& read)
{
    // This is the offset of the noun behind "in": 2 for "nothing in this clause", 3 for "nothing
    // contained in this clause", and 0 if neither form is there.
    const std::size_t rule = isWord("in", 1) ? 2 : is(Tag::Participle, 1) && isWord("in", 2) ? 3 : 0;
    if (!isWord("nothing") || !rule || !beginsNoun(rule))
        return false;
    const int nothing = words[at].number;
    // Both looks at the head have to come before `at` moves. With a participle such as
    // "contained", the noun is taken for a document whatever it is.
    const bool isPlace =
        !is(Tag::Participle, 1) && !isRule(headBehind(rule)) && // "in the house"
        !isOneOf(headBehind(rule), {"document", "schedule", "exhibit", "appendix", "guideline", "code",
                                    "deed", "addendum", "amendment", "notice", "condition", "subsection"});
    at += rule;
    NounPhrase subject = simpleNoun();
    // In both forms the subject is marked negative, since the English verb has no "not" and the
    // denial would otherwise be lost. The head is replaced too, so that later tests don't see the
    // house or the clause.
    if (isPlace) {
        subject.pieces.add(u"の中のものは何も", nothing);
        subject.head = "nothing";
        subject.negative = true;
        read.subject = std::move(subject);
        return true;
    }
    subject.pieces.add(u"のいかなる規定", nothing);
    subject.head = "provision";
    subject.negative = true;
    read.subject = std::move(subject);
    return true;
}

// "to close the shop and to sell it", "to pay on time and not to keep pets". `isAvoided`: whether "not"
// stands before the first; then whether it denies the last.
Clause Grammar::actionsJoined(bool& isAvoided)
{
    Clause action = clause(false);
    for (;;) {
        // This is the offset of "to", which moves from 1 to 2 if "not" stands behind the joining
        // word.
        const std::size_t to = is(Tag::Not, 1) ? 2 : 1;
        if (!is(Tag::Coordinator) || isWord("but") || !is(Tag::To, to) ||
            !(is(Tag::Verb, to + 1) || is(Tag::Be, to + 1)) || !action.predicate)
            return action;
        const EnglishWord& joint = words[at];
        // Passes the joining word, "not" if there is one, and "to", so that the next clause starts
        // at its verb.
        at += to + 1;
        Clause next = clause(false);
        // "Not" reaches over "or" only if the second action has no "not" of its own and both are
        // verbs. isAvoided then stays true, and the caller's denial of the last verb covers both.
        const bool deniesBoth = isAvoided && to == 1 && joint.lemma == "or" && next.predicate &&
                                next.predicate->isVerb() && action.predicate->isVerb();
        if (deniesBoth) { // "not to copy it or to sell it": コピーしたり売ったりしない
            action.alternates = true;
            next.predicate = Predicate(next.predicate->past() + u"り", Predicate::Kind::Suru);
        } else {
            // A "not" before the action turns its own denial round, so two of them cancel out. In
            // "to pay on time and not to keep pets" the first stays positive and isAvoided becomes
            // true for the second.
            action.negative = action.negative != isAvoided;
            isAvoided = to == 2;
        }
        // The denial or the form with り has to be settled before this, because linked() turns the
        // action into text in front of the next one. A third action then finds the first two
        // already joined.
        next.before = linked(action, joint).add(next.before);
        action = std::move(next);
    }
}

} // namespace translation::ej
