/*
 * Collects the word pairs of the selected sentences through the engine of the document's window
 * and shows them as one page. openEngine() marks the window as translating and locks the
 * connection; then each sentence goes through request() and receive(), which adds one entry to
 * results. closeEngine() unlocks and releases the connection, unless the window has gone.
 * resultPage() works from results and the present settings alone, so it needs no engine.
 */
#include "client/trm/assist/readings.h"

#include "client/data/settings/app_param.h"
#include "client/trm/assist/result_page.h"
#include "client/trm/run/sentence_request.h"
#include "outside/kelpra/kelpra.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"

#include <algorithm>
#include <cstdlib>

using namespace model;

CassignTranMgr::CassignTranMgr(AssistHost& host)
    : AssistRun(host, {.name = u"訳振り",
                       .noDocument = u"訳振り対象の文書が開かれていません。",
                       .empty = u"訳振り処理対象の原文が空です。",
                       .stopped = u"訳振り処理を中止しました。"})
{}

bool CassignTranMgr::begin(CeditNEditBase::SentenceRange& range)
{
    constexpr int MostSentences = 100;
    const int most = std::min(host.settings().ruby.maxSentences, MostSentences);
    // Both ends belong to the range, so the difference is one less than the number of sentences.
    // With most at 5, sentences 0 to 4 pass and 0 to 5 are refused. A setting above 100 counts as
    // 100.
    if (range.last - range.first >= most) {
        CmsgApi::instance().Display(nullptr, MessageKind::Box,
                                    most <= 1
                                        ? u"複数の文は訳振りできません。"
                                        : u"選択している文が多すぎます。訳振り可能な文は" +
                                              platform::fromUtf8(std::to_string(most)) + u"文までです。");
        return false;
    }
    // Cleared only once the selection is accepted; a refused one leaves the earlier readings.
    results.clear();
    return true;
}

AssistRun::Outcome CassignTranMgr::openEngine()
{
    if (!engine())
        return Outcome::EngineFailed;
    frame->setTranslating(true);
    CMorvaneParam none;
    return send(EngineRequest::Lock, none, Outcome::EngineFailed);
}

void CassignTranMgr::closeEngine()
{
    // The window must be tested first, because engine() reads it through frame.
    if (!frame || !engine())
        return; // the connection has gone with its window
    // Unlocking needs the connection, so it comes before the release.
    engine()->Request(EngineRequest::UnLock);
    frame->setTranslating(false);
    frame->releaseEngine();
}

AssistRun::Outcome CassignTranMgr::request(int sentence)
{
    CdataNBase& text = frame->edit().model();
    const LineAddress line = atSentence(sentence);
    std::string source = text.PeekSourceForTranslation(line); // reading changes nothing
    // Holds for an empty source as well as for one of spaces and tabs only.
    if (source.find_first_not_of(" \t") == source.npos)
        return Outcome::Empty;
    // No list at all means bad phrases; an empty list is an ordinary sentence without any.
    std::optional<EnginePhrases> phrases = text.GetPhraseList(line, Side::Source);
    if (!phrases)
        return Outcome::BadPhrases;
    CMorvaneParam parameter = sentenceRequest(frame->edit().direction(), text.GetSentStatus(line),
                                              std::move(source), std::move(*phrases));
    // The engine reports with this command when it is done; receive() then fetches the result.
    parameter.SetTranslateCmdID(commandNumber(CommandId::ReadingsAnswered));
    return send(EngineRequest::Translate, parameter, Outcome::NotSent);
}

AssistRun::Outcome CassignTranMgr::receive()
{
    CMorvaneParam parameter;
    const Outcome outcome = send(EngineRequest::TranslateResult, parameter, Outcome::NoResult);
    if (outcome != Outcome::Done)
        return outcome;
    // Asks the engine about the words while this sentence is still its current one, so before the
    // next request.
    const std::optional<CassignTranEquivInfo> info =
        CassignTranEquivInfo::read(*engine(), parameter.GetTranslateInfo());
    // Comes only from a record that cannot be read. A readable one without pairs is a result too,
    // and shows the plain source.
    if (!info)
        return Outcome::NoWords;
    results.push_back(*info);
    return Outcome::Done;
}

std::u16string CassignTranMgr::styleSheet() const
{
    const RubyDisplayRecord& display = host.settings().ruby;
    const DesktopColours colours = host.colours();
    // The page's engine may know only the second of the two properties.
    constexpr std::u16string_view alignments[] = {
        u"ruby-align: left; text-align: left;", u"ruby-align: center; text-align: center;",
        u"ruby-align: right; text-align: right;", u"ruby-align: distribute-space;"};
    // A negative setting becomes a huge number here, so the one comparison below catches both
    // sides, and the rule then names no alignment.
    const auto position = std::size_t(display.rubyPosition);
    // Room for a line of the source and its readings. Only the size of a height counts, not its
    // sign: -16 and -10 give 26.
    const int lineHeight = std::abs(display.sourceFont.height) + std::abs(display.rubyFont.height);
    return u"BODY { " + assist::css(colours, display.sourceFont, display.sourceSize, display.sourceColour) +
           u" }\nRUBY, RT { " +
           std::u16string(position < std::size(alignments) ? alignments[position] : std::u16string_view()) +
           u" }\nRT { " + assist::css(colours, display.rubyFont, display.rubySize, display.rubyColour) +
           u" vertical-align: sub; }\nDIV { line-height: " + platform::fromUtf8(std::to_string(lineHeight)) +
           u"pt; user-select: none; }\n";
}

std::u16string CassignTranMgr::resultPage() const
{
    // Brought into the range of Position before the cast: 7 becomes 3, Distributed.
    const int position = std::clamp(host.settings().ruby.rubyPosition, 0, 3);
    std::u16string body;
    for (const CassignTranEquivInfo& info : results) {
        // A rule goes between sentences only. FormatRuby() gives at least an empty DIV, so body is
        // empty just before the first.
        if (!body.empty())
            body += u"<hr>";
        body += info.FormatRuby(CassignTranEquivInfo::Position(position));
    }
    return assist::resultPage(host.colours(), styleSheet(), body);
}
