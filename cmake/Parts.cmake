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
  precompile(${name})
  if(NOT name STREQUAL engine)
    target_link_libraries(${name} PUBLIC engine)
    set_property(GLOBAL APPEND PROPERTY GAME_LIBRARIES ${name})
  endif()
endfunction()

# Every library of the game above the engine, as one group, since some of them call upward.
function(link_game target)
  get_property(libraries GLOBAL PROPERTY GAME_LIBRARIES)
  if(libraries)
    target_link_libraries(${target} PRIVATE -Wl,--start-group ${libraries} -Wl,--end-group)
  endif()
  target_link_libraries(${target} PRIVATE engine)
endfunction()

# tests/NAME becomes the program test_NAME. Features call each other through a few plain upward
# includes in sources, so a test program links every library; the engine's links the engine alone.
# Each case is a test of its own for ctest, which asks the program for its cases when it runs it.
function(add_tests name)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${name}/*.cpp)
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
  target_link_libraries(test_${name} PRIVATE GTest::gmock GTest::gtest GTest::gtest_main)
  gtest_discover_tests(test_${name} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
    NO_PRETTY_VALUES DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60)
endfunction()

# src/game: main() and the ordered lists that tie the features in.
function(add_game)
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/game/*.cpp)
  list(FILTER sources EXCLUDE REGEX "main.cpp$")
  if(sources)
    add_library(game STATIC ${sources})
    target_include_directories(game PUBLIC ${CMAKE_SOURCE_DIR}/src)
    precompile(game)
    target_link_libraries(game PUBLIC engine)
    set_property(GLOBAL APPEND PROPERTY GAME_LIBRARIES game)
  endif()
  if(EXISTS ${CMAKE_SOURCE_DIR}/src/game/main.cpp)
    add_executable(murmelvale src/game/main.cpp)
    precompile(murmelvale)
    link_game(murmelvale)
  endif()
  foreach(folder IN LISTS FOLDERS ITEMS game)
    add_tests(${folder})
  endforeach()
endfunction()

<<<<<<< HEAD
# tools/NAME/*.cpp becomes the program NAME, bench/*.cpp the program bench. A tool with a
# CMakeLists.txt of its own says there what it is made of.
function(add_tools)
  file(GLOB folders CONFIGURE_DEPENDS LIST_DIRECTORIES true ${CMAKE_SOURCE_DIR}/tools/*)
  foreach(folder IN LISTS folders)
    file(GLOB sources CONFIGURE_DEPENDS ${folder}/*.cpp)
    if(EXISTS ${folder}/CMakeLists.txt)
      add_subdirectory(${folder})
    elseif(IS_DIRECTORY ${folder} AND sources)
      get_filename_component(name ${folder} NAME)
=======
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
>>>>>>> build
      add_executable(tool_${name} ${sources})
      set_target_properties(tool_${name} PROPERTIES OUTPUT_NAME ${name})
      target_include_directories(tool_${name} PRIVATE ${CMAKE_SOURCE_DIR}/src ${CMAKE_SOURCE_DIR})
      precompile(tool_${name})
      link_game(tool_${name})
    endif()
  endforeach()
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
