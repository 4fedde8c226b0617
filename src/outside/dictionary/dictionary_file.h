// One dictionary: words of a language with their translations, in an SQLite file (.udc .jdc .ldc .jld).
//
// Every program of the editor may have it open at once. Texts are UTF-8. A headword is looked up by its key:
// without case, with one blank between words. docs/dictionaries.md describes the file.
#pragma once

#include "outside/fendil/word_class.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace dictionary {

struct Entry
{
    std::string headword;
    WordClass wordClass = WordClass::Noun;
    std::string translation;
    std::string grammar; // how a Japanese word inflects ("v5r"), see japanese_forms.h; empty: by its ending
    int rank = 0;        // the lowest comes first
    bool operator==(const Entry&) const = default;
};

std::string keyOf(std::string_view headword);

class DictionaryFile
{
    struct State;

public:
    enum class Access { Read, Write };
    // Null when there is no such file, it is no dictionary, or it cannot be written but should be.
    [[nodiscard]] static std::unique_ptr<DictionaryFile> open(const std::string& path, Access);
    // Null when it cannot be made; an existing file is left alone.
    [[nodiscard]] static std::unique_ptr<DictionaryFile> create(const std::string& path,
                                                                std::string_view name, bool englishHeadwords);
    ~DictionaryFile();

    // A damaged file, a full disk or a lock held too long: reading then finds nothing, writing answers false.
    std::vector<Entry> find(std::string_view key) const; // best first
    // Whether a headword begins so, to look for longer ones.
    bool hasPrefix(std::string_view key) const;
    std::vector<std::string> keysFrom(std::string_view prefix) const; // the keys that begin so, sorted
    // Headwords that begin with this character and have the translation, the shortest first.
    std::vector<std::string> headwordsOf(std::string_view translation, char first) const;
    void forEach(const std::function<bool(const Entry&)>&) const; // by headword, until false

    // For many questions in a row: while it lives, each costs a fraction, and nobody can write. Not to be
    // kept while the owner writes or waits.
    class Reading
    {
    public:
        explicit Reading(const DictionaryFile&);
        ~Reading();
        Reading(const Reading&) = delete;
        Reading& operator=(const Reading&) = delete;

    private:
        State& state;
        bool isOn = false;
    };

    // Adds the entry or replaces the one with the same headword, class and translation.
    [[nodiscard]] bool put(const Entry&);
    [[nodiscard]] bool put(const std::vector<Entry>&); // all or none
    [[nodiscard]] bool remove(const Entry&);
    [[nodiscard]] bool replace(const std::vector<Entry>& old, const std::vector<Entry>& with); // in one step
    // What the user wants from now on: before the other translations of its headword.
    [[nodiscard]] bool putFirst(const Entry&);

    std::string property(std::string_view name) const;
    [[nodiscard]] bool setProperty(std::string_view name, std::string_view value);
    std::string name() const { return property("name"); }
    int headwords() const;
    int translations() const;
    // Another number as soon as somebody else has changed the file.
    std::int64_t version() const;

private:
    explicit DictionaryFile(std::unique_ptr<State>);
    std::unique_ptr<State> state;
};

} // namespace dictionary
