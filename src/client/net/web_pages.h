// What the window of a web page asks of the program around it. Texts are in code page 932.
#pragma once

#include <string>

class WebPages
{
public:
    virtual ~WebPages() = default;

    // With the engine that the user has chosen; without a keyword its first page.
    virtual void search(const std::string& keyword) = 0;
    virtual void openInNewWindow(const std::string& address) = 0;

    // In a translation window of their own. The text, in UTF-16, has a line for each paragraph.
    virtual void translate(const std::u16string& text) = 0;
    virtual void lookUp(const std::string& word) = 0;
    virtual void registerWord(const std::string& word) = 0;
};
