/*
 * Translates between the bytes of a file and the text a translator works on. Reading cuts the
 * file's text into pieces, each pairing the written bytes with what is read for them. Writing goes
 * the other way: pieces that still agree at the beginning and end are copied as written, and what
 * lies between is escaped anew. All of it depends on two settings fixed at construction: the
 * language, which decides about curly quotes, and the table of inline tags, whose absence turns
 * off everything that concerns markup.
 */
#include "client/data/formats/text_form.h"

#include "client/data/formats/encoding.h"
#include "client/data/model/sjis.h"
#include "client/data/segmentation/segmenter.h"
#include "client/data/sgml/character_references.h"
#include "client/data/sgml/markup.h"
#include "client/data/sgml/ruby.h"
#include "client/data/sgml/tag_phrases.h"
#include "platform/text/surrogates.h"

#include <algorithm>

namespace {

constexpr char32_t SoftHyphen = 0xAD;
// Stands for "&lt;" before a name that would make a tag of it.
constexpr std::string_view WideLess = "\x81\x83"; // ＜
constexpr std::size_t LookedAt = 20;              // longer than any name of a tag or character

// Empty when code page 932 has nothing like it.
std::string nearestText(char32_t character)
{
    // Numbers that browsers take for those of Western Windows.
    if (character >= 0x80 && character < 0xA0)
        return CdataMLang::ConvertString(CodePage::Western, CodePage::ShiftJis,
                                         std::string(1, static_cast<char>(character)))
            .text;
    std::u16string wide;
    platform::appendCharacter(wide, character);
    const platform::NarrowText narrow = platform::toCp932(wide);
    return narrow.lost ? std::string() : narrow.text;
}

bool hasTag(std::string_view text, std::string_view name)
{
    for (std::size_t at = 0; (at = text.find('<', at)) != text.npos; ++at)
        if (platform::equalIgnoringCase(sgml::tagName(text.substr(at)), name))
            return true;
    return false;
}

bool isInWord(std::string_view text, std::size_t position)
{
    // The ends of the text are never inside a word, so the loops in write() that ask this stop
    // there at the latest.
    const auto isWordByte = [](char c) { return sgml::isLetter(c) || sgml::isDigit(c); };
    return position > 0 && position < text.size() && isWordByte(text[position - 1]) &&
           isWordByte(text[position]);
}

} // namespace

std::string TextForm::read(std::string_view written) const
{
    std::string text;
    text.reserve(written.size());
    while (!written.empty()) {
        const Piece piece = firstPiece(written);
        text += piece.read;
        written.remove_prefix(piece.written.size());
    }
    return text;
}

// The written parts are views into the caller's text and join up to the whole of it without gaps,
// so write() can copy any run of them.
std::vector<TextForm::Piece> TextForm::pieces(std::string_view written) const
{
    std::vector<Piece> all;
    while (!written.empty()) {
        all.push_back(firstPiece(written));
        written.remove_prefix(all.back().written.size());
    }
    return all;
}

// Expects a text that is not empty. The written part has at least one byte, which is what lets the
// loops over pieces end, while the read part may be empty, as for a soft hyphen.
TextForm::Piece TextForm::firstPiece(std::string_view written) const
{
    const std::string_view character = written.substr(0, platform::characterLength(written, 0));
    if (inlineTags && character == "&") {
        // Stays 1 if no reference begins here, so that the "&" is taken alone.
        std::size_t length = 1;
        std::string text = readReference(written, length);
        return {written.substr(0, length), std::move(text)};
    }
    const std::size_t tagLength = inlineTags && character == "<" ? sgml::tagLength(written) : std::size_t(0);
    if (tagLength == 0)
        return {character, readCharacter(character)};
    // The base is read in its turn, so references inside it are resolved too; the reading above it
    // is dropped.
    if (const sgml::Ruby ruby = sgml::rubyAt(written); ruby.length > 0)
        return {written.substr(0, ruby.length), read(ruby.base)};
    const std::string_view tag = written.substr(0, tagLength), rest = written.substr(tagLength);
    if (!isLineBreakTag(tag))
        return {tag, std::string(tag)};
    // "one<br>two" is read as "one <br>two", so that the words stay apart. No blank is added
    // before one that is already there or before a double-byte character.
    const bool joinsWords =
        rest.empty() || (platform::characterLength(rest, 0) == 1 && !sgml::isSpace(rest.front()));
    return {tag, (joinsWords ? " " : "") + std::string(tag)};
}

std::string TextForm::readCharacter(std::string_view character) const
{
    if (english && character.size() == 2) {
        // The masks keep bytes above 0x7F from being extended as negative numbers where char is
        // signed.
        const auto code = model::DoubleByte((character[0] & 0xFF) << 8 | (character[1] & 0xFF));
        if (const char quote = model::CurlyQuoteToAscii(code))
            return std::string(1, quote);
    }
    return std::string(character);
}

bool TextForm::namesInlineTag(std::string_view text) const
{
    // Cut at "&" because the tag may be closed by a reference: "b&gt;" gives the name "b". Needs a
    // table of inline tags; callers check for it first.
    const std::string_view name = text.substr(0, std::min(text.find('&'), LookedAt));
    return inlineTags->Find(sgml::tagName("<" + std::string(name)));
}

