set(link_parts 2)
area_tests(link test_app)
