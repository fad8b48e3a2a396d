/*
 * Gives its node a picture, reusing a sprite that is already there with its own size and depth,
 * and turns it by v3 in steps of unscaled time.
 */
#include "ui/widgets/loading_spinner.h"

#include "core/global.h"
#include "engine/widgets/widget.h"
#include "ui/widgets/step_timer.h"

void BQLoading::onCreate()
{
    auto sprite = node()->component<Sprite>();
    if (!sprite) {
        sprite = node()->add<Sprite>();
        sprite->setDepth(depth);
        sprite->setSize(96, 96);
    }
    if (const Ref<Atlas>* atlas = Global::AtlasDic.find("ItemQuaA1"))
        sprite->setAtlas(*atlas);
    sprite->setSpriteName("yuanl");
}

void BQLoading::onFrame()
{
    if (stepIsOver(time, Clock::unscaledFrameTime(), 0.01f))
        node()->rotate(v3);
}
