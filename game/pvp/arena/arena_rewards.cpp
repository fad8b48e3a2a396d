/*
 * Fills the panel of rank rewards from one message and sends the player's claim. OpenRewardPanel
 * puts the tier marked bSelf into the separate row own and the other tiers into the grid, and both
 * kinds of row are drawn by ArenaRewardItemInfo::show. A claim goes out through the slot claiming,
 * which the next call of OpenRewardPanel marks as answered.
 */
#include "pvp/arena/arena_rewards.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "items/recycle/row_rewards.h"
#include "messages/Arena.h"
#include "net/inter_client.h"
#include "ui/color_format_helper.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

// Shows the reward for some ranks. The ranks are written as "3", "4-10", or "101~0" for all from
// 101 on.
void ArenaRewardItemInfo::show(const Ref<Arena::sArenaAwardInfo>& tier)
{
    constexpr int32_t lastMedal = 3;
    const Text& places = tier->strRank;
    const int32_t place = BQUtil::ParseInt(places);
    // The comparison with the whole text keeps ranges out. "3" gives 3 and matches, so img_ph3 is
    // shown, whereas "1-3" can't equal a single number and is written out.
    const bool hasMedal = isWithin(place, 1, lastMedal) && places == std::to_string(place);
    Rank1Sprite->node()->setActive(hasMedal);
    Rank->node()->setActive(!hasMedal);
    if (hasMedal)
        Rank1Sprite->setSpriteName("img_ph" + places);
    else if (const size_t open = places.find("~0"); open != Text::npos)
        Rank->setText(Global::GetTip("A_P_L_10561") + places.substr(0, open) +
                      Global::GetTip("A_P_L_10562") + places.substr(open + 2));
    else
        Rank->setText(Global::GetTip("A_P_L_10563", places));

    Rewards rewards;
    for (const Ref<Arena::sArenaAwardItemInfo>& item : tier->itemList)
        rewards.entries.push_back({item->nItemID, item->nCount});
    showRewardsInRow(items_grid, rewards);
}

void ArenaRewardPanel::OpenRewardPanel(const Ref<Arena::Msg_S_C_Arena_Update_Award_Info>& info)
{
    // The texts for a reward that can be claimed, was claimed, or isn't settled yet.
    static constexpr const char* states[] = {"A_P_L_10559", "A_P_L_10558", "A_P_L_10560"};
    claiming.answered();
    constexpr int32_t aboveThePage = 10;
    node()->setActive(true);
    UIManager::ChangeInternalLayer(node(), aboveThePage, 0);
    const int32_t state = info->nAwardState;
    const bool isKnown = isWithin(state, 0, int32_t(std::size(states)) - 1);
    // A state outside 0 to 2 leaves the claim button as it was, and the title goes without a state
    // text.
    if (isKnown)
        GetMyRewardCollider->setActive(state == 0);
    MyRewardTitle->setText(Global::GetTip("My_reward") +
                           (isKnown ? Global::GetTip(states[state]) : ""));
    // Reads the button's state, so it has to come after the button is switched.
    finger.show("finger_effect", GetRewardEffect_Spr, GetMyRewardCollider->active());

    // Works on a clone, because removeIf below takes out the player's own tier and the message
    // should keep its full list.
    const List<Ref<Arena::sArenaAwardInfo>> others = info->awardList.clone();
    // Hidden first, so the row stays away when no tier is marked as his.
    own->node()->setActive(false);
    others.removeIf([&](const Ref<Arena::sArenaAwardInfo>& tier) {
        if (tier->bSelf) {
            own->node()->setActive(true);
            own->show(tier);
        }
        return bool(tier->bSelf);
    });
    showRows<ArenaRewardItemInfo>(tiers_grid, ItemBlueprint, others, &ArenaRewardItemInfo::show);
}

void ArenaRewardPanel::GetRewardClick()
{
    if (claiming.ask())
        Global::mInterClient->LuaMsg("arena", 107, "");
}

void ArenaRewardPanel::RewardCloseClick()
{
    node()->setActive(false);
}
