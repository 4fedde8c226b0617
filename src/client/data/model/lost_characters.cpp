/*
 * Warns the user with the number of characters replaced by question marks and the first of them;
 * the function itself neither counts nor replaces anything.
 */
#include "client/data/model/lost_characters.h"

#include "outside/kelpra/kelpra.h"
#include "platform/text/cp932.h"
#include "platform/text/surrogates.h"

void ReportLostCharacters(std::size_t count, char32_t first)
{
    std::u16string character;
    platform::appendCharacter(character, first);
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning,
                                u"この文書で使えない文字が" + platform::fromUtf8(std::to_string(count)) +
                                    u"文字あったため、「?」に置き換えました。\n最初の文字：" + character);
}
