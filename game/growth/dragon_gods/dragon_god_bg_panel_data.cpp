/*
 * Runs the window that holds the list of gods and the tabbed pages. Init() opens a page and
 * requests the gods; when their list arrives, one is selected in the shared DragonGodPanelLogic
 * model, where the pages find it. The red points on the heads depend on the open page as well as
 * on the god, so the heads are redrawn on a change of page and on news of items or gods.
 */
#include "growth/dragon_gods/dragon_god_bg_panel_data.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "core/text/parse.h"
#include "growth/dragon_gods/balls/dragon_ball_panel_data.h"
#include "growth/dragon_gods/dragon_god_panels.h"
#include "growth/dragon_gods/dragon_god_rows.h"
#include "messages/DragonGod.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

void DragonGodBgPanelData::onCreate()
{
    listen(Logic::DragonGodStarPanel, &DragonGodBgPanelData::listArrived);
    listen(Logic::SelectSkill, &DragonGodBgPanelData::chooseHead);
    for (const char* news : {Logic::DragonGodUpStarSucc, Logic::DragonGodDressModelSucc,
                             Logic::ActDragonGodSucc, Logic::ItemChange})
        listen(news, &DragonGodBgPanelData::redrawSoon);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &DragonGodBgPanelData::redrawSoon);

    // A page is offered only if both checks agree that its function is open.
    pages.listBy([](int32_t function) {
        return SystemOpenUtil::CheckSystemOpen(function) && isFunctionOpen(function);
    });
    // The text lists the pages in the order of their tabs, such as "134403;觉醒|134401;升星".
    for (const Text& tab : TableText::entries(Global::GetTip("DragonGodPanel_Tip_0"))) {
        const List<Text> parts = TableText::entries(tab, ';');
        // A malformed entry gets the id 0. An id that matches none of the three pages below adds
        // no tab.
        const int32_t function = parts.size() == 2 ? BQUtil::ParseInt(parts[0]) : 0;
        // Generic because the three prefabs have different types. The page is initialised before
        // the heads are redrawn for it.
        const auto add = [&](const auto& page) {
            pages.add(function, parts[1], page, [this](auto& chosen) {
                chosen.Init({});
                redrawSoon();
            });
        };
        if (function == Logic::Activation)
            add(active_pref);
        else if (function == Logic::Stars)
            add(stars_pref);
        else if (function == Logic::Balls)
            add(balls_pref);
    }
}

void DragonGodBgPanelData::Init(const Value& param)
{
    const int32_t asked = numberIn(param);
    // A missing or non-positive id opens the activation page. The page appears before the server
    // has answered, and listArrived() completes the window later.
    pages.show(panel_tf, tab_grid, tab_pref, asked > 0 ? asked : Logic::Activation);
    ModelManager::Get<Logic>()->RequestActivePanelData();
}

// Shows the first god of the new list, or the one that the player has chosen.
void DragonGodBgPanelData::listArrived()
{
    const auto logic = ModelManager::Get<Logic>();
    // The selection refers to an object of the list, so a new list needs a new selection. The
    // first god is the fallback, and choose() then replaces him if the remembered id is in the
    // list: with gods 1, 2, 3 and chosenId 2 the result is god 2.
    logic->choose(logic->gods.empty() ? nullptr : logic->gods[0]);
    choose(chosenId);
}

void DragonGodBgPanelData::chooseHead(const Ref<DragonGodSkillItemData>& head)
{
    choose(head->id);
}

// The id is remembered even if no god has it; the selection in the model then stays as it is.
void DragonGodBgPanelData::choose(int32_t god)
{
    const auto logic = ModelManager::Get<Logic>();
    chosenId = god;
    for (const Logic::God& one : logic->gods)
        if (one->nDragonGodId == god)
            logic->choose(one);
    showHeads();
}

void DragonGodBgPanelData::redrawSoon()
{
    redraw.request();
}

void DragonGodBgPanelData::showHeads()
{
    const auto logic = ModelManager::Get<Logic>();
    showRows(head_grid, head_pref, logic->gods,
             [&](DragonGodSkillItemData& head, const Logic::God& god) {
                 head.show(*god, god == logic->GetBallPanelCurSelectDragonGodData,
                           isWorthARedPoint(god));
             });
}

bool DragonGodBgPanelData::isWorthARedPoint(const Logic::God& god) const
{
    // The same god can have a point on one page and none on another. On the activation page a part
    // counts only while the god's state is 0, whereas the check for the god himself has no such
    // condition here.
    switch (pages.chosen()) {
    case Logic::Activation:
        return Logic::DragonGodIsCanActive(god) ||
               std::ranges::any_of(god->partList.view(), [&](const Logic::Part& part) {
                   return god->nDragonGodState == 0 && Logic::DargonGodPartIsCanActive(god, part);
               });
    case Logic::Stars: return Logic::DragonGodIsCanUpStar(god);
    case Logic::Balls: return Logic::DragonGodIsCanDress(god);
    default: return false;
    }
}

void DragonGodBgPanelData::CloseClick()
{
    UIManager::Close("dragongodbgpanel");
}
