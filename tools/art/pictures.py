"""Pictures of panels: scenes of hills, pavilions and clouds in several moods, and families of goods, titles and signs."""

import random
from math import cos, pi, sin

import icons
from drawing import ACROSS, BLUE, GOLD, GREEN, INK, ORANGE, PINK, PURPLE, RED, around, circle, fading, glow, group, path, picture, points, rect, stroke
from heads import BOSSES, PETS, boar, golem, person, toadstool, wolf
from people import BANDIT, GODS

# The sky from above, three ranges of hills from the farthest, and the sun or the moon.
MOODS = {
    "evening": (("5B3F78", "E8895A", "FFD9A0"), ("B8687A", "7A4A62", "40304A"), "FFF0C8"),
    "morning": (("6FA8E0", "C8E4F4", "FFF4DC"), ("A8C8D0", "74A88C", "3C7458"), "FFFBE8"),
    "night": (("141C38", "2A3C68", "4C6490"), ("405880", "283C60", "141E38"), "E8F0FF"),
    "jade": (("2A7C80", "7CC8B4", "E8F8DC"), ("74B8A4", "3C8874", "1C5048"), "F8FFE8"),
    "ember": (("301428", "98302C", "F89048"), ("883040", "501C30", "2A1020"), "FFD890"),
    "blossom": (("C878A8", "F8B8C8", "FFF0E4"), ("E0A0B8", "A8688C", "683C60"), "FFFFFF"),
}


def _range(width, height, level, rise, dice):
    """A range of hills whose feet lie at that share of the height."""
    peaks = max(round(width / dice.uniform(120, 200)), 2)
    step, y = width / peaks, height * level
    tops = "".join(f"Q{step * (i + .5):.0f} {y - rise * dice.uniform(.7, 1.5):.0f} {step * (i + 1):.0f} {y + dice.uniform(-.1, .2) * rise:.0f}"
                   for i in range(peaks))
    return f"M0 {height}V{y:.0f}{tops}V{height}Z"


def pavilion(x, y, size, color="8A2C34", light="FFD890"):
    roof = "M-34 0Q-20 -4 -14 -18H14Q20 -4 34 0L28 5H-28Z"
    return group(path("M-20 4H20V30H-20Z", light, None, 0), path("M-20 4V30M-7 4V30M7 4V30M20 4V30", None, color, 3), path(roof, color, None, 0),
                 path("M-18 -18Q-8 -22 -6 -32H6Q8 -22 18 -18Z", color, None, 0),
                 path("M-28 30H28V35H-28Z", color, None, 0), at=(x, y), size=size)


def cloud(x, y, size, color="FFFFFF", opacity=.75):
    return group(path("M-40 10Q-44 -2 -30 -3Q-28 -16 -12 -13Q-2 -24 12 -14Q26 -18 28 -4Q44 -4 40 10Z", color, None, 0, opacity=opacity), at=(x, y), size=size)


def _pines(width, height, count, color, dice):
    return "".join(group(path("M0 -46L14 -16H8L18 6H8L20 26H-20L-8 6H-18L-8 -16H-14Z", color, None, 0),
                         at=(dice.uniform(.03, .97) * width, height * dice.uniform(.93, 1)), size=height / 420 * dice.uniform(.6, 1.1))
                   for _ in range(count))


def scene(width, height, mood, seed, *ornaments, sun=(.7, .3), trees=6):
    """What stands on the middle range is given, the rest follows from the seed."""
    sky, hills, light = MOODS[mood]
    dice, radius = random.Random(seed), min(width, height) * .11
    stars = "".join(circle(round(dice.uniform(0, width)), round(dice.uniform(0, height * .5)), dice.choice((.8, 1.2, 1.8)), "FFFFFF", None, 0,
                           opacity=.7) for _ in range(30)) if mood == "night" else ""
    x, y = sun[0] * width, sun[1] * height
    return "".join([rect(0, 0, width, height, 0, sky, None, 0), stars, circle(x, y, radius * 1.6, light, None, 0, opacity=.18),
                    circle(x, y, radius, light, None, 0),
                    path(_range(width, height, .62, height * .16, dice), hills[0], None, 0), cloud(width * .2, height * .3, height / 300),
                    cloud(width * .86, height * .5, height / 360, opacity=.5),
                    path(_range(width, height, .76, height * .13, dice), hills[1], None, 0), *ornaments,
                    path(_range(width, height, .92, height * .08, dice), hills[2], None, 0),
                    _pines(width, height, trees, hills[2], dice)])


def framed(width, height, *parts):
    return picture(width, height, *parts, rect(2, 2, width - 4, height - 4, 4, None, "8A4719", 4),
                   rect(4.5, 4.5, width - 9, height - 9, 3, None, "F3CF86", 1.5))


