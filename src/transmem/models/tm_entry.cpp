/*
 * Passes each property through to one engine entry and keeps no copy of its own, converting
 * languages and kinds to the engine's numbers on the way. The engine entry may be null, and the
 * methods differ in how they take that: those that go through engineEntry() throw, the others
 * answer an empty text or do nothing.
 */
#include "transmem/models/tm_entry.h"

#include "client/project/models/exception.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/sadrel.h"

namespace mavo {

namespace {

// A null text becomes an empty one, since a string cannot be built from a null pointer.
std::u16string textOf(const char16_t* text)
{
    return text ? text : u"";
}

int idOf(TmLanguage language)
{
    return TmLanguageUtil::ToPrimaryLanguageId(language);
}

} // namespace

mvtm::TMEntry& TmEntry::engineEntry(std::u16string_view whatFailed) const
{
    // The text given by the caller starts the message. Callers that give none, such as GetText(),
    // leave that part empty.
    if (!entry)
        throw Exception(AppendAccessViolation(std::u16string(whatFailed)));
    return *entry;
}

std::int64_t TmEntry::GetId() const
{
    return engineEntry(u"翻訳メモリエントリーの ID 取得に失敗しました。").GetId();
}

std::u16string TmEntry::GetText(TmLanguage language) const
{
    return textOf(engineEntry().GetText(idOf(language)));
}

void TmEntry::SetText(std::u16string_view text, TmLanguage language)
{
    // A view need not end with a null character, but the engine takes a bare pointer. The
    // temporary copy adds the end and lives until the call returns.
    engineEntry().SetText(idOf(language), std::u16string(text).c_str());
}

TmTranslation TmEntry::GetTranslationKind() const
{
    return ToTmTranslation(engineEntry(u"翻訳メモリエントリーの翻訳種別取得に失敗しました。").GetInfo());
}

void TmEntry::SetTranslationKind(TmTranslation kind)
{
    // Without an engine entry the value is dropped silently, while GetTranslationKind() throws.
    if (entry)
        entry->SetInfo(ToEngineInfo(kind));
}

std::int64_t TmEntry::GetDate() const
{
    return engineEntry(u"翻訳メモリエントリーの日付取得に失敗しました。").GetDate();
}

void TmEntry::SetDate(std::int64_t date)
{
    if (entry)
        entry->SetDate(date);
}

std::u16string TmEntry::GetCreatorName() const
{
    // Creator, document name and comment read as empty without an engine entry, so showing them
    // needs no check.
    return entry ? textOf(entry->GetAuthor()) : std::u16string();
}

void TmEntry::SetCreatorName(std::u16string_view name)
{
    if (entry)
        entry->SetAuthor(std::u16string(name).c_str());
}

std::u16string TmEntry::GetDocumentName() const
{
    return entry ? textOf(entry->GetTitle()) : std::u16string();
}

void TmEntry::SetDocumentName(std::u16string_view name)
{
    if (entry)
        entry->SetTitle(std::u16string(name).c_str());
}

std::u16string TmEntry::GetComment() const
{
    return entry ? textOf(entry->GetComment()) : std::u16string();
}

void TmEntry::SetComment(std::u16string_view comment)
{
    if (entry)
        entry->SetComment(std::u16string(comment).c_str());
}

TmSegment TmEntry::GetSegmentType(TmLanguage language) const
{
    return ToTmSegment(engineEntry().GetType(idOf(language)));
}

void TmEntry::SetSegmentType(TmSegment segment, TmLanguage language)
{
    engineEntry().SetType(idOf(language), ToEngineSegmentType(segment));
}

void TmEntry::SetPartOfSpeech(TmPartOfSpeech part, TmLanguage language)
{
    engineEntry().SetPartOfSpeech(idOf(language), ToEnginePartOfSpeech(part));
}

void TmEntry::SetSegmentPosition(TmSegmentPosition position, TmLanguage language)
{
    engineEntry().SetPosition(idOf(language), ToEngineSegmentPosition(position));
}

std::shared_ptr<TmEntry> CreateTmEntry()
{
    return Sadrel::GetInstance().CreateEntry();
}

} // namespace mavo
