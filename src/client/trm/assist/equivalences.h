// A translated sentence with the words of both texts that belong together, and its markup with the words of
// the translation set over those of the source.
#pragma once

#include "common/analysis_record.h"
#include "outside/morvane/morvane.h"

#include <map>
#include <optional>
#include <string>
#include <vector>

class CassignTranEquivInfo
{
public:
    // Asks the engine, whose current sentence this is, for the words; when it does not tell, the record alone
    // counts. None when neither knows any text.
    static std::optional<CassignTranEquivInfo> read(CMorvaneBase& engine, std::string_view packedRecord);

    enum class Position { Left, Center, Right, Distributed };
    std::u16string FormatRuby(Position position) const;

private:
    struct Word // UTF-16 units
    {
        int start = 0, length = 0;
        int end() const { return start + length; }
    };
    struct Equivalence
    {
        Word base; // the first word of the source
        std::vector<Word> translation;
    };

    explicit CassignTranEquivInfo(const AnalysisRecord&);
    bool askEngine(CMorvaneBase&);
    void takeEntries();
    void add(const auto& sourceWords, const auto& translationWords);
    std::u16string reading(const Equivalence&) const;

    const AnalysisRecord record; // texts in code page 932
    const std::u16string source, translation;
    std::map<int, Equivalence> equivalences; // by the start of the base
};
