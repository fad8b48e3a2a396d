/*
 * Fills the tab where the player compares memberships, activates or renews one, and claims its
 * daily award. Init builds the rows and asks the server; the days left are unknown until
 * UpdateInnateVip3DInfo brings the answer, fills the rows and chooses one. From then on choose
 * redraws the details from selectItemData, and the two buttons act on that same row. Purchases
 * with diamonds and award claims pass through the slot requested, which is told of each answer,
 * while purchases with money go through membership.
 */
#include "economy/vip/vip_level_types.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "economy/recharge/open_recharge.h"
#include "economy/vip/innate_vip3d_panel_logic.h"
#include "economy/vip/vip_top_data.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"
#include "messages/Vipwindow.h"
#include "net/inter_client.h"
#include "settings/functions/system_open_util.h"
#include "tables/vip_levelDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/award_button.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/questions.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using Vipwindow::VipLevelInfo;
using Vipwindow::VipLevelType;

// Returns a picture of the row by its place: 0 for the sprite in the list, 1 for its ground there,
// and 2 for the large picture beside the privileges.
static Text pictureOf(const vip_levelDB& row, int32_t place)
{
    const List<Text> pictures = TableText::entries(row._icon_name, ';');
    // A row may name fewer pictures than there are places. For "a;b", place 2 gives an empty text,
    // so callers test for that before they show a picture.
    return place < pictures.size() ? pictures[place] : Text();
}

void VIPLevelItemData::SetVipLvDB(const Ref<vip_levelDB>& row)
{
    VipLvDB = row;
    name_lbl->setText(row->_privilege_name);
    title_spr->setSpriteName(pictureOf(*row, 0));
    if (const Text ground = pictureOf(*row, 1); !ground.empty())
        showCommonPicture(bg_tex, ground);
}

// The days have two special values: 0 is a membership that is not active and is written in red,
// and -1 is one without an end. Both get a text without a number, while 30 is passed on to the
// tip.
void VIPLevelItemData::InitDay(const Ref<VipLevelInfo>& info)
{
    VipLvInfo = info;
    const int32_t days = info->nRemainDay;
    time_lbl->setText(days == 0    ? "[CC3634]" + Global::GetTip("VIPL_T_P_D_1")
                      : days == -1 ? "[2a7138]" + Global::GetTip("VIPL_T_P_2")
                                   : "[2a7138]" + Global::GetTip("VIPL_T_P_3", days));
}

void VIPLevelItemData::InitRedPoint(int32_t awardState)
{
    // State 1 lights the point. A kind whose state the server has not sent counts as 0 and stays
    // dark.
    RedPoint->setActive(awardState == 1);
}

void VIPLevelItemData::markChosen(bool isChosen)
{
    select_go->setActive(isChosen);
}

void VIPLevelItemData::ClickItem()
{
    chosen();
}

int32_t VIPLevelItemData::daysLeft() const
{
    // Before the server's answer this gives 0, the same as for an inactive membership. Code that
    // must tell the two apart has to test VipLvInfo first.
    return VipLvInfo ? int32_t(VipLvInfo->nRemainDay) : 0;
}

void VIPLevelTypePanelData::onCreate()
{
    listen(LogicLibrary::InnateVIP3DPanelLogic::INFO,
           &VIPLevelTypePanelData::UpdateInnateVip3DInfo);
}

void VIPLevelTypePanelData::Init(const Value& param)
{
    typeID = numberIn(param, typeID);
    topData = Global::AddWidget<VIPTopData>(VIPtopGrid, VipTop->node());
    const List<Ref<vip_levelDB>> kinds = JsonDB::vip_levelDBDict.values();
    // Kinds with way 0 are left out of the list. Since typeID is a place among the rows that
    // remain, it is neither an _id nor a place in the table.
    kinds.removeIf([](const Ref<vip_levelDB>& row) { return row->_active_way == 0; });
    showRows(vipItem_grid, vipLvItemBlueprint, kinds,
             [this](VIPLevelItemData& item, const Ref<vip_levelDB>& row) {
                 item.SetVipLvDB(row);
                 item.chosen = {Ref(this), [this, item = Ref(&item)] { choose(item); }};
             });
    // Comes last, since the answer is written into topData and the rows made above.
    Ask();
}

void VIPLevelTypePanelData::Ask()
{
    Global::mInterClient->LuaMsg("vip", 100, "");
}

