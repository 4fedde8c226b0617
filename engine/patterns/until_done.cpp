/*
 * Gives three searches empty bodies, so calling them adds no hits.
 */
#include "engine/search/search_run.h"
namespace mvtm {
void searchPatterns(SearchRun&) {}
void searchAutoPatterns(SearchRun&) {}
void searchParts(SearchRun&, std::uint32_t) {}
} // namespace mvtm