def guild_grounds():
    """From above: the hall in the middle, and around it, from the upper left, smithy, training ground, depot and stage; beside the gate below, the
    treasury with its gifts and the tower of the chronicle."""
    door = path("M-10 48V24H10V48Z", "8A2C20", INK, 1.6)
    walls = path("M-42 10H42V48H-42Z", "F6EAD0", INK, 2) + door + path("M-32 22H-18V34H-32ZM18 22H32V34H18Z", "FFE0A0", INK, 1.4)
    slate, jade, lacquer = ("6C80B0", "3C4C74"), ("58A898", "2A6A60"), ("D86048", "8A2820")

    def roof(tiles):
        return path("M-62 14Q-40 6 -30 -22H30Q40 6 62 14L54 20H-54Z", tiles, INK, 2) + path("M-34 -22H34L28 -30H-28Z", GOLD, INK, 1.6)

    def house(x, y, size, tiles, front=walls):
        return group(path("M-56 50A56 10 0 1 0 56 50A56 10 0 1 0 -56 50Z", "1C4038", None, 0, opacity=.35), front, roof(tiles), at=(x, y), size=size)
    gift = rect(-12, -9, 24, 19, 2, lacquer, INK, 1.6) + path("M0 -9V10M0 -9Q-11 -19 -8 -21Q-2 -21 0 -9Q2 -21 8 -21Q11 -19 0 -9Z", "FFD860", "FFD860", 2.6)
    posts = "".join(rect(x, 10, 7, 38, 1, lacquer, INK, 1.6) for x in (-43, 36))
    treasury = rect(-40, 12, 80, 36, 0, ("3C2020", "7A4A34"), INK, 2) + posts + "".join(group(gift, at=(x, 38), size=size) for x, size in (
        (-22, .95), (22, .95), (0, 1.2)))
    scroll = rect(19, 18, 16, 24, 0, "FFFDF0", INK, 1.4) + path("M23 25H31M23 30H31M23 35H28", None, "A8682C", 1.8) + "".join(
        rect(16, y, 22, 5, 2.5, lacquer, INK, 1.2) for y in (14, 40))
    tower = path("M-36 10H36V48H-36Z", "F6EAD0", INK, 2) + door + path("M-30 22H-17V34H-30Z", "FFE0A0", INK, 1.4) + scroll
    loft = group(path("M-30 -34H30V-6H-30Z", "F6EAD0", INK, 2), path("M-20 -22H-6V-12H-20ZM6 -22H20V-12H6Z", "FFE0A0", INK, 1.4),
                 group(roof(jade), at=(0, -44), size=.76))
    ways = "M560 300Q560 420 560 596M560 330Q380 320 230 220M560 330Q740 320 890 220M560 400Q360 400 190 440M560 400Q760 400 930 440M373 500Q560 530 747 500"
    taken = (560, 190), (230, 170), (890, 170), (190, 400), (930, 400), (373, 448), (747, 448), (380, 300), (740, 300), (360, 405), (760, 405)
    dice = random.Random(4)
    places = sorted(((dice.uniform(30, 1090), dice.uniform(90, 580)) for _ in range(90)), key=lambda place: place[1])
    tree = (path("M-15 25A15 4 0 1 0 15 25A15 4 0 1 0 -15 25Z", "1C4038", None, 0, opacity=.3) + rect(-3, 8, 6, 17, 1, "8A5A30", INK, 1.4) +
            path("M0 -22Q12 -22 14 -11Q24 -6 19 5Q13 15 0 12Q-13 15 -19 5Q-24 -6 -14 -11Q-12 -22 0 -22Z", ("A0D868", "2F8048"), INK, 1.6) +
            path("M-10 -6Q-8 -14 0 -15", None, "D8F4A0", 2.6, opacity=.7))
    trees = "".join(group(tree, at=(x, y), size=dice.uniform(.7, 1.2)) for x, y in places
                    if (abs(x - 560) > 60 or y < 110) and all((x - a) ** 2 / 2.2 + (y - b - 10) ** 2 > 7400 for a, b in taken))
    ring = path("M840 200A58 22 0 1 0 956 200A58 22 0 1 0 840 200Z", ("E8D4A4", "C8A868"), INK, 2)
    duel = group(stroke("M-14 -16L14 16M14 -16L-14 16", "E6ECF5", 4), at=(898, 186))
    return picture(1120, 600, rect(0, 0, 1120, 600, 0, ("8CC070", "5C9850"), None, 0),
                   path("M0 0H1120V70Q980 120 840 78Q700 40 560 84Q400 120 260 74Q120 50 0 96Z", ("A8D8F0", "78B0C8"), None, 0),
                   path(ways, None, "A88850", 30), path(ways, None, "E0C890", 24), circle(560, 318, 66, ("E8DCC8", "C4B498"), "A88850", 3),
                   path(points(8, 44, 30, 560, 318), None, "C09878", 3), trees, ring, duel,
                   house(560, 190, 1.9, jade), house(230, 170, 1.15, slate), house(190, 400, 1.15, lacquer), house(930, 400, 1.15, ("A878C8", "5B3194")),
                   house(373, 454, 1, ("F0B850", "A86820"), treasury), house(747, 454, 1, jade, tower), group(loft, at=(747, 454)),
                   path("M490 560V500M630 560V500", None, INK, 18), path("M490 560V500M630 560V500", None, "C83C2C", 13),
                   path("M460 506Q480 500 490 482H630Q640 500 660 506L652 514H468Z", slate, INK, 2))


