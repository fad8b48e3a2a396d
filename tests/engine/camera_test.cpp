/*
 * Checks what a camera sees and what a ray hits, on a small scene that is built anew for a test.
 * The fixture puts a camera under a root node, and the tests hang models and colliders under the
 * same root. Visibility is worked out while the app steps, so those checks change something, step
 * and then read what a component was told. Rays are tested at once, without a step.
 */
#include "engine/render/renderer.h"
#include "engine/scene/camera.h"
#include "engine/scene/collider.h"
#include "engine/scene/node.h"
#include "engine/scene/scene.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// Keeps the last state it was told and a log of the calls, so that a test sees both a missing call
// and a repeated one.
struct Watcher : Component {
    Text told;
    bool visible = false;

    void onVisible(bool now) override
    {
        visible = now;
        told += now ? "in " : "out ";
    }
};

class CameraTest : public testing::Test {
protected:
    CameraTest()
    {
        camera->node()->setTag("MainCamera");
        camera->node()->setLocalPosition({10, 50, -80});
        camera->node()->setLocalScale({3, 3, 3});  // a camera's scale doesn't change what it sees
        camera->node()->lookAt({0, 0, 0});
    }
    // Neither Camera::main() nor raycast() is given a root to search, so nodes left here could
    // turn up in the next test.
    ~CameraTest() override { destroyNow(root); }

    Ref<Node> add(const Text& name, Vec3 at) const
    {
        const Ref<Node> node = Node::create(name, root);
        node->setLocalPosition(at);
        return node;
    }

    Ref<Node> root = Node::create("world");
    Ref<Camera> camera = Node::create("camera", root)->add<Camera>();
};

}

TEST_F(CameraTest, ScreenAndWorldLeadToEachOther)
{
    EXPECT_EQ(Camera::main(), camera);
    for (const bool orthographic : {false, true}) {
        camera->orthographic = orthographic;
        const Vec3 middle = camera->worldToScreen({0, 0, 0});
        EXPECT_NEAR(middle.x, 640, 0.01);
        EXPECT_NEAR(middle.y, 360, 0.01);
        // The camera looks straight at the origin, so z is its distance from there: the root of
        // 10² + 50² + 80², about 94.87.
        EXPECT_NEAR(middle.z, std::sqrt(100 + 2500 + 6400), 0.01);

        const Vec3 point{3, 2, -4};
        const Vec3 pixel = camera->worldToScreen(point);
        EXPECT_LT(distance(camera->screenToWorld(pixel), point), 1e-3f);
        const Ray ray = camera->screenRay({pixel.x, pixel.y});
        // The cross product with the ray's direction is near zero just if the point lies on the
        // ray's line.
        EXPECT_LT(length(cross(point - ray.origin, ray.direction)), 1e-3f);
        EXPECT_GT(camera->worldToScreen({0, 5, 0}).y, middle.y);
        EXPECT_GT(camera->worldToScreen({5, 0, 0}).x, middle.x);
        // Twice the camera's own position is on the line of sight, but on the far side of the
        // camera from the origin.
        EXPECT_LT(camera->worldToScreen({20, 100, -160}).z, 0);  // the point lies behind the camera
    }
}

TEST_F(CameraTest, ARendererTellsItsNodeWhenItComesIntoView)
{
    const Ref<Node> model = add("model", {});
    const Ref<Renderer> renderer = model->add<Renderer>();
    const Ref<Watcher> watcher = model->add<Watcher>();
    // Clears the log first, so the result holds just what this one change caused. An empty text
    // means that the view stayed the same.
    const auto seenAfter = [&](const std::function<void()>& change) {
        watcher->told.clear();
        change();
        App::step(0.02);
        EXPECT_EQ(renderer->inView(), watcher->visible);
        return watcher->told;
    };
    EXPECT_EQ(seenAfter([] {}), "in ");
    EXPECT_EQ(seenAfter([] {}), "");
    EXPECT_EQ(seenAfter([&] { model->setLocalPosition({500, 0, 0}); }), "out ");
    EXPECT_EQ(seenAfter([&] { model->setLocalPosition({}); }), "in ");
    EXPECT_EQ(seenAfter([&] { renderer->visible = false; }), "out ");
    EXPECT_EQ(seenAfter([&] { renderer->visible = true; }), "in ");
    // The mask has one bit for a layer. ~1u leaves out bit 0, the model's layer, and 1 brings it
    // back.
    EXPECT_EQ(seenAfter([&] { camera->cullingMask = ~1u; }), "out ");
    EXPECT_EQ(seenAfter([&] { camera->cullingMask = 1; }), "in ");
    EXPECT_EQ(seenAfter([&] { model->setLocalScale({0, 0, 0}); }), "out ");
}

TEST_F(CameraTest, ARayHitsTheNearestColliderOfItsLayers)
{
    const Ray down{{0, 100, 0}, {0, -1, 0}};
    EXPECT_FALSE(raycast(down));

    const auto ground = add("ground", {})->add<HeightCollider>();
    ground->height = [](float x, float) { return 5 + x / 2; };
    const auto box = add("box", {0, 20, 0})->add<BoxCollider>();
    box->node()->setLocalScale({10, 10, 10});
    box->node()->setLayer(10);
    const auto capsule = add("capsule", {0, 50, 0})->add<CapsuleCollider>();
    capsule->radius = 2;
    capsule->height = 10;

    const auto hits = [&](const Ray& ray, const Ref<Collider>& collider, float distance) {
        const std::optional<Hit> hit = raycast(ray);
        return hit && hit->node == collider->node() && std::abs(hit->distance - distance) < 0.01f;
    };
    // The capsule's top is at 50 + 10 / 2 = 55, which the ray reaches after 45.
    EXPECT_TRUE(hits(down, capsule, 45));
    EXPECT_TRUE(hits({{50, 50, 0}, {-1, 0, 0}}, capsule, 48));
    // The height includes the round ends, so the upper one is centred 5 - 2 = 3 above the middle.
    // At 1.9 beside the axis it rises √(4 - 3.61), about 0.62, so the ray runs about 46.38.
    EXPECT_TRUE(hits({{1.9f, 100, 0}, {0, -1, 0}}, capsule, 50 - 3 - std::sqrt(4 - 1.9f * 1.9f)));
    capsule->setEnabled(false);
    // Scale 10 makes the box reach up to 25, hence 75. A limit of 74 ends the ray just above it.
    EXPECT_TRUE(hits(down, box, 75));
    EXPECT_FALSE(raycast(down, 74));
    EXPECT_EQ(raycast(down, 1000, ~(1u << 10))->node, ground->node());
    destroy(box->node());
    // The ground's height is 5 at x = 0 and 15 at x = 20, which gives 95 and 85.
    EXPECT_TRUE(hits(down, ground, 95));
    EXPECT_TRUE(hits({{20, 100, 0}, {0, -1, 0}}, ground, 85));
    EXPECT_FALSE(raycast({{0, 100, 0}, {0, 1, 0}}));
}
