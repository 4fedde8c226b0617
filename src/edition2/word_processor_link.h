// What the editor does for a word processor's add-in, and asks of it; see docs/word-processor-link.md. The
// sentence is that of the window that the user worked in last.
#pragma once

#include "edition2/link/client_comm_manager.h"

#include <QObject>

class VorbeFrame;
class VorbeView;

class WordProcessorLink : public QObject
{
    Q_OBJECT
public:
    WordProcessorLink(VorbeFrame& editor, const std::string& product);

    [[nodiscard]] bool open() { return manager.Open(); } // false: the user has been told why

    enum class Wish : char { SelectNext = 1, SelectPrevious, SendSource, TakeTranslation };
    void ask(Wish);

private:
    void OnVorbeReceiveData();
    void tellNobodyThere();
    void VorbeInsertSourceText(std::string_view text);
    bool isEditorBusy() const;
    void workOff(); // what waits, as soon as the editor has done with the last sentence
    void translate(VorbeView& view, const std::string& text);
    void VorbeReplyTranslation(const DvorbeCommRecord& request);
    void VorbeReplyEditorState(const DvorbeCommRecord& request);
    void VorbeRegisterCurrentPair(const DvorbeCommRecord& request);

    VorbeFrame& editor;
    bool registers = false;  // the sentence that is there
    std::string waiting;     // the next one
    bool wasRefused = false; // the last one: the translation that is there belongs to another
    CvorbeClientCommMgr manager;
};
