// The work on single words: popup menus, dialogs, and the wishes of the equivalent-word pane.
#include "client/work/window/desk_view.h"
#include "platform/window/command_ids.h"

#include "client/cmd/command_classes.h"
#include "client/cmd/window/interpretation_dialog.h"
#include "client/cmd/window/original_dialog.h"
#include "client/frames/child_frame.h"
#include "client/frames/kept_settings.h"
#include "client/frames/main_frame.h"
#include "client/tdic/defined_words/window/defined_word_dialogs.h"
#include "client/tdic/selection/window/auto_select_dialog.h"
#include "client/tdic/terms/window/term_dialog.h"
#include "outside/kelpra/kelpra.h"
#include "outside/oskarn/equivalent_pane.h"
#include "outside/sylmar/sylmar.h"
#include "platform/window/notices.h"
#include "platform/window/stored_text.h"

#include <QCoreApplication>
#include <QKeyEvent>
#include <QMenu>
#include <QMouseEvent>
#include <QWindow>

using platform::Notices;

namespace {

// QMenu takes a single & as the mark of a shortcut letter and hides it. Doubled, it is shown:
// "R&D" goes in as "R&&D" and reads "R&D".
QString menuText(const std::u16string& text)
{
    return QString::fromStdU16String(text).replace(u'&', u"&&"_qs);
}

// The list that a click on a word opens is only an offer: whoever goes on writing, or clicks again, means the
// text.
class WordPopup : public QMenu
{
public:
    // `pane` gets the keys that are not for the menu, `text` the double clicks beside it. `goOn`
    // runs when writing goes on, before the pane sees the key.
    WordPopup(QWidget* pane, QWidget* text, std::function<void()> goOn)
        : QMenu(pane), pane(pane), text(text), goOn(std::move(goOn))
    {
        // Qt deletes such a widget later, from the event loop, not inside close(). That is why the
        // handlers below may still use members after closing.
        setAttribute(Qt::WA_DeleteOnClose);
        // Input method events go to the pane and not to the menu, so they have to be watched
        // there.
        pane->installEventFilter(this);
    }

protected:
    void keyPressEvent(QKeyEvent* event) override
    {
        if (isOwnKey(*event)) {
            QMenu::keyPressEvent(event);
            return;
        }
        // Leave first, then pass the key on: the pane is back in its writing state when the letter
        // arrives. Typing "a" closes the menu, runs goOn, and then enters the "a", so no keystroke
        // is lost.
        leave();
        QKeyEvent again(event->type(), event->key(), event->modifiers(), event->nativeScanCode(),
                        event->nativeVirtualKey(), event->nativeModifiers(), event->text(),
                        event->isAutoRepeat());
        QCoreApplication::sendEvent(pane, &again);
    }
    // A double click on a word is one, though its first click has opened this menu.
    void mouseDoubleClickEvent(QMouseEvent* event) override
    {
        // Inside the list it is the menu's own business; only a double click beside or on the word
        // behind it goes to the text.
        if (rect().contains(event->pos())) {
            QMenu::mouseDoubleClickEvent(event);
            return;
        }
        // Closed without leave(), so goOn does not run: the user still means the word, and the
        // text handles the double click itself.
        close();
        const QPointF point = event->globalPosition();
        // The event's position is relative to the menu. It has to be converted by way of the
        // screen, or the text would look for the word in the wrong place.
        QMouseEvent click(event->type(), text->mapFromGlobal(point), point, event->button(), event->buttons(),
                          event->modifiers());
        QCoreApplication::sendEvent(text, &click);
    }
    // Input methods go on working with the text while a menu is open.
    bool eventFilter(QObject* object, QEvent* event) override
    {
        // The event itself is not swallowed: after leaving, it goes on to the pane, so the first
        // composed character is kept.
        if (object == pane && event->type() == QEvent::InputMethod)
            leave();
        return QMenu::eventFilter(object, event);
    }

private:
    bool isOwnKey(const QKeyEvent& event) const
    {
        // Modifiers count as the menu's own because they come as key presses too. Otherwise
        // holding Shift for a capital would close the menu before the letter is typed.
        switch (event.key()) {
        case Qt::Key_Up:
        case Qt::Key_Down:
        case Qt::Key_Return:
        case Qt::Key_Enter:
        case Qt::Key_Escape:
        case Qt::Key_Shift:
        case Qt::Key_Control:
        case Qt::Key_Alt:
        case Qt::Key_Meta:
            return true;
        case Qt::Key_Space:
            // Space picks an entry if one is highlighted; if none is, it is a typed blank and
            // belongs to the text.
            return activeAction();
        default:
            return false;
        }
    }
    void leave()
    {
        // Taken off first, so that input method events sent to the pane while closing or in goOn
        // do not lead back here.
        pane->removeEventFilter(this);
        close();
        goOn();
    }

