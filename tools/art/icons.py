"""Shapes of items, in a box of 64 and in a metal that aliases recolour; and the pictures of functions, the same shapes before a round ground."""

import heads
from drawing import BLUE, GOLD, GREEN, INK, NIGHT, ORANGE, PINK, PURPLE, RED, around, circle, group, path, picture, points, rect, stroke
from heads import BOSSES
from people import BEAUTIES

BRONZE, WHITE, PAPER = ("F3CF86", "C9803A", "8A4719"), "FFFFFF", ("FFFAEC", "E8D0A0")
GILT = "F0C060"


def _both(part):
    return part + group(part, at=(64, 0), size=(-1, 1))


def _gleam(d, wide=2.2):
    return path(d, None, WHITE, wide, opacity=.7)


def wing(metal):
    feathers = path("M9 52C6 30 26 18 59 6Q58 18 46 25L54 25Q50 35 38 37L44 40Q37 48 26 46L29 51Q18 56 9 52Z", metal)
    return feathers + path("M46 25L28 32M38 37L23 39", None, metal[2], 1.6) + stroke("M9 52C7 36 16 27 30 19", GILT, 3, rim=1.3) + _gleam("M34 20Q46 15 54 11",
                                                                                                                                          1.6)


def scroll(metal):
    return (rect(14, 12, 36, 40, 0, PAPER) + path("M21 24H43M21 32H43M21 40H35", None, metal[2], 2.6) + rect(8, 6, 48, 10, 5, metal) +
            rect(8, 48, 48, 10, 5, metal) +
            circle(32, 52, 6, metal, INK, 1.4))


def blades(metal):
    one = path("M20 39Q42 26 54 5Q59 30 26 45Z", metal) + _gleam("M30 36Q46 26 53 12", 1.4) + stroke("M22 43L11 54", metal[2], 4,
                                                                                                     rim=1.3) + stroke("M16 36L28 49", GILT, 3.4, rim=1.3)
    return _both(one)


def fang(metal):
    return path("M34 7L54 17Q48 48 9 57Q32 38 34 7Z", metal) + _gleam("M42 20Q40 38 26 48", 2) + stroke("M33 10L54 20", GILT, 5, rim=1.3) + circle(36, 4, 3,
                                                                                                                                                   None, INK,
                                                                                                                                                   1.6)


def robe(metal):
    cut = path("M24 7H40L51 13L61 36L49 41L44 29L50 58H14L20 29L15 41L3 36L13 13Z", metal)
    return cut + path("M25 8L34 24M39 8L30 22L24 29", None, metal[2], 3) + path("M14 58H50", None, GILT, 3) + rect(20, 28, 24, 7, 1, GOLD) + path("M32 35V56",
                                                                                                                                                  None,
                                                                                                                                                  metal[2], 2)


def pauldron(metal):
    """A cap for the shoulder, and plates that narrow down the arm."""
    return (path("M17 45Q33 39 50 47L45 60Q32 53 22 57Z", metal) + path("M11 34Q33 27 56 37L51 49Q33 40 15 46Z", metal) +
            path("M5 36Q6 7 34 6Q59 8 60 39Q33 25 5 36Z", metal) +
            path("M9 31Q33 21 57 34M16 42Q33 36 51 44", None, GILT, 3) + circle(34, 16, 4.5, GOLD) + _gleam("M13 24Q17 14 25 12"))


def bracelet(metal):
    return (path("M32 12A22 16 0 1 0 32.100 12ZM32 21A14 9 0 1 1 31.900 21Z", metal, fill_rule="evenodd") + _gleam("M14 28Q16 19 26 16") +
            "".join(circle(x, y, 3, GOLD, INK, 1.2) for x, y in ((14, 36), (24, 42), (40, 42), (50, 36))) + path("M32 40V50M29 53H35L32 60Z", GILT, INK, 1.4))


def lamp(metal):
    return (path("M32 4Q43 16 38 26Q36 30 32 30Q26 30 25 24Q24 16 32 4Z", ("FFF0A0", "FF9030")) + path("M12 30H52Q50 44 38 46H26Q14 44 12 30Z", metal) +
            path("M28 46H36L38 54H26Z", metal) + rect(18, 53, 28, 6, 2, GOLD) + _gleam("M18 35Q21 41 27 42"))


def seal(metal):
    return (rect(11, 34, 42, 20, 2, metal) + rect(8, 50, 48, 8, 2, GOLD) + path("M18 34Q17 20 26 16Q24 8 32 7Q42 8 39 17Q48 22 46 34Z", metal) +
            circle(29, 14, 1.6, INK, None, 0) +
            circle(36, 14, 1.6, INK, None, 0) + _gleam("M16 40H34"))


def flower(metal):
    petal = path("M0 2C-13 -6 -10 -22 0 -21C10 -22 13 -6 0 2Z", metal, INK, 1.6)
    return path("M32 40Q30 52 20 60M31 50Q42 44 50 50Q42 58 31 50Z", ("8AD868", "2A7138"), INK, 1.8) + around(6, petal, (32, 25)) + circle(32, 25, 5.5, GOLD,
                                                                                                                                           INK, 1.4)