def souls():
    """A soul for each growth system, with its sign in the flame."""
    horse = "M17 58Q13 38 22 26L20 12L30 20Q46 20 52 38L56 46Q52 53 45 49L38 45Q42 52 42 58Z"
    signs = (icons.wing, lambda metal: path(horse, metal) + circle(37, 31, 2.4, INK, None, 0), icons.array, icons.seal, icons.jade, icons.cloak, icons.gourd)
    tints = (("D8F4FF", "68B8F8", "2858B8"), ("FFF0C0", "F8A040", "B83818"), ("F0E0FF", "A878F0", "5028A0"), ("E0FFE0", "58C880", "1C6A48"),
             ("FFF8C8", "F0C040", "A06A10"),
             ("FFE4F0", "F080B0", "982860"), ("D8FFFC", "58C8C8", "186878"))
    flame = "M70 4Q112 40 108 86Q104 132 64 134Q20 132 20 88Q20 62 38 48Q40 66 50 68Q44 34 70 4Z"
    for index, (sign, tint) in enumerate(zip(signs, tints), 1):
        yield f"img_qihun{index}", picture(128, 140, group(path(flame, tint, None, 0, opacity=.35), at=(-6, -6), size=1.1), path(flame, tint, INK, 2.4),
                                           circle(64, 88, 33, "FFFFFF", None, 0, opacity=.4),
                                           group(sign(("FFFFFF", tint[0], tint[1])), at=(33, 57), size=.96))


def mines():
    """A mountain for each kind of ore."""
    for index, (ore, rock) in enumerate(((("F0A070", "A85028"), ("8C7870", "4C3C3C")), (("FFFFFF", "A8B8D0"), ("80889C", "444C60")),
                                         (GOLD, ("A08858", "5C4428")), (("B0F0C8", "2F9068"), ("708C80", "34504C"))), 1):
        lumps = "".join(group(path("M-13 0L-7 -11L7 -11L13 0L6 10H-6Z", ore, INK, 1.8), at=at, turn=at[0]) for at in ((30, 100), (54, 108), (132, 98),
                                                                                                                      (108, 108), (80, 112)))
        yield f"mine{index}", picture(160, 130, path("M6 112L30 54L48 66L78 10L108 52L126 42L154 112Z", rock, INK, 2.4),
                                      path("M78 10L66 46L84 58L108 52M30 54L36 84", None, INK, 1.4, opacity=.5),
                                      path("M60 112V84Q80 60 100 84V112Z", "1C1620", INK, 2), path("M60 112V84Q80 60 100 84V112", None, "A8682C", 6),
                                      path("M36 78L44 70L52 80L44 88ZM112 70L122 62L130 74L120 82ZM70 36L78 28L86 38L78 46Z", ore, INK, 1.6), lumps)


def goods():
    """Wedding rings, treasure boxes, heaps of diamonds, cards and their prices."""
    for index, stone in enumerate((("BDF0B0", "57B058", "2A7138"), ("F0FFFF", "58B8F0", "1F5A9C"), ("DDBEFF", "9A63D4", "5B3194")), 1):
        metal = ("FFF0B0", "EBB741", "A87316")
        band = path("M64 50A35 35 0 1 0 64.100 50ZM64 60A25 25 0 1 1 63.900 60Z", metal, INK, 2.4, fill_rule="evenodd")
        jewel = path("M48 14H80L92 30L64 58L36 30Z", stone, INK, 2.4) + path("M36 30H92M48 14L56 30L64 58L72 30L80 14", None, "FFFFFF", 1.4, opacity=.7)
        wings = path("M34 40Q14 36 8 20Q24 22 38 34Z", metal, INK, 2) if index > 1 else ""
        yield f"ring{index}", picture(128, 128, band, wings, group(wings, at=(128, 0), size=(-1, 1)) if wings else "", jewel,
                                      path(points(8, 13, 4, 98, 22), "FFFFFF", None, 0) if index > 2 else "")
    for index, color in enumerate((BLUE, PURPLE, RED), 1):
        chest = rect(12, 52, 116, 56, 6, color, INK, 2.6) + path("M12 54V42Q12 16 42 16H98Q128 16 128 42V54Z", color, INK,
                                                                 2.6) + path("M36 18V106M104 18V106M12 54H128", None, "EBB741", 9)
        yield f"box{index}", picture(140, 120, chest, rect(56, 42, 28, 30, 5, GOLD, INK, 2.2), circle(70, 56, 5, INK, None, 0),
                                     *(path(points(4, 9, 3, x, 10 + x % 7), "FFF6C0", INK, 1) for x in (24, 70, 116)[3 - index:]))
    for name, color in (("zuan", ("C8F0FF", "58B0F0", "2458B0")), ("caizuan", ("FFE0FF", "C878E8", "6B2A9C"))):
        gem = path("M-13 -10H13L20 0L0 20L-20 0Z", color, INK, 2) + path("M-20 0H20M-13 -10L-6 0L0 20L6 0L13 -10", None, "FFFFFF", 1.2, opacity=.7)
        for index in range(1, 7):
            places = [(80 + (place - (index - row * 2 - 1) / 2) * 24, 96 - row * 24) for row in (2, 1, 0) for place in range(index - row * 2)]
            heap = "".join(group(gem, at=place, size=.95) for place in places)
            pot = path("M34 98H126L116 122H44Z", ("DB5A48", "95291F"), INK, 2.4) + path("M30 92H130V100H30Z", GOLD, INK, 2) if index > 3 else ""
            yield f"{name}{index}", picture(160, 128, heap, pot)
    for name, color, sign in (("yue2", BLUE, path("M8 -22A22 22 0 1 0 22 12A18 18 0 0 1 8 -22Z", GOLD, INK, 2)),
                              ("zun2", PURPLE, path("M-24 16L-28 -14L-12 -2L0 -22L12 -2L28 -14L24 16Z", GOLD, INK, 2))):
        yield name, picture(170, 120, group(rect(-76, -46, 152, 92, 10, color, INK, 2.6), rect(-69, -39, 138, 78, 7, None, "FFE9A6", 1.8),
                                            group(sign, at=(0, -4), size=1.2),
                                            path("M-58 28H58", None, "FFE9A6", 2), at=(85, 60), turn=-4))
    digits = {"3": "M4 6C8 -3 27 -2 27 10C27 18 20 21 14 21C22 21 29 25 29 33C29 47 7 47 3 36", "0": "M15 1C-1 1 -1 43 15 43C31 43 31 1 15 1Z",
              "9": "M27 14C27 -4 3 -4 3 13C3 28 27 28 27 14V22C27 38 20 43 8 43",
              "8": "M15 21C0 21 1 1 15 1C29 1 30 21 15 21C-2 21 -2 43 15 43C32 43 32 21 15 21Z"}
    for price in ("30", "98"):
        yield price, picture(84, 60, *(group(path(digits[digit], None, INK, 12), path(digits[digit], None, ("FFF8D0", "FFD04A", "C8780E"), 7),
                                             at=(9 + 37 * i, 8)) for i, digit in enumerate(price)))


