#include "outside/wendrik/rtf_text.h"

#include "platform/text/cp932.h"

#include <iconv.h>

#include <charconv>
#include <map>
#include <vector>

namespace {

constexpr int ShiftJis = 932, Western = 1252;

std::u16string decode(std::string_view bytes, int codePage)
{
    if (codePage == ShiftJis)
        return platform::fromCp932(bytes);
    const iconv_t converter = iconv_open("UTF-16LE", ("CP" + std::to_string(codePage)).c_str());
    if (converter == iconv_t(-1))
        return codePage == Western ? std::u16string() : decode(bytes, Western);
    std::u16string text(bytes.size(), u'\0'); // no character needs more units than bytes
    std::string input(bytes);
    char *from = input.data(), *to = reinterpret_cast<char*>(text.data());
    std::size_t left = input.size(), room = text.size() * sizeof(char16_t);
    while (iconv(converter, &from, &left, &to, &room) == std::size_t(-1) && left > 0 && room > 0) {
        ++from; // no character of this code page
        --left;
    }
    iconv_close(converter);
    text.resize(text.size() - room / sizeof(char16_t));
    return text;
}

// For \fcharset; 0 and unknown ones mean the document's own.
int codePageOfCharset(int charset)
{
    static const std::map<int, int> pages = {{128, 932},  {129, 949},  {134, 936},  {136, 950},  {161, 1253},
                                             {162, 1254}, {163, 1258}, {177, 1255}, {178, 1256}, {186, 1257},
                                             {204, 1251}, {222, 874},  {238, 1250}};
    const auto page = pages.find(charset);
    return page == pages.end() ? 0 : page->second;
}

// Groups that hold no text of the document.
bool isSilent(std::string_view word)
{
    static constexpr std::string_view words[] = {
        "colortbl", "stylesheet", "info",    "pict",    "header",  "headerl", "headerr", "headerf",
        "footer",   "footerl",    "footerr", "footerf", "objdata", "fldinst", "filetbl", "xe",
    };
    for (const std::string_view silent : words)
        if (word == silent)
            return true;
    return false;
}

std::u16string_view characterOf(std::string_view word)
{
    static const std::map<std::string_view, std::u16string_view> characters = {
        {"par", u"\n\n"},         {"line", u"\n"},       {"sect", u"\n\n"},      {"page", u"\n\n"},
        {"row", u"\n\n"},         {"tab", u"\t"},        {"cell", u"\t"},        {"emdash", u"\u2014"},
        {"endash", u"\u2013"},    {"lquote", u"\u2018"}, {"rquote", u"\u2019"},  {"ldblquote", u"\u201C"},
        {"rdblquote", u"\u201D"}, {"bullet", u"\u2022"}, {"emspace", u"\u2003"}, {"enspace", u"\u2002"},
    };
    const auto character = characters.find(word);
    return character == characters.end() ? std::u16string_view() : character->second;
}

class Reader
{
public:
    explicit Reader(std::string_view document) : rest(document) {}

    std::u16string read()
    {
        while (!rest.empty()) {
            const char c = take();
            if (c == '{') {
                groups.push_back(groups.back());
            } else if (c == '}') {
                if (groups.size() > 1)
                    groups.pop_back();
            } else if (c == '\\') {
                readControl();
            } else if (c != '\r' && c != '\n') {
                addByte(c);
            }
        }
        flush();
        return std::move(text);
    }

private:
    struct Group
    {
        bool silent = false, fontTable = false;
        int font = -1;
        int fallback = 1; // characters behind \u that stand for it in old programs
    };

    char take()
    {
        const char c = rest.front();
        rest.remove_prefix(1);
        return c;
    }

    void readControl()
    {
        if (rest.empty())
            return;
        const char first = rest.front();
        if ((first >= 'a' && first <= 'z') || (first >= 'A' && first <= 'Z'))
            return readWord();
        rest.remove_prefix(1);
        switch (first) {
        case '\'': {
            unsigned char byte = 0;
            const std::string_view digits = rest.substr(0, 2);
            std::from_chars(digits.data(), digits.data() + digits.size(), byte, 16);
            rest.remove_prefix(digits.size());
            return addByte(static_cast<char>(byte));
        }
        case '*':
            groups.back().silent = true;
            return;
        case '~':
            return add(u"\u00A0");
        case '_':
            return add(u"-");
        case '\r':
        case '\n':
            return add(characterOf("par"));
        case '\\':
        case '{':
        case '}':
            return addByte(first);
        default:
            return;
        }
    }

    void readWord()
    {
        std::size_t length = 0;
        while (length < rest.size() && (rest[length] | 0x20) >= 'a' && (rest[length] | 0x20) <= 'z')
            ++length;
        const std::string_view word = rest.substr(0, length);
        rest.remove_prefix(length);
        int number = 1;
        const auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
        rest.remove_prefix(static_cast<std::size_t>(end - rest.data()));
        if (rest.starts_with(' '))
            rest.remove_prefix(1);
        obey(word, number);
    }

    void obey(std::string_view word, int number)
    {
        Group& group = groups.back();
        if (word == "u") {
            add(std::u16string(1, static_cast<char16_t>(number)));
            toSkip = group.fallback;
        } else if (word == "uc") {
            group.fallback = number;
        } else if (word == "bin") {
            rest.remove_prefix(std::min(rest.size(), static_cast<std::size_t>(std::max(number, 0))));
        } else if (word == "ansicpg") {
            documentPage = number;
        } else if (word == "deff") {
            groups.front().font = group.font = defaultFont = number;
        } else if (word == "plain") {
            setFont(defaultFont);
        } else if (word == "f") {
            setFont(number);
        } else if (word == "fcharset" && group.fontTable) {
            fontPages[group.font] = codePageOfCharset(number);
        } else if (word == "fonttbl") {
            group.silent = group.fontTable = true;
        } else if (isSilent(word)) {
            group.silent = true;
        } else if (const std::u16string_view character = characterOf(word); !character.empty()) {
            add(character);
        }
    }

    void setFont(int font)
    {
        flush();
        groups.back().font = font;
    }

    void add(std::u16string_view characters)
    {
        flush();
        toSkip = 0;
        if (!groups.back().silent)
            text += characters;
    }

    // Bytes wait for the others of their character.
    void addByte(char byte)
    {
        if (toSkip > 0) {
            --toSkip;
            return;
        }
        if (groups.back().silent)
            return;
        const auto page = fontPages.find(groups.back().font);
        const int codePage = page != fontPages.end() && page->second ? page->second : documentPage;
        if (codePage != waitingPage)
            flush();
        waitingPage = codePage;
        waiting += byte;
    }

    void flush()
    {
        if (!waiting.empty())
            text += decode(waiting, waitingPage);
        waiting.clear();
    }

    std::string_view rest;
    std::vector<Group> groups{Group()};
    std::map<int, int> fontPages;
    int documentPage = Western, defaultFont = -1, toSkip = 0, waitingPage = Western;
    std::string waiting;
    std::u16string text;
};

} // namespace

std::u16string textOfRtf(std::string_view document)
{
    return Reader(document).read();
}
