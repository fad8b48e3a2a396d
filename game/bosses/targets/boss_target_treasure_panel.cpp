/*
 * Lets the player draw prizes from pools, each shown as a ring of cells with a great prize and two
 * prices. Init makes a tab for each pool and selects one through ClickTagItem, which fills the
 * ring and the prices. A draw sends the pool's id and the count, and both a new draw and a change
 * of tab are turned down while RefuseWhileRunning says so. Points, the log and the animation
 * setting have handlers of their own.
 */
#include "bosses/targets/boss_target_treasure_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/parse.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "items/cells/item_cells.h"
#include "messages/BossTarget.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/BossTargetTreasureDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

static constexpr const char* jumpSetting = "BossTargetTreasurePanelData_JumpAnim";

void BossTargetTreasurePanelData::onCreate()
{
    constexpr int32_t targetWindow = 1009, choiceWindow = 84;
    listen(targetWindow, 5, &BossTargetTreasurePanelData::OnLog);
    listen(targetWindow, 6, &BossTargetTreasurePanelData::OnPoints);
    listen(targetWindow, 7, &BossTargetTreasurePanelData::OnDrawn);
    listen(choiceWindow, 1, &BossTargetTreasurePanelData::OnChoiceMade);
    ui3DModel = UI3DModelMgr::instance()->Pool(model_spr->node());
    log_go->setActive(false);
}

void BossTargetTreasurePanelData::onStart()
{
    // The node's active state is the setting itself: JumpAnimClick stores it as 1 or 0, and it is
    // restored here.
    jumpAnim_go->setActive(Settings::getInt(jumpSetting) == 1);
    lockEffect.show("tequan_effect", lock_spr);
}

void BossTargetTreasurePanelData::Init(const Value& param)
{
    // Shows the points from the player's own record at first; OnPoints replaces them when the
    // server sends a number.
    ShowPoints(world::self()->mBossTreasureScore);
    const List<Ref<BossTargetTreasureDB>> pools;
    for (const auto& row : JsonDB::BossTargetTreasureDBDict)
        pools.add(row.value);
    // The order matters beyond the looks, because the parameter below is an index into this sorted
    // list and not the id of a pool.
    pools.sort([](const auto& a, const auto& b) { return a->_id < b->_id; });
    showRows(tag_grid, tag_pref, pools,
             [this](BossTargetTreasureTagItemData& tag, const Ref<BossTargetTreasureDB>& pool) {
                 tag.InitData(pool);
                 // The reference is captured by value, so the callback still has its pool when the
                 // local list is gone.
                 tag.clicked = {this, [this, pool] { ClickTagItem(pool); }};
             });
    const int32_t asked = numberIn(param);
    // With three pools, 2 opens the third, while 3 or a negative number opens the first.
    if (!pools.empty())
        ClickTagItem(pools[asked >= 0 && asked < pools.size() ? asked : 0]);
}

// Returns the place of a cell on a ring of 14: five along the top, three down, four back, two up.
static Vec3 placeOnRing(int32_t cell)
{
    constexpr float width = 164, height = 103;
    // Cell 6 has x 4 and y 2 and lies at (656, -206); cell 9 has x 2 and y 3 and lies at (328,
    // -309). Cell 13 is the last free place, at (0, -103). A cell 14 would fall on cell 0, so a
    // pool shouldn't have more than 14 entries.
    const auto x = cell < 5 ? cell : cell < 8 ? 4 : cell < 12 ? 11 - cell : 0;
    const auto y = cell < 5 ? 0 : cell < 8 ? cell - 4 : cell < 12 ? 3 : 14 - cell;
    return {width * float(x), -height * float(y), 0};
}

void BossTargetTreasurePanelData::ClickTagItem(const Ref<BossTargetTreasureDB>& chosen)
{
    // Comes before the pool is changed, so that the ring isn't filled with other prizes during a
    // run.
    if (RefuseWhileRunning())
        return;
    // Stores the choice and tells whether it is a new one. A tap on the tab already open keeps the
    // ring and only clears the selection and shows the prices again.
    const bool isOther = std::exchange(pool, chosen) != chosen;
    for (const auto& tag : shownRows<BossTargetTreasureTagItemData>(tag_grid))
        tag->Select(tag->GetDB() == pool);
    if (isOther) {
        showRows(award_tf, award_pref, TableText::entries(pool->_pond),
                 &BossTargetTreasureAwardItemData::InitData);
        const auto ring = cells();
        // The places can only be set after showRows, because cells() returns the rows that are
        // shown.
        for (int32_t i = 0; i < ring.size(); ++i)
            ring[i]->node()->setLocalPosition(placeOnRing(i));
        lightAt = 0;
        CreateBigAward();
    }
    for (const auto& cell : cells())
        cell->SetSelectShow(false);
    SetConsumeNum();
}

