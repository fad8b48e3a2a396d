/*
 * Passes the server's elixir panel message on unchanged as an event.
 */
#include "growth/wings/wing_lian_ling_panel_logic.h"

#include "core/events/event_bus.h"
#include "messages/Wing.h"

void WingLianLingPanelLogic::UpdateAttrElixirPanel(const Ref<Wing::S_C_AttrElixirPanel>& panel)
{
    MsgDispatch::SendMsg(S_C_AttrElixirPanel, panel);
}
