/*
 * Runs the page of the advance dungeons, from the list of rows to the entry into one of them. The
 * rows come from the configuration table, and the server's reply then gives each row its price,
 * its caption and what the player lacks. One row is always shown in detail after a reply with
 * rows, and its data decide which button appears. ComeIn then either enters at once or offers what
 * is missing. Rows and reply are matched by position alone, so the rows must be sorted before a
 * reply is read.
 */
#include "dungeons/materials/advance_dungeons.h"

#include "assets/net_load_data.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "economy/recharge/open_recharge.h"
#include "guides/guide_to.h"
#include "items/cells/item_cells.h"
#include "messages/JinJieProto.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/jinjie_fb_configDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/color_format_helper.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

static constexpr int32_t materialsWindow = 31;

// The closing "[-]" ends the colour, so that text added after it isn't tinted.
static Text markedNeed(bool isMet, const Text& need)
{
    constexpr bool onDark = true;
    return ColorFormatHelper::GetEnoughColorHex(isMet, onDark) + need + "[-]";
}

// A list in the reply may be shorter than the rows. The missing entries then count as 0, false or
// an empty text.
template<class T>
static T entryAt(const List<T>& list, int32_t index)
{
    return index < list.size() ? list[index] : T();
}

bool JinJieFuBenServerInfo::isFree() const
{
    // Nothing but the wording of the label tells that an entry is free, so the tip has to match
    // the server's text.
    return strLable.find(Global::GetTip("D_D_U_P_L_10133")) != Text::npos;
}

void JinJieItemData::GetData(const Ref<jinjie_fb_configDB>& row, const Ref<JinJiePanelData>&)
{
    data = row;
    // SetSelect picks the effects by this position, so it must be set before the call below.
    index = node()->index();
    mName->setText(row->_name);
    showDemands();
    UITextureManager::Instance().show(icon_tex, AssetsManager::data_CommonTexPath + row->_bg_tex);
    SetSelect(false);
    // The point stays dark until SetHasTimes runs again, which needs the server's data.
    redPoint->setActive(false);
}

void JinJieItemData::showDemands()
{
    // Both results are kept, because SetHasTimes and the page read them later. Whoever refreshes a
    // row must call this method before SetHasTimes.
    isLevelEnough = world::self()->mLevel >= data->_need_level;
    isPowerEnough = world::self()->mAllce >= data->_recommend_power;
    level_lbl->setText(
        Global::GetTip("J_J_I_3") +
        markedNeed(isLevelEnough, Global::GetTotalLevelString(data->_need_level, true)));
    power_lbl->setText(Global::GetTip("S_DO_7") +
                       markedNeed(isPowerEnough, std::to_string(data->_recommend_power)));
}

void JinJieItemData::SetHasTimes()
{
    redPoint->setActive(info && info->isFree() && isLevelEnough && isPowerEnough);
}

// Marks the selected row with a frame and a light. There are effects for seven rows only.
void JinJieItemData::SetSelect(bool isSelected)
{
    static constexpr int32_t frames[] = {1, 1, 1, 2, 2, 3, 3};
    select->node()->setActive(isSelected);
    // Rows past the table are still marked as selected, but get no effects. The check also keeps
    // the lookup below inside the array.
    if (index >= int32_t(std::size(frames)))
        return;
    // The frames are shared and the lights are not: the row at index 4 uses "fuben_2_effect" and
    // "fubensaoguang5_effect".
    frame.show(fmt::format("fuben_{}_effect", frames[index]), select, isSelected);
    if (isSelected)
        shine.play(fmt::format("fubensaoguang{}_effect", index + 1), effect_spr);
}

void JinJiePanelData::onCreate()
{
    listen(materialsWindow, 1, &JinJiePanelData::takeInfo);
    listen(materialsWindow, 2, &JinJiePanelData::takeEntry);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &JinJiePanelData::OnLevel);
    listen(InterMsg::InterProtocol::cNotifyAttributeChange, &JinJiePanelData::showDemands);
    // The rows are built here, before a reply can come, because takeInfo only fills rows that
    // exist.
    showDungeons();
}

