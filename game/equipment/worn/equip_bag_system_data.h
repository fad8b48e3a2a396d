#pragma once

#include "ui/panels/view_logic.h"

namespace engine {
class Label;
}
class EquipBagData;
class EquipDepotData;
class EquipRoleData;
class EquipShopData;
class RoleModeChangeData;

// The bag's window: the bag, and beside it the hero's equipment, the depot or the page for
// decomposing. It is opened with "1" for decomposing, "2" for the depot, "3" for the page of goods.
class EquipBagSystemData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void OnStart() override;

    Ref<Label> tip_lbl;
    // The layout puts templates into these fields, and onCreate replaces them by copies.
    Ref<EquipBagData> mBag;
    Ref<EquipDepotData> mDepot;
    Ref<EquipShopData> mShop;
    Ref<EquipRoleData> mRole;
    Ref<RoleModeChangeData> mModelPanel;

    Callback<Value> LogicInit;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class EquipBagSystemLogic : public ViewLogic<EquipBagSystemData> {
public:
    EquipBagSystemLogic();

    void Init(const Value& param);
    Routine waitSendMsg(Text side);
    void showHint(bool isAlone);

private:
    void bind() override;
};

}
