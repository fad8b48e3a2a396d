#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// The connection ends in every way that it can; each time the player is told, and comes back.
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

// What passes over the main screen: banners, notices, count-downs, icons and suggestions.
struct NoticesRoad : Road {
    Routine travel() override;
};

}
