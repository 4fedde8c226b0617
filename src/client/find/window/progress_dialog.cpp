/*
 * Shows progress from inside the running work, which calls update() repeatedly. Each painting also
 * processes events, and that is how a click on the cancel button gets through. The result is only
 * a flag; the caller has to stop by itself.
 */
#include "client/find/window/progress_dialog.h"

#include <QCoreApplication>
#include <QDialogButtonBox>
#include <QLabel>
#include <QProgressBar>
#include <QVBoxLayout>

CfindCancelDlg::CfindCancelDlg(QWidget* owner)
    : Dialog(owner, 741, u"処理中..."_qs), text(platform::numbered(6342, new QLabel(this))),
      bar(platform::numbered(6343, new QProgressBar(this)))
{
    setWindowModality(Qt::ApplicationModal);
    auto* column = new QVBoxLayout(this);
    column->addWidget(new QLabel(u"現在処理中です。しばらくお待ち下さい。"_qs, this));
    column->addWidget(text);
    column->addWidget(bar);
    column->addWidget(addButtons({{cancel, u"キャンセル"_qs}}));
    // Escape rejects the dialog too. The flag is never reset, so each piece of work needs a new
    // dialog.
    connect(this, &QDialog::rejected, this, [this] { cancelled = true; });
    sinceStart.start();
    sincePaint.start();
}

bool CfindCancelDlg::update(const QString& newText, int position, int range)
{
    constexpr int patience = 500, frame = 50; // milliseconds
    // Nothing appears in the first 500 ms, and later calls less than 50 ms after the last painting
    // return at once, which keeps frequent calls cheap.
    if (cancelled || sinceStart.elapsed() < patience || sincePaint.elapsed() < frame)
        return cancelled;
    sincePaint.restart();
    text->setText(newText);
    bar->setRange(0, range);
    bar->setValue(position);
    show();
    QCoreApplication::processEvents();
    return cancelled;
}
