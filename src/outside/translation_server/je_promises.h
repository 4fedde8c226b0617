// 会議室を予約します says what the writer will do, 電源を切ります in a manual what the reader is to do.
#pragma once

#include "outside/translation_server/je_words.h"

#include <vector>

namespace translation::je {

// Whether a sentence speaks of what manuals, recipes and handicraft work on
bool isOfHandiwork(const std::vector<JapaneseWord>&);

// 煮る, 取り付ける: what they tell their reader to do
bool isHandiwork(const JapaneseWord& verb);

// 一本五百円で研ぎます, こちらで用意します, 審査が終わり次第、返却します: what a shop or an office does for
// others
bool isServed(const std::vector<JapaneseWord>&);

// Whether a sentence that ends in this verb tells what somebody means to do himself
bool isPromise(const std::vector<JapaneseWord>&, const JapaneseWord& last);

} // namespace translation::je
