#pragma once

#include "sandbox/server/server_part.h"

namespace Immortal {
struct Msg_C2S_Immortal_UpImmortal;
struct sImmortalInfo;
}
struct immortalDB;

namespace sandbox {

// The levels of a role's immortals, by their holes.
struct Immortals {
    std::map<int32_t, int32_t> levels;
};

// Opens the holes of the immortals and raises those that are open.
class ImmortalServer : public ServerPart {
public:
    void onOpen() override;
    static bool hasWork(const Role& role);  // whether the page needs a red point

private:
    void show(Session& session);
    void raise(Session& session, const Immortal::Msg_C2S_Immortal_UpImmortal& request);
    template<class Reply>
    static void addCommon(const Role& role, Reply& reply);
};

}
