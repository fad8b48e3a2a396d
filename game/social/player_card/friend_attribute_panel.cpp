/*
 * Runs the card of another player. The view turns its creation, its buttons and a given contact
 * into named messages, and the logic, which bind connects to those names, does the work. A new
 * contact is stored in the logic's fields and shown at once; then the server is asked for the
 * rest, and Info_Player completes the card when the answer comes. The button handlers read the
 * stored fields, so a contact has to be given first. Closing hides the card and leaves those
 * fields as they are.
 */
#include "social/player_card/friend_attribute_panel.h"

#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "messages/Mount.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "social/chat/chat_message.h"
#include "social/friends/contacts.h"
#include "social/player_card/person.h"
#include "social/player_card/player_widgets.h"
#include "ui/color_format_helper.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"

// clang-format off
void FriendAttributePanelData::onCreate() { pairWith("FriendAttributePanelLogic", "FriendAttributePanelData_Awake"); }
void FriendAttributePanelData::GetData(const ValueMap& player) { MsgDispatch::SendMsg("FriendAttributePanelData_GetData", player, true); }
void FriendAttributePanelData::ChaKan_Button() { tellLogic("FriendAttributePanelData_ChaKan_Button"); }
void FriendAttributePanelData::SiLiao_Button() { tellLogic("FriendAttributePanelData_SiLiao_Button"); }
void FriendAttributePanelData::ZuDui_Button() { tellLogic("FriendAttributePanelData_ZuDui_Button"); }
void FriendAttributePanelData::AddFriend_Button() { tellLogic("FriendAttributePanelData_AddFriend_Button"); }
void FriendAttributePanelData::DeleteEnemy_Button() { tellLogic("FriendAttributePanelData_DeleteEnemy_Button"); }
void FriendAttributePanelData::AddBlackList_Button() { tellLogic("FriendAttributePanelData_AddBlackList_Button"); }
void FriendAttributePanelData::QiuHun_Button() { tellLogic("FriendAttributePanelData_QiuHun_Button"); }
// The message is spelled "Songhua", unlike this method. bind listens for the same spelling, so the
// two have to change together.
void FriendAttributePanelData::SongHua_Button() { tellLogic("FriendAttributePanelData_Songhua_Button"); }
void FriendAttributePanelData::KickGuild_Button() { tellLogic("FriendAttributePanelData_KickGuild_Button"); }
void FriendAttributePanelData::ReqDoubleMount_Button() { tellLogic("FriendAttributePanelData_ReqDoubleMount_Button"); }
void FriendAttributePanelData::ClosePanel() { tellLogic("FriendAttributePanelData_ClosePanel"); }
// clang-format on

