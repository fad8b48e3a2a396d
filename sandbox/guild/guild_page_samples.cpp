/*
 * Opens the guild's panels filled with made-up data, so that they can be looked at without playing
 * up to them. Each sample first enters a guild, and then either hands its data to the panel or
 * writes it into the client's own state. Where the state is written directly, the messages that
 * usually announce a change have to be sent as well. Samples that show things must learn the item
 * table first.
 */
#include "sandbox/guild/guild_page_samples.h"

#include "config/json_db.h"
#include "core/events/event_bus.h"
#include "core/global.h"
#include "guild/boss/guild_boss_panel.h"
#include "guild/hall/union_system_logic.h"
#include "guild/war/guild_war_left_panel.h"
#include "guild/war/guild_war_top_panel.h"
#include "messages/CommonSpace.h"
#include "messages/FuBenDisplayInfo.h"
#include "messages/GuildWar.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "sandbox/guild/guild_samples.h"
#include "settings/functions/system_open_util.h"
#include "tables/itemdefDB.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

using LogicLibrary::UnionSystemLogic;

namespace {

// Eight types are repeated over the twenty places, so place 8 holds the same type as place 0.
constexpr int32_t storedThings[] = {105002, 4001, 5004, 105011, 1170, 4002, 105001, 5001};

// The item table must have been learned, because the row decides whether the thing can be stacked.
Ref<InterMsg::InterItem> storedThing(int32_t position, int32_t type)
{
    const auto item = make<InterMsg::InterItem>();
    item->mPosition = position;
    item->mTypeID = type;
    item->DB = JsonDB::Get_itemdefDB(type);
    // Gives stacks of differing sizes between 3 and 32: place 5 gets 3 + 35 % 30 = 8. What can't
    // be stacked stays single.
    item->mZipNum = item->DB->_overlay > 1 ? 3 + position * 7 % 30 : 1;
    item->mDuration = item->mDuraMax = 100;
    return item;
}

void fillDepot()
{
    Sample::learnItems();
    for (int32_t position = 0; position < 20; ++position) {
        const int32_t type = storedThings[size_t(position) % std::size(storedThings)];
        Global::mInterClient->UnionDepotItemDic.set(position, storedThing(position, type));
        if (position < 6) {
            // A second object for the bag, so a change to it leaves the one in the depot alone.
            const Ref<InterMsg::InterItem> own = storedThing(position, type);
            Global::mInterClient->mMainCharacter->mItems.set(position, own);
            Global::mInterClient->AddToDic(position, own);
        }
    }
    // The number is stored before the message goes out, so a listener that reads the model finds
    // the same 420.
    ModelManager::Get<UnionSystemLogic>()->depotMoneyNum = 420;
    MsgDispatch::SendMsg(UnionSystemLogic::UPDATE_DEPOT_MONEY_DATA, 420);
    // Filling the dictionaries tells nobody, so both kinds of bag are announced as changed by
    // hand.
    for (const int32_t bag : {1, 2})
        MsgDispatch::SendMsg(
            InterMsg::InterProtocol::cNotifyItemChange,
            ValueMap{{"position", 0}, {"typeID", 1}, {"clientmsg", 0}, {"bagType", bag}});
}

}

void GuildPageSamples::uniondepotpanel()
{
    GuildSamples::enterGuild(9);
    SystemOpenUtil::OpenPanel(1201);
    // Waits until the panel is open, so that it hears the messages fillDepot sends.
    soon(fillDepot);
}

void GuildPageSamples::uniondepotoperatepanel()
{
    GuildSamples::enterGuild(9);
    // Here the data comes first, because the panel gets its thing at the moment it is opened.
    fillDepot();
    UIManager::Open("uniondepotoperatepanel",
                    ValueMap{{"type", 1}, {"interItem", storedThing(2, 5004)}});
}

void GuildPageSamples::uniontaskrewardpanel()
{
    GuildSamples::enterGuild(9);
    learnItems();
    const auto task = make<InterMsg::InterTask>();
    task->mTaskID = 3001;
    task->mParam_4 = 5;
    UIManager::Open("uniontaskrewardpanel", task);
}

// Three columns as seen by camp 2. Their health falls from 30000 over 21000 to 12000. The first
// belongs to camp 1, the second to nobody, and the caller decides about the third.
static Ref<GuildWar::Msg_S2C_GuildWar_Update_War_Info> sampleColumns(int32_t ownersOfThird)
{
    const auto state = make<GuildWar::Msg_S2C_GuildWar_Update_War_Info>();
    state->nSelfCamp = 2;
    for (int32_t id = 1; id <= 3; ++id) {
        const auto column = make<GuildWar::sGuildWarColumnInfo>();
        column->nID = id;
        column->nMaxHp = 30000;
        column->nCurHp = 30000 - 9000 * (id - 1);
        column->nOwnerCamp = id == 3 ? ownersOfThird : 2 - id;
        column->strOwner = id == 1 ? "【1服】青云门" : id == 3 ? "【1服】白鹿书院" : "";
        state->columnlist.add(column);
    }
    return state;
}

void GuildPageSamples::guildwarleftpanel()
{
    GuildSamples::enterGuild(9);
    // Must agree with nSelfCamp in the sample, so that the player's own camp is the same in both
    // places.
    DisplayMap::mGuildWarMainCTeam = 2;
    const auto panel = open<GuildWarLeftPanelData>("guildwarleftpanel");
    panel->SetStatusData(sampleColumns(2));
    panel->RankClick();
    const auto scores = make<GuildWar::Msg_S2C_GuildWar_Answer_Score>();
    for (const char* guild : {"【1服】青云门", "【1服】白鹿书院"}) {
        scores->scoreList.add(make<GuildWar::sGuildWarScoreInfo>());
        scores->scoreList.back()->strGuildName = guild;
        // The new entry is already counted, so the scores are 80 and 40, in falling order.
        scores->scoreList.back()->nScore = 120 - 40 * scores->scoreList.size();
    }
    panel->SetScoreData(scores);
}

void GuildPageSamples::guildwartoppanel()
{
    GuildSamples::enterGuild(9);
    const auto panel = open<GuildWarTopPanelData>("guildwartoppanel");
    // The third column goes from camp 1 to camp 2 between the two states, which gives the panel a
    // change to report.
    panel->SetStatusData(sampleColumns(1));
    panel->SetStatusData(sampleColumns(2));
}

void GuildPageSamples::guildbossleftpanel()
{
    GuildSamples::enterGuild(9);
    learnItems();
    const auto news = make<FuBenDisplayInfo::RankInfos>();
    news->mRankInfo = make<FuBenDisplayInfo::InfoList>();
    news->mRankInfo->stringDesp = "造成伤害：12800\n目标：击败镇山神龟\n击败后可得下列奖励";
    // The entry has to exist before the loop can add things to its list.
    news->mRewardInfo.add(make<FuBenDisplayInfo::otherReward>());
    for (const int32_t type : {19009, 5004}) {
        news->mRewardInfo[0]->itemList.add(make<CommonSpace::AwardItemNode>());
        news->mRewardInfo[0]->itemList.back()->nItemID = type;
        news->mRewardInfo[0]->itemList.back()->nItemMinNum = 3;
    }
    open<GuildBossLeftPanelData>("guildbossleftpanel")->InitMain(news);
}
