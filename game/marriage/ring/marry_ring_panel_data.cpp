/*
 * Runs the page of the marriage ring. It asks the server for the ring when it is created, and the
 * record that comes back is kept, drawn and used with the bag to set the red points. Automatic
 * levelling sends its requests through the answer slot, which both a ring record and an upgrade
 * result release. Feeding has a panel of its own that is handed the ring, while a ring chosen on
 * the selection panel comes back as an event.
 */
#include "marriage/ring/marry_ring_panel_data.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "marriage/couple/marry_system_logic.h"
#include "marriage/ring/marriage_ring.h"
#include "messages/MarriageRing.h"
#include "net/changed_item.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "tables/marriage_ring_attri_csv_jsonDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/finished.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

using LogicLibrary::MarryRingParam;
using LogicLibrary::MarrySystemLogic;

void RingAttributeRow::showRing(const RingAttribute& attribute)
{
    const auto amount = [&](int64_t value) {
        return Global::GetAttributeNum(attribute.own.code, float(value));
    };
    show(attribute.own);
    love_lbl->setText(Global::GetTip("M_R_P_D_11534", amount(attribute.love)));
    foster_lbl->setText(Global::GetTip("M_R_P_D_11535", amount(attribute.souls)));
}

void MarryRingPanelData::onCreate()
{
    listen(MarrySystemLogic::UPDATE_RING_DATA, &MarryRingPanelData::UpdateRingData);
    listen(MarrySystemLogic::SET_RING_LEVEL_UP_STATUS,
           &MarryRingPanelData::UpdateRingLevelUpStatus);
    listen(MarrySystemLogic::CLICK_RING_ITEM, &MarryRingPanelData::OnRingItemSelect);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &MarryRingPanelData::Process_Item_Change);
    // Gives the label its text for the stopped state, before any levelling has begun.
    showAuto(false);
    // Sent after the handlers are in place, so that the answer finds them.
    Global::SendLuaMsg("MarriageRing", 100, nullptr);
}

void MarryRingPanelData::UpdateRingData(const Ref<MarriageRing::S_C_Ring_Panel>& record)
{
    // Comes before the check of the id, so that a record without a ring counts as an answer too.
    answer.answered();
    if (record->nRingID == 0)
        return;
    ring = record;
    // Stops at the shorter list, so a record with fewer souls than labels leaves the last labels
    // alone.
    for (int32_t i = 0; i < std::min(soulLabels.size(), ring->listSoulInfo.size()); ++i)
        soulLabels[i]->setText(
            fmt::format("{}/{}", ring->listSoulInfo[i]->nNowUse, ring->listSoulInfo[i]->nCanUse));
    // A ring missing from the table is logged, yet the red points are still set below, since
    // CheckRedPoint copes with a missing level.
    if (const auto level = JsonDB::marriage_ring_attri_csv_jsonDBDict.get(ring->nRingID))
        showLevel(*level);
    else
        LoggerHelper::Error("MarryRingPanelData.UpdateRingData，婚戒配置表找不到，ringID:" +
                            std::to_string(ring->nRingID));
    CheckRedPoint();
}

void MarryRingPanelData::showLevel(const marriage_ring_attri_csv_jsonDB& level)
{
    const int32_t progress = ring->nUpgradeValue, needed = level._max_value;
    const bool isTop = level._next_id == 0;
    ringName_lbl->setText(level._name);
    ringLevel_lbl->setText(Global::GetTip("I_C_10257", int32_t(ring->nRingLevel)));
    levelProgress_lbl->setText(fmt::format("{}/{}", progress, needed));
    // A progress of 30 out of 120 fills a quarter; the cast keeps the fraction that whole numbers
    // would lose. Where nothing is needed the bar is full, which also avoids dividing by zero.
    levelSlider_sd->setFillAmount(needed > 0 ? float(double(progress) / needed) : 1);
    showCommonPicture(ring_tex, level._icon);

    const List<RingAttribute> attributes = ringAttributes(*ring);
    showRows(attribute_grid, attribute_pref, attributes, &RingAttributeRow::showRing);
    const int64_t power = fightPowerOf(attributes);
    // The power display is added once and kept, so that further records change its number instead
    // of piling up displays.
    if (!pubPowerData)
        pubPowerData = InterfaceRoot::current()->AddPubPower(power_tf, power);
    pubPowerData->SetPower(power, false);

    noFullLevel_go->setActive(!isTop);
    showFinished(fullLevel_go, isTop);
    if (!isTop)
        showCost(consumeItem_tf, level._consume._key, level._consume._value);
}

