/*
 * Builds the GLSL ES programs that draw widgets and surfaces, and keeps them until the object is
 * destroyed. Widgets share one program. Surfaces get one for each distinct Needs, made from the
 * same two sources with a different head of #defines in front. A program is linked on the first
 * request for it and found again later. Both use functions leave their program current, so that
 * uniforms can be set at the returned locations. The GL context has to be current throughout, also
 * in the destructor.
 */
#include "engine/render/gl/programs.h"

#include "engine/render/mesh.h"

#include <GLES3/gl3.h>
#include <fmt/format.h>

namespace engine {

namespace {

// Pictures lie in memory with the top row first, and each pixel as blue, green, red and alpha. That
// is why the shaders read them as .bgra.
constexpr const char* commonCode = R"(
precision highp float;
vec3 greyed(vec3 color, float part) { return mix(color, vec3(dot(color, vec3(0.299, 0.587, 0.114))), part); }
)";

// Turns pixels counted from the top left corner into clip space. On a screen of 800 x 600, pixel
// (0, 0) becomes (-1, 1) and (400, 300) becomes (0, 0); the factor -1 turns y round, because clip
// space points up.
constexpr const char* widgetVertexCode = R"(
layout(location = 0) in vec4 pixelAndUv;
layout(location = 1) in vec4 color;
layout(location = 2) in float grey;
uniform vec2 screen;
out vec4 tint;
out vec3 uvAndGrey;
void main() {
    gl_Position = vec4((pixelAndUv.xy / screen * 2.0 - 1.0) * vec2(1, -1), 0, 1);
    tint = color;
    uvAndGrey = vec3(pixelAndUv.zw, grey);
})";

// The picture is greyed before the tint is applied, so a tint still colours a grey widget.
constexpr const char* widgetPixelCode = R"(
uniform sampler2D picture;
in vec4 tint;
in vec3 uvAndGrey;
out vec4 result;
void main() {
    vec4 color = texture(picture, uvAndGrey.xy).bgra;
    result = vec4(greyed(color.rgb, uvAndGrey.z), color.a) * tint;
})";

// These must have the same layout as Canvas::View and Canvas::Surface.
constexpr const char* surfaceCommonCode = R"(
layout(std140) uniform View {
    vec4 toEye[3];
    vec4 lens;  // x and y: to the screen; depth * z + w: to the depth buffer
    vec3 eye; float cone;  // 0 for an orthographic camera
    vec3 toSun; float time;
    vec4 sunColor, skyLight, sideLight, groundLight, fogColor;
    float fogStart, fogSlope, fogDensity, fogPower;
    vec4 toShadows[3], shadowColor;
    float followed;
};
uniform vec4 surface[5];
#define baseColor surface[0]
#define emission surface[1].rgb
#define uvPlace surface[2]
#define lightUvPlace surface[3]
#define rim surface[4].x
#define lift surface[4].y
#define grey surface[4].z
#define fogShows surface[4].w
)";

// Each place is three rows of a matrix, so the vector stands left of the product. With one
// influence the weight is ignored and joints.x moves the vertex fully, so used weights have to
// fill the first slots. The lift draws a point nearer to the viewer, while fog and shadow still
// use its true place. It covers at most half the way to the eye: at distance 10 with lift 8, the
// step is 8 * 10 / 16 = 5.
constexpr const char* surfaceVertexCode = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec2 lightUv;
layout(location = 4) in vec4 color;
layout(location = 5) in vec4 joints;
layout(location = 6) in vec4 weights;
uniform vec4 places[PLACES * 3];
out vec4 tint, glowAndFog;
out vec2 at, lightAt, ground;
out vec3 shadowAt, fromEye;

mat3x4 placeOf(float joint) { int i = int(joint) * 3; return mat3x4(places[i], places[i + 1], places[i + 2]); }

