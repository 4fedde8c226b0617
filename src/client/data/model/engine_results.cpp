// What goes to the translation engine and what comes back from it: texts, phrases, results and their colours.
#include "client/data/model/text_model.h"

#include "common/analysis_record.h"

#include <algorithm>

using namespace model;

namespace {

// Blanks that the engine does not get: at both ends and, in Japanese text, between a single-byte character
// and a double-byte one.
void hideBlanksForEngine(SideText& text, bool japanese)
{
    // The positions are collected before any blank is hidden, so the neighbours tested below are
    // those of the unchanged text.
    const SideView view = text.view();
    std::vector<int> units;
    for (int i = 0; i < view.size(); ++i)
        if (isUnit(view.attributes[i]))
            units.push_back(i);
    const auto isSpace = [&](std::size_t i) {
        return classOf(view.attributes[units[i]]) == Attribute::Space;
    };
    std::size_t first = 0, end = units.size();
    while (first < end && isSpace(first))
        text.setCounted(units[first], units[first] + 1, false), ++first;
    // Stops at first, so a text of nothing but blanks, already hidden by the loop above, is not
    // gone through twice.
    while (end > first && isSpace(end - 1))
        --end, text.setCounted(units[end], units[end] + 1, false);
    if (!japanese)
        return;
    // Only the order single-byte, blank, double-byte counts: "ABC 漢" loses its blank, "漢 ABC"
    // keeps it. Two blanks in a row stay, as each has the other for a neighbour. The loop leaves
    // out both ends, so i - 1 and i + 1 are valid.
    for (std::size_t i = first + 1; i + 1 < end; ++i)
        if (isSpace(i) && classOf(view.attributes[units[i - 1]]) == Attribute::Single &&
            classOf(view.attributes[units[i + 1]]) == Attribute::Lead)
            text.setCounted(units[i], units[i] + 1, false);
}

// A hidden tag of the source on its way to the translation.
struct Tag
{
    int byte;  // where in the translation
    int order; // among the tags at one place
    // Index into the source's phrases, and so also into the counterparts and the new table.
    std::size_t phrase;
    // False for the closing tag of a pair only; hidden content sets it as well.
    bool leading;
    int first, end;       // its bytes in the source
    bool isApart = false; // a hidden blank keeps it from the word before

    int length() const { return end - first + isApart; }
};

// Whether a word of a text with blanks ends there without one. Japanese has none to tell.
bool isAttached(const SideView& text, int byte)
{
    return byte > 0 && classOf(text.attributes[byte - 1]) == Attribute::Single;
}

// Between a word and its blank.
bool isBehindWord(const SideView& text, int byte)
{
    const auto at = static_cast<std::size_t>(std::max(byte, 0));
    return at > 0 && at < text.text.size() && text.text[at] == ' ' && text.text[at - 1] != ' ';
}

// The tags that the phrases found in the translation bring along, in the order of the text.
std::vector<Tag> tagsToInsert(const SideView& source, const SideView& target,
                              const EnginePhrases& counterparts)
{
    const auto endOf = [&](const EnginePhrase& place) {
        return target.byteOfUnit(place.end + 1, SideView::Snap::Before);
    };
    // A link's picture behind its text stays in the link.
    const auto isEndOfPair = [&](const Phrase& tag, int byte) {
        // The tag must lie within the pair in the source, and the pair must close at this very
        // byte of the translation.
        for (std::size_t i = 0; i < counterparts.size(); ++i)
            if ((source.phrases[i].code & PhraseCode::TagPair) && within(tag, source.phrases[i]) &&
                counterparts[i].isFound() && counterparts[i].end >= counterparts[i].start &&
                endOf(counterparts[i]) == byte)
                return true;
        return false;
    };
    std::vector<Tag> tags;
    // Entry i of the counterparts is the place of source phrase i, so the caller has to make sure
    // that the sizes agree.
    for (std::size_t i = 0; i < counterparts.size(); ++i) {
        const Phrase& phrase = source.phrases[i];
        const EnginePhrase& place = counterparts[i];
        const bool found = place.isFound();
        const int first = target.byteOfUnit(place.start);
        const int end = endOf(place);
        // Inner tags close before outer ones, and everything closes before the next tag opens.
        const int order = static_cast<int>(i) + 1;
        // If phrase 0 encloses phrase 1 and both end at byte 10, their closing tags get the orders
        // -1 and -2, so the inner one comes first; phrase 2 opening there gets 3 and follows. This
        // relies on outer phrases standing before inner ones in the source's table. A pair with no
        // visible text in the translation brings no tags.
        if ((phrase.code & PhraseCode::TagPair) && found && first < end) {
            tags.push_back({first, order, i, true, phrase.start, phrase.start2 + 1});
            tags.push_back({end, -order, i, false, phrase.end2, phrase.end + 1});
        } else if (phrase.code & PhraseCode::HiddenContent) {
            // A tag that stands for itself, such as a picture, must not get lost with its place.
            const int byte = found ? first : target.size();
            // With the place right behind "word" in "word next", a picture that did not touch the
            // word before it in the source goes in as blank plus tag: "word [picture] next".
            const bool isApart = !isAttached(source, phrase.start2) && isBehindWord(target, byte);
            tags.push_back({byte, isEndOfPair(phrase, byte) ? -order : order, i, true, phrase.start2,
                            phrase.end2 + 1, isApart});
        }
    }
    std::sort(tags.begin(), tags.end(), [](const Tag& a, const Tag& b) {
        return a.byte != b.byte ? a.byte < b.byte : a.order < b.order;
    });
    return tags;
}

} // namespace

