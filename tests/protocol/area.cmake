area_tests(protocol protocol)

# Only clang has a fuzzer. Run it with tests/protocol/fuzz.sh.
if(CMAKE_CXX_COMPILER_ID MATCHES Clang)
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/protocol/*.cpp)
  add_executable(protocol_fuzz EXCLUDE_FROM_ALL protocol/fuzz/fuzz.cpp ${sources})
  target_link_libraries(protocol_fuzz PRIVATE house Boost::headers nlohmann_json::nlohmann_json)
  target_compile_options(protocol_fuzz PRIVATE -O1 -fsanitize=fuzzer,address,undefined -fno-sanitize-recover=undefined)
  target_link_options(protocol_fuzz PRIVATE -fsanitize=fuzzer,address,undefined)
endif()
