/*
 * Builds the style controls of the back-translation tab and supplies its run with engine
 * connections. The direction comes from the active document, turned round; RefreshStyleList fills
 * the list for it and stores the resulting name in the settings. prepare reads the style from
 * there and not from the list, so the settings are what ties the controls to the run. It also
 * makes the hidden window of a direction, which setTranslating and memoryMatches use unchecked:
 * prepare must have come first for that direction.
 */
#include "client/trm/window/back_translation_pane.h"

#include "client/frames/child_frame.h"
#include "client/frames/editor_services.h"
#include "client/frames/main_frame.h"
#include "client/trm/window/back_translation_window.h"
#include "platform/text/cp932.h"
#include "platform/window/stored_text.h"

#include <QCheckBox>
#include <QComboBox>
#include <QHBoxLayout>
#include <QLabel>

CverifyTranPane::CverifyTranPane(CworkAssistMainCtrlBar& bar, CqvDeskMainFrame& frame)
    : AssistPane(bar, frame, 6690, u"逆翻訳"_qs), label(new QLabel), styles(new QComboBox),
      autoStyle(new QCheckBox(u"自動スタイル"_qs))
{
    label->setObjectName(u"6686"_qs);
    styles->setObjectName(u"6684"_qs);
    styles->setSizeAdjustPolicy(QComboBox::AdjustToContents);
    autoStyle->setObjectName(u"6685"_qs);
    // Set before the signals are connected, so that restoring the stored state does not run
    // useAutoStyle.
    autoStyle->setChecked(settings().backTranslation.autoStyle);
    auto* styleRow = new QHBoxLayout;
    styleRow->addWidget(label);
    styleRow->addWidget(styles, 1);
    controls->insertLayout(0, styleRow);
    buttonRow->insertWidget(0, autoStyle);
    // textActivated comes only from the user's choice; clearing and refilling the list does not
    // write to the settings.
    connect(styles, &QComboBox::textActivated, this, &CverifyTranPane::chooseStyle);
    connect(autoStyle, &QCheckBox::toggled, this, &CverifyTranPane::useAutoStyle);
    RefreshStyleList();
}

// Defined here because the unique_ptr members need the complete CverifyTranDummyWnd to delete it.
CverifyTranPane::~CverifyTranPane() = default;

// Styles

int CverifyTranPane::backDirection() const
{
    if (activeDocument() != Document::Text)
        return -1;
    return mainFrame.GetActiveChildFrame()->direction() == DirectionEJ ? DirectionJE : DirectionEJ;
}

void CverifyTranPane::RefreshStyleList()
{
    styles->clear();
    const int direction = backDirection();
    autoStyle->setEnabled(direction >= 0);
    styles->setEnabled(false);
    if (direction < 0) {
        label->setText(u"逆翻訳スタイル："_qs);
        return;
    }
    label->setText(direction == DirectionJE ? u"逆翻訳スタイル（日→英）："_qs
                                            : u"逆翻訳スタイル（英→日）："_qs);
    for (const CdataStyleInfo& style : settings().styles.all()) {
        if (style.direction() == direction)
            styles->addItem(platform::toQString(style.GetName()));
    }
    std::string& chosen = settings().backTranslation.styles[std::size_t(direction)];
    // With the automatic style off, this refers to the very string that is assigned below, so it
    // must not be read after that.
    const std::string& wanted = autoStyle->isChecked() ? settings().GetStyleName(direction) : chosen;
    const int known = styles->findText(platform::toQString(wanted));
    // A name that is not in the list gives way to the first entry.
    styles->setCurrentIndex(known < 0 ? 0 : known);
    // This also happens with the automatic style: when it is switched off, the list stays at the
    // style that it showed last.
    chosen = platform::fromQString(styles->currentText());
    styles->setEnabled(styles->count() && !autoStyle->isChecked());
}

void CverifyTranPane::chooseStyle(const QString& name)
{
    settings().backTranslation.styles[std::size_t(backDirection())] = platform::fromQString(name);
}

void CverifyTranPane::useAutoStyle(bool on)
{
    settings().backTranslation.autoStyle = on;
    RefreshStyleList();
}

// Engines

CMorvaneBase* CverifyTranPane::prepare(int direction)
{
    std::unique_ptr<CverifyTranDummyWnd>& window = windows[std::size_t(direction)];
    if (!window)
        window = std::make_unique<CverifyTranDummyWnd>(mainFrame.services(), direction, manager);
    return window->prepare(settings().backTranslation.styles[std::size_t(direction)]);
}

void CverifyTranPane::setTranslating(int direction, bool on)
{
    windows[std::size_t(direction)]->setTranslating(on);
}

int CverifyTranPane::memoryMatches(int direction) const
{
    return windows[std::size_t(direction)]->documentSettings()->GetTMSearchFlags();
}
