/*
 * Fills the page of worn spirit equipment and keeps it current. onCreate fetches the shared logic,
 * creates the power widget and the skill rows, and registers the listeners. onStart then draws the
 * places and asks for the attribute summary, which comes back later as an event from the logic and
 * fills the power and the attribute lines. Item and purify changes redraw the places through a
 * refresh slot, while level changes and news of open places call InitEquip directly.
 */
#include "equipment/spirit/spirit_equip_panel_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "equipment/spirit/spirit_equip_item_data.h"
#include "equipment/spirit/spirit_equip_skill.h"
#include "messages/SpiritEquip.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "tables/spirit_equip_skillDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/red_points/red_point_tips_data.h"
#include "ui/rows/pub_power.h"

using LogicLibrary::SpiritEquipPanelLogic;

void SpiriteEquipAttrItemData::SetText(const Line& data)
{
    type_lbl->setText(data.type);
    value_lbl->setText(data.value);
}

void SpiritEquipPanelData::onCreate()
{
    using Self = SpiritEquipPanelData;
    using Id = InterMsg::InterProtocol;
    logic = spiritEquipment();
    powerData = Global::AddWidget<PubPowerData>(powerTrans_tf, pubPowerData_blueprint);
    powerData->SetPower(0, false);
    // The skill rows are made once, here. RefreshSkillState only updates rows that exist, so this
    // has to come before the first InitEquip.
    InitSkill();
    listen(LocalMsgType::FRESH_RED_POINT, &Self::RefreshRedPoint);
    listen(Id::cNotifyItemChange, &Self::RefreshEquipItem);
    listen(Id::cNotifyLevelChange, &Self::InitEquip);
    listen(SpiritEquipPanelLogic::placesTold, &Self::InitEquip);
    listen(Id::S_C_Item_Spirit_Equip_Purify_Change_Ntfy, &Self::RefreshPurifyLevel);
    listen(SpiritEquipPanelLogic::SpiritEquipPanelData_UpdateAllAttr, &Self::UpdateAllAttr);
    listen(SpiritEquipPanelLogic::SpiritEquipPanelData_UpIconClick, &Self::UpIconClick);
}

void SpiritEquipPanelData::onStart()
{
    constexpr int32_t askForSummary = 100;
    InitEquip();
    RefreshRedPoint();
    // The listener for the summary was registered in onCreate, so it is in place before this
    // request goes out.
    Global::SendLuaMsg("SpiritEquip", askForSummary);
}

void SpiritEquipPanelData::InitEquip()
{
    showRows(equipGrid_grid, spiritEquipItem_blueprint, logic->spiritEquipPos,
             &SpiritEquipItemData::InitPos);
    // The skill states depend on the qualities of the worn pieces, so they follow each redraw of
    // the places.
    RefreshSkillState();
}

void SpiritEquipPanelData::InitSkill()
{
    showRows(SkillBuffGrid_grid, spiritEquipSkillItem_blueprint,
             JsonDB::spirit_equip_skillDBDict.values(), &SpiritEquipSkillItemData::InitItem);
}

void SpiritEquipPanelData::RefreshSkillState()
{
    // Holds one entry for each place, in the order of spiritEquipPos, and 0 for an empty one. With
    // only a piece of quality 4 at 6006 it is 0, 4, 0, 0, 0, 0, 0, 0.
    const List<int32_t> qualities;
    for (const int32_t place : logic->spiritEquipPos) {
        const auto worn = logic->GetInterItem(place);
        qualities.add(worn ? worn->DB->_quality : 0);
    }
    for (const auto& skill : shownRows<SpiritEquipSkillItemData>(SkillBuffGrid_grid))
        skill->SetState(qualities);
}

void SpiritEquipPanelData::RefreshRedPoint()
{
    strongRedPoint_go->setActive(RedPointTipsData::HasRedPoint(RED_POINT_SPIRITEQUIP));
}

void SpiritEquipPanelData::UpdateAllAttr(const Ref<SpiritEquip::S_C_SpiritEquipAllAttr>& summary)
{
    Map<int32_t, int64_t> attributes;
    const List<int32_t> codes;
    // The power is computed from the whole map, but only values above 0 get a line. Of the values
    // 120 and 0, both go into the map and just the first is listed.
    for (const auto& attribute : summary->SpiritEquipAttr) {
        attributes.set(attribute->attribeCode, attribute->attribeValue);
        if (attribute->attribeValue > 0)
            codes.add(attribute->attribeCode);
    }
    powerData->SetPower(Global::ComputeFightByAttri(attributes), false);
    codes.sort([](int32_t one, int32_t other) {
        return Global::GetAttrSortName(one) < Global::GetAttrSortName(other);
    });
    showRows(attrGrid_grid, attributeAttrItem, codes,
             [&](SpiriteEquipAttrItemData& line, int32_t code, int32_t index) {
                 line.SetText({Global::GetAttributeNameWithSpace(code, true),
                               Global::GetAttributeNum(code, float(attributes.at(code)), true),
                               index});
             });
    AttrPanel_sv->resetPosition();

    noAttrTips_go->setActive(codes.empty());
    // The tip is built the first time the list is empty and then kept. After that only its parent,
    // noAttrTips_go, is switched on and off.
    if (codes.empty() && !noAttrTipsGo)
        noAttrTipsGo = InterfaceRoot::current()->AddNotEnoughTips(Global::GetTip("S_E_P_L_11709"),
                                                                  noAttrTips_go);
}

void SpiritEquipPanelData::UpIconClick(int32_t place)
{
    // Looks up the best piece at the moment of the click. If the bag has none for this place, the
    // click does nothing.
    if (const auto best = logic->bagBestDic.get(place))
        logic->UseSpiritEquip(best->mPosition, best->mTypeID);
}

void SpiritEquipPanelData::RefreshEquipItem(const ChangedItem& change)
{
    if (change.fromServer)
        refresh.request();
}

// The content of the change isn't needed, because the whole list is drawn again.
void SpiritEquipPanelData::RefreshPurifyLevel(const ValueMap&)
{
    refresh.request();
}

void SpiritEquipPanelData::RefineClick()
{
    logic->ClickRefineSpiritEquip();
}

void SpiritEquipPanelData::CrossBossClick()
{
    logic->openBosses();
}

void SpiritEquipPanelData::HelpClick()
{
    constexpr int32_t help = 110;
    MsgDispatch::SendMsg("PubHelp_ShowHelp", help, true);
}
