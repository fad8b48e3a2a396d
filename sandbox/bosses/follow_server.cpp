/*
 * Keeps a set of followed monsters in the state of each role and answers two requests about it:
 * one asks which bosses of a type are followed, the other adds or removes a boss. In the other
 * direction, tellReturn takes a lair and notifies the players whose set holds its monster. The set
 * stores bare monster ids, so the type of a boss is looked up in the lairs whenever a list is
 * requested.
 */
#include "sandbox/bosses/follow_server.h"

#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "messages/BossAttention.h"
#include "sandbox/bosses/lairs.h"
#include "tables/mapinfoDB.h"
#include "tables/mondefDB.h"

#include <fmt/format.h>

using LogicLibrary::NewBossLogic;

namespace sandbox {

static constexpr int32_t followWindow = 2020;

void FollowServer::onOpen()
{
    answer("bossAttention", 1, &FollowServer::tellFollowed);
    answer("bossAttention", 2, &FollowServer::follow);
}

// The client's notice can't lead to bosses of these kinds, so players are told in the chat.
static bool isToldInChat(const Lair& lair)
{
    return lair.kind->followType == NewBossLogic::TYPE_PowerBoss ||
           lair.kind->followType == NewBossLogic::TYPE_SupremeBoss;
}

void FollowServer::tellReturn(const Lair& lair)
{
    const Text words =
        fmt::format("你关注的{}已在{}现身", JsonDB::Get_mondefDB(lair.monster)->_name,
                    JsonDB::Get_mapinfoDB(lair.map)->_mapname);
    const auto notice = make<BossAttention::Msg_S_C_Boss_Refresh_Notice>();
    notice->nType = lair.kind->followType;
    notice->nBossID = lair.monster;
    for (Session* const player : server().players()) {
        if (!player->role->state<Followed>().monsters.contains(lair.monster))
            continue;
        // Both branches serve the same followers; only the channel differs, and the type of the
        // lair decides it for all of them.
        if (isToldInChat(lair))
            player->alert(words);
        else
            player->replyToWindow(followWindow, 3, notice);
    }
}

void FollowServer::tellFollowed(Session& session,
                                const BossAttention::Msg_C_S_Boss_Attention_State_Req& ask)
{
    const auto all = make<BossAttention::Msg_S_C_Boss_Attention_State_Res>();
    all->nType = ask.nType;
    // Only followed bosses are listed, so a missing entry means "not followed". A followed id
    // without a lair of the requested type is left out.
    for (const Lair& lair : lairs())
        if (lair.kind->followType == ask.nType &&
            session.role->state<Followed>().monsters.contains(lair.monster)) {
            all->list.add(make<BossAttention::BossAttentionState>());
            all->list.back()->nBossID = lair.monster;
            all->list.back()->nState = 1;
        }
    session.replyToWindow(followWindow, 1, all);
}

void FollowServer::follow(Session& session,
                          const BossAttention::Msg_C_S_Boss_Attention_Action_Req& wish)
{
    std::set<int32_t>& followed = session.role->state<Followed>().monsters;
    const bool isFollowed = wish.nOperate == NewBossLogic::Follow;
    // Any operation other than Follow removes the boss. Since this is a set, following twice or
    // dropping an unfollowed boss changes nothing, and the reply is still sent.
    if (isFollowed)
        followed.insert(wish.nBossID);
    else
        followed.erase(wish.nBossID);
    const auto result = make<BossAttention::Msg_S_C_Boss_Attention_Action_Res>();
    result->nType = wish.nType;
    result->data = make<BossAttention::BossAttentionState>();
    result->data->nBossID = wish.nBossID;
    // The bool becomes 1 or 0, the same 1 that tellFollowed sends for a followed boss.
    result->data->nState = isFollowed;
    session.replyToWindow(followWindow, 2, result);
}

}
