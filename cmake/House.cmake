# How the folders of src/ become libraries: each is one, and bears its name.
#
# Each library gets an include folder of its own holding one link to its sources, so that
# `#include "base/TList.h"` compiles only where `base` is linked: a wrong include fails to build.

function(house_include target)
  set(root ${CMAKE_BINARY_DIR}/include/${target})
  file(MAKE_DIRECTORY ${root})
  file(CREATE_LINK ${CMAKE_SOURCE_DIR}/src/${target} ${root}/${target} SYMBOLIC)
  target_include_directories(${target} PUBLIC ${root})
endfunction()

# The standard headers that nearly every source includes are read once for all libraries, and once
# more with those of tests for all tests, and not once for each file.
set(house_headers <algorithm> <cmath> <functional> <memory> <optional> <string> <unordered_map> <vector>)
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/empty.cpp CONTENT "")
add_library(library_headers STATIC ${CMAKE_BINARY_DIR}/empty.cpp)
target_precompile_headers(library_headers PRIVATE ${house_headers})

# Screens and displays wait for the player or the engine most of the time: optimised less, they are as
# fast, and are compiled sooner.
set(house_layer_options $<$<CONFIG:Release>:-O1>)
add_library(layer_headers STATIC ${CMAKE_BINARY_DIR}/empty.cpp)
target_precompile_headers(layer_headers PRIVATE ${house_headers})
target_compile_options(layer_headers PRIVATE ${house_layer_options})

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
function(house_test_headers target own)
  target_compile_options(${target} PRIVATE ${house_test_options})
  if(own)
    house_own_headers(${target} gmock/gmock.h ${own})
  else()
    target_precompile_headers(${target} REUSE_FROM test_headers)
  endif()
endfunction()

# ... and with them headers of the project that nearly every source of `target` reads. Others can have
# them from there with REUSE_FROM, if they may see all of them and are optimised alike: else g++ crashes.
# Whoever edits one of these compiles all that is there: take those that seldom change.
function(house_own_headers target)
  list(TRANSFORM ARGN REPLACE ".+" "\"\\0\"" OUTPUT_VARIABLE headers)
  target_precompile_headers(${target} PRIVATE ${house_headers} ${headers})
endfunction()

function(house_first_header target header)
  if(CMAKE_DISABLE_PRECOMPILE_HEADERS)
    target_compile_options(${target} PRIVATE -include ${header})
  else()
    target_precompile_headers(${target} PRIVATE ${header})
  endif()
endfunction()

