#pragma once

#include "engine/names.h"

// Buttons for developers, which put trees at marked places of the scene.
class Planter : public Component {
public:
    void PlantAt(const Text& name);

protected:
    void onStart() override;
    void onTools() override;

private:
    Map<Text, Text> _plantInfo{
        {"PlantPos_00", "trees/baum ld0(enhanced)"},
        {"PlantPos_01", "trees/baum ld1(enhanced)"},
        {"PlantPos_02", "trees/baum ld2(enhanced)"},
    };
    Map<Text, Ref<Node>> _plantPrototypes, _plantAnchors;
    bool _init = false;  // whether the scene has all the marked places
};

// Sets how fast the game runs; the space key begins the scene anew.
class QuarnReplay : public Component {
public:
    float 播放速度 = 1;

    void Quarn();

protected:
    void onFrame() override;
};

// Collects the ids of all nodes in a part of the scene.
class SceneGraphExtractor : public Object {
public:
    explicit SceneGraphExtractor(const Ref<Object>& root);
    void ProcessRecursively(const Ref<Node>& obj);

    static List<Text> MemCategories;

    Ref<Object> m_root;
    List<int32_t> SceneNodeIDs, TextureIDs, AnimationClipIDs;
    Map<Text, List<int32_t>> MemObjectIDs;
};
