/*
 * Fills a window with a button for each activity and opens the chosen activity's page inside it.
 * The server's list arrives in RefreshBtn, which sorts and draws it and, while nothing is chosen
 * yet, makes the first choice from the function the window was opened with. Taps come back through
 * the button's callback and end in the same choose, which keeps the marks and the open page in
 * step with `chosen`.
 */
#include "guild/activities/guild_activity_panel.h"

#include "core/global.h"
#include "core/text/number_in.h"
#include "core/time/new_day.h"
#include "messages/GameActivity2.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

using ActivityHub = GuildActivityPanelData;
using GuildActivity = Ref<GameActivity2::GuildPrivilegeActListNode>;

namespace {

constexpr int32_t help = 20134;
constexpr int32_t helpFunctions[] = {201341, 201342};  // the two tabs of its page

// The activities that have a page, in the order of their buttons. Other activities have only a
// button.
constexpr struct {
    int32_t type;
    const char* panel;
} guildPages[] = {
    {20135, "guildprivilegepanel"},
    {20133, "guildgroupbuyingpanel"},
    {help, "guildhelppanel"},
    {20136, "guildrebatepanel"},
};

// A type that isn't in the table gets the last row's rank: 20133 gives 1, while both 20136 and an
// unlisted type give 3. RefreshBtn then orders equal ranks by type number.
int32_t rankOf(int32_t type)
{
    const auto page = std::ranges::find(guildPages, type, [](const auto& row) { return row.type; });
    return int32_t(std::min(page - std::begin(guildPages), std::ssize(guildPages) - 1));
}

}

void guildBtnData::SetData(const GuildActivity& activity)
{
    mId = activity->nActType;
    nameLabel->setText(activity->sActName);
    redPoint->setActive(activity->nRedPoint == 1);
}

void guildBtnData::OnClickItem()
{
    clicked(mId);
}

void ActivityHub::onCreate()
{
    listen(61, 70, &ActivityHub::RefreshBtn);
    requestEachDay(this, [] { Global::SendLuaMsg("GameActivity", 959); });
}

void ActivityHub::Init(const Value& param)
{
    // The earlier selectType is the fallback when `param` holds no number.
    selectType = numberIn(param, selectType);
}

void ActivityHub::RefreshBtn(const Ref<GameActivity2::S_C_GuildPrivilegeActList>& activities)
{
    const List<GuildActivity> sorted = activities->list.clone();
    sorted.sort([](const GuildActivity& a, const GuildActivity& b) {
        return std::pair(rankOf(a->nActType), int32_t(a->nActType)) <
               std::pair(rankOf(b->nActType), int32_t(b->nActType));
    });
    showRows(btn_grid, btnItem, sorted,
             [this](guildBtnData& button, const GuildActivity& activity) {
                 button.clicked = {this, &ActivityHub::choose};
                 button.SetData(activity);
                 markTab(button.ground_btn, button.mId == chosen);
             });
    // A later list redraws the buttons but leaves the player's choice and the open page alone.
    if (chosen != 0 || sorted.empty())
        return;
    // The help page's tabs have no buttons of their own. Opened with 201342, the window chooses
    // 20134, and the page still receives 201342 through selectType.
    const int32_t wanted = std::ranges::count(helpFunctions, selectType) ? help : selectType;
    const bool isThere = std::ranges::any_of(
        sorted.view(), [&](const GuildActivity& activity) { return activity->nActType == wanted; });
    choose(isThere ? wanted : sorted[0]->nActType);
}

void ActivityHub::choose(int32_t type)
{
    if (type == chosen)
        return;
    chosen = type;
    for (const Ref<guildBtnData>& button : shownRows<guildBtnData>(btn_grid))
        markTab(button->ground_btn, button->mId == chosen);
    for (const auto& [ofType, panel] : guildPages)
        if (ofType == type) {
            if (!lastPanelName.empty())
                UIManager::Close(lastPanelName);
            // Set before the page opens, because the callback compares it with its own page. If
            // the callback runs after another page was chosen, the names differ and the late page
            // is closed.
            lastPanelName = panel;
            UIManager::Open(lastPanelName, selectType, 0, panel_tf,
                            {this, [this, panel] {
                                 // The player has gone on to another page.
                                 if (lastPanelName != panel)
                                     UIManager::Close(panel);
                             }});
        }
}

void ActivityHub::CloseClick()
{
    UIManager::CloseAll("unionhallpanel");
}
