/*
 * Draws the battle slots and the list of gods from which a slot is filled, and turns clicks on
 * them into battle requests. A slot's number, counted from 1, goes from the clicked slot through
 * the panel's parameter into the list and on to its rows. The clicks change no slot here: they
 * send requests, and both panels redraw from the model's data on UpdateBattleData. Placing,
 * removing and unlocking share one guard, placing, which is asked before a request goes out.
 */
#include "growth/gods/gods_battle_panels.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "messages/GodsSystem.h"
#include "tables/GodsSystemDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/questions.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

using Gods = LogicLibrary::GodsSystemPanelLogic;

static constexpr const char* slotPanel = "godssystemgobattlepanel";
static constexpr const char* choicePanel = "godssystemgobattleselectpanel";

void GodsSystemGoBattleItemView::InitInfo(const Gods::Slot& slot, int32_t number)
{
    posIndex = number;
    node()->setActive(slot != nullptr);
    if (!slot)
        return;
    const Ref<GodsSystemDB> god = Gods::GetGodsSystemDB(slot->nGodsId);
    add1_go->node()->setActive(!god);
    // A negative god id marks a locked slot. If that slot unlocks for free, it shows the plus like
    // an empty one, which matches Add1Click, where it goes straight to the list.
    add1_go->setSpriteName(slot->nGodsId < 0 && !Gods::IsFreeUnlockGoBattle(number) ? "lock"
                                                                                    : "plus");
    name_lbl->setText(god ? god->_name : "");
    model_spr->node()->setActive(god != nullptr);
    if (!god)
        return;
    // InitInfo runs again at each refresh, so the figure is taken from the pool once and kept.
    // Slots that have never held a god don't take one.
    if (!figure_)
        figure_ = UI3DModelMgr::instance()->Pool(model_spr->node());
    constexpr int32_t ofBattleSlots = 134603;
    const auto look = modelOn(model_spr, ofBattleSlots, god->_model_id);
    look->scale = 0.62f;
    look->pos = {0, -140, -300};
    figure_->LoadOtherModel(look);
}

// Reads the slot anew, since it may have changed since it was drawn. A locked slot with a price
// leads to the question in unlock; the rest open the list for this number.
void GodsSystemGoBattleItemView::Add1Click()
{
    Global::OpenCloseSound();
    const Gods::Slot slot = ModelManager::Get<Gods>()->GetPosIndexBattleData(posIndex);
    if (slot && slot->nGodsId < 0 && !Gods::IsFreeUnlockGoBattle(posIndex))
        for (const Gods::SlotCost& cost : Gods::slotCosts())
            if (cost.slot == posIndex)
                return unlock(cost);
    UIManager::Open(choicePanel, posIndex, 2000);
}

void GodsSystemGoBattleItemView::unlock(const Gods::SlotCost& cost)
{
    const Ref<itemdefDB> item = JsonDB::itemdefDBDict.get(cost.item);
    if (!item)
        return;
    const Text words = Global::GetTip("GodsSystem_Tip_19", cost.count, item->_name, cost.slot);
    const auto gods = ModelManager::Get<Gods>();
    // The lambdas capture by copy, so the cost and the words stay valid after unlock returns. Once
    // the slot's god id is 0 or more, there is no question left to put.
    const auto whileLocked = [=]() -> std::optional<Question> {
        if (gods->GetPosIndexBattleData(cost.slot)->nGodsId >= 0)
            return {};
        return Question{words, {}};
    };
    ask(whileLocked, [=] {
        if (gods->placing.ask())
            gods->RequestReqBattle(Gods::Unlock, cost.slot);
    });
}

void GodsSystemGoBattlePanelView::onCreate()
{
    listen(Gods::UpdateBattleData, &GodsSystemGoBattlePanelView::refresh);
}

void GodsSystemGoBattlePanelView::onStart()
{
    refresh();
}

