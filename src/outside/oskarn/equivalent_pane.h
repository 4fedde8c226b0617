// What commands tell the equivalent-word pane and what they ask of it. COskarnSubWnd implements it; a fake
// does in tests. Texts are code page 932. What the user wants of a word or term in the pane comes as a notice
// (platform/window/notices.h); the receiver then reads here which one it is.
#pragma once

#include "outside/morvane/engine_parameter.h"

#include <optional>
#include <string>
#include <vector>

class EquivalentPane
{
public:
    virtual ~EquivalentPane() = default;

    enum class Tab { Equivalents, PartsOfSpeech, Terms };
    virtual void ActiveTab(Tab tab) = 0;

    // Answers of the engine to Equivalents and PartsOfSpeech about this word of the source.
    virtual void SetWordList(const std::string& word, const CMorvaneParam& answer) = 0;
    virtual void SetHinshiList(const std::string& word, const CMorvaneParam& answer) = 0;
    virtual void ClearList() = 0; // both
    // The user's choice, and whether the engine is to learn it.
    virtual int GetNextEquivIndex() const = 0;
    virtual bool EquivIsCanLearn() const = 0;
    virtual int GetNextHinshiIndex() const = 0;
    virtual bool HinshiIsCanLearn() const = 0;

    // Answers to SearchDictionary and GuessEquivalents about the same sentence: the terms in its source, and
    // where the translation has them.
    virtual void SetYougoSearchResult(const CMorvaneParam& found, const CMorvaneParam& places) = 0;
    virtual void ClearYougoSearchResult() = 0;
    struct Term
    {
        std::string translation;
        std::vector<EquivRecord> places;
    };
    virtual std::optional<Term> GetSelectedYougoSearchResult() const = 0;
};
