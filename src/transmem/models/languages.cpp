#include "transmem/models/languages.h"

#include "engine/include/engine_api.h"
#include "transmem/models/code_table.h"

namespace mavo {

namespace {

constexpr CodePair languageIds[] = {
    {TmLanguages::English, mvtm::English},
    {TmLanguages::Japanese, mvtm::Japanese},
    {TmLanguages::Korean, mvtm::Korean},
    {TmLanguages::SimplifiedChinese, mvtm::ChineseSimplified},
    {TmLanguages::TraditionalChinese, mvtm::ChineseTraditional},
    {TmLanguages::French, mvtm::French},
    {TmLanguages::German, mvtm::German},
    {TmLanguages::Italian, mvtm::Italian},
    {TmLanguages::Portuguese, mvtm::Portuguese},
    {TmLanguages::Spanish, mvtm::Spanish},
    {TmLanguages::Russian, mvtm::Russian},
    {TmLanguages::Ukrainian, mvtm::Ukrainian},
    {TmLanguages::Polish, mvtm::Polish},
    {TmLanguages::PatternLanguage, mvtm::PatternLanguage},
};

} // namespace

const DisplayNames<TmLanguage>& TmLanguageNames()
{
    static const DisplayNames<TmLanguage> names = {
        {TmLanguage::SearchLanguage, u"検索言語"},
        {TmLanguage::English, u"英語"},
        {TmLanguage::Japanese, u"日本語"},
        {TmLanguage::Korean, u"韓国語"},
        {TmLanguage::SimplifiedChinese, u"簡体字中国語"},
        {TmLanguage::TraditionalChinese, u"繁体字中国語"},
        {TmLanguage::French, u"フランス語"},
        {TmLanguage::German, u"ドイツ語"},
        {TmLanguage::Italian, u"イタリア語"},
        {TmLanguage::Portuguese, u"ポルトガル語"},
        {TmLanguage::Spanish, u"スペイン語"},
        {TmLanguage::Russian, u"ロシア語"},
        {TmLanguage::Ukrainian, u"ウクライナ語"},
        {TmLanguage::Polish, u"ポーランド語"},
    };
    return names;
}

std::vector<TmLanguage> GetDefaultTmLanguages()
{
    return {TmLanguage::English, TmLanguage::Japanese};
}

namespace TmLanguageUtil {

int ToPrimaryLanguageId(TmLanguage language)
{
    return ToCode(languageIds, language);
}

TmLanguage FromPrimaryLanguageId(int id)
{
    return FromCode<TmLanguage>(languageIds, id);
}

bool IsEnglishOrJapanese(TmLanguage language)
{
    return language == TmLanguage::English || language == TmLanguage::Japanese;
}

} // namespace TmLanguageUtil

} // namespace mavo
