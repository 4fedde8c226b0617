// A translation document in its window: what it was read from, where it is saved, and that no work in it gets
// lost.
//
// A document that was read from a.txt is called a.erh from then on: Save writes a translation file beside the
// source, which stays as it is. A file that others have changed, or that this document does not come from, is
// never replaced without a question. While there are backups switched on, a copy of the document lies beside
// it and goes away with the window; after a crash the next start offers it.
#pragma once

#include "client/app/frames/frame_document.h"
#include "client/modules/data/opening/file_types.h"

#include <string>

class CqvDeskApp;
class CqvDeskEdit;

class CqvDeskDoc : public FrameDocument
{
    Q_OBJECT
public:
    CqvDeskDoc(int direction, CqvDeskApp& application);
    ~CqvDeskDoc() override;

    const int direction;
    CqvDeskEdit* GetEdit() const; // null before it has its view, and while a preview is shown

    bool isModified() const { return modified; }
    void setModified(bool on);

    struct Source
    {
        platform::Path file;    // as the user knows it
        platform::Path content; // what is read: the file, or a copy that was prepared for it
        OpenType type = OpenType::None;
        bool lineMode = false; // every line break ends a sentence
    };
    // Both tell the user why they refuse. A document that could not be opened is empty.
    [[nodiscard]] bool open(const Source& source);
    [[nodiscard]] bool insert(const Source& source); // behind the caret's sentence

    struct PageForm
    {
        std::string charset;      // that the page names
        bool fillsSource = false; // sentences without a translation show their source
    };
    // Writes the document in this form. False: the old file is as it was, and the user has been told.
    [[nodiscard]] bool save(const platform::Path& file, OpenType type, const PageForm& page = {});

    // None for a new document.
    const platform::Path& originalFile() const { return original; }
    OpenType originalType() const { return type; }
    // The document comes from this file now, and its title and path follow.
    void SetDocTitle(const platform::Path& file, bool modified, bool addToRecent);

    bool OnNewDocument() override;
    bool OnOpenDocument(const platform::Path& file) override;
    bool SaveModified() override;

signals:
    void modifiedChanged(bool modified);

protected:
    std::span<const Entry> commands() const override;

private:
    CqvDeskApp& application;
    platform::Path original;
    OpenType type = OpenType::None;
    bool modified = false;
};
