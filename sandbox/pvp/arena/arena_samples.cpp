/*
 * Shows the matchpanel and arenafight windows with invented replies. Both samples go through
 * enterArena(), which sets up the player and opens the window, before tellReply() brings them
 * their messages.
 */
#include "sandbox/pvp/arena/arena_samples.h"

#include "messages/Arena.h"
#include "protocol/records/character.h"
#include "sandbox/samples/windows.h"
#include "tasks/xml_data_parse.h"
#include "world/map/current_map.h"

namespace {

void enterArena(const char* panel)
{
    // Created only if there is none yet, so that a second sample doesn't add another.
    if (!XmlDataParse::mInstance)
        Node::create("Game")->add<XmlDataParse>();
    WindowSamples::enterAs(60);
    InterMsg::InterCharacter& self = *world::self();
    self.mJob = 100;
    self.mGender = 200;
    self.mName = Text("云游");
    self.mAllce = 28600;
    Sample::learnItems();
    Sample::openPanel(panel);
}

void showArena(const char* panel)
{
    enterArena(panel);
    const auto main = make<Arena::Msg_S_C_Arena_Answer_Main>();
    main->nCurCount = 1;
    main->nMaxCount = 5;
    main->nCurRank = 24;
    for (const auto& [rank, name] : {std::pair(2, "柳如烟"), {11, "沈青梧"}, {23, "顾长风"}}) {
        const auto player = make<Arena::sArenaPlayerInfo>();
        // The remainders vary the looks: rank 2 gives job 102 and gender 200, rank 11 gives 103
        // and 201.
        player->nJob = 100 + rank % 4;
        player->nGender = 200 + rank % 2;
        player->nRank = rank;
        // The better the rank, the greater the power: 60000 for rank 2, 10909 for 11 and 5217 for
        // 23.
        player->nFightPower = 120000 / rank;
        player->ullRoleID = uint64_t(rank);
        player->strName = Text(name);
        player->nCloth = 61001 + rank % 4;
        player->nWeapon = 51001 + rank % 4;
        main->playerList.add(player);
    }
    Sample::tellReply(39, 1, main);
}

}

void ArenaSamples::matchpanel()
{
    showArena("matchpanel");
    const auto rewards = make<Arena::Msg_S_C_Arena_Update_Award_Info>();
    for (const char* const places : {"1", "2", "3", "4-10", "11-20", "21~0"}) {
        const auto tier = make<Arena::sArenaAwardInfo>();
        tier->strRank = Text(places);
        // Marks the player's own tier, the one after 11-20, since showArena() gives him rank 24.
        tier->bSelf = Text(places) == "21~0";
        tier->itemList.add(make<Arena::sArenaAwardItemInfo>());
        tier->itemList[0]->nItemID = 19011;
        tier->itemList[0]->nCount = 5000;
        rewards->awardList.add(tier);
    }
    tellReply(39, 6, rewards);
}

void ArenaSamples::arenafight()
{
    enterArena("arenafight");
    const auto battle = make<Arena::Msg_S_C_Arena_Answer_Battle_Info>();
    battle->strTargetName = Text("柳如烟");
    battle->nJob = 103;
    battle->nGender = 201;
    battle->nID = 5;
    battle->nRemainTime = 60;
    battle->nAllce = 120300;
    tellReply(39, 8, battle);
}
