area_tests(leisure test_app)
