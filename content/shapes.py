"""The solids that shaped meshes are made of."""
from maths import Turn, length, sub


def block(size, at=(0, 0, 0), colour='#FFFFFF', bevel=0.0, angles=(0, 0, 0), bone=None, pattern=None, last=None):
    return {
        'form': 'Block', 'size': size, 'position': at, 'angles': angles if any(angles) else None, 'colour': colour,
        'bevel': bevel or None, 'bone': bone, 'pattern': pattern, 'lastLevel': last
    }


def plate(thickness,
          outline,
          at=(0, 0, 0),
          colour='#FFFFFF',
          bevel=0.0,
          angles=(0, 0, 0),
          bone=None,
          pattern=None,
          last=None):
    """An outline of (z, y) points, seen from the right."""
    return {
        'form': 'Plate', 'size': (thickness, 1, 1), 'outline': outline, 'position': at,
        'angles': angles if any(angles) else None, 'colour': colour, 'bevel': bevel or None, 'bone': bone,
        'pattern': pattern, 'lastLevel': last
    }


def tube(rings,
         at=(0, 0, 0),
         colour='#FFFFFF',
         angles=(0, 0, 0),
         sides=8,
         square=0.0,
         pattern=None,
         last=None,
         bone=None):
    """Rings are (z, half width, half height) or (z, half width, half height, x, y)."""
    made = []
    for ring in rings:
        z, across, up = ring[:3]
        x, y = ring[3:5] if len(ring) > 3 else (0, 0)
        made.append({'centre': (x, y, z), 'half': (across, up)})
    return {
        'form': 'Tube', 'rings': made, 'position': at, 'angles': angles if any(angles) else None, 'colour': colour,
        'sides': sides, 'square': square or None, 'pattern': pattern, 'lastLevel': last, 'bone': bone
    }


def limb(rings, colour, up=(0, 0, 1), sides=8, square=0.0, last=None):
    """A tube through the world: rings are (centre, half width, half depth, bone[, other bone, share])."""
    start, end = rings[0][0], rings[-1][0]
    turn = Turn.look(sub(end, start), up)
    made = []
    for centre, across, deep, bone, *other in rings:
        local = turn.inverse() * sub(centre, start)
        made.append({
            'centre': local, 'half': (across, deep), 'bone': bone, 'other': other[0] if other else None,
            'share': other[1] if other else None
        })
    assert length(sub(end, start)) > 0
    return {
        'form': 'Tube', 'rings': made, 'position': start, 'angles': turn.angles(), 'colour': colour, 'sides': sides,
        'square': square or None, 'lastLevel': last
    }
