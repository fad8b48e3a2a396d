/*
 * Answers questions about the player's team and about the kinds of team activity, and opens or
 * closes the team windows. Facts about members are read from OwnTeam on each call, and facts about
 * an activity from the row of Group_configDB with the given type. Nothing is stored here, but
 * CloseTeam clears the pending search in Global::uiMsgReceive.
 */
#include "config/json_db.h"
#include "core/global.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "social/team/own_team.h"
#include "tables/Group_configDB.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window_mgr.h"

namespace InterMsg {

static bool anyMemberIs(int32_t status)
{
    // Kept in a local so that the view stays valid while it is searched. An empty team gives
    // false.
    const List<OwnTeam::Member> members = OwnTeam::members();
    return std::ranges::any_of(members.view(),
                               [&](const auto& member) { return member->status == status; });
}

template<class Cell>
static Cell cellOfKind(int32_t type, Cell Group_configDB::* column)
{
    const Ref<Group_configDB> row = JsonDB::Get_Group_configDB(type);
    // A type without a row gives 0 or an empty text, so callers can't tell it from a row that
    // holds such a value.
    return row ? (*row).*column : Cell();
}

static bool showsTab(int32_t function)
{
    return BqWindowMgr::Instance && BqWindowMgr::Instance->isOpen(std::to_string(function));
}

bool InterGroupMember::hasTeam()
{
    const Ref<InterClient> client = Global::mInterClient;
    return client && client->mMainCharacter && client->mMainCharacter->mGroupID > 0;
}

bool InterGroupMember::mIsCommder()
{
    const OwnTeam::Member self = OwnTeam::self();
    return self && self->type == OwnTeam::leader;
}

bool InterGroupMember::IsGroupCommder(int64_t rollid)
{
    const OwnTeam::Member member = OwnTeam::at(OwnTeam::placeOf(rollid));
    // The test for an empty member comes first, so an empty one gives false and its type isn't
    // read.
    return member && member->type == OwnTeam::leader;
}

bool InterGroupMember::hasFarMember()
{
    return anyMemberIs(OwnTeam::far);
}

bool InterGroupMember::hasOfflineMember()
{
    return anyMemberIs(OwnTeam::offline);
}

Text InterGroupMember::ActivityName(int32_t type, bool bigname)
{
    return cellOfKind(type, bigname ? &Group_configDB::_big_type_name : &Group_configDB::_name);
}

Text InterGroupMember::ActivityNPC(int32_t type)
{
    return cellOfKind(type, &Group_configDB::_npc);
}

int32_t InterGroupMember::SmallTypeToBigType(int32_t type)
{
    return cellOfKind(type, &Group_configDB::_big_type);
}

int32_t InterGroupMember::LimitLevel(int32_t type)
{
    return cellOfKind(type, &Group_configDB::_min_level);
}

int32_t InterGroupMember::LimitPower(int32_t type)
{
    return cellOfKind(type, &Group_configDB::_min_compat);
}

int32_t InterGroupMember::LimitNum(int32_t type)
{
    return cellOfKind(type, &Group_configDB::_min_member);
}

int32_t InterGroupMember::GetFBKey(int32_t type)
{
    return cellOfKind(type, &Group_configDB::_fb_index);
}

void InterGroupMember::OpenTeam(const Value&)
{
    SystemOpenUtil::OpenPanel(FunctionId::ownTeam);
}

void InterGroupMember::CloseTeam(const Value& param)
{
    // With a parameter only the panel it names is closed; the tabs and the small panels below are
    // left alone.
    if (param)
        return UIManager::Close(param.to<Text>());

    // The exchange sets mAutoGroupTypeID to 0 as it reads it, so a search reopens the window once
    // and the next close is final.
    if (showsTab(FunctionId::ownTeam)) {
        // If the player came here to find a team for an activity, the window opens again, so that
        // he can go on looking.
        if (std::exchange(Global::uiMsgReceive->mAutoGroupTypeID, 0) != 0)
            OpenTeam();
        else
            UIManager::Close("bqmenu");
    } else if (showsTab(FunctionId::findTeam))
        UIManager::Close("bqmenu");

    for (const char* panel : {"teaminvitorpanel", "teamreqlist", "teamsetpanel"})
        // To close a panel makes a sound even if it isn't open, so each change of the map would
        // make three.
        if (UIManager::IsPanelDisplay(panel))
            UIManager::Close(panel);
}

Ref<InterGroupMember> InterGroupMember::CopyTeamMember(const Ref<InterGroupMember>& member)
{
    // Gives a new record, so replacing a field of the copy leaves the member as it was. The member
    // is dereferenced and must not be null.
    return make<InterGroupMember>(*member);
}

}
