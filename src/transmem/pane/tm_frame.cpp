// The window itself, its parts, and what the editor sets and asks.
#include "transmem/pane/tm_frame.h"

#include "client/project/models/message_box.h"
#include "platform/text/cp932.h"
#include "platform/window/accelerators.h"
#include "platform/window/command_bars.h"
#include "platform/window/command_ids.h"
#include "platform/window/fonts.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/models/net_sharing.h"
#include "transmem/pane/left_bar.h"
#include "transmem/pane/pane_keys.h"
#include "transmem/pane/text_box_pair.h"

#include <QApplication>

namespace {

constexpr int SourceLimit = 1024, TranslationLimit = 2048; // bytes

constexpr PaneSide allSides[] = {PaneSide::Source, PaneSide::Translation, PaneSide::Results};

std::string trimAsciiBlanks(const std::string& text)
{
    // The byte must be unsigned: as a negative char, the first byte of a Japanese character would
    // count as blank. Full-width blanks stay.
    const auto isBlank = [](unsigned char c) { return c <= ' '; };
    const auto first = std::ranges::find_if_not(text, isBlank);
    const auto last = std::find_if_not(text.rbegin(), text.rend(), isBlank).base();
    // In a text of blanks alone `first` is at the end and `last` at the beginning, so the result
    // is empty.
    return first < last ? std::string(first, last) : std::string();
}

} // namespace

CTMFrame::CTMFrame(QWidget* hostWindow, QWidget* notificationWindow, MakePair* makePair)
    : QWidget(hostWindow), notificationWindow(notificationWindow), grid(new CTMGridView(*this, this)),
      leftBar(new CLeftBar(this))
{
    // The parts must exist before the lines below choose the active one and make it the focus
    // proxy.
    if (makePair)
        pair = makePair(hostCallbacks);
    else
        MakeTextBoxes();
    activePart = boxes[0] ? PaneSide::Source : PaneSide::Results;
    mavo::NetSharingUtil::SetHostCallbacks(&hostCallbacks);
    platform::setAccelerators(this, PaneKeys(), [this] { return this; });
    setFocusProxy(PartOf(activePart));
    // Focus that goes elsewhere, to a dialog for instance, leaves activePart alone, so commands
    // still find the part where the user was last.
    connect(qApp, &QApplication::focusChanged, this, [this](QWidget*, const QWidget* now) {
        for (const PaneSide side : allSides)
            if (now && now == PartOf(side))
                activePart = side;
    });
}

CTMFrame::~CTMFrame()
{
    if (search)
        search->Cancel();
    // The address given in the constructor is that of a member, so it must be withdrawn before the
    // pane is gone.
    mavo::NetSharingUtil::SetHostCallbacks(nullptr);
    StoreSettings();
}

void CTMFrame::MakeTextBoxes()
{
    boxes = {new CTMView(SourceLimit, this), new CTMView(TranslationLimit, this)};
    pair = std::make_unique<TextBoxPair>(*boxes[0], *boxes[1]);
    for (const PaneSide side : {PaneSide::Source, PaneSide::Translation}) {
        const CTMView* box = boxes[std::size_t(side)];
        connect(box, &CTMView::searchWanted, this, &CTMFrame::RequestHostSearch);
        connect(box, &CTMView::statusChanged, this, &CTMFrame::ShowStatusText);
        connect(box, &CTMView::tabPressed, this,
                [this, side](bool backwards) { CycleFocus(side, backwards); });
    }
}

void CTMFrame::StoreSettings()
{
    CTransMemApp& application = CTransMemApp::GetInstance();
    application.LoadSettings(); // others may have changed them since
    application.SaveSettings();
    QString place = u"0,1,-1,-1,-1,-1"_qs;
    const QRect area = geometry();
    // QRect::right() is the last pixel inside, hence the 1: left 2 and width 100 give 101, and 102
    // is written.
    for (const int value : {area.left(), area.top(), area.right() + 1, area.bottom() + 1})
        place += u",%1"_qs.arg(value);
    // The heights of the three parts follow, or zeros for a pane without boxes.
    for (const PaneSide side : allSides)
        place += u",%1"_qs.arg(boxes[0] ? PartOf(side)->height() : 0);
    application.WriteProfileStringEx("TRANSMEM", "MAINWNDPLACE", place.toStdString());
}

