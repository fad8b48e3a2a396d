/*
 * Shows the furnace's elixirs and passes the player's refining and extracting to the logic.
 * onCreate subscribes to news, draws the list and asks for data. The panel's data leads to
 * SelectPriorityItem, which may move the choice, while smaller news only requests a redraw of the
 * current one. Each draw reads the logic's state and the table rows afresh, and the page itself
 * remembers just the choice and the last star level shown.
 */
#include "growth/alchemy/alchemy_panel_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/scroll.h"
#include "growth/alchemy/alchemy_rows.h"
#include "items/cells/item_cells.h"
#include "messages/alchemy.h"
#include "protocol/inter_protocol.h"
#include "tables/alchemy_base_infoDB.h"
#include "tables/leach_attrDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"
#include "ui/rows/pub_power.h"

#include <fmt/format.h>

static Ref<LogicLibrary::AlchemyPanelLogic> furnace()
{
    return ModelManager::Get<LogicLibrary::AlchemyPanelLogic>();
}

void AlchemyPanelData::onCreate()
{
    listen(Logic::AlchemyPanel_Data, &AlchemyPanelData::SelectPriorityItem);
    for (const char* news :
         {Logic::SingleAlchemyData, Logic::AlchemyScheduleyData, Logic::LeachScheduleData})
        listen(news, &AlchemyPanelData::redrawSoon);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &AlchemyPanelData::redrawSoon);
    // A new level makes the page ask for its data again instead of only redrawing.
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &AlchemyPanelData::Ask);
    mPubPowerData = Global::AddWidget<PubPowerData>(powerParent_tf, Go_PubPowerPre->node());
    centre.show("shenwenbeijing_effect", centerEffectParent_tf);
    // Drawn before the answer to Ask is needed: an elixir that the logic does not know yet appears
    // as locked.
    showList();
    Ask();
}

void AlchemyPanelData::Ask()
{
    furnace()->ask();
}

// Chooses the first elixir for which there is something to do, or else the first of all. An elixir
// that the player himself has chosen stays.
void AlchemyPanelData::SelectPriorityItem()
{
    // 0 stands for no choice, so the loop below can take the first match and leave a choice of the
    // player alone.
    if (!hasChosen)
        chosenId = 0;
    for (const int32_t id : JsonDB::alchemy_base_infoDBDict.keys()) {
        const Logic::Elixir elixir = furnace()->find(id);
        if (chosenId == 0 && elixir && (Logic::canRefine(elixir) || Logic::canExtract(elixir)))
            chosenId = id;
    }
    // With an empty table the id stays 0, and FreshPanel then stops after the list.
    if (chosenId == 0 && !JsonDB::alchemy_base_infoDBDict.empty())
        chosenId = JsonDB::alchemy_base_infoDBDict.keys()[0];
    FreshPanel();
    // Scrolling to the chosen row needs the rows that FreshPanel has just drawn.
    for (const auto& item : shownRows<AlchemyItemData>(downPanel_grid))
        if (item->id == chosenId)
            panel_sv->setOffset(
                {Global::GetScrollBarValue(downPanel_grid, panel_sv, item->node()), 0});
}

void AlchemyPanelData::choose(int32_t id)
{
    hasChosen = true;
    // exchange returns the former id, so a tap on the elixir already shown draws nothing anew. It
    // still counts as the player's choice.
    if (std::exchange(chosenId, id) != id)
        FreshPanel();
}

void AlchemyPanelData::redrawSoon()
{
    redraw.request();
}

void AlchemyPanelData::FreshPanel()
{
    showList();
    const Logic::Elixir elixir = furnace()->find(chosenId);
    const auto row = JsonDB::alchemy_base_infoDBDict.get(chosenId);
    // Without data or a table row, only the list is renewed and the details keep their last
    // content.
    if (!elixir || !row)
        return;
    const bool isLocked = elixir->nState == 0;
    elixir_lbl->setText(row->_name);
    notUnlockTip_spr->setActive(isLocked);
    alchemyExplan_lbl->setText(isLocked ? row->_condition_describe : row->_alchemy_describe);
    SetAttributes(elixir);
    MakeSpirititems(elixir);
    MakeInnerDanItem(elixir);
    showStars(elixir, row->_leach_max_lv);
    showButtons(elixir);
}

void AlchemyPanelData::showList()
{
    showRows(downPanel_grid, Go_AlchemyItem, JsonDB::alchemy_base_infoDBDict.values(),
             [this](AlchemyItemData& item, const Ref<alchemy_base_infoDB>& row) {
                 const Logic::Elixir elixir = furnace()->find(row->_id);
                 item.chosen = {this, &AlchemyPanelData::choose};
                 item.SetDB(*row);
                 item.show(!elixir || elixir->nState == 0, row->_id == chosenId,
                           elixir && (Logic::canRefine(elixir) || Logic::canExtract(elixir)));
             });
}

