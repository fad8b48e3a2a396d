#pragma once

#include "core/custom_behavior.h"
#include "economy/payment/paid_offer.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class TextureWidget;
}
namespace GMPrivilege {
struct PrivigeDailyAwardsDataStu;
}
struct GMPrivilegeDB;

// A numbered line in the list of a pack's privileges.
class PartnerItemData : public CustomBehavior {
public:
    void InitData(int32_t number, const Text& words);

    Ref<Label> title_lbl, desp_lbl;
};

// A pack that is bought once and raises how many tokens may be spent: its price, what it gives at
// once and every day, and the button that buys it or takes the day's award. In a page it is a field
// `Ref<PrivilegedItemData> card`, and in its layout `card: {style: packCard}`.
class PrivilegedItemData : public Component, public Listener {
public:
    struct Pack {
        // The tables of both kinds of packs have these columns.
        template<class Row>
        static Pack of(const Row& row)
        {
            return {row._actPrice, row._rechargeType, row._actAwards, row._dailyAwards};
        }
        // The grade is a key of RechargeGradeDB, or 0 if the pack can't be bought.
        int32_t price = 0, grade = 0;
        Text actAwards, dailyAwards;
        Text privileges;  // keys of GMPrivilegeCardDespDB, as "3|1|7"
        Text picture;
    };

    // Shows a privilege and what the player has claimed of it. The awards are none before the
    // server has told them.
    void InitData(const Ref<GMPrivilegeDB>& privilege,
                  const Ref<GMPrivilege::PrivigeDailyAwardsDataStu>& awards);
    void show(const Pack& pack);
    void ChangeDownBtn(bool isBought, int32_t awardState);
    void CountTime(int32_t secondsLeft);  // until the pack activates itself; 0 hides the time
    void LogicCharge();
    void Click_GetAward();

    Callback<> claim;  // asks for the day's award

    Ref<Label> price_lbl, countTime_lbl;
    Ref<TextureWidget> bg_tex;
    Ref<Grid> upItemGrid_grid, downItemGrid_grid, TeQuanGrid_grid;
    Ref<ScrollView> TeQuan_sv;
    Ref<PartnerItemData> PartnerItemData_pre;
    Ref<Node> buyBtn_go, GetDayAwardBtn_go, redPoint_go;

private:
    int32_t grade_ = 0;
    PaidOffer offer{this};
};