void main() {
    mat3x4 place = placeOf(INFLUENCES > 0 ? joints.x : 0.0);
    if (INFLUENCES > 1) place = place * weights.x + placeOf(joints.y) * weights.y;
    if (INFLUENCES > 2) place += placeOf(joints.z) * weights.z + placeOf(joints.w) * weights.w;
    vec3 world = vec4(position, 1) * place;
    vec3 facing = normalize(vec4(normal, 0) * place + 1e-20);
    vec3 seen = vec4(world, 1) * mat3x4(toEye[0], toEye[1], toEye[2]);
    vec3 toViewer = cone > 0.0 ? normalize(eye - world) : -toEye[2].xyz;

    vec3 drawn = seen - lift * (cone > 0.0 ? seen / max(length(seen), lift * 2.0) : vec3(0, 0, 1));
    gl_Position = vec4(drawn.xy * lens.xy, drawn.z * lens.z + lens.w, mix(1.0, drawn.z, cone));

    fromEye = seen;
    tint = color * baseColor;
    float edge = 1.0 - abs(dot(facing, toViewer));
    vec3 glow = emission + (tint.rgb * 0.5 + 0.5) * rim * edge * edge * edge;
    if (LIT) {
        vec3 ambient = mix(sideLight.rgb, facing.y > 0.0 ? skyLight.rgb : groundLight.rgb, abs(facing.y));
        tint.rgb *= ambient + sunColor.rgb * smoothstep(-0.25, 0.95, dot(facing, toSun));
    }
    if (WATER) glow += (fogColor.rgb - tint.rgb) * edge * edge * 0.5;
    float fog = (seen.z - fogStart) * fogSlope + 1.0 - exp(-pow(max(seen.z * fogDensity, 1e-9), fogPower));
    glowAndFog = vec4(glow, fog);
    at = vec2(0, 1) + (uv * uvPlace.xy + uvPlace.zw) * vec2(1, -1);
    lightAt = vec2(0, 1) + (lightUv * lightUvPlace.xy + lightUvPlace.zw) * vec2(1, -1);
    ground = world.xz;
    shadowAt = vec4(world, 1) * mat3x4(toShadows[0], toShadows[1], toShadows[2]);
})";

// The order of steps matters. Cutout compares with half of the base alpha, so a surface faded to
// 0.4 cuts at 0.2 and keeps its outline. Glow is added after lightmap and shadow, which therefore
// don't darken it; fog covers all of that, and greying comes last, so it also takes the colour out
// of the fog. In shadow(), comparing g with depth * r avoids dividing by an r of 0.
constexpr const char* surfacePixelCode = R"(
uniform sampler2D picture, lightmap, shadows;
in vec4 tint, glowAndFog;
in vec2 at, lightAt, ground;
in vec3 shadowAt, fromEye;
out vec4 result;

// Scenery that hides the figure that the camera follows is drawn with holes, which leave a fifth of
// its pixels. A roof far before him opens wide, a wall close behind his back only around him, and a
// treetop around the camera vanishes. What doesn't rise above him counts as ground and stays whole.
bool letsThrough() {
    float way = fromEye.z / followed;
    float aside = length(fromEye.xy) / way, opening = mix(300.0, 100.0, smoothstep(0.75, 0.95, way));
    vec3 up = vec3(toEye[0].y, toEye[1].y, toEye[2].y);
    if (fromEye.z > followed - 100.0 || dot(fromEye - vec3(0, 0, followed), up) < 60.0) return false;
    float noise = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.06711, 0.00584))));
    return noise > min(0.2 + smoothstep(opening, opening + 80.0, aside), smoothstep(0.2, 0.45, way));
}

vec2 waves(vec2 phase) { vec2 t = abs(fract(phase) * 2.0 - 1.0); return t * t * (3.0 - 2.0 * t); }

// Returns how much of the light is taken here by shapes nearer to it. A surface above the shape,
// such as a roof, gets no shadow. Eight places around this one are read, so that the edge is soft.
float shadow() {
    float softness = 5.0 * length(toShadows[0].xyz);  // radius of these places, 5 units
    const vec2 around[8] = vec2[](vec2(0.92, 0.38), vec2(0.38, -0.92), vec2(-0.92, -0.38), vec2(-0.38, 0.92),
                                  vec2(0.15, 0.48), vec2(0.48, -0.15), vec2(-0.15, -0.48), vec2(-0.48, 0.15));
    float sum = 0.0;
    for (int i = 0; i < 8; ++i) {
        vec2 taken = texture(shadows, shadowAt.xy + around[i] * softness).rg;
        sum += taken.g >= shadowAt.z * taken.r ? taken.r : 0.0;
    }
    return sum / 8.0;
}

