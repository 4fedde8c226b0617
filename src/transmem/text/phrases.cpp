/*
 * Reads, writes and converts phrase arrays. Readers check the phrase number against the count in
 * element 0, writers only the index against the room that the caller gives, so elements can be
 * written before the count is. The array holds the last position of a phrase while the functions
 * speak of the place behind it: 1 is added on reading and taken off on writing.
 */
#include "transmem/text/phrases.h"

#include "client/project/models/exception.h"
#include "transmem/text/position_maps.h"

namespace mavo::PhraseUtil {

namespace {

constexpr std::size_t ElementsOfPhrase = 3, StartElement = 2, LastElement = 3;

std::int16_t elementToRead(const std::int16_t* phrases, std::size_t phrase, std::size_t element)
{
    if (!phrases)
        throw Exception(u"入力された引数は NULL です。");
    if (phrases[0] <= 0 || phrase >= static_cast<std::size_t>(phrases[0]))
        throw Exception(u"入力された引数は正しくありません。");
    return phrases[ElementsOfPhrase * phrase + element];
}

std::int16_t& elementToWrite(std::int16_t* phrases, std::size_t index, std::size_t size)
{
    if (!phrases)
        throw Exception(u"入力された引数は NULL です。");
    if (index >= size)
        throw Exception(u"入力された引数は正しくありません。");
    return phrases[index];
}

template <class Map> void convert(const Map& map, std::int16_t* phrases)
{
    const auto count = static_cast<std::size_t>(phrases[0]);
    // A bound that is large enough: the highest index used is 3 * count, which is below 4 * count
    // from a count of 1 on, and hasPhrases lets no smaller one in.
    const std::size_t size = 4 * count;
    for (std::size_t i = 0; i < count; ++i) {
        const int start = GetPhraseStart(phrases, i), end = GetPhraseEnd(phrases, i);
        SetPhraseStart(phrases, i, size, map.Position(start));
        // Converting the place behind the phrase keeps a last character of two bytes whole: for
        // "あ" the end 1 becomes 2, stored as 1.
        SetPhraseEnd(phrases, i, size, map.Position(end));
    }
}

bool hasPhrases(const std::int16_t* phrases)
{
    return phrases && phrases[0] > 0;
}

} // namespace

int GetPhraseStart(const std::int16_t* phrases, std::size_t phrase)
{
    return elementToRead(phrases, phrase, StartElement);
}

int GetPhraseEnd(const std::int16_t* phrases, std::size_t phrase)
{
    return elementToRead(phrases, phrase, LastElement) + 1;
}

void SetPhraseStart(std::int16_t* phrases, std::size_t phrase, std::size_t size, int start)
{
    elementToWrite(phrases, ElementsOfPhrase * phrase + StartElement, size) =
        static_cast<std::int16_t>(start);
}

void SetPhraseEnd(std::int16_t* phrases, std::size_t phrase, std::size_t size, int end)
{
    elementToWrite(phrases, ElementsOfPhrase * phrase + LastElement, size) =
        static_cast<std::int16_t>(end - 1);
}

void ToBytePositions(std::u16string_view text, std::int16_t* phrases)
{
    // Without phrases the array is left alone; a null pointer does not throw here.
    if (hasPhrases(phrases))
        convert(PosLenW2A(text), phrases);
}

void ToCharacterPositions(std::string_view text, std::int16_t* phrases)
{
    if (hasPhrases(phrases))
        convert(PosLenA2W(text), phrases);
}

} // namespace mavo::PhraseUtil
