/*
 * Builds a scene, either a map with a crowd or a panel of widgets, and times App::step together
 * with Window::drawUnseen on it. The bare loop starts from the same field, but lets the engine
 * draw only one frame, gathers the meshes in sight with their poses once, and then repeats plain
 * GL calls for them. Setting up and the first frame stay outside the timed loops, and each
 * benchmark finishes with endScene.
 */
#include "engine/assets/resource.h"
#include "engine/platform/window.h"
#include "engine/render/gl/canvas.h"
#include "engine/render/world_painter.h"
#include "engine/scene/camera.h"
#include "engine/scene/scene.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"

#include <GLES3/gl3.h>
#include <benchmark/benchmark.h>

// Measures drawn frames of 1280 x 720, and for comparison a bare loop that draws the same meshes.
namespace engine {

// Fills the grid of ten columns and five rows in buildMap exactly once.
static constexpr int figureCount = 50;

static void endScene()
{
    App::quit();
    App::step(0);
}

// Drops a ray from height 5000 over the place, whose own height is ignored, and follows it for
// 10,000 units, down to -5000. Only the layer "Map" counts, so figures on other layers don't lift
// the result. There must be ground below the place, or there is no value to take.
static Vec3 onGround(Vec3 place)
{
    return raycast({{place.x, 5000, place.z}, {0, -1, 0}}, 1e4f, layerMask({"Map"})).value().point;
}

// Adds the projector of the bodies' shadows, which the hero brings along in the game.
static void lightFigures(Vec3 hero)
{
    const Ref<Node> projector = instantiate(builtin<Node>("ProjectShadow"));
    projector->setPosition(hero + Vec3{-83, 590, 26});
    projector->setEuler({60, 270, 180});
}

// Builds a map with a crowd in its middle, and a camera that sees it as the player does. `unseen`
// more figures stand out of sight.
static Ref<Camera> buildMap(const Text& name, int unseen = 0)
{
    const Ref<Node> map = instantiate(builtin<Node>(name));
    Bounds ground;
    // Only the pieces below "ground" count, so that other parts of the map can't shift its centre.
    for (const Ref<Renderer>& piece : map->findBelow("ground")->allBelow<Renderer>())
        ground.include(piece->bounds());
    const Vec3 middle = onGround(ground.centre());
    for (int i = 0; i < figureCount + unseen; ++i) {
        // Columns are 90 apart and rows 110. Figure 37 is in column 7 and row 3, so it gets x =
        // 630 - 405 = 225 and z = 330 - 120 = 210. From 50 on, the rows start again at 0.
        const Vec3 inCrowd{float(i % 10) * 90 - 405, 0, float(i / 10 % 5) * 110 - 120};
        const Ref<Node> figure = instantiate(builtin<Node>(i % 2 ? "30002" : "30004"));
        // The shift by 2000 comes after the ground is found. A figure out of sight thus takes the
        // height of its twin in the crowd, and needs no map below it.
        figure->setPosition(onGround(middle + inCrowd) -
                            Vec3{0, 0, i < figureCount ? 0.f : 2000.f});
        figure->setLayerBelow("BodyShadow");
    }
    lightFigures(middle);
    const auto camera = Node::create("eye")->add<Camera>();
    camera->nearClip = 50;
    camera->farClip = 10000;
    // The rotation must be set before the position, which is reckoned back along forward().
    camera->node()->setEuler({21, 0, 0});
    camera->node()->setPosition(middle + Vec3{0, 40, 0} - camera->node()->forward() * 780);
    camera->followed = 780;
    return camera;
}

// Draws one frame before the timing, so that work done only for the first frame isn't measured.
// The counters show the last frame drawn, not an average.
static void drawFrames(benchmark::State& state)
{
    App::step(0.02);
    DrawCounts counts = Window::drawUnseen();
    for (auto _ : state) {
        App::step(0.02);
        counts = Window::drawUnseen();
    }
    state.counters["calls"] = counts.calls;
    state.counters["triangles"] = counts.triangles;
    endScene();
}

static GLuint bareProgram(bool skinned)
{
    // Each joint takes three of the 192 vectors, the rows of its matrix, so there is room for 64
    // joints; joint 5 uses vectors 15 to 17. Depth becomes (z - 100) / z, which is -1 at z = 50,
    // the near plane of the camera in buildMap, and nears 1 far away. The #version line must stay
    // the very first of the text.
    const Text vertex =
        Text("#version 300 es\n#define SKINNED ") + (skinned ? "true" : "false") + R"(
        layout(location = 0) in vec3 position; layout(location = 1) in vec3 normal;
        layout(location = 4) in vec4 color;
        layout(location = 5) in vec4 joints; layout(location = 6) in vec4 weights;
        uniform vec4 places[192]; uniform vec2 lens; out vec4 tint;
        mat3x4 of(float joint) { int i = int(joint) * 3; return mat3x4(places[i], places[i + 1], places[i + 2]); }
        void main() {
            mat3x4 place = SKINNED ? of(joints.x) * weights.x + of(joints.y) * weights.y : of(0.0);
            vec3 seen = vec4(position, 1) * place;
            gl_Position = vec4(seen.xy * lens, seen.z - 100.0, seen.z);
            tint = color * (0.7 + 0.3 * normalize(vec4(normal, 0) * place).y);
        })";
    const char* pixel = R"(#version 300 es
        precision highp float; in vec4 tint; out vec4 result; void main() { result = tint; })";
    const GLuint program = glCreateProgram();
    // Compiling and linking aren't checked here. Using a program that failed to link raises a GL
    // error, which bareLoopOverTheField asks for at its end.
    for (const auto& [kind, code] :
         {std::pair{GL_VERTEX_SHADER, vertex.c_str()}, {GL_FRAGMENT_SHADER, pixel}}) {
        const GLuint shader = glCreateShader(GLenum(kind));
        glShaderSource(shader, 1, &code, nullptr);
        glCompileShader(shader);
        glAttachShader(program, shader);
    }
    glLinkProgram(program);
    return program;
}

