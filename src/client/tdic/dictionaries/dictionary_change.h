// The time in which user dictionaries are changed. No translation has them open meanwhile, neither here nor
// in the user's other programs, and nobody else can change a shared one. At the end changed copies of shared
// dictionaries are written back, then translations open all of them again.
//
//     DictionaryChange change(settings.documents, settings.direction);
//     if (change.take(dictionary))
//         …
#pragma once

#include "client/data/document_settings/open_document_settings.h"
#include "outside/palvoe/browsed_dictionary.h"
#include "outside/tarnell/tarnell.h"

class DictionaryChange
{
public:
    // Any direction when it is OpenDocumentSettings::AnyDirection; then nothing can be taken.
    DictionaryChange(OpenDocumentSettings& documents, int direction);
    ~DictionaryChange();
    DictionaryChange(const DictionaryChange&) = delete;
    DictionaryChange& operator=(const DictionaryChange&) = delete;

    // Whether the dictionary can be changed now; else the user has been told why not.
    [[nodiscard]] bool take(const CMorvaneDataDict& dictionary);
    // All user dictionaries of a list, to look into and to change where that is allowed; none when somebody
    // uses one of them. Shared ones that have gone are left out.
    [[nodiscard]] std::optional<std::vector<BrowsedDictionary>> takeAll(const CMorvaneDataDictList&);

private:
    using Element = std::unique_ptr<CsharedFileElement>;

    Element sharedElement(const CMorvaneDataDict& dictionary) const; // null for one of the user's own
    bool waitFor(const CMorvaneDataDict& dictionary) const;
    bool lock(Element element);
    void offerToForget(const CsharedFileElement& element, const std::u16string& problem) const;
    bool mayWrite(int code, const std::string& name) const;
    void writeBack();

    OpenDocumentSettings& documents;
    CsharedFileMgr& manager;
    const int direction;
    std::vector<Element> shared; // locked until the end
};
