if(TARGET figures)
  area_tests(puppets client plan)
  add_dependencies(puppets_tests figures)
endif()
