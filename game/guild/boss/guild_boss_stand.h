#pragma once

#include "core/global.h"
#include "engine/widgets/list.h"

class UI3DModel;

// The guild's boss with what it drops. Two pages show it.
class GuildBossStand : public Component {
public:
    Ref<Node> bossModel_go;
    Ref<Grid> rewardBoss_grid;

protected:
    void onStart() override;

private:
    Ref<UI3DModel> ui3DModelBoss;
};

void GotoBossClick();  // leaves all panels for its map
