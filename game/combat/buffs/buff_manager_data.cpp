/*
 * Shows the buffs of one object as icons and as a list of details. The data object passes its
 * calls through callbacks that bind sets, and the logic reads the buffs anew from the object's
 * record for each refresh. The hero's bar and the target's share this code but differ in how the
 * list closes: the hero's is moved away, the target's is deactivated. The icons are refreshed
 * before the list, whose rows are only filled while its panel is active.
 */
#include "combat/buffs/buff_manager_data.h"

#include "combat/buffs/buff_rows.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"
#include "protocol/records/ghost.h"
#include "protocol/records/skill.h"
#include "ui/kit/show_rows.h"
#include "world/map/current_map.h"

using InterMsg::InterStatus;
using LogicLibrary::BuffManagerLogic;

namespace {

// The hero's list is never hidden, only moved out of sight.
constexpr Vec3 buffListOpen{430, -378, 0}, buffListParked{-9999, 0, 0};
constexpr int32_t rowsInView = 4, rowHeight = 62;

}

Ref<BuffManagerData> BuffManagerData::Instance, BuffManagerData::InstanceOther;

void BuffManagerData::onCreate()
{
    (isMainBuff ? Instance : InstanceOther) = this;
    pairWith("BuffManagerLogic", "BuffManagerData_Awake");
}

void BuffManagerData::Init(uint32_t paramID)
{
    // Init can be called before the logic has set its callbacks; then it logs and shows nothing.
    if (!LogicInit)
        return LoggerHelper::Debug("错误:BuffManagerData::Init LogicInit未初始化");
    LogicInit(paramID);
}

void BuffManagerData::Clear()
{
    LogicClear({});
}

uint32_t BuffManagerData::GetTargetParam() const
{
    return GetLogic<BuffManagerLogic>()->paramID;
}

void BuffManagerData::OnClickBuff()
{
    LogicOnClickBuff(false);
}

void BuffManagerData::OnHideItemPanel()
{
    LogicOnHideItemPanel({});
}

void BuffManagerData::onDisable()
{
    LogicOnDisable({});
}

void BuffManagerData::onDestroy()
{
    LogicOnDestroy({});
}

BuffManagerLogic::BuffManagerLogic() : ViewLogic("BuffManagerData_Awake") {}

void BuffManagerLogic::bind()
{
    Data->LogicInit = {this, &BuffManagerLogic::LogicInit};
    Data->LogicClear = {this, &BuffManagerLogic::LogicClear};
    Data->LogicOnClickBuff = {this, &BuffManagerLogic::LogicOnClickBuff};
    Data->LogicOnHideItemPanel = {this, &BuffManagerLogic::LogicOnHideItemPanel};
    // Disabling does the same as hiding the list, so the bar doesn't come back with its list open.
    Data->LogicOnDisable = Data->LogicOnHideItemPanel;
    Data->LogicOnDestroy = {this, &BuffManagerLogic::LogicOnDestroy};
}

void BuffManagerLogic::LogicInit(uint32_t id)
{
    paramID = id;
    RefreshIconImpl();
    if (Data->itemPanel->active())
        RefreshItem();
}

void BuffManagerLogic::LogicClear()
{
    // No record is looked up for id 0, so the icons go and the list closes.
    LogicInit(0);
}

void BuffManagerLogic::LogicOnClickBuff(bool hide)
{
    // On the target's bar a click here only closes the list. It is opened by a click on an icon,
    // through showItemPanel.
    if (!Data->isMainBuff)
        return Data->itemPanel->setActive(false);
    if (!Data->allBuff)
        return;
    // The position tells whether the list is open: x is -9999 when parked and 430 when open. So a
    // second click parks it again, and so does hide.
    const bool opens = !hide && buffNum > 0 && Data->itemPanel->localPosition().x < 0;
    Data->itemPanel->setLocalPosition(opens ? buffListOpen : buffListParked);
}

void BuffManagerLogic::LogicOnHideItemPanel()
{
    LogicOnClickBuff(true);
}

void BuffManagerLogic::LogicOnDestroy()
{
    unlistenAll();
}

void BuffManagerLogic::showItemPanel()
{
    if (Data->itemPanel->active())
        return;
    Data->itemPanel->setActive(true);
    // LogicInit skips the rows of an inactive panel, so they are out of date until filled here.
    RefreshItem();
}

void BuffManagerLogic::RefreshIconImpl()
{
    constexpr int32_t mostOnMainBar = 4;
    const List<Ref<InterStatus>> buffs = shownBuffs();
    // Only the icons of the hero's bar are limited to four; his list still shows every buff that
    // shownBuffs returns.
    buffNum = Data->isMainBuff ? std::min<int32_t>(buffs.size(), mostOnMainBar) : buffs.size();
    int32_t next = 0;
    for (const Ref<BuffIconData>& icon : showRows(Data->iconGrid, Data->iconBlueprint, buffNum)) {
        const Ref<InterStatus>& buff = buffs[next++];
        icon->GetLogic<BuffIconLogic>()->Init(this, buff, Global::Get_buff_msgDB(buff->id));
    }
    if (!Data->isMainBuff)
        return;
    Data->buffBtn->setActive(buffNum > 0);
    // The button has just gone, so a list left open could no longer be closed with it.
    if (buffNum == 0)
        Data->itemPanel->setLocalPosition(buffListParked);
}

void BuffManagerLogic::RefreshItem()
{
    const List<Ref<InterStatus>> buffs = shownBuffs();
    showRows(Data->itemGrid, Data->itemBlueprint, buffs,
             [this](BuffItemData& row, const Ref<InterStatus>& buff) {
                 row.GetLogic<BuffItemLogic>()->Init(this, buff, Global::Get_buff_msgDB(buff->id));
             });
    // One row gives 16 + 62 = 78 and four give 264. No rows count as one, and more than four add
    // no height.
    Data->ground->setHeight(16 + rowHeight * std::clamp(buffs.size(), 1, rowsInView));
    if (!Data->isMainBuff && buffs.empty())
        Data->itemPanel->setActive(false);
}

List<Ref<InterStatus>> BuffManagerLogic::shownBuffs() const
{
    List<Ref<InterStatus>> buffs;
    // Buffs with less than 1 left in dura, or without a table row, are dropped here. The refreshes
    // rely on this and use the row unchecked.
    if (const Ref<InterMsg::InterGhost> record = paramID ? world::record(paramID) : nullptr)
        for (const Ref<InterStatus>& buff : record->mStatus.values())
            if (buff->dura >= 1 && Global::Get_buff_msgDB(buff->id))
                buffs.add(buff);
    return buffs;
}
