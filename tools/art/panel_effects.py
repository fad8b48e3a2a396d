"""Effects that play in panels, in interface units: a burst, an aura, a glitter or a backdrop, varied by colour and size."""

from effects import (BLOOD, DUST, FIRE, GOLD, ICE, JADE, SKY, SWELLING, VIOLET, WHITE, group, lasting, particles, pulsing, ripples, sparks,
                     wave)

PINK, ORANGE = "#ff90b8", "#ffa040"


def flare(color, size, seconds=.7):
    return wave(color, size, seconds, 0, "rays", 0, "Camera", 40)


def circle(color, size, seconds=.45):
    return wave(color, size, seconds, 0, "ring", 0, "Camera")


def spray(color, count, speed, size):
    return sparks(color, count, speed, 0, size=size)


def burst(color, size):
    """A success, once."""
    return group(flare(color, size), circle(WHITE, size * .7), spray(color, 8 + size // 20, size * 1.65, 10 + size // 16))


def fizzle(size):
    """A failure."""
    return group(circle(DUST, size, .5), spray(DUST, 12, size * 1.15, 20))


def glitter(color, width, height, rate, size=20):
    return particles("star", color, rate=rate, shape="Box", shapeScale=[width, height, 1], startSpeed=10, startLifetime=.8, startSize=size,
                     variety=.5, sizes=SWELLING, colors=[WHITE, color])


def halo(color, size, picture="ring", **fields):
    """Rings that leave the edge of something, one after another."""
    return ripples(color, size, 1, 0, "Camera", picture, [[0, .75], [1, 1]], **fields)


def aura(color, size):
    """Around a round button of that size."""
    return group(ripples(color, size * 1.45, 1, 0, "Camera", sizes=[[0, .72], [1, 1]]), glitter(color, size, size, 3))


def outline(color, width, height, picture="plaque"):
    """Breathes around a wide button or a row."""
    edge = ripples(color, width * 1.12, 1.2, 0, "Camera", picture, [[0, .93], [1, 1]], aspect=(height + width * .09) / (width * 1.12))
    return group(edge, glitter(color, width, height * .7, 3 + width // 80, 16))


def sheen(color, width, height, pause=1.6):
    """A light that runs over a row from the left."""
    return particles(None, color, "Additive", {"at": [-width / 2, 0, 0]}, duration=pause + .7, rate=0, burst=1, startLifetime=.7, startSpeed=0,
                     startSize=height * .75, aspect=2, colors=pulsing(color), velocity={"x": {"least": width / .7, "most": width / .7}})


def flames(color, size):
    return particles(None, color, "Additive", {"at": [0, -size * .3, 0]}, rate=26, shape="Cone", shapeRadius=size * .36, shapeAngle=6,
                     startSpeed=size * 1.1, startLifetime=.8, startSize=size * .5, variety=.4, sizes=[[0, .6], [.3, 1], [1, .1]],
                     colors=[WHITE + "00", color, color + "00"])


def mist(color, width=620, height=400):
    """Clouds that drift, and a few lights."""
    return group(particles("cloud", color, rate=1.6, shape="Box", shapeScale=[width, height, 1], startSpeed=8, startLifetime=7, startSize=300,
                           variety=.5, colors=[color + "00", color + "70", color + "70", color + "00"], velocity={"x": {"least": 10, "most": 34}}),
                 glitter(color, width, height, 5, 18))


def petals(color=PINK, width=620, height=420, rate=5):
    return group(particles("petal", color, node={"at": [0, height / 2, 0]}, rate=rate, shape="Box", shapeScale=[width, 1, 1], startSpeed=-70,
                           startLifetime=height / 70, startSize=20, variety=.5, randomRotation=True, spin=60,
                           velocity={"x": {"least": -26, "most": 10}}, colors=[color + "00", color, color, color, color + "00"]))


def rays(color, size=420):
    """Turning light behind a prize."""
    return group(lasting("rays", color + "80", size, 14, 0, "Camera"), lasting("rays", WHITE + "40", size * .8, -9, 0, "Camera"),
                 glitter(color, size * .6, size * .6, 5))


def shine(color=GOLD, width=560, height=340):
    return group(glitter(color, width, height, 14, 24))


# For whatever has no effect of its own.
EFFECTS = {
    "ui_burst": burst(GOLD, 280),
    "ui_ring": group(lasting("brackets", GOLD, 100, -140, 0, "Camera"), halo(GOLD, 116)),
    "ui_frame": group(ripples(GOLD, 90, 1.2, 0, "Camera", "frame", [[0, .85], [1, 1]])),
    "ui_sparkle": group(glitter(GOLD, 90, 50, 7, 24)),
}
for name in "upskill pray_success shengxinghechengchenggong four_sys_eqp_str makesuccess equipup_success equiptcq shengzhuang_equipup_success".split():
    EFFECTS[name + "_effect"] = EFFECTS["ui_burst"]
for name in "tongyong_effect fubentubiao_effect effect_btnfinishtask".split():
    EFFECTS[name] = EFFECTS["ui_sparkle"]

# The main screen, and what announces a function.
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
    "xinghuizhanlitisheng_effect": group(flare(GOLD, 240), spray(GOLD, 18, 380, 24), glitter(GOLD, 110, 50, 8)),
    "guwu_effect": group(flare(GOLD, 700, .9), spray(GOLD, 40, 800, 34)),
    "jinengkaiqi_effect": group(flare(GOLD, 420, .8), spray(GOLD, 24, 520, 28), glitter(GOLD, 220, 200, 8)),
    "newfunc_effect1": group(ripples(GOLD, 260, 1, 0, "Camera"), spray(WHITE, 20, 420, 26)),
    "newfunc_effect2": group(glitter(GOLD, 520, 420, 16, 28)),
    "finger_effect": group(ripples(GOLD, 90, 1, 0, "Camera")),
    "move_effect": group(glitter(GOLD, 80, 80, 2, 16)),
    "effect_lefticon_eff": group(glitter(GOLD, 56, 16, 4, 14)),
    "flower_999_effect": group(particles("petal", PINK, node={"at": [0, 400, 0]}, rate=36, shape="Box", shapeScale=[1400, 1, 1], startSpeed=-240,
                                         startLifetime=4.5, startSize=34, variety=.5, randomRotation=True, spin=110)),
}

# The forge with gems, prayer and jewelry; fusion.
EFFECTS |= {
    "baoshitongyong_effect": group(circle(WHITE, 130, .4), spray(GOLD, 12, 260, 20)),
    "baoshihuise_effect": group(circle(DUST, 130, .4), spray(DUST, 10, 200, 18)),
    "pray_light_effect": group(flare(GOLD, 120, .4), spray(GOLD, 14, 380, 18)),
    "rvmq_washandreset_effect": group(circle(ICE, 120, .4), spray(ICE, 14, 380, 18)),
    "shengxinghechengsshibai_effect": fizzle(240),
    "pray_failure_effect": fizzle(200),
    "equipup_fail_effect": fizzle(220),
    "shengzhuang_equipup_fail_effect": fizzle(220),
    "star_effect": group(wave(GOLD, 70, .25, 0, "rays", 0, "Camera", 90), spray(WHITE, 8, 160, 14)),
    "rvmq_universalsweeping_effect": group(glitter(GOLD, 260, 26, 18, 18)),
    "duanzaohuashen_effect": group(glitter(FIRE, 190, 190, 6)),
    "duanzao_effect": group(glitter(FIRE, 190, 190, 6)),
    "advance_preview_effect": group(glitter(GOLD, 150, 150, 6)),
    "equip_append_spirit_effect": group(glitter(SKY, 56, 56, 4, 16)),
    "shandian_effect": group(glitter(VIOLET, 60, 60, 5, 18)),
    "material_effect": group(glitter(GOLD, 190, 190, 6)),
    "duanzaohecheng_effect": group(flare(GOLD, 150, .5), spray(GOLD, 12, 240, 18)),
    "slider_thumb_effect": group(glitter(WHITE, 12, 20, 30, 16)),
    "shengzhuangqianghua_effect": group(glitter(GOLD, 110, 44, 6, 18)),
}

# Tasks and the storyline.
EFFECTS |= {
    "effect_taskfarme": group(glitter(GOLD, 236, 50, 3, 14)),
    "renwulingqu_effect": group(circle(ICE, 340, .7), spray(ICE, 18, 420, 24)),
    "renwuwancheng_effect": group(flare(GOLD, 420, .9), circle(WHITE, 300, .5), spray(GOLD, 28, 520, 28)),
    "tiaozhan": group(glitter(GOLD, 104, 40, 6, 18)),
    "lingqubaodai_effect": aura(GOLD, 56),
    "storyloadingeffect": group(glitter(GOLD, 1100, 560, 14, 22)),
} | {f"img_jhbaoyu{piece}": group(glitter(WHITE, 110, 110, 3)) for piece in range(1, 5)}

# Growth: stars, skills and successes.
EFFECTS |= {
    "starup_effect": group(flare(GOLD, 90, .5), circle(WHITE, 56, .4), spray(GOLD, 9, 170, 14)),
    "buzhen_effect": burst(SKY, 130),
    "xiake_shengji_effect": burst(GOLD, 130),
    "chibang_shengxing_effect": burst(ICE, 180),
    "tilianshouhun_effect": burst(VIOLET, 180),
    "xianyiqihun_effect": burst(VIOLET, 280),
    "xianlingjieyi_effect": burst(JADE, 280),
    "dujie_effect": burst(SKY, 360),
    "baoxia_effect": burst(ORANGE, 280),
    "cjszzb_effect": burst(GOLD, 110),
    "cjszdb_effect": group(sheen(GOLD, 300, 70) | {"particles": sheen(GOLD, 300, 70)["particles"] | {"loop": False}}, spray(GOLD, 14, 320, 16)),
    "jxxz_effect": aura(JADE, 90),
    "zuoqi_jindutiaoshanguang_effect": group(sheen(WHITE, 260, 26), glitter(GOLD, 240, 14, 3, 12)),
} | {f"zuoqi_jinenglingwu_effect{slot}": group(burst(ORANGE, 130) | {"at": [82 * (slot - 3), 40 if slot in (2, 4) else -40, 0]})
     for slot in range(1, 6)}  # which stand around the middle of the page's effects

# Souls, spirit refining and star veins.
EFFECTS |= {f"img_qihun{soul}_effect": group(flames(color, 110), glitter(color, 110, 110, 4))
            for soul, color in enumerate((SKY, FIRE, VIOLET, JADE, GOLD, PINK, ICE), 1)} | {
    "lianling_bagua_effect1": group(lasting("trigrams", GOLD, 400, 24, 0, "Camera"), halo(GOLD, 430), glitter(GOLD, 320, 320, 10, 24)),
    "lianling_bagua_effect2": group(lasting("trigrams", GOLD + "70", 400, 6, 0, "Camera")),
    "lianling_guaxiang_effect": aura(ORANGE, 60),
    "lianling_orange_effect": group(ripples(ORANGE, 88, 1.2, 0, "Camera", "frame", [[0, .88], [1, 1]])),
    "lianling_red_effect": group(ripples(BLOOD, 88, 1.2, 0, "Camera", "frame", [[0, .88], [1, 1]]), glitter(BLOOD, 70, 70, 4, 16)),
    "tianxin_btn_nolight": group(lasting("star", ICE, 70, 20, 0, "Camera"), halo(ICE, 60)),
    "xinghuishanliang_effect": group(lasting("brackets", GOLD, 74, 60, 0, "Camera"), halo(GOLD, 84), glitter(WHITE, 40, 40, 3, 16)),
    "xingmai_line_effect": group(sheen(ICE, 110, 12, .5), glitter(ICE, 110, 6, 5, 12)),
}

# Results, auction, golden eggs.
EFFECTS |= {
    "jiesuanshengli_effect": group(flare(GOLD, 640, 1), circle(WHITE, 420, .6), spray(GOLD, 40, 760, 32), glitter(GOLD, 520, 160, 12, 26)),
    "shoufangshengli_effect": group(flare(SKY, 640, 1), circle(WHITE, 420, .6), spray(SKY, 40, 760, 32), glitter(ICE, 520, 160, 12, 26)),
    "jiesuanshenglixingji_effect": burst(GOLD, 160),
    "lh_liehun": group(circle(VIOLET, 110, .3), spray(VIOLET, 18, 260, 14)),
    "eggbreak_effect": group(flare(GOLD, 260, .5), circle(WHITE, 200, .4),
                             particles("shard", GOLD, loop=False, duration=.8, rate=0, burst=16, startLifetime=.8, startSpeed=420, drag=1.5, gravity=900,
                                       startSize=34, variety=.5, randomRotation=True, spin=300, shapeRadius=30, colors=["#fff2b0", "#f0b030", "#c07010"]),
                             spray(GOLD, 16, 420, 24)),
}

# Around what can be pressed or taken, and over what is shut.
EFFECTS |= {
    "effect_firstrechargebtn": outline(GOLD, 140, 48),
    "effect_firstrecharge_ellipse": group(ripples(GOLD, 160, 1, 0, "Camera", sizes=[[0, .85], [1, 1]], aspect=.5), glitter(GOLD, 120, 50, 4, 16)),
    "jbkss_effect": glitter(GOLD, 500, 300, 30),
    "richanghuoyue_effect": aura(GOLD, 60),
    "tequan_effect": aura(GOLD, 44),
    "teqjies_effect": aura(VIOLET, 44),
    "fengyin_effect": group(lasting("trigrams", VIOLET + "c0", 190, 10, 0, "Camera"), halo(VIOLET, 200), glitter(VIOLET, 150, 150, 5)),
    "fubenquanju_effect": shine(),
} | {f"fuben_{kind}_effect": outline(color, 420, 92) for kind, color in enumerate((SKY, VIOLET, ORANGE), 1)
     } | {f"fubensaoguang{row}_effect": group(sheen(WHITE, 400, 88, 2 + row * .3)) for row in range(1, 8)}

# Behind a whole page, or behind a prize.
EFFECTS |= {
    "shenwenbeijing_effect": mist(VIOLET),
    "xinghuibeijing_effect": mist(SKY),
    "tianshen_effect": mist(GOLD),
    "qianshu_effect": mist(JADE),
    "paihangbanghuaban_effect": petals(),
    "hunliyuyue_effect": petals("#ff7080"),
    "zhenghun_huayu_effect": petals(rate=8),
    "xunzhaojiayuan_effect": petals("#ffc8dc"),
    "cjzp_effect": rays(GOLD, 560),
    "jubaop_effect": rays(GOLD, 480),
    "vip_down_effect": rays(GOLD, 260),
    "mubiao_effect": rays(ORANGE),
    "15day_effect": rays(PINK),
    "shenqilbao": rays(SKY),
    "shenwulibao_effect": rays(FIRE, 175),
} | dict.fromkeys("gefz_effect gaofantouzi_effect xsqg_effect shizhuangqianggo_effect tczs_effect yongs_effect sjdr_effect xmdr_effect zzdr_effect".split(),
                  shine()) | {
    # The game puts the words' picture onto "zi".
    "new_player_effect": group(rays(GOLD, 520), glitter(GOLD, 420, 160, 10), zi=lasting(None, WHITE, 420, 0, 0, "Camera", aspect=.28)),
    "effect_godskilltext": group(glitter(GOLD, 340, 60, 12, 24)),
    "rvmq_effect_match": group(lasting("compass", GOLD, 230, 50, 0, "Camera"), lasting("runes", GOLD + "90", 300, -24, 0, "Camera"), halo(GOLD, 320)),
    "hongbao_effect": group(particles("packet", WHITE, node={"at": [0, 420, 0]}, rate=14, shape="Box", shapeScale=[1400, 1, 1], startSpeed=-300,
                                      startLifetime=3.2, startSize=64, variety=.4, spin=40, randomRotation=False, startRotation=-.4),
                            particles("star", GOLD, node={"at": [0, 420, 0]}, rate=16, shape="Box", shapeScale=[1400, 1, 1], startSpeed=-260,
                                      startLifetime=3.4, startSize=26, variety=.5, spin=90)),
}
for hole, color in enumerate((FIRE, JADE, ORANGE, ICE, VIOLET, SKY), 1):
    EFFECTS[f"godskill_hole{hole}_effect"] = aura(color, 160)
