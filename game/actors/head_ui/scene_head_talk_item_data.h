#pragma once

#include "actors/head_ui/head_follower.h"
#include "core/time/slots.h"

namespace engine {
class Label;
class Sprite;
}

// The bubble in which an NPC or a monster says one of its lines now and then.
class SceneHeadTalkItemData : public HeadFollower {
public:
    // `gap` is the seconds from one line to the next.
    void SetObjectData(uint32_t userTempID, const Ref<Node>& target, const List<Text>& words,
                       int32_t wordHeight, int32_t gap);
    void Say(const Text& word);
    void OnClose();
    void Reset();
    void UpdateSceneHeadPos();

    // Wraps a long line, and draws the bubble around it.
    static void fitBubble(Sprite& bubble, Label& line);

    Ref<Node> offset_tf;
    Ref<Sprite> bubble_spr;
    Ref<Label> word_lbl;

protected:
    void onCreate() override;

private:
    Routine DelayToSay(int32_t delay, List<Text> words, int32_t gap);

    RoutineSlot talking{this};
};
