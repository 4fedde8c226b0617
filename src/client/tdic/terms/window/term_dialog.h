// Lists the terms of a document and whether its translation keeps to them. The user chooses which to list,
// stops when he has seen enough, writes the list to a file or has the sentences bookmarked.
#pragma once

#include "client/tdic/terms/term_extractor.h"
#include "platform/window/form.h"

#include <QTimer>

#include <array>
#include <optional>

class QProgressBar;
class QPushButton;
namespace platform {
class ReportList;
}

class CtoolYougoExtractDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CtoolYougoExtractDlg(QWidget* owner, const EditContext& context, const QString& title);

    void accept() override; // starts, or stops
    void reject() override; // stops, or closes

private:
    static constexpr std::size_t ColumnCount = 7;
    using Row = std::array<std::string, ColumnCount>;

    void addControls(const QString& title);
    void addList();
    Row row(const CyougoExtractRecord& term) const;

    void start();
    void work();
    void finish();
    void showResult();
    void showState();
    void showProgress();

    void writeText();
    void bookmark();

    const EditContext context;
    CdataAppParam& settings;
    const CMorvaneDataDictList dictionaries;
    const QString title;
    TermChoice choice;
    CyougoExtractRecordList terms;
    std::optional<TermExtractor> extractor; // while it runs
    QTimer turn;                            // gives the windows theirs

    platform::Form form;
    platform::ReportList* list = nullptr;
    QComboBox* choices = nullptr;
    QProgressBar* bar = nullptr;
    QLabel *caption = nullptr, *position = nullptr;
    QPushButton *extraction = nullptr, *output = nullptr, *bookmarks = nullptr, *closing = nullptr;
};
