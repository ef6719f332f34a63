area_tests(draw stage)
