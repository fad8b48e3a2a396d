/*
 * Gathers what different messages tell of a player into one Person and opens the panels that deal
 * with him. The three makers fill the fields from their own kind of record, and contact turns the
 * result into the map that the card and the private chat read. Flower giving and the proposal need
 * just the role id and the name, so a Person with those two fields is enough for them.
 */
#include "social/player_card/person.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/CommonSpace.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/chat.h"
#include "protocol/records/ghost.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "social/chat/chat_message.h"
#include "social/friends/contacts.h"
#include "social/player_card/marry_propose_param.h"
#include "social/player_card/ranked_player_card.h"

Person Person::of(const CommonSpace::PlayerFacadeInfo& player)
{
    return {.role = BQUtil::ParseInt64(player.strRoleID),
            .name = Text(player.strRoleName),
            .level = player.nLevel,
            .portrait = {player.nHeadId, player.nHeadBgId, player.nGender, player.nJob}};
}

// Of the three makers only this one fills in the guild; the others leave it empty.
Person Person::of(const InterMsg::InterGhost& player)
{
    return {.role = player.roleID,
            .name = player.mName,
            .level = player.mLevel,
            .portrait = {player.GetHeadIcon(), player.GetFashionIconBg(), player.mGhostGender,
                         player.mGhostJob},
            .guild = player.mGuildName};
}

Person Person::of(const ChatItemParam& line)
{
    return {.role = line.roleid,
            .name = line.name,
            .level = line.level,
            .portrait = {line.headIconID, line.headBackgroundID, line.sex, line.job}};
}

// Compares role ids, not names. Needs a live mInterClient.
bool Person::isHero() const
{
    return role == Global::mInterClient->mMainCharacter->roleID;
}

ValueMap Person::contact() const
{
    const ValueMap known = Contacts::relations().get(role);
    // A player without a title among the known relations counts as a stranger. "isNear" is false,
    // so the card's CloseIfNear leaves it open.
    const ValueMap contact{{"ullRoleID", role},
                           {"name", name},
                           {"title", Contacts::number(known, "title").value_or(Contacts::stranger)},
                           {"level", level},
                           {"job", portrait.job},
                           {"gender", portrait.sex},
                           {"head_icon", portrait.icon},
                           {"head_bg_id", portrait.frame},
                           {"isNear", false}};
    // An unknown guild is left out instead of being stored as an empty text, because the card
    // tests whether the entry is there.
    if (!guild.empty())
        contact.set("guildName", guild);
    return contact;
}

void Person::openCard() const
{
    if (isHero())
        return Global::Alert("U_M_L_11111", true);
    Global::uiMsgReceive->ShowPlayerAttribute(contact());
}

void Person::openPrivateChat() const
{
    ChatMessage::OpenPrivatePanel(contact());
}

// Borrows the parameter type of the ranking details. The fields type and Roletype keep their
// default 0.
void Person::openFlowerGiving() const
{
    const auto receiver = make<Ranking3DDetailData::OpenParam>();
    receiver->roleid = role;
    receiver->playerName = name;
    receiver->rank = -1;
    SystemOpenUtil::OpenPanel(FunctionId::flowers, receiver);
}

void Person::openProposal() const
{
    const auto beloved = make<LogicLibrary::MarryProposeParam>();
    beloved->rollID = role;
    beloved->name = name;
    openFeaturePanel("marryproposepanel", beloved);
}

// Name and level may be missing and are tested here; showPortrait does the same for the icon and
// its frame.
void showPerson(const PersonWidgets& widgets, const Person& person)
{
    showPortrait(widgets.icon, widgets.frame, person.portrait);
    if (widgets.name)
        widgets.name->setText(StringHelper::GetShortName(person.name));
    if (widgets.level)
        widgets.level->setText(Global::GetTotalLevelString(person.level, true));
}
