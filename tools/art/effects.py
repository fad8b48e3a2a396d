"""Effects of the world: a handful of shapes of particles, varied by colour and size. The keys are those of docs/pictures.md."""

GOLD, FIRE, BLOOD, JADE, SKY, ICE, VIOLET, DUST, WHITE = (
    "#ffcc50", "#ff7828", "#ff3c48", "#58e890", "#58b4ff", "#98e8ff", "#b478ff", "#e0d0b0", "#ffffff")
GROWING, SHRINKING, SWELLING, STEADY = [[0, .15], [.4, .8], [1, 1]], [[0, 1], [1, .15]], [[0, 0], [.3, 1], [1, 0]], [[0, 1], [1, 1]]
AHEAD = [90, 0, 0]  # turns what would rise to fly forward


def particles(picture, color, shader="Blend", node=None, **fields):
    look = {"shader": shader} | ({"texture": f"Effects/{picture}.svg"} if picture else {})
    colors = fields.pop("colors", [color, color, color + "00"])
    return {**(node or {}), "particles": {"colors": colors, **fields}, "look": look}


def _once(count, seconds, delay):
    return {"loop": False, "duration": seconds, "delay": delay, "rate": 0, "burst": count, "startLifetime": seconds}


def pulsing(color):
    return [color + "00", color, color, color + "00"]


def wave(color, size, seconds=.5, delay=0, picture="ring", height=8, facing="Ground", spin=0):
    """One picture that grows and fades."""
    return particles(picture, color, node={"at": [0, height, 0]}, **_once(1, seconds, delay), startSpeed=0, startSize=size,
                     sizes=GROWING, facing=facing, spin=spin)


def flash(color, size, height=70, delay=0):
    return particles("star", color, node={"at": [0, height, 0]}, **_once(1, .22, delay), startSpeed=0, startSize=size,
                     sizes=SWELLING, randomRotation=True, colors=[WHITE, WHITE, color])


def sparks(color, count, speed, height=70, delay=0, size=16, **fields):
    return particles("star", color, node={"at": [0, height, 0]}, **_once(count, .55, delay),
                     **{"startSpeed": speed, "drag": 3, "startSize": size, "variety": .5, "sizes": SHRINKING,
                        "colors": [WHITE, color, color], "shapeRadius": 10} | fields)


def puffs(color, count, speed, size, delay=0):
    return particles(None, color, node={"at": [0, 18, 0]}, **_once(count, .7, delay), shape="Ring", shapeRadius=20,
                     startSpeed=speed, drag=3, gravity=-60, startSize=size, variety=.4, sizes=GROWING)


def slash(color, size, roll=0, delay=.14, ahead=30):
    def crescent(tint, share):
        return particles("slash", tint, **_once(1, .3, delay), startSpeed=0, startSize=size * share, sizes=[[0, .7], [.3, 1], [1, 1.1]],
                         facing="Ground", spin=120)
    return {"at": [0, 72, ahead], "rotation": [-12, 0, roll], "body": crescent(color, 1), "rim": crescent(WHITE, .86) | {"at": [0, 1, size * .06]}}


def bolts(color, count=1, spread=0, delay=.16, size=26):
    return particles("shard", color, node={"at": [0, 84, 40], "rotation": AHEAD}, **_once(count, .24, delay), shape="Cone",
                     shapeAngle=spread, startSpeed=1100, startSize=size, facing="Velocity", colors=[WHITE, color, color])


def shower(color, radius, size, delay=.25):
    return particles("shard", color, node={"at": [0, 420, 0]}, loop=False, duration=.6, delay=delay, rate=70, shape="Box",
                     shapeScale=[2 * radius, 1, 2 * radius], startSpeed=-1200, startLifetime=.35, startSize=size, facing="Velocity",
                     colors=[color + "00", color, WHITE])


def spikes(color, radius, count, delay=.3):
    return particles("shard", color, **_once(count, .8, delay), shape="Ring", shapeRadius=radius, startSpeed=0, startSize=70, aspect=3.4,
                     variety=.4, facing="Upright", sizes=[[0, .1], [.12, 1], [1, .9]])


def column(color, width, seconds=.9, delay=0):
    return particles("beam", color, "Additive", {"at": [0, width * 1.5, 0]}, **_once(1, seconds, delay), startSpeed=0, startSize=width,
                     aspect=3, facing="Upright", colors=pulsing(color))


