/*
 * Turns a sprite name into a picture that is drawn in code. The name leads to the first fitting
 * row of a table, which gives a drawing function, a size in interface units and a border, while
 * the words for colours within the same name choose the shades. The function then paints through a
 * Brush onto new pixels, from the back to the front, and the result is kept in a static map for
 * later calls. Questions about existence, size and picture go through the same search, so they
 * agree on which names are known; only the first also looks at the atlas.
 */
#include "engine/render/skin.h"

#include "engine/render/brush.h"

#include <map>

namespace engine::Skin {

namespace {

struct Shades {
    uint32_t light, dark, edge;
};

// How the game's names call colours.
struct NamedColor {
    std::string_view word;
    Shades shades;
};
constexpr Shades bronze = {0xC9803A, 0x8A4719, 0xF3CF86};
// The order counts, for the first word found anywhere in a name wins. So "btn_lan" is blue, and
// "wenzidi" gets the shades of "zi", which its drawing function ignores.
constexpr NamedColor namedColors[] = {
    // The frames of qualities.
    {"kuang01", {0xE8893A, 0x9C4A12, 0xFFD2A0}}, {"kuang02", {0x9A63D4, 0x5B3194, 0xDDBEFF}},
    {"kuang03", {0xEBB741, 0xA87316, 0xFFE9A6}}, {"kuang04", {0x8B919C, 0x565C68, 0xB9C0CC}},
    {"kuang05", {0xDB5A48, 0x95291F, 0xFFC0A8}}, {"kuang06", {0x3F86D8, 0x1F4E98, 0xA7D2FF}},
    {"kuang07", {0xE871B0, 0x9C2F6B, 0xFFCBE6}},

    {"huise", {0x8B919C, 0x565C68, 0xB9C0CC}},   {"hui", {0x8B919C, 0x565C68, 0xB9C0CC}},
    {"hei", {0x3A4152, 0x1D2230, 0x6C7690}},     {"lan", {0x3F86D8, 0x1F4E98, 0xA7D2FF}},
    {"lv", {0x57B058, 0x2A7138, 0xBDF0B0}},      {"ls", {0x57B058, 0x2A7138, 0xBDF0B0}},
    {"hong", {0xDB5A48, 0x95291F, 0xFFC0A8}},    {"hs", {0xDB5A48, 0x95291F, 0xFFC0A8}},
    {"zi", {0x9A63D4, 0x5B3194, 0xDDBEFF}},      {"huang", {0xEBB741, 0xA87316, 0xFFE9A6}},
};

Shades shadesOf(std::string_view sprite)
{
    for (const NamedColor& color : namedColors)
        if (sprite.find(color.word) != sprite.npos)
            return color.shades;
    // A name without a colour word still gets a full set of shades, so the drawing functions need
    // no case for it.
    return bronze;
}

// Shared by the window's row in the table and by its drawing function, which places the head by
// it. If the two differed, the head would end at the wrong height.
constexpr int windowHeight = 616;

void button(Brush& brush, Shades shades)
{
    brush.box(0, 0, 8, 0x140C06, 0x140C06, 0.55f);  // its shadow, seen at the lower edge
    brush.box(0, 1.5f, 8, shades.edge, shades.dark);
    // The radius shrinks by as much as the box does, 8 - 1.5 = 6.5, so that the rim is as wide at
    // the corners as along the sides.
    brush.box(1.5f, 1.5f, 6.5f, shades.light, shades.dark);
    brush.shine(3, 0.22f);
}

// Paper in a wooden frame with a golden edge.
void sheet(Brush& brush, float inset)
{
    // Each box covers the middle of the one before. What stays visible of them are rims of 2, 1.5,
    // 1.5, 4 and 1 units, and then the paper. The inset moves them all together, by 1 for a panel
    // and by 30 for a window.
    brush.box(inset, 0, 11, 0x5A3318, 0x35200F);
    brush.box(inset + 2, 0, 9.5f, 0xF4D592, 0xA8752F);
    brush.box(inset + 3.5f, 0, 8, 0x4A2A14, 0x2E1A0C);
    brush.box(inset + 5, 0, 7, 0xF8ECD2, 0xEAD6AE);
    brush.box(inset + 9, 0, 4, 0xDCC292, 0xC9AB76);
    brush.box(inset + 10, 0, 3, 0xF8ECD2, 0xEAD6AE);
}

// The shades are unused here but have to be taken, because the table of families holds functions
// of one type. The same goes for the other functions with an unnamed parameter.
void panel(Brush& brush, Shades)
{
    brush.box(0, 0, 12, 0x000000, 0x000000, 0.35f);
    sheet(brush, 1);
}

// With a head for the title, and room around it for a button on its corner.
void window(Brush& brush, Shades)
{
    // This gives a head from 35 to 80 units below the top. The window's border in the table is 96,
    // more than the 87 at which the last band ends, so the head keeps its height when the window
    // is stretched.
    constexpr float room = 30, head = room + 5, foot = room + 50;
    // Three faint boxes that reach 6, 4 and 2 units beyond the sheet make a soft shadow, since
    // more of them lie over one another towards the sheet.
    for (const float soft : {6.f, 4.f, 2.f})
        brush.box(room - soft, 0, 11 + soft, 0x000000, 0x000000, 0.14f);
    sheet(brush, room);
    // The second argument keeps room free below, besides the inset: 616 - 35 - 80 = 501. So the
    // box ends at 80 units from the top, where the golden band begins.
    brush.box(head, float(windowHeight) - head - foot, 7, 0x8F4428, 0x8F4428);
    // Starts below the round corners, whose radius is 7, and squares off the lower ones, so that
    // the head is round only at the top.
    brush.band(head + 7, foot, head, 0x8F4428, 0x54200F);
    brush.band(foot, foot + 2, head, 0xF0CF8A, 0xC9984A);
    brush.band(foot + 2, foot + 7, head, 0x3A1C08, 0xEAD6AE, 0.3f);
}

// For light text.
void darkPanel(Brush& brush, Shades)
{
    brush.box(0, 0, 11, 0xE2BE78, 0x8B6431);
    brush.box(2, 0, 9, 0x3A2A20, 0x221812);
}

// An area on paper.
void field(Brush& brush, Shades)
{
    brush.box(0, 0, 7, 0xC7A874, 0xDCC292);
    brush.box(1, 0, 6, 0xEBD9B2, 0xF1E3C2);
}

void box(Brush& brush, Shades)
{
    brush.box(0, 0, 6, 0xA9824C, 0xC9A56C);
    brush.box(1.5f, 0, 4.5f, 0xD9C091, 0xE6D2A8);
}

// Behind text, on paper and on the world.
void strip(Brush& brush, Shades)
{
    brush.box(0, 0, 5, 0x4A2A12, 0x4A2A12, 0.22f);
}

// Behind white text.
void slate(Brush& brush, Shades)
{
    brush.box(0, 0, 7, 0xA8752F, 0xC9A56C);
    brush.box(1.5f, 0, 5.5f, 0x3E2713, 0x54371D);
}

// The tabs of a window, chosen or not.
void goldenTab(Brush& brush, Shades)
{
    button(brush, {0xFFE9A6, 0xF0B64E, 0xB9782A});
}

void woodenTab(Brush& brush, Shades)
{
    button(brush, {0x8A5A30, 0x5A3318, 0xC9A56C});
}

void redTab(Brush& brush, Shades)
{
    button(brush, shadesOf("hong"));
}

// The picture of a chosen sub-tab has room above and below it.
template<int room>
void subTab(Brush& brush, Shades)
{
    // The room also chooses the colours: red for the chosen tab, with 24 units above and below,
    // and brown for the other, with none. The heights in the table follow from it, 24 + 46 + 24 =
    // 94 and 46.
    constexpr uint32_t light = room ? 0xC9503C : 0x9C7448, dark = room ? 0x8F2A1E : 0x74502C;
    brush.band(room, room + 46, 0, 0xF3CF86, 0x7C4A20);
    brush.band(room + 1.5f, room + 44.5f, 1.5f, light, dark);
    // The golden line ends one unit below the tab, at room + 47, so it needs the free room and is
    // drawn only where there is some.
    if (room)
        brush.band(room + 42, room + 47, 0, 0xFFE684, 0xF3A52B);
}

void shield(Brush& brush, Shades)
{
    brush.block({-1, -1}, {1, 1}, 0x000000, 0x000000);
}

void spinner(Brush& brush, Shades)
{
    for (int i = 0; i < 8; ++i) {
        // The dots start at the top and go clockwise, as y grows downwards: the third, at 90
        // degrees, lies at the right. They grow from 0.09 to 0.174, which lets a turning picture
        // seem to have a head and a tail.
        const float angle = float(i) * 45 * degrees, size = 0.09f + 0.012f * float(i);
        brush.disc(0.7f * std::sin(angle), -0.7f * std::cos(angle), size, 0xFFF3D6, 0xFFD98A);
    }
}

void pageDot(Brush& brush, Shades)
{
    brush.disc(0, 0, 0.5f, 0x8A6A3E, 0x6B4E2A);
    brush.disc(0, 0, 0.38f, 0xE6D2A8, 0xD9C091);
}

void litPageDot(Brush& brush, Shades)
{
    brush.disc(0, 0, 0.6f, 0x8A4E12, 0x6B3A0C);
    brush.disc(0, 0, 0.46f, 0xFFE684, 0xF3A52B);
}

void selection(Brush& brush, Shades)
{
    brush.box(0, 0, 8, 0xFFE7A3, 0xF0A93C);
    // Empties the middle, so that what lies under the selection can be seen. The radius is again
    // the outer one less the inset, 8 - 2.5.
    brush.hole(2.5f, 5.5f);
}

void barBack(Brush& brush, Shades)
{
    brush.box(0, 0, 6, 0x7A5730, 0xB8935A);
    brush.box(1.5f, 0, 4.5f, 0x3E2713, 0x5E4022);
}

void barFill(Brush& brush, Shades shades)
{
    brush.box(0, 0, 5, shades.edge, shades.dark);
    brush.box(1, 0, 4, shades.light, shades.dark);
    brush.shine(2, 0.25f);
}

void icon(Brush& brush, Shades shades)
{
    // Draws only the plain ground, which ignores the shades; the colour of the name shows in the
    // diamond alone.
    box(brush, shades);
    brush.diamond(0.62f, shades.edge, shades.dark);
    brush.diamond(0.5f, shades.light, shades.dark);
}

void face(Brush& brush, Shades)
{
    brush.disc(0, 0, 0.92f, 0xFFE07A, 0xF0A62E);
    brush.disc(-0.32f, -0.18f, 0.13f, 0x4A2A10, 0x4A2A10);
    brush.disc(0.32f, -0.18f, 0.13f, 0x4A2A10, 0x4A2A10);
    // The two lines meet at the lowest point of the mouth, as y grows downwards, and so make a
    // smile.
    brush.line({-0.4f, 0.3f}, {0, 0.48f}, 0.07f, 0x4A2A10);
    brush.line({0, 0.48f}, {0.4f, 0.3f}, 0.07f, 0x4A2A10);
}

void head(Brush& brush, Shades shades)
{
    brush.disc(0, 0, 1, 0xE2BE78, 0x8B6431);
    brush.disc(0, 0, 0.88f, 0x3B465E, 0x1D2435);
    brush.disc(0, -0.2f, 0.32f, shades.edge, shades.light);
    brush.disc(0, 0.62f, 0.42f, shades.light, shades.dark);
}

void close(Brush& brush, Shades)
{
    brush.disc(0, 0, 1, 0xF3CF86, 0x7C4A20);
    brush.disc(0, 0, 0.86f, 0xC9503C, 0x7E2018);
    brush.line({-0.34f, -0.34f}, {0.34f, 0.34f}, 0.1f, 0xFFF3DA);
    brush.line({0.34f, -0.34f}, {-0.34f, 0.34f}, 0.1f, 0xFFF3DA);
}

void redPoint(Brush& brush, Shades)
{
    brush.disc(0, 0, 0.95f, 0xFFE3D0, 0xFFC0A0);
    brush.disc(0, 0, 0.75f, 0xFF5A42, 0xC81E14);
}

void tick(Brush& brush, Shades)
{
    brush.line({-0.6f, 0.05f}, {-0.15f, 0.5f}, 0.16f, 0x7BE06A);
    brush.line({-0.15f, 0.5f}, {0.65f, -0.5f}, 0.16f, 0x7BE06A);
}

void arrow(Brush& brush, Shades shades)
{
    // The whole arrow is drawn wide and dark first, then narrower in the edge colour, which leaves
    // an outline of 0.11. Finishing one stroke before the next would put the dark of the second
    // over the light of the first where they meet.
    for (const auto& [halfWidth, color] : {std::pair(0.24f, shades.dark), {0.13f, shades.edge}}) {
        brush.line({-0.3f, -0.6f}, {0.35f, 0}, halfWidth, color);
        brush.line({0.35f, 0}, {-0.3f, 0.6f}, halfWidth, color);
    }
}

// Points upwards.
void finger(Brush& brush, Shades)
{
    // The first pass draws the whole hand 0.07 larger in brown. Since the second covers its
    // inside, the outline runs around the joined shape and not around each finger.
    for (const auto& [edge, color] : {std::pair(0.07f, 0x6B3A0Cu), {0.f, 0xFFEBD0u}}) {
        brush.line({0, -0.76f}, {0, 0.3f}, 0.15f + edge, color);
        brush.line({0.28f, 0}, {0.26f, 0.5f}, 0.14f + edge, color);
        brush.line({0.54f, 0.1f}, {0.5f, 0.5f}, 0.14f + edge, color);
        brush.line({-0.42f, 0.2f}, {-0.1f, 0.58f}, 0.14f + edge, color);
        brush.disc(0.2f, 0.5f, 0.42f + edge, color, color);
    }
}

void star(Brush& brush, Shades)
{
    brush.star(0.98f, 0x8A4E12, 0x8A4E12);
    brush.star(0.8f, 0xFFE684, 0xF3A52B);
}

// An ornament in the place of a title, six times as wide as high.
void crest(Brush& brush, Shades)
{
    // One unit is half the height, so at 216 by 36 the picture reaches to 6 on each side, and the
    // lines end just before that.
    for (const float side : {-1.f, 1.f}) {
        brush.line({1.5f * side, 0}, {5.8f * side, 0}, 0.05f, 0xE2BE78);
        brush.disc(1.5f * side, 0, 0.28f, 0xFFE684, 0xF3A52B);
        brush.disc(2.3f * side, 0, 0.18f, 0xFFE684, 0xF3A52B);
    }
    brush.diamond(0.98f, 0xFFE684, 0xC9984A);
    brush.diamond(0.66f, 0xDB5A48, 0x95291F);
}

void lock(Brush& brush, Shades)
{
    // The smaller disc makes a ring of the larger one, 0.2 thick, and the block below covers its
    // lower part, so that only the bow of the lock is left.
    brush.disc(0, -0.25f, 0.48f, 0xD8DCE4, 0x9AA3B2);
    brush.disc(0, -0.25f, 0.28f, 0x2A3040, 0x2A3040);
    brush.block({-0.6f, -0.15f}, {0.6f, 0.75f}, 0xE6BE6A, 0x9A6A28);
    brush.disc(0, 0.25f, 0.14f, 0x4A2A10, 0x4A2A10);
}

void qualityFrame(Brush& brush, Shades shades)
{
    brush.box(0, 0, 6, shades.edge, shades.light);
    brush.box(2, 0, 4, shades.dark, shades.light);
}

void glow(Brush& brush, Shades shades)
{
    // Twelve faint layers, each one unit further in than the last, add up from the outer edge
    // inwards, to an opacity of about 1 - 0.9^12 = 0.72 where they all overlap.
    for (float inset = 0; inset < 12; ++inset)
        brush.box(inset, 0, 18 - inset, shades.light, shades.light, 0.1f);
    // Without the hole the glow would cover the thing that it surrounds. The border of 20 in the
    // table is larger than the inset of 13, so stretching leaves the ring's width as it is.
    brush.hole(13, 6);
}

void disc(Brush& brush, Shades)
{
    brush.disc(0, 0, 1, 0xFFFFFF, 0xFFFFFF);
}

// Of seven strokes: the top one, then clockwise, the middle one last.
template<int strokes>
void digit(Brush& brush, Shades)
{
    constexpr float x = 0.38f, y = 0.72f;
    // Stroke i is drawn if bit i of the template argument is set, counted from the right.
    // 0b1011011 sets 0, 1, 3, 4 and 6: top, upper right, bottom, lower left and middle, which is a
    // 2.
    constexpr Vec2 ends[][2] = {{{-x, -y}, {x, -y}}, {{x, -y}, {x, 0}},  {{x, 0}, {x, y}},
                                {{x, y}, {-x, y}},   {{-x, y}, {-x, 0}}, {{-x, 0}, {-x, -y}},
                                {{-x, 0}, {x, 0}}};
    // All strokes get their dark outline before any gets its gold, so that no outline cuts through
    // a neighbour where strokes meet.
    for (const auto& [halfWidth, color] : {std::pair(0.24f, 0x6B3A0Cu), {0.14f, 0xFFD24Au}})
        for (int i = 0; i < 7; ++i)
            if (strokes >> i & 1)
                brush.line(ends[i][0], ends[i][1], halfWidth, color);
}

// Behind light text on a picture.
void plate(Brush& brush, Shades)
{
    brush.box(0, 0, 10, 0xF3CF86, 0xA8752F, 0.7f);
    // The next box is translucent, so the gold has to be taken away under it, or it would shine
    // through the dark ground.
    brush.hole(1.25f, 9);
    brush.box(1.25f, 0, 9, 0x1A1C34, 0x0C0D1C, 0.68f);
}

// The colours are template arguments because the table holds plain functions without further data.
// Each pair of colours makes a function of its own, by which the kept pictures are also told
// apart.
template<uint32_t light, uint32_t dark>
void lamp(Brush& brush, Shades)
{
    brush.disc(0, 0, 0.95f, 0xFFF3DA, 0xB8935A);
    brush.disc(0, 0, 0.78f, light, dark);
}

template<uint32_t light, uint32_t dark>
void tab(Brush& brush, Shades)
{
    button(brush, {light, dark, 0xFFE9A6});
}

// The signs of jobs and sexes, lit when they are chosen.
constexpr uint32_t lit = 0xFFF3DA, unlit = 0xA9AEC8;

template<uint32_t rim, uint32_t light, uint32_t dark>
void medal(Brush& brush, Shades)
{
    brush.disc(0, 0, 0.98f, rim, 0x8B6431);
    brush.disc(0, 0, 0.9f, light, dark);
}

void arc(Brush& brush, Vec2 centre, float radius, int from, int to, float halfWidth, uint32_t color)
{
    const auto at = [&](int angle) {
        return centre +
               Vec2{std::cos(float(angle) * degrees), std::sin(float(angle) * degrees)} * radius;
    };
    // Goes in steps of 15 degrees, clockwise from the right. The span has to be a multiple of 15,
    // or the last line would run past the end: from -75 to 75 there are ten lines.
    for (int angle = from; angle < to; angle += 15)
        brush.line(at(angle), at(angle + 15), halfWidth, color);
}

// From the lower left to the upper right, or mirrored with a side of -1.
void blade(Brush& brush, float side, uint32_t color)
{
    // The thick stroke is the blade; the thin one is longer at both ends and gives the point and
    // the grip; the short one crosses them as the guard.
    brush.line({-0.3f * side, 0.3f}, {0.62f * side, -0.62f}, 0.1f, color);
    brush.line({-0.66f * side, 0.66f}, {0.74f * side, -0.74f}, 0.055f, color);
    brush.line({-0.56f * side, 0.12f}, {-0.12f * side, 0.56f}, 0.06f, color);
}

template<uint32_t color>
void sword(Brush& brush, Shades)
{
    blade(brush, 1, color);
}

template<uint32_t color>
void twinBlades(Brush& brush, Shades)
{
    blade(brush, 1, color);
    blade(brush, -1, color);
}

template<uint32_t color>
void staff(Brush& brush, Shades)
{
    brush.line({-0.68f, 0.68f}, {0.1f, -0.1f}, 0.06f, color);
    // The shaft ends at the lower left of this ring. The ring stops at 270 degrees, which is its
    // top, so the quarter at the upper right stays open.
    arc(brush, {0.36f, -0.36f}, 0.36f, 0, 270, 0.055f, color);
    brush.disc(0.36f, -0.36f, 0.18f, color, color);
}

template<uint32_t color>
void bow(Brush& brush, Shades)
{
    arc(brush, {-0.35f, 0}, 0.78f, -75, 75, 0.07f, color);
    // The string joins the ends of the arc: at 75 degrees x is -0.35 + 0.78 * 0.26, about -0.15,
    // and y is 0.78 * 0.97, about 0.75.
    brush.line({-0.15f, -0.75f}, {-0.15f, 0.75f}, 0.025f, color);
    brush.line({-0.7f, 0}, {0.85f, 0}, 0.04f, color);
    for (const float side : {-0.17f, 0.17f})
        brush.line({0.62f, side}, {0.85f, 0}, 0.04f, color);
}

template<uint32_t color, uint32_t ground>
void man(Brush& brush, Shades shades)
{
    medal<0xF3CF86, ground, 0x1D2435>(brush, shades);
    arc(brush, {-0.12f, 0.12f}, 0.28f, 0, 360, 0.055f, color);
    // The three strokes share their end at the upper right: a shaft that begins at the ring, and
    // the two barbs of its arrowhead.
    for (const Vec2 from : {Vec2{0.1f, -0.1f}, Vec2{0.12f, -0.4f}, Vec2{0.4f, -0.12f}})
        brush.line(from, {0.4f, -0.4f}, 0.055f, color);
}

template<uint32_t color, uint32_t ground>
void woman(Brush& brush, Shades shades)
{
    medal<0xF3CF86, ground, 0x1D2435>(brush, shades);
    arc(brush, {0, -0.2f}, 0.28f, 0, 360, 0.055f, color);
    brush.line({0, 0.1f}, {0, 0.54f}, 0.055f, color);
    brush.line({-0.2f, 0.32f}, {0.2f, 0.32f}, 0.055f, color);
}

void dice(Brush& brush, Shades)
{
    brush.box(0, 0, 9, 0xF3CF86, 0x8B6431);
    brush.box(2, 0, 7, 0xFFFAF0, 0xE6D2A8);
    for (const Vec2 pip : {Vec2{-1, -1}, Vec2{1, -1}, Vec2{0, 0}, Vec2{-1, 1}, Vec2{1, 1}})
        brush.disc(pip.x * 0.44f, pip.y * 0.44f, 0.16f, 0xC9503C, 0x7E2018);
}

// Five strengths in tenths, clockwise from the top.
void pentagon(Brush& brush, std::array<int, 5> tenths, Vec2 centre, float halfWidth, uint32_t color)
{
    // A strength of 10 lies 0.7 from the centre, and one of 7 at the first corner gives (0,
    // -0.49). The remainder lets the last side ask for corner 5, which is corner 0 again after 360
    // degrees.
    const auto corner = [&](size_t i) {
        const float angle = float(i) * 72 * degrees;
        return centre + Vec2{std::sin(angle), -std::cos(angle)} * (0.07f * float(tenths[i % 5]));
    };
    for (size_t i = 0; i < 5; ++i) {
        brush.line(centre, corner(i), 0.004f, color);
        brush.line(corner(i), corner(i + 1), halfWidth, color);
    }
}

void strengthsChart(Brush& brush, Shades)
{
    // Even strengths give regular pentagons at 0.28, 0.49 and 0.7. As they use the same scale as
    // the jobs' pictures, a job's corners can be read against them.
    for (const int ring : {4, 7, 10})
        pentagon(brush, {ring, ring, ring, ring, ring}, {}, 0.004f, 0x6C7690);
}

// The game puts each job's picture x and y units beside the middle of the chart.
template<int x, int y, int... tenths>
void strengths(Brush& brush, Shades)
{
    // Moves the drawing back by as much as the picture is moved, so that it is centred on the
    // chart. One brush unit is half of 220, that is 110, and y changes its sign because the brush
    // counts downwards: 10 and 17 give a centre of (-0.09, 0.15).
    pentagon(brush, {tenths...}, Vec2{float(-x), float(y)} / 110, 0.014f, 0xFFD98A);
}

void plain(Brush& brush, Shades)
{
    brush.block({-1, -1}, {1, 1}, 0xFFFFFF, 0xFFFFFF);
}

enum class Match { Whole, Start, Part };

// The first row that fits a name says what it looks like.
struct Family {
    std::string_view word;
    Match match;
    // Null means that the name has no picture. Such a row still ends the search, so "img_x_effect"
    // does not become an icon by the later row "img_".
    void (*draw)(Brush&, Shades);
    // In interface units. With a border only the height decides how the picture is drawn, and the
    // width is just what size() reports.
    int width, height;
    int border;  // units that keep their size; 0: the picture stretches as a whole
};
// Narrow rows have to stand before wide ones, as the first fit ends the search: "btn_gb" before
// "btn", "bg_2jjm" before "bg", "head_kuang0" before "kuang". The word "lvan" stands here twice,
// so that the exact name is a button and longer names that start with it are a glow. A new row
// below a wider one would never be reached.
constexpr Family families[] = {
    {"null", Match::Whole, nullptr, 0, 0, 0},
    {"none", Match::Whole, nullptr, 0, 0, 0},
    {"_effect", Match::Part, nullptr, 0, 0, 0},
    {"white", Match::Whole, plain, 16, 16, 0},
    {"disc", Match::Whole, disc, 96, 96, 0},

    {"num_0", Match::Whole, digit<0b0111111>, 30, 36, 0},
    {"num_1", Match::Whole, digit<0b0000110>, 30, 36, 0},
    {"num_2", Match::Whole, digit<0b1011011>, 30, 36, 0},
    {"num_3", Match::Whole, digit<0b1001111>, 30, 36, 0},
    {"num_4", Match::Whole, digit<0b1100110>, 30, 36, 0},
    {"num_5", Match::Whole, digit<0b1101101>, 30, 36, 0},
    {"num_6", Match::Whole, digit<0b1111101>, 30, 36, 0},
    {"num_7", Match::Whole, digit<0b0000111>, 30, 36, 0},
    {"num_8", Match::Whole, digit<0b1111111>, 30, 36, 0},
    {"num_9", Match::Whole, digit<0b1101111>, 30, 36, 0},

    {"plate", Match::Whole, plate, 96, 96, 12},
    {"crest", Match::Whole, crest, 216, 36, 0},
    {"dice", Match::Whole, dice, 48, 48, 0},
    {"img_ddllvse", Match::Whole, lamp<0x7BE06A, 0x2A8138>, 22, 22, 0},
    {"img_ddlhs", Match::Whole, lamp<0xFF6A52, 0xB8241A>, 22, 22, 0},
    {"img_ddlhse", Match::Whole, lamp<0xB0B5BE, 0x666C78>, 22, 22, 0},
    {"btn_xzfwq3", Match::Whole, tab<0xEBB741, 0xA87316>, 200, 56, 12},
    {"btn_xzfwq4", Match::Whole, tab<0x9A7450, 0x63432A>, 200, 56, 12},
    {"img_cjzyd11", Match::Whole, medal<0xB8935A, 0x3B465E, 0x1D2435>, 84, 84, 0},
    {"img_cjzyd12", Match::Whole, medal<0xFFE9A6, 0xD9963A, 0x7E3A14>, 96, 96, 0},
    {"img_cjzyjian1", Match::Whole, sword<unlit>, 60, 60, 0},
    {"img_cjzyjian2", Match::Whole, sword<lit>, 70, 70, 0},
    {"img_cjzyfazhang1", Match::Whole, staff<unlit>, 60, 60, 0},
    {"img_cjzyfazhang2", Match::Whole, staff<lit>, 70, 70, 0},
    {"img_cjzygong1", Match::Whole, bow<unlit>, 60, 60, 0},
    {"img_cjzygong2", Match::Whole, bow<lit>, 70, 70, 0},
    {"img_cjzyshuangdao1", Match::Whole, twinBlades<unlit>, 60, 60, 0},
    {"img_cjzyshuangdao2", Match::Whole, twinBlades<lit>, 70, 70, 0},
    {"img_cjnan1", Match::Whole, man<unlit, 0x3B465E>, 64, 64, 0},
    {"img_cjnan2", Match::Whole, man<lit, 0x4F9CF0>, 72, 72, 0},
    {"img_cjnv1", Match::Whole, woman<unlit, 0x3B465E>, 64, 64, 0},
    {"img_cjnv2", Match::Whole, woman<lit, 0xF0608A>, 72, 72, 0},
    {"img_cj_chart", Match::Whole, strengthsChart, 220, 220, 0},
    {"img_cj_jian", Match::Whole, strengths<10, 17, 8, 10, 9, 5, 4>, 220, 220, 0},
    {"img_cj_fazhang", Match::Whole, strengths<0, -16, 9, 4, 5, 5, 10>, 220, 220, 0},
    {"img_cj_gong", Match::Whole, strengths<10, 0, 8, 5, 6, 9, 8>, 220, 220, 0},
    {"img_cj_shuangdao", Match::Whole, strengths<-6, 25, 10, 6, 5, 10, 4>, 220, 220, 0},

    {"btn_gb", Match::Start, close, 48, 48, 0},
    {"btn_2jjmgb", Match::Start, close, 52, 52, 0},
    {"close", Match::Part, close, 48, 48, 0},
    {"redpoint", Match::Part, redPoint, 22, 22, 0},
    {"redPoint", Match::Part, redPoint, 22, 22, 0},
    {"duihao", Match::Part, tick, 32, 32, 0},
    {"tick", Match::Whole, tick, 32, 32, 0},
    {"xing", Match::Start, star, 28, 28, 0},
    {"star", Match::Part, star, 28, 28, 0},
    {"suo", Match::Part, lock, 32, 32, 0},
    {"zhuanquan", Match::Whole, spinner, 40, 40, 0},
    {"yuanl", Match::Whole, spinner, 96, 96, 0},
    {"jiantou", Match::Part, arrow, 28, 28, 0},
    {"shouzhi", Match::Whole, finger, 64, 64, 0},
    {"arrow", Match::Whole, arrow, 28, 28, 0},

    {"btn", Match::Start, button, 140, 48, 12},
    {"button", Match::Whole, button, 140, 48, 12},
    {"anniu", Match::Part, button, 140, 48, 12},
    {"lingqu", Match::Start, button, 140, 48, 12},
    {"lvan", Match::Whole, button, 140, 48, 12},
    {"wanchengrw", Match::Whole, button, 140, 48, 12},
    {"quxiaoguaji", Match::Whole, button, 140, 48, 12},
    {"xuanzefangru", Match::Whole, button, 140, 48, 12},
    {"yijianzhengyou", Match::Whole, button, 140, 48, 12},
    {"jiaoyouqingqiu", Match::Whole, button, 140, 48, 12},
    {"kaishikaohuo", Match::Whole, button, 140, 48, 12},
    {"guanbikaohuo", Match::Whole, button, 140, 48, 12},

    {"img_scxzk1", Match::Whole, redTab, 136, 56, 12},
    {"img_scxzk2", Match::Whole, woodenTab, 136, 56, 12},
    {"img_gmqx_yqxz", Match::Whole, goldenTab, 136, 56, 12},
    {"img_gmqx_yqwxz", Match::Whole, woodenTab, 136, 56, 12},
    {"img_vipxztu", Match::Whole, litPageDot, 28, 28, 0},
    {"img_viptu", Match::Whole, pageDot, 28, 28, 0},
    {"shangan_hong", Match::Whole, subTab<24>, 138, 94, 4},
    {"shangan_hei", Match::Whole, subTab<0>, 138, 46, 4},
    {"heidi", Match::Whole, slate, 96, 96, 10},

    {"xuanzhong", Match::Part, selection, 96, 96, 12},
    {"xzk", Match::Part, selection, 96, 96, 12},
    {"selection", Match::Whole, selection, 96, 96, 12},
    {"000", Match::Start, selection, 96, 96, 12},
    {"lvan", Match::Start, glow, 140, 72, 20},
    {"hongan", Match::Start, glow, 140, 72, 20},
    {"head_kuang0", Match::Start, qualityFrame, 68, 68, 10},
    {"wupink", Match::Start, selection, 80, 80, 12},
    {"jindutiao", Match::Part, barFill, 160, 14, 6},
    {"jdt", Match::Part, barFill, 160, 14, 6},
    {"bar", Match::Whole, barFill, 160, 14, 6},
    {"barback", Match::Whole, barBack, 160, 18, 8},
    {"wenzidi", Match::Part, strip, 160, 32, 8},
    {"strip", Match::Whole, strip, 160, 32, 8},
    {"panel", Match::Whole, panel, 400, 300, 16},
    {"tipsdi", Match::Whole, darkPanel, 400, 300, 16},
    {"bg_2jjm", Match::Start, window, 992, windowHeight, 96},
    {"bg", Match::Start, panel, 400, 300, 16},
    {"neirongdi", Match::Whole, field, 96, 96, 10},
    {"kuang", Match::Part, box, 96, 96, 10},
    {"di", Match::Whole, box, 96, 96, 10},
    {"box", Match::Whole, box, 96, 96, 10},

    {"head", Match::Start, head, 72, 72, 0},
    {"Big_head", Match::Start, head, 96, 96, 0},
    {"Boss_head", Match::Start, head, 96, 96, 0},
    {"word_", Match::Start, strip, 96, 32, 8},
    {"img_", Match::Start, icon, 64, 64, 0},
    {"icon", Match::Start, icon, 64, 64, 0},
    {"jinbi", Match::Start, icon, 32, 32, 0},
    {"goto_", Match::Start, icon, 64, 64, 0},
    {"godskill_", Match::Start, icon, 64, 64, 0},
    {"fashionsuitType_", Match::Start, icon, 64, 64, 0},
    {"feixie", Match::Start, icon, 48, 48, 0},
    {"shangan_", Match::Start, icon, 48, 48, 0},
    {"zuoan_", Match::Start, icon, 48, 48, 0},
    {"zhuan", Match::Start, icon, 48, 48, 0},
    {"txc", Match::Start, icon, 48, 48, 0},
    {"19008", Match::Whole, icon, 32, 32, 0},
    {"19009", Match::Whole, icon, 32, 32, 0},
    {"19011", Match::Whole, icon, 32, 32, 0},
    {"19020", Match::Whole, icon, 32, 32, 0},
    {"lvse", Match::Whole, icon, 32, 32, 0},
    {"hongse", Match::Whole, icon, 32, 32, 0},
    {"new", Match::Whole, icon, 32, 32, 0},
    {"vip", Match::Whole, icon, 48, 32, 0},
    {"quan_a", Match::Whole, pageDot, 48, 48, 0},
    {"quan_l", Match::Whole, litPageDot, 48, 48, 0},
    {"zhanling", Match::Whole, icon, 48, 48, 0},
    {"countdown", Match::Whole, icon, 48, 48, 0},
    {"yilingqu", Match::Whole, strip, 96, 32, 8},
    {"zhezhaohei", Match::Whole, shield, 16, 16, 0},
};
// Not in the table, because numbers are recognised by their form and not by a word.
constexpr Family emoticon = {"", Match::Whole, face, 40, 40, 0};

// Comparisons heed upper and lower case, which is why the table has both "redpoint" and
// "redPoint".
bool fits(const Family& family, std::string_view sprite)
{
    switch (family.match) {
    case Match::Whole: return sprite == family.word;
    case Match::Start: return sprite.starts_with(family.word);
    case Match::Part: return sprite.find(family.word) != sprite.npos;
    }
    // Reached only by a value outside the enumeration.
    return false;
}

// Short numbers are emoticons, but for "00", which is no picture; long ones name items, whose
// pictures are files.
bool isEmoticon(std::string_view sprite)
{
    // So "12" is an emoticon, while "19008" is too long and goes on to the table, which has a row
    // for it.
    return !sprite.empty() && sprite != "00" && (sprite.size() <= 3 || sprite == "9542") &&
           sprite.find_first_not_of("0123456789") == sprite.npos;
}

// Returns null both for a name that no row fits and for one whose row has no drawing, so callers
// treat the two alike.
const Family* familyOf(std::string_view sprite)
{
    if (isEmoticon(sprite))
        return &emoticon;
    for (const Family& family : families)
        if (fits(family, sprite))
            return family.draw ? &family : nullptr;
    return nullptr;
}

}

// Outside the atlas of the emoticons a number means something else, such as the title of a
// function.
bool has(std::string_view atlas, std::string_view sprite)
{
    // The atlas matters for emoticons only. The size and the picture are given without it, so a
    // caller that has a number must ask here first whether it means an emoticon.
    return isEmoticon(sprite) ? atlas == "RVMQ_Atlas3" : familyOf(sprite) != nullptr;
}

Vec2 size(std::string_view sprite)
{
    const Family* family = familyOf(sprite);
    return family ? Vec2{float(family->width), float(family->height)} : Vec2();
}

SkinPicture picture(std::string_view sprite, float pixelsPerUnit)
{
    const Family* family = familyOf(sprite);
    if (!family)
        return {};
    // Rounds up to whole pixels, so that a picture is shrunk rather than enlarged, up to a density
    // of 4. The small allowance keeps 2.005 at 2 instead of 3, while 1.5 becomes 2 and 0 becomes
    // 1.
    const int density = std::clamp(int(std::ceil(pixelsPerUnit - 0.01f)), 1, 4);
    const Shades shades = shadesOf(sprite);

    // Pictures stay here until the program ends, shared by names that agree in function, shades,
    // height and density. The light shade can stand for all three, since colours above with the
    // same light also have the same dark and edge. The map has no lock, so calls must not overlap.
    static std::map<std::tuple<void (*)(Brush&, Shades), uint32_t, int, int>, SkinPicture> drawn;
    // A first request adds an empty entry, and empty pixels mean that it is still to be drawn. If
    // drawing throws, the entry stays empty and the next call tries again.
    SkinPicture& picture = drawn[{family->draw, shades.light, family->height, density}];
    if (!picture.pixels) {
        // Stretched pictures need their borders and a middle as high as a common widget.
        const int width = family->border ? family->border * 2 + 4 : family->width;
        // A button with a border of 12 gets 12 * 2 + 4 = 28 units of width here, not its 140. At
        // density 2 that makes 56 by 96 pixels.
        auto pixels = std::make_shared<Pixels>(width * density, family->height * density);
        Brush brush(*pixels, float(density));
        family->draw(brush, shades);
        // The border changes from units to pixels here, 12 to 24 at density 2, as SkinPicture
        // counts it in pixels.
        picture = {std::move(pixels), family->border * density, float(density)};
    }
    return picture;
}

}
