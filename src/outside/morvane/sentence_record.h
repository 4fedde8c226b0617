// A translated sentence as the editor keeps it: made from the server's answer, asked for the words that
// belong together, changed when the user takes another meaning for a word.
#pragma once

#include "common/analysis_record.h"
#include "outside/morvane/engine_parameter.h"

#include <nlohmann/json_fwd.hpp>

#include <optional>
#include <string>

class SentenceRecord
{
public:
    // `source` is the text that the server got; `answer` one of its solutions. Words that `earlier` has too
    // keep the numbers that they have there.
    static SentenceRecord fromServer(const std::string& source, const EnginePhrases& sourcePhrases,
                                     const nlohmann::json& answer, const SentenceRecord* earlier = nullptr);
    // As stored with a sentence; none when the block holds no analysis. The texts may have been changed
    // since: words outside the change keep their counterparts.
    static std::optional<SentenceRecord> fromBlock(std::string source, std::string translation,
                                                   std::string_view block, EnginePhrases sourcePhrases,
                                                   EnginePhrases phrases);

    std::string source, translation; // code page 932
    EnginePhrases sourcePhrases, phrases;
    AnalysisRecord analysis;
    std::string block() const { return analysis.pack(); }
    // What the server must know to make the translation again: fields of its question, an object.
    nlohmann::json origin() const;
    void setOrigin(const nlohmann::json&);

    // The number of the word at this byte; none when it has no counterpart. Side 0 is the source.
    std::optional<int> wordAt(int side, int position) const;
    EquivRecord equiv(int word) const;
    // The words that translate the record's source words go into the record.
    void addTranslationOf(EquivRecord& record) const;
    bool hasWord(int word) const;
    std::string sourceText(int word) const;
    std::string translationText(int word) const; // of its longest place
    // Puts another text there and moves everything behind it.
    void replace(AnalysisRecord::Range place, const std::string& text);

private:
    void keepNumbers(const SentenceRecord& earlier);
    int placeOfTag(int position) const; // in the translation, by the words around it
};

// Positions of the protocol count characters, those of the editor bytes.
class CharacterMap
{
public:
    explicit CharacterMap(const std::string& cp932);
    int byteOf(int character) const;
    int characterOf(int byte) const;

private:
    std::vector<int> starts; // of each character, and the size
};

nlohmann::json jsonOfRanges(const CharacterMap&, const std::vector<AnalysisRecord::Range>&);
nlohmann::json jsonOfPhrases(const std::string& source, const EnginePhrases&);
EquivRecord::Word wordOfRange(const CharacterMap&, const nlohmann::json& range);
std::string cp932Of(const nlohmann::json& message, const char* name);
std::string utf8Of(const std::string& cp932);
