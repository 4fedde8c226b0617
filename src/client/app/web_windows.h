// The program's web pages: opens their windows, and translates what the user takes from them. For each
// direction there is one translation window that all pages share; it is made when it is first needed and
// stays hidden until it has a translation to show.
#pragma once

#include "client/frames/document_template.h"
#include "client/net/web_pages.h"

#include <QPointer>

#include <array>

class CommandServices;
class CqvDeskApp;
class CqvDeskDoc;
class CqvDeskViewHtml;
class FindHistories;

class WebWindows : public QObject, public WebPages
{
    Q_OBJECT
public:
    WebWindows(CqvDeskApp& application, CommandServices& services);

    DocumentMakers makers();
    CqvDeskViewHtml* active() const; // null while the user works elsewhere

    // A file of the user's, in the window for pages.
    void open(const platform::Path& file);
    void openAddress(const std::string& address);
    // The translation as a browser shows it.
    void preview(CqvDeskDoc& document);

    void search(const std::string& keyword) override;
    void openInNewWindow(const std::string& address) override;
    void translate(const std::u16string& text) override;
    void lookUp(const std::string& word) override;
    void registerWord(const std::string& word) override;

private:
    struct Translation
    {
        QPointer<CqvDeskDoc> document;
        bool isRunning = false;
        std::string result; // as the engine left it
    };

    CqvDeskViewHtml* window();
    CqvDeskDoc* translationDocument(int direction);
    bool mayReplace(const Translation& translation) const;
    void applyStyles();
    void translationEnded(const CqvDeskChildFrame* frame);
    void runInDictionary(CommandId id, const std::string& word);

    CqvDeskApp& application;
    CommandServices& services;
    std::array<Translation, 2> translations; // by direction
};
