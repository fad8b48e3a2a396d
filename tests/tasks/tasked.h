/*
 * Fixture for tests of tasks and NPC talks. The constructor brings a hero into the world and then
 * silences the server, after which a test sends task notices itself with tell and reads the
 * client's answers with talks.
 */
#pragma once

#include "core/events/event_ids.h"
#include "core/global.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "sandbox/tasks/task_server.h"
#include "tasks/model/task_data.h"
#include "tasks/xml_data_parse.h"
#include "tests/kit/playing.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

#include <fmt/format.h>

// A player in the village. The server says only what the test lets it say.
class Tasked : public Playing {
protected:
    explicit Tasked(Player player = Beginner);

    static XmlDataParse& tasks() { return *XmlDataParse::mInstance; }

    // The defaults describe a fresh task that does not start by itself; waits = 0 permits that.
    struct Progress {
        int16_t count = 0, outcome = 0, waits = 1;
        int32_t ring = 1;
    };
    void tell(int32_t task, int16_t state, Progress progress) const
    {
        reply(Id::cNotifyTaskChange, task, 0, state, progress.count, progress.outcome,
              progress.waits, progress.ring);
    }
    // An overload, because a default argument could not use the member defaults of Progress before
    // the enclosing class is complete.
    void tell(int32_t task, int16_t state) const { tell(task, state, Progress()); }

    // Returns the key of the first NPC of this kind on the current map, or 0 if there is none.
    static uint32_t villager(int32_t kind)
    {
        for (const auto& ghost : world::map()->mGhosts)
            if (ghost.value->mNpcDefId == kind)
                return ghost.key;
        return 0;
    }

    // Returns the player's requests to NPCs, each as "npc key task flag".
    Lines talks()
    {
        Lines said;
        for (const sandbox::Request& request : requests(Id::cReqNPCTalk)) {
            const auto [npc, key, task, flag] = request.as<uint32_t, Text, int32_t, int32_t>();
            said.push_back(fmt::format("{} {} {} {}", npc, key, task, flag));
        }
        return said;
    }
};
