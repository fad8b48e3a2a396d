/*
 * Keeps a role's souls in one map from area and position to soul, and carries out the hunting,
 * picking up, devouring, wearing and buying that clients ask for. Requests with arguments arrive
 * as numbers joined by underscores. A handler checks them, changes the map, often through shift,
 * carry or feed, and gathers the touched places. tell then describes those places as they now
 * stand and sends them with the new combat power. A place without an entry in the map is empty, so
 * moving a soul means moving its entry.
 */
#include "sandbox/growth/god_souls/god_soul_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "engine/base/clock.h"
#include "growth/god_souls/god_soul.h"
#include "messages/godhoodsystem.h"
#include "messages/shopsystem.h"
#include "protocol/records/item_def.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/server/calendar_server.h"
#include "tables/godhood_consumeDB.h"
#include "tables/itemdefDB.h"
#include "tables/shopDB.h"
#include "tables/shop_itemDB.h"

namespace sandbox {

namespace {

using Place = GodSouls::Place;

constexpr int32_t brokenSoul = 1457, condensedSoul = 1458, soulCoin = 19034;
// Both arrays are indexed by kind: kind 1 may use slots 1 to 8, kind 2 slots 9 to 11. Entry 0 is a
// filler, and the callers turn away kinds other than 1 and 2 before they index.
constexpr int32_t slots = 11, kindsBegin[] = {0, 1, 9}, kindsEnd[] = {0, 8, 11};
// Indexed by slot, with a filler at 0. Slot 4 opens at level 70 and slot 11 at 320. Another slot
// needs a new entry here and a new end in kindsEnd.
constexpr int32_t levelsOfSlots[] = {0, 1, 1, 1, 70, 80, 90, 100, 120, 150, 200, 320};

// The cost of one level, not a total: from level 3 to 4 it takes 300, but from 1 to 4 it takes 100
// + 200 + 300 = 600.
int32_t experienceToLeave(int32_t level)
{
    return 100 * level;
}

int32_t sizeOf(int32_t area)
{
    const auto row = JsonDB::Get_godhood_consumeDB(1);
    return area == godSouls::Ground ? row->_maxnum
           : area == godSouls::Bag  ? row->_bagnum
           : area == godSouls::Worn ? slots
                                    : row->_housenum;
}

// Positions count from 1, and the lowest gap wins. An empty result means that the area is full.
std::optional<Place> firstFree(const GodSouls& souls, int32_t area)
{
    for (int32_t position = 1; position <= sizeOf(area); ++position)
        if (!souls.all.contains({area, position}))
            return Place{area, position};
    return {};
}

int32_t freeIn(const GodSouls& souls, int32_t area)
{
    const auto taken =
        std::ranges::count_if(souls.all, [&](const auto& one) { return one.first.first == area; });
    return sizeOf(area) - int32_t(taken);
}

// Also describes an empty place, whose item fields then stay as make left them. A lock level is
// set just for worn slots that the role's level does not open yet.
godSouls::Soul describe(const Role& role, Place place)
{
    const auto told = make<godhoodsystem::posInfo>();
    told->type = place.first;
    told->pos = place.second;
    const GodSouls& souls = role.state<GodSouls>();
    if (const auto soul = souls.all.find(place); soul != souls.all.end()) {
        told->itemid = soul->second.item;
        told->level = soul->second.level;
        told->curexp = soul->second.experience;
        told->maxexp = experienceToLeave(soul->second.level);
    }
    if (place.first == godSouls::Worn && role.level < levelsOfSlots[place.second])
        told->locklevel = levelsOfSlots[place.second];
    return told;
}

List<int32_t> numbersOf(const Text& text)
{
    return TableText::numbers(text, '_');
}

}

void GodSoulServer::onOpen()
{
    using Self = GodSoulServer;
    answer(godSouls::server, 100, &Self::openGround);
    answer(godSouls::server, 101, &Self::huntForDiamonds);
    answer(godSouls::server, 102, &Self::huntForCrystal);
    answer(godSouls::server, 103, &Self::huntTen);
    answer(godSouls::server, 201, &Self::pickUp);
    answer(godSouls::server, 202, &Self::pickUpAll);
    answer(godSouls::server, 203, &Self::devour);
    answer(godSouls::server, 205, &Self::devourAll);
    answer(godSouls::server, 300, &Self::openHouse);
    answer(godSouls::server, 301, &Self::wear);
    answer(godSouls::server, 302, &Self::takeOff);
    answer(godSouls::server, 400, &Self::openShop);
    answer(godSouls::server, 401, &Self::buy);
    answer(godSouls::server, 500, &Self::move);
    // The limits of the exchange hold for a day, so the counts are dropped when a new one begins.
    part<CalendarServer>().atStart(
        eachDay, [](Session& session) { session.role->state<GodSouls>().bought.clear(); });
}

// The threshold is a column of its own, _red_crystal, and not the price that huntForCrystal takes.
bool GodSoulServer::hasWork(const Role& role)
{
    return role.state<Belongings>().count(godSouls::crystal) >=
           JsonDB::Get_godhood_consumeDB(1)->_red_crystal;
}

// Returns whether the bag holds a soul that is better than the worn one of its sub type. If none is
// worn, it is enough that its kind has a free place which the player's level opens.
bool GodSoulServer::canWearBetter(const Role& role)
{
    const auto& souls = role.state<GodSouls>().all;
    return std::ranges::any_of(souls, [&](const auto& held) {
        const itemdefDB& soul = *JsonDB::Get_itemdefDB(held.second.item);
        const int32_t kind = soul._need_param;
        if (held.first.first != godSouls::Bag || kind < 1 || kind > 2)
            return false;
        // A worn soul of the same sub type settles the answer alone, even if other slots are free,
        // because wear refuses a second one. The phase decides, not the level or the experience.
        for (const auto& [place, other] : souls)
            if (const itemdefDB& worn = *JsonDB::Get_itemdefDB(other.item);
                place.first == godSouls::Worn && worn._sub_type == soul._sub_type)
                return worn._phase < soul._phase;
        for (int32_t slot = kindsBegin[kind]; slot <= kindsEnd[kind]; ++slot)
            if (role.level >= levelsOfSlots[slot] && !souls.contains({godSouls::Worn, slot}))
                return true;
        return false;
    });
}

void GodSoulServer::openGround(Session& session)
{
    const auto row = JsonDB::Get_godhood_consumeDB(1);
    const auto ground = make<godhoodsystem::panelInfo_liehun>();
    ground->consumegold = row->_diamond_consume;
    ground->consumecrystal = row->_crystal_consume;
    for (const auto& [place, soul] : session.role->state<GodSouls>().all)
        if (place.first == godSouls::Ground)
            ground->info.add(describe(*session.role, place));
    session.replyToWindow(godSouls::window, 1, ground);
}

void GodSoulServer::openHouse(Session& session)
{
    const auto house = make<godhoodsystem::panelInfo_shehun>();
    for (const auto& [place, soul] : session.role->state<GodSouls>().all)
        if (place.first == godSouls::Bag || place.first == godSouls::Depot)
            house->info.add(describe(*session.role, place));
    // Goes through the empty slots too, for describe puts the lock level of a closed slot into its
    // entry.
    for (int32_t slot = 1; slot <= slots; ++slot)
        house->info.add(describe(*session.role, {godSouls::Worn, slot}));
    house->ce = tellPower(session);
    session.replyToWindow(godSouls::window, 2, house);
}

void GodSoulServer::huntForDiamonds(Session& session)
{
    // Asked before take, so that a player with a full ground pays nothing.
    if (!firstFree(session.role->state<GodSouls>(), godSouls::Ground))
        return;
    if (!take(session, ItemType::diamonds, JsonDB::Get_godhood_consumeDB(1)->_diamond_consume))
        return session.refuse("钻石不足");
    hunt(session, 1);
}

void GodSoulServer::huntForCrystal(Session& session)
{
    if (!firstFree(session.role->state<GodSouls>(), godSouls::Ground))
        return;
    if (!take(session, godSouls::crystal, JsonDB::Get_godhood_consumeDB(1)->_crystal_consume))
        return session.refuse("魂晶不足");
    hunt(session, 1);
}

// Hunts ten souls, or as many as the ground has room for.
void GodSoulServer::huntTen(Session& session)
{
    constexpr int32_t over = 5;
    // The price is counted per soul. With 6 free places the player gets 6 souls and pays 6 times
    // _ten_consume.
    const int32_t times = std::min(freeIn(session.role->state<GodSouls>(), godSouls::Ground), 10);
    if (!take(session, ItemType::diamonds, JsonDB::Get_godhood_consumeDB(1)->_ten_consume * times))
        return session.refuse("钻石不足");
    hunt(session, times);
    const auto word = make<godhoodsystem::Msg_S2C_GodHoodsystem_liehunInfo>();
    word->nIsCanliehun = 1;
    session.replyToWindow(godSouls::window, over, word);
}

void GodSoulServer::hunt(Session& session, int32_t times)
{
    const List<int32_t> kinds{brokenSoul, condensedSoul};
    for (const auto& [item, row, _] : JsonDB::itemdefDBDict)
        if ((InterMsg::InterItemDef::IsGodHood(item) && row->_need_param > 0) ||
            InterMsg::InterItemDef::IsGodHoodMaterial(item))
            kinds.add(item);
    GodSouls& souls = session.role->state<GodSouls>();
    std::set<Place> changed;
    // The free place is looked up anew in each round, because the round before has filled one. The
    // entry made by the index starts at level 1 with no experience.
    for (int32_t i = 0; i < times; ++i)
        if (const auto place = firstFree(souls, godSouls::Ground)) {
            souls.all[*place].item = kinds[int32_t(Random::index(kinds.size()))];
            changed.insert(*place);
        }
    give(session, soulCoin, times);
    tell(session, changed);
}

// Moves the entry whole, with level and experience. It refuses an empty source and a taken target,
// and so also a move onto itself. It does not look at sizes, levels or kinds; that is up to the
// caller.
bool GodSoulServer::shift(Session& session, Place from, Place to)
{
    GodSouls& souls = session.role->state<GodSouls>();
    if (!souls.all.contains(from) || souls.all.contains(to))
        return false;
    souls.all[to] = souls.all[from];
    souls.all.erase(from);
    return true;
}

// Picks up what lies on the ground. Souls go into a bag of their own, and anything else becomes an
// item of the player.
bool GodSoulServer::carry(Session& session, Place from, std::set<Place>& changed)
{
    constexpr int32_t pieces = 5;
    GodSouls& souls = session.role->state<GodSouls>();
    const godSouls::Sort sort = godSouls::sortOf(describe(*session.role, from));
    if (sort == godSouls::Remains || sort == godSouls::Treasure) {
        // Remains turn into 5 pieces of their own item, a treasure into one crystal. The item must
        // be read before the entry is erased.
        if (sort == godSouls::Remains)
            give(session, souls.all.at(from).item, pieces);
        else
            give(session, godSouls::crystal, 1);
        souls.all.erase(from);
        changed.insert(from);
        return true;
    }
    const auto place = firstFree(souls, godSouls::Bag);
    if (!place || !shift(session, from, *place))
        return false;
    changed.insert({from, *place});
    return true;
}

void GodSoulServer::pickUp(Session& session, const Text& position)
{
    const List<int32_t> numbers = numbersOf(position);
    std::set<Place> changed;
    if (numbers.size() != 1 ||
        !session.role->state<GodSouls>().all.contains({godSouls::Ground, numbers[0]}))
        return;
    if (!carry(session, {godSouls::Ground, numbers[0]}, changed))
        return session.refuse("魂囊已满");
    tell(session, changed);
}

void GodSoulServer::pickUpAll(Session& session)
{
    std::set<Place> changed;
    // A soul that finds no room does not end the loop: with a full bag, remains and treasures
    // further on are still picked up.
    for (int32_t position = 1; position <= sizeOf(godSouls::Ground); ++position)
        carry(session, {godSouls::Ground, position}, changed);
    if (changed.empty())
        return session.refuse("魂囊已满");
    tell(session, changed);
}

// The eater gains the experience that the eaten soul has gathered, and some more by that soul's
// quality.
bool GodSoulServer::feed(Session& session, Place eaten, Place eater)
{
    constexpr int32_t forItself = 60;
    GodSouls& souls = session.role->state<GodSouls>();
    // Without the test for the same place, a soul would feed itself and then be erased.
    if (eaten == eater || !souls.all.contains(eaten) || !souls.all.contains(eater))
        return false;
    const godSouls::Soul meal = describe(*session.role, eaten);
    const godSouls::Soul guest = describe(*session.role, eater);
    if (godSouls::sortOf(meal) == godSouls::Treasure ||
        godSouls::sortOf(meal) == godSouls::Remains || godSouls::sortOf(guest) != godSouls::Fighter)
        return false;
    // A meal of quality 3 at level 3 with 50 experience gives 60 * 3 + 50 + 100 + 200 = 530, the
    // last two for the levels it has left behind.
    int32_t gain = forItself * JsonDB::Get_itemdefDB(meal->itemid)->_quality + meal->curexp;
    for (int32_t level = 1; level < meal->level; ++level)
        gain += experienceToLeave(level);
    GodSouls::Soul& grown = souls.all[eater];
    // The cost is read before the level rises, so each turn pays for the level being left. With a
    // gain of 530, a fresh eater pays 100 and 200 and ends at level 3 with 230 of 300.
    for (grown.experience += gain; grown.experience >= experienceToLeave(grown.level);)
        grown.experience -= experienceToLeave(grown.level++);
    souls.all.erase(eaten);
    return true;
}

void GodSoulServer::devour(Session& session, const Text& places)
{
    const List<int32_t> numbers = numbersOf(places);
    if (numbers.size() != 4)
        return;
    // The text names position before area, the reverse of a Place, and the eaten soul before the
    // eater.
    const Place eaten{numbers[1], numbers[0]}, eater{numbers[3], numbers[2]};
    if (!feed(session, eaten, eater))
        return session.refuse("它们不能互相吞噬");
    tell(session, {eaten, eater});
}

// The finest soul of an area devours the lesser souls there, and the food. Of each sub type of
// which the player wears no soul, the best one is spared.
void GodSoulServer::devourAll(Session& session, const Text& area)
{
    const List<int32_t> numbers = numbersOf(area);
    // The single number 1 means the ground; other input, even an empty text, means the bag.
    const int32_t where = numbers.size() == 1 && numbers[0] == 1 ? godSouls::Ground : godSouls::Bag;
    const auto& souls = session.role->state<GodSouls>().all;
    const auto subTypeOf = [&](Place place) {
        return JsonDB::Get_itemdefDB(souls.at(place).item)->_sub_type;
    };
    // The places are copied out first, because feed erases from the map that souls refers to.
    std::vector<Place> places;
    std::set<int32_t> kept;  // sub types
    for (const auto& [place, soul] : souls)
        if (place.first == where)
            places.push_back(place);
        else if (place.first == godSouls::Worn)
            kept.insert(subTypeOf(place));
    // Whatever is not a fighter ranks 0, which keeps it from being spared below.
    const auto rank = [&](Place place) {
        const godSouls::Soul soul = describe(*session.role, place);
        return godSouls::sortOf(soul) == godSouls::Fighter
                   ? JsonDB::Get_itemdefDB(soul->itemid)->_quality
                   : 0;
    };
    std::ranges::stable_sort(places, std::greater(), [&](Place place) {
        const GodSouls::Soul& soul = souls.at(place);
        return std::tuple(rank(place), soul.level, soul.experience);
    });
    std::set<Place> changed;
    // The best come first, so the first soul of a sub type is the one spared. Say the qualities
    // are 5, 4 and 4, and the last two share a sub type that is neither worn nor that of the
    // first: one 4 is spared, the other eaten. Souls that equal the finest in quality stay too.
    // Without a fighter the ranks are all 0, and nothing is eaten.
    for (const Place& place : places) {
        const bool isSpared = rank(place) > 0 && kept.insert(subTypeOf(place)).second;
        if (!isSpared && rank(place) < rank(places[0]) && feed(session, place, places[0]))
            changed.insert({place, places[0]});
    }
    if (changed.empty())
        return session.refuse("没有可以吞噬的元神");
    tell(session, changed);
}

// Slot 0 stands for the first free slot of the soul's kind. Of souls with the same sub type, only
// one can be worn.
void GodSoulServer::wear(Session& session, const Text& text)
{
    const List<int32_t> numbers = numbersOf(text);
    if (numbers.size() < 3)
        return;
    const Place from{numbers[0], numbers[1]};
    const godSouls::Soul soul = describe(*session.role, from);
    const int32_t kind = godSouls::kindOf(soul);
    if (godSouls::sortOf(soul) != godSouls::Fighter || kind < 1 || kind > 2)
        return;
    // A soul that already sits in a slot skips this test, or it would clash with itself when it
    // moves to another slot.
    for (int32_t slot = 1; slot <= slots; ++slot) {
        const godSouls::Soul worn = describe(*session.role, {godSouls::Worn, slot});
        if (godSouls::isFilled(worn) && from.first != godSouls::Worn &&
            JsonDB::Get_itemdefDB(worn->itemid)->_sub_type ==
                JsonDB::Get_itemdefDB(soul->itemid)->_sub_type)
            return session.refuse("已经佩戴了同种元神");
    }
    // shift fails on a taken slot, so with 0 the loop walks on to the next, and a worn soul is not
    // replaced. At level 200, kind 2 may use slots 9 and 10, but 11 needs 320.
    for (int32_t slot = kindsBegin[kind]; slot <= kindsEnd[kind]; ++slot)
        if ((numbers[2] == 0 || numbers[2] == slot) && session.role->level >= levelsOfSlots[slot] &&
            shift(session, from, {godSouls::Worn, slot}))
            return tell(session, {from, {godSouls::Worn, slot}});
    session.refuse("没有合适的位置");
}

void GodSoulServer::takeOff(Session& session, const Text& slot)
{
    const List<int32_t> numbers = numbersOf(slot);
    const auto place = firstFree(session.role->state<GodSouls>(), godSouls::Bag);
    if (!place)
        return session.refuse("魂囊已满");
    if (numbers.size() == 1 && shift(session, {godSouls::Worn, numbers[0]}, *place))
        tell(session, {{godSouls::Worn, numbers[0]}, *place});
}

void GodSoulServer::move(Session& session, const Text& text)
{
    constexpr int32_t intoDepot = 1;
    const List<int32_t> numbers = numbersOf(text);
    if (numbers.size() != 3)
        return;
    // The text gives position, area and direction. Direction 1 leads from the bag to the depot,
    // another number leads back, and the area must agree with it or nothing moves.
    const int32_t from = numbers[2] == intoDepot ? godSouls::Bag : godSouls::Depot;
    const auto place = firstFree(session.role->state<GodSouls>(),
                                 from == godSouls::Bag ? godSouls::Depot : godSouls::Bag);
    if (!place)
        return session.refuse("没有空位");
    if (numbers[1] == from && shift(session, {from, numbers[0]}, *place))
        tell(session, {{from, numbers[0]}, *place});
}

// Must be called after the change: describe reads the present state, so a place just emptied goes
// out without an item. As a set, it names a place once even if it changed often, like the eater in
// devourAll.
void GodSoulServer::tell(Session& session, const std::set<Place>& changed)
{
    const auto changes = make<godhoodsystem::panelInfo_shehun>();
    for (const Place& place : changed)
        changes->info.add(describe(*session.role, place));
    changes->ce = tellPower(session);
    session.replyToWindow(godSouls::window, 3, changes);
}

// Sums combat effectiveness times level over the worn souls: 500 at level 3 adds 1500. The
// exchange stores the sum and hands back the former one, so the attributes are told just when the
// power has changed.
int64_t GodSoulServer::tellPower(Session& session)
{
    int64_t power = 0;
    for (const auto& [place, soul] : session.role->state<GodSouls>().all)
        if (place.first == godSouls::Worn)
            power += int64_t(JsonDB::Get_itemdefDB(soul.item)->_combat_effectiveness) * soul.level;
    if (std::exchange(session.role->state<FeaturePowers>().byFeature["god souls"], power) != power)
        part<CharacterServer>().tellAttributes(session);
    return power;
}

void GodSoulServer::openShop(Session& session, const Text& text)
{
    constexpr int32_t shopWindow = 101;
    const List<int32_t> numbers = numbersOf(text);
    const auto shop = numbers.empty() ? nullptr : JsonDB::shopDBDict.get(numbers[0]);
    if (!shop)
        return;
    const auto state = make<godhoodsystem::panelInfo_duihun>();
    state->moneynum = int32_t(session.role->state<Belongings>().count(shop->_moneyid));
    state->nBagNum = freeIn(session.role->state<GodSouls>(), godSouls::Bag);
    session.replyToWindow(godSouls::window, 4, state);

    const auto counts = make<shopsystem::shopitem>();
    counts->shopid = shop->_shopid;
    counts->shopinfo = make<shopsystem::shopInfo>();
    for (const auto& [id, goods, _] : JsonDB::shop_itemDBDict)
        if (goods->_shopid == shop->_shopid) {
            const auto count = make<shopsystem::itemInfo>();
            count->itemkey = goods->_id;
            count->countleft =
                goods->_buytimes - session.role->state<GodSouls>().bought[goods->_id];
            count->countright = goods->_buytimes;
            counts->listInfo.add(count);
        }
    session.replyToWindow(shopWindow, 0, counts);
}

void GodSoulServer::buy(Session& session, const Text& order)
{
    const List<int32_t> numbers = numbersOf(order);
    const auto goods = numbers.size() == 2 ? JsonDB::shop_itemDBDict.get(numbers[0]) : nullptr;
    GodSouls& souls = session.role->state<GodSouls>();
    // An order is filled whole or not at all, so the daily limit and the room in the bag are
    // checked before the charge.
    if (!goods || numbers[1] < 1 || souls.bought[goods->_id] + numbers[1] > goods->_buytimes ||
        numbers[1] > freeIn(souls, godSouls::Bag))
        return;
    if (!charge(session, goods->_moneyid, int64_t(goods->_price) * numbers[1]))
        return;
    souls.bought[goods->_id] += numbers[1];
    std::set<Place> changed;
    for (int32_t i = 0; i < numbers[1]; ++i) {
        const Place place = *firstFree(souls, godSouls::Bag);
        souls.all[place].item = goods->_itemid;
        changed.insert(place);
    }
    tell(session, changed);
    openShop(session, std::to_string(goods->_shopid));
}

}
