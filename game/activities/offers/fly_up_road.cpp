/*
 * Drives an offer's panel through two states, buying and claiming. Opening it draws what the
 * server needn't tell (price, rewards, attributes, the hero's model) and asks for the rest.
 * RefreshPanel keeps the answer in panelData, by which both buttons decide what a tap does; until
 * the first answer they do nothing. A level change asks again, and a state other than the two
 * closes the panel.
 */
#include "activities/offers/fly_up_road.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "items/cells/item_cells.h"
#include "messages/Misc.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "tables/flyUpRoad_TaskDespDB.h"
#include "tables/flyUpRoad_confDB.h"
#include "ui/panels/ui_manager.h"

static constexpr int32_t paymentGrade = 4401;

void FlyUpRoadPanelData::onCreate()
{
    listen(2009, 22, &FlyUpRoadPanelData::RefreshPanel);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &FlyUpRoadPanelData::Ask);
    LoadDBData();
    showModel();
    Ask();
    glow.show("yongs_effect", effect_spr);
}

void FlyUpRoadPanelData::Ask()
{
    Global::mInterClient->LuaMsg("misc", 116, "");
}

void FlyUpRoadPanelData::LoadDBData()
{
    road.show(paymentGrade);
    // The price belongs to the grade just shown, so the order matters. Without a price above 0 the
    // label stays as it is.
    if (const float price = road.price(); price > 0)
        recharge_lbl->setText(Global::GetTip("P&F_U_R_P&4", price));
    showRewards(reward_grid, Global::GetGlobalConfig("FlyUpRoad_Award"),
                [](ItemParam& icon) { icon.mAlwaysShowNum = true; });
    reward_sv->resetPosition();
    showAttributes(attrItem_grid, attrLine_pref,
                   attributeLines(Global::GetGlobalConfig("FlyUpRoad_Attr")));
    attrItem_sv->resetPosition();
}

// Shows the hero in the looks that a setting names: "clothes#weapon#wings". Where a number is 0 or
// missing, he wears his own.
void FlyUpRoadPanelData::showModel()
{
    const Text clothes = Global::GetGlobalConfig("FlyUpRoad_ClothId");
    if (clothes.empty())
        return;
    const Ref<PlayerSculptParam> hero = heroModel();
    const List<Text> parts = TableText::entries(clothes, '#');
    // The pointers stand in the order of the setting's parts. "7#0#9" sets clothID to 7 and wingID
    // to 9 and leaves lWeaponID alone; a fourth part would be ignored.
    int32_t* const worn[] = {&hero->clothID, &hero->lWeaponID, &hero->wingID};
    for (int32_t i = 0; i < std::min(parts.size(), int32_t(std::size(worn))); ++i)
        if (const int32_t id = BQUtil::ParseInt(parts[i]); id != 0)
            *worn[i] = id;
    hero->systemUId = UI3DModelMgr::FlyUpRoad;
    hero->centerSprite = model_spr;
    ui3DModel = UI3DModelMgr::instance()->Pool(model_spr->node());
    ui3DModel->LoadClothModel(hero);
}

static Text describeTask(int32_t task, int32_t progress)
{
    const auto goal = JsonDB::flyUpRoad_confDBDict.get(task);
    const auto words = JsonDB::flyUpRoad_TaskDespDBDict.get(task);
    if (!goal || !words)
        return {};
    // The order of the values depends on the task. With _param 50, _param_2 5 and progress 2 the
    // text gets {50, 2, 5}; with _param_2 1 it gets {2, 50}. The wording in the table has to fit.
    if (goal->_param_2 > 1)
        return formatText(words->_desp,
                          std::array<Value, 3>{goal->_param, progress, goal->_param_2});
    return formatText(words->_desp, std::array<Value, 2>{progress, goal->_param});
}

void FlyUpRoadPanelData::RefreshPanel(const Ref<Misc::s_c_flyUpRoad_data>& data)
{
    // Comes before the early return, so that an answer that closes the panel frees the slot too.
    claiming.answered();
    panelData = data;
    road.show(data->state == ToBuy ? paymentGrade : 0);
    if (data->state != ToBuy && data->state != ToClaim)
        return ClostClick();
    const List<int32_t> tasks = JsonDB::flyUpRoad_confDBDict.keys();
    // Progress is matched by position, so the ids must be sorted: finishList[i] belongs to the
    // task with the i-th smallest id. For tasks 3, 1, 2 and the list {5, 4}, task 1 shows 5, task
    // 2 shows 4, and task 3, which the list doesn't reach, shows 0.
    tasks.sort();
    Text lines;
    for (int32_t i = 0; i < tasks.size(); ++i) {
        const Text line =
            describeTask(tasks[i], i < data->finishList.size() ? data->finishList[i] : 0);
        // A task that lacks a table row leaves no blank line, and the tasks after it keep their
        // own progress, since i still counts it.
        if (!line.empty())
            lines += (lines.empty() ? "" : "\n") + line;
    }
    taskDesp_lbl->setText(lines);
    Global::SetGreyRecursively(recharge_btn, data->state == ToClaim);
    gotoBoss_lbl->setText(Global::GetTip(data->state == ToBuy ? "P&F_U_R_P&5" : "B_P_Get"));
}

void FlyUpRoadPanelData::RechargeClick()
{
    if (!panelData)
        return;
    if (panelData->state == ToClaim)
        Global::Alert("P&F_U_R_P&6", true);
    else
        road.pay();
}

void FlyUpRoadPanelData::GotoBossClick()
{
    if (!panelData)
        return;
    // One button with two uses: before the purchase it leads to the bosses, afterwards it claims.
    // Other states needn't be told apart here, as RefreshPanel closes the panel on them.
    if (panelData->state == ToBuy)
        SystemOpenUtil::OpenPanel(FunctionId::secretBosses);
    else if (claiming.ask())
        Global::mInterClient->LuaMsg("misc", 117, "");
}

void FlyUpRoadPanelData::ClostClick()
{
    UIManager::Close("flyuproadpanel");
}
