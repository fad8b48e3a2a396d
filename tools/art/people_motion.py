"""How people move. A limb that hangs swings ahead with a negative x, and outwards with z."""

from figure import SHIFT, both, hopping, keyed, swaying

STAND = both(arm=(4, 0, 11), forearm=(-18, 0, 0), leg=(0, 6, 3))
WITH_POLE = STAND | {"armR": (-10, 48, 2), "forearmR": (-76, 0, 0)}
BREATH = {"chest": (1.6, 0, 0), "head": (-1.5, 2, 0), SHIFT: (0, .6, 0)} | both(arm=(0, 0, 2))
BREEZE = {"hair": (3, 0, 4), "cape": (3, 0, 2)}
STRIDE = {"legR": (22, 20, 9), "shinR": (16, 0, 0), "legL": (-28, 0, -9), "shinL": (28, 0, 0), SHIFT: (0, -4, 0)}
LUNGE = {"legR": (-52, 0, 6), "shinR": (52, 0, 0), "legL": (36, 0, -6), "shinL": (12, 0, 0), SHIFT: (0, -10, 16),
         "hair": (35, 0, 0), "cape": (35, 0, 0)}
CROUCH = both(leg=(-58, 10, 8), shin=(96, 0, 0), arm=(30, 0, 25)) | {SHIFT: (0, -19, 0), "chest": (26, 0, 0)}
ALOFT = both(arm=(15, 0, 70), forearm=(-20, 0, 0)) | {
    "legR": (-65, 0, 5), "shinR": (100, 0, 0), "legL": (12, 0, -4), "shinL": (25, 0, 0), "hair": (50, 0, 0), "cape": (55, 0, 0)}
SEATED = both(leg=(-82, 52, 0), shin=(0, 0, -125), arm=(-22, 0, 16), forearm=(-42, 0, 0)) | {
    SHIFT: (0, -42, 0), "head": (8, 0, 0), "cape": (35, 0, 0)}
# A rider's origin is on the seat, less the height of its hips.
RIDING = both(leg=(-52, 0, 36), shin=(62, 0, -14), arm=(-30, 0, 12), forearm=(-52, 0, 0)) | {"cape": (28, 0, 0)}
FALLEN = both(arm=(0, 0, 60), leg=(0, 0, 12)) | {"root": (-86, 0, 0), "head": (12, 30, 0), SHIFT: (0, 12, 30)}
SWIMMING = both(arm=(-50, 0, 50), forearm=(-30, 0, 0)) | {SHIFT: (0, -22, 0), "hips": (14, 0, 0), "cape": (50, 0, 0)}

