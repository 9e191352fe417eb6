"""The people of the two teams."""
import files
import rig
from maths import Turn, add, lerp, scale, sub
from rig import SIDES, name, places
from shapes import block, limb, tube


def at(bone):
    return places[bone][1]


def body(look):
    parts = []
    pelvis, spine1, spine2, neck, head = (name(b) for b in ('Pelvis', 'Spine1', 'Spine2', 'Neck1', 'Head'))
    shirt, trousers = look['shirt'], look['trousers']

    # Trunk: hips, waist, chest and shoulders in one piece that bends with the spine.
    parts.append(
        limb([((0, 0.86, 0.0), 0.085, 0.085, pelvis), ((0, 0.92, -0.004), 0.155, 0.115, pelvis),
              ((0, 1.0, 0.0), 0.158, 0.112, pelvis), ((0, 1.06, 0.0), 0.145, 0.102, pelvis, spine1, 0.5)],
             trousers,
             up=(0, 0, -1),
             sides=10,
             square=0.25))
    parts.append(
        limb([((0, 1.03, 0.0), 0.150, 0.107, pelvis, spine1, 0.5), ((0, 1.12, 0.003), 0.145, 0.105, spine1),
              ((0, 1.22, 0.005), 0.160, 0.115, spine1, spine2, 0.5), ((0, 1.33, 0.006), 0.185, 0.125, spine2),
              ((0, 1.42, 0.0), 0.180, 0.112, spine2), ((0, 1.475, -0.004), 0.115, 0.085, spine2),
              ((0, 1.505, 0.0), 0.062, 0.062, spine2)],
             shirt,
             up=(0, 0, -1),
             sides=10,
             square=0.3))
    parts.append(
        limb([((0, 1.47, 0), 0.058, 0.058, spine2), ((0, 1.56, 0.01), 0.054, 0.056, neck)],
             look['neck'],
             up=(0, 0, -1),
             sides=8))

    for side, s in SIDES:
        clavicle, upper, fore, hand = (name(b, side) for b in ('Clavicle', 'UpperArm', 'Forearm', 'Hand'))
        shoulder, elbow, wrist = at(upper), at(fore), at(hand)
        along = scale(sub(wrist, shoulder), 1 / (rig.UPPER + rig.FORE))
        inner = add(shoulder, scale(along, -0.05))
        parts.append(
            limb([(add(inner, (-0.035 * s, 0.0, 0)), 0.060, 0.070, clavicle),
                  (inner, 0.072, 0.076, clavicle, upper, 0.5), (add(shoulder, scale(along, 0.03)), 0.066, 0.070, upper),
                  (lerp(shoulder, elbow, 0.55), 0.054, 0.058, upper),
                  (lerp(shoulder, elbow, 0.9), 0.049, 0.050, upper, fore, 0.3),
                  (lerp(elbow, wrist, 0.1), 0.049, 0.050, fore, upper, 0.3),
                  (lerp(elbow, wrist, 0.35), 0.050, 0.051, fore), (lerp(elbow, wrist, 0.92), 0.037, 0.040, fore)],
                 shirt,
                 sides=8,
                 square=0.15))
        parts += glove(side, look)

        thigh, calf, foot = (name(b, side) for b in ('Thigh', 'Calf', 'Foot'))
        hip, knee, ankle = at(thigh), at(calf), at(foot)
        parts.append(
            limb([(add(hip, (-0.008 * s, 0.03, 0)), 0.082, 0.098, pelvis, thigh, 0.5),
                  (add(hip, (0, -0.06, 0)), 0.086, 0.097, thigh), (lerp(hip, knee, 0.6), 0.070, 0.080, thigh),
                  (lerp(hip, knee, 0.93), 0.058, 0.066, thigh, calf, 0.4),
                  (lerp(knee, ankle, 0.08), 0.057, 0.062, calf, thigh, 0.3),
                  (lerp(knee, ankle, 0.35), 0.061, 0.067, calf), (lerp(knee, ankle, 0.78), 0.050, 0.054, calf)],
                 trousers,
                 up=(0, 0, 1),
                 sides=8,
                 square=0.2))
        # Boots: a shaft and a foot.
        boots = look['boots']
        parts.append(
            limb([(add(ankle, (0, 0.10, 0)), 0.057, 0.062, calf), (add(ankle, (0, 0.0, 0.004)), 0.052, 0.066, foot),
                  (add(ankle, (0, -0.045, 0.01)), 0.054, 0.072, foot)],
                 boots,
                 up=(0, 0, 1),
                 sides=8,
                 square=0.3))
        parts.append(
            limb([(add(ankle, (0, -0.048, -0.068)), 0.042, 0.036, foot),
                  (add(ankle, (0, -0.045, -0.02)), 0.052, 0.042, foot),
                  (add(ankle, (0.002 * s, -0.052, 0.10)), 0.056, 0.034, foot),
                  (add(ankle, (0.0, -0.06, 0.165)), 0.040, 0.022, foot)],
                 boots,
                 up=(0, 1, 0),
                 sides=8,
                 square=0.45))
        parts.append(
            block((0.112, 0.022, 0.255),
                  add(ankle, (0.001 * s, -0.082, 0.048)),
                  look['soles'],
                  0.006,
                  bone=foot,
                  last=1))
        # A pad on the knee.
        parts.append(
            tube([(0, 0.030, 0.036), (0.018, 0.052, 0.062), (0.030, 0.040, 0.050)],
                 add(knee, (0, 0.0, 0.038)),
                 look['pads'],
                 sides=6,
                 square=0.5,
                 last=1,
                 bone=calf))

    # Head: a skull that narrows to the chin.
    parts.append(
        limb([((0, 1.565, 0.030), 0.050, 0.055, head), ((0, 1.60, 0.032), 0.070, 0.082, head),
              ((0, 1.66, 0.024), 0.083, 0.100, head), ((0, 1.73, 0.014), 0.086, 0.104, head),
              ((0, 1.79, 0.008), 0.070, 0.084, head), ((0, 1.815, 0.006), 0.035, 0.042, head)],
             look['mask'],
             up=(0, 0, -1),
             sides=10,
             square=0.2))
    return parts


