/*
 * Measures the box's text in stored bytes and, when it is over the limit, warns and selects it all
 * for retyping.
 */
#include "transmem/dialogs/text_length.h"

#include "client/project/models/message_box.h"
#include "platform/window/dialog_items.h"
#include "platform/window/stored_text.h"

bool ValidateTextLength(QWidget& window, int id, int mostBytes)
{
    if (int(platform::fromQString(platform::DlgGetItemText(&window, id)).size()) <= mostBytes)
        return true;
    const QString text =
        u"指定された文字数の制限を超えました。\r\n半角%1文字(全角%2文字)以内で入力してください。"_qs;
    // A limit of 255 reads as 255 half-width or 127 full-width characters.
    mavo::DisplayMessageBox(text.arg(mostBytes).arg(mostBytes / 2).toStdU16String(), MessageKind::Warning,
                            &window);
    platform::DlgSetFocusItem(&window, id);
    platform::DlgEditSelectAll(&window, id);
    return false;
}
