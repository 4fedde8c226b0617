// What goes to the translation engine with a request, and what comes back in the same record.
//
// A plain value: the caller sets what the request needs (the table in morvane.h), sends it and reads the
// answer. Texts are code page 932 and positions are bytes in them.
#pragma once

#include "outside/morvane/dictionary_list.h"
#include "outside/morvane/engine_phrase.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

class CMorvaneBase;

// Words of the source and the words of the translation that they became.
struct EquivRecord
{
    static constexpr std::size_t MaxWords = 10;
    struct Word
    {
        std::int16_t start = 0, length = 0;
        bool operator==(const Word&) const = default;
    };
    std::int16_t sourceCount = 0, translationCount = 0;
    std::array<Word, MaxWords> words; // those of the source first

    std::span<const Word> source() const { return all().first(clamp(sourceCount, MaxWords)); }
    std::span<const Word> translation() const
    {
        const std::size_t from = clamp(sourceCount, MaxWords);
        return all().subspan(from, clamp(translationCount, MaxWords - from));
    }
    bool operator==(const EquivRecord&) const = default;

private:
    static std::size_t clamp(int count, std::size_t most)
    {
        return std::min(static_cast<std::size_t>(std::max(count, 0)), most);
    }
    std::span<const Word> all() const { return words; }
};

// A dictionary's word found in a sentence.
struct DictionaryEquiv
{
    std::string dictionary; // the id code, CMorvaneDataDict::GetDictID
    EquivRecord place;
    bool isTranslationOwn = false; // the translation has the dictionary's word there, in whatever form
};

// What a dictionary says about such a word, as the answer's line "word TAB part of speech TAB translation".
struct DictionaryMeaning
{
    std::string word, partOfSpeech, translation;

    static DictionaryMeaning of(std::string_view line)
    {
        DictionaryMeaning meaning;
        for (std::string* part : {&meaning.word, &meaning.partOfSpeech, &meaning.translation}) {
            const std::size_t end = std::min(line.find('\t'), line.size());
            *part = line.substr(0, end);
            line.remove_prefix(std::min(end + 1, line.size()));
        }
        return meaning;
    }
};

struct CMorvaneDataWord
{
    std::string word;
    int dictionary = 0; // its id; 0 for a word that no dictionary has
    std::string dictionaryName;
};
using CMorvaneDataWordList = std::vector<CMorvaneDataWord>;

// Attributes of the translation (request 7).
struct EngineModeEJ
{
    bool lowerCapitals = false;
    bool splitLongSentences = false;
    bool imperativesAsStatements = false;
    bool politeStyle = false;
    bool middleDot = true; // between the parts of a name in katakana
    bool keepProperNouns = false;
    bool splitCompounds = true;
    bool apostropheIsPossessive = false;
    bool useLearning = true;
};

struct EngineModeJE
{
    enum class NoSubject { Supply = 1, Passive = 2, Be = 3, Am = 4, Are = 5, Is = 6 };
    enum class Progressive { Present = 1, Progressive = 2, Perfect = 3 }; // how "している" is translated

    bool fewerArticles = false;
    bool romanizeUnknown = false;
    bool useLearning = true;
    bool shortNegations = false; // "isn't"
    NoSubject noSubject = NoSubject::Supply;
    Progressive progressive = Progressive::Present;
    // Words to supply, tabs between them; the index chooses one.
    int subject = 1;
    std::string subjects;
    int object = 0;
    std::string objects;
};

class CMorvaneParam
{
public:
    void Clear() { *this = {}; }

    // Attributes and wordings
    void SetAttributeMode(EngineModeEJ mode) { modeEJ = mode; }
    void SetAttributeMode(EngineModeJE mode) { modeJE = std::move(mode); }
    const EngineModeEJ& GetAttributeModeEJ() const { return modeEJ; }
    const EngineModeJE& GetAttributeModeJE() const { return modeJE; }
    // Four empty texts clear it; the code "-DEFINE" clears the defined words, "DEFINE" adds
    // one: (headword, "DEFINE", features, translation).
    void SetAttributeModeTranSpec(std::string headword, std::string code, std::string notes,
                                  std::string values)
    {
        specification = {std::move(headword), std::move(code), std::move(notes), std::move(values)};
    }
    struct TranSpec
    {
        std::string headword, code;
        std::string notes, values; // one or more, joined by tabs
    };
    const TranSpec& GetAttributeModeTranSpec() const { return specification; }

    // Translation
    void SetTranslateOriginalText(int kind, std::string text)
    {
        translateKind = kind;
        original = std::move(text);
    }
    int GetTranslateKind() const { return translateKind; }
    const std::string& GetTranslateOriginalText() const { return original; }
    void SetTranslatePhraseOrg(EnginePhrases phrases) { phraseOrg = std::move(phrases); }
    const EnginePhrases& GetTranslatePhraseOrg() const { return phraseOrg; }
    void SetTranslatePhraseTrs(EnginePhrases phrases) { phraseTrs = std::move(phrases); }
    const EnginePhrases& GetTranslatePhraseTrs() const { return phraseTrs; }
    void SetTranslateCmdID(int command) { completion = command; } // 0: the request waits for the result
    int GetTranslateCmdID() const { return completion; }
    void SetTranslateMaxSol(int count) { maxSolutions = count; }
    int GetTranslateMaxSol() const { return maxSolutions; }
    void SetTranslateNSol(int count) { solutions = count; }
    int GetTranslateNSol() const { return solutions; }
    void SetTranslateSolNo(int index) { solution = index; }
    int GetTranslateSolNo() const { return solution; }
    void SetTranslateBufferSize(std::size_t bytes) { bufferSize = bytes; }
    std::size_t GetTranslateBufferSize() const { return bufferSize; }
    void SetTranslateTexts(std::vector<std::string> texts) { translations = std::move(texts); }
    // Several solutions stand one behind the other.
    const std::vector<std::string>& GetTranslateTexts() const { return translations; }
    std::string GetTranslateText() const
    {
        return translations.empty() ? std::string() : translations.front();
    }
    void SetTranslateInfo(std::string block) { translateInfo = std::move(block); }
    const std::string& GetTranslateInfo() const
    {
        return translateInfo;
    } // packed, src/common/analysis_record.h

