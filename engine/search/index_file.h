// The file that keeps a LanguageIndex between two uses of a memory.
#pragma once

#include "engine/search/language_index.h"

#include <filesystem>

namespace mvtm {

// Null when there is no whole index of this language in the file. Its token tells which state of the memory
// it is for. Damage can also show later, when a part is used: as a DamagedIndex exception.
std::shared_ptr<const LanguageIndex> readIndexFile(const std::filesystem::path& file,
                                                   const LanguageInfo& language);

// Puts a complete file in the place of the old one, whose readers keep what they have. Throws TMException
// (CannotCreate, CannotWrite), with nothing changed.
void writeIndexFile(const std::filesystem::path& file, const LanguageInfo& language,
                    const LanguageIndex& index);

} // namespace mvtm