    QWidget *const pane, *const text;
    const std::function<void()> goOn;
};

} // namespace

// Ties the notices of the word pane to the work of this view. They come from one shared object and
// reach every connected view, so each view decides for itself whether it is meant.
void CqvDeskView::followWordPane()
{
    const auto onWish = [this](void (Notices::*notice)(QPointer<QWidget>), auto action) {
        connect(&Notices::instance(), notice, this, [this, action](const QPointer<QWidget>& pane) {
            // Only the view in front answers, or one click would change words in several
            // documents. `pane` is null if the sending pane has been destroyed meanwhile.
            if (pane && active && mainFrame().GetActiveView() == this && isEngineInUse())
                action();
        });
    };
    onWish(&Notices::equivalentChosen, [this] { fulfil(WordWish::ChooseEquivalent); });
    onWish(&Notices::equivalentForgotten, [this] { fulfil(WordWish::ForgetEquivalent); });
    onWish(&Notices::partOfSpeechChosen, [this] { fulfil(WordWish::ChoosePartOfSpeech); });
    onWish(&Notices::partOfSpeechForgotten, [this] { fulfil(WordWish::ForgetPartOfSpeech); });
    onWish(&Notices::correspondenceToggled, [this] {
        active->correspondenceToggle = !active->correspondenceToggle;
        active->Execute(CommandId::ShowCorrespondingWord);
    });
    onWish(&Notices::equivalentRegistrationWanted, [this] { active->Execute(CommandId::RegisterWord); });
}

// Needs an active pane, which the filter in followWordPane() has checked.
void CqvDeskView::fulfil(WordWish wish)
{
    // Without a highlighted word there is nothing the wish could refer to. The user is told in the
    // status line, without a box to close, and the list is cleared.
    if (!(active->GetSelectionFlags() & model::SelectionFlag::Highlight)) {
        CmsgApi::instance().Display(window(), MessageKind::StatusLine | MessageKind::Warning,
                                    u"訳語対応されていません。");
        active->Execute(CommandId::ClearEquivalentList);
        return;
    }
    const EquivalentPane& pane = services.equivalentPane();
    switch (wish) {
    case WordWish::ChooseEquivalent:
        // Whether to learn the choice is left on the active pane before the command starts; the
        // index travels with the command as its value. Parts of speech below go the same way.
        active->learnsChoice = pane.EquivIsCanLearn();
        execute(CommandId::FirstEquivalent, {.value = pane.GetNextEquivIndex()});
        break;
    case WordWish::ForgetEquivalent:
        active->Execute(CommandId::ForgetEquivalent);
        break;
    case WordWish::ChoosePartOfSpeech:
        active->learnsChoice = pane.HinshiIsCanLearn();
        execute(CommandId::FirstPartOfSpeech, {.value = pane.GetNextHinshiIndex()});
        break;
    case WordWish::ForgetPartOfSpeech:
        active->Execute(CommandId::ForgetPartOfSpeech);
        break;
    }
}

