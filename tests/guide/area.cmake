set(guide_parts 6)
area_tests(guide test_app)
