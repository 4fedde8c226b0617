// The printer and paper that the user prints on, kept while the program runs. Without any printer, documents
// are printed into PDF files.
#pragma once

#include <QPageLayout>
#include <QPrinter>

#include <optional>

class PrinterChoice
{
public:
    void applyTo(QPrinter& printer) const;
    void takeFrom(const QPrinter& printer);
    void choose(const QString& printer);
    // Everything that it can print on: margins are those of the page setup. applyTo() has done it.
    static void useWholePage(QPrinter& printer);

private:
    QString name; // empty: the system's default printer
    bool isFile = false;
    std::optional<QPageLayout> paper;
};
