#pragma once

#include "sandbox/server/server_part.h"

struct awakenDB;

namespace sandbox {

// How often a role has awakened.
struct Awakening {
    int32_t level = 0;
};

// Lets players fight the guardians of their awakenings.
class AwakeServer : public ServerPart {
public:
    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    static bool hasWork(const Role& role);  // whether the page needs a red point

private:
    void show(Session& session);
    void challenge(Session& session);
    void win(Session& session, const Ref<awakenDB>& level);
    static Ref<awakenDB> nextOf(const Role& role);  // null after the last one
    static void tellLevel(Session& session);
};

}
