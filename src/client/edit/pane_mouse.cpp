// The mouse: clicks, double clicks on words, dragging, context menus.
#include "client/edit/pane_input.h"
#include "outside/kelpra/message_ids.h"
#include "platform/window/command_ids.h"

#include "client/edit/phrase_kinds.h"
#include "outside/kelpra/kelpra.h"

#include <span>
#include <utility>

using namespace model;

namespace {

std::u16string nameOf(int code, bool englishSource)
{
    // The first entry is skipped, so its code gets the fallback text below, as an unknown code
    // does. The language matters: 11 is 動詞句 from English, but 副詞句 from Japanese.
    for (const PhraseKindName& kind : std::span(phraseKindNames).subspan(1))
        if (code == kind.code(englishSource))
            return kind.name;
    return u"自動判別";
}

} // namespace

void PaneInput::OnButtonDown(double x, double y, Modifiers modifiers)
{
    if (isRefused())
        return;
    // Read before Activate() changes it. A click that activates the pane offers no word choice and
    // leaves the list of equivalents alone.
    const bool activates = !pane.isActive();
    pane.Activate();
    const auto hit = pane.display().HitTest(x, y);
    if (!hit)
        return;
    const int sentence = hit->position.line.n;
    // The choice is only noted here and carried out in OnButtonUp(), so that a drag can still turn
    // the press into a selection. Returning early keeps the highlighted words in place until then.
    if (const auto choice = activates ? std::nullopt : choiceAt(*hit, modifiers)) {
        pressed = Press{hit->region, sentence, choice};
        pane.MoveCaret(hit->position);
        pane.window().caretMoved();
        return;
    }
    if (!activates && pane.shownWords().sentence)
        pane.Execute(CommandId::ClearEquivalentList);
    pressed = Press{hit->region, sentence};
    // A Shift click in the text extends what is selected, so the highlights must survive it; other
    // presses start afresh.
    if (!modifiers.shift || !isText(hit->region))
        pane.ClearHighlights(true);
    switch (hit->region) {
    case PaneRegion::Source:
    case PaneRegion::Target:
        pane.MoveCaret(hit->position, modifiers.shift);
        if (modifiers.shift)
            pane.ExtendSelection();
        showPhrases(*hit, modifiers.control);
        break;
    case PaneRegion::Numbers:
        pane.SelectSentences(sentence, sentence);
        break;
    // The mark only shows which sentence is pressed. Its lock changes in OnButtonUp(), if the
    // pointer is still on the same cell. Bookmarks, too, wait for the release.
    case PaneRegion::Marks:
        pane.SetMarkedSentence(sentence);
        break;
    default:
        break;
    }
    pane.window().caretMoved();
}

std::optional<PaneInput::WordChoice> PaneInput::choiceAt(const CeditNDispPair::Hit& hit,
                                                         Modifiers modifiers) const
{
    const WordHighlight& highlight = pane.shownWords();
    const TextPosition& at = hit.position;
    // Only a click on a character of a highlighted word counts, and only while the caret is still
    // in the highlighted sentence.
    const auto word = isText(hit.region) && hit.character && pane.GetCaretSentence() == highlight.sentence
                          ? highlight.at(at.line.n, at.side, *hit.character)
                          : std::nullopt;
    if (!word)
        return std::nullopt;
    const bool english = pane.direction() == DirectionEJ;
    // With DirectionEJ, Shift asks for parts of speech on both sides. In the other direction,
    // Shift on the source side yields no choice, and on the translation side it is ignored, so
    // equivalents are offered.
    const bool partsOfSpeech = modifiers.shift && (english || at.side == Side::Source);
    if (partsOfSpeech && !english)
        return std::nullopt;
    // The place is the word's first unit, not the clicked one.
    return WordChoice{partsOfSpeech ? CommandId::ShowPartsOfSpeech : CommandId::ShowEquivalents,
                      {at.line, word->start, at.side}};
}

// The caret stays where the user clicked: there he goes on writing when he wants no other word.
void PaneInput::offer(const WordChoice& choice)
{
    // The command is given no position, so the caret has to stand on the word while it runs. The
    // clicked place is copied before the caret leaves it.
    const TextPosition clicked = pane.GetCaretPos();
    pane.MoveCaret(choice.word);
    pane.Execute(choice.command);
    pane.MoveCaret(clicked);
}

