/*
 * Lets the user pick a range of sentences, has it compared with the selection index, and offers
 * the technical dictionaries that fit. `rows` is what the list shows and what is taken at the end;
 * the list's cells read it by row number, so each change to it is followed by setRows. The dialog
 * is in one of two states, held in `hasProposal`: without a proposal the list is grey and cannot
 * be ticked, with one the user may change the ticks and accept. The document's settings are
 * written in accept alone.
 */
#include "client/tdic/selection/window/auto_select_dialog.h"

#include "client/data/document_settings/open_document_settings.h"
#include "client/data/settings/app_param.h"
#include "client/tdic/selection/active_dictionaries.h"
#include "client/tdic/selection/auto_select.h"
#include "outside/kelpra/kelpra.h"
#include "platform/system/network_paths.h"
#include "platform/window/report_list.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"
#include "platform/window/wait_cursor.h"

#include <QDialogButtonBox>
#include <QLabel>
#include <QPushButton>

#include <algorithm>
#include <limits>

using platform::numbered;
using platform::ReportCell;
using platform::toQString;

namespace {

enum Control : int {
    From = 6380,
    To = 6381,
    Limit = 6382,
    Analyse = 6383,
    Setup = 6384,
    List = 6375,
    State = 6385
};

constexpr const char *settingsOfDialog = "AutoSelect", *limitKey = "LimitTime";
constexpr int DefaultLimit = 10;       // seconds
constexpr std::size_t MostOthers = 10; // dictionaries beside the basic one

bool isTechnical(const CMorvaneDataDict& dictionary)
{
    return dictionary.GetKind() == DictionaryKind::Technical;
}

QString openingText(bool hasTechnical)
{
    return u"カレントの文書を解析して利用可能な専門語辞書から適切なものを推定し選択します.\n"_qs +
           (hasTechnical ? u"(使用中として既に設定されている辞書があります)\n"_qs : QString()) +
           u"解析対象となる文の範囲と制限時間(0秒では無制限)を指定して下さい."_qs;
}

} // namespace

CtdicAutoSelectDlg::CtdicAutoSelectDlg(QWidget* owner, const CqvDeskEdit& pane, CdataDocParam& settings)
    : Dialog(owner, 762, u"専門語辞書自動選択"_qs), pane(pane), settings(settings),
      lastSentence(pane.model().GetSentCount()), to(lastSentence),
      limit(settings.documents.app.GetDialogProfileInt(settingsOfDialog, limitKey, DefaultLimit)), form(*this)
{
    // The order matters: fillRows and setProposed use the list and the button that addControls
    // makes, and showOpening looks at the ticks that fillRows has set.
    addControls();
    fillRows();
    setProposed(false);
    showOpening();
    form.show();
    resize(680, 560);
}

void CtdicAutoSelectDlg::addControls()
{
    platform::Form& range = form.line();
    // The boxes let 0 through. For the time limit it means none; for the sentences takeRange has
    // to refuse it.
    const auto number = [&](int id, const QString& label, int& value, const QString& unit) {
        range.number(id, label, value, 0, std::numeric_limits<int>::max())->setFixedWidth(90);
        range.add(new QLabel(unit));
    };
    number(From, u"開始(&B)"_qs, from, u"文"_qs);
    number(To, u"終了(&E)"_qs, to, u"文"_qs);
    number(Limit, u"制限時間(&T)"_qs, limit, u"秒"_qs);
    addList(form.group(u"辞書一覧(&L)"_qs));
    state = numbered(State, new QPlainTextEdit);
    state->setReadOnly(true);
    state->setTabChangesFocus(true);
    state->setFixedHeight(4 * fontMetrics().lineSpacing() + 12);
    form.add(state);

    auto* buttons =
        addButtons({{Analyse, u"解析(&A)"_qs}, {Setup, u"設定(&S)"_qs}, {cancel, u"キャンセル(&C)"_qs}});
    form.add(buttons);
    // The buttons are looked up by number, so they must have been added before.
    analysis = platform::control<QPushButton>(*this, Analyse);
    setup = platform::control<QPushButton>(*this, Setup);
    connect(analysis, &QPushButton::clicked, this, &CtdicAutoSelectDlg::analyse);
    connect(setup, &QPushButton::clicked, this, &CtdicAutoSelectDlg::accept);
}

