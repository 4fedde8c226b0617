// What the English check says beside its dialogs.
#pragma once

#include "outside/kelpra/kelpra.h"

#include <string>

inline std::u16string numberText(int number)
{
    const std::string digits = std::to_string(number);
    return {digits.begin(), digits.end()};
}

inline void showCheckError(std::u16string text)
{
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Error, std::move(text));
}
