/*
 * Stages the talk: the dialog slides and fades in, and a second camera films the NPC in the world.
 * PlayerTweenHide takes back what PlayTweenShow did, and also restores the skill tips that
 * ShowNpcCamera hid. The talk's camera goes off separately, once GAME_CAMERA_SHOW reports the
 * world's camera.
 */
#include "actors/actor/player3d.h"
#include "actors/panel_models/ui_3d_model.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/animation/tween.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "protocol/records/character.h"
#include "tables/npcdefDB.h"
#include "tasks/npc_talk/npc_talk_panel.h"
#include "world/map/current_map.h"

using LogicLibrary::NpcTalkPanelLogic;

namespace {

void showWordsOverHeads(bool shown)
{
    for (const Ref<Node>& panel :
         {Global::uiMsgReceive->sceneUIPanel, Global::uiMsgReceive->sceneTalkUIPanel})
        TransformUtil::SetScale(panel, shown ? 1 : 0);
}

void slideIn(const Ref<Node>& part, Vec3 from, Vec3 to)
{
    Tweens::kill(part);
    part->setLocalPosition(from);
    Tweens::moveLocal(part, to, 0.4f)->ease(Ease::OutQuart);
}

Ref<Tween> fadeTo(const Ref<Panel>& panel, float alpha, float seconds)
{
    // An old fade out must not run on into a new talk, since its onComplete would switch the
    // content off.
    Tweens::kill(panel);
    return Tweens::number([=] { return panel->alpha(); }, [=](float now) { panel->setAlpha(now); },
                          alpha, seconds, panel);
}

}

void NpcTalkPanelLogic::PlayTweenShow()
{
    showWordsOverHeads(false);
    Global::UISlideOut();
    MsgDispatch::SendMsg(LocalMsgType::GAME_CAMERA_SHOW, false, true);
    Data->objContent->setActive(true);
    Data->isFading = false;
    fadeTo(Data->objContent->component<Panel>(), 1, 0.5f);
    // Both parts travel 440 units in the same 0.4 seconds: the name from x -310 to 130, the dialog
    // from y -374 to 66.
    slideIn(Data->objNameTween, {-310, 161}, {130, 161});
    slideIn(Data->objDialogTween, {0, -374}, {0, 66});
}

void NpcTalkPanelLogic::PlayerTweenHide()
{
    Data->isFading = true;
    // The content stays active until the fade is over. The callback holds the node itself, so it
    // doesn't need Data.
    fadeTo(Data->objContent->component<Panel>(), 0, 0.2f)->onComplete([content = Data->objContent] {
        content->setActive(false);
    });
    Data->modelPoint->setActive(false);
    Data->mainModelPoint->setActive(false);
    showSkillTips(true);
    showWordsOverHeads(true);
    MsgDispatch::SendMsg(LocalMsgType::NPCTALK_SLIDE_IN);
    MsgDispatch::SendMsg(LocalMsgType::GAME_CAMERA_SHOW, true);
}

// Shows the NPC and, if showmain is set, the hero. The camera stands in front of the NPC.
void NpcTalkPanelLogic::ShowNpcCamera(uint32_t sceneTempID, const InterMsg::InterGhost& ig,
                                      const npcdefDB& npcConfig, bool showmain)
{
    // Without a model in the world there is nothing to film, so the models, the camera and the
    // skill tips stay as they are.
    const Ref<Player3D> npc = world::model(sceneTempID);
    if (!npc)
        return;
    showModels(ig, showmain);
    const auto [height, distance, pitch] = std::tuple(
        npcConfig._t_dialogModel.x, npcConfig._t_dialogModel.y, npcConfig._t_dialogModel.z);
    // Direction counts steps of 45 degrees. For 2 the NPC faces 90, the camera stands off that way
    // by distance, and its own turn of 180 makes 270, so it looks back at him.
    const Quat facing = Quat::fromEuler({0, float(npc->Direction()) * 45, 0});
    const Ref<Node> camera = Data->npcCamera->node();
    camera->setPosition(npc->node()->position() + facing * Vec3{0, height, distance});
    camera->setRotation(facing * Quat::fromEuler({pitch, 180, 0}));
    Data->npcCamera->node()->setActive(true);
    showSkillTips(false);
}

// Switches the talk's camera off when the world's camera is on again. Earlier, there would be an
// empty frame between the two.
void NpcTalkPanelLogic::OnGameCameraShow(bool isShown)
{
    // Cutscene sends this message too when it ends, so isShown alone doesn't prove that the talk
    // is over.
    if (Data && isShown && !NpcTalkPanel::isTalking())
        Data->npcCamera->node()->setActive(false);
}

void NpcTalkPanelLogic::showModels(const InterMsg::InterGhost& npc, bool showmain)
{
    Data->modelPoint->setActive(true);
    const auto speaker = modelOn(Data->mRenderCenter, UI3DModelMgr::NpcStoryTalk, npc.mCloth);
    speaker->job = npc.mGhostJob;
    speaker->gender = npc.mGhostGender;
    speaker->lWeaponID = npc.mWeapon;
    speaker->wingID = npc.mWing;
    modelSlot(Data->modelPoint, false)->LoadOtherModel(speaker);

    // Both are set for either value, so a hero shown earlier disappears when showmain is false.
    Data->MainName->node()->setActive(showmain);
    Data->mainModelPoint->setActive(showmain);
    if (!showmain)
        return;
    const auto listener = modelOn(Data->mRenderCenter, UI3DModelMgr::NpcStoryTalk);
    wearHeroClothes(*listener);
    // A clothID below zero, such as -1, becomes 0.
    listener->instanceID = std::max(listener->clothID, 0);
    modelSlot(Data->mainModelPoint, false)->LoadClothModel(listener);
}

void NpcTalkPanelLogic::showSkillTips(bool shown)
{
    Global::uiMsgReceive->combatSkillTipPanel->setActive(shown);
    MsgDispatch::SendMsg(LocalMsgType::CONTINUOU_SKILL_PANEL, shown, true);
}
