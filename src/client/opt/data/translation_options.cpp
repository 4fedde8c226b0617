/*
 * Converts translation settings into the records that the option pages edit, and back, with one
 * pair of functions for each direction. Both ways make sure that some source of translation is on.
 * For Japanese, the subject, verb form and progressive choices are also range checked both ways,
 * so a number without a matching choice becomes the first one.
 */
#include "client/opt/data/translation_options.h"

#include "common/editor_tables.h"

namespace TranslationOptions {

namespace {

constexpr int verbForms = static_cast<int>(EditorTables::subjectForms.size());

// Accepts 0 to count - 1: within(2, 3) is 2, while within(3, 3) and within(-1, 3) give otherwise,
// which is 0 by default.
int within(int value, int count, int otherwise = 0)
{
    return value >= 0 && value < count ? value : otherwise;
}

// Without any source there would be no translation.
TranslationModeRecord withSource(TranslationModeRecord sources)
{
    if (!sources.searchesMemory())
        sources.machine = 1;
    return sources;
}

} // namespace

CoptModeData toRecord(const CdataDocParamEJ& settings)
{
    return {settings.options, withSource(settings.mode)};
}

void fromRecord(const CoptModeData& record, CdataDocParamEJ& settings)
{
    settings.options = record.options;
    settings.mode = withSource(record.sources);
}

CoptModeJEData toRecord(const CdataDocParamJE& settings, bool listWords)
{
    const JapaneseModeRecord& options = settings.options;
    CoptModeJEData record;
    // noSubject can hold two choices in one number: Supply and Passive stand alone, but Omit has
    // the verb form added to it, so Omit + 1 is read as Omit with form 1. A value that fits
    // neither leaves the record at its defaults, Supply and form 0.
    if (options.noSubject == JapaneseModeRecord::Supply || options.noSubject == JapaneseModeRecord::Passive) {
        record.subject = options.noSubject - JapaneseModeRecord::Supply;
        record.verbForm = within(options.verbForm, verbForms);
    } else if (const int form = options.noSubject - JapaneseModeRecord::Omit; form >= 0 && form < verbForms) {
        record.subject = CoptModeJEData::Omit;
        record.verbForm = form;
    }
    record.subjectIndex = options.subjectIndex;
    // Without listWords this is the user's own word, which fromRecord puts back into ownSubject
    // unchanged.
    record.subjectWord = listWords ? options.subject() : options.ownSubject;
    record.supplyObject = options.supplyObject;
    record.objectIndex = options.objectIndex;
    record.objectWord = listWords ? options.object() : options.ownObject;
    record.shortNegations = options.shortNegations != 0;
    // The setting counts from 1, the record from 0: 3 becomes 2, while 0 or 4 falls back to 0,
    // present tense.
    record.progressive = within(options.progressive - 1, 3);
    record.romanizeUnknown = options.romanizeUnknown;
    record.fewerArticles = options.fewerArticles;
    record.numbers = settings.specification[0][0];
    record.sources = withSource(settings.mode);
    return record;
}

void fromRecord(const CoptModeJEData& record, CdataDocParamJE& settings)
{
    JapaneseModeRecord& options = settings.options;
    // Checked first, because the Omit case below adds it to make noSubject.
    options.verbForm = within(record.verbForm, verbForms);
    options.noSubject = record.subject == CoptModeJEData::Omit
                            ? JapaneseModeRecord::Omit + options.verbForm
                            : JapaneseModeRecord::Supply + within(record.subject, 2);
    options.subjectIndex = record.subjectIndex;
    options.ownSubject = record.subjectWord;
    options.supplyObject = record.supplyObject;
    options.objectIndex = record.objectIndex;
    options.ownObject = record.objectWord;
    options.shortNegations = record.shortNegations != 0;
    options.progressive = 1 + within(record.progressive, 3);
    options.romanizeUnknown = record.romanizeUnknown;
    options.fewerArticles = record.fewerArticles;
    // storeTranslation has already copied the whole specification, so this style wins over the one
    // in that copy.
    settings.specification[0][0] = record.numbers;
    settings.mode = withSource(record.sources);
}

EnglishCheckRecord checked(EnglishCheckRecord record)
{
    // grammar may be 0 or 1 and level 0 to 2; anything else becomes 0.
    return {within(record.grammar, 2), within(record.level, 3)};
}

} // namespace TranslationOptions
