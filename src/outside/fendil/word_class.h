// Parts of speech, as dictionaries store them and analysis records carry them. The editor draws the first
// character of a name below each word of a sentence.
#pragma once

#include <string>
#include <string_view>

enum class WordClass : int {
    None = 0,
    Noun = 0x10,
    ProperNoun = 0x11,
    Pronoun = 0x12,
    Number = 0x13,
    Unit = 0x14,
    Verb = 0x21,
    Adjective = 0x22,      // in Japanese: one that ends in い
    AdjectivalNoun = 0x23, // in Japanese: an adjective before な
    Auxiliary = 0x24,
    Adverb = 0x30,
    Determiner = 0x40,
    Coordinator = 0x50,
    Conjunction = 0x60,
    Preposition = 0x70,
    Particle = 0x71,
    Interjection = 0xA0,
    Sentence = 0x100,
};

// "名詞", UTF-8; empty for None and numbers that are no class.
std::string_view wordClassName(WordClass);
// None for an unknown name.
WordClass wordClassOfName(std::string_view utf8);
