/*
 * Looks a text up by its number in a fixed table, except for one number whose text comes from the
 * options of the running application.
 */
#include "transmem/models/string_resources.h"

#include "transmem/models/tm_setting.h"

#include <algorithm>
#include <iterator>

namespace mavo {

namespace {

constexpr int EntryNotMade = 133;

struct NumberedText
{
    int id;
    std::u16string_view text;
};
constexpr NumberedText texts[] = {
    {2, u"翻訳メモリ V4.02"},
    {109, u"翻訳メモリモジュールのロードに失敗しました。"},
    {110, u"検索中、少々お待ちください......\n"},
    {112, u"登録日時は yyyy/mm/dd hh:mm:ss の形式で入力して下さい。"},
    {115, u"登録しました。"},
    {117, u"訳語を入力してください。"},
    {118, u"原文を入力してください。"},
    {121, u"指定した日時の入力に誤りがあります。"},
    {122, u"翻訳メモリエンジンの生成に失敗しました。"},
    {137, u"登録可能な翻訳メモリファイルを先に指定して下さい。"},
    {159, u"登録を取り消しました。"},
    {163, u"同時に使える翻訳メモリファイルの最大数は１０個です。"},
    {164, u"検索は中止されました。"},
    {173, u"名称を入力してください。"},
    {182, u"同一の登録がありましたので、登録しませんでした。"},
    {3251, u"翻訳メモリの共有に失敗しました。"},
};

} // namespace

std::u16string LoadStringResource(int id)
{
    // Asked before the table, which has no row for this number. Without an application the text of
    // default-made options is used.
    if (id == EntryNotMade) {
        const TmApplicationOptions* const application = TmSetting::GetInstance().GetApplication();
        return application ? application->entryNotMade : TmApplicationOptions().entryNotMade;
    }
    // A linear search, so rows need no order; of two with the same number the first would win.
    const auto found = std::ranges::find(texts, id, &NumberedText::id);
    return found == std::end(texts) ? std::u16string() : std::u16string(found->text);
}

} // namespace mavo
