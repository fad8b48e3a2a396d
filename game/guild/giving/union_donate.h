#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

struct ChangedItem;
struct Guild_upgradeDB;
namespace GuildDonate {
struct Msg_S2C_GuildDonateInfo;
}

// One kind of donation: its price, what it earns, and how many are left today.
class DonationKind : public Component {
public:
    void show(const Ref<Guild_upgradeDB>& kind);
    void showPrice(const Ref<Guild_upgradeDB>& kind, int64_t held);
    void showTimes(int32_t left);

    Ref<Label> price_lbl;
    Ref<Label> construction_lbl, contribution_lbl;
    Ref<Label> times_lbl;
    Ref<Node> redPoint_go;
};

// The panel 帮会捐献. Members give gold, diamonds and things to their guild, which rises to higher
// levels by them.
class UnionDonateData : public CustomBehavior {
public:
    void Gold_Click();  // these two tell how to get more
    void Diamond_Click();
    void GoldDonate_Click();
    void DiamondDonate_Click();
    void ItemDonate_Click();
    void LevelUp_Click();
    void Close_Click();

    Ref<Label> title;
    Ref<Label> level_lbl, places_lbl, struction_lbl;
    Ref<Node> next_go;  // the next level, hidden at the highest one
    Ref<Label> nextLevel_lbl, nextPlaces_lbl;
    Ref<Sprite> mBar;
    Ref<DonationKind> gold, diamonds, things;
    Ref<Grid> needItemGrid;
    Ref<Node> ItemBlueprint, Selected;

protected:
    void onCreate() override;

private:
    using Kind = Ref<Guild_upgradeDB>;

    void showThings();
    void chooseThing(const Kind& kind);
    void clickThing(const Kind& kind);
    void AutoSelectItem();
    void FreshMoney();
    void changeItem(const ChangedItem& change);
    void SetDate(const Ref<GuildDonate::Msg_S2C_GuildDonateInfo>& state);
    void takeNews();  // other members give, too
    void askAnew();   // a new level changes more of the guild
    void showGrowth(int32_t type, int32_t level, int32_t construction);
    void SetBar(int32_t type, float share);
    void RefreshRedpoint(const GuildDonate::Msg_S2C_GuildDonateInfo& state);
    bool mayGive();
    void SendDonateMsg(const Kind& kind);

    Kind goldKind, diamondKind;
    List<Kind> thingKinds;
    Kind usedPrayInfo;  // the chosen one of thingKinds
    DeedSlot listing, giving;
    // The guild's level, and what was built since it was reached.
    std::pair<int32_t, int32_t> shownGrowth;
    Ref<Tween> barRun;
    bool isPopWindow = true;  // whether to ask before diamonds are given
};
