/*
 * Covers the change of maps with a picture, a tip and a bar, all driven by events. OpenMapLoading
 * resets the bar and starts the routine that advances it, while the picture loads and is fitted
 * when it arrives. QuitMapLoading fills the bar and starts a delayed hiding, which a new opening
 * can still cancel. The two routine handles and IsActiveLoading hold the state that keeps these
 * steps apart.
 */
#include "boot/loading/map_loading.h"

#include "assets/cache/assets_manager.h"
#include "assets/cache/unpack_assets_data.h"
#include "boot/loading/loading_panel.h"
#include "boot/loading/running_dots.h"
#include "boot/login/login_controller.h"
#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/string_helper.h"
#include "core/time/timers.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

static constexpr int32_t baseWidth = 1280, baseHeight = 720;

void loadAnyPicture(const Ref<TextureWidget>& widget,
                    const Callback<Ref<Texture>, Ref<UITextureParam>>& done)
{
    const List<Text>& names = LoginController::bgNames;
    // The list must hold at least one name, because the random index is used directly.
    const Text name = names[Random::index(names.size())];
    const auto ofChannel = AssetsManager::_instance()->GetChannelAssetsConfig(name);

    const auto request = make<UITextureParam>(widget->node());
    request->texture = widget;
    request->texturePath =
        ofChannel ? ofChannel->GetPath() : AssetsManager::data_loginbjPath + name;
    request->loadDoneAction = done;
    UITextureManager::Instance().LoadTexture(request, !ofChannel);
}

void MapLoading::onCreate()
{
    listen(LocalMsgType::UPDATE_CHECK_COMPLETE, &MapLoading::OnUpdateCheckComplete);
    listen(LocalMsgType::OPENMAPLOADING, &MapLoading::OpenMapLoading);
    listen(LocalMsgType::END_MAP_LOADING, &MapLoading::QuitMapLoading);
    listen(LocalMsgType::CHANGE_UI_SIZE, &MapLoading::fitScreen);
}

void MapLoading::onStart()
{
    fitScreen();
    randomProgressStr = StringHelper::SplitString(Global::GetGlobalConfig("MapLoadingTips"), '#');
}

void MapLoading::fitScreen()
{
    Global::ComputeAndSetUIScale(progressSpr->node(), false, baseWidth, baseHeight);
    // Until BG has a picture of its own, the default picture gives the size for both widgets.
    ComputeUI(BG->mainTexture() ? BG->mainTexture() : defaultLoadingTex->mainTexture());
}

void MapLoading::OnUpdateCheckComplete()
{
    loadAnyPicture(defaultLoadingTex);
    if (Global::IsIPhoneX())
        defaultLoadingTex->fitToPixels();
    Global::ComputeAndSetUIScale(defaultLoadingTex->node(), true, baseWidth, baseHeight);
}

// If the screen is just closing after the last map, it opens again. Otherwise the player would
// watch how the next map is built.
void MapLoading::OpenMapLoading(int32_t isSameMapData)
{
    // A change within the same map (1) needs no cover. A screen that is already open is left alone
    // unless its hiding has begun.
    if (isSameMapData == 1 || (IsActiveLoading && !hiding.running()))
        return;
    IsActiveLoading = true;
    // Otherwise the pending DelayHide would close the screen that is being opened here.
    stopRoutine(hiding);

    progressSpr->setFillAmount(0);
    // Two running routines would both advance the bar, at double speed.
    stopRoutine(loadProgressCor);
    loadProgressCor = startRoutine(LoadProgress());

    loadAnyPicture(BG, {this, &MapLoading::MapLoadDown});
    // The new picture may arrive later, so the default one sets the size for now; MapLoadDown fits
    // both again.
    ComputeUI(defaultLoadingTex->mainTexture());
    TransformExpand::BQSetScaleAll(mObj, DisplayMap::UICameraSize());
    mObj->setActive(true);

    showNextTip();
    autoPointPointPoint->SetText(LoadingPanel::GetLoaingDes());
    UIManager::ChangeSpecificLayer(node(), UILayerType::Loading);
}

void MapLoading::MapLoadDown(const Ref<Texture>& tex)
{
    ComputeUI(tex);
}

// Scales both pictures so that they cover the screen, whatever its shape.
void MapLoading::ComputeUI(const Ref<Texture>& tex)
{
    if (!tex)
        return;
    const int32_t width = tex->width(), height = tex->height();
    // A 1280x720 picture has a ratio of 1.78. On a 1024x768 screen (1.33) the height decides the
    // scale, on a 2400x1080 screen (2.22) the width.
    const bool isHeightPriority = float(Device::screenWidth()) / float(Device::screenHeight()) <=
                                  float(width) / float(height);
    for (const Ref<TextureWidget>& picture : {defaultLoadingTex, BG}) {
        picture->setSize(width, height);
        Global::ComputeAndSetUIScale(picture->node(), isHeightPriority, width, height);
    }
}

void MapLoading::showNextTip()
{
    if (randomProgressStr.empty())
        return;
    // The remainder is taken before the index is used: with three tips, an index of 3 becomes 0.
    // The check above keeps the divisor from being zero.
    randomStrID %= randomProgressStr.size();
    loading_lbl->setText(randomProgressStr[randomStrID++]);
}

// Nobody knows how long a map takes to load, so the bar slows down half-way and stops short of its
// end.
Routine MapLoading::LoadProgress()
{
    co_await nextFrame();
    while (progressSpr->fillAmount() < 0.98f) {
        const float fill = progressSpr->fillAmount();
        // The steps count frames, not time: about 50 frames for the first half and 96 more up to
        // 0.98. A higher frame rate makes the bar faster.
        progressSpr->setFillAmount(fill + (fill < 0.5f ? 0.01f : 0.005f));
        co_await nextFrame();
    }
}

void MapLoading::onFrame()
{
    TransformUtil::SetX(effect, progressSpr->fillAmount() * float(progressSpr->width()));
}

void MapLoading::QuitMapLoading()
{
    // A full bar also ends the loop in LoadProgress. A second end event during the wait doesn't
    // begin the wait anew.
    progressSpr->setFillAmount(1);
    if (!hiding.running())
        hiding = startRoutine(DelayHide());
}

Routine MapLoading::DelayHide()
{
    co_await LullCache::Lull_05;
    // The flag stays true during the wait, so panels that depend on it go on only when the cover
    // disappears.
    IsActiveLoading = false;
    mObj->setActive(false);
    UITextureManager::Instance().ClearTexture(BG);
}

void MapLoading::onDestroy()
{
    // The flag is static and outlives this object. If it stayed true, the panels that wait for it
    // would go on waiting.
    IsActiveLoading = false;
}
