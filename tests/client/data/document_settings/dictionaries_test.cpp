/*
 * Follows a document's list of dictionaries through the places it is kept: a binary block, a style
 * file and the list a new document starts with. startProgram() sets up the program and, called
 * again, stands for a restart, after which only what was saved counts. use() gives a document its
 * list and paths() reduces a list to names, in which the basic dictionary shows as an empty string
 * at the end. The later tests cover the first selection from an installation and the exchange with
 * the engine when a dictionary is created or registered.
 */
#include "documents_fixture.h"

#include "platform/settings/settings_store.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using namespace std::string_literals;

namespace {

using Kind = DictionaryKind;

TEST_F(DocumentsTest, EachDocumentKeepsItsDictionaries)
{
    startProgram();
    const Path first = userDictionary("first"), second = userDictionary("second");
    const auto a = documents->create(DirectionEJ, nullptr), b = documents->create(DirectionEJ, nullptr);
    use(*a, {entry(first, Kind::UserWritable)});
    use(*b, {entry(second, Kind::UserReadOnly), entry(first, Kind::UserReadOnly)});
    // Document a is kept as a block and never saved to the style, while b is saved to its style.
    // After the restart a new document therefore starts with b's list, and a's can come back
    // through the block alone.
    const std::string blockA = a->SaveDict(), idsA = a->dictionaryIds.SaveData();
    EXPECT_TRUE(b->Save(b->FindStyleInfo()));

    startProgram();
    EXPECT_THAT(paths(documents->create(DirectionEJ, nullptr)->dictionaries.active),
                ElementsAre("second", "first", ""));
    const auto again = documents->create(DirectionEJ, nullptr);
    // The ids are loaded and remapped before the list, and the entry read from the block must then
    // have the id it had in document a.
    ASSERT_TRUE(again->dictionaryIds.LoadData(idsA));
    again->RemapDictIDs();
    ASSERT_TRUE(again->LoadDict(blockA));
    EXPECT_THAT(paths(again->dictionaries.active), ElementsAre("first", ""));
    EXPECT_EQ(again->dictionaries.active.GetAt(0).GetID(), a->dictionaries.active.GetAt(0).GetID());
    // The style lists the same file as read-only, but the block says writable, and the block
    // counts.
    EXPECT_TRUE(again->dictionaries.active.IsWriteUserDic());
}

TEST_F(DocumentsTest, BlockOfDictionaries)
{
    CMorvaneDataDictList list;
    // An empty list takes 20 bytes: a length word, the title with its end byte padded from 9 to 12
    // bytes, and a count word.
    EXPECT_THAT(DictionaryLists::toBlock(list), SizeIs(20));
    list.Add(entry("/1234567", Kind::Technical, "1234567"));
    list.Add(entry("", Kind::None));
    list.Add(entry("/x", Kind::Technical));
    const std::string block = DictionaryLists::toBlock(list);
    // Strings are stored as a length that includes the end byte, then the text padded to a
    // multiple of four. "/1234567" has length 9 and takes 12 bytes, while "1234567" has length 8
    // and needs no padding. With the 20 bytes of title and count, the first entry ends at 20 + 16
    // + 12 + 12 = 60.
    EXPECT_EQ(block.substr(0, 60), "\x09\0\0\0"s + narrow(u"辞書設定") + "\0\0\0\0\x03\0\0\0"s +
                                       "\x09\0\0\0/1234567\0\0\0\0"s +
                                       "\x08\0\0\0"s
                                       "1234567\0"s +
                                       "\x04\0\0\0\0\0\0\0\0\0\0\0"s);
    // The count word says three, yet reading gives back a single entry.
    EXPECT_THAT(DictionaryLists::fromBlock(block)->GetCount(), 1);
    // Each of these cuts falls inside the title, the count or the first entry. Such a block must
    // be refused as a whole and not read as a shorter list.
    for (std::size_t cut = 0; cut < 60; ++cut)
        EXPECT_FALSE(DictionaryLists::fromBlock(block.substr(0, cut))) << cut;

    CMorvaneDataDict terms = entry("/terms", Kind::UserReadOnly);
    terms.SetYougo(true);
    CMorvaneDataDictList marked;
    // An unmarked entry comes first, to show that the mark stays with its own entry.
    marked.Add(entry("/plain", Kind::UserReadOnly));
    marked.Add(terms);
    const auto again = DictionaryLists::fromBlock(DictionaryLists::toBlock(marked));
    ASSERT_TRUE(again);
    EXPECT_FALSE(again->GetAt(0).IsYougo());
    EXPECT_TRUE(again->GetAt(1).IsYougo());
}

TEST_F(DocumentsTest, ADictionaryThatIsNotHereIsNamed)
{
    startProgram();
    const auto settings = documents->create(DirectionEJ, nullptr);
    const Path own = userDictionary("own");
    use(*settings, {entry(own, Kind::UserWritable)});
    CMorvaneDataDictList others;
    others.Add(entry("/elsewhere/user", Kind::UserWritable, "theirs"));
    others.Add(DictionaryLists::basicDictionary());
    // Loading succeeds although one dictionary is missing. The missing one is reported as
    // name(path), and the document keeps its own list. A block that cannot be read at all gives
    // false.
    ASSERT_TRUE(settings->LoadDict(DictionaryLists::toBlock(others)));
    EXPECT_THAT(settings->unavailableDictionaries, ElementsAre(u"theirs(/elsewhere/user)"));
    EXPECT_THAT(paths(settings->dictionaries.active), ElementsAre("own", ""));
    EXPECT_FALSE(settings->LoadDict("damaged"));
}

TEST_F(DocumentsTest, DamagedListsInSettingsDoNotEmptyTheDocument)
{
    startProgram();
    const auto settings = documents->create(DirectionEJ, nullptr);
    const Path file = home / "style.ini", own = userDictionary("own");
    use(*settings, {entry(own, Kind::UserWritable)});
    // A count larger than the entries present, a negative one, a huge one with a single missing
    // dictionary, and one that is no number: none of them may replace the list the document
    // already has.
    for (const char* list :
         {"_Count=5", "_Count=-1", "_Count=2000000000\r\nKIND01=3\r\nPATH01=/missing", "_Count=x"}) {
        write(file, "[DICT\\EJ\\A]\r\n"s + list + "\r\n");
        settings->Load(file);
        EXPECT_THAT(paths(settings->dictionaries.active), ElementsAre("own", "")) << list;
    }
    // Of the three entries promised, number 0 names no file, number 2 is absent and number 1 is
    // usable. %UserDir% and the backslashes must lead to the same file as own, and the basic
    // dictionary is added though the file does not name it.
    write(file,
          "[DICT\\EJ\\A]\r\n_Count=3\r\nKIND00=0\r\nKIND01=3\r\nPATH01=%UserDir%\\ej\\own\r\nYOUGO01=1\r\n");
    settings->Load(file);
    EXPECT_THAT(paths(settings->dictionaries.active), ElementsAre("own", ""))
        << "the basic one is never missing";
    EXPECT_TRUE(settings->HasTermDictionary());
}

TEST_F(DocumentsTest, AStyleFileHoldsTheListAsAPersonCanReadIt)
{
    startProgram();
    const auto settings = documents->create(DirectionJE, nullptr);
    const Path file = home / "style.ini", own = userDictionary("own", DirectionJE);
    // The longer list is saved first, so that the second save has a KIND02 to clear away.
    use(*settings, {entry(own, Kind::UserReadOnly), entry(own, Kind::UserReadOnly)});
    ASSERT_TRUE(settings->Save(file));
    use(*settings, {entry(own, Kind::UserReadOnly, "mine")});
    ASSERT_TRUE(settings->Save(file));
    const platform::IniFile ini(file);
    EXPECT_EQ(ini.text("DICT\\JE\\A", "NAME00"), "mine");
    // The one entry and the basic dictionary.
    EXPECT_EQ(ini.integer("DICT\\JE\\A", "_Count", 0), 2);
    EXPECT_FALSE(ini.text("DICT\\JE\\A", "KIND02")) << "left from the longer list";
    EXPECT_THAT(ini.sections(), testing::Not(testing::Contains("DICT\\JE\\P")));
    EXPECT_TRUE(ini.text("MODE\\JE", "Syugo"));
    EXPECT_TRUE(ini.text("SPELL", "SpellCheck"));
}

TEST_F(DocumentsTest, TheFirstSelectionIsWhatIsInstalled)
{
    using platform::SettingsTree;
    std::filesystem::create_directories(installation / "je/dic");
    for (const char* file : {"law.jdc", "listed.jdc", "pack.jdc", "pack.a", "pack.b"})
        write(installation / "je/dic" / file, "");
    // Comments, a line without a name and a dictionary whose file is missing must add nothing. The
    // path of Listed begins with a backslash and has JE in capitals, but it must still find the
    // file under je/dic.
    write(installation / "je/dic/DicLstJE.ini",
          "; comment\r\n# comment\r\n=none\r\nListed = x;\\JE\\dic\\listed\r\nMissing=je\\dic\\missing\r\n");
    write(installation / "bin/x.ods", "[AppInfo]\r\nKeyword= A , K,\r\n");
    auto& store = platform::SettingsStore::instance();
    const std::string key = "SOFTWARE\\Mavoretix\\OptDic\\DicJE\\pack";
    // A failed ASSERT leaves just this lambda, not the test.
    const auto set = [&](const char* name, const std::string& value) {
        ASSERT_TRUE(store.setText(SettingsTree::LocalMachine, key, name, value));
    };
    set("Keyword", "K");
    set("ID", "pack");
    set("Name", "Pack");
    set("InstallLocation", (installation / "je/dic").string());
    set("File#00", "pack.jdc");
    set("File#01", "PACK.A");
    set("File#02", "pack.c");
    // The name unknown is passed over without ending the selection, so pack is still taken. There
    // is no UseDic04, and listed, which comes after that gap, is expected among the known ones but
    // not among the active.
    writeDefaults("[DICT.JE]\r\nUseDic01=law\r\nUseDic02=unknown\r\nUseDic03=pack\r\nUseDic05=listed\r\n");
    // The installation and its defaults have to be complete before the start. The user
    // dictionaries can follow, since createDefaults comes after them.
    startProgram();
    userDictionary("rukuser", DirectionJE);
    userDictionary("more", DirectionJE);

    const auto settings = documents->createDefaults(DirectionJE);
    const CMorvaneDataDictList& known = *settings->dictionaries.known;
    EXPECT_THAT(paths(known), testing::UnorderedElementsAre("rukuser", "law", "listed", "pack", "more"));
    // rukuser comes first and writable without being named in the defaults, whereas the other user
    // dictionary, more, is just known.
    EXPECT_THAT(paths(settings->dictionaries.active), ElementsAre("rukuser", "law", "pack", ""));
    EXPECT_EQ(settings->dictionaries.active.GetAt(0).GetKind(), Kind::UserWritable);
    EXPECT_EQ(settings->dictionaries.active.GetAt(1).GetKind(), Kind::Technical);
    EXPECT_FALSE(settings->dictionaries.createUserDictionary);
    EXPECT_EQ(settings->dictionaries.learningPath, app->GetUserPath() / "je/learn");
    documents->createDefaults(DirectionJE);
    EXPECT_THAT(paths(known), SizeIs(5)) << "each once, however many windows open";
}

TEST_F(DocumentsTest, ADeletedUserDictionaryIsMadeAnew)
{
    startProgram();
    userDictionary("rukuser", DirectionJE);
    const auto before = documents->createDefaults(DirectionJE);
    EXPECT_THAT(paths(before->dictionaries.active), ElementsAre("rukuser", ""));
    // userPath has no extension. For this direction the file ends in .jdc.
    const platform::Path file = before->dictionaries.userPath.string() + ".jdc";
    ASSERT_TRUE(std::filesystem::remove(file)) << file;
    // No restart lies between the two calls, so the file has to be looked for again each time
    // defaults are made.
    const auto after = documents->createDefaults(DirectionJE);
    EXPECT_TRUE(after->dictionaries.createUserDictionary);
    EXPECT_THAT(paths(after->dictionaries.active), ElementsAre(""));
}

TEST_F(DocumentsTest, ANewUserGetsADictionary)
{
    startProgram();
    FakeWindow window(*documents, DirectionEJ);
    EXPECT_TRUE(window.settings->dictionaries.createUserDictionary);
    // The engine's answer keeps the path it was asked about and changes only the kind.
    // NotYetCreated is what makes ApplyToEngine send the request to create the file.
    window.engine.prepare(EngineRequest::ClassifyDictionary, EngineResult::Ok, [](CMorvaneParam& parameter) {
        CMorvaneDataDict answer = parameter.GetDictionaryData();
        answer.SetKind(Kind::NotYetCreated);
        parameter.SetDictionaryData(answer);
    });
    window.settings->ApplyToEngine(&window.engine);
    EXPECT_EQ(window.engine.count(EngineRequest::CreateDictionary), 1);
    EXPECT_THAT(paths(window.settings->dictionaries.active), ElementsAre("rukuser", ""));
    EXPECT_TRUE(window.settings->dictionaries.active.IsWriteUserDic());
    // Once the dictionary exists the wish is cleared, and the new entry stands writable before the
    // basic one.
    EXPECT_FALSE(window.settings->dictionaries.createUserDictionary);
}

TEST_F(DocumentsTest, RegisteringTellsWhatIsWrong)
{
    startProgram();
    FakeWindow window(*documents, DirectionEJ);
    const struct
    {
        Kind answer;
        int message;
    } cases[] = {{Kind::None, 40412}, {Kind::Basic, 40756}, {Kind::Unusable, 40757}};
    for (const auto& [answer, message] : cases) {
        messages.clear();
        // The kind in the engine's answer decides, not the kind the entry was offered with. All
        // three answers make registering fail, and each has its own message number.
        window.engine.prepare(
            EngineRequest::ClassifyDictionary, EngineResult::Ok,
            [&](CMorvaneParam& parameter) { parameter.SetDictionaryData(entry("/x", answer)); });
        CMorvaneDataDict dictionary = entry("/x", Kind::UserReadOnly);
        EXPECT_FALSE(window.settings->RegisterDictWithEngine(&window.engine, dictionary));
        ASSERT_THAT(messages.shown(), SizeIs(1));
        EXPECT_EQ(messages.shown()[0].number, message);
    }
}

} // namespace
