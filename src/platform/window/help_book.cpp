/*
 * Reads a help file into pages and finds them by name or by words. read() cuts the source at its
 * marks and stores a folded plain text with each page; search() folds the query in the same way,
 * so both sides compare letter by letter. The pointers handed out lead into the book's own list
 * and hold only while the book lives and is not moved or changed.
 */
#include "platform/window/help_book.h"

#include "platform/files/file.h"

#include <QRegularExpression>
#include <QTextDocumentFragment>

#include <algorithm>

namespace platform {

namespace {

// Half-width and full-width, upper and lower case, hiragana and katakana are the same.
QString comparable(const QString& text)
{
    // Form KC evens out the width of letters but keeps the two kinds of kana apart, so hiragana is
    // shifted onto katakana: あ, 0x3042, plus 0x60 is ア, 0x30A2.
    QString folded = text.normalized(QString::NormalizationForm_KC).toCaseFolded();
    constexpr char16_t firstHiragana = 0x3041, lastHiragana = 0x3096, toKatakana = 0x60;
    for (QChar& letter : folded) {
        if (letter >= firstHiragana && letter <= lastHiragana)
            letter = QChar(letter.unicode() + toKatakana);
    }
    return folded;
}

bool holdsAll(const QString& text, const QStringList& words)
{
    return std::ranges::all_of(words, [&](const QString& word) { return text.contains(word); });
}

} // namespace

std::optional<HelpBook> HelpBook::read(const Path& file)
{
    std::string content;
    if (readFile(file, content))
        return std::nullopt;
    const QString source = QString::fromStdString(content);
    // The white space after a mark belongs to the match, so a page's HTML starts at its first tag
    // or letter.
    static const QRegularExpression mark(u"<!-- *(chapter|page): *(.*?) *-->\\s*"_qs);
    static const QRegularExpression heading(u"<h1>(.*?)</h1>"_qs);

    HelpBook book;
    // Carried from page to page until the next chapter mark; empty for pages before the first one.
    QString chapter;
    for (auto marks = mark.globalMatch(source); marks.hasNext();) {
        const QRegularExpressionMatch found = marks.next();
        if (found.captured(1) == u"chapter") {
            chapter = found.captured(2);
            continue;
        }
        const qsizetype start = found.capturedEnd();
        // A page ends at the next mark of either kind, or at the end of the file. Peeking leaves
        // that mark for the next turn.
        const qsizetype end = marks.hasNext() ? marks.peekNext().capturedStart() : source.size();
        HelpPage page{.chapter = chapter, .html = source.mid(start, end - start)};
        // "open | 開く, ファイル形式" gives the name "open" and two keywords. Without a bar there are no
        // keywords.
        page.name = found.captured(2).section(u'|', 0, 0).trimmed();
        for (const QString& word : found.captured(2).section(u'|', 1).split(u',', Qt::SkipEmptyParts))
            page.keywords += word.trimmed();
        page.title = QTextDocumentFragment::fromHtml(heading.match(page.html).captured(1)).toPlainText();
        page.text = comparable(QTextDocumentFragment::fromHtml(page.html).toPlainText());
        book.all.push_back(std::move(page));
    }
    if (book.all.empty())
        return std::nullopt;
    return book;
}

const HelpPage* HelpBook::find(const QString& name) const
{
    const auto page = std::ranges::find(all, name, &HelpPage::name);
    return page == all.end() ? nullptr : &*page;
}

std::vector<const HelpPage*> HelpBook::search(const QString& query) const
{
    // Folding also turns the full-width space into a plain one, so either separates words.
    const QStringList words = comparable(query).split(u' ', Qt::SkipEmptyParts);
    std::vector<const HelpPage*> found;
    // Without this an empty query would find every page, as holdsAll() is true for no words.
    if (words.empty())
        return found;
    for (const HelpPage& page : all) {
        // The space keeps a word from matching across the end of the text and the first keyword.
        if (holdsAll(page.text + u' ' + comparable(page.keywords.join(u' ')), words))
            found.push_back(&page);
    }
    // Stable, so both halves keep the order of the book.
    std::ranges::stable_partition(found, [&](const HelpPage* page) {
        return holdsAll(comparable(page->title + u' ' + page->keywords.join(u' ')), words);
    });
    return found;
}

} // namespace platform