namespace LogicLibrary {

using Card = FriendAttributePanelLogic;

// Finds the hero's own object on the map and tests the model of his mount. The result is false
// while he has no object there. Needs a live mInterClient.
static bool heroHasSecondSeat()
{
    const InterClient& client = *Global::mInterClient;
    const Ref<InterMsg::InterGhost> hero = client.mMap->mGhosts.get(client.mMainCharacter->mID);
    return hero && Global::IsDoubleMount(hero->GetMountModelID());
}

FriendAttributePanelLogic::FriendAttributePanelLogic() : ViewLogic("FriendAttributePanelData_Awake")
{
}

void FriendAttributePanelLogic::bind()
{
    listen("FriendAttributePanelData_GetData", &Card::GetData);
    listen("FriendAttributePanelData_ChaKan_Button", &Card::ChaKan_Button);
    listen("FriendAttributePanelData_SiLiao_Button", &Card::SiLiao_Button);
    listen("FriendAttributePanelData_ZuDui_Button", &Card::ZuDui_Button);
    listen("FriendAttributePanelData_AddFriend_Button", &Card::AddFriend_Button);
    listen("FriendAttributePanelData_DeleteEnemy_Button", &Card::DeleteEnemy_Button);
    listen("FriendAttributePanelData_AddBlackList_Button", &Card::AddBlackList_Button);
    listen("FriendAttributePanelData_QiuHun_Button", &Card::QiuHun_Button);
    listen("FriendAttributePanelData_Songhua_Button", &Card::Songhua_Button);
    listen("FriendAttributePanelData_KickGuild_Button", &Card::KickGuild_Button);
    listen("FriendAttributePanelData_ReqDoubleMount_Button", &Card::ReqDoubleMount_Button);
    listen("FriendAttributePanelData_ClosePanel", &Card::ClosePanel);
    // None of the view's methods above sends this message; it comes from outside the card.
    listen("FriendAttributePanelData_CloseIfNear", &Card::CloseIfNear);
    // Every answer with a player's details arrives here, also those that another panel asked for,
    // so Info_Player has to compare the role id.
    listen(InterMsg::InterProtocol::cResInfoPlayer, &Card::Info_Player);
}

// Replaces the contact on the card. The name, title and level have to be in the map, while
// "isNear", "igId", "guild" and "guildName" may be missing.
void FriendAttributePanelLogic::GetData(const ValueMap& player)
{
    constexpr int32_t secondLeader = 203;
    mDataparam = player;
    m_Name = textOf(player.at("name"));
    m_type = player.at("title").to<int32_t>();
    m_roleId = Contacts::roleOf(player);
    m_IsNear = player.get("isNear") == Value(true);
    m_igId = textOf(player.get("igId"));

    const Text icon = Contacts::iconOf(player);
    Data->mTouXiang->setSpriteName(icon.empty() ? "head" : icon);
    Data->mTouXiangBg->setSpriteName(Global::GetPlayerHeadIconBgName(Contacts::frameOf(player)));
    Data->mLevel->setText(bareLevelText(player.at("level").to<int32_t>()));
    // The contact doesn't tell whether the player is married. Without this the text of the player
    // shown before would stay until Info_Player runs.
    Data->mMarryState->setText({});
    showRelation();
    showGuild();
    Data->mDoubleMount_Button->setActive(!m_igId.empty() && heroHasSecondSeat());
    Data->mTiChu_Button->setActive(player.get("guild") == Value(true) &&
                                   hasPermission(secondLeader));
    // Has to follow the setActive calls, because it counts the buttons that are active.
    fitButtons();

    // The same card serves one contact after another. Without the stop, each new contact would add
    // one more routine that watches the connection.
    Data->stopRoutines();
    Data->startRoutine(CheckIfOutLine());
    Global::mInterClient->InfoPlayer(m_roleId, m_Name);
}

// Shows m_type as a coloured word and sets the captions of the three relation buttons. The
// captions use the same tests as the button handlers: where the relation already exists, the
// caption differs and a press ends it.
void FriendAttributePanelLogic::showRelation()
{
    const Text red = ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::red_light_4);
    const Text green = ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::green_lihgt_6);
    const Map<int32_t, Text> relations{
        {Contacts::stranger,
         ColorFormatHelper::GetDefaultColorHex() + Global::GetTip("F_A_P_L_10948")},
        {Contacts::blacklist, Global::GetTip("F_A_P_L_10955", red)},
        {Contacts::enemy, Global::GetTip("F_A_P_L_10953", red)},
        {Contacts::friends, Global::GetTip("F_A_P_L_10951", green)},
    };
    Data->mRelation->setText(relations.get(m_type));
    // The colour code is put in front after the shortening, so GetShortName gets the bare name.
    Data->mName->setText((m_type == Contacts::stranger ? "[FF0D07]" : "") +
                         StringHelper::GetShortName(m_Name));

    Data->mfriend->setText(m_type == Contacts::friends ? Global::GetTip("F_A_P_L_10952")
                                                       : Global::GetTip("F_add_friend"));
    Data->mEnemy->setText(m_type == Contacts::enemy ? Global::GetTip("F_A_P_L_10954")
                                                    : Global::GetTip("F_A_P_L_10949"));
    Data->BlackList->setText(m_type == Contacts::blacklist ? Global::GetTip("F_A_P_L_10956")
                                                           : Global::GetTip("F_A_P_L_10950"));
}

