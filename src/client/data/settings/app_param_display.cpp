// Fonts and colours: of the editor, of translations above the source text, and of the back-translation pane.
#include "client/data/settings/app_param.h"
#include "client/data/settings/setting_keys.h"
#include "outside/kelpra/kelpra.h"
#include "outside/kelpra/message_ids.h"
#include "outside/morvane/dictionary_list.h"
#include "platform/text/cp932.h"

#include <cmath>

using platform::FontRecord;

namespace {

// Fills the display records from the installation's defaults, reads the user's values over them,
// stores them, and hands them to an editor pane. Loading and saving a group run through one shared
// list of keys, given either a KeyReader or a KeyWriter, so both sides use the same names. The
// defaults have readers of their own, because the defaults file names its sections differently and
// keeps fonts as bare face names. Changed records reach a pane only when one of the Apply
// functions is called for it.
constexpr std::string_view FontSection = "FONT";
constexpr int PointsPerInch = 72;

std::string cp932(std::u16string_view text)
{
    return platform::toCp932(text).text;
}

constexpr std::u16string_view meiryo = u"メイリオ", japaneseDisplay = u"ＭＳ Ｐゴシック";

// The key is the same in the defaults file and in the store. The initial colour counts only where
// the defaults file has none.
struct ColourKey
{
    DisplayColour colour;
    const char* key;
    const char* initial;
};

constexpr ColourKey colourKeys[] = {
    {DisplayColour::F1, "F1", "255,255,128"},
    {DisplayColour::F2, "F2", "128,255,128"},
    {DisplayColour::F3, "F3", "128,255,255"},
    {DisplayColour::F4, "F4", "0,128,255"},
    {DisplayColour::Html, "HTML", "255,0,0"},
    {DisplayColour::NotTranslated, "NTRN", "0,0,0"},
    {DisplayColour::MemoryMatch, "MTCH", "128,0,0"},
    {DisplayColour::Pattern, "PTRN", "128,0,255"},
    {DisplayColour::AutoPattern, "AUTOPATTERN", "15,139,240"},
    {DisplayColour::PartialPerfect, "PARTIALPERFECT", "119,184,71"},
    {DisplayColour::PartialPattern, "PARTIALPATTERN", "255,160,2"},
    {DisplayColour::Fuzzy, "FUZY", "255,0,0"},
    {DisplayColour::Machine, "MTRN", "0,0,0"},
    {DisplayColour::Untranslatable, "STAY", "0,0,255"},
    {DisplayColour::Learned, "LARN", "128,0,0"},
    {DisplayColour::Automatic, "AUTO", "0,128,128"},
    {DisplayColour::EditorBackground1, "EDBK1", "230,255,230"},
    {DisplayColour::EditorBackground2, "EDBK2", "210,230,255"},
    {DisplayColour::SearchHit, "SCHR", "0,0,160"},
    {DisplayColour::DefinedWord, "DFWD", "240,0,140"},
};
// Compares numbers only: each colour has to stand in the table exactly once, since
// LoadFontColorDefaults() sets just the colours listed here.
static_assert(std::size(colourKeys) == DisplayColourCount);

// Where a colour stands in a document's colour table. Texts begin at 0, backgrounds at 128, frames at 138.
struct ColourPlace
{
    DisplayColour colour;
    int index;
};

// A colour may have several places: Fuzzy is both frame 145 and text 7, Learned is text 2 and 9.
// SearchHit has none, as ApplyDisplaySettings() gives it to the pane as the grid colour.
constexpr ColourPlace colourPlaces[] = {
    {DisplayColour::F1, 129},
    {DisplayColour::F2, 130},
    {DisplayColour::F3, 131},
    {DisplayColour::F4, 132},
    {DisplayColour::Html, 3},
    {DisplayColour::NotTranslated, 138},
    {DisplayColour::Machine, 139},
    {DisplayColour::MemoryMatch, 140},
    {DisplayColour::Pattern, 141},
    {DisplayColour::PartialPerfect, 142},
    {DisplayColour::PartialPattern, 143},
    {DisplayColour::AutoPattern, 144},
    {DisplayColour::Fuzzy, 145},
    {DisplayColour::Fuzzy, 7},
    {DisplayColour::EditorBackground1, 155},
    {DisplayColour::EditorBackground2, 156},
    {DisplayColour::Untranslatable, 0},
    {DisplayColour::Learned, 2},
    {DisplayColour::Learned, 9},
    {DisplayColour::Automatic, 127},
    {DisplayColour::DefinedWord, 8},
};
// Left out of colourPlaces, because assignDictionaryColours() fills this place with the basic
// dictionary's own colour.
constexpr int BasicDictionaryColour = 1;

// Keys is KeyReader or KeyWriter and decides whether the record is filled or stored. The sections
// have the store's backslashes, so this list does not fit the defaults file, which has
// "FONT.JAPANESE".
template <class Keys> void displayKeys(auto& store, auto& record)
{
    const Keys font(store, FontSection);
    font("PointSizeEditor", record.editorSize);
    font("CondenseLines", record.condenseLines);
    Keys(store, "FONT\\JAPANESE")("FaceName", record.japanese);
    Keys(store, "FONT\\EUROPEAN")("FaceName", record.european);
    font("PointSizeTMList", record.memoryListSize);
    Keys(store, "FONT\\TMLIST")("FaceName", record.memoryList);
    const Keys colour(store, "COLOR");
    // SearchHit is neither stored nor read, so loading leaves it as the record already has it.
    for (const ColourKey& entry : colourKeys)
        if (entry.colour != DisplayColour::SearchHit)
            colour(entry.key, record.colour(entry.colour));
}

void rubyKeys(const auto& key, auto& record)
{
    key("OrgFontName", record.sourceFont);
    key("OrgFontSize", record.sourceSize);
    key("OrgFontColor", record.sourceColour);
    key("RubiFontName", record.rubyFont);
    key("RubiFontSize", record.rubySize);
    key("RubiFontColor", record.rubyColour);
    key("RubiPos", record.rubyPosition);
    key("MaxSentNum", record.maxSentences);
}

void backTranslationKeys(const auto& key, auto& record)
{
    key("StyleEJ", record.styles[0]);
    key("StyleJE", record.styles[1]);
    key("AutoStyle", record.autoStyle);
    key("FontName", record.font);
    key("FontSize", record.fontSize);
}

// The basic dictionary has a fixed place; the others ask the pane for one. The first that gets
// none ends the loop after a single warning, and the dictionaries behind it are not tried.
void assignDictionaryColours(EditDisplayPort& pane)
{
    pane.ResetDictionaryColours(true);
    for (const CMorvaneDataDict& dictionary : pane.dictionaries()) {
        if (dictionary.GetID() == DictionaryId::Basic) {
            pane.SetColour(BasicDictionaryColour, dictionary.GetColor());
        } else if (!pane.AssignDictionaryColour(dictionary.GetID(), dictionary.GetColor())) {
            CmsgApi::instance().Display(nullptr, MessageKind::Box | MessageKind::Warning,
                                        MessageId::DictionaryColoursUsedUp);
            pane.ResetDictionaryColours(false);
            return;
        }
    }
}

} // namespace

