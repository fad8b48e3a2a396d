/*
 * Draws the parts of the bond page: race tabs, the pets of a fetter, its skills, and the row that
 * joins pets, attributes and price. A tab only hands its race to the callback that the page has
 * set. A fetter's row remembers race, star and price from its last show, and the glow and the
 * button work from these, so show has to come first. A change in the bag redraws the glow alone.
 * The button merely sends a request; the new level appears when showRaised is called with the
 * server's answer.
 */
#include "growth/pets/bonds/pet_fetter_items.h"

#include "combat/skill_tip_param.h"
#include "combat/skills/skill_util.h"
#include "config/json_db.h"
#include "config/table_keys.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "engine/widgets/list.h"
#include "growth/pets/pet_grade.h"
#include "growth/pets/pet_system_logic.h"
#include "items/cells/item_cells.h"
#include "items/equip_util.h"
#include "messages/Slave.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "tables/pet_baseDB.h"
#include "tables/pet_fetterDB.h"
#include "tables/pet_raceDB.h"
#include "tables/pet_skillDB.h"
#include "tables/skilldefDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

void PetFetterLeftItemData::show(const Ref<pet_raceDB>& race)
{
    raceDB = race;
    title_lbl->setText(race->_race_name);
    showPetPicture(icon_tex, race->_race_spr);
}

void PetFetterLeftItemData::showChosen(bool isChosen)
{
    markTab(btn_spr, isChosen, title_lbl);
}

void PetFetterLeftItemData::Item_Click()
{
    chosen(raceDB);
}

void PetFetterSlaveItemData::show(const Slave::FetterSlaveNode& pet, bool isLast)
{
    constexpr int32_t frameSize = 68;
    // A pet that the table doesn't know loses picture and name, and IconClick then answers with a
    // notice instead of the egg's tip. The plus sign is set before the return, so it is right for
    // such a pet too.
    mPetDb = JsonDB::pet_baseDBDict.get(pet.nID);
    plus_go->setActive(!isLast);
    icon_tex->node()->setActive(bool(mPetDb));
    petName_lbl->setText(mPetDb ? mPetDb->_name : Text());
    if (!mPetDb)
        return;
    showPetPicture(icon_tex, mPetDb->_iconID);
    EquipUtil::SetItemQua(frame_spr, mPetDb->_quality + 1, frameSize);
    // State 0 is drawn grey. States above 0 are in colour, though the row's glow asks for state 2
    // of every pet.
    Global::SetGrey(icon_tex, pet.nState == 0);
    Global::SetGrey(frame_spr, pet.nState == 0);
}

void PetFetterSlaveItemData::IconClick()
{
    Global::OpenCloseSound();
    if (!mPetDb)
        Global::Alert("暂未开放", false);
    else if (mPetDb->_egg_id > 0)
        Global::ShowItemTips(mPetDb->_egg_id);
}

void PetFetterSkillItemData::SetData(int32_t petId, int32_t skillType, int32_t skillLv, int32_t lv)
{
    mSkillId = skillType;
    mSkillLv = std::max(skillLv, 1);
    isActive = lv >= 1;
    const bool hasPet = JsonDB::pet_baseDBDict.has(petId);
    const auto skill = hasPet ? SkillUtil::GetDefByIDAndLevel(mSkillId, mSkillLv) : nullptr;
    isKnown = bool(skill);
    lock_spr->setActive(!hasPet);
    // Three cases: without a table row for the pet, the lock shows and a tap gives a notice; with
    // pet and skill, a tap opens the tip; with a pet whose skill has no definition, neither lock
    // nor click area shows.
    click_spr->setActive(isKnown || !hasPet);
    status_go->setActive(hasPet && isActive);
    Global::SetGrey(mainSkillIcon_spr, !isActive);
    if (isKnown)
        mainSkillIcon_spr->setSpriteName(skill->_t_icon);
}

void PetFetterSkillItemData::ClickSkill()
{
    Global::OpenCloseSound();
    if (!isKnown)
        return Global::Alert("暂未开启", false);
    Text condition;
    // The table is searched by the real skill and level, not by its key. If several rows match,
    // the last one gives the condition.
    for (const auto& [id, row, _] : JsonDB::pet_skillDBDict)
        if (row->_real_skill_id == mSkillId && row->_level == mSkillLv)
            condition = row->_conditionDesc;
    const auto tip = make<SkillTipParam>();
    tip->skillType = InterMsg::InterSkill::Active;
    tip->skillID = mSkillId;
    tip->skillLevel = mSkillLv;
    tip->condition1Text = ColorFormatHelper::GetEnoughColorHex(isActive, false) + condition +
                          (isActive ? "（已达成）[-]" : "（未达成）[-]");
    UIManager::Open("pubskilltippanel", tip);
}

