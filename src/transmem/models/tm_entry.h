// An entry: one sentence pair of a memory with what is known about it.
//
// Made empty by CreateTmEntry(), for a query or a pair to register, or around an entry of a search's hit. It
// keeps the engine's object alive. Setting a property of one language's text gives the entry an empty text in
// that language first.
#pragma once

#include "client/project/models/event.h"
#include "engine/include/engine_api.h"
#include "transmem/models/engine_object.h"
#include "transmem/models/entry_kinds.h"
#include "transmem/models/languages.h"

namespace mavo {

class TmEntry : public NotifyPropertyChanged
{
public:
    explicit TmEntry(EngineObject<mvtm::TMEntry> entry) : entry(std::move(entry)) {}

    mvtm::TMEntry* GetEngineEntry() const { return entry.get(); } // may be null

    std::int64_t GetId() const; // -1 while it is not stored
    std::u16string GetText(TmLanguage language) const;
    void SetText(std::u16string_view text, TmLanguage language);
    TmTranslation GetTranslationKind() const;
    void SetTranslationKind(TmTranslation kind);
    std::int64_t GetDate() const; // seconds since 1970-01-01 UTC, -1 when unset
    void SetDate(std::int64_t date);
    std::u16string GetCreatorName() const;
    void SetCreatorName(std::u16string_view name);
    std::u16string GetDocumentName() const;
    void SetDocumentName(std::u16string_view name);
    std::u16string GetComment() const;
    void SetComment(std::u16string_view comment);
    TmSegment GetSegmentType(TmLanguage language) const;
    void SetSegmentType(TmSegment segment, TmLanguage language);
    void SetPartOfSpeech(TmPartOfSpeech part, TmLanguage language);
    void SetSegmentPosition(TmSegmentPosition position, TmLanguage language);

private:
    mvtm::TMEntry& engineEntry(std::u16string_view whatFailed = {}) const;
    const EngineObject<mvtm::TMEntry> entry;
};

std::shared_ptr<TmEntry> CreateTmEntry();

} // namespace mavo