LEAVES = ("8AD868", "2A7138")


def _bloom(metal):
    """A rose from ahead, about its middle."""
    return (path("M0 17C-18 17 -22 2 -18 -10Q-11 -7 -8 -14Q0 -20 8 -14Q11 -7 18 -10C22 2 18 17 0 17Z", metal) +
            path("M-9 -12Q-14 4 0 8Q14 4 9 -12M-17 -7Q-16 10 0 13M-4 -9Q0 -15 5 -10Q8 -3 0 -2Q-5 -3 -3 -7", None, metal[2], 2))


def rose(metal):
    return (stroke("M32 36Q31 50 25 60", LEAVES[1], 2.6, rim=1.3) + path("M30 49Q40 40 50 46Q44 56 30 52Z", LEAVES) + path("M28 54Q18 46 10 52Q16 60 27 57Z", LEAVES) +
            group(_bloom(metal), at=(32, 23), size=1.1) + _gleam("M17 20Q17 15 19 13"))


def bouquet(metal):
    return ("".join(group(_bloom(metal), at=at, size=.62) for at in ((18, 22), (46, 22), (32, 14), (25, 29), (40, 29))) +
            path("M9 30Q32 44 55 30L38 62H26Z", PAPER) + path("M22 39L29 60M42 39L35 60", None, metal[1], 2) +
            path("M20 50H44M32 50L25 58M32 50L39 58", None, "D8483C", 3.4))


def flower_sea(metal):
    """A heart of roses."""
    places = (15, 20), (49, 20), (26, 13), (38, 13), (12, 32), (52, 32), (32, 25), (22, 42), (42, 42), (32, 36), (32, 52)
    return path("M32 62C4 44 0 24 12 10Q24 2 32 14Q40 2 52 10C64 24 60 44 32 62Z", LEAVES) + "".join(group(_bloom(metal), at=at, size=.46) for at in places)


def talisman(metal):
    return (path("M18 4H46V56L39 61L32 56L25 61L18 56Z", PAPER) + path("M21 7V53M43 7V53", None, metal[1], 2) + circle(32, 15, 5, metal, INK, 1.2) +
            path("M25 25H39M32 22V47M26 32Q32 37 38 32M26 47Q32 39 38 47", None, metal[2], 2.8))


def soul(metal):
    return (path("M34 4Q54 20 49 40Q45 56 31 57Q14 57 14 41Q14 31 22 26Q22 34 27 35Q23 18 34 4Z", metal) +
            path("M33 26Q42 36 39 45Q36 51 31 51Q22 50 23 42Q25 36 33 26Z", ("FFFFFF", metal[0]), None, 0) +
            circle(28, 43, 2, INK, None, 0) + circle(35, 43, 2, INK, None, 0))


def packet(metal):
    return (rect(14, 5, 36, 54, 4, metal) + path("M14 18Q32 40 50 18V9Q50 5 46 5H18Q14 5 14 9Z", metal, INK, 1.6) + circle(32, 29, 7.5, GOLD, INK, 1.6) +
            rect(29.5, 26.5, 5, 5, 0, metal[2], None, 0) +
            path("M22 48H42", None, GILT, 2.6))


def mirror(metal):
    return (path("M28 44H36L37 60H27Z", metal) + circle(32, 26, 21, metal) + circle(32, 26, 15, ("F4FBFF", "90C0E0"), INK, 1.6) +
            path("M23 28Q24 19 32 16M40 34L43 29", None, WHITE, 2.6) +
            "".join(circle(32 + x, 26 + y, 2.2, GOLD, INK, .8) for x, y in ((0, -18), (18, 0), (-18, 0), (0, 18))))


def bell(metal):
    return (circle(32, 8, 5, None, INK, 6) + circle(32, 8, 5, None, GILT, 3) + circle(32, 55, 5, metal) +
            path("M32 12Q47 14 48 34L54 50H10L16 34Q17 14 32 12Z", metal) +
            path("M17 30H47M13 43H51", None, GILT, 3) + _gleam("M23 20Q20 24 20 27"))


def cauldron(metal):
    return (_both(path("M17 48L13 60L22 54Z", metal)) + _both(path("M14 22V10H22V22", None, INK, 6) + path("M14 22V10H22V22", None, GILT, 3)) +
            path("M9 26H55Q57 54 32 55Q7 54 9 26Z", metal) +
            rect(6, 20, 52, 9, 3, GOLD) + path("M24 36L32 32L40 36V44L32 49L24 44Z", metal, INK, 1.4) + _gleam("M14 34Q16 44 23 48"))


def boat(metal):
    return (path("M33 6V40", None, INK, 4) + path("M35 8Q56 18 52 36H35Z", PAPER) + path("M31 14Q18 22 16 36H31Z", ("F07058", "B8322A")) +
            path("M4 40H60Q54 56 44 56H18Q8 56 4 40Z", metal) +
            path("M8 46H56", None, GILT, 2.4) + path("M4 60Q11 55 18 60T32 60T46 60T60 60", None, "58A8E0", 3))


