/*
 * Plays the creation of a role as a player does, with taps and typing, from the login's start
 * button into the game. The fixture brings the program to the login, open() goes on to the
 * creation panel, and the tests then compare what is shown with what the game server heard and
 * what the accounts hold. Other tests let the server stay silent, close the session or lose the
 * connection, and each time the way has to lead back to a start button that works. What can be
 * chosen comes from a table's row that offer() replaces.
 */
#include "actors/panel_models/ui_3d_model.h"
#include "assets/cache/assets_manager.h"
#include "boot/roles/role_creation_logic.h"
#include "boot/update/game_http_manager.h"
#include "config/json_db.h"
#include "core/global.h"
#include "engine/platform/device.h"
#include "engine/reflection/registry.h"
#include "engine/scene/collider.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/events.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "items/cells/pub_item_init_data.h"
#include "protocol/inter_protocol.h"
#include "sandbox/actors/looks_server.h"
#include "tables/global_configDB.h"
#include "tables/name_libraryDB.h"
#include "tests/kit/at_the_login.h"
#include "ui/panels/ui_manager.h"

using Id = InterMsg::InterProtocol;
using testing::IsEmpty;

namespace {

struct RoleCreation : AtTheLogin {
    RoleCreation() { arrive(); }

    // Needs the login on the screen, so a second call in a test also proves that the way back
    // worked. A failed assertion leaves only this method, and the test goes on.
    static void open()
    {
        ASSERT_TRUE(opens("login"));
        tap("start_btn");
        ASSERT_TRUE(opens("characterpanel"));
    }
    static void offer(const Text& characters)
    {
        // Has to be set before open(), as the panel takes its choices from this row.
        JsonDB::Get_global_configDB("CREATE_ROLE_MODEL_CONFIG")->_var = characters;
    }
    static Text name() { return shown("NameInput")->component<TextInput>()->value(); }
    // The proposed name is a random one, so only its ending is compared, with the names of one sex
    // in the library.
    static bool isProposedFor(Text name_libraryDB::* sex)
    {
        return std::ranges::any_of(JsonDB::name_libraryDBDict.values().view(),
                                   [&](const auto& row) { return name().ends_with((*row).*sex); });
    }
    static bool showsBody(const Text& body)
    {
        // The figure may come some frames after the tap and is null until then.
        return until([&] {
            const Ref<Node> figure = shown<UI3DModel>()->modelInstance;
            return figure && figure->name().starts_with(body);
        });
    }
};

TEST_F(RoleCreation, KeepsTapsFromWhatLiesBehind)
{
    open();
    pass(3);
    // A grid of points over the whole screen: the topmost node at each has to belong to the panel,
    // or a tap there would reach what lies behind.
    for (float x = 40; x < 1280; x += 100)
        for (float y = 40; y < 720; y += 80) {
            const Ref<Node> reached = Ui::nodeAt({x, y});
            EXPECT_TRUE(reached && reached->above<mCharacterData>()) << x << " " << y;
        }
}

TEST_F(RoleCreation, ANewPlayerChoosesJobSexAndNameAndEnters)
{
    // The name is taken on the same server, and its six characters are just as many as the field
    // lets in.
    accounts.add({.account = "another", .name = "独孤求败者也", .server = 5});
    open();
    tap("job102");
    EXPECT_TRUE(shown("about102") && !shown("about100") && !shown("about103"));
    EXPECT_TRUE(isProposedFor(&name_libraryDB::_t_malelast));
    tap("_womanJob");
    EXPECT_TRUE(isProposedFor(&name_libraryDB::_t_femalelast));
    EXPECT_TRUE(showsBody("610030002"));
    EXPECT_THAT(errors(), IsEmpty());

    type("NameInput", "");
    tap("create_btn");
    EXPECT_EQ(read("TaskLabel"), Global::GetTip("c_1"));
    // An empty name is turned down by the panel itself, so the server must not have heard of it.
    EXPECT_EQ(heard(Id::cReqCreateCharacter), 0);
    tap("dice");
    EXPECT_NE(name(), "");

    // Eight characters are typed, the last two are cut off, and a tip tells so. What is left is
    // the name already taken.
    type("NameInput", "独孤求败者也罢了");
    EXPECT_EQ(name(), "独孤求败者也");
    EXPECT_EQ(read("TaskLabel"), Global::GetTip("mC_L_10823"));
    // The slow answer keeps the first request under way while the second tap comes. That tap must
    // not send another, so the server hears one.
    game->latency = 0.5;
    tap("create_btn");
    tap("create_btn");
    EXPECT_TRUE(until([] { return read("TaskLabel") == Global::GetTip("mC_L_10825"); }));
    game->latency = 0;
    EXPECT_EQ(heard(Id::cReqCreateCharacter), 1);

    type("NameInput", "一二三四五😀");  // the last character counts twice, so it has no room
    // Changing the sex replaces a proposed name but must keep one that was typed, as the role's
    // name shows at the end.
    tap("_manJob");
    tap("_womanJob");
    tap("create_btn");
    ASSERT_TRUE(entersTheGame());
    const sandbox::Role role = accounts.rolesOf("player").at(0);
    EXPECT_EQ(std::tuple(role.name, role.job, role.gender, role.server),
              std::tuple("一二三四五", 102, 201, 5));
    EXPECT_EQ(role.state<sandbox::Looks>().shown(sandbox::Looks::Cloth), 61003)
        << "he comes as he was shown";
    EXPECT_FALSE(UIManager::IsPanelDisplay("characterpanel"));
    EXPECT_EQ(Settings::getText("last_roleid"), std::to_string(role.id))
        << "another hero would see his chat";
    EXPECT_THAT(GameHttpManager::_instance()->roleServerIdList.view(), testing::ElementsAre(5));
}

TEST_F(RoleCreation, ASilentServerLeadsBackToAWorkingStartButton)
{
    // The first round goes back before the wait is over, the second lets it run out.
    for (const bool turnsBack : {true, false}) {
        open();
        game->spoil(Id::cReqCreateCharacter, sandbox::GameServer::Trouble::Ignored);
        tap("create_btn");
        EXPECT_TRUE(shown("netloading"));
        if (turnsBack) {
            tap("back_btn");
            // Long enough for a late dialog or waiting sign of the request left behind to show
            // itself.
            pass(9);
            EXPECT_FALSE(dialog() || shown("netloading"));
        }
    }
    EXPECT_EQ(dialogText(), Global::GetTip("UIM_R_10519"));
    pressButton();
    open();
    tap("create_btn");
    EXPECT_TRUE(entersTheGame());
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(RoleCreation, WhoResumesItsSessionIsBackAtAWorkingStartButton)
{
    open();
    // Only the text after the "#" is for the player.
    game->sessions.back().reply(Id::cNotifySessionClosed, Text("2#服务器正在重启"));
    EXPECT_EQ(dialogText(), "服务器正在重启");
    pass(0.3);
    tap("RButton_btn");
    // The first dialog may still be open for some frames, so this waits for the second one's text
    // and not just for a dialog.
    ASSERT_TRUE(
        until([] { return dialog() && read("content_lbl") == Global::GetTip("UIM_R_10520"); }));
    pressButton();
    open();
}

TEST_F(RoleCreation, OnlyWhatIsOfferedCanBeChosen)
{
    // The fourth field is the job and the fifth the sex. Job 102 with sex 201 is offered twice and
    // the later entry counts, so the figure is 61004's. The other entries name an unknown job,
    // have a letter for the job or are too short, and add no choice.
    offer("61001;0;0;102;201|61004;0;0;102;201|61001;0;0;104;200|61001;0;0;x;200|7");
    open();
    EXPECT_TRUE(shown("job102") && !shown("job100") && !shown("job101") && !shown("job103"));
    EXPECT_TRUE(shown("_womanJob") && !shown("_manJob"));
    EXPECT_TRUE(showsBody("610040002"));
    tap("back_btn");

    // An entry that lacks its sex is left out and named in the log, and the panel still opens.
    offer("0;0;0;101");
    open();
    EXPECT_FALSE(shown("_womanJob") || shown("_manJob"));
    EXPECT_THAT(errors(), testing::Contains(testing::HasSubstr("CREATE_ROLE_MODEL_CONFIG")));
    tap("back_btn");

    offer("");
    open();
    tap("create_btn");
    // With nothing offered there is no figure, and the tap on create must send nothing.
    EXPECT_FALSE(findNode("UI")->below<UI3DModel>() && shown<UI3DModel>()->modelInstance);
    EXPECT_EQ(heard(Id::cReqCreateCharacter), 0);
}

TEST_F(RoleCreation, AScriptCanShowTheGiftForNewCharacters)
{
    // Each entry is an item and its number. A number of 0 shows the item without a label.
    setting("Chuangjiao_login_Gift_Pack", "4001;5|11201;0");
    open();
    const auto view = shown("hero")->above<mCharacterData>();
    Registry::get(*view, "typeObj").to<Ref<LogicLibrary::mCharacterLogic>>()->LoadCreateRole();
    std::vector<std::pair<int32_t, Text>> cells;
    for (const Ref<Node>& cell : view->ItemGrid_grid->node()->children()) {
        const auto item = cell->below<PubItemInitData>();
        cells.emplace_back(item->itemParam->mTypeID,
                           item->mNumObj->active() ? item->mNumLabel->text() : "");
        // The cells are only for looking at: a collider that is switched off takes no taps.
        EXPECT_FALSE(cell->below<BoxCollider>()->enabled());
    }
    EXPECT_THAT(cells, testing::ElementsAre(std::pair(4001, "5"), std::pair(11201, "")));
    EXPECT_THAT(errors(), IsEmpty());
}

TEST_F(RoleCreation, OpensWithoutItsSceneAndGivesWayWhenTheConnectionIsLost)
{
    const auto assets = AssetsManager::_instance();
    // Removed from the package's list and from the server's, the bundle can't be found anywhere,
    // and the panel has to open without it.
    assets->StreamingAssetsDataDic.remove("ab/k5_chuangjue_02.assetbundle");
    assets->ServerUnpackAssetsDataDic.remove("ab/k5_chuangjue_02.assetbundle");
    open();
    EXPECT_FALSE(shown("terrace"));

    game->sessions.back().close();
    pass(0.2);
    // The tap after the loss has to end in the dialog, whose button leads back to the login.
    tap("create_btn");
    EXPECT_EQ(dialogText(), Global::GetTip("UIM_R_10520"));
    pressButton();
    EXPECT_TRUE(shown("mBg") && !shown("create_btn"));
    open();
}

}
