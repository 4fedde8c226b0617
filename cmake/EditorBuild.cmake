# How every target of the editor is built: language level, warnings, sanitizers, the staged installation.
#
# The build makes an installation in ${EDITOR_STAGE} with the folders that the program expects beside
# itself (bin, ej, je, common). Programs and tests run from there; `cmake --install` copies the same tree.

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_POSITION_INDEPENDENT_CODE ON)
set(CMAKE_CXX_FLAGS_RELWITHDEBINFO "-O2 -g1")
if(NOT CMAKE_BUILD_TYPE)
    set(CMAKE_BUILD_TYPE RelWithDebInfo)
endif()

set(EDITOR_STAGE ${CMAKE_BINARY_DIR}/stage)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${EDITOR_STAGE}/bin)
set(CMAKE_LIBRARY_OUTPUT_DIRECTORY ${EDITOR_STAGE}/bin)
set(CMAKE_BUILD_RPATH_USE_ORIGIN ON)
set(CMAKE_INSTALL_RPATH "$ORIGIN")

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CCACHE})
endif()

find_program(RE2C re2c REQUIRED)

# Has Qt's meta-object compiler read the target's headers, again whenever there is a new one: CMake would leave
# that out.
function(editor_moc name)
    set_target_properties(${name} PROPERTIES AUTOMOC ON)
    set(list ${CMAKE_CURRENT_BINARY_DIR}/${name}_sources.txt)
    set(old)
    if(EXISTS ${list})
        file(READ ${list} old)
    endif()
    get_target_property(sources ${name} SOURCES)
    if(NOT "${sources}" STREQUAL "${old}")
        file(WRITE ${list} "${sources}")
        file(REMOVE ${CMAKE_CURRENT_BINARY_DIR}/${name}_autogen/timestamp)
    endif()
endfunction()

add_library(editor_options INTERFACE)
target_compile_options(editor_options INTERFACE -Wall -Wextra -Wpedantic -Werror -Wno-missing-field-initializers)
target_include_directories(editor_options INTERFACE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
if(EDITOR_SANITIZE)
    target_compile_options(editor_options INTERFACE -fsanitize=address,undefined -fno-omit-frame-pointer)
    target_link_options(editor_options INTERFACE -fsanitize=address,undefined)
endif()

# editor_library(NAME [QT] [FOLDERS folder…] [LINK target…])
#
# A static library of all sources in the given folders (without their sub-folders; default: this folder).
# Without QT its sources cannot include a Qt header, which keeps windows out of the rooms of pure logic.
# Scanners are written for re2c in *.re files; what several of them share is in *.re2c files beside them.
function(editor_library name)
    cmake_parse_arguments(ARG "QT" "" "FOLDERS;LINK" ${ARGN})
    if(NOT ARG_FOLDERS)
        set(ARG_FOLDERS .)
    endif()
    set(sources)
    foreach(folder ${ARG_FOLDERS})
        file(GLOB found CONFIGURE_DEPENDS ${folder}/*.cpp ${folder}/*.h)
        list(APPEND sources ${found})
        file(GLOB scanners CONFIGURE_DEPENDS ${folder}/*.re)
        file(GLOB shared CONFIGURE_DEPENDS ${folder}/*.re2c)
        foreach(scanner ${scanners})
            get_filename_component(scanner_name ${scanner} NAME_WE)
            set(generated ${CMAKE_CURRENT_BINARY_DIR}/${scanner_name}.cpp)
            add_custom_command(OUTPUT ${generated} DEPENDS ${scanner} ${shared} COMMENT "Scanner ${scanner_name}"
                COMMAND ${RE2C} -W --no-debug-info ${scanner} -o ${generated} VERBATIM)
            list(APPEND sources ${generated})
        endforeach()
    endforeach()
    add_library(${name} STATIC ${sources})
    target_link_libraries(${name} PUBLIC editor_options ${ARG_LINK})
    if(ARG_QT)
        editor_moc(${name})
        target_link_libraries(${name} PUBLIC Qt6::Widgets)
    endif()
endfunction()

# editor_irregular_forms(NAME): gives the target "irregular_english.h" to include (cmake/irregular_forms.cmake).
function(editor_irregular_forms name)
    set(header ${CMAKE_CURRENT_BINARY_DIR}/generated/irregular_english.h)
    set(wordnet /usr/share/wordnet)
    add_custom_command(OUTPUT ${header}
        COMMAND ${CMAKE_COMMAND} -DWORDNET=${wordnet} -DHEADER=${header} -P ${CMAKE_SOURCE_DIR}/cmake/irregular_forms.cmake
        DEPENDS ${CMAKE_SOURCE_DIR}/cmake/irregular_forms.cmake ${wordnet}/verb.exc ${wordnet}/noun.exc ${wordnet}/adj.exc
        COMMENT "Irregular English forms" VERBATIM)
    target_sources(${name} PRIVATE ${header})
    target_include_directories(${name} PRIVATE ${CMAKE_CURRENT_BINARY_DIR}/generated)
endfunction()

# editor_test(NAME [QT|WINDOWS] LINK target…): one test program of all *_test.cpp in this folder. It runs with
# settings of its own and without a display (tests/own_settings.cpp). With QT it has a main() of its own, with
# WINDOWS the one of all tests that show windows (tests/window_main.cpp).
function(editor_test name)
    cmake_parse_arguments(ARG "QT;WINDOWS" "" "LINK" ${ARGN})
    file(GLOB sources CONFIGURE_DEPENDS *.cpp *.h)
    if(ARG_WINDOWS)
        set(ARG_QT ON)
        list(APPEND sources ${CMAKE_SOURCE_DIR}/tests/window_main.cpp)
    endif()
    add_executable(${name} ${sources} ${CMAKE_SOURCE_DIR}/tests/own_settings.cpp)
    set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/tests)
    target_link_libraries(${name} PRIVATE editor_options ${ARG_LINK} GTest::gmock)
    target_compile_definitions(${name} PRIVATE
        EDITOR_STAGE="${EDITOR_STAGE}" EDITOR_TEST_DATA="${CMAKE_CURRENT_SOURCE_DIR}/data")
    if(ARG_QT)
        editor_moc(${name})
        target_link_libraries(${name} PRIVATE Qt6::Widgets)
    else()
        target_link_libraries(${name} PRIVATE GTest::gmock_main)
    endif()
    add_test(NAME ${name} COMMAND ${name})
    set_tests_properties(${name} PROPERTIES TIMEOUT 600)
endfunction()

# editor_bench(NAME LINK target…): one benchmark program of all sources in this folder; `./dev bench` runs it.
function(editor_bench name)
    cmake_parse_arguments(ARG "" "" "LINK" ${ARGN})
    file(GLOB sources CONFIGURE_DEPENDS *.cpp *.h)
    add_executable(${name} ${sources})
    set_target_properties(${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/bench)
    target_link_libraries(${name} PRIVATE editor_options ${ARG_LINK} benchmark::benchmark)
endfunction()
