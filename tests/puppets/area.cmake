if(TARGET figures)
  area_tests(puppets stage plan)
  add_dependencies(puppets_tests figures)
endif()
