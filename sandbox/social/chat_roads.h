#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

class Guest;

// An emoticon, an item and a place in each channel, to another player and back; a voice line, the
// filter, a horn and a barrage.
struct ChatRoad : Road {
    Routine travel() override;

private:
    Routine talk(Guest& guest, Text tab, int32_t request);
    Routine tapLink(Text kind);  // in the newest line
    Routine followLinks(Guest& guest);
    Routine speak();
    Routine shout();

    Text lastHeard;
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
