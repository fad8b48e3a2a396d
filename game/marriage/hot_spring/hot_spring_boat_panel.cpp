/*
 * Lists the boats of the table, each with a model, a price and a button that buys the boat or puts
 * it on. Init pairs every row with the server's record of that boat, if there is one, and the row
 * shares this record, so a time that runs out is written back into it. A click sends a request and
 * then has the list closed by an event, without waiting for the answer.
 */
#include "marriage/hot_spring/hot_spring_boat_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "actors/panel_models/ui_3d_model_mgr.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "marriage/hot_spring/boat.h"
#include "marriage/hot_spring/hot_spring_panel_logic.h"
#include "messages/Sauna.h"
#include "tables/fashionsystemDB.h"
#include "tables/sauna_boatDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::HotSpringPanelLogic;

void HotSpringBoatPanelData::onCreate()
{
    listen(HotSpringPanelLogic::HotSpringCloseBoatData_UpdateBoatInfo,
           &HotSpringBoatPanelData::CloseClick);
}

void HotSpringBoatPanelData::Init(const Value& param)
{
    if (!param)
        return;
    Map<int32_t, Ref<Sauna::BoatInfo>> held;
    // If the server lists a boat twice, the first record wins.
    for (const auto& boat : param.to<Ref<Sauna::Msg_S2C_Sauna_Update_Main_Info>>()->boatList)
        if (!held.has(boat->id))
            held.set(boat->id, boat);
    showRows(boatItemGrid_grid, hotSpringBoatItem_pref, JsonDB::sauna_boatDBDict.values(),
             [&](HotSpringBoatItemData& row, const Ref<sauna_boatDB>& boat) {
                 row.Init(boat->_fashion_id, boat);
                 row.SetBuyButton(held.get(boat->_id));
             });
}

void HotSpringBoatPanelData::CloseClick()
{
    UIManager::Close("hotspringboatpanel");
}

void HotSpringBoatItemData::onCreate()
{
    ui3DModel = UI3DModelMgr::instance()->Pool(modelParent_tf->node());
}

void HotSpringBoatItemData::Init(int32_t fashion_id, const Ref<sauna_boatDB>& db)
{
    constexpr int32_t minutesOfDay = 1440;
    const Ref<fashionsystemDB> costume = JsonDB::fashionsystemDBDict.get(fashion_id);
    // This returns before boatId is set, and the 0 of a fresh row makes BuyClick do nothing.
    if (!costume)
        return LoggerHelper::Error("找不到时装系统表id：" + std::to_string(fashion_id));
    boatId = db->_id;
    node()->setName(std::to_string(boatId));
    boat::show(ui3DModel, modelParent_tf, UI3DModelMgr::SaunaBoatBuyPanel, costume->_avata);
    // The costume's time is in minutes and shown in whole days, so 10080 reads as 7天. A time of 0
    // gets a text of its own.
    boatName_lbl->setText(db->_name + "(" +
                          (costume->_time == 0
                               ? Global::GetTip("p_10160")
                               : std::to_string(costume->_time / minutesOfDay) + "天") +
                          ")");
    expAdd_lbl->node()->setActive(db->_exp_rate > 0);
    expAdd_lbl->setText(Global::GetTip("TIP_HOTSPRING_EXP_ADD", db->_exp_rate));
    currencyId = db->_price._key;
    currencyNeedNum = db->_price._value;
    currencyIcon_spr->setSpriteName(Global::GetMoneyTypeSpriteName(currencyId));
    currencyValue_lbl->setText(std::to_string(currencyNeedNum));
}

void HotSpringBoatItemData::SetBuyButton(const Ref<Sauna::BoatInfo>& info)
{
    curInfo = info;
    const bool isOwned = info && boat::isOwned(*info);
    buy_lbl->setText(Global::GetTip(isOwned ? "H_S_L_P_D_11466" : "Buy_tip"));
    price_go->setActive(!isOwned);
    Global::SetGreyRecursively(buy_btn, isOwned && info->dress == 1);
    // The row can be filled again while an earlier countdown runs, so that one is stopped and its
    // text cleared first. A boat owned for good has -1 and starts none.
    timeLeft.stop();
    boatTime_lbl->setText("");
    if (isOwned && info->remainTime > 0)
        timeLeft.start(info->remainTime, boatTime_lbl, {this, &HotSpringBoatItemData::Lapse},
                       boat::timeLeft);
}

// Ends the boat's time in the shared record, so that it no longer counts as owned. Filling the
// button again then brings back the price and the offer to buy.
void HotSpringBoatItemData::Lapse()
{
    curInfo->dress = curInfo->remainTime = 0;
    SetBuyButton(curInfo);
}

void HotSpringBoatItemData::BuyClick()
{
    // Ownership is worked out anew, as the time may have lapsed since the row was filled. A boat
    // that is already worn needs no request.
    const bool isOwned = curInfo && boat::isOwned(*curInfo);
    const auto logic = ModelManager::Get<HotSpringPanelLogic>();
    if (boatId == 0 || (isOwned && curInfo->dress != 0))
        return;
    if (isOwned) {
        const auto request = make<Sauna::Msg_C2S_Change_Fashion>();
        request->id = boatId;
        Global::SendLuaMsg(HotSpringPanelLogic::protoFileName, 107, request);
    } else {
        // ask() comes last, right before the request, so that a purchase the player can't afford
        // doesn't take the slot that only a new main record frees.
        if (!CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(currencyId, currencyNeedNum, true,
                                                            true) ||
            !logic->buyingBoat.ask())
            return;
        const auto request = make<Sauna::Msg_C2S_Sauna_Buy_Boat>();
        request->nBoatID = boatId;
        Global::SendLuaMsg(HotSpringPanelLogic::protoFileName, 102, request);
    }
    // Reached only when a request has been sent. The early returns above leave the list open.
    logic->SetPlayerBoatMsg();
}
