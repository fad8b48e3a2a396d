#pragma once

#include "messages/item.h"
#include "sandbox/server/server_part.h"

#include <map>

namespace sandbox {

// Experience and currencies have item types too, but don't lie in a bag. What the code calls gold
// is the game's silver, 银两.
namespace ItemType {
inline constexpr int32_t experience = 19001, diamonds = 19008, boundDiamonds = 19009, gold = 19011,
                         prestige = 19016;
}

// Finds a number among the extra details of an item, by its group and its key in that group.
struct ItemDetail {
    int32_t group, key;
    static const ItemDetail spiritLevel, petUpgrades, suitGrade, stars;

    int32_t of(const item::SingleItemData& item) const;
    void set(const item::SingleItemData& item, int32_t number) const;
};
inline constexpr ItemDetail ItemDetail::spiritLevel{2, 101}, ItemDetail::petUpgrades{3, 102},
    ItemDetail::suitGrade{5, 100}, ItemDetail::stars{7, 201};

// A role's items and money. Changes here aren't told to the client; BelongingsServer does that.
struct Belongings {
    using Item = Ref<item::SingleItemData>;
    static constexpr int32_t huntWarehouseSize = 200, petBag = 8000, petBagSize = 100;
    static Item makeItem(int32_t type, int32_t count = 1);
    static int32_t slotsFor(int32_t type, int64_t count);  // 0 for money
    static void addPower(const Item& piece, int64_t change);

    int64_t count(int32_t type) const;  // in the purse or the bag
    // Returns whether the role can pay a price such as "5001;3|19011;500".
    bool holds(const Text& price) const;
    int64_t wornPower() const;
    Item at(int32_t position) const;  // null if nothing lies there
    bool isInBag(int32_t position) const { return position >= 0 && position < bagSize(); }
    // Some items, such as pets' equipment, have a bag of their own.
    bool isInBagOf(int32_t type, int32_t position) const;
    int32_t bagSize() const { return basicBagSize + addedBagSlots; }
    std::optional<int32_t> firstFree(int32_t from, int32_t size) const;
    int32_t freeSlots(int32_t from, int32_t size) const;
    // There must be room for all of them, on free slots or on stacks of the same type.
    bool hasRoomFor(int32_t type, int64_t count) const;

    void put(int32_t position, const Item& item);  // A null item empties the position.
    // Fills the stacks of this type, then free slots. What finds no room is lost. Returns how many
    // items were added at each position.
    std::map<int32_t, int32_t> stack(int32_t type, int64_t count);

    // The items by position. The bag begins at 0, the depot at 1000, the warehouses of the treasure
    // hunts at 2000 and 3000, and the pets' bag at 8000. Worn pieces lie below 0, and those of pets
    // from 9000 on.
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

    // Some panels announce a prize themselves, once their wheel has stopped. They pass false for
    // `isTold`, so that it isn't announced here as well.
    void add(Session& session, int32_t type, int64_t count, bool isTold = true);
    bool subtract(Session& session, int32_t type, int64_t count);
    bool subtractAt(Session& session, int32_t position, int32_t count);
    // A null item empties the position.
    void put(Session& session, int32_t position, const Belongings::Item& item);
    void expire(Session& session, int32_t position);  // Removes an item whose time is over.
    void swap(Session& session, int32_t position, int32_t other);

    // Tells the client of a position after a direct change of the Belongings. `fresh` is how many
    // of the items there are announced as new.
    void tellItem(Session& session, int32_t position, int32_t fresh = 0);
    // Tells the client what lies at a position of a bag. A null item empties it.
    enum Bag : int32_t { Own = 1, GuildDepot };
    static void tell(Session& session, Bag bag, int32_t position, const Belongings::Item& item,
                     int32_t fresh = 0);
    static Bytes listed(const Belongings::Item& item);  // the message about one item
    void tellSizes(Session& session);

private:
    void changeMoney(Session& session, int32_t type, int64_t change, bool isTold = true);
};

}