void CTMFrame::SetCaption(const std::u16string& documentTitle)
{
    setWindowTitle(QString::fromStdU16String(documentTitle) + u" - 翻訳メモリ"_qs);
}

void CTMFrame::ResizeWindow(int x, int y, int width, int height)
{
    TRACE_LINE(TraceLevel::Detail,
               QString::asprintf("CTMFrame::ResizeWindow() x=%d, y=%d, cx=%d, cy=%d", x, y, width, height)
                   .toStdString());
    // The gap of 2 is taken off at the left and top alone: x 0 and width 800 give a pane from 2 to
    // 800.
    if (parentWidget() && width > 0 && height > 0)
        setGeometry(x + 2, y + 2, width - 2, height - 2);
}

// A text box gets a sixth of the height. In a low pane it takes more, so that a line fits, but not from the
// results what they need themselves.
int CTMFrame::BoxHeight() const
{
    if (!boxes[0])
        return 0;
    const int frame = 2 * boxes[0]->frameWidth() + int(2 * boxes[0]->document()->documentMargin());
    const int line = QFontMetrics(boxes[0]->document()->defaultFont()).lineSpacing();
    // With 24 for a line and its frame, a height of 600 gives 100, a height of 120 gives 24
    // instead of 20, and a height of 60 gives 15, the quarter that is the most a low pane allows.
    return std::max(height() / 6, std::min(line + frame, height() / 4));
}

void CTMFrame::resizeEvent(QResizeEvent*)
{
    Arrange();
}

void CTMFrame::Arrange()
{
    const int barWidth = leftBar->sizeHint().width(), boxHeight = BoxHeight();
    // Without boxes the first two are 0 and the results fill the whole height.
    const int heights[] = {boxHeight, boxHeight, height() - 2 * boxHeight};
    int top = 0;
    for (const PaneSide side : allSides) {
        const int rowHeight = heights[std::size_t(side)];
        if (QWidget* part = PartOf(side))
            part->setGeometry(barWidth, top, width() - barWidth, rowHeight);
        top += rowHeight;
    }
    leftBar->setGeometry(0, 0, barWidth, height());
    leftBar->LayoutLabels(heights[0], heights[1], heights[2]);
}

QWidget* CTMFrame::PartOf(PaneSide side) const
{
    if (side == PaneSide::Results)
        return grid;
    return boxes[std::size_t(side)];
}

CTMView* CTMFrame::FocusedBox() const
{
    return qobject_cast<CTMView*>(platform::commandFocus());
}

void CTMFrame::CycleFocus(PaneSide from, bool backwards)
{
    std::size_t next = std::size_t(from);
    do
        next = (next + (backwards ? 2 : 1)) % std::size(allSides);
    while (!PartOf(allSides[next]));
    PartOf(allSides[next])->setFocus(Qt::TabFocusReason);
}

void CTMFrame::SetFont(int slot, const platform::FontRecord& font)
{
    if (slot != 0 && slot != 1)
        return;
    fonts[std::size_t(slot)] = font;
    ShowFonts();
}

void CTMFrame::ShowFonts()
{
    // Fonts that come before the language are kept in `fonts`; SetTranKind() calls this again and
    // they take effect then.
    if (!boxes[0] || !mavo::TmLanguageUtil::IsEnglishOrJapanese(language))
        return;
    // The index of the box with the English text: the source, 0, when translating from English,
    // otherwise the translation, 1.
    const std::size_t english = language == mavo::TmLanguage::English ? 0 : 1;
    for (std::size_t side = 0; side < boxes.size(); ++side)
        boxes[side]->SetFonts(fonts[0], fonts[1], side != english);
    // The height of a box depends on its font.
    Arrange();
}

