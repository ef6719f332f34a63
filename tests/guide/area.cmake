set(guide_parts 4)
area_tests(guide test_app)