def glove(side, look):
    """A hand that holds: palm, closed fingers and a thumb."""
    s = 1 if side == 'R' else -1
    hand = name('Hand', side)
    _, wrist, turn = places[hand]

    def put(local):
        return add(wrist, turn * local)

    def piece(size, local, angles=(0, 0, 0), bevel=0.008, bone=hand):
        return block(size, put(local), look['gloves'], bevel, (turn * Turn.euler(*angles)).angles(), bone)

    # The palm looks inward: to the left on the right hand.
    parts = [
        limb([(put((0, 0, -0.045)), 0.041, 0.044, name('Forearm', side)), (put((0, 0, -0.01)), 0.040, 0.043, hand)],
             look['cuffs'],
             up=turn * (0, 1, 0),
             sides=8),
        piece((0.034, 0.086, 0.092), (0.004 * s, 0.0, 0.04), bevel=0.012)
    ]
    for i in range(4):
        y = 0.031 - 0.021 * i
        parts.append(piece((0.022, 0.0195, 0.048), (-0.002 * s, y, 0.103), (0, -38 * s, 0), 0.006))
        parts.append(piece((0.021, 0.019, 0.042), (-0.033 * s, y, 0.108), (0, -118 * s, 0), 0.006))
    thumb = name('Thumb0', side)
    parts.append(piece((0.024, 0.024, 0.055), (-0.022 * s, 0.046, 0.045), (-10, -35 * s, 0), 0.007, thumb))
    parts.append(piece((0.022, 0.022, 0.04), (-0.046 * s, 0.052, 0.075), (0, -50 * s, 0), 0.006, thumb))
    return parts


