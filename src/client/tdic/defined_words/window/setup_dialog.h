// All defined words of a document. The dialog works on copies, which become the document's with OK.
#pragma once

#include "client/tdic/defined_words/window/defword_document.h"
#include "client/tdic/defined_words/window/edit_dialog.h"
#include "platform/window/command_id.h"

class QCheckBox;
class QHBoxLayout;
class QLabel;
class QMenu;
class QPushButton;
class QVBoxLayout;
namespace platform {
class ReportList;
}

class CdefwordSetupDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CdefwordSetupDlg(QWidget* owner, const DefwordDocument& document);
    ~CdefwordSetupDlg() override;

    // Instead of the document's own; they will be in use.
    void setWords(const CdataDefinedWordList& other);
    void accept() override;
    void reject() override;

private:
    using Action = void (CdefwordSetupDlg::*)();
    void addList(QHBoxLayout& layout);
    void addButtonColumn(QHBoxLayout& layout);
    QPushButton* addButton(QVBoxLayout& column, int id, const QString& text, Action action);
    void showMenu(const QPoint& place);
    void fill();
    void updateControls();
    void select(const std::vector<std::size_t>& rows); // the first one is scrolled to

    void extract();
    void findInDocument();
    void readTranslations();
    void registerWord();
    void changeWord();
    void edit(CdefwordEditDlg::Mode mode, const CdataDefinedWordRecord& word,
              std::optional<std::size_t> place);
    void deleteWords();
    void copyWords();
    void pasteOrStop();
    void stopPaste();
    void mergePasted(const std::vector<CdataDefinedWordRecord>& pasted);

    const DefwordDocument document;
    CdataDefinedWordList words;

    QCheckBox* use;
    QLabel* count;
    platform::ReportList* list;

    // Reads the clipboard's lines in a thread of its own.
    struct Paste;
    std::shared_ptr<Paste> paste; // null: none is going on
};
