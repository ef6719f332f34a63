area_tests(battle test_app)
