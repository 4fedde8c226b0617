/*
 * Edits the two texts of a line while their attribute words and phrases stay in step. SideText
 * takes each insertion or deletion to whole characters, changes bytes and words alike, and then
 * has the phrase table moved or shrunk. Visibility works out which bytes show from the text alone,
 * and the tags of phrases are hidden on top of that. Sentence ties the sides together: changes to
 * the source's text or phrases can also drop the target's phrases and the stored engine result.
 */
#include "client/data/model/sentence.h"

#include <algorithm>

namespace model {

namespace {

bool isWellFormed(std::string_view text)
{
    for (std::size_t i = 0; i < text.size();) {
        const std::size_t length = platform::characterLength(text, i);
        // A lead byte with length 1 has no valid second byte. A NUL is refused as well, because
        // text ends there.
        if (!text[i] || (length == 1 && platform::isLeadByte(static_cast<unsigned char>(text[i]))))
            return false;
        i += length;
    }
    return true;
}

// Up to a NUL, without lead bytes that lack their second byte.
std::string wellFormed(std::string_view text)
{
    text = text.substr(0, text.find('\0'));
    std::string result;
    result.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) {
        const std::size_t length = platform::characterLength(text, i);
        if (length == 2 || !platform::isLeadByte(static_cast<unsigned char>(text[i])))
            result += text.substr(i, length);
        i += length;
    }
    return result;
}

// Gives each word the class of its byte; both bytes of a character are visible or neither.
void setClasses(std::string_view text, std::span<AttributeWord> words)
{
    for (std::size_t i = 0; i < text.size(); ++i) {
        const AttributeWord c = ClassifyByte(static_cast<unsigned char>(text[i]));
        words[i] = (words[i] & ~Attribute::ClassMask) | c;
        if (c == Attribute::Lead) {
            const AttributeWord visible = words[i] & Attribute::Counted;
            // Steps onto the second byte without a check, so the text must be well formed: a lead
            // byte at its end would run past it.
            ++i;
            words[i] = (words[i] & ~(Attribute::ClassMask | Attribute::Counted)) | Attribute::Trail | visible;
        }
    }
}

void show(AttributeWord& word)
{
    word |= Attribute::Counted;
}
void hide(AttributeWord& word)
{
    word &= static_cast<AttributeWord>(~Attribute::Counted);
}

// Decides byte by byte what of a text is visible.
class Visibility
{
public:
    Visibility(std::string_view text, std::span<AttributeWord> words) : text(text), words(words) {}

    void compute()
    {
        // Each byte starts hidden and is shown by the rule for its class. A byte of another class
        // stays hidden and leaves the three flags alone.
        for (std::size_t i = 0; i < text.size(); ++i) {
            hide(words[i]);
            const AttributeWord c = classOf(words[i]);
            if (c == Attribute::Single)
                single(i);
            else if (c == Attribute::Lead)
                doubleByte(i++);
            else if (c == Attribute::Space)
                space(i);
        }
        hideSpacesBefore(text.size());
    }

private:
    void single(std::size_t i)
    {
        show(words[i]);
        afterSpace = afterDouble = false;
        afterHyphen = text[i] == '-';
    }

    void doubleByte(std::size_t i)
    {
        // The blank was shown when it was met, as the next character was not known then; now it is
        // taken back. A single-byte character in between clears afterDouble, so a blank next to
        // one stays.
        if (afterSpace && afterDouble)
            hideSpacesBefore(i);
        // Full-width spaces too: authors set them between names, in headings and as indentation.
        show(words[i]);
        show(words[i + 1]);
        afterSpace = afterHyphen = false;
        afterDouble = true;
    }

    void space(std::size_t i)
    {
        const bool lineBreak = text[i] == '\n' || text[i] == '\r';
        // A line break after a hyphen is hidden but still sets afterSpace, so blanks behind it are
        // hidden too and the parts of "well-\nknown" join as "well-known".
        if (!afterSpace && !(lineBreak && afterHyphen))
            show(words[i]);
        afterSpace = true;
    }

