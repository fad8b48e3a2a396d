/*
 * Passes the life cycle and the clicks of the prayer page on to callbacks, which
 * EquipPrayLogic::bind fills in; the page itself decides nothing.
 */
#include "equipment/prayer/equip_pray_data.h"

void EquipPrayData::onCreate()
{
    // EquipPrayLogic hands the same "EquipPray_Awake" to ViewLogic, so the two texts must change
    // together.
    pairWith("EquipPrayLogic", "EquipPray_Awake");
}

void EquipPrayData::onStart()
{
    LogicStart(this);
}

void EquipPrayData::onDisable()
{
    LogicOnDisable(this);
}

void EquipPrayData::Equip_Click()
{
    LogicEquip_Click(this);
}

void EquipPrayData::Item_Click()
{
    LogicItem_Click(this);
}

void EquipPrayData::FreshEquip_Click()
{
    LogicFreshEquip_Click(this);
}

void EquipPrayData::Arrow_Click()
{
    LogicArrow_Click(this);
}

void EquipPrayData::Gou_Click()
{
    LogicGou_Click(this);
}

void EquipPrayData::Pray_Click()
{
    LogicPray_Click(this);
}

void EquipPrayData::Reset_Click()
{
    LogicReset_Click(this);
}

void EquipPrayData::Buy_Gold()
{
    LogicBuy_Gold(this);
}

void EquipPrayData::AutoPray_Click()
{
    LogicAutoPray_Click(this);
}

void EquipPrayData::CheqType_Click()
{
    LogicCheqType_Click(this);
}

void EquipPrayData::Help_Click()
{
    LogicHelp_Click(this);
}