void VIPLevelTypePanelData::UpdateInnateVip3DInfo(
    const Ref<Vipwindow::s_c_vip_level_info_res>& info)
{
    requested.answered();
    topData->InitInfo(info->commonInfo);
    // The states are stored before the rows are filled, because both the red points below and the
    // button drawn through choose read them.
    for (const auto& award : info->stateList)
        dailyAwardStateDic.set(int32_t(award->nType), award->nState);
    const auto items = shownRows<VIPLevelItemData>(vipItem_grid);
    // Levels are matched to rows by _id, not by place. A level without a row is passed over, and a
    // row without a level keeps what it had.
    for (const Ref<VipLevelInfo>& level : info->levelList)
        for (const auto& item : items)
            if (item->VipLvDB->_id == int32_t(level->nType)) {
                item->InitDay(level);
                item->InitRedPoint(dailyAwardStateDic.get(int32_t(level->nType), 0));
            }
    // A later answer keeps the player's choice and redraws it with the new days. typeID counts
    // only while nothing is chosen. In an empty list the upper bound is -1, so no place fits and
    // nothing is chosen.
    if (selectItemData)
        choose(selectItemData);
    else if (isWithin(typeID, 0, items.size() - 1)) {
        choose(items[typeID]);
        Global::CenterOnScrollView(vipItem_grid->node()->above<ScrollView>(),
                                   items[typeID]->node());
    }
}

// Chooses a membership. The page shows its details once the server has told them.
void VIPLevelTypePanelData::choose(const Ref<VIPLevelItemData>& item)
{
    selectItemData = item;
    for (const auto& other : shownRows<VIPLevelItemData>(vipItem_grid))
        other->markChosen(other == item);
    // A row can be clicked before the answer is here. It is then merely marked, and
    // UpdateInnateVip3DInfo calls choose again for it, which draws the details if the answer
    // listed this kind.
    if (item->VipLvInfo)
        InitJsonData();
}

// Needs a chosen row. It first sets what holds for any membership, then leaves the button to
// showWayToActivate or SetBtnState, which may overwrite some of the texts set here.
void VIPLevelTypePanelData::InitJsonData()
{
    const vip_levelDB& row = *selectItemData->VipLvDB;
    const int32_t days = selectItemData->daysLeft();
    showRewards(award_grid, Global::ParseAwardMsg(row._buy_awards_show));
    tips_lbl->setText(Global::GetTip("VIPL_T_P_9"));
    // The page has room for one daily item, so the first entry is shown.
    if (const Rewards daily = Global::ParseAwardMsg(row._daily_awards_show); !daily.entries.empty())
        showItem(dailyAwardParent_tf, daily.entries[0].typeId, daily.entries[0].count);
    else
        hideItem(dailyAwardParent_tf);

    tipsBg_go->setActive(days != 0);
    time_lbl->setText(days == -1 ? Global::GetTip("VIPL_T_P_D_4")
                                 : Global::GetTip("VIPL_T_P_3", days));
    // Renewing makes sense while days are running out: 30 days show the button, but 0 and -1 do
    // not. The comparison relies on the order of Way, in which diamonds and money follow
    // recharging.
    buyAgain_go->setActive(days > 0 && row._active_way >= ForDiamonds);
    activeVIP_lbl->setText(
        days == 0 && row._vip_grade >= 1
            ? Global::GetTip("TIP_VIPITEM_GIVEVIPBTNTEXT", int32_t(row._vip_grade))
            : Text());
    // Without this, a kind that has no large picture would keep that of the kind chosen before.
    UITextureManager::Instance().ClearTexture(type_tex);
    if (const Text picture = pictureOf(row, 2); !picture.empty())
        showCommonPicture(type_tex, picture);

    const List<Text> privileges = TableText::entries(row._privilege_des, '#');
    showRows(privilege_tb, privilegeItemBlueprint, privileges,
             [](VIP3DDescItemData& line, const Text& privilege, int32_t place) {
                 // Places count from 0, so the first line begins with "1.".
                 line.labelDesc->setText(std::to_string(place + 1) + "." + privilege);
             });
    // Cleared here because the steps below set the tip for some ways only, and SetBtnState touches
    // neither of these two.
    activeTips_lbl->setText("");
    diamond_go->setActive(false);
    // The exchange stores the new pair and gives back the old one. The offer and the scroll
    // position are reset if the kind or its days differ, say from 0 days to 30, so a repeated
    // answer does not throw the reader back to the top. This must precede showWayToActivate, or it
    // would drop the offer shown there.
    if (const std::pair now(int32_t(row._id), days); std::exchange(offered, now) != now) {
        membership.show(0);
        returnToStart(privilege_tb);
    }
    if (days == 0)
        showWayToActivate();
    else
        SetBtnState();
}

void VIPLevelTypePanelData::showWayToActivate()
{
    const vip_levelDB& row = *selectItemData->VipLvDB;
    const int32_t way = row._active_way;
    // The same button serves for claiming, so a claimed look left by another membership has to be
    // removed.
    showClaimed(active_btn, false);
    active_btn->setActive(isWithin(way, ByRecharging, ForMoney));
    activeRP_go->setActive(false);
    diamond_go->setActive(way == ForDiamonds);
    needDiamond_lbl->setText(std::to_string(row._buy_cost));
    active_lbl->setText(Global::GetTip(way == ByRecharging ? "A_Activite_true" : "Buy_tip"));
    if (way == ByRecharging)
        activeTips_lbl->setText(Global::GetTip("VIP_TYPE_TIP_0"));
    // The offer is given the label as well as the product id. For the other two ways the label has
    // been dealt with already.
    if (way == ForMoney)
        membership.show(row._rmb_id, activeTips_lbl);
}