// "&amp;" that would make a reference of what follows stays as it is.
std::string TextForm::readReference(std::string_view written, std::size_t& length) const
{
    sgml::CharacterReference reference = sgml::characterReference(written);
    if (reference.length == 0)
        reference = sgml::unfinishedReference(written);
    if (reference.length == 0)
        return "&";
    length = reference.length;
    const std::string_view rest = written.substr(length, LookedAt);
    const std::string asWritten(written.substr(0, length));
    // "&amp;lt;" stays whole, because "&lt;" would be taken for a reference when written back.
    // Before a blank it is read as a plain "&".
    if (reference.character == '&')
        return sgml::characterReference("&" + std::string(rest)).length ? asWritten : "&";
    // If "b" is an inline tag, "&lt;b&gt;" is read with a wide sign in front, so that it is not
    // taken for the tag. writeTranslation turns that sign back into "&lt;".
    if (reference.character == '<')
        return namesInlineTag(rest) ? std::string(WideLess) : "<";
    if (reference.character < ' ')
        return " ";
    if (reference.character == SoftHyphen)
        return "";
    // A character that code page 932 lacks stays visible as its reference. The others pass through
    // readCharacter, so a reference to a curly quote becomes an ASCII one in English.
    const std::string text = nearestText(reference.character);
    return text.empty() ? asWritten : readCharacter(text);
}

// Looks for the longest agreement from both ends, in whole pieces, and writes only the middle
// anew. With "Tom &amp; Ann" as original, "Tom & Bob" agrees in the first six pieces, so "Tom
// &amp; " is copied and "Bob" written afresh.
std::string TextForm::write(std::string_view text, std::string_view original) const
{
    if (text == original)
        return std::string(text);
    const std::vector<Piece> all = pieces(original);
    std::size_t first = 0, start = 0;
    // Here and below, the bytes of text before start are exactly what the first pieces read as.
    // Pieces read as nothing match without moving start and so survive.
    while (first < all.size() && text.substr(start).starts_with(all[first].read))
        start += all[first++].read.size();
    // A word that only begins alike is another word.
    while (first > 0 && isInWord(text, start))
        start -= all[--first].read.size();

    std::size_t last = all.size(), end = text.size();
    // Looks no further back than start, so that no byte is claimed from both ends. The match must
    // also begin a character: an ASCII letter can equal the second byte of a double-byte one.
    const auto endsIn = [&](const std::string& read) {
        return text.substr(start, end - start).ends_with(read) &&
               platform::characterStart(text, end - read.size()) == end - read.size();
    };
    while (last > first && endsIn(all[last - 1].read))
        end -= all[--last].read.size();
    while (last < all.size() && isInWord(text, end))
        end += all[last++].read.size();

    std::string written;
    for (std::size_t i = 0; i < first; ++i)
        written += all[i].written;
    // The whole original is passed, so a tag from any part of it is accepted in the middle.
    written += writeTranslation(text.substr(start, end - start), original);
    for (std::size_t i = last; i < all.size(); ++i)
        written += all[i].written;
    return written;
}

// Escapes a text for a page, character by character; a plain text is returned unchanged. "1 < 2"
// becomes "1 &lt; 2".
std::string TextForm::writeTranslation(std::string_view text, std::string_view original) const
{
    if (!inlineTags)
        return std::string(text);
    // Other tags than those that belong into sentences would break the page: the text speaks of them.
    const auto isMarkup = [&](std::string_view tag) {
        const std::string_view name = sgml::tagName(tag);
        return inlineTags->Find(name) || hasTag(original, name);
    };
    std::string written;
    written.reserve(text.size());
    while (!text.empty()) {
        std::size_t length = platform::characterLength(text, 0);
        // Zero for a double-byte character, which then matches none of the signs below.
        const char c = length == 1 ? text.front() : char(0);
        // A complete reference is taken whole and not escaped again. Likewise a tag below, while a
        // "<" with no complete tag behind it keeps length 1 and is escaped.
        if (c == '&')
            length = std::max(length, sgml::characterReference(text).length);
        else if (c == '<' && isMarkup(text))
            length = std::max(length, sgml::tagLength(text));
        const bool isAlone = length == 1;
        const bool isLess =
            (isAlone && c == '<') || (text.starts_with(WideLess) && namesInlineTag(text.substr(length)));
        written += isLess                ? "&lt;"
                   : isAlone && c == '>' ? "&gt;"
                   : isAlone && c == '&' ? "&amp;"
                                         : text.substr(0, length);
        text.remove_prefix(length);
    }
    return written;
}

// "<" before an inline tag's name becomes the wide sign, and "&" before a reference becomes
// "&amp;". So "&lt;" in a plain text is kept as "&amp;lt;", and the page will show the same four
// characters.
std::string TextForm::fromElsewhere(std::string_view text) const
{
    if (!inlineTags)
        return std::string(text);
    std::string result;
    result.reserve(text.size());
    while (!text.empty()) {
        const std::string_view character = text.substr(0, platform::characterLength(text, 0));
        if (character == "<" && namesInlineTag(text.substr(1)))
            result += WideLess;
        else if (character == "&" && sgml::characterReference(text).length > 0)
            result += "&amp;";
        else
            result += character;
        text.remove_prefix(character.size());
    }
    return result;
}
