// The widget of an edit pane: paints the rows, and turns keys, input methods and the mouse into calls of the
// pane's logic. A view makes two of them, the upper one first:
//
//     auto* upper = new EditPaneWidget(view, owner);
//     auto* lower = new EditPaneWidget(view, owner);
//     if (upper->pane().Create(direction, importOptions) < 0 || lower->pane().Create(upper->pane()) < 0) …
#pragma once

#include "client/edit/desk_edit.h"
#include "client/edit/pane_input.h"
#include "client/edit/pane_window.h"

#include <QAbstractScrollArea>
#include <QTimer>

class PaneFonts;

class EditPaneWidget : public QAbstractScrollArea, private PaneWindow
{
    Q_OBJECT
public:
    EditPaneWidget(QWidget* view, PaneOwner& owner);
    ~EditPaneWidget() override;

    CqvDeskEdit& pane() { return edit; }
    int lineHeight() const;
    const QFont& textFont(bool japanese) const;
    // While it is off, text and scroll bar stay as they look; for many changes in a row.
    void showChanges(bool on);
    // What the caret's side wishes for, to be shown to the user: this system has no way to switch an input
    // method.
    bool wantsJapaneseInput() const { return japaneseInput; }
    bool isComposing() const { return edit.exists() && edit.display().composition(); }
    QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;

signals:
    void inputLanguageChanged(bool japanese);

protected:
    bool event(QEvent*) override;
    void paintEvent(QPaintEvent*) override;
    void resizeEvent(QResizeEvent*) override;
    void showEvent(QShowEvent*) override;
    void changeEvent(QEvent*) override;
    void keyPressEvent(QKeyEvent*) override;
    bool focusNextPrevChild(bool) override { return false; } // Tab goes to the other side
    void inputMethodEvent(QInputMethodEvent*) override;
    void focusInEvent(QFocusEvent*) override;
    void focusOutEvent(QFocusEvent*) override;
    void mousePressEvent(QMouseEvent*) override;
    void mouseMoveEvent(QMouseEvent*) override;
    void mouseReleaseEvent(QMouseEvent*) override;
    void mouseDoubleClickEvent(QMouseEvent*) override;
    void wheelEvent(QWheelEvent*) override;
    void contextMenuEvent(QContextMenuEvent*) override;

private:
    const TextMeasurer& measurer() const override;
    void setFonts(const platform::FontRecord& japanese, const platform::FontRecord& european,
                  bool condenseLines) override;
    SystemColours systemColours() const override;
    void repaintAll() override { viewport()->update(); }
    void repaintRows(int first, int last) override;
    void caretMoved() override;
    void setScrollBar(int position, int last) override;
    void takeFocus() override { setFocus(Qt::OtherFocusReason); }
    Modifiers pressedModifiers() const override;
    void showWaitCursor(bool on) override;
    void preferJapaneseInput(bool japanese) override;
    std::optional<model::ClipboardContent> readClipboard() const override;
    bool writeClipboard(const model::ClipboardContent& content) override;
    void* messageOwner() override { return static_cast<QWidget*>(this); }

    bool isReady() const { return edit.exists() && !edit.isRedrawLocked(); }
    void placeCaret();
    void blink();
    void onScrollBarAction(int action);
    void showCursorAt(QPointF point);

    std::unique_ptr<PaneFonts> fonts;
    CqvDeskEdit edit;
    PaneInput input;
    bool showsChanges = true;
    std::optional<std::pair<int, int>> laterScrollBar; // top sentence and count, while changes are not shown
    QTimer dragTimer, caretTimer, blinkTimer;
    QPointF mouse;
    QRect caret; // as it is drawn now; empty: nowhere
    bool caretIsOn = true;
    bool japaneseInput = false, waits = false;
    int wheelAngle = 0;
};
