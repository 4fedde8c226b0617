/*
 * Runs the English check from the caret's sentence to the end of the document, and carries out the
 * commands that the checker sends back meanwhile to select or replace a word. Both sides share the
 * checker object, which holds the sentence, the span, the replacement and the stop flag. Events
 * are let through during a check, so the loop reaches the document through Checked, which notices
 * when the view is gone. The syntax analysis is separate and only hands stored data to the view.
 */
#include "client/cmd/tool_command.h"

#include "client/cmd/command_classes.h"
#include "client/data/document_settings/doc_param.h"
#include "client/edit/desk_edit.h"
#include "client/tool/check/english_checker.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "outside/morvane/morvane.h"
#include "platform/window/command_ids.h"

#include <algorithm>
#include <utility>

using model::atSentence;
using model::Side;

std::span<const CcmdTool::Operation> CcmdTool::operations()
{
    using enum CommandId;
    static constexpr Operation table[] = {
        {AnalyseSyntax, AnalyseSyntax,
         [](CcmdTool& command, CqvDeskEdit& pane) { command.ShowSyntax(pane); }},
        {CheckEnglish, CheckEnglish,
         [](CcmdTool& command, CqvDeskEdit&) {
             // Since events are handled during a check, this command can come again; isRunning
             // keeps a second check from starting inside the first.
             if (EnglishChecker* checker = command.services.englishChecker(); checker && !checker->isRunning)
                 command.EnglishCheck(*checker);
         }},
        {SelectCheckedWord, SelectCheckedWord,
         [](CcmdTool& command, CqvDeskEdit& pane) {
             if (const EnglishChecker* checker = command.services.englishChecker())
                 command.SelectCheckSpan(pane, *checker);
         }},
        {ReplaceCheckedWord, ReplaceCheckedWord,
         [](CcmdTool& command, CqvDeskEdit& pane) {
             if (EnglishChecker* checker = command.services.englishChecker())
                 command.ReplaceCheckSpan(pane, *checker);
         }},
    };
    return table;
}

namespace {

// Documents are cut into sentences also behind colons and semicolons.
bool endsOpen(std::string_view sentence)
{
    // Blanks at the end do not count: "as follows: " is open, while "Done." and an empty text are
    // not.
    const std::string_view text = platform::trimText(sentence);
    return !text.empty() && std::string_view(":;,").find(text.back()) != std::string_view::npos;
}

} // namespace

Side CcmdTool::englishSide() const
{
    // English is the source when translating from English, otherwise the translation.
    return GetTranKind() == DirectionEJ ? Side::Source : Side::Target;
}

// The document during a check. The user goes on working in between, and may even close it.
class CcmdTool::Checked : public CheckedView
{
public:
    Checked(CommandServices& services, CommandView& view, Side side)
        : services(services), view(view), side(side), life(view.lifetime())
    {}

    // The view may be touched only while its lifetime token exists, so that is tested first.
    // Callers must ask again after anything that lets events through and not keep the pointer.
    CqvDeskEdit* pane() const { return life.expired() ? nullptr : view.GetEdit(); }
    // A closed document gives an empty text. EnglishCheck relies on this: no lead byte is found in
    // it, so the question, which needs a pane, is not reached.
    std::string textOf(int sentence) const
    {
        return pane() ? pane()->model().GetDisplayText(atSentence(sentence), side) : std::string();
    }

    void sendCommand(CommandId id) override
    {
        if (pane())
            runCommandObject(id, services, &view);
    }
    // Events go first and the comparison follows, so that an edit or a closing made in between is
    // seen. False means that the checked text no longer stands there.
    bool isStillThere(const std::string& text) override
    {
        services.letEventsThrough();
        return pane() && this->text() == text;
    }
    std::string text() const override { return textOf(sentence); }

    int sentence = 0;

private:
    CommandServices& services;
    CommandView& view;
    const Side side;
    const std::weak_ptr<const void> life;
};

