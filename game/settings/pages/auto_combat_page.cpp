/*
 * Ties the auto-combat ticks and sliders to the stored settings and to the running fight. A word
 * such as "gold" links the tick in hookTicks, the entry in hookOptions() and the press that
 * LogicOnCheck receives. Load() fills the widgets from storage, or through LogicOnReset() on first
 * use. After that each press or slider move runs Save(), which writes all the options, updates the
 * live fields and tells the hook controller of the map's target. Ticks whose word starts with
 * "breakdown" are kept for VIPs.
 */
#include "settings/pages/auto_combat_page.h"

#include "actors/hero/player3d_main.h"
#include "combat/auto_combat/hook_controller.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "economy/recharge/open_recharge.h"
#include "engine/platform/device.h"
#include "engine/scene/collider.h"
#include "engine/script/method_patch.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/setting3d_static.h"
#include "settings/stored_settings.h"
#include "ui/kit/questions.h"
#include "world/map/display_map.h"

using LogicLibrary::Setting3DHookLogic;

namespace {

using Hook = Setting3DHookData;

// clang-format off
constexpr std::pair<std::string_view, Ref<Node> Hook::*> hookTicks[] = {
    {"autobuy",             &Hook::objGouAutoBuy},
    {"boss",                &Hook::objGouBoss},
    {"rangemap",            &Hook::objGouRangeMap},
    {"rangescreen",         &Hook::objGouRangeScreen},
    {"rangepoint",          &Hook::objGouRangePoint},
    {"green",               &Hook::objGouGreen},
    {"blue",                &Hook::objGouBlue},
    {"purple",              &Hook::objGouPurple},
    {"orange",              &Hook::objGouOrange},
    {"medicine",            &Hook::objGouMedicine},
    {"gold",                &Hook::objGouGold},
    {"stone",               &Hook::objGouStone},
    {"other",               &Hook::objGouOther},
    {"Soul1",               &Hook::objGouSkill1},
    {"Soul2",               &Hook::objGouSkill2},
    {"Soul3",               &Hook::objGouSkill3},
    {"Soul4",               &Hook::objGouSkill4},
    {"Soul5",               &Hook::objGouSkill5},
    {"Soul6",               &Hook::objGouSkill6},
    {"autoGodsSkill",       &Hook::objGouGods},
    {"breakdown",           &Hook::objGouBreakDown},
    {"breakdowngreenblue",  &Hook::objGouBreakDownGreenBlue},
    {"breakdownpurple",     &Hook::objGouBreakDownPurple},
    {"breakdownpurplehufu", &Hook::objGouBreakDownPurpleHuFu},
    {"breakdownorangehufu", &Hook::objGouBreakDownOrangeHuFu},
};
// clang-format on

constexpr float manaThreshold = 1;  // the player can't change it

bool isVip()
{
    return Global::mInterClient->mMainCharacter->mVip > 0;
}

bool isForVips(std::string_view word)
{
    return word.starts_with("breakdown");
}

// Only scripts give the choice of what is broken down an effect.
bool isBreakDownInUse()
{
    const engine::Class& settings = *Registry::find("Setting3DStatic");
    return reflect::MethodPatch::isReplaced(
        *Registry::methods(settings, "RefreshAutoBreakDown").front().entry);
}

void offerVip()
{
    const Ref<TipParam> question = ask(Global::GetTip("S_DH_L_11011"), &openVip);
    question->Width = 468;
    question->Height = 330;
}

Text thresholdText(const char* key, float share)
{
    // The share is turned into a percentage, so 0.5 is passed on as 50. The colours of the text
    // are then swapped for those of this page.
    const Text text = Global::GetTip(key, decimalText(share * 100, 0, 0));
    return replaceAll(replaceAll(text, "[8C7053]", "[633a14ff]"), "[078707]", "[43ba27]");
}

}

void Setting3DHookData::onCreate()
{
    pairWith("Setting3DHookLogic", "Setting3DHookData_Awake");
}

void Setting3DHookData::OnHpChange()
{
    LogicOnHpChange();
}

void Setting3DHookData::OnMpChange()
{
    LogicOnMpChange();
}

Setting3DHookLogic::Setting3DHookLogic() : ViewLogic("Setting3DHookData_Awake") {}

void Setting3DHookLogic::bind()
{
    Data->LogicStart = {this, &Setting3DHookLogic::LogicStart};
    Data->LogicOnCheck = {this, &Setting3DHookLogic::LogicOnCheck};
    Data->LogicOnHpChange = {this, &Setting3DHookLogic::LogicOnHpChange};
    Data->LogicOnMpChange = {this, &Setting3DHookLogic::LogicOnMpChange};
    Data->LogicOnReset = {this, &Setting3DHookLogic::LogicOnReset};
    Data->LogicOnReturnCharacter = &returnToCharacters;
    Data->LogicOnSwitchAccount = &switchAccount;
}

void Setting3DHookLogic::LogicStart()
{
    // Without its collider the mana slider takes no touches, so its value stays at manaThreshold.
    Data->barMp->node()->below<BoxCollider>()->setEnabled(false);
    Settings::set(hookKey("mpvalue"), manaThreshold);
    if (isBreakDownInUse())
        showBreakDown();
    Load();
}

