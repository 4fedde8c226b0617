/*
 * Converts a search keyword to the engine's code page and escapes it byte by byte for use in an
 * address.
 */
#include "client/net/search_address.h"

#include "client/data/formats/encoding.h"

#include <iterator>

std::string EncodeSearchKeyword(std::string_view keyword, int codePage)
{
    constexpr char digits[] = "0123456789ABCDEF";
    constexpr std::string_view plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-._~";
    std::string address;
    for (const char byte : CdataMLang::ConvertString(CodePage::ShiftJis, codePage, keyword).text) {
        if (plain.find(byte) != plain.npos) {
            address += byte;
        } else {
            address += '%';
            // The cast matters where char is signed: a byte such as 0x83 would otherwise give a
            // negative index.
            address += digits[static_cast<unsigned char>(byte) >> 4];
            address += digits[byte & 15];
        }
    }
    return address;
}

int keywordCodePage(int encoding)
{
    constexpr int codePages[] = {65001, 932, 51932, 50220}; // by EditorTables::webEncodings
    // A number outside the list falls back to the first entry.
    return codePages[encoding >= 0 && encoding < int(std::size(codePages)) ? encoding : 0];
}
