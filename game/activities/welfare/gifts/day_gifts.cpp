/*
 * Shows the days of a gift calendar, keeps one of them chosen and claims its gift from the server.
 * The rows are built once from the table, while the states by day arrive through TellAll and
 * TellOne into idStateDic. choose shows the details of one day, and fresh repaints the marks and
 * the button from the stored states. When news of the chosen day comes, the page moves on by
 * itself to the next day worth showing.
 */
#include "activities/welfare/gifts/day_gifts.h"

#include "activities/welfare/gifts/hero_rewards.h"
#include "assets/cache/assets_manager.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/time/new_day.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "messages/qrhl.h"
#include "net/inter_client.h"
#include "tables/seven_days_rewardDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/award_button.h"
#include "ui/kit/show_rows.h"
#include "ui/windows/bq_window_mgr.h"

namespace DayGift {
// These are compared with the numbers in the server's messages, so NotYet must stay 0 and the
// order must be kept.
enum State : int32_t { NotYet, ToClaim, Claimed };
static constexpr const char* system = "qrhl";
}

void QiRiHaoLiUpItemData::SetInfo(const Ref<seven_days_rewardDB>& day)
{
    day_ = day;
    UITextureManager::Instance().show(icon, AssetsManager::data_CommonTexPath + day->_small_icon);
    labelUp->setText(day->_up_text);
    labelDown->setText(day->_down_text);
}

void QiRiHaoLiUpItemData::SetSelect(bool isSelected)
{
    bgsize->setSpriteName(isSelected ? "img_15tdld2" : "img_15tdld1");
}

void QiRiHaoLiUpItemData::SetYiLingQu(bool isClaimed)
{
    objYiLingQu->setActive(isClaimed);
}

void QiRiHaoLiUpItemData::OnItemClick()
{
    node()->above<QiRiHaoLiData>()->choose(day_);
}

void QiRiHaoLiData::onCreate()
{
    listen(50, 1, &QiRiHaoLiData::TellAll);
    listen(50, 2, &QiRiHaoLiData::TellOne);
    showRows(itemGrid, mUpItemBlueprint, JsonDB::seven_days_rewardDBDict.values(),
             &QiRiHaoLiUpItemData::SetInfo);
}

void QiRiHaoLiData::Init(const Value& param)
{
    // The day comes as text in either kind of map. Any other param leaves askedDay as it is.
    if (param.is<Map<Text, Text>>())
        askedDay = BQUtil::ParseInt(param.exact<Map<Text, Text>>().get("to_day"));
    else if (param.is<ValueMap>())  // from a script
        askedDay = BQUtil::ParseInt(textOf(param.exact<ValueMap>().get("to_day")));
}

// If the server has told the states before this page was made, they come from the cache.
void QiRiHaoLiData::Ask()
{
    if (chosen)
        return repeatRequest(this);  // the player has come back, and stays at his gift
    const auto known =
        BqWindowCacheMgr::GetInstance().GetCache<qrhl::SevenStateInfo>(DayGift::system);
    // The cached states serve only while idStateDic is empty. Once it is filled, the same function
    // asks the server instead, so that old states don't replace newer ones.
    requestEachDay(this, [this, known] {
        if (known && idStateDic.empty())
            TellAll(known);
        else
            Global::mInterClient->LuaMsg(DayGift::system, 100, "");
    });
}

void QiRiHaoLiData::TellAll(const Ref<qrhl::SevenStateInfo>& states)
{
    const bool readsOn = hasAskedByItself(this) && chosen;
    // Days that are absent from the new list must not keep their old state.
    idStateDic.clear();
    for (const Ref<qrhl::OneStateInfo>& state : states->vecStateInfo)
        idStateDic.set(state->nID, state->nState);
    objContent->setActive(true);
    // Taking askedDay resets it to 0, so the day from Init counts for one list only. A day that
    // the table doesn't have falls through to the other cases.
    if (const auto asked = JsonDB::seven_days_rewardDBDict.get(std::exchange(askedDay, 0)))
        choose(asked);
    else if (readsOn)
        fresh();  // a new day has begun, and the player stays at his gift
    else
        chooseNext();
}

