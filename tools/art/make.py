#!/usr/bin/env python3
"""make.py FOLDER: writes the models, effects, sounds and maps there, laid out as resources/ is."""

import json
import shutil
import sys
from pathlib import Path

import beasts
import controllers
import effects
import land_files
import people
import people_motion
import scenery
import sounds
import weapons
from figure import Figure
from gltf import Model
from land import CELL
from maps import MAPS

SOCKETS = "headBone weaponLPoint weaponRPoint wingPoint waistPoint petPolt1 mountPoint mountPoint1 mountPoint2".split()
SEXES, ROLE_CREATION = (200, 201), 999_000_000

# id: figure, controller, radius of its shadow
CREATURES = {
    30001: (beasts.boar, "monster", 52),
    30002: (beasts.wolf, "monster", 52),
    30003: (beasts.toadstool, "monster", 40),
    30005: (beasts.golem, "monster", 70),
    30010: (beasts.wolf_king, "monster", 66),
    31001: (beasts.fox, "monster", 32),
    31002: (beasts.turtle, "monster", 34),
    36001: (beasts.horse, "follower", 74),
    37043: (lambda: beasts.wings(0x40B8B0, 0xE8FFF4), "follower", 0),
    37044: (lambda: beasts.wings(0xE84828, 0xFFE070), "follower", 0),
    70001: (beasts.herb, None, 30),
    90005: (beasts.dragon, None, 0),
}
THINGS = {70002: scenery.chest, "drop_bag": scenery.money_bag, "boss_gravestone": scenery.gravestone, "model_loading": scenery.spirit}
PERSON_SHADOW = 38


def text(tree):
    return json.dumps(tree, indent=1)


def bundle(name, model, **keys):
    folder = f"and/ab/{name}.assetbundle"
    yield f"{folder}/model.glb", model
    yield f"{folder}/{name}.yaml", text({name: {"model": "model.glb", **keys}})


def figure_bundle(name, figure, animation, shadow, **keys):
    driver = {"renders": "all"} | {socket: socket for socket in SOCKETS if socket in figure.bones}
    return bundle(name, Model().figure(figure).bytes(), **keys, **({"shadow": shadow} if shadow else {}),
                  components=animation | {"Player3DAnimator": driver})


def animated_by(controller):
    return {"Animator": {"controller": f"Controllers/{controller}.controller"}} if controller else {"ClipPlayer": {"first": "idle"}}


def heroes():
    """Any job may wear any clothes, so the clips come with the job's controller."""
    for clothes, looks in people.CLOTHES.items():
        for woman, look in enumerate(looks):
            yield from figure_bundle(clothes * 10000 + woman + 1, people.person(look, woman), {"Animator": {}}, PERSON_SHADOW,
                                     look={"shader": "GameShaders/GameClothLineVisible"})
    for job, style in people_motion.STYLES.items():
        skeleton, clips = Figure(people.BONES), f"Clips/job{job}.glb"
        skeleton.clips = people_motion.hero_clips(style)
        yield "builtin/" + clips, Model().figure(skeleton).bytes()
        for sex in SEXES:
            for offset, controller in ((0, controllers.hero), (ROLE_CREATION, controllers.candidate)):
                name = f"ani{offset + job * 1000 + sex}"
                yield f"and/ab/{name}.assetbundle/{name}.controller", text(controller(clips))
    for name, pieces in weapons.all_weapons():
        model = Model()
        for hand, shape in pieces.items():
            model.shape(hand, shape)
        yield from bundle(name, model.bytes(), look={"shader": "Figure"},
                          components={"Player3DWeapon": {"renders": "all"} | {hand: hand for hand in pieces}})


def others():
    for controller in (controllers.follower, controllers.folk, controllers.monster):
        yield f"builtin/Controllers/{controller.__name__}.controller", text(controller())
    for name, look, woman, has_pole in people.FOLK:
        figure = people.person(look, woman)
        figure.clips = people_motion.folk_clips(people_motion.WITH_POLE if has_pole else people_motion.SWORD["rest"])
        yield from figure_bundle(name, figure, animated_by("folk"), PERSON_SHADOW)
    bandit = people.person(people.BANDIT)
    bandit.clips = people_motion.fighter_clips(people_motion.SWORD)
    yield from figure_bundle(30004, bandit, animated_by("monster"), PERSON_SHADOW)
    for name, (draw, controller, shadow) in CREATURES.items():
        yield from figure_bundle(name, draw(), animated_by(controller), shadow)
    for name, draw in THINGS.items():
        yield from bundle(name, Model().shape("shape", draw()).bytes())


def effect_bundles():
    for name, layout in effects.all_effects():
        yield f"and/ab/{name}.assetbundle/{name}.yaml", text({name: layout})


def sound_bundles():
    for name, sound in sounds.all_sounds():
        yield f"and/ab/{name}.assetbundle/{name}.wav", sound


def maps():
    for land in (describe() for describe in MAPS):
        effects = {f"effect{index}": {"at": [x * CELL, round(land.ground_height(x, y)) + height, -y * CELL], **effect}
                   for index, (effect, x, y, height) in enumerate(land.effects)}
        yield from bundle("map_" + land.name, land_files.terrain(land), layer="Map", components={"Atmosphere": land.air},
                          ground={"components": {"MeshCollider": {}}}, **effects)
        yield f"and/data/vdm/{land.name}.vdm", land_files.grid(land)
        yield f"and/data/mm/{land.name}.svg", land_files.picture(land)


def main(folder):
    shutil.rmtree(folder / "and", ignore_errors=True)
    shutil.rmtree(folder / "builtin", ignore_errors=True)
    for files in (heroes(), others(), effect_bundles(), sound_bundles(), maps()):
        for path, content in files:
            (folder / path).parent.mkdir(parents=True, exist_ok=True)
            (folder / path).write_bytes(content.encode() if isinstance(content, str) else content)


if __name__ == "__main__":
    main(Path(sys.argv[1])) if len(sys.argv) == 2 else sys.exit(__doc__)