    // Words of a translated sentence
    void SetEquivText(std::string source, std::string translation)
    {
        original = std::move(source);
        translations = {std::move(translation)};
    }
    void SetEquivTranslateInfo(std::string block) { translateInfo = std::move(block); }
    void SetEquivPhraseOrg(EnginePhrases phrases) { phraseOrg = std::move(phrases); }
    void SetEquivPhraseTrs(EnginePhrases phrases) { phraseTrs = std::move(phrases); }
    const EnginePhrases& GetEquivPhraseOrg() const { return phraseOrg; }
    void SetEquivWhichStart(int side, int position) // side 0: source, 1: translation
    {
        equivSide = side;
        equivPosition = position;
    }
    int GetEquivSide() const { return equivSide; }
    int GetEquivPosition() const { return equivPosition; }
    void SetEquiv(EquivRecord record, int number)
    {
        equiv = record;
        word = number;
    }
    int GetEquiv(EquivRecord& record) const // gives the number of the word
    {
        record = equiv;
        return word;
    }

    // Choices for a word
    void SetWord(int number, int option) // option: the correspondence toggle, a part of speech, or -1
    {
        word = number;
        wordOption = option;
    }
    int GetWord() const { return word; }
    int GetWordOption() const { return wordOption; }
    void SetEquivChangeData(int number, int index)
    {
        word = number;
        choice = index;
    }
    int GetEquivChangeIndex() const { return choice; }
    void SetWordList(CMorvaneDataWordList list, bool complete, bool learnable)
    {
        wordList = std::move(list);
        allWords = complete;
        canLearn = learnable;
    }
    const CMorvaneDataWordList& GetWordList() const { return wordList; }
    bool IsAllList() const { return allWords; }
    bool IsCanLearn() const { return canLearn; }
    enum class Learn { On = 0, Off = 1, Cancel = 2 };
    void SetLearnWord(Learn mode) { learn = mode; }
    Learn GetLearnWord() const { return learn; }

    // Dictionaries
    void SetDictList(CMorvaneDataDictList list) { dictionaries = std::move(list); }
    const CMorvaneDataDictList& GetDictList() const { return dictionaries; }
    void SetDictionaryData(CMorvaneDataDict entry) { dictionary = std::move(entry); }
    const CMorvaneDataDict& GetDictionaryData() const { return dictionary; }

    // Words in a text
    void SetFindUnknownWord(std::string text, int offset, int length)
    {
        original = std::move(text);
        findStart = offset;
        findLength = length;
    }
    void SetFoundWord(int start, int length, std::string nearest)
    {
        findStart = start;
        findLength = length;
        dictionaryText = std::move(nearest);
    }
    int GetFindUnknownWordStartPos() const { return findStart; }
    int GetFindUnknownWordLength() const { return findLength; }
    const std::string& GetDictionaryText() const { return dictionaryText; }
    // `ids`: joined id codes of the dictionaries to ask; without any, all but the basic dictionary.
    void SetSentenceSearchDictionary(std::string source, std::string ids, int = 0)
    {
        original = std::move(source);
        dictionaryIds = std::move(ids);
    }
    void SetGuessAllEquiv(std::string source, std::string translation, std::string info, std::string ids,
                          int = 0)
    {
        SetEquivText(std::move(source), std::move(translation));
        translateInfo = std::move(info);
        dictionaryIds = std::move(ids);
    }
    const std::string& GetDictionaryIds() const { return dictionaryIds; }
    void SetEquivArray(std::vector<DictionaryEquiv> found, std::vector<std::string> lines = {})
    {
        equivs = std::move(found);
        dictionaryLines = std::move(lines);
    }
    const std::vector<DictionaryEquiv>& GetEquivArray() const { return equivs; }
    // For each entry of the array; see DictionaryMeaning.
    const std::vector<std::string>& GetDictionaryLines() const { return dictionaryLines; }

    // For whom the memory module has a sentence translated
    void SetClientWnd(void* window) { client = window; }
    void* GetClientWnd() const { return client; }
    void SetParamData(CMorvaneBase* engine) { paramData = engine; }
    CMorvaneBase* GetParamData() const { return paramData; }
    void SetResultCode(int code) { result = code; }
    int GetResultCode() const { return result; }

private:
    EngineModeEJ modeEJ;
    EngineModeJE modeJE;
    TranSpec specification;
    int translateKind = 0, completion = 0, maxSolutions = 1, solutions = 0, solution = 0;
    std::size_t bufferSize = 0;
    std::string original, translateInfo;
    std::vector<std::string> translations;
    EnginePhrases phraseOrg, phraseTrs;
    int equivSide = 0, equivPosition = 0;
    EquivRecord equiv;
    int word = -1, wordOption = 0, choice = 0;
    CMorvaneDataWordList wordList;
    bool allWords = true, canLearn = false;
    Learn learn = Learn::On;
    CMorvaneDataDictList dictionaries;
    CMorvaneDataDict dictionary;
    int findStart = 0, findLength = 0;
    std::string dictionaryText, dictionaryIds;
    std::vector<DictionaryEquiv> equivs;
    std::vector<std::string> dictionaryLines;
    void* client = nullptr;
    CMorvaneBase* paramData = nullptr;
    int result = 0;
};
