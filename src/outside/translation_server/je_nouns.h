// What the parts of a noun phrase's reading know in common.
#pragma once

#include "outside/translation_server/je_grammar.h"

namespace translation::je {

struct Brackets
{
    std::string_view open, close;
    std::u16string_view english, englishClose;
};

const Brackets* bracketsOf(const JapaneseWord&); // null unless the word opens some
bool isBracket(const JapaneseWord&);

bool hasHalfOfDay(std::string_view word);             // 夜, 午前: a.m. or p.m.
std::u16string_view partNamed(std::string_view word); // 右上: "upper right"
bool isQuality(const JapaneseWord&);                  // 緑色: the English word is an adjective too
English withoutUse(English said);                     // "emergency" for the "for emergency use" of 非常用

} // namespace translation::je
