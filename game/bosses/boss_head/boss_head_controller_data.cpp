#include "bosses/boss_head/boss_head_controller_data.h"

#include "combat/buffs/buff_manager_data.h"
#include "core/global.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/records/ghost.h"
#include "social/player_card/person.h"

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

// He stands on this map, so his card can also offer him a ride.
void BossHeadControllerData::ShowPlayerMsg()
{
    if (!target || target->mType != InterMsg::InterGhost::GHOST_TYPE_PLAYER)
        return;
    const Person player{.role = target->roleID,
                        .name = target->mName,
                        .level = target->mLevel,
                        .portrait = {.sex = target->mGhostGender, .job = target->mGhostJob},
                        .guild = target->mGuildName};
    const ValueMap contact = player.contact();
    contact.set("igId", std::to_string(target->mID));
    Global::uiMsgReceive->ShowPlayerAttribute(contact);
}

void BossHeadControllerData::onFrame()
{
    if (target && target->mMaxHp > 0)
        health_spr->setFillAmount(float(target->mHp) / float(target->mMaxHp));
}
