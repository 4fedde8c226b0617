// What a verb means with this subject, this object and the words around it.
#include "outside/translation_server/ej_grammar.h"

#include "outside/translation_server/ej_word_lists.h"

#include <algorithm>
#include <utility>

namespace translation::ej {

// What hangs on the verb with this particle.
static std::vector<Pieces>::iterator endingWith(Clause& read, std::u16string_view text)
{
    // Compares the whole text of the last piece, so に matches a particle that is a piece of its
    // own and not, say, までに. With no match it gives adverbials.end(), which callers have to test
    // before using the result.
    return std::ranges::find_if(read.adverbials, [=](const Pieces& piece) {
        return !piece.empty() && piece.list.back().text == text;
    });
}

// Entry point for the sense of a verb. The rules below may put a new, plain predicate in place of
// the old one, so whether it ended in ている is noted first and the form is put back afterwards. A
// rule may also have chosen a predicate of the Aru or Polite kind, which stays as it is.
void Grammar::chooseSense(Clause& read, const VerbGroup& group) const
{
    if (isUsers(*group.verb)) {
        sayThingOnce(read, group);
        return;
    }
    const bool lasts =
        group.progressive && !group.passive && read.predicate && read.predicate->plain().ends_with(u"ている");
    chooseSenseHere(read, group);
    if (lasts && read.predicate->isVerb() && read.predicate->kindOf() != Predicate::Kind::Aru &&
        read.predicate->kindOf() != Predicate::Kind::Polite) // "She was cooking": 料理していた
        read.predicate = lasting(*read.predicate);
}

// Runs the rules in a fixed order on one shared clause. Each sees the subject, object and
// adverbials as those before it left them: once "it" is dropped here, a later rule that asks for a
// subject no longer applies, and once sayFondness has moved the object, it counts as empty.
void Grammar::chooseSenseHere(Clause& read, const VerbGroup& group) const
{
    chooseBusinessSense(read, group);
    const std::string& verb = group.verb->lemma;
    const bool isIt = read.subject && read.subject->head == "it";
    if (isIt && ((isOneOf(verb, {"take", "cost"}) && read.verbText == u"かかる") || // "It took three hours"
                 isOneOf(verb, {"rain", "snow"}) || read.verbText.starts_with(u"雨が") ||
                 read.verbText.starts_with(u"雪が")))
        read.subject.reset();
    if (isOneOf(verb, {"pass", "elapse"}) && read.subject && read.subject->time)
        read.subject->indefinite = true; // 3年が経った
    sayThingOnce(read, group);
    chooseSenseOfThing(read, group);
    chooseSenseByNeighbours(read, group);
    keepApart(read, group);
    chooseSenseOfParty(read, group);
    // isThanks is more than a test: where it says yes it has already rewritten the clause, and
    // nothing more is chosen.
    if (!isThanks(read, group))
        chooseSenseWithoutObject(read, group);
}

// 電源が切られる, but not 電源が電源を切られる: what the verb names already is said once.
void Grammar::sayThingOnce(Clause& read, const VerbGroup& group) const
{
    // Readies the clause for the last step of this method: "the oven is switched off" gets the
    // subject オーブンの電源, which then ends in the 電源 of 電源を切る, so the step below cuts that out and
    // leaves 切られる. A pronoun has nothing worth keeping before の, so 電源 replaces it.
    if (group.passive && read.verbText.starts_with(u"電源を") && read.subject && read.object.empty() &&
        !read.subject->pieces.text().ends_with(u"電源")) { // "the oven is switched off": オーブンの電源
        if (read.subject->pronoun)
            read.subject = NounPhrase{Pieces(u"電源"), "power"};
        else
            read.subject->pieces.add(u"の電源");
    }
    // 穴に穴を開ける: what is done is said once.
    if (const std::size_t object = read.verbText.find(u'を');
        object != Text::npos && read.predicate && !read.object.empty() &&
        read.object.text().ends_with(read.verbText.substr(0, object))) {
        // For 穴を開ける the を is at index 1: the text before it, 穴, is also the end of the object, and
        // the text from index 2, 開ける, becomes the verb. The grammar of the chosen entry goes along
        // so that the cut verb is inflected in the same way.
        const Choice* choice = choiceOf(*group.verb);
        const Predicate action = Predicate::of(read.verbText.substr(object + 1),
                                               choice ? std::string_view(choice->entry.grammar) : "");
        read.say(group.passive ? action.passive() : action);
    }
    if (const std::size_t object = read.verbText.find(u'を'); // 電源が切られる
        object != Text::npos && group.passive && read.predicate && read.subject && read.object.empty() &&
        read.subject->pieces.text().ends_with(read.verbText.substr(0, object))) {
        const Choice* choice = choiceOf(*group.verb);
        // Read before say replaces the predicate. The passive is built first and ている added to it:
        // 切る, 切られる, 切られている.
        const bool lasts = read.predicate->plain().ends_with(u"ている");
        const Predicate action = Predicate::of(read.verbText.substr(object + 1),
                                               choice ? std::string_view(choice->entry.grammar) : "")
                                     .passive();
        read.say(lasts ? action.progressive() : action);
    }
}

// What things do by themselves, and what has become of them.
void Grammar::chooseSenseOfThing(Clause& read, const VerbGroup& group) const
{
    // Rules on single verbs, tested one after another. An English verb with a particle may come as
    // one lemma, "come with", or as the bare verb with the particle as its neighbour, "fit" and
    // "in", and a rule has to ask in the way its verb comes.
    const std::string& verb = group.verb->lemma;
    if (verb == "apply" && read.object.empty() && !group.passive && read.subject && !read.subject->person)
        read.say(Predicate::of(u"適用される", "v1")); // rules do
    if (verb == "take" && read.object.empty() && !group.passive && !read.hasGap && read.subject &&
        !read.subject->person && group.verb->tag != Tag::Participle) {
        read.say(Predicate::of(u"かかる", "v5r")); // "The repair took so long"
        if (read.subject->head == "it")
            read.subject.reset();
    }
    if (verb == "come with" && !group.passive && !read.object.empty()) { // "comes with a bag": 袋が付属する
        read.isGiven = !read.lacksSubject; // but "the patch that comes with the tent": テントに付属する
        // Looks at the word right before the verb. After "and" the object takes が, as in
        // キッチンが付属する; without it, in "the patch that comes with the tent", the object is the thing
        // that the patch belongs to and takes に.
        const bool isRow =
            beside(*group.verb, -1).tag == Tag::Coordinator; // "overlook the lake and come with"
        if (read.lacksSubject)
            read.objectTo(isRow ? u"が" : u"に");
        read.say(Predicate::of(u"付属する", "vs"));
    }
    if (verb == "fit" && read.object.empty() && !group.passive &&
        isOneOf(beside(*group.verb, 1).lemma, {"in", "into"}))
        read.say(Predicate::of(u"入る", "v5r")); // "fits in the tray"
    if (verb == "cook" && read.object.empty() && !group.passive &&
        (read.imperative || (read.subject && read.subject->person)))
        read.say(group.progressive ? Predicate::of(u"料理する", "vs").progressive()
                                   : Predicate::of(u"料理する", "vs")); // "never cook inside the tent"
    if (verb == "move" && read.object.empty() && group.progressive && group.modal.empty() && read.subject &&
        !read.subject->person)
        read.say(Predicate::of(u"動く", "v5k").progressive()); // "while the belt is moving"
    // 元に戻す has a に of its own, so a second goal would give ケースに元に戻す; the shorter verb leaves one.
    if (read.verbText == u"元に戻す" && endingWith(read, u"に") != read.adverbials.end())
        read.say(Predicate::of(u"戻す", "v5s")); // "put them back in the case"
    if (verb == "go" && beside(*group.verb, 1).lemma == "on" && read.subject &&
        read.subject->head.ends_with("light"))
        read.say(Predicate::of(u"つく", "v5k")); // "the light goes on"
    if (verb == "break" && group.passive && !group.hasAgent && isOneOf(group.modal, {"may", "might"}))
        read.say(Predicate::of(u"壊れる", "v1").progressive());    // "the bulb may be broken"
    if (verb == "sound" && !read.object.empty() && !group.passive) // "sounds an alarm"
        read.say(Predicate::of(u"鳴らす", "v5s"));
    // Here "depend on" is one lemma and the cause is the object. chooseSenseOfParty does the same
    // for the bare "depend", whose cause is an adverbial in に.
    if (verb == "depend on" && !read.sense && read.subject && !read.subject->person && !read.object.empty()) {
        read.objectTo(u"によって"); // "depends on the size": サイズによって異なる
        read.say(Predicate::of(u"異なる", "v5r"));
    }
    if (verb == "work on" && read.subject && !read.subject->person && !read.subject->pronoun) {
        read.objectTo(u"で"); // "The mouse works on any surface"
        read.say(Predicate::of(u"使える", "v1"));
    }
    // What is reached is a goal in Japanese, so the subject moves to the adverbials with に. An
    // empty NounPhrase takes its place: read.subject still holds a value afterwards, so isThing in
    // chooseSenseByNeighbours has to ask whether it is empty.
    if (verb == "reach" && group.passive && !group.hasAgent && read.subject && !read.subject->empty()) {
        read.adverbials.push_back(std::exchange(read.subject, NounPhrase())->pieces.add(u"に"));
        read.say(Predicate::of(u"達する", "vs-s")); // "The limit has been reached": 上限に達した
    }
    if (verb == "do" && group.passive && !group.hasAgent && group.modal.empty() && read.subject &&
        !read.subject->person && !read.past && !group.perfect && read.adverbials.empty())
        read.say(Predicate::of(u"終わる", "v5r")); // "when the washing is done"
}

// "likes coffee" コーヒーが好き, "loves swimming" 泳ぐことが大好き, "You will like it" 気に入る
void Grammar::sayFondness(Clause& read, const VerbGroup& group) const
{
    const std::string& verb = group.verb->lemma;
    const Choice* meaning = choiceOf(*group.verb);
    // The liked thing stands outside the clause, so there is no object to mark. 好きな has one form,
    // put before the noun, and could not show the past, negative, modal or progressive that are
    // kept out here.
    const bool isOfThing = // "the song I like": 好きな歌
        read.hasGap && read.object.empty() && read.subject && meaning && meaning->dictionary == 1 &&
        !read.past && !read.negative && !group.progressive && group.modal.empty() && !is(Tag::Coordinator) &&
        !read.sense && isOneOf(verb, {"like", "love"});
    if (isOfThing)
        return read.say(Predicate(verb == "like" ? u"好きな" : u"大好きな", Predicate::Kind::Aru));
    const bool isUsual = meaning && meaning->dictionary == 1 && !read.quoted && !group.passive &&
                         !read.hasGap && !read.imperative && !group.progressive &&
                         !isOneOf(group.modal, {"would", "would like to"});
    if (!isUsual || read.object.empty())
        return;
    const bool isLater =
        isOneOf(group.modal, {"will", "may", "might"}) || // "I hope you like it"
        std::any_of(words.data(), group.verb, [](const EnglishWord& word) { return word.lemma == "hope"; });
    if (verb == "like" && isLater) {
        read.objectTo(u"を");
        read.say(Predicate::of(u"気に入る", "v5r"));
        return;
    }
    // Judged by the single word after the verb, so a name there does not count and goes on to 大好き.
    const std::string& loved = beside(*group.verb, 1).lemma; // 彼を愛している
    if (verb == "love" && isOneOf(loved, {"you", "him", "her", "them", "me", "us", "each other"})) {
        read.say(Predicate::of(u"愛する", "vs-s").progressive());
        return;
    }
    // 好き and the others are not verbs and mark the liked thing with が: コーヒー leaves the object,
    // gets が and goes to the head of the adverbials. The object is empty from here on.
    read.adverbials.insert(read.adverbials.begin(),
                           std::exchange(read.object, {}).add(u"が")); // コーヒーよりお茶が
    read.say(Predicate(verb == "like"   ? u"好き"
                       : verb == "love" ? u"大好き"
                       : verb == "hate" ? u"大嫌い"
                                        : u"嫌い",
                       Predicate::Kind::Copula));
}

// "I wonder if it will rain": 雨が降るだろうかと思う
static void askOneself(Clause& read)
{
    if (!read.object.text().ends_with(u'か'))
        return;
    // A reference to the last piece, so before has to be worked out ahead of the assignment that
    // overwrites it. In 雨が降るかどうか the piece is かどうか and before is 雨が降る; the piece becomes だろうかと and
    // 思う follows.
    Text& joint = read.object.list.back().text;
    const bool asksWhether = joint == u"かどうか";
    const Text before = read.object.text().substr(0, read.object.text().size() - joint.size());
    // After another question the last character decides: なぜ怒っているか has る before か, which is in the
    // list, and gets のだろうかと; 誰か has 誰, which is not, and gets だろうかと.
    const bool isDeed = !asksWhether && !before.empty() && // なぜ怒っているのだろうか, but 誰だろうか
                        std::u16string_view(u"うくぐすつぬぶむるたい").find(before.back()) != Text::npos;
    joint = isDeed ? u"のだろうかと" : u"だろうかと";
    read.quoted = true;
    read.say(Predicate::of(u"思う", "v5u"));
}

// "point it at", "take it to", "keep it in": the words behind the verb decide.
void Grammar::chooseSenseByNeighbours(Clause& read, const VerbGroup& group) const
{
    const std::string& verb = group.verb->lemma;
    // Searches from the verb to the grammar's position at, not to the end of the sentence, so a
    // word further on does not count.
    const auto has = [&](std::string_view lemma) {
        return std::any_of(group.verb, words.data() + at,
                           [&](const EnglishWord& word) { return word.lemma == lemma; });
    };
    const bool isSomebody = read.subject && read.subject->person;
    if (group.passive && group.verb->surface == u"born")
        read.say(Predicate::of(u"生まれる", "v1"));
    if (verb == "call" && !group.passive && read.object.empty() && !read.hasGap && isSomebody) {
        const Text plain = read.predicate->plain(); // "hasn't called yet"
        const bool lasts = plain.ends_with(u"ている") || plain.ends_with(u"でいる");
        const Predicate phones = Predicate::of(u"電話する", "vs");
        read.say(lasts ? phones.progressive() : phones);
    }
    if (verb == "work" && isSomebody && !group.passive &&
        read.verbText.starts_with(u"作動")) // "works as a driver"
        read.say(Predicate::of(u"働く", "v5k").progressive());
    if (verb == "freeze" && read.imperative && read.object.empty()) // "Do not freeze"
        read.say(Predicate::of(u"冷凍する", "vs"));
    if (verb == "lose" && group.passive && !group.hasAgent && isSomebody && !read.past) // "I think I'm lost"
        read.say(Predicate::of(u"道に迷う", "v5u").progressive());
    if (verb == "play" && read.object.empty() && !read.hasGap && !group.passive && isSomebody &&
        read.verbText == u"再生する")
        read.say(group.progressive ? Predicate::of(u"遊ぶ", "v5b").progressive()
                                   : Predicate::of(u"遊ぶ", "v5b"));
    if (isOneOf(verb, {"think", "think of", "think about"}) && !group.progressive &&
        read.object.text() == u"何") { // "What did you think of it?"
        read.adverbials.insert(read.adverbials.begin(), {u"どう", read.object.list.front().word});
        read.object = {};
        const Predicate thinks = Predicate::of(u"思う", "v5u");
        read.say(group.progressive ? thinks.progressive() : thinks);
    }
    // With a number in the object, the sum is what is paid. The thing bought may also have come
    // with を, and two in one clause would clash, so that one turns into に.
    if (verb == "pay" && !group.passive && std::ranges::any_of(read.object.text(), isNumeral))
        for (Pieces& bought : read.adverbials) // "paid twenty dollars for this hat": 帽子に20ドルを
            if (!bought.empty() && bought.list.back().text == u"を")
                bought.list.back().text = u"に";
    if (verb == "move" && read.object.empty() && isSomebody && read.verbText == u"移動する" &&
        read.adverbials.size() < 2 && std::ranges::none_of(read.adverbials, [](const Pieces& piece) {
            return piece.text().ends_with(u'に');
        }))
        read.say(Predicate::of(u"動く", "v5k")); // "we could hardly move"
    if (isOneOf(verb, {"like", "love", "hate", "dislike"}))
        sayFondness(read, group);
    if (verb == "wonder" && !group.passive)
        askOneself(read);
    if (isOneOf(verb, {"reach", "call", "contact"}))
        for (Pieces& number : read.adverbials) // "reach me at this number": この番号で
            if (number.text().ends_with(u"番号に"))
                number.list.back().text = Text(u"で");
    if (group.passive && !group.hasAgent && isSomebody &&
        isOneOf(verb, {"kill", "injure", "wound", "hurt"})) // nobody need have done it
        read.say(Predicate::of(verb == "kill" ? u"死亡する" : u"負傷する", "vs"));
    if (isOneOf(verb, {"point", "aim"}) && has("at") && !read.object.empty()) // "point it at the wall"
        read.say(Predicate::of(u"向ける", "v1"));
    if (verb == "turn" && read.object.empty() && read.verbText == u"曲がる" && read.subject &&
        !read.subject->person && !group.passive) {
        const bool stopped = read.predicate && read.predicate->plain().ends_with(u"ている");
        read.say(stopped ? Predicate::of(u"回る", "v5r").progressive() : Predicate::of(u"回る", "v5r"));
    }
    const bool isThing =
        read.subject && !read.subject->person && !read.subject->pronoun && !read.subject->empty();
    if (verb == "work" && beside(*group.verb, 1).lemma == "with" && !group.passive &&
        read.object.empty()) // "works with tablets"
    {
        const bool isPartner = std::any_of(group.verb, words.data() + at, [](const EnglishWord& word) {
            return namesPerson(word) || isAmong(Words::Party, word.lemma); // "work with your company"
        });
        const bool isTogether = std::ranges::any_of( // "the people I work with"
            read.adverbials, [](const Pieces& piece) { return piece.text() == u"一緒に"; });
        // The first match wins. 一緒に outranks the rest; a thing as subject gives 使える ("the app
        // works with tablets"), then a person or firm behind the verb gives 仕事をする, and 作業する is
        // what remains. A thing stays out of the progressive below, since 使える already tells of a
        // state.
        const Predicate works = isTogether  ? Predicate::of(u"働く", "v5k")
                                : isThing   ? Predicate::of(u"使える", "v1")
                                : isPartner ? Predicate::of(u"仕事をする", "vs-i")
                                            : Predicate::of(u"作業する", "vs");
        read.say(group.progressive && !isThing ? works.progressive() : works);
    }
    const bool isBrought = std::any_of(group.verb, words.data() + at, [](const EnglishWord& word) {
        return word.lemma == "to" && word.tag == Tag::Preposition;
    });
    if (verb == "take" && has("seriously") && !read.object.empty()) { // "takes your privacy very seriously"
        std::erase_if(read.adverbials, [](const Pieces& piece) {
            return piece.text().find(u"深刻に") != Text::npos || piece.text().find(u"真剣に") != Text::npos;
        });
        read.say(Predicate::of(u"重視する", "vs").progressive());
    }
    const bool isInto = std::any_of(group.verb, words.data() + at,
                                    [](const EnglishWord& word) { return word.lemma == "into"; });
    if (isInto && !group.passive && !read.object.empty() && isOneOf(verb, {"take", "bring"}) &&
        (read.verbText == u"取る" || read.verbText == u"持って来る"))
        read.say(Predicate::of(u"持ち込む", "v5m")); // "take one bag into the exam room"
    const std::string moved = read.object.empty() || read.object.list.back().word == NoWord
                                  ? std::string()
                                  : wordOf(read.object.list.back().word).lemma;
    // Vehicles go first: "down to the lower level" has a "to" as well, and the next branch would
    // have the escalator carried there.
    if (verb == "take" && isOneOf(moved, {"escalator", "elevator", "lift", "cable car"})) {
        read.say(Predicate::of(u"乗る", "v5r")); // "Take the escalator down to the lower level"
    } else if (verb == "take" && isBrought && !read.object.empty() && read.verbText == u"取る")
        read.say(Predicate::of(u"持って行く", "v5k-s")); // "take the car to a garage"
    if (verb == "take" && isBrought && group.passive && !group.hasAgent && read.verbText == u"取る") {
        // The subject is what gets moved: children are led, 連れて行かれる, a parcel is carried, 運ばれる.
        const Predicate taken =
            isSomebody ? Predicate::of(u"連れて行く", "v5k-s") : Predicate::of(u"運ぶ", "v5b");
        read.say(taken.passive()); // "Lost children are taken to the desk"
    }
    if (verb == "remember" && isOneOf(group.modal, {"can", "could"}) && read.verbText == u"覚える")
        read.say(Predicate::of(u"思い出す", "v5s")); // "I can't remember where it is"
    if (isOneOf(verb, {"taste", "smell"}) && beside(*group.verb, 1).lemma == "of" &&
        !read.adverbials.empty() && read.object.empty()) { // "tastes of garlic"
        // 味がする and においがする contain a noun, so what it tastes of hangs on that noun with の:
        // ニンニクの味がする. The last piece of the last adverbial is overwritten, which takes it to be the
        // particle.
        read.adverbials.back().list.back().text = Text(u"の");
        read.say(Predicate::of(verb == "taste" ? u"味がする" : u"においがする", "vs-i"));
    }
    if (verb == "hold" && has("against") && !read.object.empty())
        read.say(Predicate::of(u"当てる", "v1"));
    // Two signs of storing: a place out of reach, or an "in" after the verb. "in good condition",
    // "in order" and "in mind" also have "in" but name no place, so they keep 保つ.
    const bool isStored = endingWith(read, u"の手の届かない所に") != read.adverbials.end() ||
                          (has("in") && !has("condition") && !has("order") && !has("mind"));
    if (verb == "keep" && (group.passive || !read.object.empty()) && read.complement.empty() &&
        read.verbText == u"保つ" && isStored)
        read.say(group.passive ? Predicate::of(u"保管する", "vs").passive()
                               : Predicate::of(u"保管する", "vs")); // "keep it in the refrigerator"
    if (const auto source = endingWith(read, u"によって");
        verb == "power" && group.passive && source != read.adverbials.end()) {
        // The passive goes as well: 電池で動く says what makes it run, and によって would mark a doer.
        source->list.back().text = Text(u"で"); // "is powered by batteries"
        read.say(Predicate::of(u"動く", "v5k"));
    }
}

// "Keep away from the fire", "keep it away from heat"
void Grammar::keepApart(Clause& read, const VerbGroup& group) const
{
    const std::string& verb = group.verb->lemma;
    const auto far = std::ranges::find_if(
        read.adverbials, [](const Pieces& piece) { return piece.text().ends_with(u"離して"); });
    const bool isApart = far != read.adverbials.end() && !read.object.empty() && !group.passive;
    if (verb == "keep" && read.object.empty() && !group.passive && far != read.adverbials.end()) {
        // 離して has three characters; cutting the last two leaves 離, and れて makes it 離れて. い then
        // supplies いる, so the whole is 離れている. The change also matters below: the phrase no longer
        // matches から離して there, and おく does not overwrite this.
        far->list.back().text = far->list.back().text.substr(0, far->list.back().text.size() - 2) + u"れて";
        read.say(Predicate(u"い", Predicate::Kind::Ichidan)); // "Keep away from the fire": 離れていてください
    } else if (isOneOf(verb, {"move", "step"}) && read.object.empty() && !group.passive &&
               far != read.adverbials.end()) {
        // Takes off all three characters of 離して, since 離れる says it as the verb: 壁から離れる.
        far->list.back().text.resize(far->list.back().text.size() - 3);
        read.say(Predicate::of(u"離れる", "v1")); // "move away from the wall"
    }
    // An object gives 離しておく. A passive clause, "must be kept away from heat", fails isApart and
    // gets to おく by the piece から離して.
    if (verb == "keep" &&
        (isApart || endingWith(read, u"から離して") != read.adverbials.end())) // "keep it away from heat"
        read.say(Predicate::of(u"おく", "v5k"));
}

// Verbs that mean one thing of people and companies, another of machines.
void Grammar::chooseSenseOfParty(Clause& read, const VerbGroup& group) const
{
    const std::string& verb = group.verb->lemma;
    if (const auto cause = endingWith(read, u"に"); verb == "depend" && cause != read.adverbials.end() &&
                                                    read.subject &&
                                                    !read.subject->person) { // "depends on the size"
        cause->list.back().text = u"によって";
        read.say(Predicate::of(u"異なる", "v5r"));
    }
    if (verb == "look" && read.imperative && read.object.empty())
        read.say(Predicate::of(u"見る", "v1"));
    const bool hasSpan = std::ranges::any_of(
        read.adverbials, [](const Pieces& piece) { return piece.text().ends_with(u"日まで"); });
    if (verb == "run" && read.object.empty() && hasSpan) // "The year runs from April to March"
        read.say(Predicate::of(u"続く", "v5k"));
    const bool isBusiness = std::ranges::any_of(words, [](const EnglishWord& word) {
        return isOneOf(word.lemma,
                       {"company", "firm", "subsidiary", "business", "group", "airline", "retailer"});
    });
    if (verb == "operate" && read.object.empty() && !group.passive && !read.hasGap && isBusiness)
        read.say(Predicate::of(u"事業を行う", "v5u"));
    if (verb == "meet" && read.object.empty() && !read.hasGap && !group.passive && read.subject &&
        !read.subject->pronoun && read.adverbials.size() < 2 && isAmong(Words::Party, read.subject->head))
        read.say(Predicate::of(u"会合を開く", "v5k")); // "The committee meets twice a year"
    if (verb == "meet" && read.hasGap && read.object.empty() && !group.passive) // "whom you met"
        read.say(Predicate::of(u"会う", "v5u"));
    if (verb == "find" && read.subject && read.subject->head == "you" && group.modal == "will" &&
        !read.adverbials.empty() && !read.object.empty()) { // "You will find the number on the back"
        // ある wants its place with に: 背面で becomes 背面に. まで also ends in で, but there it is part of
        // another particle.
        Text& place = read.adverbials.back().list.back().text;
        if (place.ends_with(u'で') && !place.ends_with(u"まで")) // 背面に, 穴の後ろに
            place.back() = u'に';
        read.subject = NounPhrase{std::exchange(read.object, {})};
        read.say(Predicate(u"ある", Predicate::Kind::Aru));
    }
    const bool isFrom = std::ranges::any_of(read.adverbials, [](const Pieces& piece) {
        return !piece.empty() && piece.list.back().text == u"から";
    });
    // In the passive a sound comes from somewhere; otherwise news does. "We have not heard from
    // you" is negative and perfect and gets ている, 連絡を受けていない, as the silence still goes on.
    if (verb == "hear" && read.object.empty() && isFrom && !read.hasGap &&
        group.passive) // "Noise is heard from it"
        read.say(Predicate::of(u"聞こえる", "v1"));
    else if (verb == "hear" && read.object.empty() && isFrom && !read.hasGap)
        read.say(read.negative && group.perfect ? Predicate::of(u"連絡を受ける", "v1").progressive()
                                                : Predicate::of(u"連絡を受ける", "v1")); // "hear from you"
    // The counterpart of the "work" rule in chooseSenseByNeighbours: there a person turns 作動 into
    // 働く, here a thing turns 働く into 作動する. Nouns from Words::Party are left out, since a committee
    // works as people do.
    const bool isMachine = read.subject && !read.subject->person && !read.subject->pronoun &&
                           !isAmong(Words::Party, read.subject->head);
    if (isMachine && verb == "work" && read.verbText == u"働く" && read.object.empty())
        read.say(group.progressive ? Predicate::of(u"作動する", "vs").progressive()
                                   : Predicate::of(u"作動する", "vs"));
}

// "Any help would be appreciated"
bool Grammar::isThanks(Clause& read, const VerbGroup& group) const
{
    // Turns the clause round as well as answering: what is appreciated moves from subject to
    // object, because in Japanese the speaker gives thanks for it. With the subject gone and the
    // object filled, the rules for clauses without an object have nothing to work on.
    const std::string& verb = group.verb->lemma;
    if (verb == "appreciate" && group.passive && group.modal.empty() && read.subject) {
        read.object = std::exchange(read.subject, std::nullopt)->pieces; // "Your help was much appreciated"
        read.say(Predicate(u"感謝いたし", Predicate::Kind::Polite));
        // The thanks are given now, even for "was appreciated", and "much" goes with the
        // adverbials because 感謝いたします is a set phrase.
        read.past = false;
        read.adverbials.clear();
        return true;
    }
    if (verb == "appreciate" && group.passive && group.modal == "would" && read.subject) {
        read.object = std::exchange(read.subject, std::nullopt)->pieces; // "Any help would be appreciated"
        leaveOut(read.object, u"任意の");
        read.say(Predicate(u"いただけると幸い", Predicate::Kind::Copula));
        read.adverbials.clear();
        return true;
    }
    return false;
}

// "The door opens", "the lamp turns off": nobody does it.
void Grammar::chooseSenseWithoutObject(Clause& read, const VerbGroup& group) const
{
    const std::string& verb = group.verb->lemma;
    // A modal ends it here too, so "may turn off" keeps the sense it had.
    if (!read.object.empty() || group.passive || !group.modal.empty() || !read.subject)
        return;
    const bool isPerson = read.subject->person;
    if (!isPerson && !read.subject->pronoun && verb == "open" && read.verbText == u"開ける")
        read.say(Predicate::of(u"開く", "v5k")); // the door does
    // "it" counts as a light: "it turns on" gives つく, while "the oven turns on" gives 電源が入る.
    const bool isLight = read.subject->head.ends_with("light") ||
                         isOneOf(read.subject->head, {"lamp", "light", "led", "indicator", "screen",
                                                      "display", "backlight", "heater", "it"});
    if (!isPerson && isOneOf(verb, {"turn on", "switch on"})) // the lamp does it by itself
        read.say(isLight ? Predicate::of(u"つく", "v5k") : Predicate::of(u"電源が入る", "v5r"));
    else if (!isPerson && isOneOf(verb, {"turn off", "switch off"}))
        read.say(isLight ? Predicate::of(u"消える", "v1") : Predicate::of(u"電源が切れる", "v1"));
    else if (isPerson && isOneOf(verb, {"play", "run"})) { // programs run, people too
        // Replaces the sense whatever it was before, and so has to build the progressive anew:
        // 遊んでいる, 走っている.
        const Predicate action =
            verb == "play" ? Predicate::of(u"遊ぶ", "v5b") : Predicate::of(u"走る", "v5r");
        read.say(group.progressive ? action.progressive() : action);
    }
}

} // namespace translation::ej
