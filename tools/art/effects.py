"""Effects: a handful of shapes of particles, varied by colour and size. The keys are those of docs/pictures.md."""

GOLD, FIRE, BLOOD, JADE, SKY, ICE, VIOLET, DUST, WHITE = (
    "#ffcc50", "#ff7828", "#ff3c48", "#58e890", "#58b4ff", "#98e8ff", "#b478ff", "#e0d0b0", "#ffffff")
GROWING, SHRINKING, SWELLING = [[0, .15], [.4, .8], [1, 1]], [[0, 1], [1, .15]], [[0, 0], [.3, 1], [1, 0]]
AHEAD = [90, 0, 0]  # turns what would rise to fly forward


def _particles(picture, color, shader="Blend", node=None, **fields):
    look = {"shader": shader} | ({"texture": f"Effects/{picture}.svg"} if picture else {})
    colors = fields.pop("colors", [color, color, color + "00"])
    return {**(node or {}), "particles": {"colors": colors, **fields}, "look": look}


def _once(count, seconds, delay):
    return {"loop": False, "duration": seconds, "delay": delay, "rate": 0, "burst": count, "startLifetime": seconds}


def _pulsing(color):
    return [color + "00", color, color, color + "00"]


def wave(color, size, seconds=.5, delay=0, picture="ring", height=8, facing="Ground", spin=0):
    """One picture that grows and fades."""
    return _particles(picture, color, node={"at": [0, height, 0]}, **_once(1, seconds, delay), startSpeed=0, startSize=size,
                      sizes=GROWING, facing=facing, spin=spin)


def flash(color, size, height=70, delay=0):
    return _particles("star", color, node={"at": [0, height, 0]}, **_once(1, .22, delay), startSpeed=0, startSize=size,
                      sizes=SWELLING, randomRotation=True, colors=[WHITE, WHITE, color])


def sparks(color, count, speed, height=70, delay=0, size=16, **fields):
    return _particles("star", color, node={"at": [0, height, 0]}, **_once(count, .55, delay),
                      **{"startSpeed": speed, "drag": 3, "startSize": size, "variety": .5, "sizes": SHRINKING,
                         "colors": [WHITE, color, color], "shapeRadius": 10} | fields)


def puffs(color, count, speed, size, delay=0):
    return _particles(None, color, node={"at": [0, 18, 0]}, **_once(count, .7, delay), shape="Ring", shapeRadius=20,
                      startSpeed=speed, drag=3, gravity=-60, startSize=size, variety=.4, sizes=GROWING)


def slash(color, size, roll=0, delay=.14, ahead=30):
    def crescent(tint, share):
        return _particles("slash", tint, **_once(1, .3, delay), startSpeed=0, startSize=size * share, sizes=[[0, .7], [.3, 1], [1, 1.1]],
                          facing="Ground", spin=120)
    return {"at": [0, 72, ahead], "rotation": [-12, 0, roll], "body": crescent(color, 1), "rim": crescent(WHITE, .86) | {"at": [0, 1, size * .06]}}


def bolts(color, count=1, spread=0, delay=.16, size=26):
    return _particles("shard", color, node={"at": [0, 84, 40], "rotation": AHEAD}, **_once(count, .24, delay), shape="Cone",
                      shapeAngle=spread, startSpeed=1100, startSize=size, facing="Velocity", colors=[WHITE, color, color])


def shower(color, radius, size, delay=.25):
    return _particles("shard", color, node={"at": [0, 420, 0]}, loop=False, duration=.6, delay=delay, rate=70, shape="Box",
                      shapeScale=[2 * radius, 1, 2 * radius], startSpeed=-1200, startLifetime=.35, startSize=size, facing="Velocity",
                      colors=[color + "00", color, WHITE])


def spikes(color, radius, count, delay=.3):
    return _particles("shard", color, **_once(count, .8, delay), shape="Ring", shapeRadius=radius, startSpeed=0, startSize=70, aspect=3.4,
                      variety=.4, facing="Upright", sizes=[[0, .1], [.12, 1], [1, .9]])


def column(color, width, seconds=.9, delay=0):
    return _particles("beam", color, "Additive", {"at": [0, width * 1.5, 0]}, **_once(1, seconds, delay), startSpeed=0, startSize=width,
                      aspect=3, facing="Upright", colors=_pulsing(color))


