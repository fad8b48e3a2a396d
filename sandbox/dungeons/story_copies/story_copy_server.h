#pragma once

#include "messages/StoryCopy.h"
#include "sandbox/server/server_part.h"

struct story_copy_configDB;

namespace sandbox {

// Story copies, one after another. The first victory in each costs no entry.
class StoryCopyServer : public ServerPart {
public:
    struct Copy {
        int32_t bestSeconds = 0;  // 0: never cleared
        int32_t entries = 0;      // used, the bought ones too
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
