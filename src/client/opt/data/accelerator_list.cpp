/*
 * Builds a printable table by joining menu names with assigned keys, then writes it as text.
 * listKeys() walks the menus rather than the assignment, so rows follow menu order, and
 * WriteKeyList() sends the heading and the rows through the same line formatter.
 */
#include "client/opt/data/accelerator_list.h"

#include "platform/files/file.h"
#include "platform/text/cp932.h"

const KeyListRow keyListHeading = {u"アクセラレータキー", u"分類", u"コマンド"};

namespace {

// The width counts code page 932 bytes, so a two-byte character takes two columns. At least one
// space always follows: a text of 30 bytes in a column of 30 becomes 31 bytes long.
std::string padded(const std::u16string& value, std::size_t width)
{
    std::string text = platform::toCp932(value).text;
    text.resize(std::max(text.size() + 1, width), ' ');
    return text;
}

std::string lineOf(const KeyListRow& row, bool isCsv)
{
    const auto& [key, menu, command] = row;
    constexpr std::size_t keyWidth = 30, menuWidth = 20; // bytes
    if (isCsv)
        return platform::toCp932(key + u"," + menu + u"," + command).text + "\r\n";
    return padded(key, keyWidth) + padded(menu, menuWidth) + platform::toCp932(command).text + "\r\n";
}

} // namespace

std::vector<KeyListRow> listKeys(const CoptAccelData& keys, const CoptAccelMenuData& names)
{
    std::vector<KeyListRow> rows;
    for (const CoptAccelMenuParam& category : names.categories) {
        for (const CoptAccelMenuElement& element : category.elements) {
            const CoptAccelParam* entry = keys.FindParamByCommand(element.command);
            // A command without an entry gives an empty list here, and so no row, just like one
            // whose key list is empty.
            for (const platform::PackedKey key : entry ? entry->keys : std::vector<platform::PackedKey>())
                rows.push_back({platform::fromUtf8(platform::keyText(key)), category.name, element.text});
        }
    }
    return rows;
}

bool WriteKeyList(const platform::Path& file, const std::vector<KeyListRow>& rows)
{
    const bool isCsv = platform::equalIgnoringCase(file.extension().string(), ".csv");
    std::string text = lineOf(keyListHeading, isCsv);
    for (const KeyListRow& row : rows)
        text += lineOf(row, isCsv);
    // An empty path fails before anything is written; replaceFile() returns true on failure, hence
    // the negation.
    return !file.empty() && !platform::replaceFile(file, text);
}
