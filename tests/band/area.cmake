if(TARGET players)
  area_tests(band players stage)
  add_dependencies(band_tests sounds)
endif()
