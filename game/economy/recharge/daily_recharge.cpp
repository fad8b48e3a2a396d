/*
 * A reply from the server fills a map of tiers by sum and a row of buttons, and the panel is then
 * drawn from that map and the chosen sum. Choosing a button changes only the sum and draws again,
 * without a new request. The state of the chosen tier decides the big button's text, its look and
 * what a click on it does.
 */
#include "economy/recharge/daily_recharge.h"

#include "core/global.h"
#include "core/text/number_in.h"
#include "core/time/new_day.h"
#include "economy/recharge/open_recharge.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/item_cells.h"
#include "messages/FirstRecharge.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "ui/kit/award_button.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

void BtnItem::Init(int32_t id)
{
    itemID = id;
    CL->setText(id == 1 ? Global::GetTip("MRCZL_10692") : Global::GetTip("MRCZL_10693", id));
}

void BtnItem::OnClick()
{
    chosen();
}

void MRCZData::onCreate()
{
    listen(55, 1, &MRCZData::takeTiers);
    listen(65, 4, &MRCZData::Ask);
    listen(InterMsg::InterProtocol::cNotifyWindowIcon, &MRCZData::cNotifyWindowIcon);
}

void MRCZData::Init(const Value& param)
{
    // Without a number in the parameter the current sum stays, which is 1 at first.
    mKey = numberIn(param, mKey);
    Ask();
}

void MRCZData::Ask()
{
    requestEachDay(this, [] { Global::mInterClient->LuaMsg("FirstRecharge", 100, ""); });
}

void MRCZData::takeTiers(const Ref<FirstRecharge::DisplayInfo>& info)
{
    // The reply replaces the whole set. A tier that it no longer lists must not stay claimable.
    InfoDic.clear();
    showRows(TButtonGrid, TButtonBlueprint, info->listDisplay,
             [this](BtnItem& button, const Tier& tier) {
                 const int32_t key = tier->JsonKey;
                 InfoDic[key] = tier;
                 button.Init(key);
                 button.redPoint_go->setActive(awardOf(tier->nButton) == Award::ToClaim);
                 // The key is captured by value because the click comes after this row was built.
                 button.chosen = {Ref(this), [this, key] { choose(key); }};
             });
    FreshShow();
}

void MRCZData::choose(int32_t key)
{
    mKey = key;
    FreshShow();
}

// Shows the reward for the chosen sum. If the player hasn't recharged that much yet, the same
// button leads him to the recharge window.
void MRCZData::FreshShow()
{
    for (const auto& button : shownRows<BtnItem>(TButtonGrid))
        markTab(button->BG, button->itemID == mKey, button->CL);
    const auto tier = InfoDic.find(mKey);
    // The chosen sum may have no tier, as before the first reply. The rewards and the big button
    // then stay as they are.
    if (tier == InfoDic.end())
        return;
    Rewards rewards;
    for (const auto& item : tier->second->listAwardInfo)
        rewards.entries.push_back({item->nItem, item->nNum});
    showRewards(ItemsGrid, rewards);
    const Award award = awardOf(tier->second->nButton);
    showClaimed(LingQuButton, award == Award::Claimed);
    // The glow also stays on while the sum is not reached, since the button then leads to the
    // recharge.
    glow.show("effect_firstrechargebtn", effect_spr, award != Award::Claimed);
    get_lbl->setText(award == Award::Claimed   ? Global::GetTip("B_X_I_1")
                     : award == Award::ToClaim ? Global::GetTip("B_P_Get")
                                               : "去充值");
}

void MRCZData::LQ_Click()
{
    const auto tier = InfoDic.find(mKey);
    if (tier == InfoDic.end())
        return;
    const Award award = awardOf(tier->second->nButton);
    // Each sum has its own slot, made at first use, so a claim under way for one does not hold up
    // another.
    if (award == Award::NotYet)
        openRecharge();
    else if (award == Award::ToClaim && claims[mKey].ask())
        Global::mInterClient->LuaMsg("FirstRecharge", 200, std::to_string(mKey));
}

void MRCZData::cNotifyWindowIcon()
{
    if (!SystemOpenUtil::CheckUIDOpen("10000"))
        Close_Click();
}

void MRCZData::Close_Click()
{
    UIManager::Close("mrczpanel");
}

void MRCZData::LoadBtnEffect()
{
    glow.show("effect_firstrechargebtn", effect_spr);
}
