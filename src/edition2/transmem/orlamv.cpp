// The second edition's memory module: the pane shows only results and works on the editor's sentence.
#include "edition2/transmem/editor_tags.h"
#include "edition2/transmem/host_sentence_pair.h"
#include "transmem/module/module.h"

namespace {

// Sets only what differs in this edition; the other options stay as they come in.
void setUp(mavo::TmApplicationOptions& options)
{
    options.settingsFile = "VorbeSettings.ini";
    options.helpFile = "libOrlamv.chm";
    options.entryNotMade = u"翻訳メモリエントリの生成に失敗しました。";
    options.numberTagItem = u"数値パターン指定(&N)";
    options.tellsWhenAdoptedExists = true;
}

std::unique_ptr<SentencePair> makePair(const TmHostCallbacks& editor)
{
    // The pair keeps a reference to the callbacks, not a copy: functions set later take effect,
    // and the callbacks must outlive the pair.
    return std::make_unique<HostSentencePair>(editor);
}

} // namespace

const tmmodule::Edition tmmodule::edition = {&setUp, &makePair};

ORLAM_DEFINE_SETTER(GetEditorText)
ORLAM_DEFINE_SETTER(SetEditorText)
ORLAM_DEFINE_SETTER(GetKeywordText)
ORLAM_DEFINE_SETTER(GetCurTextAndSel)

int TMConvTaggedTextAndSel(std::string* text, int* start, int* end)
{
    // The bool becomes 1 or 0 for the caller; with 0 the text and the selection are as they were.
    return tmmodule::answer(0, [&] { return int(TagWord(*text, *start, *end)); });
}

int TMConvDetaggedTextAndSel(std::string* text, int* start, int* end)
{
    return tmmodule::answer(0, [&] { return int(RemoveTags(*text, *start, *end)); });
}
