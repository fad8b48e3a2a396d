/*
 * Shows the course of a wedding from the server's progress messages. SetStatusData() keeps the
 * latest one in last, from which the mood bar, the chests and the notice take their numbers. A
 * change of stage goes through enter(), which starts the notice or the ceremony, and the ceremony
 * calls back to announce the stage after it. The pop-ups for stages, rewards and flowers open on a
 * click and take their contents from the tables.
 */
#include "marriage/wedding/wedding_top_panel.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/time_format.h"
#include "items/cells/item_cells.h"
#include "marriage/wedding/flower_item_btn.h"
#include "marriage/wedding/wedding_ceremony.h"
#include "messages/WeddingParty.h"
#include "settings/functions/open_feature.h"
#include "tables/wedding_bookDB.h"
#include "tables/wedding_partyDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"

#include <fmt/format.h>

using Top = WeddingTopPanelData;

static Text titleOf(StageType stage)
{
    return Global::GetTip("TIP_MARRY_WEDDING_TITLE_STAGE" + std::to_string(int(stage)));
}

void MoodChest::show(int32_t needed, int32_t mood, float place)
{
    btn_lbl->setText(std::to_string(needed));
    // A chest is marked as soon as the mood equals its mark, not only above it.
    boxSelect_go->setActive(mood >= needed);
    node()->setLocalPosition({place, 0, 0});
}

void Top::onCreate()
{
    ceremony = make<WeddingCeremony>();
    progress_spr->setFillAmount(0);
    for (const Ref<Node>& part : {notice_go, description_go, rewards_go, flowerPanel_go})
        part->setActive(false);
}

void Top::onDestroy()
{
    // The ceremony that enter() started may still be playing when the panel goes.
    ceremony->StopPlayWedding();
}

void Top::SetStatusData(const Ref<WeddingParty::S_C_TopInfo>& progress)
{
    if (!progress)
        return;
    // This must come first, because showMood() and enter() read the message from here.
    last = progress;
    moodNum_lbl->setText(std::to_string(progress->nMood));
    if (const Ref<wedding_bookDB> kind = JsonDB::Get_wedding_bookDB(progress->nWeddingType))
        showMood(*kind);
    // A further message in the same stage must not start the notice or the ceremony again. As the
    // field begins at None, the first message that names a stage enters it, even in the middle of
    // a wedding.
    if (const auto stage = StageType(progress->nActState); stage != currentStageType)
        enter(stage);
    stageTime.start(progress->nCountDown, {this, &Top::showStageTime});
}

void Top::showMood(const wedding_bookDB& kind)
{
    constexpr float barLength = 284;
    const auto sum = float(kind._wedding_mood_sum);
    // The sum is the divisor for the bar and for the chests' places.
    if (sum <= 0)
        return;
    progress_spr->setFillAmount(float(last->nMood) / sum);
    int32_t place = 0;
    // Each chest stands at its share of the bar: with a sum of 1000, an award at 250 is placed at
    // 284 * 250 / 1000 = 71. Awards beyond the number of chests are left out.
    for (const DBVector2& award : kind._client_wedding_mood_award)
        if (place < chests.size())
            chests[place++]->show(award._key, last->nMood, barLength * float(award._key) / sum);
}

void Top::enter(StageType stage)
{
    currentStageType = stage;
    // Stages count from 1 and their tabs from 0, so Stage1 marks tab 0.
    markTabs(stages, int(stage) - 1);
    patrol_btn->setActive(stage == StageType::Stage4);
    if (stage == StageType::Stage1) {
        // The notice names the coming stage while this one counts down. announce() blanks the
        // digits, so the count starts after it.
        announce("word_ksbt1", StageType::Stage2);
        notice.start(last->nCountDown, {this, &Top::countDown}, {this, &Top::endNotice});
    } else if (stage == StageType::Stage2)
        ceremony->StartWeddingTasklet({this, &Top::PlayWeddingCallBack});
}

// Announces the stage that comes next, or that has begun.
void Top::announce(const Text& picture, StageType stage)
{
    notice_go->setActive(true);
    stage_spr->setSpriteName(picture);
    stage_lbl->setText(titleOf(stage));
    // Zero hides the digits and their icons, which leaves a notice without a time unless a count
    // follows.
    countDown(0);
}

void Top::countDown(int32_t seconds)
{
    constexpr int32_t minute = 60;
    // Exactly one minute still shows as seconds: 75 gives 1 and 15, 60 gives 60 alone, and 5 gives
    // 05.
    const bool showsMinutes = seconds > minute;
    minNum_lbl->setText(std::to_string(seconds / minute));
    secNum_lbl->setText(fmt::format("{:02}", showsMinutes ? seconds % minute : seconds));
    for (const Ref<Node>& part : {minNum_lbl->node(), minIcon_go})
        part->setActive(showsMinutes);
    for (const Ref<Node>& part : {secNum_lbl->node(), secIcon_go})
        part->setActive(seconds > 0);
    // Parts have just been shown or hidden, so the table must lay out the rest anew.
    noticeContent_tb->reposition();
}