    void hideSpacesBefore(std::size_t end)
    {
        while (end > 0 && classOf(words[end - 1]) == Attribute::Space)
            hide(words[--end]);
    }

    std::string_view text;
    std::span<AttributeWord> words;
    // Starting as if after a blank hides the blanks at the beginning.
    bool afterSpace = true, afterDouble = false, afterHyphen = false;
};

} // namespace

int SideView::unitCount() const
{
    return static_cast<int>(std::count_if(attributes.begin(), attributes.begin() + size(), isUnit));
}

int SideView::byteOfUnit(int unit, Snap snap) const
{
    int index = 0;
    // The count goes down only on visible bytes. If bytes 0 and 3 are visible and 1 and 2 hidden,
    // unit 1 is found at 3, and Snap::Before takes it back to 1.
    for (; index < size(); ++index)
        if (isUnit(attributes[index]) && unit-- <= 0)
            break;

    // With an outer leading tag in bytes 0 to 2 and an inner one in 3 to 5, TagPhrase goes from 6
    // to 3 and then to 0; the other order would stop at 3.
    if (snap == Snap::Before) {
        while (index > 0 && !isUnit(attributes[index - 1]))
            --index;
    } else if (snap == Snap::TagPhrase) {
        // From the inside out: the leading tag of an outer phrase may end where an inner one starts.
        for (auto phrase = phrases.rbegin(); phrase != phrases.rend(); ++phrase)
            if ((phrase->code & PhraseCode::TagPair) && isValid(*phrase) && phrase->start2 + 1 == index)
                index = phrase->start;
    }
    return index;
}

int SideView::unitOfByte(int index) const
{
    const auto end = attributes.begin() + std::clamp(index, 0, size());
    return static_cast<int>(std::count_if(attributes.begin(), end, isUnit));
}

int SideView::endOfErased(int unit) const
{
    int end = byteOfUnit(unit, Snap::Before);
    // In "a  b" the second blank is hidden because of the first. Erasing up to unit 2 would end at
    // byte 2, but goes on to 3 so that no hidden blank is left over. The terminator's word ends
    // the loop.
    if (end > 0 && (classOf(attributes[end - 1]) == Attribute::Space ||
                    (classOf(attributes[end - 1]) == Attribute::Single && text[end - 1] == '-')))
        while (classOf(attributes[end]) == Attribute::Space && !isCounted(attributes[end]))
            ++end;
    return end;
}

std::string SideView::displayText() const
{
    std::string result;
    result.reserve(text.size());
    for (int i = 0; i < size(); ++i)
        if (isUnit(attributes[i]))
            result += classOf(attributes[i]) == Attribute::Space ? ' ' : text[i];
    return result;
}

SideText::SideText(std::string text, std::vector<AttributeWord> attributes, PhraseTable phrases)
{
    setText(text, Attributes::Recompute);
    // The texts differ when setText dropped something, and then the given words no longer match
    // the bytes. Phrases come last because setText clears them and their check needs the final
    // text.
    if (bytes == text && attributes.size() == words.size())
        setAttributes(attributes);
    setPhrases(std::move(phrases));
}

// Copies without any check, so the view must already satisfy what SideText guarantees.
SideText SideText::stored(const SideView& view)
{
    SideText result;
    result.bytes = view.text;
    result.words.assign(view.attributes.begin(), view.attributes.end());
    result.table.assign(view.phrases.begin(), view.phrases.end());
    return result;
}

void SideText::setText(std::string_view text, Attributes attributes)
{
    // The old text is cleared before the new one is read, so `text` must not be a view of this
    // object's own bytes.
    clear();
    insert(0, text);
    if (attributes == Attributes::Recompute)
        recomputeAttributes();
}

