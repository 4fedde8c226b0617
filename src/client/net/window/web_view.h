// The window of a web page. The user goes from page to page, searches and finds, and hands what he has
// selected to translation and dictionaries. Whatever a page does, this view waits for no answer of it: one
// that hangs keeps only its own window from working.
#pragma once

#include "client/frames/frame_view.h"
#include "client/net/web_pages.h"

#include <QPointer>
#include <QUrl>

#include <functional>
#include <optional>

class CdataAppParam;
class CfindTextDlg;
class FindHistories;
class OutsidePage;
class QPrinter;
class QWebEngineLoadingInfo;
class QWebEngineView;

class CqvDeskViewHtml : public FrameView
{
    Q_OBJECT
public:
    CqvDeskViewHtml(CqvDeskChildFrame& frame, FindHistories& histories, WebPages& pages);
    ~CqvDeskViewHtml() override;

    // For the user: web addresses, with or without "http://", and files of this computer.
    void Navigate(const QString& address);

    void clearSelection() override;
    void frameDeactivated() override;

protected:
    std::span<const Entry> commands() const override;
    void focusInEvent(QFocusEvent*) override;

private:
    void startEngine();
    void giveKeys();
    CdataAppParam& settings() const;

    // What the page tells
    void followLoading(const QWebEngineLoadingInfo& info);
    void pageCompleted(const QUrl& address, const QString& failure);
    void addToHistory(const QUrl& address);
    void checkText();
    static QString textScript(); // an expression
    void say(const QString& text);

    // The selection; none after clearSelection(), although the page may not have heard of that yet.
    bool hasSelection() const;
    std::string selectedText() const;
    // A word or phrase; too long ones are refused with a message.
    std::optional<std::string> selectedWord() const;

    void showContextMenu(QPoint place);
    void find(bool forward);
    void whenPageAnswers(std::function<void()> print);
    // `use` gets the page as the printer's paper wants it; nothing when it could not be had.
    void writePdf(const QPrinter& printer, std::function<void(const QByteArray&)> use);

    // Commands
    void onPageAction(CommandId);
    void updatePageAction(CommandId, CommandState&);
    void onSelectAll();
    void updateSelectAll(CommandState&);
    void updateIdle(CommandState&);
    void updateAlways(CommandState&);
    void updateNever(CommandState&);
    void onHome();
    void onTextSize(CommandId);
    void updateTextSize(CommandId, CommandState&);
    void onVisitedPage(CommandId);
    void updateVisitedPage(CommandId, CommandState&);
    void onOpenAddress();
    void onOpenLink();
    void onCopyLink();
    void updateLink(CommandState&);
    void onProperties();
    void onPrint();
    void onPrintPreview();
    void updatePrint(CommandState&);
    void onFind();
    void onFindNext(CommandId);
    void updateFindNext(CommandState&);
    void onWebSearch();
    void updateWebSearch(CommandState&);
    void onTranslate();
    void updateTranslate(CommandState&);
    void onLookUp();
    void onRegister();
    void updateWord(CommandState&);

    FindHistories& histories;
    WebPages& pages;
    QWebEngineView* view = nullptr;
    OutsidePage* page = nullptr;
    QPointer<CfindTextDlg> findDialog;
    static inline std::optional<QPoint> findDialogPlace; // where the user left it, on whatever page
    QUrl link;                                           // under the mouse, last of all
    QString said;                                        // by the page while it loads
    int textSize;                                        // 0 smallest to 4 largest
    bool isComplete = false, hasText = false, isCheckingText = false;
    bool isSelectionDropped = false;
    bool printing = false;
};