// A chat line doesn't name the speaker's guild, so the guild stays hidden until the player's
// details have come.
void FriendAttributePanelLogic::showGuild()
{
    const Value guild = mDataparam.get("guildName");
    // For a contact from the chat without "guildName" this is false: the guild label is hidden and
    // the marriage label goes to y = 109. Once Info_Player has stored the guild, it is true and
    // the label returns to 85.
    const bool isKnown = guild || mDataparam.get("isChat") != Value(true);
    const Text name = StringHelper::GetShortName(textOf(guild));
    Data->mGongHuiName->node()->setActive(isKnown);
    Data->mGongHuiName->setText(name.empty() ? Global::GetTip("F_Z_S_P_3") : name);

    const Ref<Node> marriage = Data->mMarryState->node();
    marriage->setLocalPosition({marriage->localPosition().x, isKnown ? 85.f : 109.f, 0});
}

// Fits the background to the optional buttons, adding 46 for each started pair. With three active
// buttons (3 + 1) / 2 gives 2, so the height is 270 + 92 = 362; with none it stays 270. The
// collider is fitted after the height is set, so that it takes the new size.
void FriendAttributePanelLogic::fitButtons()
{
    int32_t optional = 0;
    for (const Ref<Node>& button : {Data->mQiuHun_Button, Data->mSongHua_Button,
                                    Data->mTiChu_Button, Data->mDoubleMount_Button})
        optional += button->active();
    Data->mBg->setHeight(270 + 46 * ((optional + 1) / 2));
    Data->mBg->fitCollider();
    Data->mButtonGrid->reposition();
}

void FriendAttributePanelLogic::Info_Player(const ValueMap& details)
{
    // An answer may belong to a contact shown earlier or to another panel's request. Without this
    // test it would overwrite the card with somebody else's details.
    if (details.get("role_id") != Value(m_roleId))
        return;
    const auto number = [&](const char* key) { return details.at(key).to<int32_t>(); };
    showPortrait(
        Data->mTouXiang, Data->mTouXiangBg,
        {number("head_icon_id"), number("head_background_id"), number("gender"), number("job")});
    Data->mLevel->setText(bareLevelText(number("level")));
    // showGuild reads the guild from mDataparam, so it is stored there first. SiLiao_Button later
    // hands the same map to the private chat.
    mDataparam.set("guildName", details.at("guild"));
    showGuild();

    // A mate's role id of 0 means that the player isn't married.
    const bool isMarried = details.at("ullMateRoleId").to<int64_t>() > 0;
    Data->mMarryState->setText(isMarried ? Global::GetTip("F_A_P_L_10961")
                                         : Global::GetTip("F_A_P_L_10962"));
    // Only an unmarried player can get a proposal. This changes the number of active buttons, so
    // the card is fitted again.
    Data->mQiuHun_Button->setActive(!isMarried);
    fitButtons();
}

// Compares the titles as numbers: with needTitle 203 a title of 203 is enough and 202 isn't.
// Without a connection nobody has permission.
bool FriendAttributePanelLogic::hasPermission(int32_t needTitle)
{
    return Global::mInterClient && Global::mInterClient->mMainCharacter->mGuildTitle >= needTitle;
}

void FriendAttributePanelLogic::ChaKan_Button()
{
    ClosePanel();
    Contacts::showDetails(m_roleId, m_Name, m_type);
}

void FriendAttributePanelLogic::SiLiao_Button()
{
    ClosePanel();
    UIManager::Close("chatpanel");
    ChatMessage::OpenPrivatePanel(mDataparam);
}

void FriendAttributePanelLogic::ZuDui_Button()
{
    ClosePanel();
    Global::mInterClient->InviteGroup(m_roleId);
}

// Ends the friendship after a question, or asks for it without one. The other two relation buttons
// do the reverse: they ask before the relation starts and end it at once.
void FriendAttributePanelLogic::AddFriend_Button()
{
    if (m_type == Contacts::friends)
        changeRelation(Contacts::ended, Global::GetTip("Friend_Tips_3"));
    else
        changeRelation(Contacts::friends);
}

void FriendAttributePanelLogic::DeleteEnemy_Button()
{
    if (m_type == Contacts::enemy)
        changeRelation(Contacts::ended);
    else
        changeRelation(Contacts::enemy, Global::GetTip("Friend_Tips_2"));
}

