/*
 * Runs the panel of titles, with tabs that unfold their lists, the details of one title and the
 * totals of all. At the start the table fills the map of titles, and later the server's messages
 * update those objects in place. Nearly every change ends in refresh, which rebuilds the lists
 * from openTab and curSelectTitle and then draws the details. Buttons only send requests or open
 * the naming dialog, so a title changes its state here when the server's message arrives or its
 * item enters the bag.
 */
#include "growth/titles/title_panel.h"

#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/time_format.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "growth/titles/title.h"
#include "growth/titles/title_tab.h"
#include "messages/TitleSystem.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/functions/open_feature.h"
#include "tables/titleDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/panels/ui_manager.h"
#include "ui/rows/pub_power.h"

using Id = InterMsg::InterProtocol;

void TitleData::onCreate()
{
    using Self = TitleData;
    listen(22, 0, &Self::Receive_TitlePanelData);
    listen(22, 1, &Self::Receive_UpTitleData);
    listen(22, 2, &Self::Receive_UpLeftRedPointData);
    listen(Id::cNotifyTitleSysAttributeChange, &Self::Receive_TitleSysAttributeChange);
    listen(Id::cNotifyItemChange, &Self::itemsChanged);
    listen(Id::cNotifyLevelChange, &Self::askForTitles);
    mPubPowerData = InterfaceRoot::current()->AddPubPower(powerTrans, 0);
    // A click on the open tab closes it, as -1 stands for no open tab. The place i is copied,
    // since the loop is over when the click comes.
    for (int32_t i = 0; i < tabs.size(); ++i)
        tabs[i]->chosen = {Ref(this), [this, i] { open(i == openTab ? -1 : i); }};
}

void TitleData::onStart()
{
    const int32_t job = Global::mInterClient->mMainCharacter->mJob;
    for (const auto& [id, row, _] : JsonDB::titleDBDict) {
        // A _job of 0 fits every job. Titles left out here are missing from the map, so later
        // lookups have to expect null, even for the worn title.
        if (row->_t_display == 0 || (row->_job != 0 && row->_job != job))
            continue;
        const auto title = make<TitleDate>();
        title->DB = row;
        titles.set(id, title);
    }
    // The panel is drawn at once with the titles as they start out, which is missing, and again
    // when the answer to askForTitles arrives.
    Receive_TitleSysAttributeChange();
    refresh();
    askForTitles();
}

void TitleData::askForTitles()
{
    SendMsg(100, "");
}

void TitleData::SendMsg(int32_t id, const Text& title)
{
    Global::SendLuaMsg("title", id, title);
}

void TitleData::Receive_TitlePanelData(const Ref<TitleSystem::titlestate>& states)
{
    Receive_TitlePanelDataLua(states);
    // Titles that onStart left out are skipped. The others are updated in place, so the lists and
    // curSelectTitle, which refer to the same objects, see the new state.
    for (const Ref<TitleSystem::titleInfo>& info : states->statelist)
        if (const Ref<TitleDate> title = titles.get(info->id))
            title->update(*info);
    refresh();
}

void TitleData::Receive_UpTitleData(const Ref<TitleSystem::titleInfo>& info)
{
    // Belongs to changing.ask() in Click_OperationBtn, which comes before a request is sent.
    changing.answered();
    FreshTitleLua(info);
    if (const Ref<TitleDate> title = titles.get(info->id))
        title->update(*info);
    refresh();
}

void TitleData::Receive_UpLeftRedPointData(const Ref<TitleSystem::labelRedPoint>& marks)
{
    Receive_UpLeftRedPointDataLua(marks);
    int32_t first = -1, firstMarked = -1;
    for (const Ref<TitleSystem::labelRedPointInfo>& mark : marks->labelRedPointList) {
        // The id is used as a place among the tabs and must lie in range. Tab 0, the player's own
        // titles, takes no mark.
        if (mark->id < 1 || mark->id >= tabs.size()) {
            LoggerHelper::Warning("称号界面收到的左侧标签红点信息错误", {}, false);
            continue;
        }
        tabs[mark->id]->redPoint_go->setActive(mark->num > 0);
        if (first < 0)
            first = mark->id;
        if (mark->num > 0 && firstMarked < 0)
            firstMarked = mark->id;
    }
    // Only the first message may open a tab, and only if none is open yet. Counts of 0, 2 and 1
    // for tabs 1, 2 and 3 open tab 2; if all are 0, tab 1 opens. The exchange stands first, so
    // hasMarks is set even when a tab is already open.
    if (!std::exchange(hasMarks, true) && openTab < 0)
        open(firstMarked < 0 ? first : firstMarked);
}

