area_tests(draw stage protocol)
