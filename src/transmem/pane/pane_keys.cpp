/*
 * Holds the pane's table of keys and commands and looks up the text of a command's key in it. Both
 * functions use the same table, so a changed key also changes the text that is shown for it. The
 * table is built at the first call and stays for the life of the program.
 */
#include "transmem/pane/pane_keys.h"

#include "platform/window/command_ids.h"

#include <algorithm>

using platform::packKey;
namespace VirtualKey = platform::VirtualKey;

const std::vector<Accelerator>& PaneKeys()
{
    constexpr unsigned Control = platform::KeyFlag::Control, Shift = platform::KeyFlag::Shift,
                       Alt = platform::KeyFlag::Alt;
    // The codes of the function keys follow one another, so F3 is F1 plus 2.
    constexpr unsigned F1 = VirtualKey::F1, F3 = F1 + 2;
    // The order matters where a command has two keys, because PaneKeyText() takes the first. Copy
    // is shown with Ctrl+C and not with Ctrl+Insert, as its line with C comes earlier; the same
    // holds for Cut, Paste and Undo.
    static const std::vector<Accelerator> keys = {
        {packKey('A', Control), CommandId::SelectAll},
        {packKey('B', Control), CommandId::PaneSearchExact},
        {packKey('C', Control), CommandId::Copy},
        {packKey('F', Control), CommandId::FrameworkFind},
        {packKey('I', Control), CommandId::PaneTag},
        {packKey('K', Control), CommandId::PaneRemoveTag},
        {packKey('L', Control), CommandId::PaneSearchKeyword},
        {packKey('M', Control), CommandId::PaneSettings},
        {packKey('N', Control), CommandId::PaneNumberTag},
        {packKey('Q', Control), CommandId::PaneStop},
        {packKey('R', Control), CommandId::PaneSearchSimilar},
        {packKey('U', Control), CommandId::PaneAdoptAndRegister},
        {packKey('V', Control), CommandId::Paste},
        {packKey('X', Control), CommandId::Cut},
        {packKey('Z', Control), CommandId::Undo},
        {packKey(VirtualKey::Backspace, Alt), CommandId::Undo},
        {packKey(VirtualKey::Delete, Shift), CommandId::Cut},
        {packKey(VirtualKey::Insert, Control), CommandId::Copy},
        {packKey(VirtualKey::Insert, Shift), CommandId::Paste},
        {packKey(F3), CommandId::PaneFindNext},
        {packKey(F1), CommandId::PaneHelpContents},
    };
    return keys;
}

std::string PaneKeyText(CommandId command)
{
    // A command without a key gives an empty text.
    const auto found = std::ranges::find(PaneKeys(), command, &Accelerator::command);
    return found == PaneKeys().end() ? std::string() : platform::keyText(found->key);
}
