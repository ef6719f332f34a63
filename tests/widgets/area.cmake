area_tests(widgets stage PkgConfig::SDL)
