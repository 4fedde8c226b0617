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
    # ccache keeps files that use precompiled headers only when told that these two do not matter.
    set(CMAKE_CXX_COMPILER_LAUNCHER
        ${CMAKE_COMMAND} -E env CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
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
# Programs are position-independent code like the libraries, so that all can share precompiled headers.
target_compile_options(editor_options INTERFACE -fPIC -Wall -Wextra -Wpedantic -Werror -Wno-missing-field-initializers)
# Of strings in precompiled headers, GCC 12 believes that they overflow.
target_compile_options(editor_options INTERFACE
    -fpch-preprocess -Winvalid-pch -Wno-array-bounds -Wno-restrict -Wno-stringop-overflow -Wno-stringop-overread)
target_include_directories(editor_options INTERFACE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
if(EDITOR_SANITIZE)
    target_compile_options(editor_options INTERFACE -fsanitize=address,undefined -fno-omit-frame-pointer)
    target_link_options(editor_options INTERFACE -fsanitize=address,undefined)
endif()

# Headers that most files read are compiled once for each kind of target, not for each file. Files include what
# they use all the same, and rooms without windows get no Qt header this way.
#   logic · windows · logic_tests · window_tests
set(logic_headers <algorithm> <array> <atomic> <chrono> <cstdint> <filesystem> <functional> <map> <memory> <mutex>
    <optional> <set> <span> <string> <string_view> <unordered_map> <vector>)
set(windows_headers ${logic_headers} <QApplication> <QCheckBox> <QComboBox> <QDialogButtonBox> <QFormLayout>
    <QGroupBox> <QKeyEvent> <QLabel> <QLineEdit> <QListWidget> <QMenu> <QPainter> <QPlainTextEdit> <QPointer>
    <QPushButton> <QScreen> <QThread> <QTimer> <QVBoxLayout>)
set(logic_tests_headers ${logic_headers} <gmock/gmock.h>)
set(window_tests_headers ${windows_headers} <gmock/gmock.h>)

function(editor_common_headers name kind)
    if(NOT TARGET ${kind}_headers)
        file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/${kind}_headers.cpp CONTENT "")
        add_library(${kind}_headers OBJECT EXCLUDE_FROM_ALL ${CMAKE_BINARY_DIR}/${kind}_headers.cpp)
        target_link_libraries(${kind}_headers PRIVATE editor_options)
        if(kind MATCHES window)
            target_link_libraries(${kind}_headers PRIVATE Qt6::Widgets)
        endif()
        if(kind MATCHES tests)
            target_link_libraries(${kind}_headers PRIVATE GTest::gmock)
        endif()
        target_precompile_headers(${kind}_headers PRIVATE ${${kind}_headers})
    endif()
    target_precompile_headers(${name} REUSE_FROM ${kind}_headers)
endfunction()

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
        editor_common_headers(${name} windows)
    else()
        editor_common_headers(${name} logic)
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
    set(EDITOR_TEST_DATA ${CMAKE_CURRENT_SOURCE_DIR}/data)
    configure_file(${CMAKE_SOURCE_DIR}/tests/places.h.in places/places.h @ONLY)
    target_include_directories(${name} PRIVATE ${CMAKE_CURRENT_BINARY_DIR}/places)
    if(ARG_QT)
        editor_moc(${name})
        target_link_libraries(${name} PRIVATE Qt6::Widgets)
        editor_common_headers(${name} window_tests)
    else()
        target_link_libraries(${name} PRIVATE GTest::gmock_main)
        editor_common_headers(${name} logic_tests)
    endif()
    add_dependencies(tests ${name})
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
    add_dependencies(benchmarks ${name})
endfunction()
