"""Which clip follows which. The game lets a hero walk only in states with the tag of a gait."""

FLAGS = "run fight collect mount die quickdie sitdown swim".split()
NUMBERS = "mountindex mountflyindex leap".split()
TRIGGERS = ("injure attack attack2 attack3 skill1 skill2 skill3 skill4 jump greet showidle showattack "
            "leapTrigger leapTrigger2").split()
PARAMETERS = dict.fromkeys(FLAGS, False) | dict.fromkeys(NUMBERS, 0) | dict.fromkeys(TRIGGERS, "trigger")


def to(state, *conditions, **rest):
    return {"to": state, **({"if": list(conditions)} if conditions else {}), **rest}


def on(*names):
    """To the states of these names, each when the parameter of its name is set."""
    return [to(name, name) for name in names]


def loop(*onward, **rest):
    return {"loop": True, "next": list(onward), **rest}


def once(*onward, behaviour=None, **rest):
    return {"next": list(onward), **({"behaviours": ["StateMachine" + behaviour]} if behaviour else {}), **rest}


def _controller(states, from_anywhere=()):
    return {"parameters": PARAMETERS, "any": list(from_anywhere), "states": states}


DYING = [to("dead", "die", "quickdie", blend=0), to("die", "die", "not quickdie")]
DEATH = {"die": once(to("idle", "not die")), "dead": loop(to("idle", "not die"), tag="die")}


def follower():
    """Wings, mounts and people who never fight."""
    return _controller({"idle": loop(*on("run")), "run": loop(to("idle", "not run"))})


def folk():
    return _controller({"idle": loop(*on("run", "greet")), "run": loop(to("idle", "not run")), "greet": once(to("idle"))})


def monster():
    return _controller({
        "idle": loop(*on("run", "injure", "greet")),
        "run": loop(to("idle", "not run")),
        "attack": once(to("idle"), behaviour="Attack"),
        "skill1": once(to("idle"), behaviour="Skill1"),
        "injure": once(*on("run"), to("idle")),
        "greet": once(to("idle")),
        **DEATH,
    }, DYING + [to(name, name, "not die") for name in ("attack", "skill1")])


def _gaits(name, flag, strikes):
    idle, run = name + "idle", name + "run"
    return {idle: loop(*strikes, to("idle", "not " + flag), to(run, "run")),
            run: loop(*strikes, to("idle", "not " + flag), to(idle, "not run"))}


def _leap(kind, take_off, flight, landing_signal):
    flying, landing = f"flying{kind}", f"landing{kind}"
    return {take_off: once(to(flying), behaviour=f"Leap{kind}", clip="takeoff"),
            flying: once(to(landing, f"leap == {landing_signal}"), behaviour=f"Flying{kind}", clip=flight, loop=True, tag=take_off),
            landing: once(to("idle"), behaviour=f"Landing{kind}", clip="landing", tag=take_off)}


def hero(clips):
    skills = ["skill1", "skill2", "skill3", "skill4", "jump"]
    strikes = on("attack", "attack2", "attack3")
    carried = [to("swimidle", "swim"), to("mountidle", "mount")]
    standing = strikes + carried + on("run", "collect", "sitdown")
    recover = [to("run", "run", atEnd=True), to("fightidle")]
    return {"clips": clips} | _controller({
        "idle": loop(*standing, to("fightidle", "fight"), *on("greet"), to("show", "showattack")),
        "fightidle": loop(*standing, *on("injure"), to("idle", "not fight", blend=.3), tag="idle"),
        "run": loop(*strikes, *carried, to("fightidle", "not run", "fight"), to("idle", "not run")),
        "attack": once(to("attack2", "attack2", atEnd=True), to("attackover"), behaviour="Attack"),
        "attack2": once(to("attack3", "attack3", atEnd=True), to("attackover"), behaviour="Attack2"),
        "attack3": once(to("attackover"), behaviour="Attack3"),
        "attackover": once(*recover, behaviour="AttackOver", clip="fightidle", length=.06),
        **{name: once(*recover, behaviour=name.capitalize()) for name in skills},
        "injure": once(*standing, to("fightidle"), tag="idle"),
        "greet": once(*standing, to("idle"), tag="idle"),
        "show": once(to("idle")),
        "collect": loop(to("idle", "not collect"), *on("run")),
        "sitdown": loop(to("idle", "not sitdown", blend=.25)),
        **_gaits("mount", "mount", strikes), **_gaits("swim", "swim", strikes),
        **_leap(1, "leap", "glide", 3), **_leap(2, "leap2", "soar", 23),
        **DEATH,
    }, DYING + [to("leap", "leapTrigger", "not die"), to("leap2", "leapTrigger2", "not die")] +
        [to(name, name, "not die") for name in skills])


def candidate(clips):
    """At role creation a figure shows what it can whenever it is put at rest."""
    return {"clips": clips} | _controller({"idle": once(to("rest"), clip="show"),
                                           "rest": loop(to("idle", "showattack"), clip="idle", tag="idle")})
