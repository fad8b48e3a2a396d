/*
 * Runs the treasure hunt panel for two kinds of hunt, equipment and dragon, chosen in Init by the
 * opening parameter. Init loads the settings row and asks the server for the state; the answer is
 * kept in info and SetMainUI draws everything from it and the row. A hunt sends a draw, and its
 * result carries a new state that takes the same path. Money, item changes and the record tabs
 * redraw just their own parts.
 */
#include "activities/treasure_hunt/treasure_hunt_panel_data.h"

#include "activities/treasure_hunt/treasure_hunt_records.h"
#include "activities/treasure_hunt/treasure_hunt_rewards.h"
#include "activities/treasure_hunt/treasure_hunt_system_logic.h"
#include "actors/panel_models/ui_3d_model.h"
#include "actors/panel_models/ui_3d_model_mgr.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/string_helper.h"
#include "core/time/new_day.h"
#include "items/cells/item_cells.h"
#include "messages/EquipTreasureHunt.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/equip_treasure_huntDB.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using LogicLibrary::TreasureHuntSystemLogic;

void TreasureHuntPanelData::onCreate()
{
    using Self = TreasureHuntPanelData;
    systemLogic = ModelManager::Get<TreasureHuntSystemLogic>();
    ui3DModel = UI3DModelMgr::instance()->Pool(model_spr->node());
    listen("TreasureHunt_OpenInfo", &Self::Result_OpenInfo);
    listen("TreasureHunt_Find", &Self::Result_Find);
    listen("TreasureHunt_Full", &Self::TreasureHunt_Full);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &Self::RefreshMoney);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::Process_Item_Change);
}

void TreasureHuntPanelData::Init(const Value& param)
{
    constexpr int32_t equipmentHunt = 134301;
    // 134301 picks type 1, another number type 2. Without a parameter the type stays as it was.
    // The settings row, the shown halves and the request depend on it, so it comes first.
    if (param)
        nTreasureHuntType = numberIn(param) == equipmentHunt ? 1 : 2;
    DB = JsonDB::Get_equip_treasure_huntDB(nTreasureHuntType);
    equip_go->setActive(isOfEquipment());
    dragon_go->setActive(!isOfEquipment());
    Ask();
}

void TreasureHuntPanelData::Ask()
{
    // The request runs through requestEachDay, and Result_OpenInfo checks hasAskedByItself to tell
    // such a request from one made by the player's opening.
    requestEachDay(this, [this] { systemLogic->Send_OpenInfo(nTreasureHuntType); });
}

void TreasureHuntPanelData::Result_OpenInfo(const State& state)
{
    // The message goes to every listener, so a state of the other kind of hunt is dropped before
    // it can replace info.
    if (state->nTreasureHuntType != nTreasureHuntType)
        return;
    info = state;
    SetMainUI();
    // A refresh the player didn't ask for leaves his place in the list of records alone.
    if (!hasAskedByItself(this))
        record_sv->resetPosition();
}

DBVector3 TreasureHuntPanelData::priceOf(int32_t draw) const
{
    return TreasureHuntSystemLogic::priceOf(nTreasureHuntType, draw);
}

void TreasureHuntPanelData::SetMainUI()
{
    // Without a settings row nothing is drawn. The caller has to set info first, as it is read
    // without a check.
    if (!DB)
        return;
    find1Price_go->setActive(!info->bFree);
    rp_go->setActive(info->bFree);
    // Draws count from 1 and the labels from 0, so draw 2 fills drawLabels[1]. The first value of
    // the price is the number in the text, the other two go to showCost below.
    for (int32_t draw = 1; draw <= drawLabels.size(); ++draw)
        drawLabels[draw - 1]->setText(Global::GetTip("treasureHunt_tip5", priceOf(draw)._value_x));
    // Must follow the loop, which has just written the normal text into the first label.
    if (info->bFree)
        drawLabels[0]->setText(Global::GetTip("D_D_U_P_L_10133"));
    name_lbl->setText(DB->_model_name);
    tip_lbl->setText(Global::GetTip("treasurehunt_tip3", DB->_lucky_value_max));
    for (int32_t draw = 1; draw <= prices.size(); ++draw)
        showCost(prices[draw - 1], priceOf(draw)._value_y, priceOf(draw)._value_z);
    showShowcase();
    Process_Item_Change();
    RefreshMoney();
    ShowModel();
    // The lucky bar and the record list on the panel belong to the equipment hunt; the dragon hunt
    // opens its records as a panel of its own.
    if (!isOfEquipment())
        return;
    SetBar();
    showRecords();
}

void TreasureHuntPanelData::SetBar()
{
    const int32_t most = DB->_lucky_value_max;
    bar_lbl->setText(std::to_string(info->nLuckyVal) + "/" + std::to_string(most));
    // The casts keep the fraction: 30 of 120 fills 0.25, where whole numbers would give 0. A
    // maximum of 0 leaves the bar empty instead of dividing by it.
    bar_spr->setFillAmount(most > 0 ? float(info->nLuckyVal) / float(most) : 0);
}

void TreasureHuntPanelData::ShowModel()
{
    const int32_t panel =
        isOfEquipment() ? UI3DModelMgr::TreasureHuntPanel : UI3DModelMgr::DragonTreasureHuntPanel;
    ui3DModel->LoadOtherModel(modelOn(model_spr, panel, DB->_model_id));
}

