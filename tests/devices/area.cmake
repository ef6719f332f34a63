area_tests(devices stage cpp-httplib)
