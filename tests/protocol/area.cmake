area_tests(protocol protocol)

# instructions_test.cpp looks at every instruction of a fight that there is.
set(instructions ${CMAKE_CURRENT_BINARY_DIR}/instructions.inc)
add_custom_command(OUTPUT ${instructions} DEPENDS ${CMAKE_SOURCE_DIR}/protocol/services/fight.h VERBATIM
  COMMAND sed -nE "s/^struct ([A-Za-z]+Inst) .$/INSTRUCTION(\\1)/p" ${CMAKE_SOURCE_DIR}/protocol/services/fight.h > ${instructions})
target_sources(protocol_tests PRIVATE ${instructions})
target_include_directories(protocol_tests PRIVATE ${CMAKE_CURRENT_BINARY_DIR})

# Only clang has a fuzzer. Run it with tests/protocol/fuzz.sh.
if(CMAKE_CXX_COMPILER_ID MATCHES Clang)
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/protocol/*.cpp ${CMAKE_SOURCE_DIR}/protocol/services/*.cpp)
  add_executable(protocol_fuzz EXCLUDE_FROM_ALL protocol/fuzz/fuzz.cpp ${sources})
  target_link_libraries(protocol_fuzz PRIVATE house Boost::headers nlohmann_json::nlohmann_json)
  target_compile_options(protocol_fuzz PRIVATE -O1 -fsanitize=fuzzer,address,undefined -fno-sanitize-recover=undefined)
  target_link_options(protocol_fuzz PRIVATE -fsanitize=fuzzer,address,undefined)
endif()
