set(server_parts 3)
if(TARGET server)
  area_tests(server server PkgConfig::HTTPLIB)
endif()
