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

// A boss of any kind: his table row, and how he was by the server's last word. The pages and the
// lists beside the map know bosses only as this.
struct FieldBoss : Object {
    enum State { Untold = -1, Alive, Fallen };

    int32_t id = 0;       // of his row
    int32_t monster = 0;  // his row of mondefDB, by which he is followed
    int32_t layer = 0;    // from 1 on
    Text layerTip;        // what the layer's tab adds to its number
    Text name;            // in the list beside his map
    Text title;           // on his page
    int32_t level = 0;    // 0: unknown
    int32_t model = 0;
    Text map, place;  // "MAP_X_Y"
    Text drops;       // "item#tag#count;..."
    int32_t help = 0;
    int32_t icon = -1;   // the number of his portrait
    int32_t pkMark = 0;  // whom players fight beside him: 0 nobody, 1 all, 2 those of other servers
    bool canBeRevived = false;  // by players
    bool canBeFollowed = true;
    int32_t callingLevel = 0;   // from which on he has a red point while he is there
    int32_t killingEnergy = 0;  // that his death costs

    bool hasDoubledDrops = false;

    int32_t state = Untold;
    Text remark;            // in the place of his state
    Text presence;          // what the list says while he is there; empty: as for most
    double returnTime = 0;  // of one who has fallen, by Clock::realTime()

    int32_t secondsToReturn() const;
};

// A row of the window's own bosses, whose state the caller knows. All of them are on one layer.
Ref<FieldBoss> bossOfWindow(const bosswindowDB& row);

// By their ids; those without a row are left out.
List<Ref<FieldBoss>> fieldBosses(const List<Ref<WorldBoss::sWorldBossInfo>>& news);
List<Ref<FieldBoss>> fieldBosses(const List<Ref<SecretBoss::sSecretBossInfo>>& news);
List<Ref<FieldBoss>> fieldBosses(const List<Ref<PowerBoss::sPowerBossInfo>>& news);
List<Ref<FieldBoss>> fieldBosses(const List<Ref<MountBoss::sMountBossInfo>>& news);
List<Ref<FieldBoss>> fieldBosses(const List<Ref<SupremeBoss::SupremeBossInfo>>& news);

// What is left of the player's strength for bosses, of "3/5" or "3;5". None for another text.
struct BossFatigue {
    int32_t left = 0, most = 0;

    static std::optional<BossFatigue> from(const Text& wearyValue, char separator = '/');
    Text inColour() const;
};
