/*
 * Puts a second player with his pet into the sandbox world and looks at both through the hero's
 * client. What the hero sees is written down as lines of text, from pose and parts to name plates
 * and colours, so that two views can be compared whole. One test changes the guest step by step
 * and holds the watched view against the view after he has left and come back. The other hides
 * players and pets through the settings and shows them again.
 */
#include "actors/head_ui/scene_head_name_item_data.h"
#include "actors/head_ui/scene_ui_manager.h"
#include "combat/skills/job_skill_def.h"
#include "engine/render/renderer.h"
#include "engine/widgets/label.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/growth/gods/gods_server.h"
#include "sandbox/growth/pets/pet_companion_server.h"
#include "sandbox/guild/guild_server.h"
#include "sandbox/social/team/team_server.h"
#include "sandbox/world/guest.h"
#include "sandbox/world/map_server.h"
#include "settings/setting3d_static.h"
#include "tables/jobskilldefDB.h"
#include "tests/actors/actor_stage.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"
#include "world/scene/attack_mode.h"

#include <fmt/format.h>

namespace {

// Another player with his pet, as the hero sees them.
struct Beside : ActorStage {
    // One change in the guest's looks or standing; the name tells which one failed.
    struct Deed {
        const char* name;
        std::function<void()> act;
        double seconds = 1;  // until all has come to rest
    };

    Beside()
    {
        // Models and plates load over several frames. Without this wait, he() and pet() could
        // still be null when a test begins.
        EXPECT_TRUE(until([&] { return isThere(he()) && isThere(pet()); }));
    }

    // The hero's session came first and the guest's last, so no other session may be opened after
    // the guest's.
    sandbox::Session& own() const { return server->sessions.front(); }
    sandbox::Session& his() const { return server->sessions.back(); }
    // Gives 0 when the guest has no pet.
    uint32_t petId() const
    {
        const sandbox::Thing* const pet = part<sandbox::PetCompanionServer>().petOf(his());
        return pet ? pet->id : 0;
    }
    // Looked up anew on each call, because meetAnew has the figures leave and load again. A
    // reference kept from before it may belong to a figure that is gone.
    Ref<Player3D> he() const { return world::model(guest.object()); }
    Ref<Player3D> pet() const { return world::model(petId()); }
    static bool isThere(const Ref<Player3D>& figure)
    {
        return figure && figure->playerAnimator && plateOf(figure);
    }
    static Ref<SceneHeadNameItemData> plateOf(const Ref<Player3D>& figure)
    {
        return SceneUIManager::sceneObjHeadNames.get(figure->node()->instanceId());
    }

    // Lets these figures leave the hero's sight, and come back one after the other.
    void meetAnew(std::initializer_list<uint32_t> order)
    {
        for (const uint32_t id : order)
            own().reply(Id::cNotifyMapBye, id);
        // Lets the client remove the figures before they are announced again.
        frames();
        for (const uint32_t id : order) {
            // Once the server no longer counts the figure as seen, it announces it to the hero
            // afresh. Waiting inside the loop keeps the order: with the pet first, the pet has
            // loaded before its owner comes.
            own().role->state<sandbox::Whereabouts>().inSight.erase(id);
            EXPECT_TRUE(until([&] { return isThere(world::model(id)); }));
        }
        pass(1);
    }

