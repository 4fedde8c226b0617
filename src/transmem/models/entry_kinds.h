// What an entry says about itself: how its translation was made, and which part of a sentence it is.
#pragma once

#include "client/project/models/safe_enum.h"

namespace mavo {

struct TmTranslations
{
    enum Value : std::int32_t { Automatic, Human, Machine };
};
using TmTranslation = SafeEnum<TmTranslations>;

struct TmSegments
{
    enum Value : std::int32_t { Sentence, Phrase, Clause };
};
using TmSegment = SafeEnum<TmSegments>;

// Where in a sentence a phrase or clause may stand.
struct TmSegmentPositions
{
    enum Value : std::int32_t { Any, Beginning, End, Middle };
};
using TmSegmentPosition = SafeEnum<TmSegmentPositions>;

// The role of a phrase or clause; the values stand in the tables of their names.
struct TmPartsOfSpeech
{
    enum Value : std::int32_t { Automatic, LastValue = 23 };
};
using TmPartOfSpeech = SafeEnum<TmPartsOfSpeech>;

const DisplayNames<TmTranslation>& TmTranslationNames();
const DisplayNames<TmSegment>& TmSegmentNames();
const DisplayNames<TmSegmentPosition>& TmSegmentPositionNames();
const DisplayNames<TmPartOfSpeech>& TmPhraseNames();
const DisplayNames<TmPartOfSpeech>& TmClauseNames();

// From and to the engine's codes.
TmTranslation ToTmTranslation(int info);
int ToEngineInfo(TmTranslation kind);
TmSegment ToTmSegment(int type);
int ToEngineSegmentType(TmSegment segment);
int ToEngineSegmentPosition(TmSegmentPosition position);
int ToEnginePartOfSpeech(TmPartOfSpeech part);

} // namespace mavo
