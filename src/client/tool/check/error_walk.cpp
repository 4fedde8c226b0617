/*
 * Takes the user through the errors of one checked sentence. show() passes over settled errors and
 * rules that are off, has the alternatives composed from the engine's messages, waits for the
 * dialog's answer and hands it to carryOut(). Decisions go into the shared `sentence`, so an error
 * settled along with a linked one is not shown again when the walk reaches it. The spans count in
 * `text`, which never changes; a changed sentence goes to `corrected` and ends the walk.
 */
#include "client/tool/check/error_walk.h"

#include "client/tool/check/check_messages.h"

#include <algorithm>

using Decision = GrammarError::Decision;
using Part = GrammarEngine::MessagePart;

namespace {

// The engine writes quoted words between braces.
std::u16string quoted(std::u16string message)
{
    for (char16_t& c : message)
        if (std::u16string_view(u"{}[]").find(c) != std::u16string_view::npos)
            c = u'\'';
    return message;
}

} // namespace

std::string ErrorWalk::textAt(bexlam::Span span) const
{
    return text.substr(std::size_t(span.start), std::size_t(span.length));
}

// The user may just have learnt the word, or silenced the rule.
bool ErrorWalk::isWanted(const GrammarError& error)
{
    return error.decision == Decision::None && !(error.isUnknownWord && engine.isOwnWord(textAt(error.span)));
}

std::optional<ErrorWalk::End> ErrorWalk::show(std::size_t index)
{
    const GrammarError& error = sentence.errors[index];
    if (!isWanted(error))
        return std::nullopt;
    int state = 0;
    if (const int code = engine.Gprofile(error.rule, state)) {
        showCheckError(u"Gprofile() エラー : " + numberText(code));
        return End::Done;
    }
    // The state is compared as a whole: OffForText alone still lets the error through, while a
    // value other than these two passes over it.
    if (state != GrammarEngine::On && state != GrammarEngine::OffForText)
        return std::nullopt;

    const ShownError shown = compose(index);
    CheckAnswer answer;
    do
        answer = dialogs.show(shown, engine);
    while (answer.action == CheckAnswer::Action::ShowAgain);
    return carryOut(shown, answer);
}

ShownError ErrorWalk::compose(std::size_t first) const
{
    const GrammarError& error = sentence.errors[first];
    ShownError shown{.sentence = text, .rule = error.rule, .words = sentence.words};
    if (!error.isLinked()) {
        shown.alternatives = {composeSingle(first)};
        if (error.isUnknownWord)
            shown.unknownWord = textAt(error.span);
        return shown;
    }
    constexpr std::size_t most = 3;
    // Follows `other` from one way to the next until it is negative, comes back to `first` or
    // three ways are found: 2 -> 5 -> 2 gives the ways 2 and 5. CheckDialog has control numbers
    // for just three.
    for (int way = int(first); way >= 0 && shown.alternatives.size() < most;) {
        shown.alternatives.push_back(composeWay(std::size_t(way)));
        way = sentence.errors[std::size_t(way)].other;
        if (way == int(first))
            break;
    }
    return shown;
}

CheckAlternative ErrorWalk::composeSingle(std::size_t index) const
{
    const GrammarError& error = sentence.errors[index];
    CheckAlternative way{
        quoted(engine.Gmessage(Part::Error, error)), error.span, error.corrections, error.deletion, {index}};
    if (const std::u16string advice = engine.Gmessage(Part::Advice, error); !advice.empty())
        way.message += u"\n\n" + quoted(advice);
    if (error.isUnknownWord && way.corrections.empty())
        way.corrections = engine.alternatives(textAt(error.span));
    // Marks what Delete would take out. mended() goes by the error's own span, so a replacement is
    // not affected.
    if (error.deletion)
        way.span = *error.deletion;
    return way;
}

