/*
 * Works out what keeps a hole shut, shows it, and sends the player where he can get it. SetDB
 * binds the table row and must come first; SetInfo then stores what the server sent, derives
 * mState from it and redraws. The texts, the button and the click all follow mState, so they agree
 * with each other. Raising an immortal changes nothing here until new info reaches SetInfo.
 */
#include "growth/immortals/immortal_hole.h"

#include "config/table_text.h"
#include "core/global.h"
#include "messages/Immortal.h"
#include "settings/functions/system_open_util.h"
#include "tables/immortalDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/questions.h"

// The places in the table's _opening: "30;5;2" asks for system level 30, target 5 and 2 rebirths.
enum Opening { SystemLevel, Target, Rebirths };

void XianyuanItemData::SetDB(const Ref<immortalDB>& row)
{
    mDB = row;
    name_lbl->setText(mDB->_name);
    showItemPicture(icon_tex, mDB->_icon);
    state_lbl->setText("");
    operate_btn->setActive(false);
}

void XianyuanItemData::SetInfo(const Ref<Immortal::sImmortalInfo>& info)
{
    mInfo = info;
    mState = stateOf(*info);
    // The red point shows at 0, not at 1.
    redPoint_go->setActive(info->nIsCanUpLevel == 0);
    name_lbl->setText(
        info->nCanUnlock != 0 && info->nImmortalLevel > 0
            ? Global::GetTip("TIP_XIANYUAN_HOLENAME", info->nImmortalLevel, mDB->_name)
            : mDB->_name);
    showState();
}

int32_t XianyuanItemData::needed(int32_t place) const
{
    const List<int32_t> opening = TableText::numbers(mDB->_opening, ';');
    // A number missing from the table becomes 0, which a level of 0 or more already meets.
    return place < opening.size() ? opening[place] : 0;
}

XianyuanItemData::State XianyuanItemData::stateOf(const Immortal::sImmortalInfo& info) const
{
    // The order decides which lack is shown: at system level 25 of 30 the result is SystemTooLow,
    // even if rebirths are lacking too. Reaching the number exactly is enough.
    if (info.nFeaturesLevel < needed(SystemLevel))
        return SystemTooLow;
    if (info.nCanAchievement == 0)
        return TargetNotMet;
    if (info.nRebornLevel < needed(Rebirths))
        return TooFewRebirths;
    return info.nCanUnlock == 1 ? Open : Waiting;
}

bool XianyuanItemData::isFull() const
{
    return mInfo->nImmortalLevel >= mDB->_toplevel;
}

void XianyuanItemData::showState()
{
    const auto show = [this](const Text& state, const char* deed) {
        state_lbl->setText(state);
        operate_lbl->setText(Global::GetTip(deed));
    };
    operate_btn->setActive(mState != Waiting);
    // Only an open hole at its top level is grey. While something is lacking, the button leads to
    // a panel and keeps its colour.
    Global::SetGreyRecursively(operate_btn, mState == Open && isFull());
    switch (mState) {
    case Open:
        return show(Global::GetTip("TIP_XIANYUAN_HOLEPERCENTAGE", mInfo->nPercentage),
                    isFull() ? "X_I_D_11801" : "X_I_D_11802");
    case SystemTooLow: return show(Global::GetTip("TIP_XIANYUAN_SYSTEMLEVELNOT"), "Upgrade_lv");
    case TargetNotMet:
        return show(Global::GetTip("TIP_XIANYUAN_HOLETARGETNOT", needed(Target)), "X_I_D_11799");
    case TooFewRebirths:
        return show(Global::GetTip("TIP_XIANYUAN_REBORNLEVELNOT",
                                   Global::NumberToCharacter(needed(Rebirths))),
                    "X_I_D_11800");
    default: return;
    }
}

Text XianyuanItemData::description() const
{
    const auto line = [this](const char* key, const auto&... values) {
        return Global::GetTip("TIP_XIANYUAN_SYSTEMDES1", mDB->_name) +
               Global::GetTip(key, values...);
    };
    switch (mState) {
    case Open:
        // An empty text makes XianyuanPanelData::FreshAttributes leave the line out.
        return mInfo->nPercentage > 0 ? line("TIP_XIANYUAN_SYSTEMADDPERCENTAGE", mInfo->nPercentage)
                                      : Text();
    case SystemTooLow:
        return line("TIP_XIANYUAN_SYSTEMDESLEVELNOT", mDB->_name, needed(SystemLevel));
    case TargetNotMet: return line("TIP_XIANYUAN_SYSTEMDESTARGETNOT", needed(Target));
    case TooFewRebirths:
        return line("TIP_XIANYUAN_SYSTEMDESREBORNLEVELNOT",
                    Global::NumberToCharacter(needed(Rebirths)));
    default: return {};
    }
}

void XianyuanItemData::ClickOperate()
{
    constexpr int32_t targets = 1086;
    if (mState == SystemTooLow)
        SystemOpenUtil::OpenPanel(mDB->_system_id);
    else if (mState == TargetNotMet)
        SystemOpenUtil::OpenPanel(targets);
    else if (mState == TooFewRebirths)
        SystemOpenUtil::OpenPanel(FunctionId::awakening);
    else if (mState == Open && !isFull() && raising.ask()) {
        // raising.ask() stands last in the condition, so that a full hole starts no wait.
        // XianyuanPanelData::UpdateSingleData ends the wait.
        const auto request = make<Immortal::Msg_C2S_Immortal_UpImmortal>();
        request->nImmortalID = mDB->_id;
        Global::SendLuaMsg("Immortal", 101, request);
    }
}

void XianyuanItemData::ClickIcon()
{
    // The lambda copies the system id and not `this`, so it doesn't depend on the cell still
    // existing when the player answers.
    ask(Global::GetTip("TIP_XIANYUAN_TIPPANELTEXT", mDB->_name),
        [system = mDB->_system_id] { SystemOpenUtil::OpenPanel(system); });
}
