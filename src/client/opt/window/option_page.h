// A page of the options dialog: it works on a copy of one record of CoptDataMgr.
//
//     class CoptEditorPage : public RecordPage<CoptEditorData>
//     {
//     public:
//         explicit CoptEditorPage(CoptDataMgr& options)
//             : RecordPage(756, u"書式"_qs, options, &OptionRecords::editor) {}
//     private:
//         void build(platform::Form& form) override
//         {
//             form.check(6401, u"罫線を表示する(&R)"_qs, values.display.ruledLine);
//         }
//     };
//
// The sheet decides when a page takes and gives its record, also for pages that the user has never opened.
// The list of its pages is in option_sheet.cpp.
#pragma once

#include "client/opt/data/option_data_manager.h"
#include "platform/window/property_sheet.h"

class OptionPage : public platform::PropertyPage
{
    Q_OBJECT
public:
    using PropertyPage::PropertyPage;
    virtual void load() = 0;   // what holds now, after an import
    virtual void reset() = 0;  // the defaults
    virtual void commit() = 0; // what the page holds, when it was shown or has taken another record
    virtual bool canBeReset() const { return true; } // alone, by the sheet's button
};

template <class Record> class RecordPage : public OptionPage
{
public:
    RecordPage(int number, const QString& title, CoptDataMgr& options, Record OptionRecords::*record)
        : OptionPage(number, title), options(options), values(options.current.*record), record(record)
    {}

    void load() override { take(options.current); }
    void reset() override { take(options.reference); }
    void commit() override
    {
        if (isBuilt())
            store();
        else if (isChanged)
            options.current.*record = values;
        isChanged = false;
    }
    void store() override
    {
        OptionPage::store();
        options.current.*record = values;
    }

protected:
    CoptDataMgr& options;
    Record values;

private:
    void take(const OptionRecords& from)
    {
        values = from.*record;
        isChanged = true;
        refresh();
    }

    Record OptionRecords::*const record;
    bool isChanged = false;
};
