// Drop-down lists of an enumeration's values, in the order of the values.
#pragma once

#include "transmem/models/entry_kinds.h"
#include "transmem/models/exchange_kinds.h"

#include <QComboBox>

namespace mavo {

template <class Enum, const DisplayNames<Enum>& (*Names)()> class TmComboBox : public QComboBox
{
public:
    explicit TmComboBox(QWidget* parent = nullptr) : QComboBox(parent)
    {
        for (const auto& [value, name] : Names())
            addItem(QString::fromStdU16String(name), value.Value());
    }

    Enum GetSelectedValue() const { return currentData().toInt(); } // 0 when nothing is selected
    // A value that the list does not have changes nothing.
    void SelectValue(Enum value)
    {
        if (const int index = findData(value.Value()); index >= 0)
            setCurrentIndex(index);
    }
};

using TmImportFileFormatComboBox = TmComboBox<TmImportFileFormat, TmImportFileFormatNames>;
using TmExportFileFormatComboBox = TmComboBox<TmExportFileFormat, TmExportFileFormatNames>;
using TmCharacterSetComboBox = TmComboBox<TmCharacterSet, TmCharacterSetNames>;
using TmSegmentComboBox = TmComboBox<TmSegment, TmSegmentNames>;
using TmSegmentPositionComboBox = TmComboBox<TmSegmentPosition, TmSegmentPositionNames>;

class TmPartOfSpeechComboBox : public TmComboBox<TmPartOfSpeech, TmPhraseNames>
{
public:
    using TmComboBox::TmComboBox;
    // Names the parts as those of clauses, or of phrases; the choice stays.
    void Reload(bool clauseNames)
    {
        for (const auto& [value, name] : clauseNames ? TmClauseNames() : TmPhraseNames())
            setItemText(findData(value.Value()), QString::fromStdU16String(name));
    }
};

} // namespace mavo
