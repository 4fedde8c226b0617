// Another meaning for one word of a translated sentence. The sentence is translated anew with all that the
// user chose for its words, so that what hangs on the word follows it. A text that somebody has changed keeps
// every other word: there only the word itself is replaced, in the form that it had.
#pragma once

#include "outside/translation_server/lexicon.h"
#include "outside/translation_server/sentence.h"

#include <functional>
#include <optional>
#include <vector>

namespace translation {

// Every form that a translation can have in a sentence, the usual ones first. All words of a class give the
// same row, so that one can take the place of the other.
std::vector<Text> formsInJapanese(const dictionary::Entry&);
std::vector<Text> formsInEnglish(const dictionary::Entry&);

class Rewording
{
public:
    using Choices = std::vector<ChosenMeaning>;
    using Translate = std::function<std::optional<Translation>(const Choices&)>;
    // The word whose form stands at this place of a translation, as a dictionary has it.
    using BaseForm = std::function<std::string(const Text&, Range)>;

    struct Present
    {
        Text source;               // the sentence
        Text text;                 // its translation as it stands
        std::vector<Range> places; // of the word in it
        WordClass wordClass = WordClass::None;
        bool isOurs = true; // false: another engine made it
    };
    struct Edit
    {
        Range place; // in the present text
        Text text;
    };
    struct Result
    {
        std::optional<Translation> sentence;
        std::vector<Edit> edits; // without a sentence: the last one first
        Choices choices;         // that the sentence has now
    };

    // `meanings`: all that the word has.
    Rewording(bool english, const Lexicon& lexicon, Translate translate, BaseForm baseForm,
              std::vector<Choice> meanings)
        : english(english), lexicon(lexicon),
          translate(english ? std::move(translate) : withArticles(std::move(translate))),
          baseForm(std::move(baseForm)), meanings(std::move(meanings))
    {
        const std::vector<Choice> all = this->meanings;
        std::erase_if(this->meanings, [&](const Choice& choice) {
            return english ? !isJapaneseWord(choice.entry) || isNameOfRegion(choice.entry, all)
                           : !isWord(choice.entry) || isNameOfAnother(choice.entry, all);
        });
    }
    // What the word can become, its present translation first. What the sentence has for it by itself is
    // always there, so that one can go back, though no dictionary may have it.
    std::vector<Choice> list(const Present&, const Choices& earlier, Range word) const;
    // None when the sentence would lose something with this meaning.
    std::optional<Result> run(const Present&, const Choices& earlier, const ChosenMeaning& wanted) const;

private:
    std::optional<Translation> withoutChoice(const Present&, const Choices& earlier, Range word) const;
    std::optional<Result> insteadOfFirst(const Present&, const Translation& first, Choices,
                                         const ChosenMeaning& wanted) const;
    std::optional<Result> asItStands(const Present&, const Choices& earlier,
                                     const ChosenMeaning& wanted) const;
    static Translate withArticles(Translate);
    std::optional<Result> reworded(const Present&, const Choices& earlier, const ChosenMeaning& wanted) const;
    static bool isWord(const dictionary::Entry&);
    static bool isJapaneseWord(const dictionary::Entry&);
    static bool isNameOfRegion(const dictionary::Entry&, const std::vector<Choice>& all);
    static bool isNameOfAnother(const dictionary::Entry&, const std::vector<Choice>& all);
    // What a verb has as its object; neither is known of most.
    bool needsObject(const dictionary::Entry& verb) const;
    bool hasNoObject(const dictionary::Entry& verb) const;
    bool keepsObject(const Present&, const std::optional<Translation>& before,
                     const std::optional<Translation>& after, Range word, const dictionary::Entry& old,
                     const dictionary::Entry& meaning) const;
    bool isWhatBecomesOfThings(const dictionary::Entry& verb) const;
    bool happensInstead(const Translation& after, Range word, const dictionary::Entry& verb) const;
    std::vector<Text> formsOf(const Choice&) const;
    bool fits(const Choice&, const Present&) const;
    bool shows(const Translation&, const ChosenMeaning&) const;
    bool isUntouched(const Present&, const std::optional<Translation>& now, const Choices& earlier,
                     Range place) const;
    Text formIn(const Translation&, const ChosenMeaning&) const;
    bool happensByItself(const Present&, const Translation& after, const ChosenMeaning&) const;
    std::vector<Edit> asNoun(const Present&, const ChosenMeaning&) const;
    bool canStandAlone(const Present&) const;
    std::vector<Edit> editsFor(const Present&, const std::optional<Translation>& before,
                               const std::optional<Translation>& after, const ChosenMeaning&) const;
    std::vector<Edit> inSameForm(const Present&, const ChosenMeaning&) const;
    const Choice* find(const ChosenMeaning&) const;
    // The meaning that the translation has for the word; the grammar may have written another than
    // dictionaries.
    std::string meaningIn(const std::optional<Translation>&, Range word) const;

    const bool english; // the source
    const Lexicon& lexicon;
    const Translate translate;
    const BaseForm baseForm;
    std::vector<Choice> meanings;
};

} // namespace translation