def _scales(rows, color="F0FFFF"):
    """Rows of (y, from x, to x)."""
    arcs = "".join(f"M{x - 9} {y}Q{x} {y + 17} {x + 9} {y}" for row, (y, left, right) in enumerate(rows) for x in range(left + 9 + row % 2 * 9, right - 8, 18))
    return path(arcs, None, color, 2, opacity=.75)


def dragon_gear():
    """The armour and the helmet of dragon scales, large, as offers show them."""
    azure, gilt, deep = ("F0FFFF", "58B8F0", "1F5A9C"), ("FFF0B0", "EBB741", "A87316"), ("58B8F0", "1F5A9C", "163C70")

    def both(*parts):
        return "".join(parts) + group(*parts, at=(280, 0), size=(-1, 1))
    skirt = path("M88 190L66 284Q102 296 136 288V190Z", azure, INK, 3) + path("M67 280Q102 292 136 284", None, gilt[1], 6)
    shoulder = (path("M94 60Q40 46 26 118Q52 100 84 116Q96 92 108 62Z", azure, INK, 3) + path("M30 110Q54 94 84 109", None, gilt[1], 5) +
                path("M52 70Q38 40 14 44Q30 54 34 84Z", gilt, INK, 2.4))
    chest = path("M108 48Q140 78 172 48L204 70Q190 130 200 200H80Q90 130 76 70Z", azure, INK, 3)
    yield "dragon_armor", picture(280, 310, both(skirt), _scales([(214, 84, 196), (230, 80, 200), (246, 76, 204), (262, 74, 208)], azure[2]), chest,
                                  _scales([(96, 90, 190), (112, 88, 192), (128, 88, 192), (144, 86, 194), (160, 84, 196)], azure[2]), both(shoulder),
                                  path("M106 46Q140 82 174 46L182 54Q140 100 98 54Z", gilt, INK, 2.4), circle(140, 128, 27, gilt, INK, 3),
                                  circle(140, 128, 18, deep, INK, 2), path(points(4, 15, 5, 140, 128), "F0FFFF", None, 0),
                                  rect(74, 184, 132, 20, 5, ("DB5A48", "95291F"), INK, 3),
                                  path("M122 180H158V208L140 220L122 208Z", gilt, INK, 2.6))
    cheek = path("M62 164L58 236Q74 262 98 268L104 200Z", azure, INK, 3) + path("M66 228Q80 250 98 256", None, gilt[1], 5)
    horn = path("M74 134Q22 118 20 50Q44 92 92 104Z", gilt, INK, 2.8)
    yield "dragon_helmet", picture(280, 310, path("M140 74Q112 20 190 8Q166 30 176 44Q200 40 206 58Q176 52 154 78Z", ("F2705A", "B02A1E"), INK, 3),
                                   both(horn), path("M58 176Q50 70 140 66Q230 70 222 176Z", azure, INK, 3),
                                   _scales([(104, 92, 188), (120, 78, 202), (136, 70, 210)], azure[2]), both(cheek),
                                   path("M52 152Q140 128 228 152V184Q140 160 52 184Z", gilt, INK, 3), path("M140 122L166 152L140 196L114 152Z", gilt, INK, 3),
                                   path("M140 136L154 153L140 178L126 153Z", ("FFC0A8", "DB5A48", "95291F"), INK, 2))