void TitleData::Receive_TitlePanelDataLua(const Ref<TitleSystem::titlestate>&) {}

void TitleData::FreshTitleLua(const Ref<TitleSystem::titleInfo>&) {}

void TitleData::Receive_UpLeftRedPointDataLua(const Ref<TitleSystem::labelRedPoint>&) {}

void TitleData::Receive_TitleSysAttributeChange()
{
    const ValueMap& totals = Global::mInterClient->mMainCharacter->mTitleAttributeDic;
    mPubPowerData->SetPower(totals.get("powerNum", int64_t()).to<int64_t>(), false);
    label_TotalTitle->setText(Global::GetTip("T_D_11223", totals.get("titlenum", 0).to<int32_t>()));
    const List<AttributeLine> lines;
    for (const auto& [code, value, _] : totals.get("AttributeDatas", ValueMap()).to<ValueMap>())
        lines.add({code.to<int32_t>(), value.to<int64_t>(), {}});
    showAttributes(total_grid, attribute_pref, lines);
}

void TitleData::itemsChanged()
{
    // The bag decides whether a custom title is ready, so a change there can alter states, order
    // and buttons.
    redraw.request();
}

void TitleData::open(int32_t tab)
{
    openTab = tab;
    // Opening a tab chooses its first title. If the tab is empty or was closed, the earlier choice
    // stays.
    const List<Ref<TitleDate>> listed = tab < 0 ? List<Ref<TitleDate>>() : titlesOf(tab);
    if (!listed.empty())
        curSelectTitle = listed[0];
    refresh();
    // After refresh, so that the view returns to the start of the new content.
    titles_sv->resetPosition();
}

void TitleData::choose(const Ref<TitleDate>& title)
{
    curSelectTitle = title;
    refresh();
}

// Returns the rank of a state within one kind of titles. The highest rank comes first.
int32_t TitleData::state2paixu(int32_t state)
{
    // Owned and worn share a rank, so putting a title on doesn't move it in the ordinary tabs.
    constexpr int32_t ready = 2, owned = 1;
    return state == TitleDate::Ready                               ? ready
           : state == TitleDate::Owned || state == TitleDate::Worn ? owned
                                                                   : state;
}

// Titles that the player can activate come first, then those that he owns. Among his own titles
// (tab 0) the worn one comes first.
List<Ref<TitleDate>> TitleData::titlesOf(int32_t tab) const
{
    const auto rank = [tab](const Ref<TitleDate>& title) {
        const int32_t state = title->state();
        // The sort is ascending, so ranks are negated, and equal ones are ordered by id. A ready
        // title 40, an owned 12 and a missing 5 get (-2, 40), (-1, 12) and (0, 5) and stand in
        // that order. In tab 0 the raw state puts worn, -3, before owned, -2.
        return std::pair(tab == 0 ? -state : -state2paixu(state), title->DB->_t_id);
    };
    const List<Ref<TitleDate>> listed;
    // Tab 0 gathers owned titles from all kinds, while the other tabs list one kind in every
    // state.
    for (const auto& [id, title, _] : titles)
        if (tab == 0 ? title->isOwned() : title->DB->_t_label_type == tab)
            listed.add(title);
    std::ranges::sort(listed.view(), {}, rank);
    return listed;
}

void TitleData::refresh()
{
    for (int32_t i = 0; i < tabs.size(); ++i) {
        const bool isOpen = i == openTab;
        tabs[i]->arrow_go->setLocalEuler({0, 0, isOpen ? -90.f : 0.f});
        tabs[i]->titles_grid->node()->setActive(isOpen);
        // Closed tabs get an empty list, so only the open one has rows.
        showRows(tabs[i]->titles_grid, TitleObj, isOpen ? titlesOf(i) : List<Ref<TitleDate>>(),
                 [this](TitleObjData& row, const Ref<TitleDate>& title) {
                     row.choose = {this, &TitleData::choose};
                     row.show(title, title == curSelectTitle);
                 });
    }
    // Has to follow the loop, because the rows shown there change the height of the tabs.
    m_Tabel->reposition();
    label_MyTitle->setText(Global::GetTip("T_D_11222", titlesOf(0).size()));
    showChosen();
}