std::string CdataNBase::PeekSourceForTranslation(LineAddress address)
{
    const int line = lineOf(address);
    if (!line)
        return {};
    // The held sentence takes precedence over the stored line, so the blanks are hidden in it
    // directly.
    if (isHeld(line)) {
        hideBlanksForEngine(held.sentence.source, !isEnglishSource());
        return held.sentence.source.view().displayText();
    }
    Sentence sentence = lines.line(line).unpack();
    const int units = sentence.source.view().unitCount();
    hideBlanksForEngine(sentence.source, !isEnglishSource());
    // The hiding has to be stored, not just applied to the returned text: the engine's answer
    // counts the units of the text it got, and colour() turns these numbers into bytes of this
    // sentence. An unchanged count means that nothing was hidden, and the line is left alone.
    if (sentence.source.view().unitCount() != units)
        lines.replace(line, CdataNSentList::Line(sentence));
    return sentence.source.view().displayText();
}

// One entry a phrase, in the order of the table, so an index means the same phrase in both lists.
// Ends are inclusive: a phrase from unit 4 with three visible units gets 4 and 6, and one without
// visible units gets an end below its start. Invalid phrases keep their row as -1 and -1.
EnginePhrases CdataNBase::enginePhrases(const SideView& side) const
{
    EnginePhrases list;
    for (const Phrase& phrase : side.phrases) {
        EnginePhrase entry;
        entry.code = static_cast<std::int16_t>(PhraseCodeToAttrCode(phrase.code, isEnglishSource()));
        entry.start = static_cast<std::int16_t>(isValid(phrase) ? side.unitOfByte(phrase.start) : -1);
        entry.end = static_cast<std::int16_t>(isValid(phrase) ? side.unitOfByte(phrase.end + 1) - 1 : -1);
        list.push_back(entry);
    }
    return list;
}

// No value means no such line; a line without phrases gives an empty list.
std::optional<EnginePhrases> CdataNBase::GetPhraseList(LineAddress line, Side side) const
{
    return LineExists(line) ? std::optional(enginePhrases(sideView(line, side))) : std::nullopt;
}

// The blanks are hidden in a local text, so the document keeps its own. The languages swap roles:
// the target is the Japanese text when the source is English, hence isEnglishSource() without a
// negation, and the phrase codes are turned to the other direction.
std::string CdataNBase::GetTargetForBackTranslation(int sentence, EnginePhrases& phrases) const
{
    phrases.clear();
    SideText target = SideText::stored(sideView(atSentence(sentence), Side::Target));
    if (!target.view().unitCount())
        return {};
    hideBlanksForEngine(target, isEnglishSource());
    for (EnginePhrase phrase : enginePhrases(target)) {
        // A phrase without a visible unit is left out, so indices in this list need not match
        // those of the target's phrase table.
        if (phrase.end < phrase.start)
            continue;
        phrase.code = static_cast<std::int16_t>(AttrCodeToOtherDirection(phrase.code, isEnglishSource()));
        phrases.push_back(phrase);
    }
    return target.view().displayText();
}

