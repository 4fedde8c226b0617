// Walks through MeCab's small pieces, and reads the endings of verbs and adjectives: the auxiliaries and
// particles that tell time, denial, wish, request and what joins the clause to the next one.
#pragma once

#include "outside/translation_server/je_words.h"

namespace translation::je {

class EndingReader
{
protected:
    EndingReader(std::vector<Morpheme> morphemes, const std::vector<FixedStretch>& fixed)
        : list(std::move(morphemes)), fixed(fixed)
    {}

    const Morpheme* peek(std::size_t ahead = 0) const
    {
        return at + ahead < list.size() ? &list[at + ahead] : nullptr;
    }
    bool isBase(std::string_view base, std::size_t ahead = 0) const;
    bool isSurface(std::string_view surface, std::size_t ahead = 0) const
    {
        const Morpheme* next = peek(ahead);
        return next && isSame(next->surface, surface);
    }
    // How many morphemes from there make up exactly one of the texts; 0: none of them.
    std::size_t lengthOf(std::initializer_list<std::u16string_view> texts, std::size_t ahead = 0) const
    {
        const Morpheme* next = peek(ahead); // almost never begins one of them
        const auto mayFit = [&](std::u16string_view text) { return text[0] == next->surface[0]; };
        return next && std::ranges::any_of(texts, mayFit) ? lengthOfAny(texts, ahead) : 0;
    }
    // What stands behind a verb that ends no sentence: a comma, or at once the thanks for it or
    // the judgement of it: 滑りやすくなり危険です
    bool isJoined() const { return isSurface("、") || isBase("ありがとう") || isSurface("危険"); }

    static bool holds(const FixedStretch& stretch, const Morpheme& morpheme);
    bool isFixed(const Morpheme&) const; // it belongs to a stretch that is one word

    // All endings from here on belong to the word.
    void readEnding(JapaneseWord&);
    // いただけますと幸いです, いただきたく存じます: one is asked for it. False when no such words follow.
    bool readRequest(Ending&);
    // What others do for somebody, when the word has taken the verb for it already: ご確認ください
    void readFavourBefore(JapaneseWord&);

    std::vector<Morpheme> list;
    std::size_t at = 0, endingLength = 0;

    std::size_t denialLength(std::size_t ahead) const;

private:
    std::size_t lengthOfAny(std::initializer_list<std::u16string_view> texts, std::size_t ahead) const;
    enum class Step { None, More, Last }; // None: no such ending begins here
    Step readStep(JapaneseWord&);
    Step readCopula(JapaneseWord&);
    Step readAuxiliary(JapaneseWord&);
    Step readOpinion(JapaneseWord&);
    Step readDenial(JapaneseWord&);
    Step readVoice(JapaneseWord&);
    Step readTe(JapaneseWord&);
    Step readWish(Ending&);
    Step readProspect(JapaneseWord&);
    Step readDesire(JapaneseWord&);
    Step readMatter(JapaneseWord&);
    Step readFormalNoun(JapaneseWord&);
    Step readCourse(JapaneseWord&);
    Step readAddedVerb(JapaneseWord&);
    Step readGuess(JapaneseWord&);
    static void beWhatItSays(JapaneseWord&);
    Step readQuestionMark(JapaneseWord&);
    Step readJoint(JapaneseWord&);

    bool isThingNamed() const;
    bool isRespect() const;
    std::size_t refusalLength(std::size_t ahead) const;
    std::size_t consentLength(std::size_t ahead) const;
    bool readDuty(JapaneseWord&);
    void readHope(Ending&, std::size_t wish);
    bool readFavour(Ending&);
    bool isPastMark(const JapaneseWord&) const;
    bool followsObject() const;

    const std::vector<FixedStretch>& fixed;
    std::size_t start = 0; // of the ending
};

} // namespace translation::je
