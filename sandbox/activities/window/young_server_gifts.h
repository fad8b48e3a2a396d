#pragma once

#include "sandbox/server/server_part.h"

namespace SServerGiftSpace {
struct ActivityTotalInfo;
}

namespace sandbox {

// The gifts of a young server. They are a system of their own, but their pages stand in the window
// for activities.
class YoungServerGifts : public ServerPart {
public:
    struct Claims {
        std::map<int32_t, bool> goals;
    };

    void onOpen() override;

private:
    using Page = Ref<SServerGiftSpace::ActivityTotalInfo>;

    void list(Session& session);
    void open(Session& session, const Text& gift);
    Page pageOf(const Session& session, int32_t gift) const;
    void claim(Session& session, int32_t goal) const;
};

}
