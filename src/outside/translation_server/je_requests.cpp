/*
 * Measures the polite Japanese request that a text begins with, trying the question patterns first
 * and the demand patterns only when no question matches, and offers a one-character test for
 * whether a request could start there.
 */
#include "outside/translation_server/je_requests.h"

#include "outside/translation_server/wording_pattern.h"

#include <algorithm>
#include <span>

namespace translation::je {

namespace {

// "(a|b|)" stands for one of these.
constexpr std::u16string_view questions[] = {
    u"(いただけ|頂け|もらえ|くださ|下さ)(れば|ると|ますと|ましたら|たら|るなら|いますと|いましたら|"
    u"いますれば)(、|)(誠に|大変|とても|)"
    u"(幸い|幸甚|ありがたい|有り難い|有難い|嬉しい|うれしい|助かり|ありがたく|有り難く|有難く|嬉しく|"
    u"うれしく|と存じ|と思い)"
    u"(に存じます|と存じます|でございます|でしょう|です|存じます|思います|ます|)",
    u"(いただけ|頂け)(ます|ません|ない)(でしょう|)か",
    u"(ください|下さい)(ます|ません)(でしょう|)か",
    u"(いただく|頂く|もらう)(こと|の)(は|が|も|)(可能|でき|出来)(でしょう|です|ますでしょう|ます|"
    u"ませんでしょう|ません|ない"
    u"でしょう|ないです)か",
};
// The second pattern needs お願い or 御願い plus a closing verb; the third can leave both out, so a bare
// くださいませ matches.
constexpr std::u16string_view demands[] = {
    u"(いただき|頂き)(たい|たく)(、|)(何卒|どうか|)(、|)(よろしく|宜しく|)"
    u"(存じます|思います|と存じます|と思います|と思っております|と考えております|と存じております|お願い("
    u"申し上げます|いたします|"
    u"致します|します)|のですが|です|)",
    u"(いただ|頂|賜)(きますよう|けますよう|けるよう|くよう|りますよう|りたく)(に|)(、|)(何卒|どうか|重ねて|"
    u"切に|)(、|)(よろしく|"
    u"宜しく|)(お願い|御願い)"
    u"(申し上げます|いたします|致します|します|申しあげます)",
    u"(くださ|下さ)(いますよう|いませよう|るよう|いませ)(に|)(、|)(何卒|どうか|重ねて|切に|)(、|)(よろしく|"
    u"宜しく|)(お願い|御願い|)"
    u"(申し上げます|いたします|致します|します|申しあげます|)",
};

std::size_t longestOf(std::span<const std::u16string_view> patterns, const Text& text)
{
    std::size_t longest = 0;
    // A mismatch is npos, not 0, so it must stay out of the maximum.
    for (const std::u16string_view pattern : patterns)
        if (const std::size_t length = lengthCovered(pattern, text); length != Text::npos)
            longest = std::max(longest, length);
    return longest;
}

} // namespace

bool mayBeginRequest(char16_t first)
{
    // These are the first characters of all the patterns above; a pattern with a new opening needs
    // its character here too.
    return std::u16string_view(u"い頂もく下賜").find(first) != std::u16string_view::npos;
}

Request requestAt(const Text& text)
{
    if (const std::size_t length = longestOf(questions, text))
        return {length, true};
    // With no demand either, the length stays 0, meaning no request.
    return {longestOf(demands, text), false};
}

} // namespace translation::je
