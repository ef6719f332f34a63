area_tests(link test_app)
