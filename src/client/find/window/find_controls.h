// What the dialogs that find texts in the document have in common: the box for the texts and the options.
#pragma once

#include <QObject>

class CqvDeskEdit;
class FindHistories;
class QCheckBox;
class QLabel;
class SearchBox;

class FindControls : public QObject
{
    Q_OBJECT
public:
    // The dialog that owns them puts them into its layout. The options begin as those of the last search.
    FindControls(QWidget& dialog, CqvDeskEdit& pane, FindHistories& histories, const std::string& text);

    // Remembers the texts and options as the last search of the pane's direction; gives the options.
    unsigned store();

    QLabel* label;
    SearchBox* box;
    QCheckBox *matchCase, *regularExpression;

signals:
    void changed();

private:
    CqvDeskEdit& pane;
    FindHistories& histories;
};
