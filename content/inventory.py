"""The items of the players' inventories: what they are, where they come from, and what they cost."""
import re

import emblems
import event
import files
import skins as looks
from items import ITEMS, NAMES as WEAPON_NAMES

COMMON, UNCOMMON, RARE, EPIC, LEGENDARY, ARCANE = range(1, 7)
COINS, GOLD = 101, 102

# By collection: name, number and rarity. Some have a twin that counts kills, whose name ends as given here.
SKINS = {
    'Origin': {
        'G22PixelCamouflage': (11001, UNCOMMON), 'G22Casual': (11004, RARE), 'USPGenesis': (12001, UNCOMMON),
        'P350ForestSpirit': (13003, EPIC, 'StatTrack'), 'DeagleCaptainMorgan': (15001, EPIC),
        'DeagleRedDragon': (15004, LEGENDARY, 'StatTrack'), 'UMP45Cyberpunk': (32001, RARE, 'StatTrack'),
        'UMP45Winged': (32004, COMMON, 'StatTrack'), 'MP7Offroad': (34001, UNCOMMON, 'StatTrack'),
        'P90Ghoul': (35002, RARE, 'StatTrack'), 'AKRTreasureHunter': (44002, RARE, 'StatTrack'),
        'AKRNecromancer': (44005, ARCANE, 'StatTrack'), 'AKR12PixelCamouflage': (45002, EPIC, 'StatTrack'),
        'M4Predator': (46001, RARE), 'M4Evil': (46004, LEGENDARY), 'M4GrandPrix': (46007, EPIC, 'StatTrack'),
        'M16Facet': (47003, EPIC), 'FamasHull': (48003, UNCOMMON, 'StatTrack'), 'AWMGear': (51003, LEGENDARY, 'StatTrack'),
        'AWMSportV2': (51006, RARE), 'M40Pro': (52002, ARCANE), 'SM1014Pathfinder': (62002, LEGENDARY, 'StatTrack'),
        'SM1014Quake': (62005, RARE), 'M9BayonetBlueBlood': (71001, ARCANE), 'M9BayonetUniverse': (71004, LEGENDARY),
        'KarambitGold': (72003, ARCANE), 'KarambitUniverse': (72007, LEGENDARY), 'jKommandoFloral': (73004, ARCANE),
    },
    'Furious': {
        'G22Nest': (11002, UNCOMMON, 'StatTrack'), 'G22Pattern': (11005, RARE), 'P350Cyber': (13001, UNCOMMON, 'StatTrack'),
        'P350Rally': (13004, EPIC, 'StatTrack'), 'DeagleBlood': (15002, EPIC), 'DeagleWinner': (15005, LEGENDARY),
        'UMP45Pixel': (32002, RARE), 'UMP45Beast': (32005, COMMON, 'StatTrack'), 'MP7Arcade': (34002, UNCOMMON, 'StatTrack'),
        'P90Fury': (35003, RARE), 'AKRTiger': (44003, RARE), 'AKRCarbon': (44006, ARCANE, 'StatTrack'),
        'AKR12Mechanic': (45003, EPIC), 'M4Necromancer': (46002, RARE, 'StatTrack'), 'M4Horseman': (46005, LEGENDARY),
        'M16Camouflage': (47001, EPIC), 'FamasBeagle': (48001, UNCOMMON, 'StatTrack'), 'AWMSport': (51001, EPIC),
        'AWMScratch': (51004, LEGENDARY, 'StatTrack'), 'AWMGenesis': (51007, RARE, 'StatTrack'),
        'M40Beagle': (52003, ARCANE, 'StatTrack'), 'SM1014Necromancer': (62003, LEGENDARY, 'StatTrack'),
        'SM1014Branches': (62006, RARE), 'M9BayonetAncient': (71002, ARCANE), 'KarambitAcid': (72001, LEGENDARY),
        'KarambitAncient': (72005, ARCANE), 'jKommandoAncient': (73002, LEGENDARY), 'jKommandoLuxury': (73006, ARCANE),
    },
    'Rival': {
        'G22Birds': (11003, UNCOMMON), 'G22Inferno': (11006, RARE), 'P350Savannah': (13002, UNCOMMON),
        'P350Skull': (13005, EPIC), 'DeaglePredator': (15003, EPIC, 'StatTrack'), 'DeagleThunder': (15007, LEGENDARY),
        'UMP45Shark': (32003, RARE, 'StatTrack'), 'UMP45Iron': (32006, COMMON), 'P90Radiation': (35001, UNCOMMON),
        'P90Pilot': (35004, RARE), 'AKRSport': (44004, RARE, 'StatTrack'), 'AKR12Railgun': (45001, ARCANE, 'StatTrack'),
        'AKR12Aurora': (45004, EPIC), 'M4Tiger': (46003, RARE), 'M4Pro': (46006, LEGENDARY, 'StatTrack'),
        'M16Winged': (47002, EPIC, 'StatTrack'), 'FamasFury': (48002, UNCOMMON, 'StatTrack'),
        'AWMPhoenix': (51002, EPIC, 'StatTrack'), 'AWMDaemon': (51005, LEGENDARY), 'M40Quake': (52001, RARE, 'StatTrack'),
        'SM1014Facet': (62001, LEGENDARY), 'SM1014NorthernCamouflage': (62004, RARE), 'M9BayonetScratch': (71003, ARCANE),
        'KarambitClaw': (72002, LEGENDARY), 'KarambitScratch': (72006, ARCANE), 'jKommandoReaper': (73003, LEGENDARY),
    },
    'NewYear2020': {
        'G22FrostWyrm': (11008, UNCOMMON, 'StatTrack'), 'DeagleDragonGlass': (15006, EPIC, 'StatTrack'),
        'M9ByonetDragonGlass': (71005, ARCANE), 'KarambitIceDragon': (72004, LEGENDARY),
    },
    'Event2Years': {
        'USP_2Years': (12002, UNCOMMON), 'USP_2YearsRed': (12003, RARE), 'MP7_2Years': (34003, UNCOMMON),
        'MP7_2YearsRed': (34004, EPIC), 'AKR_2Years': (44007, EPIC), 'AWM_2YearsRed': (51008, LEGENDARY),
    },
    'Fable': {
        'G22_Relic': (41101, UNCOMMON), 'G22_Starfall': (41102, RARE, '_StatTrack'), 'USP_Fiend': (41201, UNCOMMON),
        'USP_Pisces': (41212, EPIC, '_StatTrack'), 'Deagle_Ace': (41502, EPIC, '_StatTrack'), 'Tec9_Aurora': (41601, RARE),
        'Tec9_Fable': (41605, COMMON, '_StatTrack'), 'FiveSeven_Venom': (41701, UNCOMMON, '_StatTrack'),
        'FiveSeven_Tactical': (41703, RARE, '_StatTrack'), 'UMP45_PixelV2': (43201, EPIC),
        'UMP45_Cerberus': (43202, UNCOMMON, '_StatTrack'), 'MP7_Thorn': (43401, LEGENDARY),
        'MP7_Lich': (43402, RARE, '_StatTrack'), 'P90_Jungle': (43502, UNCOMMON), 'AKR_Worm': (44401, LEGENDARY),
        'M4_Lizard': (44601, RARE, '_StatTrack'), 'M4_Samurai': (44603, ARCANE, '_StatTrack'), 'FnFAL_Leather': (44901, COMMON),
        'FnFAL_AcidCarbon': (44902, RARE), 'FnFAL_Tactical': (44903, EPIC, '_StatTrack'),
        'M110_Cyber': (45301, UNCOMMON, '_StatTrack'), 'SM1014_Blaster': (45302, RARE), 'Butterfly_Gold': (47502, ARCANE),
        'Butterfly_DragonGlass': (47503, LEGENDARY), 'Butterfly_Red': (47504, ARCANE), 'Butterfly_Starfall': (47505, LEGENDARY),
    },
    'Revival': {
        'Tec9_New3': (51601, UNCOMMON), 'FiveSeven_New2': (51701, RARE), 'AKR_New2': (54401, EPIC),
        'M4_New2': (54601, LEGENDARY), 'Butterfly_New1': (57501, ARCANE), 'G22_New1': (61101, UNCOMMON, '_StatTrack'),
        'USP_New1': (61201, EPIC, '_StatTrack'), 'Tec9_New1': (61601, RARE, '_StatTrack'),
        'MP7_New1': (63401, COMMON, '_StatTrack'), 'AMW_New1': (65101, RARE, '_StatTrack'),
        'M40_New1': (65201, ARCANE, '_StatTrack'), 'M40_New2': (65202, EPIC, '_StatTrack'),
        'SM1014_New1': (66201, UNCOMMON, '_StatTrack'), 'FlipKnife_New1': (67701, LEGENDARY), 'FlipKnife_New2': (67702, ARCANE),
        'FlipKnife_New3': (67703, LEGENDARY), 'FlipKnife_New4': (67704, ARCANE), 'FlipKnife_New5': (67705, LEGENDARY),
    },
    'Project_Z9': {
        'G22_Monster': (71103, UNCOMMON, '_StatTrack'), 'G22_WhiteCarbon': (71104, RARE, '_StatTrack'),
        'P350_Poison': (71306, UNCOMMON, '_StatTrack'), 'Tec9_Reactor': (71607, EPIC, '_StatTrack'),
        'FiveSeven_Poison': (71701, RARE, '_StatTrack'), 'FiveSeven_Zone': (71702, COMMON, '_StatTrack'),
        'UMP45_Gas': (73208, UNCOMMON, '_StatTrack'), 'UMP45_WhiteCarbon': (73209, RARE, '_StatTrack'),
        'MP5_ProjectZ9': (73610, EPIC, '_StatTrack'), 'MP5_Reactor': (73611, UNCOMMON, '_StatTrack'),
        'MP5_Zone': (73612, LEGENDARY, '_StatTrack'), 'FAMAS_Monster': (74800, RARE, '_StatTrack'),
        'M40_Monster': (75205, EPIC, '_StatTrack'), 'FabM_Reactor': (76218, UNCOMMON, '_StatTrack'),
        'Kunai_Bone': (77813, ARCANE), 'Kunai_Luxury': (77814, LEGENDARY), 'Kunai_Poison': (77815, ARCANE),
        'Kunai_Radiation': (77816, LEGENDARY), 'Kunai_Reaper': (77817, ARCANE),
    },
    'Scorpion': {
        'G22_Carbon': (81107, UNCOMMON, '_StatTrack'), 'G22_YellowLine': (81108, RARE), 'USP_Line': (81214, UNCOMMON),
        'USP_Yellow': (81215, EPIC), 'P350_Nano': (81323, RARE), 'Deagle_Pro': (81505, EPIC), 'Tec9_Spot': (81613, COMMON),
        'FiveSeven_SightRed': (81725, UNCOMMON), 'FiveSeven_SightGrey': (81726, RARE, '_StatTrack'), 'MP7_Girl': (83409, EPIC),
        'MP7_Graffity': (83410, UNCOMMON, '_StatTrack'), 'MP7_Monkey': (83411, LEGENDARY, '_StatTrack'),
        'P90_Samurai': (83512, RARE, '_StatTrack'), 'AKR_Dragon': (84402, LEGENDARY, '_StatTrack'),
        'AKR_Nano': (84403, RARE, '_StatTrack'), 'AKR12_Carbon': (84500, ARCANE, '_StatTrack'), 'AKR12_Spring': (84501, EPIC),
        'M4_Wolf': (84624, RARE, '_StatTrack'), 'FnFal_Green': (84906, UNCOMMON), 'AWM_TreasureHunter': (85104, LEGENDARY),
        'AWM_Dragon': (85127, EPIC, '_StatTrack'), 'SM1014_Shark': (86216, COMMON, '_StatTrack'), 'FabM_Green': (86317, RARE),
        'FabM_Parrot': (86318, EPIC, '_StatTrack'), 'Scorpion_Camouflage': (87919, ARCANE),
        'Scorpion_Green': (87920, LEGENDARY), 'Scorpion_Scratch': (87921, ARCANE), 'Scorpion_Sky': (87922, LEGENDARY),
    },
    'MoonLight': {
        'AWMMoonLight': (98233, EPIC), 'M4MoonLight': (98234, LEGENDARY), 'USPMoonLight': (98235, UNCOMMON),
        'M9BayonetMoonLight': (98236, ARCANE), 'GrenadeHeMoonLight': (98237, RARE),
    },
    'Outcast': {
        'KnifeSting_Mimicry': (240064, ARCANE), 'KnifeSting_Meld': (240065, LEGENDARY), 'KnifeSting_Corrode': (240066, ARCANE),
        'KnifeSting_Fleck': (240067, LEGENDARY), 'KnifeSting_Shroud': (240068, ARCANE),
        'KnifeSting_OilSheen': (240069, LEGENDARY), 'KnifeSting_TemperShades': (240070, ARCANE),
    },
}