SHELL = "M32 5C46 5 53 28 53 39Q53 59 32 59Q11 59 11 39C11 28 18 5 32 5Z"


def fox_egg(metal):
    """Flames lick up its shell."""
    return (path(SHELL, PAPER) + path("M11 38Q18 42 18 27Q25 34 26 44Q32 36 31 18Q40 30 38 43Q45 38 46 26Q48 38 53 39Q53 59 32 59Q11 59 11 38Z", metal) +
            path("M21 50Q26 54 27 47Q32 54 36 47Q39 54 44 49", None, metal[0], 2.2) + _gleam("M20 22Q22 14 28 11"))


def turtle_egg(metal):
    """It has plates, as its turtle will."""
    return (path(SHELL, metal) + path("M32 18L43 25V37L32 44L21 37V25Z", (metal[0], metal[1]), metal[2], 2.4) +
            path("M32 18V6M43 25L49 20M43 37L52 42M32 44V58M21 37L12 42M21 25L15 20", None, metal[2], 2.4) + path(SHELL) +
            _gleam("M20 18Q23 12 28 10"))


def bird_egg(metal):
    """A feather lies on its speckles."""
    return (path(SHELL, ("FFFFFF", metal[0])) + "".join(circle(x, y, r, metal[1], None, 0) for x, y, r in (
        (24, 18, 2), (37, 14, 1.6), (17, 33, 2.2), (47, 32, 2), (22, 52, 2), (45, 48, 2.4), (33, 55, 1.6))) +
            path("M22 47Q20 28 42 20Q46 38 30 45L22 47Z", metal, INK, 1.6) + path("M18 51L36 28", None, GILT, 2) + _gleam("M19 24Q21 16 25 13"))


def inscription(metal):
    return (path("M14 14Q14 5 32 5Q50 5 50 14V54H14Z", metal) + rect(9, 52, 46, 8, 2, metal) +
            path("M24 18H40M32 14V28M25 34Q32 28 39 34M27 46V38H37V46M32 34V46", None, "FFF0B8", 3))


def jade(metal):
    return (path("M32 3V12M32 48V52M28 52H36L38 62H26Z", ("F07058", "B8322A"), INK, 1.6) +
            path("M32 10A19 19 0 1 0 32.100 10ZM32 22A7 7 0 1 1 31.900 22Z", metal, fill_rule="evenodd") +
            _gleam("M18 27Q20 18 28 15") + "".join(circle(x, y, 1.8, metal[0], None, 0) for x, y in ((32, 43), (20, 34), (44, 34), (41, 18))))


def gourd(metal):
    return (path("M32 25C10 28 8 60 32 60C56 60 54 28 32 25Z", metal) + path("M32 8C22 9 20 24 32 26C44 24 42 9 32 8Z", metal) + rect(28, 3, 8, 7, 2, GOLD) +
            stroke("M24 26H40", "D8483C", 3, rim=1.2) +
            path("M38 27Q48 30 50 40M38 28Q44 34 43 42", None, "D8483C", 2.4) + _gleam("M18 46Q17 38 23 34"))


def cloak(metal):
    return (path("M22 12Q8 34 6 58Q14 54 20 58Q26 54 32 58Q38 54 44 58Q50 54 58 58Q56 34 42 12Z", metal) +
            path("M26 16L20 56M32 18V56M38 16L44 56", None, metal[2], 1.8) +
            path("M18 14Q32 24 46 14Q46 5 32 5Q18 5 18 14Z", ("FFFFFF", "E0DCE8")) + circle(32, 18, 4, GOLD, INK, 1.4))


def totem(metal):
    eye = circle(27, 22, 3.4, WHITE, INK, 1.2) + circle(27.6, 22, 1.4, INK, None, 0)
    return (rect(20, 8, 24, 50, 3, metal) + _both(path("M20 22L4 14L8 32L20 34Z", metal)) + path("M20 8L24 2L28 8L32 1L36 8L40 2L44 8Z", GOLD, INK, 1.4) +
            _both(eye) + path("M25 32Q32 38 39 32L37 36H27ZM20 42H44M20 48H44", metal[2], INK, 1.6))


def cluster(metal):
    crystal = path("M0 0L-7 -8V-26L0 -35L7 -26V-8Z", metal) + path("M0 -35V0M-7 -26L0 -22L7 -26", None, WHITE, 1.2, opacity=.6)
    return group(crystal, at=(24, 54), turn=-32, size=.85) + group(crystal, at=(40, 54), turn=32, size=.85) + group(crystal, at=(32, 57), size=1.3)


def jewel(metal):
    """A gem in a golden setting."""
    return (around(8, path("M-7 -18L0 -29L7 -18Z", GOLD, INK, 1.6), (32, 32)) + circle(32, 32, 20, GOLD) + path(points(8, 15, 0, 32, 32), metal, INK, 1.6) +
            path(points(8, 8, 0, 32, 32), None, WHITE, 1.4, opacity=.7) + _gleam("M24 27L28 23"))


