#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

// Explains the guild war to a player who comes to its ground. He can switch this off.
class GWDespData : public CustomBehavior {
public:
    void NoAlertClick();
    void Close();

    Ref<Node> select_go;  // ticked if the panel isn't to open by itself any more
    Ref<Grid> reward_grid;
    List<Ref<Label>> descLabList;

protected:
    void onCreate() override;

private:
    void DisConnect(int32_t reason);
};