List<Ref<BossTargetTreasureAwardItemData>> BossTargetTreasurePanelData::cells() const
{
    return shownRows<BossTargetTreasureAwardItemData>(award_tf);
}

// Shows the pool's great prize: "1;poster" is a picture, "2;30011" a figure.
void BossTargetTreasurePanelData::CreateBigAward()
{
    constexpr int32_t stand = 123601001;
    const List<Text> prize = TableText::entries(pool->_bigAward, ';');
    // An entry needs both its kind and its value. With fewer than two parts neither the picture
    // nor the figure is shown.
    const bool isPicture = prize.size() >= 2 && prize[0] == "1";
    const bool isFigure = prize.size() >= 2 && prize[0] == "2";
    bigAward_tex->node()->setActive(isPicture);
    model_spr->node()->setActive(isFigure);
    if (isPicture)
        showCommonPicture(bigAward_tex, prize[1]);
    // Both nodes are switched before this return, so a pool with a picture also hides the figure
    // of the former pool.
    if (!isFigure)
        return;
    const auto sculpt = modelOn(model_spr, stand, BQUtil::ParseInt(prize[1]));
    // The figure takes the player's own job and gender, which have to be set before the model is
    // loaded.
    sculpt->job = world::self()->mJob;
    sculpt->gender = world::self()->mGender;
    ui3DModel->LoadOtherModel(sculpt);
}

void BossTargetTreasurePanelData::SetConsumeNum()
{
    for (const TreasureCost& cost : costsOf(*pool))
        if (cost.draws == 1 || cost.draws == 10)
            showCost(cost.draws == 1 ? single_tf : ten_tf, cost.item, cost.count);
}

// Shows the prices anew. The player may have got items out of a box with which he can pay for a
// draw.
void BossTargetTreasurePanelData::OnChoiceMade()
{
    // The message can come before a pool was chosen, and SetConsumeNum reads the pool without a
    // check.
    if (pool)
        SetConsumeNum();
}

void BossTargetTreasurePanelData::SingleClick()
{
    Lottery(1);
}

void BossTargetTreasurePanelData::TenClick()
{
    Lottery(10);
}

void BossTargetTreasurePanelData::Lottery(int32_t count)
{
    // The slot is asked last, because asking may occupy it. A draw refused for another reason then
    // leaves it untouched.
    if (!pool || RefuseWhileRunning() || !drawing.ask())
        return;
    // Remembers which pool the request was for, apart from the selected one, which a tap on a tab
    // can change.
    drawnPool = pool;
    const auto request = make<BossTarget::C_S_Lottery>();
    request->nType = pool->_id;
    request->nCount = count;
    Global::SendLuaMsg("BossTarget", 104, request);
}

void BossTargetTreasurePanelData::ShowPoints(int32_t points)
{
    point_lbl->setText(Global::GetTip("P&B_T_T_P&1", points));
}

void BossTargetTreasurePanelData::OnPoints(const Ref<BossTarget::S_C_BossTargetPoint>& news)
{
    ShowPoints(news->nPoint);
}

void BossTargetTreasurePanelData::LogClick()
{
    Global::mInterClient->LuaMsg("BossTarget", 105, "");
}

void BossTargetTreasurePanelData::OnLog(const Ref<BossTarget::C_S_GetLotteryRecord>& log)
{
    // The log opens with the reply and not with the tap, so it doesn't appear before its entries
    // have come.
    log_go->setActive(true);
    showRows(log_grid, log_pref, log->list, &BossTargetTreasureLogItemData::InitDesc);
    log_sv->resetPosition();
}

void BossTargetTreasurePanelData::LogCloseClick()
{
    log_go->setActive(false);
}

void BossTargetTreasurePanelData::ChangeClick()
{
    constexpr int32_t pointShop = 102601;
    // Has to come before the shop is opened, or it would close the shop as well.
    UIManager::CloseAll();
    SystemOpenUtil::OpenPanel(pointShop);
}

void BossTargetTreasurePanelData::JumpAnimClick()
{
    jumpAnim_go->setActive(!jumpAnim_go->active());
    // Read after the switch, so the new state is what gets stored.
    Settings::set(jumpSetting, int32_t(jumpAnim_go->active()));
}
