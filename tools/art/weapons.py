"""Weapons as {piece: shape}, pointing up. The fist is the origin."""

from math import cos, radians, sin

from shapes import ball, join, lathe, leaf, tube
from space import blend

STEEL, WOOD, GOLD = 0xEAF2FA, 0x7A4A26, 0xF0C060


def _hilt(metal, gem):
    return join([lathe([(0, -12, metal), (3, -9.5), (1.8, -7, 0x4A2A20), (1.8, 6)], 5),
                 leaf([(-10, 11), (-5, 4), (5, 4), (10, 11), (0, 9)], 7, metal),
                 ball((2.4, 2.4, 4), gem, sides=4).at(y=7)])


def sword(metal, gem, size):
    blade = leaf([(-3.6, 8), (3.6, 8), (4.6, 62), (0, 76), (-4.6, 62)], 3.4, blend(gem, STEEL, .4), STEEL)
    tassel = tube([(0, -11, 0, .6, 0xE04838), (3, -16, 0, 2), (9, -21, 0, .4)], 4)
    return {"_RHand": join([blade, _hilt(metal, gem), tassel]).scaled(size)}


def staff(metal, gem, size):
    ring = tube([(13 * sin(radians(a)), 74 - 14 * cos(radians(a)), 0, 2.6 - a / 80, metal) for a in range(0, 170, 32)], 4)
    pole = lathe([(0, -62, metal), (2, -54), (1.6, -53, WOOD), (1.9, 52), (3.4, 54, metal), (2, 61)], 5)
    head = ring.paired() + ball(7, gem, 0xFFFFFF).at(y=75)
    return {"_RHand": (pole + head.turned(y=90)).scaled(size)}


def bow(metal, gem, size):
    limb = tube([(0, 0, 0, 2.2, WOOD), (1, 9, 0, 2.8, metal), (-2, 24, 0, 2.6, gem), (-12, 39, 0, 1.8),
                 (-14, 46, 0, 1.4, metal), (-9, 53, 0, .4)], 5)
    string = tube([(-14, -45, 0, .45, STEEL), (-14, 45, 0, .45)], 3)
    return {"_LHand": join([limb, limb.scaled(1, -1, 1), string]).scaled(size)}


def blades(metal, gem, size):
    blade = leaf([(-2.6, 8), (3, 8), (7, 28), (5, 44), (-6, 58), (-2, 34)], 3, blend(gem, STEEL, .3), STEEL)
    one = (blade + _hilt(metal, gem).scaled(.8)).scaled(size)
    return {"_RHand": one, "_LHand": one}


# For each job: its weapon, the id of the fine one, and that one's colour.
KINDS = {100: (sword, 51001, 0x50A8FF), 101: (staff, 51002, 0xB878FF),
         102: (bow, 51003, 0x48D088), 103: (blades, 51004, 0xFF5848)}
PLAIN_ID, SUIT_ID, HAND = 50002, 51007, 2


def _held(pieces):
    """A hanging hand points its weapon ahead, with the edge (+x) down."""
    return {hand: shape.turned(x=90).turned(z=-90) for hand, shape in pieces.items()}


def laid_out(pieces):
    """How each piece lies until a hand takes it: its side to the viewer, its middle in the origin, two of them crossed."""
    for hand, shape in pieces.items():
        lean = -28 if hand == "_RHand" else 28
        ahead = [point[2] for point, _, _ in shape.corners]
        middle = (max(ahead) + min(ahead)) / 2
        yield hand, shape, {"turned": (lean - 90, 90, 0), "place": (-middle * sin(radians(lean)), -middle * cos(radians(lean)), 0)}


def all_weapons():
    for job, (draw, fine_id, color) in KINDS.items():
        for weapon, pieces in ((PLAIN_ID, draw(0xB08850, 0x9AB0C0, .92)), (fine_id, draw(GOLD, color, 1.08)), (SUIT_ID, draw(0xF8E0F0, 0xFF80C0, 1.15))):
            yield weapon * 10000 + job * 10 + HAND, _held(pieces)


def shown(job, metal, gem, size=1):
    """A job's weapon by itself, upright, as a panel shows it."""
    pieces = list(KINDS[job][0](metal, gem, size).values())
    if job == 102:
        return pieces[0].turned(z=-24)
    crossed = [pieces[0].at(y=-30).turned(z=roll) for roll in ((32, -32) if len(pieces) == 2 else (24,))]
    return join(crossed)
