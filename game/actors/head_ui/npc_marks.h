#pragma once

#include "core/time/slots.h"
#include "engine/names.h"
#include "engine/scene/node.h"

namespace engine {
class Label;
class PositionTween;
class Sprite;
}

// Scripts have templates that show these two over an NPC, beside its name plate.

// The mark that tells whether an NPC has a task for the player.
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

// A speech bubble that takes the mark's place for a moment. The mark and the bubble are hidden by a
// scale of 0.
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
