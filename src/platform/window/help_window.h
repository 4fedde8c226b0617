// Shows a help file: contents, keywords and search on the left, the page on the right.
//
// A file has one window, which stays open beside the program's own until the user closes it.
#pragma once

#include "platform/window/help_book.h"

#include <QWidget>

class QLineEdit;
class QListWidget;
class QTabWidget;
class QTextBrowser;
class QTreeWidget;

namespace platform {

enum class HelpView { Contents, Index, Search };

class HelpWindow : public QWidget
{
    Q_OBJECT
public:
    // False when the file holds no help. An open window comes to the front and keeps its page.
    [[nodiscard]] static bool open(const Path& file, HelpView view);

    void showPage(const QString& name);

private:
    HelpWindow(const Path& file, HelpBook book);
    QWidget* makeContents();
    QWidget* makeIndex();
    QWidget* makeSearch();
    void choose(HelpView view);
    void search();
    void markFound();

    const Path file;
    const HelpBook book;
    QTabWidget* views;
    QTextBrowser* browser;
    QTreeWidget* contents = nullptr;
    QLineEdit *keyword = nullptr, *query = nullptr;
    QListWidget *keywords = nullptr, *results = nullptr;
    QString shown;
};

} // namespace platform
