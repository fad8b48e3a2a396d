/*
 * Lets the player choose an attack mode, and puts him in another one when he has left his team.
 * The view only forwards its events to callbacks, which the logic fills in bind once the two are
 * paired. Opening then places the panel and marks the present mode. A click is checked by whyNot,
 * sent to the server and ends in closing the panel.
 */
#include "main_screen/top_left/left_top_other_data.h"

#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/number_in.h"
#include "engine/widgets/panel.h"
#include "main_screen/top_left/attack_mode_look.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/scene/attack_mode.h"

void LeftTopOtherData::onCreate()
{
    // The second name must be the same as the one that the constructor of LeftTopOtherLogic passes
    // on.
    pairWith("LeftTopOtherLogic", "leftTopOther_Awake");
}

void LeftTopOtherData::Init(const Value& param)
{
    LogicBQUIInit(numberIn(param));
}

void LeftTopOtherData::ButtonClick(const Ref<Node>& button)
{
    LogicButtonClick(button);
}

void LeftTopOtherData::Close()
{
    LogicClose({});
}

void LeftTopOtherData::onDestroy()
{
    LogicOnDestroy({});
}

namespace LogicLibrary {

LeftTopOtherLogic::LeftTopOtherLogic() : ViewLogic("leftTopOther_Awake") {}

void LeftTopOtherLogic::bind()
{
    Data->LogicBQUIInit = {this, &LeftTopOtherLogic::LogicBQUIInit};
    Data->LogicButtonClick = {this, &LeftTopOtherLogic::LogicButtonClick};
    Data->LogicClose = {this, &LeftTopOtherLogic::LogicClose};
    Data->LogicOnDestroy = {this, &LeftTopOtherLogic::LogicOnDestroy};
    buttonTransformDic = {
        {AttackMode::everybody, Data->AllButton}, {AttackMode::peace, Data->PeaceButton},
        {AttackMode::team, Data->TeamButton},     {AttackMode::guild, Data->Guildutton},
        {AttackMode::evil, Data->Evilutton},      {AttackMode::camp, Data->CampButton},
    };
}

// With an index above 0 the panel is an empty frame for modes that scripts add.
void LeftTopOtherLogic::LogicBQUIInit(int32_t index)
{
    constexpr int rowHeight = 48;
    modeIndex = index;
    place();
    for (const Ref<Node>& button : buttonTransformDic.values())
        button->setActive(index <= 0);
    // Six modes make 48 * 6 + 8 = 296. The grid doesn't set this height, so a new entry in
    // buttonTransformDic is what makes the background grow.
    Data->spriteBg->setHeight(index <= 0 ? rowHeight * buttonTransformDic.size() + 8 : 115);
    Data->itemGrid->reposition();
    if (world::self())
        SetTip(world::self()->mAttackMode);
}

void LeftTopOtherLogic::place()
{
    const Ref<Node> panel = Data->node();
    panel->component<Panel>()->setDepth(modeIndex > 0 ? 92 : 40);
    panel->setLocalScale({1, 1, 1});
    if (modeIndex > 0)
        panel->setLocalPosition({-370, 230});
    else
        panel->setLocalPosition({Global::IsIPhoneX() ? 390.f : 170.f, -128});
}

void LeftTopOtherLogic::SetTip(int32_t mode)
{
    // A mode without a button leaves the mark where it was.
    const Ref<Node> button = buttonTransformDic.get(mode);
    if (!button)
        return;
    Data->mTips->node()->setParent(button);
    Data->mTips->setWidth(modeIndex > 0 ? 448 : 364);
    TransformUtil::SetY(Data->mTips->node(), -7);
}

void LeftTopOtherLogic::LogicButtonClick(const Ref<Node>& button)
{
    // The position among the values serves as index into the keys below, so both lists must come
    // in the same order. A button that stands for no mode is ignored, and the panel stays open.
    const int chosen = buttonTransformDic.values().indexOf(button);
    if (chosen < 0)
        return;
    if (modeIndex <= 0) {
        const int32_t mode = buttonTransformDic.keys()[chosen];
        if (const Text reason = whyNot(mode); !reason.empty())
            Global::Alert(reason, false);
        else {
            // The mark moves at once, without waiting for the server. A refused mode gives an
            // alert, and the panel closes all the same.
            Global::mInterClient->ChangeAttackMode(mode);
            SetTip(mode);
        }
    }
    LogicClose();
}

// The first obstacle found is the one told: the function is not open yet, the map doesn't allow
// the mode, or there is no team. The map must be loaded, and for the team mode the hero must
// exist.
Text LeftTopOtherLogic::whyNot(int32_t mode)
{
    constexpr int32_t function = 1112;
    if (!isFunctionOpen(function))
        return std::to_string(SystemOpenUtil::GetUIDOPenLevel(function)) +
               Global::GetTip("L_T_O_L_10794");
    if (!world::map()->pkMode.contains(mode))
        return Global::GetTip("L_T_O_L_10793");
    if (mode == AttackMode::team && world::self()->mGroupID <= 0)
        return Global::GetTip("L_T_O_L_10792");
    return {};
}

void LeftTopOtherLogic::LogicClose()
{
    UIManager::Close("otherpanel");
}

void LeftTopOtherLogic::LogicOnDestroy()
{
    unlistenAll();
}

// The group id must already be cleared when this is called, since a positive one counts as being
// in a team.
void LeftTopOtherLogic::OnLeaveGroup()
{
    if (world::self()->mAttackMode == AttackMode::team && world::self()->mGroupID <= 0)
        Global::mInterClient->ChangeAttackMode(GetFirstAttackMode());
}

// Takes the first mode in the order of AttackModeLook::all() that the map allows. Peace is the
// answer if none is, even though the map doesn't list it.
int32_t LeftTopOtherLogic::GetFirstAttackMode()
{
    for (const AttackModeLook& mode : AttackModeLook::all())
        if (world::map()->pkMode.contains(mode.id))
            return mode.id;
    return AttackMode::peace;
}

}
