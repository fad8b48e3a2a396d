#pragma once

#include "messages/StoryCopy.h"
#include "sandbox/server/server_part.h"

struct story_copy_configDB;

namespace sandbox {

// The story copies (剧情副本). Each opens the next one, and the first victory in each costs no
// entry.
class StoryCopyServer : public ServerPart {
public:
    struct Copy {
        int32_t bestSeconds = 0;  // 0 if he has never cleared it
        int32_t entries = 0;      // those used today, with the bought ones
    };
    using Copies = std::map<int32_t, Copy>;

    void onOpen() override;
    void makeVeteran(Role& role) override;

private:
    void tellList(Session& session);
    void tellDetails(Session& session, const StoryCopy::Msg_C2S_GetCopyDetailInfo& request);
    void enter(Session& session, const StoryCopy::Msg_C2S_EnterCopy& request);
    void win(Session& winner, const story_copy_configDB& row, double seconds);
    void sweepPlainly(Session& session, const StoryCopy::Msg_C2S_SweepCopy& request);
    void sweepForMore(Session& session, const StoryCopy::Msg_C2S_SweepCopy& request);
    bool useEntry(Session& session, int32_t id, int32_t surcharge = 0);
};

}