def god_skills():
    """What each hole of the god skill holds: fire, wind, rock, frost, thunder and the moon, in a ring of light."""
    flame = "M0 -44Q34 -10 28 18Q22 44 0 46Q-26 44 -28 16Q-28 0 -14 -12Q-14 4 -6 6Q-14 -20 0 -44Z"
    curl = path("M-44 -4Q-10 -40 20 -22Q36 -6 16 4Q4 6 4 -6M-38 16Q0 -4 34 12Q48 26 30 34Q18 34 20 24M-30 34Q-12 26 2 34", None, "FFFFFF", 7)
    crystal = around(6, path("M0 0V-42M-10 -34L0 -24L10 -34M-8 -18L0 -10L8 -18", None, "FFFFFF", 5))
    signs = ((("FFE07A", "E8562A", "8A1C18"), path(flame, ("FFFBD0", "FFB040"), INK, 2.4)), (("C8F8DC", "48B088", "1C5A48"), curl),
             (("F0D8A8", "A87840", "503018"), path("M-46 34L-18 -20L-6 -2L14 -40L46 34Z", ("FFF0D0", "C08850"), INK, 2.4) +
              path("M14 -40L8 4L24 34M-18 -20L-22 12", None, INK, 1.8, opacity=.5)),
             (("E8FCFF", "60B8F0", "1C4C90"), crystal), (("F0D8FF", "9858E0", "3C1C78"), path("M10 -46L-26 8H-2L-12 46L28 -12H4Z", ("FFFFFF", "FFE070"),
                 INK, 2.4)),
             (("C8D8FF", "4C68C0", "141E50"), path("M8 -42A42 42 0 1 0 42 14A34 34 0 0 1 8 -42Z", ("FFFFFF", "E8D898"), INK, 2.4)))
    for index, (light, sign) in enumerate(signs, 1):
        yield f"godskill_hole{index}", picture(200, 200, around(16, path("M0 -80L5 -98L-5 -98Z", light[0], None, 0, opacity=.7), (100, 100)),
                                               circle(100, 100, 78, light, "F3CF86", 4), circle(100, 100, 66, None, "FFFFFF", 1.6, opacity=.5),
                                               group(sign, at=(100, 100)))


def titles():
    """Ribbons for the words of titles: five shapes, in six colours."""
    tips = ("M2 8H24V28H2L9 18Z", "M24 6Q14 -2 9 7Q-1 9 4 18Q-1 28 10 29Q16 36 24 30Z", "M26 28Q8 30 0 8Q10 12 14 9Q16 4 26 5Z",
            "M26 30Q4 34 4 18Q2 8 10 2Q9 11 15 10Q14 5 19 1Q22 8 26 6Z",
            "M26 8Q14 12 4 2Q4 14 12 18Q4 22 4 32Q14 24 26 28Z")  # swallowtail, cloud, wing, flame, horns
    colors = (RED, BLUE, GREEN, PURPLE, ORANGE, PINK)
    for title in (*range(1002, 1021), *range(11301, 11306)):
        tip, color = tips[title % 5], colors[title % 6]
        end = path(tip, ("FFE9A6", "EBB741"), INK, 1.6)
        yield title, picture(150, 34, end, group(end, at=(150, 0), size=(-1, 1)), path("M20 3H130V31H20Z", color, "FFE9A6", 1.6),
                             path("M26 7H124M26 27H124", None, "FFFFFF", 1, opacity=.35))


