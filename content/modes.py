"""The game modes: who plays, for how long, and what is earned. Durations are seconds."""
import files

# After the match, in every mode.
AFTERWARDS = {
    '_rewardDuration': 8, '_rewardMinPlayTime': 120, '_goodGameDropPlaces': 3, '_nextLevelVotingDuration': 12,
    '_waitForNextGameTime': 10, '_maxSessionId': 5
}
SIGNAL = 'event:/Game/Signals/'
KILL = {'_killSound': SIGNAL + 'Kill'}


def players(count, experience):
    """Half of them in each team, and experience for each point of the score."""
    return {
        '_maxPlayers': count, '_ctPoolSize': count // 2, '_trPoolSize': count // 2, '_levelUpXpMultiplier': experience
    }


def fight(seconds, experience=50):
    """Everybody comes back until the time is over."""
    return {
        **players(10, experience), '_warmupDuration': 12, '_startingDuration': 3, '_deathMatchDuration': seconds,
        '_winnersDuration': 5, '_statisticsDuration': 8, '_levelUpDuration': 5, **AFTERWARDS, '_respawnTime': 3,
        '_weaponBuyDuration': 10, '_untouchableDuration': 3, '_deathmatchSoundEvents': KILL
    }


def defuse(rounds):
    """Rounds without coming back. What is earned in one buys the weapons of the next."""
    kills = {'Pistol': 300, 'Smg': 550, 'Rifels': 300, 'Shotgun': 700}
    # The knife's counts for all knives. A sniper rifle pays for itself.
    special = {'Knife': 1200, 'AWM': 100, 'M40': 250, 'M110': 150, 'GrenadeHE': 300, 'GrenadeSmoke': 300,
               'GrenadeFlash': 300}
    return {
        **players(10, 25), '_warmupTime': 15, '_startingTime': 3, '_roundStartingTime': 8, '_roundRunningTime': 115,
        '_roundEndingTime': 6, '_statisticsTime': 8, '_weaponBuyTime': 20, '_whoKillViewTime': 4, '_levelUpTime': 5,
        **AFTERWARDS, '_roundsCount': rounds, '_startMoney': 1000, '_maxMoney': 12000, '_winTeamReward': 3000,
        '_lossReward': 1500, '_consecutiveLossReward': 450, '_maxLossReward': 3000, '_bombPlantReward': 400,
        '_bombDefusedReward': 500, '_killPoints': 2, '_assistancePoints': 1, '_suicidePoints': -1,
        '_bombPlantPoints': 2, '_bombExplodesPoints': 1, '_defusingBombPoints': 3, '_bombSiteASprite': 'UI/Icons/SiteA',
        '_bombSiteBSprite': 'UI/Icons/SiteB', '_bombAlertInteval': 3,
        '_radarBombDrawer': {'_bombSprite': 'UI/Icons/Bomb', '_trColor': '#FFC24A', '_ctColor': '#FF5A4A'},
        '_plantedBombDrawer': {
            '_bombSprite': 'UI/Icons/Bomb', '_color': '#FF5A4A', '_animationDuration': 0.6,
            '_animationCurve': [[0, 1], [0.6, 0.45]]
        },
        '_gunTypeRewards': [{'_gunType': kind, '_rewardMoney': money} for kind, money in kills.items()],
        '_weaponIdRewards': [{'_weaponId': item, '_rewardMoney': money} for item, money in special.items()],
        '_defuseSoundEvents': {
            **KILL, '_ctWin': SIGNAL + 'CtWin', '_trWin': SIGNAL + 'TrWin',
            '_bombHasBeenPlanted': SIGNAL + 'BombHasBeenPlanted', '_bombHasBeenDefused': SIGNAL + 'BombHasBeenDefused',
            '_plantingTheBomb': SIGNAL + 'PlantingTheBomb', '_defusingTheBomb': SIGNAL + 'DefusingTheBomb'
        }
    }


