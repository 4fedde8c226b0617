// How windows have commands carried out: a factory makes one short-lived command object, runs it and forgets
// it. The windows know only this interface; the command modules fill it. Commands keep nothing between two
// runs: what must survive lives in frames, views, the text model and the settings.
#pragma once

#include "client/data/model/positions.h"
#include "platform/window/command_id.h"

#include <memory>
#include <optional>
#include <string>

// What a command gets beside its number. Which of it counts is the command's own matter.
struct CcmdParam
{
    int value = 0;    // a direction, a category, an index in a list, or a switch
    int option = 0;   // a second one
    std::string word; // code page 932
    std::optional<model::TextPosition> position;
    bool activateTab = false, showPane = false; // of the dictionary pane
};

class CcmdBase
{
public:
    virtual ~CcmdBase() = default;
    // Numbers that the class does not serve do nothing.
    virtual int Exec(CommandId id, const CcmdParam& parameter) = 0;
    // Translation commands answer whether their window is translating.
    virtual bool Query() { return true; }
};

class CcmdFactory
{
public:
    virtual ~CcmdFactory() = default;
    void Execute(CommandId id, const CcmdParam& parameter = {}) { Create()->Exec(id, parameter); }
    bool Query() { return Create()->Query(); }

protected:
    virtual std::unique_ptr<CcmdBase> Create() = 0;
};

// The factories of an edit pane.
struct PaneFactories
{
    std::unique_ptr<CcmdFactory> edit; // clipboard, corresponding words, bookmarks, terms
    std::unique_ptr<CcmdFactory> find; // find, replace, jump, unknown words
    std::unique_ptr<CcmdFactory> translation;
    std::unique_ptr<CcmdFactory> attributes; // phrases
    std::unique_ptr<CcmdFactory> memory;
    std::unique_ptr<CcmdFactory> dictionary;
};
