// Brings documents into the text model of one window and takes texts out of it: plain text, line files, pair
// files and comma-separated pair files. The model owns it; the edit pane and the document call it.
//
// All texts and files are code page 932. Files and texts are imported behind a line of the document; an
// address below 1 means a new document, whose only line, if it is empty, gives way. Importing returns the
// number of new sentences, or of new lines when the address counts lines, and a negative value after a
// failure, which the user has been told. What a cancelled import had inserted is taken out again.
#pragma once

#include "client/data/model/import_port.h"
#include "client/data/model/text_model.h"
#include "client/data/segmentation/segmenter.h"
#include "platform/files/path.h"

#include <functional>
#include <memory>
#include <string>
#include <string_view>

class Insertion;
class TextForm;

class CdataNIo : public model::ImportPort
{
public:
    using LineAddress = model::LineAddress;
    using Side = model::Side;

    struct Options
    {
        platform::Path installFolder; // holds ej/data with the abbreviation tables
        bool eightBitConv = false;    // English documents: bytes from 0x80 are Western letters
    };
    CdataNIo(CdataNBase& model, Options options);
    void SetEightBitConv(bool on) { options.eightBitConv = on; } // for the files that come next
    ~CdataNIo() override;

    void Reset() override;
    void SetKind(model::SourceKind kind) override { this->kind = kind; }
    model::SourceKind GetKind() const override { return kind; }
    std::string ReadableText(std::string_view original) override;
    std::string WrittenText(std::string_view text, Side side, std::string_view original) override;
    Joint JoinedGap(std::string_view gap) override;
    std::string InsertedText(std::string_view text) override;
    void SetSourceExt(std::string_view extension) override; // with its dot, at most 16 bytes
    const std::string& GetSourceExt() const { return extension; }
    // The catalogue by which a tagged document was read; its work file names it.
    void SetCataloguePath(const platform::Path& path);
    const platform::Path& GetCataloguePath() const { return catalogue; }

    // Plain text. The target side fills the translations from the addressed sentence on. In line mode every
    // line break ends a sentence.
    int InsertTextFile(const platform::Path& file, LineAddress after, Side side = Side::Source,
                       bool lineMode = false);
    int InsertText(std::string_view text, LineAddress after, Side side = Side::Source, bool lineMode = false);
    int CountSegments(std::string_view text, bool lineMode);

    // An HTML or SGML page as a new document; the kind is set before. The catalogue tells how it is read, or
    // is a DTD itself. The lines together are the page, byte for byte, except for what the catalogue has
    // removed.
    int ImportSgml(const platform::Path& file, const platform::Path& catalogue, bool lineMode = false);

    // A sentence a line.
    int LoadLineFile(const platform::Path& file, LineAddress after, Side side);
    int LoadLines(std::string_view text, LineAddress after, Side side);

    enum class PairForm {
        Pairs = 0,            // marker, source and target lines
        FinishedPairs = 1,    // ... whose targets are finished translations, whatever tags they hold
        AlternatingLines = 2, // source and target lines
    };
    int ReadPairFile(const platform::Path& file, LineAddress after, PairForm form, bool csv = false);
    int ReadPairs(std::string_view text, LineAddress after, PairForm form, bool csv = false);

    // 0, -2000 when the file cannot be made, -1 after a write error: the old file stays as it was.
    int ExportPairFile(const platform::Path& file, int firstSentence = 1, int lastSentence = -1,
                       bool csv = false);

    // Translation memory exchange files: every unit is a sentence pair behind a separator line. The engine
    // that reads and writes them is loaded at the first call and stays.
    //
    // 0, or -1 when the engine or the file cannot be had or the user cancels, which leaves the document as it
    // was, or when the file is damaged: what could be read of it stays in the document then, the user has
    // been told, and the document must not be saved over the file.
    int ReadTmx(const platform::Path& file, LineAddress after);
    // Pairs without any text are left out. 0, or -1 after any failure, which the user has been told: the old
    // file stays as it was.
    int WriteTmx(const platform::Path& file, int firstSentence = 1, int lastSentence = -1);

    // For all imports of running text. The text of a file in the form in which the model holds texts: a
    // negative value when the file cannot be read, 0 when it was refused and the user told.
    enum class Quotes { Ascii, AsWritten }; // of English text
    int readText(const platform::Path& file, bool english, std::string& text, Quotes quotes = Quotes::Ascii);
    std::unique_ptr<CSegMgrBase> makeSegmenter(bool english, SegmentOptions segmentation) const;

    // What the model asks when text is pasted. No messages are shown.
    int CountSegments(std::string_view text) override { return CountSegments(text, false); }
    int InsertLines(model::InsertForm form, std::string_view text, int after, Side side) override;
    int ApplyTagPhrases(LineAddress line) override;

private:
    int readLines(const platform::Path& file, std::string& text);
    // Returns how many records were left out.
    using AddRecords = std::function<std::size_t(std::string_view, Insertion&)>;
    int importRecords(std::string_view text, LineAddress after, const AddRecords& addRecords);

    bool acceptsErrors(const platform::Path& file, std::string_view errors);
    platform::Path cataloguePath() const;
    struct TagTables;
    const TagTables* tagTables(); // null when the catalogue cannot be read
    TextForm textForm();

    std::vector<CSegPos> segmentsOf(std::string_view text, bool english, bool lineMode) const;
    int fillTargets(std::string_view text, const std::vector<CSegPos>& segments, Insertion& insertion,
                    LineAddress first);

    CdataNBase& document;
    Options options;
    model::SourceKind kind = model::SourceKind::Plain;
    std::string extension;
    platform::Path catalogue;
    std::unique_ptr<TagTables> tags; // of the catalogue; read when first needed
};
