// The page that shows what translation settings hold, with links that choose one group of them.
#pragma once

#include <QTextBrowser>

class CdataDocParam;

class CtoolTrsStyleHtmlDlg : public QTextBrowser
{
    Q_OBJECT
public:
    CtoolTrsStyleHtmlDlg(const CdataDocParam& settings, QWidget* parent);

    // After the settings have changed: the same group as before, at the same place.
    void refresh();

private:
    void chooseGroup(const QUrl& link);
    QString page() const;

    const CdataDocParam& settings;
    std::size_t group = 0; // the first: all
};