void JinJiePanelData::showDungeons()
{
    const List<Ref<jinjie_fb_configDB>> dungeons = JsonDB::jinjie_fb_configDBDict.values();
    // The reply carries plain lists without ids, so the order of the ids is what joins an entry to
    // its row.
    dungeons.sort([](const auto& a, const auto& b) { return a->_id < b->_id; });
    showRows(mItemParent, mItem, dungeons,
             [this](JinJieItemData& row, const Ref<jinjie_fb_configDB>& dungeon) {
                 row.GetData(dungeon, this);
             });
    for (const auto& row : shownRows<JinJieItemData>(mItemParent))
        row->ground_btn->events().click = {this, [this, row = row.get()] {
                                               // The choice is remembered, so that the next reply
                                               // shows this dungeon again and doesn't pick one by
                                               // itself.
                                               reqId = row->data->_id;
                                               RefreshDownUI(row);
                                           }};
}

void JinJiePanelData::onStart()
{
    glitter.show("fubenquanju_effect", effect_spr);
}

void JinJiePanelData::onEnable()
{
    // Opening the page forgets the earlier choice. The next reply may then lead the player to a
    // dungeon that is free, unless the page asked for it by itself.
    reqId = -1;
    Ask();
}

void JinJiePanelData::Ask()
{
    requestEachDay(this, [] { Global::mInterClient->LuaMsg("jinjiefb", 100, ""); });
}

void JinJiePanelData::OnLevel()
{
    // Filling the rows again updates the demands but clears the red points. The repeated request
    // brings them back.
    showDungeons();
    repeatRequest(this);
}

void JinJiePanelData::showDemands()
{
    for (const auto& row : shownRows<JinJieItemData>(mItemParent)) {
        row->showDemands();
        // This reads the results of the line before it, so the two can't change places.
        row->SetHasTimes();
    }
    if (selected)
        buttonRed_point->setActive(selected->redPoint->active());
}

void JinJiePanelData::takeInfo(const Ref<JinJieProto::Panel_info>& panel)
{
    entering.answered();
    // When the page has asked by itself, the dungeon on show stays. Otherwise the player's choice
    // counts, and -1 means that there is none.
    const int32_t wanted =
        hasAskedByItself(this) && selected ? int32_t(selected->data->_id) : reqId;
    const auto rows = shownRows<JinJieItemData>(mItemParent);
    Ref<JinJieItemData> shown;
    for (int32_t i = 0; i < rows.size(); ++i) {
        // Each reply makes a new object and doesn't change the old one. Code that waits for an
        // answer must therefore read the info through the row.
        const auto info = make<JinJieFuBenServerInfo>();
        info->mConsume = entryAt(panel->mConsume, i);
        info->mButton = entryAt(panel->mButton, i);
        info->mTipWindId = entryAt(panel->mTipWindId, i);
        info->mDouble = entryAt(panel->mDouble, i);
        info->strLable = entryAt(panel->strLable, i);
        info->bNeedDisPrice = entryAt(panel->bNeedDisPrice, i);
        rows[i]->info = info;
        rows[i]->SetHasTimes();
        // Without a choice, the first row with a red point is taken. If no row matches, the first
        // of the list is shown.
        const bool isWanted =
            wanted < 0 ? rows[i]->redPoint->active() : rows[i]->data->_id == wanted;
        if (!shown && isWanted)
            shown = rows[i];
    }
    if (std::exchange(isFirst, false))
        InitGuide();
    if (rows.empty())
        return;
    RefreshDownUI(shown ? shown : rows[0]);
    // The list is scrolled only when the page has picked the row. After a choice of the player it
    // stays where he left it.
    if (wanted < 0)
        ItemLists_srollBar->setValue(
            Global::GetScrollBarValue(mItemParent, mListList, selected->node()));
}

void JinJiePanelData::takeEntry(const Ref<JinJieProto::CloseWindowFlag>& answer)
{
    // The info reply frees the slot as well, so either of the two lets the player try to enter
    // again.
    entering.answered();
    if (answer->mCloseFlag == 1)
        UIManager::Close("bqmenu");
}

void JinJiePanelData::RefreshDownUI(const Ref<JinJieItemData>& row)
{
    selected = row;
    for (const auto& one : shownRows<JinJieItemData>(mItemParent))
        one->SetSelect(one == row);
    buttonRed_point->setActive(row->redPoint->active());
    showCommonPicture(scene_tex, row->data->_bg_tex);
    Rewards rewards(Global::ParseAwardMsg(row->data->_front_awards));
    // Rewards whose type has no item description are dropped before the cells are filled.
    std::erase_if(rewards.entries, [](const Rewards::Entry& reward) {
        return !InterClient::mItemDesp2.has(reward.typeId);
    });
    showRewards(mItemRewardParent, rewards);
    mItemList->resetPosition();
    // Before the first reply there is no info, and the buttons keep their state.
    if (row->info)
        GetServerData(row->info);
}

