# Turns `src/x/Y.records` into `x/Y.h` and `x/Y.cpp` in the build folder, which are compiled into
# the library of that folder. Records below tests/ belong to the test program. See docs/records.md.

add_library(recordgen_schema STATIC ${CMAKE_SOURCE_DIR}/tools/recordgen/Lines.cpp
                                    ${CMAKE_SOURCE_DIR}/tools/recordgen/Schema.cpp
                                    ${CMAKE_SOURCE_DIR}/tools/recordgen/messages/Schema.cpp)
target_include_directories(recordgen_schema PUBLIC ${CMAKE_SOURCE_DIR}/tools)
add_executable(recordgen ${CMAKE_SOURCE_DIR}/tools/recordgen/Emit.cpp
                         ${CMAKE_SOURCE_DIR}/tools/recordgen/Text.cpp
                         ${CMAKE_SOURCE_DIR}/tools/recordgen/main.cpp
                         ${CMAKE_SOURCE_DIR}/tools/recordgen/messages/Emit.cpp)
target_link_libraries(recordgen PRIVATE recordgen_schema)

# tidewall_records(TARGET src|tests "folder...")
function(tidewall_records target root folders)
  set(found)
  foreach(folder ${folders})
    file(GLOB_RECURSE some CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${root}/${folder}/*.records)
    list(APPEND found ${some})
  endforeach()
  set(output ${CMAKE_BINARY_DIR}/generated/${target})
  foreach(records ${found})
    file(RELATIVE_PATH name ${CMAKE_SOURCE_DIR}/${root} ${records})
    string(REGEX REPLACE "\\.records$" "" name ${name})
    add_custom_command(OUTPUT ${output}/${name}.h ${output}/${name}.cpp
                       COMMAND recordgen ${CMAKE_SOURCE_DIR}/${root} ${name} ${output}
                       DEPENDS recordgen ${records}
                       DEPFILE ${output}/${name}.d
                       COMMENT "Records ${name}" VERBATIM)
    target_sources(${target} PRIVATE ${output}/${name}.h ${output}/${name}.cpp)
    list(APPEND generated ${output}/${name}.cpp)
    list(APPEND names ${name})
    if(root STREQUAL src)
      set_property(GLOBAL APPEND PROPERTY all_records ${name})
    endif()
  endforeach()
  if(found)
    tidewall_join_sources(${target} "${generated}")
    target_include_directories(${target} PUBLIC ${output})
  endif()
  if(found AND root STREQUAL src)
    # "x/RecordsFwd.h" has forward declarations of all records.
    set(header ${output}/${folders}/RecordsFwd.h)
    add_custom_command(OUTPUT ${header}
                       COMMAND recordgen --forward ${CMAKE_SOURCE_DIR}/src ${header} ${names}
                       DEPENDS recordgen ${found} VERBATIM)
    target_sources(${target} PRIVATE ${header})
  endif()
endfunction()

# Adds "tables/TableLists.h" and "tables/AllTables.h" to the library of the game tables: the tables
# by loader, and the headers that describe them.
function(tidewall_table_lists target)
  get_property(names GLOBAL PROPERTY all_records)
  list(FILTER names INCLUDE REGEX "^tables/")
  list(TRANSFORM names PREPEND ${CMAKE_SOURCE_DIR}/src/ OUTPUT_VARIABLE files)
  list(TRANSFORM files APPEND .records)
  set(output ${CMAKE_BINARY_DIR}/generated/${target}/tables)
  set(others ${CMAKE_SOURCE_DIR}/content/tables/Undescribed.txt)
  add_custom_command(OUTPUT ${output}/TableLists.h ${output}/AllTables.h
                     COMMAND recordgen --tables ${CMAKE_SOURCE_DIR}/src ${output} ${others} ${names}
                     DEPENDS recordgen ${others} ${files} VERBATIM)
  target_sources(${target} PRIVATE ${output}/TableLists.h ${output}/AllTables.h)

  # "tables/Ids.h" has the names of ids that rows use.
  set(ids ${CMAKE_SOURCE_DIR}/content/tables)
  add_custom_command(OUTPUT ${output}/Ids.h
                     COMMAND recordgen ${ids} Ids ${output}
                     DEPENDS recordgen ${ids}/Ids.records VERBATIM)
  target_sources(${target} PRIVATE ${output}/Ids.h)
endfunction()

# Adds "AllRecords.h" to a test program, to visit the records of all libraries defined so far.
function(tidewall_record_list target)
  get_property(names GLOBAL PROPERTY all_records)
  list(TRANSFORM names PREPEND ${CMAKE_SOURCE_DIR}/src/ OUTPUT_VARIABLE files)
  list(TRANSFORM files APPEND .records)
  set(output ${CMAKE_BINARY_DIR}/generated/${target})
  add_custom_command(OUTPUT ${output}/AllRecords.h
                     COMMAND recordgen --list ${CMAKE_SOURCE_DIR}/src ${output}/AllRecords.h ${names}
                     DEPENDS recordgen ${files} VERBATIM)
  target_sources(${target} PRIVATE ${output}/AllRecords.h)
  target_include_directories(${target} PRIVATE ${output})
endfunction()

# Adds "RECORD.pb.h" to a benchmark: the class of the protocol-buffer library for a record.
function(tidewall_record_proto target file record)
  set(output ${CMAKE_BINARY_DIR}/generated/${target})
  add_custom_command(OUTPUT ${output}/${record}.pb.h ${output}/${record}.pb.cc
                     COMMAND recordgen --record-proto ${CMAKE_SOURCE_DIR}/src ${file} ${record}
                             ${output}/${record}.proto
                     COMMAND protobuf::protoc -I${output} --cpp_out=${output} ${record}.proto
                     DEPENDS recordgen ${CMAKE_SOURCE_DIR}/src/${file}.records VERBATIM)
  target_sources(${target} PRIVATE ${output}/${record}.pb.cc)
  target_include_directories(${target} PRIVATE ${output})
  target_link_libraries(${target} PRIVATE protobuf::libprotobuf)
endfunction()
