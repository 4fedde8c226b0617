// Comma- and tab-separated pair files: one record for each entry, without a header line.
//
//   first text, second text, "H" (human) or "M" (machine), date, author, title, comment
//
// Two columns suffice. The first three are the editor's own comma-separated pair file. Fields in double
// quotes may hold everything, a quote doubled. With commas every text is written in quotes and blanks around
// fields do not count; with tabs only fields that need quotes have them, and a text may begin with a quote of
// its own.
#pragma once

namespace mvtm {

enum DelimitedColumn { FirstText, SecondText, Origin, Date, Author, Title, Comment, DelimitedColumns };

} // namespace mvtm
