// Page settings of printed documents.
#include "client/data/settings/app_param.h"
#include "client/data/settings/print_distances.h"
#include "client/data/settings/setting_keys.h"
#include "platform/text/cp932.h"

#include <cmath>

namespace {

constexpr std::string_view Section = "PRINT", DefaultFontInfo = "-16,0,0,0,400,128,3,2,1,49";

std::string cp932(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

// The base on which the stored font texts are laid, so that a font is complete even when nothing
// is stored.
platform::FontRecord initialFont()
{
    platform::FontRecord font;
    font.height = EditorTables::printFontHeight;
    font.characterSet = platform::CharacterSet::Japanese;
    setFace(font, cp932(u"ＭＳ ゴシック"));
    return font;
}

// Called with a KeyReader it fills the record, with a KeyWriter it stores it. A key added here is
// thus both loaded and saved.
void pageKeys(const auto& key, auto& record)
{
    key("TYPE", record.layout);
    key("MTOP", record.marginTop);
    key("MBOTTOM", record.marginBottom);
    key("MLEFT", record.marginLeft);
    key("MRIGHT", record.marginRight);
    key("SENTNUM", record.sentenceNumbers);
    key("BORDER", record.border);
    key("HSTR", record.header);
    key("FSTR", record.footer);
    key("HSP", record.headerDistance);
    key("FSP", record.footerDistance);
}

int pixels(int millimetres, int perInch)
{
    // An inch is 25.4 mm, hence 10 / 254.0; the decimal point keeps the division from cutting
    // before lround() rounds. 20 mm at 600 pixels per inch are 472.44, so 472.
    return static_cast<int>(std::lround(millimetres * perInch * 10 / 254.0));
}

} // namespace

void ConvertDistances(DdataAppParamPrint& print, int x, int y)
{
    // The order is left, top, right, bottom. Horizontal distances use x and vertical ones y, since
    // a printer may resolve the two differently.
    print.marginPixels = {pixels(print.marginLeft, x), pixels(print.marginTop, y),
                          pixels(print.marginRight, x), pixels(print.marginBottom, y)};
    print.headerPixels = pixels(print.headerDistance, y);
    print.footerPixels = pixels(print.footerDistance, y);
}

// Builds a separate record and leaves the current print settings alone. Each built-in value is set
// before its key is read, so that it remains when the key is missing.
DdataAppParamPrint CdataAppParam::LoadPrintDefaults() const
{
    DdataAppParamPrint record;
    record.header = cp932(EditorTables::printHeader);
    record.footer = cp932(EditorTables::printFooter);
    const KeyReader key(defaultsFile, Section);
    pageKeys(key, record);
    for (int i = 0; i < 4; ++i) {
        std::string& picture = record.datePictures[std::size_t(i)];
        picture = cp932(EditorTables::printDatePictures[std::size_t(i)]);
        // The keys count from 1, the array from 0: HFDT1 belongs to datePictures[0].
        key("HFDT" + std::to_string(i + 1), picture);
    }
    record.font = initialFont();
    // FONTNAME counts only together with FONTINFO; a defaults file with the name alone keeps the
    // initial font.
    if (const std::string info = defaultsFile.GetString(Section, "FONTINFO", ""); !info.empty()) {
        readFontInfo(record.font, info);
        if (const std::string face = defaultsFile.GetString(Section, "FONTNAME", ""); !face.empty())
            setFace(record.font, face);
    }
    return record;
}

// A user without a print font of his own gets a fixed one, not the installation's.
void CdataAppParam::LoadPrint(const Path& file)
{
    const auto store = accessor(file);
    pageKeys(KeyReader(*store, Section), print);
    // Page keys that are missing keep the current values, but the font starts afresh, so nothing
    // of an earlier one shows through.
    print.font = initialFont();
    readFontInfo(print.font, store->GetString(Section, "FONTINFO", DefaultFontInfo));
    if (const std::string face = store->GetString(Section, "FONTNAME", ""); !face.empty())
        setFace(print.font, face);
}

void CdataAppParam::SavePrint(const Path& file)
{
    // Changes the current record too, not just what is stored.
    if (print.font.characterSet == 0)
        print.font.characterSet = platform::CharacterSet::Japanese;
    const auto store = accessor(file);
    const KeyWriter key(*store, Section);
    pageKeys(key, print);
    key("FONTINFO", fontInfoOf(print.font));
    key("FONTNAME", std::string(print.font.face));
}

// The pixels are computed only after both checks have passed. After any other result they keep
// their former values.
CdataAppParam::Margins CdataAppParam::ComputePrintMargins()
{
    const auto printer = desktop.defaultPrinter();
    if (!printer)
        return Margins::NoPrinter;
    // The margins must leave more than three tenths of the page. For a width of 210 the limit is
    // 147: margins of 146 together pass, 147 do not.
    if (print.marginLeft + print.marginRight >= printer->width * 7 / 10)
        return Margins::TooWide;
    if (print.marginTop + print.marginBottom >= printer->height * 7 / 10)
        return Margins::TooTall;
    ConvertDistances(print, printer->pixelsPerInchX, printer->pixelsPerInchY);
    return Margins::Good;
}
