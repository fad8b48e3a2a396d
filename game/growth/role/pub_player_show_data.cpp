#include "growth/role/pub_player_show_data.h"

#include "core/global.h"
#include "equipment/gems/equip_gem_bar.h"
#include "equipment/goals/attr_bute_tip_data.h"
#include "equipment/worn/role_equip_data.h"
#include "growth/role/pub_player_show_param.h"
#include "protocol/inter_protocol.h"
#include "ui/kit/show_rows.h"

void PubPlayerShowData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &PubPlayerShowData::OnItemChange);
}

void PubPlayerShowData::Init(const Ref<PubPlayerShowParam>&)
{
    const List<int32_t> slots = EquipPos::aroundTheFigure(16);
    showRows(equip_grid, slotBlueprint, slots,
             [](RoleEquipData& slot, int32_t position) { slot.InitPos(position); });
    showRows(gem_grid, gemBarBlueprint, slots,
             [](EquipGemBar& bar, int32_t position) { bar.position = position; });
}

// The bag counts too: a slot marks that a better piece lies there.
void PubPlayerShowData::OnItemChange(const ChangedItem& change)
{
    if (change.fromServer)
        redraw.request();
}

void PubPlayerShowData::showSlots()
{
    for (const Ref<RoleEquipData>& slot : shownRows<RoleEquipData>(equip_grid))
        slot->CheckPos();
}

void PubPlayerShowData::ShowGemGoal()
{
    showGoal(AttrButeTipData::Gems);
}

void PubPlayerShowData::ShowStrengthGoal()
{
    showGoal(AttrButeTipData::Strength);
}

void PubPlayerShowData::ShowAdvanceGoal()
{
    showGoal(AttrButeTipData::Advance);
}

void PubPlayerShowData::showGoal(int32_t kind)
{
    constexpr int32_t tipDepth = 20;
    Global::OpenCloseSound();
    AttrButeTipData::open(attriButeTip, node(), goalBlueprint, kind, tipDepth, true);
}
