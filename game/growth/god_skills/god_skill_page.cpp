/*
 * Gives the god skill panels their common behaviour: list cells, redrawing on news, the figure,
 * the cost and the learning of a skill. The logic model stores what the server sends and then
 * sends an event, which calls draw() and through it the panel's own refresh(). Changes of the bag
 * and of red points ask the redraw slot instead. On start a page is drawn from the state already
 * held, and only then is the fresh state asked for.
 */
#include "growth/god_skills/god_skill_page.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "core/text/format_text.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "growth/god_skills/god_skill_panel_logic.h"
#include "items/cells/item_cells.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "tables/GodSkillDB.h"

using GodSkills = LogicLibrary::GodSkillPanelLogic;

Ref<GodSkills> godSkills()
{
    return ModelManager::Get<GodSkills>();
}

void GodSkillItemData::show(int32_t id, const Text& icon, const Text& name, const Text& level)
{
    id_ = id;
    icon_spr->setSpriteName(icon);
    name_lbl->setText(name);
    level_lbl->setText(level);
}

void GodSkillItemData::mark(bool isChosen, bool isLearnt, bool hasRedPoint)
{
    Global::SetGrey(icon_spr, !isLearnt);
    select_go->setActive(isChosen);
    SetRedPoint(hasRedPoint);
}

void GodSkillItemData::SetRedPoint(bool isShown)
{
    redPoint_go->setActive(isShown);
}

void GodSkillItemData::ClickSkillIcon()
{
    Global::OpenCloseSound();
    choose(id_);
}

void GodSkillPage::onCreate()
{
    for (const char* news : {GodSkills::All_GodSkill_Data, GodSkills::UpGradeGodSkill_Data,
                             GodSkills::Update_Appear_Type})
        listen(news, &GodSkillPage::draw);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &GodSkillPage::itemsChanged);
    listen(LocalMsgType::FRESH_RED_POINT, &GodSkillPage::redPointsChanged);
}

void GodSkillPage::onStart()
{
    refresh();
    // Scrolls to the chosen row. It is recognised by its active select_go, which refresh() has
    // just set, so this must come after the drawing.
    for (const auto& row : node()->allBelow<GodSkillItemData>())
        if (row->select_go->active()) {
            const auto view = row->node()->above<ScrollView>();
            view->setOffset(
                {0, Global::GetScrollBarValue(row->node()->above<Grid>(), view, row->node())});
        }
    godSkills()->Send_Get_All_GodSkillInfo();
}

void GodSkillPage::itemsChanged(const ChangedItem& change)
{
    if (change.fromServer)
        redraw_.request();
}

void GodSkillPage::redPointsChanged()
{
    redraw_.request();
}

void GodSkillPage::ClickHelp()
{
    Global::ShowHelp(118);
}

void GodSkillPage::showFigure(const Ref<Sprite>& centre, int32_t system, int32_t model)
{
    // The exchange stores the new model and returns the old one, so redrawing with the same model
    // doesn't load it again.
    if (std::exchange(shownModel_, model) == model)
        return;
    // The figure is taken from the pool once, and later models are loaded into it.
    if (!figure_)
        figure_ = UI3DModelMgr::instance()->Pool(centre->node());
    figure_->LoadOtherModel(modelOn(centre, system, model));
}

void GodSkillPage::showCostOf(const Ref<Node>& holder, const List<DBVector2>& cost)
{
    holder->setActive(!cost.empty());
    if (!cost.empty())
        showCost(holder, cost[0]._key, cost[0]._value,
                 [](ItemParam& icon) { icon.ShowItemName = true; });
}

Text GodSkillPage::percentWords(int32_t hundredths)
{
    // 1250 is passed on as 12.5, so it reads as twelve and a half percent.
    return decimalText(float(hundredths) / 100, 2, 2) + "%";
}

void GodSkillPage::learn(int32_t skill)
{
    const Ref<GodSkillDB> row = godSkills()->rowOf(skill);
    if (!row || row->_items.empty())
        return;
    // The demand comes before the cost, so a player who lacks both is told of the demand.
    if (!godSkills()->meets(*row))
        return Global::Alert(godSkills()->demandOf(*row), false);
    const DBVector2 cost = row->_items[0];
    if (CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(cost._key, cost._value, true, true))
        godSkills()->Send_Learn_Passivekill(skill);
}
