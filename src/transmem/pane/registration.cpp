/*
 * Builds registrations from the settings and stores them as entries, either one with a question to
 * the user or many at once without one. Both ways make their entries with makeEntry() and refuse
 * pairs with a blank side. The single way reports failures by exceptions, the other by one result
 * for each registration. In a registration side 0 is the source and side 1 the translation.
 */
#include "transmem/pane/registration.h"

#include "client/project/models/message_box.h"
#include "platform/text/cp932.h"
#include "transmem/application/entry_information.h"
#include "transmem/application/trans_mem_app.h"
#include "transmem/models/app.h"
#include "transmem/models/error_texts.h"
#include "transmem/models/net_sharing.h"
#include "transmem/search/searcher.h"
#include "transmem/text/pattern_tags.h"

using mavo::TmLanguage;
using platform::fromCp932;

namespace {

// The first sentence of each refusal in RegisterSentencePair(), which appends the particular
// reason.
std::u16string whatFails()
{
    return u"翻訳メモリエントリーの登録に失敗しました。";
}

// An entry is addressed by language and not by side, so the two sides need different languages.
// MakeRegistration() sees to that.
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

// Both sides must have text left after trimming; a side of blanks counts as empty.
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
    const TmPaneSettings& settings = CTransMemApp::GetInstance().settings;
    // A language other than English or Japanese is replaced by the one detected in the source
    // text. The translation then gets the opposite one: English gives Japanese, and anything else
    // gives English.
    if (!mavo::TmLanguageUtil::IsEnglishOrJapanese(sourceLanguage))
        sourceLanguage = mavo::TmLanguageUtil::DetectLanguage(fromCp932(source), true);

    TmRegistration registration;
    registration.sides[0] = {.language = sourceLanguage, .text = source};
    registration.sides[1] = {.language = sourceLanguage == TmLanguage::English ? TmLanguage::Japanese
                                                                               : TmLanguage::English,
                             .text = translation};
    registration.isHuman = isHuman;
    registration.hidesNextTime = settings.hidesRegistrationDialog;
    registration.creator = CreatorOfNewEntries();
    registration.document = settings.documentName;
    registration.comment = settings.comment;
    registration.date = DateOfNewEntries();
    return registration;
}

bool RegisterSentencePair(const std::shared_ptr<mavo::TmMemory>& memory, const TmRegistration& registration,
                          void* owner)
{
    // The checks run from the texts to the memory to its path, so a pair with several faults is
    // reported with the first of them. They come before the question, so the user is not asked
    // about a pair that cannot be stored.
    if (!hasTexts(registration))
        throw mavo::Exception(mavo::AppendArgumentEmpty(whatFails()));
    if (!memory)
        throw mavo::Exception(mavo::AppendAccessViolation(whatFails()));
    if (memory->GetFilePath().empty())
        throw mavo::Exception(mavo::AppendFileNameEmpty(whatFails()));

    const std::shared_ptr<mavo::TmEntry> entry = makeEntry(registration);
    const auto existing =
        mavo::FindExactTmEntry(memory, entry, registration.sides[0].language, registration.sides[1].language);
    // The box appears only when an equal entry exists. Any answer but Yes leaves the memory as it
    // was.
    if (existing && mavo::ShowMessage(u"同じ対訳文が既に存在します。上書きしますか？\r\n\r\n" +
                                          DescribeTmEntry(*existing),
                                      MessageKind::Question, owner) != MessagePresenter::Answer::Yes)
        return false;
    // Made before the entry is written and finished after it. If the writing throws, Finish() is
    // not reached.
    mavo::NetSharingAutoUpdate update(memory->GetFilePath());
    memory->AddEntryToEngine(entry, true);
    update.Finish();
    return true;
}

std::vector<RegisterResult> RegisterSentencePairsDirect(const std::vector<TmRegistration>& registrations)
{
    // Each result starts as Failed, so refused pairs, the early return and a caught exception need
    // no code of their own.
    std::vector<RegisterResult> results(registrations.size(), RegisterResult::Failed);
    try {
        std::vector<std::shared_ptr<mavo::TmEntry>> entries;
        // Refused pairs get no entry, so the two lists can differ in length. If the second of
        // three registrations is refused, places is 0, 2 and the code of the second entry goes to
        // the third result.
        std::vector<std::size_t> places; // of the entries among the registrations
        for (std::size_t i = 0; i < registrations.size(); ++i) {
            const auto& [source, translation] = registrations[i].sides;
            const mavo::TmAnalyzePatternTagResult checked =
                mavo::PatternTagUtil::Analyze(fromCp932(source.text), fromCp932(translation.text));
            // Results of the tag analysis from FirstRefusal upwards are refusals, so the order of
            // that enumeration matters here. A refused pair is skipped and does not hold up the
            // others.
            if (!hasTexts(registrations[i]) || checked >= mavo::TmAnalyzePatternTagResult::FirstRefusal)
                continue;
            entries.push_back(makeEntry(registrations[i]));
            places.push_back(i);
        }
        const std::shared_ptr<mavo::TmMemory> memory = mavo::App::GetInstance().GetEntryTmMemory();
        // The list is tested first, so without entries the right to write is not asked for.
        if (entries.empty() || !mavo::NetSharingUtil::CanWriteMemory(memory->GetFilePath(), true))
            return results;
        // All entries go in with one call. Results are changed only after it returns, so an
        // exception from it leaves all of them as Failed.
        const std::vector<int> codes = memory->AddEntries(entries);
        // The codes are taken to be in the order of the entries. An entry that exists already is
        // reported as such, and any other code but Ok counts as a failure.
        for (std::size_t i = 0; i < codes.size(); ++i)
            results[places[i]] = codes[i] == mvtm::Ok            ? RegisterResult::Registered
                                 : codes[i] == mvtm::EntryExists ? RegisterResult::Exists
                                                                 : RegisterResult::Failed;
    } catch (const mavo::Exception&) { // nothing was stored
    }
    return results;
}
