/*
 * Fills the page for giving flowers: a tabbed list of receivers, the details and 3D figure of the
 * chosen one, the flowers on offer and the news about gifts. Changes to the lists arrive as events
 * and end either in SelectToggleList, which chooses afresh, or in refresh, which tries to keep the
 * choice. Both rebuild the rows first and then call OnMemberItemSelect, which sets currentMem and
 * all that is shown of that player. While reqRoleID is set, the recent tab waits for that player's
 * details instead of choosing somebody.
 */
#include "social/gifts/flower_system_panel_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "actors/panel_models/ui_3d_model_mgr.h"
#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/widgets/scroll.h"
#include "messages/CommonSpace.h"
#include "messages/FlowerSystem.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/social.h"
#include "social/friends/contacts.h"
#include "social/player_card/person.h"
#include "social/player_card/ranked_player_card.h"
#include "tables/flower_systemDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/interface_root.h"
#include "ui/rows/pub_power.h"
#include "world/map/own_guild.h"

using LogicLibrary::FlowerMember;
using Members = List<Ref<FlowerMember>>;

namespace {

// Makes a receiver from the record of a friend or of a guild member. The records differ only in the
// keys of role id, name and power.
Ref<FlowerMember> memberOf(const ValueMap& record, const char* role, const char* name,
                           const char* power)
{
    // A field for which Contacts::number finds nothing counts as 0, so a record without a wing or
    // a frame still makes a receiver. Role id, name and power are read with at() and have no such
    // fallback.
    const auto number = [&](const char* key) { return Contacts::number(record, key).value_or(0); };
    const auto facade = make<CommonSpace::PlayerFacadeInfo>();
    facade->strRoleID = std::to_string(record.at(role).to<int64_t>());
    facade->strRoleName = record.at(name).to<Text>();
    facade->nCE = record.at(power).to<int64_t>();
    facade->nGender = number("gender");
    facade->nJob = number("job");
    facade->nCloth = number("clothID");
    facade->nWeapon = number("weaponID");
    facade->nWing = number("wingID");
    facade->nWeekCharm = number("weekCharm");
    facade->nSumCharm = number("sumCharm");
    facade->nHeadId = number("headIconID");
    facade->nHeadBgId = number("frameID");
    facade->nLevel = number("level");
    const auto member = make<FlowerMember>();
    member->facade = facade;
    return member;
}

Members friends()
{
    const Members members;
    for (const auto& [role, record, _] : Contacts::relations())
        if (Contacts::number(record, "title") == Contacts::friends) {
            const auto member = memberOf(record, "ullRoleID", "name", "comat_effectiveness");
            member->isOnline = Contacts::number(record, "online_state").value_or(0) > 0;
            member->intimacy = Contacts::number(record, "intimacy").value_or(0);
            members.add(member);
        }
    // Sorts downwards by intimacy, then online before offline, then power. A friend with intimacy
    // 50 who is offline stands before one with 40 who is online.
    members.sort([](const auto& a, const auto& b) {
        return std::tuple(a->intimacy, a->isOnline, int64_t(a->facade->nCE)) >
               std::tuple(b->intimacy, b->isOnline, int64_t(b->facade->nCE));
    });
    return members;
}

// Returns the first ten members in the guild's list.
Members guildMembers()
{
    constexpr int32_t most = 10;
    const Members members;
    const Ref<InterMsg::InterGuild> guild = OwnGuild::record();
    if (!guild)
        return members;
    for (const auto& [name, record, _] : guild->mRealMembers) {
        // The limit applies before the sorting below, so the list holds the first ten of the
        // record and not the ten strongest. The player himself is skipped further down and takes
        // up none of the ten places.
        if (members.size() == most)
            break;
        const auto member = memberOf(record, "rollid", "nick_name", "power");
        if (member->role() == Global::mInterClient->mMainCharacter->roleID)
            continue;
        member->isOnline = record.at("online").to<int32_t>() > 0;
        member->title = record.at("title").to<int32_t>();
        members.add(member);
    }
    // The higher title number comes first, and power decides only between equal titles: title 3
    // with power 100 stands before title 2 with power 900.
    members.sort([](const auto& a, const auto& b) {
        return std::pair(a->title, int64_t(a->facade->nCE)) >
               std::pair(b->title, int64_t(b->facade->nCE));
    });
    return members;
}

}

