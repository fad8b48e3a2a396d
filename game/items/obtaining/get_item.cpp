/*
 * Shows one prize, with a flicker through the possible items before it. Init clears the cell and
 * then either starts the flicker or, with no possible items, shows the prize at once. The flicker
 * ends in showResult, which adds the frame, glow and level that the passing items go without.
 */
#include "items/obtaining/get_item.h"

#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/widgets/label.h"
#include "items/equip_util.h"
#include "items/obtaining/get_item_effect.h"
#include "messages/DisItem.h"
#include "net/client_state.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"
#include "ui/widgets/frame_animation.h"

#include <fmt/format.h>

void GetItem::Init(const Ref<DisItem::ItemInfo>& minfo, const Ref<DisItem::DisplayPanel>& allinfo,
                   const Ref<GetItemEffect>& parent)
{
    mInfo = minfo;
    allInfo = allinfo;
    mParent = parent;
    ReSet();
    // drawIndex needs at least one item to pick from, so an empty list must not reach the flicker.
    if (allInfo->listAllItem.empty())
        showResult();
    else
        mTasklet.start(flicker());
}

Routine GetItem::flicker()
{
    hasRandom = {};
    // The bound is included, so 10 possible items give 11 pictures in about 1.1 seconds.
    for (int32_t step = 0; step <= allInfo->listAllItem.size(); ++step) {
        const DisItem::ItemInfo& possible = *allInfo->listAllItem[drawIndex()];
        showIcon(possible.nItemId);
        showCount(possible.nCount);
        co_await realSeconds(0.1);
    }
    showResult();
}

// Picks the next item to show. One that was shown before is left out the next two times.
int32_t GetItem::drawIndex()
{
    for (;;) {
        const int32_t index = Random::index(allInfo->listAllItem.size());
        // Each hit raises the count, also when it is refused: hit 1 is shown, 2 and 3 are not, and
        // from 4 on every hit counts. So the loop ends even with a single item.
        if (const int32_t times = ++hasRandom[index]; times == 1 || times >= 4)
            return index;
    }
}

void GetItem::showResult()
{
    constexpr int32_t firstGlowingQuality = 3;
    showIcon(mInfo->nItemId);
    showCount(mInfo->nCount);
    const auto definition = ClientState::TryGetItemDesp(mInfo->nItemId);
    // An unknown type keeps the plain frame and the hidden glow from ReSet.
    if (!definition)
        return;
    const int32_t quality = definition->DB->_quality;
    mQua->setSpriteName(fmt::format("wupink_{}", quality));
    mEffect->node()->setActive(quality >= firstGlowingQuality);
    if (quality >= firstGlowingQuality)
        mEffect->ChangeAnimation(fmt::format("{}_0000", quality), 0, 10, 0.072f);
    EquipUtil::SetEquipType(LevelObj, LevelLabel, mInfo->nItemId);
}

void GetItem::showIcon(int32_t typeId)
{
    // Only icons that the parent has already loaded are found here; type 0 serves to clear the
    // icon.
    mIcon->setMainTexture(mParent ? mParent->allicons.get(typeId) : nullptr);
    wenhao->setActive(!mIcon->mainTexture());
}

void GetItem::showCount(int32_t count)
{
    NumLabel->setText(std::to_string(count));
    NumObj->setActive(count > 1);
}

void GetItem::ReSet()
{
    mTasklet.stop();
    mQua->setSpriteName("wupink_0");
    showIcon(0);
    showCount(0);
    mEffect->node()->setActive(false);
    LevelObj->setActive(false);
}

void GetItem::onDisable()
{
    ReSet();
}

void GetItem::OnClick()
{
    // During the flicker, the tip would give the prize away.
    if (mInfo && !mTasklet.running())
        Global::ShowItemTips(mInfo->nItemId);
}
