// The second edition's main window: serves the commands that only this edition has, or has other ways for.
#pragma once

#include "client/frames/main_frame.h"
#include "edition2/keyword_boxes.h"
#include "edition2/memory_search_settings.h"

class VorbeView;
class WordProcessorLink;

class VorbeFrame : public CqvDeskMainFrame
{
    Q_OBJECT
public:
    explicit VorbeFrame(const EditorServices&);
    ~VorbeFrame() override;

    // To the word processor. False: the user has been told why.
    [[nodiscard]] bool openLink();

    // The window that the user worked in last. None without one, and while it shows a print preview.
    VorbeView* activeSentence() const;

    // What the word processor calls its document. All windows and new memory entries have that name.
    void setLinkTitle(const QString& title);

    // What a search for keywords looks for.
    std::string GetKeywordText() const { return keywordBoxes->GetKeywordText(); }

    // To a window of that direction; a new one when there is none.
    void SwitchTranslationMode(int direction);

    DdataAppParamTmSearch memorySearch; // stored with the window

    QString documentNameForMemory() const override { return linkTitle; }
    void chooseSources(TranslationSources&) const override;
    // A keyword box that has the focus takes the commands for texts.
    bool IsTmCommandEnabled(CommandId moduleCommand) const override;
    void ExecTmCommand(CommandId moduleCommand) override;
    void saveSettings() override;

protected:
    // These come before the first edition's for the same command.
    std::span<const Entry> commands() const override;

private:
    void onSwitchMode(CommandId);
    void updateSwitchMode(CommandState&);
    void onRegister();
    void onAskWordProcessor(CommandId);
    void searchKeyword();
    void onSearchKeyword();
    void onOutputKind(CommandId);
    void updateOutputKind(CommandId, CommandState&);

    KeywordBoxes* const keywordBoxes;
    QString linkTitle;
    std::unique_ptr<WordProcessorLink> link;
};
