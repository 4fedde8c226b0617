// Bookmarks of sentences and their categories.
#include "client/data/model/text_model.h"

#include "outside/kelpra/kelpra.h"

#include <algorithm>
#include <cstdio>

using namespace model;

namespace {

// The mask with the bit of one category, 8 for category 3. The cast comes before the shift so that
// the shift is done in the mask's own type.
BookmarkMask bit(std::size_t category)
{
    return BookmarkMask(1) << category;
}

void refuse(const char16_t* text)
{
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning, text);
}

} // namespace

BookmarkMask CdataNBase::GetBookmarkBits(LineAddress address) const
{
    const int line = lineOf(address);
    if (!line)
        return 0;
    // Until it is stored, the held line's copy is newer than the one in the list.
    return isHeld(line) ? held.sentence.bookmarks : lines.line(line).bookmarks;
}

bool CdataNBase::IsBookmarked(LineAddress line) const
{
    return GetBookmarkBits(line) & bit(category);
}

std::vector<int> CdataNBase::GetBookmarkedSentences() const
{
    std::vector<int> marked = lines.sentencesWith(bit(category));
    if (!held.line)
        return marked;
    // Its bookmark may have changed since it was stored.
    const int sentence = lines.sentenceOfLine(held.line);
    // This needs `marked` in ascending order. The place serves both corrections: with 2, 5, 9
    // listed and sentence 4 newly marked it points to 5, and the insertion gives 2, 4, 5, 9.
    const auto place = std::ranges::lower_bound(marked, sentence);
    const bool isListed = place != marked.end() && *place == sentence;
    if (const bool isMarked = IsBookmarked(atSentence(sentence)); isMarked && !isListed)
        marked.insert(place, sentence);
    else if (!isMarked && isListed)
        marked.erase(place);
    return marked;
}

int CdataNBase::SetBookmark(LineAddress line, bool on, Action action)
{
    // Only the current category's bit changes; those of the others are handed back as they were.
    const BookmarkMask mask = GetBookmarkBits(line);
    return SetBookmarkBits(line, on ? mask | bit(category) : mask & ~bit(category), action);
}

int CdataNBase::SetBookmarkBits(LineAddress line, BookmarkMask mask, Action action)
{
    Sentence* sentence = select({line, 0, Side::Shown}, action);
    if (!sentence)
        return -1;
    sentence->bookmarks = mask;
    return 0;
}

int CdataNBase::SetBookmarkRange(int firstSentence, int lastSentence, bool on)
{
    ClearUndo();
    // Numbers outside the document are cut off: 0 to 99 in a document of 12 sentences marks 1 to
    // 12.
    const int last = std::min(lastSentence, lines.sentenceCount());
    for (int sentence = std::max(firstSentence, 1); sentence <= last; ++sentence) {
        const int line = lines.lineOfSentence(sentence);
        const BookmarkMask mask = lines.line(line).bookmarks;
        lines.setBookmarks(line, on ? mask | bit(category) : mask & ~bit(category));
    }
    SetModified();
    if (pane)
        pane->Redraw(RedrawPart::Everything);
    return 0;
}

void CdataNBase::ClearAllBookmarks()
{
    // The held line is stored first; stored later, its copy would bring its old bookmarks back.
    FlushCurrent();
    for (int line = 1; line <= lines.count(); ++line)
        lines.setBookmarks(line, 0);
}

// Bookmark categories

void CdataNBase::LoadCategories(std::vector<BookmarkCategory> list)
{
    // SetCategories keeps the current index if it still fits, but a new document starts with its
    // first category.
    SetCategories(std::move(list));
    category = 0;
}

void CdataNBase::SetCategories(std::vector<BookmarkCategory> list)
{
    categories = std::move(list);
    // The smaller of both sizes, so this cuts a list that is too long for the mask and never
    // lengthens one.
    categories.resize(std::min(categories.size(), MaxBookmarkCategories));
    if (category >= categories.size())
        category = 0;
}

std::vector<std::string> CdataNBase::GetCategoryNames() const
{
    std::vector<std::string> names;
    for (const BookmarkCategory& entry : categories)
        names.push_back(entry.name);
    return names;
}

