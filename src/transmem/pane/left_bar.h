// The narrow bar that names the rows of the pane.
#pragma once

#include <QWidget>

class CLeftBar : public QWidget
{
    Q_OBJECT
public:
    explicit CLeftBar(QWidget* parent);
    // Puts each name beside the middle of its row. A row without height has none.
    void LayoutLabels(int sourceHeight, int translationHeight, int resultsHeight);
    QSize sizeHint() const override;

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    int heights[3] = {};
};
