#include "bosses/pages/boss_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "bosses/pages/boss_window.h"
#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "guides/guide_manager_logic.h"
#include "items/cells/item_cells.h"
#include "messages/BossAttention.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "tables/mapinfoDB.h"
#include "tables/mondefDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/show_rows.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/events/game_msg_receive.h"
#include "world/map/current_map.h"

using LogicLibrary::NewBossLogic;

static constexpr int32_t bossTargets = 123601;

void BossPanelData::onCreate()
{
    mLogic = ModelManager::Get<NewBossLogic>();
    ui3DModel = UI3DModelMgr::instance()->Pool(modelParent_tf->node());
    ui3DModel->SetRotateStatus(true);
    listen(NewBossLogic::Boss_Attention_State_Res, &BossPanelData::UpdateAttentionStateRes);
    listen(NewBossLogic::Boss_Attention_Action_Res, &BossPanelData::UpdateAttentionActionRes);
    listen(LocalMsgType::FRESH_RED_POINT, &BossPanelData::RefreshRedPoint);
    privilege_btn->setActive(Global::BossPrivilegeIsOpen());
    attentionMsg_go->setActive(false);
    limitLv_lbl->setText({});
}

void BossPanelData::onStart()
{
    target_btn->setActive(isFunctionOpen(bossTargets));
    RefreshRedPoint();
    InitGuide();
}

// The next list fills the layer anew.
void BossPanelData::onDisable()
{
    curLayer = 0;
}

void BossPanelData::SetLayer(int32_t layer)
{
    wantedLayer = layer + 1;
}

void BossPanelData::SendPanelMsg()
{
    Global::mInterClient->LuaMsg(kind().system, 100, "");
}

void BossPanelData::showBosses(const List<Ref<FieldBoss>>& news)
{
    bosses = news;
    bosses.sort([](const auto& a, const auto& b) { return a->layer < b->layer; });
    const List<int32_t> layers = layersInSight();
    showRows(layerItemsParent_grid, layerItem_pref, layers,
             [this](BossLayerItemData& row, int32_t layer) {
                 row.SetLayerData(layer);
                 row.SetSelectState(layer == curLayer);
                 row.clicked = {this, [this, layer] { OnClickLayerItem(layer); }};
             });
    if (layers.empty() || layers.contains(curLayer))
        return;
    // The last one is closed to him, or else the hardest.
    const int32_t usual = layers[std::max(layers.size() - 2, 0)];
    OnClickLayerItem(layers.contains(wantedLayer) ? wantedLayer : usual);
    if (std::exchange(firstOpen, false))
        mLogic->Send_Msg_C_S_Boss_Attention_State_Req(kind().followType);
}

// All that are open to the player, and the next one.
List<int32_t> BossPanelData::layersInSight() const
{
    const List<int32_t> layers;
    for (const Ref<FieldBoss>& boss : bosses) {
        if (!layers.empty() && layers.back() == boss->layer)
            continue;
        layers.add(boss->layer);
        if (!admits(*boss))
            break;
    }
    return layers;
}

