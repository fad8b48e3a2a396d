/*
 * Fills the rows for layers and bosses, and hands clicks on to the callback that the page has set.
 * SetBossData writes what is fixed for a boss, then showState writes what depends on whether he is
 * there, and starts a countdown if he has fallen. The marks for the chosen and the followed boss
 * are set separately, so a page can change them without filling the row again.
 */
#include "bosses/pages/boss_rows.h"

#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/animation/tween.h"
#include "engine/widgets/label.h"
#include "protocol/records/character.h"
#include "ui/color_format_helper.h"
#include "ui/kit/tabs.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

void BossLayerItemData::ClickLayerItem()
{
    Global::OpenCloseSound();
    clicked();
}

static Text levelOf(const FieldBoss& boss)
{
    // A level of 0 shows nothing. Otherwise the colour tells whether the player has reached the
    // boss's level, and "[-]" ends that colour.
    return boss.level == 0
               ? ""
               : ColorFormatHelper::GetEnoughColorHex(world::self()->mLevel >= boss.level) +
                     Global::GetTotalLevelString(boss.level) + "[-]";
}

void BossLayerItemData::SetLayerData(int32_t layer, const Text&, const Text& tip)
{
    layer_ = layer;
    layer_lbl->setText(Global::NumberToCharacter(layer) + Global::GetTip("E_P_L_11341"));
    if (tip_lbl)
        tip_lbl->setText(tip);
}

void BossLayerItemData::SetSelectState(bool isChosen)
{
    markTab(bg_spr, isChosen, layer_lbl);
}

void BossPanelItemData::SetBossData(const Ref<FieldBoss>& boss)
{
    boss_ = boss;
    name_lbl->setText(boss->title);
    level_lbl->setText(levelOf(*boss));
    // An icon of -1 stands for the common head. Any other number becomes part of the sprite's
    // name: 7 gives "Big_head_Boss_7".
    bossHead_spr->setSpriteName(boss->icon == -1 ? "head_Boss01"
                                                 : fmt::format("Big_head_Boss_{}", boss->icon));
    const bool hasMark = boss->pkMark == 1 || boss->pkMark == 2;
    stateTip_spr->node()->setActive(hasMark);
    if (hasMark)
        stateTip_spr->setSpriteName(boss->pkMark == 1 ? "img_zyPK" : "img_kfPK");
    showState();
}

void BossPanelItemData::showState()
{
    const Text isThere =
        boss_->remark.empty() ? Global::GetTip("C_S_B_P_I_D_11590", "38FB14") : boss_->remark;
    // A row can be given another boss while the countdown for the last one still runs. It would go
    // on writing into fresh_lbl over the new text.
    countdown.stop();
    doubleDrop_go->setActive(boss_->hasDoubledDrops);
    redPoint_go->setActive(boss_->state == FieldBoss::Alive &&
                           world::self()->mLevel >= boss_->callingLevel);
    fresh_lbl->node()->setActive(boss_->state != FieldBoss::Untold);
    fresh_lbl->setText(isThere);
    if (boss_->state != FieldBoss::Fallen)
        return;
    // The countdown takes over the label that was set just above, and puts the same text back when
    // it ends. From 3600 seconds on the formatter's second argument is true, at 3599 it is false.
    countdown.start(boss_->secondsToReturn(), fresh_lbl,
                    {this, [this, isThere] { fresh_lbl->setText(isThere); }}, [](int32_t left) {
                        constexpr int32_t hour = 3600;
                        return TimeFormatHelper::Second2Display(left, left >= hour, true, true);
                    });
}

void BossPanelItemData::SetSelectState(bool isChosen)
{
    constexpr float chosenScale = 1.1f, seconds = 0.2f;
    // Pages tell every row its state at each click. Only a row whose state really changes may
    // start a new tween.
    if (std::exchange(isSelect, isChosen) == isChosen)
        return;
    select_go->setActive(isChosen);
    const float scale = isChosen ? chosenScale : 1;
    Tweens::scale(node(), {scale, scale, 1}, seconds);
}

void BossPanelItemData::SetAttentionState(bool isFollowed)
{
    attention_go->setActive(isFollowed);
}

void BossPanelItemData::ClickItem()
{
    Global::OpenCloseSound();
    clicked();
}
