/*
 * Runs the prayer panel. Creation reads prices and possible rewards from the bless table,
 * registers for the server's state and for money changes, then asks for the state. Each state
 * message reaches SetDate, which either starts the countdown or calls becomeReady; the countdown
 * ends in the same becomeReady. Clicks go through SendPrayMsg, which holds a prayer back while an
 * answer is awaited, and SetDate ends that wait.
 */
#include "guild/giving/union_pray.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "core/time/new_day.h"
#include "items/cells/item_cells.h"
#include "messages/GuildBless.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "tables/Guild_blessDB.h"
#include "ui/color_format_helper.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

enum Prayer : int32_t { GoldPrayer = 1, DiamondPrayer };

void UnionPrayData::onCreate()
{
    Rewards awards;
    for (const auto& [key, prayer, removed] : JsonDB::Guild_blessDBDict) {
        if (prayer->_type != GoldPrayer && prayer->_type != DiamondPrayer)
            continue;
        if (prayer->_type == DiamondPrayer)
            needDiamond = prayer->_cost_count;
        else if (prayer->_cost_count > 0)
            goldWords_lbl->setText("银两祈福");
        // The rewards of both prayers go into one list, since the panel shows a single grid for
        // them.
        for (const DBVector2& award : prayer->_random_reward)
            awards.entries.push_back({award._key, award._value});
    }
    showRewards(award_grid, awards);
    mist.show("qianshu_effect", effect_spr);

    listen(34, 0, &UnionPrayData::SetDate);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &UnionPrayData::FreshDiamond);
    FreshDiamond();
    praying.ask();  // the answer to a prayer of the page before may be on its way
    requestEachDay(this, [] { Global::mInterClient->LuaMsg("guild_bless", 100, ""); });
}

void UnionPrayData::FreshDiamond()
{
    // Holding exactly the price is enough: with a price of 100, 100 diamonds pass and 99 don't.
    const bool isEnough = world::self()->mDiamond >= needDiamond;
    needDiamond_lbl->setText(ColorFormatHelper::GetEnoughColorHex(isEnough, true) +
                             std::to_string(needDiamond) + "[-]");
}

static Text white()
{
    return ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::white_light_1, true);
}

void UnionPrayData::SetDate(const Ref<GuildBless::Msg_S2C_GuildBlessInfo>& state)
{
    praying.answered();
    diamondLeftTime_lbl->setText(Global::GetTip("U_P_D_11746", white(), state->nDiamondBlessTimes));
    // A remaining time of 0 or less means that the free prayer is ready; from 1 second on, the
    // countdown runs.
    if (state->nGoldBlessRemainTm < 1)
        return becomeReady();
    goldPrayRedPoint_go->setActive(false);
    timeLeft.start(state->nGoldBlessRemainTm, goldLeftTime_lbl, {this, &UnionPrayData::becomeReady},
                   [](int32_t left) {
                       return Global::GetTip(
                           "U_P_D_11747", "[ff272c]",
                           TimeFormatHelper::Second2Display(left, true, true, true), white());
                   });
}

void UnionPrayData::becomeReady()
{
    // SetDate can come here while an earlier countdown still runs, which would go on writing into
    // the label cleared below.
    timeLeft.stop();
    goldLeftTime_lbl->setText("");
    goldPrayRedPoint_go->setActive(true);
}

void UnionPrayData::SendPrayMsg(int32_t type)
{
    // When ask() refuses, the click is dropped, so a quick second click doesn't send a second
    // prayer.
    if (!praying.ask())
        return;
    const auto prayer = make<GuildBless::Msg_C2S_GuildBless>();
    prayer->nType = type;
    Global::SendLuaMsg("guild_bless", 101, prayer);
}

// clang-format off
void UnionPrayData::GoldPrayClick() { SendPrayMsg(GoldPrayer); }
void UnionPrayData::DiamondPrayClick() { SendPrayMsg(DiamondPrayer); }
void UnionPrayData::Close() { UIManager::Close("unionpray"); }
// clang-format on
