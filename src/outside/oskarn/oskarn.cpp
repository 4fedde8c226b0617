/*
 * Puts two WordPages and a TermPage into one tab widget and joins them to the program. Answers go
 * inward: the EquivalentPane calls are passed to the page that they concern. Wishes go outward: a
 * page calls a function that it was given here, and that function posts a notice. Until
 * OskarnSetup() and after closeDocument() the pane is empty and disabled.
 */
#include "outside/oskarn/oskarn.h"

#include "outside/oskarn/term_page.h"
#include "outside/oskarn/word_page.h"
#include "platform/window/notices.h"

#include <QTabWidget>
#include <QVBoxLayout>

using platform::Notices;

COskarnSubWnd::COskarnSubWnd(QWidget* owner, Tabs look) : QWidget(owner), tabs(new QTabWidget(this))
{
    constexpr int leastWidth = 200;
    setMinimumWidth(leastWidth);
    // Binds a notice to this pane, so that its receiver knows which pane to ask. The QPointer
    // turns null if the pane is destroyed.
    const auto wish = [this](void (Notices::*notice)(QPointer<QWidget>)) {
        return [this, notice] { Notices::instance().post(notice, QPointer<QWidget>(this)); };
    };
    equivalents = new WordPage(WordPage::Kind::Equivalents,
                               {.choose = wish(&Notices::equivalentChosen),
                                .forget = wish(&Notices::equivalentForgotten),
                                .listAll = wish(&Notices::correspondenceToggled),
                                .registerWord = wish(&Notices::equivalentRegistrationWanted)});
    partsOfSpeech =
        new WordPage(WordPage::Kind::PartsOfSpeech, {.choose = wish(&Notices::partOfSpeechChosen),
                                                     .forget = wish(&Notices::partOfSpeechForgotten),
                                                     .listAll = {},
                                                     .registerWord = {}});
    terms = new TermPage(
        {.replace = [] { Notices::instance().post(&Notices::termReplaceWanted); },
         .highlight = [] { Notices::instance().post(&Notices::termHighlightWanted); },
         .follow = [](bool on) { Notices::instance().post(&Notices::termLiveUpdateChanged, on); }});
    tabs->setDocumentMode(look.flat);
    tabs->setTabPosition(look.onTop ? QTabWidget::North : QTabWidget::South);
    // The order must be that of Tab, as ActiveTab() uses its values as indexes: Equivalents 0,
    // PartsOfSpeech 1, Terms 2.
    tabs->addTab(equivalents, u"訳語"_qs);
    tabs->addTab(partsOfSpeech, u"品詞"_qs);
    tabs->addTab(terms, u"用語"_qs);
    auto* layout = new QVBoxLayout(this);
    layout->setContentsMargins({});
    layout->addWidget(tabs);
    // Clears all three pages, so it has to come after they are made.
    closeDocument();
}

void COskarnSubWnd::OskarnSetup(int direction, const CMorvaneDataDictList& dictionaries)
{
    ClearList();
    ClearYougoSearchResult();
    terms->setDictionaries(dictionaries);
    // Hiding keeps the index: Terms stays 2 for ActiveTab() in either direction.
    tabs->setTabVisible(tabs->indexOf(partsOfSpeech), direction == DirectionEJ);
    setEnabled(true);
}

void COskarnSubWnd::closeDocument()
{
    ClearList();
    ClearYougoSearchResult();
    setEnabled(false);
}

void COskarnSubWnd::allowRegistration(bool on)
{
    equivalents->allowRegistration(on);
}

void COskarnSubWnd::SetYougoLiveUpdate(bool on)
{
    // No termLiveUpdateChanged notice comes of this: the page listens to triggered, which
    // setChecked() does not emit.
    terms->follow(on);
}

void COskarnSubWnd::ActiveTab(Tab tab)
{
    tabs->setCurrentIndex(int(tab)); // as they were added
}

void COskarnSubWnd::SetWordList(const std::string& word, const CMorvaneParam& answer)
{
    equivalents->fill(word, answer);
    // Only the terms page gives way; a user who looks at the parts of speech stays there.
    if (tabs->currentWidget() == terms)
        tabs->setCurrentWidget(equivalents);
}

void COskarnSubWnd::SetHinshiList(const std::string& word, const CMorvaneParam& answer)
{
    partsOfSpeech->fill(word, answer);
}

void COskarnSubWnd::ClearList()
{
    equivalents->clear();
    partsOfSpeech->clear();
}

int COskarnSubWnd::GetNextEquivIndex() const
{
    return equivalents->chosen();
}

bool COskarnSubWnd::EquivIsCanLearn() const
{
    return equivalents->learns();
}

int COskarnSubWnd::GetNextHinshiIndex() const
{
    return partsOfSpeech->chosen();
}

bool COskarnSubWnd::HinshiIsCanLearn() const
{
    return partsOfSpeech->learns();
}

void COskarnSubWnd::SetYougoSearchResult(const CMorvaneParam& found, const CMorvaneParam& places)
{
    terms->fill(found, places);
}

void COskarnSubWnd::ClearYougoSearchResult()
{
    terms->clear();
}

std::optional<EquivalentPane::Term> COskarnSubWnd::GetSelectedYougoSearchResult() const
{
    return terms->chosen();
}
