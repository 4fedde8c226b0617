// The values of a document's translation settings, with those that hold without any settings file.
//
// Switches are integers because stored settings hold any number there, and it is kept; not 0 is on.
#pragma once

#include "client/data/document_settings/setting_values.h"

// Where translations come from.
struct TranslationModeRecord
{
    int exact = 1, near = 0, pattern = 0, autoPattern = 0; // searches of the translation memory
    int partialPerfect = 0, partialPattern = 0;
    int machine = 1;
    int useMemory = 0; // words of the memory go into the machine translation

    static SettingKeys<TranslationModeRecord> keys();
    bool searchesMemory() const
    {
        return exact || near || pattern || autoPattern || partialPerfect || partialPattern;
    }
    bool operator==(const TranslationModeRecord&) const = default;
};

struct EnglishCheckRecord
{
    int grammar = 0; // 0: spelling only
    int level = 0;   // of grammar: 0 casual, 1 standard, else formal

    static SettingKeys<EnglishCheckRecord> keys();
    bool operator==(const EnglishCheckRecord&) const = default;
};

// Options that only the translation from English has.
struct EnglishModeRecord
{
    int lowerCapitals = 0, splitLongSentences = 0, imperativesAsStatements = 0, politeStyle = 0;
    int middleDot = 1; // between the parts of a name in katakana
    int keepProperNouns = 0, splitCompounds = 1, apostropheIsPossessive = 0;

    static SettingKeys<EnglishModeRecord> keys();
    bool operator==(const EnglishModeRecord&) const = default;
};

// Options that only the translation from Japanese has.
struct JapaneseModeRecord
{
    enum NoSubject : int { Supply = 1, Passive = 2, Omit = 3 }; // Omit and the three behind it: by verb form

    int noSubject = Supply;
    int verbForm = 0;     // of a sentence without subject: a place in EditorTables::subjectForms
    int subjectIndex = 1; // from 1, in subjectWords; any other number: the user's own word
    int progressive = 1;  // "している": 1 present tense, 2 progressive, else perfect
    int supplyObject = 1;
    int objectIndex = 1; // from 1, in objectWords
    int shortNegations = 0;
    int romanizeUnknown = 0;
    int fewerArticles = 0;
    std::string ownSubject = "[S]", ownObject = "[O]"; // code page 932

    static constexpr const char* subjectWords[] = {"I", "you", "it", "he", "she", "we", "they"};
    static constexpr const char* objectWords[] = {"it", "you", "them", "us", "me", "him", "her", "that"};
    std::string subject() const;
    std::string object() const;

    static SettingKeys<JapaneseModeRecord> keys();
    bool operator==(const JapaneseModeRecord&) const = default;
};
