#include "dungeons/side_panel/activity_ranking.h"
#include "dungeons/side_panel/description_data.h"
#include "dungeons/side_panel/side_panel_logic.h"
#include "dungeons/side_panel/siege_tips_data.h"
#include "ui/kit/show_rows.h"

namespace LogicLibrary {

void FBTipCtrlLogic::HotluaAddListener() {}

void FBTipCtrlLogic::HotluaClose() {}

void FBTipCtrlLogic::LuaShowTopText() {}

void FBTipCtrlLogic::SetVecLeftTipsInfo(const Ref<FuBenDisplayInfo::VecLeftTipsInfo>&) {}

void FBTipCtrlLogic::SetLongBg()
{
    showRightTab("");
}

// Of what the left tab shows, or of as much of it as its ground has room for.
int32_t FBTipCtrlLogic::GetHeight(bool isBG) const
{
    constexpr int32_t fewTiers = 122, tierHeight = 56, margin = 10;
    constexpr int32_t mostBosses = 9, mostHeight = 165;
    const int32_t tiers = shownRows(Data->newPanel->RewardParent).size();
    if (Data->newPanel->node()->active() && tiers >= 3)
        return tiers * tierHeight + margin;
    if (Data->newPanel->node()->active() || Data->ItemPanel->node()->active())
        return fewTiers;
    const bool areBosses = LeftText() == Global::GetTip("Npc_M_moster");
    int32_t height = 0, lines = 0;
    for (const auto& line : shownRows<DescriptionLineData>(Data->LabelTran->lines_table)) {
        height += line->main_lbl->height();
        ++lines;
        if (isBG && (areBosses ? lines >= mostBosses : height >= mostHeight))
            break;
    }
    return height;
}

}
