/*
 * Shows the state of a goal by looking it up in a table. The row that is found gives a look and a
 * name, and these decide between button and stamp, the red point, the caption and whether clicks
 * are taken. Button and stamp take turns: one is switched on as the other goes off.
 */
#include "activities/window/activity_state.h"

#include "core/global.h"
#include "engine/scene/collider.h"
#include "engine/templates/furnish.h"
#include "engine/widgets/widget.h"
#include "ui/kit/award_button.h"

namespace {

enum class Look {
    Inviting,  // with a red point
    Active,
    Grey,    // can be tapped, and the server says what is missing
    Closed,  // grey, and takes no clicks
    Stamped,
};

struct StateRow {
    int32_t state;
    Look look;
    const char* name;  // the key of the caption, or the picture of the stamp
};

using namespace ActivityState;

// Stands in for 0 and for numbers that the table lacks. Its caption is that of toClaim, so only
// the look tells the two apart.
constexpr StateRow notYet{0, Look::Grey, "H_D_C_D_11388"};
constexpr StateRow claimedOnButton{claimed, Look::Closed, "B_X_I_1"};
constexpr StateRow rows[] = {
    {toClaim, Look::Inviting, "H_D_C_D_11388"}, {claimed, Look::Stamped, "img_flylqzhang"},
    {recharge, Look::Active, "H_D_C_D_11389"},  {notReached, Look::Stamped, "img_weidacheng"},
    {reached, Look::Stamped, "img_yidacheng"},  {6, Look::Stamped, "img_weidacheng"},
    {lacksGoods, Look::Grey, "H_D_C_D_11390"},  {toExchange, Look::Inviting, "H_D_C_D_11390"},
    {exchanged, Look::Closed, "H_D_C_D_11391"}, {ranking, Look::Active, "H_D_C_D_11392"},
    {goThere, Look::Active, "H_D_C_D_11393"},   {shop, Look::Active, "VIPT_1"},
    {toBuy, Look::Active, "H_D_C_D_11394"},
};

const StateRow& rowOf(int32_t state, bool keepsButton)
{
    if (keepsButton && state == claimed)
        return claimedOnButton;
    // Both results refer to constants of this file, so the reference stays valid after the call.
    const auto row = std::ranges::find(rows, state, &StateRow::state);
    return row == std::end(rows) ? notYet : *row;
}

}

void showActivityState(const ActivityStateWidgets& widgets, int32_t state, bool keepsButton)
{
    const StateRow& row = rowOf(state, keepsButton);
    const bool isStamped = row.look == Look::Stamped;
    widgets.button->node()->setActive(!isStamped);
    widgets.stamp->node()->setActive(isStamped);
    widgets.redPoint->setActive(row.look == Look::Inviting);
    if (isStamped) {
        // For a stamp the name is a picture; for the other looks it is the key of a caption.
        widgets.stamp->setSpriteName(row.name);
        return widgets.stamp->fitToPixels();
    }
    setCaption(widgets.button->node(), Global::GetTip(row.name));
    const bool isClosed = row.look == Look::Closed;
    showAward({widgets.button}, isClosed                 ? Award::Claimed
                                : row.look == Look::Grey ? Award::NotYet
                                                         : Award::ToClaim);
    // This is set both ways, because the same button may show a closed goal first and an open one
    // later.
    widgets.button->node()->component<BoxCollider>()->setEnabled(!isClosed);
}