void CTMFrame::SetTranKind(int kind)
{
    language = kind == 0 ? mavo::TmLanguage::English : mavo::TmLanguage::Japanese;
    ShowFonts();
}

void CTMFrame::SetTranslationCallback(TmTranslationCallback* callback, void* data)
{
    translationCallback = callback;
    translationData = data;
}

void CTMFrame::SetSentencePair(const std::string& source, const std::string& translation, bool isHuman)
{
    pair->Renew();
    // An empty text leaves that side as it is. The text is read back to compare, so what counts is
    // what the pair really holds.
    const auto replaces = [this](const std::string& text, PaneSide side) {
        if (text.empty())
            return false;
        const std::string before = pair->GetText(side);
        pair->SetText(text, side);
        return pair->GetText(side) != before;
    };
    const bool isOtherSource = replaces(source, PaneSide::Source);
    const bool isOtherTranslation = replaces(translation, PaneSide::Translation);
    // Two texts together belong to one sentence. When one comes alone and changes its side, what
    // still stands on the other side is remembered as left over; if it changes nothing, the
    // earlier state holds.
    if (!source.empty() && !translation.empty())
        leftover.reset();
    else if (isOtherSource)
        leftover = {PaneSide::Translation, GetTranslationText()};
    else if (isOtherTranslation)
        leftover = {PaneSide::Source, GetWholeSourceText()};
    if (translation.empty())
        return;
    // After the texts, because setting them in a box marks the translation as human.
    pair->SetHuman(isHuman);
    translationType = isHuman ? TmTranslationType::Human : TmTranslationType::Machine;
}

std::string CTMFrame::GetSourceText() const
{
    return trimAsciiBlanks(pair->GetText(PaneSide::Source));
}

std::string CTMFrame::GetTranslationText() const
{
    return pair->GetText(PaneSide::Translation);
}

// After a sentence without a translation the box still shows that of the sentence before.
bool CTMFrame::ConfirmPair()
{
    // The question is needed only while the leftover text still stands unchanged; once it is
    // edited or replaced, the pair counts as the user's own.
    if (!leftover || leftover->text.empty() || pair->GetText(leftover->side) != leftover->text)
        return true;
    const std::u16string question =
        u"原文と訳文は別々の文のものです。この組み合わせを使いますか？\r\n\r\n原文 : " +
        platform::fromCp932(GetWholeSourceText()) + u"\r\n訳文 : " +
        platform::fromCp932(GetTranslationText());
    // The pane can be destroyed while the message is open; then no member may be touched.
    const QPointer<CTMFrame> self = this;
    if (mavo::ShowMessage(question, MessageKind::Question, this) != MessagePresenter::Answer::Yes || !self)
        return false;
    // A yes holds until the editor again sends one side alone.
    leftover.reset();
    return true;
}

void CTMFrame::SetBoxText(const std::string& text, PaneSide side)
{
    // A text put on the leftover side takes its place, so ConfirmPair() has nothing to ask.
    if (leftover && leftover->side == side)
        leftover.reset();
    pair->SetText(text, side);
}

void CTMFrame::ShowStatusText(const std::u16string& text)
{
    if (messages)
        messages->Display(this, MessageKind::StatusLine, text);
}

void CTMFrame::DisplayException(const mavo::Exception& failure, bool withBox)
{
    ShowStatusText(failure.FullText());
    if (withBox)
        mavo::ShowException(failure, this);
}

void CTMFrame::Notify(int code)
{
    // The event is queued and belongs to Qt from here on; the call does not wait for the editor.
    // The pointer is null once that window is gone.
    if (notificationWindow)
        QCoreApplication::postEvent(notificationWindow, new SearchNotification(code, this));
}

bool CTMFrame::event(QEvent* event)
{
    if (event->type() != SearchNotification::Number)
        return QWidget::event(event);
    // The type checked above makes the cast valid. The search may have ended while the event was
    // in the queue, hence the test for null.
    if (static_cast<SearchNotification*>(event)->code == TmSearchNotify::Translated && search)
        search->SetTranslated();
    return true;
}
