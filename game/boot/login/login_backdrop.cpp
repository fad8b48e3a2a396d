/*
 * Shows the picture behind the login and, once the update check is complete, an effect in front of
 * it with flying animals. ShowStaticBG picks the picture by its parameter, starts the load and
 * starts or ends the effect. Pictures, effect and animal model are delivered through callbacks, so
 * each callback first checks that its result is still wanted. The shared fields wantedPicture and
 * isPlayLoginEffect carry that knowledge, and endEffect takes everything of the effect down
 * together.
 */
#include "assets/cache/assets_manager.h"
#include "assets/net_load_data.h"
#include "boot/login/login_controller.h"
#include "core/diagnostics/log.h"
#include "core/game_config.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/platform/device.h"
#include "engine/widgets/widget.h"
#include "ui/assets/render_order.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

void LoginController::ShowStaticBG(const Value& param)
{
    LoggerHelper::Debug(fmt::format("--ShowStaticBG{:.2f}", Clock::realTime()));
    // A parameter that matches none of these three cases loads no picture; a bool of false still
    // ends the effect below.
    if (param == Value(true))
        loadPicture("login");
    else if (param == Value(0))
        loadPicture("update");
    else if (param == Value(1))
        loadPicture(bgNames[Random::index(bgNames.size())]);
    if (param.is<bool>() || param == Value(0) || param == Value(1))
        PlayLoginEffect(param == Value(true));

    StaticBG->node()->setLocalPosition({});
    mBg->setActive(true);
    Global::SetUICameraSize(1);
}

// Loads the channel's picture of that name, or the game's own if the channel has none.
void LoginController::loadPicture(const Text& name)
{
    // Several loads can be under way. If "update" is requested and then "login", LoadDone drops a
    // late "update" because its name no longer matches.
    wantedPicture = name;
    const BrindleEngine::LoadCallback show{this, &LoginController::LoadDone};
    if (const auto asset = AssetsManager::_instance()->GetChannelAssetsConfig(name))
        Global::netload->LoadTextureNoBytes(asset->GetPath(), show, name);
    else if (name == "update")  // needed before the channel's list of files has been read
        Global::netload->LoadTextureNoBytes(GameConfigManager::STREAM_PATH_D +
                                                AssetsManager::GetChannelassetsDir() + "update.jpg",
                                            show, name);
    else
        Global::netload->LoadTexture(AssetsManager::data_loginbjPath + name, show, name);
}

void LoginController::LoadDone(const Value& texture, const Value& name)
{
    if (name != Value(wantedPicture))
        return;
    // The texture must be set first, since fitPicture reads its size from the widget.
    StaticBG->setMainTexture(texture.to<Ref<Texture>>());
    fitPicture();
}

// Scales the picture so that it covers the window, whatever the window's shape.
void LoginController::fitPicture()
{
    const Ref<Texture> picture = StaticBG->mainTexture();
    if (!picture)
        return;
    const int width = picture->width(), height = picture->height();
    StaticBG->setSize(width, height);
    // Compares the two ratios without a division. A 2400x1080 window and a 1280x720 picture give
    // 1728000 > 1382400, so the window is wider and the width decides the scale.
    const bool isScreenWider = Device::screenWidth() * height > width * Device::screenHeight();
    Global::ComputeAndSetUIScale(StaticBG->node(), !isScreenWider, width, height);
}

void LoginController::HideStaticBG()
{
    LoggerHelper::Debug("--HideStaticBG");
    mBg->setActive(false);
    UIManager::ChangeSpecificLayer(mBg, UILayerType::Background);
    PlayLoginEffect(false);
    Global::GC_Unload();
}

void LoginController::OnUpdateCheckComplete()
{
    // The flag has to be set before the call, because PlayLoginEffect starts nothing without it.
    isCheckUpdate = true;
    ShowStaticBG(true);
}

void LoginController::PlayLoginEffect(bool isPlay)
{
    if (!isPlay)
        return endEffect();
    const auto asset = AssetsManager::_instance()->GetChannelAssetsConfig("login");
    if (!isCheckUpdate || isPlayLoginEffect || !asset || asset->effect.empty())
        return;
    // Set before the load begins, so that a second call doesn't load the effect twice.
    isPlayLoginEffect = true;
    Global::LoadEffect(asset->effect, loginEffect_go,
                       {Ref(this), [this, name = asset->effect](const Ref<Node>& effect) {
                            onEffectLoaded(name, effect);
                        }});
}

void LoginController::onEffectLoaded(const Text& name, const Ref<Node>& effect)
{
    // The effect may arrive after endEffect has cleared the flag, or when another is already in
    // place. Nobody would own it then, so it is destroyed.
    if (loginEffect || !isPlayLoginEffect)
        return destroy(effect);
    loginEffect = effect;
    if (name == "login_effect")
        Global::netload->LoadGameAsset(
            "login_animal_model", {this, &LoginController::OnLoadAnimalModelDone}, {}, {}, false,
            true, InterSource::StaticData::SourceLoderType::BQASSET);
}

void LoginController::OnLoadAnimalModelDone(const Value& model)
{
    constexpr int animals = 5;
    // The login may have ended while the model was loading, and a second delivery must not add
    // five more animals.
    if (!model || !loginEffect || !animalList.empty())
        return;
    for (int i = 0; i < animals; ++i) {
        // The holder carries the height and the animal the scale. The animal stays hidden until
        // its routine shows it.
        const Ref<Node> holder = Node::create("animalParent", loginEffect);
        animalList.add(holder);
        const Ref<Node> animal = instantiate(model.to<Ref<Node>>(), holder);
        animal->setActive(false);
        taskletList.add(startRoutine(WaitForPlayAnim(animal, i == 0)));
    }
    if (const auto order = loginEffect->component<RenderQueueBySprite>())
        order->ForeceUpdate();
}

// One animal crosses the sky again and again, each time at another height and distance.
Routine LoginController::WaitForPlayAnim(Ref<Node> obj, bool isFirst)
{
    for (;; isFirst = false) {
        // The first animal appears at once. The others, and each repeat, wait up to five seconds,
        // which spreads the flights.
        if (!isFirst)
            co_await seconds(Random::between(0.f, 5.f));
        // A factor of 0.5 gives a scale of 107.5, 78, 78.
        obj->setLocalScale(Vec3{215, 156, 156} * Random::between(0.5f, 1.f));
        obj->parent()->setLocalPosition({0, Random::between(0.f, 300.f), 0});
        obj->setActive(true);
        co_await seconds(5);
        obj->setActive(false);
    }
}

void LoginController::endEffect()
{
    // The routines move the animals and would go on using them after their destruction, so they
    // are stopped first.
    for (const RoutineHandle& flight : taskletList)
        stopRoutine(flight);
    taskletList.clear();
    animalList.clear();
    destroy(std::exchange(loginEffect, nullptr));  // the animals are destroyed with it
    // Also tells a load that is still under way that its effect is no longer wanted.
    isPlayLoginEffect = false;
}