void MarryRingPanelData::CheckRedPoint()
{
    // Works without a ring too: soulOf then finds no soul and level stays none, so all the points
    // go off.
    for (int32_t i = 0; i < fosterRedPointList.size(); ++i)
        fosterRedPointList[i]->setActive(canFeed(soulOf(ring, i)));
    const auto level =
        ring ? JsonDB::marriage_ring_attri_csv_jsonDBDict.get(ring->nRingID) : nullptr;
    autoRedPoint_go->setActive(level &&
                               CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(
                                   level->_consume._key, level->_consume._value, false, false));
}

void MarryRingPanelData::Process_Item_Change(const ChangedItem& change)
{
    if (change.fromServer)
        CheckRedPoint();
}

void MarryRingPanelData::AutoLevelUpClick()
{
    levelsUp.toggle();
}

// Never ends the automatic levelling itself: the server tells when stones or levels have run out.
bool MarryRingPanelData::levelUp()
{
    // A refused ask only skips this step. The result is true either way, so that waiting for an
    // answer doesn't end the levelling.
    if (answer.ask())
        Global::SendLuaMsg("MarriageRing", 101, nullptr);
    return true;
}

void MarryRingPanelData::showAuto(bool isOn)
{
    autoStatus_lbl->setText(Global::GetTip(isOn ? "C_cancel2" : "S_V_P_5"));
}

void MarryRingPanelData::UpdateRingLevelUpStatus(
    const Ref<MarriageRing::S_C_Upgrade_Result>& result)
{
    // Released before the levelling may stop, so that a later start doesn't wait for an answer
    // that has already come.
    answer.answered();
    // Other results leave the automatic levelling as it is, so it goes on to the next step if it
    // was running.
    if (result->nResult == 0)
        levelsUp.stop();
}

void MarryRingPanelData::ChangeRingClick()
{
    UIManager::Open("marryselectringpanel");
}

// While the player writes a proposal, the ring that he chooses belongs to the proposal.
void MarryRingPanelData::OnRingItemSelect(int32_t item)
{
    // The proposal is tested first, so that the bag isn't checked for a choice that this page
    // won't handle.
    if (UIManager::IsPanelDisplay("marryproposepanel") ||
        !CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(item, 1, true, true))
        return;
    // Uses one ring from the first place in the bag that holds this type. The return ends the walk
    // there, so a second stack of the same ring isn't used as well.
    for (const auto& [position, held, _] : Global::mInterClient->BagItemDic)
        if (held->mTypeID == item)
            return Global::mInterClient->BagUseItem(held->mPosition, item, 1, 0, 0);
}

void MarryRingPanelData::PowerRingClick()
{
    foster(MarryRingParam::Attack);
}

void MarryRingPanelData::DeferenceRingClick()
{
    foster(MarryRingParam::Defence);
}

void MarryRingPanelData::HpRingClick()
{
    foster(MarryRingParam::Vitality);
}

void MarryRingPanelData::foster(int32_t soul)
{
    // Stops the panel from opening before the ring is known, or for a soul that the ring doesn't
    // have.
    if (!soulOf(ring, soul))
        return;
    const auto param = make<MarryRingParam>();
    param->typeID = soul;
    // The feeding panel starts from this same record and afterwards follows UPDATE_RING_DATA by
    // itself.
    param->S_C_Ring_Panel = ring;
    UIManager::Open("marryringfosterpanel", param);
}

void MarryRingPanelData::HelpClick()
{
    Global::ShowHelp(144);
}
