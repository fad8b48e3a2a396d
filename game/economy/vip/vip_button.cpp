/*
 * Keeps the label with the player's VIP grade up to date. It is written once on creation and again
 * on each of two notices, about the VIP time and about the player, and in both cases the grade is
 * read from the player's own record.
 */
#include "economy/vip/vip_button.h"

#include "core/global.h"
#include "economy/vip/vip_data.h"
#include "engine/widgets/label.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "world/map/current_map.h"

void VIPButton::onCreate()
{
    using Id = InterMsg::InterProtocol;
    listen(Id::cNotifyVipChange, &VIPButton::Process_NOTIFY_VIP_CHANGE);
    listen(Id::cNotifyPlayerChange, &VIPButton::SetVipName);
    SetVipName();
}

void VIPButton::Process_NOTIFY_VIP_CHANGE(const ValueMap& change)
{
    // The value named "level" is stored as the time limit; the label does not use it.
    VIPData::VIPTIMELIMIT = change.at("level").to<int32_t>();
    VIPData::VIPTIME = VIPData::timeLeft();
    SetVipName();
}

void VIPButton::SetVipName()
{
    const Ref<InterMsg::InterCharacter> hero = world::self();
    // Without a player the label keeps its text until the next notice.
    if (!hero)
        return;
    const int32_t grade = hero->mVipLevel;
    // A result of 0 means that the grade has no name, so grade 3 would then read "VIP3".
    const bool hasName = Global::GetVipNameChangeLv(grade) != 0;
    vipLvl->setText(hasName ? Global::GetVipNameFromDB(grade) : "VIP" + std::to_string(grade));
}
