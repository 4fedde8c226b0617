/*
 * Wraps finished hits in the counted objects that callers see. makeResults() moves the hits into a
 * SearchResults, which makes one SearchHit for each, and the getters for texts and spans hand out
 * pointers into these objects without copying. An index out of range gives null, -1 or
 * BadArgument.
 */
#include "engine/search/hit.h"

#include <algorithm>

namespace mvtm {

namespace {

class SearchHit final : public Counted<TMSearchHit>
{
public:
    explicit SearchHit(Hit found) : hit(std::move(found))
    {
        // Takes the record out of each source but leaves `memory` in place, so entries[i] and
        // hit.entries[i] must stay in step.
        for (Hit::Source& source : hit.entries)
            entries.emplace_back(new Entry(std::move(source.entry)));
    }

    int GetScore() const override { return hit.score; }
    std::uint32_t GetMethod() const override { return hit.method; }

    const char16_t* GetText(int language) const override
    {
        if (const HitText* text = find(language))
            return text->text.c_str();
        // Hits of these methods do not fall back on an entry: a language without a text of its own
        // gives null, while other hits show the text of their first entry.
        const bool isComposed = (hit.method & (Pattern | AutoPattern | PartialExact | PartialPattern)) != 0;
        return isComposed || entries.empty() ? nullptr : entries[0]->GetText(language);
    }

    int GetEntryCount() const override { return static_cast<int>(entries.size()); }
    TMEntry* GetEntry(int index) const override { return isEntry(index) ? entries[index].get() : nullptr; }
    int IndexOfMemory(int index) const override { return isEntry(index) ? hit.entries[index].memory : -1; }

    int GetMatchedSpans(int language, const Span** spans) const override
    {
        const HitText* text = find(language);
        return handOut(text ? &text->matched : nullptr, spans);
    }
    int GetPartSpans(int language, const Span** spans) const override
    {
        const HitText* text = find(language);
        return handOut(text ? &text->parts : nullptr, spans);
    }
    int GetKeywordSpans(const KeywordSpan** spans) const override { return handOut(&hit.keywords, spans); }

private:
    const HitText* find(int language) const
    {
        const auto found = std::ranges::find(hit.texts, language, &HitText::language);
        return found == hit.texts.end() ? nullptr : &*found;
    }

    bool isEntry(int index) const { return index >= 0 && index < GetEntryCount(); }

    // Callers may pass null for `first` to learn just the number. A language without a text and an
    // empty list give the same answer, 0 and a null pointer.
    template <typename Item> static int handOut(const std::vector<Item>* items, const Item** first)
    {
        const bool hasItems = items && !items->empty();
        if (first)
            *first = hasItems ? items->data() : nullptr;
        return hasItems ? static_cast<int>(items->size()) : 0;
    }

    Hit hit;
    std::vector<Ref<Entry>> entries;
};

class SearchResults final : public Counted<TMSearchResults>
{
public:
    SearchResults(std::vector<Hit> found, std::vector<int> failures) : failures(std::move(failures))
    {
        for (Hit& hit : found)
            hits.emplace_back(new SearchHit(std::move(hit)));
    }

    int GetCount() const override { return static_cast<int>(hits.size()); }
    TMSearchHit* GetHit(int index) override
    {
        return index >= 0 && index < GetCount() ? hits[index].get() : nullptr;
    }
    int GetFailure(int memory) const override
    {
        return memory >= 0 && memory < std::ssize(failures) ? failures[memory] : BadArgument;
    }

private:
    std::vector<Ref<SearchHit>> hits;
    const std::vector<int> failures;
};

} // namespace

HitText HitText::covered(int language, std::u16string text)
{
    // Taken before the move, which may leave the text empty. Five characters give one matched span
    // from 0 to 5 and no parts.
    const int length = static_cast<int>(text.size());
    return {language, std::move(text), {{0, length}}, {}};
}

TMSearchResults* makeResults(std::vector<Hit> hits, std::vector<int> failures)
{
    return new SearchResults(std::move(hits), std::move(failures));
}

} // namespace mvtm