def grounds():
    """Behind results, dungeons, runes and offers."""
    for index, (night, light, edge) in enumerate((("2A0E12", "B83A2C", "EBB741"), ("0C1630", "2C62B8", "A7D2FF")), 1):
        def band(name, color, y, high, most):
            ends = (0, color, 0), (14, color, most), (86, color, most), (100, color, 0)
            return fading(name, f'rect x="0" y="{y}" width="900" height="{high}"', ends, ACROSS)
        yield f"img_hdjsdd{index}", picture(900, 300, band("ground", night, 40, 220, .95), glow(450, 150, 330, 108, light, .75),
                                            band("above", edge, 42, 3, 1), band("below", edge, 255, 3, 1))
    for index, mood in enumerate(("morning", "evening", "night"), 1):
        stops = [(80 + i * 92, 330 - 120 * sin(i * .9) * (1 - i * .03)) for i in range(10)]
        way = "M" + "L".join(f"{x:.0f} {y:.0f}" for x, y in stops)
        yield f"img_llmap0{index}", picture(1000, 460, scene(1000, 460, mood, index, sun=(.82, .2)), path(way, None, INK, 16, opacity=.5),
                                            path(way, None, "E8D4A4", 10), *(
            circle(round(x), round(y), 20, ("FFF4DC", "E2C48C"), "A8752F", 3) for x, y in stops))
    yield "img_gw1", picture(150, 130, group(rect(12, 46, 116, 60, 6, ("8A5A30", "4A2A16"), INK, 2.6),
                                             path("M12 50V40Q12 14 42 14H98Q128 14 128 40V50Z", ("A87040", "6A4020"), INK, 2.6),
                                             path("M12 50H128", None, "C8A050", 6), at=(5, 8)),
                             *(stroke(chain, "B9C0CC", 5) for chain in ("M16 24L134 116", "M134 24L16 116")), circle(75, 70, 14, GOLD, INK, 2.4),
                             circle(75, 70, 4, INK, None, 0))
    gilt = ("FFF0B0", "EBB741", "A87316")
    # What waits in each dungeon.
    dungeons = {"wolves": ("night", wolf(("6C6488", "3C3650"), "B8B0C8", "FF4030", True)), "beasts": ("jade", PETS[0]), "array": ("evening",
        icons.array(gilt)), "totem": ("ember", icons.totem(gilt)),
                "silk": ("blossom", icons.thread(("FFFFFF", "E0E8F8", "98A8C8"))), "iron": ("morning", icons.cluster(("F4F8FF", "98A8C0", "4C5870"))),
                "bandits": ("evening", person(BANDIT, False)), "golems": ("ember", BOSSES[5]), "lamp": ("night", icons.lamp(gilt)), "tide": ("jade",
                    icons.boat(gilt)),
                "sky": ("morning", icons.wing(("FFFFFF", "F0C060", "A87316"))), "immortals": ("morning", person(GODS[2][1], False)),
                "couples": ("blossom", path("M32 54C8 38 4 24 12 15Q22 8 32 20Q42 8 52 15C60 24 56 38 32 54Z", ("FFA0B8", "D02858")))}
    for index, (name, (mood, inside)) in enumerate(dungeons.items()):
        arch = "M62 200V92Q120 30 178 92V200"
        gate = path(arch + "Z", ("1C1828", "6C5890"), None, 0) + path(arch, None, INK, 18) + path(arch, None, "C8A878", 12) + group(
            inside, at=(78, 92), size=1.3)
        if name in ("immortals", "couples"):  # alone on a page, with words at the foot
            yield f"dungeon_{name}", framed(440, 520, scene(440, 520, mood, 21 + index, trees=4), group(gate, at=(-20, 40), size=2),
                                            fading("foot", 'rect x="0" y="370" width="440" height="150"', ((0, "1C1828", 0), (45, "1C1828", 1),
                                                                                                           (100, "1C1828", 1))))
        else:
            yield f"dungeon_{name}", framed(240, 200, scene(240, 200, mood, 21 + index, trees=3), gate)
    # The copies of the story, as cards: who waits there, over the paper of the words.
    foes = (("morning", boar(("A87850", "6A4428"), ("F0B8B0", "C88888"))), ("night", wolf(("A8B0C0", "606878"), "F0F4F8", "FFC040", False)),
            ("evening", person(BANDIT, False)), ("jade", BOSSES[5]), ("blossom", wolf(("6C6488", "3C3650"), "B8B0C8", "FF4030", True)),
            ("ember", BOSSES[1]))
    for index, (mood, foe) in enumerate(foes, 1):
        yield f"story_copy{index}", framed(224, 324, scene(224, 324, mood, 60 + index, trees=3), group(foe, at=(58, 80), size=1.7),
                                           rect(0, 204, 224, 120, 0, "F8ECD2", None, 0))
    headers = (("img_gmqx_hdytu1", "evening", icons.packet), ("img_gmqx_hdytu2", "jade", icons.gourd), ("img_gmqx_hdytu3", "blossom", icons.flower),
               ("img_gmqx_hdytu4", "night", icons.array), ("1351", "morning", icons.jade), ("1352", "ember", icons.seal))  # numbers: gifts of a young server
    for index, (name, mood, sign) in enumerate(headers, 1):
        yield name, framed(760, 150, scene(760, 150, mood, 30 + index, pavilion(150, 90, 1.1), pavilion(230, 100, .8), sun=(.43, .34)),
                                               group(sign(("FFF0B0", "EBB741", "A87316")), at=(610, 26), size=1.6))
    # The privileges of the premium tier, and what else is given so.
    gifts = {"img_gmtq_hhrxct_1": ("jade", icons.jade(("C8F8D8", "58B880", "206848"))),
             "img_gmtq_hhrxct_2": ("evening", icons.gourd(("E0C0FF", "9A63D4", "5B3194"))),
             "img_gmtq_hhrxct_3": ("night", icons.blades(("FFC0A8", "DB5A48", "95291F"))), "img_gmtq_hhrxct_4": ("blossom", PETS[4]),
             "gift_packet": ("jade", icons.packet(gilt)), "gift_lamp": ("evening", icons.lamp(gilt)), "gift_seal": ("night", icons.seal(gilt)),
             "gift_wing": ("morning", icons.wing(gilt))}
    for index, (name, (mood, sign)) in enumerate(gifts.items(), 1):
        yield name, framed(260, 340, scene(260, 340, mood, 40 + index, trees=4),
                           around(12, path("M0 -60L6 -120H-6Z", "FFF4C8", None, 0, opacity=.3), (130, 170)), group(sign, at=(66, 104), size=2))
    for index, mood in enumerate(("blossom", "morning", "jade", "evening"), 1):
        yield f"img_szqgditu{index}", framed(326, 388, scene(326, 388, mood, 50 + index, trees=3),
                                             path("M59 354A104 19 0 1 0 267 354A104 19 0 1 0 59 354Z", ("FFF4DC", "C8A878"), INK, 2))
    for index, (mood, figure) in enumerate((("night", ((0, 0), (0, 60), (-50, 95), (50, 100), (-20, 150), (30, 160), (-60, 240), (60, 250))),
                                            ("jade", ((10, 0), (-10, 55), (-60, 60), (45, 110), (0, 140), (-30, 200), (40, 240), (-70, 260))),
                                            ("evening", ((-10, 0), (10, 60), (60, 40), (-40, 110), (10, 150), (40, 200), (-30, 250), (70, 250))),
                                            ("blossom", ((0, 0), (-20, 50), (50, 70), (-60, 120), (20, 130), (0, 190), (60, 220), (-50, 260)))), 1):
        lady = path("M0 -34A20 22 0 1 0 .1 -34ZM-22 16Q0 0 22 16Q34 60 26 90Q70 180 90 270Q0 300 -90 270Q-70 180 -26 90Q-34 60 -22 16ZM22 20Q70 60 100 30"
                    "M-22 20Q-70 80 -96 60", "FFFFFF", "FFFFFF", 5, opacity=.2)
        stars = "".join(path(points(4, 9, 3, x, y), "FFFFFF", None, 0) for x, y in figure)
        yield f"img_tuxing{index}", picture(420, 440, circle(210, 220, 205, (MOODS[mood][0][0], MOODS["night"][0][0]), "6C7690", 3),
                                            group(lady, path("M" + "L".join(f"{x} {y}" for x, y in figure), None, "C8E0FF", 1.6, opacity=.6), stars,
                                                                                                                                at=(210, 100)))
    yield "img_jssx_bjt", framed(640, 420, rect(0, 0, 640, 420, 0, ("3A4152", "1D2230"), None, 0),
                                 around(8, path("M-26 -150H26M-26 -138H26M-26 -126H26", None, "6C7690", 6, opacity=.5), (320, 210)),
                                 circle(320, 210, 90, None, "6C7690", 3, opacity=.6))
    sparks = ((170, 110, 1, "FFB060"), (330, 170, .7, "F080B0"), (470, 90, .9, "8FE388"), (620, 180, .6, "A7D2FF"))
    yield "festival_poster", framed(820, 470, scene(820, 470, "night", 60, pavilion(250, 330, 1.5), pavilion(430, 350, 1.1), sun=(.86, .2)),
                                    *(group(around(14, path("M0 -24L3 -78H-3Z", color, None, 0, opacity=.85)), at=(x, y), size=size) for x, y, size,
                                        color in sparks))
    yield "img_jssxzx_bjt", picture(12, 360, rect(5, 0, 2, 360, 0, ("C7A874", "FFE9A6", "C7A874"), None, 0),
                                    *(path(points(4, 6, 2.6, 6, y), GOLD, None, 0) for y in (8, 180, 352)))