void Top::endNotice()
{
    notice_go->setActive(false);
}

void Top::PlayWeddingCallBack()
{
    constexpr int32_t noticeSeconds = 5, usualEffectSeconds = 20;
    announce("word_hyksl1", StageType::Stage3);
    // The empty callback keeps the digits hidden; the slot serves here only to take the notice
    // away after five seconds.
    notice.start(noticeSeconds, Callback<int32_t>(), {this, &Top::endNotice});
    const int32_t seconds =
        BQUtil::ParseInt(Global::GetGlobalConfig("FLOWER_EFFECT_DURATION"), usualEffectSeconds);
    Global::ShowUIEffectPanel("flower_999_effect", float(seconds));
}

void Top::ShowDescriptionData(StageType stage)
{
    constexpr Vec3 beside{-150, 0, 0};
    // showStageTime() compares this with the running stage, so it is set before the call below.
    described = stage;
    description_go->setLocalPosition(stages[int(stage) - 1]->node()->localPosition() + beside);
    description_go->setActive(true);
    descTitle_lbl->setText(titleOf(stage));
    descContent_lbl->setText(
        Global::GetTip("TIP_MARRY_WEDDING_CONTENT_STAGE" + std::to_string(int(stage))));
    // Fills in the time at once instead of leaving the old text until the next tick.
    showStageTime(stageTime.left());
}

// Only the stage that is running has a time.
void Top::showStageTime(int32_t left)
{
    // The ticks go on whichever description is open, so for another stage, or when the time is up,
    // the text is emptied.
    const bool isOn = described == currentStageType && left > 0;
    const Text time = TimeFormatHelper::Second2Display(left, false, true, true);
    descCountdown_lbl->setText(
        isOn ? ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::red_light_4, true) + "（" +
                   time + "）[-]"
             : "");
}

void Top::ShowRewardData(int32_t chest)
{
    constexpr Vec3 beside{-260, -126, 0};
    // Before the first message the type is 0. If the table has no such row, the click does
    // nothing.
    const Ref<wedding_bookDB> kind = JsonDB::Get_wedding_bookDB(last ? last->nWeddingType : 0);
    if (!kind || chest >= kind->_client_wedding_mood_award.size())
        return;
    const DBVector2& award = kind->_client_wedding_mood_award[chest];
    rewards_go->setLocalPosition(chests[chest]->node()->localPosition() + beside);
    rewards_go->setActive(true);
    rewardTitle_lbl->setText(Global::GetTip("W_T_P_D_11798", award._key));
    showRewards(rewardItem_grid, Global::ParseAwardMsg(award._value));
}

void Top::FlowerClick()
{
    constexpr int32_t most = 3, margin = 16;
    constexpr float rowShare = 0.8f;
    const Ref<wedding_partyDB> party = JsonDB::Get_wedding_partyDB(1);
    if (!party)
        return;
    const List<DBVector2> flowers = TableText::pairs(party->_flower_point);
    flowerPanel_go->setActive(true);
    showRows(flower_grid, FlowerItemBtn_pref, flowers,
             [](FlowerItemBtnData& row, const DBVector2& flower) {
                 row.Init(flower._key, flower._value);
             });
    // The background grows with the rows, but for three at most. With cells 100 high, two flowers
    // give 2 * 80 + 16 = 176, and five give 3 * 80 + 16 = 256.
    flowerBg_spr->setHeight(
        std::min(flowers.size(), most) * int32_t(rowShare * flower_grid->cellHeight) + margin);
}

void Top::RedPacketClick()
{
    constexpr int32_t ofActivity = 3;
    openFeaturePanel("sendredpacket", ofActivity);
}

void Top::PatrolClick()
{
    openFeaturePanel("weddingpatrolpanel");
}

// clang-format off
void Top::Stage1Click() { ShowDescriptionData(StageType::Stage1); }
void Top::Stage2Click() { ShowDescriptionData(StageType::Stage2); }
void Top::Stage3Click() { ShowDescriptionData(StageType::Stage3); }
void Top::Stage4Click() { ShowDescriptionData(StageType::Stage4); }
void Top::DescMaskClick() { description_go->setActive(false); }
// The chests' index counts from 0, so the first box asks for 0.
void Top::Box1Click() { ShowRewardData(0); }
void Top::Box2Click() { ShowRewardData(1); }
void Top::Box3Click() { ShowRewardData(2); }
void Top::RewardMaskClick() { rewards_go->setActive(false); }
void Top::CloseFlowerClick() { flowerPanel_go->setActive(false); }
// clang-format on
