# How everything is compiled: clang where nothing else is asked for, mold and ccache where they are
# installed, and one precompiled header for the whole project.

set(FLAGS -pthread -Wall -Wextra -Wno-unused-parameter -Wno-missing-field-initializers)
option(SANITIZE "Build with AddressSanitizer and UBSan" OFF)
if(SANITIZE)
  list(APPEND FLAGS -fsanitize=address,undefined -fno-sanitize-recover=all -fno-omit-frame-pointer)
  add_link_options(-fsanitize=address,undefined)
endif()

# Light optimisation lets the tests play the game at full speed; line numbers are all the debug
# information that a stack trace needs.
option(DEBUGGER "Build for stepping through the code in a debugger" OFF)
if(DEBUGGER)
  set(CMAKE_CXX_FLAGS_DEBUG "-O0 -g")
else()
  set(CMAKE_CXX_FLAGS_DEBUG "-O1 -g1")
endif()

find_program(MOLD mold)
if(MOLD)
  # With a thread_local variable, mold 1.10 protects one page too many: the program cannot start, or
  # not run its last functions. Without that protection it never ends when a segment happens to fill
  # its last page, unless segments begin on pages of their own.
  add_link_options(-fuse-ld=mold -Wl,-z,norelro,-z,separate-loadable-segments)
endif()

# Work trees in different folders share the compiler's results: paths below the project are passed
# on relative to the build folder, and the names of sources in traces and test failures begin at
# the project's root.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER
      ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
      CCACHE_PCH_EXTSUM=1 CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()
file(RELATIVE_PATH ROOT ${CMAKE_BINARY_DIR} ${CMAKE_SOURCE_DIR})
list(APPEND FLAGS -ffile-prefix-map=${ROOT}=)
add_compile_options(${FLAGS})

include(cmake/Precompiled.cmake)
