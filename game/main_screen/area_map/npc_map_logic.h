#pragma once

#include "core/model_manager.h"
#include "engine/scene/component.h"

namespace BossStateDis {
struct MapBoss;
}
class NpcNameData;

namespace LogicLibrary {

// The monsters that the area map lists, and the server's word on when its bosses are back.
class NpcMapLogic : public ModelBase {
public:
    static constexpr char SERVER_UPDATE_MAP_BOSS_INFO[] = "SERVER_UPDATE_MAP_BOSS_INFO";

    void LoadMonsterData();  // adds those of the current map
    void UpdateMapBossInfo(const Ref<BossStateDis::MapBoss>& bosses);

    List<ValueMap> mMonsterList;  // as a row takes them
    List<Ref<NpcNameData>> mEliteMonsterNameDataList;
};

}

// A map's picture, as scripts describe it.
class NpcMapData : public Component {
public:
    void SetMapData();

    Text mMiniMapName;
    int32_t mMiniMapWidth = 0, mMiniMapHeight = 0;
};
