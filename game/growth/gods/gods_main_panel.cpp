/*
 * Runs a window with two pages: one activates a god and raises his star, the other raises his
 * phase and breaks through. Clicks send requests, and the model's messages lead back to refresh,
 * which redraws the list, the red points and the chosen god from the model's data. page_ and
 * chosenId_ decide what is drawn, so they are set before refresh is called. The automatic raising
 * repeats raiseOnce until that returns false, and it is stopped when the page or the god changes.
 */
#include "growth/gods/gods_main_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/parse.h"
#include "engine/templates/furnish.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/star_veins/star_line.h"
#include "items/cells/item_cells.h"
#include "messages/GodsSystem.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "tables/GodsSystemDB.h"
#include "tables/GodsSystem_levelDB.h"
#include "tables/GodsSystem_starDB.h"
#include "tables/character_attributeDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

using Gods = LogicLibrary::GodsSystemPanelLogic;

static Ref<Gods> gods()
{
    return ModelManager::Get<Gods>();
}

void GodsSystemMainPanelView::onCreate()
{
    using Self = GodsSystemMainPanelView;
    listen(Gods::OpenGodsPanel, &Self::listArrived);
    listen(Gods::UpdateBattleData, &Self::refresh);
    listen(Gods::GodsHandle, &Self::handled);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::itemsChanged);
    // showModel loads into this figure without a check, so it has to be taken before the first
    // refresh that finds a god.
    figure_ = UI3DModelMgr::instance()->Pool(model_spr->node());
    figure_->SetRotateStatus(true);
    nameTabs();
}

// Returns the pages whose functions are open, with the captions of their tabs, in the order of the
// operator's text, which looks like "134601;化神|134602;进阶".
static Map<int32_t, Text> openPages()
{
    constexpr int32_t alsoBase = 1346;
    const Map<int32_t, Text> pages;
    for (const Text& entry : TableText::entries(Global::GetTip("GodsSystem_Tip_1"))) {
        const List<Text> page = TableText::entries(entry, ';');
        // The size is checked before page[0] is read, so a malformed entry gives id 0 instead of a
        // read past the end.
        const int32_t id = page.size() == 2 ? BQUtil::ParseInt(page[0]) : 0;
        const bool isBase = id == Gods::GodsSystemBase || id == alsoBase;
        if ((isBase || id == Gods::GodsSystemAdvanced) && SystemOpenUtil::CheckSystemOpen(id) &&
            isFunctionOpen(id))
            pages.set(isBase ? Gods::GodsSystemBase : id, page[1]);
    }
    return pages;
}

void GodsSystemMainPanelView::nameTabs()
{
    // Both places are read before a tab moves, because the text may list the pages in the other
    // order and the tabs then swap. If only the advanced page is open, its tab takes places[0],
    // where the base tab stood, and leaves no gap.
    const Vec3 places[] = {base_spr->node()->localPosition(),
                           advanced_spr->node()->localPosition()};
    int32_t shown = 0;
    for (const auto& [page, caption, _] : openPages()) {
        const Ref<Node> tab = (page == Gods::GodsSystemBase ? base_spr : advanced_spr)->node();
        tab->setActive(true);
        tab->setLocalPosition(places[shown++]);
        setCaption(tab, caption);
    }
}

// Opens the wanted page if its function is open, or else the first open one, or the base page if
// none is. The page is drawn at once from what the model already holds, and listArrived redraws it
// when the list comes.
void GodsSystemMainPanelView::Init(const Value& param)
{
    const int32_t wanted = numberIn(param);
    const List<int32_t> pages = openPages().keys();
    const int32_t first = pages.empty() ? Gods::GodsSystemBase : pages[0];
    gods()->RequestOpenGodsPanel();
    showPage(pages.contains(wanted) ? wanted : first);
}

void GodsSystemMainPanelView::BaseClick()
{
    showPage(Gods::GodsSystemBase);
}

void GodsSystemMainPanelView::AdvancedClick()
{
    showPage(Gods::GodsSystemAdvanced);
}

void GodsSystemMainPanelView::showPage(int32_t page)
{
    // Raising must not go on unseen after the player has left the advanced page, so it stops with
    // each change of page.
    raisesByItself_.stop();
    page_ = page;
    markTabs({base_spr, advanced_spr}, page == Gods::GodsSystemBase ? 0 : 1);
    refresh();
}

