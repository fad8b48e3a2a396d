/*
 * Supplies weak bodies for methods of Player3DMain and Player3DTextManager, so that their callers
 * link even where no other body does. If the program also links an ordinary definition with the
 * same signature, the linker takes that one and reports no duplicate.
 */
#include "actors/hero/player3d_main.h"
#include "actors/overlay/player3d_text_manager.h"

// These give way to the real bodies.
[[gnu::weak]] Ref<Player3D> Player3DMain::FindNearestTarget()
{
    // Callers get no target, as if nobody were near.
    return {};
}
[[gnu::weak]] void Player3DMain::PlayerAttack(int32_t, const Ref<UseSkillParam>&) {}
[[gnu::weak]] void Player3DMain::PlayerSkill1(const Ref<UseSkillParam>&) {}
[[gnu::weak]] void Player3DMain::PlayerSkill2(const Ref<UseSkillParam>&) {}
[[gnu::weak]] void Player3DMain::PlayerSkill3(const Ref<UseSkillParam>&) {}
[[gnu::weak]] void Player3DMain::PlayerSkill4(const Ref<UseSkillParam>&) {}
[[gnu::weak]] void Player3DMain::PlayerSkill5(const Ref<UseSkillParam>&) {}
[[gnu::weak]] void Player3DMain::PlayerJump(const Ref<UseSkillParam>&) {}
[[gnu::weak]] void Player3DTextManager::AddHPChangeText(int64_t) {}
[[gnu::weak]] void Player3DTextManager::AddInjuryTextList(int64_t, uint32_t, bool, int32_t, int32_t)
{
}
[[gnu::weak]] void Player3DTextManager::AddQuillSkillFlyPicture(const SkillBuffFlyPicture&) {}
[[gnu::weak]] void Player3DTextManager::AddCombatUISkillFlyPicture(const SkillBuffFlyPicture&) {}
