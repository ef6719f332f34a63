area_tests(city test_app)
