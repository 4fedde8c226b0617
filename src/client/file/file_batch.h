// Files that are translated one after another, and where their translations go.
#pragma once

#include "client/data/opening/file_types.h"
#include "client/file/tool_scripts.h"

#include <vector>

struct FileBatch
{
    std::vector<platform::Path> files;
    int direction = 0;
    int codePage = 0;      // of the files; 0: as each shows
    platform::Path folder; // for the translations; empty: beside each file
    OutputType output = OutputType::PairFile;
    bool showsMessages = false; // while it works; else they are only told at the end
    struct Stage
    {
        FileFilter filter;
        platform::Path script;
    };
    Stage opening, saving;
};

// Translations of pages are pages.
OutputType outputTypeOf(const FileBatch& batch, OpenType source);

// Names for the translations of one batch. None is that of a file of the batch or of an earlier translation:
// "a.txt" and "a.docx" both want to become "a_ej.txt", and the second one gets a number.
class BatchOutputs
{
public:
    BatchOutputs(const FileBatch& batch, ProductKind product) : batch(batch), product(product) {}

    // For the file at this place of the batch. Somebody may have worked on a file that is there already: it
    // is passed over too, unless the user can be asked.
    platform::Path take(std::size_t file, OutputType type);

private:
    bool isTaken(const platform::Path& path) const;

    const FileBatch& batch;
    const ProductKind product;
    std::vector<platform::Path> taken;
};
