# How folders become libraries and programs. Sources are found by name, so that a new file needs no
# line here.
include(GoogleTest)
find_package(GTest REQUIRED)

# src/NAME becomes the library NAME.
function(add_folder name)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${name}/*.cpp)
  if(NOT sources)
    return()
  endif()
  add_library(${name} STATIC ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR}/src)
  if(name IN_LIST FEATURE_FOLDERS)
    precompile_features(${name})
  else()
    precompile(${name})
  endif()
  if(NOT name STREQUAL engine)
    target_link_libraries(${name} PUBLIC engine)
    # Wrapped, because target_link_libraries takes a bare "debug" for a keyword.
    set_property(GLOBAL APPEND PROPERTY GAME_LIBRARIES $<1:${name}>)
  endif()
endfunction()

# Every library of the game above the engine, as one group: folders of one layer call each other.
function(link_game target)
  get_property(libraries GLOBAL PROPERTY GAME_LIBRARIES)
  if(libraries)
    target_link_libraries(${target} PRIVATE -Wl,--start-group ${libraries} -Wl,--end-group)
  endif()
  target_link_libraries(${target} PRIVATE engine)
endfunction()

# tests/harness plays the game by hand, for tests and tools.
function(add_harness)
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/harness/*.cpp)
  add_library(harness STATIC ${sources})
  target_include_directories(harness PUBLIC ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
  precompile(harness)
  set_property(GLOBAL APPEND PROPERTY GAME_LIBRARIES harness)

  add_library(tests_main STATIC tests/main.cpp)
  target_include_directories(tests_main PRIVATE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
  precompile_tests(tests_main)
  target_link_libraries(tests_main PUBLIC engine GTest::gmock GTest::gtest)

  # The lives of the features enlist themselves, so they are linked as objects: the linker would
  # drop them from a library.
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/lives/*.cpp)
  list(FILTER sources EXCLUDE REGEX "Tests.cpp$")
  add_library(lives OBJECT ${sources})
  target_include_directories(lives PUBLIC ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
  precompile_features(lives)
endfunction()

# tests/NAME becomes the program test_NAME. Folders of one layer call each other, so a test program
# links every library; the engine's links the engine alone.
# Each case is a test of its own for ctest, which asks the program for its cases when it runs it.
function(add_tests name)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${name}/*.cpp)
  if(name STREQUAL lives)
    list(FILTER sources INCLUDE REGEX "Tests.cpp$")
    # The season is booked by the rules that the player made of chance has to keep.
    file(GLOB rules CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/merge/chance/*Deals.cpp)
    list(APPEND sources ${rules})
  endif()
  if(NOT sources)
    return()
  endif()
  add_executable(test_${name} ${sources})
  target_include_directories(test_${name} PRIVATE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
  precompile_tests(test_${name})
  target_link_libraries(test_${name} PRIVATE ${ARGN})
  if(name STREQUAL engine)
    target_link_libraries(test_${name} PRIVATE engine)
  else()
    link_game(test_${name})
  endif()
  target_link_libraries(test_${name} PRIVATE tests_main)
  gtest_discover_tests(test_${name} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
    NO_PRETTY_VALUES DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60)
endfunction()

# src/game: main() and the ordered lists that tie the features in.
function(add_game)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/game/*.cpp)
  list(FILTER sources EXCLUDE REGEX "main.cpp$")
  if(sources)
    add_library(game STATIC ${sources})
    target_include_directories(game PUBLIC ${CMAKE_SOURCE_DIR}/src)
    precompile_features(game)
    target_link_libraries(game PUBLIC engine)
    set_property(GLOBAL APPEND PROPERTY GAME_LIBRARIES game)
  endif()
  if(EXISTS ${CMAKE_SOURCE_DIR}/src/game/main.cpp)
    add_executable(murmelvale src/game/main.cpp)
    precompile(murmelvale)
    link_game(murmelvale)
    # Players get no cheats: the label of a button of the console is in a developer build alone.
    add_custom_command(TARGET murmelvale POST_BUILD VERBATIM COMMAND sh -c
      "grep -q 'Clear all Saved Data' murmelvale; test $? = $<IF:$<CONFIG:Debug>,0,1>")
  endif()
  add_harness()
  foreach(folder IN LISTS FOLDERS ITEMS game)
    add_tests(${folder})
  endforeach()
  add_tests(lives lives)
  add_dependencies(test_game murmelvale)  # one of its tests starts the real program
endfunction()

# tools/NAME becomes the program NAME (target tool_NAME); one that needs more than the game's
# libraries has a CMakeLists.txt of its own.
function(add_tools)
  file(GLOB mains CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tools/*/main.cpp)
  foreach(main IN LISTS mains)
    get_filename_component(folder ${main} DIRECTORY)
    get_filename_component(name ${folder} NAME)
    if(EXISTS ${folder}/CMakeLists.txt)
      add_subdirectory(${folder})
    else()
      file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
      add_executable(tool_${name} ${sources})
      set_target_properties(tool_${name} PROPERTIES OUTPUT_NAME ${name})
      target_include_directories(tool_${name} PRIVATE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
      precompile_features(tool_${name})
      link_game(tool_${name})
    endif()
  endforeach()
  target_link_libraries(tool_playback PRIVATE lives)
endfunction()

# The player made of chance without the other tests of its folder, for tools/soak.
function(add_soak)
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/merge/chance/*.cpp)
  add_executable(soak EXCLUDE_FROM_ALL ${sources})
  target_include_directories(soak PRIVATE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
  precompile_tests(soak)
  link_game(soak)
  target_link_libraries(soak PRIVATE tests_main)
endfunction()

# bench/*.cpp becomes the program bench.
function(add_benches)
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/bench/*.cpp)
  if(sources)
    add_executable(bench ${sources})
    target_include_directories(bench PRIVATE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
    precompile(bench)
    link_game(bench)
  endif()
endfunction()