void FlowerSystemPanelData::onCreate()
{
    using Id = InterMsg::InterProtocol;
    logic = ModelManager::Get<LogicLibrary::FlowerSystemLogic>();
    listen(LogicLibrary::FlowerSystemLogic::UPDATE_GIVEN_EVENT,
           &FlowerSystemPanelData::UpdateGivenEvent);
    listen(99, 5, &FlowerSystemPanelData::UpdateGivenMemData);
    listen(Id::cResInfoPlayer, &FlowerSystemPanelData::cResInfoPlayer);
    // The friend and guild lists are read anew from their records on each call of membersOf, so
    // after such news it is enough to rebuild the view.
    for (const int32_t news : {Id::cResFriendChange, Id::cResListGuildMember,
                               Id::cNotGuildStateChange, int32_t(LocalMsgType::DELETE_FRIEND)})
        listen(news, &FlowerSystemPanelData::refresh);
    listen(Id::cNotifyCharmChange, &FlowerSystemPanelData::askEvents);
    askEvents();
    if (!OwnGuild::name().empty())
        OwnGuild::ask();
}

void FlowerSystemPanelData::askEvents()
{
    Global::SendLuaMsg("flower", 100, nullptr);
}

void FlowerSystemPanelData::Init(const Value& param)
{
    // With another kind of parameter reqRoleID stays 0, and the page starts on the first tab that
    // has players.
    if (!param.is<Ref<Ranking3DDetailData::OpenParam>>())
        return;
    const auto wanted = param.exact<Ref<Ranking3DDetailData::OpenParam>>();
    // Set before the request goes out, because cResInfoPlayer drops an answer that doesn't match
    // it.
    reqRoleID = wanted->roleid;
    Global::mInterClient->InfoPlayer(wanted->roleid, wanted->playerName);
}

void FlowerSystemPanelData::onStart()
{
    const List<Ref<flower_systemDB>> flowers = JsonDB::flower_systemDBDict.values();
    showRows(flowerItem_grid, flowerItem_pref, flowers,
             [this](FlowerItemData& row, const Ref<flower_systemDB>& flower) {
                 row.SetData(flower);
                 row.given = {this, &FlowerSystemPanelData::OnFlowerItemSelect};
             });
    // This choice isn't the player's own, so hasChosenTab stays false and refresh may still move
    // to another tab when a list fills.
    SelectToggleList(firstFilledTab());
}

int32_t FlowerSystemPanelData::firstFilledTab() const
{
    int32_t first = RECENT_TYPE_ID;
    // Stops at the guild tab without looking into it, so the return below checks the last tab. If
    // recent and friends are empty, first becomes 3, and an empty guild then leads back to 1. With
    // an awaited player the loop doesn't run and the recent tab is returned, since his details
    // will be added there.
    while (!reqRoleID && first < UNION_TYPE_ID && membersOf(first).empty())
        ++first;
    return membersOf(first).empty() ? RECENT_TYPE_ID : first;
}

void FlowerSystemPanelData::chooseTab(int32_t tab)
{
    // From now on refresh stays on this tab even if it is empty, rather than jump to the first
    // filled one.
    hasChosenTab = true;
    SelectToggleList(tab);
}

Members FlowerSystemPanelData::membersOf(int32_t tab) const
{
    // The recent tab hands out the members that the logic keeps, while the other two make new
    // objects on each call. The same friend from two calls is therefore equal by role id but not
    // by reference.
    switch (tab) {
    case FRIEND_TYPE_ID: return friends();
    case UNION_TYPE_ID: return guildMembers();
    default: return logic->givenMemData;
    }
}

// Opens a tab and chooses its first player. If the window was opened for somebody whose details
// haven't come yet, nobody is chosen, so that a quick tap doesn't give flowers to another player.
void FlowerSystemPanelData::SelectToggleList(int32_t tab)
{
    currentToggleID = tab;
    // Tab ids start at 1 and the sprites at 0, so the guild tab, 3, marks sprite 2.
    markTabs(tabs, tab - 1);
    const Members members = membersOf(tab);
    const bool isAwaited = reqRoleID && tab == RECENT_TYPE_ID;
    currentMem = members.empty() || isAwaited ? nullptr : members[0];
    // The rows must stand before the selection, which looks among them for the place of the mark.
    showMembers();
    infoItem_sv->resetPosition();
    OnMemberItemSelect(currentMem);
}

