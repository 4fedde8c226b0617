/*
 * Translates one sentence's translation back into the source's language and formats the answer as
 * a page. request() first tries the translation memory and, when that gives nothing, sends the
 * text to the engine, whose answer receive() fetches later. Both routes fill the same result;
 * match tells them apart, with 0 for the engine, and styleSheet() and resultPage() choose colours
 * and classes by it. The connection got in openEngine() is also the sign by which closeEngine()
 * knows that there is something to undo.
 */
#include "client/trm/assist/back_translation.h"

#include "client/data/settings/app_param.h"
#include "client/trm/assist/result_page.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"

using namespace model;

namespace {

constexpr int PatternMatches = MemoryMatch::Pattern | MemoryMatch::PartialExact |
                               MemoryMatch::PartialPattern | MemoryMatch::AutomaticPattern;

// AutomaticPattern has no case of its own: it takes the default, as does a value that equals none
// of the cases.
DisplayColour colourOf(int match)
{
    switch (match) {
    case MemoryMatch::Exact:
        return DisplayColour::MemoryMatch;
    case MemoryMatch::Similar:
        return DisplayColour::Fuzzy;
    case MemoryMatch::Pattern:
        return DisplayColour::Pattern;
    case MemoryMatch::PartialExact:
        return DisplayColour::PartialPerfect;
    case MemoryMatch::PartialPattern:
        return DisplayColour::PartialPattern;
    default:
        return DisplayColour::AutoPattern;
    }
}

} // namespace

CverifyTranMgr::CverifyTranMgr(AssistHost& host, BackTranslationEngines& engines)
    : AssistRun(host, {.name = u"逆翻訳",
                       .noDocument = u"逆翻訳の対象の文書が開かれていません。",
                       .empty = u"逆翻訳対象の訳文が空です。",
                       .stopped = u"逆翻訳を中止しました。"}),
      engines(engines)
{}

bool CverifyTranMgr::begin(CeditNEditBase::SentenceRange& range)
{
    // Refused before anything is cleared, so the result of the last run stays whole.
    if (host.isScriptRunning())
        return false;
    // Narrows the caller's range: of several selected sentences only the first is worked on, since
    // result holds just one.
    range.last = range.first;
    result = {};
    match = 0;
    return true;
}

AssistRun::Outcome CverifyTranMgr::openEngine()
{
    // The opposite of the document's direction: an EJ document holds a J translation, which has to
    // go back by JE.
    direction = frame->edit().direction() == DirectionEJ ? DirectionJE : DirectionEJ;
    connection = engines.prepare(direction);
    if (!connection)
        return Outcome::EngineFailed;
    engines.setTranslating(direction, true);
    return Outcome::Done;
}

void CverifyTranMgr::closeEngine()
{
    // Null when openEngine() got no connection or this has run before; then the translating mark
    // was not set or is already off.
    if (!connection)
        return;
    engines.setTranslating(direction, false);
    connection = nullptr;
}

AssistRun::Outcome CverifyTranMgr::request(int sentence)
{
    EnginePhrases phrases;
    const std::string translation = frame->edit().model().GetTargetForBackTranslation(sentence, phrases);
    if (translation.empty())
        return Outcome::Empty;
    // The memory search takes only text, so a translation that carries phrases goes straight to
    // the engine.
    if (phrases.empty() && searchMemory(translation))
        return Outcome::Known;
    // Events handled during the search can close the window, which leaves frame null. Everything
    // below is for a window that is still there; a hit has returned above without needing one.
    if (!frame)
        return Outcome::Stopped;
    CMorvaneParam parameter;
    parameter.SetTranslateOriginalText(0, translation);
    parameter.SetTranslatePhraseOrg(std::move(phrases));
    parameter.SetTranslateCmdID(commandNumber(CommandId::BackTranslationAnswered));
    return send(EngineRequest::Translate, parameter, Outcome::NotSent);
}

bool CverifyTranMgr::searchMemory(const std::string& translation)
{
    const int matches = engines.memoryMatches(direction);
    TranslationMemory* const memory = matches ? frame->memory() : nullptr;
    // A busy memory counts like one without a match: the sentence goes to the engine instead of
    // waiting.
    if (!memory || memory->isBusy())
        return false;
    frame->status().flags |= DtrsStatus::AnsweredByMemory;
    // The flag stands only for the length of the search. frame is tested again afterwards because
    // the window may have closed meanwhile.
    const std::optional<TranslationMemory::Hit> hit = memory->TMSrch2(*connection, translation, matches);
    if (frame)
        frame->status().flags &= ~DtrsStatus::AnsweredByMemory;
    if (!hit)
        return false;
    match = hit->match;
    // Phrases are kept only for the kinds in PatternMatches; for an exact or similar match the
    // list stays empty and the markup has no spans.
    result = {hit->translation, match & PatternMatches ? hit->phrases : EnginePhrases()};
    return true;
}

AssistRun::Outcome CverifyTranMgr::receive()
{
    CMorvaneParam parameter;
    const Outcome outcome = send(EngineRequest::TranslateResult, parameter, Outcome::NoResult);
    // On failure result stays as begin() cleared it. match is still 0 here, since a memory hit
    // ends the request without the engine.
    if (outcome == Outcome::Done)
        result = {parameter.GetTranslateText(), parameter.GetTranslatePhraseTrs()};
    return outcome;
}

std::u16string CverifyTranMgr::styleSheet() const
{
    const CdataAppParam& settings = host.settings();
    const DesktopColours colours = host.colours();
    const Colour text = match ? settings.display.colour(colourOf(match)) : rgb(0, 0, 0);
    std::u16string rules =
        u"BODY { " +
        assist::css(colours, settings.backTranslation.font, settings.backTranslation.fontSize, text) +
        u" }\n";
    // The body has the colour of the match; the phrases of a pattern are set off from it in the
    // ordinary ink.
    if (match & PatternMatches)
        rules += u"span.phrs { color: " + assist::css(colours.ink(rgb(0, 0, 0))) + u"; }\n";
    // The numbered classes below occur only in the engine's answers, where match is 0.
    if (match)
        return rules;
    const Colour untranslated = settings.display.colour(DisplayColour::Untranslatable);
    constexpr DisplayColour phrases[] = {DisplayColour::F1, DisplayColour::F2, DisplayColour::F3,
                                         DisplayColour::F4};
    // Four depths have a background, numbers 0 to 3. A phrase nested deeper, such as phrs4, finds
    // no rule and shows the background of the phrase around it.
    for (std::size_t depth = 0; depth < std::size(phrases); ++depth) {
        const Colour background = colours.paper(settings.display.colour(phrases[depth]));
        const std::u16string number = platform::fromUtf8(std::to_string(depth));
        rules += u"span.phrs" + number + u", span.ntrn_phrs" + number + u" { background-color: " +
                 assist::css(background) + u"; }\nspan.ntrn_phrs" + number + u" { color: " +
                 assist::css(colours.readable(untranslated, background)) + u"; }\n";
    }
    return rules;
}

std::u16string CverifyTranMgr::resultPage() const
{
    // As the engine of each direction numbers phrases that it leaves as they are.
    const int untranslatedCode = direction == DirectionJE ? 12 : 4;
    const auto marks = match & PatternMatches ? MarkedText::Marks::Pattern : MarkedText::Marks::Nested;
    return assist::resultPage(host.colours(), styleSheet(), result.markup(marks, untranslatedCode));
}
