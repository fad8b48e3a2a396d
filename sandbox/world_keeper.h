#pragma once

#include "engine/names.h"

namespace sandbox {

// Lets the player whose program holds the world leave it as any other: his game ends, his window
// closes, and the others play on until the last of them has left. To quit once more ends it for
// all.
class WorldKeeper : public Component {
protected:
    void onStart() override;

private:
    bool mayQuit();
    Routine waitForOthers();

    bool isWaiting_ = false;
};

}
