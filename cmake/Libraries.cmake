# Turns each folder of src/ into a library of the same name.
#
# Each library has its own include folder, with a link to its sources. So `#include "base/TList.h"`
# only compiles when `base` is linked.

function(tidewall_include target)
  set(root ${CMAKE_BINARY_DIR}/include/${target})
  file(MAKE_DIRECTORY ${root})
  set(link ${root}/${target})
  if(NOT IS_SYMLINK ${link})
    file(REMOVE_RECURSE ${link})  # a zip file of the project has copies of the sources here
  endif()
  file(CREATE_LINK ${CMAKE_SOURCE_DIR}/src/${target} ${link} RESULT result SYMBOLIC)
  if(NOT result EQUAL 0)
    message(FATAL_ERROR "${result}. Some USB sticks and shared folders have no symbolic links: copy the project to your home folder.")
  endif()
  target_include_directories(${target} PUBLIC ${root})
endfunction()

# Standard headers that nearly every source includes are precompiled once for all libraries, and
# once for all tests, together with the headers that only tests need.
set(tidewall_headers <algorithm> <cmath> <functional> <memory> <optional> <string> <unordered_map>
                     <vector>)
file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/empty.cpp CONTENT "")
add_library(library_headers STATIC ${CMAKE_BINARY_DIR}/empty.cpp)
target_precompile_headers(library_headers PRIVATE ${tidewall_headers})

# Windows and displays mostly wait for the player or the engine: with less optimisation they run as
# fast and compile faster.
set(tidewall_layer_options $<$<CONFIG:Release>:-O1>)
add_library(layer_headers STATIC ${CMAKE_BINARY_DIR}/empty.cpp)
target_precompile_headers(layer_headers PRIVATE ${tidewall_headers})
target_compile_options(layer_headers PRIVATE ${tidewall_layer_options})

function(tidewall_common_headers target uses)
  if(uses)  # these libraries add compiler flags: the shared precompiled headers would not work
    target_precompile_headers(${target} PRIVATE ${tidewall_headers})
  else()
    target_precompile_headers(${target} REUSE_FROM library_headers)
  endif()
endfunction()

# Optimising tests takes longer than running them. They also copy rows of tables, which are packed:
# the generated copy constructors use misaligned references, which the sanitizer would report.
set(tidewall_test_options -Og $<$<CONFIG:Checked>:-fno-sanitize=alignment>)
function(tidewall_test_headers target headers)
  target_compile_options(${target} PRIVATE ${tidewall_test_options})
  if(headers)
    tidewall_precompile(${target} gmock/gmock.h ${headers})
  else()
    target_precompile_headers(${target} REUSE_FROM test_headers)
  endif()
endfunction()

# Precompiles the standard headers and those of the project that nearly every source of `target`
# includes. Targets that may include them can use REUSE_FROM, if their optimisation is the same:
# otherwise g++ crashes. Choose headers that seldom change, as each change recompiles the target.
function(tidewall_precompile target)
  list(TRANSFORM ARGN REPLACE ".+" "\"\\0\"" OUTPUT_VARIABLE headers)
  target_precompile_headers(${target} PRIVATE ${tidewall_headers} ${headers})
endfunction()

function(tidewall_first_header target header)
  if(CMAKE_DISABLE_PRECOMPILE_HEADERS)
    target_compile_options(${target} PRIVATE -include ${header})
  else()
    target_precompile_headers(${target} PRIVATE ${header})
  endif()
endfunction()

