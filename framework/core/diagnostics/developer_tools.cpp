/*
 * Draws a button for each marked place and plants a small tree there, runs the game at a chosen
 * speed with a key that reloads the scene, and gathers node ids by walking down from a root. The
 * planter looks for its anchors once, at the start, and loads a tree when it is first asked for.
 */
#include "core/diagnostics/developer_tools.h"

#include "core/diagnostics/resource_tracker.h"
#include "engine/assets/resource.h"
#include "engine/base/clock.h"
#include "engine/platform/input.h"
#include "engine/widgets/tools.h"

void Planter::onStart()
{
    for (const Text& name : _plantInfo.keys())
        if (const Ref<Node> anchor = findNode(name))
            _plantAnchors.set(name, anchor);
    // One missing anchor leaves this false, and PlantAt then does nothing for any name.
    _init = _plantAnchors.size() == _plantInfo.size();
}

void Planter::onTools()
{
    for (const Text& name : _plantInfo.keys())
        if (Tools::button(name))
            PlantAt(name);
    if (Tools::button("Resources Cleanup"))
        unloadUnused();
}

void Planter::PlantAt(const Text& name)
{
    if (!_init)
        return;
    // A loaded prototype is kept, so the next press skips the load and its count. A failed load
    // isn't kept, and the next press tries again.
    Ref<Node> prototype = _plantPrototypes.get(name);
    if (!prototype) {
        const Text path = _plantInfo.at(name);
        prototype = builtin<Node>(path);
        ResourceTracker::TrackLoad(prototype, path);
        if (!prototype)
            return;
        _plantPrototypes.set(name, prototype);
    }
    const Ref<Node> tree = instantiate(prototype);
    const Ref<Node> anchor = _plantAnchors.get(name);
    if (!anchor)
        return;
    ResourceTracker::TrackInstantiate(prototype, tree);
    tree->setParent(anchor);
    tree->setLocalPosition({});
    tree->setLocalScale({0.3f, 0.3f, 0.3f});
}

void QuarnReplay::onFrame()
{
    // Set in every frame, so a time scale set elsewhere lasts no longer than until the next call.
    Clock::setTimeScale(播放速度);
    if (Input::keyHeld(Key::Space))
        Quarn();
}

void QuarnReplay::Quarn()
{
    reloadScene();
}

List<Text> SceneGraphExtractor::MemCategories{"Texture", "AnimationClip",  "Mesh",
                                              "Font",    "ParticleSystem", "Camera"};

SceneGraphExtractor::SceneGraphExtractor(const Ref<Object>& root) : m_root(root)
{
    // Each category starts with an empty list; the walk below fills SceneNodeIDs only.
    for (const Text& category : MemCategories)
        MemObjectIDs.set(category, {});
    if (const auto node = root.as<Node>())
        ProcessRecursively(node);
}

void SceneGraphExtractor::ProcessRecursively(const Ref<Node>& obj)
{
    if (!SceneNodeIDs.contains(obj->instanceId()))
        SceneNodeIDs.add(obj->instanceId());
    for (const Ref<Node>& child : obj->children())
        ProcessRecursively(child);
}
