// What becomes of the style and the dictionaries that a work file brings when this computer lacks them.
#include "client/data/document_settings/doc_param.h"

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

void tell(std::u16string text)
{
    CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning, std::move(text));
}

} // namespace

void CdataDocParam::CheckStyleAvailable()
{
    std::string name = app().GetStyleName(direction);
    if (name.empty())
        name = settleUnnamedStyle();
    else if (!app().styles.Find(name, direction, StyleFlag::Any))
        name = settleUnknownStyle(name);
    SetStyleName(name);
    app().SetStyleName(direction, name);
    documents.port.showStyle(direction, name);
}

std::u16string CdataDocParam::unavailableLines() const
{
    std::u16string lines;
    for (const std::u16string& dictionary : unavailableDictionaries)
        lines += dictionary + u"\n";
    return lines;
}

std::string CdataDocParam::settleUnnamedStyle()
{
    std::string name = emptyStyleName();
    if (!unavailableDictionaries.empty()) {
        if (!documents.port.hasSettingsSheet()) {
            tell(u"次の辞書が利用可能ではありません。\n\n" + unavailableLines());
        } else if (ask(u"次の辞書が利用可能ではありません。追加設定を行いますか？\n\n" +
                       unavailableLines())) {
            (void)documents.port.editSettings(*this, name, false); // cancelled: they stay as they are
        } else {
            LoadDictDefaults();
            LoadDictSettings();
        }
    }
    if (const Path file = app().styles.GetStyleFilePath(emptyStyleName(), direction, StyleFlag::None);
        !file.empty())
        Save(file);
    return emptyStyleName();
}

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
            if (!file.empty() && Save(file)) {
                if (!styles.Find(name, direction, StyleFlag::Any))
                    styles.Add(name, direction, StyleFlag::User);
                return name;
            }
        }
    }
    tell(platform::fromCp932(emptyStyleName()) + u" に設定されました。");
    if (const Path file = styles.GetStyleFilePath(emptyStyleName(), direction, StyleFlag::None);
        !file.empty())
        Save(file);
    return emptyStyleName();
}
