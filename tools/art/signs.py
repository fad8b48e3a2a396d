"""Families of sprites: signs that differ in a colour, a letter or a line."""

from drawing import (BLUE, GOLD, GREEN, GREY, INK, NIGHT, ORANGE, PAPER, PINK, PURPLE, RED, around, circle, group, path, picture, points, rect,
                     stroke)

LETTERS = {  # in a box of 30 x 44
    "A": "M2 43L15 2L28 43M7.500 29H22.500", "B": "M4 2V43M4 2H13C26 2 26 21 13 21H4M13 21C30 21 30 43 13 43H4",
    "S": "M27 9C22 -2 3 0 4 12C5 24 27 20 27 32C27 46 6 47 3 35", "U": "M3 2V28C3 48 27 48 27 28V2",
    "R": "M4 43V2H14C28 2 28 23 14 23H4M14 23L28 43"}


def grades():
    """The grades of pets, gods and beauties."""
    for name, word, colors in (("b1", "B", ("C8E8FF", *BLUE)), ("a1", "A", ("F0DCFF", *PURPLE)), ("s1", "S", ("FFF8D0", "FFD04A", "C8780E")),
                               ("ss1", "SS", ("FFE0C0", "FF8038", "A83410")), ("ur2", "UR", ("FFF0A0", "FF5A70", "8A2CB8"))):
        width, step = (42 if word == "B" else 82), 36
        start = (width - (len(word) - 1) * step - 30) / 2
        lines = "".join(group(path(LETTERS[letter], None, INK, 13), path(LETTERS[letter], None, "FFFFFF", 9.5),
                              path(LETTERS[letter], None, colors, 7.5), at=(start + i * step, 8)) for i, letter in enumerate(word))
        yield f"img_{name}", picture(width, 60 if word == "B" else 62, lines)


def trigrams():
    """Eight of three lines each, from the top; open, closed and lit."""
    for index, lines in enumerate(("111", "011", "101", "001", "110", "010", "100", "000"), 1):
        for state, ground, rim, ink in (("", ("FFF4DC", "E2C48C"), "A8752F", "4A2A12"), ("_closed", NIGHT, "6C7690", "7C869C"),
                                        ("_lit", ("FFE680", "E8861C"), "FFF6C8", "7A1E12")):
            bars = "".join(path("M19 {0}H45".format(y) if whole == "1" else "M19 {0}H28M36 {0}H45".format(y), None, ink, 6)
                           for whole, y in zip(lines, (20, 32, 44)))
            yield f"gua{index}{state}", picture(64, 64, path(points(8, 33, 0, 32, 32), ground, INK, 1.5, transform="rotate(22.5 32 32)"),
                                                path(points(8, 28.5, 0, 32, 32), None, rim, 2, transform="rotate(22.5 32 32)"), bars)


def eggs():
    """Golden eggs of six patterns, whole and broken, standing on the picture's lower edge; the hammer, and the crack that it makes."""
    shell = "M75 8C108 8 134 70 134 118C134 164 108 194 75 194C42 194 16 164 16 118C16 70 42 8 75 8Z"
    gold, shine = ("FFF0A8", "F4B838", "B06A14"), path("M44 62Q54 32 72 26", None, "FFFFFF", 8, opacity=.75)
    lower = "M17 106L34 92L48 112L66 90L84 114L102 92L118 110L133 104Q136 194 75 194Q14 194 17 106Z"
    for index, color in enumerate((RED, GREEN, BLUE, PURPLE, PINK, ORANGE), 1):
        sash = path("M17 104Q75 134 133 104L134 126Q75 156 16 126Z", color, INK, 2)
        badge = group(circle(0, 0, 17, GOLD, INK, 2), path(points(4 + index % 3, 11, 5), color, INK, 1.2), at=(75, 132))
        yield f"img_zjdan{index}", picture(150, 200, path(shell, gold, INK, 3), sash, badge, shine)
        treasure = circle(75, 96, 24, ("FFFFFF", "FFE070"), None, 0, opacity=.8) + path(points(8, 46, 18, 75, 92), ("FFFFFF", "FFE070"), None, 0, opacity=.7)
        shards = path("M22 70L40 58L36 80ZM112 62L130 74L112 82ZM62 40L80 34L76 56Z", gold, INK, 2)
        yield f"img_zjdan{index}_1", picture(150, 200, treasure, shards, path(lower, gold, INK, 3),
                                             path("M19 132Q75 160 131 132L128 150Q75 178 22 150Z", color, INK, 2))
    yield "egg_hammer", picture(120, 120, stroke("M58 56L104 106", "A8682C", 9), group(rect(-34, -17, 68, 34, 6, GOLD, INK, 2.4),
                                                                                       rect(-38, -20, 12, 40, 4, RED, INK, 2),
                                                                                     rect(26, -20, 12, 40, 4, RED, INK, 2), at=(48, 44), turn=-42))
    yield "egg_crack", picture(90, 70, stroke("M45 4L38 20L50 30L40 44L48 64M38 20L20 14L6 24M50 30L68 22L84 30M40 44L24 50L14 62", "5A2C08", 2.6, "FFF6D0",
                                              1.2))


