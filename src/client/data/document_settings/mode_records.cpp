/*
 * Ties the stored keys of the translation settings to the integer members of four records, and
 * picks the word that stands for a subject or object. readSettings() and writeSettings() walk the
 * tables that keys() returns, so they load and save a member just when it has a row here.
 */
#include "client/data/document_settings/mode_records.h"

#include <span>

// The table is static because an initializer_list does not own its elements: with a local one the
// caller would get a list whose array is gone. After a key is renamed, a value stored under the
// old key is no longer found and the member stays as it was.
SettingKeys<TranslationModeRecord> TranslationModeRecord::keys()
{
    using Record = TranslationModeRecord;
    static constexpr SettingKeys<Record> table = {
        {"TMSrchExact", &Record::exact},
        {"TMSrchNear", &Record::near},
        {"TMSrchPattern", &Record::pattern},
        {"TMSrchAutoPattern", &Record::autoPattern},
        {"TMSrchPartialPerfect", &Record::partialPerfect},
        {"TMSrchPartialPattern", &Record::partialPattern},
        {"TMSrchZembrat", &Record::machine},
        {"OptTranUseTM", &Record::useMemory},
    };
    return table;
}

SettingKeys<EnglishCheckRecord> EnglishCheckRecord::keys()
{
    using Record = EnglishCheckRecord;
    static constexpr SettingKeys<Record> table = {{"SpellCheck", &Record::grammar},
                                                  {"SyntaxLevel", &Record::level}};
    return table;
}

SettingKeys<EnglishModeRecord> EnglishModeRecord::keys()
{
    using Record = EnglishModeRecord;
    static constexpr SettingKeys<Record> table = {
        {"Up", &Record::lowerCapitals},
        {"Long", &Record::splitLongSentences},
        {"Meirei", &Record::imperativesAsStatements},
        {"Desumasu", &Record::politeStyle},
        {"Nakaguro", &Record::middleDot},
        {"ProperNoun", &Record::keepProperNouns},
        {"Compound", &Record::splitCompounds},
        {"ApostropheS", &Record::apostropheIsPossessive},
    };
    return table;
}

// ownSubject and ownObject are texts and cannot stand among these int members, so they need
// reading and writing of their own.
SettingKeys<JapaneseModeRecord> JapaneseModeRecord::keys()
{
    using Record = JapaneseModeRecord;
    static constexpr SettingKeys<Record> table = {
        {"Syugo", &Record::noSubject},         {"ShugoRyaku", &Record::verbForm},
        {"SyugoIndex", &Record::subjectIndex}, {"Siteiru", &Record::progressive},
        {"Mokuteki", &Record::supplyObject},   {"MokutekiIndex", &Record::objectIndex},
        {"NotShort", &Record::shortNegations}, {"UnknownRoman", &Record::romanizeUnknown},
        {"Article", &Record::fewerArticles},
    };
    return table;
}

namespace {

// Indexes count from 1: with the seven subjectWords, 3 gives words[2], "it", while -1, 0 or 8
// gives the user's own word.
std::string wordAt(std::span<const char* const> words, int index, const std::string& ownWord)
{
    return index >= 1 && index <= static_cast<int>(words.size()) ? words[static_cast<std::size_t>(index - 1)]
                                                                 : ownWord;
}

} // namespace

std::string JapaneseModeRecord::subject() const
{
    return wordAt(subjectWords, subjectIndex, ownSubject);
}

std::string JapaneseModeRecord::object() const
{
    return wordAt(objectWords, objectIndex, ownObject);
}
