/*
 * Builds the texts of error messages from fixed sentences, string resources and a table that
 * explains the engine's codes. Longer messages come from chaining: the functions that take a
 * resource load its text and pass it to the matching Append function, which puts the explanation
 * behind it. Nothing is inserted between the parts, so a leading text must bring its own
 * punctuation or space. ThrowFailure turns a code into an exception; the others return their text.
 */
#include "transmem/models/error_texts.h"

#include "client/project/models/exception.h"
#include "engine/include/engine_api.h"
#include "platform/system/network_paths.h"
#include "platform/text/cp932.h"
#include "transmem/models/string_resources.h"

#include <algorithm>
#include <iterator>

namespace mavo {

namespace {

struct EngineText
{
    // The codes are negative, so `first` is the one nearer to zero and `last` the lower one. Both
    // belong to the range.
    int first, last; // codes
    std::u16string_view text;
};
// A code without a row, such as -4009, gets the general text of engineText. Ranges must not
// overlap, since the first match wins. The table keeps only views, so a text must be a literal or
// live as long as one.
constexpr EngineText engineTexts[] = {
    {-1000, -1000, u"メモリ不足です。"},
    {-1001, -1001, u"引数が異常です。"},
    {-1002, -1002, u"バッファオーバーフローが発生しました。"},
    {-1003, -1003, u"パージングに失敗しました。"},
    {-1004, -1004, u"初期化されていません。"},
    {-1005, -1005, u"ハンドルがオーバーフローしました。"},
    {-1006, -1006, u"未知のホスト名を使っています。"},
    {-1007, -1007, u"フラグが異常です。"},
    {-1008, -1008, u"プロセスの生成(fork)に失敗しました。"},
    {-1009, -1009, u"重複登録のエラーです。"},
    {-1010, -1010, u"ディスクフリースペースが不足しています。"},
    {-1011, -1011, u"ハンドルが異常です。"},
    {-1012, -1012, u"訳語対応などでのポジションが異常です。"},
    {-2000, -2000, u"ファイルを開けません。"},
    {-2001, -2001, u"ファイルをクローズできません。"},
    {-2002, -2002, u"ファイルリードに失敗しました。"},
    {-2003, -2003, u"ファイルシークに失敗しました。"},
    {-2004, -2004, u"ファイルライトに失敗しました。"},
    {-2005, -2005, u"ファイルがロックされています。"},
    {-2006, -2006, u"ファイルをロックできません。"},
    {-2007, -2007, u"バインドできません。"},
    {-2008, -2008, u"通信をアクセプトできません。"},
    {-2009, -2009, u"サーバーにコネクトできません。"},
    {-2010, -2010, u"ソケットの名前を取得できません。"},
    {-2011, -2011, u"パイプが開けません。"},
    {-2012, -2012, u"一時ファイルが開けません。"},
    {-2013, -2013, u"ファイル名が長過ぎます。"},
    {-2014, -2014, u"DICID を使い果たしました。"},
    {-2015, -2015, u"ファイル名を変更できません。"},
    {-2016, -2016, u"ファイルを削除できません。"},
    {-2017, -2017, u"ファイルフォーマットが異常です。"},
    {-2018, -2018, u"ファイルをアンロックできません。"},
    {-2019, -2019, u"ファイルを作成できません。"},
    {-2020, -2020, u"ファイルにアクセスできません。"},
    {-3000, -3000, u"タイムアウトしました。"},
    {-3001, -3001, u"ユーザーにより中断されました。"},
    {-3002, -3002, u"データファイルのヘッダーが不正です。"},
    {-3003, -3003, u"データファイルのバージョンが不正です。"},
    {-3004, -3004, u"ロックがタイムアウトしました。"},
    {-4000, -4000, u"文が長すぎます。"},
    {-4001, -4001, u"部分訳の範囲指定が不正です。"},
    {-4002, -4002, u"翻訳結果が異なります。"},
    {-4003, -4003, u"翻訳情報が異なります。"},
    {-4004, -4004, u"まだ翻訳されていません。"},
    {-4005, -4005, u"テンプレートタグの対応がとれていません。"},
    {-4006, -4006, u"テンプレートタグの記述が間違っています。"},
    {-4007, -4007, u"単語が長すぎます。"},
    {-4008, -4008, u"テンプレートタグが多すぎます。"},
    {-4010, -4010, u"基本辞書にアクセスできません。"},
    {-4011, -4011, u"ユーザー辞書にアクセスできません。"},
    {-4012, -4012, u"学習辞書にアクセスできません。"},
    {-4013, -4013, u"専門語卸書にアクセスできません。"},
    {-4014, -4014, u"ユーザー辞書として専門語辞書をオープンしようとしました。"},
    {-4015, -4015, u"古い形式のユーザー辞書をオープンしようとしました。"},
    {-4016, -4016, u"見出し語が見つかりませんでした。"},
    {-4017, -4017, u"辞書の読み出しができませんでした。"},
    {-4018, -4018, u"辞書への書き込みができませんでした。"},
    {-4020, -4038, u"辞書の設定に失敗しました。"},
    {-4039, -4039, u"オプション基本辞書の設定に失敗しました。"},
    {-4040, -4040, u"翻訳スレッドのレジュームに失敗しました。"},
    {-4041, -4041, u"翻訳スレッドのサスペンドに失敗しました。"},
    {-4050, -4050, u"辞書にアクセスできません。"},
    {-4051, -4051, u"辞書のリビジョンが古いです。"},
    {-4052, -4052, u"辞書が読み込み専用です。"},
    {-5001, -5001, u"文型タグがありません。文型文ではありません。"},
    {-5002, -5002, u"文型タグ数が多すぎます。11 個以上の文型タグがあります。"},
    {-5003, -5003, u"文型タグが連続しています。"},
    {-5004, -5004, u"文型タグがネストしています。"},
    {-5005, -5005, u"文型タグが閉じていません。"},
    {-5006, -5006, u"文型タグ名が空です。"},
    {-5007, -5007, u"文型タグ名が重複しています。"},
    {-5008, -5008, u"文型タグの生成情報が空です。[/] しかありません。"},
    {-5009, -5009, u"文型タグ値が空です。[=] しかありません。"},
    {-5010, -5010, u"文型タグ値の足りない箇所があります。"},
    {-5011, -5011, u"文型タグ値を含んでいます。"},
    {-5012, -5012, u"文型タグの個数が原文と訳文で異なっています。"},
    {-5013, -5013, u"文型タグ名が原文と訳文で対になっていません。"},
    {-5014, -5014, u"文型タグしかありません。"},
    {-5015, -5015, u"文型タグのフォーマットに不整合があります。"},
    {-5016, -5016, u"文型タグの解析情報が空です。"},
    {-9997, -9997, u"関数は実装されていません。"},
    {-9998, -9998, u"その他のエラーです。"},
    {-9999, -9999, u"致命的なエラーです。"},
};

std::u16string_view engineText(int code)
{
    // For -4025 the row from -4020 to -4038 matches, as the code is neither above its first nor
    // below its last. Positive codes match no row.
    const auto found = std::ranges::find_if(
        engineTexts, [&](const EngineText& entry) { return code <= entry.first && code >= entry.last; });
    return found == std::end(engineTexts) ? u"未知のエラーです。" : found->text;
}

} // namespace

std::u16string ErrorText::ArgumentNull()
{
    return u"入力された引数は NULL です。";
}

std::u16string ErrorText::OutOfMemory()
{
    return u"メモリの確保に失敗しました。";
}

std::u16string ErrorText::FileNameEmpty()
{
    return u"ファイル名が空です。";
}

std::u16string ErrorText::LanguageNotSpecified()
{
    return u"言語の指定がありません。";
}

std::u16string ErrorText::ArgumentEmpty()
{
    return u"入力された引数は空です。";
}

std::u16string ErrorText::ArgumentInvalid()
{
    return u"入力された引数は正しくありません。";
}

std::u16string ErrorText::AccessViolation()
{
    return u"アクセス違反が発生しました。";
}

// Like the other Append functions, takes the text by value and moves it on, so a temporary is
// extended without a copy and a string that the caller keeps stays unchanged.
std::u16string AppendArgumentNull(std::u16string text)
{
    return std::move(text) + ErrorText::ArgumentNull();
}

std::u16string AppendArgumentEmpty(std::u16string text)
{
    return std::move(text) + ErrorText::ArgumentEmpty();
}

std::u16string AppendFileNameEmpty(std::u16string text)
{
    return std::move(text) + ErrorText::FileNameEmpty();
}

std::u16string AppendLanguageNotSpecified(std::u16string text)
{
    return std::move(text) + ErrorText::LanguageNotSpecified();
}

std::u16string AppendAccessViolation(std::u16string text)
{
    return std::move(text) + ErrorText::AccessViolation();
}

std::u16string LoadStringAppendFileNameEmpty(int resource)
{
    return AppendFileNameEmpty(LoadStringResource(resource));
}

std::u16string GetSadrelErrorText(int code)
{
    // Success has no row in the table and would otherwise be shown as an unknown error.
    if (code == 0)
        return u"成功しました。";
    // The number stands in front, so that a code without a row can still be told from others:
    // -4009 gives [-4009] and the general text.
    std::u16string text = platform::fromUtf8("[" + std::to_string(code) + "] ");
    return text.append(engineText(code));
}

std::u16string AppendSadrelErrorText(std::u16string text, int code)
{
    return std::move(text) + GetSadrelErrorText(code);
}

std::u16string LoadStringAppendSadrelErrorText(int resource, int code)
{
    return AppendSadrelErrorText(LoadStringResource(resource), code);
}

// The path comes last: for code -2005 the result is the text, [-2005], the explanation and then
// the path.
std::u16string AppendSadrelErrorTextAndPath(std::u16string text, int code, const platform::Path& path)
{
    return AppendPathText(AppendSadrelErrorText(std::move(text), code), path);
}

// `what` names the operation as a noun, because particle and verb are added behind it. For 検索 and
// -2005 the message is 検索に失敗しました。[-2005] ファイルがロックされています。 With mvtm::Ok nothing is thrown, so a
// result code can be passed in unchecked.
void ThrowFailure(int code, std::u16string_view what)
{
    // Tested first, because an abort is not Ok either and would be shown as a failure with a code.
    // TmCallbackListener answers the same code when a handler cancels or throws.
    if (code == mvtm::Aborted)
        throw Exception(std::u16string(what) + u"を中断しました。");
    if (code != mvtm::Ok)
        throw Exception(AppendSadrelErrorText(std::u16string(what) + u"に失敗しました。", code));
}

// Every message here that ends in a path gets it through this function, so the form that
// platform::shownPath gives is the same in all of them.
std::u16string AppendPathText(std::u16string text, const platform::Path& path)
{
    return std::move(text) + platform::shownPath(path);
}

std::u16string LoadStringAppendPathText(int resource, const platform::Path& path)
{
    return AppendPathText(LoadStringResource(resource), path);
}

std::u16string GetFileNotFoundText(const platform::Path& path)
{
    return AppendPathText(u"ファイルが存在しません。", path);
}

// Three parts follow each other: the caller's text, the sentence that the file does not exist, and
// the path.
std::u16string AppendFileNotFoundText(std::u16string text, const platform::Path& path)
{
    return std::move(text) + GetFileNotFoundText(path);
}

std::u16string LoadStringAppendFileNotFoundText(int resource, const platform::Path& path)
{
    return AppendFileNotFoundText(LoadStringResource(resource), path);
}

} // namespace mavo
