// The box for the texts to search for: one a line. Enter searches, Ctrl+Enter begins a line, Ctrl+P puts in
// what was searched before.
#pragma once

#include <QPlainTextEdit>

class SearchBox : public QPlainTextEdit
{
    Q_OBJECT
public:
    SearchBox(const std::string& text, std::vector<std::string> earlierTerms, QWidget* parent);

    std::vector<std::string> terms() const;
    std::vector<std::string> takeTerms(); // to search for them; Ctrl+P puts them in from now on
    bool isEmpty() const { return terms().empty(); }
    QSize sizeHint() const override;

protected:
    void keyPressEvent(QKeyEvent*) override;

private:
    std::vector<std::string> earlierTerms;
};
