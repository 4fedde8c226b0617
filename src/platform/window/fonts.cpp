#include "platform/window/fonts.h"

#include "platform/text/cp932.h"

#include <QFontDatabase>
#include <QFontInfo>
#include <QFontMetricsF>

#include <algorithm>
#include <cmath>

namespace platform {

namespace {

struct Kind
{
    QStringList windowsFaces;
    QStringList standIns; // the first that is installed is used
};

const std::vector<Kind>& kinds()
{
    static const std::vector<Kind> all = {
        {{u"MS UI Gothic"_qs, u"ＭＳ Ｐゴシック"_qs, u"MS PGothic"_qs, u"メイリオ"_qs, u"Meiryo"_qs,
          u"Meiryo UI"_qs, u"Yu Gothic"_qs, u"游ゴシック"_qs, u"System"_qs},
         {u"Noto Sans CJK JP"_qs, u"IPAPGothic"_qs, u"IPAexGothic"_qs, u"VL PGothic"_qs}},
        {{u"ＭＳ ゴシック"_qs, u"MS Gothic"_qs},
         {u"Noto Sans Mono CJK JP"_qs, u"IPAGothic"_qs, u"VL Gothic"_qs, u"Noto Sans CJK JP"_qs}},
        {{u"ＭＳ 明朝"_qs, u"MS Mincho"_qs, u"ＭＳ Ｐ明朝"_qs, u"MS PMincho"_qs, u"游明朝"_qs},
         {u"Noto Serif CJK JP"_qs, u"IPAPMincho"_qs, u"IPAexMincho"_qs, u"Noto Sans CJK JP"_qs}},
        {{u"Arial"_qs, u"Tahoma"_qs, u"Verdana"_qs, u"MS Sans Serif"_qs},
         {u"Liberation Sans"_qs, u"Nimbus Sans"_qs, u"DejaVu Sans"_qs, u"Noto Sans CJK JP"_qs}},
        {{u"Times New Roman"_qs}, {u"Liberation Serif"_qs, u"Nimbus Roman"_qs, u"DejaVu Serif"_qs}},
        {{u"Courier New"_qs}, {u"Liberation Mono"_qs, u"Nimbus Mono PS"_qs, u"DejaVu Sans Mono"_qs}},
    };
    return all;
}

// Letter size for a record whose height is 0.
constexpr int standardPixels = 12;

// The letters' size that gives lines of this height.
int pixelsForLine(const QFont& font, int lineHeight)
{
    // Height and letter size grow together, so one measurement at 100 pixels gives the ratio. If
    // the face has lines of 125 pixels at that size, a wanted height of 20 gives 20 * 100 / 125 =
    // 16. The result stays at 1 or above because Qt refuses a pixel size of 0.
    QFont sample(font);
    sample.setPixelSize(100);
    return std::max(1, int(std::lround(lineHeight * 100 / QFontMetricsF(sample).height())));
}

} // namespace

void addFontSubstitutes()
{
    const QStringList installed = QFontDatabase::families();
    for (const Kind& kind : kinds()) {
        QStringList found;
        std::ranges::copy_if(kind.standIns, std::back_inserter(found),
                             [&](const QString& face) { return installed.contains(face); });
        for (const QString& face : kind.windowsFaces)
            QFont::insertSubstitutions(face, found);
    }
}

QFont toQFont(const FontRecord& record)
{
    // The length is bounded by the field, so a name that fills all 32 bytes without a zero byte is
    // not read past its end.
    const std::string_view face(record.face, strnlen(record.face, sizeof record.face));
    QFont font;
    QStringList families;
    if (!face.empty())
        families << QString::fromStdU16String(fromCp932(face));
    if (record.characterSet == CharacterSet::Japanese)
        families << u"MS UI Gothic"_qs; // a Western face has no kana of its own
    if (!families.isEmpty())
        font.setFamilies(families);
    // A weight of 0 means normal; others are held within 1 to 1000, the range that Qt accepts.
    font.setWeight(
        static_cast<QFont::Weight>(record.weight ? std::clamp(record.weight, 1, 1000) : QFont::Normal));
    font.setItalic(record.italic);
    font.setUnderline(record.underline);
    font.setStrikeOut(record.strikeOut);
    // Comes after face, weight and style, because pixelsForLine() measures the font as set so far.
    // A height of -16 gives letters of 16 pixels.
    if (record.height < 0)
        font.setPixelSize(-record.height);
    else
        font.setPixelSize(record.height ? pixelsForLine(font, record.height) : standardPixels);
    return font;
}

bool isFaceInstalled(const QString& face)
{
    return QFontDatabase::families().contains(face);
}

QColor textColourOn(const QColor& colour, const QColor& background)
{
    if (background.lightness() >= 128)
        return colour;
    constexpr int leastLight = 180; // a pure blue is halfway between black and white, and yet dark
    // Hue and saturation stay and only the lightness is mirrored: black (0) becomes white (255),
    // while a pure blue would land near 128 and is raised to 180.
    return QColor::fromHsl(colour.hslHue(), colour.hslSaturation(),
                           std::max(255 - colour.lightness(), leastLight));
}

} // namespace platform
