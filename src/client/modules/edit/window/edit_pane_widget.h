// The widget of an edit pane: paints the rows, and turns keys, input methods and the mouse into calls of the
// pane's logic. A view makes two of them, the upper one first:
//
//     EditPaneWidget upper(view, owner), lower(view, owner);
//     if (upper.pane().Create(direction, importOptions) < 0 || lower.pane().Create(upper.pane()) < 0) …
#pragma once

#include "client/modules/edit/desk_edit.h"
#include "client/modules/edit/pane_input.h"
#include "client/modules/edit/pane_window.h"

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
    // The wish of the caret's side, for the status bar: this system has no way to switch an input method.
    bool wantsJapaneseInput() const { return japaneseInput; }
    bool isComposing() const;

signals:
    void inputLanguageChanged(bool japanese);

private:
    std::unique_ptr<PaneFonts> fonts;
    CqvDeskEdit edit;
    PaneInput input;
    bool japaneseInput = false;
};