void CtdicAutoSelectDlg::addList(platform::Form& box)
{
    list = numbered(List, new platform::ReportList);
    const auto text = [this](int row, const QString& shown) {
        const bool isProposed = rows[std::size_t(row)].rank > 0;
        // Before an analysis the rows are drawn like disabled ones, though they already show which
        // dictionaries are in use. Afterwards the proposed ones are highlighted, whether or not
        // they are still ticked.
        if (!hasProposal)
            return ReportCell{.text = shown,
                              .colour = palette().color(QPalette::Disabled, QPalette::Text),
                              .background = palette().color(QPalette::Button)};
        return ReportCell{.text = shown,
                          .colour = isProposed ? palette().color(QPalette::HighlightedText) : QColor(),
                          .background = isProposed ? palette().color(QPalette::Highlight) : QColor()};
    };
    list->addColumn({.title = {},
                     .cell =
                         [this](int row) {
                             return ReportCell{.checked = rows[std::size_t(row)].isChosen,
                                               .isUsable = hasProposal};
                         },
                     .width = 30});
    list->addColumn({.title = u"辞書名"_qs,
                     .cell =
                         [this, text](int row) {
                             return text(row, toQString(rows[std::size_t(row)].dictionary.GetDictName()));
                         },
                     .share = 1});
    list->addColumn({.title = u"場所"_qs,
                     .cell =
                         [this, text](int row) {
                             return text(row, QString::fromStdU16String(platform::shownPath(
                                                  rows[std::size_t(row)].dictionary.GetPathName())));
                         },
                     .share = 2});
    connect(list, &platform::ReportList::checked, this, [this](int row, bool on) {
        // The cells read their tick from `rows`, so it has to be stored there before the list is
        // set again.
        rows[std::size_t(row)].isChosen = on;
        list->setRows(int(rows.size()));
    });
    list->setMinimumHeight(200);
    box.add(list);
}

void CtdicAutoSelectDlg::fillRows()
{
    // Starting from nothing also clears the ranks and ticks of an earlier proposal. What remains
    // ticked is what the document uses now.
    rows.clear();
    for (const CMorvaneDataDict& dictionary : *settings.dictionaries.known)
        if (isTechnical(dictionary))
            rows.push_back({dictionary, CMorvaneDataDict::GetBaseName(dictionary.GetPathName())});
    others = 0;
    for (const CMorvaneDataDict& dictionary : settings.dictionaries.active) {
        if (!dictionary.IsUsed())
            continue;
        if (isTechnical(dictionary)) {
            // Dictionaries are matched by path, not by name; |= keeps a tick that an earlier
            // active dictionary has set.
            for (Row& row : rows)
                row.isChosen |= platform::samePath(row.dictionary.GetPathName(), dictionary.GetPathName());
        } else if (dictionary.GetKind() != DictionaryKind::Basic) {
            // These have no row here, but accept counts them against the limit.
            ++others;
        }
    }
    list->setRows(int(rows.size()));
}

void CtdicAutoSelectDlg::setProposed(bool on)
{
    // The flag comes first, because the cells look at it when the list is set again.
    hasProposal = on;
    list->setRows(int(rows.size()));
    setup->setEnabled(on);
}

void CtdicAutoSelectDlg::showState(const QString& text)
{
    state->setPlainText(text);
    state->repaint(); // the work that it names comes next
}

void CtdicAutoSelectDlg::showOpening()
{
    showState(openingText(std::ranges::any_of(rows, &Row::isChosen)));
}

void CtdicAutoSelectDlg::fail(const QString& message)
{
    showOpening();
    warn(message);
}

void CtdicAutoSelectDlg::warn(const QString& message)
{
    platform::showBox(this, {.text = message, .icon = platform::BoxIcon::Warning});
}

void CtdicAutoSelectDlg::refuseRange(const QString& message, int field)
{
    warn(message);
    auto* box = platform::control<QSpinBox>(*this, field);
    // With the whole number selected, the next digit typed replaces it.
    box->setFocus();
    box->selectAll();
}

bool CtdicAutoSelectDlg::takeRange()
{
    if (!form.isValid())
        return false;
    form.take();
    form.show(); // an emptied box keeps its value
    // An end before the start is put down to the start box. A document without sentences ends here
    // too, since its range is 1 to 0.
    if (from < 1 || to < from) {
        refuseRange(u"開始文の入力値に誤りがあります。"_qs, From);
        return false;
    }
    if (to > lastSentence) {
        refuseRange(u"終了文の入力値に誤りがあります。\n%1 文までが指定範囲です。"_qs.arg(lastSentence), To);
        return false;
    }
    return true;
}

std::vector<std::string> CtdicAutoSelectDlg::readSentences() const
{
    std::vector<std::string> sentences;
    for (int sentence = from; sentence <= to; ++sentence)
        sentences.push_back(pane.model().GetDisplayText(model::atSentence(sentence), model::Side::Source));
    return sentences;
}

