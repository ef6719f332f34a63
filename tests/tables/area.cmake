area_tests(tables tables_check)
add_test(NAME rules COMMAND python3 -B res/tables/rules/all.py --check WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
