#pragma once

#include "dungeons/team/team_page.h"

namespace copy {
struct S_C_Brief_Info;
}

// The page of the dungeon for couples. The player can pay for more rewards.
class MarryPanelData : public TeamPage {
public:
    void Init(const Value& param) override;
    void DoubleClick();
    void TeamButtonClick() override;
    void ChallengeButtonClick() override;
    void HelpClick();

    Ref<Node> doubleSelect_go;
    Ref<Label> challengeTip_lbl;  // whether the player's partner is online

protected:
    void onCreate() override;

private:
    void InitItem();
    void UpdateBirefInfo(const Ref<copy::S_C_Brief_Info>& info);
    void UpdateScaleResult();

    int32_t buyScale = 0, buyCost = 0;
    DeedSlot doubling;
};
