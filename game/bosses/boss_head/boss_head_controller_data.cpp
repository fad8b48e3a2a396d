#include "bosses/boss_head/boss_head_controller_data.h"

#include "combat/buffs/buff_manager_data.h"
#include "core/global.h"
#include "protocol/records/ghost.h"

void BossHeadControllerData::onCreate()
{
    instantiate(buffBarBlueprint, buffs_tf);
}

void BossHeadControllerData::InitData(const Ref<InterMsg::InterGhost>& record)
{
    target = record;
    name_lbl->setText(record->mName);
    level_lbl->setText(Global::GetTotalLevelString(record->mLevel));
    if (BuffManagerData::InstanceOther)
        BuffManagerData::InstanceOther->Init(record->mID);
}

void BossHeadControllerData::onFrame()
{
    if (target && target->mMaxHp > 0)
        health_spr->setFillAmount(float(target->mHp) / float(target->mMaxHp));
}