void PaneInput::showPhrases(const CeditNDispPair::Hit& hit, bool all) const
{
    constexpr std::size_t MaxShown = 10;
    const TextPosition& at = hit.position;
    const auto phrases = pane.model().GetPhrasesAt(at.line, hit.character.value_or(at.unit), at.side);
    CmsgApi& messages = CmsgApi::instance();
    if (phrases.empty()) {
        messages.Display(nullptr, MessageKind::StatusLine, std::u16string());
        return;
    }
    const bool english = pane.direction() == DirectionEJ;
    const auto textOf = [&](const CdataNBase::PhraseAt& phrase) {
        return CmsgApi::LoadString(MessageId::PhraseInfo, {phrase.index + 1, phrases.size(),
                                                           nameOf(phrase.code, english), std::u16string()});
    };
    // Without Control, or with a single phrase, the last one found goes to the status line and no
    // box interrupts the user.
    if (phrases.size() == 1 || !all) {
        messages.Display(nullptr, MessageKind::StatusLine, textOf(phrases.back()));
        return;
    }
    std::u16string text;
    if (phrases.size() > MaxShown)
        text = u"レベル10以上は表示できません。\n";
    // Runs from the last phrase backwards. Of 12 phrases, those at index 11 down to 2 are listed
    // under the notice, and the first two are left out.
    for (std::size_t i = 0; i < std::min(phrases.size(), MaxShown); ++i)
        text += textOf(phrases[phrases.size() - 1 - i]) + u"\n";
    text += CmsgApi::LoadString(MessageId::PhraseInfoSentence, {at.line.n});
    text += at.side == Side::Target ? u"訳文側" : u"原文側";
    messages.Display(pane.window().messageOwner(), MessageKind::Box | MessageKind::Warning, text);
}

void PaneInput::OnMouseMove(double x, double y)
{
    const PaneOwner& owner = pane.owner();
    // Unlike a click, a mere movement is ignored without a notice. A selection or a running
    // composition also suspends the hover.
    if (!owner.showsWordsUnderMouse() || owner.isTranslating() || pane.display().composition() ||
        pane.GetSelectionFlags())
        return;
    const auto hit = pane.display().HitTest(x, y);
    // Over the other columns the hover stays as it is; only a place in the text without a
    // character clears it.
    if (!hit || !isText(hit->region))
        return;
    if (!hit->character) {
        pane.ClearHover();
        underMouse = {};
        return;
    }
    const TextPosition at{hit->position.line, *hit->character, hit->position.side};
    // Remembering the last place is not enough to skip a repeated lookup: the hover may have been
    // cleared since, and then the same character must be asked for again.
    const bool isShown = pane.GetHighlight(CeditNEditBase::HighlightKind::Hover).sentence;
    if ((at == underMouse && isShown) || pane.IsTranslating())
        return;
    underMouse = at;
    pane.ShowWordUnderMouse(at);
}

void PaneInput::OnDrag(double x, double y)
{
    if (!pressed || pane.owner().isTranslating())
        return;
    // Scrolls one row for each call, so a pointer resting outside keeps scrolling. This comes
    // before the hit test, which then sees the rows as they stand after scrolling.
    if (y < 0 || y >= pane.display().layout().height)
        pane.ScrollRows(y < 0 ? -1 : 1);
    const auto hit = pane.display().HitTest(x, y);
    if (!hit)
        return;
    const int sentence = hit->position.line.n;
    if (isText(pressed->region)) {
        // OnButtonDown() put the caret where the word was clicked, so an equal position means that
        // the pointer has not really moved and the click still stands. The first different
        // position gives up the choice and clears the list and highlights that the press had
        // spared.
        if (pressed->choice) {
            if (hit->position == pane.GetCaretPos())
                return;
            pressed->choice.reset();
            pane.Execute(CommandId::ClearEquivalentList);
            pane.ClearHighlights(true);
        }
        pane.MoveCaret(hit->position, true);
        pane.ExtendSelection();
    } else if (pressed->region == PaneRegion::Numbers && hit->region == PaneRegion::Numbers) {
        pane.SelectSentences(pressed->sentence, sentence);
    } else if (pressed->region == PaneRegion::Numbers) {
        // Leaving the column of numbers drops the block, so that a release there translates
        // nothing. Coming back selects again from the pressed sentence.
        pane.ClearHighlights(true);
    } else if (pressed->region == PaneRegion::Marks) {
        // Off the pressed cell, sentence 0 is marked instead, and a release there changes no lock.
        const bool stays = hit->region == PaneRegion::Marks && sentence == pressed->sentence;
        pane.SetMarkedSentence(stays ? sentence : 0);
    }
}