// -1 without the line, 0 and an empty block when no result is kept, otherwise what reading the
// record returns. The phrase lists are filled before the reading, so they are there even if it
// fails.
int CdataNBase::GetSentExtraData(LineAddress address, std::string& block, EnginePhrases* source,
                                 EnginePhrases* target) const
{
    block.clear();
    const int line = lineOf(address);
    if (!line)
        return -1;
    if (source)
        *source = enginePhrases(sideView(address, Side::Source));
    if (target)
        *target = enginePhrases(sideView(address, Side::Target));
    const CdataNWio::RecordPtr& record =
        isHeld(line) ? held.sentence.engineResult : lines.line(line).engineResult;
    return record ? record->read(block) : 0;
}

// -1 stands both for a missing line and for a line without a kept result.
std::int64_t CdataNBase::GetWorkOffset(LineAddress address) const
{
    const int line = lineOf(address);
    if (!line)
        return -1;
    const CdataNWio::RecordPtr& record =
        isHeld(line) ? held.sentence.engineResult : lines.line(line).engineResult;
    return record ? record->offset() : -1;
}

// Drops only the sentence's reference to its record; phrases and colours stay as they are.
int CdataNBase::ForgetExtraData(LineAddress line, Action action)
{
    Sentence* sentence = select({line, 0, Side::Shown}, action);
    if (!sentence)
        return -1;
    sentence->engineResult.reset();
    return 0;
}

// The target's phrases are rebuilt from the sentence's own source phrases, so of the source list
// only its presence counts: null clears the phrases of both sides.
int CdataNBase::SetExtraData(LineAddress address, std::string_view block, const EnginePhrases* source,
                             const EnginePhrases* target, bool colour)
{
    const int line = lineOf(address);
    if (!line || block.size() > MaxEngineBlock)
        return -1;
    // Part of the action that set the translation: undone with it.
    const bool wasHeld = isHeld(line);
    // wasHeld has to be read before this call, which makes the line the held one.
    hold(line);
    Sentence& sentence = held.sentence;
    if (!source)
        sentence.clearPhrases(Side::Source);
    // Has to come before the colouring: inserted tags move the target's bytes, and colour() must
    // measure the finished text. When the counterparts are refused, the target ends up without
    // phrases.
    if (!source || !target || setTargetPhrases(sentence, *target) < 0)
        sentence.clearPhrases(Side::Target);
    sentence.engineResult = block.empty() ? nullptr : scratch.Write(block);
    if (colour && !block.empty())
        this->colour(sentence, block);
    // A failed write does not undo anything: the phrases and colours stay, only without a kept
    // result.
    const bool failed = !block.empty() && !sentence.engineResult;
    // A line that was held before this call stays held; one taken up here is put back.
    if (!wasHeld)
        FlushCurrent();
    return failed ? int(WriteError) : 0;
}

