/*
 * Writes a text as escaped markup with its phrases as nested spans. The phrases are sorted so that
 * an outer one comes before those inside it, then one pass over the text opens them in turn and
 * closes each at its end. Places are bytes, and a phrase's end is its last byte, while the open
 * list holds the place after it.
 */
#include "client/trm/assist/marked_text.h"

#include "client/data/document_settings/report.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace {

std::u16string className(const EnginePhrase& phrase, std::ptrdiff_t depth, int untranslatedCode)
{
    return (phrase.code == untranslatedCode ? u"ntrn_phrs" : u"phrs") +
           platform::fromUtf8(std::to_string(depth));
}

} // namespace

std::u16string MarkedText::markup(Marks marks, int untranslatedCode) const
{
    EnginePhrases sorted = phrases;
    // The end is inclusive, so it must be below the size; phrases outside the text would break the
    // cutting below.
    std::erase_if(sorted, [this](const EnginePhrase& phrase) {
        return phrase.start < 0 || phrase.end < phrase.start || std::size_t(phrase.end) >= text.size();
    });
    std::ranges::stable_sort(sorted, [](const EnginePhrase& left, const EnginePhrase& right) {
        return left.start != right.start ? left.start < right.start : left.end > right.end;
    });

    std::u16string result;
    std::size_t written = 0;
    const auto writeUntil = [&](int end) {
        result += report::escaped(platform::fromCp932(text.substr(written, std::size_t(end) - written)));
        written = std::size_t(end);
    };
    std::vector<int> open; // ends of the phrases around this place
    const auto closeUntil = [&](int place) {
        while (!open.empty() && open.back() <= place) {
            writeUntil(open.back());
            result += u"</span>";
            open.pop_back();
        }
    };
    for (const EnginePhrase& phrase : sorted) {
        closeUntil(phrase.start);
        writeUntil(phrase.start);
        // The phrase counts itself, hence the minus one below: with 0–9 around 2–4, the classes
        // are phrs0 and phrs1. Two phrases with the same range count each other, and both get the
        // higher number.
        const auto depth = std::ranges::count_if(sorted, [&](const EnginePhrase& other) {
            return other.start <= phrase.start && phrase.end <= other.end;
        });
        result += u"<span class=" +
                  (marks == Marks::Pattern ? u"phrs" : className(phrase, depth - 1, untranslatedCode)) + u">";
        // One that reaches beyond the phrase around it ends there: markup cannot cross.
        open.push_back(std::min(phrase.end + 1, open.empty() ? phrase.end + 1 : open.back()));
    }
    closeUntil(int(text.size()));
    writeUntil(int(text.size()));
    return result;
}
