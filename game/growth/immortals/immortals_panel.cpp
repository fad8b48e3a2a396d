/*
 * Fills the page of the immortals from the server's replies, and asks for them when the page is
 * shown and when the level or the material changes. onCreate builds one cell per table row, and
 * SetInfo later finds the cells by id, so they must exist before a reply can show. A full reply
 * updates each hole that it lists, a single one just its own hole. Both then pass through
 * showCommon, which renews the power, the texts and the VIP rows.
 */
#include "growth/immortals/immortals_panel.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "economy/recharge/open_recharge.h"
#include "engine/widgets/label.h"
#include "growth/immortals/immortal_hole.h"
#include "items/cells/item_cells.h"
#include "messages/Immortal.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "tables/immortalDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/rows/pub_power.h"

void XianyuanPanelData::onCreate()
{
    listen(2010, 1, &XianyuanPanelData::UpdateTotalData);
    listen(2010, 2, &XianyuanPanelData::UpdateSingleData);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &XianyuanPanelData::onItemChange);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &XianyuanPanelData::ask);
    mPowerData = InterfaceRoot::current()->AddPubPower(power_tf, 0);
    tip_lbl->setText(Global::GetTip("TIP_XIANYUAN_PANELTIP"));
    const List<Ref<immortalDB>> rows = JsonDB::immortalDBDict.values();
    showRows(item_grid, item_pref, rows, &XianyuanItemData::SetDB);
    if (rows.empty())
        return;
    const List<Text> costs = TableText::entries(rows[0]->_uplevel);
    // The page watches a single material, the middle number of the first entry in the first row:
    // "1;500;20" gives 500. Anything but three numbers gives 0, and showCommon then shows no item.
    const List<int32_t> first = TableText::numbers(costs.empty() ? "" : costs[0], ';');
    needItemID = first.size() == 3 ? first[1] : 0;
}

void XianyuanPanelData::onEnable()
{
    ask();
}

void XianyuanPanelData::ask()
{
    Global::SendLuaMsg("Immortal", 100, nullptr);
}

// The server says for which holes the player has enough material, so the page asks again when the
// material may have changed. If the last piece has left its place in the bag, the change names no
// type of item. A hidden page needn't ask, since it does so when it is shown.
void XianyuanPanelData::onItemChange(const ChangedItem& change)
{
    // With material 500, changes of type 500 and of type 0 count, but one of type 501 doesn't.
    const bool mayBeMaterial = change.typeId == needItemID || change.typeId < 1;
    if (change.fromServer && mayBeMaterial && node()->activeInTree())
        ask();
}

void XianyuanPanelData::UpdateTotalData(const Ref<Immortal::Msg_S2C_Immortal_SendImmortalInfo>& all)
{
    // The holes come first, because showCommon collects descriptions that depend on the state
    // SetInfo gives them. Their `raising` waits go on, since this reply may answer ask() and not a
    // raise.
    for (const Ref<Immortal::sImmortalInfo>& info : all->immortalInfo)
        SetInfo(info);
    showCommon(*all);
}

void XianyuanPanelData::UpdateSingleData(
    const Ref<Immortal::Msg_S2C_Immortal_SendSingleImmortalInfo>& one)
{
    if (one->immortalInfo)
        if (const Ref<XianyuanItemData> risen = SetInfo(one->immortalInfo))
            risen->raising.answered();
    showCommon(*one);
}

template<class Reply>
void XianyuanPanelData::showCommon(const Reply& reply)
{
    if (needItemID != 0)
        showItem(needItem_tf, needItemID, reply.nImmortalCount,
                 [](ItemParam& icon) { icon.mAlwaysShowNum = true; });
    mPowerData->SetPower(reply.nPower, false);
    FreshAttributes();
    FrehVIPMsg(reply.FindBackInfo, reply.nCurVipLevel);
}

Ref<XianyuanItemData> XianyuanPanelData::SetInfo(const Ref<Immortal::sImmortalInfo>& info)
{
    for (const Ref<XianyuanItemData>& item : shownRows<XianyuanItemData>(item_grid))
        if (item->mDB->_id == info->nImmortalID) {
            item->SetInfo(info);
            return item;
        }
    // No cell has this id, so the info is dropped.
    return nullptr;
}

void XianyuanPanelData::FreshAttributes()
{
    Text lines;
    // Goes through all cells even after a single reply, since one label holds the lines of all
    // holes.
    for (const Ref<XianyuanItemData>& item : shownRows<XianyuanItemData>(item_grid))
        if (const Text line = item->description(); !line.empty())
            lines += line + "\n";
    descriptions_lbl->setText(lines);
}

void XianyuanPanelData::FrehVIPMsg(const List<Ref<Immortal::sFindBackInfo>>& infoList,
                                   int32_t curVipLevel)
{
    static constexpr std::array locked{"TIP_XIANYUAN_VIP1UNLOCKTIP", "TIP_XIANYUAN_VIP2UNLOCKTIP",
                                       "TIP_XIANYUAN_VIP3UNLOCKTIP"};
    // Stops at the shorter of the two lists, so surplus labels keep their text.
    for (int32_t i = 0; i < std::min(infoList.size(), list_vipStateLabels.size()); ++i) {
        const Immortal::sFindBackInfo& entry = *infoList[i];
        // For a level not yet reached, 2 picks locked[1]. Level 0 becomes -1, which is huge as a
        // size_t and fails the check just as level 4 does, so the label keeps its text.
        if (curVipLevel >= entry.nVipLevel)
            list_vipStateLabels[i]->setText(Global::GetTip("TIP_XIANYUAN_UNLOCK"));
        else if (size_t(entry.nVipLevel - 1) < locked.size())
            list_vipStateLabels[i]->setText(Global::GetTip(locked[size_t(entry.nVipLevel - 1)]));
        list_vipValueLabels[i]->setText(
            Global::GetTip("TIP_XIANYUAN_VIPGETTIP", entry.nFindBack, entry.nVipTimes));
    }
    // Takes the last entry as the highest level, which relies on the server listing them in
    // ascending order.
    if (!infoList.empty())
        unlock_btn->setActive(curVipLevel < infoList.back()->nVipLevel);
}

void XianyuanPanelData::ClickUnLock()
{
    openRecharge();
}
