if(TARGET server)
  area_tests(server server PkgConfig::HTTPLIB)
endif()
