"""Portraits: faces in a box of 64, in the colours of their figures, each before a round ground."""

from drawing import GOLD, INK, around, circle, group, path, picture, stroke
from people import BEAUTIES, FOLK, GODS

DARK, EYE = "241C2C", "FFFFFF"


def _both(part):
    return part + group(part, at=(64, 0), size=(-1, 1))


def _eye(x, y, size=3.2, color=DARK):
    return _both(path(f"M{x - size} {y}A{size} {size * 1.25:.1f} 0 1 0 {x + size} {y}A{size} {size * 1.25:.1f} 0 1 0 {x - size} {y}Z", color, None, 0) +
                 circle(x + .8, y - 1.3, size * .36, EYE, None, 0))


def wolf(fur, pale, eyes="FF4030", horn=False):
    return (path("M10 5L25 16H39L54 5L54 28L61 39L46 46L38 58H26L18 46L3 39L10 28Z", fur) +
            path("M6 39L22 37L32 42L42 37L58 39L45 45L37 57H27L19 45Z", pale, None, 0) + _both(path("M14 13L21 19L14 24Z", "F0A8A0", None, 0)) +
            _both(path("M17 28L28 33L21 36Z", eyes, INK, 1)) + path("M27 46H37L32 53Z", INK, None, 0) + (path("M27 22L32 1L37 22Z", GOLD) if horn else ""))


def fox(fur, pale):
    return (path("M8 4L25 17H39L56 4L57 30L60 38L45 48L37 59H27L19 48L4 38L7 30Z", fur) + _both(path("M13 12L21 19L13 25Z", "F8C0B0", None, 0)) +
            path("M5 38L20 36L32 47L44 36L59 38L45 48L37 59H27L19 48Z", pale, None, 0) + _eye(21, 33) + path("M28 51H36L32 56Z", INK, None, 0))


def turtle(skin, shell):
    """Looks out from under its shell, between its forefeet."""
    return (_both(path("M16 46Q2 46 3 57Q5 62 13 61Q21 58 22 50Z", skin) + path("M5 60V57M9 61V58", None, INK, 1.2)) +
            path("M2 44Q2 5 32 5Q62 5 62 44Q48 51 32 51Q16 51 2 44Z", shell) + path("M3 42Q16 47 32 47Q48 47 61 42", None, GOLD[0], 3) +
            path("M32 9L21 16L23 29H41L43 16ZM21 16L10 19M43 16L54 19M23 29L13 40M41 29L51 40", None, GOLD[0], 2) +
            path("M19 42Q19 29 32 29Q45 29 45 42Q45 50 39 56Q32 61 25 56Q19 50 19 42Z", skin) + _eye(24, 40, 3) +
            path("M24 51Q28 54 32 50.500Q36 54 40 51", None, INK, 1.8) + _both(circle(30, 46, .9, INK, None, 0)))


def bird(feathers, crest):
    return (path("M32 16Q22 4 26 1Q31 4 32 10Q34 0 40 2Q40 8 34 16Z", crest) + path("M9 38A23 22 0 1 1 55 38Q55 60 32 60Q9 60 9 38Z", feathers) +
            path("M14 44Q20 34 32 40Q44 34 50 44Q48 59 32 59Q16 59 14 44Z", "FFF6E0", None, 0) + _eye(21, 35, 3.8) +
            path("M25 41Q32 36 39 41L32 52Z", ("FFC850", "E88818")))


def dragon(scales, belly):
    horn = stroke("M22 20Q14 12 16 2M17 11L9 8", GOLD[0], 3.4)
    return (_both(horn) + _both(path("M12 30L1 24L6 36L2 44L14 42Z", GOLD)) +
            path("M11 32Q11 14 32 14Q53 14 53 32Q53 42 46 46Q44 58 32 58Q20 58 18 46Q11 42 11 32Z", scales) +
            path("M19 47Q22 38 32 38Q42 38 45 47Q43 57 32 57Q21 57 19 47Z", belly, None, 0) + _eye(22, 31, 3.6) + _both(path("M16 24L27 27", None, INK, 2.4)) +
            _both(circle(28, 46, 1.5, INK, None, 0)) + path("M25 52Q32 55 39 52", None, INK, 1.6) + _both(path("M20 49Q10 50 8 60", None, GOLD[0], 2)))


def boar(fur, snout, bristles=INK):
    mane = path("M20 14L22 4L27 11L32 2L37 11L42 4L44 14Z", bristles)
    return (mane + _both(path("M15 24L5 8L24 15Z", fur)) + path("M8 34Q8 12 32 12Q56 12 56 34Q56 58 32 58Q8 58 8 34Z", fur) + _eye(20, 30, 3) +
            _both(path("M13 23L25 26", None, INK, 2.6)) + _both(path("M19 50Q11 48 13 36Q19 40 24 48Z", "FFF6E0", INK, 1.4)) +
            path("M20 45Q20 36 32 36Q44 36 44 45Q44 54 32 54Q20 54 20 45Z", snout) + _both(path("M25.500 45A2 3 0 1 0 29.500 45A2 3 0 1 0 25.500 45Z", INK,
                                                                                                None, 0)))


