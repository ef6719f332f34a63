if(TARGET figures)
  area_tests(puppets client plan players)
  add_dependencies(puppets_tests figures)
endif()
