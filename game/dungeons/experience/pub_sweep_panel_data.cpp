/*
 * Fills the sweep dialog with up to three offers and runs the action of the one that the player
 * picks. CommonInit builds the offers from a floor's table row, while OldInit takes them
 * ready-made from its caller, and both end in show(). From there showOffer settles for each button
 * whether it is there and what a click does. The offers built here lead to
 * ExperiencePanelLogic::SweepCopy, with the scale and cost that were fixed when the dialog was
 * filled.
 */
#include "dungeons/experience/pub_sweep_panel_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "dungeons/experience/experience_panel_logic.h"
#include "tables/copy_common_configDB.h"
#include "tables/story_copy_configDB.h"
#include "ui/panels/ui_manager.h"

using LogicLibrary::ExperiencePanelLogic;

static Text scaleText(const SweepOffer& offer)
{
    return Global::GetTip("P_S_P_D_11348", BQUtil::ToString(offer.scale));
}

// Returns for how many floors a sweep is paid. In the tower and the palace each floor costs the
// price, and elsewhere the sweep as a whole.
static int64_t floorsToPay(int32_t type, int32_t allMaxLayer, int32_t todayMaxLayer)
{
    const bool isClimbed =
        type == ExperiencePanelLogic::tower || type == ExperiencePanelLogic::palace;
    // With 10 floors ever cleared and 4 today, a tower sweep is paid for 6 floors. The lower bound
    // of 1 keeps the price from falling to zero or below when no floor is left. The cast comes
    // before the subtraction, so that it is done in 64 bits.
    return isClimbed ? std::max<int64_t>(int64_t(allMaxLayer) - todayMaxLayer, 1) : 1;
}

static SweepOffer commonOffer(int32_t type, float scale, int64_t cost)
{
    // The action holds copies of the type, scale and cost, so it can run long after this function
    // has returned.
    return {.scale = scale, .cost = cost, .action = [=] {
                ExperiencePanelLogic::SweepCopy(type, scale, cost);
            }};
}

// Reads an offer like "15;50". It gives one and a half times the rewards, for 50 diamonds a floor.
static SweepOffer paidOffer(int32_t type, const Text& entry, int64_t floors)
{
    const List<int32_t> numbers = TableText::numbers(entry, ';');
    // For a tower sweep of 6 floors, "15;50" gives a scale of 1.5 and a cost of 300. An entry with
    // fewer than two numbers gives scale 1 and cost 0, and show() hides a paid button with such an
    // offer.
    return numbers.size() < 2 ? commonOffer(type, 1, 0)
                              : commonOffer(type, float(numbers[0]) / 10, numbers[1] * floors);
}

void SweepOfferButton::show(const SweepOffer& offer, const Text& caption)
{
    scale_lbl->setText(caption);
    cost_go->setActive(offer.cost > 0);
    cost_lbl->setText(std::to_string(offer.cost));
    tip_lbl->setText(offer.cost > 0 ? "" : offer.tip);
    Global::SetGreyRecursively(node(), offer.needGrey);
}

void PubSweepPanelData::CommonInit(int32_t type, int32_t allMaxLayer, int32_t todayMaxLayer,
                                   const Ref<Node>&, const Rewards& awards,
                                   const Ref<copy_common_configDB>& floor, const Text& desp)
{
    // A missing row counts as a floor that can't be swept. The free offer then gets a cost of -1,
    // which hides its button.
    const bool canSweep = floor && floor->_can_sweep > 0;
    const List<Text> paid = TableText::entries(canSweep ? floor->_sweep_param : "");
    const int64_t floors = floorsToPay(type, allMaxLayer, todayMaxLayer);

    const auto param = make<OldSweepParam>();
    param->award = awards;
    param->desp = desp;
    param->free = commonOffer(type, 1, canSweep ? 0 : -1);
    // The table may name fewer than two paid offers, so the size is checked before each access.
    param->first = paidOffer(type, paid.size() > 0 ? paid[0] : "", floors);
    param->second = paidOffer(type, paid.size() > 1 ? paid[1] : "", floors);
    sweepMax_lbl->setText(desp.empty() ? Global::GetTip("TIP_SWEEP_MAX_DESP", allMaxLayer) : "");
    show(*param);
}

// The offers in param bring their own actions. The configId is read only for story copies, and the
// layer only for dream.
void PubSweepPanelData::OldInit(int32_t type, int32_t configId, const Ref<Node>&,
                                const Ref<OldSweepParam>& param, int32_t layer)
{
    if (type == ExperiencePanelLogic::dream)
        sweepMax_lbl->setText(Global::GetTip("TIP_SWEEP_MAX_DESP", layer));
    else if (type == ExperiencePanelLogic::storyCopy) {
        const auto copy = JsonDB::Get_story_copy_configDB(configId);
        const List<Text> difficulty = TableText::entries(copy ? copy->_difficulty : "");
        sweepMax_lbl->setText(copy ? Global::GetTip("TIP_STORY_COPY_SWEEP", copy->_name,
                                                    difficulty.empty() ? "" : difficulty[0])
                                   : "");
    }
    show(*param);
}

void PubSweepPanelData::CloseSweepPanel()
{
    node()->setActive(false);
}

void PubSweepPanelData::show(const OldSweepParam& param)
{
    node()->setActive(true);
    award_go->setActive(param.desp.empty());
    desp_go->setActive(!param.desp.empty());
    desp_lbl->setText(param.desp);
    showRewards(awardGrid_grid, param.award);
    award_sv->resetPosition();

    const SweepOffer &free = param.free, &first = param.first, &second = param.second;
    const char* plain = free.cost > 0 ? "B_J_Y_T_L_10974" : "P_S_P_2";
    // A cost of 0 is valid for the free offer, so only a negative one hides it. A paid offer needs
    // a scale above 1 or a cost above 0 to appear.
    showOffer(sweepFree_btn, free, free.cost >= 0,
              free.scale > 1 ? scaleText(free) : Global::GetTip(plain));
    showOffer(sweepBuyFirst_btn, first, first.scale > 1 || first.cost > 0, scaleText(first));
    showOffer(sweepBuySecond_btn, second, second.scale > 1 || second.cost > 0, scaleText(second));
    // Comes after the three calls above, because they switch the buttons on or off.
    sweepGrid_grid->reposition();
    UIManager::ChangeSpecificLayer(node(), UILayerType::Foreground);
}

void PubSweepPanelData::showOffer(const Ref<SweepOfferButton>& button, const SweepOffer& offer,
                                  bool isThere, const Text& caption)
{
    button->node()->setActive(isThere);
    button->show(offer, caption);
    // Set anew each time the dialog is filled, so that a click belongs to the latest offer. The
    // action is copied, because the offer is a reference into a parameter that may be gone by the
    // time of the click.
    button->ground_btn->events().click = {this, [this, action = offer.action] {
                                              Global::OpenCloseSound();
                                              // The dialog closes before the action runs, so that
                                              // a question asked by the action doesn't meet an
                                              // open dialog.
                                              CloseSweepPanel();
                                              MsgDispatch::SendMsg("JuQingPanelData_Sweep", {},
                                                                   true);
                                              action();
                                          }};
}
