// The entry object of the interface: a plain record that callers can fill and read. Like every entry that
// leaves the engine it owns its data, so it outlives the memory it came from. One thread at a time may change
// it.
#pragma once

#include "engine/object.h"
#include "engine/store/entry_record.h"

namespace mvtm {

class Entry final : public Counted<TMEntry>
{
public:
    Entry() = default;
    explicit Entry(EntryRecord record) : record(std::move(record)) {}

    const EntryRecord& data() const { return record; }
    void setId(std::int64_t id) { record.id = id; }

    std::int64_t GetId() const override { return record.id; }
    const char16_t* GetText(int language) const override;
    int SetText(int language, const char16_t* text) override;
    int GetInfo() const override { return record.info; }
    void SetInfo(int info) override { record.info = info; }
    std::int64_t GetDate() const override { return record.date; }
    void SetDate(std::int64_t date) override { record.date = date; }
    const char16_t* GetAuthor() const override { return record.author.c_str(); }
    void SetAuthor(const char16_t* text) override;
    const char16_t* GetTitle() const override { return record.title.c_str(); }
    void SetTitle(const char16_t* text) override;
    const char16_t* GetComment() const override { return record.comment.c_str(); }
    void SetComment(const char16_t* text) override;
    int GetType(int language) const override;
    void SetType(int language, int type) override;
    int GetPartOfSpeech(int language) const override;
    void SetPartOfSpeech(int language, int code) override;
    int GetPosition(int language) const override;
    void SetPosition(int language, int position) override;

private:
    SegmentRecord& segment(int language);

    EntryRecord record;
};

// The text up to its zero, with U+FFFD for unpaired surrogates; empty for null.
std::u16string cleanText(const char16_t* text);

} // namespace mvtm
