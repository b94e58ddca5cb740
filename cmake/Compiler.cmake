# One set of rules for all code. Battles must come out the same on every device: signed
# integers wrap, a plain char is signed, which it is not by itself on ARM, and the compiler may
# neither fuse nor reorder floating-point steps.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

add_compile_options(-Wall -Wextra -fwrapv -fsigned-char -ffp-contract=off)

set(CMAKE_CXX_FLAGS_RELEASE "-O2 -g1")
set(CMAKE_CXX_FLAGS_CHECKED "-DCHECKED -O1 -g1 -fno-omit-frame-pointer -fsanitize=address,undefined -fno-sanitize-recover=undefined")
set(CMAKE_EXE_LINKER_FLAGS_CHECKED "-fsanitize=address,undefined")

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

# A compiler cache serves all copies of the project on this machine. It finds nothing again that was
# compiled with precompiled headers.
find_program(CCACHE ccache)
if(CCACHE AND NOT DEFINED CMAKE_CXX_COMPILER_LAUNCHER)
  set(CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${CCACHE})
endif()
if(CMAKE_CXX_COMPILER_LAUNCHER)
  set(CMAKE_DISABLE_PRECOMPILE_HEADERS ON)
endif()

# g++ looks through the precompiled headers whenever it frees memory, which takes long. So it does that
# no sooner than at 1 GB; most sources need less than half of it.
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU" AND NOT CMAKE_DISABLE_PRECOMPILE_HEADERS)
  string(APPEND CMAKE_CXX_FLAGS " --param=ggc-min-heapsize=1000000")
endif()
