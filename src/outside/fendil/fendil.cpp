/*
 * Checks that the English folder exists and names parts of speech in code page 932; nothing is
 * kept between calls, so ending has nothing to release.
 */
#include "outside/fendil/fendil.h"

#include "common/analysis_record.h"
#include "platform/text/cp932.h"

#include <filesystem>

int td_init_ej(const platform::Path& ejFolder)
{
    std::error_code error;
    return std::filesystem::is_directory(platform::resolveCase(ejFolder), error) ? 0 : -1;
}

void td_end_ej() {}

std::string td_get_posname_ej(int code)
{
    return platform::toCp932(platform::fromUtf8(wordClassName(WordClass(code)))).text;
}
