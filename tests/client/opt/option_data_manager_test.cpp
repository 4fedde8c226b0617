#include "client/opt/data/option_data_manager.h"

#include "client/opt/data/translation_options.h"
#include "outside/dictionary/dictionary_file.h"
#include "tests/client/data/document_settings/documents_fixture.h"

using testing::ElementsAre;
using testing::SizeIs;
using Record = CoptModeJEData;
using Import = CoptDataMgr::Import;

namespace {

class FakeHost : public OptionHostPort
{
public:
    int backupInterval = -1;
    EditDisplayPort* activeDisplay() override { return nullptr; }
    void environmentChanged() override {}
    void restartBackups(int minutes) override { backupInterval = minutes; }
};

class OptionDataManager : public DocumentsTest
{
protected:
    OptionDataManager() { startProgram(); }
    CoptDataMgr open(CoptInfoData::Mode mode)
    {
        CoptDataMgr options(*documents, host);
        options.Load(mode);
        return options;
    }
    FakeHost host;
};

TEST_F(OptionDataManager, NothingHappensBeforeTheUserConfirms)
{
    auto window = std::make_unique<FakeWindow>(*documents, DirectionEJ);
    CoptDataMgr options = open(CoptInfoData::Environment);
    options.current.system.backupInterval = 3;
    options.current.editor.display.numbers = 0;
    options.current.colours.colour(DisplayColour::Machine) = 0x123456;
    EXPECT_EQ(app->backupInterval, 10);
    EXPECT_TRUE(options.Apply());
    EXPECT_EQ(host.backupInterval, 3);
    EXPECT_EQ(app->editor.numbers, 0);

    window.reset();
    startProgram();
    EXPECT_EQ(app->backupInterval, 3);
    EXPECT_EQ(app->display.colour(DisplayColour::Machine), 0x123456u);
}

TEST_F(OptionDataManager, SettingsThatCannotBeStoredAreNoSuccess)
{
    CoptDataMgr options = open(CoptInfoData::Environment);
    options.current.system.backupInterval = 7;
    const platform::Path file = platform::SettingsStore::folder() / "settings.txt";
    const platform::Path away = file.string() + ".away";
    std::filesystem::rename(file, away);
    std::filesystem::create_directory(file); // a file that cannot be read or written
    EXPECT_FALSE(options.Apply());
    std::filesystem::remove(file);
    std::filesystem::rename(away, file);
    EXPECT_TRUE(options.Apply());
}

TEST_F(OptionDataManager, WithoutADocumentOnlyWhatNeedsNoneIsStored)
{
    CoptDataMgr options = open(CoptInfoData::Environment);
    EXPECT_EQ(options.info.kind, CoptInfoData::NoDocument);
    options.current.editor.display.numbers = 0;
    options.current.web.characterSize = 4;
    EXPECT_TRUE(options.Apply());
    EXPECT_EQ(app->editor.numbers, 1);
    EXPECT_EQ(app->web.characterSize, 4);
}

TEST_F(OptionDataManager, ExportedSettingsCanBeImported)
{
    FakeWindow window(*documents, DirectionJE);
    const Path file = home / "option.ini";
    write(file, "[OLD]\r\nkey=1\r\n");
    app->editor.ruledLine = 1;
    app->bookmarkCategories = {{narrow(u"表"), 0x0000FF}};
    app->web.engines = {{"engine", "http://a", "http://a?q=", 1}};
    ASSERT_TRUE(open(CoptInfoData::Environment).ExportSettingsFile(file));
    EXPECT_EQ(read(file).find("OLD"), std::string::npos);
    EXPECT_EQ(platform::IniFile(file).text("APPENV", "VERSION"), app->productKeyName());

    const auto categories = std::exchange(app->bookmarkCategories, {});
    app->editor.ruledLine = 0;
    app->web.engines.clear();
    CoptDataMgr options = open(CoptInfoData::Environment);
    ASSERT_EQ(options.ImportSettingsFile(file), Import::Done);
    EXPECT_EQ(options.current.editor.display.ruledLine, 1);
    EXPECT_EQ(options.current.bookmarks, categories);
    EXPECT_THAT(app->web.engines, SizeIs(1));

    EXPECT_TRUE(options.Apply());
    EXPECT_EQ(host.backupInterval, -1) << "it is the old one";
    ASSERT_TRUE(platform::IniFile(file).setText("FILE", "BackupInterval", "4"));
    ASSERT_TRUE(platform::IniFile(file).setText("BOOKMARK_ENV", "CategoryCount", "two"));
    ASSERT_EQ(options.ImportSettingsFile(file), Import::Done);
    EXPECT_EQ(options.current.bookmarks, categories) << "a damaged list changes nothing";
    EXPECT_TRUE(options.Apply());
    EXPECT_EQ(host.backupInterval, 4) << "open documents follow the imported settings";

    for (const auto& [section, key, value] : {std::tuple{"FONT", "PointSizeEditor", "0"},
                                              {"FONT\\JAPANESE", "FaceName", "-16,0,"},
                                              {"COLOR", "EDBK1", "white"},
                                              {"FRAME", "NewType", "many"}}) {
        platform::IniFile changed(file);
        const std::string before = changed.text(section, key).value();
        ASSERT_TRUE(changed.setText(section, key, value));
        ASSERT_TRUE(changed.setText("EDITOR", "RuledLine", "0"));
        EXPECT_EQ(options.ImportSettingsFile(file), Import::Damaged) << key;
        EXPECT_EQ(app->editor.ruledLine, 1);
        ASSERT_TRUE(changed.setText(section, key, before));
    }

    EXPECT_EQ(open(CoptInfoData::Translation).ImportSettingsFile(file), Import::OtherFile);
    write(file, "[APPENV]\r\nVERSION=other\r\nSETUPMODE=0\r\n[EDITOR]\r\nRuledLine=0\r\n");
    EXPECT_EQ(options.ImportSettingsFile(file), Import::OtherFile);
    EXPECT_EQ(app->editor.ruledLine, 1);
    EXPECT_FALSE(options.ExportSettingsFile(home / "missing" / "option.ini"));
}

TEST_F(OptionDataManager, AResetShowsWhatTheInstallationSays)
{
    writeDefaults("[SHARED_FILES_ENV]\r\nDownloadOnBoot=0\r\n[FILE]\r\nBackupInterval=7\r\n");
    startProgram();
    app->sharedFiles = {.downloadOnBoot = true, .askBeforeDownload = false};
    CoptDataMgr options = open(CoptInfoData::Environment);
    options.LoadEnvironmentDefaults();
    EXPECT_EQ(
        options.reference.system,
        (CoptSystemData{.backupInterval = 7, .newWindows = 2, .readSharedFiles = 0, .askBeforeReading = 1}));
}

TEST_F(OptionDataManager, TranslationSettingsGoToTheStyleAndTheEngine)
{
    FakeWindow window(*documents, DirectionEJ);
    window.settings->check.level = 7;
    CoptDataMgr options = open(CoptInfoData::Translation);
    EXPECT_EQ(options.current.check.level, 0);
    options.current.modeEJ.sources = {.exact = 0, .machine = 0};
    options.current.specification[0][0] = "own";
    const Path style = app->styles.GetStyleFilePath("mine", DirectionEJ);
    EXPECT_TRUE(options.Apply(style));
    EXPECT_EQ(window.settings->mode.machine, 1) << "something must translate";
    EXPECT_EQ(platform::IniFile(style).text("MODE\\EJ", "AUX01"), "own");
    EXPECT_GT(window.engine.count(EngineRequest::Dictionaries), 0);

    // What a reset shows: the installation's values, or a style's. The document keeps its own meanwhile.
    window.settings->specification[0][0] = "newer";
    options.LoadTranslationDefaults(style);
    EXPECT_EQ(options.reference.specification[0][0], "own");
    options.LoadTranslationDefaults();
    EXPECT_EQ(options.reference.specification[0][0], narrow(u"<< 辞書の訳 >>"));
    EXPECT_EQ(window.settings->specification[0][0], "newer");
}

TEST_F(OptionDataManager, SubjectsAsThePageShowsThem)
{
    const auto settings = documents->createDefaults(DirectionJE);
    auto& japanese = dynamic_cast<CdataDocParamJE&>(*settings);
    const struct
    {
        int stored, subject, verbForm, again;
    } cases[] = {{1, Record::Supply, 1, 1}, {2, Record::Passive, 1, 2}, {3, Record::Omit, 0, 3},
                 {6, Record::Omit, 3, 6},   {7, Record::Supply, 0, 1},  {-4, Record::Supply, 0, 1}};
    for (const auto& [stored, subject, verbForm, again] : cases) {
        japanese.options.noSubject = stored;
        japanese.options.verbForm = 1;
        const Record record = TranslationOptions::toRecord(japanese);
        EXPECT_EQ(record.subject, subject) << stored;
        EXPECT_EQ(record.verbForm, verbForm) << stored;
        TranslationOptions::fromRecord(record, japanese);
        EXPECT_EQ(japanese.options.noSubject, again) << stored;
    }
}

TEST_F(OptionDataManager, DictionarySelection)
{
    FakeWindow window(*documents, DirectionEJ);
    const Path a = userDictionary("a"), b = userDictionary("b"), c = userDictionary("c");
    DdataDocParamDictInfo& info = window.settings->dictionaries;
    info.known->Clear();
    for (const Path& path : {a, b, c})
        info.known->Add(entry(path, DictionaryKind::UserWritable));
    use(*window.settings, {entry(c, DictionaryKind::UserWritable), entry(a, DictionaryKind::UserWritable)});

    CoptDictData data = open(CoptInfoData::Translation).current.dictionaries;
    EXPECT_THAT(data.active, ElementsAre(2, 0, 3));
    EXPECT_THAT(data.available, ElementsAre(1));
    EXPECT_EQ(data.dictionaries[0].kind, DictionaryKind::UserReadOnly) << "only one can be written";
    EXPECT_EQ(data.dictionaries[1].kind, DictionaryKind::UserReadOnly);
    EXPECT_EQ(data.learningFile.extension(), ".ldc");

    CoptDictData without = data;
    std::erase_if(without.dictionaries, [&](const CoptDictParam& entry) { return entry.path == b; });
    without.Add(entry("/new", DictionaryKind::UserWritable));
    data.Merge(without, info.userPath);
    EXPECT_THAT(data.active, ElementsAre(1, 0, 2));
    EXPECT_THAT(data.available, ElementsAre(3));

    const Path learning = info.learningPath;
    data.toSettings(info, DirectionEJ);
    EXPECT_THAT(paths(info.active), ElementsAre("c", "a", ""));
    EXPECT_THAT(paths(*info.known), ElementsAre("a", "c", "new"));
    EXPECT_EQ(info.learningPath, learning);
}

TEST_F(OptionDataManager, DictionariesAreRenamedAndCounted)
{
    FakeWindow window(*documents, DirectionEJ);
    const Path path = app->GetUserSubPath(DirectionEJ) / "mine";
    const auto file = dictionary::DictionaryFile::create(path.string() + ".udc", "old", true);
    ASSERT_TRUE(file && file->put(dictionary::Entry{.headword = "cat", .translation = "猫"}));
    use(*window.settings, {entry(path, DictionaryKind::UserWritable, "old")});
    CoptDataMgr options = open(CoptInfoData::Translation);
    CoptDictParam request = options.current.dictionaries.dictionaries.at(0);
    request.kind = DictionaryKind::UserReadOnly; // chosen in the dialog, not confirmed yet
    EXPECT_EQ(options.RenameDictionary(request, narrow(u"表")), 0);
    EXPECT_TRUE(window.settings->dictionaries.active.IsWriteUserDic());
    EXPECT_EQ(file->name(), "表");
    EXPECT_EQ(window.settings->dictionaries.active.GetAt(0).GetDictName(), narrow(u"表"));
    EXPECT_EQ(options.GetDictProperty(request)->headwords, 1);
    std::filesystem::remove(path.string() + ".udc");
    EXPECT_EQ(options.RenameDictionary(request, "x"), CoptDataMgr::OperationFailed);
    EXPECT_FALSE(options.GetDictProperty(request));
}

// Local copies lie in "copies"; what is done to them is written down.
class FakeSharedFiles : public SharedFilesPort
{
public:
    using Path = platform::Path;
    int permission = Writable, downloadResult = 0;
    bool free = true, isKnown = false;
    std::vector<std::string> log;
    const Path share = "//host/share/dic";
    Path copy = "/copies/dic";