# The sources of a folder are compiled together, about ten at a time: most of what the compiler does for
# one of them is to read the headers that all need. So two of a folder must not give one name to
# different things, not even in unnamed namespaces; a test's own names are best within its fixture.
# The name of a file says which piece it is in, so that a new one seldom moves others.
#
# Folders where every source has a `State`, a `Row` or a condition of its own are left out.
#
# house_pieces(TARGET "source..." [what the sources have in common beside the folder])
option(JOIN_SOURCES "Compile the sources of a folder together" ON)
set(house_singles "src/(battle/ai/nodes|engine/device)/|standin-server/answers/")
function(house_pieces target sources)
  list(FILTER sources EXCLUDE REGEX ${house_singles})
  set(folders)
  foreach(source ${sources})
    cmake_path(GET source PARENT_PATH folder)
    file(RELATIVE_PATH folder ${CMAKE_SOURCE_DIR} ${folder})
    string(MAKE_C_IDENTIFIER "${folder}${ARGN}" folder)
    list(APPEND folders ${folder})
    list(APPEND in_${folder} ${source})
  endforeach()
  list(REMOVE_DUPLICATES folders)
  foreach(folder ${folders})
    list(LENGTH in_${folder} count)
    math(EXPR pieces "${count} / 10 + 1")
    foreach(source ${in_${folder}})
      cmake_path(GET source FILENAME name)
      string(MD5 hash ${name})
      string(SUBSTRING ${hash} 0 4 digits)
      math(EXPR piece "0x${digits} % ${pieces}")
      set_source_files_properties(${source} PROPERTIES UNITY_GROUP ${folder}_${piece})
    endforeach()
  endforeach()
  set_target_properties(${target} PROPERTIES UNITY_BUILD ${JOIN_SOURCES} UNITY_BUILD_MODE GROUP)
  # g++ takes joined sources for headers, whose classes must not hold what an unnamed namespace has.
  if(JOIN_SOURCES AND CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
    target_compile_options(${target} PRIVATE -Wno-subobject-linkage)
  endif()
endfunction()

# Tests and benchmarks lie in folders that mirror src/: one program for each library. Tests that
# need more than a source file bring a CMakeLists.txt along. TESTS_READ: headers that nearly all of the
# tests read, see house_own_headers().
function(house_tests target folders)
  cmake_parse_arguments(arg "" "" "TESTS_READ" ${ARGN})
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
  if(tests)
    add_executable(${target}_tests ${tests})
    house_pieces(${target}_tests "${tests}")
    target_link_libraries(${target}_tests PRIVATE ${target} GTest::gmock GTest::gtest_main)
    target_include_directories(${target}_tests PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    house_test_headers(${target}_tests "${arg_TESTS_READ}")
    house_records(${target}_tests tests "${folders}")
    set(suites ${CMAKE_CURRENT_BINARY_DIR}/${target}_suites.cmake)
    file(GENERATE OUTPUT ${suites} CONTENT "include(${CMAKE_SOURCE_DIR}/cmake/Suites.cmake)
add_suites($<TARGET_FILE:${target}_tests> ${CMAKE_SOURCE_DIR})\n")
    set_property(DIRECTORY APPEND PROPERTY TEST_INCLUDE_FILES ${suites})
  endif()
  if(benches)
    add_executable(${target}_bench ${benches})
    target_link_libraries(${target}_bench PRIVATE ${target} benchmark::benchmark_main)
    target_precompile_headers(${target}_bench REUSE_FROM library_headers)
  endif()
endfunction()

# house_library(NAME LINKS public... USES private... FIRST header)
#
# The header FIRST is read before every source of the library.
function(house_library target)
  cmake_parse_arguments(arg "" "FIRST" "LINKS;USES" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${target}/*.cpp)
  add_library(${target} STATIC ${sources})
  house_pieces(${target} "${sources}")
  if(arg_FIRST)
    house_first_header(${target} ${CMAKE_SOURCE_DIR}/src/${arg_FIRST})
  else()
    house_common_headers(${target} "${arg_USES}")
  endif()
  house_include(${target})
  house_records(${target} src ${target})
  target_link_libraries(${target} PUBLIC ${arg_LINKS} PRIVATE ${arg_USES})
  house_tests(${target} ${target})
endfunction()

# house_layer(NAME LINKS public... READS header... | READS_AS layer)
#
# READS: see house_own_headers(). READS_AS: those of that layer, which is below this one.
#
# A library of the client proper. Most of their tests need the whole client, so they are one program,
# for which house_tests() is called by itself, with the names that `layers` has gathered.
function(house_layer target)
  cmake_parse_arguments(arg "" "READS_AS" "LINKS;READS" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${target}/*.cpp)
  add_library(${target} STATIC ${sources})
  house_pieces(${target} "${sources}")
  target_compile_options(${target} PRIVATE ${house_layer_options})
  if(arg_READS)
    house_own_headers(${target} ${arg_READS})
  elseif(arg_READS_AS)
    target_precompile_headers(${target} REUSE_FROM ${arg_READS_AS})
  else()
    target_precompile_headers(${target} REUSE_FROM layer_headers)
  endif()
  house_include(${target})
  target_link_libraries(${target} PUBLIC ${arg_LINKS})
  set(layers ${layers} ${target} PARENT_SCOPE)
endfunction()
