#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "tables/DBVector2.h"

struct fashionsystem_attri_csv_jsonDB;

// An attribute of a fashion piece with what the next star adds, or a rate at which the piece lets
// attributes count for more.
class FashionAttrItemData : public Component {
public:
    void Init(int32_t key, int64_t value, int32_t nextId, int64_t addAttr, int32_t state);
    void ShowCovRate(const DBVector2& rate);  // in hundredths of a percent
    void SetNameLblWidth();

    Ref<Label> covRateAttr_lbl, attrName_lbl, attrValue_lbl, nextLvlAdd_lbl;
    Ref<Node> nextLvl_go;
};

// Those of a piece at one of its stars, in the order of attributes; `state` is the piece's.
void showFashionAttributes(const Ref<Grid>& grid, const Ref<FashionAttrItemData>& blueprint,
                           const Ref<fashionsystem_attri_csv_jsonDB>& level, int32_t state);

// An attribute in a sum, or such a rate.
class FashionAllAttrItemData : public Component {
public:
    void Init(int32_t key, int64_t value, bool convRateIs);

    Ref<Label> attrKey_lbl, attrValue_lbl;
};
