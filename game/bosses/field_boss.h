#pragma once

#include "engine/names.h"

namespace MountBoss {
struct sMountBossInfo;
}
namespace PowerBoss {
struct sPowerBossInfo;
}
namespace SecretBoss {
struct sSecretBossInfo;
}
namespace SupremeBoss {
struct SupremeBossInfo;
}
namespace WorldBoss {
struct sWorldBossInfo;
}
struct bosswindowDB;

// A boss of any kind: what his table row says, and his state by the server's last word. The pages
// of the boss windows and the lists beside the maps know bosses only in this form.
struct FieldBoss : Object {
    enum State { Untold = -1, Alive, Fallen };

    int32_t id = 0;       // the id of his table row
    int32_t monster = 0;  // his row of mondefDB; players follow him by this id
    int32_t layer = 0;    // from 1 on
    Text layerTip;        // stands on the layer's tab, below its number
    Text name;            // in the list beside his map
    Text title;           // on his page
    int32_t level = 0;    // 0: unknown
    int32_t model = 0;
    Text map, place;  // "MAP_X_Y"
    Text drops;       // "item#tag#count;..."
    int32_t help = 0;
    int32_t icon = -1;  // the number of his portrait
    // Whom players may attack near him: 0 nobody, 1 all, 2 players of other servers.
    int32_t pkMark = 0;
    bool canBeRevived = false;  // by players
    bool canBeFollowed = true;
    int32_t callingLevel = 0;   // from this level on players get a red point for him
    int32_t killingEnergy = 0;  // the energy that it costs to kill him

    bool hasDoubledDrops = false;

    int32_t state = Untold;
    Text remark;            // shown instead of his state
    Text presence;          // the list's words while he is there; empty: the usual ones
    double returnTime = 0;  // when a fallen boss comes back, in Clock::realTime()

    int32_t secondsToReturn() const;
};

// Makes a boss from a row of bosswindowDB. The caller sets his state. All these bosses are on one
// layer.
Ref<FieldBoss> bossOfWindow(const bosswindowDB& row);

// These return the bosses that a reply tells of, by their ids. Bosses without a table row are left
// out.
List<Ref<FieldBoss>> fieldBosses(const List<Ref<WorldBoss::sWorldBossInfo>>& news);
List<Ref<FieldBoss>> fieldBosses(const List<Ref<SecretBoss::sSecretBossInfo>>& news);
List<Ref<FieldBoss>> fieldBosses(const List<Ref<PowerBoss::sPowerBossInfo>>& news);
List<Ref<FieldBoss>> fieldBosses(const List<Ref<MountBoss::sMountBossInfo>>& news);
List<Ref<FieldBoss>> fieldBosses(const List<Ref<SupremeBoss::SupremeBossInfo>>& news);

// How much strength (体力) for fighting bosses the player has left, from a text like "3/5" or
// "3;5". `from` returns none for another text.
struct BossFatigue {
    int32_t left = 0, most = 0;

    static std::optional<BossFatigue> from(const Text& wearyValue, char separator = '/');
    Text inColour() const;
};
