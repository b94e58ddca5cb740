# How the folders of src/ become libraries.
#
# Each library gets an include folder of its own holding one link to its sources, so that
# `#include "base/TList.h"` compiles only where `base` is linked: a wrong include fails to build.

function(house_include target folder)
  set(root ${CMAKE_BINARY_DIR}/include/${target})
  cmake_path(GET folder PARENT_PATH parent)
  file(MAKE_DIRECTORY ${root}/${parent} ${CMAKE_SOURCE_DIR}/src/${folder})
  file(CREATE_LINK ${CMAKE_SOURCE_DIR}/src/${folder} ${root}/${folder} SYMBOLIC)
  target_include_directories(${target} PUBLIC ${root})
endfunction()

# The standard headers that nearly every source includes are read once for all libraries, and once
# more with those of tests for all tests, and not once for each file: that spares a third of the build.
set(house_headers <algorithm> <cmath> <functional> <memory> <optional> <string> <unordered_map> <vector>)
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/empty.cpp CONTENT "")
add_library(library_headers STATIC ${CMAKE_BINARY_DIR}/empty.cpp)
target_precompile_headers(library_headers PRIVATE ${house_headers})

function(house_common_headers target uses)
  if(uses)  # which brings flags along, and headers that were read without them do not fit
    target_precompile_headers(${target} PRIVATE ${house_headers})
  else()
    target_precompile_headers(${target} REUSE_FROM library_headers)
  endif()
endfunction()

# Optimising the tests themselves takes longer than running them. They also copy rows of tables,
# which are packed, and the compiler's own copies then refer to numbers at odd addresses.
set(house_test_options -Og $<$<CONFIG:Checked>:-fno-sanitize=alignment>)
function(house_test_headers target)
  target_compile_options(${target} PRIVATE ${house_test_options})
  target_precompile_headers(${target} REUSE_FROM test_headers)
endfunction()

function(house_first_header target header)
  if(CMAKE_DISABLE_PRECOMPILE_HEADERS)
    target_compile_options(${target} PRIVATE -include ${header})
  else()
    target_precompile_headers(${target} PRIVATE ${header})
  endif()
endfunction()

# house_piece(TARGET NAME source...): these sources of a target are compiled as one.
function(house_piece target name)
  set(text)
  foreach(source ${ARGN})
    string(REGEX REPLACE "^${CMAKE_SOURCE_DIR}/(src|tests)/" "" included ${source})
    string(APPEND text "#include \"${included}\"\n")
  endforeach()
  set(piece ${CMAKE_BINARY_DIR}/pieces/${target}/${name}.cpp)
  file(CONFIGURE OUTPUT ${piece} CONTENT "${text}" @ONLY)
  # The compiler takes what a source keeps to itself for something that others include.
  set_source_files_properties(${piece} PROPERTIES COMPILE_OPTIONS -Wno-subobject-linkage)
  get_target_property(sources ${target} SOURCES)
  list(REMOVE_ITEM sources ${ARGN})
  set_target_properties(${target} PROPERTIES SOURCES "${sources};${piece}")
endfunction()

# Most of what the compiler does for a source is to read the headers that its neighbours need, too. So
# those of a folder are compiled about SIZE at a time: that halves the build. The name of a file says
# which piece it is in, so that a new one seldom moves others. Two sources of a folder must not give
# one name to different helpers; those below are left out, as many of theirs are called alike. The
# checked build compiles each source by itself, and so finds the includes that are missing.
set(house_apart src/battle/ai/nodes src/engine/device src/engine/drawing src/engine/window
                src/player src/ui/lobby/castle src/ui/lobby/collections src/ui/lobby/equip
                src/ui/lobby/events
                tests/battle/ai tests/battle/skills/nodes tests/engine/objects
                tests/platform/download)
function(house_pieces target size)
  if(CMAKE_BUILD_TYPE STREQUAL "Checked")
    return()
  endif()
  get_target_property(sources ${target} SOURCES)
  set(folders)
  foreach(source ${sources})
    if(source MATCHES "^${CMAKE_SOURCE_DIR}/((src|tests)/.+)/[^/]+[.]cpp$" AND
       NOT CMAKE_MATCH_1 IN_LIST house_apart)
      string(MAKE_C_IDENTIFIER ${CMAKE_MATCH_1} folder)
      list(APPEND folders ${folder})
      list(APPEND in_${folder} ${source})
    endif()
  endforeach()
  list(REMOVE_DUPLICATES folders)
  foreach(folder ${folders})
    list(LENGTH in_${folder} count)
    math(EXPR pieces "${count} / ${size} + 1")
    foreach(source ${in_${folder}})
      cmake_path(GET source FILENAME name)
      string(MD5 hash ${name})
      string(SUBSTRING ${hash} 0 4 digits)
      math(EXPR piece "0x${digits} % ${pieces}")
      list(APPEND ${folder}_${piece} ${source})
    endforeach()
    foreach(piece RANGE ${pieces})
      if(${folder}_${piece})
        house_piece(${target} ${folder}_${piece} ${${folder}_${piece}})
      endif()
    endforeach()
  endforeach()
