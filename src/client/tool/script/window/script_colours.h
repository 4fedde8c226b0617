// Colours the words of a script in the editor.
#pragma once

#include <QRegularExpression>
#include <QSyntaxHighlighter>

class ScriptColours : public QSyntaxHighlighter
{
public:
    enum class Language { VisualBasic, JavaScript };
    ScriptColours(QTextDocument* text, Language language);
    void setLanguage(Language);

protected:
    void highlightBlock(const QString& line) override;

private:
    Language language;
    QRegularExpression tokens;
};
