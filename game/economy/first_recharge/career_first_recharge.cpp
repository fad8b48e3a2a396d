/*
 * Shows the awards of the first recharge by day and sends the claims for them. Ask requests the
 * days, takeDays stores the answer in awardDic and picks a day, and ClickDay has FreshButton
 * redraw the panel from awardDic and chosenDay. Whether the player has recharged is worked out
 * from the states of the awards, and it decides if the main button claims an award or opens the
 * recharge page. The extra award runs beside this, as long as FirstTimer has seconds left.
 */
#include "economy/first_recharge/career_first_recharge.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/time/new_day.h"
#include "economy/fashion/super_fashion_logic.h"
#include "economy/recharge/open_recharge.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"
#include "messages/CareerFirstRecharge.h"
#include "messages/CommonSpace.h"
#include "messages/Misc.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "ui/kit/award_button.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using CareerFirstRecharge::itemInfo;
using LogicLibrary::ChaoJiShiZhuangLogic;

static constexpr int32_t allDays = 3;

void schlDayData::ClickDay()
{
    chosen();
}

void schlRewardItemData::InitData(const Ref<CommonSpace::ItemNode>& item, const Text& label,
                                  int32_t rope)
{
    constexpr int32_t ropes[] = {91, 79, 119};
    desp_lbl->setText(label);
    // The three lengths repeat by place: places 0, 1 and 2 get 91, 79 and 119, and place 3 starts
    // again with 91.
    rope_spr->setHeight(ropes[size_t(rope) % std::size(ropes)]);
    showItem(itemParent_tf, item->nItemID, item->nCount);
}

void schlpanelData::onCreate()
{
    listen(66, 1, &schlpanelData::takeDays);
    listen(66, 4, &schlpanelData::takeExtraAward);
    listen(65, 4, &schlpanelData::Ask);
    listen("Schlpanel_ExtarAward", &schlpanelData::IsShowExtarAward);
}

void schlpanelData::onStart()
{
    figure = UI3DModelMgr::instance()->Pool(model_spr->node());
    // The extra award can be shown before the answer comes, since it depends on FirstTimer.
    // takeDays calls this again once it knows whether the button has to be grey.
    IsShowExtarAward();
    Ask();
}

void schlpanelData::Ask()
{
    requestEachDay(this, [] { Global::mInterClient->LuaMsg("CareerFirstRecharge", 100, ""); });
}

// Takes the days and chooses the first one whose award can be claimed, or else the first that is
// still to come.
void schlpanelData::takeDays(const Ref<CareerFirstRecharge::s_c_get_base_data>& data)
{
    for (const Day& day : data->infos)
        awardDic[day->id] = day;
    int32_t claimed = 0, toClaim = 0, toCome = 0;
    const List<Day> days;
    // The map is sorted by id, so the first match for toClaim and toCome is the lowest day.
    for (const auto& [id, day] : awardDic) {
        days.add(day);
        const Award award = awardOf(day->awardState);
        claimed += award == Award::Claimed;
        // An award that can be claimed or has been claimed proves a recharge. The flag is never
        // taken back.
        isHasShouChong |= award != Award::NotYet;
        if (award == Award::ToClaim && toClaim == 0)
            toClaim = id;
        if (award == Award::NotYet && toCome == 0)
            toCome = id;
    }
    if (claimed >= allDays)
        return CloseClick();
    showRows(day_grid, day_pref, days, [this](schlDayData& button, const Day& day) {
        button.day = day->id;
        button.day_lbl->setText(day->dayBtnName);
        // The callback holds its own copy of the id, so it doesn't depend on the loop's variable.
        button.chosen = {Ref(this), [this, id = int32_t(day->id)] { ClickDay(id); }};
    });
    const bool movesOn = !hasAskedByItself(this) || chosenDay == 0;
    // With day 1 claimed, day 2 to claim and day 3 to come, day 2 is chosen. If hasAskedByItself
    // holds, a day that was already chosen stays, so the page doesn't change under the player.
    ClickDay(!movesOn ? chosenDay : toClaim ? toClaim : toCome ? toCome : 1);
    IsShowExtarAward();
}

void schlpanelData::ClickDay(int32_t day)
{
    chosenDay = day;
    FreshButton();
}

void schlpanelData::FreshButton()
{
    for (const auto& button : shownRows<schlDayData>(day_grid)) {
        // The buttons are made from awardDic and its entries are never removed, so at() finds each
        // day.
        const Award award = awardOf(awardDic.at(button->day)->awardState);
        const bool isChosen = button->day == chosenDay;
        markTab(button->day_btn, isChosen, button->day_lbl);
        Global::SetGrey(button->day_btn, award == Award::Claimed && !isChosen);
        button->redPoint_go->setActive(award == Award::ToClaim);
    }
    const auto found = awardDic.find(chosenDay);
    const bool canClaim =
        found != awardDic.end() && awardOf(found->second->awardState) == Award::ToClaim;
    glow.show("effect_firstrechargebtn", btnEffect_spr, canClaim);
    // Before the recharge the button stays lit although nothing can be claimed, because it then
    // leads to the recharge page.
    Global::SetGreyRecursively(get_btn, isHasShouChong && !canClaim);
    // If no days have come, day 1 may be chosen without an entry. The button is set by then, but
    // there are no rewards to show.
    if (found == awardDic.end())
        return;
    get_lbl->setText(found->second->awardBtnName);
    SetReward(found->second->itemList);
    ShowModelOrPic(found->second->ModelParam);
}

