// Keys and typed text.
#include "client/edit/pane_input.h"

#include "outside/kelpra/kelpra.h"
#include "platform/text/cp932.h"
#include "platform/text/surrogates.h"
#include "platform/window/command_ids.h"

#include <algorithm>

using namespace model;
using Motion = CeditNDispPair::Motion;

// Beeps as a side effect, so callers first rule out input that would do nothing anyway.
bool PaneInput::isRefused() const
{
    const bool busy = pane.owner().isTranslating();
    if (busy)
        CmsgApi::instance().Beep();
    return busy;
}

// True means that the key is used up. During a translation that goes for every key, and Escape
// stops the translation; at other times Escape alone is left to the caller.
bool PaneInput::OnKeyDown(Key key, Modifiers modifiers)
{
    if (pane.owner().isTranslating()) {
        if (key == Key::Escape)
            pane.Execute(CommandId::StopTranslation);
        return true;
    }
    const auto [control, shift] = modifiers;
    switch (key) {
    case Key::Tab:
        move(Motion::OtherSide, false);
        break;
    case Key::Enter:
        pane.DoEnter(control); // Ctrl+Enter breaks the line on the caret's side alone
        break;
    case Key::Backspace:
        pane.DoBackspace(control);
        break;
    case Key::Delete:
        pane.DoDelete(control);
        break;
    case Key::Home:
        move(control ? Motion::DocumentStart : Motion::Home, shift);
        break;
    case Key::End:
        move(control ? Motion::DocumentEnd : Motion::End, shift);
        break;
    case Key::PageDown:
        moveTo(pane.FindPageMotion(1), shift);
        break;
    case Key::PageUp:
        moveTo(pane.FindPageMotion(-1), shift);
        break;
    case Key::Up:
    case Key::Down:
        if (control)
            pane.ScrollRows(key == Key::Up ? -1 : 1);
        else
            move(key == Key::Up ? Motion::Up : Motion::Down, shift);
        break;
    case Key::Right:
        move(control ? Motion::WordRight : Motion::Right, shift);
        break;
    case Key::Left:
        move(control ? Motion::WordLeft : Motion::Left, shift);
        break;
    case Key::Menu: {
        // The caret has to be in view to have a point on the screen. The menu opens one line
        // height below it, leaving the caret's row uncovered.
        pane.ScrollToCaret();
        const auto point = pane.display().PosToPoint(pane.GetCaretPos());
        const int below = pane.display().layout().lineHeight;
        if (point)
            pane.owner().showContextMenu(pane, PaneMenu::Text, int(point->x), point->y + below);
        break;
    }
    case Key::Escape:
        return false;
    }
    return true;
}

void PaneInput::move(Motion motion, bool extend)
{
    // Without a target the pane beeps, and caret and selection stay as they are.
    if (const auto target = pane.FindMotion(motion))
        moveTo(*target, extend);
    else
        CmsgApi::instance().Beep();
}

// The order matters: the anchor must survive the move when extending, and ExtendSelection reads
// the caret's new place, so it comes last. A plain move also drops a word highlight, since that
// sets selection flags too.
void PaneInput::moveTo(const TextPosition& position, bool extend)
{
    if (!extend && pane.GetSelectionFlags())
        pane.ClearHighlights(true);
    pane.MoveCaret(position, extend);
    pane.ScrollToCaret();
    if (extend)
        pane.ExtendSelection();
}

void PaneInput::OnText(std::u16string_view text)
{
    // The composition goes away even when the text is empty or refused, or it would stay on the
    // screen.
    pane.SetComposition({});
    if (text.empty() || isRefused())
        return;
    std::u16string refused;
    for (std::size_t next = 0; next < text.size();) {
        // Each character is converted by itself, so one that has no counterpart in code page 932
        // does not hold up the rest. Those are gathered for a single message at the end.
        std::u16string character;
        platform::appendCharacter(character, platform::takeCharacter(text, next));
        const platform::NarrowText narrow = platform::toCp932(character);
        if (!narrow)
            refused += character;
        // One character may convert to several, which are then typed one after the other.
        for (std::size_t at = 0; narrow && at < narrow.text.size();) {
            const std::size_t bytes = platform::characterLength(narrow.text, at);
            type(std::string_view(narrow.text).substr(at, bytes));
            at += bytes;
        }
    }
    if (!refused.empty())
        CmsgApi::instance().Display(nullptr,
                                    MessageKind::StatusLine | MessageKind::Warning | MessageKind::Beep,
                                    u"この文書では使えない文字です：" + refused);
}

