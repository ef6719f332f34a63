area_tests(stage stage PkgConfig::SDL)
