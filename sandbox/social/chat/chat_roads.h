#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// A line through the input method, the clipboard and the pickers; a voice line, the filter, a horn
// and a barrage.
struct ChatRoad : Road {
    Routine travel() override;

private:
    Routine write();
    Routine speak();
    Routine shout();
};

// Reading, taking, deleting.
struct MailRoad : Road {
    Routine travel() override;
};

// A ticket that fails, is sent again, answered and deleted; then a talk with a game master.
struct SupportRoad : Road {
    Routine travel() override;

private:
    Routine talkWithGameMaster();
};

}
