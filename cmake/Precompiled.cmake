# precompile(target): gives its sources src/Pch.h, compiled once for the whole project.
#
# A precompiled header of clang holds absolute paths, so it is made in each build folder and never
# cached. What ccache compares in its place is the .sum file: a hash of the header's whole text and
# of its flags, which is the same in every work tree.
if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang")
  function(precompile target)
    target_precompile_headers(${target} PRIVATE ${CMAKE_SOURCE_DIR}/src/Pch.h)
  endfunction()
  return()
endif()

set(PCH ${CMAKE_BINARY_DIR}/Pch.pch)
string(TOUPPER "${CMAKE_BUILD_TYPE}" config)
separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${config}}")
list(APPEND flags -std=c++20 ${FLAGS} -fpch-instantiate-templates -x c++-header ${ROOT}src/Pch.h)
string(REPLACE ";" " " text "${flags}")
add_custom_command(OUTPUT ${PCH} ${PCH}.sum
  COMMAND ${CMAKE_CXX_COMPILER} ${flags} -o ${PCH} -MD -MF ${PCH}.d -MT ${PCH}
  COMMAND sh -c "(echo '${text}'; ${CMAKE_CXX_COMPILER} ${text} -E) | sha256sum > ${PCH}.sum"
  DEPFILE ${PCH}.d
  COMMENT "Precompiling src/Pch.h"
  VERBATIM)
add_custom_target(pch DEPENDS ${PCH})

function(precompile target)
  target_compile_options(${target} PRIVATE "SHELL:-include-pch ${PCH}")
  get_target_property(sources ${target} SOURCES)
  set_source_files_properties(${sources} PROPERTIES OBJECT_DEPENDS ${PCH})
  add_dependencies(${target} pch)
endfunction()
