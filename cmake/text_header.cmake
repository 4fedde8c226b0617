# Writes a header that holds what text files say, one behind the other, during the build:
#
#     cmake -DHEADER=FILE -DNAME=NAME "-DTEXTS=FILE;FILE" -P text_header.cmake
cmake_minimum_required(VERSION 3.25)

set(content "// Made by cmake/text_header.cmake\n#pragma once\n\n#include <string_view>\n\n")
string(APPEND content "inline constexpr char ${NAME}Letters[] =")
foreach(file ${TEXTS})
    file(READ ${file} text)
    string(APPEND content "\n    R\"---(${text})---\"")
endforeach()
# With its length, which a compiler would otherwise count letter by letter, and only so far.
string(APPEND content ";\ninline constexpr std::string_view ${NAME}(${NAME}Letters, sizeof ${NAME}Letters - 1);\n")
file(WRITE ${HEADER} "${content}")
