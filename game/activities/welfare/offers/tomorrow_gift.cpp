/*
 * Shows what a given day of the game brings: its rewards, and as an exhibit either a floating
 * picture or a model. Init must have set the day before onStart runs, since everything is built
 * there once from that day's row of the table. Closing the notice also sends a message about its
 * button.
 */
#include "activities/welfare/offers/tomorrow_gift.h"

#include "activities/welfare/gifts/hero_rewards.h"
#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/parse.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"
#include "protocol/records/character.h"
#include "tables/seven_days_rewardDB.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"

void fifteenDayNoticeData::Init(const Value& param)
{
    // The present day is passed as the fallback, so that a parameter without a number leaves it as
    // it is.
    mDay = numberIn(param, mDay);
}

void fifteenDayNoticeData::onStart()
{
    InitData();
    CreateModeOrTex();
    CreateEff();
}

void fifteenDayNoticeData::InitData()
{
    buttonTitle_lbl->setText(Global::GetTip("FIFTEENDAT_TITLE"));
    topTitle_lbl->setText(Global::GetTip("FIFTEENDAT_TITLE1"));
    // A day without a row still gets its titles, but no rewards.
    if (const Ref<seven_days_rewardDB> day = JsonDB::Get_seven_days_rewardDB(mDay))
        CreateItem(day->_reward);
}

void fifteenDayNoticeData::CreateItem(const Text& rewards)
{
    showRewards(mItemParent, rewardsForHero(rewards));
}

void fifteenDayNoticeData::CreateModeOrTex()
{
    const Ref<seven_days_rewardDB> day = JsonDB::seven_days_rewardDBDict.get(mDay);
    // "box1|1" names a picture, "36002|2" a model.
    const List<Text> exhibit = TableText::entries(day ? day->_big_icon : Text());
    // The size is tested first because a missing row or a text without a kind yields fewer than
    // two entries. In that case, and for kinds other than 1 and 2, nothing is exhibited.
    if (exhibit.size() >= 2 && exhibit[1] == "1")
        showPicture(exhibit[0]);
    else if (exhibit.size() >= 2 && exhibit[1] == "2")
        showModel(BQUtil::ParseInt(exhibit[0]));
}

void fifteenDayNoticeData::CreateEff()
{
    rays.show("15day_effect", effParent_spr);
}

// Shows a picture that floats up and down. The picture of the third day has a size of its own.
void fifteenDayNoticeData::showPicture(const Text& name)
{
    static constexpr int32_t largeDay = 3, largeSize = 150;
    constexpr float height = 10;
    const Ref<Node> picture = showTexture_tex->node();
    // The size of 150 is set in the callback and not before the call, so that it comes after the
    // picture is set.
    showCommonPicture(showTexture_tex, name, {this, [this] {
                                                  if (mDay == largeDay)
                                                      showTexture_tex->setSize(largeSize,
                                                                               largeSize);
                                              }});
    // The end point is relative to the start: a picture at y 40 moves to 30 and back, without end.
    Tweens::moveLocalY(picture, picture->localPosition().y - height, 1)
        ->ease(Ease::Linear)
        ->loops(-1, Loop::BackAndForth);
}

void fifteenDayNoticeData::showModel(int32_t id)
{
    constexpr int32_t standing = 4;
    // a weapon's look depends on the hero's job
    const InterMsg::InterCharacter& hero = *world::self();
    const auto look = modelOn(modeParent_spr, UI3DModelMgr::FifteenDayNotice, id);
    look->job = hero.mJob;
    look->gender = hero.mGender;
    look->defaultAni = standing;
    UI3DModelMgr::instance()->Pool(modeParent_spr->node())->LoadOtherModel(look);
}

void fifteenDayNoticeData::Close()
{
    // The button's message goes out only on this path; DoAniEnd alone closes the panel and leaves
    // the button as it is.
    MsgDispatch::SendMsg(LocalMsgType::IF_SHOW_FIFTEENDAYNOTIC_BTN, ValueMap{{"show", false}},
                         true);
    DoAniEnd();
}

void fifteenDayNoticeData::DoAniEnd()
{
    UIManager::Close("fifteendaynotice");
}

void ZhuanshufuliPanelData::CloseClick()
{
    UIManager::Close("zhuanshufulipanel");
}
