# `ninja -C build/release deb` makes a Debian package of the client. The folder `content` beside the
# program has both the original files and those made by the build.

# Without --prefix, `cmake --install` uses the same paths as the package, because the command and the
# menu entry refer to /opt/tidewall.
if(CMAKE_INSTALL_PREFIX STREQUAL "/usr/local")  # CMake's default
  set(CMAKE_INSTALL_PREFIX /)
endif()
install(TARGETS tidewall DESTINATION opt/tidewall)
install(DIRECTORY content/Assets ${CMAKE_BINARY_DIR}/content/Assets DESTINATION opt/tidewall/content)

# An entry in the menu of games, with its icon, and the command `tidewall`.
install(FILES cmake/tidewall.desktop DESTINATION usr/share/applications)
install(FILES content/Assets/Res/UI/Raw/Head/head_lighthouse.svg
        DESTINATION usr/share/icons/hicolor/scalable/apps RENAME tidewall.svg)
file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/commands)
file(CREATE_LINK /opt/tidewall/tidewall ${CMAKE_BINARY_DIR}/commands/tidewall SYMBOLIC)
install(FILES ${CMAKE_BINARY_DIR}/commands/tidewall DESTINATION usr/games)

# Licences that must accompany the package: of headers compiled into the client, and of the sound
# font that its sounds are made with. See docs/updates.md.
set(copyright ${CMAKE_BINARY_DIR}/copyright)
install(FILES ${copyright} DESTINATION usr/share/doc/tidewall OPTIONAL)  # written by `deb`
set(licences fluidr3mono-gm-soundfont libprotozero-dev nlohmann-json3-dev)
list(TRANSFORM licences REPLACE ".+" "/usr/share/doc/\\0/copyright")

set(info ${CMAKE_SOURCE_DIR}/content/Assets/Res/Start/BuildInfo.txt)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${info})
file(READ ${info} info)
string(JSON CPACK_PACKAGE_VERSION GET ${info} GameVersion)

set(CPACK_GENERATOR DEB)
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)  # with the architecture
set(CPACK_PACKAGING_INSTALL_PREFIX /)
set(CPACK_STRIP_FILES ON)
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "Tidewall, a strategy-battle game")
set(CPACK_PACKAGE_CONTACT "Tidewall <tidewall@localhost>")
set(CPACK_DEBIAN_PACKAGE_SECTION games)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
set(CPACK_DEBIAN_PACKAGE_DEPENDS "ca-certificates, fonts-wqy-microhei")  # updates use https
set(CPACK_DEBIAN_PACKAGE_RECOMMENDS xdg-utils)  # opens the download page for a new client
include(CPack)

# CMake's own target `package` would build all tests first.
add_custom_target(deb
  COMMAND echo "The owner of Tidewall has not chosen a licence yet. The package contains parts of these works:" > ${copyright}
  COMMAND tail -n +1 ${licences} >> ${copyright}
  # With the umask of some developers, players could not open the installed folders.
  COMMAND sh -c "umask 022 && ${CMAKE_CPACK_COMMAND}" USES_TERMINAL VERBATIM)
add_dependencies(deb tidewall)