// 0, or -1 when refused. A wrong count changes nothing, but a text that would grow too long is
// noticed only after the target's old phrases are cleared. An empty list is accepted and gives a
// target without phrases.
int CdataNBase::setTargetPhrases(Sentence& sentence, const EnginePhrases& counterparts)
{
    if (!counterparts.empty() && counterparts.size() != sentence.source.phrases().size())
        return -1;
    sentence.clearPhrases(Side::Target);
    const SideView source = sentence.source;
    SideText& target = sentence.target;
    // Worked out after the clearing and before the first insertion, so each tag.byte refers to the
    // target without the new tags.
    const std::vector<Tag> tags = tagsToInsert(source, target, counterparts);
    int size = target.size();
    for (const Tag& tag : tags)
        size += tag.length();
    // Checked for all tags together before one is inserted, because the positions below are
    // narrowed to 16 bits.
    if (size > MaxPhrasePosition)
        return -1;

    // Where the visible text of each phrase ends up: behind the tags at its start, before those at its end.
    PhraseTable table;
    for (std::size_t i = 0; i < counterparts.size(); ++i) {
        const SideView view = target;
        const EnginePhrase& place = counterparts[i];
        // A phrase without a place stays 0 to -1, an empty range that gets no shift. Its row is
        // still needed, as tag.phrase indexes the table.
        int first = 0, last = -1;
        if (place.start >= 0 && place.end >= place.start) {
            first = view.byteOfUnit(place.start);
            last = view.byteOfUnit(place.end + 1, Snap::Before) - 1;
        }
        int firstShift = 0, lastShift = 0;
        // For "def" in "abc def" first is 4 and last is 6. An opening tag of 3 bytes at byte 4
        // moves both, to 7 and 9; the closing tag at byte 7 lies behind last and moves neither.
        for (const Tag& tag : tags) {
            firstShift += last >= first && tag.byte <= first ? tag.length() : 0;
            lastShift += last >= first && tag.byte <= last ? tag.length() : 0;
        }
        table.push_back({source.phrases[i].code, static_cast<std::int16_t>(first + firstShift),
                         static_cast<std::int16_t>(last + lastShift), -1, -1});
    }
    // The tags come sorted by place, so the bytes inserted so far are exactly what a later place
    // has moved by. The closing tag of the example goes in at 7 + 3 = 10.
    int shift = 0;
    for (const Tag& tag : tags) {
        const int length = tag.length();
        const int at = tag.byte + shift;
        std::string text(tag.isApart ? " " : "");
        text += source.text.substr(static_cast<std::size_t>(tag.first),
                                   static_cast<std::size_t>(tag.end - tag.first));
        target.insert(at, text);
        // Uncounted bytes are no units, so the engine's unit numbers still fit the target when it
        // is coloured.
        target.setCounted(at, at + length, false);
        shift += length;

        Phrase& phrase = table[tag.phrase];
        const auto first = static_cast<std::int16_t>(at), last = static_cast<std::int16_t>(at + length - 1);
        if (phrase.code & PhraseCode::HiddenContent) {
            // The tag is the whole phrase here, including a blank added in front of it.
            phrase = {phrase.code, first, last, first, last};
        } else if (tag.leading) {
            // The two tags widen the phrase on either side. In the example start becomes 4 and
            // start2 6; a closing tag of 4 bytes then sets end2 to 10 and end to 13.
            phrase.start = first;
            phrase.start2 = last;
        } else {
            phrase.end2 = first;
            phrase.end = last;
        }
    }
    target.setPhrases(std::move(table));
    return 0;
}

// With a block the colours of both sides come from the engine's record; without one the sentence's
// origin decides, and only the target is coloured.
int CdataNBase::ColorFromResult(LineAddress line, std::string_view block, const EnginePhrases* plainRanges)
{
    Sentence* sentence = select({line, 0, Side::Target}, Action::Continued);
    if (!sentence)
        return -1;
    if (!block.empty()) {
        colour(*sentence, block);
        return 0;
    }
    constexpr int SimilarColour = 7;
    const Origin origin = originOf(sentence->flags);
    // This and the test below are ranges, so they depend on the order of the enumerators in
    // Origin.
    const bool fromMemory = origin >= Origin::Exact && origin <= Origin::Similar;
    sentence->target.setColour(0, sentence->target.size(),
                               fromMemory ? SimilarColour : Attribute::PlainColour);
    if (plainRanges && origin >= Origin::Pattern && origin <= Origin::AutomaticPattern)
        for (const EnginePhrase& range : *plainRanges)
            sentence->target.setColour(range.start, range.end + 1, Attribute::PlainColour);
    return 0;
}

void CdataNBase::colour(Sentence& sentence, std::string_view block) const
{
    // Resetting both sides first means that a block that cannot be read leaves a plain sentence,
    // not the old colours.
    for (const Side side : {Side::Source, Side::Target})
        sentence.side(side).setColour(0, sentence.side(side).size(), Attribute::PlainColour);
    const std::optional<AnalysisRecord> record = AnalysisRecord::read(block);
    if (!record)
        return;
    // Ranges come in units and are turned into bytes of the current text: start 4 and length 2
    // colour from unit 4 up to, but not including, unit 6.
    const auto paint = [&](Side side, const std::vector<AnalysisRecord::Range>& ranges, int colour) {
        SideText& text = sentence.side(side);
        for (const auto& range : ranges)
            text.setColour(text.view().byteOfUnit(range.start),
                           text.view().byteOfUnit(range.start + range.length, Snap::Before), colour);
    };
    // Entries are painted in the record's order, so where ranges overlap the later entry's colour
    // stays.
    for (const AnalysisRecord::Entry& entry : record->entries) {
        if (entry.attribute < 0 || (isEnglishSource() && entry.children > 0))
            continue;
        const int colour = colours.ColourIndexOfAttribute(entry.attribute);
        paint(Side::Source, entry.source, colour);
        paint(Side::Target, entry.translation, colour);
    }
}