STICKERS = {
    'Halloween_2019': {
        'GoldSkull': (1101, RARE), 'Punisher': (1102, EPIC), 'MadBat': (1103, RARE), 'InfernalSkull': (1104, LEGENDARY),
        'Ghoul': (1105, RARE), 'Batrider': (1106, EPIC), 'GangstaPumpkin': (1107, ARCANE), 'Snot': (1108, RARE),
        'Devilish': (1109, EPIC), 'HurryGhost': (1110, RARE), 'Feed': (1111, LEGENDARY), 'Anticamper': (1112, RARE),
        'S1001': (1113, EPIC), 'BloodyClown': (1114, ARCANE), 'Ghosty': (1115, RARE), 'Mummy': (1116, EPIC),
        'Rush': (1117, RARE), 'EvilPumpkin': (1118, LEGENDARY), 'Zombie': (1119, RARE), 'Dracula': (1120, EPIC),
    },
    'NewYear2020': {
        'Sticker_New1': (1121, RARE), 'Sticker_New2': (1122, EPIC), 'Sticker_New3': (1123, RARE),
        'Sticker_New4': (1124, LEGENDARY), 'Sticker_New5': (1125, RARE), 'Sticker_New6': (1126, EPIC),
        'Sticker_New7': (1127, ARCANE), 'Sticker_New8': (1128, RARE), 'Sticker_New9': (1129, EPIC),
        'Sticker_New10': (1130, RARE), 'Sticker_New11': (1131, LEGENDARY), 'Sticker_New12': (1132, RARE),
    },
    'Project_Z9': {
        'Sticker_Biohazard': (1133, RARE), 'Sticker_Danger': (1134, EPIC), 'Sticker_DangerZone': (1135, RARE),
        'Sticker_DropTheBomb': (1136, LEGENDARY), 'Sticker_GasMask': (1137, RARE), 'Sticker_Z9Mask': (1138, EPIC),
        'Sticker_Z9MaskColor': (1139, LEGENDARY), 'Sticker_Murder': (1140, RARE), 'Sticker_RadiateHeat': (1141, EPIC),
        'Sticker_Radiation': (1142, RARE), 'Sticker_SmokeGrenade': (1143, LEGENDARY), 'Sticker_Toxic': (1144, RARE),
        'Sticker_ToxicColor': (1145, LEGENDARY), 'Sticker_Z9Project': (1146, ARCANE),
        'Sticker_Z9ProjectGold': (1147, LEGENDARY),
    },
    'Rainbow': {
        'Sticker_Minus28': (1200, RARE), 'Sticker_AWPMaster': (1201, EPIC), 'Sticker_AWPMasterColor': (1202, LEGENDARY),
        'Sticker_Dragon': (1203, LEGENDARY), 'Sticker_EntryKill': (1204, RARE), 'Sticker_GrenadeWithLove': (1205, EPIC),
        'Sticker_HeadshotZone': (1206, ARCANE), 'Sticker_King': (1207, RARE), 'Sticker_NiceSkill': (1208, EPIC),
        'Sticker_NiceSkillColor': (1209, LEGENDARY), 'Sticker_Pro': (1210, LEGENDARY), 'Sticker_Samurai': (1211, RARE),
        'Sticker_SpareGold': (1212, LEGENDARY), 'Sticker_StrikeColor': (1213, LEGENDARY), 'Sticker_V2': (1214, RARE),
        'Sticker_V2Pro': (1215, EPIC), 'Sticker_DeagleMaster': (1216, RARE), 'Sticker_DeagleMasterColor': (1217, LEGENDARY),
        'Sticker_LuckyStar': (1218, RARE),
    },
}

