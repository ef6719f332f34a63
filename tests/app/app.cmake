# What the tests of the client share: the whole client with a local server, and journeys through it.
add_library(test_app STATIC app/test_app.cpp app/tour.cpp)
target_link_libraries(test_app PUBLIC client server $<TARGET_NAME_IF_EXISTS:GTest::gmock>)
target_include_directories(test_app PUBLIC ${CMAKE_CURRENT_SOURCE_DIR}/app)
target_compile_definitions(test_app PUBLIC SOURCE_DIR="." ASSETS_DIR="${assets}")
target_precompile_headers(test_app PRIVATE ${OUTSIDE_HEADERS} ${VIEW_HEADERS} <fstream>)
if(GTest_FOUND)
  target_precompile_headers(test_app PRIVATE <gmock/gmock.h>)
endif()

# Every window, for tours, tests and figures alike. As objects: a linker leaves out of a library what only enters itself.
file(GLOB samples CONFIGURE_DEPENDS windows/*samples.cpp)
add_library(samples OBJECT ${samples})
target_link_libraries(samples PUBLIC test_app)
target_precompile_headers(samples REUSE_FROM test_app)

add_executable(tour app/tour_main.cpp)
target_link_libraries(tour PRIVATE samples)
target_precompile_headers(tour REUSE_FROM test_app)
