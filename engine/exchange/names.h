// How exchange files spell what memories hold as numbers: languages, properties, dates.
#pragma once

#include "engine/store/entry_record.h"

#include <string>
#include <string_view>

namespace mvtm {

// By the primary part of the tag ("en-US" is English), Chinese by its script; 0 for a language memories do
// not know.
int languageFromTag(std::string_view tag);

// Readers take the numbers as well; an unknown name gives `otherwise`.
std::string_view infoName(int info);
int infoFromName(std::string_view name, int otherwise);
std::string_view segmentTypeName(int type);
int segmentTypeFromName(std::string_view name, int otherwise);
std::string_view positionName(int position);
int positionFromName(std::string_view name, int otherwise);
std::string_view partOfSpeechName(int code); // empty for an unknown code
int partOfSpeechFromName(std::string_view name, int otherwise);

std::string
dateText(std::int64_t seconds); // "20080115T093000Z"; empty for a year that four digits cannot hold
std::int64_t dateFromText(std::string_view text); // -1 for what is no such date

} // namespace mvtm
