// Says plainly what talk, letters and menus say in set forms: どこに行く予定ですか asks what
// どこに行くつもりですか does.
#pragma once

#include "outside/translation_server/japanese_to_english.h"

namespace translation::je {

void plainSetForms(std::vector<Morpheme>&);

} // namespace translation::je
