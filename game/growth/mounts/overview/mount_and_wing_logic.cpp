/*
 * Fills the panel of mounts and wing from the config tables and the player's state, and answers
 * its events. Showing it lists the grades, chooses the player's own one and then draws the wing's
 * next stage. A tap on a row runs choose() again, which draws the attributes, the gains and the
 * model. The buttons for feeding and advancing change nothing here but open other pages. The model
 * stand is the one thing kept between calls; the rest is read afresh each time.
 */
#include "growth/mounts/overview/mount_and_wing_logic.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"
#include "growth/mounts/mount_base_panel_logic.h"
#include "growth/mounts/mount_figure.h"
#include "growth/mounts/mount_rules.h"
#include "growth/stages/player_system_def.h"
#include "items/cells/item_cells.h"
#include "messages/Mount.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/MountAdvancedCfgDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"
#include "world/scene/display_ground.h"

namespace LogicLibrary {

void MountAndWingLogic::bind()
{
    using Self = MountAndWingLogic;
    // Both ways of opening the panel draw it in full, and the parameter they send is not used.
    listenToView("mountAndWing_Init", &Self::show);
    listenToView("mountAndWing_Requestor", &Self::show);
    // The player may have raised the wing meanwhile.
    listenToView("mountAndWing_OnStart", &Self::showWing);
    listenToView("mountAndWing_CreatMount", &Self::CreatMount);
    listenToView("mountAndWing_MountItem_Click", &Self::MountItem_Click);
    // Feeding once and feeding in one go lead to the same page, as do the two events for advancing
    // below.
    listenToView("mountAndWing_Up", &Self::feedMount);
    listenToView("mountAndWing_OnkeyUp", &Self::feedMount);
    listenToView("mountAndWing_LevelUp", &Self::advanceMount);
    listenToView("mountAndWing_MountOnekeyUp", &Self::advanceMount);
    listenToView("mountAndWing_WingLevelUp", &Self::advanceWing);
    listenToView("mountAndWing_OnHelpClick", &Self::help);
}

void MountAndWingLogic::show()
{
    Data->title->setText("坐骑与羽翼");
    CreatMount();
    showWing();
}

Ref<MountData> MountAndWingLogic::mountOf(int32_t grade)
{
    const Ref<MountAdvancedCfgDB> row = mountRules::gradeRow(grade);
    // CreatMount counts upwards until it gets this null, and choose() takes it as the sign that
    // there is no next grade.
    if (!row)
        return nullptr;
    const auto mount = make<MountData>();
    const List<DBVector2> material = TableText::pairs(row->_consume);
    mount->Name = row->_name;
    mount->mMountID = mount->mMountPhase = grade;
    // The first material stands for the grade: with the pairs (500, 20) and (501, 5) the type is
    // 500. Without material it is 0, which CreatMount replaces where it can.
    mount->mMountTypeId = material.empty() ? 0 : material[0]._key;
    mount->facade = row->_facadeId;
    mount->mMountStar = row->_starNum;
    mount->mMountPower = int32_t(Attributes(row->_attributes).fightPower());
    // The table has one value for each attribute, so the lower and the upper figure are the same.
    // Attributes with other keys have no label in this panel and are passed over.
    for (const DBVector2& gain : TableText::pairs(row->_attributes))
        switch (gain._key) {
        case 1: mount->mMountLife = gain._value; break;
        case 2: mount->mMountAttack = mount->mMountAttackMax = gain._value; break;
        case 3: mount->mMountDefense = mount->mMountDefenseMax = gain._value; break;
        case 4: mount->mMountMagicDefense = mount->mMountMagicDefenseMax = gain._value; break;
        default: break;
        }
    return mount;
}

void MountAndWingLogic::CreatMount()
{
    const List<Ref<MountData>> mounts;
    // Grades have to follow each other from 1 without a gap. If the table had 1, 2 and 4, the list
    // would end at 2.
    for (int32_t grade = 1; const Ref<MountData> mount = mountOf(grade); ++grade) {
        // Such a grade borrows the item of the one before it, so its row gets that item's quality
        // colour. The first grade has none to borrow from and keeps 0.
        if (mount->mMountTypeId == 0 && !mounts.empty())  // the last grade needs no material
            mount->mMountTypeId = mounts.back()->mMountTypeId;
        mounts.add(mount);
    }
    showRows(Data->scrollGrid, Data->mountItemBlueprint, mounts,
             [this](MountAndWingItem& row, const Ref<MountData>& mount) {
                 // The row needs its controller before it can pass a tap on.
                 row.controller = Data;
                 row.SetData(mount);
             });
    const Ref<Mount::S_C_MountData> own = ModelManager::Get<MountBasePanelLogic>()->mountInfo;
    // Until the mount's data has come, the first grade is chosen.
    const int32_t grade = own ? own->nGrade : 1;
    // The rows have to exist by now, since choose() marks one of those shown in the grid.
    choose(grade);
    for (const auto& row : shownRows<MountAndWingItem>(Data->scrollGrid))
        if (row->mMountID == grade)
            Global::CenterOnScrollView(row->node()->above<ScrollView>(), row->node());
}

void MountAndWingLogic::MountItem_Click(const ValueMap& tap)
{
    choose(tap.at("param").to<int32_t>());
}

// Shows what a grade of the mount gives, and how much more the next one gives.
void MountAndWingLogic::choose(int32_t grade)
{
    const Ref<MountData> mount = mountOf(grade), next = mountOf(grade + 1);
    // For a grade without a row in the table, the earlier choice stays on the panel.
    if (!mount)
        return;
    for (const auto& row : shownRows<MountAndWingItem>(Data->scrollGrid))
        row->mMountID == grade ? row->Select() : row->UnSelect();

    // Each entry ties a label to its value by member pointers, so one loop can fill both the
    // present values and the gains, which share a label type.
    constexpr std::pair<Ref<Label> MountAttributeLabels::*, int32_t MountData::*> lines[] = {
        {&MountAttributeLabels::life, &MountData::mMountLife},
        {&MountAttributeLabels::min_attack, &MountData::mMountAttack},
        {&MountAttributeLabels::max_attack, &MountData::mMountAttackMax},
        {&MountAttributeLabels::min_adefend, &MountData::mMountDefense},
        {&MountAttributeLabels::max_adefend, &MountData::mMountDefenseMax},
        {&MountAttributeLabels::min_mdefend, &MountData::mMountMagicDefense},
        {&MountAttributeLabels::max_mdefend, &MountData::mMountMagicDefenseMax},
    };
    for (const auto& [label, value] : lines) {
        // With 1200 now and 1500 at the next grade, the labels read 1200 and +300. If the value
        // stays the same or falls, or there is no next grade, the second label is emptied.
        const int32_t present = (*mount).*value, gain = next ? (*next).*value - present : 0;
        ((*Data->attrLabels).*label)->setText(std::to_string(present));
        ((*Data->attrUpLabes).*label)->setText(gain > 0 ? "+" + std::to_string(gain) : "");
    }
    for (const Ref<Node>& icon : Data->attrUpIcons)
        icon->setActive(bool(next));
    // The two labels are no range: the first has the power of this grade, the second that of the
    // next one, or nothing at the last grade.
    Data->fdesp->min->setText(std::to_string(mount->mMountPower));
    Data->fdesp->max->setText(next ? std::to_string(next->mMountPower) : "");

    // The stand is fetched once and reused for every later choice, which just changes its model.
    if (!stand) {
        stand = UI3DModelMgr::instance()->Pool(Data->model_tf->node());
        stand->SetRotateStatus(true);
    }
    // The row surely exists here, because mountOf() built the mount from it.
    showMountModel(stand, Data->model_tf, mountRules::gradeRow(grade)->_facadeId);
}

// Shows the material for the wing's next star. There is only one kind, so the places for a second
// and a third one stay empty.
void MountAndWingLogic::showWing()
{
    constexpr int32_t wings = 100, stagesOfSystem = 100000, stagesOfGrade = 100;
    const InterMsg::InterCharacter& hero = *Global::mInterClient->mMainCharacter;
    // The first stage of a grade has a computed key: for grade 3 it is 100 * 100000 + 3 * 100 =
    // 10000300.
    const int32_t first =
        wings * stagesOfSystem + hero.mPlayerSystemLevelDic.get(wings) * stagesOfGrade;
    const int32_t told = hero.mPlayerSystemDic.get(wings);
    // A stage recorded for the player comes first. The computed one serves while the record is 0
    // or less.
    const Ref<PlayerSystemDef> stage =
        DisplayGround::playerSystemDefDic.get(told > 0 ? told : first);
    Data->levelupWing->setActive(bool(stage));
    // Without a stage the block is hidden, so its old texts and icons can stay as they are.
    if (!stage)
        return;
    const Ref<itemdefDB> material = JsonDB::itemdefDBDict.get(stage->consumeID);
    const int32_t held = InterMsg::InterItemDef::GetItemNumInBag(stage->consumeID);
    Data->labelWingLevelupDesc->setText(stage->name);
    showItem(Data->wingNeedItem1, stage->consumeID);
    // An unknown material leaves the name blank, while the icon and the numbers are still drawn.
    Data->wingNeedName1->setText(material ? material->_name : "");
    Data->wingNeedNumber1->setText(heldAgainstNeeded(held, stage->consumeNum));
    for (const Ref<Node>& place : {Data->wingNeedItem2, Data->wingNeedItem3})
        hideItem(place);
    for (const auto& label :
         {Data->wingNeedName2, Data->wingNeedName3, Data->wingNeedNumber2, Data->wingNeedNumber3})
        label->setText("");
}

// clang-format off
void MountAndWingLogic::feedMount() { SystemOpenUtil::OpenPanel(123505); }
void MountAndWingLogic::advanceMount() { SystemOpenUtil::OpenPanel(123501); }
void MountAndWingLogic::advanceWing() { SystemOpenUtil::OpenPanel(1234); }
void MountAndWingLogic::help() { Global::ShowHelp(221); }
// clang-format on

}
