area_tests(windows test_app)
