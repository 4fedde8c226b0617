// What pattern tags mean in a memory: whether a pair is a good pattern, and the plain sentence behind the
// tags.
#include "transmem/text/pattern_tags.h"

#include "client/project/models/exception.h"
#include "platform/text/cp932.h"
#include "transmem/models/app.h"
#include "transmem/models/languages.h"
#include "transmem/text/pattern_analyzer.h"

namespace mavo::PatternTagUtil {

TmAnalyzePatternTagResult Analyze(const std::u16string& source, const std::u16string& translation)
{
    std::vector<Exception> failures; // one readable memory is enough
    const std::shared_ptr<TmMemories> memories =
        App::GetInstance().FindTmMemories(GetAllTmMemoryPermissions(), &failures);
    if (memories->Count() == 0)
        throw Exception(u"文型タグの解析に失敗しました。");
    return memories->At(0)->CheckPatternPair(source, translation);
}

std::u16string DetagText(std::u16string_view text)
{
    std::string narrow = platform::toCp932(text).text;
    PatternAnalyzer().StripTags(narrow);
    std::u16string plain = platform::fromCp932(narrow);
    if (TmLanguageUtil::DetectLanguage(text, true) != TmLanguage::English)
        return plain;
    // As many bytes as before
    for (std::size_t i = 0; (i = plain.find(u'　', i)) != plain.npos; i += 2)
        plain.replace(i, 1, u"  ");
    return plain;
}

} // namespace mavo::PatternTagUtil