CheckAlternative ErrorWalk::composeWay(std::size_t first) const
{
    CheckAlternative way;
    std::string changes;
    for (int i = int(first); i >= 0;) {
        const GrammarError& error = sentence.errors[std::size_t(i)];
        // Must be worked out before `start` moves, because the end follows from start and length.
        // Joining 10 to 14 with 3 to 5 gives end 14, start 3, length 11.
        const int end = std::max(way.span.end(), error.span.end());
        way.span.start = way.errors.empty() ? error.span.start : std::min(way.span.start, error.span.start);
        way.span.length = end - way.span.start;
        way.message += (way.errors.empty() ? u"" : u"また、") + quoted(engine.Gmessage(Part::Change, error));
        way.errors.push_back(std::size_t(i));
        if (error.deletion)
            way.deletion = error.deletion;
        if (!error.corrections.empty())
            changes += (changes.empty() ? "" : " ... ") + error.corrections[0];
        i = error.next;
        if (i == int(first))
            break;
    }
    way.message += u"  " + quoted(engine.Gmessage(Part::Reason, sentence.errors[first]));
    way.corrections = sentence.errors[first].corrections;
    // With several errors the list holds one entry such as "is ... a", for display only: mended()
    // then takes each error's own first correction.
    if (way.errors.size() > 1)
        way.corrections = {changes};
    return way;
}

std::optional<ErrorWalk::End> ErrorWalk::carryOut(const ShownError& shown, const CheckAnswer& answer)
{
    using Action = CheckAnswer::Action;
    // Settles the errors of all alternatives, not just of the chosen one, since the others would
    // otherwise come up later in the walk.
    const auto decide = [&](Decision decision) {
        for (const CheckAlternative& way : shown.alternatives)
            for (const std::size_t error : way.errors)
                sentence.errors[error].decision = decision;
    };
    // An unchanged text returns nullopt, so the walk goes on to the next error instead of
    // reporting a correction.
    const auto correct = [&](Decision decision, std::string result) {
        decide(decision);
        corrected = std::move(result);
        return corrected == text ? std::nullopt : std::optional(End::Corrected);
    };
    const CheckAlternative& way =
        shown.alternatives[std::min(answer.alternative, shown.alternatives.size() - 1)];
    switch (answer.action) {
    case Action::Replace:
        return correct(Decision::Replaced, mended(way, answer.text));
    case Action::Delete: {
        std::string rest = text;
        if (way.deletion)
            rest.erase(std::size_t(way.deletion->start), std::size_t(way.deletion->length));
        return correct(Decision::Replaced, rest);
    }
    case Action::Edit:
        return correct(Decision::Edited, answer.text);
    case Action::Learn:
        if (engine.addOwnWord(shown.unknownWord) != GrammarResult::Done)
            showCheckError(u"個人用辞書への単語の追加中にエラーが発生しました");
        decide(Decision::Skipped);
        return std::nullopt;
    // The errors keep Decision::None here, and with Stop.
    case Action::SkipSentence:
        return End::Done;
    case Action::Stop:
        return End::Stopped;
    default:
        decide(Decision::Skipped);
        return std::nullopt;
    }
}

// From the last error to the first, so that the places of the others stay.
std::string ErrorWalk::mended(const CheckAlternative& way, const std::string& chosen) const
{
    std::vector<const GrammarError*> errors;
    for (const std::size_t index : way.errors)
        errors.push_back(&sentence.errors[index]);
    // Replacing 3 bytes at 2 by 4 would push an error at 8 to 9; in this order 8 is mended while
    // it is still right.
    std::ranges::sort(errors, std::greater(), [](const GrammarError* error) { return error->span.start; });
    std::string result = text;
    for (const GrammarError* error : errors) {
        // Each of several linked errors needs at least one correction, as at() throws on an empty
        // list.
        const std::string& correction = errors.size() == 1 ? chosen : error->corrections.at(0);
        result.replace(std::size_t(error->span.start), std::size_t(error->span.length), correction);
    }
    return result;
}
