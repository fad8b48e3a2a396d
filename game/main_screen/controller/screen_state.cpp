/*
 * Controls what is visible and what reacts to touch in the main states of the game. Showing,
 * hiding and fading work on the main panel's alpha, and AddMainPanelAlpha carries the fade from
 * one step to the next. Death and revival switch the interface between two layers, with IsDie
 * guarding the switch in both directions. Effects of dying monsters play over the screen or on the
 * model, and the former are kept in mMonsterDeadEffectDic so that they can be restarted or
 * cleared.
 */
#include "actors/actor/player3d.h"
#include "actors/skill_effects/skill_effect3d_loader.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "engine/assets/resource.h"
#include "engine/base/clock.h"
#include "engine/platform/sound.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/widget.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/root/game_panel_controller.h"
#include "protocol/records/item.h"
#include "settings/setting3d_static.h"
#include "social/chat/chat_message.h"
#include "tasks/story/story_manager.h"
#include "tasks/xml_data_parse.h"
#include "ui/assets/ui_effect_node.h"
#include "ui/panels/ui_manager.h"
#include "world/camera/camera_manager.h"
#include "world/map/current_map.h"

namespace {

constexpr const char* revivalPanel = "fuhuopanel";

constexpr uint32_t interfaceLayer = 1 << 9, revivalLayer = 1 << 12;
// The layers that the game camera draws regardless of the settings. The two effect layers are
// separate because the player can hide them.
constexpr uint32_t worldLayers = 1 << 8 | 1 << 10 | 1 << 13 | 1 << 23 | 1 << 25 | 1 << 28;
constexpr uint32_t effectLayer = 1 << 15, sealEffectLayer = 1 << 18;

void restrictInterfaceTo(uint32_t layer)
{
    // Touch and drawing are limited together. If only one changed, the player could press what
    // isn't visible or see buttons that don't react.
    Ui::setEventMask(int(layer));
    if (const Ref<Camera> camera = CameraManager::QuillCamera())
        camera->cullingMask = layer;
}

// Plays an effect over the screen. The entry is "name|seconds shown|seconds between|seconds
// before". If the effect has played before, its node is started again.
void playScreenEffect(const Map<Text, Ref<UIEffectNode>>& known, const Text& entry)
{
    const List<Text> parts = TableText::entries(entry, '|');
    // An entry with missing fields is skipped, since all three times are read below. "glow|3|1|0"
    // shows the effect for 3 seconds with 1 second between and no wait before.
    if (parts.size() < 4)
        return;
    const Text name = parts[0];
    const auto time = [&](int part) { return float(BQUtil::ParseInt(parts[part])); };
    // Others may use a node that is back in its pool.
    const auto forget = [known, name] { known.remove(name); };
    // A node that is still known is reused, so the same effect doesn't play twice at once. Its
    // forget callback removes the entry when the node is given back, and the next call then asks
    // for a new one.
    if (const Ref<UIEffectNode> effect = known.get(name))
        effect->SetEffect(name, time(1), time(2), time(3), false, forget);
    else
        known.set(name, Global::ShowUIEffectPanel(name, time(1), time(2), time(3), true, forget));
}

}

void UIMsgReceive::showMainScreen(bool shown)
{
    if (_ChatMessage)
        _ChatMessage->node()->setActive(shown);
    if (_GamePanelController)
        _GamePanelController->node()->setActive(shown);
    // The main panel stays active and is only made almost transparent, unlike the chat and the
    // controller, whose nodes are switched off.
    if (mMainPanel)
        mMainPanel->setAlpha(shown ? 1 : 0.001f);
}

void UIMsgReceive::CloseNewPlayerTip()
{
    if (mMainPanel) {
        // showMainScreen sets the alpha to 1, which would make the panel jump into view. The old
        // value is put back so that the fade starts from where the panel was.
        const float faded = mMainPanel->alpha();
        showMainScreen(true);
        mMainPanel->setAlpha(faded);
        AddMainPanelAlpha = true;
    }
    XmlDataParse::mInstance->StartToDoTask(InterMsg::InterTask::mainTask);
}

void UIMsgReceive::fadeMainScreenIn()
{
    constexpr float alphaPerSecond = 3;
    if (!AddMainPanelAlpha)
        return;
    // This expects to be called once per fixed step. With a step of 0.02 seconds each call adds
    // 0.06, so a panel at 0.001 is fully visible after 17 calls. The cap keeps the last step from
    // going beyond 1.
    mMainPanel->setAlpha(std::min(mMainPanel->alpha() + alphaPerSecond * Clock::fixedStep(), 1.f));
    // The fade ends itself once the alpha reaches 1, and later calls return at the check above.
    AddMainPanelAlpha = mMainPanel->alpha() < 1;
}

