#pragma once

#include "engine/names.h"

// A line that says what the hero is doing by himself, such as 自动寻路中. Template "autoacttip".
class AutoActTip : public Component {
public:
    void HideAutoTips();
    void HideAll();  // hides the captions, but not their strip

    Ref<Node> Content;
    Ref<Node> objAutoFight, objAutoGo, objAutoCollect, objAutoFollow, objDigGo, objDigCollect;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void select(const Ref<Node>& caption);
};

// Lets the letters of a caption hop, one after the other.
class AutoActTipAnimation : public Component {
public:
    Routine AutoPlay();
    Routine Play(Ref<Node> letter);

    List<Ref<Node>> list;
    int32_t up = 10;
    float speed = 50;  // units a second

protected:
    void onEnable() override;
};