def sections():
    """The sections of the story's chapters, each with those who wait there: its banner, and its sign beside the tasks."""
    pig, stray = boar(("A87850", "6A4428"), ("F0B8B0", "C88888")), wolf(("A8B0C0", "606878"), "F0F4F8", "FFC040", False)
    cap, thief, stone = toadstool(("F08070", "A82C2C")), person(BANDIT, False), golem(("B0A898", "686058"), ("A0F0FF", "2890C0"))
    chapters = ("evening", (pig, pig, pig, cap, cap, stray, stray, stray)), ("jade", (thief,) * 8), ("night", (stone,) * 8)
    masters = wolf(("6C6488", "3C3650"), "B8B0C8", "FF4030", True), thief, golem(("B0A898", "686058"), ("FFE080", "E04818"))
    for chapter, ((mood, foes), master) in enumerate(zip(chapters, masters), 1):
        # Its stars lie over the nearest hills.
        yield f"storyline_scene{chapter}", framed(440, 480, scene(440, 480, mood, 100 * chapter, group(foes[0], at=(28, 290), size=1.9),
                                                                  group(foes[4], at=(290, 290), size=1.9), group(master, at=(111, 202), size=3.4),
                                                                  sun=(.5, .32)))
        for section, foe in enumerate(foes, 1):
            name, seed = f"storyline_section{chapter}_{section}", 100 * chapter + section
            yield name, framed(600, 124, scene(600, 124, mood, seed, sun=(.69, .3), trees=12), group(foe, at=(318, 44), size=1.05),
                               group(foe, at=(262, 34), size=1.4))  # names and buttons are on both sides
            yield name + "_1", framed(56, 56, scene(56, 56, mood, seed, trees=3), group(foe, at=(8, 10), size=.64))


