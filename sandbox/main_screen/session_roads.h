#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// The connection ends in every way that is possible. Each time the player is told, and comes back.
class ReconnectRoad : public Road {
public:
    Routine travel() override;

private:
    Routine lineIsCut();
    Routine networkIsGone();
    Routine takenStraightBack();
    Routine sessionIsClosed();
    Routine serverRestarts();
    Routine pingsGoUnanswered();

    Routine confirm(Text words, Text button, Text pictureName);
    Routine enterAgain();
};

// Banners, notices, count-downs, icons and suggestions pass over the main screen.
struct NoticesRoad : Road {
    Routine travel() override;
};

}
