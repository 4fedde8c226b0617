// Looks for the terms of the document's terminology dictionaries, one sentence a call, and tells for each
// what the translation has for it. Between two calls anything may happen, also to the document's window.
#pragma once

#include "client/cmd/edit_context.h"
#include "client/tdic/terms/term_list.h"

#include <memory>
#include <optional>
#include <string>

enum class TermChoice { All, Agreeing, Differing, Missing };

class TermExtractor
{
public:
    TermExtractor(const EditContext& context, const CMorvaneDataDictList& dictionaries, TermChoice choice);

    // Adds the terms of the next sentence. False: there is none, or the work cannot go on.
    [[nodiscard]] bool next(CyougoExtractRecordList& terms);

    int sentence() const { return current; } // the one that was read last
    bool isComplete() const { return atEnd; }
    const std::u16string& error() const { return failure; }

private:
    struct Answers
    {
        CMorvaneParam found, places;
    };
    [[nodiscard]] bool ask(Answers& answers);
    void collect(const Answers& answers, CyougoExtractRecordList& terms);
    std::optional<DictionaryMeaning> usedMeaning(const EquivRecord& place) const;
    TermMatch match(const CyougoExtractRecord& term, const std::optional<DictionaryMeaning>& used) const;
    bool isWanted(const CyougoExtractRecord& term) const;
    bool isTerminology(const std::string& dictionary) const;

    const EditContext context;
    const CMorvaneDataDictList& dictionaries;
    const std::string ids;
    const TermChoice choice;
    const std::weak_ptr<const void> window;
    int current = 0;
    bool atEnd = false;
    std::u16string failure;
};