# The sources of a folder are compiled together, about ten at a time, as most of the compiler's time
# goes into headers that all of them include. So two sources of a folder must not define different
# things of the same name, not even in unnamed namespaces; in tests, put such names into the
# fixture. The hash of a file's name selects its piece, so that a new file seldom moves others.
#
# Folders in which every source defines its own `State`, `Row` or condition are excluded.
#
# tidewall_join_sources(TARGET "source..." [suffix for pieces that must stay separate])
option(JOIN_SOURCES "Compile the sources of a folder together" ON)
set(tidewall_unjoined_folders "src/(battle/ai/nodes|engine/device)/|standin-server/handlers/")
function(tidewall_join_sources target sources)
  list(FILTER sources EXCLUDE REGEX ${tidewall_unjoined_folders})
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
  # g++ takes joined sources for headers and warns about members from unnamed namespaces.
  if(JOIN_SOURCES AND CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
    target_compile_options(${target} PRIVATE -Wno-subobject-linkage)
  endif()
endfunction()

add_library(test_disk OBJECT ${CMAKE_SOURCE_DIR}/tests/Disk.cpp)

# Tests and benchmarks are in folders that mirror src/, with one program per library. Tests that
# need more than source files have a CMakeLists.txt. PRECOMPILE: headers that nearly all of the
# tests include, see tidewall_precompile().
function(tidewall_tests target folders)
  cmake_parse_arguments(arg "" "" "PRECOMPILE" ${ARGN})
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
    tidewall_join_sources(${target}_tests "${tests}")
    target_link_libraries(${target}_tests PRIVATE ${target} test_disk GTest::gmock
                                                  GTest::gtest_main)
    target_include_directories(${target}_tests PRIVATE ${CMAKE_SOURCE_DIR}/tests)
    tidewall_test_headers(${target}_tests "${arg_PRECOMPILE}")
    tidewall_records(${target}_tests tests "${folders}")
    set(suites ${CMAKE_CURRENT_BINARY_DIR}/${target}_suites.cmake)
    file(GENERATE OUTPUT ${suites} CONTENT "include([[${CMAKE_SOURCE_DIR}/cmake/Suites.cmake]])
add_suites([[$<TARGET_FILE:${target}_tests>]] [[${CMAKE_SOURCE_DIR}]])\n")
    set_property(DIRECTORY APPEND PROPERTY TEST_INCLUDE_FILES ${suites})
  endif()
  if(benches)
    add_executable(${target}_bench ${benches})
    target_link_libraries(${target}_bench PRIVATE ${target} benchmark::benchmark_main)
    target_precompile_headers(${target}_bench REUSE_FROM library_headers)
  endif()
endfunction()

# tidewall_library(NAME PUBLIC library... PRIVATE library... FIRST header)
#
# FIRST is a header that is included before every source of the library.
function(tidewall_library target)
  cmake_parse_arguments(arg "" "FIRST" "PUBLIC;PRIVATE" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${target}/*.cpp)
  add_library(${target} STATIC ${sources})
  tidewall_join_sources(${target} "${sources}")
  if(arg_FIRST)
    tidewall_first_header(${target} ${CMAKE_SOURCE_DIR}/src/${arg_FIRST})
  else()
    tidewall_common_headers(${target} "${arg_PRIVATE}")
  endif()
  tidewall_include(${target})
  tidewall_records(${target} src ${target})
  target_link_libraries(${target} PUBLIC ${arg_PUBLIC} PRIVATE ${arg_PRIVATE})
  tidewall_tests(${target} ${target})
endfunction()

# tidewall_layer(NAME PUBLIC library... PRECOMPILE header... | REUSE_HEADERS_FROM layer)
#
# PRECOMPILE: see tidewall_precompile(). REUSE_HEADERS_FROM: uses the precompiled headers of a
# lower layer.
#
# Adds a library of the client itself. Most tests of these libraries need the whole client, so all
# are in one program: a separate call of tidewall_tests() takes the names gathered in `layers`.
function(tidewall_layer target)
  cmake_parse_arguments(arg "" "REUSE_HEADERS_FROM" "PUBLIC;PRECOMPILE" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${target}/*.cpp)
  add_library(${target} STATIC ${sources})
  tidewall_join_sources(${target} "${sources}")
  target_compile_options(${target} PRIVATE ${tidewall_layer_options})
  if(arg_PRECOMPILE)
    tidewall_precompile(${target} ${arg_PRECOMPILE})
  elseif(arg_REUSE_HEADERS_FROM)
    target_precompile_headers(${target} REUSE_FROM ${arg_REUSE_HEADERS_FROM})
  else()
    target_precompile_headers(${target} REUSE_FROM layer_headers)
  endif()
  tidewall_include(${target})
  target_link_libraries(${target} PUBLIC ${arg_PUBLIC})
  set(layers ${layers} ${target} PARENT_SCOPE)
endfunction()