void JinJiePanelData::GetServerData(const Ref<JinJieFuBenServerInfo>& told)
{
    enum { Recharge = 2, FirstRecharge };
    const JinJieFuBenServerInfo& info = *told;
    // The caption decides which button is shown, not mTipWindId. It has to equal the tip exactly
    // for the player to count as ready.
    const bool isLacking = info.mButton != Global::GetTip("Challenge_tip");
    // ThirdVip is the highest named value, 5, so 6 and above mean that the dungeon is over.
    const bool isOver = info.mTipWindId > JinJieFuBenServerInfo::ThirdVip;
    TiaoZhan_Button->setActive(!isLacking);
    ChongZhi_Panel->setActive(isLacking);
    Global::SetGreyRecursively(ChongZhi_Panel, isOver);
    // Both buttons get the caption, since just one of them is visible at a time.
    for (const Ref<Label>& caption : {Button_Label, mChongZhiButton_Label})
        caption->setText(info.mButton);
    mShowTip->setActive(info.bNeedDisPrice);
    shouChong_go->setActive(selected->isLevelEnough && info.mDouble == FirstRecharge);
    chongZhi_go->setActive(selected->isLevelEnough && info.mDouble == Recharge);
    mNum->setText(std::to_string(info.mConsume));
    CostTip->setActive(!info.isFree() && !isOver);
    mMianFei_Time->setText(info.strLable);
}

void JinJiePanelData::ComeIn()
{
    using enum JinJieFuBenServerInfo::Lack;
    if (!selected || !selected->info)
        return;
    if (!selected->isLevelEnough)
        return Global::Alert("TIP_MATERIAL_LOCK", true);
    // The visible button decides. Without the panel for a lack, the dungeon is entered and
    // mTipWindId isn't looked at.
    if (!ChongZhi_Panel->active())
        return Sure(selected->data->_id);
    // A number above ThirdVip matches no case, so a click does nothing when the dungeon is over
    // for today.
    switch (selected->info->mTipWindId) {
    case Nothing: return Sure(selected->data->_id);
    case FirstVip: return offerVip(1);
    case SecondVip: return offerVip(2);
    case ThirdVip: return offerVip(3);
    case RechargeFirst: return offerRecharge();
    case PayForReset: return offerReset();
    }
}

void JinJiePanelData::offerVip(int32_t level)
{
    ask(Global::GetTip("TIP_MATERIAL_VIP_NOT_ENOUGH", Global::GetVipName(level, false)), &openVip);
}

void JinJiePanelData::offerRecharge()
{
    ask(Global::GetTip("TIP_MATERIAL_MONEY_NOT_ENOUGH"), &openRecharge);
}

void JinJiePanelData::offerReset()
{
    // The price is worked out anew each time this is called, and read through the row because
    // takeInfo replaces the info. If the player no longer lacks the same thing, the empty result
    // says that the question has lost its point.
    const auto price = [dungeon = selected,
                        lack = selected->info->mTipWindId]() -> std::optional<Question> {
        const JinJieFuBenServerInfo& now = *dungeon->info;
        if (now.mTipWindId != lack)
            return {};
        return Question{Global::GetTip("TIP_MATERIAL_RESET", now.mConsume), {now.mConsume}};
    };
    // The id is fixed when the question opens, so choosing another row meanwhile doesn't change
    // what is paid for.
    const auto question = askWhile(nullptr, Global::JinJieItemData_Reset_isPopWindow, price,
                                   {this, [this, id = selected->data->_id] { Sure(id); }});
    question->GouFont = Global::GetTip("TIP_COMMON_NOT_LOGIN_SHOW");
    question->RButtonFont = Global::GetTip("J_J_I_1");
    question->LCallBack = [] { Global::JinJieItemData_Reset_isPopWindow = true; };
}

void JinJiePanelData::Sure(int32_t id)
{
    // The slot turns down a further request, and takeInfo or takeEntry releases it.
    if (!entering.ask())
        return;
    // Set before sending, so that the page returns to this dungeon when the next info comes.
    reqId = id;
    Global::mInterClient->LuaMsg("jinjiefb", 200, std::to_string(id));
}

void JinJiePanelData::InitGuide()
{
    if (isLedHere(GuideIdentify::GuideCopyMaterialDailyItem, GuideIdentify::GuidePanelMaterial))
        guideTo(GuideIdentify::GuideCopyMaterialInItemChallenge, TiaoZhan_Button,
                {this, &JinJiePanelData::ComeIn}, After::Pause);
}
