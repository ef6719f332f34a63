area_tests(core test_app)