# MedalVeteran2018Platinum is the last of 2019's veteran medals, whatever its name says.
MEDALS = {
    'MedalAssistanceBronze': (100, 'Assistance', UNCOMMON), 'MedalAssistanceSilver': (101, 'Assistance', RARE),
    'MedalAssistanceGold': (102, 'Assistance', EPIC), 'MedalAssistancePlatinum': (103, 'Assistance', LEGENDARY),
    'MedalAssistanceBrilliant': (104, 'Assistance', ARCANE), 'MedalVeteran2018Bronze': (105, 'Veteran2018', UNCOMMON),
    'MedalVeteran2018Silver': (106, 'Veteran2018', RARE), 'MedalVeteran2018Gold': (107, 'Veteran2018', EPIC),
    'MedalVeteran2018Platinum': (108, 'Veteran2019', LEGENDARY), 'MedalVeteran2019Bronze': (109, 'Veteran2019', UNCOMMON),
    'MedalVeteran2019Silver': (110, 'Veteran2019', RARE), 'MedalVeteran2019Gold': (111, 'Veteran2019', EPIC),
    'MedalVeteran2019Platinum': (112, 'Veteran2019', LEGENDARY), 'Medal2YearsSilver': (113, 'Event2Years', RARE),
    'Medal2YearsGold': (114, 'Event2Years', EPIC), 'MedalCompetitiveBronze': (115, 'Competitive', UNCOMMON),
    'MedalCompetitiveSilver': (116, 'Competitive', RARE), 'MedalCompetitiveGold': (117, 'Competitive', EPIC),
    'MedalCompetitivePlatinum': (118, 'Competitive', LEGENDARY), 'MedalCompetitiveBrilliant': (119, 'Competitive', ARCANE),
    'MedalNewYearMadness2020Bronze': (120, 'NewYear2020', UNCOMMON),
    'MedalNewYearMadness2020Silver': (121, 'NewYear2020', RARE), 'MedalNewYearMadness2020Gold': (122, 'NewYear2020', EPIC),
    'MedalNewYearMadness2020Platinum': (123, 'NewYear2020', LEGENDARY),
    'MedalNewYearMadness2020Brilliant': (124, 'NewYear2020', ARCANE), 'MedalVeteran2020Bronze': (125, 'Veteran2020', UNCOMMON),
    'MedalVeteran2020Silver': (126, 'Veteran2020', RARE), 'MedalVeteran2020Gold': (127, 'Veteran2020', EPIC),
    'MedalVeteran2020Platinum': (128, 'Veteran2020', LEGENDARY), 'ProjectZ9Bronze': (129, 'Project_Z9', UNCOMMON),
    'ProjectZ9Silver': (130, 'Project_Z9', RARE), 'ProjectZ9Gold': (131, 'Project_Z9', EPIC),
    'ProjectZ9Platinum': (132, 'Project_Z9', LEGENDARY), 'ProjectZ9Brilliant': (133, 'Project_Z9', ARCANE),
}

