"""Makes what the small server sells and gives away. What it knows of heroes and skins is in actors.py."""
from fields import enumeration, read
from tables import record

STORES = enumeration("protocol/messages/goods.ids", "GoodsType")
GOODS = enumeration("protocol/messages/goods.ids", "ShopItemType")
LIMITS = enumeration("protocol/messages/goods.ids", "ShopBuyLimitType")
# The fields of content/prizes.json that have goods.
AMOUNTS = {"gold": "Gold", "diamonds": "Diamonds", "pebbles": "Pebbles", "experience": "Exp"}
THINGS = {"item": "Item", "rune": "Rune", "hero": "Hero", "skin": "Skin", "jackpot": "Item"}
CHANGING = {"seasonSkin": "Skin", "ladderHero": "Hero"}   # the server knows which one it is
KINDS = AMOUNTS | THINGS | CHANGING
# The fields of content/shop.json that say how many players can buy.
PERIODS = {"perPlayer": "Perpetual", "perDay": "EveryDay", "perWeek": "Weekly"}


def runes():
    """All runes by their ids, each with its kind and level."""
    return {600000 + kind * 1000 + chain * 100 + level * 10: (kind, level)
            for kind, group in enumerate(read("runes.json")["kinds"])
            for chain in range(1, len(group["runes"]) + 1) for level in range(1, 6)}


def runes_for_sale(prices):
    amber = 3
    for id_, (kind, level) in runes().items():
        sold = {"rune": id_, **{money: numbers[level - 1] for money, numbers in prices.items()}}
        yield sold | {"pebbles": 0} if kind == amber else sold


def for_vip_levels(goods):
    for level, sold in enumerate(goods, 1):
        yield {**sold, "discount": 5, "perPlayer": 1, "vipLevel": level}


def row(store, sold):
    made = {"store": STORES[store]}
    for field, value in sold.items():
        if field in ("item", "pet", "announcer", "rune"):
            made["id"] = value
        elif field in PERIODS:
            made |= {"limit": LIMITS[PERIODS[field]], "count": value}
        elif value:
            made[field] = value
    return made


def make_shop():
    shop = read("shop.json")
    stores = shop | {"VIP": for_vip_levels(shop["VIP"]), "Rune": runes_for_sale(shop["runePrices"])}
    record("Shop/goods", {
        "goods": [row(store, sold) for store, goods in stores.items() if store in STORES for sold in goods],
        "fragments": shop["fragments"]})


def with_goods(value):
    """The same with a type, an id and a count in place of fields such as `gold`."""
    if isinstance(value, list):
        return [with_goods(part) for part in value]
    if not isinstance(value, dict):
        return value
    made = {}
    for field, part in value.items():
        if field in KINDS and part:
            made |= {"type": GOODS[KINDS[field]], "id": part if field in THINGS else 0,
                     "count": part if field in AMOUNTS else value.get("count", 1)}
        elif field not in ("count", *KINDS):
            made[field] = with_goods(part)
    return made


def make_prizes():
    record("Shop/prizes", with_goods(read("prizes.json")))
