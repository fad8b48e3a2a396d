#pragma once

#include "core/custom_behavior.h"
#include "economy/payment/paid_offer.h"

class VIPTopData;
namespace Vipwindow {
struct VipLevelInfo;
struct s_c_vip_level_info_res;
}
namespace engine {
class Grid;
class ScrollView;
class Sprite;
class Table;
class TextureWidget;
}
struct vip_levelDB;

// A kind of membership in the list of all kinds.
class VIPLevelItemData : public Component {
public:
    void SetVipLvDB(const Ref<vip_levelDB>& row);
    void InitDay(const Ref<Vipwindow::VipLevelInfo>& info);
    void InitRedPoint(int32_t awardState);
    void markChosen(bool isChosen);
    void ClickItem();
    int32_t daysLeft() const;  // -1 for a membership without an end

    Callback<> chosen;
    Ref<vip_levelDB> VipLvDB;
    Ref<Vipwindow::VipLevelInfo> VipLvInfo;  // none before the server has told it

    Ref<TextureWidget> bg_tex;
    Ref<Sprite> title_spr;
    Ref<Label> name_lbl, time_lbl;
    Ref<Node> RedPoint, select_go;
};

// A line in the list of what a membership grants.
class VIP3DDescItemData : public Component {
public:
    Ref<Label> labelDesc;
};

// The tab for the kinds of membership: what each grants, how it is activated, and its daily award.
class VIPLevelTypePanelData : public CustomBehavior {
public:
    // Takes the place in the list of the kind to begin with, or nothing.
    void Init(const Value& param) override;
    void ActiveClick();
    void ClickBuyAgain();

    Ref<VIPTopData> VipTop;
    Ref<Node> VIPtopGrid;
    Ref<VIPLevelItemData> vipLvItemBlueprint;
    Ref<Grid> vipItem_grid;
    Ref<ScrollView> vipItem_sv;

    Ref<Grid> award_grid;
    Ref<Node> dailyAwardParent_tf;
    Ref<Label> tips_lbl, time_lbl, activeTips_lbl, needDiamond_lbl, activeVIP_lbl, active_lbl;
    Ref<Node> tipsBg_go, diamond_go, buyAgain_go, active_btn, activeRP_go;
    Ref<TextureWidget> type_tex;
    Ref<Table> privilege_tb;
    Ref<VIP3DDescItemData> privilegeItemBlueprint;

protected:
    void onCreate() override;

private:
    enum Way { ByRecharging = 1, ForDiamonds, ForMoney };

    void Ask();
    void UpdateInnateVip3DInfo(const Ref<Vipwindow::s_c_vip_level_info_res>& info);
    void choose(const Ref<VIPLevelItemData>& item);
    void InitJsonData();
    void showWayToActivate();
    void SetBtnState();
    int32_t dailyState() const;
    void askToBuy(const Text& question);

    Ref<VIPTopData> topData;
    Ref<VIPLevelItemData> selectItemData;
    int32_t typeID = 0;
    Map<int32_t, int32_t> dailyAwardStateDic;
    PaidOffer membership{this, &VIPLevelTypePanelData::Ask};
    std::pair<int32_t, int32_t> offered;  // the membership that is shown, and its days left
    DeedSlot requested;
};
