/*
 * Boils texts down to 64-bit numbers for lookups. For a segment each character is reduced to the
 * form that counts, or dropped, and the rest goes one by one into a running hash that starts with
 * the language. The digest of an entry uses the same hash on the unreduced characters, so texts
 * that share a key normally differ there.
 */
#include "engine/store/segment_key.h"

#include "engine/text/folding.h"

namespace mvtm {

namespace {

class Hash
{
public:
    void add(std::uint64_t value)
    {
        state = (state ^ value) * 0x9E3779B97F4A7C15;
        // The multiplication carries bits only upwards; this brings the high half back down, so
        // that the next value meets both.
        state ^= state >> 32;
    }
    std::uint64_t value() const { return state; }

private:
    std::uint64_t state = 0x6A09E667F3BCC908;
};

char16_t withoutVoicing(char16_t kana)
{
    const char16_t script = kana < 0x30A0 ? 0x3040 : 0x30A0;
    const int place = kana - script;
    if (place == 0x54)
        return script + 0x06; // the voiced U
    // GA is at 0x0C: (12 + 1) % 2 is 1, which gives KA at 0x0B. The small TU at 0x23 shifts the
    // pairs by one, so behind it the odd places are voiced.
    if (place >= 0x0B && place <= 0x22)
        return kana - (place + 1) % 2; // KA to DI: every second one is voiced
    if (place >= 0x24 && place <= 0x29)
        return kana - place % 2; // TU to DO
    if (place >= 0x2F && place <= 0x3D)
        return kana - (place - 0x2F) % 3; // HA to PO
    if (script == 0x30A0 && place >= 0x57 && place <= 0x5A)
        return kana - 8; // the voiced WA row
    return kana;
}

// The character that stands for this one in a key; 0 when it does not count.
char16_t keyCharacter(char16_t c)
{
    if (c >= 0xFF01 && c <= 0xFF5E)
        c -= 0xFEE0;
    if (c < 0x80) {
        if (c >= 'A' && c <= 'Z')
            return c + ('a' - 'A');
        return (c >= 'a' && c <= 'z') || (c >= '0' && c <= '9') ? c : 0;
    }
    if ((c >= 0x0391 && c <= 0x03A9) || (c >= 0x0410 && c <= 0x042F))
        return c + 0x20;
    if ((c >= 0x03B1 && c <= 0x03C9) || (c >= 0x0430 && c <= 0x044F))
        return c;
    c = withoutHalfWidth(c);
    if ((c >= 0x3041 && c <= 0x3096) || (c >= 0x30A1 && c <= 0x30FA))
        return withoutVoicing(c);
    // The last range includes Hangul and both halves of surrogate pairs, so a character beyond 16
    // bits adds two values.
    const bool ideographLetter = c == 0x30FC || (c >= 0x3105 && c <= 0x318E) || (c >= 0x3400 && c <= 0xDFFF);
    return ideographLetter || (c >= 0xF900 && c <= 0xFAFF) ? c : 0;
}

void addText(Hash& hash, std::u16string_view text)
{
    for (const char16_t c : text)
        if (const char16_t counted = keyCharacter(c))
            hash.add(counted);
}

} // namespace

std::uint64_t segmentKey(int language, std::u16string_view text)
{
    Hash hash;
    hash.add(static_cast<std::uint64_t>(language));
    while (!text.empty()) {
        // "<$n=12>" adds 1 and 2, just as "12" does; a tag without "=" adds nothing. An opening
        // that is never closed counts as plain text.
        const std::size_t tag = text.find(u"<$");
        const std::size_t end = tag == text.npos ? text.npos : text.find(u'>', tag);
        if (end == text.npos)
            break;
        addText(hash, text.substr(0, tag));
        const std::u16string_view inner = text.substr(tag + 2, end - tag - 2);
        if (const std::size_t equals = inner.find(u'='); equals != inner.npos)
            addText(hash, inner.substr(equals + 1));
        text.remove_prefix(end + 1);
    }
    addText(hash, text);
    return hash.value();
}

std::uint64_t entryDigest(const EntryRecord& entry)
{
    std::uint64_t sum = 0; // a sum, so that the order of the languages does not matter
    for (const SegmentRecord& segment : entry.segments) {
        Hash hash;
        hash.add(static_cast<std::uint64_t>(segment.language));
        for (const char16_t c : segment.text)
            hash.add(c);
        // Equal segments add up here, where an exclusive or would cancel them; overflow simply
        // wraps.
        sum += hash.value();
    }
    return sum;
}

} // namespace mvtm
