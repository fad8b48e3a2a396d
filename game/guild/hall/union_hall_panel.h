#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"

namespace GuildDonate {
struct Msg_S2C_GuildDonateInfo;
}

// The home of the guild. It shows the guild's level, and houses that lead to everything that the
// guild offers.
class UnionHallPanelData : public CustomBehavior {
public:
    void OnClickTeQuanBtn();  // privileges
    void LingdiClick();       // territory
    void GongxianClick();     // donation
    void CangkuClick();       // depot
    void RizhiClick();        // event log
    void FuliClick();         // welfare
    void DatingClick();       // hall
    void HuodongClick();      // activities
    void CloseClick();

    Ref<TextureWidget> bg_tex;
    Ref<Node> content_go;  // hidden until the background is there
    Ref<Label> name_lbl, level_lbl, exp_lbl;
    Ref<Sprite> exp_spr;
    Ref<Node> fuliRP_go, gongxianRP_go, datingRP_go;
    Ref<Node> tequanRP_go;  // scripts may show it

protected:
    void onCreate() override;
    void onStart() override;

private:
    void showContent();
    void GetmUnionInfo();
    void askAnew();  // a new level changes more of the guild
    void showDonation(const Ref<GuildDonate::Msg_S2C_GuildDonateInfo>& donation);
    void showGrowth(int32_t level, int32_t construction);
    void FRESH_RED_POINT();
};
