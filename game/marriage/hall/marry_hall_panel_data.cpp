/*
 * Runs one list with three tabs: the notices of the hall, the people the player follows, and his
 * followers. Choosing a tab empties the list and asks the server, and the reply fills it through
 * an event. A reply can arrive after the player has moved on, so the handlers check the current
 * tab before they touch the list. The notices are kept in the panel, which lets the result of
 * following somebody change a single one without asking for them all again.
 */
#include "marriage/hall/marry_hall_panel_data.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/scroll.h"
#include "marriage/couple/marry_system_logic.h"
#include "marriage/hall/marry_edit_chat_panel_data.h"
#include "messages/CommonSpace.h"
#include "messages/MarrySystem.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "ui/kit/long_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using LogicLibrary::MarrySystemLogic;

void MarryHallPanelData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyCharmChange, &MarryHallPanelData::cNotifyCharmChange);
    listen(MarrySystemLogic::UPDATE_HALL_DATA, &MarryHallPanelData::UpdateHallData);
    listen(MarrySystemLogic::UPDATE_CONCERN_DATA, &MarryHallPanelData::UpdateHallItemData);
    listen(MarrySystemLogic::UPDATE_RELATION_DATA, &MarryHallPanelData::UpdateRelationData);
    // A change among friends can alter the next step offered in a row, so the current tab is asked
    // for again.
    listen(InterMsg::InterProtocol::cResFriendChange, &MarryHallPanelData::askForPeople);
}

void MarryHallPanelData::onStart()
{
    name_lbl->setText(StringHelper::GetShortName(world::self()->mName));
    cNotifyCharmChange();
    HallClick();
}

void MarryHallPanelData::cNotifyCharmChange()
{
    charm_lbl->setText(std::to_string(world::self()->mWeekCharm));
}

void MarryHallPanelData::HallClick()
{
    choose(Notices, "Z_H_X_X");
}

void MarryHallPanelData::MyConcernClick()
{
    choose(Followed, "M_H_P_D_1");
}

void MarryHallPanelData::MyFanClick()
{
    choose(Followers, "M_H_P_D_1");
}

void MarryHallPanelData::choose(Tab chosen, const Text& column)
{
    // The tab is set before anything is asked, because both the request and the check of the reply
    // depend on it.
    tab = chosen;
    markTabs(tabs, chosen);
    zhenghunInfo_lbl->setText(Global::GetTip(column));
    // An empty list removes the rows of the previous tab until the reply comes.
    showLongRows(item_grid, marryHallItem_pref, List<Ref<MarrySystem::SeekingInfo>>(),
                 &MarryHallItemData::SetData);
    item_sv->resetPosition();
    // Whether the new tab is empty isn't known yet, so the words for an empty list are cleared
    // too.
    nullItem_lbl->setText({});
    askForPeople();
}

void MarryHallPanelData::askForPeople()
{
    if (tab == Notices)
        return Global::SendLuaMsg("marrySystem", 101, nullptr);
    const auto request = make<MarrySystem::C_S_Relationship_Panel>();
    // The value of the tab doubles as the relation type in the message, so the two must keep the
    // same numbers.
    request->nRelationType = tab;
    Global::SendLuaMsg("marrySystem", 108, request);
}

void MarryHallPanelData::UpdateHallData(const Ref<MarrySystem::S_C_MarriageSeekingPanel>& hall)
{
    if (tab != Notices)
        return;
    notices = hall->listInfo;
    // Rows and UpdateHallItemData read PlayerInfo without a check, so notices lacking it have to
    // go first.
    notices.removeIf([](const auto& notice) { return !notice->PlayerInfo; });
    notices.sort([](const auto& left, const auto& right) {
        // The sort wants a plain "comes before". Equal notices give 0, which is not below 0, so
        // neither precedes the other.
        return MarrySystemLogic::SortHallFunc(left, right) < 0;
    });
    showNotices();
}

void MarryHallPanelData::showNotices()
{
    showLongRows(item_grid, marryHallItem_pref, notices, &MarryHallItemData::SetData);
    nullItem_lbl->setText(notices.empty() ? Global::GetTip("M_H_P_2") : "");
}

void MarryHallPanelData::UpdateHallItemData(
    const Ref<MarrySystem::S_C_Attention_Somebody>& followed)
{
    // Results 0 to 2 are the steps of MarryHallItemData. A result of 1 turns the follow button
    // into the one for befriending, while 3 leaves the notice unchanged.
    constexpr int32_t lastStep = 2;  // higher results name no button
    if (followed->nButtonResult < 0 || followed->nButtonResult > lastStep)
        return;
    // The loop doesn't stop at the first match, so several notices of one player would all change.
    for (const Ref<MarrySystem::SeekingInfo>& notice : notices)
        if (notice->PlayerInfo->strRoleID == std::to_string(followed->ullRoleId))
            notice->nIsFriend = followed->nButtonResult;
    if (tab == Notices)
        showNotices();
}

void MarryHallPanelData::UpdateRelationData(const Ref<MarrySystem::S_C_Relationship_Panel>& people)
{
    // Drops a late reply for the other relation, and also one that comes while the notices are
    // shown.
    if (tab != people->nRelationType)
        return;
    showLongRows(item_grid, marryFanItem_pref, people->listRelationship,
                 [type = people->nRelationType](MarryFanItemData& row,
                                                const Ref<MarrySystem::Relationship_Data>& person) {
                     row.SetData(type, person);
                 });
    const Text nobody = tab == Followed ? "MARRY_NONE1" : "MARRY_NONE2";
    nullItem_lbl->setText(people->listRelationship.empty() ? Global::GetTip(nobody) : "");
}

void MarryHallPanelData::FlowerClick()
{
    UIManager::Open("marryeditchatpanel", LogicLibrary::MarryChatType::Flower);
}

void MarryHallPanelData::ConcernClick()
{
    UIManager::Open("marryeditchatpanel", LogicLibrary::MarryChatType::Concern);
}

void MarryHallPanelData::SeekMarriageClick()
{
    const int32_t status = world::self()->GetMarriageStatus();
    // Engaged and married players are turned away here, while a divorced one may look for a
    // partner again.
    if (status != MarrySystemLogic::Single && status != MarrySystemLogic::Divorced)
        return Global::Alert("ALERT_MARRY_GET_MARRIED_ALREADY", true);
    UIManager::Open("marryeditnoticepanel");
}
