#pragma once

#include "messages/SpiritEquip.h"
#include "sandbox/items/belongings_server.h"

namespace sandbox {

// Opens the places of spirit equipment by the player's level, purifies the pieces, and tells what
// the worn ones give.
class SpiritServer : public ServerPart {
public:
    static Belongings::Item purified(int32_t type, int32_t level);
    static bool isOpen(int32_t place, int32_t level);
    static int64_t power(const Role& role);  // of the worn pieces

    void onOpen() override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void tellSummary(Session& session);

private:
    static Map<int32_t, int64_t> attributesOf(const Role& role);
    void tellPlaces(Session& session);
    void purify(Session& session, const SpiritEquip::C_S_ReqPurify& request);
};

}
