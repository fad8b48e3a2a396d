/*
 * Shows the player's treasure boxes and the chosen one in full: its holes, skills, attributes and
 * the cost of its next level. onStart() asks the server for the boxes, and each reply is merged
 * into boxes_ and followed by refresh(). The choice is kept as an id in chosenId_, because a reply
 * replaces the box objects. refresh() draws the list and then passes the chosen box to the three
 * Set functions.
 */
#include "growth/artifacts/boxes/treasure_box_panel.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "growth/artifacts/artifact.h"
#include "growth/artifacts/artifact_system_logic.h"
#include "growth/artifacts/boxes/treasure_box_parts.h"
#include "items/cells/costs.h"
#include "messages/Shenqi.h"
#include "net/changed_item.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "tables/GodEquipBoxDataDB.h"
#include "tables/GodEquipBoxHoleDB.h"
#include "tables/GodEquipBoxSkillDB.h"
#include "tables/GodEquipBoxUpLevelDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/common_picture.h"
#include "ui/kit/row_places.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/interface_root.h"
#include "ui/rows/pub_power.h"

using LogicLibrary::ArtifactSystemLogic;

void TreasureBoxPanelData::onCreate()
{
    listen(ArtifactSystemLogic::TreasureBoxPanel_Data,
           &TreasureBoxPanelData::GetTreasureBoxPanelData);
    listen(InterMsg::InterProtocol::cNotifyItemChange, &TreasureBoxPanelData::itemsChanged);
    powerData_ = InterfaceRoot::current()->AddPubPower(power_tf, 0);
}

void TreasureBoxPanelData::onStart()
{
    Global::SendLuaMsg(ArtifactSystemLogic::server, 604, Text());
}

// The first reply puts the boxes that can be raised before the others. Later each box keeps its
// place.
void TreasureBoxPanelData::GetTreasureBoxPanelData(const Ref<Shenqi::S_C_BoxPanel>& told)
{
    if (boxes_.empty()) {
        // The list is cloned because it is sorted and changed later, and the reply should keep its
        // own order.
        boxes_ = told->boxList.clone();
        std::ranges::sort(boxes_.view(), {}, [](const Box& box) {
            // False sorts before true, so boxes that can rise come first, then higher levels, then
            // lower ids. If box 2 at level 1 can rise, while boxes 1 and 3 at level 5 can't, the
            // order is 2, 1, 3.
            return std::tuple(!treasureBoxes::canRise(box), -int64_t(box->nBoxLevel),
                              int32_t(box->nBoxID));
        });
        chosenId_ = boxes_.empty() ? 0 : boxes_[0]->nBoxID;
    }
    // A known box is replaced where it stands, and a new one goes to the end. Boxes that the reply
    // doesn't name stay, so it may hold just the changed ones.
    for (const Box& box : told->boxList) {
        const auto held = std::ranges::find(boxes_.view(), box->nBoxID,
                                            [](const Box& one) { return one->nBoxID; });
        if (held != boxes_.view().end())
            *held = box;
        else
            boxes_.add(box);
    }
    refresh();
}

void TreasureBoxPanelData::itemsChanged(const ChangedItem& change)
{
    // The costs and the pieces for the holes depend on the bag, so a change from the server calls
    // for a redraw.
    if (change.fromServer)
        redraw_.request();
}

void TreasureBoxPanelData::choose(int32_t box)
{
    // The attribute lists go back to the start only for another box; a click on the same one keeps
    // their positions.
    if (std::exchange(chosenId_, box) != box) {
        returnToStart(boxAttr_grid);
        returnToStart(inlayAttr_grid);
    }
    // The skill panel may still show a skill of the box that was open before.
    skillPanel->CloseClick();
    refresh();
}

TreasureBoxPanelData::Box TreasureBoxPanelData::chosen() const
{
    for (const Box& box : boxes_)
        if (box->nBoxID == chosenId_)
            return box;
    return nullptr;
}

void TreasureBoxPanelData::refresh()
{
    showRows(treasureBox_grid, TreasureBoxItem_pref, boxes_,
             [this](TreasureBoxItemData& row, const Box& box) {
                 row.choose = {this, &TreasureBoxPanelData::choose};
                 row.InitData(box);
                 row.select_go->setActive(box->nBoxID == chosenId_);
             });
    const Box box = chosen();
    // With no boxes the list is still drawn, but there are no details to fill.
    if (!box)
        return;
    glow_.show("baoxia_effect", effectParent_tf);
    name_lbl->setText(treasureBoxes::levelWords(box));
    if (const auto row = JsonDB::GodEquipBoxDataDBDict.get(box->nBoxID)) {
        name2_lbl->setText(row->_boxName);
        showCommonPicture(bigIcon_tex, row->_bigIcon);
    }
    SetHoleData(box);
    SetSkillData(box);
    SetAttrDataAndConsume(box);
}

void TreasureBoxPanelData::SetHoleData(const Box& box)
{
    // The hole widgets are fixed in number. One is hidden if the box has no such hole or the table
    // has no row for it, so nothing of another box remains.
    for (int32_t i = 0; i < holes.size(); ++i) {
        const treasureBoxes::Hole hole = i < box->holeList.size() ? box->holeList[i] : nullptr;
        const auto row = hole ? treasureBoxes::holeRow(box->nBoxID, hole->nHolePos) : nullptr;
        holes[i]->node()->setActive(bool(row));
        if (row)
            holes[i]->InitData(hole, box->nBoxID, row->_equipId, row->_needBoxLevel);
    }
}

