#include "transmem/pane/registration.h"

#include "client/project/models/message_box.h"
#include "platform/system/time.h"
#include "platform/text/cp932.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/models/app.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/net_sharing.h"
#include "transmem/search/searcher.h"
#include "transmem/text/pattern_tags.h"

using mavo::TmLanguage;
using platform::fromCp932;

namespace {

std::u16string whatFails()
{
    return u"翻訳メモリエントリーの登録に失敗しました。";
}

std::int64_t registrationDate(const TmPaneSettings& settings)
{
    if (settings.usesCurrentTime)
        return platform::currentTime();
    std::string text = settings.registrationTime;
    std::int64_t date = 0;
    return CTransMemApp::ConvertDate(text, &date) == CTransMemApp::DateResult::Valid ? date : 0;
}

std::shared_ptr<mavo::TmEntry> makeEntry(const TmRegistration& registration)
{
    std::shared_ptr<mavo::TmEntry> entry = mavo::CreateTmEntry();
    for (const TmRegistration::Side& side : registration.sides) {
        entry->SetText(fromCp932(side.text), side.language);
        entry->SetSegmentType(side.segment, side.language);
        entry->SetSegmentPosition(side.position, side.language);
        entry->SetPartOfSpeech(side.part, side.language);
    }
    entry->SetCreatorName(fromCp932(registration.creator));
    entry->SetDate(registration.date);
    entry->SetDocumentName(fromCp932(registration.document));
    entry->SetTranslationKind(registration.isHuman ? mavo::TmTranslation::Human
                                                   : mavo::TmTranslation::Machine);
    entry->SetComment(fromCp932(registration.comment));
    return entry;
}

bool hasTexts(const TmRegistration& registration)
{
    return std::ranges::none_of(registration.sides, [](const TmRegistration::Side& side) {
        return CTransMemApp::TrimText(side.text).empty();
    });
}

} // namespace

TmRegistration MakeRegistration(const std::string& source, const std::string& translation, bool isHuman,
                                TmLanguage sourceLanguage)
{
    const CTransMemApp& application = CTransMemApp::GetInstance();
    const TmPaneSettings& settings = application.settings;
    if (!mavo::TmLanguageUtil::IsEnglishOrJapanese(sourceLanguage))
        sourceLanguage = mavo::TmLanguageUtil::DetectLanguage(fromCp932(source), true);

    TmRegistration registration;
    registration.sides[0] = {.language = sourceLanguage, .text = source};
    registration.sides[1] = {.language = sourceLanguage == TmLanguage::English ? TmLanguage::Japanese
                                                                               : TmLanguage::English,
                             .text = translation};
    registration.isHuman = isHuman;
    registration.hidesNextTime = settings.hidesRegistrationDialog;
    registration.creator = settings.usesLogonName ? application.logonName : settings.userName;
    registration.document = settings.documentName;
    registration.comment = settings.comment;
    registration.date = registrationDate(settings);
    return registration;
}

bool RegisterSentencePair(const std::shared_ptr<mavo::TmMemory>& memory, const TmRegistration& registration,
                          void* owner)
{
    if (!hasTexts(registration))
        throw mavo::Exception(mavo::AppendArgumentEmpty(whatFails()));
    if (!memory)
        throw mavo::Exception(mavo::AppendAccessViolation(whatFails()));
    if (memory->GetFilePath().empty())
        throw mavo::Exception(mavo::AppendFileNameEmpty(whatFails()));

    const std::shared_ptr<mavo::TmEntry> entry = makeEntry(registration);
    const auto existing =
        mavo::FindExactTmEntry(memory, entry, registration.sides[0].language, registration.sides[1].language);
    if (existing && mavo::ShowMessage(BuildOverwriteQuestion(*existing), MessageKind::Question, owner) !=
                        MessagePresenter::Answer::Yes)
        return false;
    mavo::NetSharingAutoUpdate update(memory->GetFilePath());
    memory->AddEntryToEngine(entry, true);
    update.Finish();
    return true;
}

RegisterResult RegisterSentencePairDirect(const TmRegistration& registration)
try {
    const mavo::TmAnalyzePatternTagResult checked = mavo::PatternTagUtil::Analyze(
        fromCp932(registration.sides[0].text), fromCp932(registration.sides[1].text));
    if (!hasTexts(registration) || checked >= mavo::TmAnalyzePatternTagResult::FirstRefusal)
        return RegisterResult::Failed;
    const std::shared_ptr<mavo::TmMemory> memory = mavo::App::GetInstance().GetEntryTmMemory();
    if (!mavo::NetSharingUtil::CanWriteMemory(memory->GetFilePath(), true))
        return RegisterResult::Failed;
    int code = 0;
    if (memory->AddEntry(makeEntry(registration), code, false))
        return RegisterResult::Registered;
    return code == mvtm::EntryExists ? RegisterResult::Exists : RegisterResult::Failed;
} catch (const mavo::Exception&) {
    return RegisterResult::Failed;
}

std::u16string BuildOverwriteQuestion(const mavo::TmEntry& existing)
{
    const auto line = [&](TmLanguage language) {
        return mavo::DisplayName(mavo::TmLanguageNames(), language) + u" : " + existing.GetText(language) +
               u"\r\n";
    };
    return u"同じ対訳文が既に存在します。上書きしますか？\r\n\r\n" + line(TmLanguage::English) +
           line(TmLanguage::Japanese) + u"登録情報 : " +
           fromCp932(CTransMemApp::ConvertDate(existing.GetDate())) + u" : " + existing.GetCreatorName() +
           u" : " + existing.GetDocumentName() + u" : " + existing.GetComment() + u" : " +
           mavo::DisplayName(mavo::TmTranslationNames(), existing.GetTranslationKind());
}
