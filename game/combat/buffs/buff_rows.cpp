/*
 * Fills and clears the icon and the list row of a single buff. Both logics get the buff and its
 * table row through Init, which can run again on the same widget, so each Init first ends the
 * previous countdown. Passive buffs get no countdown. A click on an icon goes back to the manager,
 * which opens the list.
 */
#include "combat/buffs/buff_rows.h"

#include "combat/buffs/buff_manager_data.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "engine/widgets/panel.h"
#include "protocol/records/skill.h"
#include "tables/buff_msgDB.h"

using InterMsg::InterStatus;
using LogicLibrary::BuffIconLogic;
using LogicLibrary::BuffItemLogic;

void BuffIconData::onCreate()
{
    pairWith("BuffIconLogic", "BuffIconData_Awake");
}

void BuffIconData::OnIconClick()
{
    LogicOnIconClick({});
}

void BuffIconData::onDestroy()
{
    LogicOnDestroy({});
}

BuffIconLogic::BuffIconLogic() : ViewLogic("BuffIconData_Awake") {}

void BuffIconLogic::bind()
{
    Data->LogicOnIconClick = {this, &BuffIconLogic::LogicOnIconClick};
    Data->LogicOnDestroy = {this, &BuffIconLogic::LogicOnDestroy};
}

void BuffIconLogic::Init(const Ref<BuffManagerLogic>& manager, const Ref<InterStatus>& ns,
                         const Ref<buff_msgDB>& def)
{
    managerLogic = manager;
    Data->spriteIcon->setSpriteName(std::to_string(def->_icon));
    // Must come before the passive check, or an earlier countdown would run on under a passive
    // buff.
    corCutTime.stop();
    // Each tick asks the buff for its time left and stores it in nowDura, without using the
    // countdown's own number.
    if (ns->passive != 1)
        corCutTime.start(ns->secondsLeft(), [ns](int32_t) { ns->nowDura = ns->secondsLeft(); });
}

void BuffIconLogic::LogicOnIconClick()
{
    managerLogic->showItemPanel();
}

void BuffIconLogic::LogicOnDestroy()
{
    corCutTime.stop();
}

void BuffItemData::onCreate()
{
    pairWith("BuffItemLogic", "BuffItemData_Awake");
}

void BuffItemData::onDestroy()
{
    LogicOnDestroy({});
}

BuffItemLogic::BuffItemLogic() : ViewLogic("BuffItemData_Awake") {}

void BuffItemLogic::bind()
{
    Data->LogicOnDestroy = {this, &BuffItemLogic::LogicOnDestroy};
}

void BuffItemLogic::Init(const Ref<BuffManagerLogic>&, const Ref<InterStatus>& ns,
                         const Ref<buff_msgDB>& def)
{
    Data->spriteIcon->setSpriteName(std::to_string(def->_icon));
    Data->label1->setText(def->_name);
    describe(StringHelper::ReplaceDesc(def->_desc, ns->paramList));
    timeCor.stop();
    // A passive buff keeps the plain name set above; for others the countdown writes the name and
    // the time left.
    if (ns->passive != 1)
        timeCor.start(ns->secondsLeft(), Data->label1, {}, [def](int32_t left) {
            return def->_name + "   " + TimeFormatHelper::BuildTimeString(left);
        });
}

void BuffItemLogic::describe(const Text& description)
{
    constexpr int32_t room = 216, rightEdge = 114;
    PositionTween& scrolling = *Data->tweenPosition;
    Data->label2->setText(description);
    Data->label2->node()->above<Panel>()->setDepth(Data->node()->above<Panel>()->depth() + 1);
    // Undoes the scrolling of an earlier, longer text, so that a short one stands still at the
    // start.
    scrolling.toBeginning();
    scrolling.setEnabled(false);
    if (Data->label2->width() <= room)
        return;
    // A text 300 wide ends at x = 114 - 300 = -186, which brings its right edge to 114. One of
    // exactly 216 doesn't move.
    scrolling.to = {float(rightEdge - Data->label2->width()), 0, 0};
    scrolling.playForward();
}

void BuffItemLogic::LogicOnDestroy()
{
    timeCor.stop();
}
