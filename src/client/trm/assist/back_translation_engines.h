// The engine connections of the back-translation, one for each direction. They belong to no document. The
// main window's side makes them when they are first needed; a fake does in tests.
#pragma once

class CMorvaneBase;

class BackTranslationEngines
{
public:
    virtual ~BackTranslationEngines() = default;

    // With the style that the settings name for this direction. Null when there is no engine.
    virtual CMorvaneBase* prepare(int direction) = 0;
    virtual void setTranslating(int direction, bool on) = 0;
    virtual int memoryMatches(int direction) const = 0; // 0: the style asks no memory
};
