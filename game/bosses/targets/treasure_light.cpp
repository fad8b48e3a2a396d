#include "bosses/targets/boss_target_treasure_panel.h"
#include "config/table_text.h"
#include "core/global.h"
#include "items/client_get_item_data.h"
#include "messages/BossTarget.h"
#include "messages/DisItem.h"
#include "tables/BossTargetTreasureDB.h"

// The progress of the boss targets comes by the same reply as a draw. Read as places, its bytes are
// 8, the task, 16, the count, 24, and the state.
static bool isProgressOfTargets(const List<int32_t>& places)
{
    if (places.empty() || places.size() % 6 != 0)
        return false;
    for (int32_t i = 0; i < places.size(); i += 6)
        if (places[i] != 8 || places[i + 2] != 16 || places[i + 4] != 24)
            return false;
    return true;
}

// Returns the cells of these places, from 0 on. Places that the pool doesn't have are left out.
static List<int32_t> cellsOf(const List<int32_t>& places, const BossTargetTreasureDB& pool)
{
    const List<int32_t> cells;
    const int32_t size = TableText::entries(pool._pond).size();
    for (const int32_t place : places)
        if (isWithin(place, 1, size))
            cells.add(place - 1);
    return cells;
}

// Shows what was drawn. If the player has gone on to another pool or is leaving, the prizes are
// announced without the light.
void BossTargetTreasurePanelData::OnDrawn(const Ref<BossTarget::S_C_LotteryResult>& result)
{
    if (isProgressOfTargets(result->nPos))
        return;
    drawing.answered();
    const Ref<BossTargetTreasureDB> from = drawnPool ? drawnPool : pool;
    const auto cellsDrawn = from ? cellsOf(result->nPos, *from) : List<int32_t>();
    if (cellsDrawn.empty())
        return;
    ShowAward();  // announces the draw before
    drawnPool = from;
    drawn = cellsDrawn;
    const auto ring = cells();
    if (from != pool || ring.empty())
        return ShowAward();
    const bool skips = jumpAnim_go->active();
    for (int32_t i = 0; i < ring.size(); ++i)
        ring[i]->SetSelectShow(skips && drawn.contains(i));
    if (!skips)
        return light.start(DoAnim());
    lightAt = drawn.back();
    ShowAward();
}

bool BossTargetTreasurePanelData::RefuseWhileRunning() const
{
    const bool isRunning = light.running() || drawing.isAwaited();
    if (isRunning)
        Global::Alert("P&B_T_T_P&5", true);
    return isRunning;
}

// Lights the next cell, and puts out all others that don't stay lit. A page that is closing has no
// cells any more.
void BossTargetTreasurePanelData::Step(const std::function<bool(int32_t)>& staysLit)
{
    const auto ring = cells();
    for (int32_t i = 0; i < ring.size(); ++i)
        ring[i]->SetSelectShow(i == lightAt || (ring[i]->isLit() && staysLit && staysLit(i)));
    lightAt = (lightAt + 1) % std::max(ring.size(), 1);
}

// The light gathers speed, runs, and slows down six cells before the first prize. From there on
// each drawn cell stays lit, and the light stops when it has passed as many of them as there were
// draws.
Routine BossTargetTreasurePanelData::DoAnim()
{
    constexpr double speedUp[] = {0.3, 0.2, 0.1};
    constexpr double fast = 0.05, even = 0.1, slow = 0.2, secondsAtSpeed = 2.4;
    constexpr int32_t slowCells = 6;
    const int32_t size = cells().size();
    for (const double pause : speedUp) {
        Step();
        co_await seconds(pause);
    }
    for (double left = secondsAtSpeed; left > 0; left -= fast) {
        Step();
        co_await seconds(fast);
    }
    while ((drawn[0] - lightAt + size) % size != std::min(slowCells, size) - 1) {
        Step();
        co_await seconds(even);
    }
    for (int32_t landed = 0; landed < drawn.size();) {
        landed += drawn.contains(lightAt);
        Step([this](int32_t cell) { return drawn.contains(cell); });
        co_await seconds(slow);
    }
    ShowAward();
}

// If the player closes the page, he is told at once what he has drawn.
void BossTargetTreasurePanelData::onDisable()
{
    ShowAward();
}

void BossTargetTreasurePanelData::ShowAward()
{
    light.stop();
    if (drawn.empty())
        return;
    const List<Text> prizes = TableText::entries(drawnPool->_pond);
    const auto shown = make<DisItem::DisplayPanel>();
    const List<Ref<ClientGetItemData>> told;
    for (const int32_t cell : std::exchange(drawn, {})) {
        const List<int32_t> prize = TableText::numbers(prizes[cell], ';');
        if (prize.size() < 2)
            continue;
        shown->listRealGet.add(make<DisItem::ItemInfo>());
        shown->listRealGet.back()->nItemId = prize[0];
        shown->listRealGet.back()->nCount = prize[1];
        told.add(make<ClientGetItemData>());
        told.back()->typeId = prize[0];
        told.back()->num = prize[1];
    }
    Global::ShowGetItemTips(told);
    MsgDispatch::SendMsg("GetItemEffect_ShowAward", shown);
}
