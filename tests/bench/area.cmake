# Figures of a build with sanitizers say nothing.
if(SANITIZE)
  return()
endif()
find_package(benchmark REQUIRED)

# One program a file: bench/<name>_bench.cpp, with what it measures.
function(bench name)
  add_executable(${name}_bench ${CMAKE_CURRENT_SOURCE_DIR}/bench/${name}_bench.cpp)
  target_link_libraries(${name}_bench PRIVATE house ${ARGN} benchmark::benchmark_main)
  target_compile_definitions(${name}_bench PRIVATE SOURCE_DIR="." ASSETS_DIR="${assets}")
endfunction()

bench(chapters test_app)
bench(city test_app)
bench(draw stage PkgConfig::SDL)
bench(link test_app)
bench(protocol protocol)
bench(server server)
bench(tables tables)
bench(widgets stage)
bench(fight fight)
bench(figures stage)
bench(heroes test_app)