std::uint32_t CdataNBase::GetCategoryColor() const
{
    return category < categories.size() ? categories[category].colour : 0;
}

bool CdataNBase::SetBookmarkCategory(int index)
{
    if (index < 0 || std::size_t(index) >= categories.size())
        return false;
    category = static_cast<std::size_t>(index);
    return true;
}

bool CdataNBase::AddCategory(const std::string& name, std::uint32_t colour)
{
    if (name.empty()) {
        refuse(u"名称が空なので追加できません。");
        return false;
    }
    if (categories.size() >= MaxBookmarkCategories) {
        refuse(u"これ以上追加できません。");
        return false;
    }
    if (std::any_of(categories.begin(), categories.end(),
                    [&](const auto& entry) { return entry.name == name; })) {
        refuse(u"同じ名称の分類が存在します。\n別の名称を指定して下さい。");
        return false;
    }
    // Marks that a deleted category may have left must not come back under the new name.
    ClearUndo();
    // The new category will have the index `categories.size()`, so this must run before the
    // push_back: with three categories it clears bit 3.
    for (int line = 1; line <= lines.count(); ++line)
        lines.setBookmarks(line, lines.line(line).bookmarks & ~bit(categories.size()));
    categories.push_back({name, colour});
    SetModified();
    return true;
}

bool CdataNBase::DeleteCategory(int index)
{
    if (index < 0 || std::size_t(index) >= categories.size())
        return false;
    if (categories.size() < 2) {
        refuse(u"これ以上ブックマークカテゴリを削除できません。\nブックマークカテゴリは少なくとも１つは必要で"
               u"す。");
        return false;
    }
    ClearUndo();
    // Bits under the deleted category stay, those above it move down by one, as the indexes do.
    // Deleting category 1 from a mask with bits 0, 1 and 3: bit 0 is kept by `below`, bit 3
    // becomes bit 2, and bit 1 falls on place 0, where `~below` drops it.
    const BookmarkMask below = bit(static_cast<std::size_t>(index)) - 1;
    for (int line = 1; line <= lines.count(); ++line) {
        const BookmarkMask mask = lines.line(line).bookmarks;
        lines.setBookmarks(line, (mask & below) | (mask >> 1 & ~below));
    }
    categories.erase(categories.begin() + index);
    // One category is left at least, as the last one was refused above, so the subtraction cannot
    // wrap.
    category = std::min(category, categories.size() - 1);
    SetModified();
    return true;
}

// Two lines for each category, its name and its colour in decimal with the lowest byte first:
// 0x0080FF becomes "255,128,0". SetCategoriesFromString reads this form.
std::string CdataNBase::GetCategoryString() const
{
    std::string text;
    for (const BookmarkCategory& entry : categories) {
        text += entry.name + '\n';
        for (const int shift : {0, 8, 16})
            text += std::to_string(entry.colour >> shift & 0xFF) + (shift < 16 ? ',' : '\n');
    }
    return text;
}

void CdataNBase::SetCategoriesFromString(std::string_view text)
{
    std::vector<std::string> tokens;
    while (!text.empty()) {
        const std::string_view token = text.substr(0, text.find('\n'));
        if (!token.empty())
            tokens.emplace_back(token);
        // One more than the token for its line break, which the last token may lack.
        text.remove_prefix(std::min(token.size() + 1, text.size()));
    }
    std::vector<BookmarkCategory> list;
    // Tokens are taken in pairs of name and colour; a name left over at the end is ignored.
    for (std::size_t i = 0; i + 1 < tokens.size(); i += 2) {
        unsigned red = 0, green = 0, blue = 0;
        // An entry with an unreadable colour stays, with colour 0: dropping it would move the
        // later categories to other bookmark bits.
        const bool whole = std::sscanf(tokens[i + 1].c_str(), "%u,%u,%u", &red, &green, &blue) == 3;
        const std::uint32_t colour = (red & 0xFF) | (green & 0xFF) << 8 | (blue & 0xFF) << 16;
        list.push_back({tokens[i], whole ? colour : 0});
    }
    SetCategories(std::move(list));
}
