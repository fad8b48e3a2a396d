/*
 * Runs the god skill button of the combat pad and the icons of its slots. The click, the icon
 * setup and the countdown each fetch the list of slots anew from GodsSystemPanelLogic, while the
 * pad keeps the icons, the flames and the slot to try next. InitGodSkillIcon has to come before
 * InitGodsBattleData and the countdown, as both go by the icon list it fills. When the player's
 * own body changes, ResBodyIdChange refreshes the flames and the tips.
 */
#include "assets/loader/source_loader_type.h"
#include "assets/net_load_data.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/base/clock.h"
#include "growth/gods/god_body_effect_tips_view.h"
#include "growth/gods/gods_system_panel_logic.h"
#include "main_screen/combat_pad/combat_pad.h"
#include "main_screen/root/main_panel.h"
#include "messages/GodsSystem.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/GodsSystemDB.h"
#include "world/map/current_map.h"

using GodsSystem::BattleData;

namespace {

List<Ref<BattleData>> battleSlots()
{
    return ModelManager::Get<LogicLibrary::GodsSystemPanelLogic>()->allBattleDataList;
}

bool holdsGod(const Ref<BattleData>& slot)
{
    return slot->nGodsId > 0;
}

bool isTransformed(const Ref<BattleData>& slot)
{
    return holdsGod(slot) && slot->nState == 1;
}

// nCdTime is the moment at which the wait ends, in unix seconds: with nCdTime 1000 the result is
// 10 at 990, and 0 from 1000 on.
int64_t secondsToWait(const BattleData& slot, int64_t now)
{
    return std::max<int64_t>(int32_t(slot.nCdTime) - now, 0);
}

bool refuseForm(const char* reason)
{
    Global::Alert(reason, true);
    return false;
}

}

// Asks for one transformation at most. The first slot that is ready settles the result, even if
// its request is turned down.
bool RotaryContrillers::GodSkillClick()
{
    const List<Ref<BattleData>> slots = battleSlots();
    if (std::ranges::any_of(slots.view(), isTransformed))
        return refuseForm("GodSystem_BodyIsChanging");
    // An empty list of slots ends here too, since none_of is true for it.
    if (std::ranges::none_of(slots.view(), holdsGod))
        return refuseForm("GodsSystem_Tip_26");

    // Begins at the slot whose turn it is and goes round once: with four slots and godSkillIndex 3
    // the order is 3, 0, 1, 2.
    for (int i = 0; i < slots.size(); ++i) {
        const int index = (godSkillIndex + i) % slots.size();
        const BattleData& slot = *slots[index];
        if (!JsonDB::GodsSystemDBDict.has(slot.nGodsId) ||
            secondsToWait(slot, Clock::unixSeconds()) > 0)
            continue;
        const bool isAsked =
            ModelManager::Get<LogicLibrary::GodsSystemPanelLogic>()->RequestReqTransform(
                slot.nPosId);
        // This may be one past the last slot. The modulo above brings it back: 4 of 4 slots
        // becomes 0.
        if (isAsked)
            godSkillIndex = index + 1;
        return isAsked;
    }
    return refuseForm("GodsSystem_Tip_24");
}

void RotaryContrillers::CheckGodsSkillOpen()
{
    constexpr int32_t gods = 134601;
    godSkillPanel_go->setActive(isFunctionOpen(gods) && SystemOpenUtil::CheckSystemOpen(gods));
}

void RotaryContrillers::RightDownBtnSwitch(bool functionsShown)
{
    if (functionsShown)
        godSkillPanel_go->setActive(false);
    else
        CheckGodsSkillOpen();
}

// Both lists get one entry for each child, even if it has no "effect" node, so the same index
// means the same slot in both. They are only added to, so this is meant to run once.
void RotaryContrillers::InitGodSkillIcon()
{
    for (const Ref<Node>& slot : godSkillBtn_go->children()) {
        godSkillIconList.add(slot->component<Sprite>());
        godSkillEffectList.add(slot->find("effect"));
    }
}

void RotaryContrillers::InitGodsBattleData()
{
    const List<Ref<BattleData>> slots = battleSlots();
    for (int i = 0; i < godSkillIconList.size(); ++i) {
        // There may be more icons than slots, so the index is checked before the slot is read.
        const bool filled = i < slots.size() && holdsGod(slots[i]);
        godSkillIconList[i]->node()->setActive(filled);
        if (filled)
            LoadGodSkill(slots[i]->nGodsId);
    }
}

