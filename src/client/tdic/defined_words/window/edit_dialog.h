// One defined word. While the user types, texts that break a rule are corrected with a message, and the
// installation's translations of the headword are offered.
#pragma once

#include "client/tdic/defined_words/word_list.h"
#include "client/tdic/defined_words/word_tables.h"
#include "platform/window/dialog.h"

#include <QTimer>

class QComboBox;
class QLineEdit;

class CdefwordEditDlg : public platform::Dialog
{
    Q_OBJECT
public:
    enum class Mode { Register, Change };
    CdefwordEditDlg(QWidget* owner, Mode mode, const CdataAppParam& app, int direction,
                    const CdataDefinedWordRecord& word);

    CdataDefinedWordRecord word() const;
    void accept() override;

private:
    void addControls(const CdataDefinedWordRecord& word);
    void selectFeature(const std::string& code);
    void fillTranslations(bool takesFirst);
    void followTyping();
    // False: something had to be corrected, and the user has been told.
    bool checkHeadword();
    bool checkTranslation();
    bool correct(QLineEdit& box, unsigned (*rules)(std::string&, int), const QString& lengthText,
                 const QString& title);

    const int direction;
    const SemanticFeatures& features;
    const TranslationTable* table; // null: no translations are offered
    QLineEdit *headword, *translation;
    QComboBox *translations = nullptr, *feature;
    QString proposal; // the translation that the table gave last
    bool headwordChanged = false, translationChanged = false;
    QTimer pause;
};
