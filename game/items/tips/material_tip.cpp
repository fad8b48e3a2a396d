/*
 * Fills, places and clears the tip's body for materials. SetMatTip writes the texts first and
 * sizes the ground by the description; placeMaterial then relies on that height to set the buttons
 * and, if the item has one, the model. The description is the table's text, or is built from the
 * god-hood's level, the spirit piece's attributes or the refine attributes of the held item. The
 * widgets are reused from item to item, so each showing sets their places and visibility again.
 */
#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "core/text/format_text.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "equipment/spirit/spirit_equip_panel_logic.h"
#include "growth/fashion/fashion_system_panel_logic.h"
#include "items/tips/mat_item_tip_logic.h"
#include "items/tips/tip_lines.h"
#include "net/own_clothes.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "tables/rand_attr_defDB.h"
#include "ui/color_format_helper.h"
#include "ui/rows/pub_power.h"

using namespace InterMsg;

// Appends a line for each refine attribute to the item's description. Ids without a table row are
// skipped, and if no line is left, the plain description is returned.
static Text refineDescription(const itemdefDB& row, const InterItem& item)
{
    constexpr int32_t topQuality = 5;
    List<Text> lines;
    for (const int32_t id : item.mRefineIds)
        if (const Ref<rand_attr_defDB> attribute = JsonDB::Get_rand_attr_defDB(id)) {
            const int32_t quality = attribute->_attr_quality;
            // The last argument differs between the two texts: an attribute of quality 5 passes
            // the 5, while one of quality 3 and level 12 passes the 12.
            const bool isTop = quality >= topQuality;
            lines.add(Global::GetTip(isTop ? "M_I_T_L_10928" : "M_I_T_L_10927",
                                     ColorFormatHelper::GetHexColorByQuality(quality),
                                     attribute->_attr_type_name,
                                     tipLines::amount(attribute->_attr_type_def, attribute->_attr),
                                     isTop ? quality : attribute->_attr_level));
        }
    if (lines.empty())
        return row._desp;
    return Global::GetTip(
        "M_I_T_L_10929", row._desp,
        ColorFormatHelper::NewGetPanelColorStr(NewPanelColor::orange_light_5, true),
        tipLines::join(lines));
}

// Describes a level of a god-hood. The text has three clauses, of which the second tells of the
// next level. At the last level this one is left out.
Text tipLines::ofGodHood(const itemdefDB& row, int32_t level)
{
    // The list has one value per level, so its size is also the highest level. Levels outside 1 to
    // that size, such as the -1 for a missing level, give an empty text.
    const List<Text> values = TableText::entries(row._use);
    if (level < 1 || level > values.size())
        return {};
    if (level == values.size()) {
        // The full-width comma takes several bytes in UTF-8, but the separator is a single char,
        // so the comma is first replaced by a control character.
        const List<Text> clauses = TableText::entries(replaceAll(row._desp, "，", "\x1F"), '\x1F');
        return clauses.size() < 3
                   ? Text()
                   : StringHelper::BuildStringFormat(clauses[0] + "，" + clauses[2], values.back());
    }
    // If the description has a percent sign, the table's values are in hundredths of a percent.
    // With the values 100, 250 and 400, level 2 shows 2.5 and, as the next level, 4.
    const auto value = [&](int32_t index) {
        const bool isPercent = row._desp.find('%') != Text::npos;
        return isPercent ? Value(StringExpand::BQToFloat(values[index]) / 100)
                         : Value(values[index]);
    };
    // Levels count from 1 and the list from 0, so index `level` is the next level. It exists,
    // because the last level has returned above.
    return StringHelper::BuildStringFormat(row._desp, value(level - 1), value(level));
}