def golem(stone, glow):
    return (_both(path("M14 26L4 8L24 14Z", glow)) + path("M14 12L32 6L50 12L58 32L50 52L32 60L14 52L6 32Z", stone) +
            path("M14 12L26 22L32 6M50 12L38 22L32 6M26 22H38M6 32L18 36L14 52M58 32L46 36L50 52M18 36L26 22M46 36L38 22M26 58L28 48H36L38 58", None, INK, 1,
                 opacity=.45) +
            _both(path("M16 32L28 36L18 40Z", glow, INK, 1.2)) + path("M22 47H42L38 52H26Z", glow, INK, 1.2) +
            path("M32 13L37 20L32 27L27 20Z", glow, INK, 1.2))


def toadstool(cap):
    return (path("M18 34H46Q50 58 32 59Q14 58 18 34Z", ("FFF8E8", "E0C8A0")) + path("M2 36Q2 5 32 5Q62 5 62 36Q48 43 32 43Q16 43 2 36Z", cap) +
            "".join(circle(x, y, r, "FFF6E0", None, 0) for x, y, r in ((32, 16, 5.5), (14, 26, 4.5), (50, 26, 4.5), (24, 32, 3), (42, 31, 3.4))) +
            _eye(25, 48, 2.6) + circle(32, 53.5, 2, "8F2A1E", None, 0))


def lion(fur, mane):
    return (around(12, circle(0, -25, 7.5, mane), (32, 34)) + path("M10 35A22 22 0 1 1 54 35A22 22 0 1 1 10 35Z", fur) + path("M28 14L32 1L36 14Z", GOLD) +
            _both(path("M13 24Q20 17 27 25Q20 22 13 24Z", mane, INK, 1)) + _eye(22, 32, 4) +
            path("M16 45Q32 34 48 45Q46 57 32 57Q18 57 16 45Z", ("FFE080", "E0A030")) +
            path("M20 48H44Q42 55 32 55Q22 55 20 48Z", "7A1C20", INK, 1.2) + _both(path("M24 48L26 54L28 48Z", "FFFFFF", None, 0)) +
            path("M28 40H36L32 45Z", "C83030", INK, 1.2))


def person(look, woman=True):
    """As the figure's look is: its hair, its robe, and what it wears on its head."""
    hair, robe, trim = (f"{color:06X}" for color in (look.hair, look.robe, look.trim))
    wears = {part.__name__ for part in look.wears}
    parts = []
    if "long_hair" in wears:
        parts.append(path("M14 28Q11 46 15 54H49Q53 46 50 28Z", hair, None, 0))
    parts += [path("M11 56Q17 47 32 47Q47 47 53 56Q44 64 32 64Q20 64 11 56Z", robe, None, 0), path("M26 48L32 57L38 48", None, "FFF8EC", 2.6)]
    if "buns" in wears:
        parts.append(_both(circle(18, 13, 7, hair, None, 0)))
    if "ponytail" in wears or "topknot" in wears:
        parts.append(circle(32, 9, 5.5, hair, None, 0))
    parts += [path("M13 29A19 17 0 1 1 51 29A19 17 0 1 1 13 29Z", hair, None, 0),
              path("M16.500 34A15.500 14.500 0 1 1 47.500 34A15.500 14.500 0 1 1 16.500 34Z", ("FFE4C8", "F8C8A0"), None, 0),
              path("M15 35Q13 15 32 15Q51 15 49 35Q44 29 42 23Q38 28 33 29L32 23Q27 29 22 28L21 25Q19 31 15 35Z", hair, None, 0),
              _eye(25.5, 36, 2.6, "382848"), _both(path("M22 32.500Q25 30.800 28.500 32.500" if woman else "M21.500 31.200Q25 29.600 28.500 31.200", None,
                                                        hair if look.hair < 0x808080 else DARK, 1.2)),
              _both(path("M19 41A2.600 1.500 0 1 0 24.200 41A2.600 1.500 0 1 0 19 41Z", "FF9888", None, 0, opacity=.6 if woman else .3)),
              path("M30 43.500Q32 45 34 43.500", None, "C8584E", 1.2)]
    if "beard" in wears:
        parts.append(path("M21 43Q26 40 32 42Q38 40 43 43Q42 58 32 62Q22 58 21 43ZM29 45Q32 47 35 45Z", hair, None, 0))
    if "cap" in wears or "helmet" in wears:
        steel = "helmet" in wears
        parts.append(path("M13 22Q14 4 32 4Q50 4 51 22Q32 14 13 22Z", ("D8E0EC", "78849C") if steel else f"{look.under:06X}", INK, 1.4) +
                     path("M12 23Q32 13 52 23", None, trim, 4) + circle(32, 4, 3, "E04838", INK, 1))
    if "straw_hat" in wears:
        parts.append(path("M2 24L32 2L62 24Q32 13 2 24Z", ("F0D890", "A87838"), INK, 1.4) + path("M14 15Q32 8 50 15", None, "A87838", 1.6))
    if "mask" in wears:
        parts.append(path("M16.500 39Q32 45 47.500 39Q46 51 32 52Q18 51 16.500 39Z", trim, INK, 1.2))
    if "headband" in wears:
        parts.append(path("M15 25Q32 17 49 25", None, robe, 3))
    if "crown" in wears:
        parts.append(path("M17 20L15 8L23 14L27 5L32 12L37 5L41 14L49 8L47 20Q32 14 17 20Z", GOLD, INK, 1.4) + circle(32, 14, 2.2, robe, INK, .8))
    if "flower" in wears:
        parts.append(around(5, circle(0, -3, 2.4, "FFB0C8", None, 0), (45, 19)) + circle(45, 19, 1.8, "F0C060", None, 0))
    if "pins" in wears:
        parts.append(_both(path("M20 18L10 14M10 15V24", None, "F0C060", 1.8) + circle(20, 18, 2.6, "E04838", INK, .8)))
    return "".join(parts)


