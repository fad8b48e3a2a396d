#!/usr/bin/env python3
"""make.py FOLDER: writes the models, effects, sounds, maps and families of sprites there, laid out as resources/ is."""

import json
import shutil
import sys
from pathlib import Path

import beasts
import charms
import companions
import controllers
import effects
import heads
import icons
import lady
import land_files
import panel_effects
import people
import people_motion
import pictures
import scenery
import signs
import skills
import sounds
import stages
import treasures
import weapons
from figure import Figure
from gltf import Model
from land import CELL
from maps import MAPS

SOCKETS = "headBone weaponLPoint weaponRPoint wingPoint waistPoint petPolt1 mountPoint mountPoint1 mountPoint2".split()
SEXES, ROLE_CREATION = (200, 201), 999_000_000

GOD_SHADOW, PERSON_SHADOW = 46, 38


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


def clips_alone(clips):
    skeleton = Figure(people.BONES)
    skeleton.clips = clips
    return Model().figure(skeleton).bytes()


def heroes():
    """Any job may wear any clothes, so the clips come with the job's controller."""
    for clothes, looks in people.CLOTHES.items():
        for woman, look in enumerate(looks):
            yield from figure_bundle(clothes * 10000 + woman + 1, people.person(look, woman), {"Animator": {}}, PERSON_SHADOW,
                                     look={"shader": "GameShaders/GameClothLineVisible"})
    yield "builtin/Clips/ceremony.glb", clips_alone(people_motion.ceremony_clips())
    for job, style in people_motion.STYLES.items():
        clips = f"Clips/job{job}.glb"
        yield "builtin/" + clips, clips_alone(people_motion.hero_clips(style))
        for sex in SEXES:
            for offset, controller in ((0, controllers.hero), (ROLE_CREATION, controllers.candidate)):
                name = f"ani{offset + job * 1000 + sex}"
                yield f"and/ab/{name}.assetbundle/{name}.controller", text(controller(clips))
    for name, pieces in weapons.all_weapons():
        model = Model()
        for hand, shape, lying in weapons.laid_out(pieces):
            model.shape(hand, shape, **lying)
        yield from bundle(name, model.bytes(), look={"shader": "Figure"},
                          components={"Player3DWeapon": {"renders": "all"} | {hand: hand for hand in pieces}})


def others():
    standard = {name: make() for name, make in (("follower", controllers.follower), ("folk", controllers.folk), ("monster", controllers.monster))}
    for name, controller in (standard | {"god": controllers.hero("Clips/job100.glb")}).items():
        yield f"builtin/Controllers/{name}.controller", text(controller)
    for name, figure, controller in people.all_folk():
        yield from figure_bundle(name, figure, animated_by(controller), GOD_SHADOW if controller == "god" else PERSON_SHADOW)
    for name, figure, controller, shadow in (*beasts.all_beasts(), *companions.all_companions()):
        yield from figure_bundle(name, figure, animated_by(controller), shadow)
    for name, figure, keys in (*charms.all_charms(), *treasures.all_treasures(), *scenery.all_landmarks()):
        yield from figure_bundle(name, figure, animated_by(None), 0, **keys)
    for name, shape in scenery.all_things():
        yield from bundle(name, Model().shape("shape", shape).bytes())
    yield "and/ab/model_loading.assetbundle/model_loading.yaml", text({"model_loading": {"shadow": PERSON_SHADOW}})


def effect_bundles():
    for name, layout in (*effects.all_effects(), *panel_effects.EFFECTS.items()):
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
    for part in ("and", "builtin", "sprites"):
        shutil.rmtree(folder / part, ignore_errors=True)
    for files in (heroes(), others(), effect_bundles(), sound_bundles(), signs.all_signs(), heads.all_heads(), lady.letter_lady(), icons.all_icons(), skills.all_skills(),
                  pictures.all_pictures(), stages.all_stages(), maps()):
        for path, content in files:
            (folder / path).parent.mkdir(parents=True, exist_ok=True)
            (folder / path).write_bytes(content.encode() if isinstance(content, str) else content)


if __name__ == "__main__":
    main(Path(sys.argv[1])) if len(sys.argv) == 2 else sys.exit(__doc__)
