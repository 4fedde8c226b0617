/*
 * Carries the defined words to the engine and to and from the block kept with the document.
 * ApplyToEngine sends one opening request and then, if the words are in use, one request for each
 * complete word. RefreshEngine has the settings set up the dictionaries of the window's engine.
 * WriteBlock and ReadBlock must agree on the order of mark, byte and texts.
 */
#include "client/tdic/defined_words/manager.h"

#include "client/data/document_settings/open_document_settings.h"
#include "client/tdic/defined_words/word_tables.h"
#include "client/tdic/defined_words/word_texts.h"

#include <algorithm>

namespace {

constexpr std::string_view blockMark = "DFWD0000";

bool send(CMorvaneBase& engine, const std::string& headword, const char* mode, const std::string& features,
          const std::string& translation)
{
    CMorvaneParam parameter;
    parameter.SetAttributeModeTranSpec(headword, mode, features, translation);
    return engine.Request(EngineRequest::Specification, &parameter);
}

std::string featuresFor(std::string text)
{
    std::ranges::replace(text, ',', '\t');
    return std::string(TrimDefwordText(text));
}

} // namespace

bool CdefwordMgr::ApplyToEngine(CMorvaneBase& engine)
{
    // This goes out even when the words are not in use, and always before any word.
    if (!send(engine, {}, "-DEFINE", {}, {}))
        return false;
    if (!isUsed)
        return true;
    const SemanticFeatures& features = semanticFeatures(settings.documents.app, settings.direction);
    // Ends at the first request that fails; the words before it have been sent by then. A word
    // without headword or translation is skipped and counts as success.
    return std::ranges::all_of(words, [&](const CdataDefinedWordRecord& word) {
        return word.headword.empty() || word.translation.empty() ||
               send(engine, word.headword, "DEFINE", featuresFor(features.DefsemCodeToEngine(word.code)),
                    word.translation);
    });
}

void CdefwordMgr::RefreshEngine()
{
    CMorvaneBase* engine = settings.window ? settings.window->connection() : nullptr;
    if (engine && settings.SetupDictionaries(engine, false, false))
        settings.SetupDictionaries(engine, true, true);
}

std::string CdefwordMgr::WriteBlock() const
{
    std::string block(blockMark);
    block += isUsed ? '\1' : '\0';
    // Nothing is escaped: a line feed inside a text would shift every text behind it when the
    // block is read.
    for (const CdataDefinedWordRecord& word : words)
        for (const std::string* text : {&word.headword, &word.translation, &word.code})
            (block += *text) += '\n';
    return block;
}

void CdefwordMgr::ReadBlock(std::string_view block)
{
    words.RemoveAll();
    isUsed = block.size() > blockMark.size() && static_cast<signed char>(block[blockMark.size()]) > 0;
    // The smaller of the two lengths is taken because removing more than the block holds is
    // undefined.
    block.remove_prefix(std::min(blockMark.size() + 1, block.size()));
    const auto next = [&block](std::string& text) {
        const std::size_t end = block.find('\n');
        if (end == std::string_view::npos)
            return false;
        text = block.substr(0, end);
        block.remove_prefix(end + 1);
        return true;
    };
    for (bool isWhole = true; isWhole;) {
        CdataDefinedWordRecord word;
        // A headword with nothing behind it is dropped: "cat\n" adds no word, while "cat\nne" adds
        // "cat" with an empty translation.
        if (!next(word.headword) || block.empty())
            return;
        isWhole = next(word.translation) && next(word.code);
        words.AddCopy(word);
    }
}
