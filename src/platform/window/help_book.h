// A help file: short pages in chapters, with keywords, in one UTF-8 file of simple HTML.
//
//     <!-- chapter: はじめに -->                 a chapter; the following pages belong to it
//     <!-- page: open | 開く, ファイル形式 -->     a page: its name, and the keywords it is listed under
//     <h1>文書を開く</h1>                          its title comes first
//     <p>… <a href="#save">保存</a> …</p>          links lead to the names of pages
#pragma once

#include "platform/files/path.h"

#include <QString>
#include <QStringList>

#include <optional>
#include <vector>

namespace platform {

struct HelpPage
{
    QString chapter, name, title, html;
    QStringList keywords;
    QString text; // without markup, as it is searched
};

class HelpBook
{
public:
    // Nothing when the file cannot be read or has no page.
    static std::optional<HelpBook> read(const Path& file);

    const std::vector<HelpPage>& pages() const { return all; }
    const HelpPage* find(const QString& name) const;
    // The pages with all words of `query`, those first that have them in title or keywords. Case, width and
    // the kind of kana do not count.
    std::vector<const HelpPage*> search(const QString& query) const;

private:
    std::vector<HelpPage> all;
};

} // namespace platform
