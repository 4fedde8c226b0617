// The whole editor, as a translator has it before him, with the shipped engine.
#pragma once

#include "client/app/application.h"
#include "client/app/first_edition.h"
#include "client/app/frames/child_frame.h"
#include "client/app/frames/main_frame.h"
#include "client/modules/edit/desk_edit.h"
#include "platform/files/file.h"
#include "platform/window/scripted_dialogs.h"

#include <gtest/gtest.h>

class EditorTest : public testing::Test
{
protected:
    using Path = platform::Path;

    EditorTest() { start(); }

    void start(const CommandLine& line = {})
    {
        application.reset();
        application = std::make_unique<CqvDeskApp>(edition, EDITOR_STAGE);
        ASSERT_EQ(application->InitInstance(line), CqvDeskApp::Start::Running);
    }
    Path write(const char* name, std::string_view text) const
    {
        const Path file = folder.path() / name;
        EXPECT_FALSE(platform::replaceFile(file, text));
        return file;
    }
    static std::string read(const Path& file)
    {
        std::string text;
        EXPECT_FALSE(platform::readFile(file, text)) << file;
        return text;
    }
    CqvDeskDoc* open(const Path& file)
    {
        script.answerDialog(730, [](platform::Dialog&) { return true; });
        return dynamic_cast<CqvDeskDoc*>(application->OpenDocumentFile(file));
    }
    static CdataNBase& text(CqvDeskDoc& document) { return document.GetEdit()->model(); }
    static bool run(CqvDeskDoc& document, CommandId id) { return document.frame()->view()->runCommand(id); }

    const Edition edition = firstEdition();
    platform::TemporaryFolder folder;
    platform::ScriptedDialogs script;
    std::unique_ptr<CqvDeskApp> application;
};