# Name, number, collection, price in gold. A box has the collection's weapons, a case its rare ones and knives.
CASES = {
    'OriginCase': (301, 'Origin', 60), 'FuriousCase': (302, 'Furious', 70), 'RivalCase': (303, 'Rival', 80),
    'FableCase': (304, 'Fable', 90), 'ScorpionCase': (305, 'Scorpion', 100),
}
STICKER_PACKS = {'Halloween2019StickersPack': (701, 'Halloween_2019', 40), 'RainbowStickerPack': (702, 'Rainbow', 50)}
# In coins.
BOXES = {
    'OriginBox': (401, 'Origin', 300), 'FuriousBox': (402, 'Furious', 350), 'RivalBox': (403, 'Rival', 400),
    'FableBox': (404, 'Fable', 450), 'ScorpionBox': (405, 'Scorpion', 500),
}
GIFTS = {'GiftNewYear2019': (501, 'NewYear2020')}
# What the event screen alone shows.
PASSES = {'TwoYearsEventGoldPass': (601, 'Event2Years')}
# Numbers that the client has names for. Nothing gives or sells these items, so the back end knows none of them.
NAMED_ONLY = {'ProjectZ9_500Xp': 801, 'ProjectZ9_1000Xp': 802}

TWIN = 1000000
# For all that a collection has, its medals excepted: what the screen lists before the player pays.
PACK_PRICE = 500
NAMES = ['', 'COMMON', 'UNCOMMON', 'RARE', 'EPIC', 'LEGENDARY', 'ARCANE']


