/*
 * Runs a kill streak counter on a countdown. Each kill raises the count and refills killTime,
 * onFrame drains it while sliding the light along the bar, and end clears the streak once the time
 * is up or the game data is reset. The streak hides only objContent, while show switches the whole
 * node.
 */
#include "combat/foes/continuous_kill_panel.h"

#include "assets/cache/assets_manager.h"
#include "core/events/event_ids.h"
#include "engine/animation/tween.h"
#include "engine/base/clock.h"
#include "ui/assets/ui_texture_manager.h"

static void moveAlongX(Node& node, float x)
{
    node.setLocalPosition({x, node.localPosition().y, node.localPosition().z});
}

void ContinuousKillPanel::onCreate()
{
    listen(LocalMsgType::ADD_CONTINUOUS_KILL, &ContinuousKillPanel::addKill);
    listen(LocalMsgType::CONTINUOU_SKILL_PANEL, &ContinuousKillPanel::show);
    listen(LocalMsgType::ResetGameData, &ContinuousKillPanel::end);
}

void ContinuousKillPanel::onFrame()
{
    constexpr float lightEnd = 931, lightWay = 102;
    if (killTime <= 0)
        return;
    killTime -= Clock::frameTime();
    // The light moves from x 1033 with the full two seconds left, through 982 at one second, to
    // 931 at the end.
    moveAlongX(*tranLight, lightEnd + lightWay * killTime / ALL_TIME);
    if (killTime <= 0)
        end();
}

void ContinuousKillPanel::end()
{
    killTime = 0;
    killCount = 0;
    objContent->setActive(false);
}

void ContinuousKillPanel::AdjustLabelPosition()
{
    const size_t length = labelCount->text().size();
    // The length includes the "x": "x9" has two characters and gives 452, "x10" gives 477, and
    // "x999" gets 502.
    moveAlongX(*labelCount->node(), length >= 1 && length <= 3 ? 402 + 25 * float(length) : 502);
}

void ContinuousKillPanel::addKill()
{
    constexpr int32_t most = 999;
    if (!ditu->mainTexture())
        UITextureManager::Instance().show(ditu, AssetsManager::data_CommonTexPath + "zhandi1");
    killCount = std::min(killCount + 1, most);
    killTime = ALL_TIME;
    objContent->setActive(true);
    labelCount->setText("x" + std::to_string(killCount));
    pop();
}

void ContinuousKillPanel::pop()
{
    const auto scale = [](const Ref<Node>& node, float to, float seconds) {
        return Tweens::scale(node, {to, to, 1}, seconds)->ease(Ease::Linear);
    };
    const Ref<Node> count = labelCount->node();
    // An unfinished pop is stopped before the scales are reset, or two sequences would pull at the
    // same nodes when kills come quickly.
    if (popping)
        popping->kill();
    count->setLocalScale({small, small, 1});
    tranZhan->setLocalScale({smallX, smallX, 1});
    popping = make<Sequence>()
                  ->insert(0, scale(count, big, up))
                  ->insert(0, scale(tranZhan, bigX, upX))
                  ->insert(up, scale(count, middle, down))
                  ->insert(up, scale(tranZhan, middleX, downX));
}

void ContinuousKillPanel::show(bool isShown)
{
    node()->setActive(isShown);
}
