/*
 * Checks models from their file to the moving picture: skins, clips, state controllers, timelines,
 * colliders and particles, and the errors told for damaged files. Most tests describe a node in
 * layout text, let frames of 0.02 seconds pass and compare places in numbers. The files that a
 * resource refers to come from the list `beside`, so a test adds to it, or takes from it, before
 * it loads. The error tests also count messages, since one mistake should give one line.
 */
#include "engine/animation/animator.h"
#include "engine/animation/timeline.h"
#include "engine/base/files.h"
#include "engine/render/particles.h"
#include "engine/render/pixels.h"
#include "tests/engine/model_classes.h"
#include "tests/engine/stage.h"
#include "tests/kit/temporary_folder.h"

#include <gmock/gmock.h>

namespace engine {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class ModelTest : public Stage {
protected:
    // The controller joins `beside` first, because the layout refers to it by its file name.
    Ref<Node> placeAnimated(const Text& controller)
    {
        beside.push_back(textFile("arm.controller", controller));
        return place("model: arm.gltf, components: {Animator: {controller: arm.controller}}");
    }
};

TEST_F(ModelTest, AWeaponFollowsTheHandOfItsOwnCopy)
{
    const Ref<Node> model = makeResource(beside[0], beside).as<Node>();
    const Ref<Node> moving = instantiate(model), still = instantiate(model);
    const Ref<Node> weapon = Node::create("weapon", moving->findBelow("hand"));
    EXPECT_TRUE(isAt(weapon, {-100, 0, 0}));

    // The clip must stay at its end, as the second check comes after it has finished.
    moving->component<ClipPlayer>()->loop = false;
    moving->component<ClipPlayer>()->play("raise");
    frames(25);
    // After half a second the arm has turned by 45 degrees: 100 * cos 45° = 70.7. The weapon is a
    // child of the hand and so turns with it.
    EXPECT_TRUE(isAt(weapon, {-70.7f, 70.7f, 0}));
    frames(50);
    EXPECT_TRUE(isAt(weapon, {0, 100, 0}));
    EXPECT_NEAR(moving->below<Renderer>()->bounds().most.y, 100, 0.5);
    // Both copies come from one model, so this shows that they don't share a pose.
    EXPECT_NEAR(still->below<Renderer>()->bounds().most.y, 10, 0.5);
}

TEST_F(ModelTest, StatesLastAsTheirClipsAndBlendIntoOneAnother)
{
    const Ref<Node> arm = placeAnimated(R"(
        parameters: {level: 0, tired: false}
        states:
          reach: {speed: 2, next: [{to: up, blend: 0.2}]}
          up: {clip: raise, tag: high, length: 1000, next: [{to: reach, if: [level > 2, not tired]}]})");
    const auto animator = arm->component<Animator>();
    const Ref<Node> hand = arm->findBelow("hand");
    frames(24);
    EXPECT_EQ(animator->stateTag(), Animator::hash("reach"));
    // Clip time runs at double speed: 24 frames are 0.48 seconds, or 0.96 of the clip, in which
    // the hand goes from -100 to -196. Without a tag of its own, the state answers with its name.
    EXPECT_TRUE(isAt(hand, {-196, 0, 0}));
    // Brings the clip time to 1.02, just past the end of the clip, so the state moves on to `up`.
    App::step(0.03);
    EXPECT_EQ(animator->stateTag(), Animator::hash("high"));
    frames(5);
    // Five frames are 0.1 seconds, half of the blend, so the hand is midway between -196 and -100.
    EXPECT_TRUE(isAt(hand, {-148, 0, 0}));
    frames(6);
    // The new clip doesn't move the hand, so it is at rest again.
    EXPECT_TRUE(isAt(hand, {-100, 0, 0}));

    animator->setInt("level", 3);
    animator->setBool("tired", true);
    // The level alone is not enough: each condition in the list must hold, and `tired` still
    // blocks the way.
    frames(1);
    EXPECT_EQ(animator->stateTag(), Animator::hash("high"));
    animator->setBool("tired", false);
    frames(1);
    EXPECT_EQ(animator->stateTag(), Animator::hash("reach"));
}

TEST_F(ModelTest, AFlagFromAnywhereEntersItsStateOnceAndATriggerAgain)
{
    const Ref<Node> arm = placeAnimated(R"(
        parameters: {down: false, again: trigger}
        any: [{to: reach, if: again, blend: 0}, {to: reach, if: down}]
        states: {idle: , reach: })");
    arm->component<Animator>()->setBool("down", true);
    frames(80);
    // The flag is still set after 80 frames. If it entered the state again each time, the hand
    // would go back to the start instead of staying at the end, -200.
    EXPECT_TRUE(isAt(arm->findBelow("hand"), {-200, 0, 0}));
    arm->component<Animator>()->setTrigger("again");
    frames(1);
    // A trigger does enter the state that is already playing, and without a blend the hand is at
    // the start of the clip in the next frame.
    EXPECT_TRUE(isAt(arm->findBelow("hand"), {-100, 0, 0}));
}

TEST_F(ModelTest, AMountLeavesItsRidersBonesAlone)
{
    const Ref<Node> mount = place("model: arm.gltf");
    const Ref<Node> rider = place("model: arm.gltf", mount);
    // The rider's bones have the same names as the mount's and now come first among its children,
    // so a plain search by name from the mount would find the wrong ones.
    rider->moveFirst();
    mount->component<ClipPlayer>()->play("reach");
    frames(25);
    EXPECT_TRUE(isAt(rider->findBelow("hand"), {-100, 0, 0}));
    EXPECT_TRUE(isAt(mount->find("shoulder/hand"), {-150, 0, 0}));
}

TEST_F(ModelTest, ALayoutDressesAModelAndFillsRecords)
{
    const Ref<Node> arm = place(R"(model: arm.gltf, shadow: 30, look: {shader: Additive},
        components: {engine.Dressing: {renderers: all, marks: [{bone: hand, offset: [1, 2, 3]}]}},
        hand: {spark: {at: [0, 5, 0]}})");
    EXPECT_THAT(takeErrors(), IsEmpty());
    EXPECT_TRUE(isAt(arm->find("shoulder/hand/spark"), {-100, 5, 0}));
    const auto dressing = arm->component<Dressing>();
    // The shadow adds a renderer of its own, and `all` collects both, the model's first.
    ASSERT_EQ(dressing->renderers.size(), 2);
    EXPECT_EQ(dressing->renderers[0]->sharedMaterial()->shader()->name(), "Additive");
    EXPECT_EQ(dressing->renderers[1]->sharedMaterial()->shader()->name(), "Shadow");
    // The layout gives only the bone's name, which becomes the node of this copy.
    EXPECT_EQ(dressing->marks[0].bone, arm->findBelow("hand"));
    EXPECT_EQ(dressing->marks[0].offset, Vec3(1, 2, 3));
}

TEST_F(ModelTest, ATimelineMovesAndPosesTheNodesOfItsTracksNames)
{
    // The first clip ends before the second begins, and both are checked after one second. The eye
    // must keep its last place, while the actor is half a second into `reach`, so its hand is at
    // -150.
    beside.push_back(textFile("scene.timeline", R"(
        eye: {clips: [{start: 0, duration: 0.49, asset: MoveClip, from: [0, 0, 0], to: [0, 80, 0]}]}
        actor: {clips: [{start: 0.5, duration: 2, asset: PoseClip, clip: reach}]})"));
    const Ref<Node> scene = place("components: {TimelinePlayer: {timeline: scene.timeline}}, eye: "
                                  "{}, actor: {model: arm.gltf}");
    scene->component<TimelinePlayer>()->play();
    frames(50);
    EXPECT_TRUE(isAt(scene->find("eye"), {0, 80, 0}));
    EXPECT_TRUE(isAt(scene->findBelow("hand"), {-150, 0, 0}));
}

TEST_F(ModelTest, RaysHitTheNearestTriangleOfAMovedMesh)
{
    place("at: [0, 50, 0], scale: 100, components: {MeshCollider: }, rock: {shape: box}");
    const std::optional<Hit> hit = raycast({{10, 500, 10}, {0, -1, 0}});
    ASSERT_TRUE(hit);
    // The box is 100 units wide and its middle is at y 50, so the ray meets the top at 100 before
    // the bottom at 0. The next ray, at x 51, passes just beside the edge at 50.
    EXPECT_NEAR(hit->point.y, 100, 0.01);
    EXPECT_FALSE(raycast({{51, 500, 10}, {0, -1, 0}}));
    EXPECT_FALSE(raycast({{10, 500, 10}, {0, 1, 0}}));
}

TEST_F(ModelTest, ParticlesComeAtTheirRateAndEndWithTheirLife)
{
    // A cone without radius or angle sends every particle straight up from one point, so places
    // can be worked out.
    const Ref<Node> effect = place(R"(particles: {duration: 1, loop: false, burst: 5, rate: 10,
        startLifetime: 2, startSpeed: 100, shape: Cone, shapeRadius: 0, shapeAngle: 0, worldSpace: true})");
    const auto system = effect->component<ParticleSystem>();
    frames(1);
    effect->setPosition({500, 0, 0});
    frames(27);
    // After 28 frames, 0.56 seconds, there are 5 from the burst and 5 from the rate of 10 a
    // second.
    EXPECT_EQ(system->particles.size(), 10);
    // The oldest rose at 100 units a second for about 0.54 seconds. It stayed at x 0 although the
    // effect has moved, as particles live in world space.
    EXPECT_LT(distance(system->particles[0].position, {0, 54, 0}), 2.5f);
    EXPECT_EQ(system->particles.back().position.x, 500);
    frames(30);
    EXPECT_FALSE(system->playing());
    // Emission ended after one second with 5 + 10 particles, none of which has lived its 2 seconds
    // yet.
    EXPECT_NEAR(system->particles.size(), 15, 1);
    frames(100);
    // Over 3 seconds have passed, so even the last particle, born within the first second, is
    // gone.
    EXPECT_TRUE(system->particles.empty());
}

TEST_F(ModelTest, ADamagedModelIsOneErrorLineWithItsName)
{
    // `place` is a JSON pointer to the value that is replaced or added, and `told` a part of the
    // expected message. The two huge numbers are 2^64 - 1 and 2^64 - 4: a sum or product with them
    // wraps around to a small number, so a bounds check must not rely on it.
    const struct {
        const char *place, *value, *told;
    } damages[] = {
        {"/nodes/1/children", "[0]", "own ancestor"},
        {"/nodes/1/children", "[9]", "no node 9"},
        {"/nodes/1/translation", "[1e300, 0, 0]", "not finite"},
        {"/nodes/1/translation", "[1]", "3 numbers"},
        {"/nodes/2/mesh", "4", "no mesh 4"},
        {"/scenes/0/nodes", "[2]", "outside the scene"},
        {"/accessors/0/count", "5", "leaves its buffer view"},
        {"/accessors/0/count", "18446744073709551615", "too large"},
        {"/accessors/0/byteOffset", "18446744073709551612", "leaves its buffer view"},
        {"/accessors/1/count", "3", "one value for each vertex"},
        {"/accessors/3/bufferView", "7", "vertex that isn't there"},
        {"/accessors/3/count", "5", "lacks a corner"},
        {"/accessors/4/count", "1", "fewer matrices"},
        {"/accessors/6/count", "1", "don't match"},
        {"/accessors/0/type", R"("VEC2")", "wrong type"},
        {"/bufferViews/0/byteLength", "99999", "leaves its buffer"},
        {"/skins/0/joints", "[0]", "joint that its skin lacks"},
        {"/buffers/0/uri", R"("gone.bin")", "gone.bin"},
        {"/buffers/0/uri", R"("../other/arm.bin")", "not found"},
        {"/buffers/0/uri", R"("/etc/passwd")", "not found"},
        {"/meshes/0/primitives/0/mode", "1", "triangles"},
        {"/materials/0/pbrMetallicRoughness", R"({"baseColorTexture": {"index": 0}})",
         "no texture"},
        {"/animations/0/channels/0/target/path", R"("weights")", "don't draw"},
        {"/extensionsRequired", R"(["EXT_meshopt_compression"])", "don't draw"},
    };
    for (const auto& [where, value, told] : damages) {
        // A new model for each case, so that damages don't add up.
        TestModel model;
        model.json[nlohmann::json::json_pointer(where)] = nlohmann::json::parse(value);
        EXPECT_FALSE(load("arm.gltf", model.json.dump())) << where;
        // Exactly one line, with both the file and the reason. A second message for the same
        // damage fails the test.
        EXPECT_THAT(takeErrors(), ElementsAre(AllOf(HasSubstr("arm.gltf"), HasSubstr(told))))
            << where;
    }
}

TEST_F(ModelTest, HostileBytesAreRefused)
{
    TestModel model;
    // The JSON is well formed here; only the numbers in the buffer, four points of NaN, are bad.
    model.json["meshes"][0]["primitives"][0]["attributes"]["POSITION"] =
        model.add(std::vector<float>(12, NAN), "VEC3");
    beside = model.files();
    // The length is given because the text has zero bytes in it, at which it would otherwise end.
    // Its last chunk claims 255 bytes, but none follow.
    const Text longChunk("glTF\2\0\0\0\x20\0\0\0\4\0\0\0JSON{}  \xff\0\0\0BIN\0", 32);
    // The last content nests 200,000 arrays. A reader that calls itself for each level would run
    // out of stack, so the depth needs a limit.
    for (const Text& content : {model.json.dump(), Text(), Text("glTF"), longChunk,
                                R"({"extras":)" + Text(200000, '[') + Text(200000, ']') + "}"}) {
        EXPECT_FALSE(load("arm.glb", content));
        EXPECT_THAT(takeErrors(), ElementsAre(HasSubstr("arm.glb")));
    }
}

TEST_F(ModelTest, ATextureIsMeasuredBeforeItIsDecoded)
{
    TestModel model;
    model.json["images"] = {{{"uri", "skin.png"}}};
    model.json["textures"] = {{{"source", 0}}};
    model.json["materials"][0]["pbrMetallicRoughness"]["baseColorTexture"]["index"] = 0;
    const TemporaryFolder folder;
    ASSERT_TRUE(savePicture(Pixels(3, 2), folder.path + "/skin.png"));
    beside.push_back({"skin.png", readFile(folder.path + "/skin.png").value()});
    const Ref<Node> arm = load("arm.gltf", model.json.dump()).as<Node>();
    // First the sound picture is loaded, which shows that the texture is really read from
    // `beside`.
    EXPECT_EQ(arm->below<Renderer>()->sharedMaterial()->mainTexture()->width(), 3);

    // The file now claims 20,000 pixels each way.
    beside.back().content[18] = beside.back().content[22] = 0x50;
    // In a PNG, the width begins at byte 16 and the height at byte 20, highest byte first, so 3
    // becomes 0x5003 = 20,483. The pixel data is unchanged, so the message about the size must
    // come from the header alone.
    EXPECT_FALSE(load("arm.gltf", model.json.dump()));
    EXPECT_THAT(takeErrors(), ElementsAre(HasSubstr("too large")));
}

TEST_F(ModelTest, ATemplateGoesOnWithoutItsDamagedModel)
{
    // Takes away a file that the model needs.
    beside.pop_back();
    EXPECT_TRUE(place("model: arm.gltf, components: {engine.Dressing: {marks: [{bone: hand}]}}"));
    // The mark's bone can't be found without the model either, but that must not add a second
    // error.
    EXPECT_THAT(takeErrors(), ElementsAre(HasSubstr("arm.gltf")));
}

TEST_F(ModelTest, MistakesInControllersAndLooksAreTold)
{
    const struct {
        const char *file, *content, *told;
    } mistakes[] = {
        {"a.controller", "states: {idle: {next: [{to: rum}]}}", "no state rum"},
        {"a.controller", "states: {idle: {next: [{to: idle, if: run}]}}", "no parameter run"},
        {"a.controller", "states: {idle: {next: [{to: idle, if: a >= 1}]}}", "no condition"},
        {"a.controller", "states: {idle: {lop: true}}", "no key lop"},
        {"a.timeline", "eye: {clips: [{start: 0, duration: 1, asset: Mesh}]}", "no ClipAsset"},
        {"a.material", "texture: ../../secret.png", "secret.png"},
    };
    for (const auto& [file, content, told] : mistakes) {
        // Each file is the only one in `beside`, so a reference to another has nothing to find.
        beside = {textFile(file, content)};
        load(file, content);
        EXPECT_THAT(takeErrors(), ElementsAre(AllOf(HasSubstr(file), HasSubstr(told))));
    }

    beside = {textFile("a.controller", "clips: a.controller")};
    load("a.controller", "clips: a.controller");
    // A controller that takes its clips from itself would load without end. Other messages may
    // come with this one, so it only has to be among them.
    EXPECT_THAT(takeErrors(), testing::Contains(HasSubstr("'a.controller' names itself")));
}

}