// The server's first list brings the gods into a new order, so the page chooses the first of them,
// unless the player has already chosen a god or begun to raise one.
void GodsSystemMainPanelView::listArrived()
{
    // The exchange stands first so that the flag is cleared by the first list even while raising
    // is on; a later list then can't take the choice away. With the id 0, refresh finds no chosen
    // god and takes the first of the list.
    if (std::exchange(isNew_, false) && !raisesByItself_.isOn())
        chosenId_ = 0;
    refresh();
}

// Called by a row of the list with its god's id. A click on the god who is already chosen only
// redraws, so the automatic raising goes on and the lists keep their scroll positions. Another god
// stops the raising, which would otherwise spend items on him, and brings the lists back to their
// start.
void GodsSystemMainPanelView::choose(int32_t god)
{
    isNew_ = false;
    if (std::exchange(chosenId_, god) != god) {
        raisesByItself_.stop();
        for (const auto& list : {leftSkill_grid, rightSkill_grid, attr_grid, rightAttrAdvance_grid})
            returnToStart(list);
    }
    refresh();
}

// Looks the god up by his id at each call, so that the page doesn't keep an old object when the
// model replaces its data. The result is null when the id isn't in the list, and callers that can
// run before the first list must check it.
GodsSystemMainPanelView::God GodsSystemMainPanelView::chosen() const
{
    return gods()->allGodsDataList.get(chosenId_);
}

void GodsSystemMainPanelView::handled(const Ref<GodsSystem::S_C_GodsHandle>&)
{
    // This tells raiseOnce that its last request has succeeded. Without it, the next step would
    // take the finished request for a refusal and stop.
    hasRaised_ = false;
    refresh();
}

void GodsSystemMainPanelView::itemsChanged(const ChangedItem& change)
{
    // The costs show how many of each item the bag holds, so they have to follow the server's
    // changes. Other changes don't redraw the page.
    if (change.fromServer)
        redraw_.request();
}

bool GodsSystemMainPanelView::hasRedPoint(const God& god, int32_t page) const
{
    return page == Gods::GodsSystemBase
               ? Gods::GetActiveBtnRpState(god)
               : Gods::GetUpPhaseBtnRpState(god) || Gods::GetBreakBtnRpState(god);
}

// Redraws everything, and leaves the window as it is while there are no gods. The choice is
// settled before the rows are drawn, since they compare their ids with it; a chosen god who is no
// longer in the list gives way to the first one.
void GodsSystemMainPanelView::refresh()
{
    const List<God> all = gods()->allGodsDataList.values();
    if (all.empty())
        return;
    if (!chosen())
        chosenId_ = all[0]->nId;
    showRows(leftItem_grid, leftItemBlueprint, all,
             [this](GodsSystemMainLeftItemView& row, const God& god) {
                 row.choose = {this, &GodsSystemMainPanelView::choose};
                 row.InitShowInfo(god);
                 row.select_spr->setActive(god->nId == chosenId_);
                 row.redPoint_spr->setActive(hasRedPoint(god, page_));
             });
    // Both tabs are checked whichever page is open, so that a red point can lead the player to the
    // other page.
    const auto anyFor = [&](int32_t page) {
        return std::ranges::any_of(all.view(),
                                   [&](const God& god) { return hasRedPoint(god, page); });
    };
    baseRp_go->setActive(anyFor(Gods::GodsSystemBase));
    advancedRp_go->setActive(anyFor(Gods::GodsSystemAdvanced));
    showGod(chosen());
}

void GodsSystemMainPanelView::showGod(const God& god)
{
    const Ref<GodsSystemDB> row = Gods::rowOf(god);
    name_lbl->setText(row->_name);
    phase_lbl->setText(Global::GetTip("GodsSystem_Tip_2", int32_t(god->nStep)));
    showModel(row->_model_id);
    // A god who isn't won has no power of his own yet, so it is computed from the attributes that
    // his table row promises. For a god who is won, the number in his data is shown.
    const Map<int32_t, int64_t> promised;
    for (const DBVectorL2& attribute : TableText::longPairs(row->_base_attr))
        promised.set(attribute._key, attribute._value);
    rightPower_lbl->setText(std::to_string(
        Gods::IsActiveGods(god) ? int64_t(god->nCE) : Global::ComputeFightByAttri(promised)));
    GodsSystemMainSkillItemView::showAll(god, skillItemBlueprint, leftSkill_grid, rightSkill_grid);

    const bool isBase = page_ == Gods::GodsSystemBase;
    basePanel_go->setActive(isBase);
    advancePanel_go->setActive(!isBase);
    attrTitle_lbl->setText(isBase ? Global::GetTip("GodsSystem_Tip_7") : "进阶属性");
    isBase ? showBase(god) : showAdvanced(god);
}

