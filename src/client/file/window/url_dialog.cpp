/*
 * Builds an editable list of addresses with a read-only title below it, and gives back the address
 * as text. Each entry carries the page's title as item data, which is shown when the user picks
 * the entry.
 */
#include "client/file/window/url_dialog.h"

#include "platform/window/dialog_items.h"
#include "platform/window/editable_list.h"
#include "platform/window/stored_text.h"

#include <QComboBox>
#include <QDialogButtonBox>
#include <QLineEdit>
#include <QRegularExpression>
#include <QVBoxLayout>

#include <ranges>

namespace {

constexpr int Address = 6565, Title = 6566;

} // namespace

CfileUrlOpenDlg::CfileUrlOpenDlg(const std::vector<WebPage>& visited, QWidget* owner)
    : Dialog(owner, 826, u"URLを開く"_qs)
{
    auto* addresses = platform::numbered(Address, new QComboBox(this));
    addresses->setEditable(true);
    // Without this, Enter would add the typed text to the list as an entry that has no title.
    addresses->setInsertPolicy(QComboBox::NoInsert);
    addresses->setMinimumContentsLength(50);
    addresses->setCompleter(nullptr); // it would put a page's address in the place of its site's
    auto* title = platform::numbered(Title, new QLineEdit(this));
    title->setReadOnly(true);
    for (const WebPage& page : visited | std::views::reverse)
        addresses->addItem(platform::toQString(page.address), platform::toQString(page.name));
    connect(addresses, &QComboBox::activated, title,
            [=](int index) { title->setText(addresses->itemData(index).toString()); });
    // The first item added to an empty combo box becomes current and fills the edit line, so the
    // prefix is put there after the loop.
    platform::showText(*addresses, u"http://"_qs);
    addresses->lineEdit()->setInputMethodHints(Qt::ImhUrlCharactersOnly);

    auto* column = new QVBoxLayout(this);
    column->addWidget(addresses);
    column->addWidget(title);
    column->addWidget(addButtons({{ok, u"開く(&O)"_qs}, {cancel, u"キャンセル"_qs}}));
}

QString CfileUrlOpenDlg::address() const
{
    // A whole address is often pasted behind the "http://" that stands there.
    static const QRegularExpression doubled(u"^http://(?=[a-z][a-z0-9+.-]*://)"_qs,
                                            QRegularExpression::CaseInsensitiveOption);
    return platform::control<QComboBox>(*this, Address)->currentText().trimmed().remove(doubled);
}
