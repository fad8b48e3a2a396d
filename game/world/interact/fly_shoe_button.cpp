/*
 * Offers a quick flight to the last searched destination and animates the button's glow.
 * ShowFlyButton refreshes the shoe count and the hint, and a click either leads to the purchase
 * panel, shows an alert or starts a delayed flight. The destination is read from DisplayMap when
 * Fly runs, not when the button is clicked.
 */
#include "world/interact/fly_shoe_button.h"

#include "actors/hero/player3d_main.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "economy/vip/vip_data.h"
#include "engine/base/clock.h"
#include "engine/platform/device.h"
#include "engine/widgets/label.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tasks/xml_data_parse.h"
#include "world/map/current_map.h"
#include "world/map/display_map.h"

Ref<FlyShoeButton> FlyShoeButton::Instance;

void FlyShoeButton::onCreate()
{
    Instance = this;
    FirstThreeTips->setActive(false);
}

void FlyShoeButton::ShowFlyButton()
{
    constexpr int32_t hintedTimes = 3;
    if (!world::self() || !DisplayMap::mTarget || !DisplayMap::CouldUseFeiXie)
        return;
    const bool isFree = VIPData::VIPTIME >= 1;
    mFlyShoeNum->setGradient(isFree);
    mFlyShoeNum->setText(isFree ? "VIP" : "x" + std::to_string(CountShoeNum()));

    // The count is saved under the character's name, so each character sees the hint on the first
    // three showings, at counts 0, 1 and 2.
    const Text key = world::self()->mName + "FlyShoe";
    const int32_t hinted = Settings::getInt(key);
    FirstThreeTips->setActive(hinted < hintedTimes);
    if (hinted < hintedTimes)
        Settings::set(key, hinted + 1);
    node()->setActive(true);
}

void FlyShoeButton::HideFlyButton()
{
    DisplayMap::mFlyToFight = false;
    node()->setActive(false);
}

int32_t FlyShoeButton::CountShoeNum()
{
    constexpr int32_t countedSlots = 49;
    int32_t shoes = 0;
    // Looks at slots 0 to 48 and skips empty ones. It adds up stack sizes, so stacks of 3 and 5
    // shoes give 8.
    for (int32_t slot = 0; slot < countedSlots; ++slot)
        if (const auto item = world::self()->mItems.get(slot); item && item->mTypeID == shoeItem)
            shoes += item->mZipNum;
    return shoes;
}

void FlyShoeButton::Click_FlyButton()
{
    constexpr int32_t forFlying = 2;
    constexpr float takeOffSeconds = 0.5f;
    if (VIPData::VIPTIME <= 0 && CountShoeNum() <= 0)
        MsgDispatch::SendMsg(LocalMsgType::BUYVIPPANEL, forFlying);
    else if (DisplayMap::mLastFindMap == world::mapId())
        Global::Alert("F_S_B_11439", true);
    else if (DisplayMap::mTarget) {
        // Automatic walking is stopped first, so that it doesn't carry the hero on during the half
        // second before Fly.
        DisplayMap::mTarget->StopAutoGotoLogic();
        PlayFlyEffect();
        callLater("Fly", takeOffSeconds);
    }
    HideFlyButton();
}

void FlyShoeButton::PlayFlyEffect()
{
    XmlDataParse::mInstance->PlayFlyEffect();
}

void FlyShoeButton::Fly()
{
    if (!Global::mInterClient)
        return;
    Global::mInterClient->Fly(DisplayMap::mLastFindMap, DisplayMap::mLastFindMapX,
                              DisplayMap::mLastFindMapY, 1, DisplayMap::mLastFindTargetName(), 0);
    destroy(node());
}

void FlyButtonEffect::onFixedFrame()
{
    time += Clock::fixedStep();
    if (time <= div || spriteNames.empty())
        return;
    // Subtracting div instead of resetting to 0 keeps the surplus: 0.13 leaves 0.01, so the pace
    // doesn't drift. The check for an empty list above also protects the modulo.
    time -= div;
    current = (current + 1) % spriteNames.size();
    effect->setSpriteName(spriteNames[current]);
}
