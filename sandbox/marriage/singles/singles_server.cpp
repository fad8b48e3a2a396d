/*
 * Serves the singles window: it lists the unmarried players who are online and stores the
 * manifesto that each of them publishes. A manifesto lives in the state of its role, so what
 * publish writes is what the next offer reads. The icon and the list share the same level from the
 * marriage table, and both leave out the married.
 */
#include "sandbox/marriage/singles/singles_server.h"

#include "config/json_db.h"
#include "engine/base/clock.h"
#include "messages/GameActivity2.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/main_screen/notice_server.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/server/event_time.h"
#include "sandbox/social/friends/friend_server.h"
#include "sandbox/social/gifts/flower_server.h"
#include "sandbox/social/people_server.h"
#include "tables/marriageDB.h"

namespace sandbox {

static constexpr int32_t singlesWindow = 2018;

void SinglesServer::onOpen()
{
    answer("GameActivity", 945, &SinglesServer::offer);
    answer("GameActivity", 946, &SinglesServer::publish);

    // Gives these four characters a manifesto from the start. The result of find is dereferenced
    // unchecked, so they must be known to PeopleServer before this part opens.
    const PeopleServer& people = part<PeopleServer>();
    for (const auto& [role, words] : {std::pair(PeopleServer::Swordsman, "一剑一酒一知己"),
                                      {PeopleServer::Mage, "且听风吟"},
                                      {PeopleServer::Dancer, "为君一舞"},
                                      {PeopleServer::Veteran, "老友不老"}})
        people.find(role)->state<Manifesto>().words = words;
}

void SinglesServer::onLevelChange(Session& session)
{
    // A new level can be the one that makes the player marriageable, so the icon is told anew.
    tellIcon(*session.role);
}

static int32_t marriageableLevel()
{
    return JsonDB::Get_marriageDB(1)->_married_need_level;
}

void SinglesServer::tellIcon(const Role& role) const
{
    const auto icon = make<GameActivity2::S_C_WantFindMatePlayerSmallIcon>();
    icon->nFlag = role.level >= marriageableLevel() && !role.state<Marriage>().isMarried();
    part<PeopleServer>().tell(role.id, windowMessage(singlesWindow, 58, icon));
}

void SinglesServer::offer(Session& session, const GameActivity2::C_S_WantFindMatePanel& wish)
{
    const Role& own = *session.role;
    const auto offer = make<GameActivity2::S_C_WantFindMatePanel>();
    offer->remainTime = eventSecondsLeft(1);
    offer->sDesc = "缘分就在今天，与有缘人打个招呼吧。";
    for (const Role* role : part<PeopleServer>().online()) {
        // The asker never sees himself. The gender matters only if the wish is exactly 1; with
        // another value both genders are listed.
        if (role->id == own.id || role->level < marriageableLevel() ||
            role->state<Marriage>().isMarried() ||
            (wish.bGetOppositeSex == 1 && role->gender == own.gender))
            continue;
        const auto single = make<GameActivity2::WantFindMatePlayerInfo>();
        single->nRoleId = std::to_string(role->id);
        single->sName = role->name;
        single->nCareer = role->job;
        single->nGender = role->gender;
        single->nLevel = role->level;
        single->nHeadBackground = role->state<Looks>().shown(Looks::Frame);
        // Intimacy and friendship are read from the asker's state, as they describe his relation
        // to the listed player; the other fields come from that player.
        single->nIntimacyValue = own.state<Flowers>().intimacy[role->id];
        single->nCE = CharacterServer::fightPower(*role);
        single->nIsFriend = own.state<Relations>().to(role->id) == Relations::Friend;
        single->sManifesto = role->state<Manifesto>().words;
        offer->plyList.add(single);
    }
    session.replyToWindow(singlesWindow, 57, offer);
}

void SinglesServer::publish(Session& session,
                            const GameActivity2::C_S_WantFindMateSetManifesto& manifesto)
{
    session.role->state<Manifesto>().words = manifesto.sManifesto;
    NoticeServer::notice(session, "宣言已发布");
}

}
