#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"

namespace ServerInfoProto {
struct SC_OfficerInfo;
struct SC_OfficerWnd;
}
namespace engine {
class Grid;
class TextureWidget;
}
class UI3DModel;
struct TitleRewardDB;

// A seat of the realm: the king's, a duke's or an earl's.
class OfficialSeat : public BQBaseData {
public:
    void show(const ServerInfoProto::SC_OfficerInfo& holder);
    void vacate();

    Ref<Label> Name_lbl, Power_lbl;
    Ref<Node> PowerBg_go, KongQueLoge_spr;
    Ref<Sprite> ModeParent_tf;

protected:
    void onCreate() override;

private:
    Ref<UI3DModel> ui3DModel;
};

// A title with the rewards that come with it.
class AwardItemData : public BQBaseData {
public:
    void ShowTitleTex(const Ref<TitleRewardDB>& title);
    void CreateAwarditem(const Text& rewards);

    Ref<TextureWidget> Title;
    Ref<Label> Title_lbl;
    Ref<Grid> mWardParent;
};

// The page of the seven highest officials of the realm. It also shows the player's own rank.
class InterServiceOfficialPanelData : public CustomBehavior {
public:
    void ShengWangButtonClick();
    void AwardClick();
    void CloseAward();

    List<Ref<OfficialSeat>> seats;  // by rank
    Ref<Label> mMyRank_lbl, mMyPrestige_lbl, mSumPrestige_lbl, tip_lbl;
    Ref<Node> mAwardPanel_go;
    Ref<AwardItemData> mAwardItem_go;
    Ref<Grid> mAwardItemParent_grid;

protected:
    void onCreate() override;

private:
    void UpdateOfficerWnd(const Ref<ServerInfoProto::SC_OfficerWnd>& officials);
};
