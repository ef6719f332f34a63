if(TARGET layouts)
  area_tests(layout layouts)
endif()
