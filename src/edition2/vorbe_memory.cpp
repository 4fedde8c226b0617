#include "edition2/vorbe_memory.h"

#include "client/frames/child_frame.h"
#include "edition2/vorbe_frame.h"
#include "edition2/vorbe_view.h"
#include "platform/system/system.h"

#include <QPointer>
#include <QScopedValueRollback>

#include <optional>
#include <utility>

using model::Side;

namespace {

// The module's functions for the editor's sentence know of no object. The window makes the memory pane before
// it is a VorbeFrame itself.
QPointer<QWidget> mainWindow;

// The user hands over or registers the caret's sentence, which need not be the first.
bool isCaretMeant = false;

// The editor may have another sentence before the turn of a pair comes that was handed over to be registered.
std::optional<MemoryAccess::Pair> handedPair, registeredPair;

VorbeFrame* editor()
{
    return qobject_cast<VorbeFrame*>(mainWindow.data());
}

VorbeView* activeSentence()
{
    return editor() ? editor()->activeSentence() : nullptr;
}

Side sideOf(int number)
{
    return number == 0 ? Side::Source : Side::Target;
}

void HostGetEditorText(std::string* text, int side)
{
    if (registeredPair) {
        *text = sideOf(side) == Side::Source ? registeredPair->source : registeredPair->translation;
        return;
    }
    const VorbeView* view = activeSentence();
    const int sentence = view && isCaretMeant ? view->activePane().GetCaretSentence() : 1;
    *text = view ? view->sideText(model::atSentence(sentence), sideOf(side)) : std::string();
}

// A text that is there already keeps what the engine knows about it.
void HostSetEditorText(const char* text, int side)
{
    VorbeView* view = activeSentence();
    if (view && !isCaretMeant && view->GetCurrentSideText(sideOf(side)) != text)
        view->ReplaceCurrentSideText(text, sideOf(side));
}

void HostGetKeywordText(std::string* text)
{
    *text = editor() ? editor()->GetKeywordText() : std::string();
}

void HostGetCurTextAndSel(std::string* text, int* start, int* end)
{
    VorbeView* view = activeSentence();
    const VorbeView::TextAndSelection found = view ? view->GetCurTextAndSel() : VorbeView::TextAndSelection();
    *text = found.text;
    *start = found.start;
    *end = found.end;
}

} // namespace

bool VorbeMemory::Exports::bind(const platform::Module& module, const char*& missing)
{
    const auto lookUp = [&](auto*& function, const char* name) {
        function = module.function<std::remove_pointer_t<std::remove_reference_t<decltype(function)>>>(name);
        if (!function && !missing)
            missing = name;
    };
    lookUp(setGetEditorText, "TMSetCallBackForGetEditorText");
    lookUp(setSetEditorText, "TMSetCallBackForSetEditorText");
    lookUp(setGetKeywordText, "TMSetCallBackForGetKeywordText");
    lookUp(setGetCurTextAndSel, "TMSetCallBackForGetCurTextAndSel");
    lookUp(addTag, "TMConvTaggedTextAndSel");
    lookUp(removeTags, "TMConvDetaggedTextAndSel");
    return !missing;
}

std::unique_ptr<VorbeMemory> VorbeMemory::Load(CdataAppParam& settings)
{
    Exports own;
    const auto module = LoadExports(settings, [&](const platform::Module& library, const char*& missing) {
        return own.bind(library, missing);
    });
    return module ? std::unique_ptr<VorbeMemory>(new VorbeMemory(settings, *module, own)) : nullptr;
}

bool VorbeMemory::Create(QWidget& host, QWidget& window)
{
    if (!CtrmAccessManage::Create(host, window))
        return false;
    mainWindow = &window;
    own.setGetEditorText(&HostGetEditorText);
    own.setSetEditorText(&HostSetEditorText);
    own.setGetKeywordText(&HostGetKeywordText);
    own.setGetCurTextAndSel(&HostGetCurTextAndSel);
    return true;
}

void VorbeMemory::TMSetSentencePair(const Pair& pair, bool isHuman)
{
    const QScopedValueRollback caret(isCaretMeant, true);
    CtrmAccessManage::TMSetSentencePair(pair, isHuman);
    handedPair = pair;
}

void VorbeMemory::TMAddSentencePair()
{
    const QScopedValueRollback caret(isCaretMeant, true);
    registeredPair = std::exchange(handedPair, std::nullopt);
    // The module reads it at once. While its dialog is open, the editor's sentence is what is searched for.
    QMetaObject::invokeMethod(
        mainWindow, [] { registeredPair.reset(); }, Qt::QueuedConnection);
    CtrmAccessManage::TMAddSentencePair();
    registeredPair.reset();
}

void VorbeMemory::ConvertTagInEditor(Tag wanted)
{
    VorbeView* view = activeSentence();
    if (!view)
        return;
    auto [text, start, end, side] = view->GetCurTextAndSel();
    if (start >= int(text.size()) ||
        !(wanted == Tag::None ? own.removeTags : own.addTag)(&text, &start, &end))
        return;
    if (wanted == Tag::Number) { // "<$1=5>" becomes "<$1#NUM=5>"
        constexpr std::string_view analysis = "#NUM";
        text.insert(text.find('=', text.rfind("<$", std::size_t(end) - 1)), analysis);
        end += int(analysis.size());
    }
    if (view->ReplaceCurrentSideText(text, side))
        view->GetEdit()->MoveCaret({model::atSentence(1), end, side});
}
