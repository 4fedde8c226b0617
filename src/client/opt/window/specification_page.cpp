// The translations of function words and notations that the user can fix, for documents from English.
#include "client/opt/window/option_pages.h"

#include "platform/window/report_list.h"
#include "platform/window/stored_text.h"

#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QValidator>

using platform::Form;
using platform::ReportCell;

namespace {

// The lists one below the other, as rows.
struct Row
{
    // Both pointers lead into the lists that makeRows() reads, so those must outlive the rows.
    const TranSpecList* list;
    const DdataTranSpecEntry* entry;
    // The same position as numbers: which list, and which entry in it. stored() uses the pair to
    // find the user's choice in values.
    std::size_t listPlace, place;

    bool isFirst() const { return place == 0; }
    // The second choice of these stands for words of the user's own.
    bool isEditable() const { return entry->choices.size() > 1 && entry->choices[1] == u"<< ユーザ定義 >>"; }
    QString word() const
    {
        const QString note = QString::fromStdU16String(entry->note);
        return QString::fromStdU16String(entry->headword) + (note.isEmpty() ? note : u"（%1）"_qs.arg(note));
    }
};

// Flattens the lists in their order. With lists of 3 and 2 entries, row 3 is list 1, place 0, and
// so the first of its list.
std::vector<Row> makeRows()
{
    std::vector<Row> rows;
    const std::vector<TranSpecList>& lists = tranSpecLists(DirectionEJ);
    for (std::size_t list = 0; list < lists.size(); ++list) {
        for (std::size_t place = 0; place < lists[list].entries.size(); ++place)
            rows.push_back({&lists[list], &lists[list].entries[place], list, place});
    }
    return rows;
}

// Blanks of both widths at the ends, and control characters, are no part of a translation.
QString cleaned(const QString& typed)
{
    QString text = typed.trimmed();
    text.removeIf([](QChar c) { return c < u' ' || c == u'\x7F'; });
    return text;
}

// Takes no character that would be stored as a question mark.
class StorableText : public QValidator
{
public:
    using QValidator::QValidator;
    // Invalid makes the line edit refuse the keystroke or the pasted text, so text that code page
    // 932 cannot hold never gets into the box.
    State validate(QString& text, int&) const override
    {
        return platform::toCp932(text.toStdU16String()) ? Acceptable : Invalid;
    }
};

// Lists the headwords with their chosen translations, and below them one of two boxes for the
// selected row: a plain one, or one that can be typed into. A choice is written to values as soon
// as it is made, through setValue(); showChoices() goes the other way and fills the box from
// values.
class CoptYakuModePage : public RecordPage<TranSpecValues>
{
public:
    explicit CoptYakuModePage(CoptDataMgr& options)
        : RecordPage(805, u"訳の指定"_qs, options, &OptionRecords::specification)
    {}

private:
    void build(Form& form) override
    {
        auto* title = form.add(6410, {}, new QLabel(u"見出し語の一覧(&F)"_qs));
        list = form.add(6232, {}, new platform::ReportList);
        title->setBuddy(list);
        list->setMinimumHeight(300);
        list->setContextMenuPolicy(Qt::CustomContextMenu);
        list->addColumn(
            {.title = u"品詞"_qs, .cell = [this](int row) { return partOfSpeech(row); }, .share = 22});
        list->addColumn({.title = u"単語"_qs,
                         .cell = [this](int row) { return ReportCell{.text = rowAt(row).word()}; },
                         .share = 33});
        list->addColumn({.title = u"訳語"_qs,
                         .cell = [this](int row) { return ReportCell{.text = value(row)}; },
                         .share = 45});
        connect(list, &platform::ReportList::selected, this, &CoptYakuModePage::showChoices);
        connect(list, &QWidget::customContextMenuRequested, this, &CoptYakuModePage::showMenu);

        Form& line = form.line();
        choicesTitle = line.add(6249, {}, new QLabel(u"訳語(&Y):"_qs));
        choices = line.add(6250, {}, new QComboBox);
        words = line.add(6251, {}, new QComboBox);
        words->setEditable(true);
        words->setCompleter(nullptr); // it would show words that the user did not write
        words->setValidator(new StorableText(words));
        words->setInsertPolicy(QComboBox::NoInsert);
        // activated comes from the user's choice only, not from filling the box. showChoices() can
        // therefore clear and refill without writing into values.
        for (QComboBox* box : {choices, words}) {
            box->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
            connect(box, &QComboBox::activated, this, [=, this] { setValue(box->currentText()); });
        }
        // textEdited likewise leaves out text set by the program. Each keystroke is stored in
        // cleaned form while the box keeps what was typed: "abc " stores "abc", and the blank
        // stays visible in case another word follows.
        connect(words->lineEdit(), &QLineEdit::textEdited, this, [this](const QString& text) {
            const QString word = cleaned(text);
            // Blanks alone would look like an entry although nothing is stored, so the box is
            // emptied.
            if (word.isEmpty())
                words->clearEditText();
            setValue(word);
        });
        note = line.add(6252, {}, new QLabel(u"（入力可）"_qs));
        // Fills the controls from values. The second function is empty because the edits are in
        // values already.
        form.tie(
            [this] {
                list->setRows(int(rows.size()));
                if (list->currentRow() < 0)
                    list->setCurrentRow(0);
                // Called outright, since a row that was selected before stays selected and the
                // values under it may have changed.
                showChoices();
            },
            [] {});
    }

