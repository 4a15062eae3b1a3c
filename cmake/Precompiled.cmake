# precompile(target): gives its sources src/Pch.h, compiled once for the whole project.
# precompile_tests(target): the same with GoogleTest, and without optimisation. What tests call is
# optimised in its libraries; the tests themselves compile four times as fast this way.
# precompile_features(target): like precompile, but a development build does not optimise it, since
# features do little in a frame and compile more than twice as fast this way.
#
# A precompiled header of clang holds absolute paths, so it is made in each build folder and never
# cached. What ccache compares in its place is the .sum file: a hash of the header's whole text and
# of its flags, which is the same in every work tree.
if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang")
  function(precompile target)
    target_precompile_headers(${target} PRIVATE ${CMAKE_SOURCE_DIR}/src/Pch.h)
  endfunction()
  function(precompile_tests target)
    target_precompile_headers(${target} PRIVATE ${CMAKE_SOURCE_DIR}/tests/Pch.h)
  endfunction()
  function(precompile_features target)
    target_precompile_headers(${target} PRIVATE ${CMAKE_SOURCE_DIR}/src/FeaturePch.h)
  endfunction()
  return()
endif()

# A package update replaces system headers by files with old dates, which ninja does not notice but
# clang refuses. So the precompiled headers are made anew whenever a package was installed.
file(GLOB PACKAGE_LIST /var/lib/dpkg/status)

# BUILD_FOLDER/NAME.pch from a header and what flags it has beyond the project's own.
function(add_precompiled name header)
  set(pch ${CMAKE_BINARY_DIR}/${name}.pch)
  string(TOUPPER "${CMAKE_BUILD_TYPE}" config)
  separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${config}}")
  list(APPEND flags -std=c++20 -I${ROOT}src ${FLAGS} ${ARGN})
  list(APPEND flags -fpch-instantiate-templates -x c++-header ${ROOT}${header})
  set(compile ${CMAKE_CXX_COMPILER} ${flags})
  add_custom_command(OUTPUT ${pch} ${pch}.sum
    COMMAND ${compile} -o ${pch} -MD -MF ${pch}.d -MQ ${pch}
    COMMAND sh -c "(echo \"$@\"; \"$@\" -E) | sha256sum > ${name}.pch.sum" sh ${compile}
    DEPENDS ${PACKAGE_LIST}
    DEPFILE ${pch}.d
    COMMENT "Precompiling ${header}"
    VERBATIM)
  add_custom_target(${name} DEPENDS ${pch})
endfunction()

function(use_precompiled target name)
  set(pch ${CMAKE_BINARY_DIR}/${name}.pch)
  target_compile_options(${target} PRIVATE ${ARGN} "SHELL:-include-pch \"${pch}\"")
  get_target_property(sources ${target} SOURCES)
  set_source_files_properties(${sources} PROPERTIES OBJECT_DEPENDS ${pch})
  add_dependencies(${target} ${name})
endfunction()

add_precompiled(Pch src/Pch.h)
add_precompiled(TestPch tests/Pch.h -O0 -DGTEST_HAS_PTHREAD=1)

function(precompile target)
  use_precompiled(${target} Pch)
endfunction()
function(precompile_tests target)
  use_precompiled(${target} TestPch -O0)
endfunction()
set(FEATURE_SPEED)
if(CMAKE_BUILD_TYPE STREQUAL Debug)
  set(FEATURE_SPEED -O0)
endif()
add_precompiled(FeaturePch src/FeaturePch.h ${FEATURE_SPEED})
function(precompile_features target)
  use_precompiled(${target} FeaturePch ${FEATURE_SPEED})
endfunction()
