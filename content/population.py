"""Who is there already when somebody plays for the first time on a back end of their own: players with pictures and
statistics, what they offer and ask for on the marketplace, and what a newcomer gets."""
import json
import re

from files import read, save

# Name, badge that is their picture, hours played, minutes since they were last seen, level, and how good they are:
# kills for each death.
PEOPLE = (
    ('Mira', 'MedalVeteran2019Gold', 412, 3, 34, 1.6),
    ('Tomasz', 'MedalAssistanceGold', 230, 12, 22, 1.1),
    ('Okapi', 'Medal2YearsSilver', 96, 45, 12, 0.8),
    ('Lena_K', 'MedalAssistanceSilver', 318, 70, 28, 1.3),
    ('Doppel', 'MedalVeteran2019Silver', 57, 200, 8, 0.7),
    ('Rustam', 'Medal2YearsGold', 640, 8, 47, 1.9),
    ('Юля', 'MedalAssistanceBronze', 144, 500, 16, 1.0),
    ('sandfox', 'MedalVeteran2019Bronze', 21, 1400, 4, 0.5),
    ('Nikolai', 'MedalAssistanceBrilliant', 505, 90, 39, 1.5),
    ('Captain Pigeon', 'MedalVeteran2019Platinum', 282, 2900, 25, 1.2),
)

# Gold for an item, by how rare it is.
PRICES = {'1': 8, '2': 15, '3': 40, '4': 90, '5': 220, '6': 480, '7': 900}

# What a newcomer finds: uncommon skins of four weapons, enough to craft with, and gold for a collection pack.
NEWCOMER = {
    'friend': 'Mira',
    'asks': 'Okapi',
    'messages': ['Hey, you made it!', 'Party tonight? Sandstone, as always.', "I'll keep you a place."],
    'items': [11001, 12001, 34001, 48003] * 2 + [11001, 48003],
    'purse': {'101': 10000, '102': 2000},
}


def statistics(hours, level, skill):
    games = hours * 5
    values = {'level_id': level, 'level_xp': 120 + level * 7}
    for mode, share in (('deathmatch', 0.5), ('defuse', 0.4), ('armsrace', 0.1)):
        played = int(games * share)
        deaths = played * 9
        kills = int(deaths * skill)
        values.update({
            f'{mode}_games_played': played, f'{mode}_deaths': deaths, f'{mode}_kills': kills,
            f'{mode}_assists': kills // 4, f'{mode}_shots': kills * 14, f'{mode}_hits': kills * 4,
            f'{mode}_headshots': kills // 3, f'{mode}_damage': kills * 104
        })
    return values


def tradeable():
    items = json.loads(re.sub(r'(?m)^\s*//.*$', '', read('BackEnd/items.jsonc')))['items']
    return [item for item in items if item.get('trade') and item['properties'].get('value') in PRICES]


def build():
    items = tradeable()
    # Fifty of all kinds, and some of them with a history.
    listed = items[::max(1, len(items) // 50)][:50]
    offers, orders, deals = [], [], []
    for number, item in enumerate(listed):
        price = PRICES[item['properties']['value']] + number % 7 * 0.25
        for further in range(1 + number % 3):
            offers.append({'item': item['id'], 'seller': (number + further) % 10, 'price': price * (1 + further * 0.08)})
        if number % 2:
            orders.append({'item': item['id'], 'buyer': (number + 5) % 10, 'price': price * 0.85, 'quantity': 1 + number % 4})
        if number % 4 == 0:
            deals.append({'item': item['id'], 'seller': (number + 1) % 10, 'buyer': (number + 3) % 10, 'price': price * 0.97})
    for row in offers + orders + deals:
        row['price'] = round(row['price'], 2)
    people = [{
        'name': name, 'picture': f'../Inventory/Badges/{badge}/{badge}_Preview.png', 'hours': hours, 'away': away,
        'statistics': statistics(hours, level, skill)
    } for name, badge, hours, away, level, skill in PEOPLE]
    lines = ['{']
    for key, rows in (('people', people), ('deals', deals), ('offers', offers), ('orders', orders)):
        lines.append(f'  "{key}": [')
        lines.append(',\n'.join('    ' + json.dumps(row, ensure_ascii=False) for row in rows))
        lines.append('  ],')
    lines.append('  "newcomer": ' + json.dumps(NEWCOMER, ensure_ascii=False))
    lines.append('}')
    save('BackEnd/people.jsonc', ('\n'.join(lines) + '\n').encode())
