#pragma once

#include "sandbox/equipment/forge_server.h"
#include "tests/kit/playing.h"

// A hero in the game, with an empty bag and nothing worn.
class Dressed : public Playing {
protected:
    static constexpr int32_t ironSword = 20101, fineSword = 20202, purpleSword = 20303,
                             robe = 30101, helmet = 40101, stone = 1170, advanceStone = 5001;

    explicit Dressed(Player player = Veteran);

    // Puts items at a position as the server does, without announcing them as new. Type 0 empties
    // the position.
    void put(int32_t position, int32_t type, int32_t count = 1) const;
    void wear(int32_t type, int32_t strength = 0) const;
    int32_t typeAt(int32_t position) const;
    static void openFunction(int32_t function);
    static void doubleTap(const Ref<Node>& widget);

    Lines asked(int32_t id, int numbers);  // the requests of this id, each by its first numbers
};
