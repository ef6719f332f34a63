area_tests(devices stage)
