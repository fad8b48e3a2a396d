/*
 * Lists players with a box to tick, and acts on the ticked ones. BQUIInit parses the script's text
 * into friendDetail objects and fills the grid with them; later the buttons reach the logic as
 * messages, and it reads the choice back from the rows on display. Show switches between the
 * buttons for adding and those for answering. Adding, agreeing and refusing end by closing the
 * panel, while clearing leaves it open.
 */
#include "social/friends/one_key_add_friends.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "net/features.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

void Friend::DataInject(const Ref<friendDetail>& detail)
{
    const int32_t jobId = BQUtil::ParseInt(detail->job);
    // This label is also where AddSelectFriend and AgreeRequests read the player's name from, so
    // it has to hold the full name. A shortened one would be passed on as it stands.
    nameLebel->setText(detail->name);
    job->setText(Global::GetJobString(jobId));
    job->setColor(Global::GetJobColor(jobId));
    level->setText(detail->level);
}

void Friend::ShowCheck(bool requested)
{
    toggle->node()->setActive(requested);
}

void OneKeyAddFriendsData::Init(const Value& param)
{
    MsgDispatch::SendMsg("oneKeyAddFriends_BQUIInit",
                         ValueMap{{"this", Ref<OneKeyAddFriendsData>(this)}, {"param", param}},
                         true);
}

// clang-format off
void OneKeyAddFriendsData::onCreate() { pairWith("OneKeyAddFriendsLogic", "oneKeyAddFriends_Awake"); }
void OneKeyAddFriendsData::ShowRequest() { tellLogic("oneKeyAddFriends_ShowRequest"); }
void OneKeyAddFriendsData::AddSelectFriend() { tellLogic("oneKeyAddFriends_AddSelectFriend"); }
void OneKeyAddFriendsData::AgreeRequests() { tellLogic("oneKeyAddFriends_AgreeRequests"); }
void OneKeyAddFriendsData::RefuseRequests() { tellLogic("oneKeyAddFriends_RefuseRequests"); }
void OneKeyAddFriendsData::ClearRequests() { tellLogic("oneKeyAddFriends_ClearRequests"); }
void OneKeyAddFriendsData::Close() { UIManager::Close("onekeyaddfriendspanel"); }
// clang-format on

namespace LogicLibrary {

OneKeyAddFriendsLogic::OneKeyAddFriendsLogic() : ViewLogic("oneKeyAddFriends_Awake") {}

void OneKeyAddFriendsLogic::bind()
{
    listenToView("oneKeyAddFriends_BQUIInit", &OneKeyAddFriendsLogic::BQUIInit);
    listenToView("oneKeyAddFriends_ShowRequest", &OneKeyAddFriendsLogic::ShowRequest);
    listenToView("oneKeyAddFriends_AddSelectFriend", &OneKeyAddFriendsLogic::AddSelectFriend);
    listenToView("oneKeyAddFriends_AgreeRequests", &OneKeyAddFriendsLogic::AgreeRequests);
    // Refusing goes straight to Close and doesn't look at the ticks.
    listenToView("oneKeyAddFriends_RefuseRequests", &OneKeyAddFriendsLogic::Close);
    listenToView("oneKeyAddFriends_ClearRequests", &OneKeyAddFriendsLogic::ClearRequests);
}

void OneKeyAddFriendsLogic::BQUIInit(const ValueMap& opening)
{
    // Without a map the grid is left as it was, but the buttons are still set below.
    if (const Value param = opening.get("param"); param.is<ValueMap>())
        showRows(Data->grid, Data->friendBlueprint,
                 StringToDetailList(textOf(param.exact<ValueMap>().get("msg"))),
                 &Friend::DataInject);
    // Each opening starts in the mode for adding, so a script that wants the answer buttons has to
    // call ShowRequest after Init.
    Show(false);
}

List<Ref<friendDetail>> OneKeyAddFriendsLogic::StringToDetailList(const Text& players)
{
    const List<Ref<friendDetail>> details;
    for (const Text& player : StringHelper::SplitString(players, ':')) {
        const List<Text> parts = StringHelper::SplitString(player, '_');
        // "Ann_7_3_45:Bob_1" gives one player, Ann with job 3 and level 45. Bob is skipped for
        // having two parts instead of at least four. The second part is never read and parts after
        // the fourth are ignored, so a "_" within a name would shift the job and level.
        if (player.find("||") != Text::npos || parts.size() < 4)
            continue;
        details.add(make<friendDetail>());
        details.back()->name = parts[0];
        details.back()->job = parts[2];
        details.back()->level = parts[3];
    }
    return details;
}

void OneKeyAddFriendsLogic::ShowRequest()
{
    Show(true);
}

void OneKeyAddFriendsLogic::Show(bool isRequest)
{
    Data->title->setText(isRequest ? Global::GetTip("F_friend_req1")
                                   : Global::GetTip("F_add_friend"));
    // One mode shows the single add button, the other the three answer buttons, never both.
    Data->oneKeyAdd->setActive(!isRequest);
    for (const Ref<Node>& answer : {Data->agree, Data->clear, Data->refuse})
        answer->setActive(isRequest);
}

void OneKeyAddFriendsLogic::AddSelectFriend()
{
    for (const Ref<Friend>& row : shownRows<Friend>(Data->grid))
        if (row->toggle->value())
            callFeature("RankingData", "AddFriend", row->nameLebel->text());
    // Comes after the loop, which still needs the rows of the grid. The panel closes even if
    // nobody was ticked.
    Close();
}

// Hides the view itself too, because closing the panel doesn't reach a view that a script has put
// elsewhere.
void OneKeyAddFriendsLogic::AddFriendsAndCloseGuide()
{
    // Taken before AddSelectFriend, because that closes the panel and Data may no longer lead to
    // the node afterwards. For the same reason the node is checked again before it is hidden.
    const Ref<Node> view = Data->node();
    AddSelectFriend();
    if (view)
        view->setActive(false);
}

void OneKeyAddFriendsLogic::AgreeRequests()
{
    for (const Ref<Friend>& row : shownRows<Friend>(Data->grid))
        if (row->toggle->value())
            AgreeRequest(row->nameLebel->text());
    Close();
}

void OneKeyAddFriendsLogic::AgreeRequest(const Text&) {}

void OneKeyAddFriendsLogic::ClearRequests()
{
    // Asks for zero rows, which empties the grid. Nothing is passed on about the players who were
    // in it.
    showRows(Data->grid, Data->friendBlueprint, 0);
}

void OneKeyAddFriendsLogic::Close()
{
    Data->Close();
}

}