void CcmdTool::EnglishCheck(EnglishChecker& checker)
{
    CommandView& view = *GetView();
    Checked checked(services, view, englishSide());
    const int kind = GetDocParam() ? GetDocParam()->check.grammar : 0;
    // A flag left from a stopped check would end the loop before its first sentence.
    checker.DuckStopFlag = false;
    checker.isRunning = true;
    // Set at the first sentence with a lead byte, so that the question comes only once in a check.
    bool isAsked = false;
    // The pane and the sentence count are fetched anew on each turn, because the user may have
    // closed or changed the document during the last one.
    for (int sentence = checked.pane()->GetCaretSentence();
         !checker.DuckStopFlag && checked.pane() && sentence <= checked.pane()->GetNumberedCount();
         ++sentence) {
        checker.sentence = checked.sentence = sentence;
        const std::string text = checked.text();
        // If the sentence before ends open, this one is a continuation and not a beginning. With
        // "We need:" before it, "two pens" counts as continued.
        checker.isContinued = endsOpen(checked.textOf(sentence - 1));
        checker.DuckCheckText(checked, CommandId::SelectCheckedWord, CommandId::ReplaceCheckedWord, text, 0,
                              int(text.size()), kind);
        // The characters may have come with a correction.
        if (!checker.DuckStopFlag && std::ranges::any_of(checked.text(), platform::isLeadByte) &&
            !std::exchange(isAsked, true))
            checker.DuckStopFlag = !isCheckWanted(*checked.pane(), sentence);
    }
    // Reset before the test for the pane, so that closing the document does not leave the checker
    // marked as busy. In that case no closing message is shown.
    checker.isRunning = false;
    CqvDeskEdit* pane = checked.pane();
    if (!pane)
        return;
    pane->ClearHighlights(true);
    CmsgApi& messages = CmsgApi::instance();
    if (checker.DuckStopFlag)
        messages.Display(pane->window().messageOwner(), MessageKind::Box | MessageKind::Warning,
                         u"チェックはユーザーによって中断されました。");
    else
        messages.Display(pane->window().messageOwner(), MessageKind::Box, u"チェックは正常に終了しました。");
}

// Sentences with Japanese characters are left out. The user is asked at the first one.
bool CcmdTool::isCheckWanted(CqvDeskEdit& pane, int sentence)
{
    // The whole sentence is selected to show what the question is about.
    const int length = pane.model().GetTextLength(atSentence(sentence), englishSide());
    pane.SetSelection({atSentence(sentence), 0, englishSide()}, {atSentence(sentence), length, englishSide()},
                      CqvDeskEdit::CaretTo::End);
    CmsgApi& messages = CmsgApi::instance();
    messages.Display(pane.window().messageOwner(), MessageKind::Question | MessageKind::Warning,
                     u"漢字などの文字が含まれている文は無視されます。\nチェックを継続しますか？");
    // Only No stops the check; another result lets it go on.
    return messages.GetResultCode() != MessagePresenter::Answer::No;
}

void CcmdTool::SelectCheckSpan(CqvDeskEdit& pane, const EnglishChecker& checker)
{
    // Equal ends mean that there is no word to show, so the highlights are taken away.
    if (checker.DuckSelStart == checker.DuckSelEnd)
        return pane.ClearHighlights(true);
    const model::LineAddress line = atSentence(checker.sentence);
    pane.SetSelection({line, checker.DuckSelStart, englishSide()}, {line, checker.DuckSelEnd, englishSide()},
                      CqvDeskEdit::CaretTo::End);
}

void CcmdTool::ReplaceCheckSpan(CqvDeskEdit& pane, EnglishChecker& checker)
{
    const model::LineAddress line = atSentence(checker.sentence);
    CmsgApi& messages = CmsgApi::instance();
    if (pane.model().HasPhrases(line, englishSide()) &&
        !messages.Ask(pane.window().messageOwner(), MessageId::AskReplaceWithPhrases))
        return;
    // A negative result of the model means failure, and wasReplaced passes the outcome to the
    // checker.
    checker.wasReplaced = pane.model().InsertText(line, checker.DuckSelStart, englishSide(),
                                                  checker.DuckSelEnd - checker.DuckSelStart,
                                                  checker.DuckReplaceText, model::Action::New) >= 0;
}

void CcmdTool::ShowSyntax(CqvDeskEdit& pane)
{
    constexpr std::size_t limit = 64000;
    std::string block;
    // Unreadable data or a block of more than 64000 bytes shows nothing; exactly 64000 still
    // passes.
    if (pane.model().GetSentExtraData(atSentence(pane.GetCaretSentence()), block) < 0 || block.size() > limit)
        return;
    const CMorvaneBase* engine = GetEngine();
    // Without an engine the document's direction of translation takes the place of the engine
    // type.
    GetView()->showSyntax(block, engine ? engine->GetEngineType() : GetTranKind());
}