def stamps():
    """In place of a button: claimed, reached, not reached yet; and on the round button of the dragon gods."""
    for name, color, mark in (("img_flylqzhang", "C8382A", "M24 42L37 54L58 28"), ("img_yidacheng", "2F8A3C", points(5, 20, 8.5, 40, 41)),
                              ("img_weidacheng", "7A7468", "M40 26V42L51 48")):
        ring = circle(40, 40, 35, "F8ECD2", color, 5, fill_opacity=.75) + circle(40, 40, 28, None, color, 1.6)
        yield name, picture(60, 60, group(ring, path(mark, color if "Z" in mark else None, color, 3 if "Z" in mark else 7), at=(6, -1.5), turn=10, size=.645))
    sun = path(points(12, 30, 19, 36, 36), GOLD, INK, 1.6) + circle(36, 36, 13, ("FFFFFF", "FFE070"), INK, 1.6)
    robe = path("M24 12L8 22L14 36L20 33V60H52V33L58 36L64 22L48 12L36 22Z", PURPLE, INK, 2) + path("M24 12L36 30L48 12", None, "FFE9A6", 3)
    yield "img_ls_juexing", picture(72, 72, sun)
    yield "img_ls_huanhua", picture(72, 72, robe)
    yield "img_ls_quxiao", picture(72, 72, robe, stroke("M14 58L58 14", "FF6A52", 5))


def _flag(color, *emblem):
    return (stroke("M7 4V34", "C9803A", 2.4, rim=1.2) + path("M8 4H32L27 12L32 20H8Z", color, INK, 1.3) + group(*emblem, at=(17, 12)) +
            circle(7, 3, 2, GOLD, INK, .8))


def war_flags():
    """What became of a column, beside which of the three it was; and the crests of places."""
    up, cross = path("M0 5V-4M-4 -1L0 -5L4 -1", None, "FFFFFF", 2.2), path("M-4 -4L4 4M4 -4L-4 4", None, "FFFFFF", 2.2)
    yield "zhanling", picture(38, 38, _flag(GREEN, up))
    yield "shiqu", picture(38, 38, _flag(GREY, cross))
    yield "beizhanling", picture(38, 38, _flag(RED, up))
    dragon = path("M-6 4Q-7 -5 0 -4Q6 -3 4 1Q2 4 -1 1", None, INK, 1.8) + circle(4.5, -4, 1.4, INK, None, 0)
    for name, color in (("shenlong", ("FFFFFF", "C8D0E0")), ("qinglong", ("8CE08C", "2F8A48")), ("huanglong", ("FFE070", "D89018"))):
        yield name + "qi", picture(38, 38, _flag(color, dragon))
        yield name + "qilv", picture(38, 38, circle(19, 19, 18.5, ("6FD45C", "21702F"), None, 0), group(_flag(color, dragon), at=(3, 4), size=.84))
    for name, color in (("lvj", GREEN), ("hongj", RED)):
        yield "img_dqxf" + name, picture(36, 40, path("M18 2L33 7V20Q32 32 18 38Q4 32 3 20V7Z", color, INK, 1.6),
                                         path("M18 6L29 10V20Q28 29 18 34Q8 29 7 20V10Z", None, "FFE9A6", 1.6),
                                         path(points(5, 8, 3.4, 18, 20), GOLD, INK, 1))


