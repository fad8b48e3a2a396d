/*
 * Collects the camp's members page by page and shows all known pages as one list. RequestCampNum
 * starts with page 1, GetCampNum stores what comes, and DragFinished asks for the page after
 * nowPage while hasMoreData is set. News of single members changes the stored pages, and
 * showMembers then builds the rows anew from them.
 */
#include "dungeons/side_panel/camp_list_data.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/camp.h"
#include "protocol/records/character.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using InterMsg::InterCampMunber;
using InterMsg::InterProtocol;

static Ref<InterCampMunber> memberOf(const List<Ref<InterCampMunber>>& page, int32_t id)
{
    for (const Ref<InterCampMunber>& member : page)
        if (member->iGameID == id)
            return member;
    return nullptr;
}

void CampNumberData::SetData(const Ref<InterCampMunber>& campData)
{
    constexpr int32_t firstJob = 100, lastJob = 103;
    mName->setText(StringHelper::GetShortName(campData->mName));
    mLevel->setText(std::to_string(campData->level));
    // Any other job leaves the portrait as it was, since there is no sprite name to build for it.
    if (campData->mjob >= firstJob && campData->mjob <= lastJob)
        mTouXiang->setSpriteName(fmt::format("txc{}", campData->mjob));
}

void CampListData::watchCamp()
{
    // This event comes when the player's camp is known.
    listen(LocalMsgType::ZHENYING_SHOW, &CampListData::RequestCampNum);
    listen(InterProtocol::S_C_Page_Team_Member, &CampListData::GetCampNum);
    listen(InterProtocol::S_C_Team_Member_Change, &CampListData::CampChange);
    listen(InterProtocol::S_C_Team_Member_Info_Change_Packet, &CampListData::CampInfoChange);
    listen(InterProtocol::S_C_ChangeName, &CampListData::ChangeMyName);
    // The list can be moved by its bar or by its content, and both ways may reach the end.
    scrollBar->dragFinished.add({this, &CampListData::DragFinished});
    RightDrag->dragFinished.add({this, &CampListData::DragFinished});
}

void CampListData::RequestCampNum()
{
    RightDrag->resetPosition();
    nowPage = 0;
    askForPage(1);
}

void CampListData::askForPage(int32_t page)
{
    // Cleared until an answer comes, so that further drags at the end don't ask for the same page
    // again.
    hasMoreData = false;
    Global::mInterClient->GetCampPage(page);
}

void CampListData::GetCampNum(const Pages& pages)
{
    constexpr int32_t fullPage = 10;
    for (const auto& page : pages) {
        CampDicList.set(page.key, page.value);
        nowPage = page.key;
        // A page of 10 may have a successor, a shorter one is taken as the last. With exactly 20
        // members, page 3 is still asked for.
        hasMoreData |= page.value.size() == fullPage;
    }
    showMembers();
}

void CampListData::CampChange(const ValueMap& change)
{
    const auto page = change.at("page").to<int32_t>();
    const bool hasJoined = change.at("flage").to<int32_t>() != 0;
    // With nowPage at 2, somebody who joins on page 3 is not stored yet. Page 1 is let through
    // even before any page has come, when nowPage is still 0.
    if (hasJoined && page > std::max(nowPage, 1)) {
        hasMoreData = true;  // the new member will come with his page
        return;
    }
    const List<Ref<InterCampMunber>>& members = CampDicList[page];
    const auto member = make<InterCampMunber>();
    member->iGameID = change.at("iGameID").to<int32_t>();
    member->mName = change.at("roleName").to<Text>();
    member->mjob = change.at("iJob").to<int32_t>();
    member->level = change.at("iLevel").to<int32_t>();
    if (!hasJoined)
        members.remove(memberOf(members, member->iGameID));
    else {
        members.add(member);
        // This has to compare before nowPage moves on. If the first member joins on page 1 while
        // nowPage is 0, hasMoreData becomes true and nowPage 1, so a drag can ask for page 2.
        hasMoreData |= page > nowPage;
        nowPage = std::max(nowPage, page);
    }
    showMembers();
}

void CampListData::CampInfoChange(const Pages& pages)
{
    for (const auto& page : pages)
        for (const Ref<InterCampMunber>& news : page.value)
            if (const auto member = memberOf(CampDicList.get(page.key), news->iGameID)) {
                // The stored member is updated in place and keeps his position; news of members
                // who aren't stored is passed over.
                member->mName = news->mName;
                member->mjob = news->mjob;
                member->level = news->level;
            }
    showMembers();
}

void CampListData::ChangeMyName(uint32_t id)
{
    if (!world::isSelf(id))
        return;
    for (const auto& page : CampDicList)
        if (const auto member = memberOf(page.value, int32_t(id))) {
            // The new name is read from the main character, as the event brings only the id.
            member->mName = Global::mInterClient->mMainCharacter->mName;
            return showMembers();
        }
}

void CampListData::DragFinished()
{
    // Slightly below 1, so that a bar which stops just short of the end still counts.
    constexpr float end = 0.99f;
    if (hasMoreData && scrollBar->value() >= end)
        askForPage(nowPage + 1);
}

void CampListData::DestroyPlayer()
{
    CampDicList.clear();
    showMembers();
}

void CampListData::showMembers()
{
    const List<Ref<InterCampMunber>> all;
    for (const auto& page : CampDicList)
        all.addAll(page.value);
    showRows(playerGrid, playerObj, all, &CampNumberData::SetData);
}
