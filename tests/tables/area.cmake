add_library(tables_check STATIC tables/check/check.cpp tables/check/chests.cpp tables/check/references.cpp tables/check/rules.cpp
  tables/check/sources.cpp)
target_link_libraries(tables_check PUBLIC tables PRIVATE rules)
add_executable(tablecheck tables/check/tablecheck.cpp)
target_link_libraries(tablecheck PRIVATE tables_check)
target_compile_definitions(tablecheck PRIVATE SOURCE_DIR=".")
area_tests(tables tables_check)
add_test(NAME rules COMMAND python3 -B res/tables/rules/all.py --check WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