def tab_signs():
    """Those of the welfare window, dim and bright: gifts of the day, sign-in, levels, time online, found again, bulletin, code, and two spare ones."""
    gift = rect(9, 20, 26, 18, 2) + rect(7, 13, 30, 8, 2) + path("M22 13V38M22 13Q10 12 13 5Q20 3 22 13Q24 3 31 5Q34 12 22 13Z")
    calendar = rect(7, 9, 30, 29, 3) + path("M7 18H37M14 5V12M30 5V12M15 28L20 33L30 23")
    steps = path("M6 38V29H15V21H24V13H33V38ZM28 8L33 3L38 8")
    clock = circle(22, 22, 16) + path("M22 12V22L29 26")
    found = path("M10 14A15 15 0 1 1 8 28M10 5V15H20") + path("M22 15V23H28")
    board = rect(8, 8, 28, 30, 2) + path("M13 16H31M13 23H31M13 30H24M16 4V11M28 4V11")
    code = path("M5 14H39V20A3 3 0 0 0 39 26V32H5V26A3 3 0 0 0 5 20ZM15 14V32M21 20H33M21 26H30")
    star, crown = path(points(5, 18, 7.5, 22, 23)), path("M6 34L4 12L14 20L22 7L30 20L40 12L38 34Z")
    for index, sign in enumerate((gift, calendar, steps, clock, found, board, code, star, crown)):
        for digit, color in ((1, "9A7450"), (2, "FFF3D0")):
            lines = sign.replace(f'stroke="#{INK}" stroke-width="1.8"', f'stroke="#{color}" stroke-width="3"')
            edge = sign.replace('stroke-width="1.8"', 'stroke-width="5.6"')
            yield f"img_fulitilte{index}{digit}", picture(44, 44, edge if digit == 2 else "", lines)


def results():
    """Who won, what is over, and the stars of a victory."""
    laurel = path("M60 6C30 14 14 40 22 70M60 6C90 14 106 40 98 70", None, "FFE9A6", 3) + "".join(
        group(path("M0 0Q10 -8 18 0Q10 8 0 0Z", GOLD, INK, 1.2), at=(x, y), turn=turn) for x, y, turn in (
            (22, 66, -120), (20, 50, -100), (25, 35, -75), (36, 21, -50), (98, 66, -60), (100, 50, -80), (95, 35, -105), (84, 21, -130)))
    swords = stroke("M40 66L76 26M80 66L44 26", "E6ECF5", 5) + stroke("M44 54L54 64M76 54L66 64", "EBB741", 4)
    shield = path("M60 22L82 30V46Q80 62 60 70Q40 62 38 46V30Z", BLUE, INK, 2.4) + path(points(5, 13, 5.4, 60, 46), GOLD, INK, 1.4)
    yield "word_gongfangsheng", picture(120, 78, laurel, swords)
    yield "word_shoufangsheng", picture(120, 78, laurel, shield)
    for name, color in (("img_jieshuhuodong", PURPLE), ("img_tiaozhanjieshu", RED)):
        tail = path("M4 22H62L52 40L62 58H4L16 40Z", (color[1], color[1]), INK, 2)
        yield name, picture(420, 74, tail, group(tail, at=(420, 0), size=(-1, 1)), rect(36, 8, 348, 50, 8, color, INK, 2.4),
                            rect(42, 13, 336, 40, 5, None, "FFE9A6", 1.6),
                            *(path(points(4, 9, 3.4, x, 33), GOLD, INK, 1.2) for x in (60, 360)))
    for name, color, line in (("xx", ("FFF4A8", "FFC030", "E07810"), "7A3A0C"), ("xxwxz", ("7C7466", "5A5246"), "2E281E")):
        yield "img_jsslxj_" + name, picture(96, 96, path(points(5, 44, 19, 48, 51), color, line, 4),
                                            path(points(5, 30, 13, 48, 51), None, "FFFFFF", 2, opacity=.5 if name == "xx" else .12))


