/*
 * Lets the client fight against the sandbox server and checks who is hit, how hard, and what
 * follows from a kill or a death. A cast goes out as a request from the client, the server works
 * out the wounds, and the results are mostly read from the client's models and hero. Tests shape a
 * fight by changing table rows before the monster is added and by writing into a role's state on
 * the server. Blows vary in strength, so they are compared with bounds or with the weakest and
 * strongest of several. When a guest has entered, session() is his, so a test that needs the
 * hero's session afterwards keeps it beforehand.
 */
#include "growth/souls/soul_system.h"
#include "protocol/records/skill.h"
#include "sandbox/actors/bonus_server.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/combat/buff_server.h"
#include "sandbox/combat/fight_server.h"
#include "sandbox/combat/health_server.h"
#include "sandbox/combat/monster_server.h"
#include "sandbox/combat/skill_server.h"
#include "sandbox/economy/cards/card_server.h"
#include "sandbox/growth/god_skills/god_skill_server.h"
#include "sandbox/growth/pets/pet_companion_server.h"
#include "sandbox/growth/pets/pet_server.h"
#include "sandbox/growth/role/role_server.h"
#include "sandbox/growth/souls/soul_server.h"
#include "sandbox/growth/spirit_pets/spirit_pet_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/world/guest.h"
#include "sandbox/world/inhabitants.h"
#include "sandbox/world/map_server.h"
#include "tables/GodSkillDB.h"
#include "tables/mondefDB.h"
#include "tables/skilldefDB.h"
#include "tests/combat/fighting.h"
#include "world/map/current_map.h"
#include "world/scene/attack_mode.h"
#include "world/scene/display_ground.h"

using testing::AllOf, testing::ElementsAre, testing::Gt, testing::Lt;

