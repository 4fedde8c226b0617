# Writes a header with the irregular English forms that WordNet lists ("upheld uphold"), during the build:
#
#     cmake -DWORDNET=FOLDER -DHEADER=FILE -P irregular_forms.cmake
#
# Left out are forms that are better known as words of their own: "rent" is not torn, "offer" not more off.
cmake_minimum_required(VERSION 3.25)

set(own_words am are at cola crying dimmer dive dryer feed fitter flatter furrier ground hinder kent might masses
    offer rent roma rose rove singing sopping stove tanner trimmer)
set(content "// Made by cmake/irregular_forms.cmake: one form a line, then its base.\n#pragma once\n\n#include <string_view>\n\n")
string(APPEND content "namespace irregular_english {\n")
foreach(class verb noun adj)
    file(STRINGS ${WORDNET}/${class}.exc lines REGEX "^[a-z]+ [a-z]+")
    string(APPEND content "\ninline constexpr std::string_view ${class} = R\"(")
    foreach(line ${lines})
        string(REGEX MATCH "^([a-z]+) ([a-z]+)" pair "${line}")
        if(NOT CMAKE_MATCH_1 IN_LIST own_words AND NOT CMAKE_MATCH_1 STREQUAL CMAKE_MATCH_2)
            string(APPEND content "${pair}\n")
        endif()
    endforeach()
    string(APPEND content ")\";\n")
endforeach()
string(APPEND content "\n} // namespace irregular_english\n")
file(WRITE ${HEADER} "${content}")
