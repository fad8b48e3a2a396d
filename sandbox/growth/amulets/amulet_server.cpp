/*
 * Keeps the talisman level of a role and answers its window. A raise and a sale both pay through
 * take, whose result decides whether anything changes. Both end with show, so the window gets
 * level and points again even after a refusal.
 */
#include "sandbox/growth/amulets/amulet_server.h"

#include "config/json_db.h"
#include "messages/amulet.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "tables/achieve_amuletDB.h"
#include "tables/buy_achieve_pointDB.h"
#include "ui/kit/attribute_lines.h"

namespace sandbox {

static constexpr int32_t amuletWindow = 93, achievementPoints = 19021;

// Has to run after a change of level, since it reads the level from the role. A level without a
// row in the table counts as no power.
static void enterAmuletPower(const Role& role)
{
    const auto level = JsonDB::achieve_amuletDBDict.get(role.state<Amulet>().level);
    role.state<FeaturePowers>().byFeature["amulet"] =
        level ? Attributes(level->_attribute).fightPower() : 0;
}

void AmuletServer::onOpen()
{
    answer("achieveAmulet", 100, &AmuletServer::show, Request::Form::Blank);
    answer("achieveAmulet", 200, &AmuletServer::raise, Request::Form::Blank);
    answer("achieveAmulet", 300, &AmuletServer::sell);
}

void AmuletServer::makeVeteran(Role& role)
{
    role.state<Amulet>().level = 2;
    enterAmuletPower(role);
}

void AmuletServer::onEnter(Session& session)
{
    tellLevel(session);
}

bool AmuletServer::hasWork(const Role& role)
{
    // There is no next row at the highest level, so no red point appears there.
    const auto next = JsonDB::achieve_amuletDBDict.get(role.state<Amulet>().level + 1);
    return next && role.state<Belongings>().count(achievementPoints) >= next->_need_ach_point;
}

// Sends the level alone, as reply 2. It goes out on entering and after a raise, whereas show
// answers the window with reply 1.
void AmuletServer::tellLevel(Session& session)
{
    const auto level = make<amulet::S_C_SendAmuletLevel>();
    level->achAmuletLvl = session.role->state<Amulet>().level;
    session.replyToWindow(amuletWindow, 2, level);
}

void AmuletServer::show(Session& session)
{
    const auto state = make<amulet::S_C_Amuletpreview>();
    state->achAmuletLvl = session.role->state<Amulet>().level;
    state->ownedAchPoint = int32_t(session.role->state<Belongings>().count(achievementPoints));
    session.replyToWindow(amuletWindow, 1, state);
}

void AmuletServer::raise(Session& session)
{
    int32_t& level = session.role->state<Amulet>().level;
    // The price stands in the row of the level to be reached: going from 1 to 2 costs what row 2
    // says.
    const auto next = JsonDB::achieve_amuletDBDict.get(level + 1);
    if (next && take(session, achievementPoints, next->_need_ach_point)) {
        // The level is a reference into the role's state. It must rise before the power is
        // computed, or the power would be that of the former level.
        ++level;
        enterAmuletPower(*session.role);
        part<CharacterServer>().tellAttributes(session);
        tellLevel(session);
    } else
        session.refuse("成就点不足");
    show(session);
}

void AmuletServer::sell(Session& session, const amulet::C_S_BuyAchievePoint& wish)
{
    // The client names only the index of an offer. Price and amount come from the table.
    const auto offer = JsonDB::buy_achieve_pointDBDict.get(wish.index);
    if (offer && take(session, ItemType::diamonds, offer->_price))
        give(session, achievementPoints, offer->_num);
    else
        session.refuse("钻石不足");
    show(session);
}

}
