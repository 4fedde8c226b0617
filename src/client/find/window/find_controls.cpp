/*
 * Builds the search box and two option boxes, preset from the history of the pane's direction, and
 * reports a change in any of them through one signal. When a dialog is about to search, store()
 * hands the terms to the pane and the histories and returns the matching options.
 */
#include "client/find/window/find_controls.h"

#include "client/edit/desk_edit.h"
#include "client/find/find_histories.h"
#include "client/find/window/search_box.h"
#include "platform/window/dialog.h"

#include <QCheckBox>
#include <QLabel>

using platform::numbered;

FindControls::FindControls(QWidget& dialog, CqvDeskEdit& pane, FindHistories& histories,
                           const std::string& text)
    : QObject(&dialog), label(new QLabel(u"検索する文字列(&N)"_qs, &dialog)),
      box(numbered(6623, new SearchBox(text, histories.of(pane.direction()).texts, &dialog))),
      matchCase(numbered(6018, new QCheckBox(u"大文字と小文字を区別する(&C)"_qs, &dialog))),
      regularExpression(numbered(6019, new QCheckBox(u"正規表現を使用する(&X)"_qs, &dialog))), pane(pane),
      histories(histories)
{
    label->setBuddy(box);
    const unsigned mode = unsigned(histories.of(pane.direction()).mode);
    // The mode is what store() saved, so it also has the direction and wrapping bits; only these
    // two are read back.
    matchCase->setChecked(mode & FindOptions::MatchCase);
    regularExpression->setChecked(mode & FindOptions::RegularExpression);
    connect(box, &SearchBox::textChanged, this, &FindControls::changed);
    connect(matchCase, &QCheckBox::toggled, this, &FindControls::changed);
    connect(regularExpression, &QCheckBox::toggled, this, &FindControls::changed);
}

unsigned FindControls::store()
{
    unsigned options = FindOptions::Forward | FindOptions::WrapAround;
    if (matchCase->isChecked())
        options |= FindOptions::MatchCase;
    if (regularExpression->isChecked())
        options |= FindOptions::RegularExpression;
    // The dialogs pass Find() just the options, so the terms have to be in the pane before the
    // search starts.
    pane.findHistory = box->takeTerms();
    histories.set(pane.direction(), {.texts = pane.findHistory, .mode = int(options)});
    return options;
}
