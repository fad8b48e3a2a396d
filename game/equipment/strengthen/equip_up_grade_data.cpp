/*
 * Holds the widgets of the strengthening page and passes its events to the paired logic. onCreate
 * collects the parts of the attribute rows and pairs the page; the logic then fills the Logic
 * handlers, which the click and lifecycle methods call.
 */
#include "equipment/strengthen/equip_up_grade_data.h"

#include "core/global.h"

void EquipUpGradeData::onCreate()
{
    // Each row adds one entry to each of the three lists, so an index means the same row in all of
    // them and in AttrObjList.
    for (const Ref<Node>& row : AttrObjList) {
        AttrLabelList.add(row->find("words")->component<Label>());
        AttrArrowList.add(row->find("arrow"));
        AttrEffectList.add(row->find("sweep")->component<Sprite>());
    }
    pairWith("EquipUpGradeLogic", "EquipUpGrade_Awake");
}

void EquipUpGradeData::onStart()
{
    LogicStart({});
    LoadEffect();
}

void EquipUpGradeData::LoadEffect()
{
    for (const Ref<Sprite>& row : AttrEffectList)
        Global::LoadEffect("rvmq_universalsweeping_effect", row);
}

void EquipUpGradeData::onDisable()
{
    LogicOnDisable({});
}

void EquipUpGradeData::onDestroy()
{
    LogicOnDestroy({});
}

void EquipUpGradeData::Equip_Click()
{
    LogicEquip_Click({});
}

void EquipUpGradeData::Item_Click()
{
    LogicItem_Click({});
}

void EquipUpGradeData::PerItem_Click()
{
    LogicPerItem_Click({});
}

void EquipUpGradeData::Arrow_Click()
{
    LogicArrow_Click({});
}

void EquipUpGradeData::Gou_Click()
{
    LogicGou_Click({});
}

void EquipUpGradeData::QH_Click()
{
    LogicQH_Click({});
}

void EquipUpGradeData::AutoQH_Click()
{
    LogicAutoQH_Click({});
}

void EquipUpGradeData::UpItem_Click()
{
    LogicUpItem_Click({});
}

void EquipUpGradeData::Help_Click()
{
    LogicHelp_Click({});
}

void EquipUpGradeData::CritEffectFinished()
{
    LogicCritEffectFinished({});
}

void EquipUpGradeData::Click_GotoMaterialSystem()
{
    // Travels as a message instead of a handler; the logic listens for this exact name.
    MsgDispatch::SendMsg("EquipUpGrade_Click_GotoMaterialSystem", {}, true);
}
