/*
 * Shows an object's health bar after a wound, and the countdown to a dead boss's return. UpdateHP
 * either keeps the bar up or lets a timer hide it, and a later report stops the earlier timer.
 * UpdateBossReliveTime puts the countdown in place of the name and stores the boss's kind, which
 * the click on the button reads afterwards.
 */
#include "actors/actor/player3d.h"
#include "actors/head_ui/scene_head_name_item_data.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "protocol/records/ghost.h"
#include "settings/functions/open_feature.h"

using InterMsg::InterGhost;

void SceneHeadNameItemData::UpdateHP(const Record& record, int64_t cur_hp, int64_t max_hp)
{
    constexpr double woundShownSeconds = 3;
    if (!isOwn(record))
        return;
    if (!player)
        return LoggerHelper::Debug("SceneHeadNameItemData.UpdateHP,player==null");
    if (player->mIsMain)
        return;

    const bool isMonster = record->mType == InterGhost::GHOST_TYPE_MONSTER;
    const bool isDeadBoss = isMonster && (record->mTeXiao & 1) && player->isDie;
    // Once lasting, the bar stays so through the model's ShowName_Hp, until the object is a dead
    // boss.
    const bool isLasting = player->ShowName_Hp =
        !isDeadBoss && (player->ShowName_Hp || player->CheckNeedShowHPBar());
    if (isLasting)
        name_lbl->node()->setActive(true);
    else if (isMonster && !player->IsCruiseMonster && player->SpecialName.empty() &&
             !Global::NeedShowEnemyNameMap())
        name_lbl->node()->setActive(false);

    // Stopped first, since the timer of an earlier blow would otherwise hide the bar too soon
    // after this one.
    delayToHideHpBarTasklet.stop();
    if ((cur_hp == max_hp && !isLasting) || cur_hp < 1 || max_hp < 1 || !isNearHero(nameX, nameY))
        return showHpBar(false);
    name_tb->node()->setActive(true);
    showHpBar(true);
    // Divided as doubles: 250 of 1000 gives 0.25, where whole numbers would give 0.
    hpProgress_sd->setValue(float(double(cur_hp) / double(max_hp)));
    if (!isLasting)
        delayToHideHpBarTasklet.after(woundShownSeconds, [this] { showHpBar(false); });
}

void SceneHeadNameItemData::showHpBar(bool show)
{
    isShowHp = show;
    hpProgress_sd->node()->setActive(show);
    RecalculateHeadInfoRect();
}

void SceneHeadNameItemData::UpdateHPColor(const Record& record, HPBarColor hpBarColor)
{
    if (!isOwn(record) || !player || player->mIsMain)
        return;
    // Another value leaves the sprite as it is.
    if (hpBarColor == HPBarColor::Green)
        hpColor_spr->setSpriteName(greenSliderSpriteName);
    else if (hpBarColor == HPBarColor::Red)
        hpColor_spr->setSpriteName(redSliderSpriteName);
}

void SceneHeadNameItemData::UpdateBossReliveTime(const Record& record)
{
    if (!isOwn(record))
        return;
    const bool isAwaited = record->mBossDieCountDown >= 1;
    bossReliveTasklet.stop();
    // A count below 1 clears the kind, so that OnClickReliveBtn does nothing.
    bossReliveId = isAwaited ? record->mMonsterTypeID : 0;
    bossDieTime_lbl->setText("");
    bossDieTime_lbl->node()->setActive(isAwaited);
    reliveBtn_go->setActive(isAwaited && Global::NeedShowRelive());
    if (isAwaited) {
        name_lbl->node()->setActive(false);
        BossReliveCountdown(record->mName, record->mBossDieCountDown);
    }
    RecalculateHeadInfoRect();
}

// The label keeps the last second until the boss is back.
void SceneHeadNameItemData::BossReliveCountdown(const Text& name, int32_t countDown)
{
    // The name is captured by copy, since the callback outlives this call.
    bossReliveTasklet.start(countDown, [this, name](int32_t left) {
        if (left > 0)
            bossDieTime_lbl->setText(
                Global::GetTip("S_H_N_I_D_11685", name, TimeFormatHelper::BuildTimeString(left)));
    });
}

void SceneHeadNameItemData::OnClickReliveBtn()
{
    if (bossReliveId >= 1)
        openFeaturePanel("resurgencebosspanel", bossReliveId);
}