void main() {
    if (THINNED && letsThrough()) discard;
    vec4 color = tint;
    if (TEXTURED) color *= texture(picture, at).bgra;
    if (CUTOUT && color.a < 0.5 * baseColor.a) discard;
    if (LIGHTMAPPED) color.rgb *= texture(lightmap, lightAt).bgr;
    if (SHADOWED) color.rgb = mix(color.rgb, shadowColor.rgb, shadow() * shadowColor.a);
    color.rgb += glowAndFog.rgb;
    if (WATER) {
        vec2 bent = ground + 34.0 * waves(ground.yx / vec2(230, 170) + time * vec2(0.11, 0.08));
        vec2 crest = waves(vec2(bent.x + bent.y * 0.4, bent.y - bent.x * 0.3) / vec2(190, 83) + time * vec2(0.05, 0.13));
        float height = crest.x * crest.y;
        color += vec4(1, 1, 1, color.a) * (0.05 * height + 0.16 * smoothstep(0.78, 0.92, height));
    }
    color.rgb = mix(color.rgb, fogColor.rgb * fogShows, clamp(glowAndFog.a, 0.0, 1.0));
    result = vec4(greyed(color.rgb, grey), color.a);
})";

// Compiles both stages, links them and leaves the new program in use. Throws a Fault if linking
// fails, which also covers a stage that didn't compile.
GlPrograms::Program link(const Text& head, const char* vertexCode, const char* pixelCode)
{
    const GLuint name = glCreateProgram();
    char problem[1000] = "";
    for (const auto& [kind, code] :
         {std::pair{GL_VERTEX_SHADER, vertexCode}, {GL_FRAGMENT_SHADER, pixelCode}}) {
        const GLuint shader = glCreateShader(GLenum(kind));
        // The #version line has to come first in a shader. The head precedes the code, because the
        // code uses its macros and declarations.
        const char* pieces[] = {"#version 300 es\n", commonCode, head.c_str(), code};
        glShaderSource(shader, std::size(pieces), pieces, nullptr);
        glCompileShader(shader);
        // Keeps the first message that isn't empty, so the second stage doesn't overwrite what the
        // first one reported.
        if (!*problem)
            glGetShaderInfoLog(shader, sizeof problem, nullptr, problem);
        glAttachShader(name, shader);
        // The shader is only marked here; it lives on as long as it is attached to the program.
        glDeleteShader(shader);
    }
    glLinkProgram(name);
    GLint linked = 0;
    glGetProgramiv(name, GL_LINK_STATUS, &linked);
    if (!linked) {
        glDeleteProgram(name);
        throw Fault(Text("the graphics driver refuses a shader: ") + problem);
    }
    // glUniform1i writes to the program in use, so this has to come before the texture units are
    // set. The sampler "picture" is left at its initial unit, 0. Where a program lacks a sampler,
    // its location is -1 and the call does nothing.
    glUseProgram(name);
    glUniform1i(glGetUniformLocation(name, "lightmap"), 1);
    glUniform1i(glGetUniformLocation(name, "shadows"), 2);
    return {name, glGetUniformLocation(name, "places"), glGetUniformLocation(name, "surface"),
            glGetUniformLocation(name, "screen")};
}

// Writes the switches as constants, for example "#define LIT true", so that the compiler can drop
// the branches that aren't taken. The arguments have to stay in the order of the placeholders, and
// a new member of Needs has to be added here to have an effect. Without influences a single place
// is enough, since the shader then reads only place 0.
Text headFor(const GlPrograms::Needs& needs)
{
    return fmt::format("#define INFLUENCES {}\n#define PLACES {}\n#define LIT {}\n"
                       "#define TEXTURED {}\n#define LIGHTMAPPED {}\n#define CUTOUT {}\n"
                       "#define WATER {}\n#define SHADOWED {}\n#define THINNED {}\n{}",
                       needs.influences, needs.influences > 0 ? Geometry::mostJoints : 1, needs.lit,
                       needs.textured, needs.lightmapped, needs.cutout, needs.water, needs.shadowed,
                       needs.thinned, surfaceCommonCode);
}

}

GlPrograms::~GlPrograms()
{
    // The name is 0 if no widget was ever drawn, which glDeleteProgram ignores.
    glDeleteProgram(widgets_.name);
    for (const auto& [needs, program] : surfaces_)
        glDeleteProgram(program.name);
}

const GlPrograms::Program& GlPrograms::useForWidgets()
{
    // If link() throws, the name stays 0 and the next call tries again.
    if (!widgets_.name)
        widgets_ = link("", widgetVertexCode, widgetPixelCode);
    glUseProgram(widgets_.name);
    return widgets_;
}

const GlPrograms::Program& GlPrograms::useFor(const Needs& needs)
{
    // Makes an empty entry for new needs, recognised below by its name 0. A std::map doesn't move
    // its entries, so the returned reference stays valid when other programs are added.
    Program& program = surfaces_[needs];
    if (!program.name)
        program = link(headFor(needs), surfaceVertexCode, surfacePixelCode);
    glUseProgram(program.name);
    return program;
}

}
