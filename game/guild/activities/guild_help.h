#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "engine/widgets/widget.h"

namespace GameActivity2 {
struct AssistData;
struct GuildAssistShopItem;
struct s_c_guildAssist_bargain_list;
struct s_c_guildAssist_shop_data;
}

// The bar that shows how far members have talked a price down.
class BargainBar : public Component {
public:
    void RefreshBar(int32_t done, int32_t all);

    Ref<Sprite> bar_spr;
    Ref<Label> num_lbl;
};

// An item of the shop 砍价商店, which gets cheaper with each member who helps.
class guildShopItemData : public Component {
public:
    void SetData(const Ref<GameActivity2::GuildAssistShopItem>& item);
    void BuyClick();
    void InviteClick();  // asks the guild for help, at most every half minute

    Ref<Node> item_tf;
    Ref<Label> name_lbl, canBuy_lbl, desp_lbl, discound_lbl;
    Ref<Label> oldPrice_lbl, newPrice_lbl;
    Ref<BargainBar> progress;
    Ref<Node> buy_btn, invite_btn, none_go;  // none_go tells that nothing is left
    Callback<int32_t> buy;                   // called with the item's number

private:
    void SetBtn();
    void SetInviteBtn();

    Ref<GameActivity2::GuildAssistShopItem> info;
    CountdownSlot untilInvite{this};
};

// A member who asks the others to talk a price down for him.
class guildListItemData : public Component {
public:
    // `canNum` is how often the player can still help.
    void SetData(const Ref<GameActivity2::AssistData>& call, int32_t canNum);
    void HelpClick();

    Ref<Node> item_tf;
    Ref<Label> name_lbl, oldPrice_lbl;
    Ref<BargainBar> progress;

    Callback<int32_t> help;  // with the call's id

private:
    int32_t id = 0, canHelp = 0;
};

// The page 砍价互助: a shop whose prices fall, and the members who ask for help with them.
class GuildHelpPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // `param` is the function that was opened
    void ShopClick();
    void ListClick();
    void HelpClick();

    Ref<Sprite> shop_btn, list_btn;
    Ref<Node> shop_go, list_go;
    Ref<Label> helpNum_lbl, time_lbl;
    Ref<ScrollView> shopItem_sv, listItem_sv;
    Ref<Grid> shopItem_grid, listItem_grid, log_grid;
    Ref<guildShopItemData> shopItem;
    Ref<guildListItemData> helpItem;
    Ref<Node> logItem;

protected:
    void onCreate() override;

private:
    void showShop(const Ref<GameActivity2::s_c_guildAssist_shop_data>& shop);
    void showCalls(const Ref<GameActivity2::s_c_guildAssist_bargain_list>& calls);
    void showTab(bool isShop);
    std::optional<int64_t> priceOf(int32_t number) const;  // none if the item is sold out
    void offer(int32_t number);
    void buy(int32_t number);
    void help(int32_t call);
    void askForShop();
    void askForCalls();  // sent again when the guild's members change

    bool isNewTab = false;           // the list that comes next begins at its top
    std::optional<int32_t> canHelp;  // how often the player can still help
    Map<int32_t, Ref<GameActivity2::GuildAssistShopItem>> goods;
    // By the item's number, and how many of it are left to buy.
    std::map<std::pair<int32_t, int32_t>, DeedSlot> buying;
    DeedSlot helping;
    CountdownSlot timeLeft{this};
};