void PaneInput::type(std::string_view character)
{
    const auto byte = static_cast<unsigned char>(character.front());
    // Single bytes that are not plain, and spaces other than ' ' itself, are dropped silently.
    if (character.size() == 1 && (!IsPlainByte(byte) || IsSpaceByte(byte)) && byte != ' ')
        return;
    constexpr unsigned char voiced = 0xDE, semiVoiced = 0xDF;
    if (character.size() == 1 && (byte == voiced || byte == semiVoiced) && !pane.GetSelectionFlags()) {
        const TextPosition caret = pane.GetCaretPos();
        // A half-width voicing mark joins the double-byte character before it, as か and ﾞ give が.
        // With the caret at unit 5 that character fills units 3 and 4: it is read at 4 and
        // replaced from 3. Fewer than two units before the caret cannot hold one. If the two do
        // not merge, the mark is typed as it is.
        const DoubleByte before =
            caret.unit > 1 ? pane.model().GetDoubleByteCharAt(caret.line, caret.unit - 1, caret.side) : 0;
        if (const DoubleByte merged = before ? MergeVoicedMark(before, byte) : 0) {
            pane.model().SetCharPair(caret.line, caret.unit - 2, caret.side, merged, Action::New);
            return;
        }
    }
    pane.TypeCharacter(character);
}

void PaneInput::OnComposition(const Composition& composition)
{
    if (composition.text.empty()) {
        pane.SetComposition({});
        return;
    }
    if (pane.owner().isTranslating())
        return;
    // Places arrive in UTF-16 units, but the pane counts bytes of code page 932, so the text
    // before the place is converted and measured. In "aか", place 2 becomes 3.
    const auto bytesBefore = [&](int place) {
        const auto length = std::size_t(std::clamp(place, 0, int(composition.text.size())));
        return int(platform::toCp932(composition.text.substr(0, length)).text.size());
    };
    // Behind selected text, which the typed text will replace.
    const bool replaces = pane.display().selection.kind == PaneSelection::Kind::Text;
    pane.SetComposition(CeditNDispPair::Composition{
        .at = replaces ? pane.GetSelection().last : pane.GetCaretPos(),
        .text = platform::toCp932(composition.text).text,
        .caret = bytesBefore(composition.caret),
        .clauseStart = bytesBefore(composition.clauseStart),
        .clauseEnd = bytesBefore(composition.clauseEnd),
    });
}

PaneInput::Surroundings PaneInput::surroundings() const
{
    const TextPosition caret = pane.GetCaretPos();
    const std::string text = pane.model().GetDisplayText(caret.line, caret.side);
    // The opposite of the count in OnComposition: bytes before a unit become UTF-16 units.
    const auto place = [&](int unit) {
        return int(platform::fromCp932(std::string_view(text).substr(0, std::size_t(unit))).size());
    };
    const PaneSelection& selection = pane.display().selection;
    TextPosition anchor = caret;
    // The anchor is whichever end of the selection is not at the caret. For a block of sentences
    // or a word highlight it equals the caret.
    if (selection.kind == PaneSelection::Kind::Text)
        anchor = selection.first == caret ? selection.last : selection.first;
    return {platform::fromCp932(text), place(caret.unit), place(anchor.unit)};
}

// The start counts from the caret in UTF-16 units and is negative for text before it: with the
// caret at place 5, a start of -2 and a length of 2 delete places 3 to 5. Both ends are clamped to
// the caret's text, so a range wholly outside it shrinks to nothing and the model is not called.
void PaneInput::OnReplace(int start, int length)
{
    if (length <= 0 || isRefused())
        return;
    pane.SetComposition({});
    const Surroundings around = surroundings();
    const auto positionOf = [&](int place) {
        const auto before = std::size_t(std::clamp(place, 0, int(around.text.size())));
        TextPosition position = pane.GetCaretPos();
        position.unit =
            int(platform::toCp932(std::u16string_view(around.text).substr(0, before)).text.size());
        return position;
    };
    const int first = around.caret + start;
    const TextPosition from = positionOf(first), to = positionOf(first + length);
    if (from != to)
        pane.model().DeleteRange(from, to);
}