def rising(color, radius, rate, picture="star", size=20, speed=90, **fields):
    return _particles(picture, color, rate=rate, shape="Cone", shapeRadius=radius, shapeAngle=0, startSpeed=speed, startLifetime=1.3,
                      startSize=size, variety=.5, sizes=SWELLING, colors=[WHITE, color, color], **fields)


def lasting(picture, color, size, spin=0, height=6, facing="Ground", **fields):
    """One picture that stays."""
    return _particles(picture, color, node={"at": [0, height, 0]}, duration=3600, rate=0, burst=1, startLifetime=3600, startSpeed=0,
                      startSize=size, spin=spin, facing=facing, colors=[color, color], **fields)


def ripples(color, size, rate=1.2, height=7, facing="Ground", picture="ring", sizes=GROWING):
    return _particles(picture, color, node={"at": [0, height, 0]}, rate=rate, startLifetime=1.3, startSpeed=0, startSize=size, sizes=sizes,
                      facing=facing, colors=_pulsing(color))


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


# Each job's seven, under the id of the first.
JOB_SKILLS = [
    (100, _blade_skills(SKY, 250)),
    (300, _shooting_skills(ICE, 40, [spikes(ICE, 60, 6), spikes(SKY, 150, 12, .42)])),
    (500, _shooting_skills(JADE, 20, [shower(JADE, 150, 20)])),
    (700, _blade_skills(BLOOD, 220)),
]
FIERY = _blade_skills(FIRE, 270)
OTHER_SKILLS = {3001: ([bolts(FIRE, 6, 10, size=50)], blast(FIRE, 240)), 6201: FIERY[0], 6202: FIERY[1], 6203: FIERY[4], 7001: FIERY[5]}

EFFECTS = {
    "portal_effect": group(lasting("runes", SKY, 250, 30), ripples(ICE, 280), rising(ICE, 80, 14, speed=150),
                           lasting("beam", SKY + "90", 170, 0, 150, "Upright", aspect=1.8)),
    "jump_point_effect": group(lasting("runes", GOLD, 150, -40), rising(GOLD, 4, 2, "arrow", 64, facing="Upright")),
    "barrier_effect": group(_particles("beam", VIOLET, "Blend", {"at": [0, 100, 0]}, rate=26, shape="Box", shapeScale=[8, 1, 240], startSpeed=0,
                                       startSize=70, aspect=3, facing="Upright", colors=_pulsing(VIOLET))),
    "safe_effect": group(lasting("star", JADE, 34, 40, 0)),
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
    "meiyingfuhuo_effect": group(column(JADE, 110), sparks(JADE, 18, 300)),

    "buff_shield": group(lasting("ring", ICE + "b0", 210, 0, 80, "Camera"), rising(ICE, 60, 4)),
    "buff_power": group(lasting("runes", FIRE, 150, 60), rising(FIRE, 44, 10, "shard", 26, 150)),
    "buff_poison": group(rising("#88c828", 34, 7, "ring", 26) | {"at": [0, 50, 0]}),
    "buff_stun": group(_particles("star", GOLD, node={"at": [0, 165, 0]}, rate=9, shape="Ring", shapeRadius=32, startSpeed=0, startLifetime=.6,
                                  startSize=30, sizes=SWELLING, spin=200)),

    "guwu_effect": group(wave(GOLD, 700, .9, 0, "rays", 0, "Camera", 40), sparks(GOLD, 40, 800, 0, size=34)),
    "ui_burst": group(wave(GOLD, 280, .7, 0, "rays", 0, "Camera", 40), wave(WHITE, 200, .45, 0, "ring", 0, "Camera"), sparks(GOLD, 22, 460, 0, size=28)),
    "ui_ring": group(lasting("brackets", GOLD, 100, -140, 0, "Camera"), ripples(GOLD, 116, 1, 0, "Camera", sizes=[[0, .75], [1, 1]])),
    "ui_frame": group(ripples(GOLD, 90, 1.2, 0, "Camera", "frame", [[0, .85], [1, 1]])),
    "ui_sparkle": group(_particles("star", GOLD, rate=7, shape="Box", shapeScale=[90, 50, 1], startSpeed=12, startLifetime=.8, startSize=24,
                                   variety=.5, sizes=SWELLING, colors=[WHITE, GOLD])),
    "flower_999_effect": group(_particles("petal", "#ff90b8", node={"at": [0, 400, 0]}, rate=36, shape="Box", shapeScale=[1400, 1, 1], startSpeed=-240,
                                          startLifetime=4.5, startSize=34, variety=.5, randomRotation=True, spin=110)),
}
EFFECTS["upskill_effect"] = EFFECTS["ui_burst"]
EFFECTS["tongyong_effect"] = EFFECTS["ui_sparkle"]
EFFECTS["fubentubiao_effect"] = EFFECTS["ui_sparkle"]
EFFECTS["effect_btnfinishtask"] = EFFECTS["ui_sparkle"]
EFFECTS["effect_firstrecharge_ellipse"] = EFFECTS["ui_sparkle"]
EFFECTS["jbkss_effect"] = EFFECTS["ui_burst"]


