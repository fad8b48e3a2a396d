#pragma once

#include "core/custom_behavior.h"

class VIPTopData;
class VIPWelfareItemData;
namespace RechargePanelNamespace {
struct RechargePanel;
}
namespace Vipwindow {
struct s_c_vip_level_info_res;
}
namespace engine {
class Grid;
class Label;
class Sprite;
class TextureWidget;
}

// The window in which diamonds are bought for money.
class VIPPanel3DData : public CustomBehavior {
public:
    Ref<Sprite> icon_spr;         // the icon of diamonds
    Ref<TextureWidget> icon_tex;  // or of the channel's own money, if the window sells that
    Ref<Label> money_lbl;
    Ref<VIPWelfareItemData> welfareItemBlueprint;
    Ref<Grid> welfareItemGrid;
    Ref<Node> creatVIPTop;
    Ref<VIPTopData> VipTop;  // a blueprint

protected:
    void onCreate() override;
    void onStart() override;

private:
    void Ask();
    void showGrades(const Ref<RechargePanelNamespace::RechargePanel>& panel);
    void showVip(const Ref<Vipwindow::s_c_vip_level_info_res>& info);
    void Process_GameMoneyChange();

    Ref<VIPTopData> topData;
    Ref<Vipwindow::s_c_vip_level_info_res> vip;  // none before the first reply
};
