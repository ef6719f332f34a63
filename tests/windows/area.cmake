area_tests(windows test_app)

# Those that press every button of every window run in parts beside each other.
set_tests_properties(windows PROPERTIES ENVIRONMENT "GTEST_FILTER=-*Faults*:*Damaged*")
foreach(part RANGE 7)
  add_test(NAME faults-${part} COMMAND windows_tests --gtest_filter=*Faults*/${part}:*Damaged*/${part} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  set_tests_properties(faults-${part} PROPERTIES COST 100)  # the longest begin first
endforeach()
