// Web searches: the engines, the window that shows pages, and the styles in which pages are translated.
#include "client/opt/window/option_pages.h"
#include "client/opt/window/web_engine_dialog.h"
#include "common/editor_tables.h"
#include "platform/window/dialog_items.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

#include <QHBoxLayout>
#include <QListWidget>
#include <QPushButton>
#include <QVBoxLayout>

#include <algorithm>

using platform::Form;

namespace {

// Edits the web settings in values. Engines, their order and the chosen styles change there at
// once, while the character size is taken over when the form is read.
class CoptWebPage : public RecordPage<CoptWebData>
{
public:
    explicit CoptWebPage(CoptDataMgr& options) : RecordPage(832, u"Web検索"_qs, options, &OptionRecords::web)
    {}

private:
    void build(Form& form) override
    {
        buildEngines(form.group(u"検索エンジン一覧(&L):"_qs));
        Form& lower = form.line(); // one below the other they would be too high for small screens
        Form& window = lower.group(u"Webページ"_qs);
        window.check(6679, u"1つのウィンドウのみ表示する(&F)"_qs, values.fixedWindow);
        window.check(6609, u"Web表示ページの履歴を記録する(&P)"_qs, values.keepPages);
        window.check(6610, u"検索キーワードの履歴を記録する(&W)"_qs, values.keepKeywords);
        auto* sizes = window.add(6606, u"新しく開くときのデフォルト文字サイズ(&Z):"_qs, new QComboBox);
        sizes->addItems({u"最大"_qs, u"大"_qs, u"中"_qs, u"小"_qs, u"最小"_qs}); // 4 to 0
        // The list runs from largest to smallest, against the numbers: size 4 gives index 5 - 1 -
        // 4 = 0, size 0 gives index 4. The same sum turns an index back into a size.
        window.tie([=, this] { sizes->setCurrentIndex(sizes->count() - 1 - values.characterSize); },
                   [=, this] {
                       // A stored size outside 0 to 4 selects nothing. It is then left as it is.
                       if (sizes->currentIndex() >= 0)
                           values.characterSize = sizes->count() - 1 - sizes->currentIndex();
                   });
        Form& styles = lower.group(u"翻訳スタイル"_qs);
        addStyles(styles, 6674, u"EJ[英→日](&E):"_qs, DirectionEJ);
        addStyles(styles, 6675, u"JE[日→英](&J):"_qs, DirectionJE);
    }

    // A style that no longer exists shows as the first one, and is kept until the user chooses another.
    void addStyles(Form& form, int id, const QString& label, int direction)
    {
        auto* box = form.add(id, label, new QComboBox);
        // A reference into values, which both functions below keep. The element must stay in its
        // place as long as the page lives.
        std::string& chosen = values.styles.at(std::size_t(direction));
        // activated is not sent when the program selects an item, so showing the first style in
        // place of a missing one does not overwrite the stored name.
        connect(box, &QComboBox::activated, this,
                [=, &chosen] { chosen = platform::fromQString(box->currentText()); });
        form.tie(
            [=, this, &chosen] {
                // The page can be filled again, after a reset or an import, so the former names go
                // first.
                box->clear();
                for (const std::string& name : values.styleNames.at(std::size_t(direction)))
                    box->addItem(platform::toQString(name));
                box->setCurrentIndex(std::max(0, box->findText(platform::toQString(chosen))));
            },
            [] {});
    }

    // Engines

    void buildEngines(Form& form)
    {
        list = platform::numbered(6597, new QListWidget);
        list->setMinimumHeight(90);
        connect(list, &QListWidget::currentRowChanged, this, &CoptWebPage::engineSelected);
        auto* row = new QWidget;
        auto* columns = new QHBoxLayout(row);
        columns->setContentsMargins({});
        columns->addWidget(list, 1);
        auto* buttons = new QVBoxLayout;
        columns->addLayout(buttons);
        up = addButton(*buttons, 6601, u"上へ(&U)"_qs, [this] { moveEngine(-1); });
        down = addButton(*buttons, 6602, u"下へ(&D)"_qs, [this] { moveEngine(1); });
        add = addButton(*buttons, 6603, u"追加(&A)..."_qs, [this] { addEngine(); });
        change = addButton(*buttons, 6604, u"変更(&C)..."_qs, [this] { changeEngine(); });
        remove = addButton(*buttons, 6605, u"削除(&R)"_qs, [this] { removeEngine(); });
        buttons->addStretch();
        form.add(row);
        form.fixedText(6598, u"タイトル(&T):"_qs, {});
        form.fixedText(6599, u"サイト(&S):"_qs, {});
        form.fixedText(6600, u"キーワード指定(&K):"_qs, {});
        form.fixedText(6608, u"キーワードエンコード(&N):"_qs, {});
        // Comes last, because showing the engines uses the buttons and the four text boxes made
        // above.
        form.tie([this] { showEngines(values.engineIndex); }, [] {});
    }
    QPushButton* addButton(QVBoxLayout& column, int id, const QString& text, std::function<void()> action)
    {
        auto* button = platform::numbered(id, new QPushButton(text));
        // Keeps Enter for the dialog's own default button while this one has the focus.
        button->setAutoDefault(false);
        column.addWidget(button);
        connect(button, &QPushButton::clicked, this, std::move(action));
        return button;
    }

