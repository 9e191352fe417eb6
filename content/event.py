"""The two-years event: its steps, with a reward of each of two passes, and the recipes by which they are given."""
import files

# What each step gives in the free pass and in the gold pass; the first one is open to all.
REWARDS = [
    (401, 301), (401, 402), (402, 302), (402, 403), (403, 303), (404, 404), (404, 304), (405, 405), (405, 305), (302, 303)
]
NAMES = {
    301: 'OriginCase', 302: 'FuriousCase', 303: 'RivalCase', 304: 'FableCase', 305: 'ScorpionCase', 401: 'OriginBox', 402: 'FuriousBox',
    403: 'RivalBox', 404: 'FableBox', 405: 'ScorpionBox'
}
PASSES = ('FREE', 'GOLD')
# The gold pass itself, and with which free reward it comes: the texts tell.
GOLD_PASS, GOLD_STEP = 601, 4


def recipe(kind, step):
    return 'EVENT_2YEARS_%s_%d' % (PASSES[kind], step)


def recipes():
    """For the back end: each once for a player."""
    found = {recipe(kind, step): {'items': [reward[kind]], 'once': True}
             for step, reward in enumerate(REWARDS) for kind in (0, 1) if reward[kind]}
    found[recipe(0, GOLD_STEP)]['items'].append(GOLD_PASS)
    return found


def item(kind, step, number):
    if not number:
        return {}
    name = NAMES[number]
    return {'_giveItem': name, '_receipt': recipe(kind, step), '_previewImage': 'Inventory/Cases/%s/%s_Preview' % (name, name)}


def build():
    files.write('Parameters/Event2YearsParameters', {'Event2YearsParameters': {
        '_avgScorePerMatch': 100, '_matchCount': 3,
        '_freePass': [item(0, step, reward[0]) for step, reward in enumerate(REWARDS)],
        '_goldPass': [item(1, step, reward[1]) for step, reward in enumerate(REWARDS)]
    }})


if __name__ == '__main__':
    build()
