#include "growth/runes/rune_panel_data.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/assets/resource.h"
#include "growth/runes/rune_item_data.h"
#include "growth/runes/rune_system_attribute.h"
#include "items/cells/item_cells.h"
#include "messages/TalentSystem.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/talentsystemDB.h"
#include "tables/talentsystemattriDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/full_shield_window_msg.h"
#include "world/scene/display_ground.h"

static constexpr const char* talentSystem = "talent";

const RunePanelData::Page RunePanelData::pages[] = {
    {"1027", 5, 5, 100, 102, 104, 1, 6, "PersonalTexture/Rune/fuwen_bj"},
    {"1028", 7, 6, 101, 103, 105, 2, 1008, "PersonalTexture/Rune/diaowen_bj"},
};

void RunePanelData::Requestor(const Ref<FullShieldWindowMsg>& menu)
{
    constexpr int32_t talentWindow = 11;
    const auto asked = std::ranges::find(pages, menu->menuUid, &Page::function);
    if (asked == std::end(pages))
        return;
    page = asked;
    textureBg->setMainTexture(builtin<Texture>(page->ground));
    labelNoOpenTip->setText(Global::GetTip("R_P_L_11006"));
    listen(talentWindow, page->reply, &RunePanelData::showPage);
    for (const int32_t talk : {3, 4})
        listen(talentWindow, talk, &RunePanelData::showChosen);
    listen(talentWindow, 5, &RunePanelData::showRaised);
    listen(talentWindow, 6, &RunePanelData::showNeeds);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &RunePanelData::redrawSoon);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &RunePanelData::askForTalents);
    askForTalents();
}

void RunePanelData::askForTalents()
{
    Global::mInterClient->LuaMsg(talentSystem, page->ask, "");
}

void RunePanelData::showPage(const State& state)
{
    if (state->windowparam.size() < page->count)
        return;
    talents = List<int32_t>(state->windowparam.view().first(size_t(page->count)));
    OnTalkID(state->windowparam, page->count);
    showRing();
}

void RunePanelData::showChosen(const State& state)
{
    if (askedId == 0)
        raising.answered();  // the server has refused to raise the talent
    else if (!state->windowparam.empty() && std::abs(state->windowparam[0]) == askedId) {
        choosing.answered();
        askedId = 0;
    }
    OnTalkID(state->windowparam, 0);
    showRing();
}

// A raised talent has the id of its new level, which replaces the old one in the ring.
void RunePanelData::showRaised(const State& state)
{
    constexpr float effectTime = 1;
    raising.answered();
    if (askedId == chosenId)
        askedId = 0;
    const int32_t place = talents.indexOf(chosenId);
    if (place >= 0 && !state->windowparam.empty() && state->windowparam[0] != 0)
        talents[place] = state->windowparam[0];
    OnTalkID(state->windowparam, 0);
    showRing();
    success.play("upskill_effect", selectRightItem->effect_spr, effectTime);
    if (place >= 0)
        successInRing.play("upskill_effect", shownRows<RuneItemData>(itemParent)[place]->effect_spr,
                           effectTime);
}

void RunePanelData::showNeeds(const Ref<TalentSystem::Consume>& needs)
{
    consumeDic.clear();
    for (const auto& need : needs->listConsume)
        consumeDic.set(need->nTalentId, need->nNeedNum);
    showRing();
}

// Reads the talent that the server describes, from the index "from" on: the chosen talent, its next
// level or 0, the item that the next level costs, how many the player holds, and how many he needs.
// If the talent is 0, none is chosen yet.
void RunePanelData::OnTalkID(const List<int32_t>& numbers, int32_t from)
{
    const auto number = [&](int32_t index) {
        return from + index < numbers.size() ? numbers[from + index] : 0;
    };
    if (number(0) == 0)
        return;
    chosenId = number(0);
    const int32_t next = std::abs(number(1));
    const auto attributesOf = [](int32_t talent) {
        const auto attribute = DisplayGround::runeAttributeDic.get(talent);
        return Attributes(attribute ? attribute->DB->_attributecolumn : "");
    };
    labelNoOpenTip->node()->setActive(false);
    objRightContent->setActive(true);
    objRightDown->setActive(next != 0);
    Global::SetGreyRecursively(levelup_btn, isLocked(meantId()));
    labelMaxLevelTip->setActive(next == 0);
    showAttributes(attr_grid, attribute_pref,
                   chosenId < 0 ? List<AttributeLine>()
                                : attributeLines(attributesOf(chosenId),
                                                 next == 0 ? Attributes() : attributesOf(next)));
    if (next != 0)
        showCost(costItem, number(2), number(4));
}

void RunePanelData::redrawSoon()
{
    redraw.request();
}

// Lays the talents onto the places in the background picture: the first at the top, the others
// clockwise, and the last glyph in the middle.
void RunePanelData::showRing()
{
    constexpr float ring = 187.5, fullTurn = 6.2831853f;
    if (!page)
        return;
    showRows(itemParent, itemBlueprint, talents,
             [this](RuneItemData& item, int32_t talent, int32_t place) {
                 const float angle = fullTurn * float(place) / float(page->around);
                 const float radius = place < page->around ? ring : 0;
                 item.node()->setLocalPosition(
                     {radius * std::sin(angle), radius * std::cos(angle)});
                 item.chosen = {this, &RunePanelData::SelectLeftItem};
                 item.show(talent, talent == chosenId, canRise(talent));
             });
    if (chosenId != 0)
        selectRightItem->show(chosenId, false, false);
}

bool RunePanelData::canRise(int32_t talent) const
{
    const int32_t need = consumeDic.get(talent);
    const auto row = JsonDB::talentsystemDBDict.get(talent);
    const List<DBVector2> costs = TableText::pairs(row ? row->_consume : "");
    return need > 0 && !costs.empty() &&
           InterMsg::InterItemDef::GetItemNumInBag(costs[0]._key) >= need;
}

void RunePanelData::SelectLeftItem(const Ref<RuneItemData>& item)
{
    choose(item->itemID);
}

void RunePanelData::choose(int32_t talent)
{
    askedId = talent;
    choosing.answered();
    choosing.ask();
    Global::mInterClient->LuaMsg(talentSystem, page->choose, std::to_string(talent));
}

// Returns the talent that the player has tapped last, even if the server hasn't answered yet.
int32_t RunePanelData::meantId() const
{
    return askedId != 0 ? askedId : chosenId;
}

bool RunePanelData::isLocked(int32_t talent) const
{
    return talent < 0 || talents.contains(-talent);
}

// The server raises the talent that was chosen last, so this must be the one on the page. If the
// answer to a tap was lost, the page still shows the former talent, which is then chosen anew.
void RunePanelData::OnLevelup()
{
    int32_t talent = meantId();
    if (talent != chosenId && !isLocked(talent)) {
        if (chosenId == 0 || !choosing.ask())
            return;
        talent = std::abs(chosenId);
        choose(talent);
    }
    if (isLocked(talent))
        return Global::Alert("R_P_L_11007", true);
    if (chosenId != 0 && raising.ask())
        Global::mInterClient->LuaMsg(talentSystem, page->raise, objCheck->active() ? "2" : "1");
}

void RunePanelData::OnCheck()
{
    objCheck->setActive(!objCheck->active());
}

void RunePanelData::OnHelp()
{
    if (page)
        Global::ShowHelp(page->help);
}
