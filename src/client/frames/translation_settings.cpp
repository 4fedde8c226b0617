#include "client/frames/translation_settings.h"

#include "client/frames/child_frame.h"
#include "client/frames/main_frame.h"
#include "client/frames/name_dialog.h"
#include "platform/window/stored_text.h"

namespace {

// Why a new style cannot have this name; empty when it can.
QString styleNameProblem(const CdataStyleInfoList& styles, int direction, const QString& text)
{
    const std::string name = platform::fromQString(text);
    if (text.isEmpty())
        return u"スタイル名を入力してください。"_qs;
    if (!CdataStyleInfoList::IsValidNameLength(name))
        return u"次のスタイル名は長すぎます。(%1 バイトまで)\r\n別の名前を入力してください。\r\n\r\n%2"_qs
            .arg(CdataStyleInfoList::LongestName)
            .arg(text);
    if (!CdataStyleInfoList::IsValidName(name) || platform::toQString(name) != text)
        return u"次のスタイル名には使用できない文字があります。\r\n別の名前を入力してください。\r\n\r\n%1"_qs
            .arg(text);
    if (!styles.StyleFileExists(name, direction))
        return {};
    const bool reserved = styles.Find(name, direction, StyleFlag::System);
    return (reserved ? u"次のスタイル名はシステムで予約されているため使用できません。"_qs
                     : u"次のスタイル名は既に存在しているため使用できません。"_qs) +
           u"\r\n別の名前を入力してください。\r\n\r\n"_qs + text;
}

} // namespace

void TranslationSettings::dictionariesChanged(CdataDocParam& settings)
{
    if (!frame)
        return;
    for (CqvDeskChildFrame* child : frame->childFrames()) {
        if (child->documentSettings() == &settings)
            emit frame->documentSettingsChanged(child);
    }
}

std::optional<std::string> TranslationSettings::askDictionaryName(const std::string& proposal)
{
    const auto check = [](const QString& name) {
        return name.isEmpty() ? u"辞書名を入力してください。"_qs : QString();
    };
    const auto name =
        NameDialog(frame, u"辞書の新規作成"_qs, u"辞書名(&D):"_qs, platform::toQString(proposal), check)
            .ask();
    return name ? std::optional(platform::fromQString(*name)) : std::nullopt;
}

bool TranslationSettings::editSettings(CdataDocParam& settings, std::string& styleName, bool newStyle)
{
    if (!newStyle || !frame)
        return false;
    const auto check = [&](const QString& name) {
        return styleNameProblem(frame->services().settings.styles, settings.direction, name);
    };
    const auto name = NameDialog(frame, u"スタイルの新規登録"_qs, u"スタイル名(&S):"_qs,
                                 platform::toQString(styleName), check)
                          .ask();
    if (!name)
        return false;
    styleName = platform::fromQString(*name);
    return true;
}

void TranslationSettings::showStyle(int direction, const std::string& name)
{
    const CqvDeskChildFrame* active = frame ? frame->GetActiveChildFrame() : nullptr;
    if (active && active->direction() == direction)
        frame->FillStyleCombo(name, direction);
}
