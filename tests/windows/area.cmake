set(windows_parts 3)
area_tests(windows test_app samples)

# Those that press every button of every window run by themselves, and begin first.
foreach(part RANGE 2)
  set_property(TEST windows-${part} APPEND PROPERTY ENVIRONMENT "GTEST_FILTER=-*Faults*:*Damaged*:*Soaked*")
endforeach()
foreach(part RANGE 7)
  add_test(NAME faults-${part} COMMAND windows_tests --gtest_filter=*Faults*/${part}:*Damaged*/${part} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
  set_tests_properties(faults-${part} PROPERTIES COST 100)
  add_test(NAME damage-${part} COMMAND windows_tests --gtest_filter=*Soaked*/${part} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
endforeach()
