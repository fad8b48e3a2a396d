#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/widget.h"

namespace GameActivity2 {
struct GroupBuyNode;
struct SingleGiftData;
struct s_c_groupBuy_base_data;
struct s_c_groupBuy_get_award;
}

// A gift in the list of gifts.
class GuildGroupBuyingTagItemData : public Component {
public:
    void InitData(const Ref<GameActivity2::SingleGiftData>& gift);
    void ItemClick();

    Ref<TextureWidget> icon_tex;
    Ref<Label> name_lbl, discount_lbl, oriPrice_lbl, prePrice_lbl;
    Ref<Node> redPoint_go, select_go;
    int32_t id = 0;
    Callback<int32_t> clicked;
};

// What every buyer of the gift gets once so many members have bought it.
class GuildGroupBuyingAwardItemData : public Component {
public:
    void InitData(int32_t gift, const Ref<GameActivity2::GroupBuyNode>& step, int32_t buyers);
    void GetAwardClick();

    Ref<Label> titleProgress_lbl, desc_lbl;
    Ref<Grid> award_grid;
    Ref<Node> getAward_btn, redPoint_go, hasGet_go;
    Callback<int32_t> claim;  // called with the number of the reward

private:
    int32_t index = 0;
};

// The page 团购礼包: gifts that are cheaper for members of a guild. The more members buy a gift,
// the more each buyer gets beside it.
class GuildGroupBuyingPanelData : public CustomBehavior {
public:
    void BuyClick();
    void HelpClick();

    Ref<Label> countTime_lbl;
    Ref<Grid> tagItem_grid;
    Ref<GuildGroupBuyingTagItemData> GuildGroupBuyingTagItem_pref;
    Ref<Label> itemTitle_lbl, buyNum_lbl;
    Ref<TextureWidget> itemTitle_tex;
    Ref<ScrollView> tagItem_sv, topAward_sv, awardItem_sv;
    Ref<Grid> topAward_grid;
    Ref<Node> buy_btn;
    Ref<Sprite> needMoneyIcon_spr;
    Ref<Label> needMoney_lbl;
    Ref<Grid> awardItem_grid;
    Ref<GuildGroupBuyingAwardItemData> GuildGroupBuyingAwardItem_pref;

protected:
    void onCreate() override;

private:
    using Gift = Ref<GameActivity2::SingleGiftData>;

    void showGifts(const Ref<GameActivity2::s_c_groupBuy_base_data>& offer);
    void takeResult(const Ref<GameActivity2::s_c_groupBuy_get_award>& result);
    void showTags();
    void choose(int32_t gift);
    void showPrice(const Gift& gift);
    void showSteps(const Gift& gift);
    void claim(int32_t step);
    Gift find(int32_t id) const;
    Gift shownGift() const { return find(chosen); }
    void buy(int32_t id);

    List<Gift> gifts;
    int32_t chosen = 0;
    std::map<int32_t, DeedSlot> buying;  // by gift, since each one can be bought once
    DeedSlot claiming;
    CountdownSlot timeLeft{this};
};
