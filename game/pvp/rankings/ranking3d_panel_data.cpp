/*
 * Shows the charts by category, fetches the chosen chart page by page and displays the figure for
 * the chosen place. Opening a category leads to a chart; a new chart clears the list and asks for
 * page 0; ShowPage appends each wanted answer, and onFrame asks for more at the end of the list.
 * Places count from 1, and 0 means none. A pet's figure comes from the tables, while players and
 * couples need a further answer, which ShowLooks matches to the choice by role id.
 */
#include "pvp/rankings/ranking3d_panel_data.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/controls.h"
#include "engine/widgets/events.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "pvp/rankings/new_ranking3d_item_data.h"
#include "settings/functions/system_open_util.h"
#include "social/player_card/ranked_player_card.h"
#include "tables/chart_infoDB.h"
#include "tables/pet_baseDB.h"
#include "tables/ranking_baseDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using InterMsg::InterProtocol;

// Returns the chart that the server is asked for. The officials are the players with the highest
// reputation, so theirs is the chart of reputation.
static int32_t askedFor(int32_t chart)
{
    return chart == Chart::Officials ? int32_t(Chart::Reputation) : chart;
}

void Ranking3DPanelData::onCreate()
{
    ui3DModel = UI3DModelMgr::instance()->Pool(modelParent_tf->node());
    ui3DModel2 = UI3DModelMgr::instance()->Pool(modelParent2_tf->node());
    ui3DModel->SetRotateStatus(true);
    Global::AddWidget(money_tf, showMoney_pref);
    glow.show("paihangbanghuaban_effect", bgEffect_spr);
    hide_Content_go->setActive(false);
    None_tf->setActive(false);
    listen(InterProtocol::cResGetChartInfo, &Ranking3DPanelData::ShowPage);
    listen(InterProtocol::cResChartPlayerFacade, &Ranking3DPanelData::ShowLooks);
}

void Ranking3DPanelData::Init(const Value& param)
{
    const auto asked = param.to<Map<Text, int32_t>>();
    const List<Ref<ranking_baseDB>> categories;
    for (const auto& [id, category, _] : JsonDB::ranking_baseDBDict)
        categories.add(category);
    showRows(rankTable, RankItem_pref, categories,
             [this](RankItem& item, const Ref<ranking_baseDB>& category) {
                 item.SetData(category, {this, &Ranking3DPanelData::chooseChart});
                 item.rankItemBG_spr->node()->events().click = {
                     // The 0 is never among a category's charts, because chartsOf drops zeros, so
                     // a click opens the category's first chart.
                     Ref(this), [this, id = int32_t(category->_id)] { openCategory(id, 0); }};
             });
    const int32_t category = asked.get("UID");
    // A category that isn't in the table gives way to the first one there. With an empty table
    // nothing is opened.
    const bool isKnown = JsonDB::ranking_baseDBDict.has(category);
    if (isKnown || !categories.empty())
        openCategory(isKnown ? category : int32_t(categories[0]->_id), asked.get("subID"));
}

// Unfolds a category and chooses one of its charts. A second click on the category folds it up, and
// the chart stays.
void Ranking3DPanelData::openCategory(int32_t category, int32_t asked)
{
    // With category 2 open, a click on 2 stores 0 and leaves at the check below, while a click on
    // 3 stores 3, which folds 2 and unfolds 3.
    openedCategory = openedCategory == category ? 0 : category;
    for (const auto& item : shownRows<RankItem>(rankTable))
        item->OnChangeBtnSelectState(item->config->_id == openedCategory);
    // Folding changes the height of the rows, so the table is laid out again after it, even when
    // the category was only folded up.
    rankTable->reposition();
    if (openedCategory == 0)
        return;
    const List<int32_t> charts = RankItem::chartsOf(*JsonDB::Get_ranking_baseDB(category));
    // The asked chart counts only if this category lists it; otherwise the first chart is taken.
    if (!charts.empty())
        chooseChart(charts.contains(asked) ? asked : charts[0]);
}

void Ranking3DPanelData::chooseChart(int32_t type)
{
    // The marks are set before the early return. Choosing the shown chart again thus refreshes
    // them but keeps the list and the chosen place, and sends no request.
    for (const auto& item : shownRows<RankItem>(rankTable))
        item->markChart(type);
    if (chart == type)
        return;
    chart = type;
    // The old chart's state has to go before page 0 is asked for. ShowPage works out the page it
    // expects from the players held, so leftovers would make it reject page 0. Clearing
    // haveMoreData keeps onFrame from calling back() on the empty list.
    players.clear();
    chosenPlace = 0;
    haveMoreData = false;
    hide_Content_go->setActive(false);
    None_tf->setActive(false);
    if (const Chart* shown = Chart::find(chart))
        for (int32_t column = 0; column < titles.size(); ++column)
            titles[column]->setText(Global::GetTip(shown->headings[column]));
    // Frees the slot in case the previous chart's answer is still awaited, since the request for
    // the new chart would otherwise be held back.
    asking.answered();
    ask(0);
}