void GodsSystemMainPanelView::showModel(int32_t model)
{
    // refresh comes here after each message, so the figure is loaded only when the model's number
    // differs from the last one. Otherwise it would be loaded anew at each redraw.
    if (std::exchange(shownModel_, model) == model)
        return;
    constexpr int32_t ofGods = 1346, resting = 4;
    const auto look = modelOn(model_spr, ofGods, model);
    look->defaultAni = resting;
    figure_->LoadOtherModel(look);
}

// Returns the gain with a plus sign, unless the table's text already begins with a sign.
static Text gainInWords(const Text& gain)
{
    const Text words = Global::GetTip("GodsSystem_Tip_3", gain);
    // A gain that comes out as "5%" becomes "+5%", while "-5%" stays as it is. The cast is needed
    // because isdigit doesn't accept the negative values that a char can have in text outside
    // ASCII.
    return std::isdigit(uint8_t(words[0])) ? "+" + words : words;
}

// Lets the row write its texts first and then rewrites them with the tip's format. The gain loses
// its first character before that, since gainInWords decides about the sign itself. placeGain
// comes last, when both texts are final.
static void showAmounts(const Ref<Grid>& grid, const Ref<AttributeRow>& blueprint,
                        const List<AttributeLine>& lines)
{
    showRows(grid, blueprint, lines, [](AttributeRow& row, const AttributeLine& line) {
        row.show(line);
        row.value_lbl->setText(Global::GetTip("GodsSystem_Tip_3", row.value_lbl->text()));
        if (line.gain)
            row.add_lbl->setText(gainInWords(row.add_lbl->text().substr(1)));
        row.placeGain();
    });
}

static int32_t placeOfAttribute(const AttributeLine& line)
{
    const auto row = JsonDB::character_attributeDBDict.get(line.code);
    // An attribute without a table row goes to the end of the list.
    return row ? row->_sort : std::numeric_limits<int32_t>::max();
}

// Shows the god's attributes, and what the next star adds to them. For a god who isn't won yet, it
// shows the attributes that he will bring.
void GodsSystemMainPanelView::SetRightBaseAttributeShow()
{
    const God god = chosen();
    List<AttributeLine> lines = attributeLines(Gods::rowOf(god)->_base_attr);
    if (Gods::IsActiveGods(god)) {
        const Ref<GodsSystem_starDB> star = Gods::starOf(god), next = Gods::starOf(god, 1);
        // At the highest star the second text is empty, so there is no next star to compare with.
        const List<AttributeLine> gains = attributeLines(
            star->_attributr, next && !Gods::IsMaxStar(god) ? next->_attributr : Text());
        // The table's lines give way to the amounts that the god really has; the star rows supply
        // only the gains. If he holds 500 of an attribute and its line has a gain of 50, the row
        // shows 500 with 50 added. An attribute that appears only in the gains gets no row.
        lines = List<AttributeLine>();
        for (const Ref<GodsSystem::KeyVal>& held : god->attr) {
            lines.add({held->nKey, held->nVal, {}});
            for (const AttributeLine& line : gains)
                if (line.code == held->nKey)
                    lines.back().gain = line.gain;
        }
        std::ranges::stable_sort(lines.view(), {}, placeOfAttribute);
    }
    showAmounts(attr_grid, attribute_pref, lines);
}