def floors():
    """A floor of the tower behind its seal, and a cleared one."""
    roof = path("M10 58Q34 52 44 24H116Q126 52 150 58L142 66H18Z", ("5C6E9C", "343E62"), INK, 2.4) + path("M44 24H116L110 14H50Z", GOLD, INK, 2)
    walls = rect(28, 66, 104, 44, 2, ("F8ECD2", "D8C094"), INK, 2.2) + path("M66 110V78Q80 66 94 78V110Z", ("8A2C20", "4A1810"), INK, 2)
    chains = "".join(stroke(line, "B9C0CC", 5) for line in ("M22 36L138 108", "M138 36L22 108"))
    lock = path("M70 72V62Q70 52 80 52Q90 52 90 62V72", None, INK, 8) + path("M70 72V62Q70 52 80 52Q90 52 90 62V72", None, "D8DCE4", 4.4) + rect(62, 70, 36, 28,
                                                                                                                                                 4, GOLD, INK,
                                                                                                                                                 2.2) + circle(
        80, 82, 4, INK, None, 0)
    yield "img_fang", picture(160, 116, group(roof, walls, opacity=.7), chains, lock)
    yield "img_fubenyitongguan1", picture(96, 96, circle(48, 48, 42, "F8ECD2", "2F8A3C", 6, fill_opacity=.75),
                                          stroke("M28 50L43 64L70 34", "57B058", 8, "1F5A2A"))


def wedding_signs():
    """The ceremony and the banquet begin; a time at which a wedding is held, or booked; comments that fly over it, on and off."""
    heart = "M0 14C-22 0 -18 -16 -8 -16C-3 -16 0 -12 0 -9C0 -12 3 -16 8 -16C18 -16 22 0 0 14Z"
    double = group(path(heart, ("FF9AA8", "D02848"), INK, 2), at=(19, 22), turn=-12) + group(path(heart, ("FFC0C8", "E04868"), INK, 2), at=(39, 24), turn=12)
    cup = path("M8 6H26Q26 22 17 24Q8 22 8 6ZM17 24V33M10 34H24", GOLD, INK, 2)
    yield "word_ksbt1", picture(58, 42, double)
    yield "word_hyksl1", picture(58, 42, group(cup, at=(2, 4), turn=-8), group(cup, at=(25, 0), turn=8))
    yield "img_hlz", picture(48, 48, group(path(heart, ("FF9AA8", "D02848"), INK, 1.8), at=(24, 25), size=1.15))
    yield "img_yyy", picture(48, 48, rect(7, 10, 34, 32, 4, PAPER, INK, 1.8), rect(7, 10, 34, 10, 4, RED, INK, 1.8),
                             group(path(heart, RED, INK, 2), at=(24, 32), size=.5))
    bubble = path("M6 8H42Q46 8 46 12V30Q46 34 42 34H22L12 43V34H6Q2 34 2 30V12Q2 8 6 8Z", ("FFFAF0", "EAD6AE"), INK, 1.8) + path("M10 17H36M10 25H28", None,
                                                                                                                                  "A8752F", 3)
    yield "img_wqkdmu", picture(50, 46, bubble)
    yield "img_wqgdmu", picture(50, 46, group(bubble, opacity=.6), stroke("M8 40L42 6", "E04838", 4))


def portrait_frames():
    """Round frames for a portrait of 84, and bubbles for what their owner says."""
    wave, petal = path("M-9 4Q-6 -7 0 -9Q6 -7 9 4Q4 0 0 3Q-4 0 -9 4Z", ("A7D2FF", "3F86D8"), INK, 1), circle(0, 0, 4.6, ("FFD0E0", "E871B0"), INK, .8)
    ray = path("M-4 4L0 -10L4 4Z", GOLD, INK, 1)
    for index, (color, count, part) in enumerate(((("A7D2FF", "1F4E98"), 8, wave), (("FFCBE6", "9C2F6B"), 18, petal), (("FFF0B0", "A87316"), 16, ray)), 1):
        ornament = "".join(group(group(part, at=(0, -41)), turn=360 * i / count) for i in range(count))
        yield f"headIcon_kuang0{index}", picture(100, 100, group(ornament, circle(0, 0, 38, None, INK, 8), circle(0, 0, 38, None, color, 5), at=(50, 50)))
    for index, (ground, line, part) in enumerate(((("E8F4FF", "B8DCF8"), "3F86D8", wave), (("FFF2F6", "FFD0E0"), "D0588C", petal),
                                                  (("FFF8DC", "FFE090"), "B87A1C", ray)), 2):
        yield f"img_ltqp{index}", picture(270, 56, path("M21 3H256Q267 3 267 14V42Q267 53 256 53H21Q11 53 11 43V26L2 17L11 14Q11 3 21 3Z", ground, line, 2.4),
                                          group(part, at=(255, 11), size=1.2), border="28 26 30 20")


