area_tests(guide test_app)