endfunction()
# ... once all of them are known.
macro(house_pieces_later target size)
  cmake_language(EVAL CODE
    "cmake_language(DEFER DIRECTORY ${CMAKE_SOURCE_DIR} CALL house_pieces ${target} ${size})")
endmacro()

function(house_sources out folders except)
  set(all)
  foreach(folder ${folders})
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${folder}/*.cpp)
    list(APPEND all ${found})
  endforeach()
  foreach(skip ${except})
    list(FILTER all EXCLUDE REGEX "^${CMAKE_SOURCE_DIR}/src/${skip}(/|$)")
  endforeach()
  set(${out} ${all} PARENT_SCOPE)
endfunction()

# Tests and benchmarks lie in folders that mirror src/: one program for each library. Tests that
# need more than a source file bring a CMakeLists.txt along.
function(house_tests target folders except)
  set(tests)
  set(benches)
  foreach(folder ${folders})
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${folder}/*.cpp)
    list(APPEND tests ${found})
    file(GLOB_RECURSE found CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/bench/${folder}/*.cpp)
    list(APPEND benches ${found})
    if(EXISTS ${CMAKE_SOURCE_DIR}/tests/${folder}/CMakeLists.txt)
      add_subdirectory(tests/${folder})
    endif()
  endforeach()
  foreach(skip ${except})
    list(FILTER tests EXCLUDE REGEX "^${CMAKE_SOURCE_DIR}/tests/${skip}(/|$)")
    list(FILTER benches EXCLUDE REGEX "^${CMAKE_SOURCE_DIR}/bench/${skip}(/|$)")
  endforeach()
  if(tests)
    add_executable(${target}_tests ${tests})
    target_link_libraries(${target}_tests PRIVATE ${target} GTest::gmock GTest::gtest_main)
    target_include_directories(${target}_tests PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    house_test_headers(${target}_tests)
    house_pieces_later(${target}_tests 4)
    house_records(${target}_tests tests "${folders}" "${except}")
    set(suites ${CMAKE_CURRENT_BINARY_DIR}/${target}_suites.cmake)
    file(GENERATE OUTPUT ${suites} CONTENT "include(${CMAKE_SOURCE_DIR}/cmake/Suites.cmake)
add_suites($<TARGET_FILE:${target}_tests> ${CMAKE_SOURCE_DIR})\n")
    set_property(DIRECTORY APPEND PROPERTY TEST_INCLUDE_FILES ${suites})
  endif()
  if(benches)
    add_executable(${target}_bench ${benches})
    target_link_libraries(${target}_bench PRIVATE ${target} benchmark::benchmark_main)
  endif()
endfunction()

# house_library(NAME FOLDER f LINKS public... USES private... EXCEPT subfolder... FIRST header)
#
# The header FIRST is read before every source of the library.
function(house_library target)
  cmake_parse_arguments(arg "" "FOLDER;FIRST" "LINKS;USES;EXCEPT" ${ARGN})
  list(TRANSFORM arg_EXCEPT PREPEND ${arg_FOLDER}/)
  house_sources(sources ${arg_FOLDER} "${arg_EXCEPT}")
  set(scope PUBLIC)
  if(sources)
    add_library(${target} STATIC ${sources})
  else()
    add_library(${target} STATIC ${CMAKE_BINARY_DIR}/empty.cpp)
  endif()
  if(arg_FIRST)
    house_first_header(${target} ${CMAKE_SOURCE_DIR}/src/${arg_FIRST})
  else()
    house_common_headers(${target} "${arg_USES}")
  endif()
  house_include(${target} ${arg_FOLDER})
  house_pieces_later(${target} 4)
  house_records(${target} src ${arg_FOLDER} "${arg_EXCEPT}")
  target_link_libraries(${target} PUBLIC ${arg_LINKS} PRIVATE ${arg_USES})
  house_tests(${target} ${arg_FOLDER} "${arg_EXCEPT}")
endfunction()

# house_layer(NAME FOLDERS f... LINKS public... EXCEPT subfolder...)
#
# A library of the client: one or more folders that know each other. Most of their tests need the
# whole client, so they are one program, for which house_tests() is called by itself.
function(house_layer target)
  cmake_parse_arguments(arg "" "" "FOLDERS;LINKS;EXCEPT" ${ARGN})
  house_sources(sources "${arg_FOLDERS}" "${arg_EXCEPT}")
  add_library(${target} STATIC ${sources})
  house_common_headers(${target} "")
  house_pieces_later(${target} 4)
  foreach(folder ${arg_FOLDERS})
    house_include(${target} ${folder})
  endforeach()
  target_link_libraries(${target} PUBLIC ${arg_LINKS})
endfunction()
