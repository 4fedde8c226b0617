// What the benchmarks of translation translate.
#pragma once

// Taken in turn by remainder, so neither list may be empty.
inline const char* const english[] = {
    "The new version, which was released in 2020, supports Unicode.",
    "If you want to print the document, select Print from the File menu.",
    "Data stored in the memory will be lost when the power is turned off.",
    "Our company develops, manufactures, and sells medical equipment.",
    "The file could not be opened because it is damaged.",
};
// Converted to CP932 before use, so a new sentence should hold only characters which that code
// page has.
inline const char16_t* const japanese[] = {
    u"設定を変更した後、コンピューターを再起動してください。",
    u"この装置は、信号を受信する受信部と、信号を処理する処理部とを備える。",
    u"私が昨日買った本はとても面白かった。",
    u"お客様の個人情報を第三者に提供しません。",
};
