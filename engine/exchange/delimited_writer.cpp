/*
 * Writes each entry as one line of separated fields: two texts, a letter for how the entry arose,
 * the date, author, title and comment. A text passes through the sink's writable() before it is
 * quoted, and the finished line goes to the sink in one piece. Only finish() commits the file.
 */
#include "engine/exchange/delimited.h"

#include "engine/exchange/encoding.h"
#include "engine/exchange/entry_writer.h"
#include "engine/exchange/names.h"

namespace mvtm {

namespace {

class DelimitedWriter final : public EntryWriter
{
public:
    DelimitedWriter(const WriteRequest& request, char separator)
        // Spreadsheets know UTF-8 by its mark only.
        : sink(request.path, encodingFromName(request.encoding), true, platform::Unmappable::NearEquivalent),
          languages(request.languages), separator(separator)
    {}

    void write(const EntryRecord& entry) override
    {
        line.clear();
        for (const DelimitedColumn column : {FirstText, SecondText}) {
            // A column without a language, or whose language the entry lacks, still gets an empty
            // field, so that the later ones keep their places.
            const SegmentRecord* segment =
                column < static_cast<int>(languages.size()) ? entry.find(languages[column]) : nullptr;
            addField(segment ? sink.writable(segment->text) : std::string());
            line += separator;
        }
        addField(entry.info == MachineTranslation ? "M" : "H");
        line += separator;
        if (entry.date != -1)
            line += dateText(entry.date);
        // Here the separator goes first, so the line ends without one; an empty text adds not even
        // quotes.
        for (const std::u16string* text : {&entry.author, &entry.title, &entry.comment}) {
            line += separator;
            if (!text->empty())
                addField(sink.writable(*text));
        }
        line += "\r\n";
        sink.write(line);
    }

    void finish() override { sink.commit(); }
    std::int64_t replacedCharacters() const override { return sink.replacedCharacters(); }

private:
    void addField(std::string_view text)
    {
        // Only between tabs may a field stay bare. Otherwise it is quoted and its own quotes are
        // doubled: a"b becomes "a""b".
        if (separator == '\t' && text.find_first_of("\t\r\n\"") == text.npos) {
            line += text;
            return;
        }
        line += '"';
        for (const char c : text)
            line.append(c == '"' ? 2 : 1, c);
        line += '"';
    }

    TextSink sink;
    const std::vector<int> languages;
    const char separator;
    std::string line;
};

} // namespace

std::unique_ptr<EntryWriter> openDelimitedWriter(const WriteRequest& request, char separator)
{
    return std::make_unique<DelimitedWriter>(request, separator);
}

} // namespace mvtm
