/*
 * Turns a Qt key event into the packed virtual-key form of accelerator tables. packedKey() takes
 * the code from codeOf() and adds the held modifiers as flags. codeOf() tries the digit, letter
 * and function key ranges first, then the keypad table, the general table and at last the key's
 * place on the keyboard. Each lookup reports 0 for "not found", which is what lets the next one
 * have its turn.
 */
#include "platform/window/key_events.h"

#include <span>

namespace platform {

namespace {

struct Pair
{
    unsigned code;
    Qt::Key key;
};

// Several Qt keys may share a code: Qt reports Shift+Tab as Key_Backtab, which must still give
// Tab.
constexpr Pair pairs[] = {
    {VirtualKey::Backspace, Qt::Key_Backspace},
    {VirtualKey::Tab, Qt::Key_Tab},
    {VirtualKey::Tab, Qt::Key_Backtab},
    {12, Qt::Key_Clear},
    {VirtualKey::Enter, Qt::Key_Return},
    {VirtualKey::Enter, Qt::Key_Enter},
    {VirtualKey::Shift, Qt::Key_Shift},
    {VirtualKey::Control, Qt::Key_Control},
    {VirtualKey::Alt, Qt::Key_Alt},
    {19, Qt::Key_Pause},
    {20, Qt::Key_CapsLock},
    {21, Qt::Key_Hiragana_Katakana},
    {25, Qt::Key_Kanji},
    {VirtualKey::Escape, Qt::Key_Escape},
    {28, Qt::Key_Henkan},
    {29, Qt::Key_Muhenkan},
    {VirtualKey::Space, Qt::Key_Space},
    {VirtualKey::PageUp, Qt::Key_PageUp},
    {VirtualKey::PageDown, Qt::Key_PageDown},
    {VirtualKey::End, Qt::Key_End},
    {VirtualKey::Home, Qt::Key_Home},
    {VirtualKey::Left, Qt::Key_Left},
    {VirtualKey::Up, Qt::Key_Up},
    {VirtualKey::Right, Qt::Key_Right},
    {VirtualKey::Down, Qt::Key_Down},
    {44, Qt::Key_Print},
    {VirtualKey::Insert, Qt::Key_Insert},
    {VirtualKey::Delete, Qt::Key_Delete},
    {47, Qt::Key_Help},
    {91, Qt::Key_Super_L},
    {92, Qt::Key_Super_R},
    {93, Qt::Key_Menu},
    {144, Qt::Key_NumLock},
    {145, Qt::Key_ScrollLock},
};

// Consulted only for events with the keypad modifier, so a plus typed on the main keys is not
// taken for PadAdd. The decimal key may report a period or a comma, depending on the layout.
constexpr Pair padPairs[] = {
    {VirtualKey::PadMultiply, Qt::Key_Asterisk}, {VirtualKey::PadAdd, Qt::Key_Plus},
    {VirtualKey::PadSubtract, Qt::Key_Minus},    {VirtualKey::PadDecimal, Qt::Key_Period},
    {VirtualKey::PadDecimal, Qt::Key_Comma},     {VirtualKey::PadDivide, Qt::Key_Slash},
};

template <std::size_t N> unsigned codeIn(const Pair (&table)[N], int key)
{
    for (const Pair& pair : table) {
        if (pair.key == key)
            return pair.code;
    }
    return 0;
}

// With Shift the digit keys report the sign above the digit; their place on the keyboard tells the digit.
unsigned digitByPlace(quint32 scanCode)
{
    constexpr quint32 placeOf1 = 10, placeOf0 = 19; // evdev codes plus 8, as X11 and Wayland give them
    if (scanCode < placeOf1 || scanCode > placeOf0)
        return 0;
    // Zero stands to the right of nine, so it needs a case of its own. Scan code 13 gives '1' + 3
    // = '4'.
    return scanCode == placeOf0 ? '0' : '1' + scanCode - placeOf1;
}

unsigned codeOf(const QKeyEvent& event)
{
    const int key = event.key();
    const bool pad = event.modifiers() & Qt::KeypadModifier;
    // Qt's numbers for digits and letters equal the virtual-key codes, so they pass unchanged;
    // only keypad digits move, 3 becoming 0x60 + 3 = 0x63.
    if (key >= Qt::Key_0 && key <= Qt::Key_9)
        return pad ? VirtualKey::Pad0 + (key - Qt::Key_0) : static_cast<unsigned>(key);
    if (key >= Qt::Key_A && key <= Qt::Key_Z)
        return static_cast<unsigned>(key);
    if (key >= Qt::Key_F1 && key <= Qt::Key_F24)
        return VirtualKey::F1 + (key - Qt::Key_F1);
    // Keypad keys missing from padPairs, such as Enter or the arrows, go on to the general table
    // and share the codes of the main keys.
    if (const unsigned code = pad ? codeIn(padPairs, key) : 0)
        return code;
    if (const unsigned code = codeIn(pairs, key))
        return code;
    // Shift+1 may arrive as an exclamation mark, which no table holds; its scan code 10 still
    // gives '1'.
    return pad ? 0 : digitByPlace(event.nativeScanCode());
}

} // namespace

unsigned heldModifiers(const QKeyEvent& event)
{
    const Qt::KeyboardModifiers held = event.modifiers();
    unsigned flags = held & Qt::ShiftModifier ? KeyFlag::Shift : 0u;
    flags |= held & Qt::ControlModifier ? KeyFlag::Control : 0u;
    flags |= held & Qt::AltModifier ? KeyFlag::Alt : 0u;
    return flags;
}

PackedKey packedKey(const QKeyEvent& event)
{
    const unsigned code = codeOf(event);
    // packKey() sets two flags of its own, so packing code 0 would give a value other than 0, the
    // sign for no key.
    return code ? packKey(code, heldModifiers(event)) : 0;
}

} // namespace platform
