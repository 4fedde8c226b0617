// Asks at the start whether shared files that others have changed are to be read now. The user can have them
// read without a question from then on.
#pragma once

#include "platform/window/dialog.h"

class CbootDLMsgDlg : public platform::Dialog
{
    Q_OBJECT
public:
    // `asksAgain` is changed whatever the answer is.
    CbootDLMsgDlg(QWidget* owner, bool& asksAgain);

protected:
    void done(int result) override;

private:
    bool& asksAgain;
};
