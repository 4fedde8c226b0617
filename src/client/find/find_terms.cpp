/*
 * Splits text into search terms and joins them again; empty lines are lost on the way.
 */
#include "client/find/find_terms.h"

std::vector<std::string> findTerms(std::string_view text)
{
    std::vector<std::string> terms;
    while (!text.empty()) {
        const std::size_t end = text.find('\n'); // never the second byte of a character
        std::string_view term = text.substr(0, end);
        // Only a '\r' before a '\n' belongs to the line break: "a\r\nb" gives "a" and "b", while
        // "a\r" stays whole.
        if (end != text.npos && term.ends_with('\r'))
            term.remove_suffix(1);
        if (!term.empty())
            terms.emplace_back(term);
        text.remove_prefix(end == text.npos ? text.size() : end + 1);
    }
    return terms;
}

std::string termLines(const std::vector<std::string>& terms)
{
    std::string lines;
    for (const std::string& term : terms)
        lines += (lines.empty() ? "" : "\n") + term;
    return lines;
}
