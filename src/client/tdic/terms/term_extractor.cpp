#include "client/tdic/terms/term_extractor.h"

#include "client/cmd/word_correspondence.h"
#include "platform/text/cp932.h"

#include <algorithm>

using namespace model;

namespace {

// Words that stand apart keep one blank between them.
std::string textAt(const std::string& translation, const EquivRecord& place)
{
    std::vector<EquivRecord::Word> words(place.translation().begin(), place.translation().end());
    std::ranges::sort(words, {}, &EquivRecord::Word::start);
    std::string text;
    int end = -1;
    for (const EquivRecord::Word& word : words) {
        if (word.start < 0 || word.length <= 0 || std::size_t(word.start + word.length) > translation.size())
            return {};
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
    if (window.expired() || !context.engine())
        return false;
    CdataNBase& text = context.pane.model();
    if (current >= text.GetSentCount()) {
        atEnd = true;
        return false;
    }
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
    if (answers.found.GetEquivArray().empty())
        return true;
    std::string info;
    (void)text.GetSentExtraData(line, info);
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
    const std::vector<std::string>& lines = answers.found.GetDictionaryLines();
    const std::string translation = context.pane.model().GetDisplayText(atSentence(current), Side::Target);
    const bool isKnownToEngine =
        WordCorrespondence(context).SetEquivToEngine(current, WordCorrespondence::Messages::Hidden);
    for (const DictionaryEquiv& place : places)
        for (std::size_t i = 0; i < std::min(found.size(), lines.size()); ++i) {
            if (place.place.source().empty() ||
                !std::ranges::equal(place.place.source(), found[i].place.source()))
                continue;
            const auto [word, partOfSpeech, meaning] = DictionaryMeaning::of(lines[i]);
            CyougoExtractRecord term{.word = word,
                                     .translation = meaning,
                                     .partOfSpeech = partOfSpeech,
                                     .dictionary = isTerminology(place.dictionary) ? place.dictionary
                                                                                   : found[i].dictionary,
                                     .found = textAt(translation, place.place)};
            term.match = match(term, place.place, isKnownToEngine);
            if (isWanted(term))
                terms.Add(std::move(term), {current, place.place});
        }
}

// The engine knows which word of its dictionaries it has used, and sees it behind an ending. It takes a term
// of several words for several; then, and when it did not translate the sentence, the texts tell.
TermMatch TermExtractor::match(const CyougoExtractRecord& term, const EquivRecord& place,
                               bool isKnownToEngine) const
{
    if (term.found.empty())
        return TermMatch::Missing;
    WordCorrespondence words(context);
    EquivRecord known;
    const auto number =
        isKnownToEngine ? words.GetEquivAt({atSentence(current), place.source().front().start, Side::Source},
                                           known, WordCorrespondence::Messages::Hidden)
                        : std::nullopt;
    if (number && std::ranges::equal(known.source(), place.source())) {
        CMorvaneBase& engine = *context.engine();
        const WordInCorrespondence word{.number = *number};
        const auto parts = askForChoices(engine, EngineRequest::PartsOfSpeech, word);
        const auto meanings = askForChoices(engine, EngineRequest::Equivalents, word);
        if (parts && meanings && !parts->GetWordList().empty() && !meanings->GetWordList().empty())
            return meanings->GetWordList().front().word == term.translation &&
                           parts->GetWordList().front().word == term.partOfSpeech
                       ? TermMatch::Agrees
                       : TermMatch::Differs;
    }
    const bool isSame = term.found == term.translation || (context.pane.direction() == DirectionJE &&
                                                           isSameEnglish(term.found, term.translation));
    return isSame ? TermMatch::Agrees : TermMatch::Differs;
}

bool TermExtractor::isWanted(const CyougoExtractRecord& term) const
{
    switch (choice) {
    case TermChoice::Agreeing:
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
    return known && known->IsYougo();
}