void FlowerSystemPanelData::showMembers()
{
    const Members members = membersOf(currentToggleID);
    showRows(infoItem_grid, flowerMemberItem_pref, members,
             [this](FlowerMemberItemData& row, const Member& member) {
                 row.SetData(member);
                 row.chosen = {this, &FlowerSystemPanelData::OnMemberItemSelect};
             });
    // This node also serves as memory: refresh reads it to learn whether the list was empty when
    // it was last built.
    noPlayerInfo_go->setActive(members.empty());
}

void FlowerSystemPanelData::refresh()
{
    // Must be asked before showMembers, which overwrites the node's state. An empty list had no
    // choice to keep, so the tab is opened as if for the first time.
    if (noPlayerInfo_go->active())
        return SelectToggleList(hasChosenTab ? currentToggleID : firstFilledTab());
    const int64_t role = currentMem ? currentMem->role() : 0;
    showMembers();
    Member stays;
    // Finds the chosen player again by role id, so that currentMem takes the new object with its
    // current data. If no member matches, stays is null and the details are hidden.
    for (const Member& member : membersOf(currentToggleID))
        if (member->role() == role)
            stays = member;
    OnMemberItemSelect(stays);
}

void FlowerSystemPanelData::OnMemberItemSelect(const Member& member)
{
    currentMem = member;
    // Null is a valid choice: it hides the mark, the details, the figure and the power, and leaves
    // currentMem null, so that WatchClick does nothing.
    infoSelect_go->setActive(bool(member));
    chosen_go->setActive(bool(member));
    model_go->node()->setActive(bool(member));
    power_tf->setActive(bool(member));
    if (!member)
        return;
    // Compares role ids, because the row and the chosen member can be different objects for one
    // player.
    for (const auto& row : shownRows<FlowerMemberItemData>(infoItem_grid))
        if (row->member->role() == member->role())
            infoSelect_go->setPosition(row->node()->position());

    const CommonSpace::PlayerFacadeInfo& looks = *member->facade;
    name_lbl->setText(StringHelper::GetShortName(looks.strRoleName));
    charm_lbl->setText(std::to_string(looks.nWeekCharm));
    // The power display is made at the first choice and then reused, so later choices only set its
    // number.
    if (!pubPowerData)
        pubPowerData = InterfaceRoot::current()->AddPubPower(power_tf, looks.nCE);
    pubPowerData->SetPower(looks.nCE, false);

    const std::array<int64_t, 5> figure{member->role(), looks.nJob, looks.nGender, looks.nCloth,
                                        looks.nWeapon};
    // Stores the new figure and compares the old one, so the model is loaded only when the role or
    // one of the four looks differs. A refresh that finds new charm but the same clothes stops
    // here. Name, charm and power must stay above this line, or they would miss such a change.
    if (std::exchange(shownFigure, figure) == figure)
        return;
    if (!ui3DModel)
        ui3DModel = UI3DModelMgr::instance()->Pool(model_go->node());
    const auto sculpt = modelOn(model_go, UI3DModelMgr::FlowerSystem);
    // The looks have to be complete before LoadClothModel, which gets them through sculpt.
    sculpt->job = looks.nJob;
    sculpt->gender = looks.nGender;
    sculpt->clothID = looks.nCloth;
    sculpt->lWeaponID = looks.nWeapon;
    ui3DModel->LoadClothModel(sculpt);
}

void FlowerSystemPanelData::cResInfoPlayer(const ValueMap& details)
{
    // Details can also come for other players. With reqRoleID at 0 nobody is awaited, and each
    // answer is ignored.
    if (!reqRoleID || details.at("role_id").to<int64_t>() != reqRoleID)
        return;
    const auto player = Global::GetMiniPlayer(details.at("player_id").to<uint32_t>());
    if (!player)
        return;
    const auto facade = make<CommonSpace::PlayerFacadeInfo>();
    // Takes the id and ends the waiting in one step. This has to happen before SelectToggleList
    // below, which chooses nobody on the recent tab while reqRoleID is set.
    facade->strRoleID = std::to_string(std::exchange(reqRoleID, 0));
    facade->strRoleName = player->mName;
    facade->nGender = player->mGhostGender;
    facade->nJob = player->mGhostJob;
    facade->nCloth = player->mCloth;
    facade->nWeapon = player->mWeapon;
    facade->nWing = player->mWing;
    facade->nCE = player->mAllce;
    facade->nWeekCharm = player->mWeekCharm;
    facade->nSumCharm = player->mSumCharm;
    facade->nHeadId = player->GetHeadIcon();
    facade->nHeadBgId = player->GetFashionIconBg();
    facade->nLevel = player->mLevel;
    const auto member = make<FlowerMember>();
    member->facade = facade;
    logic->AddRecentMember(member);
    // On another tab neither branch runs: the player has been added to the recent ones and appears
    // when that tab is opened.
    if (currentToggleID == RECENT_TYPE_ID && currentMem)
        refresh();  // the player has chosen somebody else meanwhile
    else if (currentToggleID == RECENT_TYPE_ID)
        SelectToggleList(RECENT_TYPE_ID);
}