void CtdicAutoSelectDlg::analyse()
{
    // An earlier proposal is dropped before the range is checked, so a refused range leaves the
    // button for setting disabled and the ticks as the document has them.
    setProposed(false);
    fillRows();
    if (!takeRange()) {
        showOpening(); // nothing is left of an earlier proposal
        return;
    }
    int count = 0;
    std::vector<std::string> keys;
    {
        const platform::WaitCursor waiting;
        keys = choose(count);
    }
    // The limit is remembered even when the analysis failed or found nothing, but not when the
    // range was refused.
    settings.documents.app.WriteDialogProfileInt(settingsOfDialog, limitKey, limit);
    // choose has already told the user why there is nothing, so the state text must stay as it is.
    if (keys.empty())
        return;
    // This must come before markProposal, which gives the focus to the button enabled here.
    setProposed(true);
    markProposal(keys);
    showState(
        (limit > 0 ? u"制限時間内に "_qs : QString()) +
        u"%1 文チェックを行い、該当する辞書が %2 個見つかりました.\n実際に使用する辞書をチェックして設定して下さい."_qs
            .arg(count)
            .arg(keys.size()));
}

std::vector<std::string> CtdicAutoSelectDlg::choose(int& sentenceCount)
{
    showState(u"選択範囲の文を読み込んでいます..."_qs);
    const std::vector<std::string> sentences = readSentences();
    showState(u"解析中です.しばらくお待ち下さい..."_qs);
    const char direction = settings.direction == DirectionEJ ? 'E' : 'J';
    if (!tdicOpenSelectIndex(settings.documents.app.GetSystemSubPath(settings.direction), direction)) {
        fail(u"専門語辞書自動選択処理の初期化に失敗しました。"_qs);
        return {};
    }
    // The names of all rows go in, and the same vector comes back with those that fit, in the
    // order that markProposal turns into ranks. A limit of 0 is passed as -1.
    std::vector<std::string> keys;
    for (const Row& row : rows)
        keys.push_back(row.key);
    sentenceCount = tdicAutoSelect(sentences, direction, keys, limit > 0 ? limit : -1);
    // Closed before the result is looked at, so that a failure does not leave the indexes open.
    tdicCloseSelectIndexes();
    if (sentenceCount < 0) {
        fail(u"専門語辞書自動選択処理に失敗しました。"_qs);
        return {};
    }
    if (keys.empty())
        showState(u"該当する辞書が見つかりませんでした.\n指定範囲を変更して再度解析してみて下さい."_qs);
    return keys;
}

void CtdicAutoSelectDlg::markProposal(const std::vector<std::string>& keys)
{
    int rank = 0;
    // A name without a row uses up no rank. Rows ticked because the document uses them stay
    // ticked, even when they are not proposed.
    for (const std::string& key : keys)
        if (const auto row = std::ranges::find(rows, key, &Row::key); row != rows.end()) {
            row->isChosen = true;
            row->rank = ++rank;
        }
    // Proposed rows come first by rank, the others keep their order behind them: for the rows A,
    // B, C, D and the names D, B the list becomes D, B, A, C.
    std::ranges::stable_sort(
        rows, {}, [](const Row& row) { return row.rank > 0 ? row.rank : std::numeric_limits<int>::max(); });
    list->setRows(int(rows.size()));
    list->setCurrentRow(0);
    setup->setFocus();
}

void CtdicAutoSelectDlg::accept()
{
    // Without a proposal nothing is taken, even if this is called by another way than the disabled
    // button.
    if (!setup->isEnabled())
        return;
    std::vector<CMorvaneDataDict> chosen;
    for (const Row& row : rows)
        if (row.isChosen)
            chosen.push_back(row.dictionary);
    // With 3 others in use, 7 technical dictionaries are accepted and 8 are refused. A refusal
    // returns before Dialog::accept, so the dialog stays open with its ticks.
    const std::size_t count = chosen.size() + std::size_t(others);
    // Traced before the check, so that a refused count is recorded as well.
    TRACE_LINE(TraceLevel::Detail,
               "CtdicAutoSelectDlg::checkSetup() MAXDICNUM - 2 = " + std::to_string(MostOthers) +
                   ", nCheckCount + m_nDictInfoEtcCount = " + std::to_string(count));
    if (count > MostOthers) {
        warn(
            u"基本語辞書以外の辞書の合計が10個よりも多くなります。\n10個以下になるように選択して下さい。"_qs);
        return;
    }
    const std::uint32_t colour = settings.documents.app.display.colour(DisplayColour::Automatic);
    // The new list is made from the active one and the ticked rows, and has to be stored before
    // the dialog closes.
    settings.SetActiveDictionaries(withTechnicalDictionaries(settings.dictionaries.active, chosen, colour));
    Dialog::accept();
}