# What players read where the name of an item says too little, or is misspelt.
SHOWN = {
    'Tec9_New3': 'Tec9 Mirage',
    'FiveSeven_New2': 'Five-Seven Ember',
    'AKR_New2': 'AKR Comet',
    'M4_New2': 'M4 Eclipse',
    'Butterfly_New1': 'Butterfly Dusk',
    'G22_New1': 'G22 Coral',
    'USP_New1': 'USP Harbour',
    'Tec9_New1': 'Tec9 Saffron',
    'MP7_New1': 'MP7 Tide',
    'AMW_New1': 'AWM Summit',
    'M40_New1': 'M40 Heath',
    'M40_New2': 'M40 Glacier',
    'SM1014_New1': 'SM1014 Quarry',
    'FlipKnife_New1': 'Flip Knife Spark',
    'FlipKnife_New2': 'Flip Knife Orchard',
    'FlipKnife_New3': 'Flip Knife Lagoon',
    'FlipKnife_New4': 'Flip Knife Ash',
    'FlipKnife_New5': 'Flip Knife Dawn',
    'M9ByonetDragonGlass': 'M9 Bayonet Dragon Glass',
    'MP7_Graffity': 'MP7 Graffiti',
    'GrenadeHeMoonLight': 'HE Grenade Moon Light',
    'S1001': 'Night Star',
    'Sticker_V2': 'Claws',
    'Sticker_V2Pro': 'Golden Claws',
    'Sticker_New1': 'Snowflake',
    'Sticker_New2': 'Festive Star',
    'Sticker_New3': 'Firecracker',
    'Sticker_New4': 'Winter King',
    'Sticker_New5': 'Frost',
    'Sticker_New6': 'Cold Ghost',
    'Sticker_New7': 'Wrapped Grenade',
    'Sticker_New8': 'Ice Bolt',
    'Sticker_New9': 'Champion',
    'Sticker_New10': 'Fire Dragon',
    'Sticker_New11': 'Crossed Blades',
    'Sticker_New12': 'Frozen Skull',
    'Sticker_AWPMaster': 'AWP Master',
    'Sticker_AWPMasterColor': 'AWP Master Color',
}


def title(name):
    """'AKR12PixelCamouflage' is 'AKR12 Pixel Camouflage'. The client marks skins that count kills by itself."""
    name = re.sub('_?StatTrack$', '', name)
    if name in SHOWN:
        return SHOWN[name]
    name = name.removeprefix('Sticker_')
    weapon = next((w for w in sorted(ITEMS, key=len, reverse=True) if name.upper().startswith(w.upper())), '')
    rest = re.sub(r'(?<=[a-z0-9])(?=[A-Z])|(?<=[a-z])(?=[0-9])|_', ' ', name[len(weapon):])
    return ' '.join((WEAPON_NAMES.get(weapon, weapon) + ' ' + rest).split())


