/*
 * Rewrites whole texts by lists of regular expressions, one list for before and one for after
 * translation. Init must come first: it loads both lists and builds the expression that recognizes
 * markup, which SetCatalogFile can later rebuild with elements to ignore. Each run reads a file,
 * decides whether it is HTML, applies the patterns in their order and writes the result. In HTML
 * only the stretches between markup are changed.
 */
#include "outside/dravik/dravik.h"

#include "platform/files/file.h"
#include "platform/text/cp932.h"
#include "platform/text/text_form.h"

#include <algorithm>

using platform::Path;
using platform::ScriptRegex;

namespace Mavoretix {

namespace {

using Status = ScriptRegex::Status;

std::u16string withLineBreaks(std::u16string text)
{
    // Turns a backslash followed by "n", two characters in the file, into one line break.
    for (std::size_t at = 0; (at = text.find(u"\\n", at)) != std::u16string::npos; ++at)
        text.replace(at, 2, u"\n");
    return text;
}

// Every match replaced. Where the expression gives up, the rest stays as it is.
std::u16string replaceAll(const ScriptRegex& expression, std::u16string_view replacement,
                          std::u16string_view text)
{
    std::u16string result;
    // Text before `done` is already in the result; `from` is where the next search starts. They
    // differ only after an empty match.
    std::size_t done = 0, from = 0;
    Status status = Status::Ok;
    while (from <= text.size()) {
        const auto match = expression.find(text, from, status);
        if (!match)
            break;
        const auto [start, length] = match->whole;
        result += text.substr(done, start - done);
        result += ScriptRegex::expand(replacement, text, *match);
        done = start + length;
        // After an empty match the search moves on by one character, or it would find the same
        // place forever. Replacing x* by "-" in "ab" gives "-a-b-"; the last match lies at the
        // very end, which is why the loop allows from == size.
        from = length ? done : done + 1;
    }
    return result.append(text.substr(done));
}

bool isHtml(std::u16string_view text)
{
    ScriptRegex expression;
    Status status = expression.compile(u"^\\s*<(!doctype\\s+html|html|\\?xml)", true);
    // Only the first 200 characters count, so a tag further down does not make a plain text HTML.
    return status == Status::Ok && expression.find(text.substr(0, 200), 0, status);
}

} // namespace

bool PatManager::Init()
{
    // Builds the markup expression without a catalogue. A catalogue set before Init is therefore
    // forgotten and has to be set again.
    SetCatalogFile({});
    return read("pattern_pre.txt", before) && read("pattern_post.txt", after);
}

bool PatManager::read(const char* name, Patterns& patterns) const
{
    patterns.clear();
    std::string content;
    if (platform::readFile(folder / "data" / name, content))
        return false;
    // The added line break ends a last line that has none.
    std::u16string text = platform::TextForm().read(content) + u'\n';
    for (std::size_t start = 0, end = 0; (end = text.find(u'\n', start)) != text.npos; start = end + 1) {
        const std::u16string line = text.substr(start, end - start);
        // The first tab divides the line; later ones belong to the replacement. Lines without a
        // tab are skipped like those that begin with "#".
        const std::size_t tab = line.find(u'\t');
        if (line.starts_with(u'#') || tab == line.npos)
            continue;
        Pattern pattern{.replacement = withLineBreaks(line.substr(tab + 1))};
        if (pattern.expression.compile(line.substr(0, tab), false, true) != Status::Ok)
            return false;
        patterns.push_back(std::move(pattern));
    }
    return true;
}

void PatManager::SetCatalogFile(const Path& catalogue)
{
    std::u16string elements;
    platform::TextReader reader, names;
    if (!catalogue.empty() && !reader.open(catalogue)) {
        for (std::string line; reader.readLine(line);) {
            // "IGNORE " has 7 characters; what follows is the name of a list of elements, looked
            // for beside the catalogue.
            if (!line.starts_with("IGNORE ") || names.open(catalogue.parent_path() / line.substr(7)))
                continue;
            for (std::string name; names.readLine(name);) {
                if (!name.empty() && name[0] != '#')
                    elements += (elements.empty() ? u"" : u"|") + platform::fromCp932(name);
            }
        }
    }
    // The order of the alternatives matters. A comment or an ignored element must be tried before
    // the plain tag, which would end at the first ">" and leave the content open to the patterns.
    // With "pre" listed, "<pre>a</pre>" is one match; \b keeps "<preface>" out, and \1 asks for
    // the closing tag of the same name.
    const std::u16string ignored =
        elements.empty() ? u"" : u"<(" + elements + u")\\b[^>]*>[\\s\\S]*?</\\1\\s*>|";
    (void)markup.compile(u"<!--[\\s\\S]*?-->|" + ignored + u"<[^>]*>", true);
}

std::u16string PatManager::tidyHtml(const Patterns& patterns, std::u16string_view text) const
{
    std::u16string result;
    std::size_t done = 0;
    // Each stretch is handled by itself, so a pattern cannot match across a tag, and ^ or $ can
    // meet the edge of a stretch.
    const auto add = [&](std::u16string_view words) {
        std::u16string tidy(words);
        for (const Pattern& pattern : patterns)
            tidy = replaceAll(pattern.expression, pattern.replacement, tidy);
        result += tidy;
    };
    Status status = Status::Ok;
    while (const auto tag = markup.find(text, done, status)) {
        add(text.substr(done, tag->whole.start - done));
        result += text.substr(tag->whole.start, tag->whole.length);
        done = tag->whole.start + tag->whole.length;
    }
    add(text.substr(done));
    return result;
}

bool PatManager::process(const Patterns& patterns, const Path& input, const Path& output) const
{
    std::string content;
    if (platform::readFile(input, content))
        return false;
    platform::TextForm form;
    std::u16string text = form.read(content);
    if (isHtml(text)) {
        text = tidyHtml(patterns, text);
    } else {
        for (const Pattern& pattern : patterns)
            text = replaceAll(pattern.expression, pattern.replacement, text);
    }
    // replaceFile, like readFile, answers with an error, so the result is negated.
    return !platform::replaceFile(output, form.write(text));
}

bool PatManager::PreProcess(const Path& input, const Path& output) const
{
    return process(before, input, output);
}

bool PatManager::PostProcess(const Path& input, const Path& output) const
{
    return process(after, input, output);
}

} // namespace Mavoretix
