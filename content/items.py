"""Everything that a player can carry: its number and how it is held. Names are also those of folders and files."""
import re

import files

HELD = {
    'Pistol': 'G22 USP P350 Deagle Tec9 FiveSeven',
    'Smg': 'UMP45 MP7 P90 MP5',
    'Rifle': 'AKR AKR12 M4 M16 FAMAS FnFal M110',
    'Sniper': 'AWM M40',
    'Shotgun': 'SM1014 FabM',
    'Knife': 'Knife KnifeBayonet KnifeKarambit jKommando KnifeButterfly FlipKnife KunaiKnife ScorpionKnife CandyCane KnifeSting',
    'Grenade': 'GrenadeHE GrenadeSmoke GrenadeFlash GrenadeSnowball',
    'Bomb': 'Bomb',
    'Kit': 'DefuseKit',
}
KINDS = {name: kind for kind, names in HELD.items() for name in names.split()}

# In the order of their numbers, which the client has.
ITEMS = {
    name: (int(number), KINDS[name])
    for name, number in re.findall(r'EACH\((\w+), (\d+)\)', files.read('../src/weapons/weapon_id.h')) if name in KINDS
}

# What players call those whose identifier isn't a name.
NAMES = {
    'FiveSeven': 'Five-Seven',
    'FnFal': 'FN FAL',
    'KnifeBayonet': 'Bayonet',
    'KnifeKarambit': 'Karambit',
    'jKommando': 'Kommando',
    'KnifeButterfly': 'Butterfly',
    'KunaiKnife': 'Kunai',
    'ScorpionKnife': 'Scorpion',
    'KnifeSting': 'Sting'
}
# Those that are called by a word: the category "Weapons" in assets/Texts has it in each language.
WORDS = ('Knife', 'FlipKnife', 'CandyCane', 'GrenadeHE', 'GrenadeSmoke', 'GrenadeFlash', 'GrenadeSnowball', 'Bomb', 'DefuseKit')

# The ways to hold what shoots.
GUN_KINDS = ('Rifle', 'Smg', 'Sniper', 'Shotgun', 'Pistol')

# What only one of the teams may have.
SIDES = {
    'G22': 'Tr', 'Tec9': 'Tr', 'AKR': 'Tr', 'AKR12': 'Tr', 'FnFal': 'Tr', 'Bomb': 'Tr', 'DefuseKit': 'Ct',
    'USP': 'Ct', 'FiveSeven': 'Ct', 'M4': 'Ct', 'M16': 'Ct', 'FAMAS': 'Ct', 'MP7': 'Ct'
}