void TreasureHuntPanelData::showShowcase()
{
    constexpr int32_t places = 14;
    const int32_t better = DB->_better_award_show.size();
    // A copy, because addAll would otherwise add the normal prizes to the settings row itself, and
    // again at each redraw.
    const List<DBVector2> prizes = DB->_better_award_show.clone();
    prizes.addAll(DB->_normal_award_show);
    // Cuts the list to 14 but never fills it up. With 5 better and 12 normal prizes, the last 3
    // normal ones are dropped and rows 0 to 4 are shown as better.
    prizes.resize(std::min(prizes.size(), places));
    showRows(item_tf, treasureHuntItem_pref, prizes,
             [better](treasureHuntItemData& row, const DBVector2& prize, int32_t index) {
                 row.SetDB(prize, index < better);
             });
}

void TreasureHuntPanelData::Process_Item_Change()
{
    const InterClient& client = *Global::mInterClient;
    // Each kind of hunt has its own warehouse. The red dot stays on as long as anything lies in
    // it.
    const ItemsByPosition& warehouse =
        isOfEquipment() ? client.TreasureHuntWarehouseItemDic : client.DragonWarehouseItemDic;
    warehouseRp_go->setActive(!warehouse.empty());
}

void TreasureHuntPanelData::RefreshMoney()
{
    sore_lbl->setText(Global::GetTip("treasurehunt_tip6",
                                     StringHelper::GetMoneyShortNum(world::self()->mDragonScore)));
}

void TreasureHuntPanelData::MRecordClick()
{
    showsOwnRecords = true;
    showRecords();
    record_sv->resetPosition();
}

void TreasureHuntPanelData::AllRecordClick()
{
    showsOwnRecords = false;
    showRecords();
    record_sv->resetPosition();
}

void TreasureHuntPanelData::showRecords()
{
    // The order of the sprites fixes the index: 0 for all records, 1 for the player's own. The tab
    // is marked even before a state has come, and the list follows with the first answer.
    markTabs({allRecord_spr, mRecord_spr}, showsOwnRecords ? 1 : 0);
    if (!info)
        return;
    // Sorting works on a copy, so the list inside info keeps the order of the server.
    const List<Ref<EquipTreasureHunt::noteNode>> records =
        (showsOwnRecords ? info->playerList : info->serverList).clone();
    // The player's own records go up by nTop; the list of the server is shown as it came.
    if (showsOwnRecords)
        records.sort([](const auto& a, const auto& b) { return a->nTop < b->nTop; });
    showRows(record_table, treasureHuntRecordItem_pref, records,
             &treasureHuntRecordItemData::SetInfo);
}

// clang-format off
void TreasureHuntPanelData::Find_1Click() { hunt(1); }
void TreasureHuntPanelData::Find_10Click() { hunt(2); }
void TreasureHuntPanelData::Find_64Click() { hunt(3); }
// clang-format on

void TreasureHuntPanelData::hunt(int32_t draw)
{
    // Before the first answer it isn't known whether a draw is free, so clicks do nothing until
    // then.
    if (!info || !DB)
        return;
    // Just the single draw can be free. It is sent at once, while the other draws, and a single
    // one that costs, go through the hunt method of the logic.
    if (draw == 1 && info->bFree)
        systemLogic->Send_TreasureHunt(nTreasureHuntType, draw);
    else
        systemLogic->hunt(nTreasureHuntType, draw);
}

void TreasureHuntPanelData::Result_Find(const Ref<EquipTreasureHunt::S_C_TreasureHunt>& result)
{
    // A result without a state has nothing to redraw.
    if (!result->panel)
        return;
    // Goes through the type check and the full redraw as well. The scroll below is still needed,
    // since Result_OpenInfo may leave the list where it was.
    Result_OpenInfo(result->panel);
    record_sv->resetPosition();  // new records stand at the top
}

void TreasureHuntPanelData::TreasureHunt_Full(
    const Ref<EquipTreasureHunt::S_C_TreasureHuntBagIsFull>& full)
{
    // Static, so the lambda below can use dragonGodBag without capturing it.
    static constexpr int32_t dragons = 3, dragonGodBag = 134402;
    // Full bags with another flag get no question here.
    if (full->nBagFlag != dragons)
        return;
    ask(Global::GetTip("treasurehunt_tip7"), [] {
        UIManager::Close("bqmenu");
        UIManager::Open("dragongodbgpanel", dragonGodBag);
    });
}

void TreasureHuntPanelData::WarehouseClick()
{
    UIManager::Open("treasurehuntwarehousepanel", nTreasureHuntType);
}

void TreasureHuntPanelData::DragonRcordClick()
{
    // Needs a received state, as the records are handed over from it and not asked for again.
    if (info)
        UIManager::Open("dragonrecordpanel", info->serverList);
}

void TreasureHuntPanelData::HelpClick()
{
    constexpr int32_t equipmentHelp = 254, dragonHelp = 255;
    Global::ShowHelp(isOfEquipment() ? equipmentHelp : dragonHelp);
}

void TreasureHuntPanelData::ShopClick()
{
    SystemOpenUtil::OpenPanel(FunctionId::treasureShop);
}
