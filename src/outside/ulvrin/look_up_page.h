// Looks words up in one direction: a box for the word, which remembers earlier ones, and what the
// dictionaries have of it. A click on a translation asks for that word in the other direction.
#pragma once

#include "outside/ulvrin/background_search.h"

#include <QWidget>

class QComboBox;
class QTextBrowser;
class QToolButton;

class LookUpPage : public QWidget
{
    Q_OBJECT
public:
    enum : int { WordBox = 921, LookUpButton, Articles };

    LookUpPage(int direction, const platform::Path& installation);

    // Null: there is no document, and nothing can be looked up.
    void setDictionaries(const CMorvaneDataDictList* dictionaries);
    void lookUp(const QString& text);

signals:
    void otherDirectionWanted(const QString& word);

private:
    void lookUpTyped();
    void remember(const QString& word);
    void show(const std::vector<ulvrin::Article>& articles);
    QString htmlOf(const ulvrin::Article& article) const;

    const int direction;
    CMorvaneDataDictList dictionaries;
    QComboBox* word;
    QToolButton* button;
    QTextBrowser* articles;
    BackgroundSearch search;
};