def rising(color, radius, rate, picture="star", size=20, speed=90, **fields):
    return particles(picture, color, rate=rate, shape="Cone", shapeRadius=radius, shapeAngle=0, startSpeed=speed, startLifetime=1.3,
                     startSize=size, variety=.5, sizes=SWELLING, colors=[WHITE, color, color], **fields)


def lasting(picture, color, size, spin=0, height=6, facing="Ground", **fields):
    """One picture that stays."""
    return particles(picture, color, node={"at": [0, height, 0]}, duration=3600, rate=0, burst=1, startLifetime=3600, startSpeed=0,
                     startSize=size, spin=spin, facing=facing, colors=[color, color], **fields)


def ripples(color, size, rate=1.2, height=7, facing="Ground", picture="ring", sizes=GROWING, **fields):
    return particles(picture, color, node={"at": [0, height, 0]}, rate=rate, startLifetime=1.3, startSpeed=0, startSize=size, sizes=sizes,
                     facing=facing, colors=pulsing(color), **fields)


def group(*parts, **keys):
    return keys | {f"part{index}": part for index, part in enumerate(parts)}


def hit(color, delay=.22, size=1):
    return [flash(color, 130 * size, delay=delay), sparks(color, 12, 420 * size, delay=delay, size=24)]


def blast(color, size, delay=.35):
    return [wave(color, size, .55, delay), wave(WHITE, size * .7, .4, delay), puffs(color, 14, size, 120, delay),
            sparks(color, 24, size * 1.6, 40, delay, 30, gravity=500)]


def circle(color, size, seconds=1.1):
    return wave(color, size, seconds, picture="runes", spin=70)


def whirl(color, size, turns):
    return [{"rotation": [0, -130 * index, 0], "cut": slash(color, size, 8, .1 + index * .1, 0)} for index in range(turns)]


def _blade_skills(color, size):
    """Three blows of the chain and four skills: the parts at the caster, and those at the target."""
    return [([slash(color, size, -22)], hit(color)),
            ([slash(color, size, 160)], hit(color)),
            ([slash(color, size * 1.2, 75, .2)], hit(color, .28, 1.4) + [wave(color, 220, delay=.28)]),
            (whirl(color, size * 1.7, 4) + [wave(color, 520, .6, .25)], hit(color, .3, 1.3)),
            ([slash(color, size * 1.6, 80, .4)], blast(color, 440, .48)),
            ([circle(color, 300)], [circle(color, 420), shower(color, 140, 30)] + blast(color, 380, .6)),
            (whirl(GOLD, size * 2, 7) + blast(color, 620, .7), hit(GOLD, .5, 1.6))]


def _shooting_skills(color, size, eruption):
    return [([bolts(color, size=size)], hit(color, .32)),
            ([bolts(color, 2, 4, size=size)], hit(color, .32)),
            ([bolts(color, 5, 9, .2, size)], hit(color, .36, 1.4) + [wave(color, 220, delay=.36)]),
            ([circle(color, 280)], [circle(color, 440), *eruption, wave(WHITE, 460, .6, .4)]),
            ([bolts(color, 1, 0, .42, size * 2.4)], blast(color, 420, .55)),
            ([circle(VIOLET, 300), column(VIOLET, 150)], [shower(VIOLET, 150, size)] + blast(VIOLET, 400, .6)),
            (whirl(color, 420, 6) + [spikes(color, 230, 16, .6), wave(color, 640, .6, .6)], hit(color, .6, 1.6))]


# On maps, and around things.
PETALS = {"particles": {"rate": 4, "shape": "Box", "shapeScale": [300, 40, 300], "startSpeed": -36, "startLifetime": 6, "startSize": 13,
                        "variety": .4, "colors": ["#ffc8dc00", "#ffc8dc", "#ffc8dc", "#ffc8dc", "#ffc8dc00"]},
          "look": {"shader": "Blend"}}
FLAMES = {"particles": {"rate": 16, "shape": "Cone", "shapeRadius": 12, "shapeAngle": 8, "startSpeed": 90, "startLifetime": .7, "startSize": 56,
                        "variety": .3, "sizes": [[0, 1], [1, .2]], "colors": ["#ffe090", "#ff8020", "#c0200000"]}}

