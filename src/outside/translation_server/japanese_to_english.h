// Translates Japanese sentences into English: MeCab's words, the dictionaries' meanings, and the word order
// of simple English sentences.
#pragma once

#include "outside/translation_server/lexicon.h"
#include "outside/translation_server/sentence.h"

#include <filesystem>
#include <memory>
#include <optional>

namespace MeCab {
class Tagger;
}

namespace translation::je {
struct OmittedSubjects;
class SubjectExperience;
} // namespace translation::je

namespace translation {

struct JapaneseKind
{
    // What stands for a subject that the sentence leaves out; empty: as the style says.
    Text subject;
    bool passive = false;
    int omission = 0;                                  // 1 Be, 2 Am, 3 Are, 4 Is
    bool isLabel = false;                              // of a button, which tells what to do: "Open"
    static JapaneseKind of(int code);                  // as the editor stores it
    std::u16string_view written;                       // the whole text
    const je::SubjectExperience* experience = nullptr; // the lexicon's
    je::OmittedSubjects* omitted = nullptr;            // where to tell of them instead of asking it
};

// A word as MeCab sees it.
struct Morpheme
{
    Range place;
    Text surface, base, reading;                              // the reading in hiragana
    std::string wordClass, detail, detail2, inflection, form; // MeCab's names, UTF-8
    bool isUsers = false;                                     // the user registered or defined it
    bool is(std::string_view name) const { return wordClass == name; }
};

class JapaneseAnalyser
{
public:
    // `terms`: a MeCab dictionary of words that the usual one lacks; none when it is missing
    explicit JapaneseAnalyser(const std::filesystem::path& terms = {});
    ~JapaneseAnalyser();
    bool isReady() const { return tagger != nullptr; } // false without MeCab's dictionary
    std::vector<Morpheme> analyse(const Text& sentence, Range part) const;

private:
    void addWords(std::vector<Morpheme>&, const Text& sentence, Range part) const;

    std::unique_ptr<MeCab::Tagger> tagger;
};

std::optional<Translation> japaneseToEnglish(const Text& source, const JapaneseKind&,
                                             const std::vector<Phrase>& phrases, const JapaneseAnalyser&,
                                             const Lexicon&, const Style&, int variant = 0);

} // namespace translation