    // A part can be active while its renderer is switched off, so both are asked. A part without a
    // renderer counts as not drawn.
    static Text drawn(const Ref<Node>& part)
    {
        const Ref<Renderer> skin = part ? part->below<Renderer>() : nullptr;
        return skin && skin->visible ? modelOf(part) : "";
    }
    static Lines partsOf(const Ref<Player3D>& figure)
    {
        // The weapon has a switch of its own, isOpenShow, which is asked instead of a renderer.
        // The order of the table is fixed, so equal looks give equal lines.
        const Ref<Player3DWeapon> weapon = figure->playerWeapon;
        const std::pair<const char*, Text> parts[] = {
            {"body", drawn(figure->saveClothMode)},
            {"weapon", weapon && weapon->isOpenShow ? modelOf(weapon->node()) : ""},
            {"wing", drawn(figure->objWing)},
            {"mount", figure->mountAnimator ? drawn(figure->mountAnimator->node()) : ""},
            {"magic circle", drawn(figure->objTuTeng)},
            {"seal", drawn(figure->objYinJi)},
            {"soul ring", drawn(figure->objHuHuan)},
            {"spirit ring", drawn(figure->objLingHuan)},
            {"dragon", drawn(figure->objLongShen)},
            {"halo", drawn(figure->objHalo)},
            {"guard", drawn(figure->objExpGuard)},
        };
        Lines shown;
        for (const auto& [name, model] : parts)
            if (!model.empty())
                shown.push_back(fmt::format("{} {}", name, model));
        return shown;
    }
    // Leaves out labels that are hidden or blank, so these two cases look alike. The plate must
    // exist, which isThere makes sure of.
    static Lines plateLines(const Ref<Player3D>& figure)
    {
        const Ref<SceneHeadNameItemData> plate = plateOf(figure);
        Lines lines;
        for (const Ref<Label>& line : {plate->name_lbl, plate->guildName_lbl, plate->coupleName_lbl,
                                       plate->followName_lbl, plate->petOwnerName_lbl})
            if (line->node()->activeInTree() && !line->text().empty())
                lines.push_back(line->text());
        return lines;
    }
    Lines sight() const
    {
        // Counts the facing in steps of 45 degrees. Adding 8 before the remainder brings equal
        // directions together: -90 gives -2 + 8 = 6, and 270 gives 6 + 8 = 14, which also leaves
        // 6.
        Lines all{fmt::format("pose {}, facing {}", he()->playerAnimator->GetStateTag(),
                              std::lround(he()->player3DAngleY / 45 + 8) % 8)};
        for (const Ref<Player3D>& figure : {he(), pet()}) {
            for (const Lines& lines : {partsOf(figure), plateLines(figure)})
                all.insert(all.end(), lines.begin(), lines.end());
            all.push_back(fmt::format("colour {:06x}, {}",
                                      world::record(figure->mParam)->mNameColor,
                                      plateOf(figure)->hpColor_spr->spriteName()));
        }
        return all;
    }

    // Sends the hero the server's answer directly, without a request from him.
    void chooseMode(int32_t mode) const
    {
        own().reply(Id::cResChangeAttackMode, mode);
        frames();
    }
    void takeName(const Text& name) const
    {
        // The message carries the old name as well, so it has to go out before the role is
        // renamed. The role must follow, or a newcomer would still be told the old name.
        own().reply(Id::S_C_ChangeName, guest.object(), his().role->name, name);
        his().role->name = name;
    }

    void strike() const
    {
        // Takes the first attack of the guest's own job and aims it nine cells lower in y. The
        // hero's client alone hears of it.
        const int32_t blow = InterClient::jobSkillDefDic.at(he()->mGhostJob)->DB->_attack1;
        own().reply(Id::cNotifyUseSkill, guest.object(), blow, he()->mLogicPositionX,
                    he()->mLogicPositionY - 9, 0, blow, 1);
    }
    void ride(bool rides) { guest.send(Id::cReqOperatorMount, rides ? 1 : 2, 0); }
    void walk(int32_t toX, int32_t y)
    {
        // Walks one cell at a time along x, and the first step already goes to the given y. If he
        // stands at toX already, he makes no step, even if y differs.
        for (int32_t x = his().role->x; x != toX; pass(0.2)) {
            x += toX > x ? 1 : -1;
            guest.step(x, y);
        }
    }
    void rideWhileTheHeroIsAGod()
    {
        // The guest asks to mount twice: while the hero has the god's body, and again when the
        // hero has his own back.
        for (const int32_t form : {god, 0}) {
            own().reply(Id::cNotifyBodyChange, own().role->object(), form);
            frames();
            ride(true);
            pass(1);
        }
    }
    void becomeGod(int32_t form) const
    {
        // The server's state is what a newcomer is told, and the message is what the watching hero
        // hears. Both must give the same form, or the two views would differ for no fault of the
        // client. Form 0 turns him back.
        sandbox::Gods& gods = his().role->state<sandbox::Gods>();
        gods.form = form;
        gods.formLeft = 60;
        gods.formLand = &part<sandbox::MapServer>().landOf(his());
        own().reply(Id::cNotifyBodyChange, guest.object(), form);
    }