def vest(look):
    spine1, spine2 = name('Spine1'), name('Spine2')
    main, dark = look['vest'], look['pouches']
    parts = [
        limb([((0, 1.09, 0.004), 0.166, 0.126, spine1), ((0, 1.20, 0.006), 0.176, 0.134, spine1, spine2, 0.5),
              ((0, 1.33, 0.006), 0.182, 0.142, spine2), ((0, 1.405, 0.002), 0.140, 0.134, spine2)],
             main,
             up=(0, 0, -1),
             sides=10,
             square=0.55),
        block((0.20, 0.15, 0.03), (0, 1.345, 0.152), dark, 0.012, (4, 0, 0), spine2, last=2),
        block((0.19, 0.20, 0.05), (0, 1.32, -0.155), dark, 0.016, (-3, 0, 0), spine2, last=2),
    ]
    for x in (-0.105, -0.035, 0.035, 0.105):
        parts.append(
            block((0.058, 0.11, 0.04), (x, 1.175, 0.146 - abs(x) * 0.16), dark, 0.009, (0, x * 190, 0), spine1, last=1))
    for s in (-1, 1):
        parts.append(block((0.05, 0.05, 0.20), (0.085 * s, 1.462, 0.0), main, 0.014, (0, 0, -14 * s), spine2, last=2))
    return parts


def belt(look):
    pelvis = name('Pelvis')
    return [
        limb([((0, 1.015, 0.0), 0.160, 0.117, pelvis), ((0, 1.058, 0.0), 0.157, 0.114, pelvis)],
             look['pouches'],
             up=(0, 0, -1),
             sides=10,
             square=0.3),
        block((0.045, 0.14, 0.08), (0.182, 0.93, 0.0), look['pouches'], 0.012, (0, 0, 3), name('Thigh', 'R'), last=1),
        block((0.07, 0.09, 0.045), (-0.14, 1.0, -0.07), look['pouches'], 0.012, (0, 40, 0), pelvis, last=1)
    ]


def helmet(look):
    head = name('Head')
    shell, dark, glass = look['helmet'], look['pouches'], look['glass']
    return [
        limb([((0, 1.695, -0.004), 0.108, 0.128, head), ((0, 1.73, -0.004), 0.110, 0.130, head),
              ((0, 1.785, -0.004), 0.098, 0.116, head), ((0, 1.825, -0.004), 0.066, 0.078, head),
              ((0, 1.84, -0.004), 0.028, 0.034, head)],
             shell,
             up=(0, 0, -1),
             sides=10,
             square=0.15),
        # Goggles over the eyes, ear pads and a rail on top.
        block((0.150, 0.052, 0.05), (0, 1.672, 0.112), dark, 0.016, bone=head),
        block((0.126, 0.036, 0.02), (0, 1.673, 0.134), glass, 0.008, bone=head, last=2),
        block((0.03, 0.075, 0.062), (0.098, 1.672, 0.0), dark, 0.012, bone=head, last=2),
        block((0.03, 0.075, 0.062), (-0.098, 1.672, 0.0), dark, 0.012, bone=head, last=2),
        block((0.045, 0.03, 0.03), (0, 1.765, 0.118), dark, 0.007, (-20, 0, 0), head, last=1),
    ]


def headwrap(look):
    head, neck = name('Head'), name('Neck1')
    cloth, skin = look['helmet'], look['skin']
    return [
        # A cap and a scarf that leave the eyes free.
        limb([((0, 1.72, 0.010), 0.094, 0.113, head), ((0, 1.775, 0.004), 0.090, 0.106, head),
              ((0, 1.82, 0.0), 0.058, 0.068, head), ((0, 1.835, -0.002), 0.022, 0.026, head)],
             cloth,
             up=(0, 0, -1),
             sides=10,
             square=0.15),
        limb([((0, 1.712, 0.012), 0.098, 0.118, head), ((0, 1.738, 0.010), 0.098, 0.118, head)],
             look['pouches'],
             up=(0, 0, -1),
             sides=10,
             square=0.15,
             last=2),
        block((0.128, 0.034, 0.03), (0, 1.680, 0.112), skin, 0.010, bone=head),
        block((0.030, 0.014, 0.01), (0.032, 1.680, 0.126), '#1B1D22', 0.004, bone=head, last=1),
        block((0.030, 0.014, 0.01), (-0.032, 1.680, 0.126), '#1B1D22', 0.004, bone=head, last=1),
        limb([((0, 1.475, 0.012), 0.098, 0.092, neck), ((0, 1.525, 0.016), 0.085, 0.086, neck),
              ((0, 1.565, 0.02), 0.066, 0.072, neck)],
             look['scarf'],
             up=(0, 0, -1),
             sides=9,
             square=0.1),
        block((0.10, 0.16, 0.03), (0.03, 1.42, 0.135), look['scarf'], 0.01, (-8, 0, 8), name('Spine2'), last=2),
    ]


