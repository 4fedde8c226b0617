/*
 * Builds a new list in three steps: a used user dictionary that stands first, the chosen ones in
 * their order, then the other used entries of `active`.
 */
#include "client/tdic/selection/active_dictionaries.h"

namespace {

bool isUserDictionary(const CMorvaneDataDict& entry)
{
    return entry.GetKind() == DictionaryKind::UserWritable || entry.GetKind() == DictionaryKind::UserReadOnly;
}

} // namespace

CMorvaneDataDictList withTechnicalDictionaries(const CMorvaneDataDictList& active,
                                               const std::vector<CMorvaneDataDict>& chosen,
                                               std::uint32_t colour)
{
    CMorvaneDataDictList list;
    const bool startsWithUser =
        !active.IsEmpty() && active.GetAt(0).IsUsed() && isUserDictionary(active.GetAt(0));
    if (startsWithUser)
        list.Add(active.GetAt(0));
    for (CMorvaneDataDict entry : chosen) {
        entry.SetColor(colour);
        entry.SetUsed(true);
        list.Add(std::move(entry));
    }
    // The flag counts as 0 or 1 and so skips an entry added above.
    for (std::size_t i = startsWithUser; i < active.GetCount(); ++i) {
        const CMorvaneDataDict& entry = active.GetAt(i);
        if (!entry.IsUsed())
            continue;
        // A chosen entry gives way to the document's own in the same place; a technical one not
        // found is dropped. Active U, T1, T2 with chosen T3, T1 gives U, T3, T1, where T1 keeps
        // its old colour.
        if (entry.GetKind() != DictionaryKind::Technical)
            list.Add(entry);
        else if (const auto place = list.Find(entry.GetPathName()))
            list.ReplaceAt(*place, entry);
    }
    return list;
}
