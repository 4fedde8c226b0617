// Memories of other tools come in, and go out again with all that they had.
#include "places.h"
#include "tests/transmem/exchange/transfer_test.h"

using namespace mavo;

namespace {

// The parts of an entry that must survive a round trip. A date of -1 and an empty author stand for
// what the source file does not give.
struct Content
{
    std::u16string english, japanese, author, comment;
    std::int64_t date;
    bool operator==(const Content&) const = default;
};

// GoogleTest finds this by the type of its argument, so it has to stay in the namespace of
// Content. Failures then show readable text instead of raw bytes.
void PrintTo(const Content& content, std::ostream* out)
{
    const auto print = [out](const std::u16string& text) { *out << platform::toUtf8(text) << " | "; };
    print(content.english);
    print(content.japanese);
    print(content.author);
    print(content.comment);
    *out << content.date;
}

class RoundTripTest : public TransferTest
{
protected:
    // Keeps the order of allEntries(), so comparing two lists also compares the order of their
    // entries.
    std::vector<Content> contentOf(const std::string& memory) const
    {
        std::vector<Content> all;
        for (const auto& entry : allEntries(memory))
            all.push_back({entry->GetText(TmLanguage::English), entry->GetText(TmLanguage::Japanese),
                           entry->GetCreatorName(), entry->GetComment(), entry->GetDate()});
        return all;
    }
};

const platform::Path data = EDITOR_TEST_DATA;

} // namespace

TEST_F(RoundTripTest, MemoriesOfOtherToolsComeInAndGoOut)
{
    // Each source file with the entries expected from it. The texts hold markup, quotes, line
    // breaks, accents and an emoji, which are easily lost on the way.
    const std::pair<std::string, std::vector<Content>> files[] = {
        {"toolkit.tmx",
         {{u"Save & <b>close</b>", u"保存して<b>閉じる</b>", u"", u"checked by Sato", -1},
          {u"She said: \"Wait\"\nand left.", u"彼女は「待って」と言って\n立ち去った。", u"", u"", -1},
          {u"About 5 km – no “café”…", u"約５ｋｍ～カフェなし…", u"", u"", -1}}},
        {"version11_shift_jis.tmx",
         {{u"Press Start twice.", u"［開始］を２回押す～。", u"SATO", u"表紙の文", 981173106}}},
        {"version14_utf16.tmx",
         {{u"The café is open.", u"カフェは営業中です😀。", u"Ken", u"Café の名前", 1612325106}}},
    };
    const TmExportFileFormat formats[] = {TmExportFileFormat::Tmx11, TmExportFileFormat::Tmx14};
    // Shift JIS has no code for "é" or the emoji, yet the same content is expected back. The
    // export must therefore write such characters in a form that the import can restore.
    const TmCharacterSet characterSets[] = {TmCharacterSet::ShiftJis, TmCharacterSet::Utf8,
                                            TmCharacterSet::Utf16};
    for (const auto& [name, expected] : files) {
        const std::string memory = name;
        const auto import = run(importParam(data / name, memory));
        EXPECT_TRUE(import.Succeeded) << textOf(import.Error);
        EXPECT_EQ(import.ImportedCount, static_cast<std::int64_t>(expected.size()));
        // Stops here on a difference, since the exports below are measured against the same list.
        ASSERT_EQ(contentOf(memory), expected);
        for (const TmExportFileFormat format : formats) {
            for (const TmCharacterSet characterSet : characterSets) {
                // The same file is written again for every combination: 3 sources, 2 formats and 3
                // character sets make 18 round trips.
                const platform::Path target = path("out.tmx");
                const auto param = exportParam(memory, target);
                param->FileFormat = format;
                param->CharacterSet = characterSet;
                const auto exported = run(param);
                EXPECT_EQ(exported.ExportedCount, import.ImportedCount) << textOf(exported.Error);
                ASSERT_TRUE(run(importParam(target, "again")).Succeeded);
                EXPECT_EQ(contentOf("again"), expected) << format.Value() << " " << characterSet.Value();
                // The next combination must begin with an empty memory. Entries left over would
                // count as equal and hide what the new file really contains.
                Sadrel::GetInstance().DeleteMemory(file("again"));
            }
        }
    }
}
