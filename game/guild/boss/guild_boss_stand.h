#pragma once

#include "core/global.h"
#include "engine/widgets/list.h"

class UI3DModel;

// The figure of the guild's boss, and what it drops. Two pages show this.
class GuildBossStand : public Component {
public:
    Ref<Node> bossModel_go;
    Ref<Grid> rewardBoss_grid;

protected:
    void onStart() override;

private:
    Ref<UI3DModel> ui3DModelBoss;
};

void GotoBossClick();  // closes all panels and enters the boss's map
