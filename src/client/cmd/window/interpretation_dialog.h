// Lists the translations that the engine has found for a sentence, to take one of them.
#pragma once

#include "platform/window/dialog.h"

#include <QFont>
#include <QStringList>

class QListWidget;

class CeditOtherUnderstandDlg : public platform::Dialog
{
    Q_OBJECT
public:
    CeditOtherUnderstandDlg(QWidget* owner, const QStringList& translations, const QFont& font);

    int chosen() const; // after OK
    void accept() override;

private:
    void showPosition();

    QListWidget* list;
};
