/*
 * Translates between the module's enumerations for entries and the engine's codes, and supplies
 * the names under which the values are shown. Segment types and parts of speech go through tables,
 * the other kinds through direct comparisons. An unknown value or code gets a default instead of
 * an error, so a conversion there and back need not return the same value.
 */
#include "transmem/models/entry_kinds.h"

#include "engine/include/engine_api.h"
#include "transmem/models/code_table.h"

namespace mavo {

namespace {

// Sentence has no row: both directions fall back to it, as value 0 of the enumeration and as
// mvtm::Sentence.
constexpr CodePair segmentTypes[] = {
    {TmSegments::Phrase, mvtm::Phrase},
    {TmSegments::Clause, mvtm::Clause},
};

// By the values of TmPartOfSpeech.
struct PartOfSpeech
{
    int engineCode;
    std::u16string_view phraseName, clauseName;
};
// The position in the table is the value of TmPartOfSpeech: 6 is the row with 4000, 21 the one
// with 5000. A new row in the middle would change the meaning of the values after it, and
// LastValue must grow with the table.
constexpr PartOfSpeech partsOfSpeech[TmPartsOfSpeech::LastValue + 1] = {
    {0, u"自動", u"自動"},
    {2000, u"名詞句", u"名詞節"},
    {3000, u"形容詞句", u"形容詞節"},
    {3001, u"形容詞句 (限定用法:前置)", u"形容詞節 (限定用法:前置)"},
    {3002, u"形容詞句 (限定用法:後置)", u"形容詞節 (限定用法:後置)"},
    {3003, u"形容詞句 (叙述用法)", u"形容詞節 (叙述用法)"},
    {4000, u"副詞句", u"副詞節"},
    {4001, u"副詞句 (文頭)", u"副詞節 (文頭)"},
    {4002, u"副詞句 (文末)", u"副詞節 (文末)"},
    {4003, u"副詞句 (述部末)", u"副詞節 (述部末)"},
    {4004, u"副詞句 (述語の前)", u"副詞節 (述語の前)"},
    {4005, u"副詞句 (述語の後)", u"副詞節 (述語の後)"},
    {4006, u"副詞句 (挿入句)", u"副詞節 (挿入句)"},
    {4007, u"副詞句 (モダリティ)", u"副詞節 (モダリティ)"},
    {4008, u"副詞句 (時)", u"副詞節 (時)"},
    {4009, u"副詞句 (場所)", u"副詞節 (場所)"},
    {4010, u"副詞句 (程度)", u"副詞節 (程度)"},
    {4011, u"副詞句 (様態)", u"副詞節 (様態)"},
    {4012, u"副詞句 (状態)", u"副詞節 (状態)"},
    {4013, u"副詞句 (頻度)", u"副詞節 (頻度)"},
    {4014, u"副詞句 (数量)", u"副詞節 (数量)"},
    {5000, u"動詞句", u"動詞節"},
    {6000, u"前置詞句", u"前置詞節"},
    {7000, u"節 (文素:ピリオドをつければ文となるもの)", u"節 (文素:ピリオドをつければ文となるもの)"},
};

// `name` picks the column, so one loop serves phrases and clauses.
DisplayNames<TmPartOfSpeech> partNames(std::u16string_view PartOfSpeech::*name)
{
    DisplayNames<TmPartOfSpeech> names;
    for (std::int32_t i = 0; i <= TmPartOfSpeech::LastValue; ++i)
        names.emplace(i, partsOfSpeech[i].*name);
    return names;
}

} // namespace

const DisplayNames<TmTranslation>& TmTranslationNames()
{
    static const DisplayNames<TmTranslation> names = {
        {TmTranslation::Automatic, u"自動"},
        {TmTranslation::Human, u"人間翻訳"},
        {TmTranslation::Machine, u"機械翻訳"},
    };
    return names;
}

const DisplayNames<TmSegment>& TmSegmentNames()
{
    static const DisplayNames<TmSegment> names = {{TmSegment::Sentence, u"文"}, {TmSegment::Phrase, u"句"}};
    return names;
}

const DisplayNames<TmSegmentPosition>& TmSegmentPositionNames()
{
    static const DisplayNames<TmSegmentPosition> names = {
        {TmSegmentPosition::Any, u"任意"},
        {TmSegmentPosition::Beginning, u"文頭"},
        {TmSegmentPosition::End, u"文末"},
        {TmSegmentPosition::Middle, u"文中 (非文頭/非文末)"},
    };
    return names;
}

const DisplayNames<TmPartOfSpeech>& TmPhraseNames()
{
    static const DisplayNames<TmPartOfSpeech> names = partNames(&PartOfSpeech::phraseName);
    return names;
}

const DisplayNames<TmPartOfSpeech>& TmClauseNames()
{
    static const DisplayNames<TmPartOfSpeech> names = partNames(&PartOfSpeech::clauseName);
    return names;
}

TmTranslation ToTmTranslation(int info)
{
    if (info == mvtm::HumanTranslation)
        return TmTranslation::Human;
    // Any code but the two known ones becomes Automatic.
    return info == mvtm::MachineTranslation ? TmTranslation::Machine : TmTranslation::Automatic;
}

int ToEngineInfo(TmTranslation kind)
{
    // Automatic goes out as human, and so it comes back from ToTmTranslation as Human.
    return kind == TmTranslation::Machine ? mvtm::MachineTranslation : mvtm::HumanTranslation;
}

TmSegment ToTmSegment(int type)
{
    return FromCode<TmSegment>(segmentTypes, type);
}

int ToEngineSegmentType(TmSegment segment)
{
    return ToCode(segmentTypes, segment, mvtm::Sentence);
}

int ToEngineSegmentPosition(TmSegmentPosition position)
{
    const bool isKnown = position >= TmSegmentPosition::Any && position <= TmSegmentPosition::Middle;
    // Known values go to the engine as they are, so the order of the enumeration must not change.
    return isKnown ? position.Value() : mvtm::AnyPosition;
}

int ToEnginePartOfSpeech(TmPartOfSpeech part)
{
    // Checked before the value serves as an index: outside 0 to 23 there is no row, and the code
    // is 0, as for Automatic.
    const bool isKnown = part >= TmPartOfSpeech::Automatic && part <= TmPartOfSpeech::LastValue;
    return isKnown ? partsOfSpeech[part.Value()].engineCode : 0;
}

} // namespace mavo
