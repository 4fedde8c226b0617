// The copy of an open document that is there after a crash.
//
// It is a translation file of its own, beside the document or, for one without a file, in the work folder. It
// goes away with this object; a program that ends in another way leaves it behind. Every copy is on a list,
// by which the next start finds what was left.
//
// A slow disk must not hold up the user's work: copies are written in a thread of their own.
#pragma once

#include "platform/files/path.h"

#include <functional>
#include <future>
#include <mutex>
#include <string>
#include <system_error>
#include <vector>

// A list belongs to one running editor, however many others of the same user run with other settings.
class BackupList
{
public:
    struct Entry
    {
        platform::Path backup;
        platform::Path document; // whose copy it is; for a new document only its title
        int direction = 0;
        bool holdsWork = false; // that the user has not saved
        bool operator==(const Entry&) const = default;
    };

    explicit BackupList(platform::Path file) : file(std::move(file)) {}

    std::vector<Entry> entries() const; // whose copy exists
    void add(const Entry& entry);
    void remove(const platform::Path& backup);

private:
    void write(const std::vector<Entry>& entries) const;
    static std::mutex guard; // documents write their copies side by side
    platform::Path file;
};

class DocumentBackup
{
public:
    DocumentBackup(int direction, std::string extension, platform::Path workFolder, BackupList list);
    ~DocumentBackup(); // deletes the copy
    DocumentBackup(const DocumentBackup&) = delete;
    DocumentBackup& operator=(const DocumentBackup&) = delete;

    // Both are called in the writing thread.
    using Content = std::function<std::string()>; // of a translation file
    using Ended = std::function<void(std::error_code)>;

    // `document` is a path, or the title of one without a file. An earlier copy goes when the new one is
    // there. All functions but isWriting() wait for a copy that is on its way.
    void write(const platform::Path& document, bool holdsWork, Content content, Ended ended = {});
    bool isWriting() const;
    // This one, which an earlier run has left, is the document's now.
    void adopt(const BackupList::Entry& left);
    void remove();
    // The copy stays when this object ends: the program does, and nobody could be asked.
    void keep();

    const platform::Path& path() const; // empty: there is none
    // The document's folder cannot be written to, or its disk is full, so that copies go into the work
    // folder.
    bool usesWorkFolder() const;
    // Whether it is the copy of a document that is open in this program.
    static bool isUsed(const platform::Path& file);

private:
    std::error_code replace(const platform::Path& document, bool holdsWork, const std::string& content);
    std::error_code writeTo(const platform::Path& place, const std::string& content) const;
    platform::Path choosePlace(const platform::Path& document, platform::Path folder);
    void setCurrent(const platform::Path& copy);
    void removeCopy();
    void wait() const;

    const int direction;
    const std::string extension;
    const platform::Path workFolder;
    BackupList list;
    platform::Path current, owner;
    bool movedAway = false, isKept = false;
    std::future<void> writing;
};