LOOKS = {
    ('Ct', 'Blue'): dict(shirt='#3B4E68',
                         trousers='#33435A',
                         neck='#23272F',
                         mask='#262B34',
                         boots='#25272C',
                         soles='#17181B',
                         pads='#2A2F38',
                         gloves='#2B2F36',
                         cuffs='#33435A',
                         vest='#4F5F73',
                         pouches='#2C333E',
                         helmet='#5A6B80',
                         glass='#E8A33C',
                         head=helmet),
    ('Ct', 'Grey'): dict(shirt='#5C6670',
                         trousers='#4A535C',
                         neck='#23272F',
                         mask='#2B2F36',
                         boots='#25272C',
                         soles='#17181B',
                         pads='#30363D',
                         gloves='#2B2F36',
                         cuffs='#4A535C',
                         vest='#38414B',
                         pouches='#272D35',
                         helmet='#77828C',
                         glass='#4FB3C9',
                         head=helmet),
    ('Tr', 'Sand'): dict(shirt='#B58E5C',
                         trousers='#6A6247',
                         skin='#C08C68',
                         neck='#A9803F',
                         mask='#93502F',
                         boots='#4A3626',
                         soles='#2A2019',
                         pads='#4F4936',
                         gloves='#4A3B2C',
                         cuffs='#B58E5C',
                         vest='#5D5A3D',
                         pouches='#3F3D2B',
                         helmet='#A8432F',
                         scarf='#A8432F',
                         head=headwrap),
    ('Tr', 'Olive'): dict(shirt='#7D7F56',
                          trousers='#8A7350',
                          skin='#B98462',
                          neck='#4D5238',
                          mask='#4D5238',
                          boots='#3B2E22',
                          soles='#221B15',
                          pads='#4A4030',
                          gloves='#3E3428',
                          cuffs='#7D7F56',
                          vest='#7A5B3A',
                          pouches='#4E3B27',
                          helmet='#D2B48A',
                          scarf='#D2B48A',
                          head=headwrap),
}
LEVELS = 4


def arms(look):
    """What people see of themselves."""
    parts = []
    for side, _ in SIDES:
        upper, fore = name('UpperArm', side), name('Forearm', side)
        shoulder, elbow, wrist = at(upper), at(fore), at(name('Hand', side))
        # The left upper arm would come into view beside the hand that holds a weapon's front.
        start = (0.84, 0.050, 0.052) if side == 'L' else (0.42, 0.056, 0.060)
        parts.append(
            limb([(lerp(shoulder, elbow, start[0]), *start[1:], upper),
                  (lerp(shoulder, elbow, 0.88), 0.050, 0.052, upper, fore, 0.3),
                  (lerp(elbow, wrist, 0.12), 0.050, 0.052, fore, upper, 0.3),
                  (lerp(elbow, wrist, 0.4), 0.050, 0.051, fore), (lerp(elbow, wrist, 0.74), 0.043, 0.046, fore),
                  (lerp(elbow, wrist, 0.80), 0.046, 0.049, fore), (lerp(elbow, wrist, 0.90), 0.041, 0.044, fore)],
                 look['shirt'],
                 sides=12,
                 square=0.12))
        parts += glove(side, look)
        # A watch on the left wrist.
        if side == 'L':
            parts.append(
                limb([(lerp(elbow, wrist, 0.925), 0.0415, 0.0445, fore),
                      (lerp(elbow, wrist, 0.985), 0.041, 0.044, fore)],
                     look['pouches'],
                     sides=12))
    return parts


def build():
    files.write('Characters/Rig', rig.asset())
    for (team, skin), look in LOOKS.items():
        folder = 'Characters/%s/' % team
        parts = body(look) + vest(look) + belt(look) + look['head'](look)
        files.write(folder + skin + '_Mesh', {'ShapedMesh': {'rig': 'Characters/Rig', 'parts': parts}})
        for level in range(1, LEVELS):
            files.write(folder + skin + '_Mesh%d' % level, {
                'ShapedMesh': {'rig': 'Characters/Rig', 'pieces': [{'mesh': folder + skin + '_Mesh'}], 'level': level}
            })


if __name__ == '__main__':
    build()
