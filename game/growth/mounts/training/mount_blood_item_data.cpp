/*
 * Draws one bloodline of the mount and answers what can be done with it. SetInfo stores the
 * server's node and the table row that belongs to it, and all the questions about costs, fullness
 * and red points are worked out from these two, so it has to run first. A tap sends the row itself
 * with MountBlood_SelectItem, and select() shows the mark.
 */
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "growth/mounts/mount_rules.h"
#include "growth/mounts/training/mount_bloodlines_data.h"
#include "messages/Mount.h"
#include "protocol/records/item_def.h"
#include "tables/MountBloodlineCfgDB.h"

#include <fmt/format.h>

using InterMsg::InterItemDef;

// The text colour and the bar of each quality. An unknown quality looks like the last one.
static constexpr struct {
    // The place in the array is the quality number, from 0 to 5, so the order of the entries
    // matters.
    const char *colour, *bar;
} qualityLooks[] = {
    {"[7C502CFF]", "img_zqxtjdt_hui"},   {"[2C8025FF]", "img_zqxtjdt_lv"},
    {"[26587AFF]", "img_zqxtjdt_lan"},   {"[A300ACFF]", "img_zqxtjdt_zi"},
    {"[897400FF]", "img_zqxtjdt_huang"}, {"[A51614FF]", "img_zqxtjdt_huong"},
};

void mountBloodItemData::SetInfo(const Ref<Mount::BloodlineNode>& node)
{
    bloodline = node;
    DB = mountRules::bloodlineRow(node);
    const int32_t quality = node->nQuality;
    // A negative number is caught as well: both -1 and 6 get the look of entry 5.
    const bool isKnownQuality = quality >= 0 && quality < int32_t(std::size(qualityLooks));
    const auto& [colour, bar] = qualityLooks[isKnownQuality ? quality : 5];
    if (!DB)
        LoggerHelper::Debug(
            fmt::format("Get_MountBloodlineCfgDB 不存在Key: {}{}", node->nAttrType, quality));
    bloodType_lbl->setText(DB ? colour + DB->_name : "");
    bloodLv_lbl->setText(!DB       ? Text()
                         : isTop() ? colour + Global::GetTip("MountSystem_Tip_16")
                                   : fmt::format("{}{}/{}", colour, node->nExp, DB->_exp));
    quality_lbl->setText(
        colour + Global::GetTip(quality < 1 ? Text("MountSystem_Tip_17")
                                            : "MountSystemTip_Q_" + std::to_string(quality)));
    bar_spr->setSpriteName(bar);
    // With 30 of 120 the bar is a quarter full. A need of 0 or less counts as full, which also
    // avoids dividing by it.
    bar_spr->setFillAmount(!DB                        ? 0
                           : isTop() || DB->_exp <= 0 ? 1
                                                      : float(node->nExp) / float(DB->_exp));
    // The red point depends on both bloodline and DB, so it comes after they are set.
    CheckRedPoint();
}

void mountBloodItemData::SelectClick()
{
    MsgDispatch::SendMsg(MountBasePanelLogic::MountBlood_SelectItem, Ref(this));
}

void mountBloodItemData::select(bool isSelected)
{
    select_go->setActive(isSelected);
}

bool mountBloodItemData::isTop() const
{
    // A missing table row counts as the top, so isFull() and isUpRp() stop here and do not reach
    // into a null DB.
    return !DB || DB->_next_id == 0;
}

bool mountBloodItemData::isFull() const
{
    return !isTop() && bloodline->nExp >= DB->_exp;
}

List<DBVector2> mountBloodItemData::foods() const
{
    return DB ? TableText::pairs(DB->_upConsume) : List<DBVector2>();
}

static DBVector2 firstCost(const Text& costs)
{
    const List<DBVector2> pairs = TableText::pairs(costs);
    return pairs.empty() ? DBVector2() : pairs[0];
}

DBVector2 mountBloodItemData::breakCost() const
{
    return DB ? firstCost(DB->_breakCosume) : DBVector2();
}

DBVector2 mountBloodItemData::mainCost() const
{
    return DB ? firstCost(DB->_setMainConsume) : DBVector2();
}

bool mountBloodItemData::isUpRp() const
{
    constexpr int32_t worthALook = 10;
    // One kind of food has to reach the number alone: 6 pieces of one and 6 of another light
    // nothing.
    return !isTop() && std::ranges::any_of(foods().view(), [](const DBVector2& food) {
        return InterItemDef::GetItemNumInBag(food._key) >= worthALook;
    });
}

bool mountBloodItemData::isBreakRp() const
{
    const DBVector2 cost = breakCost();
    return isFull() && InterItemDef::GetItemNum(cost._key) >= cost._value;
}

void mountBloodItemData::CheckRedPoint()
{
    // A full bloodline asks for the break and any other for food. At the top neither applies,
    // since isFull() and isUpRp() are both false there.
    redPoint_go->setActive(isFull() ? isBreakRp() : isUpRp());
}
