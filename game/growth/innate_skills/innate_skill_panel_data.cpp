/*
 * Keeps the cells, levels and details of the innate skills in step with the server. The page asks
 * for the list once, on creation. The answer, upgrade results and item changes end in refresh(),
 * which redraws the marks, the lines and the chosen skill from the two caches. A tap on a cell
 * comes through select() to the same place. An upgrade is only requested here, and the shown level
 * changes when the reply passes through take().
 */
#include "growth/innate_skills/innate_skill_panel_data.h"

#include "core/global.h"
#include "core/text/string_helper.h"
#include "items/cells/item_cells.h"
#include "messages/genius.h"
#include "protocol/inter_protocol.h"
#include "settings/functions/system_open_util.h"
#include "tables/buff_tlakDB.h"
#include "tables/bufftriggerDB.h"

void InnateSkillPanelData::onCreate()
{
    using Self = InnateSkillPanelData;
    listen(94, 0, &Self::UpdateInnateSkillsInfo);
    listen(94, 1, &Self::UpdateUpgradeResult);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &Self::refresh);
    const List<int32_t> types = InnateSkill::all();
    addPlaces(types.size());
    for (int32_t i = 0; i < types.size(); ++i) {
        const auto item = Global::AddWidget<InnateSkillItemData>(innateSkillsParentList[i],
                                                                 ItemBlueprint->node());
        // Only the type is known so far. The level follows in take() once the server has answered.
        item->SetSkill({types[i]});
        item->clickInnateAction = {this, &Self::select};
        cacheInnateSkills.set(types[i], item);
    }
    tip->setText(Global::GetTip("INNATE_SKILL_TIP"));
    autoBuyTip->setText(Global::GetTip("INNATE_SKILL_AUTO_BUY_TIP"));
    // Sent last, because take() drops a skill that has no cell in cacheInnateSkills yet, and the
    // answer needs its listener.
    Global::SendLuaMsg("genius", 100, nullptr);
}

// Each branch goes on below its last place, at the same distances.
void InnateSkillPanelData::addPlaces(int32_t wanted)
{
    const int32_t branches = linesList.size();
    for (int32_t i = innateSkillsParentList.size(); i < wanted; ++i) {
        // With 3 branches and 6 places, the seventh (i = 6) hangs below place 3, and its step is
        // place 3 minus place 0. So the layout must bring at least two places for each branch. New
        // places join the list at once, so that the next row can build on them.
        const Ref<Node> above = innateSkillsParentList[i - branches];
        const Vec3 step =
            above->localPosition() - innateSkillsParentList[i - 2 * branches]->localPosition();
        const Ref<Node> place = Node::create("slot" + std::to_string(i + 1), above->parent());
        place->setLayer(above->layer());
        place->setLocalPosition(above->localPosition() + step);
        innateSkillsParentList.add(place);
    }
}

// If no skill is chosen yet, the page chooses the first one that can rise, or else the first one
// that the player has.
void InnateSkillPanelData::UpdateInnateSkillsInfo(const Ref<genius::S_C_Get_Genius_List>& list)
{
    for (const Ref<genius::GeniusNode>& node : list->list)
        take(*node);
    refresh();
    // A type of 0 means that nothing is chosen. A list that arrives later leaves the player's
    // choice alone.
    if (currentBuffTypeID != 0)
        return;
    for (const auto& [type, item, _] : cacheInnateSkills)
        if (item->skill.canRise(cacheInnateSkillsLv))
            return select(type);
    const auto& choice =
        cacheInnateSkillsLv.empty() ? InnateSkill::all() : cacheInnateSkillsLv.keys();
    if (!choice.empty())
        select(choice.front());
}

void InnateSkillPanelData::take(const genius::GeniusNode& node)
{
    // A type without a cell is dropped before its level is stored, so cacheInnateSkillsLv never
    // has a type that cacheInnateSkills lacks.
    const Ref<InnateSkillItemData> item = cacheInnateSkills.get(node.nBuffTypeID);
    if (!item)
        return;
    cacheInnateSkillsLv.set(node.nBuffTypeID, node.nLevel);
    item->SetSkill({node.nBuffTypeID, node.nLevel});
}

