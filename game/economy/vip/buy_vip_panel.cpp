#include "economy/vip/buy_vip_panel.h"

#include "core/global.h"
#include "engine/widgets/label.h"

Ref<BuyVIPPanel> BuyVIPPanel::Instance;

void BuyVIPPanel::Init(int32_t state)
{
    Instance = this;
    tips_lbl->setText(Global::GetTip(state == 1 ? "B_VIPP_11416" : "B_VIPP_11417"));
}
