# module(NAME [DEPENDS modules] [LIBS libraries])
#
# Makes the folder NAME one library. Below it, all *_test.cpp make the program NAME_test and all *_bench.cpp
# NAME_bench; *_fuzz.cpp go into the tests, and make NAME_fuzz for tools/fuzz. Every other *.cpp but main.cpp belongs
# to the library, and so does what the schema files (*.msg, *.ids) say: net/messages/rooms.msg is compiled to the
# header "net/messages/rooms.h" (docs/schema.md). New files are found by themselves.
find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
find_package(fmt REQUIRED)
find_package(Threads REQUIRED)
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

  compile_schemas(${NAME} schemas)
  add_library(${NAME} STATIC ${sources} ${schemas})
  target_link_libraries(${NAME} PUBLIC ${M_DEPENDS} ${M_LIBS} Threads::Threads)
  precompile(${NAME})
  if(tests)
    add_executable(${NAME}_test ${tests} ${fuzzers})
    target_link_libraries(${NAME}_test ${NAME} GTest::gtest_main GTest::gmock)
    precompile(${NAME}_test)
    add_test(NAME ${NAME} COMMAND ${NAME}_test --gtest_brief=1 WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})
    if(SANITIZE STREQUAL "thread")   # only what several threads may use
      set_property(TEST ${NAME} APPEND PROPERTY ENVIRONMENT GTEST_FILTER=*Threads*)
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

# All targets share the one precompiled header, made with the base library.
function(precompile NAME)
  if("${NAME}" STREQUAL "base")
    target_precompile_headers(${NAME} PRIVATE <base/precompiled.h>)
  else()
    target_precompile_headers(${NAME} REUSE_FROM base)
  endif()
endfunction()

add_test(NAME schema COMMAND Python3::Interpreter tools/schema_test.py WORKING_DIRECTORY ${PROJECT_SOURCE_DIR})

# Sets RESULT to the sources made from the schema files below the folder.
function(compile_schemas FOLDER RESULT)
  file(GLOB_RECURSE schemas CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR} ${FOLDER}/*.msg ${FOLDER}/*.ids)
  set(made)
  foreach(schema ${schemas})
    string(REGEX REPLACE "\\.[a-z]+$" "" out ${PROJECT_BINARY_DIR}/gen/${schema})
    add_custom_command(OUTPUT ${out}.h ${out}.cpp
      COMMAND Python3::Interpreter tools/schema.py ${schema} ${PROJECT_BINARY_DIR}/gen
      DEPENDS ${PROJECT_SOURCE_DIR}/tools/schema.py ${PROJECT_SOURCE_DIR}/${schema}
      WORKING_DIRECTORY ${PROJECT_SOURCE_DIR} COMMENT "${schema}" VERBATIM)
    list(APPEND made ${out}.cpp ${out}.h)
  endforeach()
  set(${RESULT} ${made} PARENT_SCOPE)
endfunction()
