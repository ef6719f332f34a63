set(battle_parts 3)
area_tests(battle test_app)
