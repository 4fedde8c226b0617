/*
 * Goes through a document one sentence for each call of next, and gathers the dictionary terms of
 * its source together with what stands for them in the translation. ask puts two requests to the
 * engine: which terms the source holds, and where their equivalents lie in the target. collect
 * joins the two answers by their source words, judges each pair with match and keeps those that
 * the choice wants. `current`, `atEnd` and `failure` carry the state between calls.
 */
#include "client/tdic/terms/term_extractor.h"

#include "client/cmd/word_correspondence.h"
#include "platform/text/cp932.h"

#include <algorithm>

using namespace model;

namespace {

// Words that stand apart keep one blank between them.
std::string textAt(const std::string& translation, const EquivRecord& place)
{
    // Sorted in a copy, because the words need not come in the order of the text.
    std::vector<EquivRecord::Word> words(place.translation().begin(), place.translation().end());
    std::ranges::sort(words, {}, &EquivRecord::Word::start);
    std::string text;
    int end = -1;
    for (const EquivRecord::Word& word : words) {
        // A word outside the translation makes the whole result empty, which match reports as
        // Missing.
        if (word.start < 0 || word.length <= 0 || std::size_t(word.start + word.length) > translation.size())
            return {};
        // Words at 0 and 2, each 2 long, are joined directly; if the second starts at 3, a blank
        // goes between them.
        if (end >= 0 && word.start > end)
            text += ' ';
        text += translation.substr(std::size_t(word.start), std::size_t(word.length));
        end = word.start + word.length;
    }
    return text;
}

// A sentence may begin with the word.
bool isSameEnglish(std::string one, std::string other)
{
    // Only a capital A to Z at the very front is made small, in both copies: "Valve" equals
    // "valve", but "VALVE" does not.
    for (std::string* text : {&one, &other})
        if (!text->empty() && text->front() >= 'A' && text->front() <= 'Z')
            text->front() += 'a' - 'A';
    return one == other;
}

} // namespace

TermExtractor::TermExtractor(const EditContext& context, const CMorvaneDataDictList& dictionaries,
                             TermChoice choice)
    : context(context), dictionaries(dictionaries), ids(dictionaries.CreateYougoDicIDs()), choice(choice),
      window(context.view.lifetime())
{}

bool TermExtractor::next(CyougoExtractRecordList& terms)
{
    // False means stop, for one of three reasons: the window or the engine is gone, which sets
    // nothing; the end is reached, which sets `atEnd`; or ask failed, which sets `failure`. A
    // sentence without terms gives true, so the caller goes on.
    if (window.expired() || !context.engine())
        return false;
    CdataNBase& text = context.pane.model();
    if (current >= text.GetSentCount()) {
        atEnd = true;
        return false;
    }
    // Raised before the engine is asked, so a further call after a failure goes on with the next
    // sentence.
    ++current;
    if (platform::trimText(text.GetDisplayText(atSentence(current), Side::Source)).empty())
        return true;
    Answers answers;
    if (!ask(answers))
        return false;
    collect(answers, terms);
    return true;
}

bool TermExtractor::ask(Answers& answers)
{
    if (ids.empty()) {
        failure = u"用語週の辞書ID文字列の生成に失敗しました。";
        return false;
    }
    const LineAddress line = atSentence(current);
    CdataNBase& text = context.pane.model();
    CMorvaneBase& engine = *context.engine();
    const std::string source = text.PeekSourceForTranslation(line);
    answers.found.SetSentenceSearchDictionary(source, ids);
    if (!engine.Request(EngineRequest::SearchDictionary, &answers.found)) {
        failure = CmsgApi::LoadString(MessageId::TermSearchFailed, {engine.GetResultCode()});
        return false;
    }
    // No terms is no failure: `places` stays empty, and collect returns at once.
    if (answers.found.GetEquivArray().empty())
        return true;
    std::string info;
    (void)text.GetSentExtraData(line, info);
    // Both requests get the same source string, since collect compares the source words of the two
    // answers.
    answers.places.SetGuessAllEquiv(source, text.GetDisplayText(line, Side::Target), std::move(info), ids);
    if (engine.Request(EngineRequest::GuessEquivalents, &answers.places))
        return true;
    failure = CmsgApi::LoadString(MessageId::TermMatchFailed, {engine.GetResultCode()});
    return false;
}

