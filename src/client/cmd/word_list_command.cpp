/*
 * Writes two lists drawn from the document's source text to files: its unknown words and its word
 * frequencies. Exec() first makes sure that the pane, engine, document settings and dictionary
 * tools exist, so the methods use them unchecked. Unknown words are collected through the pane
 * under an engine lock, then written as dictionary source lines. Frequencies are left to the
 * dictionary tools, which work on a temporary copy of the source. Both ways end with an offer to
 * open the file.
 */
#include "client/cmd/word_list_command.h"

#include "client/cmd/written_text.h"
#include "client/data/document_settings/doc_param.h"
#include "client/data/settings/app_param.h"
#include "client/edit/desk_edit.h"
#include "client/tdic/dictionaries/dictionary_tools.h"
#include "outside/grenvo/source/dictionary_source.h"
#include "outside/kelpra/message_ids.h"
#include "platform/text/cp932.h"
#include "platform/window/command_ids.h"

#include <unordered_set>

using model::Side;

namespace {

constexpr unsigned Status = MessageKind::StatusLine, Failure = MessageKind::Box | MessageKind::Error;

void say(unsigned kind, std::u16string text)
{
    CmsgApi::instance().Display(nullptr, kind, std::move(text));
}

std::u16string number(int value)
{
    return platform::fromUtf8(std::to_string(value));
}

// Keeps others from using the engine in between.
class EngineLock
{
public:
    // The outcome is remembered, because the destructor may release only a lock that was really
    // obtained here.
    explicit EngineLock(CMorvaneBase& engine) : engine(engine), isLocked(engine.Request(EngineRequest::Lock))
    {}
    ~EngineLock()
    {
        if (isLocked)
            engine.Request(EngineRequest::UnLock);
    }
    // A copy would release the same lock a second time.
    EngineLock(const EngineLock&) = delete;
    EngineLock& operator=(const EngineLock&) = delete;
    explicit operator bool() const { return isLocked; }

private:
    CMorvaneBase& engine;
    const bool isLocked;
};

void showEngineError(int code)
{
    CmsgApi& messages = CmsgApi::instance();
    if (const auto known = CmsgApi::GetId(code).id)
        messages.Display(nullptr, Failure, *known);
    else
        messages.Display(nullptr, Failure, MessageId::EngineError, {code});
}

} // namespace

std::span<const CcmdWordLists::Operation> CcmdWordLists::operations()
{
    using enum CommandId;
    // Static, as the returned span points into the table and outlives the call.
    static constexpr Operation table[] = {
        {WriteUnknownWords, WriteUnknownWords,
         [](CcmdWordLists& command, CqvDeskEdit& pane) { command.WriteUnknownWords(pane); }},
        {WriteWordFrequencies, WriteWordFrequencies,
         [](CcmdWordLists& command, CqvDeskEdit& pane) { command.WriteFrequencies(pane); }},
    };
    return table;
}

void CcmdWordLists::Exec(CommandId id, const CcmdParam& parameter)
{
    if (!GetEdit() || !GetEngine() || !GetDocParam() || !services.dictionaryTools())
        return;
    DocumentCommand::Exec(id, parameter);
    if (CommandView* view = GetView())
        view->takeFocus();
}

// Unknown words

void CcmdWordLists::WriteUnknownWords(CqvDeskEdit& pane)
{
    pane.ClearMarkedSentence();
    const model::TextPosition caret = pane.GetCaretPos();
    if (caret.side != Side::Source)
        return;
    const auto words = getUnknownWordList(pane);
    // Restores the caret before the result is looked at, so that a cancelled search leaves it in
    // place too.
    pane.MoveCaret(caret);
    // None means that the search did not finish; an empty list means that it did and found
    // nothing. Only the latter may be reported as a result.
    if (!words)
        return;
    if (words->empty())
        return say(Status, u"未知語はありません。");
    say(Status,
        u"最後まで未知語検索を行いました。未知語は " + number(int(words->size())) + u" 個ありました。");
    const int direction = GetTranKind();
    const auto file = services.dictionaryTools()->askSourceFile(direction);
    if (!file)
        return;
    std::string text;
    // Each word goes from CP932 through UTF-16 to UTF-8 and becomes an entry with only a headword.
    for (const std::string& word : *words)
        text += dictionary::sourceLine({.headword = platform::toUtf8(platform::fromCp932(word))},
                                       direction == DirectionEJ);
    // A true result means failure.
    if (dictionary::writeText(*file, text))
        return say(Failure, u"未知語リスト出力に失敗しました。");
    OfferToOpen(u"未知語リスト出力が終了しました。\r\n" + file->u16string() + u" をメモ帳で開きますか?",
                *file);
}

std::optional<std::vector<std::string>> CcmdWordLists::getUnknownWordList(CqvDeskEdit& pane)
{
    const EngineLock lock(*GetEngine());
    if (!lock) {
        showEngineError(GetEngine()->GetResultCode());
        return std::nullopt;
    }
    const int last = pane.GetNumberedCount();
    std::vector<std::string> words;
    std::unordered_set<std::string> known;
    bool isComplete = false;
    const auto search = [&](const DictionaryTools::Report& report) {
        CqvDeskEdit::UnknownWordPosition position;
        // Relies on FindUnknownWord() moving the position on, even when a sentence has no more
        // unknown words; otherwise only cancelling or an error would end the loop. Searching just
        // to the end of a sentence brings control back here, so that progress is shown and
        // cancelling works.
        while (position.sentence <= last) {
            if (!report(position.sentence,
                        number(last) + u" 文中 " + number(position.sentence) + u" 文目を処理しています..."))
                return say(Status, u"キャンセルされました。");
            std::string word;
            const int result = pane.FindUnknownWord(position, word, CqvDeskEdit::SearchUntil::SentenceEnd);
            if (result < 0)
                return;
            // The set rejects repeated words while the vector keeps the order of finding: "foo",
            // "bar", "foo" gives "foo", "bar".
            if (result > 0 && known.insert(word).second)
                words.push_back(word);
        }
        // Reached only when the loop runs out. Cancelling and errors leave by return, so a partial
        // list is never handed on.
        isComplete = true;
    };
    // The search writes to local variables by reference, so it must have ended when this call
    // returns.
    services.dictionaryTools()->showProgress(u"未知語検索処理中", last, search);
    return isComplete ? std::optional(words) : std::nullopt;
}

// Frequencies

void CcmdWordLists::WriteFrequencies(const CqvDeskEdit& pane)
{
    // Has to live until writeFrequencies() has read the text from it.
    const platform::TemporaryFolder folder;
    const platform::Path text = folder.path() / "text";
    platform::Path proposal = services.settings().GetUserPath() / GetView()->documentPath();
    // Must come before the suffix: "report.txt" becomes "report" and then "report_Quess.txt". The
    // other way round, the new ending would be cut off again.
    proposal.replace_extension();
    proposal += "_Quess.txt";
    if (pane.SaveSourceTextFile(text) < 0)
        return;
    say(Status, u""); // to the user nothing is saved yet
    const std::optional<platform::Path> file = services.dictionaryTools()->writeFrequencies(
        GetTranKind(), GetDocParam()->dictionaries.active, text, proposal);
    // No path ends the command silently, whereas an empty path stands for a failed output.
    if (!file)
        return;
    if (file->empty())
        return say(Failure, u"頻度リスト出力に失敗しました。");
    OfferToOpen(u"頻度リスト出力が終了しました\r\n" + file->u16string() + u" をメモ帳で開きますか?", *file);
}
