area_tests(challenges test_app)
