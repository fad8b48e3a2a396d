#include "sandbox/bosses/boss_server.h"

#include "bosses/relay/new_boss_logic.h"
#include "config/json_db.h"
#include "messages/BossAttention.h"
#include "messages/BossStateDis.h"
#include "messages/Bosswindow.h"
#include "messages/WorldBoss.h"
#include "sandbox/combat/monster_server.h"
#include "sandbox/dungeons/dungeon_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/world/map_server.h"
#include "tables/SecretBossDB.h"
#include "tables/mondefDB.h"

#include <fmt/format.h>

using LogicLibrary::NewBossLogic;

// The messages of all kinds are alike on the wire, so those of the world bosses serve for all.
using namespace WorldBoss;

namespace sandbox {

enum BossTalk { allBosses = 1, bossesOfMap, oneOfMap };

static const BossKind& kindOf(const Request& request)
{
    return *std::ranges::find(bossKinds(), request.system, &BossKind::system);
}

static bool tires(const BossKind& kind)
{
    return kind.followType == NewBossLogic::TYPE_WorldBoss;
}

void BossServer::onOpen()
{
    for (const BossKind& kind : bossKinds()) {
        answer(kind.system, 100, &BossServer::tellAll);
        answer(kind.system, 101, &BossServer::enter);
        answer(kind.system, 200, &BossServer::tellMap);
    }
    answer("BossStateDis", 100, &BossServer::tellFallen);
    answer("bossAttention", 1, &BossServer::tellFollowed);
    answer("bossAttention", 2, &BossServer::follow);
    answer(Id::cReqBagUseItem, &BossServer::rest);
}

void BossServer::onEnter(Session& session)
{
    session.role->state<Hunter>().map.clear();
}

void BossServer::tellAll(Session& session, const Request& request)
{
    const BossKind& kind = kindOf(request);
    const auto all = make<Msg_S2C_WorldBoss_Notify_WorldBossInfo>();
    for (const Lair& lair : lairs())
        if (lair.kind == &kind)
            all->WorldBossInfo.add(stateOf(lair));
    if (tires(kind))
        all->wearyValue = strengthOf(session);
    session.replyToWindow(kind.window, allBosses, all);
}

void BossServer::enter(Session& session, const Request& request)
{
    constexpr int32_t sharedLine = 1;
    const BossKind& kind = kindOf(request);
    const int32_t wanted = request.message<Msg_C2S_WorldBoss_Notify_EnterScene>()->nWorldBossID;
    for (const Lair& lair : lairs())
        if (lair.kind == &kind && wanted == (kind.entersByMonster ? lair.monster : lair.id) &&
            paysFee(session, lair))
            return part<DungeonServer>().enter(session, lair.map, sharedLine);
}

// Nobody here has a VIP rank.
bool BossServer::paysFee(Session& session, const Lair& lair) const
{
    const Ref<SecretBossDB> row = std::string_view(lair.kind->system) == "SecretBoss"
                                      ? JsonDB::Get_SecretBossDB(lair.id)
                                      : nullptr;
    const bool isFree = !row || row->_items == 0 || row->_vip_level == "0;0";
    const bool isPaid = isFree || take(session, ItemType::boundDiamonds, row->_items);
    if (!isPaid)
        session.alert("绑定元宝不足");
    return isPaid;
}

void BossServer::tellMap(Session& session)
{
    const Text& map = part<MapServer>().landOf(session).map;
    const auto here = make<Msg_S2C_WorldBoss_LeadPanleInfo>();
    const BossKind* kind = nullptr;
    for (const Lair& lair : lairs())
        if (lair.map == map) {
            kind = lair.kind;
            here->leadPanleInfo.add(stateOf(lair));
        }
    if (!kind)
        return;
    if (tires(*kind))
        here->wearyValue = strengthOf(session);
    session.replyToWindow(kind->window, bossesOfMap, here);
}

Ref<sWorldBossInfo> BossServer::stateOf(const Lair& lair) const
{
    const auto state = make<sWorldBossInfo>();
    state->nWorldBossID = lair.id;
    state->nReliveTime =
        int32_t(std::ceil(part<MonsterServer>().secondsToReturn(lair.map, lair.monster)));
    state->nIsRefresh = state->nReliveTime > 0;
    return state;
}

// The area map counts down to the return of those.
void BossServer::tellFallen(Session& session)
{
    const Text& map = part<MapServer>().landOf(session).map;
    const auto bosses = make<BossStateDis::MapBoss>();
    for (const Lair& lair : lairs())
        if (const Ref<sWorldBossInfo> state = stateOf(lair);
            lair.map == map && state->nReliveTime > 0) {
            bosses->listInfo.add(make<BossStateDis::BossReliveInfo>());
            bosses->listInfo.back()->strBossName = JsonDB::Get_mondefDB(lair.monster)->_name;
            bosses->listInfo.back()->nReliveTime = state->nReliveTime;
        }
    session.replyToWindow(64, 1, bosses);
}

// Who comes to a map hears of its bosses once his client has loaded it.
void BossServer::onTick(double seconds)
{
    constexpr double loading = 1;
    for (Session* const player : server().players()) {
        Hunter& hunter = player->role->state<Hunter>();
        const Text& here = player->role->state<Whereabouts>().map;
        if (hunter.map != here) {
            hunter.map = here;
            hunter.untilTold = loading;
        } else if (hunter.untilTold > 0 && (hunter.untilTold -= seconds) <= 0)
            tellMap(*player);
    }
    if ((sinceLook_ += seconds) < 1)
        return;
    sinceLook_ = 0;
    for (const Lair& lair : lairs()) {
        const bool isThere = part<MonsterServer>().secondsToReturn(lair.map, lair.monster) <= 0;
        if (isThere != fallen_.contains(lair.monster))
            continue;
        if (isThere)
            fallen_.erase(lair.monster);
        else
            fallen_.insert(lair.monster);
        tellChange(lair, isThere);
    }
}

void BossServer::tellChange(const Lair& lair, bool isBack)
{
    const auto change = make<Msg_S2C_WorldBoss_SingleLeadPanleInfo>();
    change->singleleadPanleInfo = stateOf(lair);
    const auto notice = make<BossAttention::Msg_S_C_Boss_Refresh_Notice>();
    notice->nType = lair.kind->followType;
    notice->nBossID = lair.monster;
    for (Session* const player : server().players()) {
        if (player->role->state<Whereabouts>().map == lair.map)
            player->replyToWindow(lair.kind->window, oneOfMap, change);
        if (isBack && player->role->state<Hunter>().followed.contains(lair.monster))
            player->replyToWindow(2020, 3, notice);
    }
}

void BossServer::onKill(Session& session, const Thing& monster)
{
    int32_t& strength = session.role->state<Hunter>().strength;
    for (const Lair& lair : lairs())
        if (lair.monster == monster.kind && tires(*lair.kind) && strength > 0) {
            --strength;
            tellStrength(session);
        }
}

void BossServer::rest(Session& session, int32_t position, int32_t type, int32_t count)
{
    int32_t& strength = session.role->state<Hunter>().strength;
    if (type != NewBossLogic::BOSS_CHALLGE_ITEMID || strength + count > Hunter::mostStrength ||
        !part<BelongingsServer>().subtractAt(session, position, count))
        return;
    strength += count;
    tellStrength(session);
}

Text BossServer::strengthOf(const Session& session)
{
    return fmt::format("{}/{}", session.role->state<Hunter>().strength, Hunter::mostStrength);
}

void BossServer::tellStrength(Session& session)
{
    const auto fatigue = make<Bosswindow::Msg_S2C_WorldBoss_PanelListInfo>();
    fatigue->nWearyValue = strengthOf(session);
    session.replyToWindow(14, 7, fatigue);
}

void BossServer::tellFollowed(Session& session,
                              const BossAttention::Msg_C_S_Boss_Attention_State_Req& ask)
{
    const auto all = make<BossAttention::Msg_S_C_Boss_Attention_State_Res>();
    all->nType = ask.nType;
    for (const Lair& lair : lairs())
        if (lair.kind->followType == ask.nType &&
            session.role->state<Hunter>().followed.contains(lair.monster)) {
            all->list.add(make<BossAttention::BossAttentionState>());
            all->list.back()->nBossID = lair.monster;
            all->list.back()->nState = 1;
        }
    session.replyToWindow(2020, 1, all);
}

void BossServer::follow(Session& session,
                        const BossAttention::Msg_C_S_Boss_Attention_Action_Req& wish)
{
    std::set<int32_t>& followed = session.role->state<Hunter>().followed;
    const bool isFollowed = wish.nOperate == NewBossLogic::Follow;
    if (isFollowed)
        followed.insert(wish.nBossID);
    else
        followed.erase(wish.nBossID);
    const auto result = make<BossAttention::Msg_S_C_Boss_Attention_Action_Res>();
    result->nType = wish.nType;
    result->data = make<BossAttention::BossAttentionState>();
    result->data->nBossID = wish.nBossID;
    result->data->nState = isFollowed;
    session.replyToWindow(2020, 2, result);
}

}
