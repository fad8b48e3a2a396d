/*
 * Loads the stage on which a new character is shown, and plays what belongs to the chosen job and
 * sex. loadScene requests the stage; LoadCreateModel receives it, starts the dependencies and
 * begins to lift the cover. The first job is chosen once the dependencies have answered, which may
 * be after the cover is gone. ShowMode requests a dressed model, and ModelLoadCallback switches
 * the effects and shakes the camera when that model has arrived. Both read mPreJob and mSex afresh
 * instead of taking arguments, so these fields must be set first.
 */
#include "actors/effects/effect_array_control.h"
#include "actors/panel_models/ui_3d_model.h"
#include "assets/cache/assets_manager.h"
#include "assets/net_load_data.h"
#include "boot/preload/net_loader_master.h"
#include "boot/roles/role_creation_logic.h"
#include "boot/roles/role_offer.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/animation/tween.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/widget.h"
#include "ui/assets/ui_effect_node.h"
#include "world/camera/camera_shake.h"
#include "world/map/display_map.h"
#include "world/scene/display_ground.h"

#include <fmt/format.h>

using InterSource::NetLoaderMaster;
using Queue = InterSource::StaticData::SourceLoderType;

namespace LogicLibrary {

void mCharacterLogic::loadScene()
{
    ui3DModel = UI3DModelMgr::instance()->Pool(Data->RoleModeChange[0]);
    DisplayGround::createCharacterAniContr.clear();
    // A key joins job and sex: a job with id 1 would get 1200 for men and 1201 for women, with the
    // names "ani1200" and "ani1201". This works because both sexes are numbers below 1000.
    for (const Job& job : jobs())
        for (const int32_t key : {job.id * 1000 + male, job.id * 1000 + female})
            DisplayGround::createCharacterAniContr.set(key, fmt::format("ani{}", key));

    LoadEffectSex("xingbie_effect", Data->_manJob, 1);
    LoadEffectSex("xingbie_effect", Data->_womanJob, 2);
    // The last callback passes an empty value, which LoadCreateModel takes as a failed load. It
    // holds a Ref to the logic, so the logic lives until the answer has come.
    Global::netload->LoadGameAsset("k5_chuangjue_02", {this, &mCharacterLogic::LoadCreateModel},
                                   "create_role_effect", "createeffects", false, true, Queue::MAP,
                                   [logic = Ref(this)] { logic->LoadCreateModel({}); });
}

// Type 1 stores the effect for men, every other type the one for women. The two effects arrive in
// either order.
void mCharacterLogic::LoadEffectSex(const Text& effectName, const Ref<Sprite>& button, int32_t type)
{
    Global::LoadEffect(effectName, button, {Data, [this, type](const Ref<Node>& effect) {
                                                TransformUtil::SetScale(effect, 0.58f);
                                                (type == 1 ? manGo_eff : womanGo_eff) = effect;
                                                // The buttons may have been drawn before this effect
                                                // existed, so they are brought up to date after each
                                                // arrival.
                                                showSexButtons();
                                            }});
}

// Moves the bar on the cover. It stops near its end, since nobody knows how long the scene takes.
void mCharacterLogic::Update()
{
    const Ref<Sprite> bar = Data->fg_spr;
    // An empty bar needs about 45 calls to reach 0.9 and then stands still.
    if (bar->fillAmount() < 0.9f)
        bar->setFillAmount(bar->fillAmount() + 0.02f);
    // The glow follows the filled edge: at a fill of 0.5 and a width of 400 it stands at 200.
    TransformUtil::SetX(Data->proEffect_tf, bar->fillAmount() * float(bar->width()));
}

// Takes the stage, or an empty value if it could not be loaded. A failure is logged but does not
// end the method: the cover must still go, or the player would be stuck behind it.
void mCharacterLogic::LoadCreateModel(const Value& scene)
{
    // The player may have left the panel while the stage was loading.
    if (!Data || Data->node()->dying())
        return;
    LoggerHelper::Debug("LoadCreateModel------------>> ok");
    if (scene)
        TransformExpand::BQReset(instantiate(scene.to<Ref<Node>>(), Data->effectSkillParent));
    else
        LoggerHelper::Error("LoadCreateModel Error!!!\n");
    loadDependencies();
    MsgDispatch::SendMsg(LocalMsgType::HIDE_PROGRESS);
    MsgDispatch::SendMsg(LocalMsgType::HIDEBG, {}, true);
    Tweens::moveLocal(Data->camera_go, Data->camPos, 1);
    Data->startRoutine(DelayHideMask());
}

// Has the dependencies loaded once and then chooses the first job. CrtDependency is shared state
// that outlives this panel, so a later visit skips the loading and chooses the job at once.
void mCharacterLogic::loadDependencies()
{
    loadModeNum = 0;
    // With no names there would be no answer, and onDependency would never choose a job. The flag
    // is therefore set here.
    if (NetLoaderMaster::ABDPreNames.empty())
        DisplayMap::CrtDependency = true;
    if (DisplayMap::CrtDependency)
        return chooseFirstJob();
    for (const Text& name : NetLoaderMaster::ABDPreNames)
        Global::netload->LoadABDependencyPre(AssetsManager::ab_dir + name,
                                             {this, &mCharacterLogic::onDependency});
}

// A failed dependency counts as an answer too, so one bad bundle cannot keep the first job from
// being chosen. With three names, the answers 1 and 2 return early and the third goes on.
void mCharacterLogic::onDependency(bool loaded)
{
    if (!loaded)
        LoggerHelper::Error("!!! 预加载依赖图集错误");
    if (++loadModeNum < NetLoaderMaster::ABDPreNames.size())
        return;
    // The flag is set even if the panel has gone, since the loaded bundles serve the next visit as
    // well.
    DisplayMap::CrtDependency = true;
    if (Data)
        chooseFirstJob();
}

Routine mCharacterLogic::DelayHideMask()
{
    co_await seconds(0.3);
    Data->mask_go->setActive(false);
    Data->SelectPre->setActive(true);
    // The tween's functions hold the panel themselves, so they need not reach through Data on each
    // step.
    const Ref<Panel> panel = Data->ui_panel;
    Tweens::number([panel] { return panel->alpha(); },
                   [panel](float alpha) { panel->setAlpha(alpha); }, 1, 1, panel);
}

// Dresses the model for the chosen job and sex as the setting says, and does nothing before a job
// is chosen. The model comes later, through ModelLoadCallback.
void mCharacterLogic::ShowMode()
{
    LoggerHelper::Debug(fmt::format("mPreJob---> mPreJob:{}  mSex:{}", mPreJob, mSex));
    if (mPreJob == 0)
        return;
    std::optional<RoleOffer::Look> look = RoleOffer::read().lookOf(mPreJob, mSex);
    // This covers a setting without an entry for the pair as well as a malformed one. The
    // substitute names no soul ring.
    if (!look) {
        LoggerHelper::Error("杂项表CREATE_ROLE_MODEL_CONFIG创角时装格式错误！"
                            "将使用代码设置的时装61001翅膀37043武器51001！");
        look = {.cloth = 61001, .wing = 37043, .weapon = 51001, .dragonGod = 90005};
    }
    const auto sculpt =
        modelOn(Data->RoleModeChange[0]->component<Sprite>(), UI3DModelMgr::CreateRolePanel);
    sculpt->job = mPreJob;
    sculpt->gender = mSex;
    sculpt->clothID = look->cloth;
    sculpt->wingID = look->wing;
    sculpt->lWeaponID = look->weapon;
    // A look without a soul ring or dragon god leaves the sculpt's own value as it is.
    sculpt->hunHuanId = look->soulRing.value_or(sculpt->hunHuanId);
    sculpt->longShenId = look->dragonGod.value_or(sculpt->longShenId);
    sculpt->longShenModelIsSet = true;
    sculpt->longShenModelScale = 80;
    sculpt->modelRotate = {};
    sculpt->boxColliderPos = {-20080, 200, -20};
    sculpt->defaultAni = 1;
    sculpt->createAniPre = 999000000;
    sculpt->sourceLoderType = Queue::MAP;
    // The callback travels inside the sculpt, so it has to be set before LoadClothModel gets it.
    sculpt->modelLoadAction = {this, &mCharacterLogic::ModelLoadCallback};
    ui3DModel->LoadClothModel(sculpt);
}

void mCharacterLogic::ModelLoadCallback()
{
    if (const Ref<EffectArrayControl> effects = Data->effectArrayControl) {
        // All effects go off first, or those of the previous choice would stay visible beside the
        // new one.
        effects->SetAllEffectState(false);
        // The comparison is the index into the pair: 0 for men, 1 for women.
        if (const Job* job = chosenJob())
            effects->SetEffectState(job->showEffect[mSex != male], true);
    }
    CameraShakeEffectManager& shakes = CameraShakeEffectManager::Instance();
    const Text camera = CameraShakeEffectManager::createCharacterCamera;
    // DoShake is given just the camera's name, so the shake component on the stage is entered
    // under that name beforehand.
    if (const Ref<Node> stage = findNode(camera))
        shakes.shakeCameraDic.set(camera, stage->component<CameraShakeEffect>());
    // Shakes left from an earlier choice are ended before a new one begins.
    shakes.EndHorizontalShake(camera);
    shakes.EndVerticalShake(camera);
    // Each job has two neighbouring numbers, one for each sex. Job 1 gives 1 * 2 + 0 + 1 = 3 for
    // men, because 200 % 100 is 0, and 4 for women.
    shakes.DoShake(mPreJob % 100 * 2 + mSex % 100 + 1, camera);
}

void mCharacterLogic::playJobSound()
{
    // The old sound is stopped by its number, so this must come before soundIndex is overwritten.
    MsgDispatch::SendMsg(LocalMsgType::STOP_SOUND, std::to_string(soundIndex));
    if (const Job* job = chosenJob())
        soundIndex = job->sound[mSex != male];
    MsgDispatch::SendMsg(LocalMsgType::PLAY_SOUND, std::to_string(soundIndex));
}

void mCharacterLogic::playJobEffect()
{
    // The job's place in jobs() is also its index in the panel's list of effects, so both must
    // keep the same order.
    const auto index = int(chosenJob() - jobs().data());
    if (index >= Data->creatRoleEffectSerializables.size())
        return;
    endJobEffects();
    const CreatRoleEffectSerializable effect = Data->creatRoleEffectSerializables[index];
    // An effect that has ended goes back to its pool and may be shown for somebody else, so it is
    // forgotten here.
    const auto forget = [running = uIEffectNodes] { running.clear(); };
    uIEffectNodes.add(Global::ShowUIEffectPanel(effect.effectName, float(effect.duration),
                                                float(effect.interalTime),
                                                float(effect.beginDelayTime), false, forget));
}

// The list is emptied before the first effect is destroyed, so a second call finds nothing left to
// end.
void mCharacterLogic::endJobEffects()
{
    for (const Ref<UIEffectNode>& effect : std::exchange(uIEffectNodes, {}))
        if (effect)
            effect->DestroyNow();
}

}