def pet_signs():
    """The races of pets, and the card that bears a pet's picture, grade, name and stars."""
    paw = circle(0, 5, 6, "FFFFFF", None, 0) + "".join(circle(x, y, 3, "FFFFFF", None, 0) for x, y in ((-8, -2), (-3, -7), (3, -7), (8, -2)))
    shell = path(points(6, 10, 0), "FFFFFF", None, 0) + path("M0 -10V10M-9 -5L9 5M-9 5L9 -5", None, "2A7138", 1.6)
    wing = path("M-9 7Q-10 -8 10 -10Q8 -4 4 -3Q7 1 1 3Q3 7 -9 7Z", "FFFFFF", None, 0)
    flame = path("M0 -11Q9 -2 6 6Q3 11 0 11Q-8 10 -7 2Q-4 4 -3 1Q-3 -6 0 -11Z", "FFFFFF", None, 0)
    for index, (color, sign) in enumerate(((ORANGE, paw), (GREEN, shell), (BLUE, wing), (PURPLE, flame)), 1):
        yield f"pet_race{index}", picture(36, 36, circle(18, 18, 16.5, color, INK, 1.6), circle(18, 18, 14, None, "FFE9A6", 1.2),
                                          group(sign, at=(18, 18), size=.85))
    yield "img_my_yq1", picture(160, 210, rect(2, 2, 156, 206, 12, ("8A5A30", "5A3318"), INK, 2.4),
                                rect(7, 7, 146, 196, 8, ("FFFAF0", "EAD6AE"), "E2BE78", 2.4),
                                path("M8 142H152", None, "C7A874", 1.6), rect(13, 13, 134, 126, 6, ("CDE6F4", "F6E6C8"), "C7A874", 1.2),
                                path("M13 120Q44 96 80 116Q112 98 147 118V136Q147 139 144 139H16Q13 139 13 136Z", (
                                    "A8D0A0", "7CB488"), None, 0))


def pairs():
    """Signs that stand for one of two: yang and yin, him and her, a fight on this server or across servers, the fire lit or out."""
    charm = path("M12 4H52V54L44 60L32 56L20 60L12 54Z", ("FFF4C8", "F0C868"), INK, 2) + path("M16 8H48V52", None, "C8382A", 1.4)
    sun = circle(32, 29, 8, ("FF9A60", "D83820"), INK, 1.4) + around(8, path("M0 -11V-15", None, "D83820", 2.6), (32, 29))
    moon = path("M37 14A16 16 0 1 0 45 40A18 18 0 0 1 37 14Z", ("8CB4F0", "2C4CA8"), INK, 1.6) + path(points(4, 5, 1.8, 41, 25), "2C4CA8", None, 0)
    yield "btn_gwsj_yang", picture(64, 64, charm, sun)
    yield "btn_gwsj_yin", picture(64, 64, charm, moon)
    yield "img_tdxb1", picture(32, 32, circle(16, 16, 15, BLUE, INK, 1.4), path("M13 24A5.500 5.500 0 1 1 13.100 24ZM17 15L24 8M18 8H24V14", None, "FFFFFF",
                                                                                2.6))
    yield "img_tdxb2", picture(32, 32, circle(16, 16, 15, PINK, INK, 1.4), path("M16 17A5.500 5.500 0 1 1 16.100 17ZM16 17V27M11.500 22.500H20.500", None,
                                                                                "FFFFFF", 2.6))
    swords = path("M9 9L24 24M27 9L12 24", None, "FFFFFF", 3) + path("M21 26L26 21M10 21L15 26", None, "FFE684", 2.6)
    yield "img_zyPK", picture(36, 36, circle(18, 18, 17, RED, INK, 1.4), swords)
    yield "img_kfPK", picture(36, 36, circle(18, 18, 17, PURPLE, INK, 1.4), circle(18, 18, 13, None, "DDBEFF", 1.4),
                              path("M5 18H31M18 5Q8 18 18 31Q28 18 18 5", None, "DDBEFF", 1.2), swords)
    fire = path("M36 6Q58 26 52 46Q48 60 36 60Q20 60 18 44Q17 32 26 24Q27 32 32 33Q30 18 36 6Z", ("FFD860", "F07020", "C83818"), INK,
                2) + path("M36 34Q46 44 42 52Q40 57 36 57Q28 56 28 48Q29 42 36 34Z", "FFF0A0", None, 0)
    logs = stroke("M16 66L56 58M16 58L56 66", "9A5C30", 5)
    yield "guanbikaohuo", picture(72, 72, logs, fire)
    yield "kaishikaohuo", picture(72, 72, logs, path("M30 50Q22 42 32 34Q42 26 34 14M44 50Q38 44 46 36Q52 28 46 22", None, "8B919C", 5),
                                  path("M30 50Q22 42 32 34Q42 26 34 14M44 50Q38 44 46 36Q52 28 46 22", None, "E0E4EC", 2.4))