# What each job does with its arms: at rest, on guard, and three blows of a start and an end.
SWORD = {
    "rest": STAND | {"handR": (42, 0, 0)},
    "guard": {"armR": (-25, 10, 24), "forearmR": (-55, 0, 0), "handR": (25, 0, 0), "armL": (15, 0, -35),
              "forearmL": (-60, 0, 0), "chest": (6, 12, 0), "head": (-4, -12, 0)},
    "blows": [
        ({"chest": (-8, 55, 0), "armR": (-115, 60, 0), "forearmR": (-55, 0, 0), "head": (0, -40, 0)},
         {"chest": (16, -50, 0), "armR": (-62, -35, 0), "forearmR": (0, 0, 0), "handR": (75, 0, 0), "head": (-8, 38, 0)}),
        ({"chest": (8, -55, 0), "armR": (-70, -55, 0), "forearmR": (-45, 0, 0), "handR": (40, 0, 80), "head": (0, 40, 0)},
         {"chest": (4, 50, 0), "armR": (-92, 55, 0), "forearmR": (0, 0, 0), "handR": (80, 0, 0), "head": (0, -38, 0)}),
        ({"chest": (-20, 10, 0), "armR": (-165, 0, -14), "forearmR": (-30, 0, 0), SHIFT: (0, 30, 0)},
         {"chest": (32, -14, 0), "armR": (-78, 0, 0), "forearmR": (0, 0, 0), "handR": (65, 0, 0), "head": (-22, 10, 0)})],
}
STAFF = {
    "rest": WITH_POLE,
    "guard": WITH_POLE | {"handR": (14, 0, 0), "armL": (-40, 0, -14), "forearmL": (-70, 0, 0), "chest": (4, 14, 0), "head": (0, -14, 0)},
    "blows": [
        ({"chest": (-10, 35, 0), "armR": (-60, 35, 0), "forearmR": (-70, 0, 0)},
         {"chest": (12, -28, 0), "armR": (-85, 20, 0), "forearmR": (-8, 0, 0), "handR": (55, 0, 0), "head": (-6, 24, 0)}),
        ({"chest": (-6, -35, 0), "armL": (25, 0, -35), "forearmL": (-100, 0, 0)},
         {"chest": (10, 38, 0), "armL": (-98, -34, 0), "forearmL": (0, 0, 0), "head": (-6, -34, 0)}),
        ({"chest": (-16, 0, 0), "handR": (55, 0, 0), SHIFT: (0, 22, 0)} | both(arm=(-140, 30, 10), forearm=(-10, 0, 0)),
         {"chest": (20, 0, 0), "handR": (50, 0, 0)} | both(arm=(-90, 0, 0), forearm=(-8, 0, 0)))],
    # How she presents herself: seen from ahead, an arm that strikes would be but its sleeve.
    "pose": {"chest": (4, 14, 0), "armL": (-30, 0, -75), "forearmL": (0, 0, -45), "head": (-6, -12, 0), "legR": (-18, 10, 6), "shinR": (10, 0, 0),
             "legL": (14, 0, -6), "shinL": (8, 0, 0), "hair": (20, 0, 0), "cape": (25, 0, 0)},
}
_AIM = {"chest": (0, 62, 0), "head": (0, -58, 0), "armL": (-90, -62, 0), "forearmL": (0, 0, 0)}
_DRAWN = _AIM | {"armR": (-88, -20, 0), "forearmR": (0, 0, -125)}
_LOOSED = _AIM | {"armR": (-80, 65, 0), "forearmR": (0, 0, -35), SHIFT: (0, -4, -6)}
BOW = {
    "rest": STAND | {"forearmL": (-42, 0, 0)},
    "guard": {"chest": (4, 32, 0), "head": (0, -30, 0), "armL": (-42, -25, -8), "forearmL": (-25, 0, 0),
              "armR": (-10, 0, 22), "forearmR": (-85, 0, 0)},
    "blows": [(_DRAWN, _LOOSED), (_DRAWN | {"handL": (0, 50, 0)}, _LOOSED | {"handL": (0, 50, 0)}),
              (_DRAWN | {SHIFT: (0, 30, 0)}, _LOOSED | {SHIFT: (0, 12, -16)})],
}
BLADES = {
    "rest": STAND | both(hand=(45, 0, 0)),
    "guard": both(arm=(-12, 14, 32), forearm=(-62, 0, 0), hand=(38, 0, 0)) | {"chest": (14, 0, 0), "head": (-12, 0, 0)},
    "blows": [
        SWORD["blows"][0],
        ({"chest": (-8, -55, 0), "armL": (-115, -60, 0), "forearmL": (-55, 0, 0), "head": (0, 40, 0)},
         {"chest": (16, 50, 0), "armL": (-62, 35, 0), "forearmL": (0, 0, 0), "handL": (75, 0, 0), "head": (-8, -38, 0)}),
        (both(arm=(-135, -25, 0), forearm=(-40, 0, 0)) | {"chest": (-14, 0, 0), SHIFT: (0, 24, 0)},
         both(arm=(-55, 70, 0), forearm=(0, 0, 0), hand=(75, 0, 0)) | {"chest": (30, 0, 0), "head": (-24, 0, 0)})],
}
STYLES = {100: SWORD, 101: STAFF, 102: BOW, 103: BLADES}


def _run(rest):
    lean = rest | both(leg=(-10, 0, 2), shin=(48, 0, 0), forearm=(-62, 0, 0)) | {
        "hips": (10, 0, 0), "head": (-8, 0, 0), "hair": (32, 0, 0), "cape": (34, 0, 0), SHIFT: (0, -3, 0)}
    swing = {"legR": (44, 0, 0), "legL": (-44, 0, 0), "armR": (-32, 0, 0), "armL": (38, 0, 0),
             "chest": (0, -10, 0), "head": (0, 8, 0)}
    follow = {"shinR": (40, 0, 0), "shinL": (-40, 0, 0), "hair": (0, 0, 12), "cape": (5, 0, 6)}
    return hopping(swaying(.56, lean, swing, follow), 6)


def _blow(guard, start, end, seconds=.5):
    return keyed(seconds, (0, guard), (.24, guard | start), (.44, guard | LUNGE | end),
                 (.66, guard | LUNGE | end), (1, guard))


def _whirl(guard, turns):
    spread = guard | ALOFT | both(arm=(0, 0, 85), hand=(80, 0, 0)) | {SHIFT: (0, 16, 0)}
    done = {"root": (0, -360 * turns, 0)}
    return keyed(.6 + .2 * turns, (0, guard), (.15, spread | {"root": (0, 40, 0)}), (.8, spread | done), (1, guard | done))


def _pounce(guard, start, end):
    return keyed(.9, (0, guard), (.14, guard | CROUCH), (.4, guard | ALOFT | start | {SHIFT: (0, 70, 6)}),
                 (.54, guard | LUNGE | end), (.78, guard | LUNGE | end), (1, guard))


def _invoke(guard):
    raised = guard | ALOFT | both(arm=(-20, 0, 135)) | {"chest": (-14, 0, 0), "head": (-14, 0, 0), SHIFT: (0, 30, 0)}
    return keyed(.9, (0, guard), (.2, guard | CROUCH), (.45, raised), (.75, raised), (1, guard))


