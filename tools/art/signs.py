"""Families of sprites: signs that differ in a colour, a letter or a line."""

from drawing import BLUE, GOLD, INK, NIGHT, PURPLE, RED, circle, group, path, picture, points, rect, stroke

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


def all_signs():
    for family in (grades, trigrams):
        for name, drawing in family():
            yield f"sprites/{family.__name__}/{name}.svg", drawing
