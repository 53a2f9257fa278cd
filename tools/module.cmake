# module(NAME [DEPENDS modules] [LIBS libraries])
#
# Makes a library of the folder NAME. Every *.cpp below it belongs to the library, and so does the C++ that schema files
# (*.msg, *.ids) are compiled to: protocol/messages/rooms.msg becomes the header "protocol/messages/rooms.h" (docs/schema.md).
# Excepted are main.cpp and these:
#     *_test.cpp    the program NAME_test
#     *_bench.cpp   the program NAME_bench
#     *_fuzz.cpp    part of the tests, and NAME_fuzz for tools/fuzz
# New files are found automatically.
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
find_package(fmt REQUIRED)
find_package(Threads REQUIRED)
# Use the interpreter itself: the wrapper of a version manager takes seconds to start.
execute_process(COMMAND python3 -c "import sys; print(sys.executable)" OUTPUT_VARIABLE python ERROR_QUIET
                OUTPUT_STRIP_TRAILING_WHITESPACE)
if(python)
  set(Python3_EXECUTABLE ${python})
endif()
find_package(Python3 REQUIRED COMPONENTS Interpreter)

function(module NAME)
  cmake_parse_arguments(M "" "" "DEPENDS;LIBS" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR} ${NAME}/*.cpp)
  set(tests ${sources})
  set(benches ${sources})
  list(FILTER tests INCLUDE REGEX "_test\\.cpp$")
  list(FILTER benches INCLUDE REGEX "_bench\\.cpp$")
  set(fuzzers ${sources})
  list(FILTER fuzzers INCLUDE REGEX "_fuzz\\.cpp$")
  list(FILTER sources EXCLUDE REGEX "(_(test|bench|fuzz)|/main)\\.cpp$")
  if(SANITIZE STREQUAL "thread")
    keep_threads(tests)
    set(fuzzers)
  endif()

  compile_schemas(${NAME} schemas)
  add_library(${NAME} STATIC ${sources} ${schemas})
  target_link_libraries(${NAME} PUBLIC ${M_DEPENDS} ${M_LIBS} Threads::Threads)
  compile_together(${NAME} ${sources})
  precompile(${NAME})
  if(tests)
    add_executable(${NAME}_test ${tests} ${fuzzers})
    set(main test_main)
    if("core" IN_LIST M_DEPENDS OR "${NAME}" MATCHES "^(core|platform|lobby|battle|app)$")
      set(main core_test_main)
    endif()
    target_link_libraries(${NAME}_test ${NAME} ${main})
    compile_together(${NAME}_test ${tests} ${fuzzers})
    target_precompile_headers(${NAME}_test REUSE_FROM ${main})
    if(NAME MATCHES "^(lobby|app)$")   # they take longest, so parts of them run side by side
      foreach(part RANGE 1 6)
        add_test(NAME ${NAME}_${part} COMMAND ${NAME}_test --gtest_shuffle)
        math(EXPR index "${part} - 1")
        set_tests_properties(${NAME}_${part} PROPERTIES ENVIRONMENT "GTEST_TOTAL_SHARDS=6;GTEST_SHARD_INDEX=${index}")
      endforeach()
    else()
      add_test(NAME ${NAME} COMMAND ${NAME}_test --gtest_shuffle)
    endif()
  endif()
  if(fuzzers AND SANITIZE MATCHES "fuzzer")
    add_executable(${NAME}_fuzz ${fuzzers} tools/fuzz_main.cpp)
    target_link_libraries(${NAME}_fuzz ${NAME})
    target_link_options(${NAME}_fuzz PRIVATE -fsanitize=fuzzer)
    precompile(${NAME}_fuzz)
  endif()
  if(benches)
    add_executable(${NAME}_bench ${benches})
    target_link_libraries(${NAME}_bench ${NAME} benchmark::benchmark_main)
    precompile(${NAME}_bench)
  endif()
endfunction()

# See TOGETHER in CMakeLists.txt.
function(compile_together NAME)
  if(TOGETHER)
    execute_process(COMMAND ${Python3_EXECUTABLE} tools/together.py ${NAME} ${ARGN} OUTPUT_VARIABLE groups
                    WORKING_DIRECTORY ${PROJECT_SOURCE_DIR} COMMAND_ERROR_IS_FATAL ANY)
    cmake_language(EVAL CODE "${groups}")
    set_target_properties(${NAME} PROPERTIES UNITY_BUILD ON UNITY_BUILD_MODE GROUP)
    # Whatever declares a new name may need other groups.
    file(GLOB_RECURSE headers RELATIVE ${PROJECT_SOURCE_DIR} ${NAME}/*.h)
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS tools/together.py ${ARGN} ${headers})
  endif()
endfunction()

# Keeps those of the test sources in the variable TESTS that have suites for the thread sanitizer.
function(keep_threads TESTS)
  set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${${TESTS}})   # a test may gain such a suite
  foreach(test ${${TESTS}})
    file(STRINGS ${test} suites REGEX "^TEST.*Threads")
    if(NOT suites)
      list(REMOVE_ITEM ${TESTS} ${test})
    endif()
  endforeach()
  set(${TESTS} ${${TESTS}} PARENT_SCOPE)
endfunction()

# All targets share the precompiled header of the base library, or that of the core if they have screens. Tests use the
# same one with GoogleTest added.
function(precompile NAME)
  if("${NAME}" MATCHES "^(base|core)$")
    target_precompile_headers(${NAME} PRIVATE <${NAME}/precompiled.h>)
  elseif("${NAME}" MATCHES "^(platform|lobby|battle|app)$")
    target_precompile_headers(${NAME} REUSE_FROM core)
  else()
    target_precompile_headers(${NAME} REUSE_FROM base)
  endif()
endfunction()

set_source_files_properties(tools/test_main.cpp PROPERTIES COMPILE_DEFINITIONS
                            "PROJECT_FOLDER=\"${PROJECT_SOURCE_DIR}\";SANITIZE=\"${SANITIZE}\"")
add_library(test_main STATIC tools/test_main.cpp)
target_link_libraries(test_main base GTest::gtest GTest::gmock)
target_precompile_headers(test_main PRIVATE <base/precompiled.h> <gtest/gtest.h>)
add_library(core_test_main STATIC tools/test_main.cpp)
target_link_libraries(core_test_main core GTest::gtest GTest::gmock)
target_precompile_headers(core_test_main PRIVATE <core/precompiled.h> <gtest/gtest.h>)

foreach(tool schema pictures)
  add_test(NAME ${tool} COMMAND Python3::Interpreter tools/${tool}_test.py WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
endforeach()
add_test(NAME content COMMAND Python3::Interpreter tools/content.py --check WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
add_test(NAME connections COMMAND Python3::Interpreter tools/connections_test.py WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
add_test(NAME order COMMAND Python3::Interpreter tools/order_test.py WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})

# Sets RESULT to the sources that are made from the schema files below FOLDER.
function(compile_schemas FOLDER RESULT)
  file(GLOB_RECURSE schemas CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR} ${FOLDER}/*.msg ${FOLDER}/*.ids)
  set(made)
  foreach(schema ${schemas})
    string(REGEX REPLACE "\\.[a-z]+$" "" out ${PROJECT_BINARY_DIR}/gen/${schema})
    add_custom_command(OUTPUT ${out}.h ${out}.cpp
      COMMAND Python3::Interpreter tools/schema.py ${schema} ${PROJECT_BINARY_DIR}/gen
      DEPENDS ${PROJECT_SOURCE_DIR}/tools/schema.py ${PROJECT_SOURCE_DIR}/${schema}
      WORKING_DIRECTORY ${PROJECT_SOURCE_DIR} COMMENT "${schema}" VERBATIM)
    list(LENGTH made files)
    math(EXPR group "${files} / 48")   # 24 schemas
    set_source_files_properties(${out}.cpp PROPERTIES UNITY_GROUP ${FOLDER}_schemas_${group})
    list(APPEND made ${out}.cpp ${out}.h)
  endforeach()
  if(FOLDER STREQUAL "protocol")   # the tables of all messages
    set(out ${PROJECT_BINARY_DIR}/gen/protocol/messages)
    add_custom_command(OUTPUT ${out}.h ${out}.cpp
      COMMAND Python3::Interpreter tools/schema.py protocol/messages ${PROJECT_BINARY_DIR}/gen
      DEPENDS ${PROJECT_SOURCE_DIR}/tools/schema.py ${schemas}
      WORKING_DIRECTORY ${PROJECT_SOURCE_DIR} COMMENT "protocol/messages" VERBATIM)
    list(APPEND made ${out}.cpp ${out}.h)
  endif()
  if(made)
    add_custom_target(${FOLDER}_schemas DEPENDS ${made})   # so that they don't wait for the libraries that the module needs
  endif()
  set(${RESULT} ${made} PARENT_SCOPE)
endfunction()
