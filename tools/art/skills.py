"""The signs of what is learned, each before a ground of its element."""

import heads
import icons
from drawing import GOLD, INK, circle, group, path, picture, points

FIRE, WATER, ICE, LEAF, ROSE, EARTH, NIGHT, VIOLET = (("FFB040", "8C2010"), ("68B8FF", "183878"), ("B0F0FF", "2870A8"), ("70E0C8", "10504C"),
                                                      ("FF98C8", "70204C"), ("FFC870", "7C3C10"), ("A8B8D8", "28344C"), ("D898F8", "4C1C70"))
WHITE, GILT, EMBER = "FFFFFF", ("FFF8D8", "EBB741", "A87316"), ("FFF0A0", "FF9030", "D83818")


def _solid(d, color=WHITE):
    return path(d, color, None, 0)


def _lines(d, wide=4.5):
    return path(d, None, WHITE, wide)


def _thing(shape):
    """What is drawn for a box of 64, small enough for the round ground."""
    return group(shape, at=(11, 10), size=.66)


def signs():
    flame = "M32 8Q50 24 46 40Q42 52 32 52Q18 52 18 38Q18 28 25 21Q26 29 29 29Q28 17 32 8Z"
    crescent = "M37 12A20 20 0 1 0 51 40A16 16 0 0 1 37 12Z"
    person = "M32 14A7 7 0 1 1 31.900 14ZM20 52Q20 31 32 31Q44 31 44 52Z"
    rays = "".join(group(_solid("M-3 -17L0 -25L3 -17Z"), at=(32, 32), turn=45 * i) for i in range(8))
    yield "wave", WATER, _solid("M8 43Q11 16 34 15Q50 15 51 29Q42 22 36 29Q33 36 42 40Q49 42 56 38Q50 51 32 51Q16 51 8 43Z") + path("M16 42Q20 26 32 23",
        None, WATER[1], 2.4)
    yield "flood", WATER, _lines("M10 20Q17 11 24 20T38 20T52 20M8 33Q16 23 24 33T40 33T56 33M12 46Q19 37 26 46T40 46T54 46", 4.5)
    yield "dawn", EARTH, _solid("M18 42A14 14 0 0 1 46 42Z", "FFF4C8") + _lines("M9 42H55M17 50H47") + "".join(
        group(_solid("M-3 -18L0 -27L3 -18Z", "FFF4C8"), at=(32, 41), turn=turn) for turn in (-66, -33, 0, 33, 66))
    yield "moon", NIGHT, _solid(crescent, "FFF4C8") + _solid(points(4, 6, 2.2, 45, 21))
    yield "sun", FIRE, circle(32, 32, 12, "FFF4C8", None, 0) + rays
    yield "wind", LEAF, _lines("M11 26H38Q46 26 46 19Q45 13 38 14M11 34H48Q55 35 54 42Q51 48 45 45M15 42H32Q39 43 37 50")
    yield "rock", EARTH, _solid("M9 47L23 21L31 30L41 13L55 47Z", "FFF4DC") + path("M41 13L37 31L46 47M23 21L27 34", None, EARTH[1], 2)
    yield "feather", LEAF, _solid("M16 50Q11 34 23 22L25 29L30 16L34 22L41 12Q49 8 54 10Q56 19 50 27L42 28L47 32Q42 39 36 42L29 40L32 45Q24 50 16 50Z") + path(
        "M12 54Q24 34 45 18", None, LEAF[1], 2.4)
    yield "eye", VIOLET, _solid("M8 32Q32 8 56 32Q32 56 8 32Z") + circle(32, 32, 9, VIOLET[1], None, 0) + circle(35, 29, 3, WHITE, None, 0)
    yield "heart", ROSE, _solid("M32 51C14 38 10 28 14 20Q22 10 32 21Q42 10 50 20C54 28 50 38 32 51Z")
    yield "spiral", VIOLET, _lines("M32 33Q29 27 36 26Q44 28 41 37Q35 46 25 41Q16 33 22 22Q31 12 43 17Q54 25 50 39Q46 48 37 51", 4)
    yield "paw", EARTH, _solid("M32 30Q44 32 45 42Q44 51 32 47Q20 51 19 42Q20 32 32 30Z") + "".join(
        group(_solid("M0 -7Q5 -6 5 0Q4 6 0 6Q-4 6 -5 0Q-5 -6 0 -7Z"), at=(x, y), turn=turn) for x, y, turn in ((15, 28, -24), (25, 19, -8), (39, 19, 8),
            (49, 28, 24)))
    yield "fang", ICE, _solid("M13 15H29Q30 38 21 52Q12 36 13 15ZM35 15H51Q52 36 43 52Q34 38 35 15Z") + path("M13 22H29M35 22H51", None, ICE[1], 3)
    yield "volcano", FIRE, _solid("M8 51L24 27H40L56 51Z", "5A2418") + path("M27 27L24 42L31 36L35 49L37 27", "FFE070", None,
        0) + _lines("M32 21V11M24 21L17 13M40 21L47 13", 4)
    yield "song", ROSE, _solid("M23 16L48 11V17L23 22Z") + _lines("M24 18V42M47 13V37", 3.4) + _solid(
        "M18 37A6.500 5 0 1 0 18.100 37ZM41 32A6.500 5 0 1 0 41.100 32Z")
    yield "hoof", EARTH, _lines("M20 49V30Q20 15 32 15Q44 15 44 30V49", 8) + "".join(circle(x, y, 1.8, EARTH[1], None, 0) for x, y in ((20, 42), (20, 32),
        (32, 15), (44, 32), (44, 42)))
    yield "ripples", VIOLET, "".join(circle(32, 32, r, None, WHITE, wide) for r, wide in ((6, 4), (14, 3.4), (22, 2.6)))
    yield "shade", NIGHT, group(_solid(person), at=(-8, 0), opacity=.45) + group(_solid(person), at=(8, 0))
    yield "balance", NIGHT, circle(32, 32, 20, WHITE, None, 0) + _solid("M32 12A20 20 0 0 1 32 52A10 10 0 0 1 32 32A10 10 0 0 0 32 12Z", NIGHT[1]) + circle(
        32, 22, 3, NIGHT[1], None, 0) + circle(32, 42, 3, WHITE, None, 0)
    yield "cloud", WATER, _solid("M14 45Q7 42 10 35Q12 29 19 30Q20 18 31 18Q42 18 44 28Q55 27 55 37Q54 45 46 45Z")
    yield "phoenix", FIRE, _solid("M32 11L36 21Q49 14 57 19Q53 35 38 37L43 53L32 45L21 53L26 37Q11 35 7 19Q15 14 28 21Z", "FFF4C8") + circle(32, 19, 1.6,
        INK, None, 0)
    yield "burning_heart", FIRE, _solid(flame, "FFE070") + _solid("M32 47C23 40 21 35 23 31Q27 26 32 32Q37 26 41 31C43 35 41 40 32 47Z", "C83018")
    yield "hammer", NIGHT, group(_solid("M-15 -9H15V7H-15ZM-3.500 7H3.500V30H-3.500Z"), at=(36, 22), turn=40)
    for name, ground, shape in (("fox", FIRE, heads.fox(("FFE0A0", "F08030"), "FFF6E0")), ("shell", LEAF, heads.turtle(("B0E0A0", "78B878"), ("78D0B8",
        "2A6A70"))),
                                ("birds", EARTH, heads.bird(("F8A850", "E07020"), ("FFE060", "D83828"))),
                                ("dragon", WATER, heads.dragon(("FFD870", "C08018"), ("FFF8D0", "F0D890"))),
                                ("soul", VIOLET, icons.soul(("FFFFFF", "C8A0F8", "6038A8"))), ("soulfire", LEAF, icons.soul(EMBER)), ("lamp", NIGHT,
                                    icons.lamp(GILT)),
                                ("lotus", ROSE, icons.lotus(("FFFFFF", "FFC0D8", "D05890"))), ("array", VIOLET, icons.array(GILT)), ("jade", LEAF,
                                    icons.jade(("E8FFE0", "78D088", "2A7138"))),
                                ("wing", WATER, icons.wing(("FFFFFF", "D0E8FF", "6890C8")))):
        yield name, ground, _thing(shape)


def all_skills():
    for name, (middle, rim), sign in signs():
        ground = (f'<radialGradient id="ground" cx="50%" cy="50%" r="50%"><stop offset="0%" stop-color="#{middle}"/>'
                  f'<stop offset="100%" stop-color="#{rim}"/></radialGradient><circle cx="32" cy="32" r="31" fill="url(#ground)"/>\n')
        yield f"sprites/icons/skills/skill_{name}.svg", picture(80, 80, group(ground, sign, circle(32, 32, 30.5, None, "1D2435", 1.5), size=1.25))
