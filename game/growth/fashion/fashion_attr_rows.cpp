/*
 * Turns attribute values and conversion rates into the texts of list rows. For a single piece,
 * showFashionAttributes joins the attributes of a level with its rates, makes one row for each,
 * and fills it through Init or ShowCovRate. Those two clear or hide what the other one shows, so a
 * row can change its kind when it is filled again. The rows of the dialog with the totals have a
 * separate Init, which takes both kinds.
 */
#include "growth/fashion/fashion_attr_rows.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "tables/character_attributeDB.h"
#include "tables/fashionsystem_attri_csv_jsonDB.h"
#include "ui/color_format_helper.h"
#include "ui/kit/attribute_lines.h"
#include "ui/kit/show_rows.h"

#include <fmt/format.h>

// Takes hundredths of a percent, so 1250 becomes "12.50%".
static Text fashionRateText(int64_t rate)
{
    return fmt::format("{:.2f}%", double(rate) / 100);
}

void FashionAttrItemData::Init(int32_t key, int64_t value, int32_t nextId, int64_t addAttr,
                               int32_t state)
{
    const Text amount = Global::GetAttributeNum(key, float(value));
    // The finished text tells whether the attribute is a percentage. The gain is printed as a bare
    // number, which would not match such a value, so it is hidden then.
    const bool isPercent = amount.find('%') != Text::npos;
    covRateAttr_lbl->setText("");
    attrName_lbl->setText(Global::GetAttributeNameWithSpace(key));
    attrValue_lbl->setText(amount);
    nextLvl_go->setActive(state != 0 && nextId > 0 && addAttr > 0 && !isPercent);
    nextLvlAdd_lbl->setText(std::to_string(addAttr));
    SetNameLblWidth();
}

void FashionAttrItemData::ShowCovRate(const DBVector2& rate)
{
    for (const Ref<Label>& label : {attrName_lbl, attrValue_lbl, nextLvlAdd_lbl})
        label->setText("");
    nextLvl_go->setActive(false);
    // A rate whose attribute is not in the table leaves the row empty.
    const Ref<character_attributeDB> attribute = JsonDB::Get_character_attributeDB(rate._key);
    covRateAttr_lbl->setText(attribute
                                 ? Global::GetTip("Fashion_Tip_2",
                                                  Global::GetTip("Fashion_Tip_1", attribute->_name),
                                                  fashionRateText(rate._value))
                                 : "");
}

void FashionAttrItemData::SetNameLblWidth() {}

// Reads the conversion rates of a level. They stand behind a semicolon, as in "...;1*1250|2*300".
static List<DBVector2> fashionRatesOf(const fashionsystem_attri_csv_jsonDB& level)
{
    // In the example the second field gives the pairs 1, 1250 and 2, 300: the attribute's code,
    // then its rate. Text without a semicolon has just one field and so no rates.
    const List<Text> fields = TableText::entries(level._sfeatures, ';');
    return fields.size() < 2 ? List<DBVector2>() : TableText::pairs(fields[1], '|', '*');
}

void showFashionAttributes(const Ref<Grid>& grid, const Ref<FashionAttrItemData>& blueprint,
                           const Ref<fashionsystem_attri_csv_jsonDB>& level, int32_t state)
{
    // The last level has no next one. It is then compared with an empty list, and a line without a
    // gain counts as 0 below.
    const auto next = JsonDB::fashionsystem_attri_csv_jsonDBDict.get(level->_next_id);
    const List<AttributeLine> lines =
        attributeLines(level->_attributecolumn, next ? next->_attributecolumn : List<DBVector2>());
    const List<DBVector2> rates = fashionRatesOf(*level);
    const auto rows = showRows(grid, blueprint, lines.size() + rates.size());
    // The attributes fill the first rows and the rates the rest. With 3 attributes and 2 rates,
    // row 3 shows rates[0] and row 4 shows rates[1].
    for (int32_t i = 0; i < rows.size(); ++i) {
        const bool isRate = i >= lines.size();
        rows[i]->node()->setName(isRate ? "9999_" : Global::GetAttrSortName(lines[i].code));
        if (isRate)
            rows[i]->ShowCovRate(rates[i - lines.size()]);
        else
            rows[i]->Init(lines[i].code, lines[i].value, level->_next_id, lines[i].gain.value_or(0),
                          state);
    }
    // Must follow the loop, because the names given there are the sort keys of the rows.
    grid->reposition();
}

void FashionAllAttrItemData::Init(int32_t key, int64_t value, bool convRateIs)
{
    // Looked up just for a rate, whose text needs the attribute's name. An ordinary attribute gets
    // its name from Global, so null is no obstacle for it.
    const Ref<character_attributeDB> attribute =
        convRateIs ? JsonDB::Get_character_attributeDB(key) : nullptr;
    if (convRateIs && !attribute)
        return;
    attrKey_lbl->setText(ColorFormatHelper::GetAttrTypeColorHex() +
                         (convRateIs ? Global::GetTip("Fashion_Tip_1", attribute->_name)
                                     : Global::GetAttributeNameWithSpace(key)));
    attrValue_lbl->setText(ColorFormatHelper::GetAttrValueColorHex() +
                           (convRateIs ? fashionRateText(int32_t(value))
                                       : Global::GetAttributeNum(key, float(value))));
}
