// What becomes of the style and the dictionaries that a work file brings when this computer lacks them.
#include "client/data/document_settings/loaded_style.h"

#include "client/data/document_settings/open_document_settings.h"
#include "outside/kelpra/kelpra.h"
#include "platform/text/cp932.h"

namespace {

bool ask(std::u16string question)
{
    CmsgApi& messages = CmsgApi::instance();
    messages.Display(nullptr, MessageKind::Question | MessageKind::Warning, std::move(question));
    return messages.GetResultCode() == MessagePresenter::Answer::Yes;
}

void useStyle(CdataDocParam& settings, const std::string& name)
{
    settings.SetStyleName(name);
    settings.documents.app.SetStyleName(settings.direction, name);
    settings.documents.port.showStyle(settings.direction, name);
}

// The style may have changed since the document was saved.
void followStyle(CdataDocParam& settings, const std::string& name)
{
    settings.SelectStyle(name, false);
    useStyle(settings, name);
}

void tell(std::u16string text)
{
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning, std::move(text));
}

} // namespace

// The name comes from the application's current style for this direction, so that must hold the
// file's style when this is called. An empty name or the empty style's name goes to
// settleUnnamedStyle(), a name that the list lacks to settleUnknownStyle(); a known style is
// selected anew by followStyle().
void CdataDocParam::CheckStyleAvailable()
{
    const std::string name = app().GetStyleName(direction);
    if (name.empty() || name == emptyStyleName())
        useStyle(*this, settleUnnamedStyle());
    else if (!app().styles.Find(name, direction, StyleFlag::Any))
        useStyle(*this, settleUnknownStyle(name));
    else
        followStyle(*this, name);
}

void KeepAvailableStyle(CdataDocParam& settings)
{
    const CdataAppParam& app = settings.documents.app;
    const std::string name = app.GetStyleName(settings.direction);
    if (name != emptyStyleName() && app.styles.Find(name, settings.direction, StyleFlag::Any))
        followStyle(settings, name);
    else
        useStyle(settings, emptyStyleName());
}

// Each name ends with its own line end, so the result can be put straight behind a question; an
// empty list gives an empty text.
std::u16string CdataDocParam::unavailableLines() const
{
    std::u16string lines;
    for (const std::u16string& dictionary : unavailableDictionaries)
        lines += dictionary + u"\n";
    return lines;
}

// Whatever the user answers, the result is the empty style's name; the answer decides what happens
// to the missing dictionaries. With none missing, no message appears.
std::string CdataDocParam::settleUnnamedStyle()
{
    std::string name = emptyStyleName();
    if (unavailableDictionaries.empty())
        return name;
    if (!documents.port.hasSettingsSheet()) {
        tell(u"次の辞書が利用可能ではありません。\n\n" + unavailableLines());
    } else if (ask(u"次の辞書が利用可能ではありません。追加設定を行いますか？\n\n" + unavailableLines())) {
        (void)documents.port.editSettings(*this, name, false); // cancelled: they stay as they are
    } else {
        // After a No the dictionaries are loaded again, defaults first and settings second, in the
        // same order as in ReloadAllDictionaries().
        LoadDictDefaults();
        LoadDictSettings();
    }
    return emptyStyleName();
}

// What the file says counts for its document alone: the user's own settings are not to change because he has
// opened somebody else's work.
std::string CdataDocParam::settleUnknownStyle(const std::string& missing)
{
    CdataStyleInfoList& styles = app().styles;
    if (ask(u"指定されたファイルに含むスタイル(" + platform::fromCp932(missing) +
            u")が現在利用可能ではありません。\r\n新規スタイルとして登録しますか？\r\n")) {
        if (!unavailableDictionaries.empty())
            tell(u"また次の辞書についても利用可能ではありません。必要であれば追加して下さい。\n\n" +
                 unavailableLines());
        std::string name = missing;
        if (documents.port.editSettings(*this, name, true)) {
            const Path file = styles.GetStyleFilePath(name, direction);
            // The style enters the list after its file has been saved, so an empty path or a
            // failed Save() leaves no new entry. Find() keeps a listed name from being added
            // twice.
            if (!file.empty() && Save(file)) {
                if (!styles.Find(name, direction, StyleFlag::Any))
                    styles.Add(name, direction, StyleFlag::User);
                return name;
            }
        }
    }
    // Reached after a No, a dialog that returned false, an empty path or a failed Save().
    tell(platform::fromCp932(emptyStyleName()) + u" に設定されました。");
    return emptyStyleName();
}
