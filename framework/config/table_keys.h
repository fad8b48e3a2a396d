#pragma once

#include "engine/names.h"

// Makes the keys of those tables whose key consists of several numbers. Positions of equipment are
// negative.
class TableKeys {
public:
    // Tasks
    static int32_t task(int32_t taskId, int32_t state);  // for the tables of all kinds of tasks

    // Equipment
    static int32_t excellentAttr(int32_t quality, int32_t phase, int32_t position);
    static int32_t appendSpirit(int32_t spiritLevel, int32_t position);
    static int32_t decomposedStars(int32_t itemType, int32_t excellentStar);  // DecomposeDB
    static int32_t decomposedSpirit(int32_t spiritLevel, int32_t position);   // DecomposeDB
    static int32_t ornamentFusion(int32_t itemType, int32_t kind);            // kind 1 or 2
    static int32_t stone(int32_t gemType, int32_t level);  // StoneBurnishDB, StoneEnchantDB
    static int32_t spiritPurify(int32_t subType, int32_t phase, int32_t quality, int32_t refine);
    static int32_t spiritPurifyConsume(int32_t quality, int32_t refine);
    static int32_t systemStrengthen(int32_t subType, int32_t upgrades);  // player_sys_eqp_...
    static int32_t systemSuit(int32_t subType, int32_t phase);

    // Pets, mounts, wings and looks
    static int32_t petFeedUnlock(int32_t petId, int32_t quality);
    static int32_t petEquipAttr(int32_t subType, int32_t phase, int32_t upgrades);
    static int32_t petEquipEvolution(int32_t quality, int32_t upgrades);
    static int32_t petEquipHole(int32_t petEquipPos, int32_t hole);
    static int32_t petFetter(int32_t race, int32_t star, int32_t level);
    static int32_t mountBloodline(int32_t attrType, int32_t quality);
    static int32_t nextWingStage(int32_t wingId, int32_t star);

    // Gods and cultivation
    static int32_t dragonGodGrade(int32_t dragonGodId, int32_t grade);
    static int32_t dragonGodStar(int32_t dragonGodId, int32_t part, int32_t star);
    static int32_t dragonGodBall(int32_t dragonGodId, int32_t position);
    static int32_t dragonGodSuit(int32_t dragonGodId, int32_t phase);
    static int32_t gossipArray(int32_t itemId, int32_t level);
    static int32_t leach(int32_t elixirId, int32_t level);
    static int32_t soul(int32_t moduleId, int32_t level);
    static int32_t systemAttr(int32_t systemId, int32_t entryId, int32_t level);

    // Others
    static int32_t copyLayer(int32_t copyType, int32_t layer);
    static int32_t weekSignIn(int32_t week, int32_t index);
};
