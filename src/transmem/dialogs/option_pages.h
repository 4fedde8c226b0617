// The pages for searches and for new entries. They change a copy of the settings that they share; each page
// that was shown hands it over in store().
#pragma once

#include "transmem/dialogs/setting_pages.h"

class QLineEdit;

struct EditedTmSettings
{
    explicit EditedTmSettings(CTransMemApp& application)
        : application(application), values(application.settings)
    {}
    CTransMemApp& application;
    TmPaneSettings values;
};

class CPageTM : public TmSettingPage
{
public:
    explicit CPageTM(std::shared_ptr<EditedTmSettings> settings);
    void store() override;
    void ResetPage() override;

protected:
    void build(platform::Form& form) override;

private:
    void AddLeastScore(platform::Form& form);
    void AddOrder(platform::Form& form);
    const std::shared_ptr<EditedTmSettings> settings;
};

class CPageReg : public TmSettingPage
{
public:
    explicit CPageReg(std::shared_ptr<EditedTmSettings> settings);
    [[nodiscard]] bool canLeave() override;
    void store() override;
    void ResetPage() override;

protected:
    void build(platform::Form& form) override;

private:
    void ShowAutomaticValues(); // in the copy
    bool HasValidDate();
    const std::shared_ptr<EditedTmSettings> settings;
    QLineEdit *date = nullptr, *creator = nullptr;
};
