#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace Misc {
struct msg_s_c_gm_info_ntfy;
}

// Tells a player who has recharged enough how to reach a personal service agent.
class ProperServicePanelData : public CustomBehavior {
public:
    // The parameter is the server's notice. Without one, the panel asks for it.
    void Init(const Value& param) override;
    void RefreshInfo(const Ref<Misc::msg_s_c_gm_info_ntfy>& info);
    void RefreshMoney(int32_t recharged);
    void SetServiceContact(const Text& number, int32_t recharged);
    void CreateReward(const Text& rewards);  // items with their numbers: "1001;5|1002;3"

    void GotoClick();
    void CloseClick();

    Ref<Label> serviceContact_lbl, money_lbl;
    Ref<Grid> gift_grid;

protected:
    void onCreate() override;
};
