area_tests(shop test_app)
