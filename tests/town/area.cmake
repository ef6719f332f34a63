area_tests(town test_app)
