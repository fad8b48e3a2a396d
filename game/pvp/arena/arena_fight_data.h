#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"

namespace Arena {
struct Msg_S_C_Arena_Answer_Battle_Info;
}
struct ControllerShowData;

// One of the two fighters in the arena.
class ArenaVsItem : public Component {
public:
    struct Fighter {
        Text name;
        int32_t gender = 0, job = 0, frame = 0, level = 0;  // 0 if not known yet
        int64_t power = 0;
    };
    void show(const Fighter& fighter);
    void showLevel(int32_t level);
    void showHealth(int64_t health, int64_t full);

    Ref<Sprite> Icon, IconBg, HP;
    Ref<Label> Name, Level, Job, Power;
};

// The display of a fight in the arena, in the place of the main screen. It shows both fighters, the
// count-down to the first blow, the time that is left, and a button to leave. After the fight the
// player comes back to the arena's page.
class ArenaFightData : public CustomBehavior {
public:
    void ClickLeaveButton();

    Ref<Node> ControlShow;
    Ref<ArenaVsItem> hero, foe;
    Ref<Label> fubenTime;
    Ref<Node> mLeaveButton;
    Ref<Node> timerBg;
    Ref<Sprite> Timer;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    void begin(const Ref<Arena::Msg_S_C_Arena_Answer_Battle_Info>& info);
    void countToTheFirstBlow(int32_t left);
    void leave();  // when the hero leaves the map
    void giveWay(const ControllerShowData& request);
    void reopenArena();
    void end();
    static void showMainScreen(bool isShown);

    bool isFighting() const { return ControlShow->active(); }

    uint32_t foeId = 0;  // the opponent's id on the map
    bool wantsArena = false;
    Text calledFrom;  // the map from which the player came
    CountdownSlot firstBlow{this}, clock{this};
};
