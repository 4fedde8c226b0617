#include "client/data/document_settings/dictionary_setup.h"

#include "client/data/document_settings/open_document_settings.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "platform/system/network_paths.h"
#include "platform/text/cp932.h"

#include <algorithm>

namespace {

constexpr unsigned errorBox = MessageKind::Box | MessageKind::Error;
constexpr unsigned warningBox = MessageKind::Box | MessageKind::Warning;

CMorvaneDataDict learningDictionary(const platform::Path& path, bool readOnly)
{
    CMorvaneDataDict entry;
    entry.SetPathName(path);
    entry.SetDictName(platform::toCp932(u"学習辞書").text);
    entry.SetKind(readOnly ? DictionaryKind::LearningReadOnly : DictionaryKind::LearningWritable);
    entry.SetID(readOnly ? DictionaryId::LearningReadOnly : DictionaryId::LearningWritable);
    entry.SetUsed(true);
    return entry;
}

CMorvaneDataDict definedWordsDictionary()
{
    CMorvaneDataDict entry;
    entry.SetDictName(platform::toCp932(u"定義語").text);
    entry.SetKind(DictionaryKind::DefinedWords);
    entry.SetID(DictionaryId::DefinedWords);
    entry.SetUsed(true);
    return entry;
}

bool isUserDictionary(const CMorvaneDataDict& entry)
{
    return entry.GetKind() == DictionaryKind::UserWritable || entry.GetKind() == DictionaryKind::UserReadOnly;
}

void makeReadOnly(CMorvaneDataDictList& list, const platform::Path& path)
{
    const std::optional<std::size_t> index = list.Find(path);
    if (!index)
        return;
    CMorvaneDataDict entry = list.GetAt(*index);
    entry.SetKind(DictionaryKind::UserReadOnly);
    list.ReplaceAt(*index, std::move(entry));
}

void tellServerError(int code)
{
    CmsgApi& messages = CmsgApi::instance();
    if (const auto known = CmsgApi::GetId(code).id)
        messages.Display(nullptr, errorBox, *known);
    else
        messages.Display(nullptr, errorBox,
                         u"辞書設定時のサーバーエラー(ErrCode=" + platform::fromUtf8(std::to_string(code)) +
                             u")");
}

} // namespace

DictionarySetup::DictionarySetup(CdataDocParam& settings, CMorvaneBase& engine, UserDictionaries users,
                                 int messages)
    : settings(settings), record(settings.dictionaries), engine(engine), users(users), messages(messages),
      learningReadOnly(record.LearnDicReadOnly || users != UserDictionaries::Writable)
{}

bool DictionarySetup::run(bool withDefinedWords)
{
    buildList();
    while (!sendList(list))
        if (!repair(engine.GetResultCode()))
            return false;
    if (withDefinedWords && settings.definedWords && !settings.definedWords->ApplyToEngine(engine))
        return failDefinedWords();
    if (repairs) {
        report();
        save();
    }
    return true;
}

void DictionarySetup::buildList()
{
    for (CMorvaneDataDict entry : record.active) {
        if (isUserDictionary(entry) && users == UserDictionaries::LeftOut)
            continue;
        if (entry.GetKind() == DictionaryKind::UserWritable && users == UserDictionaries::ReadOnly)
            entry.SetKind(DictionaryKind::UserReadOnly);
        list.Add(std::move(entry));
    }
    if (record.UseLearnDic && !record.learningPath.empty()) {
        // Alone and writable first: the engine makes the file when it is missing.
        CMorvaneDataDictList alone;
        alone.Add(learningDictionary(record.learningPath, false));
        (void)sendList(alone);
        list.Insert(0, learningDictionary(record.learningPath, learningReadOnly));
    }
    if (settings.definedWords && settings.definedWords->areInUse())
        list.Insert(0, definedWordsDictionary());
}

