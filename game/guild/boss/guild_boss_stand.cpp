/*
 * Sets up the boss's figure and its list of rewards once, when the component starts, from the
 * global configuration and the boss table. GotoBossClick stands apart from the component, so that
 * several pages can share the way to the boss.
 */
#include "guild/boss/guild_boss_stand.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "items/cells/item_cells.h"
#include "tables/Guild_bossDB.h"
#include "ui/panels/ui_manager.h"

void GuildBossStand::onStart()
{
    ui3DModelBoss = UI3DModelMgr::instance()->Pool(bossModel_go);
    ui3DModelBoss->SetRotateStatus(true);
    // Without a configured model no figure is loaded, but the rewards below are still shown.
    if (const Text model = Global::GetGlobalConfig("GUILD_BOSS_MODEL_ID"); !model.empty()) {
        const auto sculpt = make<PlayerSculptParam>();
        sculpt->systemUId = UI3DModelMgr::UnionBossSystem;
        sculpt->instanceID = StringExpand::BQToInt(model);
        sculpt->scale = 0.8f;
        ui3DModelBoss->LoadOtherModel(sculpt);
    }
    if (const Ref<Guild_bossDB> boss = JsonDB::Get_Guild_bossDB(1)) {
        Rewards rewards;
        for (const DBVector2& award : boss->_dis_award)
            rewards.entries.push_back({award._key, award._value});
        showRewards(rewardBoss_grid, rewards);
    }
}

void GotoBossClick()
{
    UIManager::CloseAll();
    Global::SendLuaMsg("guildboss", 300);
}
