#pragma once

#include "messages/item.h"
#include "sandbox/server/server_part.h"

#include <map>

namespace sandbox {

// What has an item type without being a thing.
namespace ItemType {
inline constexpr int32_t experience = 19001, diamonds = 19008, boundDiamonds = 19009, gold = 19011,
                         prestige = 19016;
}

// A number that comes beside an item: its group, and its key in there.
struct ItemDetail {
    int32_t group, key;
    static const ItemDetail spiritLevel, petUpgrades, suitGrade, stars;

    int32_t of(const item::SingleItemData& item) const;
    void set(const item::SingleItemData& item, int32_t number) const;
};
inline constexpr ItemDetail ItemDetail::spiritLevel{2, 101}, ItemDetail::petUpgrades{3, 102},
    ItemDetail::suitGrade{5, 100}, ItemDetail::stars{7, 201};

// A role's items and money. Changing them here tells no client: see BelongingsServer.
struct Belongings {
    using Item = Ref<item::SingleItemData>;
    static constexpr int32_t huntWarehouseSize = 200, petBag = 8000, petBagSize = 100;
    static Item makeItem(int32_t type, int32_t count = 1);
    static int32_t slotsFor(int32_t type, int64_t count);  // none for money
    static void addPower(const Item& piece, int64_t change);

    int64_t count(int32_t type) const;    // in the purse or the bag
    bool holds(const Text& price) const;  // all of a table's pairs
    int64_t wornPower() const;
    Item at(int32_t position) const;  // none for an empty one
    bool isInBag(int32_t position) const { return position >= 0 && position < bagSize(); }
    bool isInBagOf(int32_t type, int32_t position) const;  // pets' equipment has one of its own
    int32_t bagSize() const { return basicBagSize + addedBagSlots; }
    std::optional<int32_t> firstFree(int32_t from, int32_t size) const;
    int32_t freeSlots(int32_t from, int32_t size) const;
    bool hasRoomFor(int32_t type, int64_t count) const;  // all of it, on stacks that are there too

    void put(int32_t position, const Item& item);  // none empties it
    // Fills the stacks of that type, then free slots; what has no room is lost. Gives how many came
    // to which position.
    std::map<int32_t, int32_t> stack(int32_t type, int64_t count);

    // The bag from 0, the depot from 1000, the warehouses of the treasure hunts from 2000 and 3000,
    // the pets' bag from 8000; what is worn below 0, and by pets from 9000.
    std::map<int32_t, Item> items;
    std::map<int32_t, int32_t> money;  // by item type
    int32_t basicBagSize = 100, addedBagSlots = 0, basicDepotSize = 50, addedDepotSlots = 0;
};

// Gives, takes and moves what roles own, and tells their clients.
class BelongingsServer : public ServerPart {
public:
    Turn turn() const override { return Turn::Belongings; }
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;

    // Some panels tell a prize themselves, once their wheel has stopped: then it isn't told here.
    void add(Session& session, int32_t type, int64_t count, bool isTold = true);
    bool subtract(Session& session, int32_t type, int64_t count);
    bool subtractAt(Session& session, int32_t position, int32_t count);
    void put(Session& session, int32_t position, const Belongings::Item& item);  // none empties it
    void expire(Session& session, int32_t position);                             // its time is over
    void swap(Session& session, int32_t position, int32_t other);

    // After a change of the Belongings themselves. `fresh` pieces are announced as new.
    void tellItem(Session& session, int32_t position, int32_t fresh = 0);
    // What lies at a position of a bag; none empties it.
    enum Bag : int32_t { Own = 1, GuildDepot };
    static void tell(Session& session, Bag bag, int32_t position, const Belongings::Item& item,
                     int32_t fresh = 0);
    static Bytes listed(const Belongings::Item& item);  // the message about it
    void tellSizes(Session& session);

private:
    void changeMoney(Session& session, int32_t type, int64_t change, bool isTold = true);
};

}