void GodsSystemMainPanelView::showBase(const God& god)
{
    const bool isActive = Gods::IsActiveGods(god), isTop = Gods::IsMaxStar(god);
    SetRightBaseAttributeShow();
    rightBaseTip_lbl->setText(isTop ? "" : Global::GetTip("GodsSystem_Tip_6"));
    // The price stands in the row that the god is leaving: the current star's row for the next
    // star, and his own row for winning him. At the highest star the empty text clears both the
    // title and the items.
    showCost("GodsSystem_Tip_8", isTop      ? ""
                                 : isActive ? Gods::starOf(god)->_consume
                                            : Gods::rowOf(god)->_consume);
    maxStarIcon_spr->setActive(isTop);
    active_go->setActive(!isTop);
    activeBtn_lbl->setText(Global::GetTip(isActive ? "GodsSystem_Tip_5" : "GodsSystem_Tip_4"));
    activeBtnRp_spr->setActive(Gods::GetActiveBtnRpState(god));
}

void GodsSystemMainPanelView::showAdvanced(const God& god)
{
    const Ref<GodsSystem_levelDB> level = Gods::levelOf(god), next = Gods::nextLevelOf(god);
    if (!level)
        return;
    showAmounts(rightAttrAdvance_grid, attribute_pref,
                attributeLines(level->_attributr, next ? next->_attributr : Text()));
    // A level either breaks through or rises in the usual way, and this decides which title and
    // which buttons appear.
    const bool breaks = level->_can_break == 1;
    showCost(breaks ? "GodsSystem_Tip_11" : "GodsSystem_Tip_10", next ? level->_consume : "");
    showPoints(god);
    const auto skills = GodsSystemMainSkillItemView::raisedBy(*level);
    advanceSkill->node()->setActive(!skills.empty());
    advanceSkillName_lbl->setText(skills.empty() ? "" : skills[0].name());
    if (!skills.empty())
        advanceSkill->InitInfoShow(skills[0].id, skills[0].level, god);

    // Without a next level, or when the level needs no experience, the bar is full and has no
    // text, which also avoids a division by zero. With 30 of 120 it is filled to 0.25; the casts
    // keep the fraction.
    const bool counts = next && level->_need_exp > 0;
    advanceJinDu_spr->setFillAmount(counts ? float(god->nExp) / float(level->_need_exp) : 1);
    advanceJinDu_lbl->setText(
        counts ? Global::GetTip("GodsSystem_Tip_15", int32_t(god->nExp), level->_need_exp) : "");
    // This chooses only the wording of the condition. If the next level needs 3 stars, a god with
    // 2 gets Tip_9 and one with 3 gets Tip_23; a level that needs none shows no text.
    const bool hasStars = next && god->nStar >= next->_need_star;
    advanceOpenTip_lbl->setText(
        next && next->_need_star > 0
            ? Global::GetTip(hasStars ? "GodsSystem_Tip_23" : "GodsSystem_Tip_9",
                             Gods::rowOf(god)->_name, next->_need_star)
            : "");

    // Exactly one of three states shows: the mark of the top, the two buttons for raising, or the
    // button for the break-through.
    advanceMax_spr->setActive(!next);
    upPhase_go->setActive(next && !breaks);
    oneKeyUpPhase_go->setActive(next && !breaks);
    advanceBreak_go->setActive(next && breaks);
    const bool canRise = Gods::GetUpPhaseBtnRpState(god);
    upPhaseBtnRp_spr->setActive(canRise);
    oneKeyUpPhaseBtnRp_spr->setActive(canRise);
    advanceBreakBtnRp_spr->setActive(Gods::GetBreakBtnRpState(god));
}

// Returns the places of a constellation's stars. They stand in the middle of their strip, and a
// figure that is too large is shrunk to fit.
static List<Vec3> starPlaces(const List<DBVector2>& figure)
{
    constexpr float stripWidth = 210, stripHeight = 60;
    const List<Vec3> places;
    if (figure.empty())
        return places;
    // minmax must not be given an empty range, hence the return above.
    const auto [left, right] = std::ranges::minmax(figure.view(), {}, &DBVector2::_key);
    const auto [low, high] = std::ranges::minmax(figure.view(), {}, &DBVector2::_value);
    const float width = float(right._key) - float(left._key);
    const float height = float(high._value) - float(low._value);
    // The strip's size is the least divisor, so the scale never exceeds 1 and small figures aren't
    // enlarged; a single star, whose width is 0, can't cause a division by zero. A figure of 420
    // by 60 gets min(210/420, 60/60) = 0.5, so its stars lie between -105 and 105 across and
    // between -15 and 15 in height.
    const float scale = std::min(stripWidth / std::max(width, stripWidth),
                                 stripHeight / std::max(height, stripHeight));
    for (const DBVector2& star : figure)
        places.add({(float(star._key) - float(left._key) - width / 2) * scale,
                    (float(star._value) - float(low._value) - height / 2) * scale});
    return places;
}