def glitter(color, width, height, rate, size=20):
    return _particles("star", color, rate=rate, shape="Box", shapeScale=[width, height, 1], startSpeed=10, startLifetime=.8, startSize=size,
                      variety=.5, sizes=SWELLING, colors=[WHITE, color])


def aura(color, size):
    """Around a round button of that size."""
    return group(ripples(color, size * 1.45, 1, 0, "Camera", sizes=[[0, .72], [1, 1]]), glitter(color, size, size, 3))


# The main screen's.
EFFECTS |= {
    "guangquan_effect": aura(GOLD, 62),
    "czxfys_effect": aura(FIRE, 56),
    "tubiao_effect": aura(ICE, 52),
    "effect_maingodskill": aura(GOLD, 80),
    "ui_bianshen_huo1_effect": group(glitter(FIRE, 16, 16, 3, 14)),
    "ui_bianshen_huo2_effect": aura(BLOOD, 62),
    "rvmq_autoattack_effect": group(lasting("brackets", GOLD, 78, -140, 0, "Camera")),
    "jiehun_dujie_effect": group(glitter(GOLD, 52, 52, 3)),
    "songvip_effect": group(glitter(GOLD, 28, 20, 3, 16)),
    "effect_powerlabelbg": group(glitter(FIRE, 170, 20, 6, 16)),
    "xinghuizhanlitisheng_effect": group(wave(GOLD, 240, .7, 0, "rays", 0, "Camera", 40), sparks(GOLD, 18, 380, 0, size=24), glitter(GOLD, 110, 50, 8)),
}

# Gems, prayer and jewelry.
EFFECTS |= {
    "baoshitongyong_effect": group(wave(WHITE, 130, .4, 0, "ring", 0, "Camera"), sparks(GOLD, 12, 260, 0, size=20)),
    "baoshihuise_effect": group(wave(DUST, 130, .4, 0, "ring", 0, "Camera"), sparks(DUST, 10, 200, 0, size=18)),
    "shengzhuangqianghua_effect": group(glitter(GOLD, 150, 50, 8)),
    "duanzaohuashen_effect": group(glitter(GOLD, 170, 170, 6)),
    "pray_light_effect": group(wave(GOLD, 120, .4, 0, "rays", 0, "Camera", 40), sparks(GOLD, 14, 380, 0, size=18)),
    "rvmq_washandreset_effect": group(wave(ICE, 120, .4, 0, "ring", 0, "Camera"), sparks(ICE, 14, 380, 0, size=18)),
    "pray_success_effect": EFFECTS["ui_burst"],
    "shengxinghechengchenggong_effect": EFFECTS["ui_burst"],
    "shengxinghechengsshibai_effect": group(wave(DUST, 240, .6, 0, "ring", 0, "Camera")),
    "pray_failure_effect": group(wave(DUST, 200, .5, 0, "ring", 0, "Camera"), sparks(DUST, 10, 200, 0, size=20)),
}

# What announces and previews a function.
EFFECTS |= {
    "jinengkaiqi_effect": group(wave(GOLD, 420, .8, 0, "rays", 0, "Camera", 40), sparks(GOLD, 24, 520, 0, size=28), glitter(GOLD, 220, 200, 8)),
    "newfunc_effect1": group(ripples(GOLD, 260, 1, 0, "Camera"), sparks(WHITE, 20, 420, 0, size=26)),
    "newfunc_effect2": group(glitter(GOLD, 520, 420, 16, 28)),
    "finger_effect": group(ripples(GOLD, 90, 1, 0, "Camera")),
    "move_effect": group(glitter(GOLD, 80, 80, 2, 16)),
    "effect_lefticon_eff": group(glitter(GOLD, 56, 16, 4, 14)),
}

