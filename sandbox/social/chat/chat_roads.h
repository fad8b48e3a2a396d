#pragma once

#include "sandbox/tour/road.h"

namespace sandbox {

// The player writes a line, speaks one, filters the channels, blows a horn and sends a barrage.
struct ChatRoad : Road {
    Routine travel() override;

private:
    Routine write();
    Routine speak();
    Routine shout();
};

// The player reads his mails, takes what they hold, and deletes them.
struct MailRoad : Road {
    Routine travel() override;
};

// The player writes a ticket to the support. It fails, is sent again, answered, and deleted. Then
// he talks with a game master.
struct SupportRoad : Road {
    Routine travel() override;

private:
    Routine talkWithGameMaster();
};

}
