"""What stands behind the figures of panels: a terrace before hills and a great moon, in five moods, dark enough for light words."""

import random
from math import dist

from drawing import circle, fading, glow, group, path, picture, rect
from pictures import pavilion

WIDTH, HEIGHT, MIDDLE = 1100, 640, 550


def peak(x, foot, wide, high, colors, sharp, dice):
    """A steep hill that fades into mist at its foot."""
    lean, side = dice.uniform(-.15, .15), dice.choice((-1, 1))
    if sharp:
        shape = f"M-1 0L-.62 -.36L-.5 -.4L{lean - .16:.2f} -.86L{lean:.2f} -1L{lean + .1:.2f} -.8L.3 -.5L.42 -.48L.7 -.2L1 0Z"
    else:
        shape = f"M-1 0C-.7 -.1 -.62 -.5 -.5 -.68C-.4 -.9 {lean - .2:.2f} -1 {lean:.2f} -1C{lean + .24:.2f} -1 .26 -.76 .34 -.6C.5 -.56 .6 -.4 .66 -.24C.74 -.1 .86 -.04 1 0Z"
    stops = (0, colors[0], 1), (45, colors[0], .95), (100, colors[1], 0)
    return group(fading(f"peak{x}_{foot}", f'path d="{shape}"', stops), at=(x, foot), size=(wide * side, high))


def peaks(foot, high, wide, colors, sharp, dice):
    """A range that is lower in the middle, where the figure stands."""
    count = round(WIDTH / wide * 1.5)
    places = [(round(WIDTH * (i + dice.uniform(.2, .8)) / count), dice.uniform(.8, 1.25)) for i in range(count)]
    return "".join(peak(x, foot, wide * size, high * size * (.3 + .9 * min(abs(x - MIDDLE) / 420, 1)), colors, sharp, dice) for x, size in places)


def terrace(stone, light):
    """Round, of stone, with a ring inlaid; figures stand on it."""
    def disc(y, wide, high, fill, line=None, width=0, **more):
        return group(circle(0, 0, 100, fill, line, width, **more), at=(MIDDLE, y), size=(wide / 100, high / 100))
    return (disc(574, 396, 104, stone[2]) + disc(558, 396, 104, (stone[0], stone[1])) + disc(558, 376, 96, None, light, 1, opacity=.5) +
            disc(558, 262, 66, None, light, .8, opacity=.35) + glow(MIDDLE, 552, 320, 80, light, .5))


def stage(sky, hills, stone, light, *ornaments, stars="", sharp=False):
    dice = random.Random(light)
    far, middle, near = hills
    mist = [glow(x, y, 420, 46, far[1], .5) for x, y in ((160, 470), (640, 480), (980, 462))]
    return picture(WIDTH, HEIGHT, rect(0, 0, WIDTH, HEIGHT, 0, sky, None, 0), stars, glow(MIDDLE, 256, 430, 330, light, .5),
                   circle(MIDDLE, 250, 158, light, None, 0, opacity=.42), circle(MIDDLE, 250, 146, light, None, 0, opacity=.3),
                   peaks(480, 250, 130, far, sharp, dice), *mist[:2], peaks(540, 230, 120, middle, sharp, dice), *ornaments, mist[2],
                   peaks(620, 170, 130, near, sharp, dice),
                   fading("ground", f'rect x="0" y="470" width="{WIDTH}" height="170"', ((0, near[0], 0), (70, near[0], .9), (100, near[0], 1))),
                   terrace(stone, light))


def scattered(count, seed, draw):
    """Small things in the sky beside the moon, such as stars: draw(size) makes one."""
    dice = random.Random(seed)
    places = ((round(dice.uniform(20, WIDTH - 20)), round(dice.uniform(20, 330))) for _ in range(count))
    return "".join(group(draw(dice.uniform(.5, 1.3)), at=place, turn=dice.uniform(0, 90)) for place in places if dist(place, (MIDDLE, 250)) > 170)


def all_stages():
    moods = {
        "dusk": stage(("1A1634", "43305E", "94546A", "E0966C"), (("7C5074", "D08C78"), ("543860", "A06470"), ("2E2244", "5C3C58")),
                      ("6C4C62", "3C2A44", "1E1630"), "FFDCA8", pavilion(382, 392, 1, "3C2848", "FFC878"), pavilion(728, 396, .9, "3C2848", "FFC878")),
        "valley": stage(("0C2836", "1C5462", "50988C", "B4D8A8"), (("4C948C", "A0D0AC"), ("28706C", "60A88C"), ("12443F", "2C6C5C")),
                        ("4C7C64", "24503F", "0E2C28"), "F4FFD4"),
        "clouds": stage(("080C28", "182854", "385494", "7C98D0"), (("3C5898", "7C9AD4"), ("28407C", "5C7CBC"), ("142250", "344C88")),
                        ("465C98", "243268", "10183C"), "C8D4F4", stars=scattered(60, 2, lambda size: circle(0, 0, 1.6 * size, "FFFFFF", None, 0, opacity=.7))),
        "crags": stage(("160914", "48141E", "A03426", "F08840"), (("78282C", "D86038"), ("4C1826", "98342C"), ("240E1A", "581E26")),
                       ("6C3434", "381A24", "180A14"), "FFC488", stars=scattered(40, 3, lambda size: circle(0, 0, 2.2 * size, "FFB060", None, 0, opacity=.7)),
                       sharp=True),
        "blossom": stage(("281636", "683664", "C06C98", "F8C0BC"), (("A86090", "F0A8B4"), ("703C70", "C0709C"), ("3C224E", "7C4474")),
                         ("8C5484", "4C2C58", "281838"), "FFE8E4",
                         scattered(46, 5, lambda size: path("M0 -8Q9 -2 0 8Q-9 -2 0 -8Z", "FFC4D4", None, 0, opacity=round(.5 + size / 4, 2))))}
    for mood, drawing in moods.items():
        yield f"builtin/Stages/{mood}.svg", drawing
