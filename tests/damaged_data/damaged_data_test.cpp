// Settings, keys, dictionaries, shared lists and engine answers that were damaged at random: see
// tests/damage.h. Documents and memories have such tests beside their other ones.
#include "client/opt/data/accelerator_manager.h"
#include "common/analysis_record.h"
#include "outside/dictionary/dictionary_file.h"
#include "outside/morvane/sentence_record.h"
#include "outside/tarnell/administrators.h"
#include "outside/tarnell/shared_file_registry.h"
#include "platform/files/file.h"
#include "platform/settings/ini_file.h"
#include "platform/settings/settings_store.h"
#include "tests/damage.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

#include <fstream>

using platform::Path;

namespace {

// Gives randomly damaged copies of good input to the readers of settings, keyboard, dictionary and
// shared-list files and of engine answers. Each test first gets a valid sample, written out by
// hand or saved by the code under test, and then loops while damage.goesOn(), passing the sample
// through damaged() and reading the result. A reader may refuse or accept what it gets, so most
// results are thrown away; the assertions hold only what must be true after either.
constexpr std::string_view Pieces[] = {"\"",   "[",    "]",    "{",       "}",       ":",    ",",
                                       "=",    "\t",   "\r\n", "%",       "%XX",     "-1",   "99999999999",
                                       "\x81", "null", "1e99", "\\u0000", "\\uD800", "\xFF", "4294967295"};

class DamagedData : public testing::Test
{
protected:
    std::string damaged(const std::string& text) { return damage.damaged(text, Pieces); }
    // Each call reuses the same name, so a returned path holds the content of the latest call
    // only.
    Path save(const std::string& content)
    {
        const Path path = folder.path() / "damaged";
        std::filesystem::remove(path); // overwriting would wait for the disk
        // Binary mode keeps \r\n and odd bytes as they are. The temporary stream closes at the end
        // of the statement, so the content is written before the path is handed out.
        std::ofstream(path, std::ios::binary) << content;
        return path;
    }
    std::string read(const Path& path)
    {
        // readFile returns something false on success, hence EXPECT_FALSE.
        std::string content;
        EXPECT_FALSE(platform::readFile(path, content));
        return content;
    }

