/*
 * Writes into the target side of one sentence: a whole engine result, or a text in place of some
 * units. Within a step the first change is Action::New and later ones are Action::Continued, which
 * ties them together.
 */
#include "client/cmd/sentence_result.h"

#include "outside/morvane/engine_parameter.h"

using namespace model;

bool storeTranslation(CdataNBase& text, int sentence, const CMorvaneParam& result,
                      const EnginePhrases& sourcePhrases, std::uint16_t flags)
{
    const LineAddress line = atSentence(sentence);
    text.FlushCurrent(); // what was typed before is another step
    if (text.SetText(line, Side::Target, result.GetTranslateText(), Action::New) < 0)
        return false;
    const std::string& info = result.GetTranslateInfo();
    // An analysis above MaxEngineBlock is stored as an empty one; the phrases still go in.
    const int stored = text.SetExtraData(line, info.size() <= MaxEngineBlock ? info : std::string(),
                                         &sourcePhrases, &result.GetTranslatePhraseTrs(), true);
    text.SetSentFlags(line, flags | SentenceFlag::Translated, Action::Continued);
    return stored >= 0;
}

void replaceInTranslation(CdataNBase& text, int sentence, int unit, int units, const std::string& replacement,
                          Action action)
{
    const LineAddress line = atSentence(sentence);
    const std::string stored = NormalizeText(replacement, false);
    if (action == Action::New)
        text.FlushCurrent();
    // In before out: an emptied text would lose more than these units.
    text.InsertTextWithAttrs(line, unit, Side::Target, stored, {}, action);
    // The old units now lie behind the insertion: with unit 4, units 3 and a stored size of 5,
    // units 9 to 11 go. The size must be that of the normalized text, which is what was inserted.
    if (units > 0)
        text.DeleteChars(line, unit + int(stored.size()), Side::Target, units, Action::Continued);
}
