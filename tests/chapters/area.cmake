area_tests(chapters test_app)
