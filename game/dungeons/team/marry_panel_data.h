#pragma once

#include "dungeons/team/team_page.h"

namespace copy {
struct S_C_Brief_Info;
}

// The dungeon for a couple. For a price it gives more.
class MarryPanelData : public TeamPage {
public:
    void Init(const Value& param) override;
    void DoubleClick();
    void TeamButtonClick() override;
    void ChallengeButtonClick() override;
    void HelpClick();

    Ref<Node> doubleSelect_go;
    Ref<Label> challengeTip_lbl;  // where the mate is

protected:
    void onCreate() override;

private:
    void InitItem();
    void UpdateBirefInfo(const Ref<copy::S_C_Brief_Info>& info);
    void UpdateScaleResult();

    int32_t buyScale = 0, buyCost = 0;
    DeedSlot doubling;
};