def array(metal):
    """The eight trigrams around yin and yang."""
    night, light = ("3A4152", "1D2230"), metal[0]
    trigrams = (3, 3, 3), (1, 3, 3), (3, 1, 3), (1, 1, 3), (1, 1, 1), (3, 1, 1), (1, 3, 1), (3, 3, 1)  # 1 is a broken line
    rings = "".join(group(path("".join(f"M-5 {-24 + 3.2 * i}H5" if line == 3 else f"M-5 {-24 + 3.2 * i}H-1.4M1.4 {-24 + 3.2 * i}H5" for i, line in enumerate(lines)),
                               None, light, 1.9), at=(32, 32), turn=45 * turn) for turn, lines in enumerate(trigrams))
    return (circle(32, 32, 29, metal) + circle(32, 32, 26.5, night, INK, 1.2) + rings + circle(32, 32, 12, light, INK, 1.4) +
            path("M32 20A12 12 0 0 1 32 44A6 6 0 0 1 32 32A6 6 0 0 0 32 20Z", night[1], None, 0) + circle(32, 26, 1.9, night[1], None, 0) +
            circle(32, 38, 1.9, light, None, 0))


def soul_ring(metal):
    lights = "".join(path(points(4, 7, 3, x, y), ("FFFFFF", GILT), INK, 1.2) for x, y in ((7, 30), (57, 30), (32, 47), (32, 15)))
    return path("M32 14A28 18 0 1 0 32.100 14ZM32 22A20 11 0 1 1 31.900 22Z", metal, fill_rule="evenodd") + lights


def lotus(metal):
    petals = "".join(group(path("M0 0Q-11 -14 0 -33Q11 -14 0 0Z", metal), at=(32, 48), turn=turn) for turn in (-78, 78, -46, 46, -16, 16, 0))
    return path("M8 50Q32 38 56 50Q32 62 8 50Z", ("8AD868", "2A7138")) + petals


def thread(metal):
    """A skein, and its end."""
    return (path("M12 20Q32 8 52 20V44Q32 56 12 44Z", metal) + path("M20 18V46M27 16V49M35 16V49M43 18V46", None, metal[2], 1.8) +
            path("M8 27H56V37H8Z", "D8483C", INK, 1.6) + path("M50 46Q60 50 54 56Q46 60 40 54", None, metal[1], 2.6) + _gleam("M17 22Q24 17 30 17", 1.8))


def scale(metal):
    ridges = "".join(path(f"M{32 - r} {20 + r * .3}Q32 {20 + r * 1.9} {32 + r} {20 + r * .3}", None, metal[2], 2) for r in (8, 14, 20))
    return (path("M32 5Q46 12 57 10Q60 42 32 60Q4 42 7 10Q18 12 32 5Z", metal) + ridges + path("M32 12V52", None, GILT, 2.2) + _gleam("M13 20Q14 30 18 36"))


def incense(metal):
    smoke = path("M32 26Q24 20 32 14Q40 8 33 2M22 30Q16 24 21 18M42 30Q48 24 43 18", None, metal[0], 2.4, opacity=.85)
    sticks = "".join(stroke(f"M{32 + x * .4} 46L{32 + x} 30", "D8483C", 2.4, rim=1) + circle(32 + x, 29, 2, "FFE070", None, 0) for x in (-10, 0, 10))
    return smoke + sticks + path("M10 42H54Q52 58 38 58H26Q12 58 10 42Z", metal) + rect(7, 39, 50, 6, 2, GOLD)


def letter(metal):
    return (rect(10, 8, 44, 48, 3, PAPER) + path("M18 20H40M18 28H46M18 36H36", None, metal[2], 2.4) +
            group(around(5, circle(0, -7, 5, metal, INK, 1.2), (0, 0)), circle(0, 0, 3.4, GOLD, INK, 1), at=(44, 44)))


def hairpin(metal):
    return (stroke("M10 56L40 24", GILT, 3.4, rim=1.4) + group(around(5, path("M0 0Q-8 -6 0 -15Q8 -6 0 0Z", metal, INK, 1.4)), circle(0, 0, 4, GOLD, INK,
        1.2), at=(42, 20)) +
            path("M42 34V42M50 29V40", None, GILT, 1.8) + circle(42, 45, 3, metal, INK, 1.2) + circle(50, 43, 3, metal, INK, 1.2))


def peach(metal):
    return (path("M34 16Q40 4 54 6Q52 17 38 18Z", ("8AD868", "2A7138")) + path("M32 16Q12 8 8 30Q8 50 32 59Q56 50 56 30Q52 8 32 16Z", metal) +
            path("M32 16Q24 30 32 46", None, metal[2], 2) + _gleam("M15 28Q16 20 22 18"))


def sand(metal):
    """A heap of glittering powder in a dish."""
    grains = "".join(circle(x, y, 1.6, metal[0], None, 0) for x, y in ((24, 34), (32, 24), (40, 33), (30, 36), (36, 28), (18, 39), (46, 39)))
    return (path("M10 44Q24 38 32 16Q40 38 54 44Z", metal) + grains + path("M6 42H58Q54 57 40 57H24Q10 57 6 42Z", ("8C7060", "4C3428")) + path("M11 47H53",
        None, GILT, 2) +
            path(points(4, 7, 2.4, 49, 19), "FFF6C0", INK, 1))


