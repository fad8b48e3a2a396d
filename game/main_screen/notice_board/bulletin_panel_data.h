#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
namespace Bulletin {
struct Msg_S2C_Bulletin_SendBulletinInfo;
}

// The page of the welfare window with the current bulletin, whose rewards can be claimed once.
class BulletinPanelData : public CustomBehavior {
public:
    void ShowBulletin(const Ref<Bulletin::Msg_S2C_Bulletin_SendBulletinInfo>& bulletin);
    void FreshState(int32_t claimState);
    void Click_lq();

    Ref<Node> obj_go, wuGongGao_go;  // shown with a bulletin, and without one
    Ref<Label> content_lbl;
    Ref<Grid> reward_grid;
    // The button to claim the rewards, and the mark that they are claimed.
    Ref<Sprite> lqbtn_spr, ylq_spr;
    Ref<Label> lqLabel_lbl;

    int32_t id = 0;
    bool isNewBulletin = false;

protected:
    void onCreate() override;
    void onStart() override;

private:
    DeedSlot claiming;
};