void SideText::clear()
{
    bytes.clear();
    words.assign(1, Attribute::Terminator);
    table.clear();
}

int SideText::insert(int index, std::string_view text, std::span<const AttributeWord> given)
{
    // The given words are dropped with the broken bytes, since they would no longer line up. The
    // cleaned text passes the test, so this calls itself once at most.
    if (!isWellFormed(text))
        return insert(index, wellFormed(text));
    index = static_cast<int>(platform::characterStart(bytes, static_cast<std::size_t>(std::max(index, 0))));
    const std::size_t length = text.size();
    bytes.insert(static_cast<std::size_t>(index), text);
    if (given.size() >= length)
        words.insert(words.begin() + index, given.begin(),
                     given.begin() + static_cast<std::ptrdiff_t>(length));
    else
        words.insert(words.begin() + index, length, Attribute::Counted | Attribute::PlainColour);
    // The classes come from the bytes even when words were given, and a second byte takes the
    // visibility of its lead byte.
    setClasses(std::string_view(bytes).substr(static_cast<std::size_t>(index), length),
               std::span(words).subspan(static_cast<std::size_t>(index), length));
    movePhrases(table, index, static_cast<int>(length));
    return index + static_cast<int>(length);
}

bool SideText::erase(int index, int length)
{
    const auto boundary = [&](int i) {
        return static_cast<int>(
            platform::characterStart(bytes, static_cast<std::size_t>(std::clamp(i, 0, size()))));
    };
    const int first = boundary(index);
    int end = boundary(index + length);
    // With two double-byte characters at 0 and 2, erase(1, 2) starts at 0 and first ends at 2, the
    // start of the character that byte 3 cuts; the end then moves to 4, and both go.
    if (end < index + length && end < size()) // the last character loses its other byte too
        end += static_cast<int>(platform::characterLength(bytes, static_cast<std::size_t>(end)));
    if (end <= first)
        return false;
    bytes.erase(static_cast<std::size_t>(first), static_cast<std::size_t>(end - first));
    words.erase(words.begin() + first, words.begin() + end);
    return shrinkPhrases(table, first, end - first);
}

void SideText::overwrite(int index, DoubleByte character)
{
    if (index < 0 || index >= size() ||
        platform::characterLength(bytes, static_cast<std::size_t>(index)) != 2)
        return;
    const char replacement[] = {static_cast<char>(character >> 8), static_cast<char>(character)};
    // Only one double-byte character may replace another: sizes, classes and phrase positions then
    // stay valid without an update. Anything else is ignored.
    if (isWellFormed({replacement, 2}) && platform::characterLength({replacement, 2}, 0) == 2)
        bytes.replace(static_cast<std::size_t>(index), 2, replacement, 2);
}

void SideText::recomputeAttributes()
{
    // Visibility knows nothing of phrases and shows their tags like other text, so they have to be
    // hidden after it.
    Visibility(bytes, words).compute();
    for (const Phrase& phrase : table)
        showTags(phrase, false);
}

void SideText::showTags(const Phrase& phrase, bool visible)
{
    if (!isValid(phrase))
        return;
    if (phrase.code & PhraseCode::TagPair) {
        setCounted(phrase.start, phrase.start2 + 1, visible);
        setCounted(phrase.end2, phrase.end + 1, visible);
    } else if (phrase.code & PhraseCode::HiddenContent) {
        setCounted(phrase.start2, phrase.end2 + 1, visible);
    }
}

void SideText::setAttributes(std::span<const AttributeWord> given)
{
    // The copy stops before the terminator, whose word must stay as it is. A shorter span leaves
    // the remaining words alone apart from their class.
    std::copy_n(given.begin(), std::min(given.size(), bytes.size()), words.begin());
    setClasses(bytes, words);
}

void SideText::setColour(int first, int end, int colour)
{
    for (int i = std::max(first, 0); i < std::min(end, size()); ++i)
        words[i] = static_cast<AttributeWord>((words[i] & ~Attribute::ColourMask) |
                                              (colour & Attribute::ColourMask));
}

