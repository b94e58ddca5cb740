# The same rules for all code. Battles must have the same result on every device: signed integers
# wrap, plain char is signed (by default it is not on ARM), and the compiler may neither fuse nor
# reorder floating-point operations.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

add_compile_options(-Wall -Wextra -fwrapv -fsigned-char -ffp-contract=off)

# The client reads what servers and strangers send it. The hardening ends the program at many
# accesses out of bounds that could otherwise be exploited. Battles take 3 % longer.
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -g1 -D_FORTIFY_SOURCE=2 -D_GLIBCXX_ASSERTIONS -fstack-protector-strong")
set(CMAKE_EXE_LINKER_FLAGS_RELEASE "-Wl,-z,relro,-z,now")
set(CMAKE_CXX_FLAGS_CHECKED "-DCHECKED -O1 -g1 -fno-omit-frame-pointer -fsanitize=address,undefined -fno-sanitize-recover=undefined")
set(CMAKE_EXE_LINKER_FLAGS_CHECKED "-fsanitize=address,undefined")

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# One compiler cache for all copies of the project on this machine. It does not work with
# precompiled headers, so these are turned off.
unset(CCACHE CACHE)  # it may have been removed since the last build
find_program(CCACHE ccache)
if(CCACHE AND NOT DEFINED CMAKE_CXX_COMPILER_LAUNCHER)
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${CCACHE})
endif()
if(CMAKE_CXX_COMPILER_LAUNCHER)
  set(CMAKE_DISABLE_PRECOMPILE_HEADERS ON)
endif()

# g++ scans the precompiled headers in each garbage collection, which is slow. So it only collects
# above 1 GB; most sources need less than half of that.
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU" AND NOT CMAKE_DISABLE_PRECOMPILE_HEADERS)
  string(APPEND CMAKE_CXX_FLAGS " --param=ggc-min-heapsize=1000000")
endif()

# A new version of the compiler cannot use the headers precompiled by the old one. Ninja does not
# notice an upgrade, as installed files keep the time at which their package was made. With the
# version in the options of all sources, everything is compiled again.
execute_process(COMMAND ${CMAKE_CXX_COMPILER} --version OUTPUT_VARIABLE version)
string(REGEX MATCH "[^\n]+" version "${version}")  # the other lines are in the user's language
string(MD5 version "${version}")
add_compile_options(-DCOMPILER_VERSION=${version})
