#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "tables/DBVector2.h"

struct fashionsystem_attri_csv_jsonDB;

// A row about a fashion piece. It shows an attribute and what the next star adds to it, or a
// conversion rate: the share of a mount's attribute that the rider gets.
class FashionAttrItemData : public Component {
public:
    void Init(int32_t key, int64_t value, int32_t nextId, int64_t addAttr, int32_t state);
    void ShowCovRate(const DBVector2& rate);  // the value is in hundredths of a percent
    void SetNameLblWidth();

    Ref<Label> covRateAttr_lbl, attrName_lbl, attrValue_lbl, nextLvlAdd_lbl;
    Ref<Node> nextLvl_go;
};

// Lists the attributes of a piece at the stars of `level`, in the order of attributes. `state` is
// the piece's FashionRightItemData::State.
void showFashionAttributes(const Ref<Grid>& grid, const Ref<FashionAttrItemData>& blueprint,
                           const Ref<fashionsystem_attri_csv_jsonDB>& level, int32_t state);

// A row of the dialog 总属性: an attribute, or a conversion rate.
class FashionAllAttrItemData : public Component {
public:
    void Init(int32_t key, int64_t value, bool convRateIs);

    Ref<Label> attrKey_lbl, attrValue_lbl;
};
