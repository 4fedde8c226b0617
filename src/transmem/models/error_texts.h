// The texts of the module's errors. A message is put together without anything between its parts: what
// failed, then why, then the file it was about.
//
//     throw Exception(AppendSadrelErrorText(u"翻訳メモリのリロードに失敗しました。", code));
#pragma once

#include "platform/files/path.h"

#include <string>

namespace mavo {

namespace ErrorText {
std::u16string ArgumentNull();
std::u16string OutOfMemory();
std::u16string FileNameEmpty();
std::u16string LanguageNotSpecified();
std::u16string ArgumentEmpty();
std::u16string ArgumentInvalid();
std::u16string AccessViolation();
} // namespace ErrorText

std::u16string AppendArgumentNull(std::u16string text);
std::u16string AppendArgumentEmpty(std::u16string text);
std::u16string AppendFileNameEmpty(std::u16string text);
std::u16string AppendLanguageNotSpecified(std::u16string text);
std::u16string AppendAccessViolation(std::u16string text);
std::u16string LoadStringAppendFileNameEmpty(int resource);

// For the engine's result codes
std::u16string GetSadrelErrorText(int code);
std::u16string AppendSadrelErrorText(std::u16string text, int code);
std::u16string LoadStringAppendSadrelErrorText(int resource, int code);
std::u16string AppendSadrelErrorTextAndPath(std::u16string text, int code, const platform::Path& path);

// Throws for every code but 0; a stop by the user has a text of its own. `what` is "翻訳メモリの…" as a noun.
void ThrowFailure(int code, std::u16string_view what);

std::u16string AppendPathText(std::u16string text, const platform::Path& path);
std::u16string LoadStringAppendPathText(int resource, const platform::Path& path);
std::u16string GetFileNotFoundText(const platform::Path& path);
std::u16string AppendFileNotFoundText(std::u16string text, const platform::Path& path);
std::u16string LoadStringAppendFileNotFoundText(int resource, const platform::Path& path);

} // namespace mavo