// Shows the chosen title, or the worn one until the player has chosen one.
void TitleData::showChosen()
{
    // Stands before the early return below, so the buttons are right even when there is no title
    // to show.
    showOperation();
    const InterMsg::InterCharacter& hero = *Global::mInterClient->mMainCharacter;
    const int32_t worn = hero.mUsedTitles[0];
    const Ref<TitleDate> shown = curSelectTitle ? curSelectTitle : titles.get(worn);
    // Stopped before the label is cleared, or the countdown of the title shown before would write
    // into it again.
    timeLeft.stop();
    label_time->setText("");
    if (!shown) {
        if (JsonDB::titleDBDict.has(worn))  // the worn title isn't in the lists
            showTitle(tex_CurTitleTex, titleName_lbl, worn);
        return;
    }
    const titleDB& row = *shown->DB;
    // The panel is refreshed often, so the picture is loaded and the attribute list moved back
    // only when another title is shown. The exchange remembers the new id in the same step.
    if (std::exchange(shownPicture, row._t_id) != row._t_id) {
        showTitlePicture(tex_CurTitleTex, row._t_id);
        returnToStart(single_grid);
    }
    // A title that the player doesn't own is tinted black and its name is greyed.
    tex_CurTitleTex->setColor(shown->isOwned() ? Color(1, 1, 1) : Color(0, 0, 0));
    titleName_lbl->setText(row._showNameIs == 1 ? shown->name() : "");
    Global::SetGreyRecursively(titleName_lbl->node(), !shown->isOwned());
    label_CurTitelContent->setText(row._t_content);
    showAttributes(single_grid, attribute_pref, attributeLines(row._attribute));
    // Only an owned title with a time limit counts down.
    if (row._t_time >= 1 && shown->isOwned())
        timeLeft.start(
            shown->secondsLeft(), label_time,
            [this] { label_time->setText(Global::GetTip("T_D_11224")); },
            [](int32_t left) {
                // Below an hour only minutes are shown, rounded down but at least 1: 3599 seconds
                // give 59, and 45 seconds give 1.
                return left >= 3600
                           ? TimeFormatHelper::BuildTimeString2(left)
                           : twoDigits(std::max(left / 60, 1)) + Global::GetTip("T_D_11227");
            });
}

void TitleData::showOperation()
{
    // Looks at the chosen title alone. While the panel shows the worn title for want of a choice,
    // the button stays grey.
    const int32_t state = curSelectTitle ? curSelectTitle->state() : TitleDate::Missing;
    const bool isActive = state == TitleDate::Ready || state == TitleDate::Owned;
    Global::SetGrey(sprite_UseButton, !isActive);
    label_btnLbael->setText(Global::GetTip(state == TitleDate::Owned  ? "T_D_11220"
                                           : state == TitleDate::Worn ? "T_D_11221"
                                                                      : "A_Activite_true"));
    // For an owned title the main button wears it, so a further item in the bag needs this second
    // button, which leads to the naming dialog.
    otherActiveBtn->setActive(curSelectTitle && curSelectTitle->isOwned() &&
                              curSelectTitle->holdsItsItem());
}

void TitleData::Click_OperationBtn()
{
    constexpr int32_t activate = 101, wear = 102;
    Global::OpenCloseSound();
    // A missing or worn title matches neither branch below, so the click does nothing.
    const int32_t state = curSelectTitle ? curSelectTitle->state() : TitleDate::Missing;
    // A custom title needs a name first, so the dialog sends the request later. For the others,
    // changing.ask() is the last condition, so it isn't called for a click that has nothing to
    // send.
    if (state == TitleDate::Ready && curSelectTitle->isCustom())
        nameChosen();
    else if ((state == TitleDate::Ready || state == TitleDate::Owned) && changing.ask())
        SendMsg(state == TitleDate::Ready ? activate : wear,
                std::to_string(curSelectTitle->DB->_t_id));
}

void TitleData::Click_OtherActiveBtn()
{
    Global::OpenCloseSound();
    // nameChosen reads the chosen title without a check.
    if (curSelectTitle)
        nameChosen();
}

void TitleData::nameChosen()
{
    // A "clickType" of 1 tells the dialog that no item opened it, so it sends the title's id
    // instead of a position in the bag.
    openFeaturePanel("titletippanel",
                     ValueMap{{"clickType", 1}, {"titleId", curSelectTitle->DB->_t_id}});
}

void TitleData::Click_Close()
{
    UIManager::Close("titlepanel");
}