STEAM = {"particles": {"rate": 3, "shape": "Box", "shapeScale": [380, 1, 380], "startSpeed": 26, "startLifetime": 5, "startSize": 210, "variety": .5,
                       "colors": ["#ffffff00", "#ffffff48", "#ffffff30", "#ffffff00"]},
         "look": {"shader": "Blend", "texture": "Effects/cloud.svg"}}

# Each job's seven, under the id of the first.
JOB_SKILLS = [
    (100, _blade_skills(SKY, 250)),
    (300, _shooting_skills(ICE, 40, [spikes(ICE, 60, 6), spikes(SKY, 150, 12, .42)])),
    (500, _shooting_skills(JADE, 20, [shower(JADE, 150, 20)])),
    (700, _blade_skills(BLOOD, 220)),
]
OTHER_SKILLS = {}
# The chain and the skill of each god: of fire, of the sea, of light.
for _chain, _skill_id, _color in ((6201, 7001, FIRE), (6211, 7002, SKY), (6221, 7003, GOLD)):
    _blows = _blade_skills(_color, 270)
    OTHER_SKILLS |= {_chain: _blows[0], _chain + 1: _blows[1], _chain + 2: _blows[4], _skill_id: _blows[5]}
# Through pets: those that grow with all of them, and the one that each lends.
for _skill_id, _color in ((901, GOLD), (902, FIRE), (903, JADE), (904, VIOLET), (941, FIRE), (942, SKY), (943, ICE), (944, BLOOD), (945, GOLD), (946, JADE)):
    OTHER_SKILLS[_skill_id] = ([bolts(_color, 6, 10, size=50)], blast(_color, 240))
# The god skill in each of its looks: fire from heaven, a wheel of red blades, and ice under the moon.
OTHER_SKILLS |= {
    "1904_1": ([circle(GOLD, 420), column(FIRE, 150, 1.1, .2), shower(FIRE, 130, 34)] + blast(FIRE, 440, .45), hit(FIRE, .45, 1.4)),
    "1904_2": ([circle(BLOOD, 420), *whirl(BLOOD, 400, 7)] + blast(GOLD, 440, .6), hit(BLOOD, .45, 1.4)),
    "1904_3": ([circle(VIOLET, 420), spikes(ICE, 90, 8, .35), spikes(SKY, 180, 16, .45), wave(VIOLET, 440, .7, .45)], hit(ICE, .45, 1.4)),
}

