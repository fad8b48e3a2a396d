#include "dungeons/results/activity_reward_data.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "protocol/records/character.h"
#include "tables/vipfuncDB.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

using LogicLibrary::ExperiencePanelLogic;

// Returns the rewards in the result. If it lists none, it may name a row of the table of rewards
// instead.
static Rewards rewardsIn(const ValueMap& result)
{
    const auto listed = result.get("rewards").to<List<int32_t>>();
    const auto common = result.get("commonAward", 0).to<int32_t>();
    return listed.empty() && common > 0 ? Rewards(Global::ParseAwardMsg(common))
                                        : rewardsOf(listed);
}

void ActivityRewardData::onCreate()
{
    ResultPanel::onCreate();
    appear("activitydone");
}

void ActivityRewardData::Init(const Value& param)
{
    const auto result = param.to<ValueMap>();
    const auto typeId = result.get("nCopyTypeID", 0).to<int32_t>();
    const auto seconds = result.get("time", 0).to<int32_t>();
    isDream = ExperiencePanelLogic::AccountNeedSpecial(typeId) == 1;
    clickLeaveNeedSendMsg = result.get("clickLeaveNeedSendMsg", true).to<bool>();
    title_go->setActive(!result.has("title"));
    title_spr->node()->setActive(result.has("title"));
    if (result.has("title"))
        showTitle(result.at("title").to<Text>());
    else
        showBanner(result);
    otherTip_lbl->setText(result.get("otherTip", "").to<Text>());
    downTip_lbl->setText(result.get("downTip", "").to<Text>());
    const Rewards rewards = rewardsIn(result);
    showItems(awardGrid_grid, mScroll, rewards);
    ItemPanel->setActive(!rewards.entries.empty());
    emptyTip_lbl->node()->setActive(rewards.entries.empty());
    showMultiple(!rewards.entries.empty());
    const bool leaves = clickLeaveNeedSendMsg;
    leave_lbl->setText(Global::GetTip(leaves ? "A_leave" : "Sure_tip2"));
    if (seconds > 0)
        countDown(seconds, time_lbl, leaves ? "U_L_P_D_11774" : "P_M_L_11016",
                  {this, &ActivityRewardData::endByItself});
}

// Shows the title. A rank is written as "img_diyiming" and its number. Any other title is the name
// of its sprite.
void ActivityRewardData::showTitle(const Text& title)
{
    static constexpr const char* ranks[] = {"word_yi", "word_er", "word_san"};
    constexpr float raised = 100;
    const bool isRank = title.find("img_diyiming") != Text::npos;
    const bool isDefence = title == "word_shoufangsheng";
    const int32_t rank = isRank ? BQUtil::ParseInt(title.substr(title.size() - 1)) : 0;
    rankBg_go->setActive(isRank);
    if (isRank)
        TransformUtil::SetY(bg_tex->node(), raised);
    if (!isRank)
        title_spr->setSpriteName(title);
    else if (rank >= 1 && rank <= int32_t(std::size(ranks)))
        title_spr->setSpriteName(ranks[rank - 1]);
    title_spr->fitToPixels();
    showCommonPicture(bg_tex, isDefence ? "img_hdjsdd2" : "img_hdjsdd1");
    glory.play(isDefence ? "shoufangshengli_effect" : "tongyong_effect", winEff_spr);
}

// Shows the banner of a result without a title. A sweep or a quiz is neither an activity nor a
// challenge, so its banner only speaks of rewards.
void ActivityRewardData::showBanner(const ValueMap& result)
{
    const bool isActivity = result.get("Type_TZ", 0).to<int32_t>() < 1;
    titleWord_lbl->setText(!result.has("Type_TZ") ? "获得奖励"
                           : isActivity           ? "活动结束"
                                                  : "挑战结束");
    titleBg_spr->setSpriteName(isActivity ? "img_jieshuhuodong" : "img_tiaozhanjieshu");
    showCommonPicture(bg_tex, "img_hdjsdd1");
}

// Tells the first VIP level at which the experience dungeon multiplies its rewards, if the player
// hasn't reached it yet.
void ActivityRewardData::showMultiple(bool hasReward)
{
    constexpr float single = 10;
    otherScaleTip_lbl->setText("");
    if (!isDream || !hasReward)
        return;
    for (const auto& vip : JsonDB::vipfuncDBDict)
        if (const float multiple = float(vip.value->_pass_times) / single; multiple > 1) {
            if (world::self()->mVip < vip.key)
                otherScaleTip_lbl->setText(Global::GetTip("TIP_EXPERIENCE_DREAM_BUY_SCALE",
                                                          Global::GetVipName(vip.key, false),
                                                          multiple));
            return;
        }
}

void ActivityRewardData::endByItself()
{
    Close(clickLeaveNeedSendMsg && !isDream);
}

void ActivityRewardData::LeaveButtonClick()
{
    Close(clickLeaveNeedSendMsg);
}

void ActivityRewardData::Close_Click()
{
    Global::CloseButtonSound();
    LeaveButtonClick();
}

void ActivityRewardData::Close(bool sendmsg)
{
    UIManager::Close("activityrewardpanel");
    if (sendmsg && Global::GetMapID() != "ghcj")
        leaveDungeon();
}