FontRecord CdataAppParam::MakeLogFont(std::string_view face, int points, int characterSet) const
{
    FontRecord font;
    // Negative, as in a Windows LOGFONT, where that means the height of the characters without the
    // leading. 14 points at 96 pixels per inch are 14 * 96 / 72 = 18.67, so -19; whole-number
    // division would cut it to 18.
    font.height = -static_cast<int>(std::lround(double(points) * desktop.pixelsPerInch() / PointsPerInch));
    font.characterSet = static_cast<std::uint8_t>(characterSet);
    setFace(font, face);
    return font;
}

FontColourRecord CdataAppParam::LoadFontColorDefaults() const
{
    // The defaults file has two sets of fonts: for desktops with Meiryo, and for the others.
    const bool hasMeiryo = desktop.isFaceInstalled(std::u16string(meiryo));
    // Ends the names of the keys that differ between the sets: "PointSize1" and "FaceName1" with
    // Meiryo, "PointSize2" and "FaceName2" without. CondenseLines, SRFS and the colours have one
    // value for both.
    const std::string set = hasMeiryo ? "1" : "2";
    const auto face = [&](std::string_view section, std::string_view key, std::u16string_view initial) {
        return defaultsFile.GetString(section, std::string(key) + set, cp932(initial));
    };
    FontColourRecord record;
    record.editorSize = defaultsFile.GetInt(FontSection, "PointSize" + set, hasMeiryo ? 12 : 14);
    record.condenseLines = defaultsFile.GetInt(FontSection, "CondenseLines", 1);
    // The size has to be read before the faces, since MakeLogFont() turns it into the font's
    // height. The list font below depends on memoryListSize in the same way.
    record.japanese =
        MakeLogFont(face("FONT.JAPANESE", "FaceName", hasMeiryo ? meiryo : u"System"), record.editorSize);
    record.european = MakeLogFont(face("FONT.EUROPEAN", "FaceName", u"Arial"), record.editorSize,
                                  platform::CharacterSet::Western);
    record.memoryListSize = defaultsFile.GetInt("TRANSMEM", "SRFS", record.memoryListSize);
    record.memoryList =
        MakeLogFont(face("TRANSMEM", "SRFN", hasMeiryo ? meiryo : japaneseDisplay), record.memoryListSize);
    for (const ColourKey& entry : colourKeys)
        record.colour(entry.colour) =
            ColorFromText(defaultsFile.GetString("COLOR", entry.key, entry.initial));
    return record;
}

