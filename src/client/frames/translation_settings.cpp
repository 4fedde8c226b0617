/*
 * Passes requests from the documents' settings on to the main window, its dialogs and the English
 * checker. Frame and checker may both be missing: a notice is then dropped and editSettings()
 * answers false.
 */
#include "client/frames/translation_settings.h"

#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/frames/name_dialog.h"
#include "client/frames/option_dialogs.h"
#include "client/tool/check/english_checker.h"
#include "platform/window/stored_text.h"

void TranslationSettings::dictionariesChanged(CdataDocParam& settings)
{
    const WindowRegistry& windows = settings.documents.app.windows;
    // The window found may be absent or of another kind; the cast gives null for both, and no
    // signal goes out.
    if (auto* child = dynamic_cast<CqvDeskChildFrame*>(windows.FindDocParamWindow(&settings)); frame && child)
        emit frame->documentSettingsChanged(child);
}

std::optional<std::string> TranslationSettings::askDictionaryName(const std::string& proposal)
{
    const auto check = [](const QString& name) {
        return name.isEmpty() ? u"辞書名を入力してください。"_qs : QString();
    };
    const auto name =
        NameDialog(frame, u"辞書の新規作成"_qs, u"辞書名(&D):"_qs, platform::toQString(proposal), check)
            .ask();
    // No name from the dialog becomes nullopt, which differs from an empty name; the check has a
    // message for that one.
    return name ? std::optional(platform::fromQString(*name)) : std::nullopt;
}

bool TranslationSettings::editSettings(CdataDocParam& settings, std::string& styleName, bool newStyle)
{
    const bool lacksDictionaries = !newStyle; // nothing else leads here
    // For an existing style the last two arguments are both true, for a new one both false.
    return frame && frame->options().editTranslation(settings, styleName, !newStyle, lacksDictionaries);
}

void TranslationSettings::showStyle(int direction, const std::string& name)
{
    const CqvDeskChildFrame* active = frame ? frame->GetActiveChildFrame() : nullptr;
    // The box shows the styles of the active document's direction, so a style of the other
    // direction must not replace them.
    if (active && active->direction() == direction)
        frame->FillStyleCombo(name, direction);
}

void TranslationSettings::SetGrammarLevel(int option)
{
    if (checker)
        checker->DuckSetCheckLevel(option);
}
