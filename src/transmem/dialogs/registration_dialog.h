// The confirmation before a sentence pair goes into a memory.
#pragma once

#include "transmem/models/entry_kinds.h"
#include "transmem/models/languages.h"

#include <array>
#include <string>

class QWidget;

// Texts are in code page 932.
struct TmRegistration
{
    struct Side
    {
        mavo::TmLanguage language;
        std::string text;
        mavo::TmSegment segment;
        mavo::TmSegmentPosition position;
        mavo::TmPartOfSpeech part;
    };
    std::array<Side, 2> sides; // the source text and its translation
    std::string memory;        // shown
    bool isHuman = true;       // a human translation, not a machine's
    bool hidesNextTime = false;

    // What the dialog finds out from the settings and the user
    std::string creator, document, comment;
    std::int64_t date = 0; // seconds since 1970 UTC
};

// False: cancelled, and `registration` is as it was.
[[nodiscard]] bool AskTmRegistration(QWidget* owner, TmRegistration& registration);