// If day 3 is chosen and news of day 3 comes, the page moves on. If day 5 is chosen by then, only
// the marks and the button are repainted.
void QiRiHaoLiData::TellOne(const Ref<qrhl::OneStateInfo>& state)
{
    claims[state->nID].answered();
    idStateDic.set(state->nID, state->nState);
    if (!chosen || chosen->_day == state->nID)
        chooseNext();
    else
        fresh();  // the player has chosen another gift meanwhile
}

// Prefers the lowest day to claim, then the lowest to come, then the day already chosen, then the
// lowest claimed one. With day 1 claimed, 2 to claim and 3 to come it picks 2; once 2 is claimed
// too, it picks 3.
void QiRiHaoLiData::chooseNext()
{
    Ref<seven_days_rewardDB> next = firstDay(DayGift::ToClaim);
    if (!next)
        next = firstDay(DayGift::NotYet);
    if (!next)
        next = chosen ? chosen : firstDay(DayGift::Claimed);
    // No state is known for any day of the table, so the page stays as it is.
    if (!next)
        return;
    choose(next);
    // Scrolls to the row. A tap calls choose directly and so doesn't move the list.
    for (const auto& row : shownRows<QiRiHaoLiUpItemData>(itemGrid))
        if (row->day() == next)
            m_ScrollBar->setValue(Global::GetScrollBarValue(itemGrid, m_ScrollView, row->node()));
}

Ref<seven_days_rewardDB> QiRiHaoLiData::firstDay(int32_t state) const
{
    Ref<seven_days_rewardDB> first;
    // Compares the day numbers, so the result doesn't depend on the order of the table. The
    // default -1 keeps a day without a state from passing as NotYet, which is 0.
    for (const auto& [day, row, _] : JsonDB::seven_days_rewardDBDict)
        if (idStateDic.get(day, -1) == state && (!first || day < first->_day))
            first = row;
    return first;
}

void QiRiHaoLiData::choose(const Ref<seven_days_rewardDB>& day)
{
    // Must come before fresh, which marks the row and sets the button by it. The day can't be null
    // here.
    chosen = day;
    rewardname->setText(day->_down_text);
    light.show("vip_down_effect", quanEffTrans);
    showEffect(day->_effect_day);
    showRewards(rewardGrid, rewardsForHero(day->_t_reward));
    fresh();
}

// Shows the effect of the chosen day. Each effect is loaded only once.
void QiRiHaoLiData::showEffect(const Text& name)
{
    // try_emplace makes a slot only for a name that is new. An empty name or "null" stands for no
    // effect.
    if (!name.empty() && name != "null")
        dayEffects.try_emplace(name, this);
    // Goes through all slots so that the effect of the day before is switched off. Without an
    // effect for this day, no name matches and all are off.
    for (auto& [effect, slot] : dayEffects)
        slot.show(effect, textureEff, effect == name);
}

void QiRiHaoLiData::fresh()
{
    for (const auto& row : shownRows<QiRiHaoLiUpItemData>(itemGrid))
        row->SetSelect(row->day() == chosen);
    RefreshUpItemYiLingQu();
    FreshButton();
}

void QiRiHaoLiData::RefreshUpItemYiLingQu()
{
    for (const auto& row : shownRows<QiRiHaoLiUpItemData>(itemGrid))
        row->SetYiLingQu(idStateDic.get(row->day()->_day) == DayGift::Claimed);
}

void QiRiHaoLiData::FreshButton()
{
    if (chosen)
        showAward({buttonBG, redPoint_go, ylq_spr}, awardOf(idStateDic.get(chosen->_day)));
}

// If it is too early for the gift, the server says so.
void QiRiHaoLiData::Button_Click()
{
    // Each day has its own slot, so a claim that waits for its answer doesn't hold up another day.
    if (chosen && claims[chosen->_day].ask())
        Global::mInterClient->LuaMsg(DayGift::system, 101, std::to_string(chosen->_day));
}
