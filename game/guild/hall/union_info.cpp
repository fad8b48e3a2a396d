/*
 * Shows the page about the player's own guild, read from the record that OwnGuild::record returns.
 * Opening the page, coming back to it and a notice about the guild's level write nothing
 * themselves: they call OwnGuild::ask, and the labels are filled when the replies arrive.
 * GetmUnionInfo then writes the guild's figures, and GetmUnionMember takes the number of members
 * online and the leader from the list of members. ShowModel dresses the pooled 3D model in the
 * leader's looks. The buttons open other panels or lead to the guild's territory.
 */
#include "guild/hall/union_info.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/widget.h"
#include "guild/hall/union_system_logic.h"
#include "guild/members/officer.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/social.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"
#include "world/map/own_guild.h"

#include <fmt/format.h>

using InterMsg::InterProtocol;
using LogicLibrary::UnionMemberInfo;
using LogicLibrary::UnionSystemLogic;

void UnionInfoData::onCreate()
{
    // Emptied, so that no text from the layout passes for real figures while the reply is on its
    // way.
    for (const Ref<Label>& label :
         {unionName_lbl, rank_lbl, level_lbl, memberNum_lbl, buildMoney_lbl, contribution_lbl,
          notice_lbl, leaderName_lbl, titleName_lbl})
        label->setText({});
    listen(InterProtocol::cResGetGuildInfo, &UnionInfoData::GetmUnionInfo);
    listen(InterProtocol::cNotifyGuildLevel, &UnionInfoData::askAnew);
    listen(InterProtocol::cResListGuildMember, &UnionInfoData::GetmUnionMember);
}

void UnionInfoData::onStart()
{
    // The listeners are registered in onCreate but the model is fetched only here, which is why
    // ShowModel tests ui3DModel before it uses it.
    ui3DModel = UI3DModelMgr::instance()->Pool(model_go->node());
    ui3DModel->SetRotateStatus(true);
}

void UnionInfoData::Init(const Value&)
{
    OwnGuild::ask();
}

// While the player looked at the list of guilds, the client dropped the notice and the members.
void UnionInfoData::OnStart()
{
    OwnGuild::ask();
}

void UnionInfoData::askAnew()
{
    OwnGuild::ask();
}

void UnionInfoData::GetmUnionInfo()
{
    const Ref<InterMsg::InterGuild> guild = OwnGuild::record();
    // Without a record the labels keep what they show.
    if (!guild)
        return;
    unionName_lbl->setText(StringHelper::GetShortName(guild->mName));
    rank_lbl->setText(std::to_string(guild->mRank));
    level_lbl->setText(std::to_string(guild->mLevel));
    memberNum_lbl->setText(fmt::format("{}/{}", guild->mMemberNumber, guild->Member_Max));
    // growth works from both the level and what has been built; of its result only the text is
    // needed here.
    buildMoney_lbl->setText(OwnGuild::growth(guild->mLevel, guild->mGuildStruction).text);
    contribution_lbl->setText(std::to_string(guild->mMydonation));
    notice_lbl->setText(guild->mNotice.empty() ? Global::GetTip("TIP_UNION_DEFAULT_NOTICE")
                                               : guild->mNotice);
}

// If the reply has brought the applicants instead of the members, there is no list of members.
void UnionInfoData::GetmUnionMember()
{
    const Ref<InterMsg::InterGuild> guild = OwnGuild::record();
    if (!guild || !guild->mRealMembers)
        return;
    int32_t online = 0;
    Member leader;
    const UnionMemberInfo::People members = UnionMemberInfo::of(guild->mRealMembers);
    for (const Member& member : members) {
        // Adds 1 for a member whose mOnline is 1, and 0 for any other value.
        online += member->mOnline == 1;
        if (member->mFunction == UnionSystemLogic::Leader)
            leader = member;
    }
    onlineNum_lbl->setText(fmt::format("{}/{}", online, members.size()));
    // A list without a leader ends here: panel 1077 opens, while the name, title and figure of the
    // leader stay as they were. The online count above has already been written.
    if (!leader)
        return SystemOpenUtil::OpenPanel(1077);
    leaderName_lbl->setText(leader->mNickName);
    titleName_lbl->setText(UnionSystemLogic::GetTitleName(leader->mFunction));
    // The looks are filed under mName, not under the nickname that the label shows.
    ShowModel(guild->mFacades.get(leader->mName));
}

void UnionInfoData::ShowModel(const ValueMap& looks)
{
    if (!ui3DModel || !looks || looks.empty())
        return;
    // The sculpt has to carry all five values before LoadClothModel gets it.
    const auto sculpt = modelOn(model_go, UI3DModelMgr::UnionSystem);
    sculpt->clothID = looks.at("cloth").to<int32_t>();
    sculpt->lWeaponID = looks.at("weapon").to<int32_t>();
    sculpt->wingID = looks.at("wing").to<int32_t>();
    sculpt->job = looks.at("job").to<int32_t>();
    sculpt->gender = looks.at("gender").to<int32_t>();
    ui3DModel->LoadClothModel(sculpt);
}

void UnionInfoData::LogClick()
{
    constexpr int32_t allEvents = 1;
    openFeaturePanel("unionevent", allEvents);
}

void UnionInfoData::InputClick()
{
    if (isOfficerElseTold())
        UIManager::Open("unioneditnotice");
}

void UnionInfoData::CityClick()
{
    // Tested before CloseAll, so that a player who can't go keeps the open panels.
    if (!OwnGuild::isAwayElseTold())
        return;
    UIManager::CloseAll();
    Global::SendLuaMsg("enterguildmap", 100);
}

// clang-format off
void UnionInfoData::HelpClick() { Global::ShowHelp(121); }
void UnionInfoData::DonateClick() { SystemOpenUtil::OpenPanel(FunctionId::guildDonation); }
void UnionInfoData::StorageClick() { SystemOpenUtil::OpenPanel(FunctionId::guildDepot); }
// clang-format on