def token(metal):
    """A tablet that gives a right."""
    return (path("M32 2V8M26 56L22 63M32 57V63M38 56L42 63", None, "D8483C", 2.8) + path("M20 7H44L50 15V50L32 58L14 50V15Z", metal) +
            path("M22 12H42L45 17V46L32 52L19 46V17Z", None, GILT, 2) + path("M32 19L22 29M32 19L42 29M27 31H37M25 37H39L32 45M28 42L35 49", None, "FFF0B8", 2.8))


def ink(metal):
    """A stick of ink on its stone."""
    return (rect(5, 28, 54, 28, 7, ("78808F", "3A4152")) + path("M12 42A14 8 0 1 0 40 42A14 8 0 1 0 12 42Z", metal, INK, 1.6) +
            group(rect(-6, -20, 12, 36, 2, metal), path("M-3 -12H3M-3 -6H3", None, GILT, 2), at=(42, 26), turn=28))


def chart(metal):
    """A map with a way to its cross."""
    return (path("M6 14L22 8L42 14L58 8V50L42 56L22 50L6 56Z", PAPER) + path("M22 8V50M42 14V56", None, metal[2], 1.4, opacity=.6) +
            path("M13 46Q18 34 27 38Q36 42 36 30", None, metal[1], 3, stroke_dasharray="4 5") + path("M41 18L51 28M51 18L41 28", None, "C8302A", 4.4))


def flag(metal):
    """A pennant on its pole."""
    return (rect(11, 3, 6, 58, 3, "8A5A34") + path("M17 8H58L47 21L58 34H17Z", metal) + path("M17 13H49M17 29H49", None, metal[2], 2) +
            circle(30, 21, 5, GILT, None, 0))


def knot(metal):
    """Two loops of one ribbon."""
    return (path("M26 34L18 60L26 54L30 60L34 38M38 34L46 60L38 54L34 60", metal, INK, 1.6) + _both(path("M30 30Q10 2 6 22Q4 40 30 34Z", metal)) +
            _both(path("M25 28Q14 16 12 23Q12 32 25 31Z", "5A1C18", INK, 1.2)) + circle(32, 31, 6.5, GOLD))


def bubble(metal):
    """What is said."""
    return (path("M12 8H52Q60 8 60 16V38Q60 46 52 46H30L16 58L19 46H12Q4 46 4 38V16Q4 8 12 8Z", (metal[0], metal[0], metal[1])) +
            "".join(circle(x, 27, 3.4, metal[2], None, 0) for x in (19, 32, 45)))


def grass(metal):
    """A sheaf."""
    blade = path("M0 0Q-6 -22 0 -42Q6 -22 0 0Z", metal, INK, 1.4)
    return ("".join(group(blade, at=(32, 46), turn=turn) for turn in (-44, 44, -26, 26, -9, 9)) + path("M26 44L18 60L32 55L46 60L38 44Z", metal, INK, 1.4) +
            rect(23, 39, 18, 7, 3, "D8483C", INK, 1.4))


ITEMS = {shape.__name__: shape for shape in (
    fox_egg, turtle_egg, bird_egg, wing, scroll, blades, fang, robe, pauldron, bracelet, lamp, seal, rose, bouquet, flower_sea, talisman, soul, packet, mirror, bell, cauldron, boat, inscription, jade,
    gourd, cloak, totem, cluster, jewel, array, soul_ring, thread, scale, incense, letter, hairpin, peach, sand, token, ink, chart, flag, knot, grass, bubble)}