def race():
    """From weapon to weapon, each good for some kills; the last one is the knife. Eight players of middling skill take
    about ten minutes."""
    ladder = [('MP7', 2), ('UMP45', 1), ('P90', 1), ('AKR', 1), ('M4', 1), ('FAMAS', 1), ('AKR12', 1), ('FnFal', 1),
              ('SM1014', 1), ('M40', 1), ('AWM', 1), ('Deagle', 1), ('FiveSeven', 1), ('P350', 1), ('USP', 1), ('Knife', 1)]
    return {
        **players(10, 90), '_warmupDuration': 12, '_startingDuration': 3, '_winnersDuration': 5,
        '_statisticsDuration': 8, '_levelUpTime': 5, **AFTERWARDS, '_respawnTime': 2,
        '_weapons': [{'_score': kills, '_id': item} for item, kills in ladder], '_untouchableTime': 2,
        '_armsRaceSoundEvents': {**KILL, '_levelUpSound': SIGNAL + 'LevelUp'}
    }


def santa():
    """Everybody hunts the one with the hat, who throws snowballs and is hard to kill."""
    return {
        **fight(480, 20), '_friendlyFireOn': True, '_trPoolSize': 2, '_ctPoolSize': 10, '_weaponBuyDuration': 0,
        '_santaHealth': 1200, '_hatDrawer': {'_sprite': 'UI/Pictures/SantaHat'}, '_playerDrawer': {
            '_santaRadarBallon': 'UI/Pictures/SantaBallon', '_enemySantaRadarBallon': 'UI/Pictures/EnemySantaBallon',
            '_ballon': 'UI/Icons/Ballon'
        }, '_arrowSprite': 'UI/Icons/BallonArrow', '_diedSprite': 'UI/Icons/Close',
        '_lastPositionSprite': 'UI/Icons/LastPosition', '_santaScorePerSecond': 1, '_santaScorePerKill': 10,
        '_penaltyForTeammateKill': 15, '_scorePerBuffer': 20, '_santaDamageBuffer': 300, '_alertScore': -10,
        '_kickScore': -60, '_kickWaitTime': 5, '_santaClausSoundEvents': {
            '_onSantaSpawnedEvent': SIGNAL + 'SantaSpawned', '_onSantaKillEvent': SIGNAL + 'SantaKill',
            '_santaKillEventProbability': 0.5
        }
    }


# The class that runs a mode, and its settings.
MODES = {
    'DeathMatch': ('DeathmatchController', fight(600)),
    'Defuse': ('DefuseController', defuse(13)),
    'ArmsRace': ('ArmsRaceController', race()),
    'RankedGame': ('DefuseController', defuse(21)),
    'CaptureTheFlag': ('CaptureTheFlagController', {
        **fight(600), '_baseSprite': 'UI/Icons/Flag', '_ctColor': '#6FB4F2', '_trColor': '#F08A55',
        '_flagSoundEvents': {'_flagScoredEvent': SIGNAL + 'FlagScored', '_crowedEvent': SIGNAL + 'Crowd'}
    }),
    'SniperDuel': ('FlyingSnipersController', {
        **fight(480), '_flyingSnipersSoundEvents': {'_jumpKillSoundEvent': SIGNAL + 'JumpKill'}
    }),
    'Rampage': ('DeathmatchController', {**fight(420, 40), '_respawnTime': 1.5}),
    # No menu offers it.
    'SantaClaus': ('SantaClausController', santa()),
}


def build():
    for mode, (controller, settings) in MODES.items():
        path = 'GameModes/Controllers/' + mode
        files.write(path, {controller: settings})
        files.write('GameModes/' + mode, {
            'GameMode': {
                '_controller': '/' + path, '_soundBanks': ['Game', 'Weapons'], '_soundEvent': 'event:/Music/Mode'
            }
        })


if __name__ == '__main__':
    build()
