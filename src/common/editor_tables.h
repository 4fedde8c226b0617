// Constant tables that the settings and several windows share: names by product and direction, defaults and
// texts.
//
// Paths are relative to the installation's or the user's folder and have "/" between their parts. Japanese
// texts are UTF-16; settings and engine data hold them in code page 932 (platform::toCp932).
#pragma once

#include <array>
#include <string>
#include <string_view>

// The products that share documents and settings forms. The edition's product word says which one runs.
enum class ProductKind { Qv, Ruk, Zub, Corvel, Tormin };

enum class TranslationDirection { EnglishToJapanese = 0, JapaneseToEnglish = 1 };

namespace EditorTables {

// What depends on product and direction.
struct DocumentNames
{
    std::string_view extension;
    std::string_view patterns; // the own one first, separated by blanks
    std::u16string_view learningFolder;
    std::u16string_view userFolder;
};

inline const DocumentNames& documentNames(ProductKind product, TranslationDirection direction)
{
    constexpr const char* qvEnglish = "*.edh *.ezh *.erh";
    constexpr const char* qvJapanese = "*.jdh *.jzh *.jrh";
    static constexpr DocumentNames table[][2] = {
        {{".edh", qvEnglish, u"ej/学習", u"ej/user"}, {".jdh", qvJapanese, u"je/学習", u"je/user"}},
        {{".erh", "*.erh *.edh *.ezh", u"ej/learn", u"ej/rukuser"},
         {".jrh", "*.jrh *.jdh *.jzh", u"je/learn", u"je/rukuser"}},
        {{".ezh", "*.ezh *.edh *.erh", u"ej/特許学習", u"ej/zubuser"},
         {".jzh", "*.jzh *.jdh *.jrh", u"je/特許学習", u"je/zubuser"}},
        {{".edh", qvEnglish, u"ej/学習", u"ej/user"}, {".jdh", qvJapanese, u"je/学習", u"je/user"}},
        {{".edh", qvEnglish, u"ej/学習", u"ej/user"}, {".jdh", qvJapanese, u"je/学習", u"je/user"}},
    };
    return table[static_cast<int>(product)][static_cast<int>(direction)];
}

// What depends on the direction alone; indexed by TranslationDirection.
inline constexpr std::array<std::string_view, 2> directionFolders = {"ej/", "je/"};
inline constexpr std::array<std::string_view, 2> userDictionaryExtensions = {".udc", ".jdc"};
inline constexpr std::array<std::string_view, 2> dictionaryListFiles = {"ej/dic/DicLstEJ.ini",
                                                                        "je/dic/DicLstJE.ini"};
inline constexpr std::array<std::u16string_view, 2> dictionarySourceFilters = {
    u"英日辞書ソースファイル (*.opt)|*.opt|全てのファイル (*.*)|*.*||",
    u"日英辞書ソースファイル (*.dic)|*.dic|全てのファイル (*.*)|*.*||",
};

// Names of the parts of speech by the engine's class number; an empty name has no class.
inline constexpr std::array<std::u16string_view, 18> englishPartsOfSpeech = {
    u"名詞", u"自動詞", u"他動詞",   u"動詞(原形)", u"動詞",   u"動名詞", u"過去分詞", u"現在分詞", u"形容詞",
    u"副詞", u"副詞句", u"前置詞句", u"従属接続詞", u"前置詞", u"単位",   u"固有名詞", u"不定",     u"",
};
inline constexpr std::array<std::u16string_view, 18> japanesePartsOfSpeech = {
    u"名詞", u"動詞", u"形容詞", u"形容動詞", u"副詞", u"格助詞", u"連体助詞", u"不定",
};

// Each key of the mode options is a prefix and a number of two digits.
inline constexpr std::array<std::string_view, 6> englishModePrefixes = {"AUX",    "CONJ", "PREP",
                                                                        "ARTPRO", "KATA", "ETC"};
inline constexpr std::array<std::string_view, 1> japaneseModePrefixes = {"ETC"};
inline constexpr std::array<std::u16string_view, 4> subjectForms = {u"Be …/Take …", u"Am …/Take …",
                                                                    u"Are …/Take …", u"Is …/Takes …"};

inline constexpr std::string_view styleExtension = ".ini";
inline constexpr std::u16string_view emptyStyleName = u"<スタイルなし>";
inline constexpr std::string_view defaultStyleMark = "#default#";

// Printing
inline constexpr std::u16string_view printHeader = u"&T||&d &m";
inline constexpr std::u16string_view printFooter = u"||Page: &p/&P";
inline constexpr std::array<std::u16string_view, 4> printDatePictures = {u"yyyy/MM/dd", u"ggyy'年'M'月'd'日'",
                                                                         u"HH:mm", u"tth'時'm'分'"};
inline constexpr std::array<std::string_view, 13> printCodes = {"&T", "&f", "&F", "&p", "&P", "&d", "&D",
                                                                "&m", "&M", "&u", "&U", "&v", "&V"};
inline constexpr char printFieldSeparator = '|';
inline constexpr int printFontHeight = -16;

inline constexpr std::u16string_view japaneseFontSample = u"Aaあぁアァ亜宇";
inline constexpr std::u16string_view westernFontSample = u"AaBbYyZz";
inline constexpr std::array<std::string_view, 4> webEncodings = {"UTF-8", "SJIS", "EUC", "JIS"};

} // namespace EditorTables
