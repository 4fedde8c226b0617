/*
 * Turns changes to the settings into lines of text and back, and keeps the settings in memory as
 * the sum of the changes applied. parseChange reads a line, SettingsContent::apply plays the
 * change into the table of keys, and format writes the table as lines that rebuild it when applied
 * in order. Names and texts are in code page 932 in memory and in UTF-8 in the lines. The table
 * takes no lock of its own; the store reaches it under its mutex.
 */
#include "platform/settings/settings_tree.h"

#include "platform/text/cp932.h"

#include <algorithm>
#include <array>
#include <charconv>

namespace platform {

namespace {

// Indexed by SettingsTree, so the order must stay that of the enumeration. The words stand in the
// file: after a renaming, parseChange refuses the existing lines and the store treats the file as
// damaged.
constexpr std::array<std::string_view, 5> treeNames = {
    "HKEY_CLASSES_ROOT", "HKEY_CURRENT_USER", "HKEY_LOCAL_MACHINE", "HKEY_USERS", "HKEY_CURRENT_CONFIG"};
// Indexed by SettingsChange::Kind in formatChange and cast back to it in parseChange, where
// fieldCounts follows the same order.
constexpr std::array<std::string_view, 5> kindNames = {"key", "number", "text", "-value", "-key"};

// The parts of a key path; empty ones, as of a doubled or final "\", do not count.
std::vector<std::string_view> partsOf(std::string_view key)
{
    std::vector<std::string_view> parts;
    while (!key.empty()) {
        // Without a further separator the end of the path closes the part; the same limit below
        // keeps remove_prefix within the view. The parts point into the caller's text, which must
        // outlive them.
        const std::size_t end = std::min(findCharacter(key, '\\'), key.size());
        if (end > 0)
            parts.push_back(key.substr(0, end));
        key.remove_prefix(std::min(end + 1, key.size()));
    }
    return parts;
}

std::string withPart(std::string_view path, std::string_view part)
{
    std::string longer(path);
    if (!path.empty())
        longer += '\\';
    return longer.append(part);
}

// The table's index for a key: the tree's digit, then the parts in lower case. In CurrentUser,
// "Software\Editor" and "\SOFTWARE\\editor\" both become "1\software\editor".
std::string addressOf(SettingsTree tree, std::string_view key)
{
    std::string address(1, static_cast<char>('0' + static_cast<int>(tree)));
    for (const std::string_view part : partsOf(key))
        address.append("\\").append(part);
    return toLowerAscii(address);
}

// Control characters, among them the tab and line feed that divide fields and lines, and "%"
// itself become "%" with two hex digits: "50%" is written as "50%25".
std::string escape(std::string_view cp932)
{
    static constexpr char digits[] = "0123456789ABCDEF";
    std::string result;
    for (std::size_t i = 0, length; i < cp932.size(); i += length) {
        length = characterLength(cp932, i);
        const std::string_view character = cp932.substr(i, length);
        const auto first = static_cast<unsigned char>(character[0]);
        const std::u16string wide = first < 0x80 ? std::u16string(1, first) : fromCp932(character);
        // Some characters of code page 932 share one Unicode character and would come back as
        // other bytes. What does not survive the way there and back is written byte by byte.
        if (first >= 0x20 && first != 0x7F && first != '%' &&
            toCp932(wide, Unmappable::QuestionMark).text == character) {
            result += toUtf8(wide);
            continue;
        }
        for (const char c : character)
            result += {'%', digits[static_cast<unsigned char>(c) >> 4], digits[c & 15]};
    }
    return result;
}

// Undoes escape. None when a piece between escapes is not valid UTF-8 or cannot be converted, or
// when an escape is cut short.
std::optional<std::string> unescape(std::string_view field)
{
    std::string result;
    while (!field.empty()) {
        const std::size_t plain = std::min(field.find('%'), field.size());
        const NarrowText narrow = toCp932(fromUtf8(field.substr(0, plain)), Unmappable::QuestionMark);
        if (!narrow || !isValidUtf8(field.substr(0, plain)))
            return std::nullopt;
        result += narrow.text;
        field.remove_prefix(plain);
        if (field.empty())
            break;
        unsigned byte = 0;
        // The size is tested first, so that both digits lie inside the field. from_chars must use
        // both: "%4G" stops after one and is refused.
        if (field.size() < 3 || std::from_chars(&field[1], &field[1] + 2, byte, 16).ptr != &field[1] + 2)
            return std::nullopt;
        result += static_cast<char>(byte);
        field.remove_prefix(3);
    }
    return result;
}

// Gives at least one field, even for an empty line, so parseChange may look at the first without a
// test. A final tab adds an empty field.
std::vector<std::string_view> fieldsOf(std::string_view line)
{
    std::vector<std::string_view> fields;
    for (std::size_t end; (end = line.find('\t')) != std::string_view::npos; line.remove_prefix(end + 1))
        fields.push_back(line.substr(0, end));
    fields.push_back(line);
    return fields;
}

template <class Names> std::size_t placeOf(const Names& names, std::string_view name)
{
    return static_cast<std::size_t>(std::find(names.begin(), names.end(), name) - names.begin());
}

SettingsChange changeThatSets(SettingsTree tree, const std::string& key, const SettingsContent::Value& value)
{
    if (const auto* number = std::get_if<std::uint32_t>(&value.content))
        return {SettingsChange::SetNumber, tree, key, value.name, *number, {}};
    return {SettingsChange::SetText, tree, key, value.name, 0, std::get<std::string>(value.content)};
}

auto findValue(auto& values, std::string_view name)
{
    return std::find_if(values.begin(), values.end(),
                        [&](const auto& value) { return equalIgnoringCase(value.name, name); });
}

} // namespace

// Escaping leaves no tab or line feed inside a field, so a change is one line whatever its value
// holds. SetNumber of 5 to "Size" gives the fields number, HKEY_CURRENT_USER\Editor, Size and 5.
std::string formatChange(const SettingsChange& change)
{
    std::string line(kindNames[change.kind]);
    line.append("\t").append(treeNames[static_cast<std::size_t>(change.tree)]);
    for (const std::string_view part : partsOf(change.key))
        line.append("\\").append(escape(part));
    const bool isOfValue =
        change.kind != SettingsChange::CreateKey && change.kind != SettingsChange::RemoveKey;
    if (isOfValue)
        line.append("\t").append(escape(change.name));
    if (change.kind == SettingsChange::SetNumber)
        line.append("\t").append(std::to_string(change.number));
    if (change.kind == SettingsChange::SetText)
        line.append("\t").append(escape(change.text));
    return line + '\n';
}

std::optional<SettingsChange> parseChange(std::string_view line)
{
    static constexpr std::array<std::size_t, 5> fieldCounts = {2, 4, 4, 3, 2};
    const std::vector<std::string_view> fields = fieldsOf(line);
    // An unknown word gives the size of the table; testing that first keeps the index into
    // fieldCounts in range.
    const std::size_t kind = placeOf(kindNames, fields[0]);
    if (kind == kindNames.size() || fields.size() != fieldCounts[kind])
        return std::nullopt;
    const std::size_t treeEnd = std::min(fields[1].find('\\'), fields[1].size());
    const std::size_t tree = placeOf(treeNames, fields[1].substr(0, treeEnd));
    // The key keeps its leading "\", as in "\Software"; partsOf drops the empty part wherever the
    // key is used.
    const auto key = unescape(fields[1].substr(treeEnd));
    const auto name = unescape(fields.size() > 2 ? fields[2] : "");
    if (tree == treeNames.size() || !key || !name)
        return std::nullopt;

    SettingsChange change{
        static_cast<SettingsChange::Kind>(kind), static_cast<SettingsTree>(tree), *key, *name, 0, {}};
    if (change.kind == SettingsChange::SetNumber) {
        const char* const end = fields[3].data() + fields[3].size();
        // The number must fill the field and fit 32 bits: an empty field, "12x" and "4294967296"
        // are all refused.
        if (const auto read = std::from_chars(fields[3].data(), end, change.number);
            read.ec != std::errc() || read.ptr != end)
            return std::nullopt;
    }
    if (change.kind == SettingsChange::SetText) {
        auto text = unescape(fields[3]);
        if (!text)
            return std::nullopt;
        change.text = std::move(*text);
    }
    return change;
}

const SettingsContent::Key* SettingsContent::find(SettingsTree tree, std::string_view key) const
{
    const auto found = keys.find(addressOf(tree, key));
    return found == keys.end() ? nullptr : &found->second;
}

const SettingsContent::Value* SettingsContent::find(SettingsTree tree, std::string_view keyPath,
                                                    std::string_view name) const
{
    const Key* key = find(tree, keyPath);
    if (!key)
        return nullptr;
    const auto value = findValue(key->values, name);
    return value == key->values.end() ? nullptr : &*value;
}

// Makes each missing key on the way and enters it in its parent's subKeys, so every key but a
// tree's root has a parent in the table. The first spelling stays: with "Software" there,
// "SOFTWARE\Editor" gets the path "Software\Editor".
SettingsContent::Key& SettingsContent::makeKey(SettingsTree tree, std::string_view path)
{
    Key* key = &keys[addressOf(tree, "")];
    for (const std::string_view part : partsOf(path)) {
        const std::string longer = withPart(key->path, part);
        const auto [child, isNew] = keys.try_emplace(addressOf(tree, longer));
        if (isNew) {
            child->second.path = longer;
            key->subKeys.emplace_back(part);
        }
        key = &child->second; // stays where it is when the table grows
    }
    return *key;
}

// Leaves a key with sub-keys and the root of a tree alone, as otherwise children would lose their
// parent.
void SettingsContent::removeKey(SettingsTree tree, std::string_view path)
{
    const auto key = keys.find(addressOf(tree, path));
    const std::vector<std::string_view> parts = partsOf(path);
    if (key == keys.end() || !key->second.subKeys.empty() || parts.empty())
        return;
    std::string parent;
    for (std::size_t i = 0; i + 1 < parts.size(); ++i)
        parent = withPart(parent, parts[i]);
    // The parent exists because makeKey made it and it could not go while it had this child. So
    // the lookup inserts nothing and the iterator `key` stays valid.
    std::erase_if(keys[addressOf(tree, parent)].subKeys,
                  [&](const std::string& name) { return equalIgnoringCase(name, parts.back()); });
    valueCount -= key->second.values.size();
    keys.erase(key);
}

void SettingsContent::apply(const SettingsChange& change)
{
    if (change.kind == SettingsChange::RemoveKey)
        return removeKey(change.tree, change.key);
    // Leaves before makeKey, which would otherwise create the key just to remove a missing value
    // from it. Past this point the value to erase is sure to be found.
    if (change.kind == SettingsChange::RemoveValue && !find(change.tree, change.key, change.name))
        return;
    std::vector<Value>& values = makeKey(change.tree, change.key).values;
    if (change.kind == SettingsChange::CreateKey)
        return;
    auto value = findValue(values, change.name);
    if (change.kind == SettingsChange::RemoveValue) {
        values.erase(value);
        --valueCount;
        return;
    }
    if (value == values.end()) {
        // New values go to the end and existing ones keep their place and spelling, so format
        // gives them in the order they were made.
        value = values.insert(value, {change.name, {}});
        ++valueCount;
    }
    if (change.kind == SettingsChange::SetNumber)
        value->content = change.number;
    else
        value->content = change.text;
}

// Tells whether a write is needed; SettingsStore::set skips the file lock and the file when it is
// not.
bool SettingsContent::changes(const SettingsChange& change) const
{
    const Value* value = find(change.tree, change.key, change.name);
    switch (change.kind) {
    case SettingsChange::CreateKey:
        return !find(change.tree, change.key);
    case SettingsChange::RemoveKey:
        return find(change.tree, change.key);
    case SettingsChange::RemoveValue:
        return value;
    case SettingsChange::SetNumber:
        // Compares the type along with the value: the number 5 replaces a text "5".
        return !value || value->content != decltype(value->content)(change.number);
    case SettingsChange::SetText:
        return !value || value->content != decltype(value->content)(change.text);
    }
    return false;
}

std::string SettingsContent::format(SettingsTree tree, std::string_view path) const
{
    const Key* key = find(tree, path);
    if (!key)
        return {};
    // The key's own line comes first, so a key without values survives and parents precede their
    // children. An unknown key gives no lines, which exportTree takes as failure.
    std::string lines = formatChange({SettingsChange::CreateKey, tree, key->path, {}, 0, {}});
    for (const Value& value : key->values)
        lines += formatChange(changeThatSets(tree, key->path, value));
    for (const std::string& subKey : key->subKeys)
        lines += format(tree, withPart(key->path, subKey));
    return lines;
}

std::string SettingsContent::format() const
{
    std::string lines;
    for (std::size_t tree = 0; tree < treeNames.size(); ++tree)
        lines += format(static_cast<SettingsTree>(tree), "");
    return lines;
}

// The number of lines format() writes, one for each key, roots included, and one for each value.
// The store measures its list against it: with 100 here, it is rewritten above 2400 lines.
std::size_t SettingsContent::size() const
{
    return keys.size() + valueCount;
}

} // namespace platform
