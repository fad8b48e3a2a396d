/*
 * Shows the player's rating and the ways to raise it, one page for each tab. Tabs and ways come
 * from tables, the player's values from the server through mLogic. A page can be drawn only when a
 * tab is chosen and mInfo is set, so a tab click and the first answer both call FreshPanel, and
 * whichever comes last draws. Rows report taps by messages, which onCreate binds to the handlers
 * here.
 */
#include "settings/stronger/change_stronger_panel_data.h"

#include "assets/cache/assets_manager.h"
#include "config/json_db.h"
#include "core/global.h"
#include "messages/ChangeStronger.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/BecomeStrongTotalDB.h"
#include "tables/BecomeStrong_infoDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window.h"

using Way = Ref<BecomeStrong_infoDB>;

void ChangeStrongerPanelData::onCreate()
{
    mLogic = ModelManager::Get<LogicLibrary::ChangeStrongerLogic>();
    listen(LogicLibrary::ChangeStrongerLogic::ChangeStrongerAllData,
           &ChangeStrongerPanelData::OnAllData);
    listen(ChangeStrongerTypeItemData::clickEvent, &ChangeStrongerPanelData::OnTypeClick);
    listen(ChangeStrongerItemData::foldEvent, &ChangeStrongerPanelData::OnArrowClick);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &ChangeStrongerPanelData::levelChanged);
    // The listeners are in place before the request goes out, so the answer cannot miss them.
    mLogic->SendGetAllDataRequest();
}

void ChangeStrongerPanelData::onStart()
{
    showRows(typeItem_grid, ChangeStrongerTypeItem_pref, JsonDB::BecomeStrongTotalDBDict.values(),
             &ChangeStrongerTypeItemData::SetInfo);
    if (const auto tabs = shownRows<ChangeStrongerTypeItemData>(typeItem_grid); !tabs.empty())
        OnTypeClick(tabs.front());

    UITextureManager::Instance().show(upperRightBg_tex,
                                      AssetsManager::data_CommonTexPath + "img_bqiangggt");
    showRating();
}

// The player is rated against what his level should have, so a new level changes all ratings.
void ChangeStrongerPanelData::levelChanged()
{
    showRating();
    // FreshPanel must run before mInfo is cleared, since it returns at once without it. Clearing
    // mInfo then makes the next answer draw the page again.
    FreshPanel();
    mInfo = nullptr;
    mLogic->SendGetAllDataRequest();
}

void ChangeStrongerPanelData::showRating()
{
    const InterMsg::InterCharacter& player = *Global::mInterClient->mMainCharacter;
    myPower_lbl->setText(std::to_string(player.mAllce));
    score_lbl->setText(mLogic->GetScore());
    recommendPower_lbl->setText(Global::GetTip("ITP_CHANGESTRONG_RECOMMENDPOWER",
                                               Global::GetTotalLevelString(player.mLevel, true),
                                               mLogic->GetRecommendPower()));
}

void ChangeStrongerPanelData::OnAllData(const Ref<ChangeStronger::S_C_ChangeStrongeData>& values)
{
    // Draws only if there were no values before. A later answer just replaces them and shows at
    // the next redraw.
    if (!std::exchange(mInfo, values))
        FreshPanel();
}

void ChangeStrongerPanelData::OnTypeClick(const Ref<ChangeStrongerTypeItemData>& tab)
{
    if (std::exchange(curTypeItem, tab) == tab)
        return;
    for (const auto& each : shownRows<ChangeStrongerTypeItemData>(typeItem_grid))
        each->showSelected(each == tab);
    FreshPanel();
}

void ChangeStrongerPanelData::OnArrowClick()
{
    table_tb->reposition();
    itemScrollView_sv->confine(false);
}

// Shows the ways of the chosen page. Open ways come first, beginning with the one where the player
// lags most or which has the most stars. Those that will open next follow.
void ChangeStrongerPanelData::FreshPanel()
{
    constexpr int32_t progressPage = 1;
    if (!curTypeItem || !mInfo)
        return;
    const int32_t page = curTypeItem->mDB->_type;
    // Tuples compare from left to right: open before closed, then the smaller number, then the
    // smaller _id to settle ties. Stars are negated, so 5 stars (-5) come before 3 (-3), while a
    // progress of 0.25 comes before 0.9. The casts to float give both returns the same type, which
    // the lambda needs.
    const auto rank = [&](const Way& way) {
        if (!isFunctionOpen(way->_panel_id))
            return std::tuple(1, float(SystemOpenUtil::GetUIDOPenLevel(way->_panel_id)), way->_id);
        return std::tuple(0, page == progressPage ? progressOf(way) : -float(way->_star), way->_id);
    };
    const List<Way> ways = mLogic->GetPageItemsDB(page);
    ways.sort([&](const Way& left, const Way& right) { return rank(left) < rank(right); });

    const auto former = shownRows<ChangeStrongerItemData>(table_tb);
    const bool isSamePage = !former.empty() && ways.contains(former.front()->mDB);
    // Folds are remembered by way and not by row, as sorting may move a way to another row.
    const List<Way> unfolded;
    for (const auto& row : former)
        if (row->subItemParent_grid->node()->active())
            unfolded.add(row->mDB);
    showRows(table_tb, ChangeStrongerItem_pref, ways,
             [&](ChangeStrongerItemData& row, const Way& way) {
                 // SetDB folds the row and empties its bar, so the value and the fold must be set
                 // after it.
                 row.SetDB(way);
                 row.SetInfo(valueOf(*way));
                 row.unfold(unfolded.contains(way));
             });
    if (!isSamePage)
        itemScrollView_sv->resetPosition();
}

void ChangeStrongerPanelData::CloseClick()
{
    if (node()->above<BqWindow>())
        UIManager::Close("bqmenu");
    else
        SystemOpenUtil::ClosePanel(FunctionId::strongerGuide);
}

// Needs mInfo, which FreshPanel checks before it gets here. If the server lists a way twice, the
// first entry counts.
Ref<ChangeStronger::ChangeStrongerInfo>
ChangeStrongerPanelData::valueOf(const BecomeStrong_infoDB& way) const
{
    for (const Ref<ChangeStronger::ChangeStrongerInfo>& value : mInfo->list)
        if (value->nType == way._id)
            return value;
    return nullptr;
}

// Returns how far the player has come on a way, up to 1. It is below 0 if the server has said
// nothing about the way, or if his value and the full value are both 0.
float ChangeStrongerPanelData::progressOf(const Way& way) const
{
    const auto value = valueOf(*way);
    const float share = float(value ? value->nValue : -1) / float(mLogic->GetMaxPower(way));
    // 30 of 120 gives 0.25, and 150 of 100 gives 1. The NaN from 0/0 must be caught first, because
    // std::min would turn it into 1 and rank the way as finished.
    return std::isnan(share) ? -std::numeric_limits<float>::infinity() : std::min(1.f, share);
}