    platform::TemporaryFolder folder;
    Damage damage{200};
};

TEST_F(DamagedData, IniFiles)
{
    // The last section's name is the bytes 83 5C, the second of which is a backslash in ASCII.
    const std::string sample =
        "; a comment\r\n[Window]\r\nWidth=300\r\nTitle=\" a b \"\r\n\r\n[\x83\x5C]\r\nx=1\r\n";
    while (damage.goesOn()) {
        const platform::IniFile file(save(damaged(sample)));
        for (const std::string& section : file.sections()) {
            for (const std::string& key : file.keys(section)) {
                (void)file.text(section, key);
                (void)file.integer(section, key, 0);
            }
        }
        // The write may be refused, but once it reports success the new value must be read back,
        // whatever the damage did to the section or the key.
        if (file.setText("Window", "Width", "400")) {
            ASSERT_EQ(file.integer("Window", "Width", 0), 400);
        }
    }
}

TEST_F(DamagedData, SettingsFiles)
{
    using enum platform::SettingsTree;
    auto& store = platform::SettingsStore::instance();
    ASSERT_TRUE(store.setInteger(CurrentUser, "Software\\A\\FONT", "Size", 12));
    ASSERT_TRUE(store.setText(CurrentUser, "Software\\A\\FONT", "Face", "\x83\x5C\t\r\n%"));
    const Path file = folder.path() / "tree";
    ASSERT_TRUE(store.exportTree(CurrentUser, "Software", file));
    const std::string sample = read(file);
    // Each import goes into the same store, so the effects of earlier rounds are still there in
    // later ones.
    while (damage.goesOn())
        (void)store.importTree(save(damaged(sample)));
    // 13 and not the sample's 12, so that a value left over from an import cannot pass for the new
    // one.
    ASSERT_TRUE(store.setInteger(CurrentUser, "Software\\A\\FONT", "Size", 13));
    ASSERT_EQ(store.integer(CurrentUser, "Software\\A\\FONT", "Size"), 13u);
}

TEST_F(DamagedData, KeyboardFiles)
{
    CoptAccelData keys;
    const Path file = folder.path() / "keys";
    // Command 101 comes twice, so FindOrAdd is also asked for a command that it has already added.
    for (const auto& [command, key] : {std::pair(100, 'A'), std::pair(101, 'B'), std::pair(101, 'C')})
        keys.FindOrAdd(CommandId(command))
            .keys.push_back(platform::packKey(unsigned(key), platform::KeyFlag::Control));
    ASSERT_TRUE(CoptAccelDataMgr::SaveFile(file, keys));
    const std::string sample = read(file);
    while (damage.goesOn()) {
        CoptAccelData loaded;
        // Whatever loads must also be fit to save. The sample was read before, so overwriting the
        // file does no harm.
        if (CoptAccelDataMgr::LoadFile(save(damaged(sample)), loaded)) {
            ASSERT_TRUE(CoptAccelDataMgr::SaveFile(file, loaded));
        }
    }
}

TEST_F(DamagedData, Dictionaries)
{
    const Path file = folder.path() / "words.udc";
    {
        const auto dictionary = dictionary::DictionaryFile::create(file.string(), "words", true);
        ASSERT_TRUE(dictionary);
        // Headwords run from "word 0" to "word 39"; the "word 7" looked up below is one of them.
        for (int word = 0; word < 40; ++word) {
            ASSERT_TRUE(dictionary->put(
                dictionary::Entry{.headword = "word " + std::to_string(word), .translation = "語"}));
        }
    }
    const std::string sample = read(file);
    while (damage.goesOn()) {
        const Path copy = save(damaged(sample));
        const auto dictionary =
            dictionary::DictionaryFile::open(copy.string(), dictionary::DictionaryFile::Access::Write);
        if (!dictionary)
            continue;
        int entries = 0;
        // Only 40 entries were written. A count of 1000 means that damaged links lead the walk in
        // circles; the callback then returns false to end it.
        dictionary->forEach([&](const dictionary::Entry&) { return ++entries < 1000; });
        ASSERT_LT(entries, 1000);
        (void)dictionary->find("word 7");
        (void)dictionary->hasPrefix("word");
        (void)dictionary->put(dictionary::Entry{.headword = "new", .translation = "新"});
    }
}

TEST_F(DamagedData, ListsOfSharedFiles)
{
    const Path file = folder.path() / "shared.ini";
    const SharedFileRegistry registry(file);
    for (const char* name : {"a", "b"}) {
        SharedFileRecord record;
        record.info.networkPath = Path("//office/group") / name;
        record.info.downloadPath = folder.path() / name;
        record.master = FileStamp{};
        ASSERT_TRUE(registry.put(record));
    }
    const std::string sample = read(file);
    while (damage.goesOn()) {
        const Path copy = save(damaged(sample));
        const SharedFileRegistry changed(copy);
        for (const SharedFileRecord& record : changed.all())
            (void)changed.findByDownloadPath(record.info.type, record.info.downloadPath);
        // The same damaged copy is also read as a list of administrators.
        std::vector<std::string> administrators;
        (void)Administrators::read(copy, administrators);
        for (const std::string& key : administrators)
            (void)CadminInfoParser::ExtractUserAccount(key);
    }
}

// What an engine answers for a sentence, and what is stored of it with the document.
TEST_F(DamagedData, EngineAnswers)
{
    const std::string source = "The cat sleeps.";
    // Ranges are start and length in characters: [4,3] is "cat" and [0,1] is 猫, [8,6] is "sleeps"
    // and [2,2] is 眠る.
    const std::string sample =
        R"({"text":"猫は眠る。","words":[{"source":[[4,3]],"translation":[[0,1]],)"
        R"("class":1,"dictionary":0},{"source":[[8,6]],"translation":[[2,2]],"class":2}],)"
        R"("phrases":[{"source":[0,7],"translation":[0,2],"kind":1}]})";
    while (damage.goesOn()) {
        // With exceptions off, broken JSON gives a discarded value, which is no object either.
        const auto answer = nlohmann::json::parse(damaged(sample), nullptr, false);
        if (!answer.is_object())
            continue;
        SentenceRecord record = SentenceRecord::fromServer(source, {}, answer);
        const std::string block = record.block();
        // Runs from one before the start to one past the last position, so both ends are asked for
        // too.
        for (int at = -1; at <= int(record.translation.size()); ++at) {
            if (const auto word = record.wordAt(1, at)) {
                (void)record.equiv(*word);
                (void)record.sourceText(*word);
                (void)record.translationText(*word);
            }
        }
        (void)SentenceRecord::fromBlock(source, record.translation, damaged(block), {}, {});
        // An empty translation has no first position to replace.
        if (!record.translation.empty())
            record.replace({0, 1}, "\x94\x4C");
    }
}

} // namespace
