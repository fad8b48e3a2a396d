/*
 * Draws the page on which a pet gains levels or is trained towards its next star, and sends the
 * request when the button is pressed. show sets the pet and the mode; isTraining then decides
 * which step is drawn, checked for its price and sent, so both modes share the same widgets. A
 * result comes back as a level or train event, which redraws the attributes, plays the gains on
 * those rows and then sets the bar. Other changes to items or attributes only request a redraw.
 */
#include "growth/pets/panel/pet_growth_page.h"

#include "core/global.h"
#include "core/helpers/check_func_helper.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "growth/pets/panel/pet_attribute_row.h"
#include "growth/pets/pet_grade.h"
#include "growth/pets/pet_system_logic.h"
#include "items/cells/item_cells.h"
#include "items/obtaining/batch_use_item_panel_data.h"
#include "messages/Slave.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/pet_baseDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/running_bar.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

using LogicLibrary::PetData;
using LogicLibrary::PetSystemLogic;
using petRules::Step;

void PetGrowthPage::onCreate()
{
    using Self = PetGrowthPage;
    listen(PetSystemLogic::INIT_ALL_PETS, &Self::showAnew);
    listen(PetSystemLogic::UPDATE_LEVEL_DATA, &Self::UpdateLevelData);
    listen(PetSystemLogic::UPDATE_TRAIN_DATA, &Self::UpdateTrainData);
    listen(PetSystemLogic::UPDATE_EQUIP_ATTRI_DATA, &Self::redrawSoon);
    listen(PetSystemLogic::UPDATE_PETALLATTRCHANGE, &Self::redrawSoon);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::redrawSoon);
}

void PetGrowthPage::show(const Ref<PetData>& shown, bool trains)
{
    pet = shown;
    isTraining = trains;
    ShowAttributeData();
    // A new pet or mode puts the bar in place at once. It runs only after a result from the
    // server.
    showStep(false);
}

void PetGrowthPage::showAnew()
{
    // Passes the mode on unchanged, so a reload of the pets doesn't switch between levelling and
    // training.
    if (pet && pet->isOwned())
        show(pet, isTraining);
}

void PetGrowthPage::redrawSoon()
{
    redraw.request();
}

void PetGrowthPage::refresh()
{
    if (!pet || !pet->isOwned())
        return;
    ShowAttributeData();
    // The bar is left alone, so an item change that arrives during a run doesn't cut the run
    // short.
    growRed_go->setActive(isTraining ? petRules::canWinStar(*pet) : petRules::canLevel(*pet));
}

std::optional<Step> PetGrowthPage::nextStep() const
{
    // An empty step stands for no pet or one that the player doesn't own, and the callers stop at
    // it.
    if (!pet || !pet->isOwned())
        return {};
    return isTraining ? petRules::starStep(*pet) : petRules::levelStep(*pet);
}

// Shows the pet's attributes. The list ends before the speeds, which come last.
void PetGrowthPage::ShowAttributeData()
{
    constexpr int32_t walkSpeed = 17, attackSpeed = 18;
    List<Ref<Slave::sSlaveAttrInfo>> attributes;
    for (const Ref<Slave::sSlaveAttrInfo>& attribute : pet->sSlaveInfo->slaveAttrAllList) {
        // This ends the loop and relies on the server's order: with the keys 1, 2, 17, 3 the last
        // one would be left out.
        if (attribute->nAttrKey == walkSpeed || attribute->nAttrKey == attackSpeed)
            break;
        attributes.add(attribute);
    }
    // If a key comes twice, its first value stays: 5 and then 8 gives 5.
    Map<int32_t, int64_t> fromEquipment;
    for (const Ref<Slave::sSlaveAttrInfo>& share : pet->sSlaveInfo->slaveEquipAttrList)
        if (!fromEquipment.has(share->nAttrKey))
            fromEquipment.set(share->nAttrKey, share->nAttrValue);
    showRows(attri_grid, attriItem_pref, attributes,
             [&](petAttriItemData& row, const Ref<Slave::sSlaveAttrInfo>& attribute) {
                 const int32_t type = attribute->nAttrKey;
                 const int64_t share = fromEquipment.get(type);
                 const Text worn = share == 0 ? "0" : Global::GetAttributeNum(type, float(share));
                 // showGains finds the row by this type and SetDelta formats with it, so it has to
                 // be set along with the texts.
                 row.attribute = type;
                 row.SetInfo(Global::GetAttributeNameWithSpace(type),
                             Global::GetAttributeNum(type, float(attribute->nAttrValue)),
                             Global::GetTip("P_S_P_D_11790", worn));
             });
}

