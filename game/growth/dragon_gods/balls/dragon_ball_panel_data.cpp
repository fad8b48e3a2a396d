/*
 * Draws the page where balls are worn and decomposed, and switches it by isChoosing between
 * browsing, where the filter hides balls, and choosing, where the filter ticks them. The ticks and
 * the selected god live in the DragonGodPanelLogic model, so a handler changes the model or the
 * filter first and then redraws from it. Item news goes through a delayed redraw, while taps and
 * filter choices redraw the bag at once.
 */
#include "growth/dragon_gods/balls/dragon_ball_panel_data.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "growth/dragon_gods/balls/dragon_ball_rows.h"
#include "messages/DragonGod.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "settings/functions/system_open_util.h"
#include "tables/DragonGodBallDressDB.h"
#include "tables/DragonGodOverviewDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/drop_down.h"
#include "ui/kit/long_rows.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"

static Ref<LogicLibrary::DragonGodPanelLogic> dragons()
{
    return ModelManager::Get<LogicLibrary::DragonGodPanelLogic>();
}

// Reads the choices of a list from a text such as "8101;龙睛|8102;龙角".
static Map<int32_t, Text> choicesOf(const char* key)
{
    Map<int32_t, Text> choices;
    // An entry that doesn't split into exactly two parts is skipped, so it costs one choice and
    // not the whole list.
    for (const Text& choice : TableText::entries(Global::GetTip(key)))
        if (const List<Text> parts = TableText::entries(choice, ';'); parts.size() == 2)
            choices.set(BQUtil::ParseInt(parts[0]), parts[1]);
    return choices;
}

// A ball without a table row is refused even by the empty filter. With phase 3 chosen, only phase
// 3 passes.
bool DragonBallPanelData::Filter::lists(const Logic::Ball& ball) const
{
    return ball->DB && (subType == 0 || ball->DB->_sub_type == subType) &&
           (phase == 0 || ball->DB->_phase == phase);
}

// The empty filter accepts every ball with a row in lists() but none here, so that starting to
// choose doesn't tick the whole bag. With phase 3 chosen, phases 1 to 3 pass.
bool DragonBallPanelData::Filter::ticks(const Logic::Ball& ball) const
{
    return ball->DB && (subType > 0 || phase > 0) &&
           (subType == 0 || ball->DB->_sub_type == subType) &&
           (phase == 0 || ball->DB->_phase <= phase);
}

void DragonBallPanelData::onCreate()
{
    for (const char* news : {Logic::RefreshDragonGodItemShow, Logic::ItemChange})
        listen(news, &DragonBallPanelData::UpdateItemChangeShow);
    positions = choicesOf("DragonGodPanel_Tip_29");
    phases = choicesOf("DragonGodPanel_Tip_30");
    const auto offer = [](const Ref<DropDown>& list, const Map<int32_t, Text>& choices,
                          const Callback<int32_t>& chosen) {
        list->offer(
            choices.keys(), [choices](int32_t value) { return choices.get(value); }, chosen);
    };
    offer(position, positions, {this, &DragonBallPanelData::choosePosition});
    offer(phase, phases, {this, &DragonBallPanelData::choosePhase});
}

void DragonBallPanelData::Init(const Value&)
{
    // The reset comes first so that showAll() draws with an empty filter and no ticks.
    setChoosing(false);
    showAll();
}

void DragonBallPanelData::UpdateItemChangeShow()
{
    constexpr float burst = 0.1f;  // items move in bursts
    redraw.request(burst);
}

void DragonBallPanelData::showAll()
{
    // Without a selected god the places and the picture stay as they were, and only the bag is
    // drawn.
    if (const Logic::God god = dragons()->GetBallPanelCurSelectDragonGodData) {
        showWorn(god);
        const auto row = Logic::GetDragonGodOverviewDB(god);
        // std::exchange stores the new name and returns the old one, so the picture is loaded only
        // when the name changes and not at each item change.
        if (row && std::exchange(shownPicture, row->_dragonGodBgName) != row->_dragonGodBgName)
            showCommonPicture(dragonGodBg_tex, shownPicture);
    }
    showBag();
}

void DragonBallPanelData::showWorn(const Logic::God& god)
{
    List<int32_t> places;
    for (int32_t place = 1; place <= Logic::ballPlaces; ++place)
        places.add(place);
    showRows(place_grid, place_pref, places, [&](DragonBallPlaceData& cell, int32_t place) {
        const auto row = Logic::GetDragonGodBallDressDB(god, place);
        // The icon must be set before show(), which reads it for an empty place.
        cell.chosen = {this, &DragonBallPanelData::wear};
        // Places count from 1 and the icons from 0: place 1 takes iconItemIdList[0]. A place
        // beyond the end of the icons gets 0.
        cell.emptyIcon = place <= iconItemIdList.size() ? iconItemIdList[place - 1] : 0;
        cell.show(place, row ? positions.get(row->_ballSubtype) : Text(), Logic::wornAt(god, place),
                  Logic::DragonGodDressItemRedPointState(god, place));
    });
}

// Looks up the best ball at the moment of the tap, because the bag may have changed since the row
// was drawn. The request carries the ball's position in the bag, not the number of the place.
void DragonBallPanelData::wear(int32_t place)
{
    const Logic::God god = dragons()->GetBallPanelCurSelectDragonGodData;
    if (const Logic::Ball best = Logic::GetDragonGodDressItem(god, place))
        dragons()->RequestDressDragonGodBall(god->nDragonGodId, best->mPosition);
}

