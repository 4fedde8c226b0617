// Readings: the words of a machine translation over the words of the source, for the selected sentences. They
// use the connection of the document's own window, and keep it locked from the first sentence to the last.
#pragma once

#include "client/trm/assist/assist_run.h"
#include "client/trm/assist/equivalences.h"

#include <vector>

class CassignTranMgr : public AssistRun
{
public:
    explicit CassignTranMgr(AssistHost& host);

private:
    bool begin(CeditNEditBase::SentenceRange&) override;
    Outcome openEngine() override;
    Outcome request(int sentence) override;
    Outcome receive() override;
    CMorvaneBase* engine() override { return frame->engine(); }
    void closeEngine() override;
    std::u16string resultPage() const override;
    std::u16string styleSheet() const;

    std::vector<CassignTranEquivInfo> results;
};
