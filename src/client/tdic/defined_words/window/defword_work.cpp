/*
 * Runs extraction and assignment behind a progress window and turns their outcomes into messages.
 * Each task builds its worker, passes it to runWithProgress with a callback from shownBy, and gets
 * the result back when the work has ended. Callers receive terms, a list or nothing, and need not
 * tell the user about a stop or an error again.
 */
#include "client/tdic/defined_words/window/defword_work.h"

#include "platform/window/progress.h"
#include "platform/window/stored_text.h"

using platform::BoxButton;
using platform::BoxIcon;
using platform::Progress;
using platform::ProgressTexts;

namespace {

// Tells the window only what it shows otherwise than before: there are many steps.
DefwordProgress shownBy(Progress& progress)
{
    // The last value shown lives in the callback itself, hence mutable. It starts at -1 so that
    // the first step is reported even at 0. The progress object is held by reference and must
    // outlive the callback.
    return [&progress, shown = std::int64_t(-1)](std::int64_t done, std::int64_t total) mutable {
        // Counts hundredths of a percent: 37 of 800 gives 370000 / 800 = 462, shown as 4.62. The
        // remainder is padded to two digits, so 5 becomes 0.05 and not 0.5. A total of 0 counts as
        // 0 and avoids a division by zero.
        const std::int64_t hundredths = total > 0 ? done * 10000 / total : 0;
        // Even when there is nothing new to show, the stop button is asked, so a stop takes effect
        // between two visible steps.
        if (hundredths == shown)
            return !progress.isStopped();
        shown = hundredths;
        return progress.report(hundredths, 10000,
                               u"%1.%2％"_qs.arg(hundredths / 100).arg(hundredths % 100, 2, 10, QChar(u'0')));
    };
}

ProgressTexts assignmentTexts(const QString& phase)
{
    return {.title = u"訳振り処理"_qs,
            .message = phase,
            .stop = u"中止"_qs,
            .patience = 0,
            .number = 803,
            .messageId = 6576,
            .barId = 6575,
            .detailId = 6577};
}

const QString assigning = u"訳振り処理中："_qs;

// Lets only a finished result through. A stop and an error each get their message here and become
// nullopt, so callers just test whether there is a value.
std::optional<DefwordAssignment> told(QWidget* owner, DefwordAssignment result)
{
    if (result.outcome == DefwordAssignment::Done)
        return result;
    ShowDefwordMessage(owner,
                       result.outcome == DefwordAssignment::Stopped ? u"訳振り処理が中断されました。"_qs
                                                                    : u"訳振り中にエラーが発生しました。"_qs,
                       BoxIcon::Warning);
    return std::nullopt;
}

} // namespace

void ShowDefwordLimitMessage(QWidget* owner)
{
    // The number 256 is written into the text, here and in AddDefwordCandidates; it has to follow
    // the limit that isFull() applies.
    ShowDefwordMessage(owner, u"定義語の登録は256件までです。\nこれ以上登録できません。"_qs,
                       BoxIcon::Warning);
}

bool ConfirmDefwordOverwrite(QWidget* owner, const std::string& headword)
{
    const QString text = u"\"%1\" は、すでに登録されています。\n内容を上書きしますか？"_qs;
    // Only Yes overwrites; whatever else comes back counts as a refusal.
    return ShowDefwordMessage(owner, text.arg(platform::toQString(headword)), BoxIcon::Information,
                              {BoxButton::Yes, BoxButton::No}) == BoxButton::Yes;
}

std::vector<std::string> ExtractDefwords(QWidget* owner, const DefwordDocument& document)
{
    const auto& patterns = extractionPatterns(document.app(), document.direction());
    // Having no patterns is reported as an error, before any sentence is copied or a progress
    // window opens.
    if (patterns.empty()) {
        ShowDefwordMessage(owner, u"定義語の抽出中にエラーが発生しました。"_qs, BoxIcon::Warning);
        return {};
    }
    const CdataNBase& text = document.pane.model();
    std::vector<std::string> sentences;
    // Sentences are numbered from 1, so the last number is included. Their texts are copied for
    // the extractor, which may run in another thread; the patterns it holds only by reference.
    for (int n = 1; n <= text.GetSentCount(); ++n)
        sentences.push_back(text.GetDisplayText(model::atSentence(n), model::Side::Source));
    const CdefwordExtractor extractor(document.direction(), std::move(sentences), patterns);
    const ProgressTexts texts{.title = u"定義語の抽出"_qs,
                              .message = u"抽出処理："_qs,
                              .stop = u"中止"_qs,
                              .patience = 0,
                              .number = 802,
                              .barId = 6572,
                              .detailId = 6573};
    // No value means stopped, an empty list means that nothing was found. The two get different
    // messages, but the caller sees an empty list for both.
    const auto found = runWithProgress(
        owner, texts, [&extractor](Progress& progress) { return extractor.Run(shownBy(progress)); });
    if (!found)
        ShowDefwordMessage(owner, u"定義語の抽出処理が中断されました。"_qs, BoxIcon::Warning);
    else if (found->empty())
        ShowDefwordMessage(owner, u"定義語は抽出されませんでした。"_qs, BoxIcon::Information);
    return found.value_or(std::vector<std::string>());
}

void AddDefwordCandidates(QWidget* owner, CdataDefinedWordList& words, const std::vector<std::string>& terms)
{
    for (std::size_t i = 0; i < terms.size(); ++i) {
        // Tested before the limit: a term that is already there needs no room, so a full list
        // causes no message unless a new term turns up.
        if (words.IndexOf(terms[i]))
            continue;
        if (words.isFull()) {
            const QString left = i == 0 ? u"抽出したデータは無視されます。"_qs
                                        : u"%1件目以降の抽出データは無視されます。"_qs.arg(i);
            ShowDefwordMessage(owner, u"定義語の登録は256件までです。\n"_qs + left, BoxIcon::Warning);
            return;
        }
        words.AddCopy({terms[i], {}, {}});
    }
}

std::optional<CdataDefinedWordList> AssignDefwords(QWidget* owner, const DefwordDocument& document,
                                                   const CdataDefinedWordList& words)
{
    const CdefwordAssignor assignor(translationTable(document.app(), document.direction()),
                                    document.features());
    // The worker and the words are captured by reference, which holds because they stay in place
    // until runWithProgress has returned.
    const auto result =
        told(owner, runWithProgress(owner, assignmentTexts(assigning), [&](Progress& progress) {
                 return assignor.Run(words, shownBy(progress));
             }));
    return result ? std::optional(result->words) : std::nullopt;
}

std::optional<DefwordAssignment> AssignDefwordsFromFile(QWidget* owner, const DefwordDocument& document,
                                                        const CdataDefinedWordList& words,
                                                        const platform::Path& file,
                                                        CdefwordAssignorWithFile::Format format)
{
    const CdefwordAssignorWithFile assignor(file, format, document.direction(), document.features());
    return told(owner,
                runWithProgress(owner, assignmentTexts(u"ファイルを解析中："_qs), [&](Progress& progress) {
                    // The window opens with the message for reading the file; the last callback
                    // changes it to the one for assigning once the assignor calls it.
                    return assignor.Run(words, shownBy(progress), [&] { progress.setMessage(assigning); });
                }));
}