int32_t VIPLevelTypePanelData::dailyState() const
{
    return dailyAwardStateDic.get(selectItemData->VipLvDB->_id, 0);
}

// For an active membership the activation button becomes the one that claims the daily award. The
// tip set by InitJsonData is replaced if there is something to claim.
void VIPLevelTypePanelData::SetBtnState()
{
    const Award award = awardOf(dailyState());
    active_btn->setActive(true);
    showAward({active_btn, activeRP_go}, award);
    active_lbl->setText(Global::GetTip(award == Award::Claimed ? "VIPL_T_P_D_3" : "B_P_Get"));
    if (award == Award::ToClaim)
        tips_lbl->setText(Global::GetTip("VIPL_T_P_12"));
}

// Asks the player whether he buys the membership. If its days have changed since he was asked, he
// has bought it meanwhile, and the question ends.
void VIPLevelTypePanelData::askToBuy(const Text& question)
{
    // The kind is copied now, so choosing another row while the question is open does not change
    // what is bought. The slot is asked when the player agrees, not when the question appears.
    const auto buy = [this, kind = int32_t(selectItemData->VipLvDB->_id)] {
        const auto request = make<Vipwindow::c_s_buy_vip_level_req>();
        request->nType = VipLevelType(kind);
        if (requested.ask())
            Global::SendLuaMsg("vip", 101, request);
    };
    // The copied reference leads to the live row, whose VipLvInfo InitDay replaces. daysLeft
    // therefore follows the newest answer, while days keeps the value from the moment of asking.
    const auto questionNow = [=, item = selectItemData, days = selectItemData->daysLeft()] {
        return item->daysLeft() == days ? std::optional(Question{question, {}}) : std::nullopt;
    };
    ask(questionNow, {Ref(this), buy});
}

void VIPLevelTypePanelData::ActiveClick()
{
    // Without VipLvInfo, daysLeft would give 0, and a membership that may be active would be
    // offered for sale.
    if (!selectItemData || !selectItemData->VipLvInfo)
        return;
    const vip_levelDB& row = *selectItemData->VipLvDB;
    // Any value but 0 is an active membership, also -1. The click then concerns the daily award
    // and never reaches the purchase below.
    if (selectItemData->daysLeft() != 0) {
        if (awardOf(dailyState()) == Award::Claimed)
            return Global::Alert("VIPP_L_I_L_11138", true);
        const auto request = make<Vipwindow::c_s_vip_get_daily_award_req>();
        request->nType = VipLevelType(row._id);
        if (awardOf(dailyState()) == Award::ToClaim && requested.ask())
            Global::SendLuaMsg("vip", 103, request);
        return;
    }
    // This kind is not bought here. The player is sent to the panel for the first recharge
    // instead.
    if (row._id == int32_t(Vipwindow::VipLevelType::enNormal)) {
        UIManager::Close("bqmenu");
        SystemOpenUtil::OpenPanel(FunctionId::firstRecharge);
        return;
    }
    // With the flag set to "1", payment begins without a question. The other branches ask first,
    // and their tips carry the price in the key: a cost of 30 looks up
    // "TIP_VIPTOTAL_ACTIVATE_BUY_RMB_30", so a new price needs a text of its own. A way that is
    // neither money nor diamonds leads to recharging.
    if (row._active_way == ForMoney && Global::GetGlobalConfig("OpenOtherMoneyFlag") == "1")
        membership.pay();
    else if (row._active_way == ForMoney)
        membership.ask(Global::GetTip(
            fmt::format("TIP_VIPTOTAL_ACTIVATE_BUY_RMB_{}", int32_t(row._rmb_cost))));
    else if (row._active_way == ForDiamonds)
        askToBuy(Global::GetTip(fmt::format("TIP_VIPTOTAL_ACTIVATE_{}", int32_t(row._buy_cost))));
    else
        ask(Global::GetTip(fmt::format("TIP_VIPTOTAL_ACTIVATE_{}", int32_t(row._buy_cost))),
            &openRecharge);
}

void VIPLevelTypePanelData::ClickBuyAgain()
{
    if (!selectItemData)
        return;
    const vip_levelDB& row = *selectItemData->VipLvDB;
    if (row._active_way == ForMoney) {
        // The offer has to be set here, because showWayToActivate sets it just for memberships
        // with 0 days, and those are not the ones renewed.
        membership.show(row._rmb_id);
        membership.ask(Global::GetTip("TIP_VIPTOTAL_ACTIVATEDITPS_3", int32_t(row._rmb_cost)));
    } else if (row._active_way == ForDiamonds)
        askToBuy(Global::GetTip("TIP_VIPTOTAL_RENWETIPTEXT", int32_t(row._buy_cost)));
}
