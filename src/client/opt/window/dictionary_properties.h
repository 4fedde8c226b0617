// What is known of a dictionary, to read: its file, how much is in it, and who may write a shared one.
#pragma once

#include "client/opt/data/option_data_manager.h"
#include "platform/window/property_sheet.h"

class CoptDictPropSheet : public platform::PropertySheet
{
    Q_OBJECT
public:
    enum : int { Number = 930, GeneralPage = 752, DetailsPage = 751, SharePage = 836 };

    CoptDictPropSheet(QWidget* owner, const CoptDataMgr& options, const CoptDictParam& dictionary);
};