void GodsSystemGoBattlePanelView::refresh()
{
    // The list counts from 0 and the slots from 1, so slots[0] shows slot 1.
    for (int32_t i = 0; i < slots.size(); ++i)
        slots[i]->InitInfo(ModelManager::Get<Gods>()->GetPosIndexBattleData(i + 1), i + 1);
}

void GodsSystemGoBattlePanelView::HelpClick()
{
    Global::ShowHelp(257);
}

void GodsSystemGoBattlePanelView::CloseClick()
{
    UIManager::Close(slotPanel);
}

void GodsSystemGoBattleSelectItemView::InitShowInfo(const God& shown, const Ref<ScrollView>&,
                                                    bool isFirst, int32_t, int32_t slot)
{
    const Gods::Slot held = ModelManager::Get<Gods>()->GetIdBattleData(shown->nId);
    god_ = shown->nId;
    // A god who already stands somewhere keeps his own slot here, whichever slot the list was
    // opened for. If it was opened for slot 2 and he stands in slot 1, the button removes him from
    // slot 1 and doesn't move him to slot 2.
    slot_ = held ? int32_t(held->nPosId) : slot;
    deed_ = held ? Gods::Remove : Gods::Place;
    god->InitShowInfo(shown);
    chosen_go->setActive(isFirst);
    GodsSystemMainSkillItemView::showAll(shown, skillItemBlueprint, leftSkillItem_grid,
                                         rightSkillItem_grid);
    battleBtn_lbl->setText(Global::GetTip(held ? "GodsSystem_Tip_21" : "GodsSystem_Tip_20"));
}

// Takes the god out of his slot if he has one, or else puts him into the chosen slot.
void GodsSystemGoBattleSelectItemView::BattleClick()
{
    Global::OpenCloseSound();
    const auto gods = ModelManager::Get<Gods>();
    // When the guard refuses, nothing is sent and the list stays open.
    if (!gods->placing.ask())
        return;
    gods->RequestReqBattle(deed_, slot_, god_);
    UIManager::Close(choicePanel);
}

void GodsSystemGoBattleSelectPanelView::onCreate()
{
    listen(Gods::UpdateBattleData, &GodsSystemGoBattleSelectPanelView::CreatItemList);
}

void GodsSystemGoBattleSelectPanelView::Init(const Value& param)
{
    slot_ = numberIn(param);
    CreatItemList();
}

// Lists the gods whom the player has won: first the one in this slot, then the others by their
// quality.
void GodsSystemGoBattleSelectPanelView::CreatItemList()
{
    const Gods::Slot held = ModelManager::Get<Gods>()->GetPosIndexBattleData(slot_);
    const int32_t own = held ? int32_t(held->nGodsId) : 0;
    const List<Gods::God> candidates;
    for (const auto& [id, god, _] : ModelManager::Get<Gods>()->allGodsDataList)
        if (Gods::IsActiveGods(god))
            candidates.add(god);
    // False sorts before true, so the slot's own god leads, and the minus puts higher quality
    // first. An own god of quality 3 and others of 4 and 5 get the keys (0,-3), (1,-4) and (1,-5),
    // which gives the order 3, 5, 4. Equal keys keep the model's order.
    std::ranges::stable_sort(candidates.view(), {}, [&](const Gods::God& god) {
        return std::pair(god->nId != own, -Gods::rowOf(god)->_headIconQuality);
    });
    none_tf->setActive(candidates.empty());
    showRows(item_grid, itemBlueprint, candidates,
             [&](GodsSystemGoBattleSelectItemView& row, const Gods::God& god, int32_t index) {
                 // The first row is marked as chosen even if the slot is empty; it is then the god
                 // of the highest quality.
                 row.InitShowInfo(god, item_grid->node()->above<ScrollView>(), index == 0, 0,
                                  slot_);
             });
}

void GodsSystemGoBattleSelectPanelView::MaskCloseClick()
{
    UIManager::Close(choicePanel);
}
