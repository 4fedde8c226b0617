/*
 * Hands a finished PDF to the print queue by running lp. queueOptions() turns the settings of the
 * QPrinter into command-line arguments, and sendToQueue() adds the file and takes exit code 0 as
 * success.
 */
#include "client/file/window/print_queue.h"

#include "platform/system/system.h"

#include <QPrintEngine>
#include <QPrinter>

#include <chrono>

namespace {

constexpr std::chrono::seconds LongestSending{60};

std::vector<std::string> queueOptions(const QPrinter& printer)
{
    std::vector<std::string> options = {"-d", printer.printerName().toStdString()};
    const auto add = [&](const QString& option) {
        options.emplace_back("-o");
        options.push_back(option.toStdString());
    };
    if (!printer.docName().isEmpty())
        options.insert(options.end(), {"-t", printer.docName().toStdString()});
    // Three collated copies become -n 3 -o collate=true; for a single copy both are left out.
    if (printer.copyCount() > 1) {
        options.insert(options.end(), {"-n", std::to_string(printer.copyCount())});
        add(printer.collateCopies() ? u"collate=true"_qs : u"collate=false"_qs);
    }
    // DuplexAuto matches none of these and adds no option, which leaves the sides to the queue's
    // default.
    if (printer.duplex() == QPrinter::DuplexNone)
        add(u"sides=one-sided"_qs);
    else if (printer.duplex() == QPrinter::DuplexLongSide)
        add(u"sides=two-sided-long-edge"_qs);
    else if (printer.duplex() == QPrinter::DuplexShortSide)
        add(u"sides=two-sided-short-edge"_qs);
    if (printer.colorMode() == QPrinter::GrayScale)
        add(u"ColorModel=Gray"_qs);
    if (printer.pageOrder() == QPrinter::LastPageFirst)
        add(u"outputorder=reverse"_qs);
    // What else the print dialog offers, as names and values: several pages on a sheet, when to print …
    constexpr auto moreOptions = QPrintEngine::PrintEnginePropertyKey(0xfe00);
    const QStringList more = printer.printEngine()->property(moreOptions).toStringList();
    // Names and values alternate, so number-up followed by 2 becomes -o number-up=2. A last name
    // without a value is dropped.
    for (qsizetype i = 0; i + 1 < more.size(); i += 2)
        add(more[i] + u'=' + more[i + 1]);
    return options;
}

} // namespace

bool sendToQueue(const platform::Path& pdf, const QPrinter& printer)
{
    std::vector<std::string> arguments = queueOptions(printer);
    // After -- a path that begins with a dash is still taken as a file.
    arguments.insert(arguments.end(), {"--", pdf.string()});
    return platform::runProgram("lp", arguments, "/dev/null", {LongestSending}) == 0;
}
