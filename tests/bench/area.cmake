# As objects, like the samples: what it stands for would come from other libraries.
add_library(gauge OBJECT app/gauge.cpp)
target_link_libraries(gauge PUBLIC test_app PkgConfig::SDL)
target_link_options(gauge INTERFACE -Wl,--wrap=SDL_CreateTexture,--wrap=SDL_DestroyTexture,--wrap=SDL_RenderGeometry,--wrap=SDL_RenderPresent)

# A test, too: it fails when something grows, or ends, that has to last all day; with the sanitizers, when something was used after its end.
add_executable(day bench/day.cpp)
target_link_libraries(day PRIVATE samples gauge)
add_test(NAME day COMMAND day WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
set_tests_properties(day PROPERTIES COST 200)

# Figures of a build with sanitizers say nothing, and they have an allocator of their own.
if(SANITIZE)
  return()
endif()
target_sources(gauge PRIVATE app/allocator.cpp)
find_package(benchmark REQUIRED)

# One program a file: bench/<name>_bench.cpp, with what it measures.
function(bench name)
  add_executable(${name}_bench ${CMAKE_CURRENT_SOURCE_DIR}/bench/${name}_bench.cpp)
  target_link_libraries(${name}_bench PRIVATE house ${ARGN} benchmark::benchmark_main)
  target_compile_definitions(${name}_bench PRIVATE SOURCE_DIR="." ASSETS_DIR="${assets}")
endfunction()

bench(chapters test_app)
bench(chat test_app)
bench(battle test_app)
bench(city test_app)
bench(draw stage PkgConfig::SDL)
bench(duels server)
bench(guild test_app)
bench(link test_app)
bench(protocol protocol)
bench(results test_app)
bench(server server)
bench(shop test_app)
bench(activities test_app)
bench(site test_app)
bench(tables tables)
bench(widgets stage)
bench(fight fight)
bench(figures stage)
bench(guide test_app)
bench(heroes test_app)
bench(star_stones test_app)
bench(equipment test_app)
bench(treasures test_app)
bench(leisure test_app)
bench(settings test_app)
bench(places samples)

# What a player hears in ten minutes of city and fights, and its figures.
if(TARGET band)
  set(heard ${CMAKE_BINARY_DIR}/listen)
  add_custom_target(recording
    COMMAND ${CMAKE_COMMAND} -E make_directory ${heard}
    COMMAND tour ${CMAKE_CURRENT_SOURCE_DIR}/bench/listen.tour --sound ${heard}/play.raw
    COMMAND band --heard ${heard}/play.raw ${heard}/play.ogg
    COMMAND ${CMAKE_COMMAND} -E rm ${heard}/play.raw
    WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} VERBATIM)
  add_dependencies(recording sounds)
endif()

# What the client takes of a phone: see bench/memory.sh. Not called "memory": that is a header of the standard library.
add_executable(phone ${CMAKE_CURRENT_SOURCE_DIR}/bench/memory.cpp)
target_link_libraries(phone PRIVATE samples gauge)
