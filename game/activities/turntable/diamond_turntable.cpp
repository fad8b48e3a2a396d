/*
 * Keeps a prize wheel in step with the states that the server sends. A tap on a draw button sends
 * a request, and a state that brings won slots starts the light; when it stops, ShowResult marks
 * the slots, announces the prizes and paints the newest state. Meanwhile panelData holds the
 * latest state received, and wonDraw the draw whose prizes are still to be announced. Won slots
 * are looked up in the prize list of the pool on the wheel, so announcing has to come before
 * another pool is laid out.
 */
#include "activities/turntable/diamond_turntable.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "core/time/new_day.h"
#include "engine/platform/device.h"
#include "items/cells/item_cells.h"
#include "items/client_get_item_data.h"
#include "messages/DiamondTurnTable.h"
#include "settings/functions/system_open_util.h"
#include "tables/DiamondTurnTableDB.h"
#include "tables/DiamondTurnTablePoolDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

static constexpr const char* serverSystem = "DiamondTurnTable";
static constexpr const char* skipSetting = "Xinayuzhuanpan_JumpAni";
static constexpr int32_t window = 1021;

static Ref<DiamondTurnTableDB> settings()
{
    return JsonDB::Get_DiamondTurnTableDB(1);
}

void XyzpPanelData::onCreate()
{
    listen(window, 1, &XyzpPanelData::RefreshPanel);
    listen(window, 2, &XyzpPanelData::RefreshTimesAward);
    drawing.ask();  // the answer to a draw of the page before may be on its way
    requestEachDay(this, [] { Global::SendLuaMsg(serverSystem, 100); });
}

void XyzpPanelData::onStart()
{
    jumpAniGou_go->setActive(Settings::getInt(skipSetting) == 1);
}

void XyzpPanelData::onDestroy()
{
    announce();
}

void XyzpPanelData::RefreshPanel(const State& state)
{
    const bool readsOn = hasAskedByItself(this);
    // The first state ends the wait that onCreate began, and a state with won slots ends the wait
    // for a draw. A plain refresh leaves a pending draw awaited.
    if (!panelData || !state->nGetId.empty())
        drawing.answered();
    // Read before panelData is replaced: if the old state names pool 2 and the answer to the draw
    // names pool 3, the light has to run over the prizes of pool 2.
    const int32_t formerPool = panelData ? panelData->nPoolId : state->nPoolId;
    panelData = state;
    showRows(timesAward_grid, XyzpTimesAwardItem_pref, state->list,
             [this](XyzpTimesAwardItemData& row, const auto& box) {
                 row.claimed = {this, &XyzpPanelData::claim};
                 row.InitData(box);
             });
    if (state->nSurplusTime > 0)
        timeLeft.start(state->nSurplusTime, hdTime_lbl, {}, [](int32_t left) {
            return Global::GetTip("P&X_P&5", TimeFormatHelper::ConvertTime(left, false));
        });
    else
        timeLeft.stop();

    if (!state->nGetId.empty())
        return roll(formerPool);
    // A refresh that comes during the run changes the boxes and the countdown at once, but the
    // pool, texts and records wait in panelData until ShowResult paints them.
    if (light.running())
        return;
    ShowPoolAwardItem(state->nPoolId);
    SetTextData(*state);
    showRecord(*state);
    if (!readsOn)
        record_sv->resetPosition();
}

void XyzpPanelData::SetTextData(const DiamondTurnTable::OpenPanel& state)
{
    const Ref<DiamondTurnTableDB> row = settings();
    if (!row)
        return;
    lotteryTimes_lbl->setText(
        Global::GetTip("P&X_P&2", state.nCanDrawNum - state.nDrawNum, state.nCanDrawNum));
    progress_lbl->setText(Global::GetTip("P&X_P&10", state.nExp, row->_baodi_num, row->_baodi_num));
    xyPoolNum_lbl->setText(Global::GetTip("P&X_P&6", state.nPoolNum));
    const Text costs[] = {row->_consume1, row->_consume2, row->_consume3};
    // An entry needs three fields: the second is the coin's picture, the third the price. A
    // shorter one leaves its widgets as they were. There must be at least as many coins as prices.
    for (int32_t i = 0; i < std::min<int32_t>(prices.size(), std::size(costs)); ++i)
        if (const List<Text> cost = TableText::entries(costs[i], ';'); cost.size() >= 3) {
            coins[i]->setSpriteName(cost[1]);
            prices[i]->setText(cost[2]);
        }
}

// Lists what players have won lately, the latest draw first.
void XyzpPanelData::showRecord(const DiamondTurnTable::OpenPanel& state)
{
    Text lines;
    for (int32_t i = state.history.size(); i-- > 0;)
        if (const auto item = JsonDB::itemdefDBDict.get(state.history[i]->nItemId)) {
            if (!lines.empty())
                lines += '\n';
            lines += Global::GetTip("P&X_P&14", StringHelper::GetShortName(state.history[i]->sName),
                                    item->_name);
        }
    // Unchanged text is left alone, so a refresh doesn't scroll the list back while the player
    // reads it.
    if (record_lbl->text() == lines)
        return;
    record_lbl->setText(lines);
    record_sv->resetPosition();
}

void XyzpPanelData::RefreshTimesAward(const Ref<DiamondTurnTable::S_C_ReceiveReward>& reply)
{
    for (const auto& box : shownRows<XyzpTimesAwardItemData>(timesAward_grid))
        if (reply->node && box->nId() == reply->node->nId)
            return box->RefreshState(reply->node->nState);
}