void BossPanelData::OnClickLayerItem(int32_t layer)
{
    wantedLayer = layer;
    if (std::exchange(curLayer, layer) == layer)
        return;
    for (const auto& row : shownRows<BossLayerItemData>(layerItemsParent_grid)) {
        row->SetSelectState(row->layer() == layer);
        if (row->layer() == layer)
            layerScrollBar_sbar->setValue(
                Global::GetScrollBarValue(layerItemsParent_grid, layer_sv, row->node()));
    }

    const List<Ref<FieldBoss>> here;
    for (const Ref<FieldBoss>& boss : bosses)
        if (boss->layer == layer)
            here.add(boss);
    showRows(buttonsParent_grid, panelItem_pref, here,
             [this](BossPanelItemData& row, const Ref<FieldBoss>& boss) {
                 row.SetBossData(boss);
                 row.clicked = {this, [this, boss] { OnClickItem(boss); }};
             });
    const auto same = std::ranges::find_if(
        here.view(), [this](const auto& boss) { return curBoss && boss->id == curBoss->id; });
    const bool isStillThere = same != here.view().end();
    if (!isStillThere)
        leftList_sv->resetPosition();
    OnClickItem(isStillThere ? *same : here.front());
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

void BossPanelData::FreshPanel()
{
    limitLv_lbl->setText(requirement(*curBoss));
    CreateDropItems();
    ShowModel();
}

bool BossPanelData::admits(const FieldBoss& boss) const
{
    const Ref<mapinfoDB> map = JsonDB::Get_mapinfoDB(boss.map);
    return !map || world::self()->mLevel >= map->_need_level;
}

Text BossPanelData::requirement(const FieldBoss& boss) const
{
    constexpr bool onDark = true;
    const Ref<mapinfoDB> map = JsonDB::Get_mapinfoDB(boss.map);
    if (!map)
        return {};
    return Global::GetTip("W_B_P_D_11599",
                          ColorFormatHelper::GetEnoughColorHex(admits(boss), onDark),
                          Global::GetTotalLevelString(map->_need_level));
}

// Each drop is an item, 1 for a tag in its corner, and maybe a count.
void BossPanelData::CreateDropItems()
{
    Rewards drops;
    const List<int32_t> tagged;
    for (const Text& drop : TableText::entries(curBoss->drops, ';')) {
        const List<Text> fields = TableText::entries(drop, '#');
        const int32_t type = fields.empty() ? 0 : BQUtil::ParseInt(fields[0]);
        if (!InterClient::mItemDesp2.has(type))
            continue;
        drops.entries.push_back({type, fields.size() > 2 ? BQUtil::ParseInt64(fields[2]) : 0});
        if (fields.size() > 1 && BQUtil::ParseInt(fields[1]) == 1)
            tagged.add(type);
    }
    showRewards(itemsParent_grid, drops,
                [&](ItemParam& icon) { icon.BiaoQian = tagged.contains(icon.mTypeID); });
    dropItem_sv->resetPosition();
}

void BossPanelData::ShowModel()
{
    const Ref<mondefDB> monster = JsonDB::Get_mondefDB(curBoss->monster);
    if (!monster)
        return;
    const auto sculpt = make<PlayerSculptParam>();
    sculpt->systemUId = UI3DModelMgr::BossSystem;
    sculpt->instanceID = BQUtil::ParseInt(monster->_res_id);
    sculpt->defaultAni = 1;
    sculpt->centerSprite = modelParent_tf;
    ui3DModel->LoadOtherModel(sculpt);
}

void BossPanelData::ClickOperateBtn()
{
    if (curBoss)
        enter(*curBoss);
}

void BossPanelData::leaveFor(const FieldBoss& boss, const Ref<Object>& request)
{
    Global::mGameMsgReceive->flyBossId = boss.id;
    Global::SendLuaMsg(kind().system, 101, request);
    if (const auto window = node()->above<BossWindowData>())
        window->ClosePanel();
}

void BossPanelData::AttentionBgClick()
{
    if (curBoss && following.ask())
        mLogic->Send_Msg_C_S_Boss_Attention_Action_Req(
            kind().followType, curBoss->monster,
            followed.contains(curBoss->monster) ? NewBossLogic::Unfollow : NewBossLogic::Follow);
}

void BossPanelData::UpdateAttentionStateRes(
    const Ref<BossAttention::Msg_S_C_Boss_Attention_State_Res>& all)
{
    if (!all || all->nType != kind().followType)
        return;
    followed.clear();
    for (const auto& boss : all->list)
        if (boss->nState == 1)
            followed.add(boss->nBossID);
    ChangeItemsAttentionState();
}

void BossPanelData::UpdateAttentionActionRes(
    const Ref<BossAttention::Msg_S_C_Boss_Attention_Action_Res>& one)
{
    if (!one || one->nType != kind().followType)
        return;
    following.answered();
    followed.remove(one->data->nBossID);
    if (one->data->nState == 1)
        followed.add(one->data->nBossID);
    ChangeItemsAttentionState();
    mLogic->ShowAttentionSuccessTip(one->data);
}

void BossPanelData::ChangeItemsAttentionState()
{
    for (const auto& row : shownRows<BossPanelItemData>(buttonsParent_grid))
        row->SetAttentionState(followed.contains(row->boss()->monster));
    attentionMsg_go->setActive(bool(curBoss));
    attentionState_go->setActive(curBoss && followed.contains(curBoss->monster));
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
    SystemOpenUtil::OpenPanel(bossTargets, {}, false, {}, roomForModel);
}

void BossPanelData::RefreshRedPoint()
{
    targetRP_go->setActive(RedPointTipsData::HasRedPoint(bossTargets));
}

void BossPanelData::InitGuide()
{
    const auto guide = ModelManager::Get<LogicLibrary::GuideManagerLogic>();
    if (kind().guide == GuideIdentify{} ||
        !(guide->CheckIsGuideInPanel(kind().guide) ||
          guide->CheckLastStepIsOpenPanel(int32_t(kind().guide))))
        return;
    guide->AddGuideAllBtnDic(int32_t(kind().enterStep), btn_Operate_go,
                             {this, &BossPanelData::ClickOperateBtn}, false);
    guide->DoNextGuideStep();
}
