# `ninja -C build/release deb` makes a Debian package of the client. The folder `content` beside the
# program has both the original files and those made by the build.
install(TARGETS tidewall DESTINATION tidewall)
install(DIRECTORY content/Assets ${CMAKE_BINARY_DIR}/content/Assets DESTINATION tidewall/content)

set(info ${CMAKE_SOURCE_DIR}/content/Assets/Res/Start/BuildInfo.txt)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${info})
file(READ ${info} info)
string(JSON CPACK_PACKAGE_VERSION GET ${info} GameVersion)

set(CPACK_GENERATOR DEB)
set(CPACK_PACKAGING_INSTALL_PREFIX /opt)
set(CPACK_STRIP_FILES ON)
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "Tidewall, a strategy-battle game")
set(CPACK_PACKAGE_CONTACT "Tidewall <tidewall@localhost>")
set(CPACK_DEBIAN_PACKAGE_SECTION games)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
set(CPACK_DEBIAN_PACKAGE_DEPENDS "ca-certificates, fonts-wqy-microhei")  # updates use https
set(CPACK_DEBIAN_PACKAGE_RECOMMENDS xdg-utils)  # opens the download page for a new client
include(CPack)

# CMake's own target `package` would build all tests first.
add_custom_target(deb COMMAND ${CMAKE_CPACK_COMMAND} USES_TERMINAL VERBATIM)
add_dependencies(deb tidewall)