void AlchemyPanelData::SetAttributes(const Logic::Elixir& elixir)
{
    const int32_t bonus = Logic::bonusOf(elixir);
    showAttributes(attr_grid, attribute_pref, attributeLines(Logic::attributesOf(elixir)));
    // The rows exist only after showAttributes. Each gets the same bonus, or a different text when
    // the bonus is 0.
    for (const auto& line : shownRows<AttributeRow>(attr_grid))
        line->add_lbl->setText(bonus != 0 ? Global::GetTip("A_P_D_11256", bonus)
                                          : Global::GetTip("A_P_D_11260"));
    mPubPowerData->SetPower(Logic::powerOf(elixir), false);
}

void AlchemyPanelData::MakeSpirititems(const Logic::Elixir& elixir)
{
    // The number of widgets is fixed. With 6 widgets and 4 records, the first 4 are filled and the
    // last 2 hidden; records beyond the widgets are not shown.
    for (int32_t i = 0; i < spirits.size(); ++i) {
        spirits[i]->node()->setActive(i < elixir->YaoHunInfo.size());
        if (i < elixir->YaoHunInfo.size())
            spirits[i]->SetInfo(elixir->YaoHunInfo[i]);
    }
}

void AlchemyPanelData::MakeInnerDanItem(const Logic::Elixir& elixir)
{
    const auto level = Logic::leachRowOf(elixir);
    const List<DBVector2> needs = TableText::pairs(level ? level->_consume : "");
    // No leach row means an empty text and so no needs, which hides the pill. It is also hidden
    // unless there is exactly one record.
    const bool isKnown = !needs.empty() && elixir->NeiDanInfo.size() == 1;
    innerDanParent_tf->setActive(isKnown);
    innerDanSchedule_lbl->setText("");
    if (!isKnown)
        return;
    const auto& pill = *elixir->NeiDanInfo[0];
    showItem(innerDanParent_tf, pill.nKey, 0,
             [](ItemParam& icon) { icon.ShowNumInBag = icon.freshNum = true; });
    // Only the first need counts: 3 of 10 shows "3/10", and from 10 on the tip replaces the
    // numbers.
    innerDanSchedule_lbl->setText(pill.nValue < needs[0]._value
                                      ? fmt::format("{}/{}", pill.nValue, needs[0]._value)
                                      : Global::GetTip("Alchemy_Tips_1"));
}

void AlchemyPanelData::showStars(const Logic::Elixir& elixir, int32_t most)
{
    constexpr float effectTime = 1;
    const auto stars = showRows<Sprite>(starPanet_grid, star_pref, std::max(most, 0));
    for (int32_t i = 0; i < stars.size(); ++i)
        stars[i]->setSpriteName(i < elixir->nLeachLv ? "img_hsexx" : "img_heisexx1");
    // Both exchanges must run on each draw, so they stand outside the condition, where a false
    // isSame would skip the second and leave an old level behind.
    const bool isSame = std::exchange(shownId, elixir->nId) == elixir->nId;
    const bool hasRisen = std::exchange(shownLevel, elixir->nLeachLv) < elixir->nLeachLv;
    // The effect marks a rise seen between two draws of the same elixir, not a switch to a higher
    // one. A step from level 2 to 3 plays it on stars[2], the third star.
    if (isSame && hasRisen && elixir->nLeachLv <= stars.size())
        starWon.play("tilianshouhun_effect", stars[elixir->nLeachLv - 1], effectTime);
}

void AlchemyPanelData::showButtons(const Logic::Elixir& elixir)
{
    const bool isLocked = elixir->nState == 0;
    // A locked elixir counts as neither refined nor extracted, so both buttons stay visible but
    // grey.
    const bool isRefined = !isLocked && Logic::isRefined(elixir);
    const bool isExtracted = !isLocked && Logic::isExtracted(elixir);
    onekey_btn->setActive(!isRefined);
    extraction_btn->setActive(!isExtracted);
    yimanjie_go->setActive(isRefined && isExtracted);
    Global::SetGreyRecursively(onekey_btn, isLocked);
    Global::SetGreyRecursively(extraction_btn, isLocked);
    oneKeyRedPoint_go->setActive(Logic::canRefine(elixir));
    extractionBtnRedPoint_spr->setActive(Logic::canExtract(elixir));
}

void AlchemyPanelData::ClickOnekeyAlchemy()
{
    // Pressing the button counts as a choice, so later data does not move the page to another
    // elixir.
    hasChosen = true;
    if (furnace()->find(chosenId))
        furnace()->operate(Logic::Refine, chosenId);
}

void AlchemyPanelData::ClickExtraction()
{
    hasChosen = true;
    if (furnace()->find(chosenId))
        furnace()->operate(Logic::Extract, chosenId);
}

void AlchemyPanelData::ClickHelp()
{
    constexpr int32_t help = 117;
    Global::ShowHelp(help);
}
