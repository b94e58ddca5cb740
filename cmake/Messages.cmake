# Turns all `src/x/*.messages` of a folder into structs and field tables in the build folder, which
# are compiled into the library of that folder.

function(tidewall_messages target)
  set(sources ${CMAKE_SOURCE_DIR}/src)
  set(output ${CMAKE_BINARY_DIR}/generated/${target})
  file(GLOB found CONFIGURE_DEPENDS ${sources}/${target}/*.messages)
  set(generated ${output}/${target}/Ids.h ${output}/${target}/Ids.cpp)
  foreach(name ${found})
    cmake_path(GET name STEM name)
    set(path ${output}/${target}/${name})
    list(APPEND generated ${path}.h ${path}Fwd.h ${path}.cpp)
  endforeach()
  # Changes when a file is deleted, which no time stamp of the remaining files would show.
  file(CONFIGURE OUTPUT ${output}/files.txt CONTENT "${found}")
  add_custom_command(OUTPUT ${generated}
                     COMMAND recordgen --messages ${sources} ${target} ${output}
                     DEPENDS recordgen ${found} ${output}/files.txt
                     COMMENT "Messages ${target}" VERBATIM)
  target_sources(${target} PRIVATE ${generated})
  target_include_directories(${target} PUBLIC ${output})

  # The same messages compiled by the protocol-buffer library, for comparison in tests and
  # benchmarks: a description of all messages, and its classes for the content of a bag.
  add_custom_command(OUTPUT ${output}/all.desc
                     COMMAND recordgen --proto ${sources} ${target} ${output}/all.proto
                     COMMAND protobuf::protoc -I${output} -o${output}/all.desc all.proto
                     DEPENDS recordgen ${found} VERBATIM)
  add_custom_command(OUTPUT ${output}/bag.pb.h ${output}/bag.pb.cc
                     COMMAND recordgen --proto ${sources} ${target} ${output}/bag.proto S2cSyncItemsData
                     COMMAND protobuf::protoc -I${output} --cpp_out=${output} bag.proto
                     DEPENDS recordgen ${found} VERBATIM)
  target_sources(${target}_tests PRIVATE ${output}/all.desc)
  target_compile_definitions(${target}_tests PRIVATE PROTOBUF_DESCRIPTORS="${output}/all.desc")
  target_link_libraries(${target}_tests PRIVATE protobuf::libprotobuf)
  target_sources(${target}_bench PRIVATE ${output}/bag.pb.cc)
  target_link_libraries(${target}_bench PRIVATE protobuf::libprotobuf)
endfunction()