    // Rebuilds the list from values.engines and selects a row, held within the list: after the
    // last of three engines is removed, row 2 becomes row 1. To be called after each change to the
    // engines, as the list only has copies of their names.
    void showEngines(int selected)
    {
        {
            // Clearing and refilling move the current row, and each move would run
            // engineSelected() on a half-filled list. It is called once afterwards instead.
            const QSignalBlocker quiet(list);
            list->clear();
            for (const WebEngine& engine : values.engines)
                list->addItem(platform::toQString(engine.name));
            list->setCurrentRow(std::clamp(selected, 0, std::max(0, list->count() - 1)));
        }
        engineSelected();
    }
    // Null without a selected row. The pointer leads into the vector and does not survive an
    // insertion or removal.
    WebEngine* engine()
    {
        return list->currentRow() < 0 ? nullptr : &values.engines[std::size_t(list->currentRow())];
    }

    void engineSelected()
    {
        const int row = list->currentRow(), count = list->count();
        // Without a selection the former index is kept.
        if (row >= 0)
            values.engineIndex = row;
        // With no row selected an empty engine stands in, so that the text boxes are cleared.
        const WebEngine none, &shown = row >= 0 ? *engine() : none;
        // A negative number becomes a huge one by this cast, so the one comparison below catches
        // both ends and the encoding is shown as blank.
        const std::size_t encoding = std::size_t(shown.keywordEncoding);
        const std::string_view encodingName = row >= 0 && encoding < EditorTables::webEncodings.size()
                                                  ? EditorTables::webEncodings[encoding]
                                                  : "";
        showText(6598, shown.name);
        showText(6599, shown.homePage);
        showText(6600, shown.searchAddress);
        showText(6608, encodingName);
        // These conditions are the limits that the actions rely on: moveEngine(), addEngine() and
        // removeEngine() do not check them again. The last engine left cannot be removed.
        up->setEnabled(row > 0);
        down->setEnabled(row >= 0 && row < count - 1);
        add->setEnabled(values.engines.size() < CoptWebData::MaxEngines);
        change->setEnabled(row >= 0);
        remove->setEnabled(row >= 0 && count > 1);
    }
    void showText(int id, std::string_view text)
    {
        auto* box = platform::control<QLineEdit>(*this, id);
        box->setText(platform::toQString(text));
        // Long addresses then show their beginning, not their end.
        box->setCursorPosition(0);
    }

    // Takes -1 for up and 1 for down. From row 2, -1 swaps engines 2 and 1 and selects row 1, so
    // the selection follows the engine and repeated clicks carry it on.
    void moveEngine(int by)
    {
        const int row = list->currentRow();
        std::swap(values.engines[std::size_t(row)], values.engines[std::size_t(row + by)]);
        showEngines(row + by);
    }
    void addEngine()
    {
        CoptWebSearchEngineDlg dialog(this, values.engines);
        if (!dialog.run())
            return;
        // The new engine goes before the selected one and takes over its row, so it is selected
        // afterwards. In an empty list it becomes row 0.
        const int row = std::max(0, list->currentRow());
        values.engines.insert(values.engines.begin() + row, dialog.engine());
        showEngines(row);
        // Says why the button for adding has just been disabled by showEngines().
        if (values.engines.size() == CoptWebData::MaxEngines)
            platform::showBox(
                this, {.text = u"検索エンジン最大数に達しました。必要に応じて削除するようにしてください。"_qs,
                       .icon = platform::BoxIcon::Warning,
                       .title = u"Web検索情報の追加"_qs});
    }
    void changeEngine()
    {
        // The dialog works on a copy, so the engine in the list changes only after a confirmed
        // end.
        CoptWebSearchEngineDlg dialog(this, values.engines, engine());
        if (!dialog.run())
            return;
        *engine() = dialog.engine();
        showEngines(list->currentRow());
    }
    void removeEngine()
    {
        const int row = list->currentRow();
        values.engines.erase(values.engines.begin() + row);
        // The same row now holds the engine that followed; after the last one was removed,
        // showEngines() falls back to the one before.
        showEngines(row);
    }

    QListWidget* list = nullptr;
    QPushButton *up = nullptr, *down = nullptr, *add = nullptr, *change = nullptr, *remove = nullptr;
};

} // namespace

OptionPage* makeWebPage(CoptDataMgr& options)
{
    return new CoptWebPage(options);
}