void Ranking3DPanelData::ask(int32_t page)
{
    // onFrame comes here on each frame while the list is at its end. The slot lets one request
    // through until its answer has come.
    if (asking.ask())
        Global::mInterClient->GetChartInfo(askedFor(chart), page);
}

// Asks for the next page when the last row is in sight.
void Ranking3DPanelData::onFrame()
{
    constexpr float end = 0.99f;
    // haveMoreData is set only after a full page has been appended and is cleared together with
    // the list, so there is a last player to read the page from.
    if (haveMoreData && scrollBar_sbar->value() >= end)
        ask(players.back().page + 1);
}

void Ranking3DPanelData::ShowPage(const List<ValueMap>& page)
{
    constexpr int32_t perPage = 10;
    const InterClient& client = *Global::mInterClient;
    // With pages 0 and 1 in the list, next is 2. A repeated page 1 then doesn't match and isn't
    // appended twice.
    const int32_t next = players.empty() ? 0 : players.back().page + 1;
    // A page with rows names its chart and its number, and both must fit. An empty page has no row
    // to read them from, so the client's chart type has to decide.
    const bool isWanted = page.empty() ? client.mChartType == askedFor(chart)
                                       : page[0].at("DDType") == Value(askedFor(chart)) &&
                                             page[0].at("DDPage") == Value(next);
    if (chart == 0 || !isWanted)
        return;
    // Comes after the check, so that a late page of another chart doesn't end the wait for the
    // current one.
    asking.answered();
    // A full page suggests that another follows. A chart of exactly 20 players therefore costs a
    // third request, whose empty page ends the loading. The officials stop after the first page of
    // the reputation chart.
    haveMoreData = page.size() == perPage && chart != Chart::Officials;
    for (const ValueMap& row : page)
        players.push_back(RankedPlayer::of(row));
    hide_Content_go->setActive(!players.empty());
    None_tf->setActive(players.empty());
    if (players.empty())
        return label_noRankTip_lbl->setText(Global::GetTip("RANKING_NORANK_TIP"));

    const Ref<chart_infoDB> row = JsonDB::chart_infoDBDict.get(chart);
    label_myParam1->setText(row ? row->_desp : "");
    label_myRank_lbl->setText(Ranking3DUtil::ownPlaceText("Rank3DPanel_selfRankTips"));
    const auto rows = showRows(grid_itemParent_grid, NewRanking3DItem_pre, int32_t(players.size()));
    // Binds the earlier rows again along with the new ones. The index counts from 0 and the place
    // from 1, so the first row of the second page has index 10 and place 11.
    for (int32_t i = 0; i < rows.size(); ++i) {
        rows[i]->SetInfo(chart, i + 1, players[size_t(i)]);
        rows[i]->showChosen(i + 1 == chosenPlace);
        rows[i]->bg_spr->node()->events().click = {Ref(this), [this, i] { choose(i + 1); }};
    }
    // Only the first page scrolls to the top and chooses a place. Later pages leave the scroll
    // position and the choice alone.
    if (next == 0) {
        rows_sv->resetPosition();
        choose(1);
    }
}

// The result points into the vector, so it is valid only until players is cleared or grows.
// Callers fetch it anew and don't keep it. It is null while no place is chosen, as between a
// change of chart and its first page.
const RankedPlayer* Ranking3DPanelData::chosen() const
{
    return chosenPlace > 0 && size_t(chosenPlace) <= players.size()
               ? &players[size_t(chosenPlace) - 1]
               : nullptr;
}

// The place must lie within the list, because the end of this method uses chosen() without a null
// check.
void Ranking3DPanelData::choose(int32_t place)
{
    chosenPlace = place;
    for (const auto& row : shownRows<NewRanking3DItemData>(grid_itemParent_grid))
        row->showChosen(row->rank == place);
    const bool isCouple = chart == Chart::Couples;
    for (const Ref<Node>& part : {modelParent2_tf->node(), mateNames_go, btn_look2_spr})
        part->setActive(isCouple);
    pubNameObjs_go->setActive(!isCouple);
    // Runs after the second figure's parts are shown or hidden, so that the layout fits the parts
    // now in use.
    looks_grid->reposition();
    ui3DModel->SetRotateStatus(!isCouple);
    // The new looks arrive later, so both figures are released at once; otherwise the previous
    // player's figure would stand under the new name until then.
    ui3DModel->ReleaseResModel();
    ui3DModel2->ReleaseResModel();
    isCouple ? showCouple(*chosen()) : showSingle(*chosen());
}