void schlpanelData::SetReward(const List<Ref<itemInfo>>& items)
{
    // The filter works on a copy, because the full list belongs to the day in awardDic and is read
    // again below.
    const List<Ref<itemInfo>> featured = items.clone();
    featured.removeIf([](const Ref<itemInfo>& item) { return item->label.empty(); });
    showRows(fashionReward_grid, reward_pref, featured,
             [](schlRewardItemData& reward, const Ref<itemInfo>& item, int32_t place) {
                 reward.InitData(item->info, item->label, place);
             });
    // Items without a label go to the lower list as plain rewards.
    Rewards plain;
    for (const Ref<itemInfo>& item : items)
        if (item->label.empty())
            plain.entries.push_back({item->info->nItemID, item->info->nCount});
    showRewards(itemReward_grid, plain);
    upReward_sv->resetPosition();
    downReward_sv->resetPosition();
}

// Shows the picture or the model that belongs to a day. The text is "0;picture" or "1;model;scale
// in percent;x;y;z", followed by the three angles of the model.
void schlpanelData::ShowModelOrPic(const Text& piece)
{
    // The nine parts are the mark "1", the model, its scale, three coordinates and three angles.
    constexpr int32_t partsOfModel = 9;
    const List<Text> parts = TableText::entries(piece, ';');
    const bool isPicture = parts.size() > 1 && parts[0] == "0";
    const bool isModel = parts.size() >= partsOfModel && parts[0] == "1";
    // A text that fits neither form leaves the picture or model of the previous day in place.
    if (!isPicture && !isModel)
        return;
    icon_tex->node()->setActive(isPicture);
    model_spr->node()->setActive(isModel);
    if (isPicture)
        return showCommonPicture(icon_tex, parts[1]);
    const auto number = [&](int32_t place) { return BQUtil::ParseFloat(parts[place]); };
    const auto sculpt = modelOn(model_spr, UI3DModelMgr::Default, BQUtil::ParseInt(parts[1]));
    sculpt->job = world::self()->mJob;
    sculpt->gender = world::self()->mGender;
    // The table gives percent, so 150 becomes a scale of 1.5.
    sculpt->scale = number(2) / 100;
    sculpt->pos = {number(3), number(4), number(5)};
    sculpt->modelRotate = {number(6), number(7), number(8)};
    figure->LoadOtherModel(sculpt);
}

void schlpanelData::GetClick()
{
    // No day is chosen until the first answer has come.
    if (chosenDay == 0)
        return;
    if (!isHasShouChong) {
        CloseClick();
        openRecharge();
        return;
    }
    const auto request = make<CareerFirstRecharge::c_s_get_award>();
    request->id = chosenDay;
    // Each day has its own slot, so a claim that is still waiting doesn't hold back the claim for
    // another day.
    if (claims[chosenDay].ask())
        Global::SendLuaMsg("CareerFirstRecharge", 200, request);
}

void schlpanelData::IsShowExtarAward()
{
    const bool isOffered = ChaoJiShiZhuangLogic::FirstTimer >= 1;
    ExtarAward_go->setActive(isOffered);
    if (!isOffered)
        return;
    showRewards(ExtarAward_grid, Global::GetGlobalConfig("FIRST_RECHARGE_EXTRA_REWARD"));
    Global::SetGreyRecursively(ExtarAwardBtn, !isHasShouChong);
}

void schlpanelData::ClickGetExtarAward()
{
    if (!isHasShouChong)
        return Global::Alert("Schl_p_13", true);
    if (claimingExtra.ask())
        Global::mInterClient->LuaMsg("CareerFirstRecharge", 500, "");
}

// The prompts on the main screen end once the player has the extra award. Otherwise they would
// offer it again.
void schlpanelData::takeExtraAward(const Ref<CareerFirstRecharge::s_c_receiveExtReward>& result)
{
    // The slot is freed before the result is checked, so the player can try again after a failure.
    claimingExtra.answered();
    if (!result->bSuccess)
        return;
    // This is cleared before the message goes out, so a listener that reads it already finds 0.
    ChaoJiShiZhuangLogic::FirstTimer = 0;
    ExtarAward_go->setActive(false);
    MsgDispatch::SendMsg(ChaoJiShiZhuangLogic::FirstChargeTimerPanel_Tips,
                         make<Misc::FirstRechargePrompt>());
}

void schlpanelData::CloseClick()
{
    UIManager::Close("schlpanel");
}

void schlpanelData::CheckClosePanel(int32_t getNum)
{
    if (getNum >= allDays)
        CloseClick();
}

void schlpanelData::DoUITween()
{
    constexpr float small = 0.1f, seconds = 0.5f;
    // The tween is given only the final scale, so the small one has to be set first.
    node()->setLocalScale({small, small, small});
    Tweens::scale(node(), {1, 1, 1}, seconds);
}
