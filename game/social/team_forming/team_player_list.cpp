/*
 * Passes on the button's parent, so buttons must be direct children of their row.
 */
#include "social/team_forming/team_player_list.h"

#include "core/events/event_bus.h"

void TeamPlayerList::tellRow(EventId id, const Ref<Node>& button)
{
    MsgDispatch::SendMsg(id, button->parent(), true);
}
