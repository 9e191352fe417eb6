"""All guns, by the names of their items."""
from parts import BLACKENED, BLUED, OLIVE, WALNUT, WOOD
from pistols import g22, usp, p350, deagle, five_seven, tec9
from rifles import m4, m16, akr, akr12, fal, famas, bolt_rifle, marksman
from small_guns import ump, mp5, mp7, p90, pump, automatic

GUNS = {
    'AKR': akr,
    'AKR12': akr12,
    'M4': m4,
    'M16': m16,
    'FAMAS': famas,
    'FnFal': fal,
    'AWM': lambda: bolt_rifle(BLACKENED, OLIVE, 0.32, (0.060, 0.085, 0.0), True),
    'M40': lambda: bolt_rifle(BLUED, WALNUT, 0.30, (0.022, 0.075, 0.0), False),
    'M110': marksman,
    'UMP45': ump,
    'MP7': mp7,
    'P90': p90,
    'MP5': mp5,
    'SM1014': automatic,
    'FabM': lambda: pump(BLUED, WOOD),
    'G22': g22,
    'USP': usp,
    'P350': p350,
    'Deagle': deagle,
    'Tec9': tec9,
    'FiveSeven': five_seven
}
