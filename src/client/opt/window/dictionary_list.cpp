#include "client/opt/window/dictionary_list.h"

#include "outside/tarnell/tarnell.h"
#include "platform/window/stored_text.h"

#include <QPainter>

using platform::ReportCell;

CoptDictList::CoptDictList(const CoptDictData& data, const std::vector<std::size_t>& order, int direction,
                           bool isSharing, bool showsTerminology)
    : data(data), order(order), direction(direction), isSharing(isSharing)
{
    addColumn({
        .title = u"辞書名"_qs,
        .cell = [this](int row) { return ReportCell{.text = platform::toQString(entry(row).name)}; },
    });
    addColumn({.title = u"種別"_qs,
               .cell =
                   [this](int row) {
                       return ReportCell{
                           .text = platform::toQString(CMorvaneDataDict::KindName(entry(row).kind))};
                   },
               .width = fontMetrics().horizontalAdvance(u"ユーザー(書込)"_qs) + 16});
    if (isSharing)
        addColumn({.title = u"共有"_qs,
                   .cell =
                       [this](int row) {
                           return share(row) == Share::None ? ReportCell{.text = u"--"_qs}
                                                            : ReportCell{.picture = pictureOf(share(row))};
                       },
                   .width = 50,
                   .alignment = Qt::AlignHCenter});
    if (showsTerminology)
        addColumn(
            {.title = u"用語集"_qs,
             .cell =
                 [this](int row) { return ReportCell{.text = entry(row).terminology ? u"○"_qs : u"--"_qs}; },
             .width = 56,
             .alignment = Qt::AlignHCenter});
}

void CoptDictList::showDictionaries()
{
    shares.clear();
    for (const std::size_t index : order)
        shares.push_back(isSharing ? askShare(data.dictionaries.at(index).path) : Share::None);
    setRows(int(order.size()));
}

CoptDictList::Share CoptDictList::askShare(const platform::Path& path) const
{
    const auto element = CsharedFileMgr::GetInstance().CreateElmObjFromDownloadPath(
        static_cast<SharedFileType>(direction), path);
    if (!element)
        return Share::None;
    if (!element->IsExistNetFile())
        return Share::Missing;
    switch (element->CheckWritePermission()) {
    case SharedFileCode::NotAdministered:
        return Share::Writable;
    case SharedFileCode::Success:
        return Share::Administrator;
    default:
        return Share::ReadOnly;
    }
}

// A pencil; beside it a person for an administrator, a red mark when it cannot be written.
QIcon CoptDictList::pictureOf(Share share) const
{
    QPixmap picture(32, 32);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(QPen(palette().text(), 4, Qt::SolidLine, Qt::RoundCap));
    painter.drawLine(4, 28, 18, 8);
    if (share == Share::Administrator || share == Share::ReadOnly) {
        painter.setBrush(palette().text());
        painter.setPen(Qt::NoPen);
        painter.drawEllipse(21, 10, 8, 8);
        painter.drawChord(18, 19, 14, 20, 0, 180 * 16);
    }
    painter.setPen(QPen(QColor(0xE0, 0x30, 0x30), 3, Qt::SolidLine, Qt::RoundCap));
    if (share == Share::ReadOnly) {
        painter.drawLine(2, 4, 14, 16);
        painter.drawLine(14, 4, 2, 16);
    }
    if (share == Share::Missing) {
        QFont font = this->font();
        font.setPixelSize(24);
        font.setBold(true);
        painter.setFont(font);
        painter.drawText(picture.rect(), Qt::AlignRight | Qt::AlignVCenter, u"?"_qs);
    }
    return picture;
}
