#pragma once

#include "engine/widgets/label.h"
#include "tables/DBVector2.h"
#include "tests/kit/screen.h"
#include "ui/panels/full_shield_window_msg.h"

// The content of a tab, which writes down what its window does with it.
class TabPageData : public PlainPanelData {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override { request = menu; }
    void OnStart() override { ++returns; }

    Ref<FullShieldWindowMsg> request;
    int returns = 0;
};

// What the red points ask of the logic of fusion, with the answers that a test sets.
class FusionAnswers : public Object {
public:
    int32_t CheckBagItemNum(int32_t phase, int32_t quality, int32_t star, bool isJobLimit,
                            const List<int32_t>&)
    {
        return phase == 4 && quality == 3 && star == 2 && isJobLimit ? pieces : 0;
    }
    ValueList GetPetEquipBagItemList(int32_t, int32_t, const List<int32_t>&)
    {
        const ValueList found;
        found.resize(pieces);
        return found;
    }

    Map<int32_t, List<List<DBVector2>>> materialTypeId_NeedNum;
    int32_t pieces = 0;
};

// The same for spirit equipment, with which one thing can be done at a time.
class SpiritAnswers : public Object {
public:
    bool CheckCanRefine() { return possible == "refine"; }
    bool CheckCanUseRedPoint() { return possible == "wear"; }
    bool CheckHasEnoughDecompose() { return possible == "decompose"; }

    Text possible;
};

class EquipmentAnswers : public Object {
public:
    void CheckEquipAppendSpiritRedPoint(bool isCheckAll) { check(isCheckAll); }

    Callback<bool> check;
};