// Each god has a constellation of his own, which lights up with the levels of his phase.
void GodsSystemMainPanelView::showPoints(const God& god)
{
    const List<Vec3> places = starPlaces(TableText::pairs(Gods::rowOf(god)->_pointPos));
    showRows<Sprite>(advancePoints_tf, point1_go, places,
                     [&](Sprite& star, const Vec3& place, int32_t index) {
                         star.node()->setLocalPosition(place);
                         star.setSpriteName(index < god->nLevel ? "star" : "star_empty");
                     });
    // Each line joins two neighbouring stars, so there is one line fewer than stars. The max keeps
    // the count at 0 for a figure without stars.
    const auto lines = showRows<Sprite>(lines_tf, pointLine_spr, std::max(places.size() - 1, 0));
    for (int32_t i = 0; i < lines.size(); ++i) {
        layStarLine(lines[i], places[i], places[i + 1]);
        Global::SetGrey(lines[i], i + 1 >= god->nLevel);
    }
}

void GodsSystemMainPanelView::showCost(const char* title, const Text& cost)
{
    costTitle_lbl->setText(cost.empty() ? "" : Global::GetTip(title));
    showRewards(costItem_tf, cost, [](ItemParam& icon) { icon.ShowNumInBag = true; });
}

void GodsSystemMainPanelView::ActiveClick()
{
    Global::OpenCloseSound();
    if (const God god = chosen())
        gods()->RequestGodsHandle(Gods::IsActiveGods(god) ? Gods::RaiseStar : Gods::Activate,
                                  god->nId);
}

void GodsSystemMainPanelView::UpPhaseClick()
{
    Global::OpenCloseSound();
    // A click by hand ends the automatic raising, so that it stands for one step.
    raisesByItself_.stop();
    gods()->RequestGodsHandle(Gods::RaisePhase, chosenId_);
}

void GodsSystemMainPanelView::OneKeyUpPhaseClick()
{
    Global::OpenCloseSound();
    if (chosen() && !Gods::GetUpPhaseBtnRpState(chosen()))
        gods()->RequestGodsHandle(Gods::RaisePhase, chosenId_);  // the refusal says what is missing
    else {
        // A refused request leaves this flag set. It is cleared before the start, or else the
        // first step would count that old refusal and stop at once.
        hasRaised_ = false;
        raisesByItself_.toggle();
    }
}

// Raises the god by one step. Returns false, which ends the automatic raising, before a
// break-through, at the top, when something is missing, and after a refusal.
bool GodsSystemMainPanelView::raiseOnce()
{
    // A request was sent, none is waiting for its answer, and handled hasn't cleared the flag: the
    // answer must have been a refusal. Stopping here keeps the same request from being repeated
    // without end.
    const bool isRefused = hasRaised_ && !gods()->awaitsGodsHandle();
    if (!chosen() || !Gods::GetUpPhaseBtnRpState(chosen()) || isRefused)
        return false;
    // While an earlier request still waits, this call may return false; the |= then keeps the flag
    // that belongs to the earlier one. The step returns true all the same, so the raising goes on.
    hasRaised_ |= gods()->RequestGodsHandle(Gods::RaisePhase, chosenId_);
    return true;
}

void GodsSystemMainPanelView::showAuto(bool isOn)
{
    oneKeyUpPhaseBtn_lbl->setText(Global::GetTip(isOn ? "GodsSystem_Tip_14" : "P&G_S_M_P&3"));
}

void GodsSystemMainPanelView::AdvanceBreakClick()
{
    Global::OpenCloseSound();
    raisesByItself_.stop();
    gods()->RequestGodsHandle(Gods::BreakThrough, chosenId_);
}

void GodsSystemMainPanelView::GoWarClick()
{
    Global::OpenCloseSound();
    UIManager::Open("godssystemgobattlepanel", {}, 2000);
}

void GodsSystemMainPanelView::HelpClick()
{
    Global::ShowHelp(258);
}

void GodsSystemMainPanelView::CloseClick()
{
    UIManager::Close("godssystemmainpanel");
}
