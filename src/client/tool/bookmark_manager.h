// The bookmarks of the active document in its current category: which there are, and when there are too many.
// The bookmarks themselves lie in the document. Panes that list them listen to the signals.
#pragma once

#include <QObject>

#include <functional>
#include <vector>

class CdataNBase;

class CbookmarkMgr : public QObject
{
    Q_OBJECT
public:
    // `document` gives the active document, or none.
    explicit CbookmarkMgr(std::function<const CdataNBase*()> document, QObject* parent = nullptr);

    // The marked sentences in their order. Read afresh each time, so that nobody has to tell of edits.
    std::vector<int> bookmarks() const;
    int GetBookmarkCount() const;
    // Whether there would be too many if these sentences had bookmarks too.
    bool IsOverLimit(int first, int last) const;

    // What has changed: bookmarks or the document, the text of one marked sentence, the categories.
    void RefreshList();
    void RefreshItem(int sentence);
    void UpdateCategoryCombo();
    // Whether the active window has bookmarks at all.
    void EnablePane(bool enable);

signals:
    void listChanged();
    void itemChanged(int sentence);
    void categoriesChanged();
    void enabledChanged(bool enabled);

private:
    std::function<const CdataNBase*()> document;
};