def crests():
    """Those of the gods, on the banner when the hero turns into one; and the sign of the highest rebirth."""
    flame, wave, sun = (path("M0 -13Q11 -2 7 8Q4 13 0 13Q-9 12 -8 2Q-4 5 -3 1Q-3 -6 0 -13Z", ("FFE070", "E04820"), INK, 1.6),
                        path("M-14 6Q-10 -12 2 -11Q12 -9 10 0Q5 -5 1 0Q4 6 14 5Q8 13 -2 11Q-9 11 -14 6Z", ("C8E8FF", "2868C8"), INK, 1.6),
                        path(points(8, 13, 7.5), GOLD, INK, 1.6) + circle(0, 0, 4.5, "FFFFFF", INK, 1))
    for index, (color, sign) in enumerate(((RED, flame), (BLUE, wave), (("F4D070", "B87A1C"), sun)), 1):
        wing = path("M56 20Q40 2 6 6Q18 14 10 18Q24 20 18 28Q36 28 56 24Z", color, INK, 1.6) + path("M50 19Q38 10 20 10M50 22Q40 18 26 20", None, "FFF3DA", 1.4)
        yield f"god_name{index}", picture(160, 40, wing, group(wing, at=(160, 0), size=(-1, 1)), circle(80, 20, 18.5, NIGHT, "FFE9A6", 2),
                                          group(sign, at=(80, 20)))
    yield "zhuanMax", picture(72, 72, stroke("M12 58H60M12 48L7 18L25 32L36 10L47 32L65 18L60 48Z", "FFE9B8", 6, "5A3318", 1.5))


def torches():
    """A flame that flickers, in six pictures."""
    for index, (lean, high) in enumerate(((-3, 6), (2, 2), (5, 8), (1, 4), (-5, 9), (-2, 3)), 1):
        flame = path(f"M{22 + lean} {high}Q38 22 34 38Q32 50 22 50Q11 50 9 38Q7 28 14 21Q16 28 19 27Q17 15 {22 + lean} {high}Z",
                     ("FFD860", "F07020", "C83818"), INK, 1.6)
        yield f"tower_flame{index}", picture(44, 54, flame, path(f"M{22 + lean / 2} 28Q29 36 26 43Q24 47 21 47Q15 46 15 40Q16 34 {22 + lean / 2} 28Z", "FFF0A0", None, 0))


FAMILIES = (grades, trigrams, eggs, stamps, war_flags, tab_signs, results, floors, wedding_signs, portrait_frames, pet_signs, pairs, crests, torches)
ICONS = (portrait_frames,)  # pictures as well


def all_signs():
    for family in FAMILIES:
        for name, drawing in family():
            yield f"sprites/{'icons/' * (family in ICONS)}{family.__name__}/{name}.svg", drawing