def _greet(rest):
    wave = rest | {"armL": (-20, 0, -125), "head": (0, 0, 9), "chest": (0, 0, -5)}
    keys = [(.2 + .15 * i, wave | {"forearmL": (0, 0, -45 if i % 2 else 10)}) for i in range(5)]
    return keyed(1.5, (0, rest), *keys, (1, rest))


def ceremony_clips():
    """How a couple walks to the altar and bows; a bow takes three seconds."""
    stroll = swaying(1.1, STAND | both(forearm=(-55, 0, 0)), {"legR": (24, 0, 0), "legL": (-24, 0, 0)} | both(arm=(0, 0, 1)),
                     {"shinR": (14, 0, 0), "shinL": (-14, 0, 0)})
    folded = STAND | both(arm=(-48, 34, 6), forearm=(-62, 0, 0))
    bowed = folded | {"hips": (8, 0, 0), "chest": (52, 0, 0), "head": (14, 0, 0), "hair": (-20, 0, 0), "cape": (-20, 0, 0)}
    return {"idle": swaying(2.4, STAND, BREATH, BREEZE), "stroll": stroll,
            "bow": keyed(3, (0, STAND), (.18, folded), (.42, bowed), (.66, bowed), (.86, folded), (1, STAND))}


def folk_clips(rest):
    return {"idle": swaying(2.4, rest, BREATH, BREEZE), "run": _run(rest), "greet": _greet(rest)}


def fighter_clips(style):
    rest, blows = style["rest"], style["blows"]
    guard = STRIDE | style["guard"]
    hurt = guard | {"chest": (-20, 0, 6), "head": (-16, 0, 0), SHIFT: (0, -3, -9)}
    return folk_clips(rest) | {
        "fightidle": swaying(1.1, guard, BREATH | {SHIFT: (0, 1.4, 0)}, BREEZE),
        "attack": _blow(guard, *blows[0]),
        "skill1": _whirl(guard, 1),
        "injure": keyed(.3, (0, guard), (.3, hurt), (1, guard)),
        "die": keyed(.8, (0, guard), (.25, hurt), (.7, FALLEN), (.84, FALLEN | {SHIFT: (0, 18, 30)}), (1, FALLEN)),
        "dead": swaying(1, FALLEN, {}),
    }


def hero_clips(style):
    rest, blows = style["rest"], style["blows"]
    guard = STRIDE | style["guard"]
    picking = CROUCH | both(arm=(-55, 0, 6), forearm=(-20, 0, 0)) | {"chest": (38, 0, 0)}
    gliding = STRIDE | both(arm=(35, 0, 45)) | {"chest": (14, 0, 0), "hair": (60, 0, 0), "cape": (60, 0, 0)}
    flutter = {"hair": (9, 0, 6), "cape": (10, 0, 0)}
    pose = guard | style.get("pose", LUNGE | blows[1][1])
    return fighter_clips(style) | {
        "attack2": _blow(guard, *blows[1]),
        "attack3": _blow(guard, *blows[2], .62),
        "skill2": _pounce(guard, *blows[2]),
        "skill3": _invoke(guard),
        "skill4": _whirl(guard, 2),
        "jump": keyed(.6, (0, CROUCH), (.45, ALOFT | {SHIFT: (0, 64, 0)}), (.85, CROUCH), (1, guard)),
        "takeoff": keyed(.2, (0, rest), (.5, CROUCH), (1, ALOFT)),
        "glide": swaying(.4, gliding, flutter),
        "soar": swaying(.4, ALOFT, flutter),
        "landing": keyed(.25, (0, ALOFT), (.4, CROUCH), (1, rest)),
        "collect": swaying(.8, picking, {"armR": (16, 0, 0), "armL": (-16, 0, 0), "chest": (3, 0, 0)}),
        "sitdown": swaying(3, SEATED, BREATH, BREEZE),
        "mountidle": swaying(2.4, RIDING, BREATH, BREEZE),
        "mountrun": swaying(.5, RIDING | {"chest": (16, 0, 0), "head": (-12, 0, 0), "hair": (45, 0, 0), "cape": (55, 0, 0)},
                            {"chest": (5, 0, 0)}, flutter),
        "swimidle": swaying(1.6, SWIMMING, both(arm=(0, 25, 0)) | {SHIFT: (0, 2, 0)}),
        "swimrun": swaying(.9, SWIMMING | {"hips": (48, 0, 0), "head": (-40, 0, 0)},
                           both(arm=(-55, 0, 0)) | {"legR": (22, 0, 0), "legL": (-22, 0, 0)}, both(arm=(0, 0, 30))),
        "show": keyed(2.2, (0, rest), (.12, guard | blows[0][0]), (.22, guard | LUNGE | blows[0][1]),
                      (.36, guard | ALOFT | {SHIFT: (0, 26, 0), "root": (0, 170, 0)}),
                      (.48, guard | blows[1][0] | {"root": (0, 360, 0)}), (.56, pose | {"root": (0, 360, 0)}),
                      (.8, pose | {"root": (0, 360, 0)}), (1, rest | {"root": (0, 360, 0)})),
    }
