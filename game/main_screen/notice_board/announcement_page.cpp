/*
 * Finds the link under a click on an announcement and runs it, with the click passed from
 * BullentinLabel to BullentinLabelLogic through a callback that bind sets.
 */
#include "main_screen/notice_board/announcement_page.h"

#include "core/ask_game.h"
#include "engine/platform/input.h"
#include "engine/scene/camera.h"
#include "engine/widgets/label.h"

using LogicLibrary::BullentinLabelLogic;

void BullentinLabel::onCreate()
{
    pairWith("BullentinLabelLogic", "BullentinLabel_Awake");
}

void BullentinLabel::onDestroy()
{
    LogicClickLabel = {};
    typeObj = nullptr;
}

void BullentinLabel::ClickLabel()
{
    LogicClickLabel();
}

BullentinLabelLogic::BullentinLabelLogic() : ViewLogic("BullentinLabel_Awake") {}

void BullentinLabelLogic::bind()
{
    Data->LogicClickLabel = {this, &BullentinLabelLogic::ClickLabel};
}

void BullentinLabelLogic::ClickLabel()
{
    // urlAt takes a point in the label's own space, so the pixel goes through world space into
    // mContent's.
    const Vec2 pixel = Ui::currentTouch().position;
    const Vec3 point =
        Data->mContent->node()->toLocal(Ui::currentCamera()->screenToWorld({pixel.x, pixel.y, 0}));
    if (const Text link = Data->mContent->urlAt({point.x, point.y}); !link.empty())
        Game::runLink(link);
}