# Tasks: the chosen row, one that is taken, one that is finished.
EFFECTS |= {
    "effect_taskfarme": group(glitter(GOLD, 236, 50, 3, 14)),
    "renwulingqu_effect": group(wave(ICE, 340, .7, 0, "ring", 0, "Camera"), sparks(ICE, 18, 420, 0, size=24)),
    "renwuwancheng_effect": group(wave(GOLD, 420, .9, 0, "rays", 0, "Camera", 40), wave(WHITE, 300, .5, 0, "ring", 0, "Camera"), sparks(GOLD, 28, 520, 0, size=28)),
}

# The storyline: the section to fight next, a chest to claim, a chapter's card, the pieces of the jade.
EFFECTS |= {
    "tiaozhan": group(glitter(GOLD, 104, 40, 6, 18)),
    "lingqubaodai_effect": aura(GOLD, 56),
    "storyloadingeffect": group(glitter(GOLD, 1100, 560, 14, 22)),
    "shengzhuangqianghua_effect": group(glitter(GOLD, 110, 44, 6, 18)),
} | {f"img_jhbaoyu{piece}": group(glitter(WHITE, 110, 110, 3)) for piece in range(1, 5)}

# Fusion, and the equipment of growth systems.
EFFECTS |= {
    "material_effect": group(glitter(GOLD, 190, 190, 6)),
    "duanzaohecheng_effect": group(wave(GOLD, 150, .5, 0, "rays", 0, "Camera", 40), sparks(GOLD, 12, 240, 0, size=18)),
    "slider_thumb_effect": group(glitter(WHITE, 12, 20, 30, 16)),
    "four_sys_eqp_str_effect": EFFECTS["ui_burst"],
    "makesuccess_effect": EFFECTS["ui_burst"],
}

# The forge, and what shines on worn pieces.
EFFECTS |= {
    "equipup_success_effect": EFFECTS["ui_burst"],
    "equiptcq_effect": EFFECTS["ui_burst"],
    "equipup_fail_effect": group(wave(DUST, 220, .5, 0, "ring", 0, "Camera"), sparks(DUST, 14, 260, 0, size=22)),
    "shengzhuang_equipup_success_effect": EFFECTS["ui_burst"],
    "shengzhuang_equipup_fail_effect": group(wave(DUST, 220, .5, 0, "ring", 0, "Camera"), sparks(DUST, 14, 260, 0, size=22)),
    "star_effect": group(wave(GOLD, 70, .25, 0, "rays", 0, "Camera", 90), sparks(WHITE, 8, 160, 0, size=14)),
    "rvmq_universalsweeping_effect": group(glitter(GOLD, 260, 26, 18, 18)),
    "duanzaohuashen_effect": group(glitter(FIRE, 190, 190, 6)),
    "duanzao_effect": group(glitter(FIRE, 190, 190, 6)),
    "advance_preview_effect": group(glitter(GOLD, 150, 150, 6)),
    "equip_append_spirit_effect": group(glitter(SKY, 56, 56, 4, 16)),
    "shandian_effect": group(glitter(VIOLET, 60, 60, 5, 18)),
}


def _skill(at_caster, at_target):
    """A body is turned about within its actor, hence the angle."""
    return {"layer": "Effect", "objEffect": group(*at_caster, hidden=True), "objEffect2": group(*at_target, hidden=True),
            "components": {"SkillEffect3DOwnerTargetAngle": {"baseAngle": 180, "playTime": 1.6, "objEffect": "objEffect", "objEffect2": "objEffect2"}}}


def all_effects():
    for name, effect in EFFECTS.items():  # whoever shows the others gives them a layer
        yield name, {"layer": "Effect"} | effect if name.startswith("buff_") else effect
    for first_id, skills in JOB_SKILLS:
        for skill, parts in enumerate(skills, first_id):
            yield f"skill3d{skill}", _skill(*parts)
    for skill, parts in OTHER_SKILLS.items():
        yield f"skill3d{skill}", _skill(*parts)
