/*
 * Lets the user pick one of several translations from a list whose rows wrap to the list's width.
 * Every change of the current row updates the position in the window title. A double click goes to
 * accept(), which closes the dialog only with a current row, so chosen() then gives a valid index
 * into the translations passed in.
 */
#include "client/cmd/window/interpretation_dialog.h"

#include "outside/kelpra/kelpra.h"

#include <QDialogButtonBox>
#include <QListWidget>
#include <QPainter>
#include <QStyledItemDelegate>
#include <QVBoxLayout>

namespace {

constexpr int Margin = 4, MostHeight = 255;

// Whole sentences, wrapped to the width of the list.
class WrappedText : public QStyledItemDelegate
{
public:
    using QStyledItemDelegate::QStyledItemDelegate;

    QSize sizeHint(const QStyleOptionViewItem& option, const QModelIndex& index) const override
    {
        const int width = option.widget ? static_cast<const QListWidget*>(option.widget)->viewport()->width()
                                        : option.rect.width();
        // The height is practically unlimited, so only the width forces line breaks. paint()
        // insets the text by the same margin; if the two differed, the lines would break elsewhere
        // than measured.
        const QRect space(0, 0, width - 2 * Margin, QWIDGETSIZE_MAX);
        const QRect text =
            QFontMetrics(option.font).boundingRect(space, Qt::TextWordWrap, index.data().toString());
        // A text 40 high gets a row of 40 + 2 * 4 = 48; one of 250 would need 258 and is held at
        // 255.
        return {width, std::min(text.height() + 2 * Margin, MostHeight)};
    }
    void paint(QPainter* painter, const QStyleOptionViewItem& option, const QModelIndex& index) const override
    {
        const bool selected = option.state & QStyle::State_Selected;
        const QPalette& colours = option.palette;
        painter->fillRect(option.rect, selected ? colours.highlight() : colours.base());
        painter->setPen(colours.color(selected ? QPalette::HighlightedText : QPalette::Text));
        painter->setFont(option.font);
        painter->drawText(option.rect.adjusted(Margin, Margin, -Margin, -Margin), Qt::TextWordWrap,
                          index.data().toString());
    }
};

} // namespace

CeditOtherUnderstandDlg::CeditOtherUnderstandDlg(QWidget* owner, const QStringList& translations,
                                                 const QFont& font)
    : Dialog(owner, 735, u"別解釈"_qs), list(platform::numbered(6015, new QListWidget(this)))
{
    list->setFont(font);
    list->setItemDelegate(new WrappedText(list));
    // Row heights depend on the width, so the rows must be laid out again when the list is
    // resized.
    list->setResizeMode(QListView::Adjust);
    list->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
    list->addItems(translations);
    auto* layout = new QVBoxLayout(this);
    layout->addWidget(list);
    layout->addWidget(addButtons({{ok, u"選択(&S)"_qs}, {cancel, u"キャンセル"_qs}}));
    connect(list, &QListWidget::currentRowChanged, this, &CeditOtherUnderstandDlg::showPosition);
    connect(list, &QListWidget::itemDoubleClicked, this, &CeditOtherUnderstandDlg::accept);
    // Follows the connections, so that selecting the first row already fills in the title.
    list->setCurrentRow(0);
    list->setFocus();
    resize(520, 320);
}

void CeditOtherUnderstandDlg::showPosition()
{
    if (list->currentRow() >= 0)
        setWindowTitle(u"別解釈 (%1 / %2)"_qs.arg(list->currentRow() + 1).arg(list->count()));
}

int CeditOtherUnderstandDlg::chosen() const
{
    return list->currentRow();
}

void CeditOtherUnderstandDlg::accept()
{
    if (list->currentRow() >= 0) {
        Dialog::accept();
        return;
    }
    CmsgApi::instance().Beep();
    list->setFocus();
}
