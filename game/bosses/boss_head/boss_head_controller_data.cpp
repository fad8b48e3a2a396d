/*
 * Fills the portrait for the chosen boss or player and keeps the line about the loot's owner up to
 * date. InitData is the entry: it stores the record in target, which the other methods read,
 * switches between the two panels, draws the bars and starts watch(), which follows the health
 * from then on. Changes of owner come in separately, through the listener that onCreate registers.
 * A special name of the figure on the map takes precedence over the name in the record.
 */
#include "bosses/boss_head/boss_head_controller_data.h"

#include "actors/hero/player3d_main.h"
#include "bosses/relay/new_boss_logic.h"
#include "combat/buffs/buff_manager_data.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "growth/god_powers/god_power_equip_panel_logic.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/GodPowerEquip.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/ghost.h"
#include "settings/functions/system_open_util.h"
#include "social/player_card/person.h"
#include "tables/MountBossDB.h"
#include "tables/mondefDB.h"
#include "world/map/display_map.h"
#include "world/map/map_object.h"

using InterMsg::InterGhost;

// Returns the special name that the target's figure on the map may have. The server's record lacks
// it.
static Text specialName()
{
    const auto figure = DisplayMap::mTarget ? DisplayMap::mTarget->AttackTarget() : nullptr;
    return figure ? figure->SpecialName : "";
}

void BossHeadControllerData::onCreate()
{
    instantiate(buffBarBlueprint, buffs_tf);
    listen(InterMsg::InterProtocol::S_C_DynamicOwnerInfoChange,
           &BossHeadControllerData::OnOwnerChange);
}

void BossHeadControllerData::InitData(const Ref<InterGhost>& record)
{
    constexpr int32_t statusFlag = 2;
    // isPlayer and the show methods read target, so it has to be set before anything else.
    target = record;
    // A player has one bar. A boss with 4,000,000 health and no number of bars in his table row
    // gets five. drawBars depends on this count.
    m_bloodNum = isPlayer() ? 1 : StackedBars::countFor(record->mMonsterTypeID, record->mMaxHp);
    // Starting from the present health keeps UpdateBossBlood from taking the difference to the
    // former target for a blow.
    m_lastBossBlood = record->mHp;
    obj_PlayerPanel->setActive(isPlayer());
    obj_BossPanel->setActive(!isPlayer());
    // WarnOfGodPower can switch the hint on but not off, so the former target's hint has to be
    // cleared here.
    godPowerBossTips_go->setActive(false);
    if (isPlayer())
        showPlayer();
    else
        showBoss();
    showOwner();
    Global::mInterClient->ReqGetStatus(int32_t(record->mID), statusFlag, 0);
    if (BuffManagerData::InstanceOther)
        BuffManagerData::InstanceOther->Init(record->mID);
    drawBars();
    const float fill = (isPlayer() ? sprite_curBlood : m_curBloodSpr)->fillAmount();
    // Equal ends put the trail level with the new bar at once and stop an animation left over from
    // the former target.
    trail(fill, fill);
    watching.start(watch());
}

bool BossHeadControllerData::isPlayer() const
{
    return target->mType == InterGhost::GHOST_TYPE_PLAYER;
}

void BossHeadControllerData::showPlayer()
{
    showPerson({sprite_PlayerHead, sprite_PlayerHeadBg, label_name, label_level},
               Person::of(*target));
    // This has to follow showPerson, which is given the same label.
    if (const Text name = specialName(); !name.empty())
        label_name->setText(StringHelper::GetShortName(name));
}

void BossHeadControllerData::showBoss()
{
    const Ref<mondefDB> monster = JsonDB::Get_mondefDB(target->mMonsterTypeID);
    const Text special = specialName();
    m_bossNameLab->setText(StringHelper::GetShortName(special.empty() ? target->mName : special));
    m_bossNameLevel->setText(target->mBossEnhancementLevel >= 1
                                 ? Global::GetTip("B_H_C_L_10790", target->mBossEnhancementLevel)
                                 : "");
    // The table's level counts if its row exists and NeedShowDBLevel asks for it; otherwise the
    // record's level does. A level of 0 or less is not shown.
    const bool isByTable = monster && Global::NeedShowDBLevel(target->mUniqueID());
    const int32_t level = isByTable ? monster->_lvl : target->mLevel;
    m_bossLevelLab->setText(level > 0 ? Global::GetTotalLevelString(level) : "");
    m_bossHeadIcon->setSpriteName(
        ModelManager::Get<LogicLibrary::NewBossLogic>()->GetBossHeadIconSpriteName(
            monster ? monster->_head_icon : -1, 0));
    WarnOfGodPower();
}

void BossHeadControllerData::WarnOfGodPower()
{
    const auto own = ModelManager::Get<LogicLibrary::GodPowerEquipPanelLogic>()->godPowerEquipData;
    // The rows are searched by monster, not by their own key. If a row asks for 500, a player with
    // 499 sees the hint and one with 500 does not. Nothing is shown either while the player's own
    // data is missing.
    for (const auto& boss : JsonDB::MountBossDBDict)
        if (const int32_t needed = boss.value->_needGodPowerValue;
            boss.value->_boss_id == target->mMonsterTypeID && own && own->nGodPowerValue < needed) {
            godPowerBossTips_go->setActive(true);
            godPowerBossTips_lbl->setText(Global::GetTip("B_H_P_4", needed));
        }
}

void BossHeadControllerData::GotoGodEquipClick()
{
    constexpr int32_t godPowerEquipment = 2213;
    SystemOpenUtil::OpenPanel(godPowerEquipment);
}

void BossHeadControllerData::showOwner()
{
    ownerMsg_go->setActive(!isPlayer() && !target->mOwnerName.empty());
    ownerName_lbl->setText(StringHelper::GetShortName(target->mOwnerName) +
                           (target->mOwnerGroupFlag == 1 ? Global::GetTip("B_H_C_L_10791") : ""));
}

// Shows the boss's new owner, whom the record names already.
void BossHeadControllerData::OnOwnerChange(const ValueMap& change)
{
    enum { Shown = 1, Hidden = 2 };
    // The listener exists before the first InitData and also hears of other bosses, so messages
    // without a target or with another id are dropped. The message has the id in 32 bits, hence
    // the cast.
    if (!target || isPlayer() || change.get("nSrcID").to<int32_t>() != int32_t(target->mID))
        return;
    // showOwner sets the visibility by the owner's name, so the former state has to be read before
    // the call. Afterwards nType decides: 1 shows the line, 2 hides it, and with another value it
    // stays as it was.
    const bool wasShown = ownerMsg_go->active();
    showOwner();
    const auto kind = change.get("nType").to<int32_t>();
    ownerMsg_go->setActive(kind == Shown || (kind != Hidden && wasShown));
}

// Opens the card of the chosen player. He stands on the same map, so the card can also offer him a
// ride.
void BossHeadControllerData::ShowPlayerMsg()
{
    // A player with a special name gets no card.
    if (!target || !isPlayer() || !specialName().empty())
        return;
    const ValueMap contact = Person::of(*target).contact();
    contact.set("isNear", true);
    contact.set("igId", std::to_string(target->mID));
    Global::uiMsgReceive->ShowPlayerAttribute(contact);
}
