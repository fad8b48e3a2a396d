/*
 * Plays the hot spring from two sides and sets up its panels as samples. lead() buys boats and
 * invites, while accompany() accepts and later leaves, and both begin with bathe(). The two roads
 * keep in step through meet(), which each awaits five times, so the calls pair up in order and one
 * added to a single road would shift the later pairs. The samples need no server answer: they
 * build the messages themselves and hand them to the panels.
 */
#include "sandbox/marriage/hot_spring/hot_spring_road.h"

#include "actors/hero/player3d_main.h"
#include "marriage/hot_spring/hot_spring_boat_panel.h"
#include "marriage/hot_spring/hot_spring_left_panel.h"
#include "marriage/hot_spring/hot_spring_panel_logic.h"
#include "messages/Sauna.h"
#include "protocol/records/character.h"
#include "sandbox/boot/login_server.h"
#include "sandbox/marriage/hot_spring/hot_spring_server.h"
#include "sandbox/samples/windows.h"
#include "sandbox/tour/figure.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

using namespace sandbox;

static const Text he = LoginServer::veteranName, she = LoginServer::companionName;

Routine HotSpringRoad::bathe()
{
    co_await tap("iconsmanager/日常");
    co_await tap("限时活动");
    co_await tap("18/goIn_btn");
    co_await expect("the pool", [] { return world::mapId() == "sauna"; });
    co_await see("hotspringleftpanel");
    // The first meeting, reached by both roads once the pool and its panel are there.
    co_await meet();
    co_await seconds(2);
}

Routine HotSpringRoad::lead()
{
    const auto isInCompany = [] { return DisplayMap::mTarget->IsDoubleMountMode(); };
    co_await bathe();
    co_await picture("pool");
    co_await tap("buttonSpr2");
    co_await picture("help");
    co_await tap("buttonSpr1");
    co_await tap("hotspringleftpanel/换舟");
    // A new role owns only the plain boat, so this check must come before the purchase.
    co_await see("你只有一只小舟，没有别的可换");
    co_await picture("single-boat");
    co_await tap("hotspringleftpanel/买舟");
    co_await seconds(1);
    co_await picture("boats");
    co_await tap("boatItemGrid_grid/2/buy_btn");
    // The bonus is that of the worn boat alone, as nobody shares it yet.
    co_await see("hotspringleftpanel/addExpValue_lbl", "+20%");
    co_await picture("jade-boat");
    // Pairs with the meeting after her bathe(), so the jade boat is bought before she takes a
    // picture of it.
    co_await meet();

    co_await tapNpc(HotSpringServer::attendant);
    co_await see("邀人同舟");
    co_await picture("attendant");
    co_await tap("dialogbutton/mBg");
    co_await see("hotspringselectplayerpanel/" + she);
    co_await picture("guests");
    co_await tap("hotspringselectplayerpanel/邀请");
    // Waits for her answer, which is given in the other road.
    co_await expect("her company", isInCompany);
    co_await seeGone("hotspringselectplayerpanel");
    // The boat's 20 and the 30 for company add up to 50.
    co_await see("hotspringleftpanel/addExpValue_lbl", "+50%");
    co_await picture("together");
    co_await press(Key::W, 1.2);
    co_await press(Key::A, 0.5);
    co_await picture("on-the-water");
    // Holds her in the boat until his pictures are taken, since she leaves it only after the same
    // meeting.
    co_await meet();

    // He does nothing to end the ride here. It ends when she confirms in accompany() that she
    // leaves.
    co_await expect("the end of the company", [&] { return !isInCompany(); });
    co_await meet();
    co_await picture("alone-again");
    co_await tap("hotspringleftpanel/换舟");
    co_await tap("boatItemGrid_grid/1/buy_btn");
    // The plain boat adds nothing and the company is over, so both parts of the bonus are 0.
    co_await see("hotspringleftpanel/addExpValue_lbl", "+0%");
    co_await picture("plain-boat");
    // Her road waits at its last meeting for this one, so she stays until he is done.
    co_await meet();
}

Routine HotSpringRoad::accompany()
{
    const auto follows = [] { return DisplayMap::mTarget->IsDoubleMountFollow(); };
    co_await bathe();
    co_await meet();
    co_await picture("his-jade-boat");
    co_await see(he + Text("邀请你同舟共浴，是否同意？"));
    co_await picture("invitation");
    co_await tap("commtip/RButton_btn");
    co_await expect("a place in his boat", follows);
    co_await meet();

    co_await picture("in-his-boat");
    // A short step while she follows in his boat is enough to bring up the question.
    co_await press(Key::S, 0.2);
    co_await see("确定要离开双人小舟吗？");
    co_await picture("leaving");
    co_await tap("commtip/确定");
    co_await expect("her own boat", [&] { return !follows(); });
    co_await press(Key::W, 0.8);
    co_await meet();
    co_await picture("own-boat");
    co_await meet();
}

static void beBather()
{
    WindowSamples::enterAs(120);
    world::self()->mJob = 100;
    world::self()->mGender = 200;
}

// Boat 1 is held for good, which the message writes as -1. Boat 2 has 20 hours left, sent as 72000
// seconds, and is the one being worn.
static Ref<Sauna::Msg_S2C_Sauna_Update_Main_Info> someBoats()
{
    constexpr int32_t forGood = -1, hour = 3600;
    const auto info = make<Sauna::Msg_S2C_Sauna_Update_Main_Info>();
    info->nLoveRate = 20;
    info->bossRefreshTime = 95;
    for (const auto& [id, seconds] : {std::pair(1, forGood), std::pair(2, 20 * hour)}) {
        const auto boat = make<Sauna::BoatInfo>();
        boat->id = id;
        boat->remainTime = seconds;
        boat->dress = id == 2;
        info->boatList.add(boat);
    }
    return info;
}

void HotSpringSamples::hotspringleftpanel()
{
    beBather();
    open<HotSpringLeftPanelData>("hotspringleftpanel")->Init(someBoats());
}

void HotSpringSamples::hotspringboatpanel()
{
    beBather();
    UIManager::Open("hotspringboatpanel", someBoats());
}

void HotSpringSamples::hotspringboatitem()
{
    // The item is shown by way of its panel, so the sample opens that.
    hotspringboatpanel();
}

void HotSpringSamples::hotspringselectplayerpanel()
{
    beBather();
    openPanel("hotspringselectplayerpanel");
    // The list is handed over by a later call, after the panel has been asked to open.
    soon([] {
        const auto players = make<Sauna::Msg_S2C_Sauna_Send_Can_Love_List>();
        for (const auto& [name, job] :
             {std::pair("【1服】白芷", 102), std::pair("【1服】阿青", 101)}) {
            const auto player = make<CommonSpace::PlayerFacadeInfo>();
            // The size is read before the player is added, so the ids are 1 and 2.
            player->strRoleID = std::to_string(players->facadeList.size() + 1);
            player->strRoleName = Text(name);
            player->nJob = job;
            player->nGender = 201;
            player->nLevel = 88;
            players->facadeList.add(player);
        }
        ModelManager::Get<LogicLibrary::HotSpringPanelLogic>()->UpdateSelectPlayerInfo(players);
    });
}

void HotSpringSamples::hotspringselectplayeritem()
{
    hotspringselectplayerpanel();
}
