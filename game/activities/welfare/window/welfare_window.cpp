/*
 * Fills the welfare window with its tabs and pages and decides which page it opens at. The
 * position of a page in welfarePages ties everything together: it links the page to its red point,
 * picks the tab's picture and is the number that scripts hear. Init registers the pages, limits
 * the tabs to open functions and then shows the chosen page.
 */
#include "activities/welfare/window/welfare_window.h"

#include "activities/welfare/find_back/find_back_page.h"
#include "activities/welfare/gifts/day_gifts.h"
#include "activities/welfare/gifts/gift_code.h"
#include "activities/welfare/gifts/gift_list.h"
#include "activities/welfare/gifts/sign_in.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/widgets/list.h"
#include "engine/widgets/widget.h"
#include "main_screen/notice_board/bulletin_panel_data.h"
#include "settings/functions/system_open_util.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"

namespace {

// The pages, by the ids of their red points, in the order of their tabs.
constexpr int32_t welfarePages[] = {1119, 1297, 1117, 1116, 1120, 1194, 1195, 1196, 1108606};

// The function of the last page has another id than its red point.
bool hasWelfareTab(int32_t page)
{
    return SystemOpenUtil::CheckSystemOpen(page == 1108606 ? 1008606 : page);
}

// 1118 leads to the first page, and the id of a listed page leads to that page. Any other number
// gives the first open page with a red point, or the first page if there is none.
int32_t welfarePageFor(int32_t function)
{
    constexpr int32_t dayGifts = 1118;
    if (function == dayGifts)
        return welfarePages[0];
    if (std::ranges::find(welfarePages, function) != std::end(welfarePages))
        return function;
    const auto inviting = std::ranges::find_if(welfarePages, [](int32_t page) {
        return hasWelfareTab(page) && RedPointTipsData::HasRedPoint(page);
    });
    return inviting == std::end(welfarePages) ? welfarePages[0] : *inviting;
}

}

void WelfareTab::showChosen(bool isChosen)
{
    PageTab::showChosen(isChosen);
    // Places count from 0. Page 1117 is at place 2, so its picture is "img_fulitilte22" when
    // chosen and "img_fulitilte21" otherwise. A change in the order of welfarePages needs the
    // pictures to follow.
    const auto place = std::ranges::find(welfarePages, function()) - welfarePages;
    sign_spr->setSpriteName("img_fulitilte" + std::to_string(place) + (isChosen ? "2" : "1"));
}

void FuLiPanelData::Init(const Value& param)
{
    add(0, "登录豪礼", qiRiHaoLi_pref, &QiRiHaoLiData::Ask);
    add(1, "每周签到", qianDao_pref, &QianDaoData::Ask);
    add(2, "等级礼包", dengJiLiBao_pref, &DengJiLiBaoData::Ask);
    add(3, "在线奖励", onLineRewards_pref, &OnLineRewardspanelData::Ask);
    add(4, "资源找回", zhaoHui_pref, &ZhaoHuiPanelData::Ask);
    add(5, "更新公告", bulletin_pref);
    add(6, "礼包兑换", cDKey_pref);
    add(7, "邀请好友", invitation_pref);
    add(8, "专属福利", exclusive_pref);
    pages.listBy(hasWelfareTab);
    pages.show(page_tf, leftItemGrid_grid, tab_pref, welfarePageFor(numberIn(param)));
}

// Page is deduced from the blueprint alone, because type_identity_t keeps `ask` out of the
// deduction. This lets the script pages leave it out.
template<class Page>
void FuLiPanelData::add(int32_t index, const Text& caption, const Ref<Page>& blueprint,
                        std::type_identity_t<void (Page::*)()> ask)
{
    pages.add(welfarePages[index], caption, blueprint, [index, ask](Page& page) {
        if (ask)
            (page.*ask)();
        // Scripts get the place of the page, not its red point id.
        MsgDispatch::SendMsg(FULIPANELDATA_LEFT_CLICK, index, true);
    });
}

void FuLiPanelData::closePanel()
{
    UIManager::Close("fulipanel");
}