void TermExtractor::collect(const Answers& answers, CyougoExtractRecordList& terms)
{
    const std::vector<DictionaryEquiv>&found = answers.found.GetEquivArray(),
          &places = answers.places.GetEquivArray();
    if (places.empty())
        return;
    const std::vector<std::string>&lines = answers.found.GetDictionaryLines(),
          &chosen = answers.places.GetDictionaryLines();
    const std::string translation = context.pane.model().GetDisplayText(atSentence(current), Side::Target);
    // The engine must be given the sentence's equivalents before usedMeaning asks about them. Once
    // for each sentence is enough.
    const bool isKnownToEngine =
        WordCorrespondence(context).SetEquivToEngine(current, WordCorrespondence::Messages::Hidden);
    for (std::size_t at = 0; at < places.size(); ++at) {
        const DictionaryEquiv& place = places[at];
        // This also keeps usedMeaning from taking the front of an empty list of source words.
        if (place.place.source().empty())
            continue;
        // The engine's own meaning comes first, then the dictionary line that came with the place.
        // If the translation is not the engine's own, both are passed over and match compares the
        // texts.
        std::optional<DictionaryMeaning> used;
        if (place.isTranslationOwn && isKnownToEngine)
            used = usedMeaning(place.place);
        if (place.isTranslationOwn && !used && at < chosen.size())
            used = DictionaryMeaning::of(chosen[at]);
        // Every entry with the same source words makes a term of its own, so one place can give
        // several, for instance from two dictionaries. Each entry is paired with its line by
        // index, hence the smaller size.
        for (std::size_t i = 0; i < std::min(found.size(), lines.size()); ++i) {
            if (!std::ranges::equal(place.place.source(), found[i].place.source()))
                continue;
            const auto [word, partOfSpeech, meaning] = DictionaryMeaning::of(lines[i]);
            CyougoExtractRecord term{.word = word,
                                     .translation = meaning,
                                     .partOfSpeech = partOfSpeech,
                                     .dictionary = isTerminology(place.dictionary) ? place.dictionary
                                                                                   : found[i].dictionary,
                                     .found = textAt(translation, place.place)};
            // isWanted reads the match, so it has to be set first.
            term.match = match(term, used);
            if (isWanted(term))
                terms.Add(std::move(term), {current, place.place});
        }
    }
}

// What the engine has taken the word for when it translated the sentence. It sees a term of several words as
// several; then, and when it did not translate the sentence, it does not know.
std::optional<DictionaryMeaning> TermExtractor::usedMeaning(const EquivRecord& place) const
{
    EquivRecord known;
    const auto number = WordCorrespondence(context).GetEquivAt(
        {atSentence(current), place.source().front().start, Side::Source}, known,
        WordCorrespondence::Messages::Hidden);
    if (!number || !std::ranges::equal(known.source(), place.source()))
        return std::nullopt;
    // The first of the offered words counts as the one in use. No answer or an empty list gives an
    // empty string, and then the whole meaning is given up below.
    const auto first = [&](EngineRequest request) {
        const auto answer = askForChoices(*context.engine(), request, {.number = *number});
        return answer && !answer->GetWordList().empty() ? answer->GetWordList().front().word : std::string();
    };
    DictionaryMeaning meaning{.word = {},
                              .partOfSpeech = first(EngineRequest::PartsOfSpeech),
                              .translation = first(EngineRequest::Equivalents)};
    return meaning.partOfSpeech.empty() || meaning.translation.empty() ? std::nullopt
                                                                       : std::optional(meaning);
}

TermMatch TermExtractor::match(const CyougoExtractRecord& term,
                               const std::optional<DictionaryMeaning>& used) const
{
    if (term.found.empty())
        return TermMatch::Missing;
    // A known meaning decides alone: the same translation with another part of speech differs,
    // whatever the text says. Otherwise the text found is compared, and a capital at its front is
    // overlooked only from Japanese to English.
    const bool agrees =
        used ? used->translation == term.translation && used->partOfSpeech == term.partOfSpeech
             : term.found == term.translation ||
                   (context.pane.direction() == DirectionJE && isSameEnglish(term.found, term.translation));
    return agrees ? TermMatch::Agrees : TermMatch::Differs;
}

bool TermExtractor::isWanted(const CyougoExtractRecord& term) const
{
    switch (choice) {
    case TermChoice::Agreeing:
        // Agreeing terms must come from a terminology dictionary; differing and missing ones may
        // come from others too.
        return isTerminology(term.dictionary) && term.match == TermMatch::Agrees;
    case TermChoice::Differing:
        return term.match == TermMatch::Differs;
    case TermChoice::Missing:
        return term.match == TermMatch::Missing;
    default:
        return true;
    }
}

bool TermExtractor::isTerminology(const std::string& dictionary) const
{
    const CMorvaneDataDict* known = dictionaries.GetAtByID(dictionary);
    // An ID that is not in the list counts as no terminology.
    return known && known->IsYougo();
}
