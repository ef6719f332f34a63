area_tests(protocol protocol)

# complete_test.cpp looks at every record that there is.
file(GLOB headers CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/protocol/notifications.h ${CMAKE_SOURCE_DIR}/protocol/services/*.h)
set(all_records ${CMAKE_CURRENT_BINARY_DIR}/all_records.inc)
add_custom_command(OUTPUT ${all_records} DEPENDS ${headers} ${CMAKE_CURRENT_SOURCE_DIR}/protocol/all_records.sh
  COMMAND sh ${CMAKE_CURRENT_SOURCE_DIR}/protocol/all_records.sh ${headers} > ${all_records})
target_sources(protocol_tests PRIVATE ${all_records})
target_include_directories(protocol_tests PRIVATE ${CMAKE_CURRENT_BINARY_DIR})

# Only clang has a fuzzer. Run it with tests/protocol/fuzz.sh.
if(CMAKE_CXX_COMPILER_ID MATCHES Clang)
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/protocol/*.cpp ${CMAKE_SOURCE_DIR}/protocol/services/*.cpp)
  add_executable(protocol_fuzz EXCLUDE_FROM_ALL protocol/fuzz/fuzz.cpp ${sources})
  target_link_libraries(protocol_fuzz PRIVATE house Boost::headers nlohmann_json::nlohmann_json)
  target_compile_options(protocol_fuzz PRIVATE -O1 -fsanitize=fuzzer,address,undefined -fno-sanitize-recover=undefined)
  target_link_options(protocol_fuzz PRIVATE -fsanitize=fuzzer,address,undefined)
endif()