void FlowerSystemPanelData::UpdateGivenEvent(const Ref<FlowerSystem::S_C_SendFlowerPanel>& events)
{
    Text lines;
    // Each message replaces the news as a whole. A null message therefore clears them and shows
    // the sign for no events.
    givers.clear();
    if (events)
        for (const auto& gift : events->listSendInfo) {
            // The key is the full name and not the shortened one, because FlowerEventClick looks
            // up the link's url here. A giver who occurs twice keeps one entry.
            givers.set(gift->strPlayerName, BQUtil::ParseInt64(gift->strRoleId));
            // The line break goes before each line but the first, so two gifts give two lines and
            // no empty one at the end.
            lines += (lines.empty() ? "" : "\n") +
                     Global::GetTip("F_S_P_D_11377", ColorFormatHelper::GetDefaultColorHex(),
                                    "[078707]", Text(gift->strPlayerName),
                                    StringHelper::GetShortName(gift->strPlayerName),
                                    Text(gift->strFlowerName));
        }
    flowerEvent_lbl->setText(lines);
    // Follows setText, because the area that takes taps has to fit the new text.
    flowerEvent_lbl->fitCollider();
    nullEvent_go->setActive(lines.empty());
}

// Notes the receiver's new charm in the records of friends and of the guild, which are older than
// the gift.
static void noteCharm(const CommonSpace::PlayerFacadeInfo& receiver)
{
    const int64_t role = BQUtil::ParseInt64(receiver.strRoleID);
    // Somebody who isn't among the contacts may give an empty record here, which the check in the
    // last loop passes over. A friend who is also in the guild has two records, and both are
    // updated.
    List<ValueMap> records{Contacts::relations().get(role)};
    if (const Ref<InterMsg::InterGuild> guild = OwnGuild::record())
        for (const auto& [name, member, _] : guild->mRealMembers)
            if (member.at("rollid").to<int64_t>() == role)
                records.add(member);
    for (const ValueMap& record : records)
        if (record)
            record.set("weekCharm", int32_t(receiver.nWeekCharm));
}

void FlowerSystemPanelData::UpdateGivenMemData(
    const Ref<FlowerSystem::S_C_GivePlayerInfo>& receiver)
{
    // Comes before the checks, so that an empty answer ends the waiting too.
    giving.answered();
    if (!receiver || !receiver->facadeInfo)
        return;
    // Done even if the player has chosen somebody else since, because the receiver's records are
    // out of date in either case.
    noteCharm(*receiver->facadeInfo);
    if (!currentMem || receiver->facadeInfo->strRoleID != currentMem->facade->strRoleID)
        return;
    // On the recent tab this member is the one that the logic keeps, so the new data also stay in
    // that list.
    currentMem->facade = receiver->facadeInfo;
    charm_lbl->setText(std::to_string(receiver->facadeInfo->nWeekCharm));
}

void FlowerSystemPanelData::RecentClick()
{
    chooseTab(RECENT_TYPE_ID);
}

void FlowerSystemPanelData::FriendClick()
{
    chooseTab(FRIEND_TYPE_ID);
}

void FlowerSystemPanelData::UnionClick()
{
    chooseTab(UNION_TYPE_ID);
}

void FlowerSystemPanelData::WatchClick()
{
    if (currentMem)
        Contacts::showDetails(currentMem->role(), currentMem->facade->strRoleName);
}

// The names in the news are links, which open the player's card.
void FlowerSystemPanelData::FlowerEventClick()
{
    constexpr int32_t unknownJob = 100;
    // The touch is in screen coordinates, while urlAt is asked with a point in the label's own,
    // hence the way through the world.
    const Vec3 touched = flowerEvent_lbl->node()->toLocal(
        Ui::currentCamera()->screenToWorld(Vec3(Ui::currentTouch().position)));
    const Text name = flowerEvent_lbl->urlAt({touched.x, touched.y});
    // A text that isn't a key of givers opens nothing, and at() is asked only for a name that is
    // there.
    if (givers.has(name))
        Person{.role = givers.at(name), .name = name, .portrait = {.job = unknownJob}}.openCard();
}
