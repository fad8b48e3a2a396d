/*
 * Shows the guild that holds the title with up to three members as 3D figures, and sends the hero
 * to the start of the war. WarOwner::show takes the server's message and hands one member, or
 * none, to each of its three places. A place keeps one pooled figure, which it takes in onCreate,
 * so that must have run before show gets a member.
 */
#include "guild/war/war_owner.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "messages/CommonSpace.h"
#include "messages/GuildWar.h"
#include "tables/mapconnectDB.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

void WarMember::onCreate()
{
    figure = UI3DModelMgr::instance()->Pool(model_spr->node());
    figure->SetRotateStatus(true);
    clear();
}

void WarMember::clear()
{
    name_lbl->setText("");
    // A call of show() without a member turns wait_go on. Here it stays off, as nothing is known
    // of the place yet.
    wait_go->setActive(false);
}

void WarMember::show(const Ref<CommonSpace::PlayerFacadeInfo>& member)
{
    wait_go->setActive(!member);
    model_spr->node()->setActive(bool(member));
    name_lbl->setText(member ? StringHelper::GetShortName(member->strRoleName) : "");
    if (!member)
        return;
    const auto sculpt = modelOn(model_spr, UI3DModelMgr::UnionFightSystem);
    sculpt->clothID = member->nCloth;
    sculpt->lWeaponID = member->nWeapon;
    sculpt->wingID = member->nWing;
    sculpt->job = member->nJob;
    sculpt->gender = member->nGender;
    figure->LoadClothModel(sculpt);
}

void WarOwner::clear()
{
    unionName_lbl->setText("");
    for (const Ref<WarMember>& place : {first, second, third})
        place->clear();
}

void WarOwner::show(const GuildWar::Msg_S2C_GuildWar_Answer_Main_Info& war)
{
    unionName_lbl->setText(war.strOwnerGuild.empty()
                               ? Global::GetTip("U_A_D_11732")
                               : Global::GetTip("U_A_D_11733") + "[633A14FF]" +
                                     StringHelper::GetShortName(war.strOwnerGuild));
    int32_t member = 0;
    for (const Ref<WarMember>& place : {first, second, third}) {
        // With two members in the message, the third place gets none. Members after the third are
        // not shown.
        place->show(member < war.facadeList.size() ? war.facadeList[member] : nullptr);
        ++member;
    }
}

void GotoFightClick()
{
    const Text way = Global::GetGlobalConfig("GUILD_BOSS_MAP_CONNECT_ID");
    const Ref<mapconnectDB> gate = JsonDB::mapconnectDBDict.get(StringExpand::BQToInt(way));
    // Without a gate in the table, the panels stay open and no walk begins.
    if (!gate)
        return LoggerHelper::Debug("GotoFightClick，地图表连接点读取不到，key:" + way);
    UIManager::CloseAll();
    Game::runLink(fmt::format("event:local_goto_{}_{}_{}_anymonster", gate->_srcmapid,
                              gate->_srcmapx, gate->_srcmapy));
}