namespace LogicLibrary {

void MatItemTipLogic::showMaterial(const ValueMap& data)
{
    // "inbag" counts by being there, whatever its value. A missing level becomes an empty text and
    // then -1 in SetMatTip.
    SetMatTip(data.has("inbag"), textOf(data.get("level")));
    placeMaterial();
    SetDressTip(Data->matDressTip_go, nullptr);
}

void MatItemTipLogic::SetMatTip(bool showNum, const Text& level)
{
    constexpr int32_t width = 418, heightWithoutDescription = 222;
    Data->mMatTipObj->setActive(true);
    SetTitle(Data->matName, mainItemDef, mainItem);
    SetQua(Data->matQua, mainItemDef);
    SetICON(Data->matICON, mainItemDef);
    SetItemType(Data->matType, mainTypeID, mainItemDef);
    SetUseLevel(Data->matLevel, mainItemDef, nullptr);
    showFashionStars();
    if (showNum)
        SetItemNum(Data->matNum, mainTypeID, mainItem);
    else
        Data->matNum->node()->parent()->setActive(false);
    SetIterDesp(Data->matDesp, mainItemDef, level.empty() ? -1 : StringExpand::BQToInt(level));

    const auto ground = Data->matBasicBG_go->component<Sprite>();
    // The height of the label depends on its text, so this must follow SetIterDesp. A description
    // 60 high gives a ground of 282. The collider is fitted afterwards, to cover the new size.
    ground->setSize(width, Data->matDesp->height() + heightWithoutDescription);
    ground->fitCollider();
}

void MatItemTipLogic::showFashionStars()
{
    // Null means that the table doesn't know the type, and the line is hidden. A known type has
    // three cases: a positive number of stars, zero, or a negative value, each with its own text.
    const int32_t* stars =
        ModelManager::Get<FashionSystemPanelLogic>()->fashionInfoStarsTable.find(mainTypeID);
    if (stars)
        Data->matType1->setText(defaultColor +
                                (*stars > 0    ? Global::GetTip("M_I_T_L_10845", "43ba27", *stars)
                                 : *stars == 0 ? Global::GetTip("M_I_T_L_10846", "43ba27")
                                               : Global::GetTip("M_I_T_L_10847", "CB0A05")));
    Data->matType1->node()->setActive(stars);
    Data->matLevel1->node()->setActive(false);
    // The cells move closer together while the line about stars is shown. The grid is laid out
    // again because the line has just been switched on or off.
    Data->matTypeGrid->cellHeight = stars ? 26 : 37;
    Data->matTypeGrid->reposition();
}

// Places the parts of the tip. If the item has a model, it stands between the description and the
// buttons.
void MatItemTipLogic::placeMaterial()
{
    constexpr int32_t heightOfModel = 456;
    const bool hasModel = mainItemDef->DB->_avatar_id != 0;
    const auto ground = Data->matBasicBG_go->component<Sprite>();
    Data->matModel_go->setActive(hasModel);
    if (!hasModel) {
        // The buttons follow the lower edge of the ground: at a height of 282 they stand at -43,
        // and a longer description pushes them further down. Both branches set the same three
        // positions, since those of the last item would remain otherwise.
        Data->matBTGrid->node()->setLocalPosition({216, float(239 - ground->height())});
        TransformUtil::SetXY(Data->matBasic_go, 0, 0);
        TransformUtil::SetXY(Data->matTipObj, 404, 177);
        return;
    }
    Data->matBTGrid->node()->setLocalPosition({342, -141});
    TransformUtil::SetXY(Data->matBasic_go, -140, 45);
    TransformUtil::SetXY(Data->matTipObj, 527, 218);
    // The model needs a minimum height. A ground of 282 grows to 456, while one of 522 stays. The
    // collider fitted in SetMatTip has to be fitted again.
    ground->setHeight(std::max(ground->height(), heightOfModel));
    ground->fitCollider();
    pubPowerData->SetPower(mainItemDef->DB->_combat_effectiveness, false);
    ShowMaterialItemModel();
}

void MatItemTipLogic::ShowMaterialItemModel()
{
    if (!ui3DModel)
        return;
    const InterCharacter& hero = tipLines::hero();
    const auto sculpt = modelOn(Data->matItemModel_go->component<Sprite>(),
                                UI3DModelMgr::CommonTipSystem, mainItemDef->DB->_avatar_id);
    // Both ways of loading get the hero's job and gender, so they are set before the branch.
    sculpt->job = hero.mJob;
    sculpt->gender = hero.mGender;
    if (!Global::IsDragonGodModelId(sculpt->instanceID))
        return ui3DModel->LoadOtherModel(sculpt);
    // A dragon god's model is loaded together with the hero's own clothes, so it needs the cloth
    // id and goes through LoadClothModel.
    sculpt->longShenId = sculpt->instanceID;
    sculpt->clothID = ownClothes::of(hero);
    ui3DModel->LoadClothModel(sculpt);
}

void MatItemTipLogic::SetItemNum(const Ref<Label>& label, int32_t typeId, const Item& item)
{
    if (!label)
        return;
    // A given item tells the size of its own stack; with a type alone, the count for the bag is
    // taken.
    const int32_t count = item ? item->mZipNum : InterItemDef::GetItemNumInBag(typeId);
    label->setText(std::to_string(count));
    // Hides the whole line, not just the number, when there is none.
    label->node()->parent()->setActive(count > 0);
}

void MatItemTipLogic::SetIterDesp(const Ref<Label>& label, const Def& def, int32_t level)
{
    if (!label || !def)
        return;
    const itemdefDB& row = *def->DB;
    Text text = row._desp;
    // `def` supplies the table row, but the cases look at mainTypeID and mainItem, so this method
    // suits the main item and not the compared one.
    if (tipLines::isGodHood(mainTypeID))
        text = tipLines::ofGodHood(row, level);
    else if (InterItemDef::IsSpiritEquip(mainTypeID)) {
        const List<Text> parts =
            ModelManager::Get<SpiritEquipPanelLogic>()->GetTipSpiritEquipAttrDesp(mainItem);
        // The text has places for two values of a particular piece. If only a type is shown, there
        // are none to fill in, and the description stays empty.
        text = mainItem ? StringHelper::BuildStringFormat(text, parts[0], parts[1]) : Text();
    } else if (mainItem && InterItemDef::IsRefineMaterial(mainTypeID))
        text = refineDescription(row, *mainItem);
    label->setText(tipLines::valueColor + text);
}

// Leaves the model and the positions alone, because placeMaterial sets them on every showing.
void MatItemTipLogic::ClearMatTip()
{
    tipLines::clearPicture(Data->matQua, Data->matICON, Data->matQuaEffectParent);
    for (const Ref<Label>& label : {Data->matName, Data->matType, Data->matType1, Data->matNum,
                                    Data->matLevel, Data->matLevel1, Data->matDesp})
        label->setText({});
    Data->matTipObj->setActive(false);
    Data->mMatTipObj->setActive(false);
}

}