void PetGrowthPage::showStep(bool runs, bool isOverEnd)
{
    const std::optional<Step> step = nextStep();
    if (!step)
        return;
    const Slave::sSlaveExtraData& state = pet->state();
    levelHead->setActive(!isTraining);
    starHead->setActive(isTraining);
    level_lbl->setText(std::to_string(state.nLevel));
    showPetStars(starList, state.nType);
    trainQuality_lbl->setText(GetZizhiByQuality(pet->pet_baseDB->_quality));

    // At the top a tip takes the place of the count, which otherwise reads like 30/100.
    points_lbl->setText(step->isTop ? Global::GetTip("P_T_T_P_2")
                                    : fmt::format("{}/{}", step->points, step->needed));
    if (runs)
        bar->runTo(step->share(), isOverEnd);
    else
        bar->jumpTo(step->share());

    // A level may cost nothing, but a star always has a price.
    const bool hasWay = !step->isTop && (step->item > 0 || !isTraining);
    // With item 0 a level keeps its button but shows no price, while a star shows neither. At the
    // top both are hidden in either mode.
    const bool hasPrice = hasWay && step->item > 0;
    grow_btn->node()->setActive(hasWay);
    for (const Ref<Node>& part : {consumeItem_tf, goto_btn})
        part->setActive(hasPrice);
    consume_lbl->node()->setActive(hasPrice && !isTraining);
    breakGlow.show("jxxz_effect", grow_btn, hasWay && step->isBreakDue);
    full_go->setActive(step->isTop);
    // Set before the early return, so the red point is also brought up to date when the button is
    // hidden.
    growRed_go->setActive(isTraining ? petRules::canWinStar(*pet) : petRules::canLevel(*pet));
    if (!hasWay)
        return;
    if (hasPrice)
        showCost(consumeItem_tf, step->item, step->count);
    consume_lbl->setText(Global::GetTip(step->isBreakDue ? "P_S_P_D_11791" : "P_S_P_3"));
    const char* const way = isTraining ? "P_A_T_P_4" : "I_R_upgrade";
    // A break that is due takes precedence over the ordinary word of the mode. 突破 means
    // breakthrough.
    grow_lbl->setText(!step->isBreakDue ? Global::GetTip(way)
                      : isTraining      ? Global::GetTip("P_S_P_5")
                                        : Text("突破"));
}

void PetGrowthPage::showGains(const Gains& gains)
{
    // On a hidden page the animations would go unseen, and the callers have already drawn the new
    // values.
    if (!node()->activeInTree())
        return;
    // Gains are matched by key and not by position, so the result may list fewer attributes or
    // another order. A gain of 0 or less plays nothing.
    for (const auto& row : shownRows<petAttriItemData>(attri_grid))
        for (const Ref<Slave::sSlaveAttrInfo>& gain : gains)
            if (gain->nAttrKey == row->attribute && gain->nAttrValue > 0)
                row->SetDelta(gain->nAttrValue);
}

