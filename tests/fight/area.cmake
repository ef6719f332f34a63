if(TARGET fight)
  area_tests(fight server)
endif()
