#pragma once

#include "core/model_manager.h"
#include "engine/scene/component.h"

namespace BossStateDis {
struct MapBoss;
}
class NpcNameData;

namespace LogicLibrary {

// The monsters that the area map lists. The server tells when the bosses among them are back.
class NpcMapLogic : public ModelBase {
public:
    static constexpr char SERVER_UPDATE_MAP_BOSS_INFO[] = "SERVER_UPDATE_MAP_BOSS_INFO";

    void LoadMonsterData();  // adds the monsters of the current map
    void UpdateMapBossInfo(const Ref<BossStateDis::MapBoss>& bosses);

    List<ValueMap> mMonsterList;  // in the form that NpcNameData::InitData takes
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
