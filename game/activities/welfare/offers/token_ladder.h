#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"
#include "economy/payment/paid_offer.h"
#include "items/cells/item_cells.h"

namespace DaiBiFuLi {
struct AwardsData;
struct S_C_GetAwardsSucc;
struct S_C_PanelData;
}
namespace engine {
class Grid;
class Label;
class ScrollView;
class Sprite;
}
class UI3DModel;
struct DaiBiFuLiDB;

namespace LogicLibrary {

// Keeps what the server has told of the ladder.
class TokenFuLiLogic : public ModelBase {
public:
    void Send_OpenShopPanel();
    void Result_ShopPanelData(const Ref<DaiBiFuLi::S_C_PanelData>& ladder);
    void Result_GetAwards(const Ref<DaiBiFuLi::S_C_GetAwardsSucc>& claimed);

    int32_t freeState(int32_t row) const;  // 0 locked, 1 to claim, 2 claimed
    int32_t privilegeState(int32_t row) const;

    Map<int32_t, Ref<DaiBiFuLi::AwardsData>> AwardsData_Dic;  // by row
    bool buyAwardFlag = false;                                // the player has the privilege

    static constexpr const char* TokenFuLi_OpenPanel_Data = "TokenFuLi_OpenPanel_Data";
    static constexpr const char* TokenFuLi_GetAward_Data = "TokenFuLi_GetAward_Data";
};

}

class TokenFulAwardItemData : public CustomBehavior {
public:
    void InitData(const Rewards::Entry& award, int32_t state);

    Ref<Node> item_tf, lock_go, yilingqu_go;
};

// A level of the ladder, with its free rewards and those that need the privilege.
class TokenFuLiItemData : public CustomBehavior {
public:
    void InitData(const Ref<DaiBiFuLiDB>& level);
    void ClickGetBtn();

    const Ref<DaiBiFuLiDB>& level() const { return level_; }

    Ref<Label> itemTitle_lbl, btnName_lbl;
    Ref<Sprite> btnBg_spr;
    Ref<Grid> freeAwardGrid_grid, awardGrid_grid;
    Ref<TokenFulAwardItemData> award_pref;
    Ref<Node> redPoint_spr;

private:
    void showAwards(const Ref<Grid>& grid, const Text& awards, int32_t state) const;

    Ref<DaiBiFuLiDB> level_;
};

// The panel 代币福利: a ladder of rewards for levels. The privilege, which brings more of them, is
// bought once for all levels.
class TokenFuLiPanelData : public CustomBehavior {
public:
    void ClickTeQuan();
    void ClickClose();
    void claim(int32_t level);
    void offerPrivilege();

    Ref<ScrollView> itemSV_sv;
    Ref<Grid> itemGrid_grid;
    Ref<TokenFuLiItemData> item_pref;
    Ref<Node> privilege_btn;
    Ref<Node> cols;  // closes the panel
    Ref<Sprite> model_spr;
    Ref<Label> name_lbl;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void Ask();
    void askAgain();
    void PanelData();
    void GetAwards(const Ref<DaiBiFuLi::S_C_GetAwardsSucc>& claimed);
    void showLadder();
    void showFirstToClaim();
    void LoadModel();
    void InitGuide();
    Ref<TokenFuLiItemData> firstRowFrom(int32_t level) const;

    Ref<UI3DModel> ui3DModel;
    PaidOffer privilege{this, &TokenFuLiPanelData::Ask};
    std::map<int32_t, DeedSlot> claims;  // by level
};
