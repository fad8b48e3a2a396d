/*
 * Works out which balls a god can wear, which suit phase the worn ones reach, and sends the
 * requests to dress, undress and decompose. Answers are computed on demand from the tables and
 * from two item dictionaries of the client, one for the bag and one for worn balls; the ticks are
 * kept here between calls. Places run from 1 to ballPlaces, and the dress table turns a god and a
 * place into a ball sub type and a dress position.
 */
#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "core/global.h"
#include "growth/dragon_gods/dragon_god_panel_logic.h"
#include "messages/DragonGod.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "tables/DragonGodBallBestAttrDB.h"
#include "tables/DragonGodBallDressDB.h"
#include "tables/DragonGodBallSuitDB.h"
#include "tables/itemdefDB.h"

namespace LogicLibrary {

using Ball = DragonGodPanelLogic::Ball;

// A missing ball or a ball without a table row counts as phase 0, so callers can compare phases
// without checking for null.
static int32_t phaseOf(const Ball& ball)
{
    return ball && ball->DB ? ball->DB->_phase : 0;
}

void DragonGodPanelLogic::RequestDressDragonGodBall(int32_t dragonGodId, int32_t ballPos)
{
    if (!dressing.ask(ballPos))
        return;
    const auto request = make<DragonGod::C_S_DressDragonGodBall>();
    request->nDragonGodId = dragonGodId;
    request->nBallPos = ballPos;
    Global::SendLuaMsg(systemName, 103, request);
}

void DragonGodPanelLogic::RequestUnDressDragonBall(int32_t dragonGodId, int32_t dressPos)
{
    if (!undressing.ask(dressPos))
        return;
    const auto request = make<DragonGod::C_S_UnDressDragonBall>();
    request->nDragonGodId = dragonGodId;
    request->nDressPos = dressPos;
    Global::SendLuaMsg(systemName, 104, request);
}

void DragonGodPanelLogic::RequestDecomposeBall(const List<int32_t>& positions)
{
    // This type carries the request to the server here, whatever its prefix says.
    const auto request = make<DragonGod::S_C_DecomposeBall>();
    request->nPos = positions;
    Global::SendLuaMsg(systemName, 107, request);
}

Ref<DragonGodBallDressDB> DragonGodPanelLogic::GetDragonGodBallDressDB(const God& god,
                                                                       int32_t place)
{
    return JsonDB::DragonGodBallDressDBDict.get(TableKeys::dragonGodBall(god->nDragonGodId, place));
}

Ref<DragonGodBallBestAttrDB> DragonGodPanelLogic::GetDragonGodBallBestAttrDB(int32_t typeId)
{
    return JsonDB::Get_DragonGodBallBestAttrDB(typeId);
}

Ref<DragonGodBallSuitDB> DragonGodPanelLogic::GetDragonGodBallSuitDB(const God& god, int32_t phase)
{
    return JsonDB::DragonGodBallSuitDBDict.get(TableKeys::dragonGodSuit(god->nDragonGodId, phase));
}

Ball DragonGodPanelLogic::GetDragonGodDressItem(const God& god, int32_t place)
{
    Ball best;
    if (const auto row = GetDragonGodBallDressDB(god, place))
        for (const Ball& ball : Global::mInterClient->DragonGodBagItemDic.values())
            if (ball->DB && ball->DB->_sub_type == row->_ballSubtype &&
                (!best || ball->DB->_phase > best->DB->_phase))
                best = ball;
    return best;
}

// The worn balls are keyed by _dressPos and not by the place number, so the table row is needed to
// translate one into the other.
Ball DragonGodPanelLogic::wornAt(const God& god, int32_t place)
{
    const auto row = GetDragonGodBallDressDB(god, place);
    return row ? Global::mInterClient->DragonGodDressBagItemDic.get(row->_dressPos) : nullptr;
}

bool DragonGodPanelLogic::DragonGodDressItemRedPointState(const God& god, int32_t place)
{
    const Ball best = GetDragonGodDressItem(god, place), worn = wornAt(god, place);
    // For an empty place any fitting ball is enough. For a filled one the phase must be higher, so
    // an equal ball gives no red point.
    return best && (!worn || phaseOf(best) > phaseOf(worn));
}

bool DragonGodPanelLogic::DragonGodIsCanDress(const God& god)
{
    // The state is tested in the loop condition, so a god with a negative state gets false without
    // a look at his places.
    for (int32_t place = 1; god->nDragonGodState >= 0 && place <= ballPlaces; ++place)
        if (DragonGodDressItemRedPointState(god, place))
            return true;
    return false;
}

// Finds the place by searching the dress table for the sub type, whichever god the row belongs to,
// and then reads that place of the selected god. A sub type must therefore have the same place
// number for each god.
Ball DragonGodPanelLogic::GetGetDragonGodPositionDressItem(int32_t subType) const
{
    if (GetBallPanelCurSelectDragonGodData)
        for (const auto& fitting : JsonDB::DragonGodBallDressDBDict)
            if (fitting.value->_ballSubtype == subType)
                return wornAt(GetBallPanelCurSelectDragonGodData, fitting.value->_ballPosIndex);
    return nullptr;
}

bool DragonGodPanelLogic::isBetterThanWorn(const Ball& ball) const
{
    const Ball worn = GetGetDragonGodPositionDressItem(ball->DB ? ball->DB->_sub_type : 0);
    // An empty place counts as worse than any ball, and so does having no selected god.
    // Decomposing a ball for an empty place thus also brings up the question on the page.
    return !worn || phaseOf(ball) > phaseOf(worn);
}

List<Ball> DragonGodPanelLogic::GetCurDragonGodDressItemList(const God& god)
{
    List<Ball> worn;
    for (int32_t place = 1; place <= ballPlaces; ++place)
        if (const Ball ball = wornAt(god, place))
            worn.add(ball);
    return worn;
}

bool DragonGodPanelLogic::SuitIsActive(const God& god)
{
    return GetCurDragonGodDressItemList(god).size() >= ballPlaces;
}

// The poorest ball decides: eight balls of phase 4 and one of phase 2 give 2. An incomplete suit
// gives 1, the first phase to aim at. The result of min_element is read within the same
// expression, while the temporary list still exists.
int32_t DragonGodPanelLogic::GetSuitPhase(const God& god)
{
    return SuitIsActive(god) ? phaseOf(*std::ranges::min_element(
                                   GetCurDragonGodDressItemList(god).view(), {}, phaseOf))
                             : 1;
}

// Balls of a higher phase count as well: phases 3, 3 and 2 give three for suitPhase 2 and two for
// suitPhase 3. The lower limit of 1 keeps out balls without a table row, whose phase is 0.
int32_t DragonGodPanelLogic::GetSuitActiveNum(const God& god, int32_t suitPhase)
{
    return int32_t(std::ranges::count_if(
        GetCurDragonGodDressItemList(god).view(),
        [least = std::max(suitPhase, 1)](const Ball& ball) { return phaseOf(ball) >= least; }));
}

void DragonGodPanelLogic::DragonGodBallBagGouItemsAdd(const Ball& ball)
{
    // The type is stored beside the position so that ticked() can notice when another item has
    // taken that position.
    tickedTypes.set(ball->mPosition, ball->mTypeID);
}

void DragonGodPanelLogic::DragonGodBallBagGouItemsRemoveToPos(int32_t position)
{
    tickedTypes.remove(position);
}

void DragonGodPanelLogic::DragonGodBallBagGouItemsClear()
{
    tickedTypes.clear();
}

List<Ball> DragonGodPanelLogic::ticked() const
{
    List<Ball> balls;
    for (const auto& [position, type, _] : tickedTypes)
        if (const Ball ball = Global::mInterClient->DragonGodBagItemDic.get(position);
            ball && ball->mTypeID == type)
            balls.add(ball);
    return balls;
}

int32_t DragonGodPanelLogic::GetDecomposeGrade() const
{
    int32_t points = 0;
    for (const Ball& ball : ticked())
        for (const DBVector2& yield : TableText::pairs(ball->DB ? ball->DB->_decompose : ""))
            points += yield._value;
    return points;
}

// Asks the server to decompose the ticked balls. A message holds 100 of them at most, and the first
// message 99.
void DragonGodPanelLogic::RequestDecomposeBallClickBtn()
{
    constexpr int32_t most = 100;
    const List<Ball> balls = ticked();
    // The guard is asked once, with the first ball's position, and covers all batches that follow.
    if (balls.empty() || !decomposing.ask(balls[0]->mPosition))
        return;
    List<int32_t> batch;
    int32_t number = 0;
    for (const Ball& ball : balls) {
        // The batch goes out before the current ball is added, so the 100th ball sends the 99
        // before it and starts the next batch. 250 balls go as 99, 100 and 51.
        if (++number % most == 0) {
            RequestDecomposeBall(batch);
            // A new list instead of clearing the old one, so that nothing here alters the
            // positions already given to a request.
            batch = List<int32_t>();
        }
        batch.add(ball->mPosition);
    }
    if (!batch.empty())
        RequestDecomposeBall(batch);
}

}
