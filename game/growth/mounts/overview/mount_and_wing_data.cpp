/*
 * Turns what happens in the panel and its rows into events for the logic object. onCreate pairs
 * the panel with that object, and from then on each handler sends an event named after it, with or
 * without a parameter. A tap on a row goes to its controller, the panel, which passes the row's
 * mMountID on in the same way. The rows themselves just draw a MountData and show or hide their
 * frame.
 */
#include "growth/mounts/overview/mount_and_wing_data.h"

#include "config/json_db.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/widget.h"
#include "items/equip_util.h"
#include "tables/itemdefDB.h"
#include "ui/panels/full_shield_window_msg.h"

void MountAndWingItem::SetData(const Ref<MountData>& mount)
{
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(mount->mMountTypeId);
    // A tap sends this number and the logic compares it to find the chosen row, so it has to be
    // set even if the item below is missing.
    mMountID = mount->mMountID;
    name_lbl->setText(mount->Name);
    ItemSprite->setSpriteName("mount_" + std::to_string(mount->facade));
    // An item without a table row is drawn with quality 0.
    SetQuality(item ? item->_quality : 0);
}

void MountAndWingItem::SetQuality(int32_t quality)
{
    constexpr int32_t width = 68;
    EffectColor = EquipUtil::GetEffectColor(quality);
    EquipUtil::AddItemEffect(ItemEffect, EffectColor, width);
}

void MountAndWingItem::Select()
{
    frame->setActive(true);
}

void MountAndWingItem::UnSelect()
{
    frame->setActive(false);
}

void MountAndWingItem::OnClick()
{
    if (controller)
        controller->MountItem_Click(mMountID);
}

void MountAndWingData::onCreate()
{
    pairWith("MountAndWingLogic", "mountAndWing_Awake");
}

void MountAndWingData::onDestroy()
{
    tellLogic("mountAndWing_OnDestroy");
}

void MountAndWingData::tellParam(const char* event, const Value& param)
{
    // The logic's handlers find the value under "param", so this key has to stay the same on both
    // sides.
    MsgDispatch::SendMsg(event, ValueMap{{"this", Ref(this)}, {"param", param}}, true);
}

// clang-format off
void MountAndWingData::Init(const Value& param) { tellParam("mountAndWing_Init", param); }
void MountAndWingData::Requestor(const Ref<FullShieldWindowMsg>& menu) { tellParam("mountAndWing_Requestor", menu); }
void MountAndWingData::OnStart() { tellLogic("mountAndWing_OnStart"); }
void MountAndWingData::WingLevelUp() { tellLogic("mountAndWing_WingLevelUp"); }
void MountAndWingData::Close_Guide() { tellLogic("mountAndWing_Close_Guide"); }
void MountAndWingData::Up() { tellLogic("mountAndWing_Up"); }
void MountAndWingData::OnkeyUp() { tellLogic("mountAndWing_OnkeyUp"); }
void MountAndWingData::SelectVcoin(const Ref<Toggle>& box) { tellParam("mountAndWing_SelectVcoin", box); }
void MountAndWingData::OnHelpClick() { tellLogic("mountAndWing_OnHelpClick"); }
void MountAndWingData::MountOnekeyUp() { tellLogic("mountAndWing_MountOnekeyUp"); }
void MountAndWingData::LevelUp() { tellLogic("mountAndWing_LevelUp"); }
void MountAndWingData::CreatMount() { tellLogic("mountAndWing_CreatMount"); }
void MountAndWingData::MountItem_Click(int32_t mountID) { tellParam("mountAndWing_MountItem_Click", mountID); }
// clang-format on