void InnateSkillPanelData::UpdateUpgradeResult(const Ref<genius::S_C_Genius_Upgrade>& result)
{
    // Comes before the check of nRet, since a refusal is an answer too. The levels change only if
    // nRet is 0.
    raising.answered();
    if (result->nRet == 0 && result->info)
        take(*result->info);
    refresh();
}

void InnateSkillPanelData::select(int32_t type)
{
    currentBuffTypeID = type;
    refresh();
}

void InnateSkillPanelData::refresh()
{
    const List<int32_t> types = InnateSkill::all();
    for (const auto& [type, item, _] : cacheInnateSkills) {
        item->SetRedPoint(item->skill.canRise(cacheInnateSkillsLv));
        item->SetSelect(type == currentBuffTypeID);
    }
    // A line leads to the second skill of each branch, and shows once the player has that skill. In
    // the list of types, the second skills follow the first ones of all branches.
    for (int32_t i = 0; i < linesList.size(); ++i) {
        const int32_t second = i + linesList.size();
        linesList[i]->setActive(second < types.size() && cacheInnateSkillsLv.has(types[second]));
    }
    // Finds no cell while nothing is chosen, and the details then stay as they are.
    if (const Ref<InnateSkillItemData> item = cacheInnateSkills.get(currentBuffTypeID)) {
        showSkill(item->skill);
        LuaCall();
    }
}

void InnateSkillPanelData::LuaCall() {}

void InnateSkillPanelData::showSkill(const InnateSkill& skill)
{
    const Ref<bufftriggerDB> now = skill.row(), next = skill.row(1);
    const Ref<buff_tlakDB> words = skill.words();
    if (!now || !words)
        return;
    constexpr int32_t twoCharacters = 4;
    // Exactly one of lockObj, unLockObj and yimanjie gets active. A skill is full if it has a
    // level but no next row. Level 0 counts as locked even without a next row.
    const bool isLocked = skill.level == 0, isFull = !isLocked && !next;
    const bool isLongName = StringHelper::GetCharNum(now->_name) > twoCharacters;
    lockObj->setActive(isLocked);
    unLockObj->setActive(!isLocked && !isFull);
    yimanjie->setActive(isFull);
    innateSkillName->setText(Global::NumberToCharacter(now->_buff_level) +
                             Global::GetTip("p_10181") + (isLongName ? "  " : "") + now->_name);
    innateSkilltitle->setText(Global::GetTip(isLocked ? "I_S_P_D_11473" : "I_S_P_D_11474"));
    innateSkillDesc->setText(skill.description(*now));
    next_go->setActive(!isLocked && !isFull);
    innateSkillNextDesc->setText(next ? skill.description(*next) : "");
    unlockTip->setText(isLocked ? words->_buff_if_unlock : "");

    const InnateSkill::Condition condition = skill.condition();
    restrictDesc->setText(condition.text());
    // The condition is shown only as long as it isn't met, judged by the levels of all skills that
    // the player has.
    restrictDesc->node()->setActive(!condition.isMet(cacheInnateSkillsLv));
    redPoint->setActive(skill.canRise(cacheInnateSkillsLv));
    if (now->_consume.empty())
        hideItem(consumeGoodParent);
    else
        showCost(consumeGoodParent, now->_consume[0]._key, now->_consume[0]._value);
}

void InnateSkillPanelData::Click_btn_upgrade()
{
    // Shares its slot with UpdateUpgradeResult, which reports the answer. A tap that the slot
    // refuses sends nothing.
    if (!raising.ask())
        return;
    const auto request = make<genius::C_S_Genius_Upgrade>();
    request->nBuffTypeID = currentBuffTypeID;
    request->bAutoBuy = isAutoBuy;
    Global::SendLuaMsg("genius", 200, request);
}

void InnateSkillPanelData::Click_btn_autoBuy()
{
    // Toggling sends nothing by itself. The flag travels with the next upgrade request.
    isAutoBuy = !isAutoBuy;
    selectAutoSprite->setActive(isAutoBuy);
}

void InnateSkillPanelData::Click_btn_help()
{
    constexpr int32_t help = 120;
    Global::ShowHelp(help);
}

void InnateSkillPanelData::Click_btn_GotoChallenge()
{
    SystemOpenUtil::OpenPanel(FunctionId::tower);
}
