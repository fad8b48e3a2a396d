/*
 * Shows the details of another player in two steps. Init remembers whom to show and asks the
 * server for him; ShowPlayer fills the panel when the matching answer comes and keeps his object
 * in mIg. The private chat and team buttons do nothing until then, while a friend request needs
 * only mParam.
 */
#include "social/player_card/ranked_player_card.h"

#include "actors/panel_models/role_mode_change_data.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/list.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "growth/role/fight_attributes.h"
#include "growth/role/pub_player_show_data.h"
#include "growth/role/pub_player_show_param.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/ghost.h"
#include "social/player_card/person.h"
#include "ui/kit/attribute_lines.h"
#include "ui/panels/ui_manager.h"

void Ranking3DDetailData::onCreate()
{
    listen(InterMsg::InterProtocol::cResInfoPlayer, &Ranking3DDetailData::ShowPlayer);
}

void Ranking3DDetailData::Init(const Value& param)
{
    // lastParam is shared by all instances, so a panel opened without an OpenParam falls back to
    // the player chosen last.
    if (param.is<Ref<OpenParam>>())
        lastParam = param.exact<Ref<OpenParam>>();
    mParam = lastParam;
    if (!mParam)
        return;
    Global::SetGrey(addFriend, mParam->Roletype > 0);
    Global::mInterClient->InfoPlayer(mParam->roleid, mParam->playerName);
}

void Ranking3DDetailData::ShowPlayer(const ValueMap& details)
{
    // Card and panel listen to the same answer, so one for another role id is ignored.
    if (!mParam || details.at("role_id").to<int64_t>() != mParam->roleid)
        return;
    mIg = Global::GetMiniPlayer(details.at("player_id").to<uint32_t>());
    if (!mIg)
        return;
    mModelPanel->ShowOtherPlayerModel(mIg);
    const auto card = make<PubPlayerShowParam>();
    card->parent = node();
    card->ig = mIg;
    card->downType = 1;
    card->showDown = false;
    Global::uiMsgReceive->ShowPubPlayerShowBlueprint(card);

    name_lbl->setText(StringHelper::GetShortName(mIg->mName));
    guild_lbl->setText(mIg->mGuildName.empty() ? Global::GetTip("F_Z_S_P_3")
                                               : StringHelper::GetShortName(mIg->mGuildName));
    level_lbl->setText(Global::GetTotalLevelString(mIg->mLevel, true));
    showFightAttributes(attributes_grid, attribute_pref, *mIg);

    // Gives the mount panel's logic this player, so that it has his object and id at hand.
    const auto mounts = ModelManager::Get<LogicLibrary::MountBasePanelLogic>();
    mounts->TempId = mIg->mID;
    mounts->otherPlayerIg = mIg;
}

void Ranking3DDetailData::ClickAddFriend()
{
    if (!mParam)
        return;
    // The button looks grey in this case but still takes clicks, so the refusal is repeated here.
    if (mParam->Roletype > 0)
        return Global::Alert("Friend_Tips_4", true);
    MsgDispatch::SendMsg(LocalMsgType::ADDFRIEND, mParam->roleid, true);
}

void Ranking3DDetailData::ClickPrivateChat()
{
    if (!mIg)
        return;
    UIManager::CloseAll();
    // mIg still holds the player after all panels are closed, and his record includes the guild.
    Person::of(*mIg).openPrivateChat();
}

void Ranking3DDetailData::ClickTeam()
{
    if (mIg)
        Global::mInterClient->InviteGroup(mIg->roleID);
}