bool DictionarySetup::sendList(const CMorvaneDataDictList& dictionaries)
{
    CMorvaneParam parameter;
    parameter.SetDictList(dictionaries);
    return engine.Request(EngineRequest::Dictionaries, &parameter);
}

bool DictionarySetup::repair(int code)
{
    const bool namesDictionary =
        code <= EngineResult::RefusedDictionary && code >= EngineResult::LastRefusedDictionary;
    const auto position =
        static_cast<std::size_t>(namesDictionary ? EngineResult::RefusedDictionary - code : 0);
    if (!namesDictionary || position >= list.GetCount()) {
        if (messages & DictionaryMessage::ServerError)
            tellServerError(code);
        return false;
    }
    switch (list.GetAt(position).GetKind()) {
    case DictionaryKind::Basic:
        if (messages & DictionaryMessage::BasicFailed)
            CmsgApi::instance().Display(nullptr, errorBox, MessageId::BasicDictionaryFailed);
        return false;
    case DictionaryKind::LearningWritable:
    case DictionaryKind::LearningReadOnly:
        repairLearning(position);
        return true;
    case DictionaryKind::DefinedWords:
        return failDefinedWords();
    case DictionaryKind::UserWritable:
        repairUser(position);
        return true;
    default:
        leaveOut(position);
        return true;
    }
}

void DictionarySetup::repairLearning(std::size_t position)
{
    const CMorvaneDataDict entry = list.GetAt(position);
    if (learningReadOnly) {
        note(DictionaryMessage::LearningLeftOut, u"が開けません。", entry);
        record.UseLearnDic = 0;
        list.RemoveAt(position);
    } else {
        note(DictionaryMessage::LearningReadOnly, u"が書き込みモードで開けません。", entry);
        learningReadOnly = true;
        record.LearnDicReadOnly = 1;
        list.ReplaceAt(position, learningDictionary(record.learningPath, true));
    }
}

void DictionarySetup::repairUser(std::size_t position)
{
    CMorvaneDataDict entry = list.GetAt(position);
    if (DictionaryLists::isReadOnly(entry, settings.direction))
        note(DictionaryMessage::UserIsReadOnly, u"が読み取り専用です。", entry);
    else
        note(DictionaryMessage::UserNotWritable, u"が開けません。", entry);
    makeReadOnly(record.active, entry.GetPathName());
    makeReadOnly(*record.known, entry.GetPathName());
    entry.SetKind(DictionaryKind::UserReadOnly);
    list.ReplaceAt(position, std::move(entry));
}

void DictionarySetup::leaveOut(std::size_t position)
{
    const CMorvaneDataDict entry = list.GetAt(position);
    note(DictionaryMessage::LeftOut, u"が開けません。", entry);
    list.RemoveAt(position);
    record.active.RemoveForDictPath(entry.GetPathName());
}

void DictionarySetup::note(int message, std::u16string_view problem, const CMorvaneDataDict& entry)
{
    repairs |= message;
    lines += u"・" + platform::fromCp932(entry.GetDictName()) + u"(" +
             platform::shownPath(entry.GetPathName()) + u")";
    (lines += problem) += u"\n";
}

bool DictionarySetup::failDefinedWords()
{
    const bool inUse = settings.definedWords->areInUse();
    if (messages & DictionaryMessage::DefinedWordsFailed)
        CmsgApi::instance().Display(
            nullptr, errorBox, inUse ? MessageId::DefinedWordsNotSentOn : MessageId::DefinedWordsNotSentOff);
    return false;
}

void DictionarySetup::report()
{
    if (messages & repairs)
        CmsgApi::instance().Display(nullptr, warningBox,
                                    u"次の辞書に異常がありました。再設定します。\n\n" + lines);
}

void DictionarySetup::save()
{
    settings.SaveMode();
    settings.SaveDictSettings();
    if (const platform::Path style = settings.FindStyleInfo(); !style.empty()) {
        settings.SaveMode(style);
        settings.SaveDictSettings(style);
    }
    settings.documents.port.dictionariesChanged(settings);
}
