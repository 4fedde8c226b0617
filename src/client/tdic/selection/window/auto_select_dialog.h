// The technical dictionaries of a document, proposed by its own text. The user picks the sentences to read,
// has them analysed, and changes the proposal; the document's dictionaries change when he takes it.
#pragma once

#include "client/data/document_settings/doc_param.h"
#include "client/edit/desk_edit.h"
#include "platform/window/form.h"

class QPushButton;
namespace platform {
class ReportList;
}

class CtdicAutoSelectDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CtdicAutoSelectDlg(QWidget* owner, const CqvDeskEdit& pane, CdataDocParam& settings);

    void accept() override; // with "設定"

private:
    struct Row
    {
        CMorvaneDataDict dictionary;
        std::string key;
        bool isChosen = false;
        int rank = 0; // of the proposal, from 1; 0: not proposed
    };
    void addControls();
    void addList(platform::Form& form);
    void fillRows();
    void setProposed(bool on);

    void analyse();
    [[nodiscard]] bool takeRange();
    std::vector<std::string> readSentences() const;
    // The names of the chosen dictionaries; empty when there are none, or the user has been told what failed.
    std::vector<std::string> choose(int& sentenceCount);
    void markProposal(const std::vector<std::string>& keys);
    void refuseRange(const QString& message, int field);
    void fail(const QString& message); // instead of a proposal
    void warn(const QString& message);
    void showState(const QString& text);
    void showOpening();

    const CqvDeskEdit& pane;
    CdataDocParam& settings;
    const int lastSentence;
    int from = 1, to, limit;
    int others = 0; // dictionaries in use that are neither basic nor technical
    std::vector<Row> rows;
    bool hasProposal = false; // to change and take

    platform::Form form;
    platform::ReportList* list = nullptr;
    QPlainTextEdit* state = nullptr;
    QPushButton *analysis = nullptr, *setup = nullptr;
};
