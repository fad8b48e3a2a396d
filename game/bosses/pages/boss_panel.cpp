/*
 * Turns a list of bosses into a column of layers, a column of one layer's bosses and a view of one
 * chosen boss. showBosses sorts the list and picks a layer, OnClickLayerItem fills the second
 * column and picks a boss, and OnClickItem stores him in curBoss before it calls FreshPanel. A
 * curLayer of 0 means that no layer is laid out, and setting it to 0 is how other methods force a
 * rebuild. wantedLayer carries the choice of layer over to that rebuild.
 */
#include "bosses/pages/boss_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/time/new_day.h"
#include "engine/widgets/label.h"
#include "guides/guide_to.h"
#include "items/cells/item_cells.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/mapinfoDB.h"
#include "ui/kit/show_rows.h"
#include "ui/red_points/red_point_tips_data.h"

using LogicLibrary::NewBossLogic;

void BossPanelData::onCreate()
{
    mLogic = ModelManager::Get<NewBossLogic>();
    ui3DModel = UI3DModelMgr::instance()->Pool(modelParent_tf->node());
    ui3DModel->SetRotateStatus(true);
    listen(NewBossLogic::Boss_Attention_State_Res, &BossPanelData::UpdateAttentionStateRes);
    listen(NewBossLogic::Boss_Attention_Action_Res, &BossPanelData::UpdateAttentionActionRes);
    listen(LocalMsgType::FRESH_RED_POINT, &BossPanelData::RefreshRedPoint);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &BossPanelData::showOpenLayers);
    attentionMsg_go->setActive(false);
    limitLv_lbl->setText({});
}

void BossPanelData::onStart()
{
    showFunctions();
    RefreshRedPoint();
    InitGuide();
}

void BossPanelData::showFunctions()
{
    privilege_btn->setActive(kind().hasPrivilege && Global::BossPrivilegeIsOpen());
    target_btn->setActive(isFunctionOpen(FunctionId::bossTargets));
}

// Makes the next list show its layer and its boss anew.
void BossPanelData::onDisable()
{
    curLayer = described = 0;
}

void BossPanelData::SetLayer(int32_t layer)
{
    // Callers count layers from 0, the bosses from 1. So 2 becomes layer 3, and -1 becomes 0,
    // which isn't a layer and leaves the choice to usualLayer.
    wantedLayer = layer + 1;
    curLayer = 0;
}

void BossPanelData::SendPanelMsg()
{
    askForList([this] { Global::mInterClient->LuaMsg(kind().system, 100, kind().list); });
}

// Asks for the bosses. The answer shows the layer anew, even if an older answer has come while the
// page was hidden.
void BossPanelData::askForList(const std::function<void()>& request)
{
    requestEachDay(this, [this, request] {
        curLayer = 0;
        request();
    });
}

void BossPanelData::showBosses(const List<Ref<FieldBoss>>& news)
{
    bosses = news;
    // layersInSight compares each boss only with the last layer it has added, and stops at the
    // first closed one. Both need the bosses in ascending order of layers.
    bosses.sort([](const auto& a, const auto& b) { return a->layer < b->layer; });
    const List<int32_t> layers = layersInSight();
    showRows(layerItemsParent_grid, layerItem_pref, layers,
             [this](BossLayerItemData& row, int32_t layer) {
                 // The first boss of a layer stands for all of it: his map and his tip describe
                 // the row. He is always found, as the layers were taken from these same bosses.
                 const auto first = std::ranges::find(bosses.view(), layer, &FieldBoss::layer);
                 const auto map = JsonDB::mapinfoDBDict.get((*first)->map);
                 row.SetLayerData(layer, map ? map->_mapname : "", (*first)->layerTip);
                 row.SetSelectState(layer == curLayer);
                 row.clicked = {this, [this, layer] { OnClickLayerItem(layer); }};
             });
    // This happens only with an empty list, since layersInSight adds the first boss's layer before
    // it asks whether he admits the player.
    if (layers.empty())
        return showNobody();
    if (kind().isOneList)
        curLayer = 0;  // each new list shows all its bosses anew
    // While curLayer is still in sight, only the column of layers is renewed, and the bosses
    // beside it stay as they are. A rebuild needs curLayer to be 0 by now.
    if (layers.contains(curLayer))
        return;
    // This also sets curLayer, which the lines below need to find the row to scroll to.
    OnClickLayerItem(layers.contains(wantedLayer) ? wantedLayer : usualLayer(layers));
    const auto chosenRow = shownRows(layerItemsParent_grid)[layers.indexOf(curLayer)];
    layerScrollBar_sbar->setValue(
        Global::GetScrollBarValue(layerItemsParent_grid, layer_sv, chosenRow));
    // An empty list has returned above without touching firstOpen, so the question about followed
    // bosses waits for the first list that has somebody in it.
    if (!std::exchange(firstOpen, false))
        return;
    if (kind().followType)
        mLogic->Send_Msg_C_S_Boss_Attention_State_Req(kind().followType);
    LuaCall();
}

void BossPanelData::LuaCall() {}

