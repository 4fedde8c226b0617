/*
 * Supplies the creator and date that new entries carry, taken from the application's settings at
 * the moment of each call, and renders an entry as text, one line per language and a third for its
 * origin.
 */
#include "transmem/application/entry_information.h"

#include "platform/system/time.h"
#include "platform/text/cp932.h"
#include "transmem/application/trans_mem_app.h"

std::string CreatorOfNewEntries()
{
    const CTransMemApp& application = CTransMemApp::GetInstance();
    return application.settings.usesLogonName ? application.logonName : application.settings.userName;
}

std::int64_t DateOfNewEntries()
{
    const TmPaneSettings& settings = CTransMemApp::GetInstance().settings;
    if (settings.usesCurrentTime)
        return platform::currentTime();
    // A copy, since ConvertDate takes its text by non-const reference. Because &date is passed, it
    // fills date and leaves the text alone; a malformed or impossible date ends as 0.
    std::string text = settings.registrationTime;
    std::int64_t date = 0;
    return CTransMemApp::ConvertDate(text, &date) == CTransMemApp::DateResult::Valid ? date : 0;
}

std::u16string DescribeTmEntry(const mavo::TmEntry& entry)
{
    std::u16string text;
    for (const mavo::TmLanguage language : {mavo::TmLanguage::English, mavo::TmLanguage::Japanese})
        text +=
            mavo::DisplayName(mavo::TmLanguageNames(), language) + u" : " + entry.GetText(language) + u"\r\n";
    return text + u"登録情報 : " + platform::fromCp932(CTransMemApp::ConvertDate(entry.GetDate())) + u" : " +
           entry.GetCreatorName() + u" : " + entry.GetDocumentName() + u" : " + entry.GetComment() + u" : " +
           mavo::DisplayName(mavo::TmTranslationNames(), entry.GetTranslationKind());
}
