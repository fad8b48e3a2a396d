"""The lady who hands over the story's letter, whole, with the face of a portrait."""

from drawing import GREEN, INK, around, circle, group, path, picture
from heads import person
from people import BEAUTIES

GILT, SILK, RIBBON, SKIN = "F0C060", ("FFFFFF", "E4E0FA", "B8B0E4"), ("F07868", "A82C24"), ("FFE4C8", "F8C8A0")


def _both(*parts):
    return "".join(parts) + group(*parts, at=(300, 0), size=(-1, 1))


def _trim(d, wide=7.4):
    return path(d, None, INK, wide + 3.6) + path(d, None, "9A63D4", wide)


def _blossom(x, y, size):
    return group(around(5, circle(0, -5, 3.8, "F8A8C4", None, 0)), circle(0, 0, 2.4, GILT, None, 0), at=(x, y), size=size)


def _skirt():
    return (_both(path("M118 504Q122 528 146 526V508Z", RIBBON, INK, 2)) +
            path("M118 214Q84 330 54 494Q76 512 98 502Q124 520 150 508Q176 520 202 502Q224 512 246 494Q216 330 182 214Z", ("B89CF0", "7A56C0", "43287E"), INK, 2.6) +
            _both(path("M126 240Q104 370 84 502M136 250Q124 390 116 508", None, "2C1A58", 2, opacity=.45), path("M118 260Q92 390 70 494", None, "E4D4FF", 3, opacity=.5)) +
            path("M57 478Q80 498 100 487Q126 504 150 493Q174 504 200 487Q220 498 243 478", None, GILT, 4) +
            path("M134 222H166L176 470Q150 482 124 470Z", ("FFFFFF", "EDE4FF", "C4B0EC"), INK, 2) + path("M126 452Q150 464 174 452", None, GILT, 3) +
            _blossom(150, 424, 1.3) + _blossom(138, 394, .8) + _blossom(160, 366, .9) +
            path("M146 234L130 344L144 338L150 250L158 360L170 350L156 234Z", RIBBON, INK, 2))


def _chest():
    return (path("M150 124Q114 124 106 146L118 222H182L194 146Q186 124 150 124Z", SILK, INK, 2.4) + path("M134 122H166L150 158Z", SKIN, None, 0) +
            _trim("M168 123Q156 150 132 178") + _trim("M132 123Q146 158 176 206") + path("M129 127Q142 160 170 206", None, "FFE9A6", 1.6) +
            path("M116 206Q150 216 184 206L186 232Q150 242 114 232Z", RIBBON, INK, 2.2) + path("M116 219Q150 229 184 219", None, "FFE9A6", 2))


def _sleeve():
    edge = "M66 344Q96 352 120 316Q136 286 144 250"
    return (path("M124 128Q94 132 84 176Q74 220 62 262Q50 322 66 344Q96 352 120 316Q136 286 144 250L128 226Q118 222 112 196Q118 160 124 128Z", SILK, INK, 2.6) +
            _trim(edge, 5.4) + path("M92 190Q80 250 78 320M104 212Q98 260 94 318", None, "8C80C8", 2, opacity=.6))


def lady(look):
    shawl = path("M92 170Q20 214 32 304Q42 384 12 460Q38 452 48 416Q58 360 50 304Q44 240 96 204Z", ("FFDCE8", "F080B0"), INK, 2)
    hair = (path("M110 40Q72 96 78 190Q66 262 88 330Q104 306 112 262L140 110Z", ("3A4A70", f"{look.hair:06X}"), INK, 2.4) +
            path("M88 120Q80 190 88 262M100 120Q92 190 98 280", None, "6C7FB0", 2, opacity=.6))
    hand = path("M134 232Q146 226 152 234Q152 248 142 250Q132 250 134 232Z", SKIN, INK, 1.6)
    jade = (path("M150 262V282M144 282H156L160 312H140Z", RIBBON, INK, 1.6) + circle(150, 246, 19, ("D8FFD0", *GREEN), INK, 2.2) +
            circle(150, 246, 6, RIBBON[1], INK, 1.6) + path("M138 242Q140 234 148 232", None, "FFFFFF", 2.4, opacity=.8))
    return picture(300, 540, _both(shawl), _both(hair), _skirt(), group(person(look), at=(64, -12), size=2.7), _chest(), _both(_sleeve()), _both(hand), jade)


def letter_lady():
    yield "sprites/storyline/storyline_letter_girl.svg", lady(BEAUTIES[1][1])