def money():
    """One coin for each kind, told apart by its colour and its sign."""
    fist = "M-9 -3Q-9 -9 -4 -9H6Q9 -9 9 -5V2Q9 9 2 9H-2Q-9 9 -9 3ZM-4 -9V-2M1 -9V-2M5 -9V-2"
    flag, hammer = "M-7 10V-10M-7 -9H9L5 -4L9 1H-7", "M-9 -8H5V-1H-9ZM-2 -1V10"
    chest = "M-9 -1V8H9V-1ZM-9 -1Q-9 -8 -3 -8H3Q9 -8 9 -1ZM0 -1V3"
    crown, swords = "M-9 7L-10 -6L-4 0L0 -8L4 0L10 -6L9 7Z", "M-8 -8L8 8M8 -8L-8 8M-9 3L-3 9M9 3L3 9"
    cup = "M-6 -9H6V-3Q6 3 0 3Q-6 3 -6 -3ZM0 3V8M-5 9H5M-6 -7H-10Q-10 -1 -5 -1M6 -7H10Q10 -1 5 -1"
    bolt, flame = "M2 -10L-7 2H0L-2 10L7 -2H0Z", "M0 -10Q9 -1 6 6Q4 10 0 10Q-8 9 -7 2Q-3 4 -3 0Q-3 -6 0 -10Z"
    skull = "M-8 -1A8 8 0 1 1 8 -1L5 4V8H-5V4ZM-3 0V-1M3 0V-1"
    horns, diamond = "M-9 -9Q-8 -2 -4 -3Q0 -5 4 -3Q8 -2 9 -9M-6 0Q-6 9 0 9Q6 9 6 0", "M-6 -8H6L10 -2L0 10L-10 -2ZM-10 -2H10"
    card, ring, arrow = "M-10 -7H10V7H-10ZM-10 -2H10", "M0 -8A8 8 0 1 0 .1 -8ZM0 -3V3M-3 0H3", "M0 -10L8 -1H3V9H-3V-1H-8Z"
    kinds = {19000: (RED, fist), 19007: (ORANGE, points(5, 10, 4)), 19010: (PURPLE, bolt), 19012: (GREEN, flag), 19013: (ORANGE, chest), 19014: (BLUE, flag),
             19015: (GREEN, hammer),
             19016: (RED, crown), 19019: (RED, swords), 19021: (BLUE, cup), 19031: (PURPLE, arrow), 19032: (NIGHT, skull), 19033: (ORANGE, flame),
             19034: (GREEN, ring), 19035: (PURPLE, card),
             19036: (BLUE, card), 19038: (GREEN, horns), 19039: (PINK, diamond)}
    for kind, (color, sign) in kinds.items():
        yield kind, picture(64, 64, circle(32, 32, 27, GOLD), circle(32, 32, 21, color, INK, 1.4), group(path(sign, None, "FFF6D8", 3), at=(32, 32), size=1.15))


def function(ground, *parts):
    return picture(80, 80, group(circle(32, 33, 28.5, ("FFE9A6", "A8752F"), INK, 1.2), circle(32, 33, 25.5, ground, None, 0),
                                 group(*parts, at=(6.4, 7), size=.8), size=1.25))


