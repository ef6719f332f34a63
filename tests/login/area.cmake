area_tests(login test_app cpp-httplib)
