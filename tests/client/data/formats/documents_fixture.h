// A text model with its importer, a pane without a window and a folder for files.
#pragma once

#include "client/data/document/text_export.h"
#include "client/data/formats/importer.h"
#include "outside/kelpra/kelpra.h"
#include "places.h"
#include "platform/files/file.h"
#include "tests/client/data/model/fake_pane.h"
#include "tests/full_disk.h"

#include <gmock/gmock.h>

// The pane comes before the model so that it outlives it; the model was initialised with its
// address.
struct TestDocument
{
    explicit TestDocument(bool english = true)
    {
        (void)model.Init(&pane, english ? 0x500 : 0x400);
        auto owned = std::make_unique<CdataNIo>(model, CdataNIo::Options{EDITOR_STAGE});
        // The model takes ownership below, so the raw pointer has to be fetched while owned still
        // holds the importer.
        importer = owned.get();
        model.SetImporter(std::move(owned));
    }

    // Every line as "source|target", of a line that is no sentence only its text in brackets.
    std::vector<std::string> lines() const
    {
        std::vector<std::string> all;
        // Lines are counted from 1, so the last one is GetLineCount() itself.
        for (int line = 1; line <= model.GetLineCount(); ++line) {
            // The model keeps its text in code page 932; converting to UTF-8 lets tests compare
            // with plain literals. A sentence may give "Cats.|猫。", a line that is none "[***]".
            const auto text = [&](model::Side side) {
                return platform::toUtf8(platform::fromCp932(model.GetText(model::atLine(line), side)));
            };
            const bool isSentence =
                !(model.GetSentFlags(model::atLine(line)) & model::SentenceFlag::NotSentence);
            all.push_back(isSentence ? text(model::Side::Source) + "|" + text(model::Side::Target)
                                     : "[" + text(model::Side::Source) + "]");
        }
        return all;
    }

    std::string exported(TextExport::Content content) const
    {
        return platform::toUtf8(platform::fromCp932(exportedText(model, {.content = content})));
    }

    FakePane pane;
    CdataNBase model;
    CdataNIo* importer;
};

class DocumentsTest : public testing::Test
{
protected:
    // The message interface is shared by the whole process, so the former presenter is remembered
    // and put back in the destructor. Otherwise later tests would report to a destroyed recorder.
    DocumentsTest() { before = CmsgApi::instance().setPresenter(&messages); }
    ~DocumentsTest() override { CmsgApi::instance().setPresenter(before); }

    // Only the text is kept, not the count of lost characters, so a literal with characters
    // outside the code page would be changed without a failure here.
    static std::string cp932(std::string_view utf8)
    {
        return platform::toCp932(platform::fromUtf8(utf8)).text;
    }
    // The file is stored in code page 932, not in the UTF-8 of the argument. replaceFile() returns
    // an error, hence the check for false.
    platform::Path write(std::string_view name, std::string_view utf8)
    {
        const platform::Path path = folder.path() / name;
        EXPECT_FALSE(platform::replaceFile(path, cp932(utf8)));
        return path;
    }
    // The counterpart of write(). It decodes as code page 932, so it suits only files in that
    // encoding.
    std::string read(const platform::Path& path)
    {
        std::string content;
        EXPECT_FALSE(platform::readFile(path, content));
        return platform::toUtf8(platform::fromCp932(content));
    }
    // Zero means that no message has been shown.
    int lastMessage() const { return messages.shown().empty() ? 0 : messages.shown().back().number; }

    platform::TemporaryFolder folder;
    RecordingPresenter messages;

private:
    MessagePresenter* before;
};

constexpr model::LineAddress newDocument = model::atSentence(0);
