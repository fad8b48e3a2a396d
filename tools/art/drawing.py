"""Drawings as SVG text: shapes in the colours of docs/art.md, with a dark outline and light from above."""

from math import cos, pi, sin

INK, PAPER, GOLD = "3A2010", ("F8ECD2", "EAD6AE"), ("FFE684", "D8941E")
RED, ORANGE, GREEN, BLUE, PURPLE, PINK, GREY, NIGHT, BRONZE = (
    ("DB5A48", "95291F"), ("E8893A", "9C4A12"), ("57B058", "2A7138"), ("3F86D8", "1F4E98"), ("9A63D4", "5B3194"),
    ("E871B0", "9C2F6B"), ("8B919C", "565C68"), ("3A4152", "1D2230"), ("C9803A", "8A4719"))


def _paint(color):
    """One colour, or two, from above to below: what must come before the shape, and its attribute."""
    if color is None or isinstance(color, str):
        return "", f"#{color}" if color else "none"
    name = "g" + "_".join(color)
    stops = "".join(f'<stop offset="{100 * i / (len(color) - 1):g}%" stop-color="#{part}"/>' for i, part in enumerate(color))
    return f'<linearGradient id="{name}" x1="0%" y1="0%" x2="0%" y2="100%">{stops}</linearGradient>', f"url(#{name})"


def _shape(kind, fill, line, wide, attributes):
    """A name ends with _ where Python has taken it."""
    (before, fill), (before_line, line) = _paint(fill), _paint(line)
    more = "".join(f' {name.replace("_", "-")}="{value}"' for name, value in attributes.items())
    return f'{before}{before_line}<{kind} fill="{fill}" stroke="{line}" stroke-width="{wide}"{more}/>\n'


def path(d, fill=None, line=INK, wide=1.8, **more):
    return _shape("path", fill, line, wide, {"d": d, **more})


def circle(x, y, r, fill=None, line=INK, wide=1.8, **more):
    return _shape("circle", fill, line, wide, {"cx": x, "cy": y, "r": r, **more})


def rect(x, y, width, height, rx=0, fill=None, line=INK, wide=1.8, **more):
    return _shape("rect", fill, line, wide, {"x": x, "y": y, "width": width, "height": height, "rx": rx, **more})


def stroke(d, color, wide, edge=INK, rim=1.8, **more):
    """A line with an outline."""
    return path(d, None, edge, wide + 2 * rim, **more) + path(d, None, color, wide, **more)


def group(*parts, at=(0, 0), size=1, turn=0, **more):
    """Turned (degrees) and resized about its own origin."""
    attributes = "".join(f' {name.replace("_", "-")}="{value}"' for name, value in more.items())
    size = f"{size[0]} {size[1]}" if isinstance(size, tuple) else size
    return f'<g transform="translate({at[0]:g} {at[1]:g}) rotate({turn:g}) scale({size})"{attributes}>\n{"".join(parts)}</g>\n'


DOWN, ACROSS = 'x1="0%" y1="0%" x2="0%" y2="100%"', 'x1="0%" y1="0%" x2="100%" y2="0%"'


def fading(name, shape, stops, way=DOWN, kind="linear"):
    """A shape filled with stops of percent, colour and opacity; the name is that of its gradient."""
    parts = "".join(f'<stop offset="{at}%" stop-color="#{color}" stop-opacity="{opacity:.2f}"/>' for at, color, opacity in stops)
    return f'<{kind}Gradient id="{name}" {way}>{parts}</{kind}Gradient><{shape} fill="url(#{name})"/>\n'


def glow(x, y, wide, high, color, strength):
    """A soft light, strongest in its middle."""
    stops = [(at, color, strength * part) for at, part in ((0, 1), (35, .7), (65, .25), (100, 0))]
    return group(fading(f"glow{x}_{y}_{wide}", 'circle cx="0" cy="0" r="100"', stops, 'cx="50%" cy="50%" r="50%"', "radial"), at=(x, y),
                 size=(wide / 100, high / 100))


def around(count, part, at=(0, 0), start=0):
    return "".join(group(part, at=at, turn=start + 360 * i / count) for i in range(count))


def points(count, outer, inner, x=0, y=0):
    """The outline of a star, or with one radius of a regular figure."""
    corners = [(x + r * sin(pi * i / count), y - r * cos(pi * i / count)) for i in range(2 * count) for r in ((outer, inner)[i % 2],) if r]
    return "M" + "L".join(f"{a:.1f} {b:.1f}" for a, b in corners) + "Z"


def picture(width, height, *parts, border=None):
    stretch = f' data-border="{border}"' if border else ""
    return (f'<svg xmlns="http://www.w3.org/2000/svg" width="{width}" height="{height}" viewBox="0 0 {width} {height}"{stretch} '
            f'stroke-linecap="round" stroke-linejoin="round">\n{"".join(parts)}</svg>\n')
