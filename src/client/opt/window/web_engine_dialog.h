// Asks for the names and addresses of a web search engine.
#pragma once

#include "client/data/settings/setting_records.h"
#include "platform/window/form.h"

class CoptWebSearchEngineDlg : public platform::Dialog
{
    Q_OBJECT
public:
    enum : int {
        Number = 853,
        TitleBox = 6598,
        SiteBox = 6599,
        SearchBox = 6600,
        EncodingBox = 6617,
        CheckSite = 6682,
        CheckSearch = 6683
    };

    // `others`: the engines whose titles are taken. Without an engine to change, a new one is made.
    CoptWebSearchEngineDlg(QWidget* owner, const std::vector<WebEngine>& others,
                           const WebEngine* changed = nullptr);
    const WebEngine& engine() const { return values; } // after run()

    void accept() override;

private:
    void addCheck(platform::Form& line, int id, const QString& text, const QString& explanation,
                  void (CoptWebSearchEngineDlg::*check)());
    void checkSite();
    void checkSearch();
    void openPage(const std::string& address);

    const std::vector<WebEngine>& others;
    const std::string titleBefore; // of one that is changed
    WebEngine values;
    platform::Form form;
};
