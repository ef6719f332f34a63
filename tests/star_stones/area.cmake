area_tests(star_stones test_app)
