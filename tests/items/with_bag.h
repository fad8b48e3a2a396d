#pragma once

#include "engine/widgets/widget.h"
#include "items/cells/held/eq_item_data.h"
#include "sandbox/tour/finger.h"
#include "tests/kit/playing.h"

// The veteran in the game, with an empty bag, and a depot of 10 slots.
class WithBag : public Playing {
protected:
    static constexpr int32_t ironSword = 20101, fineSword = 20202, purpleSword = 20303,
                             robe = 30101, moneyBag = 8001, box = 8011, choiceBox = 8012,
                             junk = 8021;

    explicit WithBag(int32_t slots = 20);

    // Puts items at a position, as the server does. Type 0 empties the position.
    void put(int32_t position, int32_t type, int32_t count = 1) const;
    int32_t typeAt(int32_t position) const;
    static void openFunction(int32_t function, const Value& param = {});

    static Ref<EQItemData> cellOf(int32_t type);  // a shown one, or none
    static std::vector<int32_t> markedTypes();
    static void tapCell(int32_t type, int times = 1);
    // Chooses a row by its text in the list of one of the panel's thresholds.
    static void chooseThreshold(int index, const Text& row);

    // Returns the requests of this id, each as a line of its first numbers.
    Lines sentNumbers(int32_t id, int count);
};