void FriendAttributePanelLogic::AddBlackList_Button()
{
    if (m_type == Contacts::blacklist)
        changeRelation(Contacts::ended);
    else
        changeRelation(Contacts::blacklist, Global::GetTip("Friend_Tips_1"));
}

// Changes the relation, after a question if there is one. The role id is kept, because the card may
// show somebody else by the time the player answers.
void FriendAttributePanelLogic::changeRelation(int32_t relation, const Text& question)
{
    // The connection is looked up when the player answers, not when he presses the button.
    const Callback<> send = [role = m_roleId, relation] {
        Global::mInterClient->FriendChange(role, relation);
    };
    ClosePanel();
    // The default question is empty, which sends the change at once.
    if (question.empty())
        send();
    else
        ask(question, send);
}

// If MARRIED_SET is "1", only a friend can get a proposal. The notice returns before ClosePanel,
// so the card stays open in that case.
void FriendAttributePanelLogic::QiuHun_Button()
{
    if (Global::GetGlobalConfig("MARRIED_SET") == "1" && m_type != Contacts::friends)
        return Global::Alert("MARRIED_NEED_FRIENDTIP", true);
    ClosePanel();
    Person{.role = m_roleId, .name = m_Name}.openProposal();
}

void FriendAttributePanelLogic::Songhua_Button()
{
    ClosePanel();
    Person{.role = m_roleId, .name = m_Name}.openFlowerGiving();
}

// Unlike the other buttons, this one leaves the card open behind the question; KickGuild closes it
// after consent. The role id is copied, because GetData may have put another contact into m_roleId
// by then.
void FriendAttributePanelLogic::KickGuild_Button()
{
    const Ref<TipParam> question =
        ask(Global::GetTip("F_A_P_L_10958"), {Data, [this, role = m_roleId] { KickGuild(role); }});
    question->Width = 468;
    question->Height = 330;
}

void FriendAttributePanelLogic::KickGuild(int64_t role)
{
    constexpr int32_t noMember = 200, allMembers = 101;
    ClosePanel();
    const Ref<InterClient> client = Global::mInterClient;
    // The connection may have ended while the question was open.
    if (!client)
        return;
    client->ChangeGuildMemberTitle(client->mMainCharacter->mGuildName, role, 0, noMember);
    // Asks for the members after the change of title, so that the list can already reflect it.
    client->ListGuildMember(client->mMainCharacter->mGuildName, allMembers);
}

// Offers the player the second seat on the hero's mount. The conditions are tested again, because
// since GetData the player may have left the map and the hero may have changed his mount. The card
// closes in any case, and a missing second seat ends the request without a notice.
void FriendAttributePanelLogic::ReqDoubleMount_Button()
{
    ClosePanel();
    // Tested before the id is parsed, so that ParseUInt never gets an empty text.
    if (m_igId.empty())
        return Global::Alert("F_A_P_L_10960", true);
    if (!Global::mInterClient->mMap->mGhosts.has(BQUtil::ParseUInt(m_igId)))
        return Global::Alert("F_A_P_L_10959", true);
    if (!heroHasSecondSeat())
        return;
    const auto offer = make<Mount::Msg_C2S_Mount_Notify_Love>();
    offer->strTargetRoleID = std::to_string(m_roleId);
    Global::SendLuaMsg("mount", 200, offer);
}

// Closes the card if its contact was given with "isNear"; a card opened from elsewhere, such as by
// Person::openCard, stays.
void FriendAttributePanelLogic::CloseIfNear()
{
    if (m_IsNear)
        ClosePanel();
}

// Hides the node without destroying it and doesn't touch the contact. Handlers can therefore call
// this first and still use m_roleId and m_Name.
void FriendAttributePanelLogic::ClosePanel()
{
    Data->node()->setActive(false);
    UIManager::RemoveOtherPanelLayer(Data->node());
}

// Waits before the first test, then looks once a second, so the card closes up to about a second
// after the connection is gone. Real seconds don't depend on the speed of the game's clock.
Routine FriendAttributePanelLogic::CheckIfOutLine()
{
    do
        co_await realSeconds(1);
    while (Global::mInterClient);
    ClosePanel();
}

}