class Item:
    def __init__(self, name, number, collection, value=None, **more):
        self.name, self.number, self.collection, self.value = name, number, collection, value
        self.twin_of, self.knife, self.trade, self.buy, self.properties = None, False, False, {}, {}
        self.__dict__.update(more)

    def entry(self, crafted):
        properties = {'collection': self.collection, 'value': str(self.value or 0)}
        if self.number in crafted:
            properties['craftable'] = 'True'
        properties.update(self.properties)
        return {'id': self.number, 'name': title(self.name), 'properties': properties, 'trade': self.trade or None,
                'buy': self.buy or None}


def all_items():
    """Everything, the skins' twins included."""
    result = []
    for collection, skins in SKINS.items():
        for name, (number, value, *twin) in skins.items():
            knife = ITEMS[looks.weapon_and_theme(name)[0]][1] == 'Knife'
            result.append(Item(name, number, collection, value, knife=knife, trade=True))
            if twin:
                result.append(Item(name + twin[0], number + TWIN, collection, value, twin_of=number, trade=True))
    for collection, stickers in STICKERS.items():
        result += [Item(name, number, collection, value, trade=True) for name, (number, value) in stickers.items()]
    result += [Item(name, number, collection, value) for name, (number, collection, value) in MEDALS.items()]
    for table, currency in ((CASES, GOLD), (STICKER_PACKS, GOLD), (BOXES, COINS)):
        result += [Item(name, number, collection, trade=True, buy={currency: price})
                   for name, (number, collection, price) in table.items()]
    for name, (number, collection) in GIFTS.items():
        inside = [skin for skin in result if skin.collection == collection and is_skin(skin) and not skin.twin_of]
        result.append(Item(name, number, collection, EPIC, properties={
            'contains': ','.join(str(skin.number) for skin in inside), 'values': ','.join(str(weight(skin)) for skin in inside)}))
    result += [Item(name, number, collection) for name, (number, collection) in PASSES.items()]
    return sorted(result, key=lambda item: item.number)


def is_skin(item):
    return 10000 <= item.number


def is_sticker(item):
    return 1000 <= item.number < 2000


def weight(item):
    """How likely it is among others. The roulette shows them as often."""
    return (7 - item.value) ** 2


