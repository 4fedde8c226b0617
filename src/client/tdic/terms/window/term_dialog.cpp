/*
 * Runs the extraction in short turns on the window's own thread, so that the list fills while the
 * dialog still answers. start() creates the extractor and the timer then calls work(), which reads
 * sentences until its time is up; finish() ends the run, whether the text is through, the work
 * failed or the user stopped it. Whether `extractor` holds a value is the one sign that a run is
 * on: accept(), reject() and showState() go by it. The list keeps no texts of its own but asks
 * row() for them, as the text file does.
 */
#include "client/tdic/terms/window/term_dialog.h"

#include "client/cmd/written_text.h"
#include "client/data/document_settings/open_document_settings.h"
#include "client/tool/window/bookmark_dialogs.h"
#include "outside/kelpra/kelpra.h"
#include "platform/files/file.h"
#include "platform/system/network_paths.h"
#include "platform/text/cp932.h"
#include "platform/window/report_list.h"
#include "platform/window/standard_dialogs.h"
#include "platform/window/stored_text.h"

#include <QDialogButtonBox>
#include <QElapsedTimer>
#include <QLabel>
#include <QProgressBar>
#include <QPushButton>

#include <algorithm>

using platform::numbered;
using platform::toQString;

namespace {

enum Control : int {
    List = 6625,
    Bar = 6626,
    Output = 6627,
    Title = 6628,
    Position = 6629,
    Caption = 6630,
    Choice = 6631,
    Bookmark = 6666
};

constexpr const char *settingsOfDialog = "toolYougoExtractDlg", *choiceKey = "ExtractType";
// Looked at between sentences, so a slow sentence can make a turn longer.
constexpr int TurnLength = 30; // milliseconds

// In the order in which row() fills its cells. The titles also become the first line of the text
// file.
const struct
{
    QString title;
    int share;
} columns[] = {{u"単語"_qs, 9},         {u"訳語"_qs, 9}, {u"品詞"_qs, 5}, {u"辞書"_qs, 8},
               {u"本文中の訳語"_qs, 9}, {u"一致"_qs, 4}, {u"頻度"_qs, 4}};
// Counted from 0: the column that markOf() fills.
constexpr std::size_t markColumn = 5;

// Cells are code page 932 like the texts of the terms, so fixed texts are converted before they
// join them.
std::string narrow(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

std::string markOf(TermMatch match)
{
    static const std::string agrees = narrow(u"○"), differs = narrow(u"×");
    return match == TermMatch::Agrees ? agrees : match == TermMatch::Differs ? differs : "--";
}

void say(QWidget* owner, unsigned severity, std::u16string text)
{
    CmsgApi::instance().Display(owner, MessageKind::Box | severity, std::move(text));
}

} // namespace

// A stored number outside 0 to 3 would be no TermChoice, so it is clamped: 7 becomes 3, Missing.
// The dictionaries are copied into the dialog because the extractor only keeps a reference to the
// list that it is given.
CtoolYougoExtractDlg::CtoolYougoExtractDlg(QWidget* owner, const EditContext& context, const QString& title)
    : Dialog(owner, 840, u"用語抽出"_qs), context(context), settings(context.settings()->documents.app),
      dictionaries(context.settings()->dictionaries.active), title(title),
      choice(TermChoice(std::clamp(settings.GetDialogProfileInt(settingsOfDialog, choiceKey, 0), 0, 3))),
      form(*this)
{
    addControls(title);
    // The timer has no interval set, so it fires whenever the event loop has dealt with what was
    // waiting.
    connect(&turn, &QTimer::timeout, this, &CtoolYougoExtractDlg::work);
    form.show();
    showState();
    resize(820, 520);
}

void CtoolYougoExtractDlg::addControls(const QString& title)
{
    auto* name = form.add(Title, u"文書名："_qs, new QLabel(title));
    // Otherwise QLabel would guess the format, and a name that looks like markup would be shown as
    // such.
    name->setTextFormat(Qt::PlainText);
    // The entries stand in the order of TermChoice, whose number is what gets stored.
    choices = form.choice(Choice, u"抽出項目(&I)："_qs,
                          {u"すべての候補"_qs, u"用語に一致"_qs, u"用語に不一致"_qs, u"訳語なし"_qs}, choice);
    addList();

    platform::Form& progress = form.line();
    progress.add(caption = numbered(Caption, new QLabel(u"文番号："_qs)));
    progress.add(position = numbered(Position, new QLabel));
    progress.add(bar = numbered(Bar, new QProgressBar));
    bar->setTextVisible(false);
    // showState() hides these three between runs; keeping their room stops the layout from
    // jumping.
    for (QWidget* part : std::initializer_list<QWidget*>{caption, position, bar}) {
        QSizePolicy policy = part->sizePolicy();
        policy.setRetainSizeWhenHidden(true);
        part->setSizePolicy(policy);
    }

    form.add(addButtons({{ok, u"抽出(&E)"_qs},
                         {Output, u"テキスト出力(&T)"_qs},
                         {Bookmark, u"ブックマーク(&B)"_qs},
                         {cancel, u"閉じる"_qs}}));
    // The buttons are looked up by their numbers, so this has to follow addButtons().
    extraction = platform::control<QPushButton>(*this, ok);
    output = platform::control<QPushButton>(*this, Output);
    bookmarks = platform::control<QPushButton>(*this, Bookmark);
    closing = platform::control<QPushButton>(*this, cancel);
    connect(output, &QPushButton::clicked, this, &CtoolYougoExtractDlg::writeText);
    connect(bookmarks, &QPushButton::clicked, this, &CtoolYougoExtractDlg::bookmark);
}

void CtoolYougoExtractDlg::addList()
{
    list = numbered(List, new platform::ReportList);
    for (std::size_t column = 0; column < ColumnCount; ++column)
        list->addColumn({.title = columns[column].title,
                         .cell =
                             [this, column](int index) {
                                 // Builds the whole row for one cell, from the terms as they are
                                 // now. GetAt() throws for an index past the end, so the list must
                                 // not have more rows than there are terms.
                                 const Row texts = row(terms.GetAt(std::size_t(index)));
                                 return platform::ReportCell{.text = toQString(texts[column])};
                             },
                         .share = columns[column].share,
                         .alignment = column == markColumn ? Qt::AlignHCenter : Qt::AlignLeft});
    form.add(list);
}

CtoolYougoExtractDlg::Row CtoolYougoExtractDlg::row(const CyougoExtractRecord& term) const
{
    static const std::string nothing = narrow(u"<訳語なし>");
    // A dictionary that is not in the list, or is no longer one for terminology, leaves the cell
    // empty.
    const CMorvaneDataDict* dictionary = dictionaries.GetAtByID(term.dictionary);
    return {term.word,
            term.translation,
            term.partOfSpeech,
            dictionary && dictionary->IsYougo() ? dictionary->GetDictName() : std::string(),
            term.found.empty() ? nothing : term.found,
            markOf(term.match),
            std::to_string(term.places.size())};
}

// One button does both: showState() changes its text with the run.
void CtoolYougoExtractDlg::accept()
{
    if (extractor)
        finish();
    else
        start();
}

void CtoolYougoExtractDlg::reject()
{
    // During a run this only ends the run. The dialog stays open with the terms found so far, and
    // the choice is stored when it is really closed.
    if (extractor) {
        finish();
        return;
    }
    form.take();
    settings.WriteDialogProfileInt(settingsOfDialog, choiceKey, int(choice));
    Dialog::reject();
}

void CtoolYougoExtractDlg::start()
{
    // Nothing else here changes `choice` after the constructor, so the form must be read before
    // the extractor gets it.
    form.take();
    terms.Clear();
    // The rows go together with the terms, before the event loop can ask for a cell that has none.
    list->setRows(0);
    extractor.emplace(context, dictionaries, choice);
    bar->setRange(0, context.pane.model().GetSentCount());
    // Needs the extractor and the range of the bar, since it shows the progress of a run.
    showState();
    turn.start();
}

void CtoolYougoExtractDlg::work()
{
    QElapsedTimer time;
    time.start();
    bool goesOn = true;
    while (goesOn && time.elapsed() < TurnLength)
        goesOn = extractor->next(terms);
    // Once a turn and not once a sentence, which spares the list needless updates.
    list->setRows(int(terms.GetCount()));
    showProgress();
    if (!goesOn)
        finish();
}

void CtoolYougoExtractDlg::finish()
{
    // Stopped first: if the message runs an event loop, the timer would otherwise call work()
    // again. The extractor goes after showResult(), which reads from it, and before showState(),
    // which must find the run over.
    turn.stop();
    showResult();
    extractor.reset();
    showState();
}

void CtoolYougoExtractDlg::showResult()
{
    // next() returns false at the end of the text and on a failure alike, so the extractor is
    // asked which it was. Neither an end nor an error is left for a run that was broken off.
    if (extractor->isComplete())
        say(this, MessageKind::Information, u"用語の抽出が完了しました。");
    else if (!extractor->error().empty())
        say(this, MessageKind::Warning, extractor->error());
    else
        say(this, MessageKind::Warning, u"用語抽出が中断されました。");
}

void CtoolYougoExtractDlg::showState()
{
    // Output and bookmarks need a finished list: they stay disabled while terms still arrive, and
    // when none were found.
    const bool isRunning = extractor.has_value(), hasTerms = !isRunning && terms.GetCount() > 0;
    extraction->setText(isRunning ? u"中止(&E)"_qs : u"抽出(&E)"_qs);
    for (QWidget* part : std::initializer_list<QWidget*>{caption, position, bar})
        part->setVisible(isRunning);
    for (QPushButton* button : {output, bookmarks})
        button->setEnabled(hasTerms);
    closing->setEnabled(!isRunning);
    choices->setEnabled(!isRunning);
    if (isRunning)
        showProgress();
}

void CtoolYougoExtractDlg::showProgress()
{
    // Reads the extractor, so it may only be called during a run.
    bar->setValue(extractor->sentence());
    position->setText(u"%1 / %2"_qs.arg(extractor->sentence()).arg(bar->maximum()));
}

void CtoolYougoExtractDlg::writeText()
{
    // "a.b.txt" gives "a.b_yougo.tsv". Without a dot the index is -1, for which left() returns the
    // whole title. Slashes are replaced so that the title stays one file name and does not become
    // folders.
    QString name = title.left(title.lastIndexOf(u'.')) + u"_yougo.tsv"_qs;
    name.replace(u'/', u'_');
    const auto file = platform::askFile(
        this,
        {.kind = platform::FileRequest::Kind::Save,
         .title = u"テキスト出力"_qs,
         .filters = u"テキスト ファイル (タブ区切り)(*.TSV *.TXT) |*.tsv;*.txt||"_qs,
         .defaultExtension = u"tsv"_qs,
         .start = (settings.GetUserPath() / context.view.documentPath()).parent_path() / name.toStdString()});
    if (!file)
        return;
    // Collected in full before anything is written. Cells are parted by tabs and rows end in CR
    // LF.
    std::string text;
    const auto add = [&](const Row& cells) {
        for (std::size_t column = 0; column < ColumnCount; ++column)
            text += cells[column] + (column + 1 < ColumnCount ? "\t" : "\r\n");
    };
    Row header;
    for (std::size_t column = 0; column < ColumnCount; ++column)
        header[column] = narrow(columns[column].title.toStdU16String());
    add(header);
    for (std::size_t i = 0; i < terms.GetCount(); ++i)
        add(row(terms.GetAt(i)));
    if (const std::error_code error = platform::replaceFile(*file, text))
        platform::showBox(this, {.text = u"テキスト出力時にエラーが発生しました。\n"_qs +
                                         QString::fromStdString(error.message()),
                                 .icon = platform::BoxIcon::Warning});
    else
        OfferToOpen(u"テキスト出力が完了しました。\r\n" + platform::shownPath(file->filename()) +
                        u" をメモ帳で開きますか?",
                    *file);
}

// Each sentence is passed once, however many terms it has. The button is enabled only when there
// are terms, so the list is not empty.
void CtoolYougoExtractDlg::bookmark()
{
    (void)CtoolYougoExtractBookmarkDlg(this, context.pane, terms.sentences()).run();
}
