// The syntax analysis window: shows how the translation engine understood a sentence, as a tree below its
// words. It stays open beside the document.
#pragma once

#include "client/tool/syntax/syntax_layout.h"
#include "platform/window/dialog.h"

#include <QAbstractScrollArea>

class CtoolAnalyzeWnd : public QAbstractScrollArea
{
    Q_OBJECT
public:
    explicit CtoolAnalyzeWnd(SyntaxLayout layout, QWidget* parent = nullptr);
    int totalWidth() const { return total; }

protected:
    void paintEvent(QPaintEvent*) override;
    void resizeEvent(QResizeEvent*) override;
    void changeEvent(QEvent*) override;

private:
    struct Extent
    {
        int start = 0, width = 0;
    };
    void Layout();
    void updateScrollBar();
    Extent extentOf(const SyntaxPhrase& phrase) const;
    void drawSegment(QPainter& painter, std::size_t index, int x) const;
    void drawPhrase(QPainter& painter, const SyntaxPhrase& phrase, int scrolled) const;
    QString part(const std::string& text, const AnalysisRecord::Range& range) const;

    const SyntaxLayout syntax;
    std::vector<Extent> segments; // as drawn, without scrolling
    int textHeight = 0, gap = 0, markWidth = 0, bracketsWidth = 0, total = 0;
};

class CtoolAnalyzeDlg : public platform::Dialog
{
    Q_OBJECT
public:
    // At the place of the window before it, if there was one.
    CtoolAnalyzeDlg(QWidget* view, SyntaxLayout layout, const QRect& place);

protected:
    void resizeEvent(QResizeEvent*) override;

private:
    CtoolAnalyzeWnd* tree;
};