    bool isActive() const override { return true; }
    std::optional<Path> networkPath(int, const Path& path) const override
    {
        return path == copy ? std::optional(share) : std::nullopt;
    }
    std::optional<Path> localCopy(int, const Path& path) const override
    {
        return isKnown && path == share ? std::optional(copy) : std::nullopt;
    }
    bool IsExistIniFile(int, const Path& path) const override { return path.filename() == "theirs"; }
    void AddInfo(int, const Path& original, const Path& local, const std::string& title) override
    {
        log.push_back("add " + original.filename().string() + " " + local.string() + " " + title);
    }
    void SetTitle(int, const Path&, const std::string& title) override { log.push_back("title " + title); }
    Path Local2UNCPath(const Path&) const override { return share; }
    int Download(int, const Path&, Path& local) override
    {
        local = copy;
        return downloadResult;
    }
    void DeleteFiles(int, const Path& path) override { log.push_back("delete " + path.string()); }
    int RenameDictionary(int, const Path& path, const std::string& name) override
    {
        log.push_back("rename " + path.string() + " " + name);
        return -7900;
    }
    void UpdateModTimeWithNetPath(int, const Path&) override {}
    int CheckWritePermission(int, const Path&) const override { return permission; }
    std::u16string GetWritePermissionErrorMessage(int) const override { return u"read only"; }
    bool CanOpen(int, const Path&) const override { return free; }
    void BroadcastCloseAllUserDict() override { log.push_back("close"); }
    void WriteErrorLog(int code, const Path&) override { log.push_back("error " + std::to_string(code)); }
};

TEST_F(OptionDataManager, ADictionaryMadeInASharedFolderIsUsedThroughACopy)
{
    FakeSharedFiles shared;
    documents->sharedFiles = &shared;
    FakeWindow window(*documents, DirectionEJ);
    CoptDataMgr options = open(CoptInfoData::Translation);
    const auto create = [&](int downloadResult) {
        shared.downloadResult = downloadResult;
        for (const EngineRequest request :
             {EngineRequest::ClassifyDictionary, EngineRequest::DictionaryProperties})
            window.engine.prepare(request, EngineResult::Ok, [](CMorvaneParam& parameter) {
                parameter.SetDictionaryData(entry("/mnt/dic", DictionaryKind::UserWritable, "new"));
            });
        CoptDictParam request{.path = "/mnt/dic"};
        const int result = options.CreateDictionary(request, true);
        return std::pair(result, request.path);
    };
    EXPECT_EQ(create(0), std::pair(0, shared.copy));
    EXPECT_THAT(shared.log, ElementsAre("add dic /copies/dic new"));
    EXPECT_TRUE(window.settings->dictionaries.known->Find(shared.copy));
    shared.log.clear();
    EXPECT_EQ(create(-7900).first, -7900);
    EXPECT_THAT(shared.log, ElementsAre("delete //host/share/dic", "error -7900"));
    EXPECT_FALSE(window.settings->dictionaries.known->Find("/mnt/dic"));

    shared.permission = -7966;
    EXPECT_EQ(options.RenameDictionary({.path = shared.copy}, "x"), CoptDataMgr::BadRequest);
    EXPECT_EQ(messages.shown().back().text, u"read only");
    shared.permission = SharedFilesPort::WritableNotAdministrator;
    shared.free = false;
    EXPECT_EQ(options.RenameDictionary({.path = shared.copy}, "x"), CoptDataMgr::BadRequest);
    EXPECT_EQ(shared.log.back(), "error -7957");
    shared.free = true;
    shared.log.clear();
    EXPECT_EQ(options.RenameDictionary({.path = shared.copy}, "x"), CoptDataMgr::OperationFailed);
    EXPECT_THAT(shared.log, ElementsAre("rename /copies/dic x", "error -7900"));
}

// The user's editions share their copies, and each has a list of its own.
TEST_F(OptionDataManager, ACopyThatAnotherProgramMadeIsUsed)
{
    FakeSharedFiles shared;
    shared.isKnown = true;
    shared.downloadResult = -7900;
    documents->sharedFiles = &shared;
    FakeWindow window(*documents, DirectionEJ);
    CoptDataMgr options = open(CoptInfoData::Translation);
    for (const EngineRequest request :
         {EngineRequest::ClassifyDictionary, EngineRequest::DictionaryProperties})
        window.engine.prepare(request, EngineResult::Ok, [](CMorvaneParam& parameter) {
            parameter.SetDictionaryData(entry("/copies/dic", DictionaryKind::UserReadOnly, "theirs"));
        });
    CoptDictParam request{.path = "/mnt/dic"};
    EXPECT_EQ(options.RegisterDictionary(request), 0);
    EXPECT_EQ(request.path, shared.copy);
    EXPECT_TRUE(window.settings->dictionaries.known->Find(shared.copy));
    EXPECT_THAT(shared.log, ElementsAre());
}

TEST_F(OptionDataManager, SharedUserDictionariesAreEnteredAtTheStart)
{
    FakeSharedFiles shared;
    documents->sharedFiles = &shared;
    userDictionary("mine");
    userDictionary("theirs");
    documents->RegisterUserDictsWithSharedFiles(DirectionEJ);
    EXPECT_THAT(shared.log, ElementsAre(testing::EndsWith("ej/theirs theirs")));
}

TEST_F(OptionDataManager, SharedDictionariesShowTheNameThatTheirOwnerGaveThem)
{
    FakeSharedFiles shared;
    shared.copy = app->GetUserSubPath(DirectionEJ) / "copy";
    const Path own = app->GetUserSubPath(DirectionEJ) / "own";
    for (const Path& path : {shared.copy, own})
        ASSERT_TRUE(dictionary::DictionaryFile::create(path.string() + ".udc", "now", true));
    documents->sharedFiles = &shared;
    FakeWindow window(*documents, DirectionEJ);
    use(*window.settings, {entry(shared.copy, DictionaryKind::UserReadOnly, "before"),
                           entry(own, DictionaryKind::UserWritable, "mine")});
    documents->LoadDictDescriptions(DirectionJE);
    EXPECT_THAT(shared.log, ElementsAre());
    documents->LoadDictDescriptions();
    EXPECT_THAT(shared.log, ElementsAre("title now"));
    const auto& lists = window.settings->dictionaries;
    for (const CMorvaneDataDictList* list :
         std::initializer_list{&lists.active, &std::as_const(*lists.known)}) {
        EXPECT_EQ(list->GetAt(*list->Find(shared.copy)).GetDictName(), "now");
        EXPECT_EQ(list->GetAt(*list->Find(own)).GetDictName(), "mine");
    }
}

} // namespace