void RotaryContrillers::LoadGodSkill(int32_t godId)
{
    const Ref<GodsSystemDB> god = JsonDB::Get_GodsSystemDB(godId);
    if (!god || godSkillEffectLoadedList.contains(godId))
        return;
    // Noted before the loading starts, so a god who is met again doesn't ask for his skills a
    // second time.
    godSkillEffectLoadedList.add(godId);
    for (const int32_t skill : god->_initative_id)
        Global::netload->LoadGameAsset(fmt::format("skill3d{}", skill), {}, {}, "skill3dpre", true,
                                       true, InterSource::StaticData::SourceLoderType::SKILL);
}

// Never ends by itself. It reads the slots again ten times a second, so changed slots show up
// without a restart.
Routine RotaryContrillers::CountGodsSkillCDTime()
{
    for (;;) {
        const List<Ref<BattleData>> slots = battleSlots();
        const int64_t now = Clock::unixSeconds();
        for (int i = 0; i < std::min(slots.size(), godSkillIconList.size()); ++i)
            sweepSlot(i, *slots[i], now);
        co_await seconds(0.1);
    }
}

// The icon of a slot fills up while its god has to wait, and is full when he is ready.
void RotaryContrillers::sweepSlot(int32_t index, const BattleData& slot, int64_t now)
{
    const Ref<GodsSystemDB> god = JsonDB::GodsSystemDBDict.get(slot.nGodsId);
    // The god whose body the player already has isn't usable: his icon stays empty and his flame
    // off.
    const bool usable = god && world::self() && world::self()->mBodyId != slot.nGodsId;
    const int64_t wait = secondsToWait(slot, now);
    const bool ready = usable && wait == 0;

    // A slot without a god is shown full, as there is nothing to wait for.
    float fill = ready || slot.nGodsId < 1 ? 1 : 0;
    // With a _change_cd of 60 and 15 seconds left the icon is filled to 0.75. The check for
    // _change_cd > 0 keeps the division from a zero.
    if (usable && wait > 0 && god->_change_cd > 0)
        fill = 1 - float(wait) / float(god->_change_cd);
    godSkillIconList[index]->setFillAmount(fill);

    const Ref<Node> flame = godSkillEffectList[index];
    if (!flame)
        return;
    flame->setActive(ready);
    // The effect is loaded when the slot is ready for the first time. Later on, switching the node
    // is enough.
    if (ready && !hasLoadEffectIndexList.contains(index)) {
        hasLoadEffectIndexList.add(index);
        Global::LoadEffect("ui_bianshen_huo1_effect", flame->component<Sprite>());
    }
}

void RotaryContrillers::ResBodyIdChange(const Value& param)
{
    if (!param.is<Ref<InterMsg::InterGhost>>())
        return;
    const auto ghost = param.exact<Ref<InterMsg::InterGhost>>();
    if (!world::isSelf(ghost->mID))
        return;
    CheckBodyChangingEffect();
    ShowBodyEffectTips(ghost);
    loadSet();
}

void RotaryContrillers::CheckBodyChangingEffect()
{
    const bool isGod = Global::IsMainPlayerInBodyChanging();
    godSkillEffect_spr->node()->setActive(isGod);
    if (isGod)
        bodyFlame.show("ui_bianshen_huo2_effect", godSkillEffect_spr);
    for (const Ref<Node>& flame : godSkillEffectList)
        if (flame && flame->childCount() > 0)
            flame->child(0)->setActive(true);
}

void RotaryContrillers::ShowBodyEffectTips(const Ref<InterMsg::InterGhost>& ghost)
{
    if (ghost->mType != InterMsg::InterGhost::GHOST_TYPE_THIS || ghost->mBodyId <= 0)
        return;
    // The view is made for the first body that has tips and is used again for later ones.
    if (const Ref<MainPanel> screen = MainPanel::_instance(); !godBodyEffTips)
        godBodyEffTips = Global::AddWidget<GodBodyEffectTipsView>(
            screen->bottomLeftPanel, screen->godBodyEffectTipsBlueprint);
    godBodyEffTips->InitBodyId(ghost->mBodyId);
}

void RotaryContrillers::OnResetGameData()
{
    godSkillIndex = 0;
}