def chances(items, twins=()):
    """One of the items. A tenth of those that have a twin are the twin."""
    twins = {twin.twin_of: twin.number for twin in twins}
    result = []
    for item in items:
        whole = 10 * weight(item)
        if item.number in twins:
            result += [[item.number, whole * 9 // 10], [twins[item.number], whole // 10]]
        else:
            result.append([item.number, whole])
    return result


def write_names(items):
    """The client's list of identifiers."""
    numbers = {**{item.name: item.number for item in items}, **NAMED_ONLY}
    lines = ['// Made by content/inventory.py; included by inventory_item_id.h.']
    lines += [f'ITEM({name}, {number})' for name, number in sorted(numbers.items(), key=lambda entry: entry[1])]
    files.save('../src/inventory/inventory_item_ids.inc', ('\n'.join(lines) + '\n').encode())


# --- what the client has of its own for each ---

# Icons lie side by side in one picture.
ICON, ICON_COLUMNS = 64, 11
# Kinds whose definitions refer to an icon.
ICON_FIELDS = {'BadgeDefinition': '_sprite', 'GiftDefinition': '_icon', 'StickerDefinition': '_icon'}


def kind(item):
    """Its class and its folder."""
    for last, found in ((299, ('BadgeDefinition', 'Badges')), (499, ('CaseDefinition', 'Cases')),
                        (599, ('GiftDefinition', 'Gifts')), (699, None), (799, ('StickerPackDefinition', 'StickerPack')),
                        (1999, ('StickerDefinition', 'Stickers')), (TWIN, ('SkinDefinition', 'Skins'))):
        if item.number <= last:
            return found
    return 'StatTrackSkinDefinition', 'Skins'


def shapes(item):
    """The model of what is no weapon."""
    sign, frame, field = emblems.COLLECTIONS[item.collection]
    if item.number < 300:
        tier = next(metal for metal in emblems.METALS if item.name.endswith(metal))
        ribbon, frame = emblems.RIBBONS[item.collection]
        return emblems.medal(sign, frame, ribbon, tier)
    if item.number < 500:
        strong = item.number < 400
        return emblems.container(field if strong else '#B58A5A', '#2B2F35' if strong else field,
                                 emblems.framed(sign, frame, field), strong)
    if item.number < 600:
        return emblems.gift('#B51E26', '#FFD65A')
    if item.number < 800:
        return emblems.pack(field, sign)
    return emblems.sticker(*emblems.STICKERS[item.name])


def model(path, parts):
    # Cases are seen from near, and their metal shines.
    solid = path.startswith(('Cases', 'Gifts'))
    for part in parts if solid else ():
        part['metal'], part['polish'] = (0.9, 0.6) if part['colour'] in ('#9AA1A8', '#B9BFC5', '#5C6268') else (None, 0.3)
    yield path + '_Shape', {'ShapedMesh': {'parts': parts}}
    yield path, {
        'MeshFilter': {
            '_mesh': 'Inventory/' + path + '_Shape'
        },
        'MeshRenderer': {
            '_materials': ['Weapons/Material' if any(part.get('polish') for part in parts) else 'Weapons/PlainMaterial']
        }
    }


def write_assets(items):
    definitions, models, skins, icons = [], [], [], []

    def icon(path):
        """Its place in the picture of all icons."""
        column, row = len(icons) % ICON_COLUMNS, len(icons) // ICON_COLUMNS
        icons.append((path + '_Icon', {
            'Sprite': {
                'texture': 'Inventory/Icons',
                'x': column * ICON,
                'y': row * ICON,
                'width': ICON,
                'height': ICON
            }
        }))
        return 'Inventory/' + path + '_Icon'

    for name, (sign, frame, field) in emblems.COLLECTIONS.items():
        path = f'Emblems/{name}/{name}'
        models.extend(model(path, emblems.sticker(sign, frame, field)))
        dark = [
            '#%02X%02X%02X' % tuple(int(int(field[i:i + 2], 16) * k) for i in (1, 3, 5)) for k in (0.5, 0.6, 0.72, 0.9)
        ]
        definition = {'_collectionId': name, '_displayName': title(name), '_image': icon(path)}
        definitions.append((f'Collections/{name}', {'CollectionDefinition': definition}))
        background = {'_pattern': 'Inventory/Patterns/Facets', '_colours': dark}
        definitions.append((f'Collections/{name}/{name}Background', {'DyedTexture': background}))

    names = {item.number: item.name for item in items}
    cache = []
    for item in items:
        if not kind(item):
            continue
        shown, folder = kind(item)
        path = f'{folder}/{item.name}/{item.name}'
        fields = {'_id': item.name}
        if is_skin(item):
            fields['_weaponId'] = looks.weapon_and_theme(item.name)[0]
            if item.twin_of:
                fields['_skinDefinition'] = 'Inventory/Definitions/' + names[item.twin_of]
            else:
                skins.extend(looks.lines(item.name, item.value))
        else:
            models.extend(model(path, shapes(item)))
        if shown in ICON_FIELDS:
            fields[ICON_FIELDS[shown]] = icon(path)
        if shown == 'CaseDefinition':
            fields['_collectionEmblem'] = f'Inventory/Emblems/{item.collection}/{item.collection}_Icon'
        if shown == 'StickerDefinition':
            skins.append((path + '_PBR', {
                'Material': {
                    'shader': 'Shaders/Standard',
                    'features': ['PAINTED', 'CUT'],
                    'texture': 'Inventory/' + path + '_Preview'
                }
            }))
        definitions.append(('Definitions/' + item.name, {shown: fields}))
        cache.append('Inventory/Definitions/' + item.name)

    looks.write_patterns()
    for name, features in (('ShinySkin', ['PAINTED', 'SKIN', 'SHINY']), ('PlainSkin', ['PAINTED', 'SKIN'])):
        files.write('Inventory/' + name,
                    {'Material': {
                        'shader': 'Shaders/Standard',
                        'repeats': True,
                        'features': features
                    }})
    files.write('Inventory/InventoryCache', {'InventoryCache': {'_definitions': cache}})
    files.write_list('Inventory/Definitions', definitions + icons)
    files.write_list('Inventory/Models', models)
    files.write_list('Inventory/Skins', skins)
    files.write(
        'Settings/InventorySettings', {
            'InventorySettings': {
                '_commonColor': '#9DB2C4',
                '_uncommonColor': '#4FC36B',
                '_rareColor': '#4A8FF0',
                '_epicColor': '#A45BF0',
                '_legendaryColor': '#F04A6B',
                '_arcaneColor': '#FFC531',
                '_caseColor': '#E8EBEF',
                '_boxColor': '#D9A566',
                '_statTrackPrefab': '/Inventory/StatTrackCounter',
                '_statTrackColor': '#FF8A2B'
            }
        })


def openings(items, skins, twins):
    """What cases, boxes, packs and gifts hold."""
    recipes = {}
    for number, collection, _ in CASES.values():
        inside = [skin for skin in skins if skin.collection == collection and skin.value > UNCOMMON]
        recipes[f'RECIPE_V2_{number}'] = {'takes': [number], 'one': chances(inside, twins)}
    for number, collection, _ in BOXES.values():
        inside = [skin for skin in skins if skin.collection == collection and not skin.knife]
        recipes[f'RECIPE_V2_{number}'] = {'takes': [number], 'one': chances(inside)}
    for number, collection, _ in STICKER_PACKS.values():
        inside = [item for item in items if item.collection == collection and is_sticker(item) and item.value > UNCOMMON]
        recipes[f'RECIPE_V2_{number}'] = {'takes': [number], 'one': chances(inside)}
    for number, collection in GIFTS.values():
        inside = [skin for skin in skins if skin.collection == collection]
        recipes[f'RECIPE_OPEN_GIFT_{number}'] = {'takes': [number], 'one': chances(inside)}
    return recipes


def crafting(skins, twins):
    """Ten weapons of one rarity become one of the next; ten that count kills become one that does, if there is any."""
    recipes = {}
    for collection in SKINS:
        for value in range(COMMON, ARCANE):
            for group, ending in ((skins, ''), (twins, '_STATTRACK')):
                own = [skin for skin in group if skin.collection == collection and not skin.knife]
                taken = [skin.number for skin in own if skin.value == value]
                given = [skin for skin in own if skin.value == value + 1]
                if taken and given:
                    recipes[f'CRAFT_{NAMES[value]}_{collection.upper()}{ending}'] = {
                        'takes': taken, 'count': 10, 'one': chances(given)}
    return recipes


def build():
    items = all_items()
    write_names(items)
    write_assets(items)
    skins = [item for item in items if is_skin(item) and not item.twin_of]
    twins = [item for item in items if item.twin_of]
    crafts = crafting(skins, twins)
    crafted = {number for recipe in crafts.values() for number in recipe['takes']}
    recipes = {**openings(items, skins, twins), **crafts}
    for collection in (*SKINS, *STICKERS):
        inside = [item.number for item in items if item.collection == collection and item.number >= 300 and kind(item)]
        recipes[f'RECIPE_PACK_{collection.lower()}'] = {'pays': {GOLD: PACK_PRICE}, 'items': inside}

    boxes = [[number, 700 - price] for number, _, price in BOXES.values()]
    cases = [[number, 130 - price] for number, _, price in CASES.values()]
    recipes.update({
        'FIRST_START_RECIPE': {'items': [401, 301], 'once': True},
        'EXCHANGE_GOLD': {'pays': {GOLD: 10}, 'currencies': {COINS: 500}},
        # There is no store that could take money for it.
        **{f'RECIPE_GOLD_PACK_{gold}': {'currencies': {GOLD: gold}} for gold in (100, 500, 1000, 3000)},
        'DELETE_STICKER': {'takes': [item.number for item in items if is_sticker(item)]},
        # After a match; the shortest one takes some minutes.
        'RECIPE_DROP_ON_LVL': {'one': cases, 'currencies': {COINS: 100}, 'pause': 120},
        'RECIPE_DROP_IN_GAME': {'one': boxes, 'pause': 120},
        'RECIPE_DROP_IN_GAME_PRO': {'one': boxes + cases, 'pause': 120},
        'RECIPE_DROP_ON_BONUS': {'one': boxes, 'pause': 120},
        'PRIZE': {'currencies': {COINS: 50}, 'pause': 30},
        **event.recipes(),
        'RECIPE_GET_GIFT_2018': {'items': [501], 'once': True},
        'PROMOCODE_WELCOME': {'items': [701], 'currencies': {COINS: 500}, 'once': True},
        # Each medal for the one before.
        'RECIPE_MEDAL_VETERAN2019_BRONZE': {'items': [109], 'once': True},
        'RECIPE_MEDAL_VETERAN2019_SILVER': {'takes': [109], 'items': [110]},
        'RECIPE_MEDAL_VETERAN2019_GOLD': {'takes': [110], 'items': [111]},
        'RECIPE_MEDAL_VETERAN2019_PLATINUM': {'takes': [111], 'items': [108]},
    })
    for place, coins in ((1, 100), (2, 60), (3, 40)):
        recipes[f'RECIPE_GOOD_GAME_{place}'] = {'currencies': {COINS: coins}, 'pause': 120}

    files.write('BackEnd/items', {
        'items': [item.entry(crafted) for item in items],
        'start': {'currencies': {COINS: 1000, GOLD: 200},
                  'items': [101, 301, 401, 402, 701, 1101, 11004, 12001, 15002, 44003, 46003, 51001, 71004, 1011002]},
        'recipes': recipes,
    }, '.jsonc')


if __name__ == '__main__':
    build()