    const Row& rowAt(int row) const { return rows[std::size_t(row)]; }
    // Both steps are checked: at() throws if values has fewer lists or entries than the rows.
    std::string& stored(int row) { return values.at(rowAt(row).listPlace).at(rowAt(row).place); }
    QString value(int row) { return platform::toQString(stored(row)); }
    ReportCell partOfSpeech(int row) const
    {
        // The part of speech stands only beside the first entry of its list, as a heading for
        // those below.
        return {.text = rowAt(row).isFirst() ? QString::fromStdU16String(rowAt(row).list->title) : QString()};
    }
    // Writes to the selected row, whichever control the text came from. Callers that mean another
    // row have to select it first.
    void setValue(const QString& text)
    {
        if (list->currentRow() < 0)
            return;
        stored(list->currentRow()) = platform::fromQString(text);
        // The number of rows is fixed; this call is for the translation column, which reads its
        // text from values.
        list->setRows(int(rows.size()));
    }

    // In the box that fits the selected row.
    void showChoices()
    {
        const int row = list->currentRow();
        const bool isEditable = row >= 0 && rowAt(row).isEditable();
        QComboBox& box = isEditable ? *words : *choices;
        choices->setVisible(!isEditable);
        words->setVisible(isEditable);
        choicesTitle->setBuddy(&box);
        note->setEnabled(isEditable);
        box.setEnabled(row >= 0);
        // Emptied before the check below, so that without a selected row a disabled, empty box
        // remains.
        box.clear();
        if (row < 0)
            return;
        for (const std::u16string& choice : rowAt(row).entry->choices)
            box.addItem(QString::fromStdU16String(choice));
        // findText() gives -1 for a word that is not among the choices, and then nothing is
        // selected.
        box.setCurrentIndex(box.findText(value(row)));
        // Has to follow setCurrentIndex(), which changes the edit text itself. This is how a word
        // of the user's own gets shown.
        if (isEditable)
            box.setEditText(value(row));
    }

    void showMenu(QPoint position)
    {
        const int row = list->indexAt(position).row();
        if (row < 0)
            return;
        // A right click can hit a row other than the selected one, and setValue() and
        // showChoices() both work on the selected one.
        list->setCurrentRow(row);
        QMenu menu;
        for (const std::u16string& choice : rowAt(row).entry->choices) {
            const QString text = QString::fromStdU16String(choice);
            // A single ampersand would become a shortcut mark in the menu, so it is doubled there.
            // The value stored is the text without doubling.
            QAction* item = menu.addAction(QString(text).replace(u'&', u"&&"_qs), this, [=, this] {
                setValue(text);
                showChoices();
            });
            item->setCheckable(true);
            item->setChecked(text == value(row));
        }
        // For words of the user's own the menu cannot offer the text, so this item leads to the
        // box, with its contents selected for typing over.
        if (rowAt(row).isEditable()) {
            menu.addSeparator();
            menu.addAction(u"入力"_qs, this, [this] {
                words->setFocus();
                words->lineEdit()->selectAll();
            });
        }
        // The position is relative to the viewport, as item views report it. exec() returns only
        // when the menu is closed, so the local menu outlives its actions.
        menu.exec(list->viewport()->mapToGlobal(position));
    }

    const std::vector<Row> rows = makeRows();
    platform::ReportList* list = nullptr;
    QComboBox *choices = nullptr, *words = nullptr;
    QLabel *choicesTitle = nullptr, *note = nullptr;
};

} // namespace

OptionPage* makeSpecificationPage(CoptDataMgr& options)
{
    return new CoptYakuModePage(options);
}
