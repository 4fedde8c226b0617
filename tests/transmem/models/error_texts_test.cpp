/*
 * Tests the texts for the codes of the engine and the way a reason, a code and a path are appended
 * to a failure text.
 */
#include "transmem/models/error_texts.h"

#include <gtest/gtest.h>

using namespace mavo;

namespace {

TEST(ErrorTexts, EngineCodesHaveTextsWithTheirNumber)
{
    EXPECT_EQ(GetSadrelErrorText(0), u"成功しました。");
    EXPECT_EQ(GetSadrelErrorText(-1009), u"[-1009] 重複登録のエラーです。");
    EXPECT_EQ(GetSadrelErrorText(-4020), u"[-4020] 辞書の設定に失敗しました。");
    EXPECT_EQ(GetSadrelErrorText(-4038), u"[-4038] 辞書の設定に失敗しました。");
    // Codes between or beyond the known ones still show their number in brackets before the
    // general text.
    for (const int unknown : {-4009, -4019, -4045, 7})
        EXPECT_TRUE(GetSadrelErrorText(unknown).ends_with(u"] 未知のエラーです。")) << unknown;
}

TEST(ErrorTexts, AreJoinedWithoutAnythingBetween)
{
    // The ％d in the path must come out as it went in and not be filled with a value.
    EXPECT_EQ(AppendSadrelErrorTextAndPath(u"失敗しました。", -4052, "/a/％d.ty3"),
              u"失敗しました。[-4052] 辞書が読み込み専用です。/a/％d.ty3");
    EXPECT_EQ(LoadStringAppendFileNotFoundText(109, "/x"),
              u"翻訳メモリモジュールのロードに失敗しました。ファイルが存在しません。/x");
    EXPECT_EQ(LoadStringAppendFileNameEmpty(109),
              u"翻訳メモリモジュールのロードに失敗しました。ファイル名が空です。");
}

} // namespace
