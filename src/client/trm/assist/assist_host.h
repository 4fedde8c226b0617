// What readings and back-translation need of the main window: which document the user works in, and their own
// page in the work-assist bar. Every page has a host of its own; fakes implement it in tests. All calls come
// from the GUI thread.
#pragma once

#include "client/edit/desktop_colours.h"

#include <string>

class CdataAppParam;
class RunFrame;

class AssistHost
{
public:
    virtual ~AssistHost() = default;

    virtual CdataAppParam& settings() const = 0;
    virtual DesktopColours colours() const = 0;

    enum class Document { None, WebPage, Text };
    virtual Document activeDocument() const = 0;
    // Null unless it can be translated. When the window closes, the host says so with OnWindowClosed().
    virtual RunFrame* activeWindow() = 0;
    virtual bool isScriptRunning() const = 0;

    virtual bool isBarVisible() const = 0;
    virtual bool isTabActive() const = 0; // and the bar visible
    virtual void showBar() = 0;
    virtual void SelectTab() = 0;
    virtual void WriteHtml(const std::u16string& page) = 0;
    virtual void ShowMessage(std::u16string_view text) = 0; // in place of a page
    // Calls Step() again and again until it gives false.
    virtual void StartRefreshTimer() = 0;
};