void CqvDeskView::showWordMenu(const WordMenu& words)
{
    // The callback may come when the view has no active pane any more, hence the check.
    auto* menu = new WordPopup(activeWidget(), activeWidget()->viewport(), [this] {
        if (active)
            active->ClearHighlights(true); // the word was not meant
    });
    // The title is a disabled entry: it can be read but not chosen.
    menu->addAction(menuText(words.title))->setEnabled(false);
    menu->addSeparator();
    int place = 0;
    for (const std::u16string& choice : words.choices) {
        // Choices are told apart by their command alone: the third one gets the command at place
        // 2, counted from words.first. Their order must therefore match that of the commands.
        const CommandId id = commandAt(words.first, place++);
        QAction* action = mainFrame().commandBars().addCommand(*menu, id, menuText(choice));
        if (id == words.first) { // what the sentence has now
            action->setCheckable(true);
            action->setChecked(true);
        }
    }
    if (!words.note.empty()) {
        menu->addSeparator();
        menu->addAction(menuText(words.note))->setEnabled(false);
    }
    constexpr int gap = 2;
    // If the word has no position on the display, a default point takes its place and the menu
    // still opens.
    const auto at = active->display().PosToPoint(words.word).value_or(CeditNDispPair::Point());
    menu->popup(activeWidget()->mapToGlobal(QPoint(int(at.x), at.y + activeWidget()->lineHeight() + gap)));
    // With the keyboard grabbed, the first letter would miss the input method. The menu gets its keys anyway.
    if (QWindow* window = menu->windowHandle())
        window->setKeyboardGrabEnabled(false);
}

void CqvDeskView::clearTermSearch()
{
    // All views share the pane of the main frame. A view in the background would otherwise wipe
    // out the results of the one in front.
    if (mainFrame().GetActiveView() == this)
        services.equivalentPane().ClearYougoSearchResult();
}

bool CqvDeskView::showOriginalText(const std::string& text)
{
    return CeditSetOriginalDlg(window(), platform::toQString(text)).run();
}

std::optional<int> CqvDeskView::chooseInterpretation(const std::vector<std::string>& translations)
{
    QStringList texts;
    for (const std::string& translation : translations)
        texts += platform::toQString(translation);
    CeditOtherUnderstandDlg dialog(window(), texts, activeWidget()->textFont(direction() == DirectionEJ));
    // The empty optional keeps a cancelled dialog apart from choice 0, which is a valid answer.
    return dialog.run() ? std::optional(dialog.chosen()) : std::nullopt;
}

std::optional<std::string> CqvDeskView::chooseSynonym(const std::string& word)
{
    Cthes thesaurus;
    // Any result but 1 counts as no choice, and the word is then not asked for.
    return thesaurus.createSylmar(this, services.settings().GetSystemPath(), word) == 1
               ? std::optional(thesaurus.GetWord())
               : std::nullopt;
}

// The user confirms the new dictionaries in the settings, or the old ones come back.
void CqvDeskView::chooseTechnicalDictionaries()
{
    CdataDocParam& settings = *frame().documentSettings();
    const KeptSettings change(frame()); // the choice itself is part of it
    // Copied before the first dialog runs, as that one works directly on the document's settings.
    DdataDocParamDictInfo before = settings.dictionaries;
    // The second dialog opens only if the first was confirmed. If the second is refused, the old
    // dictionaries are put back; a cancelled first dialog leads to no exchange here.
    if (CtdicAutoSelectDlg(window(), *active, settings).run() && !services.editDictionarySettings())
        settings.ExchangeDictInfo(before, true);
}

// Defined words

DefwordDocument CqvDeskView::definedWords() const
{
    // The frame must have a document and its settings a set of defined words: neither is checked
    // here.
    return {static_cast<CdefwordMgr&>(*frame().documentSettings()->definedWords), *active,
            frame().document()->title()};
}

void CqvDeskView::editDefinedWords()
{
    DefwordDialogs::ShowSetupDlg(window(), definedWords());
    // The dialog had the focus; this gives it back so that typing goes on in the text. The methods
    // below end in the same way, whatever the user answered.
    takeFocus();
}

void CqvDeskView::registerDefinedWord(const std::string& headword, const std::string& translation)
{
    DefwordDialogs::RegisterWord(window(), definedWords(), {headword, translation, {}});
    takeFocus();
}

void CqvDeskView::extractDefinedWords()
{
    DefwordDialogs::ExtractAndSetup(window(), definedWords());
    takeFocus();
}

void CqvDeskView::extractTerms()
{
    (void)CtoolYougoExtractDlg(window(), {services, *this, *active}, frame().document()->title()).run();
    takeFocus();
}
