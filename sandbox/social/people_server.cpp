/*
 * Finds a role by its id wherever it is, and describes it to other players. Roles in the game are
 * read from their sessions; the rest come from a map on the home server, which onOpen fills with
 * invented players, onLeave updates with those who go, and find extends from the accounts. An
 * entry stays in that map when its player comes back, so lookups ask the sessions first. The
 * descriptions gather what other features keep in the role's state.
 */
#include "sandbox/social/people_server.h"

#include "config/json_db.h"
#include "messages/CommonSpace.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/actors/strength.h"
#include "sandbox/equipment/forge_server.h"
#include "sandbox/equipment/gems/gem_server.h"
#include "sandbox/growth/amulets/amulet_server.h"
#include "sandbox/growth/mounts/mount_server.h"
#include "sandbox/growth/realm/cultivation_server.h"
#include "sandbox/growth/titles/title_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/shown_pieces.h"
#include "sandbox/marriage/marriage_server.h"
#include "sandbox/social/gifts/flower_server.h"
#include "tables/itemdefDB.h"

namespace sandbox {

void PeopleServer::onOpen()
{
    answer(Id::cReqInfoPlayer, &PeopleServer::describe);
    // The map is shared through the home server, so a server that opens once it is filled just
    // registers its answer. The roles below go into this object's own map, so the home server has
    // to come first.
    if (!absent().empty())
        return;

    constexpr int32_t he = 200, she = 201;
    // clang-format off
    for (const Role& role : {Role{.id = Swordsman, .name = "叶孤舟", .job = 100, .gender = he,  .level = 120},
                             Role{.id = Mage,      .name = "苏晚晴", .job = 101, .gender = she, .level = 96},
                             Role{.id = Archer,    .name = "燕北归", .job = 102, .gender = he,  .level = 88},
                             Role{.id = Dancer,    .name = "柳如烟", .job = 103, .gender = she, .level = 150},
                             Role{.id = Veteran,   .name = "石中玉", .job = 100, .gender = he,  .level = 210},
                             Role{.id = Novice,    .name = "小荷",   .job = 102, .gender = she, .level = 24}}) {
        // clang-format on
        role.state<Looks>().own = {{Looks::Cloth, 61001 + role.job % 100},
                                   {Looks::Weapon, 51001 + role.job % 100}};
        absent_[role.id] = role;
    }
    addTravellers();
}

// Adds invented players who are never online, but appear in rankings and notices. All are old
// enough to marry.
void PeopleServer::addTravellers()
{
    // The ids count up from firstTraveller, so these 18 names fill 911 to 928. isInvented tests
    // that range, so lastTraveller must move along with the number of names.
    constexpr const char* names[] = {"陆离",   "江晚吟", "温如玉", "花满溪", "秦无衣", "白露",
                                     "谢长安", "林霜",   "洛青舟", "沈清秋", "顾惜朝", "叶知秋",
                                     "楚云深", "慕容雪", "宋星河", "南宫月", "风无痕", "司马烟"};
    for (int32_t i = 0; i < int32_t(std::size(names)); ++i) {
        // Job and gender take turns, and the level is scattered between 90 and 239: i = 3 gives 40
        // + 159 = 199, while i = 4 gives 40 + 12 = 52, which is raised to 90.
        Role role{.id = firstTraveller + i,
                  .name = names[i],
                  .job = 100 + i % 4,
                  .gender = 200 + i % 2,
                  .level = std::max(90, 40 + i * 53 % 200)};
        role.state<Looks>().own = {{Looks::Cloth, 61001 + i % 4}, {Looks::Weapon, 51001 + i % 4}};
        absent_[role.id] = role;
    }
}

void PeopleServer::onLeave(Session& session)
{
    absent()[session.role->id] = *session.role;
}

bool PeopleServer::isStandIn(int64_t role)
{
    // Relies on the enum running without gaps from Swordsman to Novice, 901 to 906.
    return role >= Swordsman && role <= Novice;
}

bool PeopleServer::isInvented(int64_t role)
{
    return isStandIn(role) || (role >= firstTraveller && role <= lastTraveller);
}

const Role* PeopleServer::find(int64_t role) const
{
    if (const Session* session = sessionAnywhere(role))
        return &*session->role;
    // A role found neither in a session nor in the map is loaded from the accounts once and then
    // kept in the map. Pointers to entries stay good, because std::map doesn't move them and
    // nothing in this class erases them.
    if (!absent().contains(role))
        if (const std::optional<Role> stranger = server().accounts().roleOf(role))
            absent()[role] = *stranger;
    const auto found = absent().find(role);
    return found == absent().end() ? nullptr : &found->second;
}

std::vector<const Role*> PeopleServer::online() const
{
    std::vector<const Role*> roles;
    for (const Session* session : server().players())
        roles.push_back(&*session->role);
    for (const auto& [id, role] : absent())
        if (isStandIn(id))
            roles.push_back(&role);
    return roles;
}

std::vector<const Role*> PeopleServer::all() const
{
    std::vector<const Role*> roles = online();
    // Adds the roles of other servers; those on this one are already in the list through online.
    for (const Session* session : server().everybody())
        if (!sessionOf(session->role->id))
            roles.push_back(&*session->role);
    for (const auto& [id, role] : absent())
        if (!isOnline(id))
            roles.push_back(find(id));
    return roles;
}

bool PeopleServer::isOnline(int64_t role) const
{
    return isStandIn(role) || sessionAnywhere(role);
}

Session* PeopleServer::sessionOf(int64_t role) const
{
    for (Session* session : server().players())
        if (session->role->id == role)
            return session;
    return nullptr;
}

Ref<CommonSpace::PlayerFacadeInfo> PeopleServer::facadeOf(const Role& role)
{
    const Looks& looks = role.state<Looks>();
    const auto facade = make<CommonSpace::PlayerFacadeInfo>();
    facade->strRoleID = std::to_string(role.id);
    facade->strRoleName = role.name;
    facade->nGender = role.gender;
    facade->nJob = role.job;
    facade->nLevel = role.level;
    facade->nCE = CharacterServer::fightPower(role);
    facade->nCloth = looks.usual(Looks::Cloth);
    facade->nWeapon = looks.shown(Looks::Weapon);
    facade->nWing = looks.shown(Looks::Wing);
    facade->nHeadId = looks.shown(Looks::Portrait);
    facade->nHeadBgId = looks.shown(Looks::Frame);
    facade->nSumCharm = role.state<Flowers>().sumCharm;
    facade->nWeekCharm = role.state<Flowers>().weekCharm;
    facade->strParentRoleID = std::to_string(role.state<Marriage>().mate);
    return facade;
}

Session* PeopleServer::sessionAnywhere(int64_t role) const
{
    for (Session* session : server().everybody())
        if (session->role->id == role)
            return session;
    return nullptr;
}

void PeopleServer::tell(int64_t role, const Bytes& messages) const
{
    if (Session* session = sessionOf(role))
        session->sendMessages(messages);
}

void PeopleServer::tellAnywhere(int64_t role, const Bytes& messages) const
{
    if (Session* session = sessionAnywhere(role))
        session->sendMessages(messages);
}

Role PeopleServer::dressed(const Role& person) const
{
    // Starts from a bare role with the same id, job and level, so that the pieces don't end up in
    // the person's own state.
    Role wearer{.id = person.id, .job = person.job, .level = person.level};
    part<BelongingsServer>().makeVeteran(wearer);
    // Drops pieces above the person's level: at level 24, one that needs 25 goes and one that
    // needs 24 stays. The forge comes afterwards, so it works on what is left.
    std::erase_if(wearer.state<Belongings>().items, [&](const auto& held) {
        return JsonDB::Get_itemdefDB(held.second->typeId)->_need_level > person.level;
    });
    part<ForgeServer>().makeVeteran(wearer);
    return wearer;
}

void PeopleServer::describe(Session& session, int64_t id)
{
    const Role* role = find(id);
    if (!role)
        return;

    const Looks& looks = role->state<Looks>();
    InterMsg::ByteArray details;
    // The type of the zero decides which kind of field is written, so int32_t() and int64_t()
    // aren't interchangeable. The message carries no field names, so the order and number of the
    // writes below are its format.
    const auto skip = [&](auto zero, int count) {
        while (count-- > 0)
            details.write(zero);
    };
    details.write(int16_t(Id::cResInfoPlayer), role->object(), id, role->name);
    const Membership& guild = role->state<Membership>();
    details.write(guild.guild, guild.title, Text(), role->gender);  // the empty text is his country
    skip(int32_t(), 2);                                             // gold, rebirths
    const int32_t vipLevel = role->state<Character>().vipLevel;
    // Always the full health, whatever the role has at the moment; it is written in two places
    // below.
    const int64_t health = Strength::fullHealth(*role);
    const auto attack = int32_t(Strength::attack(*role));
    const auto defence = int32_t(Strength::defence(*role));
    details.write(vipLevel, vipLevel, role->job, int32_t(), health,
                  Character::fullMana(role->level));
    skip(int64_t(), 2);  // experience
    details.write(health, attack, defence, defence, Strength::accuracy);
    skip(int32_t(), 9);  // dodging, critical hits and other rates
    details.write(MountServer::paceOf(*role), int32_t());
    details.write(role->level, CharacterServer::fightPower(*role));
    details.write(int32_t(), looks.shown(Looks::Weapon), looks.usual(Looks::Cloth),
                  looks.shown(Looks::Wing));
    skip(int32_t(), 7);  // more rates
    details.write(role->state<Titles>().worn);
    skip(int32_t(), 2);
    details.write(looks.shown(Looks::Frame), looks.shown(Looks::Portrait));
    const Flowers& flowers = role->state<Flowers>();
    const Marriage& marriage = role->state<Marriage>();
    details.write(flowers.sumCharm, flowers.weekCharm, CultivationServer::realmOf(*role),
                  marriage.mate, role->state<Amulet>().level, marriage.mateName);
    skip(int32_t(), 7);
    // The equipment goes first, because the page draws it as soon as it gets the details.
    const bool ownsNothing = isInvented(id) && role->state<Belongings>().items.empty();
    // An invented player who owns nothing is shown in the pieces that dressed makes up, while the
    // gems and details still come from the role itself. Another player with an empty bag is shown
    // as he is.
    session.sendMessages(shownPieces(ownsNothing ? dressed(*role) : *role) +
                         GemServer::inlaid(*role) + finish(details));
}

}
