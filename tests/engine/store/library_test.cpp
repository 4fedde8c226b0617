// The library as its callers meet it: loaded by name, through its factories.
#include "engine/include/engine_api.h"
#include "places.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cstdio>
#include <string>

#include <dlfcn.h>

namespace {

constexpr const char* Library = EDITOR_STAGE "/bin/libSadrel.so";

TEST(Library, ExportsItsFactoriesAndNothingElse)
{
    // Asks for the dynamic symbols that the library defines itself, names only, one to a line.
    FILE* names = popen("nm -D --defined-only --format=just-symbols " EDITOR_STAGE "/bin/libSadrel.so", "r");
    ASSERT_TRUE(names);
    std::vector<std::string> exported;
    char line[4096];
    // Each name is kept up to its line break, which would otherwise spoil the comparison.
    while (std::fgets(line, sizeof line, names))
        exported.emplace_back(line, std::string(line).find('\n'));
    // A status other than 0 means that the listing itself failed, and the names are not judged
    // then.
    ASSERT_EQ(pclose(names), 0);
    EXPECT_THAT(exported,
                testing::UnorderedElementsAre("tm_create_engine", "tm_create_entry", "tm_create_file_reader",
                                              "tm_create_file_writer", "tm_create_properties"));
}

TEST(Library, HandsOutObjectsThatCountReferences)
{
    // Resolves all functions at once, so a missing one fails here and not at some later call.
    void* library = dlopen(Library, RTLD_NOW | RTLD_LOCAL);
    ASSERT_TRUE(library) << dlerror();
    // The header lends only the type of the function; its address comes from the loaded library.
    const auto createEntry = reinterpret_cast<decltype(&tm_create_entry)>(dlsym(library, "tm_create_entry"));
    EXPECT_EQ(createEntry(nullptr), mvtm::BadArgument);
    mvtm::TMEntry* entry = nullptr;
    ASSERT_EQ(createEntry(&entry), mvtm::Ok);
    EXPECT_EQ(entry->GetId(), -1);
    EXPECT_EQ(entry->GetDate(), -1);
    EXPECT_EQ(entry->GetText(mvtm::English), nullptr);
    EXPECT_STREQ(reinterpret_cast<const char*>(entry->GetAuthor()), "");
    // Setting a type is enough to give the entry an English segment, so its text is no longer
    // null.
    entry->SetType(mvtm::English, mvtm::Phrase);
    EXPECT_NE(entry->GetText(mvtm::English), nullptr);
    // The factory hands the entry over with one reference. The last `Release` returns 0, and the
    // entry must not be touched after it.
    EXPECT_EQ(entry->AddRef(), 2);
    EXPECT_EQ(entry->Release(), 1);
    EXPECT_EQ(entry->Release(), 0);
}

} // namespace