def notices():
    """Signs in place of titles: a guard has left, welcome, a purchase that costs nothing, victory, defeat."""
    guard = icons.wing(("FFFFFF", "F0C060", "A87316"))
    for index, color in ((1, BLUE), (2, GREEN)):
        yield f"img_yzgmjm_wz{index}", picture(240, 70, path("M10 10H230L214 35L230 60H10L26 35Z", color, "FFE9A6", 2.4), group(guard, at=(90, 3)),
                                               stroke("M146 18L172 50M172 18L146 50", "FF7A60", 5))
    lantern = circle(0, 0, 16, ("FF9060", "C8302A"), INK, 2) + path("M-9 -16H9M-9 16H9M0 -16V-26M0 16V30", None, "EBB741", 4)
    yield "word_kqztwz1", picture(320, 90, path("M16 22H304L288 48L304 74H16L32 48Z", RED, "FFE9A6", 2.4), *(group(lantern, at=(x, 46)) for x in (70, 250)),
                                  path(points(8, 26, 12, 160, 48), GOLD, INK, 2))
    zero = circle(0, 0, 22, GOLD, INK, 2.4) + path("M0 -11C-10 -11 -10 11 0 11C10 11 10 -11 0 -11Z", None, "8A4719", 4)
    star = path(points(5, 24, 11, 0, 0), GOLD, INK, 2.4)
    cross = stroke("M-15 -15L15 15M15 -15L-15 15", "FFE9A6", 6)
    for name, color, sign in (("word_lingyuangou", RED, star), ("word_lingyuangou1", PURPLE, zero),
                              ("word_shengliwenzi", ORANGE, star), ("word_shibaiwenzi", BLUE, cross)):
        yield name, picture(260, 72, path("M10 12H250L236 36L250 60H10L24 36Z", color, "FFE9A6", 2.4), group(sign, at=(130, 36)),
                            *(path(points(4, 12, 4.4, x, 36), "FFF0B0", None, 0) for x in (66, 194)))


def rune_place(x, y):
    return circle(x, y, 44, ("2A3144", "151A26"), "F3CF86", 3)


def runes(count, middle):
    """A ground with a ring of places, around a star or another place."""
    radius, places = 150, []
    for index in range(count):
        x, y = 240 + radius * sin(2 * pi * index / count), 240 - radius * cos(2 * pi * index / count)
        places.append(rune_place(round(x), round(y)))
    star = path(points(count, 106, 46, 240, 240), None, "F3CF86", 2.4, opacity=.6)
    return picture(480, 480, circle(240, 240, 232, ("4A5270", "232A3E"), "A8752F", 5), circle(240, 240, radius, None, "F3CF86", 2.4, opacity=.7), star, *places,
                   middle)


def niche(x, y, light, *inside):
    """A round place for a treasure."""
    return group(circle(0, 0, 50, ("30385C", "10142A"), light, 2.6), circle(0, 0, 44.5, None, light, 1, opacity=.4), *inside, at=(x, y))


def soul_places():
    """Eight for souls and three for those of the second kind, each with the shadow of a soul."""
    flame = "M6 -32Q34 -12 28 10Q22 32 0 33Q-26 32 -26 8Q-26 -6 -15 -12Q-14 -2 -8 0Q-11 -18 6 -32Z"

    def place(x, y, light, shade):
        petal = path("M0 -49Q-9 -54 0 -61Q9 -54 0 -49Z", (light, shade), None, 0)
        wreath = "".join(group(petal, turn=45 * turn) for turn in (-3, -2, -1, 0, 1, 2, 3))  # the name stands below
        return niche(x, y, light, wreath, path(flame, light, None, 0, opacity=.2), path(flame, None, light, 1.4, opacity=.45))
    threads = "M75 107L212 247L348 107L485 247M75 247L212 107L348 247L485 107M140 417H420"
    return picture(560, 610, path(threads, None, "A8B8F0", 5, opacity=.18), path(threads, None, "DCE4FF", 1.6, opacity=.55),
                   *(place(x, y, "C8D8FF", "6C84D8") for y in (107, 247) for x in (75, 212, 348, 485)),
                   *(place(x, 417, "FFE9A6", "C88A30") for x in (140, 280, 420)))


def trigram_places():
    """A compass with a place for a talisman at each of the eight trigrams."""
    gilt, night = "F3CF86", ("3A4160", "181C30")
    return picture(600, 600, circle(300, 300, 272, ("6A4228", "2E1A12"), INK, 3), circle(300, 300, 268, None, "C9803A", 4), circle(300, 300, 256, night, gilt, 2),
                   around(64, path("M0 -258V-266", None, gilt, 1.6, opacity=.7), (300, 300)), circle(300, 300, 152, ("4A5274", "20263E"), gilt, 2),
                   around(8, path("M0 -60V-150", None, gilt, 1.6, opacity=.5), (300, 300)), circle(300, 300, 74, night, gilt, 2),
                   *(niche(round(300 + 205 * sin(pi * i / 4)), round(300 - 205 * cos(pi * i / 4)), "FFE9A6") for i in range(8)))


def all_pictures():
    yield "and/data/CommonTex/img_xianmengditu2.svg", guild_grounds()
    for family in (souls, goods, dragon_gear, god_skills, grounds, sections, notices):
        for name, drawing in family():
            yield f"and/data/CommonTex/{name}.svg", drawing
    for name, drawing in mines():
        yield f"and/data/i/{name}.svg", drawing
    for title, drawing in titles():
        yield f"and/data/TitleTexture/{title}.svg", drawing
    yield "builtin/PersonalTexture/Rune/fuwen_bj.svg", runes(5, path(points(8, 30, 12, 240, 240), GOLD, INK, 1.6))
    yield "builtin/PersonalTexture/Rune/diaowen_bj.svg", runes(6, rune_place(240, 240))
    yield "builtin/Places/souls.svg", soul_places()
    yield "builtin/Places/trigrams.svg", trigram_places()
