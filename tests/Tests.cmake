# The test program and the robot's scripts, for CTest. The main CMakeLists.txt includes this file.

find_sources(TESTS tests)
add_executable(tests ${TESTS})
target_link_libraries(tests PRIVATE game simulation GTest::gtest GTest::gtest_main)
target_precompile_headers(tests PRIVATE [["engine/Pch.h"]] <gtest/gtest.h> tests/PrintTo.h)
set_target_properties(tests PROPERTIES LINK_DEPENDS  # some tests run these programs
  "${CMAKE_BINARY_DIR}/tidemill;${CMAKE_BINARY_DIR}/tidemill-content;${CMAKE_BINARY_DIR}/tidemill-economy;${CMAKE_BINARY_DIR}/tidemill-robot")

enable_testing()
include(GoogleTest)
gtest_discover_tests(tests WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 100 NO_PRETTY_VALUES
  PROPERTIES FIXTURES_REQUIRED content)

# All tests need the current content, even if an editor starts only one of them.
add_test(NAME build-content COMMAND tidemill-content content build/content WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
set_tests_properties(build-content PROPERTIES FIXTURES_SETUP content)

# The robot's scripts share the games that tidemill-economy plays. Delete those of the last run first. The scripts take longest, so they
# begin before the other tests.
add_test(NAME delete-saved-games COMMAND ${CMAKE_COMMAND} -E rm -rf ${CMAKE_BINARY_DIR}/saves)
set_tests_properties(delete-saved-games PROPERTIES FIXTURES_SETUP saved-games)
file(GLOB SCRIPTS CONFIGURE_DEPENDS tests/robot/[!.]*.robot)
foreach(script ${SCRIPTS})
  cmake_path(GET script STEM name)
  add_test(NAME robot/${name} COMMAND tidemill-robot ${script} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  set_tests_properties(robot/${name} PROPERTIES COST 100 FIXTURES_REQUIRED "content;saved-games" ENVIRONMENT TIDEMILL_SAVES=${CMAKE_BINARY_DIR}/saves)
endforeach()
