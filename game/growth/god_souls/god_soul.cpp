/*
 * Sorts souls by their item row and turns what the player does with them into requests to the
 * server. Nothing here changes a soul: meet() only decides which of two is eaten, act() holds a
 * request back while an earlier answer is awaited, and send() writes the numbers out as text.
 */
#include "growth/god_souls/god_soul.h"

#include "config/json_db.h"
#include "core/global.h"
#include "messages/godhoodsystem.h"
#include "net/inter_client.h"
#include "tables/itemdefDB.h"

namespace godSouls {

static Ref<itemdefDB> rowOf(const Soul& soul)
{
    return soul ? JsonDB::itemdefDBDict.get(soul->itemid) : nullptr;
}

Sort sortOf(const Soul& soul)
{
    constexpr int32_t treasure = 2598, food = 2599, broken = 1457, condensed = 1458;
    const Ref<itemdefDB> row = rowOf(soul);
    // The two ids are tested before the sub type, so these items count as remains whatever sub
    // type their row has. A row that matches nothing is a fighter.
    return !row                                                    ? Unknown
           : row->_item_id == broken || row->_item_id == condensed ? Remains
           : row->_sub_type == treasure                            ? Treasure
           : row->_sub_type == food                                ? Food
                                                                   : Fighter;
}

bool isSame(const Soul& soul, const Soul& other)
{
    // A null soul is the same as nothing, not even another null.
    return soul && other && soul->type == other->type && soul->pos == other->pos;
}

bool isStill(const Soul& soul, const Soul& there)
{
    return isSame(soul, there) && soul->itemid == there->itemid && soul->level == there->level;
}

bool isLocked(const Soul& place)
{
    // Unlike isFilled(), this needs a place that is not null.
    return place->locklevel != 0 || place->lockvip != 0 || place->lockachievement != 0;
}

bool isFilled(const Soul& place)
{
    return place && place->itemid > 0;
}

int32_t kindOf(const Soul& soul)
{
    const Ref<itemdefDB> row = rowOf(soul);
    return row ? row->_need_param : 0;
}

void meet(DeedSlot& deed, const Soul& dragged, const Soul& below, const Refusals& refusals)
{
    constexpr int32_t devour = 203;
    const Sort mover = sortOf(dragged), stayer = sortOf(below);
    if (mover == Unknown || stayer == Unknown)
        return;
    if (mover == Treasure)
        return Global::Alert(refusals.treasureDragged, true);
    if (stayer == Treasure)
        return Global::Alert(refusals.treasureBelow, true);
    if (mover == Food && stayer == Food)
        return Global::Alert(refusals.bothFood, true);
    // Food loses to a fighter on either side. Otherwise quality decides: 4 dragged onto 3 eats the
    // one below, while 3 onto 4, or 4 onto 4, is eaten itself.
    const bool stayerIsEaten =
        stayer == Food || (mover != Food && rowOf(below)->_quality < rowOf(dragged)->_quality);
    const Soul eaten = stayerIsEaten ? below : dragged, eater = stayerIsEaten ? dragged : below;
    // The eaten soul goes first, and for each soul the position comes before the type.
    act(deed, devour, {eaten->pos, eaten->type, eater->pos, eater->type});
}

void send(int32_t request, std::initializer_list<int32_t> numbers)
{
    Text words;
    // {4, 2, 7, 3} becomes "4_2_7_3", and an empty list gives an empty text.
    for (const int32_t number : numbers)
        words += (words.empty() ? "" : "_") + std::to_string(number);
    Global::mInterClient->LuaMsg(server, request, words);
}

bool act(DeedSlot& deed, int32_t request, std::initializer_list<int32_t> numbers)
{
    if (!deed.ask())
        return false;
    send(request, numbers);
    return true;
}

}