void Ranking3DPanelData::showSingle(const RankedPlayer& ranked)
{
    const Text rebirths = Ranking3DUtil::rebirthText(ranked.rebirths);
    label_rebornLevelBg->setActive(!rebirths.empty());
    label_rebornLevel_lbl->setText(rebirths);
    // A player's figure is only requested here and is loaded in ShowLooks. A pet needs no answer:
    // its name and model come from the pet table, and a _modelID of 0 leaves the place for the
    // figure empty.
    if (chart != Chart::Pets) {
        label_name_lbl->setText(StringHelper::GetShortName(ranked.player.name));
        return Global::mInterClient->GetChartPlayerFacade(ranked.player.role);
    }
    const Ref<pet_baseDB> pet = JsonDB::pet_baseDBDict.get(int32_t(ranked.pet));
    if (!pet)
        return;
    label_name_lbl->setText(pet->_name);
    if (pet->_modelID == 0)
        return;
    ui3DModel->LoadOtherModel(
        modelOn(modelParent_tf, UI3DModelMgr::Ranking3DPanelSystem, pet->_modelID));
}

void Ranking3DPanelData::showCouple(const RankedPlayer& couple)
{
    mateName1_lbl->setText(StringHelper::GetShortName(couple.player.name));
    mateName2_lbl->setText(StringHelper::GetShortName(couple.mate.name));
    mateLevel1_lbl->setText(Ranking3DUtil::rebirthText(couple.rebirths));
    mateLevel2_lbl->setText(Ranking3DUtil::rebirthText(couple.mateRebirths));
    // Sends a request for each of the two. The answers can come in either order, since ShowLooks
    // picks the side by role id.
    Global::mInterClient->GetChartPlayerFacade(couple.player.role);
    Global::mInterClient->GetChartPlayerFacade(couple.mate.role);
}

void Ranking3DPanelData::ShowLooks(const ValueMap& looks)
{
    const RankedPlayer* ranked = chosen();
    const int64_t role = looks.at("roleid").to<int64_t>();
    // An answer asked for in an earlier chart could still match the player of a pet's row and
    // replace the pet, so the role check below isn't enough for this chart.
    if (!ranked || chart == Chart::Pets)
        return;
    const bool isCouple = chart == Chart::Couples, isWife = isCouple && role == ranked->mate.role;
    // An answer for a place that was chosen before matches neither role and is dropped, which
    // matters when the player clicks through the rows quickly.
    if (!isWife && role != ranked->player.role)
        return;
    // Reads a part of the looks, with 0 for one that the answer doesn't contain.
    const auto part = [&](const char* name) { return looks.get(name, 0).to<int32_t>(); };
    const int32_t panel = isWife     ? UI3DModelMgr::Ranking3DPanelMateTypeWife
                          : isCouple ? UI3DModelMgr::Ranking3DPanelMateTypeHusband
                                     : UI3DModelMgr::Ranking3DPanelSystem;
    const auto look = modelOn(isWife ? modelParent2_tf : modelParent_tf, panel);
    // The job is taken from the chart's row, while the gender and the equipment come from the
    // answer.
    look->job = isWife ? ranked->mate.portrait.job : ranked->player.portrait.job;
    look->gender = part("gender");
    look->clothID = part("cloth");
    look->lWeaponID = part("weapon");
    if (!isCouple)
        look->wingID = part("wing");
    // The ring is set only in its own chart and only for an id above 0; elsewhere the look keeps
    // its default.
    if (chart == Chart::SoulRings && part("hunHuanId") > 0)
        look->hunHuanId = part("hunHuanId");
    (isWife ? ui3DModel2 : ui3DModel)->LoadClothModel(look);
}

void Ranking3DPanelData::ClickLook()
{
    if (const RankedPlayer* ranked = chosen())
        ranked->player.isHero() ? Global::Alert("M_H_I_D_1", true) : showDetails(ranked->player);
}

void Ranking3DPanelData::ClickLook2()
{
    if (const RankedPlayer* couple = chosen())
        showDetails(couple->mate);
}

void Ranking3DPanelData::showDetails(const Person& player) const
{
    const auto param = make<Ranking3DDetailData::OpenParam>();
    param->roleid = player.role;
    // Passes the chart as the player sees it, not the one from askedFor, so the officials stay
    // distinct from the reputation chart. For a couple, both partners get the same place as their
    // rank.
    param->type = chart;
    param->playerName = player.name;
    param->rank = chosenPlace;
    SystemOpenUtil::OpenPanel(FunctionId::playerDetails, param);
}

void Ranking3DPanelData::ClickClose()
{
    UIManager::Close("ranking3dpanel");
}