    static constexpr int32_t god = 1;
    // Built after the base class and before the constructor's body, so the server is already
    // running when he joins, and the wait in the constructor can find him.
    sandbox::Guest guest{
        *server,
        {.account = "guest", .name = "阿青", .job = 102, .gender = 201, .level = 30, .x = 33}};
};

TEST_F(Beside, WhoWatchesAPlayerSeesHimAsANewcomerDoes)
{
    auto& teams = part<sandbox::TeamServer>();
    auto& guilds = part<sandbox::GuildServer>();
    const int64_t self = hero().roleID, other = his().role->id;
    sandbox::Team& team = teams.found(self, 1);
    sandbox::Guild& guild = guilds.found(self, "【1服】白鹿书院");

    auto& looks = part<sandbox::LooksServer>();
    // The deeds build on one another: he can leave only the team he has joined, and he rides into
    // the river on the mount from before. A deed moved elsewhere starts from another state.
    const Deed deeds[] = {
        {"mounts right after a blow",
         [&] {
             strike();
             frames();
             ride(true);
         },
         5},
        {"dismounts", [&] { ride(false); }},
        {"mounts while the hero is a god", [&] { rideWhileTheHeroIsAGod(); }},
        {"rides into the river",
         [&] {
             walk(45, 28);
             ride(false);
         }},
        {"comes out on foot and mounts at once",
         [&] {
             walk(42, 28);
             ride(true);
         }},
        {"wears a seal", [&] { looks.show(his(), sandbox::Looks::Step, 40001); }},
        {"takes it off", [&] { looks.show(his(), sandbox::Looks::Step, 0); }},
        {"walks off and dresses",
         [&] {
             ride(false);
             walk(35, 28);
             pass(1);
             looks.dress(his(), 61003, 51003, 37044);
         }},
        {"has a halo", [&] { looks.show(his(), sandbox::Looks::Halo, 90005); }},
        {"becomes a god", [&] { becomeGod(god); }},
        {"dresses as a god", [&] { looks.dress(his(), 61002, -1, 37043); }},
        {"is himself again", [&] { becomeGod(0); }},
        {"takes another name", [&] { takeName("阿紫"); }},
        {"comes after his pet", [&] { meetAnew({petId(), guest.object()}); }},
        {"joins the hero's team",
         [&] {
             // The hero's mode is set before the guest joins, so joining is the last change before
             // the views are compared, name colour included.
             chooseMode(AttackMode::team);
             teams.admit(team, other);
         }},
        {"leaves it", [&] { guest.send(Id::C_S_Leave_Group); }},
        {"joins the hero's guild",
         [&] {
             chooseMode(AttackMode::guild);
             guilds.admit(guild, other);
         }},
        {"leaves that", [&] { guilds.dismiss(guild, other); }},
    };
    for (const Deed& deed : deeds) {
        deed.act();
        pass(deed.seconds);
        // The watched view must be written down first, because meetAnew replaces the figures it is
        // read from. Any line that differs afterwards is something the hero missed or kept wrongly
        // while watching.
        const Lines watched = sight();
        meetAnew({guest.object(), petId()});
        EXPECT_EQ(watched, sight()) << deed.name;
    }
}

TEST_F(Beside, OfWhomTheSettingsHideOnlyTheNameStaysAndNothingOfHisPet)
{
    // Writing the settings doesn't reach figures already in sight; the two messages make them
    // follow.
    const auto apply = [](int32_t players, bool hidesPets) {
        Setting3DStatic::showPlayerNumber = players;
        Setting3DStatic::hideOtherAttendants = hidesPets;
        MsgDispatch::SendMsg(LocalMsgType::SETTING_PLAYER_ACTIVE, {}, true);
        MsgDispatch::SendMsg(LocalMsgType::SETTING_PET_ACTIVE, {}, true);
    };
    he()->Dress(Player3D::PLAYER_TYPE_HALO, 90005);
    he()->Dress(Player3D::PLAYER_TYPE_HunHuan, 90005);
    he()->Dress(Player3D::PLAYER_TYPE_FAZHEN, 40001);
    he()->Dress(Player3D::PLAYER_TYPE_YINJI, 40001);
    he()->Dress(Player3D::PLAYER_TYPE_EXPGUARDEQUIP, 31001);
    pass(0.5);
    const Lines whole = sight();
    // The five parts put on above join the three he came with.
    EXPECT_EQ(partsOf(he()).size(), 8);

    apply(0, true);
    he()->Dress(Player3D::PLAYER_TYPE_LongShen, 90005);  // comes while the player is hidden
    // Getting into the water and out again must not bring back any part of a hidden player.
    he()->BeginSwim();
    he()->EndSwim();
    pass(0.5);
    EXPECT_EQ(partsOf(he()), Lines());
    EXPECT_EQ(plateLines(he()), Lines{"阿青"});
    // The first round looks at the pet hidden in place, the second at one that came into sight
    // while pets were hidden. Within the loop, sight is the counter and not the method.
    for (int sight = 0; sight < 2; ++sight) {
        EXPECT_EQ(partsOf(pet()), Lines());
        EXPECT_EQ(plateLines(pet()), Lines());
        meetAnew({petId()});
    }

    // The dragon wasn't there when the whole view was taken, so it has to come off before the two
    // are compared.
    he()->Dress(Player3D::PLAYER_TYPE_LongShen, 0);
    apply(15, false);
    pass(0.5);
    EXPECT_EQ(sight(), whole);
}

}
