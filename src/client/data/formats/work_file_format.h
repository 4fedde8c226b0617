// The form of translation work files. Numbers are little-endian, texts are code page 932; a block is its
// length (u32) and its bytes.
//
//   header, 40 bytes   u16 version 1 · u16 kind: 0x0F00 source kind, 0x10 Japanese source ·
//                      char[16] extension of the source file · char[16] "rivaro" · i32 number of lines
//   block              path of the catalogue with its NUL, only for tagged documents
//   colour table       u32 count 119 · as many u16
//   blocks             dictionary ids · mode · dictionaries
//   lines              see below
//   blocks             setup · mode values · spelling values · defined words
//   bookmarks          u32 current category · block of categories · u32 count · each u32 line, u64 mask
//   check              "CRC" NUL · u32 CRC-32 of everything before
//
//   a line, 24 bytes   u16 status · u16 flags, 0x20 with a bookmark · i32 length of the original text ·
//                      i32 lengths of source and target with their NUL, 0 for none · i32 length of the engine
//                      block · i16 numbers of source and target phrases
//   behind it          original text · source text, a u16 attribute for each byte · target text, attributes ·
//                      engine block · for each side with phrases: u16 count, five i16 for each phrase
//
// Older files end behind the lines, the spelling values, the defined words, the categories or the masks.
#pragma once

#include <cstdint>
#include <string_view>

namespace workfile {

constexpr std::uint16_t Version = 1;
constexpr std::uint16_t SourceKindMask = 0x0F00, JapaneseSource = 0x10, DirectionMask = 0xE0FF;
constexpr std::string_view Application = "rivaro";
constexpr std::size_t NameField = 16;
constexpr std::size_t HeaderSize = 40, LineHeaderSize = 24;
constexpr std::uint16_t HasBookmark = 0x20;
constexpr std::string_view CheckMark("CRC", 4);
constexpr std::size_t CheckSize = 8;

} // namespace workfile
