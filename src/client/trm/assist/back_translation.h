// Back-translation: the translation of one sentence goes back into the source's language, so that a
// translator sees what it says. The memories are asked first, then an engine of its own.
#pragma once

#include "client/trm/assist/assist_run.h"
#include "client/trm/assist/back_translation_engines.h"
#include "client/trm/assist/marked_text.h"

class CverifyTranMgr : public AssistRun
{
public:
    CverifyTranMgr(AssistHost& host, BackTranslationEngines& engines);

private:
    bool begin(CeditNEditBase::SentenceRange&) override;
    Outcome openEngine() override;
    Outcome request(int sentence) override;
    Outcome receive() override;
    CMorvaneBase* engine() override { return connection; }
    void closeEngine() override;
    std::u16string resultPage() const override;
    std::u16string styleSheet() const;
    bool searchMemory(const std::string& translation);

    BackTranslationEngines& engines;
    int direction = 0; // of the back-translation
    CMorvaneBase* connection = nullptr;
    MarkedText result;
    int match = 0; // how the memory knew it; 0: the engine's
};
