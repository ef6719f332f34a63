if(TARGET figures)
  area_tests(puppets stage)
  add_dependencies(puppets_tests figures)
endif()
