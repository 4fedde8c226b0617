/*
 * Lists the terms of a sentence and keeps, beside the rows, what each one stands for. fill() pairs
 * dictionary entries with their places in the translation, and chosen() returns the term at the
 * current row's index, so rows and terms must grow and be cleared together.
 */
#include "outside/oskarn/term_page.h"

#include "platform/window/stored_text.h"

#include <algorithm>

TermPage::TermPage(const Wishes& wishes)
    : PanePage({u"用語"_qs, u"訳語"_qs, u"品詞"_qs, u"辞書"_qs},
               u"専門用語辞書の用語が文にあると、ここに表示されます。"_qs)
{
    insertion = addButton(u"訳文に反映"_qs, u"訳文の対応する語を、選んだ訳語に置き換える"_qs);
    following = addSwitch(u"自動更新"_qs, u"カーソルのある文の用語をいつも表示する"_qs);
    insertion->setEnabled(false);
    connect(insertion, &QAction::triggered, this, wishes.replace);
    connect(following, &QAction::triggered, this, wishes.follow);
    connect(list, &QTreeWidget::itemClicked, this, wishes.highlight);
    connect(list, &QTreeWidget::itemActivated, this, wishes.replace);
    // Also runs when the current item goes away: a null item switches the button off.
    connect(list, &QTreeWidget::currentItemChanged, this,
            [this](const QTreeWidgetItem* item) { insertion->setEnabled(item); });
}

void TermPage::fill(const CMorvaneParam& found, const CMorvaneParam& places)
{
    clear();
    const std::vector<DictionaryEquiv>& entries = found.GetEquivArray();
    const std::vector<std::string>& lines = found.GetDictionaryLines();
    // An entry and the line at the same index belong together; with 5 entries and 4 lines only 4
    // rows are made.
    for (std::size_t i = 0; i < std::min(entries.size(), lines.size()); ++i) {
        const auto [word, partOfSpeech, translation] = DictionaryMeaning::of(lines[i]);
        EquivalentPane::Term term{.translation = translation, .places = {}};
        // A place belongs to the term if both have the same source; a term may get several or
        // none.
        for (const DictionaryEquiv& place : places.GetEquivArray())
            if (std::ranges::equal(place.place.source(), entries[i].place.source()))
                term.places.push_back(place.place);
        // An unknown id leaves the dictionary cell empty.
        const CMorvaneDataDict* dictionary = dictionaries.GetAtByID(entries[i].dictionary);
        addRow({platform::toQString(word), platform::toQString(translation),
                platform::toQString(partOfSpeech),
                dictionary ? platform::toQString(dictionary->GetDictName()) : QString()});
        terms.push_back(std::move(term));
    }
    // Without terms the hint from clear() stays.
    if (!terms.empty())
        setHeading(u"この文の用語"_qs);
    for (int column = 0; column < 3; ++column)
        list->resizeColumnToContents(column);
}

void TermPage::clear()
{
    terms.clear();
    clearRows();
}

std::optional<EquivalentPane::Term> TermPage::chosen() const
{
    const int row = currentRow();
    return row < 0 ? std::nullopt : std::optional(terms.at(std::size_t(row)));
}