void SideText::setCounted(int first, int end, bool counted)
{
    for (int i = std::max(first, 0); i < std::min(end, size()); ++i) {
        if (!counted)
            hide(words[i]);
        else if (isUnit(words[i] | Attribute::Counted))
            show(words[i]);
    }
}

void SideText::setPhrases(PhraseTable phrases)
{
    table = std::move(phrases);
    table.resize(std::min(table.size(), MaxPhrases));
    // phraseFits comes first because the words are indexed with the positions it checks. A phrase
    // that starts on a second byte or ends on a lead byte would split a character.
    for (Phrase& phrase : table)
        if (!phraseFits(phrase, size()) || classOf(words[phrase.start]) == Attribute::Trail ||
            classOf(words[phrase.end]) == Attribute::Lead)
            makeVoid(phrase);
}

bool SideText::dissolveEmptyTags()
{
    const auto isEmptyPair = [](const Phrase& phrase) {
        return (phrase.code & PhraseCode::TagPair) && isValid(phrase) && phrase.start2 + 1 >= phrase.end2;
    };
    bool found = false;
    for (Phrase& phrase : table) {
        if (!isEmptyPair(phrase))
            continue;
        // Once the phrase is void its tags are ordinary text and must show, or they would stay in
        // the line unseen.
        setCounted(phrase.start, phrase.end + 1, true);
        makeVoid(phrase);
        found = true;
    }
    return found;
}

void Sentence::markEdited(Side side)
{
    if (side == Side::Source) {
        flags &= ~SentenceFlag::Translated;
        return;
    }
    flags &= ~(SentenceFlag::OriginMask | SentenceFlag::TranslationLock);
    flags |= SentenceFlag::Translated;
    // Looks at the target as it is now, so the text has to be changed before this call. A user's
    // lock is kept in either case.
    if (target.size())
        flags |= SentenceFlag::TranslationLock;
}

void Sentence::setText(Side side, std::string_view text, Attributes attributes)
{
    this->side(side).setText(text, attributes);
    if (side == Side::Source) {
        clearPhrases(Side::Target);
        engineResult.reset();
    }
}

bool Sentence::eraseSource(int index, int length)
{
    const bool lost = source.erase(index, length);
    const bool dissolved = source.dissolveEmptyTags();
    // Sorting is needed as well as removing: erasing 3 bytes at 4 turns phrases 4 to 8 and 6 to 20
    // into 4 to 5 and 4 to 17, with the shorter one first. It follows dissolveEmptyTags, which
    // makes further phrases void.
    arrange(source.editPhrases());
    if (lost || dissolved)
        clearPhrases(Side::Target);
    return lost || dissolved;
}

void Sentence::clearPhrases(Side side)
{
    SideText& text = this->side(side);
    if (side == Side::Source && !text.phrases().empty())
        clearPhrases(Side::Target);
    // Has to be asked before the table changes. Without tags the attributes need no new
    // computation and the engine's result is kept.
    const bool hadTags = hasTags(summaryOf(text.phrases()));
    if (side == Side::Target) // its tags are no text, whatever becomes of the source's phrases
        std::erase_if(text.editPhrases(),
                      [](const Phrase& each) { return !isTagPhrase(each) || !isValid(each); });
    else
        text.editPhrases().clear();
    if (hadTags) {
        text.recomputeAttributes();
        engineResult.reset();
    }
}

void Sentence::clearTagPhrases()
{
    if (hasTags(summaryOf(source.phrases()))) {
        // The phrases must leave the table before the recomputation, which would otherwise hide
        // their tags again. Removing entries keeps the order of the rest.
        std::erase_if(source.editPhrases(), isTagPhrase);
        source.recomputeAttributes();
        engineResult.reset();
    }
    clearPhrases(Side::Target);
}

} // namespace model
