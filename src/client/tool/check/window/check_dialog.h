// The dialog of the English check: one error, what it is, and what the user can do about it. Several ways to
// mend it stand below each other with an "OR" between them.
#pragma once

#include "client/tool/check/error_walk.h"
#include "platform/window/dialog.h"

class QAbstractButton;
class QHBoxLayout;
class QListWidget;
class QPlainTextEdit;
class QVBoxLayout;

class CheckDialog : public platform::Dialog
{
    Q_OBJECT
public:
    enum : int {
        Number = 757,
        SentenceBox = 4000,
        MessageBox = 4001,
        ExplainButton = 4002,
        ReplaceButton = 4003,
        DeleteButton = 4004,
        LearnButton = 4005,
        SkipSentenceButton = 4006,
        StopButton = 4007,
        RuleButton = 4008,
        PartsOfSpeechButton = 4012,
        CandidateList = 4015,
        SkipButton = cancel,
    };
    // `view` is the checked document's. `commonFolder` holds the help on parts of speech.
    CheckDialog(QWidget* view, const ShownError& error, GrammarEngine& engine,
                const platform::Path& commonFolder);

    const CheckAnswer& answer() const { return result; } // Stop until the user has chosen

protected:
    void reject() override;
    void closeEvent(QCloseEvent*) override;
    bool eventFilter(QObject* object, QEvent* event) override;

private:
    QVBoxLayout* makeMessages();
    QHBoxLayout* makeChoice(std::size_t alternative, QPlainTextEdit* message);
    QVBoxLayout* makeButtons();
    QAbstractButton* addHiddenButton(int id, const QString& text, void (CheckDialog::*operation)());
    void showAlternative(std::size_t index);
    void startEditing();
    void finish(CheckAnswer::Action action);
    void replace();
    void explain();
    void showRule();
    void showPartsOfSpeech();
    void place(const QWidget& view);

    const ShownError& error;
    GrammarEngine& engine;
    const platform::Path& commonFolder;
    CheckAnswer result;
    std::size_t current = 0; // the alternative
    bool isEdited = false;
    QPlainTextEdit* sentence;
    QListWidget* candidates;
};

// Shows the dialogs over the active document.
class CheckWindows : public CheckDialogs
{
public:
    CheckWindows(std::function<QWidget*()> view, platform::Path commonFolder)
        : view(std::move(view)), commonFolder(std::move(commonFolder))
    {}
    [[nodiscard]] CheckAnswer show(const ShownError& error, GrammarEngine& engine) override;

private:
    const std::function<QWidget*()> view;
    const platform::Path commonFolder;
};
