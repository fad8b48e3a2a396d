/*
 * Shows the ranking of the guests and the state of the party, with buttons for rewards, barrages,
 * red packets and flowers. Each ranking refreshes the places and lines and is then passed on as an
 * event, from which the drink button learns its wait. The monster line shows a countdown first and
 * the monster counts afterwards.
 */
#include "marriage/wedding/wedding_left_panel.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "marriage/activity_id.h"
#include "marriage/wedding/drink_button.h"
#include "messages/WeddingParty.h"
#include "pvp/match/event_rules.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "social/barrage/barrage_logic.h"
#include "tables/mood_rank_awardDB.h"
#include "ui/color_format_helper.h"

using Left = WeddingLeftPanelData;

void Left::onCreate()
{
    Reset();
}

void Left::Reset()
{
    for (const Ref<Label>& label : {param1_lbl, param2_lbl, param3_lbl})
        label->setText("");
    // Goes through the method and not just the flag, so that the sprite and the barrage logic
    // agree with it.
    switchBarrage(true);
}

// A line that the ranking leaves out stays as it was.
void Left::SetStatusData(const Ref<WeddingParty::S_C_LeftRankPanel>& ranking)
{
    // Kept because showMonsters also runs later, at the end of the countdown, and takes its counts
    // from here.
    last = ranking;
    // The labels set the number of places: with three labels and two guests, the third gets the
    // placeholder and no score. Each name label needs a score label at the same index.
    for (int32_t place = 0; place < nameLabelList.size(); ++place) {
        const auto guest = place < ranking->listRank.size() ? ranking->listRank[place] : nullptr;
        nameLabelList[place]->setText(guest ? StringHelper::GetShortName(guest->strName)
                                            : Global::GetTip("W_L_P_D_11795"));
        scoreLabelList[place]->setText(guest ? StringHelper::GetShortNum(guest->nScore) : "");
    }
    if (ranking->strParam_1Specified())
        param1_lbl->setText(replaceAll(ranking->strParam_1, "eef620", "fefbe4"));
    if (ranking->strParam_2Specified())
        param2_lbl->setText(ranking->strParam_2);
    // A time in the message starts the countdown. Without one, the counts are refreshed only if a
    // countdown has been started before and has ended; otherwise the line is left alone.
    if (ranking->strParam_3Specified()) {
        awaitsMonsters = true;
        monstersCome.start(StringExpand::BQToInt(ranking->strParam_3),
                           [this](int32_t left) {
                               // Nothing is written at 0, as showMonsters fills the line then.
                               if (left > 0)
                                   param3_lbl->setText(Global::GetTip(
                                       "TIP_WEDDING_MONSTER_TIME",
                                       TimeFormatHelper::Second2Display(left, true, true, true)));
                           },
                           {this, &Left::showMonsters});
    } else if (awaitsMonsters && !monstersCome.running())
        showMonsters();
    MsgDispatch::SendMsg(DrinkButton::refreshed, ranking, true);
}

void Left::showMonsters()
{
    // Green while monsters remain, red when none is left.
    const auto color =
        last->nRemainMonNum != 0 ? NewPanelColor::green_lihgt_6 : NewPanelColor::red_light_4;
    param3_lbl->setText(Global::GetTip("W_L_P_D_11796",
                                       ColorFormatHelper::NewGetPanelColorStr(color, true),
                                       last->nRemainMonNum, last->nTotalMonNum));
}

void Left::RewardsClick()
{
    const List<RankAward> awards;
    const List<Ref<mood_rank_awardDB>> tiers = JsonDB::mood_rank_awardDBDict.values();
    for (const Ref<mood_rank_awardDB>& tier : tiers) {
        // The last tier has no upper end. With tiers 1 to 3 and 4 to 10, the first shows its band
        // and the last only its 4 and the text after it.
        const Text ranks = tier == tiers.back()
                               ? std::to_string(tier->_min_rank) + Global::GetTip("W_L_P_D_11794")
                               : rankBand(tier->_min_rank, tier->_max_rank);
        awards.add({ranks, tier->_client_award_item});
    }
    openRankAwards(awards);
}

void Left::SwitchBarrageClick()
{
    switchBarrage(!openBarrageStatus);
}

void Left::switchBarrage(bool isOn)
{
    openBarrageStatus = isOn;
    switchBarrage_btn->setSpriteName(isOn ? "img_wqkdmu" : "img_wqgdmu");
    ModelManager::Get<LogicLibrary::BarrageLogic>()->SetBarrageStatus(isOn);
}

void Left::SendBarrageClick()
{
    // BarrageEditPanelData::Init takes such an id to pick its suggested texts.
    openFeaturePanel("barrageeditpanel", ActivityID::ACTIVITY_WEDDING);
}

void Left::RedPacketClick()
{
    constexpr int32_t ofActivity = 3;
    openFeaturePanel("sendredpacket", ofActivity);
}

void Left::FlowerClick()
{
    SystemOpenUtil::OpenPanel(FunctionId::flowers);
}
