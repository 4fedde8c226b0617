/*
 * Compiles translated patterns with PCRE2, searches with them and fills replacements. compile()
 * builds a complete State and stores it only on success; find() merely reads it and keeps its
 * match data to itself, which lets threads share one object. expand() needs no State, only a Match
 * and the very text it was found in, because a Match holds positions and no characters.
 */
#include "platform/text/script_regex.h"

#include "platform/text/script_pattern.h"

#define PCRE2_CODE_UNIT_WIDTH 16
#include <pcre2.h>

#include <algorithm>

namespace platform {

namespace {

// Steps of one search. A pattern that needs more would keep the program busy for seconds with each sentence.
constexpr std::uint32_t MatchLimit = 1'000'000;

// The release function is part of the type, so an Owned pointer stores nothing but the address.
template <class Object, void (*release)(Object*)> struct Release
{
    void operator()(Object* object) const { release(object); }
};
template <class Object, void (*release)(Object*)>
using Owned = std::unique_ptr<Object, Release<Object, release>>;

PCRE2_SPTR units(std::u16string_view text)
{
    // An empty view may have no address at all.
    return reinterpret_cast<PCRE2_SPTR>(text.empty() ? u"" : text.data());
}

} // namespace

struct ScriptRegex::State
{
    Owned<pcre2_code, pcre2_code_free> code;
    Owned<pcre2_match_context, pcre2_match_context_free> limits{pcre2_match_context_create(nullptr)};
};

// These are defined here because destroying the unique_ptr needs the complete State.
ScriptRegex::ScriptRegex() = default;
ScriptRegex::~ScriptRegex() = default;
ScriptRegex::ScriptRegex(ScriptRegex&&) noexcept = default;
ScriptRegex& ScriptRegex::operator=(ScriptRegex&&) noexcept = default;

ScriptRegex::Status ScriptRegex::compile(std::u16string_view pattern, bool ignoreCase, bool multiline)
{
    // A failed compile() leaves no earlier pattern behind.
    state.reset();
    const auto translated = translateScriptPattern(pattern, multiline);
    if (!translated)
        return Status::BadPattern;
    auto compiled = std::make_unique<State>();
    // Text with unpaired surrogates can still be searched, and a reference to a group that took no
    // part matches the empty string, as the translation expects.
    const std::uint32_t options =
        PCRE2_UTF | PCRE2_MATCH_INVALID_UTF | PCRE2_MATCH_UNSET_BACKREF | (ignoreCase ? PCRE2_CASELESS : 0);
    int error = 0;
    PCRE2_SIZE place = 0;
    compiled->code.reset(
        pcre2_compile(units(*translated), translated->size(), options, &error, &place, nullptr));
    // Lack of memory is reported as BadPattern too.
    if (!compiled->code || !compiled->limits)
        return Status::BadPattern;
    pcre2_jit_compile(compiled->code.get(), PCRE2_JIT_COMPLETE); // slower without it, but the same
    pcre2_set_match_limit(compiled->limits.get(), MatchLimit);
    state = std::move(compiled);
    return Status::Ok;
}

std::optional<ScriptRegex::Match> ScriptRegex::find(std::u16string_view text, std::size_t from,
                                                    Status& status) const
{
    status = Status::Ok;
    if (!state || from > text.size())
        return std::nullopt;
    const Owned<pcre2_match_data, pcre2_match_data_free> data(
        pcre2_match_data_create_from_pattern(state->code.get(), nullptr));
    const auto search = [&](std::uint32_t options) {
        return pcre2_match(state->code.get(), units(text), text.size(), from, options, data.get(),
                           state->limits.get());
    };
    int count = search(0);
    // Compiled code has a small stack of its own. The interpreter does without it, so the search
    // is repeated there under the same limit.
    if (count == PCRE2_ERROR_JIT_STACKLIMIT)
        count = search(PCRE2_NO_JIT);
    if (count < 0) {
        // Every error other than "no match" is reported as LimitReached.
        status = count == PCRE2_ERROR_NOMATCH ? Status::Ok : Status::LimitReached;
        return std::nullopt;
    }

    const PCRE2_SIZE* ends = pcre2_get_ovector_pointer(data.get());
    // The end cannot lie before the start, as the translator never writes "\K".
    Match match{{ends[0], ends[1] - ends[0]}, {}};
    match.groups.resize(pcre2_get_ovector_count(data.get()) - 1);
    // `count` is one more than the highest group that took part. For "(a)|(b)|(c)" on "b" it is 3:
    // group 1 is unset, group 2 is filled, and group 3 is not visited and stays empty.
    for (std::size_t i = 1; i < static_cast<std::size_t>(count); ++i)
        if (ends[2 * i] != PCRE2_UNSET)
            match.groups[i - 1] = Range{ends[2 * i], ends[2 * i + 1] - ends[2 * i]};
    return match;
}

std::u16string ScriptRegex::expand(std::u16string_view replacement, std::u16string_view text,
                                   const Match& match)
{
    const auto digitAt = [&](std::size_t i) {
        return i < replacement.size() && replacement[i] >= u'0' && replacement[i] <= u'9'
                   ? replacement[i] - u'0'
                   : -1;
    };
    const auto isGroup = [&](int number) {
        return number >= 1 && static_cast<std::size_t>(number) <= match.groups.size();
    };
    std::u16string result;
    for (std::size_t i = 0; i < replacement.size(); ++i) {
        if (replacement[i] != u'$' || i + 1 == replacement.size()) {
            result += replacement[i];
            continue;
        }
        const char16_t kind = replacement[++i];
        int group = digitAt(i);
        // The second digit counts only if that group exists: with 3 groups "$12" is group 1 and
        // then "2". After "$$" or "$&" `group` is -1, so the sum is never a group and a digit
        // behind them stays text.
        if (digitAt(i + 1) >= 0 && isGroup(group * 10 + digitAt(i + 1)))
            group = group * 10 + digitAt(++i);
        if (kind == u'$')
            result += u'$';
        else if (kind == u'&')
            result += text.substr(match.whole.start, match.whole.length);
        else if (kind == u'`')
            result += text.substr(0, match.whole.start);
        else if (kind == u'\'')
            result += text.substr(match.whole.start + match.whole.length);
        else if (!isGroup(group))
            result.append({u'$', kind});
        else if (const auto& range = match.groups[static_cast<std::size_t>(group) - 1])
            result += text.substr(range->start, range->length);
    }
    return result;
}

} // namespace platform