BOSSES = (boar(("7888A8", "4A5A78"), ("F0B8B0", "C88888"), ("F0F8FF", "B8CCE8")), golem(("98605A", "5A3430"), ("FFE080", "E04818")), toadstool(("B8A0FF", "4838A0")),
          wolf(("E8F0FF", "A8B8D8"), "FFFFFF", "3090FF", True), lion(("F88860", "C83830"), ("98E8D8", "38A8A0")),
          golem(("78B898", "2A6A58"), ("FFF0A0", "D8A018")), turtle(("C8D090", "7A8A50"), ("8A9A58", "38483C")))
PETS = (fox(("F89048", "D85820"), "FFF6E0"), turtle(("B0E0A0", "78B878"), ("78D0B8", "2A6A70")), fox(("C8E0FF", "80A8E0"), "FFFFFF"),
        turtle(("F8CCA0", "E09868"), ("FFB060", "8A2A20")), bird(("F8A850", "E07020"), ("FFE060", "D83828")), bird(("80B8F8", "3870D0"), ("E0F4FF", "5898E0")))
DRAGONS = (("FF9070", "B83020"), ("FFD8A0", "F0A060")), (("80B0FF", "2858B8"), ("D0E8FF", "90C0F8")), (("FFD870", "C08018"), ("FFF8D0", "F0D890")), (
    ("B890F8", "6038A8"), ("F0E0FF", "D0B0F8")), (("88E0C8", "2A9080"), ("D8FFF0", "A0E8D0"))
NIGHT_SKY, EVENING, MEADOW, BLOSSOM = ("5A6890", "28304C"), ("C84838", "681C1C"), ("C8E8A8", "4E9060"), ("FFD0E0", "B05888")


def medallion(face, ground, size=96):
    """A face before a round ground."""
    return picture(size, size, group(circle(32, 32, 32, ground, None, 0), group(face, at=(6.4, 7), size=.8), size=size / 64))


def all_heads():
    """Those of bosses are sprites of two names, small and big; those of pets are pictures for their card."""
    for index, face in enumerate(BOSSES, 1):
        yield f"sprites/icons/portraits/head_Boss_{index}.svg", medallion(face, EVENING)
    for index, face in enumerate(PETS):
        yield f"and/data/CommonTex/pet_{31001 + index}.svg", picture(128, 128, group(face, size=2))
    for index, colors in enumerate(DRAGONS, 1):
        yield f"sprites/icons/portraits/dragon{index}.svg", medallion(dragon(*colors), NIGHT_SKY)
        yield f"and/data/CommonTex/dragon_god{index}.svg", medallion(dragon(*colors), NIGHT_SKY, 420)
    for index, (_, look) in enumerate(BEAUTIES, 1):
        yield f"sprites/icons/portraits/beauty{index}.svg", picture(96, 96, group(circle(32, 32, 32, BLOSSOM, None, 0), person(look), size=1.5))
    for name, (_, look, is_woman, _) in zip(("elder", "smith", "herbalist", "guard", "merchant"), FOLK):
        yield f"sprites/icons/portraits/head_{name}.svg", picture(96, 96, group(circle(32, 32, 32, MEADOW, None, 0), person(look, is_woman), size=1.5))
    for index, (_, look) in enumerate(GODS, 1):
        yield f"sprites/icons/portraits/god{index}.svg", picture(96, 96, group(circle(32, 32, 32, ("FFE8A0", "B06820"), None, 0), person(look, False),
                                                                               size=1.5))
