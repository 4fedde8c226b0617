/*
 * Asks for the path of a list and for the least count of a word in it. The path is typed or comes
 * from browse(), and accept() closes the dialog only with an absolute path, asking first when
 * another existing file would be overwritten. `agreed` links the two: it keeps the path that came
 * from the file dialog. The getters read the controls, so the dialog must still exist when they
 * are called.
 */
#include "outside/quess/frequency_dialog.h"

#include "platform/window/standard_dialogs.h"

#include <QDialogButtonBox>
#include <QFormLayout>
#include <QHBoxLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QSpinBox>

using platform::BoxButton;
using platform::numbered;
using platform::Path;

FrequencyDialog::FrequencyDialog(QWidget* owner, const Path& proposal)
    : Dialog(owner, Number, u"頻度リスト出力"_qs),
      fileBox(numbered(FileBox, new QLineEdit(QString::fromStdString(proposal.string())))),
      leastBox(numbered(LeastBox, new QSpinBox))
{
    leastBox->setRange(1, 9999);
    leastBox->setSuffix(u" 回以上"_qs);
    auto* browseButton = numbered(BrowseButton, new QPushButton(u"参照(&B)..."_qs));
    // Keeps Enter in the path box from opening the file dialog.
    browseButton->setAutoDefault(false);
    connect(browseButton, &QPushButton::clicked, this, &FrequencyDialog::browse);
    auto* line = new QHBoxLayout;
    line->addWidget(fileBox);
    line->addWidget(browseButton);
    auto* rows = new QFormLayout(this);
    rows->addRow(u"出力ファイル(&F):"_qs, line);
    // QFormLayout ties a label to a widget but not to a layout, so Alt+F needs the buddy set by
    // hand.
    qobject_cast<QLabel*>(rows->labelForField(line))->setBuddy(fileBox);
    rows->addRow(u"出力する語(&M):"_qs, leastBox);
    rows->addRow(addButtons({{ok, u"出力(&S)"_qs}, {cancel, u"キャンセル"_qs}}));
    resize(560, sizeHint().height());
}

Path FrequencyDialog::file() const
{
    return fileBox->text().trimmed().toStdU16String();
}

int FrequencyDialog::least() const
{
    return leastBox->value();
}

void FrequencyDialog::browse()
{
    const auto chosen =
        platform::askFile(this, {.kind = platform::FileRequest::Kind::Save,
                                 .title = windowTitle(),
                                 .filters = u"テキストファイル (*.txt)|*.txt|すべてのファイル|*||"_qs,
                                 .defaultExtension = u"txt"_qs,
                                 .start = file()});
    // After a cancel, both the text and `agreed` stay as they were.
    if (!chosen)
        return;
    // Editing the text afterwards makes file() differ from this, and the question about
    // overwriting comes back.
    agreed = *chosen;
    fileBox->setText(QString::fromStdString(agreed.string()));
}

void FrequencyDialog::accept()
{
    std::error_code ignored;
    // An empty or relative path leads to the file dialog. This window stays open, and the user has
    // to confirm again.
    if (!file().is_absolute())
        return browse();
    // With the error code, exists() does not throw; when the test fails it gives false and no
    // question is asked.
    if (file() != agreed && std::filesystem::exists(file(), ignored) &&
        platform::showBox(this, {.text = u"%1 はすでに存在します。\n上書きしますか？"_qs.arg(fileBox->text()),
                                 .icon = platform::BoxIcon::Question,
                                 .buttons = {BoxButton::Yes, BoxButton::No},
                                 .title = windowTitle()}) != BoxButton::Yes)
        return;
    Dialog::accept();
}