// Lists the balls of the bag, the highest phase first. While the player chooses what to decompose,
// he sees all of them.
void DragonBallPanelData::showBag()
{
    const List<Logic::Ball> balls = Global::mInterClient->DragonGodBagItemDic.values();
    // While choosing, the filter decides what is ticked and hides nothing.
    balls.removeIf([this](const Logic::Ball& ball) { return !isChoosing && !filter.lists(ball); });
    balls.sort([](const Logic::Ball& a, const Logic::Ball& b) {
        const auto rank = [](const Logic::Ball& ball) {
            // The phase is negated so that an ascending sort puts the highest first: phase 5 of
            // sub type 8102 ranks as (-5, 8102), ahead of phase 4 of 8101 as (-4, 8101). Balls
            // without a row rank as (0, 0), behind those with a positive phase.
            return ball->DB ? std::pair(-ball->DB->_phase, ball->DB->_sub_type) : std::pair(0, 0);
        };
        return rank(a) < rank(b);
    });
    // Taken once for the whole redraw, since ticked() builds its list anew at each call.
    const List<Logic::Ball> ticked = dragons()->ticked();
    showLongRows(item_grid, bagItem, balls,
                 [this, ticked](DragonBallBagItemData& cell, const Logic::Ball& ball) {
                     cell.tapped = {this, &DragonBallPanelData::toggle};
                     cell.show(ball, dragons()->isBetterThanWorn(ball), isChoosing,
                               isChoosing && ticked.contains(ball));
                 });
    none_go->setActive(balls.empty());
    getGrade_lbl->setText(
        isChoosing ? Global::GetTip("DragonGodPanel_Tip_1", dragons()->GetDecomposeGrade())
                   : Text());
}

// Changes the tick in the model and draws the whole bag again, because the sum of points below the
// list changes with it. Removing needs only the position, which is the key of a tick.
void DragonBallPanelData::toggle(const Logic::Ball& ball)
{
    if (dragons()->ticked().contains(ball))
        dragons()->DragonGodBallBagGouItemsRemoveToPos(ball->mPosition);
    else
        dragons()->DragonGodBallBagGouItemsAdd(ball);
    showBag();
}

// Both the filter and the ticks are reset at each switch, so nothing carries over from an earlier
// choosing. isChoosing and filter must be set before showFilter(), which reads them to tick balls
// and to draw the bag.
void DragonBallPanelData::setChoosing(bool chooses)
{
    isChoosing = chooses;
    filter = {};
    dragons()->DragonGodBallBagGouItemsClear();
    exchangeBtn_lbl->setText(
        Global::GetTip(chooses ? "DragonGodPanel_Tip_28" : "DragonGodPanel_Tip_11"));
    oneKeyResolve_lbl->setText(
        Global::GetTip(chooses ? "DragonGodPanel_Tip_13" : "DragonGodPanel_Tip_12"));
    showFilter();
}

void DragonBallPanelData::choosePosition(int32_t subType)
{
    filter.subType = subType;
    showFilter();
}

void DragonBallPanelData::choosePhase(int32_t phase)
{
    filter.phase = phase;
    showFilter();
}

void DragonBallPanelData::showFilter()
{
    position->show(filter.subType == 0 ? Global::GetTip("DragonGodPanel_Tip_26")
                                       : positions.get(filter.subType));
    phase->show(filter.phase == 0 ? Global::GetTip("DragonGodPanel_Tip_27")
                                  : phases.get(filter.phase));
    // While choosing, a new filter replaces all ticks, including those the player set by hand. It
    // has to happen before showBag(), which shows the ticks and their points.
    if (isChoosing)
        tickByFilter();
    showBag();
    item_sv->resetPosition();
}

void DragonBallPanelData::tickByFilter()
{
    // Clearing first lets a narrower filter untick balls: going from phase 3 to phase 2 drops
    // those of phase 3.
    dragons()->DragonGodBallBagGouItemsClear();
    for (const Logic::Ball& ball : Global::mInterClient->DragonGodBagItemDic.values())
        if (filter.ticks(ball))
            dragons()->DragonGodBallBagGouItemsAdd(ball);
}

void DragonBallPanelData::ExchangeClick()
{
    if (isChoosing)
        setChoosing(false);
    else
        SystemOpenUtil::OpenPanel(FunctionId::treasureShop);
}

// Returns a question if a ticked ball is better than the worn one.
static std::optional<Question> whetherToLoseGains()
{
    std::vector<Value> positions;
    bool losesGains = false;
    for (const auto& ball : dragons()->ticked()) {
        // The question carries the positions of all ticked balls, not just of the better ones.
        positions.emplace_back(int32_t(ball->mPosition));
        losesGains |= dragons()->isBetterThanWorn(ball);
    }
    if (!losesGains)
        return {};
    return Question{Global::GetTip("DragonGodPanel_Tip_9"), positions};
}

// The first press only enters the choosing. A later press sends the ticked balls, at once if none
// of them is better than the worn one, otherwise after the question.
void DragonBallPanelData::OneKeyResolveClick()
{
    if (!isChoosing)
        return setChoosing(true);
    if (whetherToLoseGains())
        ask(whetherToLoseGains, [] { dragons()->RequestDecomposeBallClickBtn(); });
    else
        dragons()->RequestDecomposeBallClickBtn();
}

void DragonBallPanelData::SuitClick()
{
    if (const Logic::God god = dragons()->GetBallPanelCurSelectDragonGodData)
        UIManager::Open("dragongodsuitpanel", god);
}

void DragonBallPanelData::HelpClick()
{
    constexpr int32_t help = 252;
    Global::ShowHelp(help);
}
