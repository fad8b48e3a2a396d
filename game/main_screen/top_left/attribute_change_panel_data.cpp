/*
 * Turns a map of gains into a column of rows that slide in, rest and slide out. OnAttributeChange
 * starts a DelayShow routine for each map it accepts; this adds a row every 0.1 seconds, waits,
 * and hands over to PlayDestroyAni. The routines share itemList, so gains that overlap in time
 * stack in one column, and the first routine to finish takes along the rows of the others.
 */
#include "main_screen/top_left/attribute_change_panel_data.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/widgets/panel.h"
#include "net/inter_client.h"

static constexpr std::pair<const char*, const char*> attributeWords[] = {
    {"gongju", "攻击"}, {"wufan", "物防"}, {"fanban", "法防"}, {"mingzhong", "命中"},
    {"shanbi", "闪避"}, {"baoju", "暴击"}, {"xing", "抗暴"},
};

void AttributeChangePanelData::onCreate()
{
    listen(LocalMsgType::SHOW_ATTRIBUTE_CHANGE, &AttributeChangePanelData::OnAttributeChange);
}

// The routines that would let the rows slide out have ended, so the rows are removed here.
void AttributeChangePanelData::onDisable()
{
    itemList = {};
    for (const Ref<Node>& row : tran->children())
        destroy(row);
}

void AttributeChangePanelData::OnAttributeChange(const Value& gains)
{
    const bool isMap = gains.is<ValueMap>() || gains.is<Gains>();
    if (isMap && Global::mInterClient->isEnterGameOver && node()->activeInTree())
        startRoutine(DelayShow(gains.to<Gains>()));
}

// Takes the map by value, as the routine runs on after the caller's temporary is gone.
Routine AttributeChangePanelData::DelayShow(Gains gains)
{
    // The first row counts from the screen's middle.
    constexpr float rowHeight = 30, restingX = 500, firstRow = 60;
    TransformUtil::SetY(tran, firstRow - Global::mRTAnchor->node()->localPosition().y);
    for (const Text& word : gains.keys()) {
        const auto row = Global::AddWidget<AttributeChangeItemData>(tran, itemBlueprint);
        // The place follows from the rows already there: with 3 in the list the next one starts at
        // y -90.
        row->node()->setLocalPosition({0, -rowHeight * float(itemList.size())});
        row->Init(word, gains.at(word));
        Tweens::moveLocalX(row->node(), restingX, 0.3f);
        itemList.add(row);
        co_await seconds(0.1);
    }
    co_await seconds(2);
    co_await PlayDestroyAni();
}

Routine AttributeChangePanelData::PlayDestroyAni()
{
    co_await nextFrame();
    // Empties itemList at once, so new gains start at the top again and no row is taken by two
    // routines.
    const List<Ref<AttributeChangeItemData>> leaving = std::exchange(itemList, {});
    for (const Ref<AttributeChangeItemData>& row : leaving) {
        row->Play();
        co_await seconds(0.1);
    }
}

void AttributeChangeItemData::Init(const Text& word, int32_t value)
{
    spriteWord->setSpriteName(word);
    spriteWord->fitToPixels();
    for (const auto& [sprite, name] : attributeWords)
        if (sprite == word)
            labelWord->setText(name);
    // Needs the width that fitToPixels has set: a word 100 wide puts the number at 61.
    TransformUtil::SetX(labelValue->node(), float(spriteWord->width()) - 39);
    labelValue->setText(std::to_string(value));
}

void AttributeChangeItemData::Play()
{
    constexpr float duration = 0.4f;
    if (std::exchange(isDestroying, true))
        return;
    // Finishes the slide-in first, so that two tweens don't pull at x and the way out starts from
    // the resting place.
    Tweens::complete(node());
    PositionTween::begin(node(), duration, node()->localPosition() + Vec3{300, 0});
    AlphaTween::begin(node(), duration, 0)
        ->finished.add({this, &AttributeChangeItemData::OnFinish});
}

void AttributeChangeItemData::OnFinish()
{
    destroy(node());
}