void CdataAppParam::LoadFontColor(const Path& file)
{
    // Reads over what display holds and does not go back to the defaults first, unlike
    // LoadTransRubi(). The accessor is a temporary that lives until the end of this statement,
    // which covers the whole call.
    displayKeys<KeyReader>(*accessor(file), display);
}

void CdataAppParam::SaveFontColor(const Path& file)
{
    displayKeys<KeyWriter>(*accessor(file), display);
}

void CdataAppParam::ApplyEditorSettings(EditDisplayPort& pane) const
{
    // Works on a copy: what the edition lacks is switched off for the pane, while the user's own
    // choice stays in the record.
    EditorDisplayRecord switches = editor;
    if (!edition.features.sentenceNumbers)
        switches.numbers = switches.choosesSentences = 0;
    if (!edition.features.bookmarkPane)
        switches.bookmarks = 0;
    pane.LockRedraw();
    pane.SetSwitches(switches);
    pane.UnlockRedraw();
}

void CdataAppParam::ApplyDisplaySettings(EditDisplayPort& pane) const
{
    // Every lock needs its unlock, so a return added between the two would leave the pane locked.
    pane.LockRedraw();
    pane.SetFonts(display.japanese, display.european, display.condenseLines != 0);
    // The memory module gets the same two faces, but only while it is ready.
    if (memoryDisplay)
        memoryDisplay->SetFonts(display.japanese, display.european);
    for (const ColourPlace& place : colourPlaces)
        pane.SetColour(place.index, display.colour(place.colour));
    pane.SetGridColour(display.colour(DisplayColour::SearchHit));
    assignDictionaryColours(pane);
    pane.UnlockRedraw();
}

void CdataAppParam::LoadTransRubiDefaults()
{
    const std::string_view section = "TRANSRUBI";
    RubyDisplayRecord& record = rubyDefaults;
    // Back to the record's initial values, so that a key missing from the file does not keep what
    // an earlier call read.
    record = {};
    const KeyReader key(defaultsFile, section);
    key("MaxSentNum", record.maxSentences);
    key("OrgFontSize", record.sourceSize);
    key("RubiFontSize", record.rubySize);
    key("RubiPos", record.rubyPosition);
    record.sourceColour = ColorFromText(defaultsFile.GetString(section, "OrgFontColor", "0,0,0"));
    record.rubyColour = ColorFromText(defaultsFile.GetString(section, "RubiFontColor", "0,0,255"));
    const std::string face = cp932(japaneseDisplay);
    // Comes after the sizes above, which set the heights of both fonts.
    record.sourceFont = MakeLogFont(defaultsFile.GetString(section, "OrgFontName", face), record.sourceSize);
    record.rubyFont = MakeLogFont(defaultsFile.GetString(section, "RubiFontName", face), record.rubySize);
}

void CdataAppParam::LoadTransRubi(const Path& file)
{
    // Starts from the installation's values, so nothing of the previous ruby settings remains
    // after loading another file.
    ruby = rubyDefaults;
    rubyKeys(KeyReader(*accessor(file), "TRANSRUBI"), ruby);
}

void CdataAppParam::SaveTransRubi(const Path& file)
{
    rubyKeys(KeyWriter(*accessor(file), "TRANSRUBI"), ruby);
}

void CdataAppParam::LoadVerifyTranDefaults()
{
    const std::string_view section = "VERIFYTRAN";
    BackTranslationDisplayRecord& record = backTranslationDefaults;
    // Only the style names are given here; the other members take the initial values of their
    // type.
    record = {.styles = {emptyStyleName(), emptyStyleName()}};
    const KeyReader key(defaultsFile, section);
    key("StyleEJ", record.styles[0]);
    key("StyleJE", record.styles[1]);
    key("FontSize", record.fontSize);
    // Any number but 0 switches it on, and so does a missing key.
    record.autoStyle = defaultsFile.GetInt(section, "AutoStyle", 1) != 0;
    record.font =
        MakeLogFont(defaultsFile.GetString(section, "FontName", cp932(japaneseDisplay)), record.fontSize);
}

void CdataAppParam::LoadVerifyTran(const Path& file)
{
    // As with the ruby settings, loading begins at the installation's values and not at the
    // current ones.
    backTranslation = backTranslationDefaults;
    backTranslationKeys(KeyReader(*accessor(file), "VERIFYTRAN"), backTranslation);
}

void CdataAppParam::SaveVerifyTran(const Path& file)
{
    backTranslationKeys(KeyWriter(*accessor(file), "VERIFYTRAN"), backTranslation);
}
