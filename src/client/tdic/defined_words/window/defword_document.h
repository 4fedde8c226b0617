// The document whose defined words a dialog works on.
#pragma once

#include "client/data/document_settings/open_document_settings.h"
#include "client/data/settings/app_param.h"
#include "client/edit/desk_edit.h"
#include "client/tdic/defined_words/manager.h"
#include "client/tdic/defined_words/word_tables.h"
#include "platform/window/standard_dialogs.h"

#include <QString>

// Holds references to the manager and the pane, so both must outlive it; only the title is its
// own. Direction, application settings and features are read through the manager's settings at
// each call, so nothing here can go stale.
struct DefwordDocument
{
    CdefwordMgr& words;
    CqvDeskEdit& pane;
    QString title;

    int direction() const { return words.settings.direction; }
    const CdataAppParam& app() const { return words.settings.documents.app; }
    const SemanticFeatures& features() const { return semanticFeatures(app(), direction()); }

    // The words have changed: they are to be saved, and the next translation uses them.
    void changed() const
    {
        // Possible in a const method because constness does not extend to what a reference names.
        // That is why the dialogs can take a const document and still change its words.
        pane.model().SetModified();
        words.RefreshEngine();
    }
};

// With the default button the answer can be ignored; a question passes its own buttons and
// compares the one returned.
inline platform::BoxButton
ShowDefwordMessage(QWidget* owner, const QString& text, platform::BoxIcon icon,
                   std::vector<platform::BoxButton> buttons = {platform::BoxButton::Ok},
                   platform::BoxButton preferred = platform::BoxButton::None)
{
    return platform::showBox(owner, {.text = text,
                                     .icon = icon,
                                     .buttons = std::move(buttons),
                                     .preferred = preferred,
                                     .title = u"定義語"_qs});
}
void ShowDefwordLimitMessage(QWidget* owner);
bool ConfirmDefwordOverwrite(QWidget* owner, const std::string& headword);
