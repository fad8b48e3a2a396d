#pragma once

#include "core/time/slots.h"
#include "engine/names.h"
#include "engine/scene/node.h"

namespace engine {
class Label;
class PositionTween;
class Sprite;
}

// What the templates of scripts may hang over an NPC, beside its plate.

// The mark of its tasks.
class npcflag : public Component {
public:
    void ShowAccept();
    void ShowComplete();
    void ShowNoTask();
    void Hide();
    void NoBubble();

    Ref<Sprite> flag;
    Ref<Node> effect;
    Ref<PositionTween> animation;

private:
    void show(const Text& sprite, bool isLively);
};

// A bubble that takes the mark's place for a moment. Both are hidden by a scale of 0.
class NpcSay : public Component {
public:
    void SetHight(int32_t hight);
    void Say(const Text& word);

    Ref<Sprite> spriteBg;
    Ref<Label> labelSay;
    Ref<Node> objNpcFlag, offset;

private:
    void DelayToShow();
    Routine DelayToClose();
    void showBubble(bool show);

    RoutineSlot SayDelayToClose{this};
};
