/*
 * Takes a text through the grammar engine sentence by sentence and carries corrections back into
 * the document. DuckInitGc() sets the files and opens the engine; DuckCheckText() then keeps its
 * position in a Run and calls checkSentence() until the end, a stop or an unknown code. The view
 * is driven through the public members: they are set first, then a command is sent that reads
 * them. Positions count in the checker's copy of the text, so that copy has to match the document,
 * which is asked again before anything is changed.
 */
#include "client/tool/check/english_checker.h"

#include "client/tool/check/check_messages.h"
#include "platform/system/network_paths.h"
#include "platform/text/cp932.h"

#include <algorithm>
#include <filesystem>

using platform::Path;

namespace {

// Also what DuckInitGc() returns when the files exist but the engine does not accept them.
constexpr int MissingFile = -2;

std::u16string failureText(int code, const GrammarEngine::Files& files)
{
    switch (code) {
    case GrammarResult::InvalidData:
        return platform::shownPath(files.dictionary) +
               u" は無効なデータベースファイルなので初期化できません。ロード済"
               u"みのユーザー規則はすべて取り消されました。";
    case GrammarResult::InvalidRules:
        return u"無効なユーザー規則ファイル : " + platform::shownPath(files.rules);
    case GrammarResult::ReadError:
        return u"Read error on file \n" + platform::shownPath(files.rules);
    default:
        return u"未知の GCS 初期化エラー = " + numberText(code);
    }
}

// Why a sentence is passed over; empty for no reason that the user must know.
std::u16string passedOverText(int code)
{
    switch (code) {
    case GrammarResult::TooManyErrors:
        return u"この文は多量のエラーを含んでいるので、処理できません。";
    case GrammarResult::SentenceSkipped:
        return u"この文はスキップします。";
    case GrammarResult::SpellingOnly:
        return u"この文に対して文法チェックをすることができませんでした。スペルチェックのみを行ないます。";
    case GrammarResult::NeedsMemory:
        return u"メモリが不足したため、この文の処理をスキップします。";
    default:
        return {};
    }
}

bool isChecked(int code)
{
    return code == GrammarResult::Done || code == GrammarResult::SpellingChecked;
}

constexpr std::string_view blanks = " \t\r\n";

bool isBlank(char c)
{
    return blanks.find(c) != blanks.npos;
}

// Where as many characters that are no blanks have passed in `after` as before `place` in `before`.
int samePlace(std::string_view before, int place, std::string_view after)
{
    // With "a b c" and place 4, two characters have passed. In "a  b  c" they end at 4, and as the
    // place stood behind a blank, the blanks there are skipped too: 6, again at the "c".
    const std::string_view passed = before.substr(0, std::size_t(place));
    auto characters = passed.size() - std::size_t(std::ranges::count_if(passed, isBlank));
    std::size_t at = 0;
    for (; at < after.size() && characters > 0; ++at)
        characters -= !isBlank(after[at]);
    // With nothing but blanks left the search gives npos, which becomes the end of the text.
    if (!passed.empty() && isBlank(passed.back()))
        at = std::min(after.find_first_not_of(blanks, at), after.size());
    return int(at);
}

// "It is. " gives 6; a sentence of blanks gives 0.
std::size_t lengthWithoutBlanks(std::string_view sentence)
{
    const std::size_t last = sentence.find_last_not_of(blanks);
    return last == sentence.npos ? 0 : last + 1;
}

} // namespace

// The state of one DuckCheckText() call. What is left to check runs from `next` up to, but not
// including, `end`, both counted in `text`.
struct EnglishChecker::Run
{
    CheckedView& view;
    const CommandId select, replace;
    const unsigned mode;
    std::string text; // as the document has it now
    int next, end;
    CheckedSentence sentence{};
    bool again = false; // the sentence at `next` was corrected

    std::string_view rest() const
    {
        return std::string_view(text).substr(std::size_t(next), std::size_t(end - next));
    }
};

EnglishChecker::EnglishChecker(std::unique_ptr<GrammarEngine> engine, CheckDialogs& dialogs)
    : engine(std::move(engine)), dialogs(dialogs)
{}

int EnglishChecker::DuckInitGc(const Path& commonFolder, const Path& userFolder, int strictnessOption)
{
    const Path folder = commonFolder / "sys";
    files = {folder / "gen3mjpa.dat", folder / "genpfjpa.dat", userFolder / "user.gcw"};
    // With an error code exists() does not throw; a file that cannot be looked at counts as
    // missing.
    std::error_code error;
    for (const Path& file : {files.dictionary, files.rules})
        if (!std::filesystem::exists(file, error))
            return MissingFile;
    // Comes last because it opens the engine with `files`. Its 1 for success becomes 0 here.
    return DuckSetCheckLevel(strictnessOption) ? 0 : MissingFile;
}

