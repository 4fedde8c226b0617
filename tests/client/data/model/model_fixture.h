// A text model with a fake pane and an importer that knows only line breaks and full stops.
#pragma once

#include "client/data/model/clipboard.h"
#include "client/data/model/text_model.h"
#include "outside/kelpra/kelpra.h"
#include "tests/client/data/model/fake_pane.h"

#include <gmock/gmock.h>

// Works directly on the model it was given: InsertLines cuts a text and inserts the parts, and
// ApplyTagPhrases marks tags in a line that is already there. The model owns the importer, so the
// reference back to it stays valid.
class LineImporter : public model::ImportPort
{
public:
    explicit LineImporter(CdataNBase& model) : target(model) {}
    bool marksTags = false; // "<x>" stands for itself, "[" and "]" are a pair

    void Reset() override {}
    void SetKind(model::SourceKind) override {}
    void SetSourceExt(std::string_view) override {}
    // A rest without a full stop counts too: "a.b" gives 2.
    int CountSegments(std::string_view text) override { return static_cast<int>(split(text, '.').size()); }
    // For pairs the parts are source and target in turn, and side is ignored. Three lines give two
    // sentences, the second without a target, and the result is 3, since it counts parts and not
    // sentences.
    int InsertLines(model::InsertForm form, std::string_view text, int after, model::Side side) override
    {
        const auto parts = split(text, form == model::InsertForm::RunningText ? '.' : '\n');
        const bool pairs = form == model::InsertForm::Pairs;
        for (std::size_t i = 0; i < parts.size(); i += pairs ? 2 : 1) {
            CdataNBase::NewSentence sentence;
            (side == model::Side::Target && !pairs ? sentence.target : sentence.source) = parts[i];
            if (pairs && i + 1 < parts.size())
                sentence.target = parts[i + 1];
            target.InsertSent(model::atLine(after++), sentence);
        }
        return static_cast<int>(parts.size());
    }
    int ApplyTagPhrases(model::LineAddress line) override
    {
        const std::string text(target.GetText(line, model::Side::Source));
        for (std::size_t at = 0; marksTags && (at = text.find("<x>", at)) != std::string::npos; at += 3) {
            // Both ends belong to the tag: "<x>" found at 13 runs from 13 to 15.
            const auto first = static_cast<std::int16_t>(at), last = static_cast<std::int16_t>(at + 2);
            target.AddTagPhrase(line, {0x21, first, last, first, last}, model::Action::Continued);
        }
        // A bracket that is not found becomes -1, which the test below refuses. It also wants at
        // least one character between the two, so "[]" stays plain text.
        const auto open = static_cast<std::int16_t>(text.find('[')),
                   close = static_cast<std::int16_t>(text.find(']'));
        if (marksTags && open >= 0 && close > open + 1)
            target.AddTagPhrase(line, {0x10, open, close, open, close}, model::Action::Continued);
        return 0;
    }

private:
    // A full stop stays with its part, a line break is dropped. "A. B" gives "A." and " B", and an
    // empty text gives no parts. Each round takes at least one character, so the loop ends.
    static std::vector<std::string> split(std::string_view text, char end)
    {
        std::vector<std::string> parts;
        while (!text.empty()) {
            const std::size_t length = std::min(text.find(end), text.size() - 1) + 1;
            parts.emplace_back(text.substr(0, length));
            if (end == '\n' && parts.back().back() == end)
                parts.back().pop_back();
            text.remove_prefix(length);
        }
        return parts;
    }

    CdataNBase& target;
};

// Puts a model, its pane and its importer together. The presenter is replaced before Init, so
// messages from there on are recorded, and the destructor puts the previous one back before
// messages goes away.
class ModelTest : public testing::Test
{
protected:
    explicit ModelTest(std::uint16_t kind = 0x500)
    {
        previous = CmsgApi::instance().setPresenter(&messages);
        EXPECT_EQ(text.Init(&pane, kind), 0);
        auto created = std::make_unique<LineImporter>(text);
        // Kept as a plain pointer because the model takes ownership two lines below. Tests use it
        // to switch marksTags.
        importer = created.get();
        text.SetImporter(std::move(created));
    }
    ~ModelTest() override { CmsgApi::instance().setPresenter(previous); }

    static std::string sjis(std::u16string_view wide) { return platform::toCp932(wide).text; }
    void add(std::string_view source, std::string_view target = {}, std::uint16_t flags = 0)
    {
        // Inserts behind the last line and gives the source as the original text too.
        text.InsertSent(model::atLine(text.GetLineCount()), {source, target, source, flags});
    }
    std::vector<std::string> side(model::Side side) const
    {
        std::vector<std::string> result;
        for (int n = 1; n <= text.GetSentCount(); ++n)
            result.emplace_back(text.GetText(model::atSentence(n), side));
        return result;
    }
    std::vector<std::string> sources() const { return side(model::Side::Source); }
    std::vector<std::string> targets() const { return side(model::Side::Target); }

    RecordingPresenter messages;
    // Declared before text, and therefore destroyed after the model that was given its address.
    FakePane pane;
    CdataNBase text;
    LineImporter* importer = nullptr;

private:
    MessagePresenter* previous = nullptr;
};

class JapaneseModelTest : public ModelTest
{
protected:
    JapaneseModelTest() : ModelTest(0x400) {}
};
