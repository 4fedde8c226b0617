// The dialogs that work on dictionaries and lists of words, as commands see them. Each waits until the user
// is done.
#pragma once

#include "outside/morvane/dictionary_list.h"

#include <functional>
#include <optional>
#include <string>

// A dictionary that the browser shows.
struct BrowsedDictionary;

class DictionaryTools
{
public:
    virtual ~DictionaryTools() = default;

    using Dictionaries = std::vector<CMorvaneDataDict>;
    // `dictionary`: without extension. `word` is code page 932.
    virtual void registerWord(int direction, const platform::Path& dictionary, const std::string& word) = 0;
    // `take` reserves the dictionary that the user has chosen; false: that failed, and he knows why.
    virtual void combine(int direction, const Dictionaries&,
                         const std::function<bool(const CMorvaneDataDict&)>& take) = 0;
    virtual void writeSource(int direction, const Dictionaries&) = 0;
    virtual void convertSource(int direction) = 0;
    // False when none can be shown.
    [[nodiscard]] virtual bool browse(int direction, const std::vector<BrowsedDictionary>&) = 0;

    // Where a list of words to fill in goes; none when the user cancels.
    virtual std::optional<platform::Path> askSourceFile(int direction) = 0;
    // Writes how often each word is used in `text`, a file with a source sentence in each line. The file, or
    // an empty path when it could not be written; none when the user cancels.
    virtual std::optional<platform::Path> writeFrequencies(int direction, const CMorvaneDataDictList&,
                                                           const platform::Path& text,
                                                           const platform::Path& proposal) = 0;

    // Shows how far work in this thread is, with a button that stops it: then the function answers false.
    using Report = std::function<bool(int done, const std::u16string& detail)>;
    virtual void showProgress(const std::u16string& message, int total,
                              const std::function<void(const Report&)>& work) = 0;
};