int EnglishChecker::DuckSetCheckLevel(int option)
{
    constexpr int formal = 1, standard = 2, casual = 3;
    // The engine's numbers run against the option's: 0 becomes 3, 1 becomes 2 and everything else
    // 1.
    const int code = engine->Ginit(files, option == 0 ? casual : option == 1 ? standard : formal);
    if (code != GrammarResult::Done)
        showCheckError(failureText(code, files));
    return code == GrammarResult::Done;
}

int EnglishChecker::DuckCheckText(CheckedView& view, CommandId selectCommand, CommandId replaceCommand,
                                  std::string text, int start, int end, int grammarOption)
{
    Run run{view,
            selectCommand,
            replaceCommand,
            grammarOption ? CheckMode::Grammar : CheckMode::Spelling,
            std::move(text),
            start,
            end};
    engine->begin();
    int result = Checked;
    // The double-byte test is repeated for each sentence, since a correction may have brought such
    // characters in.
    while (result == Checked && run.next < run.end && std::ranges::none_of(run.text, platform::isLeadByte)) {
        // Returns without the closing selection below, whose positions would no longer fit the
        // text.
        if (!view.isStillThere(run.text))
            return Checked;
        // Nothing here clears the flag: while it is set, a later call stops too, before its first
        // sentence.
        result = DuckStopFlag ? int(Stopped) : checkSentence(run);
    }
    // An empty selection at the end takes the mark off the last sentence.
    if (view.isStillThere(run.text))
        select(run, run.end, run.end);
    return result;
}

void EnglishChecker::select(Run& run, int start, int end)
{
    DuckSelStart = start;
    DuckSelEnd = end;
    run.view.sendCommand(run.select);
}

int EnglishChecker::checkSentence(Run& run)
{
    // Both flags hold for this one call: `again` is cleared right after it is read, and a sentence
    // counts as continued only at the very start of the text.
    const unsigned again = run.again ? unsigned(CheckMode::Again) : 0u;
    const unsigned continued = isContinued && run.next == 0 ? unsigned(CheckMode::Continued) : 0u;
    run.again = false;
    const int code = engine->GCS(run.rest(), run.mode | again | continued, run.sentence);
    // The engine's length takes in the blanks behind the sentence. They are left out of the
    // selection and of what is corrected, but are passed over when `next` moves on.
    const std::string_view whole = run.rest().substr(0, std::size_t(run.sentence.length));
    const std::string text(whole.substr(0, lengthWithoutBlanks(whole)));
    select(run, run.next, run.next + int(text.size()));
    if (isChecked(code) && !run.sentence.errors.empty()) {
        ErrorWalk walk(*engine, dialogs, run.sentence, text);
        switch (walk.run([&] { return run.view.isStillThere(run.text); })) {
        case ErrorWalk::End::Corrected:
            correct(run, walk.correctedText());
            // `next` stays where it is, so the loop gives the same sentence to the engine once
            // more.
            run.again = true; // from its start
            return Checked;
        case ErrorWalk::End::Stopped:
            DuckStopFlag = true;
            return Stopped;
        default:
            break;
        }
    } else if (const std::u16string reason = passedOverText(code); !reason.empty() && !again) {
        // Not shown when the sentence comes round again after a correction.
        showCheckError(reason);
    } else if (!isChecked(code) && code != GrammarResult::NothingToCheck && reason.empty()) {
        showCheckError(u"Return code " + numberText(code) + u" received from GCS()");
        // Any result but Checked ends the loop, so an unknown code becomes the result of the whole
        // check.
        return code;
    }
    run.next += run.sentence.length;
    return Checked;
}

void EnglishChecker::correct(Run& run, const std::string& corrected)
{
    // Cleared before the command is sent, so that a replacement that does not take place is not
    // mistaken for an earlier one that did.
    wasReplaced = false;
    DuckReplaceText = corrected;
    if (run.view.isStillThere(run.text))
        run.view.sendCommand(run.replace);
    if (!wasReplaced) { // the user wants the sentence as it was, or nobody can change it
        // The sentence still comes round again, with these decisions in the `sentence` that the
        // engine is handed. Errors without a decision keep None.
        for (GrammarError& error : run.sentence.errors)
            if (error.decision != GrammarError::Decision::None)
                error.decision = GrammarError::Decision::Skipped;
        return;
    }
    // The selection is still the one that checkSentence() made. If it runs from 10 to 15 and the
    // correction has 7 characters, the corrected part ends at 17 and an `end` of 40 moves to 42.
    const int length = DuckSelEnd - DuckSelStart, correctedEnd = DuckSelStart + int(corrected.size());
    run.text.replace(std::size_t(DuckSelStart), std::size_t(length), corrected);
    std::string now = run.view.text();
    // The copy now has the correction but not the blanks that the document may have changed, so
    // each position is carried over by samePlace(). The copy is replaced last, as all three still
    // count in it.
    run.end = samePlace(run.text, run.end + int(corrected.size()) - length, now);
    run.next = samePlace(run.text, run.next, now);
    select(run, run.next, samePlace(run.text, correctedEnd, now));
    run.text = std::move(now);
}