// Returns all layers that are open to the player, and the next one.
List<int32_t> BossPanelData::layersInSight() const
{
    const List<int32_t> layers;
    for (const Ref<FieldBoss>& boss : bosses) {
        if (!layers.empty() && layers.back() == boss->layer)
            continue;
        layers.add(boss->layer);
        // The closed layer is added before the loop ends, so the player sees what comes next. With
        // bosses on layers 1, 1, 2 and 3, and layer 2 closed, the result is 1 and 2. Only the
        // first boss of a layer is asked.
        if (!admits(*boss))
            break;
    }
    return layers;
}

// Returns the highest layer that is open to the player. If all are open, most kinds begin with the
// one below the highest.
int32_t BossPanelData::usualLayer(const List<int32_t>& layers) const
{
    // Only the last layer in sight can be closed. Of the layers 1, 2 and 3 the index is 3 - 2 = 1,
    // thus layer 2, whether 3 is closed or merely the highest. If 3 is open and the kind begins
    // with the highest, the index is 2. A single layer would give -1, which is raised to 0.
    const auto last = std::ranges::find(bosses.view(), layers.back(), &FieldBoss::layer);
    const bool isHighest = kind().beginsWithTheHighest && admits(**last);
    return layers[std::max(layers.size() - (isHighest ? 1 : 2), 0)];
}

void BossPanelData::showOpenLayers()
{
    showFunctions();
    if (curLayer == 0)
        return;
    // Moving curLayer into wantedLayer gets past the early returns in showBosses and
    // OnClickLayerItem, yet leads back to the same layer. The last list is used again, without a
    // request to the server.
    wantedLayer = std::exchange(curLayer, 0);
    showBosses(bosses);
}

void BossPanelData::showNobody()
{
    curLayer = 0;
    curBoss = nullptr;
    // The figure and the drops are cleared below. Without this reset, FreshPanel would take the
    // same boss for already shown when he comes back, and leave his place empty.
    described = 0;
    showRows(buttonsParent_grid, panelItem_pref, 0);
    showRewards(itemsParent_grid, {});
    limitLv_lbl->setText({});
    ui3DModel->ReleaseResModel();
    ChangeItemsAttentionState();
}

void BossPanelData::OnClickLayerItem(int32_t layer)
{
    wantedLayer = layer;
    if (std::exchange(curLayer, layer) == layer)
        return;
    for (const auto& row : shownRows<BossLayerItemData>(layerItemsParent_grid))
        row->SetSelectState(row->layer() == layer);

    const List<Ref<FieldBoss>> here;
    for (const Ref<FieldBoss>& boss : bosses)
        if (boss->layer == layer)
            here.add(boss);
    showRows(buttonsParent_grid, panelItem_pref, here,
             [this](BossPanelItemData& row, const Ref<FieldBoss>& boss) {
                 row.SetBossData(boss);
                 row.clicked = {this, [this, boss] { OnClickItem(boss); }};
             });
    // A new list can bring new objects for the same bosses, so the chosen one is recognised by his
    // id and then replaced by his newer record.
    const auto same = std::ranges::find_if(
        here.view(), [this](const auto& boss) { return curBoss && boss->id == curBoss->id; });
    const bool isStillThere = same != here.view().end();
    OnClickItem(isStillThere ? *same : usualBoss(here));
    // The list scrolls only to a boss whom the page has picked itself. A mere refresh leaves the
    // player's scroll position alone.
    if (!isStillThere)
        bringIntoSight(*curBoss);
}

void BossPanelData::bringIntoSight(const FieldBoss& boss)
{
    leftList_sv->resetPosition();
    for (const auto& row : shownRows<BossPanelItemData>(buttonsParent_grid))
        if (row->boss()->id == boss.id)
            if (const float way =
                    Global::GetScrollBarValue(buttonsParent_grid, leftList_sv, row->node());
                way > 0)
                leftList_sv->setOffset({0, way});
}

Ref<FieldBoss> BossPanelData::usualBoss(const List<Ref<FieldBoss>>& ofLayer) const
{
    return ofLayer.front();
}

void BossPanelData::OnClickItem(const Ref<FieldBoss>& boss)
{
    curBoss = boss;
    mLogic->bossId = boss->id;
    for (const auto& row : shownRows<BossPanelItemData>(buttonsParent_grid))
        row->SetSelectState(row->boss() == boss);
    ChangeItemsAttentionState();
    FreshPanel();
}

void BossPanelData::ClickHelp()
{
    if (curBoss)
        Global::ShowHelp(curBoss->help);
}

void BossPanelData::PrivilegeClick()
{
    openFeaturePanel("bossprivilegenewpanel");
}

void BossPanelData::TargetClick()
{
    constexpr int32_t roomForModel = 2000;
    SystemOpenUtil::OpenPanel(FunctionId::bossTargets, {}, false, {}, roomForModel);
}

void BossPanelData::RefreshRedPoint()
{
    targetRP_go->setActive(RedPointTipsData::HasRedPoint(FunctionId::bossTargets));
}

void BossPanelData::InitGuide()
{
    if (isLedHere(kind().guide, kind().guidePanel))
        guideTo(kind().enterStep, btn_Operate_go, {this, &BossPanelData::ClickOperateBtn},
                After::Pause);
}