void PetGrowthPage::GrowClick()
{
    constexpr int32_t worthAsking = 20;
    Global::OpenCloseSound();
    const std::optional<Step> step = nextStep();
    // Training without an item stops here, just as its button is hidden. A free level goes on to
    // the price check with item 0.
    if (!step || step->isTop || (isTraining && step->item == 0) ||
        !CheckFuncHelper::CheckBagNumOrCurrencyIsEnough(step->item, step->count, true, true))
        return;
    const int32_t held = InterMsg::InterItemDef::GetItemNumInBag(step->item);
    // With 50 held and a price of 3 the player may choose up to 16 times. Below 20 held, or when a
    // break is due, a single training is sent. The max keeps a count of 0 from causing a division
    // by zero.
    if (isTraining && !step->isBreakDue && held >= worthAsking)
        return chooseTimes(*step, held / std::max(step->count, 1));
    const auto logic = ModelManager::Get<PetSystemLogic>();
    if (isTraining)
        return logic->SendTrainCmd(pet->pet_baseDB->_id, 1);
    attri_sv->resetPosition();  // back to the first rows, where the gains are shown
    logic->SendLevelCmd(pet->pet_baseDB->_id, 1);
}

void PetGrowthPage::GotoButtonClick()
{
    constexpr int32_t materialDungeons = 1002;
    Global::OpenCloseSound();
    SystemOpenUtil::OpenPanel(materialDungeons);
}

// Asks the player how often to train. A late answer may fill the star meanwhile, and the next star
// takes dearer food. So the pet is only trained if it still takes the food that the player was
// asked about.
void PetGrowthPage::chooseTimes(const Step& step, int32_t most)
{
    // Pet and food are captured by value and the page isn't captured at all, so the answer still
    // concerns the pet in question when another is on show by then.
    const auto train = [fed = pet, food = step.item](int32_t times) {
        const std::optional<Step> now = fed->isOwned() ? petRules::starStep(*fed) : std::nullopt;
        if (times > 0 && now && now->item == food)
            ModelManager::Get<PetSystemLogic>()->SendTrainCmd(fed->pet_baseDB->_id, times);
    };
    UIManager::Open("batchuseitempanel", {}, 0, {},
                    [item = step.item, most, train](const Ref<Node>& panel) {
                        panel->component<BatchUseItemPanelData>()->SetInfo(item, most, train);
                    });
}

bool PetGrowthPage::isShown(int32_t petID) const
{
    // A result may arrive after the player has moved on to another pet, and is then ignored.
    return pet && pet->isOwned() && pet->pet_baseDB->_id == petID;
}

void PetGrowthPage::UpdateLevelData(const Ref<Slave::S_C_ResSlaveUpLevelResult>& result)
{
    if (!isShown(result->nSlaveID))
        return;
    // The label still holds the old level, because showStep hasn't run yet, so a difference means
    // that the pet has risen. This comparison must stay above showStep.
    const bool hasRisen = level_lbl->text() != std::to_string(result->nCurLevel);
    // The rows come first, since showGains plays on them and needs their attribute types.
    ShowAttributeData();
    showGains(result->slaveLevelAddAttrList);
    // The bar runs only if the page shows the step to which the result belongs. A level result
    // during training just puts it in place.
    showStep(!isTraining, hasRisen);
}

void PetGrowthPage::UpdateTrainData(const Ref<Slave::S_C_ResSlaveFeedResult>& result)
{
    if (!isShown(result->nSlaveID))
        return;
    ShowAttributeData();
    showGains(result->addFeedAttrList);
    // isOverEnd keeps its default here, so only a level result can set it.
    showStep(isTraining);
}

// Returns the word for the talent with which a pet of this grade is born. The highest grade has no
// word.
Text PetGrowthPage::GetZizhiByQuality(int32_t quality) const
{
    static constexpr const char* words[] = {"P_E_P_12", "P_E_P_13", "P_E_P_14", "P_E_P_15"};
    // The colour is looked up one grade higher than the word: grade 1 takes colour 2 and words[0].
    // A grade outside 1 to 4 returns the colour text alone.
    const Text color = ColorFormatHelper::GetHexColorByQuality(quality + 1, false);
    return quality >= 1 && quality <= std::ssize(words) ? color + Global::GetTip(words[quality - 1])
                                                        : color;
}