def functions():
    gold = ("FFF0B0", "EBB741", "A87316")
    jade_tint, ruby = ("D8FFD0", "57B058", "2A7138"), ("FFC0A8", "DB5A48", "95291F")
    sky, violet = ("D8F0FF", "58A8F0", "2358A8"), ("F0DCFF", "A468E0", "5B3194")
    # The grounds.
    teal, dusk, wine, leaf = ("38A0A0", "145058"), ("58648C", "1D2435"), ("C84838", "681C1C"), ("48A870", "1C5440")
    plum, noon, rose, earth = ("9060D0", "3C2070"), ("4890E0", "1C4080"), ("E880B0", "842858"), ("E09040", "84401C")
    yield "dragon", function(teal, heads.dragon(("FFE080", "D89020"), ("FFF8D8", "F0D8A0")))
    yield "beauty", function(rose, group(heads.person(BEAUTIES[0][1]), at=(0, 2)))
    yield "title", function(wine, path("M4 22H16V42H4L10 32ZM60 22H48V42H60L54 32Z", ruby), rect(11, 17, 42, 26, 4, gold),
                            path(points(5, 10, 4.2, 32, 30), ruby, INK, 1.4))
    yield "quiz", function(noon, path("M6 14Q20 8 32 15Q44 8 58 14V50Q44 45 32 52Q20 45 6 50Z", PAPER), path("M32 15V52", None, INK, 1.6),
                           path("M24 25Q25 17 32 18Q41 19 39 27Q37 31 32 33V37", None, "C8382A", 5), circle(32, 45, 3, "C8382A", None, 0))
    yield "egg", function(plum, path("M32 5C46 5 54 28 54 40C54 52 44 59 32 59C20 59 10 52 10 40C10 28 18 5 32 5Z", gold),
                          path("M10 37L20 30L27 40L36 29L44 40L54 34", None, ruby[2], 3.4), _gleam("M19 24Q22 15 27 12", 3))
    yield "cornucopia", function(wine, circle(21, 22, 7, sky), circle(33, 17, 8, gold), circle(44, 23, 7, jade_tint),
                                 path("M4 28H60Q58 54 42 56H22Q6 54 4 28Z", gold), path("M20 40Q32 32 44 40Q32 50 20 40Z", ruby, INK, 1.6))
    yield "expert", function(noon, path("M20 36L14 60L24 55L30 61L32 46L34 61L40 55L50 60L44 36Z", ruby), path(points(10, 24, 20, 32, 25), gold),
                             path("M23 25L30 32L42 18", None, "2F8A3C", 5))
    yield "flower", function(leaf, flower(("FFE4F0", "F080B0", "B83870")))
    yield "packet", function(earth, packet(ruby))
    yield "investment", function(leaf, path("M32 40V22M32 30Q14 30 13 14Q30 13 32 30ZM32 25Q34 8 52 8Q51 26 32 25Z", jade_tint), circle(32, 48, 12, gold),
                                 rect(29, 45, 6, 6, 0, gold[2], None, 0))
    stars = "".join(path(points(4, r, r * .36, x, y), ("FFFFFF", "FFE070"), INK, 1) for x, y, r in (
        (10, 46, 8), (22, 26, 10), (34, 36, 8), (44, 14, 12), (56, 30, 8)))
    yield "veins", function(dusk, path("M10 46L22 26L34 36L44 14L56 30", None, sky[0], 2.6), stars)
    yield "god_power", function(earth, soul(("FFF0A0", "FF9030", "D83818")))
    yield "shield", function(noon, path("M32 4L54 12V32Q52 52 32 60Q12 52 10 32V12Z", gold), path("M32 12L47 18V32Q45 46 32 52Q19 46 17 32V18Z", sky),
                             path(points(5, 10, 4, 32, 32), gold, INK, 1.4))
    yield "looks", function(plum, mirror(gold))
    yield "saddle", function(leaf, path("M8 20Q14 8 24 18Q34 24 44 16Q54 6 58 20Q54 34 46 38L44 56H20L18 38Q10 34 8 20Z", ruby),
                             path("M20 40H44", None, GILT, 4), circle(32, 50, 4, gold, INK, 1.4))
    yield "gourd", function(teal, gourd(violet))
    yield "amulet", function(leaf, jade(gold))
    yield "boar", function(wine, BOSSES[0])
    yield "carriage", function(rose, path("M8 30H56L50 46H14Z", ruby), path("M12 30Q32 -6 52 30Z", ("FFE4F0", "F080B0")), *(
        group(around(8, path("M0 0V-9", None, INK, 2)), circle(0, 0, 9, None, INK, 5), circle(0, 0, 9, None, GILT, 2.4), at=(x, 50)) for x in (19, 45)),
                               *(circle(x, 30, 3.6, gold, INK, 1.2) for x in (14, 26, 38, 50)))
    pips = "".join(circle(x, y, 3.4, "C8382A", None, 0) for x, y in ((14, 28), (30, 28), (22, 36), (14, 44), (30, 44)))
    small_die = group(rect(0, 0, 24, 24, 5, ruby), circle(12, 12, 3.6, WHITE, None, 0), at=(38, 8), turn=16)
    yield "dice", function(leaf, rect(6, 20, 32, 32, 6, ("FFFFFF", "E0D4C0")), pips, small_die)
    yield "clover", function(leaf, path("M32 34Q34 50 42 60", None, INK, 5), path("M32 34Q34 50 42 60", None, jade_tint[1], 2.6),
                             around(4, path("M0 0C-20 -6 -14 -26 0 -18C14 -26 20 -6 0 0Z", jade_tint, INK, 1.6), (32, 30)))
    yield "draw_hall", function(wine, rect(13, 34, 8, 20, 1, ruby), rect(43, 34, 8, 20, 1, ruby), rect(21, 34, 22, 20, 0, PAPER, INK, 1.6),
                                path("M4 36Q16 32 20 22H44Q48 32 60 36Z", gold), path("M14 22Q26 18 32 6Q38 18 50 22Z", gold), rect(8, 54, 48, 6, 2, gold),
                                path(points(5, 8, 3.4, 32, 44), ruby, INK, 1.2))
    yield "rebate", function(plum, *(path(f"M6 {y}A17 7 0 0 1 40 {y}V{y + 7}A17 7 0 0 1 6 {y + 7}ZM6 {y}A17 7 0 0 0 40 {y}", gold) for y in (46, 37, 28)),
                             path("M48 52V24M38 32L48 20L58 32", None, INK, 10), path("M48 52V24M38 32L48 20L58 32", None, jade_tint[1], 6))
    yield "daily_recharge", function(noon, rect(8, 10, 48, 46, 5, PAPER), rect(8, 10, 48, 13, 4, ruby),
                                     path("M13 36Q20 40 24 32Q32 26 40 32Q44 40 51 36Q49 50 40 50H24Q15 50 13 36Z", gold))
    yield "single_recharge", function(leaf, circle(22, 42, 14, gold), circle(42, 42, 14, gold), circle(32, 24, 16, gold),
                                      path("M28 19L33 15V33", None, gold[2], 4.4))
    yield "limited_gift", function(wine, rect(7, 26, 40, 30, 2, violet), rect(4, 18, 46, 10, 2, violet), rect(23, 18, 8, 38, 0, gold, INK, 1.4),
                                   circle(46, 44, 14, PAPER), path("M46 36V44L52 47", None, INK, 3))
    yield "special_gift", function(rose, path("M10 30H54L49 58H15Z", sky), path("M7 22H57V32H7Z", sky),
                                   path("M32 22C18 22 12 12 18 7C24 3 31 13 32 22C33 13 40 3 46 7C52 12 46 22 32 22Z", gold),
                                   path("M32 32V58", None, gold[1], 6))
    yield "exclusive", function(plum, path("M14 28H50V58H14Z", ruby), path("M10 22H54V31H10Z", ruby), path("M32 31V58", None, gold[1], 7),
                                path("M16 22L13 5L24 13L32 3L40 13L51 5L48 22Z", gold))
    yield "rare_fashion", function(noon, robe(("FFFFFF", "F0A0D0", "A83878")), path(points(4, 13, 4.4, 50, 14), ("FFFFFF", "FFE070"), INK, 1.4))
    yield "super_fashion", function(wine, cloak(gold))
    awning = path("M6 28L12 12H52L58 28Q54 35 48 29Q43 35 37 29Q32 35 27 29Q21 35 16 29Q10 35 6 28Z", violet)
    yield "royal_shop", function(plum, path("M10 28H54V58H10Z", PAPER), awning, rect(25, 38, 14, 20, 1, violet),
                                 path("M22 12L20 1L27 6L32 0L37 6L44 1L42 12Z", gold, INK, 1.6))
    yield "seven_days", function(leaf, around(6, circle(0, -20, 8, gold, INK, 1.6), (32, 32)), circle(32, 32, 8, ruby, INK, 1.6))
    yield "podium", function(noon, path("M4 40H22V58H4ZM42 46H60V58H42Z", sky), path("M22 28H42V58H22Z", gold), path(points(5, 12, 5, 32, 14), gold))
    yield "firework", function(dusk, around(10, path("M0 -10V-24", None, GILT, 4), (32, 30)), around(10, circle(0, -27, 3, "FF7060", None, 0), (32, 30), 18),
                               circle(32, 30, 5, WHITE, None, 0), path("M32 40V60", None, "FFF0B0", 2.6))
    yield "door", function(teal, path("M12 58V20Q32 2 52 20V58Z", ruby), path("M32 12V58", None, INK, 2), _both(circle(26, 36, 3.6, gold, INK, 1.2)),
                           *(circle(x, y, 1.8, GILT, None, 0) for x in (18, 46) for y in (24, 32, 40, 48)))
    hammer = group(rect(-17, -10, 34, 20, 4, gold), rect(-20, -12, 7, 24, 2, ruby), rect(13, -12, 7, 24, 2, ruby), at=(26, 22), turn=-40)
    yield "auction", function(earth, hammer, stroke("M34 28L56 52", "8A5A30", 5), rect(8, 50, 30, 8, 2, gold))
    yield "soul", function(plum, soul(sky))
    yield "realm", function(noon, path("M4 52L22 20L32 34L42 14L60 52Z", sky), path("M22 20L17 30L22 33L27 28ZM42 14L36 27L42 31L48 26Z", WHITE, None, 0),
                            path("M2 54Q10 42 18 50Q26 40 36 50Q46 42 52 50Q60 46 62 54Q32 62 2 54Z", ("FFFFFF", "D0DCF0")))
    yield "vip", function(wine, path("M6 18L18 8H46L58 18L32 58Z", gold), path("M6 18H58M18 8L24 18L32 58L40 18L46 8", None, gold[2], 1.8),
                          _gleam("M16 14L24 12"))
    yield "bonfire", function(dusk, stroke("M12 56L52 46M12 46L52 56", "9A5C30", 5),
                              path("M32 4Q50 22 45 38Q42 49 32 49Q18 49 18 36Q18 26 24 20Q25 27 29 27Q27 15 32 4Z", ("FFE070", "F07020", "C83818")))
    yield "herb", function(leaf, grass(jade_tint))
    yield "guild_boss", function(wine, BOSSES[6])
    yield "prayer", function(plum, incense(gold))
    yield "tree", function(noon, stroke("M32 60V34M32 48L22 38M32 44L42 34", "9A5C30", 5), path("M32 4Q46 2 48 13Q60 16 56 28Q54 40 42 38Q32 44 22 38Q10 40 8 28Q4 16 16 13Q18 2 32 4Z",
                           jade_tint), *(circle(x, y, 4.4, gold, INK, 1.4) for x, y in ((20, 22), (33, 14), (45, 25), (31, 31))))
    crown = path("M8 46L4 18L19 31L32 8L45 31L60 18L56 46Z", gold) + rect(8, 45, 48, 10, 3, gold) + "".join(
        circle(x, y, 3.6, ruby, INK, 1.2) for x, y in ((4, 17), (32, 7), (60, 17))) + path("M32 26L38 35L32 43L26 35Z", ruby, INK, 1.2)
    yield "king", function(wine, crown)
    yield "throne", function(noon, path("M15 60V16Q32 2 49 16V60H42V52H22V60Z", gold), path("M21 38V20Q32 10 43 20V38Z", ruby),
                             rect(9, 34, 10, 22, 3, gold), rect(45, 34, 10, 22, 3, gold), rect(18, 38, 28, 9, 2, ruby))
    yield "hot_spring", function(teal, path("M6 40Q32 30 58 40Q54 58 32 58Q10 58 6 40Z", ("E0F8FF", "58B0E0")),
                                 path("M20 32Q14 24 20 18Q26 12 20 5M32 30Q26 22 32 16Q38 10 32 3M44 32Q38 24 44 18Q50 12 44 5", None, WHITE, 4.4, opacity=.9))


def all_icons():
    for name, draw in ITEMS.items():
        yield f"sprites/icons/items/item_{name}.svg", picture(64, 64, draw(BRONZE))
    for kind, drawing in money():
        yield f"sprites/icons/money/{kind}.svg", drawing
    for name, drawing in functions():
        yield f"sprites/icons/functions/function_{name}.svg", drawing
