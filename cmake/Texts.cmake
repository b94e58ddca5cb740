# Turns content/texts/*.txt, which have both languages, into the client's language files in the
# build folder's content/, and each X.txt into a header "texts/X.h" with names for its keys.
function(tidewall_texts target)
  file(GLOB texts CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/content/texts/*.txt)
  set(languages ${CMAKE_BINARY_DIR}/content/Assets/Res/data/UI)
  set(headers ${CMAKE_BINARY_DIR}/generated/${target})
  set(generated ${languages}/LanguageKey_SimChinese.txt ${languages}/LanguageKey_English.txt)
  foreach(text ${texts})
    cmake_path(GET text STEM name)
    list(APPEND generated ${headers}/texts/${name}.h)
  endforeach()
  add_custom_command(OUTPUT ${generated}
                     COMMAND textbuild ${CMAKE_SOURCE_DIR} ${languages} ${headers}/texts ${texts}
                     DEPENDS textbuild ${texts}
                     COMMENT "Texts" VERBATIM)
  target_sources(${target} PRIVATE ${generated})
  target_include_directories(${target} PUBLIC ${headers})
endfunction()
