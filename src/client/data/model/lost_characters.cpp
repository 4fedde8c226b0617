#include "client/data/model/lost_characters.h"

#include "outside/kelpra/kelpra.h"
#include "platform/text/surrogates.h"

void ReportLostCharacters(const platform::NarrowText& text)
{
    std::u16string first;
    platform::appendCharacter(first, text.firstLost);
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning,
                                u"この文書で使えない文字が" + platform::fromUtf8(std::to_string(text.lost)) +
                                    u"文字あったため、「?」に置き換えました。\n最初の文字：" + first);
}
