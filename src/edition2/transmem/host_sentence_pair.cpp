/*
 * Carries the pair's calls to the editor's plain functions: the sides become the numbers 0 for
 * source and 1 for target, and the selection's byte offsets become character positions.
 */
#include "edition2/transmem/host_sentence_pair.h"

#include "platform/text/cp932.h"
#include "transmem/text/position_maps.h"

std::string HostSentencePair::GetText(PaneSide side) const
{
    std::string text;
    if (editor.GetEditorText)
        editor.GetEditorText(&text, side == PaneSide::Source ? 0 : 1);
    return text;
}

void HostSentencePair::SetText(const std::string& text, PaneSide side)
{
    if (editor.SetEditorText)
        editor.SetEditorText(text.c_str(), side == PaneSide::Source ? 0 : 1);
}

std::string HostSentencePair::GetKeywords() const
{
    std::string text;
    if (editor.GetKeywordText)
        editor.GetKeywordText(&text);
    return text;
}

SentencePair::Selection HostSentencePair::GetSelection(PaneSide) const
{
    std::string text;
    int start = 0, end = 0;
    if (editor.GetCurTextAndSel)
        editor.GetCurTextAndSel(&text, &start, &end);
    // The editor counts bytes of code page 932, the pane characters: behind a single two-byte
    // character, offset 2 becomes position 1.
    const mavo::PosLenA2W characters(text);
    return {platform::fromCp932(text), characters.Position(start), characters.Position(end)};
}