void PetFetterRightItemData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyItemChange, &PetFetterRightItemData::showGlow);
}

// Shows a fetter. If it isn't active yet, its first level is shown with its price.
void PetFetterRightItemData::show(int32_t race, const Slave::FetterStarNode& fetter)
{
    const int32_t key = TableKeys::petFetter(race, fetter.nStar, std::max(fetter.nLevel, 1));
    const Ref<pet_fetterDB> row = JsonDB::pet_fetterDBDict.get(key);
    // This must be asked before mTypeID and mStar are overwritten below. Only a row that changes
    // to another fetter is hidden when the table lacks it, or has its lists put back to the start;
    // raising the same fetter leaves them where the player scrolled them.
    const bool isOther = !isFetter(race, fetter.nStar);
    if (!row) {
        if (isOther)
            node()->setActive(false);
        return LoggerHelper::Error("找不到羁绊id：" + std::to_string(key));
    }
    if (isOther) {
        returnToStart(slaveItems_grid);
        returnToStart(attr_grid);
    }
    mTypeID = race;
    mStar = fetter.nStar;
    // An empty list of pets counts as complete.
    mActive = std::ranges::all_of(fetter.slaveList.view(),
                                  [](const auto& pet) { return pet->nState == 2; });
    title_lbl->setText(row->_start_name);
    level_lbl->setText(Global::GetTip("P_F_S_I_D_11783", fetter.nLevel));
    showRows(slaveItems_grid, PetFetterSlaveItem_pref, fetter.slaveList,
             [&](PetFetterSlaveItemData& cell, const Ref<Slave::FetterSlaveNode>& pet,
                 int32_t index) { cell.show(*pet, index + 1 == fetter.slaveList.size()); });

    const bool isActive = fetter.nLevel > 0;
    // An inactive fetter has no next level to compare with, because the row shown is already the
    // one it would gain.
    const Ref<pet_fetterDB> next = isActive ? JsonDB::pet_fetterDBDict.get(row->_next_id) : nullptr;
    showAttributes(attr_grid, PetFetterAttrItem_pref,
                   next ? attributeLines(row->_attributr, next->_attributr)
                        : attributeLines(row->_attributr));

    const bool isTop = isActive && !next;
    fullLv_go->setActive(isTop);
    lvBtn_spr->node()->setActive(!isTop);
    // The price stands in the row of the level to be reached. At level 0 that is the level 1 row
    // already loaded; at level 3 it is the row that _next_id names. At the top there is none, so
    // type and count become 0 and the price is hidden.
    const List<DBVector2> cost = TableText::pairs(isActive && next ? next->_levelup_cost
                                                  : isTop          ? Text()
                                                                   : row->_levelup_cost);
    CostTypeID = cost.empty() ? 0 : cost[0]._key;
    CostNum = cost.empty() ? 0 : cost[0]._value;
    itemParent_tf->setActive(CostTypeID > 0);
    if (CostTypeID > 0)
        showCost(itemParent_tf, CostTypeID, CostNum);
    lvBtn_lbl->setText(Global::GetTip(isActive ? "I_R_upgrade" : "P_F_S_I_D_11782"));
    // Comes last, since it reads the pets' state, the price and the visibility of the button, all
    // set above.
    showGlow();
}

void PetFetterRightItemData::showRaised(const Slave::FetterStarNode& fetter)
{
    show(mTypeID, fetter);
    raised.play("xianlingjieyi_effect", lvEff_spr);
}

void PetFetterRightItemData::showGlow()
{
    // The button is hidden at the top level, so a finished fetter doesn't glow however many items
    // the bag holds.
    glow.show("jxxz_effect", lvBtn_spr,
              mActive && lvBtn_spr->node()->active() &&
                  InterMsg::InterItemDef::GetItemNumInBag(CostTypeID) >= CostNum);
}

void PetFetterRightItemData::LevelBtnClick()
{
    Global::OpenCloseSound();
    ModelManager::Get<LogicLibrary::PetSystemLogic>()->SendPetLevelCmd(mTypeID, mStar);
}
