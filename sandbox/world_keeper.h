#pragma once

#include "engine/names.h"

namespace sandbox {

// Lets the player whose program holds the world leave it as any other: his game ends, his window
// closes, and the others play on until the last of them has left. To quit once more, after he was
// told of them, ends it for all. While others play, it goes on at full pace behind a hidden window
// too.
class WorldKeeper : public Component {
protected:
    void onStart() override;
    void onLateFrame() override;

private:
    bool hasGuests() const;
    bool mayQuit();
    Routine waitForOthers();

    static constexpr double never = std::numeric_limits<double>::infinity();
    bool isWaiting_ = false;
    double toldOfGuests_ = never, guestSeen_ = -never;
};

}