// Returns the row of the skill's present level, or of its first level if it isn't learnt yet.
static Ref<GodEquipBoxSkillDB> presentRow(int32_t box, const Shenqi::SkillStruct& skill)
{
    return treasureBoxes::skillRow(box, skill.nSkillID, std::max<int32_t>(skill.nSkillLevel, 1));
}

void TreasureBoxPanelData::SetSkillData(const Box& box)
{
    const List<std::pair<Ref<Shenqi::SkillStruct>, Ref<GodEquipBoxSkillDB>>> others;
    // The main skill is hidden first and shown again only when the loop meets one, since the box
    // may have none.
    mainSkill->node()->setActive(false);
    for (const Ref<Shenqi::SkillStruct>& skill : box->skillList) {
        const auto row = presentRow(box->nBoxID, *skill);
        if (!treasureBoxes::isMainSkill(box->nBoxID, skill->nSkillID)) {
            others.add({skill, row});
            continue;
        }
        mainSkill->node()->setActive(true);
        mainSkill->choose = {this, &TreasureBoxPanelData::openSkill};
        mainSkill->InitData(skill, true, row);
    }
    // Skills without a row sort as 0. The stable sort keeps the server's order among equal values.
    std::ranges::stable_sort(others.view(), {}, [](const auto& skill) {
        return skill.second ? int32_t(skill.second->_sort) : 0;
    });
    showRows(skill_grid, TreasureBoxSkillItem_pref, others,
             [&](TreasureBoxSkillItemData& row, const auto& skill) {
                 row.choose = {this, &TreasureBoxPanelData::openSkill};
                 row.InitData(skill.first, false, skill.second);
             });
}

// The panel gets the present row and the next one. At level 3 these are the rows 3 and 4. At level
// 0 both are the row of level 1, as presentRow() never goes below it. Where the table has no next
// level, the second row is null.
void TreasureBoxPanelData::openSkill(const Ref<Shenqi::SkillStruct>& skill)
{
    skillPanel->InitData(
        chosenId_, skill, presentRow(chosenId_, *skill),
        treasureBoxes::skillRow(chosenId_, skill->nSkillID, skill->nSkillLevel + 1));
}

void TreasureBoxPanelData::SetAttrDataAndConsume(const Box& box)
{
    const int32_t level = box->nBoxLevel;
    // A box at level 0 shows the attributes of level 1 as a preview. Its power is then worked out
    // from these attributes, while an active box shows the power that the server sent.
    if (const auto row = treasureBoxes::levelRow(box->nBoxID, std::max(level, 1))) {
        const Attributes given = row->_attr;
        showAttributes(boxAttr_grid, attribute_pref, attributeLines(given));
        powerData_->SetPower(level > 0 ? int64_t(box->nCE) : given.fightPower(), false);
    }
    const Map<int32_t, int64_t> loaded;
    // Adds up the attributes of the pieces in the holes, so that a code occurring twice gives one
    // line: 50 and 70 become 120. Holes without a positive bag position, or with no item found
    // there, add nothing.
    for (const treasureBoxes::Hole& hole : box->holeList)
        if (const auto piece =
                hole->nBagPos > 0 ? ArtifactSystemLogic::CheckhasItem(hole->nBagPos) : nullptr)
            for (const auto& [code, value, _] : artifacts::attributesOf(piece->mTypeID))
                loaded[code] += value;
    showAttributes(inlayAttr_grid, attribute_pref, attributeLines(loaded));
    noInlayAttrTips_tf->setActive(loaded.empty());

    // Here the level is taken as it is, even 0, because the cost of the next step stands in the
    // row of the present level.
    const auto cost = treasureBoxes::levelRow(box->nBoxID, level);
    // The two flags differ when there is a next level but the bag lacks the cost: the button is
    // then visible but grey and has no red point. Without a next level it is hidden, and maxLv_go
    // takes its place.
    const bool hasNext = cost && cost->_nextLevel != 0, canRise = treasureBoxes::canRise(box);
    upgrade_btn->node()->setActive(hasNext);
    maxLv_go->setActive(!hasNext);
    showCosts(matItem_grid, hasNext ? cost->_consume : List<DBVector2>());
    Global::SetGreyRecursively(upgrade_btn->node(), !canRise);
    upgradeRP_go->setActive(canRise);
    upgradeBtn_lbl->setText(Global::GetTip(level > 0 ? "P&T_B_P&4" : "P&T_B_P&7"));
}

void TreasureBoxPanelData::UpgradeClick()
{
    Global::OpenCloseSound();
    // The box is checked before the slot is asked for, so the slot isn't taken without a request.
    // The next reply with box data frees it.
    if (!chosen() || !ModelManager::Get<ArtifactSystemLogic>()->changingBoxes.ask())
        return;
    const auto request = make<Shenqi::C_S_UpLevelBox>();
    request->nBoxID = chosenId_;
    Global::SendLuaMsg(ArtifactSystemLogic::server, 605, request);
}

void TreasureBoxPanelData::HelpClick()
{
    Global::OpenCloseSound();
    Global::ShowHelp(197);
}
