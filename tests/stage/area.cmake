area_tests(stage stage)
