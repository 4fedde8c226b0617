/*
 * Takes a word from the box, a button, a list entry or a caller, and brings all of them through
 * lookUp(), which remembers the word and starts a search in the background. The articles come back
 * later by a signal and are written as HTML into the browser. Without dictionaries the page is
 * disabled, and lookUp() then ignores words, also those that code passes in.
 */
#include "outside/ulvrin/look_up_page.h"

#include "platform/window/dialog.h"
#include "platform/window/editable_list.h"

#include <QComboBox>
#include <QHBoxLayout>
#include <QLineEdit>
#include <QTextBrowser>
#include <QToolButton>
#include <QUrl>

using platform::numbered;

namespace {

constexpr int MostEarlierWords = 20;

// For what stands beside the words.
QString faintColour(const QPalette& palette)
{
    const QColor text = palette.color(QPalette::Text), paper = palette.color(QPalette::Base);
    const auto between = [](int a, int b) { return (a + b) / 2; };
    return QColor(between(text.red(), paper.red()), between(text.green(), paper.green()),
                  between(text.blue(), paper.blue()))
        .name();
}

QString escaped(const std::string& utf8)
{
    return QString::fromStdString(utf8).toHtmlEscaped();
}

} // namespace

LookUpPage::LookUpPage(int direction, const platform::Path& installation)
    : direction(direction), word(numbered(WordBox, new QComboBox)),
      button(numbered(LookUpButton, new QToolButton)), articles(numbered(Articles, new QTextBrowser)),
      search(installation)
{
    word->setEditable(true);
    word->setInsertPolicy(QComboBox::NoInsert);
    platform::tellOnlyChoices(*word);
    word->setCompleter(nullptr); // it would complete what the user does not want to write
    word->setMinimumContentsLength(6);
    word->setSizeAdjustPolicy(QComboBox::AdjustToMinimumContentsLengthWithIcon);
    word->lineEdit()->setPlaceholderText(direction == DirectionEJ ? u"英語"_qs : u"日本語"_qs);
    button->setText(u"検索"_qs);
    // The links carry words, not documents. The browser must not try to load them, but it still
    // reports the click.
    articles->setOpenLinks(false);
    articles->document()->setDefaultStyleSheet(
        u"a { color: %1; text-decoration: none }"
        u"h4 { margin: 6px 0 0 0 } p { margin: 0 }"_qs.arg(palette().color(QPalette::Text).name()));
    articles->setMinimumSize(0, 0);

    auto* row = new QHBoxLayout;
    row->addWidget(word, 1);
    row->addWidget(button);
    auto* column = new QVBoxLayout(this);
    column->setContentsMargins(2, 2, 2, 2);
    column->setSpacing(2);
    column->addLayout(row);
    column->addWidget(articles, 1);

    connect(word->lineEdit(), &QLineEdit::returnPressed, this, &LookUpPage::lookUpTyped);
    connect(word, &QComboBox::activated, this, &LookUpPage::lookUpTyped);
    connect(button, &QToolButton::clicked, this, &LookUpPage::lookUpTyped);
    connect(&search, &BackgroundSearch::found, this, &LookUpPage::show);
    connect(articles, &QTextBrowser::anchorClicked, this,
            [this](const QUrl& link) { emit otherDirectionWanted(link.path()); });
    setDictionaries(nullptr);
}

// The list is copied, so the caller's need not outlive the call. Articles already on show stay
// when there is a new list; without one, the box and the articles are emptied.
void LookUpPage::setDictionaries(const CMorvaneDataDictList* list)
{
    setEnabled(list);
    if (list) {
        dictionaries = *list;
        return;
    }
    // A search that is still running would otherwise fill the page again after it has been
    // cleared.
    search.cancel();
    platform::showText(*word, {});
    articles->clear();
}

void LookUpPage::lookUpTyped()
{
    lookUp(word->currentText());
}

void LookUpPage::lookUp(const QString& text)
{
    const QString wanted = text.simplified();
    if (!isEnabled() || wanted.isEmpty())
        return;
    remember(wanted);
    // This comes after remember(), because removing and inserting entries can change what the box
    // shows.
    platform::showText(*word, wanted);
    search.start(wanted, direction, dictionaries);
}

void LookUpPage::remember(const QString& text)
{
    // MatchFixedString ignores case, so "Cook" takes the place of an earlier "cook". The old entry
    // goes first, which moves a repeated word to the top instead of listing it twice.
    if (const int known = word->findText(text, Qt::MatchFixedString); known >= 0)
        word->removeItem(known);
    word->insertItem(0, text);
    // The limit cuts from the end of the list: a 21st word drops the one that was looked up
    // longest ago.
    word->setMaxCount(MostEarlierWords);
}

void LookUpPage::show(const std::vector<ulvrin::Article>& found)
{
    QString page;
    for (const ulvrin::Article& article : found)
        page += htmlOf(article);
    if (found.empty())
        page = u"<p>「%1」は辞書にありません。</p>"_qs.arg(word->currentText().toHtmlEscaped());
    articles->setHtml(page);
}

QString LookUpPage::htmlOf(const ulvrin::Article& article) const
{
    const QString faint = faintColour(palette());
    QString html = u"<h4>"_qs + escaped(article.headword);
    if (!article.reading.empty())
        html += u"【"_qs + escaped(article.reading) + u"】"_qs;
    html += u" <span style='font-weight:normal; font-size:small; color:%1'>%2</span></h4>"_qs.arg(
        faint, escaped(article.dictionary));
    for (const ulvrin::Article::Sense& sense : article.senses) {
        QStringList links;
        for (const std::string& translation : sense.translations) {
            QUrl link;
            link.setScheme(u"word"_qs);
            link.setPath(QString::fromStdString(translation));
            // Both values have to go in with one call of arg(). The encoded link is full of
            // percent signs and digits, and a second call would take something like "%81" in it
            // for a place to fill.
            links += u"<a href='%1'>%2</a>"_qs.arg(QString::fromLatin1(link.toEncoded()).toHtmlEscaped(),
                                                   escaped(translation));
        }
        html += u"<p><span style='color:%1'>%2</span> %3</p>"_qs.arg(
            faint, escaped(std::string(wordClassName(sense.wordClass))),
            links.join(direction == DirectionEJ ? u"、"_qs : u", "_qs));
    }
    return html;
}
