if(TARGET plan)
  area_tests(art plan)
endif()
