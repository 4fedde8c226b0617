// What the settings ask of the windows: small interfaces that windows implement and tests fake, so that
// settings stay free of windows.
#pragma once

#include "client/data/settings/setting_records.h"
#include "outside/morvane/dictionary_list.h"

#include <optional>
#include <string>

class CdataDocParam;
class CMorvaneBase;

// The screen and the printer of this desktop.
class DesktopPort
{
public:
    struct Printer
    {
        int pixelsPerInchX = 300, pixelsPerInchY = 300;
        int width = 190, height = 290; // of the printable area, in millimetres
    };
    virtual ~DesktopPort() = default;
    virtual ScreenArea workArea() const = 0;
    virtual int pixelsPerInch() const = 0;
    virtual bool isFaceInstalled(const std::u16string& face) const = 0;
    virtual std::optional<Printer> defaultPrinter() const = 0; // slow: it may ask the network
};

// A window with translation settings of its own: a document's frame, or a hidden window of the
// back-translation. It owns its CdataDocParam and tells WindowRegistry of its beginning and end.
class SettingsWindow
{
public:
    virtual ~SettingsWindow() = default;
    virtual int direction() const = 0;        // DirectionEJ or DirectionJE; 2 for web pages
    virtual bool isDocumentFrame() const = 0; // false for the hidden ones
    virtual bool isVisible() const = 0;
    virtual bool isTranslating() const = 0;
    virtual void maximize() = 0;
    virtual void showProgressBar(bool on) = 0;
    virtual CMorvaneBase* connection() = 0;        // null before it has one
    virtual CdataDocParam* documentSettings() = 0; // null before it has them
};

// The two panes of a sentence-pair editor, as far as settings change how they look.
class EditDisplayPort
{
public:
    virtual ~EditDisplayPort() = default;
    virtual const CMorvaneDataDictList& dictionaries() const = 0; // of the document
    // Between the two nothing is painted; unlocking repaints both panes.
    virtual void LockRedraw() = 0;
    virtual void UnlockRedraw() = 0;
    virtual void SetSwitches(const EditorDisplayRecord&) = 0;
    virtual void SetFonts(const platform::FontRecord& japanese, const platform::FontRecord& european,
                          bool condenseLines) = 0;
    // By place in the document's colour table: 0 to 127 texts, from 128 backgrounds, from 138 frames.
    virtual void SetColour(int index, std::uint32_t colour) = 0;
    virtual void SetGridColour(std::uint32_t colour) = 0;
    // Text colours that are handed out to dictionaries. False when none is left.
    virtual bool AssignDictionaryColour(int dictionaryId, std::uint32_t colour) = 0;
    virtual void ResetDictionaryColours(bool keepAssignments) = 0;
};

// The memory module's pane.
class MemoryDisplayPort
{
public:
    virtual ~MemoryDisplayPort() = default;
    virtual void SetFonts(const platform::FontRecord& japanese, const platform::FontRecord& european) = 0;
};
