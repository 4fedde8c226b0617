// Tidies texts before they are translated and translations after it, by patterns of the direction.
//
// The patterns lie in "data/pattern_pre.txt" and "data/pattern_post.txt" of the direction's folder, one a
// line: a regular expression, a tab, and what replaces it ($1 for a group, \n for a line break). They work on
// the whole text, in their order. In HTML texts everything between "<" and ">" stays as it is, and so do the
// elements that the catalogue says are to be ignored.
#pragma once

#include "platform/files/path.h"
#include "platform/text/script_regex.h"

#include <string>
#include <vector>

namespace Mavoretix {

class PatManager
{
public:
    explicit PatManager(platform::Path folder) : folder(std::move(folder)) {}

    // False when the patterns are missing or one of them is wrong.
    [[nodiscard]] bool Init();
    void SetCatalogFile(const platform::Path& catalogue);
    // False: a file could not be read or written.
    [[nodiscard]] bool PreProcess(const platform::Path& input, const platform::Path& output) const;
    [[nodiscard]] bool PostProcess(const platform::Path& input, const platform::Path& output) const;

private:
    struct Pattern
    {
        platform::ScriptRegex expression;
        std::u16string replacement;
    };
    using Patterns = std::vector<Pattern>;
    [[nodiscard]] bool read(const char* name, Patterns& patterns) const;
    bool process(const Patterns& patterns, const platform::Path& input, const platform::Path& output) const;
    std::u16string tidyHtml(const Patterns& patterns, std::u16string_view text) const;

    const platform::Path folder;
    Patterns before, after;
    platform::ScriptRegex markup;
};

} // namespace Mavoretix
