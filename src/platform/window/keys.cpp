/*
 * Makes readable text from packed keys. keyText() splits a key into flags and code, and joins the
 * modifiers and the key's name with plus signs. The name comes from virtualKeyName(), which
 * computes it for the regular ranges and looks up the rest in a table.
 */
#include "platform/window/keys.h"

#include <algorithm>

namespace platform {

namespace {

struct Name
{
    unsigned code;
    const char* text;
};

// Digits, letters, keypad digits and function keys are left out because virtualKeyName() answers
// for them before it searches here.
constexpr Name names[] = {
    {1, "Left Button"},   {2, "Right Button"}, {3, "Break"},         {4, "Mid Button"},
    {8, "Back Space"},    {9, "Tab"},          {12, "Clear"},        {13, "Enter"},
    {16, "Shift"},        {17, "Control"},     {18, "Alt"},          {19, "Pause"},
    {20, "Caps Lock"},    {21, "Kana"},        {23, "Junja"},        {24, "Final"},
    {25, "Kanji"},        {27, "Esc"},         {28, "Convert"},      {29, "No Convert"},
    {30, "Accept"},       {31, "Mode Change"}, {32, "Space"},        {33, "Page Up"},
    {34, "Page Down"},    {35, "End"},         {36, "Home"},         {37, "Left"},
    {38, "Up"},           {39, "Right"},       {40, "Down"},         {41, "Select"},
    {42, "Print"},        {43, "Execute"},     {44, "Snapshot"},     {45, "Insert"},
    {46, "Delete"},       {47, "Help"},        {91, "Left Windows"}, {92, "Right Windows"},
    {93, "Application"},  {106, "Num *"},      {107, "Num +"},       {108, "Separator"},
    {109, "Num -"},       {110, "Num ."},      {111, "Num /"},       {144, "Num Lock"},
    {145, "Scroll Lock"}, {160, "Left Shift"}, {161, "Right Shift"}, {162, "Left Ctrl"},
    {163, "Right Ctrl"},  {164, "Left Menu"},  {165, "Right Menu"},  {229, "Process"},
    {246, "Attn"},        {247, "Crsel"},      {248, "Exsel"},       {249, "Ereof"},
    {250, "Play"},        {251, "Zoom"},       {252, "Noname"},      {253, "Pa1"},
    {254, "Oem Clear"},
};

// Puts a plus sign only between two parts that both have text. Callers can therefore pass an empty
// part for a modifier that is not held, and a code without a name leaves no plus sign at the end.
void append(std::string& text, const std::string& part)
{
    if (!text.empty() && !part.empty())
        text += '+';
    text += part;
}

} // namespace

std::string virtualKeyName(unsigned code)
{
    if ((code >= '0' && code <= '9') || (code >= 'A' && code <= 'Z'))
        return std::string(1, static_cast<char>(code));
    if (code >= VirtualKey::Pad0 && code < VirtualKey::Pad0 + 10)
        return "Num " + std::to_string(code - VirtualKey::Pad0);
    // F1 is 0x70, so 0x74 gives 4 + 1 and the name "F5".
    if (code >= VirtualKey::F1 && code <= VirtualKey::F24)
        return "F" + std::to_string(code - VirtualKey::F1 + 1);
    const Name* name = std::ranges::find(names, code, &Name::code);
    return name == std::end(names) ? std::string() : name->text;
}

std::string keyText(PackedKey key, bool modifiersOnly)
{
    const unsigned flags = flagsOf(key), code = virtualKeyOf(key);
    std::string text;
    // The order is fixed here and does not follow the bits: Shift has the lowest of the three
    // flags but comes last.
    append(text, flags & KeyFlag::Control ? "Ctrl" : "");
    append(text, flags & KeyFlag::Alt ? "Alt" : "");
    append(text, flags & KeyFlag::Shift ? "Shift" : "");
    // Without the VirtualKey flag the code is a character and stands for itself; only its low byte
    // is used. With it, 0x0B0074 has the flags 0x0B, which include Control, and the code 0x74, and
    // becomes "Ctrl+F5".
    if (!modifiersOnly)
        append(text,
               flags & KeyFlag::VirtualKey ? virtualKeyName(code) : std::string(1, static_cast<char>(code)));
    return text;
}

} // namespace platform