void UIMsgReceive::CloseWelcomeSound()
{
    const Ref<AudioSource> voice = node()->component<AudioSource>();
    // The same source may hold another clip by now, which must go on playing.
    if (!voice || !voice->clip || voice->clip->name() != "welcome")
        return;
    voice->stop();
    // The reference is dropped before the unloading, as a clip still in use would stay in memory.
    voice->clip = nullptr;
    Global::GC_Unload();
}

void UIMsgReceive::HideShowUI()
{
    const Ref<Sprite> face = hideUIBtn->component<Sprite>();
    face->setSpriteName(mIsShowSliderUI ? "img_zjmxs1" : "img_zjmbxs1");
    face->fitToPixels();
    if (mIsShowSliderUI)
        Global::UISlideOut();
    else
        Global::UISlideIn();
}

// The rest of the interface is hidden only once the revival panel is open.
void UIMsgReceive::OpenRevivalPanel()
{
    StoryManager::_instance()->StopStory();
    UIManager::CloseAll();
    if (_GameCameraEffect)
        _GameCameraEffect->setEnabled(true);
    // This is set before the panel opens, because the callback below checks it. If the player is
    // revived before the callback runs, the interface isn't restricted, as nothing would lift that
    // restriction afterwards.
    IsDie = true;
    UIManager::lasting = revivalPanel;
    UIManager::Open(revivalPanel, WhoKillMe, 0, {}, {this, [this] {
                                                         if (IsDie)
                                                             restrictInterfaceTo(revivalLayer);
                                                     }});
}

void UIMsgReceive::CloseRevivalPanel()
{
    if (_GameCameraEffect)
        _GameCameraEffect->setEnabled(false);
    WhoKillMe.clear();
    UIManager::lasting.clear();
    UIManager::Close(revivalPanel);
    // The layers are restored only if the player was dead. A call without a death before it leaves
    // them as they are.
    if (std::exchange(IsDie, false))
        restrictInterfaceTo(interfaceLayer);
}

void UIMsgReceive::OnGameCameraShow(bool shown)
{
    // Each setting takes away one effect layer. With both effects hidden the camera draws just
    // worldLayers, and a camera that isn't shown gets a mask of 0 and draws nothing.
    const uint32_t effects = (Setting3DStatic::hideEffect ? 0 : effectLayer) |
                             (Setting3DStatic::hideEffectYinJi ? 0 : sealEffectLayer);
    CameraManager::MainCamera()->cullingMask = shown ? worldLayers | effects : 0;
}

void UIMsgReceive::S_C_Monster_Dead_Effect_Ntfy(const ValueMap& notice)
{
    enum { OnScreen = 1, OnModel };
    const auto type = notice.at("deadEffectType").to<int32_t>();
    // The model may be gone already. Effects over the screen play all the same, while those on the
    // model are skipped.
    const Ref<Player3D> dead = world::model(uint32_t(notice.at("srcId").to<int64_t>()));
    // The text holds several effects parted by '#', and for the screen each has its own fields
    // parted by '|'. "a|2|0|0#b|3|0|1" starts a at once and b after 1 second.
    for (const Text& entry : TableText::entries(textOf(notice.at("effectId")), '#'))
        if (type == OnScreen)
            playScreenEffect(mMonsterDeadEffectDic, entry);
        else if (type == OnModel && dead)
            SkillEffect3DLoader::Instance()->LoadEffect(
                entry, {this, &UIMsgReceive::OnLoadMonsterDeadEffectDone},
                dead->playerModelTransform);
}

void UIMsgReceive::OnLoadMonsterDeadEffectDone(const Value& effect, const Value& model)
{
    // The effect arrives later than it was asked for, so both it and the model are checked again
    // before they are joined.
    const auto blueprint = effect.to<Ref<Node>>(), parent = model.to<Ref<Node>>();
    if (blueprint && parent)
        Global::AddWidget(parent, blueprint);
}

void UIMsgReceive::ClearMonsterDeadEffect()
{
    // An entry can be empty, because playScreenEffect stores the result of ShowUIEffectPanel
    // without checking it.
    for (const Ref<UIEffectNode>& effect : mMonsterDeadEffectDic.values())
        if (effect)
            effect->DestroyNow();
    mMonsterDeadEffectDic.clear();
}