EFFECTS = {
    "portal_effect": group(lasting("runes", SKY, 250, 30), ripples(ICE, 280), rising(ICE, 80, 14, speed=150),
                           lasting("beam", SKY + "90", 170, 0, 150, "Upright", aspect=1.8)),
    "jump_point_effect": group(lasting("runes", GOLD, 150, -40), rising(GOLD, 4, 2, "arrow", 64, facing="Upright")),
    "barrier_effect": group(particles("beam", VIOLET, "Blend", {"at": [0, 100, 0]}, rate=14, shape="Box", shapeScale=[8, 1, 240], startSpeed=0,
                                      startSize=70, aspect=3, facing="Upright", colors=[VIOLET + "00", VIOLET + "70", VIOLET + "00"])),
    "safe_effect": group(lasting("beam", JADE + "a0", 26, 0, 36, "Upright", aspect=2.8), lasting("ring", JADE + "c0", 46, height=4),
                         rising(JADE, 8, .8, size=14, speed=50)),  # many of them stand around a safe area
    "heal_ring_effect": group(lasting("runes", JADE, 260, 20), rising(JADE, 100, 10)),
    "road_arrow_effect": group(lasting("arrow", GOLD, 60)),
    "click_effect": group(wave(JADE, 110), wave(WHITE, 70, delay=.1)),
    "select_effect": group(lasting("brackets", SKY, 140, 50)),
    "select_foe_effect": group(lasting("brackets", BLOOD, 150, 50)),
    "boss_circle_effect": group(lasting("runes", BLOOD, 300, 25), ripples(BLOOD, 340, .7)),

    "hit_effect": group(*hit(GOLD, 0)),
    "burst_effect": group(*blast(FIRE, 260, 0)),
    "appear_effect": group(circle(VIOLET, 200, .8), column(VIOLET, 100, .7)),
    "levelup_effect": group(circle(GOLD, 320, 1.6), column(GOLD, 170, 1.4), wave(WHITE, 400), rising(GOLD, 70, 50, size=32, speed=260, loop=False, duration=1)),
    "jumpdown_effect": group(puffs(DUST, 12, 260, 90), wave(WHITE, 240)),
    "mount_effect": group(puffs(WHITE, 14, 240, 130), sparks(GOLD, 16, 320)),
    "trail_effect": group({"trail": {"time": .35, "width": 26, "colors": [ICE, SKY + "00"]}}),
    "swim_effect": group(ripples(WHITE, 170, 2, 50)),
    "collectitem_effect": group(rising(JADE, 34, 12), ripples(JADE, 130)),
    "playercollect_effect": group(rising(GOLD, 40, 8)),
    "drop_glow_effect": group(lasting("beam", GOLD + "b0", 46, 0, 66, "Upright", aspect=3), rising(GOLD, 20, 4, size=16)),
    "pickup_effect": group(lasting("star", GOLD, 46, 300, 0, "Camera"), {"trail": {"time": .3, "width": 18, "colors": [GOLD, GOLD + "00"]}}),
    "meiyingfuhuo_effect": group(column(JADE, 110), sparks(JADE, 18, 300)),

    # Magic arrays, around the feet.
    "40001": group(lasting("runes", JADE + "a0", 250, 16), ripples(JADE, 250, .8, sizes=STEADY)),
    "40002": group(lasting("trigrams", SKY + "a0", 250, -16), ripples(SKY, 250, .8, sizes=STEADY), rising(ICE, 110, 5)),
    "40003": group(lasting("trigrams", VIOLET + "a0", 210, 20), lasting("compass", GOLD + "a0", 260, -12, height=5),
                   ripples(VIOLET, 250, .8, sizes=STEADY), rising(GOLD, 110, 8)),
    "40011": group(lasting("lotus", "#68f0c0e0", 260, 14), lasting("ring", JADE + "80", 200, height=5), rising(JADE, 110, 7, size=16)),
    "40012": group(lasting("blossom", "#ff90c0e0", 260, -14), ripples("#ffb8d8", 260, .8, sizes=STEADY), rising("#ffa8cc", 110, 9, "petal", 22)),

    "buff_shield": group(lasting("ring", ICE + "b0", 210, 0, 80, "Camera"), rising(ICE, 60, 4)),
    "buff_power": group(lasting("runes", FIRE, 150, 60), rising(FIRE, 44, 10, "shard", 26, 150)),
    "buff_poison": group(rising("#88c828", 34, 7, "ring", 26) | {"at": [0, 50, 0]}),
    "buff_stun": group(particles("star", GOLD, node={"at": [0, 165, 0]}, rate=9, shape="Ring", shapeRadius=32, startSpeed=0, startLifetime=.6,
                                 startSize=30, sizes=SWELLING, spin=200)),
}


def _particle_paths(node, path=()):
    if "particles" in node:
        yield "/".join(path)
    for name, child in node.items():
        if isinstance(child, dict):
            yield from _particle_paths(child, (*path, name))


def _skill(at_caster, at_target):
    """A body is turned about within its actor, hence the angle. The control comes first, for the other component looks for it."""
    nodes = {"objEffect": group(*at_caster, hidden=True), "objEffect2": group(*at_target, hidden=True)}
    return {"layer": "Effect", **nodes,
            "components": {"ParticleEffectControl": {"_EffectType": "Skill", "EffectsLayer0": [*_particle_paths(nodes)]},
                           "SkillEffect3DOwnerTargetAngle": {"baseAngle": 180, "playTime": 1.6, "objEffect": "objEffect", "objEffect2": "objEffect2"}}}


def all_effects():
    for name, effect in EFFECTS.items():  # whoever shows the others gives them a layer
        yield name, {"layer": "Effect"} | effect if name.startswith("buff_") else effect
    for first_id, skills in JOB_SKILLS:
        for skill, parts in enumerate(skills, first_id):
            yield f"skill3d{skill}", _skill(*parts)
    for skill, parts in OTHER_SKILLS.items():
        yield f"skill3d{skill}", _skill(*parts)
