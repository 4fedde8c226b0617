/*
 * Carries a translation request from a running search to the editor and brings text and phrase
 * tables back. The search counts positions in UTF-16 characters and the editor in code page 932
 * bytes, so Answer() converts both ways around HostTranslate(). That one uses the callback if
 * there is one, else it posts a request to the notification window and waits. The wait ends
 * through SetDone() or Cancel(), which share two flags, a mutex and a condition with it.
 */
#include "transmem/pane/host_translation.h"

#include "outside/morvane/engine_parameter.h"
#include "platform/text/cp932.h"
#include "transmem/api/search_notification.h"
#include "transmem/text/phrases.h"

#include <QCoreApplication>
#include <QThread>

namespace {

constexpr int BufferSize = 10240;

// A table has the number of phrases and three values for each of them.
EnginePhrases fromTable(const std::int16_t* table)
{
    EnginePhrases phrases;
    // Phrase i takes the values 3i+1 to 3i+3, so a table that begins with 2 is read up to index 6.
    // The second bound keeps a wrong count from reading past the table, and a null table gives no
    // phrases.
    for (int i = 0; table && i < table[0] && 3 * i + 3 < TmPositionListSize; ++i)
        phrases.push_back({table[3 * i + 1], table[3 * i + 2], table[3 * i + 3]});
    return phrases;
}

void toTable(const EnginePhrases& phrases, std::int16_t* table)
{
    // Without phrases the table keeps what it held, its count included.
    if (!table || phrases.empty())
        return;
    // Phrases beyond the maximum are dropped, and the count written first is that of the triples
    // that follow: two phrases fill seven values.
    const std::size_t count = std::min(phrases.size(), MaxEnginePhrases);
    *table++ = std::int16_t(count);
    for (std::size_t i = 0; i < count; ++i) {
        *table++ = phrases[i].code;
        *table++ = phrases[i].start;
        *table++ = phrases[i].end;
    }
}

const char* textOrNull(const std::string& text)
{
    return text.empty() ? nullptr : text.c_str();
}

} // namespace

void HostTranslation::Answer(mavo::TmSearchProgressEventArgs& request)
{
    for (const auto& language : {request.SourceLanguage, request.TargetLanguage})
        if (language)
            request.Succeeded = mavo::TmLanguageUtil::IsEnglishOrJapanese(*language);
    // Without a pattern pointer the request is over once the languages are checked, and the editor
    // is not asked.
    if (!request.Reserved2)
        return;

    const auto wide = [](const char16_t* text) { return std::u16string(text ? text : u""); };
    const std::u16string text = wide(request.Text.value_or(nullptr));
    const std::u16string pattern = wide(reinterpret_cast<const char16_t*>(*request.Reserved2));
    auto* const textPhrases = reinterpret_cast<std::int16_t*>(request.Reserved3.value_or(0));
    auto* const translationPhrases = reinterpret_cast<std::int16_t*>(request.Reserved4.value_or(0));
    const std::string narrow = platform::toCp932(text).text, narrowPattern = platform::toCp932(pattern).text;
    // The tables are rewritten in place. A Japanese character such as 原 has two bytes in code page
    // 932, so the position behind 原文 is 2 in characters and 4 in bytes.
    if (textPhrases)
        mavo::PhraseUtil::ToBytePositions(text, textPhrases);
    if (translationPhrases && !pattern.empty())
        mavo::PhraseUtil::ToBytePositions(pattern, translationPhrases);

    const Text translation =
        HostTranslate(textOrNull(narrow), textOrNull(narrowPattern), textPhrases, translationPhrases);
    request.Result = translation.result;
    request.Translation = platform::fromCp932(translation.text);

    if (textPhrases)
        mavo::PhraseUtil::ToCharacterPositions(narrow, textPhrases);
    // The table may now describe the translation instead of the pattern, so the way back is
    // measured on the translated text.
    if (translationPhrases && !translation.text.empty())
        mavo::PhraseUtil::ToCharacterPositions(translation.text, translationPhrases);
}

HostTranslation::Text HostTranslation::HostTranslate(const char* text, const char* pattern,
                                                     std::int16_t* textPhrases,
                                                     std::int16_t* translationPhrases)
{
    if (host.callback) {
        std::string buffer(BufferSize, '\0');
        const int result = host.callback(text, 0, text, pattern, BufferSize, buffer.data(), textPhrases,
                                         translationPhrases, host.data);
        // The last byte is set to zero so that the text ends inside the buffer even if the
        // callback filled it. Returning c_str() then copies only up to the first zero, not all
        // 10240 bytes.
        buffer.back() = '\0';
        return {result, buffer.c_str()};
    }
    auto request = std::make_unique<CMorvaneParam>();
    request->SetTranslateOriginalText(0, text ? text : "");
    request->SetTranslatePhraseOrg(fromTable(textPhrases));
    request->SetTranslatePhraseTrs(fromTable(translationPhrases));
    request->SetParamData(host.engine);
    const int result = RequestHostTranslation(request);
    // The pointer is null when the wait ended without an answer. There is nothing to read then,
    // and the result code goes back with an empty text.
    if (!request)
        return {result, {}};
    toTable(request->GetTranslatePhraseTrs(), translationPhrases);
    return {result, request->GetTranslateText()};
}

int HostTranslation::RequestHostTranslation(std::unique_ptr<CMorvaneParam>& request)
{
    constexpr int Failed = -1;
    request->SetClientWnd(host.pane);
    {
        // This must come before the request is posted. Later it could wipe out a quick answer, and
        // without it the answer to an earlier request would end this wait at once.
        const std::lock_guard lock(guard);
        isDone = false;
    }
    bool isAsked = false;
    // The window pointer may only be read in the thread of the windows, so the test and the
    // posting both happen there.
    const bool isCalled = calls.run([&] {
        isAsked = host.notificationWindow;
        if (isAsked)
            QCoreApplication::postEvent(host.notificationWindow,
                                        new SearchNotification(TmSearchNotify::Translate, request.get()));
    });
    if (!isCalled || !isAsked)
        return Failed;
    WaitForAnswer();
    // An answer counts even if a cancel came as well. Without one the request is given up and the
    // caller's pointer becomes null, which HostTranslate() tests.
    if (isDone)
        return request->GetResultCode();
    (void)request.release(); // the editor may still write into it
    return Failed;
}

void HostTranslation::WaitForAnswer()
{
    std::unique_lock lock(guard);
    // A search thread can sleep here. The condition is tested before sleeping and after each
    // wake-up, so an answer that came early is not missed.
    if (QThread::currentThread() != QCoreApplication::instance()->thread()) {
        changed.wait(lock, [this] { return isDone || isCancelled; });
        return;
    }
    // The answer comes through this thread's own events.
    while (!isDone && !isCancelled) {
        // The lock is released while events run, because SetDone() may be called from one of them
        // and takes the same mutex, which would block this thread for good.
        lock.unlock();
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        lock.lock();
    }
}

void HostTranslation::SetDone()
{
    const std::lock_guard lock(guard);
    isDone = true;
    changed.notify_all();
}

void HostTranslation::Cancel()
{
    // The flag set below is not reset by anything, so a later wait ends at once too.
    calls.cancel();
    const std::lock_guard lock(guard);
    isCancelled = true;
    changed.notify_all();
}
