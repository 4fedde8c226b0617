/*
 * Checks English text one sentence at a time and words what it finds in Japanese. Ginit has to
 * succeed first, as it loads the rules and the word list that checking depends on. begin lifts the
 * silences meant for one text; GCS then cuts the first sentence off the text, runs SentenceCheck
 * over it and keeps a copy of it. Messages and the memory of skipped errors take their words from
 * that copy, so an error has to be used before the next GCS replaces it.
 */
#include "outside/bexlam/bexlam.h"

#include "outside/bexlam/rule_book.h"
#include "outside/bexlam/sentence_check.h"
#include "outside/bexlam/word_list.h"
#include "platform/files/file.h"

#include <algorithm>
#include <map>
#include <utility>

namespace bexlam {

namespace {

std::u16string inBraces(std::string_view word)
{
    // Widens byte by byte, one UTF-16 unit for each char, so the word is expected to be ASCII.
    return u"{" + std::u16string(word.begin(), word.end()) + u"}";
}

class Bexlam : public GrammarEngine
{
public:
    int Ginit(const Files& files, int strictness) override
    {
        // The files are read until one call has succeeded; after that a call changes the
        // strictness alone. words is set last, so a failure on the way leaves it null and the next
        // call tries again.
        if (!words) {
            std::string json;
            if (platform::readFile(files.rules, json))
                return GrammarResult::ReadError;
            if (!rules.read(json))
                return GrammarResult::InvalidRules;
            auto list = std::make_unique<WordList>(files.dictionary, files.ownWords);
            if (!list->isUsable())
                return GrammarResult::InvalidData;
            words = std::move(list);
        }
        // Another strictness forgets the state of each rule, Off included; the same one again
        // keeps them.
        if (std::exchange(level, strictness) != strictness)
            states.clear();
        return GrammarResult::Done;
    }

    void begin() override
    {
        // Clears one bit: 48 (OffForText and Off) becomes 32 and stays silent, 16 becomes 0, which
        // is On.
        for (auto& [rule, state] : states)
            state &= ~OffForText;
    }

    int GCS(std::string_view text, unsigned mode, CheckedSentence& sentence) override
    {
        // Must come before the next two statements: it reads the decisions in the old sentence,
        // and keyOf cuts their words out of the old text in checked.
        rememberSkipped(sentence, mode & CheckMode::Again);
        sentence = {.length = int(sentenceLength(text))};
        checked = text.substr(0, std::size_t(sentence.length));
        SentenceCheck check(checked, *words, rules, [this](int rule) { return isUsed(rule); });
        if (std::ranges::none_of(check.tokens(),
                                 [](const Token& token) { return token.kind == Token::Kind::Word; }))
            return GrammarResult::NothingToCheck;
        const bool withGrammar = mode & CheckMode::Grammar;
        check.checkSpelling();
        if (withGrammar) {
            check.checkGrammar(mode & CheckMode::Continued);
            sentence.words = check.classes();
        }
        // A copy is used up here, so that skipped keeps its counts for another pass. With a count
        // of 2, the first two errors of a key are held back and the third is reported.
        auto toSkip = skipped;
        sentence.errors = check.errors([&](const GrammarError& error) {
            const auto known = toSkip.find(keyOf(error));
            return known == toSkip.end() || known->second-- <= 0;
        });
        if (sentence.errors.size() > CheckedSentence::MaxErrors) {
            sentence.errors.clear();
            return GrammarResult::TooManyErrors;
        }
        return withGrammar ? GrammarResult::Done : GrammarResult::SpellingChecked;
    }

    std::u16string Gmessage(MessagePart part, const GrammarError& error) const override
    {
        const RuleTexts* texts = rules.find(error.rule);
        if (!texts)
            return {};
        switch (part) {
        case MessagePart::Change:
            return changeOf(error);
        case MessagePart::Reason:
            return texts->reason;
        case MessagePart::Advice:
            return texts->advice;
        case MessagePart::Explanation:
            return texts->explanation;
        default:
            return error.isWholeSentence ? texts->reason : inBraces(textOf(error)) + u"：" + texts->reason;
        }
    }

    int Gprofile(int rule, int& state) const override
    {
        state = stateOf(rule);
        return rules.find(rule) ? GrammarResult::Done : GrammarResult::NoSuchRule;
    }

    int setState(int rule, RuleState state, bool on) override
    {
        if (!rules.find(rule))
            return GrammarResult::NoSuchRule;
        states[rule] = on ? states[rule] | state : states[rule] & ~state;
        return GrammarResult::Done;
    }

    std::optional<RuleDescription> Gdesc(int rule) const override
    {
        const RuleTexts* texts = rules.find(rule);
        if (!texts)
            return std::nullopt;
        return RuleDescription{0, rule, texts->name, rules.typeName(texts->type)};
    }

    std::vector<std::string> alternatives(const std::string& word) const override
    {
        return words->suggestions(word);
    }
    bool isOwnWord(const std::string& word) const override { return words->isOwn(word); }
    int addOwnWord(const std::string& word) override
    {
        return words->addOwn(word) ? GrammarResult::Done : GrammarResult::OwnWordsUnwritable;
    }

private:
    using Key = std::pair<int, std::string>;

    int stateOf(int rule) const
    {
        const auto found = states.find(rule);
        return found == states.end() ? int(On) : found->second;
    }
    bool isUsed(int rule) const
    {
        const RuleTexts* texts = rules.find(rule);
        // Strictness 1 uses rules of level 1 and up, strictness 3 just those of 3 and up, so a
        // higher number means fewer rules.
        return texts && texts->level >= level && stateOf(rule) == On;
    }

    std::string textOf(const GrammarError& error) const
    {
        return checked.substr(std::size_t(error.span.start), std::size_t(error.span.length));
    }
    Key keyOf(const GrammarError& error) const
    {
        // The text of the sentence changes when it is corrected, so an error of the whole sentence
        // is known again by its rule alone.
        return {error.rule, error.isWholeSentence ? std::string() : textOf(error)};
    }

    void rememberSkipped(const CheckedSentence& sentence, bool again)
    {
        if (!again)
            return skipped.clear();
        // Counts add up over the passes, since an error held back earlier is no longer in the
        // list.
        for (const GrammarError& error : sentence.errors)
            if (error.decision == GrammarError::Decision::Skipped)
                ++skipped[keyOf(error)];
    }

    std::u16string changeOf(const GrammarError& error) const
    {
        if (error.corrections.empty())
            return inBraces(textOf(error)) + u"を削除します。";
        std::u16string choices;
        for (const std::string& correction : error.corrections)
            choices += (choices.empty() ? u"" : u"か") + inBraces(correction);
        return inBraces(textOf(error)) + u"を" + choices + u"に直します。";
    }

    std::unique_ptr<WordList> words;
    RuleBook rules;
    int level = 0;
    std::map<int, int> states; // of rules that are not simply on
    std::string checked;       // the sentence that errors refer to
    std::map<Key, int> skipped;
};

} // namespace

} // namespace bexlam

std::unique_ptr<GrammarEngine> makeBexlam()
{
    return std::make_unique<bexlam::Bexlam>();
}