// One call of glDrawElements. `places` holds matrices from the model to the eye, as three rows
// each; a mesh without joints uses just the first.
struct BareDraw {
    GLuint program, array;
    GLsizei count;
    std::vector<std::array<Vec4, 3>> places;
};

// Returns the meshes in sight in their present pose, the nearest first.
static std::vector<BareDraw> bareDraws(const Sight& sight, GlStore& store)
{
    const GLuint programs[] = {bareProgram(false), bareProgram(true)};
    // Uniforms belong to a program, so the lens is set for each one while it is in use.
    for (const GLuint program : programs) {
        glUseProgram(program);
        glUniform2f(glGetUniformLocation(program, "lens"), 1 / sight.half().x, 1 / sight.half().y);
    }
    std::vector<Sight::Seen> seen = sight.renderers();
    // With the nearest first, the depth test can reject what lies hidden behind.
    std::ranges::sort(seen, {}, &Sight::Seen::depth);
    std::vector<BareDraw> draws;
    for (const auto& [renderer, depth] : seen) {
        const auto* meshes = dynamic_cast<const MeshRenderer*>(renderer);
        if (!meshes)
            continue;
        const auto& geometry = meshes->mesh->geometry();
        // Index 1 is the skinned program, chosen when the geometry has joints. The reference holds
        // only until the next emplace_back, so it must not outlive this pass.
        BareDraw& draw =
            draws.emplace_back(programs[!geometry->joints.empty()], store.bind(geometry).array,
                               GLsizei(geometry->indices.size()));
        for (const Transform& place : placesOf(*meshes))
            draw.places.push_back(rowsOf(sight.toEye() * place));
    }
    return draws;
}

// Measures the bare loop: it has no animation, culling, sorting, materials, blending, fog or sky.
static void bareLoopOverTheField(benchmark::State& state)
{
    const Ref<Camera> camera = buildMap("map_field");
    App::step(0.02);
    Window::drawUnseen();  // opens the context, and a picture into which the loop draws
    GlStore store;
    const std::vector<BareDraw> draws = bareDraws(Sight(*camera), store);
    // The engine's frame leaves GL state of its own behind, so all that the loop relies on is set
    // here. The depth mask matters for glClear, too, which would otherwise leave the depth buffer
    // as it was.
    glDisable(GL_BLEND);
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glDepthMask(true);
    const auto frame = [&] {
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        for (const BareDraw& draw : draws) {
            glUseProgram(draw.program);
            // Counts vectors, not matrices: 20 joints make 60.
            glUniform4fv(glGetUniformLocation(draw.program, "places"),
                         GLsizei(draw.places.size() * 3), &draw.places[0][0].x);
            glBindVertexArray(draw.array);
            glDrawElements(GL_TRIANGLES, draw.count, GL_UNSIGNED_INT, nullptr);
        }
        // Waits until the drawing is done; otherwise the time would cover little more than handing
        // over the commands.
        glFinish();
    };
    frame();
    for (auto _ : state)
        frame();
    // GL keeps an error until it is asked for, so one check after the loop covers all frames.
    if (glGetError() != GL_NO_ERROR)
        state.SkipWithError("the bare loop doesn't draw");
    state.counters["calls"] = double(draws.size());
    endScene();
}

static void frameOfTheField(benchmark::State& state)
{
    buildMap("map_field");
    drawFrames(state);
}

static void frameOfTheFieldWithFiftyMoreOutOfSight(benchmark::State& state)
{
    // The crowd in sight is the same as in frameOfTheField, so the difference between the two is
    // the cost of the unseen figures.
    buildMap("map_field", figureCount);
    drawFrames(state);
}

static void frameOfTheVillage(benchmark::State& state)
{
    buildMap("map_village");
    drawFrames(state);
}

static void frameOfTwoHundredWidgets(benchmark::State& state)
{
    const auto camera = Node::create("eye")->add<Camera>();
    camera->orthographic = true;
    camera->orthographicSize = 360;
    camera->node()->setPosition({0, 0, -100});
    const Ref<Node> panel = Node::create("panel")->add<Panel>()->node();
    // Makes a square of ten by ten cells, 66 apart and 64 wide, so 2 units stay free between them.
    // A sprite and a label in each give the two hundred widgets.
    for (int i = 0; i < 100; ++i) {
        const Ref<Node> cell = Node::create("cell", panel);
        cell->setLocalPosition({float(i % 10) * 66 - 300, float(i / 10) * 66 - 300});
        const auto sprite = cell->add<Sprite>();
        sprite->setSpriteName(i % 2 ? "cell" : "button");
        sprite->setSize(64, 64);
        Node::create("count", cell)->add<Label>()->setText(std::to_string(i));
    }
    drawFrames(state);
}

// Counts the time of the graphics driver's threads, too.
static void inAllThreads(benchmark::internal::Benchmark* run)
{
    // The wall clock decides how many frames are run.
    run->MeasureProcessCPUTime()->UseRealTime()->Unit(benchmark::kMillisecond);
}
BENCHMARK(bareLoopOverTheField)->Apply(inAllThreads);
BENCHMARK(frameOfTheField)->Apply(inAllThreads);
BENCHMARK(frameOfTheFieldWithFiftyMoreOutOfSight)->Apply(inAllThreads);
BENCHMARK(frameOfTheVillage)->Apply(inAllThreads);
BENCHMARK(frameOfTwoHundredWidgets)->Apply(inAllThreads);

}