void XyzpPanelData::ShowPoolAwardItem(int32_t pool)
{
    if (pool == shownPool)
        return;
    const Ref<DiamondTurnTablePoolDB> row = JsonDB::Get_DiamondTurnTablePoolDB(pool);
    if (!row)
        return;
    // Set only once the row is found, so an unknown pool leaves the old prizes in place and is
    // looked up again with the next state.
    shownPool = pool;
    awardPoolItemIdList.clear();
    supperAwardTips_tf->setActive(false);
    for (const Ref<Node>& slot : slots) {
        hideItem(slot->find("item_tf"));
        slot->component<Sprite>()->setSpriteName("box");
    }
    for (const Text& entry : TableText::entries(row->_reward_pool)) {
        const List<Text> fields = TableText::entries(entry, ';');
        if (fields.size() < 8)
            continue;
        const int32_t slot = BQUtil::ParseInt(fields[0]), type = BQUtil::ParseInt(fields[1]);
        // Added even if the wheel lacks the slot. Since announce takes entry n - 1 for won slot n,
        // the pool's entries have to stand in slot order, starting with 1.
        awardPoolItemIdList.add(type);
        if (!isWithin(slot, 1, slots.size()))
            continue;
        const Ref<Node>& place = slots[slot - 1];
        const bool isGrand = fields[5] == "1";
        showItem(place->find("item_tf"), type, BQUtil::ParseInt(fields[2]),
                 [](ItemParam& icon) { icon.mAlwaysShowNum = true; });
        place->component<Sprite>()->setSpriteName(isGrand ? "img_xyzp_zpdtd3" : "box");
        if (isGrand) {
            supperAwardTips_tf->setPosition(place->position());
            supperAwardTips_tf->setActive(true);
        }
    }
}

// clang-format off
void XyzpPanelData::OneTimeClick() { draw(1); }
void XyzpPanelData::TenTimesClick() { draw(2); }
void XyzpPanelData::FiftyTimesClick() { draw(3); }
// clang-format on

// Asks for draws without checking the player's money and the draws that he has left. The server
// does that.
void XyzpPanelData::draw(int32_t type)
{
    // Before the first state arrives, a tap gets no notice, although onCreate has already marked a
    // draw as awaited; then the slot's own answer below decides alone.
    if (panelData && (light.running() || drawing.isAwaited()))
        return Global::Alert(Global::GetTip("P&X_P&13"), false);
    if (!drawing.ask())
        return;
    const auto request = make<DiamondTurnTable::C_S_ReqDrawReward>();
    request->nType = type;
    Global::SendLuaMsg(serverSystem, 200, request);
}

void XyzpPanelData::claim(int32_t box)
{
    const auto request = make<DiamondTurnTable::C_S_ReceiveReward>();
    request->nId = box;
    if (claims[box].ask())
        Global::SendLuaMsg(serverSystem, 300, request);
}

// Runs the light to the prize of a draw from `pool`. The answer already names the pool of the next
// draw. If the wheel lacks the won slot, the result is shown at once.
void XyzpPanelData::roll(int32_t pool)
{
    // An earlier draw may still be running. Its prizes must be announced before wonDraw is
    // overwritten and the list of its pool is replaced.
    announce();
    ShowPoolAwardItem(pool);
    wonDraw = panelData;
    for (const Ref<Node>& slot : slots)
        slot->find("select")->setActive(false);
    // Slots count from 1, so slot 5 is index 4. After several draws the light runs only to the
    // first won slot; ShowResult then marks them all.
    const int32_t won = wonDraw->nGetId[0] - 1;
    const bool skips = jumpAniGou_go->active() || !isWithin(won, 0, slots.size() - 1);
    light.run(slots, won, select_tf, {this, &XyzpPanelData::ShowResult}, skips);
}

void XyzpPanelData::ShowResult()
{
    select_tf->setActive(false);
    for (int32_t i = 0; i < slots.size(); ++i)
        slots[i]->find("select")->setActive(wonDraw->nGetId.contains(i + 1));
    announce();
    ShowPoolAwardItem(panelData->nPoolId);
    SetTextData(*panelData);
    showRecord(*panelData);
}

// Taking wonDraw out leaves it null, so the calls from roll, ShowResult and onDestroy together
// show a draw's prizes once, even if the panel closes while the light runs.
void XyzpPanelData::announce()
{
    const State won = std::exchange(wonDraw, nullptr);
    if (!won)
        return;
    const List<Ref<ClientGetItemData>> items;
    // Slots and amounts are matched by position: slots {3, 5} with amounts {10, 1} give ten of
    // list entry 2 and one of entry 4. A slot without an amount is dropped.
    for (int32_t i = 0; i < std::min(won->nGetId.size(), won->nGetNum.size()); ++i)
        if (isWithin(won->nGetId[i], 1, awardPoolItemIdList.size())) {
            items.add(make<ClientGetItemData>());
            items.back()->typeId = awardPoolItemIdList[won->nGetId[i] - 1];
            items.back()->num = won->nGetNum[i];
        }
    if (!items.empty())
        Global::ShowGetItemTips(items);
}

void XyzpPanelData::JumpAniClick()
{
    jumpAniGou_go->setActive(!jumpAniGou_go->active());
    Settings::set(skipSetting, int32_t(jumpAniGou_go->active()));
}

void XyzpPanelData::GotoAddClick()
{
    SystemOpenUtil::OpenPanel(FunctionId::infiniteGifts);
}

void XyzpPanelData::CloseClick()
{
    UIManager::Close("xyzppanel");
}
