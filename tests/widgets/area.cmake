area_tests(widgets stage)
