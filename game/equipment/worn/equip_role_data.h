#pragma once

#include "growth/role/pub_player_show_data.h"
#include "ui/panels/view_logic.h"

// The left half of the bag's window: the hero and what he wears, while no other page stands there.
class EquipRoleData : public BQBaseData {
public:
    Ref<Node> NeedHideObj;
    Ref<PubPlayerShowData> data;

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class EquipRoleLogic : public ViewLogic<EquipRoleData> {
public:
    EquipRoleLogic();

    void ShowMode(bool isShown);
    void OnDestroy();

private:
    void bind() override;
};

}