void Setting3DHookLogic::LogicOnCheck(const Text& word)
{
    // A range tick works like a radio button: the pressed one goes on and the other two off, even
    // when it was on already. A word without a tick changes nothing, though Save() still runs.
    if (const Ref<Node> tick = tickOf(word)) {
        // Tested before isForVips(), which matches this word too and would leave the kinds as they
        // were.
        if (word == "breakdown")
            switchBreakDown();
        else if (isForVips(word))
            HandleBreakDown(tick);
        else if (word.starts_with("range"))
            for (const char* range : {"rangemap", "rangescreen", "rangepoint"})
                tickOf(range)->setActive(word == range);
        else
            toggleTick(tick);
    }
    Save();
}

void Setting3DHookLogic::LogicOnHpChange()
{
    Save();
    RefreshHpTip();
}

void Setting3DHookLogic::LogicOnMpChange()
{
    Save();
    RefreshMpTip();
}

void Setting3DHookLogic::LogicOnReset()
{
    // Needs a tick for every word in hookOptions(), since tickOf() gives null for an unknown one.
    for (const HookOption& option : hookOptions())
        tickOf(option.word)->setActive(option.usual);
    Data->barHp->setValue(Setting3DStatic::usualThreshold);
    Data->barMp->setValue(manaThreshold);
    // On first use Load() comes here with isLoaded still false, so it must be set before Save(),
    // which would otherwise store nothing.
    isLoaded = true;
    Save();
}

void Setting3DHookLogic::Load()
{
    // This key tells whether options were stored before. "mpvalue" couldn't, as LogicStart()
    // writes it each time before Load().
    if (Settings::has(hookKey("autobuy"))) {
        // A VIP tick that is stored as on is shown as off once the player is no VIP, and the next
        // Save() stores it as off.
        for (const HookOption& option : hookOptions())
            tickOf(option.word)
                ->setActive(storedFlag(option.key(), option.usual) &&
                            (!isForVips(option.word) || isVip()));
        Data->barHp->setValue(storedShare(hookKey("hpvalue"), Setting3DStatic::usualThreshold));
        Data->barMp->setValue(manaThreshold);
        isLoaded = true;
    } else
        LogicOnReset();
    RefreshHpTip();
    RefreshMpTip();
}

void Setting3DHookLogic::Save()
{
    if (!isLoaded)
        return;
    for (const HookOption& option : hookOptions()) {
        const bool isChosen = tickOf(option.word)->active();
        storeFlag(option.key(), isChosen);
        if (option.field)
            *option.field = isChosen;
    }
    Settings::set(hookKey("hpvalue"), Setting3DStatic::hpPer = Data->barHp->value());
    Settings::set(hookKey("mpvalue"), Setting3DStatic::mpPer = manaThreshold);
    // Run once the fields and shares hold the new values, like the call to the controller below,
    // so that both work with the new choice.
    Setting3DStatic::RefreshAutoBreakDown();
    if (DisplayMap::mTarget && DisplayMap::mTarget->_hookController)
        DisplayMap::mTarget->_hookController->GetSettingData();
}

void Setting3DHookLogic::HandleBreakDown(const Ref<Node>& tick)
{
    // Anyone may take such a tick off; a player who isn't a VIP and tries to set it gets the offer
    // instead.
    if (tick->active() || isVip())
        toggleTick(tick);
    else
        offerVip();
}

void Setting3DHookLogic::RefreshHpTip()
{
    Data->labelHpTip->setText(thresholdText("S_DH_L_11009", Data->barHp->value()));
}

void Setting3DHookLogic::RefreshMpTip()
{
    Data->labelMpTip->setText(thresholdText("S_DH_L_11010", Data->barMp->value()));
}

Ref<Node> Setting3DHookLogic::tickOf(std::string_view word) const
{
    for (const auto& [name, tick] : hookTicks)
        if (name == word)
            return (*Data).*tick;
    return nullptr;
}

void Setting3DHookLogic::showBreakDown()
{
    Data->BreakingDown->setActive(true);
    // The parent is shown, not the tick, because a tick's own active state means that the option
    // is chosen.
    for (const auto& [word, tick] : hookTicks)
        if (isForVips(word))
            ((*Data).*tick)->parent()->setActive(true);
}

// Switches the breaking down of equipment on or off, with its kinds. Orange talismans are too dear
// to be switched on with the others.
void Setting3DHookLogic::switchBreakDown()
{
    // For a player who isn't a VIP the main tick ends up off, so the kinds go off too. Switching
    // on sets three kinds and leaves orange as it is; switching off clears all four.
    HandleBreakDown(Data->objGouBreakDown);
    const bool isOn = Data->objGouBreakDown->active();
    Data->objGouBreakDownGreenBlue->setActive(isOn);
    Data->objGouBreakDownPurple->setActive(isOn);
    Data->objGouBreakDownPurpleHuFu->setActive(isOn);
    if (!isOn)
        Data->objGouBreakDownOrangeHuFu->setActive(false);
}