namespace {

struct LocalFight : Fighting {
    // Goes through the client, so range, cool-down and attack mode all apply. The wait leaves time
    // for the answer, and after it the plain blow 100 can be cast again.
    void cast(int32_t skill, const Ref<Player3D>& target) const
    {
        const int32_t x = target->mLogicPositionX, y = target->mLogicPositionY;
        client->UseSkill(skill, x, y, target->mParam, x, y, 0);
        pass(0.8);
    }
    // Counts all wounds so far as the client knows them. For a single blow a test takes the
    // difference between before and after.
    int64_t woundsOf(const Ref<Player3D>& monster) const
    {
        return monster->mMaxHp - monster->mCurHp;
    }
    // Adds a feature, and returns what it promises by kind, in percent. The test may change that.
    std::map<sandbox::Bonus, int32_t>& promise() const
    {
        // The feature on the server and the test share one map, which the feature keeps alive, so
        // the returned reference outlasts this method. A kind that was not promised is read as 0.
        const auto given = std::make_shared<std::map<sandbox::Bonus, int32_t>>();
        part<sandbox::BonusServer>().add(
            [given](const sandbox::Role&, sandbox::Bonus kind) { return (*given)[kind]; });
        return *given;
    }
    void wear(int32_t position, int32_t guard) const
    {
        part<sandbox::BelongingsServer>().put(session(), position,
                                              sandbox::Belongings::makeItem(guard));
    }
    // Returns how much health each of the next blows takes from the hero.
    std::vector<int64_t> blowsTaken(int count) const
    {
        // Each round heals him fully and then waits for the first loss, so one blow is measured at
        // a time and earlier ones do not add up.
        std::vector<int64_t> taken;
        while (std::ssize(taken) < count) {
            part<sandbox::HealthServer>().heal(session(), hero().mMaxHp, 0);
            frames();
            EXPECT_TRUE(until([&] { return hero().mHp < hero().mMaxHp; }));
            taken.push_back(hero().mMaxHp - hero().mHp);
        }
        return taken;
    }
};

TEST_F(LocalFight, ASkillHitsWithinItsRangeAndAreaOnceForEachCoolDown)
{
    // The hero stands at 30, so two golems are next to him on either side and the third is ten
    // cells away.
    const Ref<Player3D> near = spawn(golem, 31, 30), far = spawn(golem, 40, 30),
                        behind = spawn(golem, 29, 30);
    cast(100, far);
    EXPECT_EQ(woundsOf(far), 0);

    // Taken after the failed cast and before the one that hits, to show that the latter costs
    // mana.
    const int64_t mana = hero().mMp;
    cast(103, near);
    // The skill has twice the force of the hero's attack, which is 164.
    EXPECT_THAT(woundsOf(near), AllOf(Gt(290), Lt(580)));
    // The one behind him was not the target but lies in the area of the skill.
    EXPECT_GT(woundsOf(behind), 290);
    EXPECT_EQ(woundsOf(far), 0);
    EXPECT_LT(hero().mMp, mana);

    // Neither cast may add a wound: 103 is still cooling down, and 303 is not his to use.
    const int64_t once = woundsOf(near);
    cast(103, near);
    cast(303, near);  // a skill of another job
    EXPECT_EQ(woundsOf(near), once);
}

TEST_F(LocalFight, BlowsGrowByWhatFeaturesPromise)
{
    using sandbox::Bonus;
    constexpr int32_t hardest = 290;  // the hardest blow without a promise
    // Weak monsters cannot kill him during the six casts.
    for (const int32_t kind : {golem, wolfKing})
        row(JsonDB::mondefDBDict, kind)._power = 1;
    const Ref<Player3D> monster = spawn(golem, 31, 30), boss = spawn(wolfKing, 30, 31);
    auto& promised = promise();
    for (const auto& [kind, countsForAll] : {std::pair(Bonus::Damage, true),
                                             {Bonus::DamageToMonsters, true},
                                             {Bonus::DamageToBosses, false}}) {
        // Replaces the whole map, so one kind is promised at a time.
        promised = {{kind, 100}};
        // Both victims stand next to him. A promise of 100 percent must lift a blow above 290
        // where it counts and leave it at 290 or less where it does not: damage to bosses helps
        // against the wolf king but not against the golem.
        for (const auto& [victim, counts] : {std::pair(monster, countsForAll), {boss, true}}) {
            const int64_t before = woundsOf(victim);
            cast(100, victim);
            EXPECT_EQ(woundsOf(victim) - before > hardest, counts) << int(kind);
        }
    }
}

TEST_F(LocalFight, PracticeStrengthensTheGodSkillAndNoOther)
{
    constexpr int32_t godSkill = 1904, coolDown = 20, burningHeart = 1, level = 4, hardest = 290;
    // Enough health that none of the blows kills the golem, which would cut a measurement short.
    row(JsonDB::mondefDBDict, golem)._vitality = 100'000;
    row(JsonDB::mondefDBDict, golem)._power = 1;
    // The row's key joins skill and level: 1 * 100 + 4 = 104.
    row(JsonDB::GodSkillDBDict, burningHeart * 100 + level)._param_1 = 50'000;
    const Ref<Player3D> monster = spawn(golem, 31, 30);
    part<sandbox::SkillServer>().teach(session(), godSkill, 1);
    const auto blow = [&](int32_t skill) {
        const int64_t before = woundsOf(monster);
        cast(skill, monster);
        return woundsOf(monster) - before;
    };
    const int64_t unpractised = blow(godSkill);
    // Without this wait the second cast would be refused and measure 0.
    pass(coolDown);
    // Written straight into the role's state, so no practice has to be played or paid for.
    session().role->state<sandbox::GodSkillState>().skills[burningHeart].level = level;
    // The bounds are wide because each blow varies. The plain blow below must stay under its usual
    // maximum.
    EXPECT_THAT(blow(godSkill), AllOf(Gt(unpractised * 2), Lt(unpractised * 12)));
    EXPECT_LT(blow(100), hardest);
}

TEST_F(LocalFight, NoPromiseKeepsOffMoreThanThreeQuartersOfABlow)
{
    // A promise of 100 percent would undo a blow entirely. It is held at 75, so about a quarter of
    // a force of 1000 comes through, and 250 lies within the bounds.
    promise() = {{sandbox::Bonus::Protection, 100}};
    row(JsonDB::mondefDBDict, golem)._power = 1000;
    // The hero strikes first so that the golem strikes back.
    cast(100, spawn(golem, 31, 30));
    EXPECT_THAT(blowsTaken(1), ElementsAre(AllOf(Gt(200), Lt(260))));
}

TEST_F(LocalFight, AGuardWeakensEachBlow)
{
    constexpr int32_t better = 230001;
    row(JsonDB::mondefDBDict, golem)._power = 1000;
    cast(100, spawn(golem, 31, 30));
    // The weakest of five blows without the guard must still beat the strongest of five with it,
    // so mere chance cannot pass for the guard's effect.
    const int64_t weakest = std::ranges::min(blowsTaken(5));
    wear(damageGuard, better);
    EXPECT_LT(std::ranges::max(blowsTaken(5)), weakest);
}

TEST_F(LocalFight, NobodyDodgesWhoeverIsPromisedAccuracy)
{
    // Kept before the guest enters, as session() means someone else from then on.
    sandbox::Session& self = session();
    // Moves him off the village square, where players cannot hurt each other.
    part<sandbox::MapServer>().place(self, 40, 30);
    const sandbox::Guest guest(
        *server, {.account = "guest", .name = "阿青", .job = 101, .gender = 201, .x = 41});
    // The guest has come last, so session() is his.
    const int64_t& wounds = session().role->state<sandbox::Character>().wounds;
    const Ref<skilldefDB> scratch = JsonDB::Get_skilldefDB(10001);
    scratch->_mon_attack_scale = 1;  // each scratch takes one point of health
    client->ChangeAttackMode(AttackMode::everybody);
    frames();
    constexpr int32_t blows = 100;
    // Casts straight on the server, past the client and its cool-downs. Each hit takes one point,
    // so the wounds gained are the number of hits out of 100.
    const auto scratches = [&] {
        const int64_t before = wounds;
        for (int32_t blow = 0; blow < blows; ++blow)
            part<sandbox::FightServer>().cast(land(), sandbox::Fighter(self), scratch,
                                              guest.object(), 41, 30);
        pass(0.5);
        return wounds - before;
    };
    // Some blows hit and some are dodged. With 8 percent of accuracy promised, all 100 must hit.
    EXPECT_THAT(scratches(), AllOf(Gt(0), Lt(blows)));
    promise() = {{sandbox::Bonus::Accuracy, 8}};
    EXPECT_EQ(scratches(), blows);
}

TEST_F(LocalFight, SevenSoulsStrengthenEachBlow)
{
    row(JsonDB::mondefDBDict, golem)._power = 1;
    // Lets the golem outlive two rounds of five blows.
    row(JsonDB::mondefDBDict, golem)._vitality = 10'000;
    const Ref<Player3D> monster = spawn(golem, 31, 30);
    const auto weakestOfFive = [&] {
        std::vector<int64_t> blows;
        while (blows.size() < 5) {
            const int64_t before = woundsOf(monster);
            cast(100, monster);
            blows.push_back(woundsOf(monster) - before);
        }
        return std::ranges::min(blows);
    };
    const int64_t plain = weakestOfFive();
    // All souls are raised to level 5 at once, as the test is about their sum.
    for (const SoulSystem& system : SoulSystem::all())
        session().role->state<sandbox::Souls>().levels[system.id] = 5;
    // Compares weakest with weakest and asks for more than a tenth on top: if the plain one is
    // 200, the other must exceed 220.
    EXPECT_GT(weakestOfFive(), plain * 11 / 10);
}

TEST_F(LocalFight, PlayersNeitherHitNorAreHitOnTheVillageSquare)
{
    // The square ends at x 37, so 38 is the first cell where players can be hit.
    constexpr int32_t lastCell = 37;
    sandbox::Session& self = session();
    const sandbox::Guest guest(
        *server, {.account = "guest", .name = "阿青", .job = 101, .gender = 201, .x = lastCell});
    ASSERT_TRUE(until([&] { return bool(world::model(guest.object())); }));
    const Ref<Player3D> other = world::model(guest.object());
    client->ChangeAttackMode(AttackMode::everybody);
    // First one, then the other stands on the square, and at last neither does: 38 and 39 are both
    // beyond 37. The round that wounds comes last, because its wounds would still show in a later
    // one.
    for (const auto& [own, his] : {std::pair(lastCell + 1, lastCell),
                                   {lastCell, lastCell + 1},
                                   {lastCell + 1, lastCell + 2}}) {
        part<sandbox::MapServer>().place(self, own, 30);
        part<sandbox::MapServer>().place(session(), his, 30);  // session() is now that of the guest
        pass(10);
        for (const int32_t skill : {100, 103})  // the other player may dodge one blow
            cast(skill, other);
        EXPECT_EQ(woundsOf(other) > 0, own > lastCell && his > lastCell) << own << " " << his;
    }
}

TEST_F(LocalFight, ABlowAtAPetStrikesItsOwner)
{
    part<sandbox::MapServer>().place(session(), 40, 30);
    const sandbox::Guest guest(
        *server, {.account = "guest", .name = "阿青", .job = 101, .gender = 201, .x = 41});
    // This is the guest's role. The number of the pet that is out must be the key of one he owns.
    session().role->state<sandbox::Kennel>() = {.pets = {{1, {}}}, .out = 1};
    // Asks anew each time, since the pet does not follow at once and is empty until then.
    const auto petOfGuest = [&] { return part<sandbox::PetCompanionServer>().petOf(session()); };
    ASSERT_TRUE(until([&] { return petOfGuest() && world::model(petOfGuest()->id); }));
    client->ChangeAttackMode(AttackMode::everybody);
    frames();
    for (const int32_t skill : {100, 103})  // the other player may dodge one blow
        cast(skill, world::model(petOfGuest()->id));
    // The pet was the target, but the wounds are looked for on the guest.
    EXPECT_GT(woundsOf(world::model(guest.object())), 0);
}

TEST_F(LocalFight, InTeamModeOnlyStrangersAreHit)
{
    part<sandbox::MapServer>().place(session(), 40, 30);
    const sandbox::Guest guest(
        *server, {.account = "guest", .name = "阿青", .job = 101, .gender = 201, .x = 41});
    ASSERT_TRUE(until([&] { return bool(world::model(guest.object())); }));
    const Ref<Player3D> other = world::model(guest.object());
    auto& teams = part<sandbox::TeamServer>();
    sandbox::Team& team = teams.found(hero().roleID, 1);
    client->ChangeAttackMode(AttackMode::team);
    frames();
    // These blows must hit, or the later lack of wounds would prove nothing about the team.
    for (const int32_t skill : {100, 103})  // the other player may dodge one blow
        cast(skill, other);
    const int64_t wounds = woundsOf(other);
    EXPECT_GT(wounds, 0);
    // The client's own view of the group is checked too, before and after the guest joins.
    EXPECT_FALSE(DisplayGround::IsSameGroup(other->record()));

    teams.admit(team, guest.object());
    // Skill 104 has not been used yet, so no cool-down of its own can explain why it does no harm.
    for (const int32_t skill : {100, 104})
        cast(skill, other);
    EXPECT_EQ(woundsOf(other), wounds);
    EXPECT_TRUE(DisplayGround::IsSameGroup(other->record()));
}

TEST_F(LocalFight, InGuildModeOnlyStrangersAreHit)
{
    part<sandbox::MapServer>().place(session(), 40, 30);
    const sandbox::Guest guest(
        *server, {.account = "guest", .name = "阿青", .job = 101, .gender = 201, .x = 41});
    ASSERT_TRUE(until([&] { return bool(world::model(guest.object())); }));
    const Ref<Player3D> other = world::model(guest.object());
    auto& guilds = part<sandbox::GuildServer>();
    // The hero founds the guild, and the guest stays a stranger until he is admitted.
    sandbox::Guild& guild = guilds.found(hero().roleID, "归云阁");
    client->ChangeAttackMode(AttackMode::guild);
    frames();
    for (const int32_t skill : {100, 103})  // the other player may dodge one blow
        cast(skill, other);
    // Wounds so far are the measure: once both are in one guild, the number must stand still.
    const int64_t wounds = woundsOf(other);
    EXPECT_GT(wounds, 0);

    guilds.admit(guild, guest.object());
    for (const int32_t skill : {100, 104})
        cast(skill, other);
    EXPECT_EQ(woundsOf(other), wounds);
}

TEST_F(LocalFight, OthersSeeAGodSkillInTheLookThatItsCasterWears)
{
    constexpr int32_t godSkill = 1904, east = 90, crimsonBlade = 2;
    sandbox::Guest guest(
        *server,
        {.account = "guest", .name = "阿青", .job = 101, .gender = 201, .level = 50, .x = 31});
    ASSERT_TRUE(until([&] { return bool(world::model(guest.object())); }));
    // The last player in the list is the guest, who came after the hero.
    server->players().back()->role->state<sandbox::GodSkillState>().worn = crimsonBlade;
    // Listening has to start before the cast, or the notice would be missed.
    const ValueList casts = hear(Id::cNotifyUseSkill);
    // The guest names a cell and no target. What matters is the look that the server adds to its
    // notice.
    guest.send(Id::cReqUseSkill, godSkill, east, 32, 30, uint32_t(), 32, 30);
    pass(1);
    ASSERT_EQ(casts.size(), 1);
    EXPECT_EQ(casts[0].to<ValueMap>().at("godSkillAppearType"), Value(crimsonBlade));
}

TEST_F(LocalFight, AMonsterTurnsToWhoHasHelpedItsFallenFoe)
{
    using sandbox::Fighter;
    const sandbox::Guest guest(
        *server, {.account = "guest", .name = "阿青", .job = 101, .gender = 201, .x = 32});
    const Ref<Player3D> monster = spawn(golem, 31, 31);
    sandbox::Thing& thing = land().things.at(monster->mParam);
    auto& fights = part<sandbox::FightServer>();
    // The hero comes first in this list and the guest second.
    const std::vector<sandbox::Session*> players = server->players();
    // The wounded comes first and the one who wounds second. Both players strike for 100, which
    // makes the golem the foe of both.
    for (sandbox::Session* const player : players)
        fights.wound(land(), Fighter(thing), Fighter(*player), 100);
    // Far more than the hero's health, so he falls and the guest remains.
    fights.wound(land(), Fighter(*players.front()), Fighter(thing), 1'000'000);
    pass(2);
    // A monster that gives up recovers. The 200 are still there, so it has gone on to the guest.
    EXPECT_EQ(woundsOf(monster), 200);
}

TEST_F(LocalFight, AMonsterChasesUnlessStunnedAndGivesUpFarFromHome)
{
    const Ref<Player3D> monster = spawn(golem, 32, 30);
    cast(104, monster);
    // The skill leaves the status 20002 on the golem, and while it has time left the golem is
    // stunned.
    EXPECT_GT(monster->record()->mStatus.at(20002)->dura, 0);
    // Out of the golem's reach, so it has to walk if it wants to strike.
    part<sandbox::MapServer>().place(session(), 27, 30);
    const int32_t x = monster->record()->mX;
    pass(1.2);
    EXPECT_EQ(monster->record()->mX, x);

    // The hero stays where he is, so losing health means that the golem has come to him, and by
    // then the stun has run out.
    EXPECT_TRUE(until([&] { return hero().mHp < hero().mMaxHp; }, 10));
    EXPECT_EQ(monster->record()->mStatus.at(20002)->dura, 0);
    // Too far from the golem's home to be followed. It gives up, and its wounds are healed.
    part<sandbox::MapServer>().place(session(), 19, 25);
    EXPECT_TRUE(until([&] { return woundsOf(monster) == 0; }, 3));
}

TEST_F(LocalFight, ALargeMonsterStepsBackFromWhoComesTooNear)
{
    constexpr int32_t stoneGuard = 2505;
    // The hero has to survive a fight of several seconds.
    row(JsonDB::mondefDBDict, stoneGuard)._power = 1;
    const Ref<Player3D> monster = spawn(stoneGuard, 31, 30);
    cast(100, monster);
    // It starts in the next cell and must get more than two cells away, but after two more seconds
    // it still stands within three.
    EXPECT_TRUE(until([&] { return !monster->isWithin(2, 30, 30); }, 4));
    pass(2);
    EXPECT_TRUE(monster->isWithin(3, 30, 30)) << "no farther than it can strike";
}

TEST_F(LocalFight, AKillGivesExperienceAndTheMonsterReturns)
{
    constexpr int32_t levelUp = 22'500, more = 7, percentOfWorldLevel = 105;
    // The kill is worth 22,507, just 7 more than the level needs.
    const int32_t experience = row(JsonDB::mondefDBDict, wolf)._exp = levelUp + more;
    const Ref<Player3D> monster = spawn(wolf, 31, 30);
    const uint32_t id = monster->mParam;
    const ValueList levels = hear(LocalMsgType::LEVELUP);
    cast(104, monster);
    EXPECT_TRUE(monster->isDie);
    // The bonus for being below the world level is 105 percent: 22,507 * 105 / 100 = 23,632,
    // rounded down. With the 7 left over he has 23,639 at level 16.
    EXPECT_EQ(std::pair(hero().mLevel, hero().mExperience),
              std::pair(16, more + int64_t(experience) * percentOfWorldLevel / 100));
    EXPECT_TRUE(until([&] { return levels.size() == 1; }, 0.5));

    // The body lies for a while and then vanishes. After the second wait the monster is back under
    // the same id with full health.
    pass(sandbox::MonsterServer::corpseSeconds);
    EXPECT_FALSE(world::model(id));
    pass(sandbox::MonsterServer::returnSeconds);
    EXPECT_EQ(world::model(id)->mCurHp, 300);
}

TEST_F(LocalFight, EachPromiseOfExperienceCountsInAKill)
{
    constexpr int32_t plain = 1000, forGood = -1;
    row(JsonDB::mondefDBDict, golem)._exp = plain;
    // At the world level the bonus for those below it is gone, so a kill yields exactly 1000
    // without promises.
    part<sandbox::CharacterServer>().setLevel(session(), sandbox::RoleServer::worldLevel);
    // Kills a new golem by one wound of its whole health, so no cast, dodge or cool-down
    // interferes. The difference is right as long as the hero gains no level in between.
    const auto gain = [&] {
        sandbox::Thing& monster =
            part<sandbox::MapServer>().add(land(), sandbox::monsterAt(golem, 31, 30));
        const int64_t before = hero().mExperience;
        part<sandbox::FightServer>().wound(land(), sandbox::Fighter(monster),
                                           sandbox::Fighter(session()), monster.health);
        frames();
        return hero().mExperience - before;
    };
    const auto pay = [&](int32_t grade) { server->tellPayment(session(), grade); };
    // A reference into the role's state, so the entries below take effect on the server at once.
    auto& cards = session().role->state<sandbox::CardServer::Cards>().privileges;
    // The promises pile up, and each number is the sum so far, so the order matters. The second
    // guard takes the place of the first, hence 70 and not 120.
    const std::tuple<const char*, int32_t, std::function<void()>> promises[] = {
        {"经验守护", 50, [&] { wear(experienceGuard, 220000); }},
        {"高级经验守护", 70, [&] { wear(experienceGuard, 220001); }},
        {"高级会员", 90, [&] { pay(81); }},
        {"青玉特权", 100, [&] { pay(381); }},
        {"紫金特权", 110, [&] { pay(382); }},
        {"尊享卡", 120, [&] { cards[1].days = 30; }},
        {"至尊卡", 130, [&] { cards[2].days = forGood; }},
        {"经验符", 180, [&] { client->BagUseItem(0, 6103, 1, 0, 0); }},
        {"流萤灵环", 183, [&] { session().role->state<sandbox::SpiritPets>().ends[1] = 0; }}};
    // Shows that no promise was there from the start.
    ASSERT_EQ(gain(), plain);
    for (const auto& [promise, percent, keep] : promises) {
        keep();
        // Some promises are made through the client, and their messages must arrive before the
        // kill.
        frames();
        // With the last promise the sum is 183 percent, so a kill gives 1000 + 1830 = 2830.
        EXPECT_EQ(gain(), plain + plain * percent / 100) << promise;
    }
}

TEST_F(LocalFight, TheDeadRiseInPlaceForAPillOrElseForDiamonds)
{
    const sandbox::Belongings& owned = session().role->state<sandbox::Belongings>();
    // Leaves exactly one pill, which takes for granted that he owns at least one.
    part<sandbox::BelongingsServer>().subtract(session(), 1240, owned.count(1240) - 1);
    const int32_t diamonds = hero().mDiamond;
    // Strong enough to kill him with one blow, and again after he has risen.
    row(JsonDB::mondefDBDict, wolfKing)._power = 100'000;
    spawn(wolfKing, 32, 30);
    // The first rising uses up the pill and costs no diamonds. The second finds none left and
    // costs 10.
    for (const int32_t price : {0, 10}) {
        ASSERT_TRUE(until([] { return me().isDie; }));
        pass(12);  // neither rest nor potions help the dead hero
        EXPECT_EQ(hero().mHp, 0);
        client->Relive(sandbox::HealthServer::InPlace, 100);
        frames();
        EXPECT_FALSE(me().isDie);
        EXPECT_EQ(hero().mHp, hero().mMaxHp);
        EXPECT_EQ(hero().mDiamond, diamonds - price);
    }
}

}
