#pragma once

#include "core/model_manager.h"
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

class EquipmentAnswers : public ModelBase {
public:
    void CheckEquipAppendSpiritRedPoint(bool isCheckAll) { check(isCheckAll); }

    Callback<bool> check;
};