void PaneInput::OnButtonUp(double x, double y)
{
    // The press is taken out first, so it ends even when the release is ignored, and isPressed()
    // is already false while the commands below run.
    const std::optional<Press> press = std::exchange(pressed, std::nullopt);
    if (!press || pane.owner().isTranslating())
        return;
    pane.window().caretMoved();
    if (press->choice) {
        offer(*press->choice);
        return;
    }
    const auto hit = pane.display().HitTest(x, y);
    const bool sameCell = hit && hit->region == press->region && hit->position.line.n == press->sentence;
    switch (press->region) {
    case PaneRegion::Numbers:
        // PaneSelection::flags() yields exactly ReadOnly for a block of sentences, so releasing
        // the button translates the chosen block, unless the drag has cleared it.
        if (pane.GetSelectionFlags() == SelectionFlag::ReadOnly)
            pane.Execute(CommandId::Translate);
        break;
    case PaneRegion::Marks:
        // The mark goes away wherever the button is released; only the lock depends on the cell.
        pane.ClearMarkedSentence();
        if (sameCell)
            toggleLock(press->sentence, LockKind::Translation);
        break;
    case PaneRegion::Bookmarks:
        if (sameCell)
            pane.AddBookmark(press->sentence, press->sentence,
                             !pane.model().IsBookmarked(atSentence(press->sentence)));
        break;
    default:
        break;
    }
}

void PaneInput::toggleLock(int sentence, LockKind lock) const
{
    const LineAddress line = atSentence(sentence);
    const LockKind now = pane.model().GetLockKind(line);
    // A left click passes Translation and removes a lock of either kind, or sets one where there
    // is none. A right click passes User and removes only a User lock; a Translation lock is
    // replaced by a User lock.
    const bool unlocks = lock == LockKind::User ? now == LockKind::User : now != LockKind::None;
    pane.model().SetLock(line, unlocks ? LockKind::None : lock, Action::New);
    pane.Redraw(RedrawPart::StateMarks);
}

void PaneInput::OnDoubleClick(double x, double y)
{
    if (isRefused())
        return;
    const auto hit = pane.display().HitTest(x, y);
    if (!hit || !isText(hit->region))
        return;
    const TextPosition& at = hit->position;
    const TextPosition end = pane.display().endOf(at.line.n, at.side);
    // An empty side is handled like a word at unit 0. Only the blank space beside existing text
    // selects the whole side, below.
    if (hit->character || !end.unit) {
        pane.correspondenceToggle = false;
        const TextPosition character{at.line, hit->character.value_or(0), at.side};
        pane.SelectWordAt(character);
        pane.MoveCaret(character, true); // a run of one script may hold several words
        pane.Execute(CommandId::ShowCorrespondingWord);
        pane.LookUpSelectedWord();
        pane.Activate();
        return;
    }
    pane.SetSelection({at.line, 0, at.side}, end, CeditNEditBase::CaretTo::End);
    CmsgApi::instance().Display(nullptr, MessageKind::StatusLine, MessageId::WholeSideSelected);
}

void PaneInput::OnRightButtonDown(double x, double y)
{
    if (isRefused())
        return;
    const auto hit = pane.display().HitTest(x, y);
    if (!hit)
        return;
    const TextPosition& at = hit->position;
    const Selection selection = pane.GetSelection();
    const PaneSelection& selected = pane.display().selection;
    const int unit = hit->character.value_or(at.unit);
    // A press inside the selection keeps it for the menu that opens on release. A run of text
    // excludes its end: with units 3 to 7 selected, 6 is inside and 7 is not. In an inactive pane
    // nothing counts as inside.
    const bool isInside =
        pane.isActive() &&
        (selected.isBlockOf(at.line.n) || selected.coversSide(at.line.n, at.side) ||
         (selection.first.line == at.line && selection.last.line == at.line &&
          selection.first.side == at.side && selection.first.unit <= unit && unit < selection.last.unit));
    if (!isInside)
        pane.ClearHighlights(true);
    pane.Activate();
    if (hit->region != PaneRegion::Marks && hit->region != PaneRegion::Bookmarks)
        pane.MoveCaret(at);
}

void PaneInput::OnRightButtonUp(double x, double y)
{
    if (isRefused())
        return;
    const auto hit = pane.display().HitTest(x, y);
    if (!hit)
        return;
    if (isText(hit->region))
        pane.owner().showContextMenu(pane, PaneMenu::Text, int(x), int(y));
    else if (hit->region == PaneRegion::Numbers)
        pane.owner().showContextMenu(pane, PaneMenu::Sentence, int(x), int(y));
    else if (hit->region == PaneRegion::Marks)
        toggleLock(hit->position.line.n, LockKind::User);
}

void PaneInput::OnWheel(int notches, int linesPerNotch, Modifiers modifiers)
{
    constexpr int WholePage = 100; // more lines than that mean a page
    if (!notches || pane.owner().isTranslating())
        return;
    const int direction = notches > 0 ? -1 : 1;
    const int lines = modifiers.control ? 1 : linesPerNotch;
    // Shift turns a page whatever the line count. Control alone makes the step one line, even
    // where the setting means a page. Without either, a count of 0 or less scrolls nothing.
    if (modifiers.shift || lines > WholePage)
        pane.ScrollPage(direction);
    else if (lines > 0)
        pane.ScrollRows(direction * lines);
}

void PaneInput::OnScrollBar(int position)
{
    if (!pane.owner().isTranslating())
        pane.ScrollToPosition(position);
}
