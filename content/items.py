"""Everything that a player can carry: its number and how it is held. Names are also those of folders and files."""

ITEMS = {
    'G22': (11, 'Pistol'),
    'USP': (12, 'Pistol'),
    'P350': (13, 'Pistol'),
    'Deagle': (15, 'Pistol'),
    'Tec9': (16, 'Pistol'),
    'FiveSeven': (17, 'Pistol'),
    'UMP45': (32, 'Smg'),
    'MP7': (34, 'Smg'),
    'P90': (35, 'Smg'),
    'MP5': (36, 'Smg'),
    'AKR': (44, 'Rifle'),
    'AKR12': (45, 'Rifle'),
    'M4': (46, 'Rifle'),
    'M16': (47, 'Rifle'),
    'FAMAS': (48, 'Rifle'),
    'FnFal': (49, 'Rifle'),
    'AWM': (51, 'Sniper'),
    'M40': (52, 'Sniper'),
    'M110': (53, 'Rifle'),
    'SM1014': (62, 'Shotgun'),
    'FabM': (63, 'Shotgun'),
    'Knife': (70, 'Knife'),
    'KnifeBayonet': (71, 'Knife'),
    'KnifeKarambit': (72, 'Knife'),
    'jKommando': (73, 'Knife'),
    'KnifeButterfly': (75, 'Knife'),
    'FlipKnife': (77, 'Knife'),
    'KunaiKnife': (78, 'Knife'),
    'ScorpionKnife': (79, 'Knife'),
    'CandyCane': (82, 'Knife'),
    'KnifeSting': (88, 'Knife'),
    'GrenadeHE': (91, 'Grenade'),
    'GrenadeSmoke': (92, 'Grenade'),
    'GrenadeFlash': (93, 'Grenade'),
    'GrenadeSnowball': (99, 'Grenade'),
    'Bomb': (100, 'Bomb'),
    'DefuseKit': (102, 'Kit'),
}

# The ways to hold what shoots.
GUNS = ('Rifle', 'Smg', 'Sniper', 'Shotgun', 'Pistol')

# What only one of the teams may have.
SIDES = {
    'G22': 'Tr', 'Tec9': 'Tr', 'AKR': 'Tr', 'AKR12': 'Tr', 'FnFal': 'Tr', 'Bomb': 'Tr', 'DefuseKit': 'Ct',
    'USP': 'Ct', 'FiveSeven': 'Ct', 'M4': 'Ct', 'M16': 'Ct', 'FAMAS': 'Ct', 'MP7': 'Ct'
}
