#!/usr/bin/env python3
"""Writes ExpeditionStageData: the goods of the expedition's posthouse. Two places at a time draw from the same nine goods."""
from facts import block, write

# price in expedition cards, then "item id;amount"
SHELVES = [
    (300, "5501;1 5502;1 5508;1 5517;1 5520;1 5530;1 5533;1 5535;1 5536;1"),
    (200, "4101;1 4102;1 4112;1 4202;1 4203;1 4302;1 4303;1 4402;1 4403;1"),
    (100, "5401;2 5402;2 5403;2 5404;2 5405;2 5406;2 5407;2 5408;2 5411;2"),
    (100, "1003;50 1003;80 1015;5 1015;8 1005;1 1018;1 1009;1 1011;2 1013;4"),
    (60, "1636;2 1637;2 1638;2 1639;2 1640;2 1641;2 1642;1 1643;1 1645;1"),
    (40, "1001;1 1002;1 1099;10 1099;15 1014;1 1097;1 1215;1 1;50000 3;10000"),
]

rows = []
for shelf, (price, goods) in enumerate(SHELVES):
    for place in (2 * shelf + 1, 2 * shelf + 2):
        for item, amount in (offer.split(";") for offer in goods.split()):
            rows.append({"id": len(rows) + 1, "gridId": place, "itemId": int(item), "amount": int(amount), "needCard": price, "weight": 100,
                         "beginLevel": 1, "endLevel": 100})
write("ExpeditionStageData", block("id gridId itemId amount needCard weight beginLevel endLevel", rows))
