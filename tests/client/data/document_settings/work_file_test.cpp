/*
 * Saves the settings of two documents in work files and loads them after a restart, to show that
 * each file carries its own dictionaries, style and modes. The settings travel through
 * WorkFileSettings next to a text model that has nothing but its importer. Loading always fills
 * newly created settings, which are then compared with the originals still in memory.
 */
#include "documents_fixture.h"

#include "client/data/document_settings/work_file_settings.h"
#include "client/data/formats/work_file.h"
#include "places.h"
#include "tests/client/data/model/fake_pane.h"

using testing::ElementsAre;

namespace {

class SettingsInWorkFiles : public DocumentsTest
{
protected:
    // What saving and loading need besides the settings. The pane is declared before the model,
    // which was given its address, and so outlives it.
    struct Text
    {
        Text()
        {
            (void)model.Init(&pane, 0x500);
            auto owned = std::make_unique<CdataNIo>(model, CdataNIo::Options{EDITOR_STAGE});
            // Taken before the move, which leaves owned empty. The model owns the importer, so the
            // pointer is good as long as the model lives.
            importer = owned.get();
            model.SetImporter(std::move(owned));
        }
        FakePane pane;
        CdataNBase model;
        CdataNIo* importer;
    };
    void save(CdataDocParam& settings, const char* name)
    {
        Text text;
        // A failed ASSERT leaves only this helper; the test itself goes on and then fails on
        // loading too.
        ASSERT_EQ(SaveWorkFile(home / name, text.model, *text.importer, WorkFileSettings(settings)), 0);
    }
    std::unique_ptr<CdataDocParam> load(const char* name)
    {
        Text text;
        // Fresh settings, so whatever differs from the defaults afterwards was read from the file.
        auto settings = documents->create(DirectionEJ, nullptr);
        WorkFileSettings blocks(*settings);
        EXPECT_TRUE(LoadWorkFile(home / name, text.model, *text.importer, blocks).isComplete);
        return settings;
    }
};

TEST_F(SettingsInWorkFiles, TwoDocumentsKeepTheirOwn)
{
    startProgram();
    const auto a = documents->create(DirectionEJ, nullptr), b = documents->create(DirectionEJ, nullptr);
    const Path first = userDictionary("first"), second = userDictionary("second");
    use(*a, {entry(first, DictionaryKind::UserWritable)});
    // The dictionary of the first document appears here again, in second place and read-only, so
    // mixed up lists or a lost order would show.
    use(*b, {entry(second, DictionaryKind::UserWritable), entry(first, DictionaryKind::UserReadOnly)});
    a->SetStyleName("law");
    b->SetStyleName("letters");
    a->mode = {.exact = 0, .partialPattern = 1};
    b->check = {1, 2};
    dynamic_cast<CdataDocParamEJ&>(*b).options.politeStyle = 1;
    save(*a, "a.erh");
    save(*b, "b.erh");

    // The second start replaces the app and its documents, so the values must come from the files.
    // The originals a and b are kept for the comparison.
    startProgram();
    const auto againA = load("a.erh"), againB = load("b.erh");
    EXPECT_THAT(paths(againA->dictionaries.active), ElementsAre("first", ""));
    EXPECT_THAT(paths(againB->dictionaries.active), ElementsAre("second", "first", ""));
    EXPECT_EQ(againA->GetStyleInfoName(), "law");
    EXPECT_EQ(againB->GetStyleInfoName(), "letters");
    EXPECT_EQ(againA->GetModeValues(), a->GetModeValues());
    EXPECT_EQ(againB->check, b->check);
    EXPECT_EQ(againB->GetModeExtValues(), b->GetModeExtValues());
    // Guards the line above: if both documents had the same values, equality would prove nothing.
    EXPECT_NE(againA->GetModeExtValues(), b->GetModeExtValues());
    EXPECT_EQ(againB->dictionaries.active.GetAt(1).GetID(), b->dictionaries.active.GetAt(1).GetID())
        << "translated words are marked with it";
}

} // namespace
