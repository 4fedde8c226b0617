// The dictionary pane, as commands see it. The main frame's bar implements it; a fake does in tests. Words
// are code page 932; directions are those of the dictionaries to ask.
#pragma once

#include <string>

class SettingsWindow;

class DictionaryPane
{
public:
    virtual ~DictionaryPane() = default;

    virtual void setUpFor(SettingsWindow& window) = 0; // instead of the active document's
    virtual void show() = 0;                           // if it is hidden
    virtual bool hasSecondMode() const = 0;            // can also look up words of translations
    enum class Tab { Source, Translation };
    virtual void activate(Tab tab) = 0;
    virtual void lookUp(const std::string& word) = 0; // in the document's direction
    virtual void lookUpSecond(int direction, const std::string& word) = 0;
};
