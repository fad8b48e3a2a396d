/*
 * Hosts two pages for equipment, the hero's and the pets', behind two tabs with red marks. Init
 * picks the tab from the item it is given, and each page is created when its tab is first shown,
 * then only hidden and shown. Item changes from the server start delayed checks of the marks.
 */
#include "equipment/fusion/up_equip_panel_data.h"

#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "equipment/fusion/material_system_logic.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/functions/open_feature.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"

using InterMsg::InterItemDef;
using LogicLibrary::MaterialSystemLogic;

// In seconds. Many changes at once lead to a single check.
static constexpr double redPointDelay = 0.3;

void UpEquipPanelData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &UpEquipPanelData::Process_Item_Change);
    listen(LocalMsgType::FRESH_RED_POINT, &UpEquipPanelData::CheckRoleEquipRedPoint);
    petTag_spr->node()->setActive(MaterialSystemLogic::havePetsEquipment());
    closed_lbl->setText(functionIsNotOpen);
}

void UpEquipPanelData::Init(const Value& param)
{
    CheckRoleEquipRedPoint();
    CheckPetEquipRedPoint();
    // Must be stored before a tab is opened, because host hands it to the page that it creates.
    initParam = param;
    using Item = Ref<InterMsg::InterItem>;
    const Item item = param.is<Item>() ? param.to<Item>() : nullptr;
    // Without a pet's piece, or while the pets' function is closed, the hero's tab opens.
    if (item && InterItemDef::IsPetEquip(item->mTypeID) && MaterialSystemLogic::havePetsEquipment())
        PetTagClick();
    else
        EquipTagClick();
}

void UpEquipPanelData::EquipTagClick()
{
    showTab(false);
}

void UpEquipPanelData::PetTagClick()
{
    showTab(true);
}

void UpEquipPanelData::showTab(bool isPets)
{
    markTabs({equipTag_spr, petTag_spr}, isPets ? 1 : 0);
    roleEquip_go->setActive(!isPets);
    petEquip_go->setActive(isPets);
    if (isPets)
        host(petEquipPanel, petEquip_go, PetEquipUpPhasePanel_pref);
    else
        host(godEquipPanel, roleEquip_go, GodEquipPanel_pref);
}

void UpEquipPanelData::host(Ref<CustomBehavior>& panel, const Ref<Node>& parent,
                            const Ref<Node>& blueprint)
{
    constexpr int32_t innerLayer = 10;
    // Taking the parameter empties it, even if no page is created below. So only the first tab
    // shown after Init can receive it, and the other page starts with an empty value.
    const Value param = std::exchange(initParam, {});
    // A tab without a blueprint shows the notice that the function is not open.
    closed_go->setActive(!blueprint);
    if (panel || !blueprint)
        return;
    // `panel` refers to the caller's field, so the next visit finds the page there and returns
    // above.
    panel = Global::AddWidget<CustomBehavior>(parent, blueprint);
    UIManager::ChangeInternalLayer(panel->node(), innerLayer, 0);
    panel->Init(param);
}

void UpEquipPanelData::CheckRoleEquipRedPoint()
{
    DelayCheckRoleEquipRedPointCor.after(redPointDelay, [this] {
        constexpr int32_t godEquipment = 1257;
        // Either source is enough for the mark, and the formulas are checked only when the first
        // has none.
        equipTagRP_go->setActive(RedPointTipsData::HasRedPoint(godEquipment) ||
                                 ModelManager::Get<MaterialSystemLogic>()->canFuseHeroEquip());
    });
}

void UpEquipPanelData::CheckPetEquipRedPoint()
{
    DelayCheckPetEquipRedPointCor.after(redPointDelay, [this] {
        petTagRP_go->setActive(ModelManager::Get<MaterialSystemLogic>()->canFusePetEquip());
    });
}

// A piece that has gone may be told without its type. Then it may be the hero's or a pet's.
void UpEquipPanelData::Process_Item_Change(const ChangedItem& change)
{
    if (!change.fromServer)
        return;
    // These are two separate tests, not an else, so that a change without a type checks both
    // marks.
    if (change.typeId <= 0 || InterItemDef::IsNormalEquip(change.typeId))
        CheckRoleEquipRedPoint();
    if (change.typeId <= 0 || InterItemDef::IsPetEquip(change.typeId))
        CheckPetEquipRedPoint();
}
