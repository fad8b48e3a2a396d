/*
 * Reports when another number has settled in the middle of the wheel. The base class's finished
 * callback leads to onCenterFinished, which compares the node with mNowCenterObject and calls
 * SendMsg on a change, while PonCenter is called either way.
 */
#include "ui/widgets/time_wheel.h"

#include "core/events/event_bus.h"
#include "core/scene/transform_helpers.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "engine/widgets/panel.h"

// The number with which the wheel begins doesn't count as a change.
void CenterTimeCtrl::onStart()
{
    tran = node();
    CentreOnChild::onStart();
    mNowCenterObject = centred();
    finished.add({this, &CenterTimeCtrl::onCenterFinished});
}

void CenterTimeCtrl::onCenterFinished(const Ref<Node>& centred)
{
    if (centred != mNowCenterObject) {
        mNowCenterObject = centred;
        if (tran && Drag)
            TransformExpand::BQSetY(tran, Drag->clipOffset().y);
        SendMsg();
    }
    PonCenter(centred);
}

void CenterTimeCtrl::SendMsg()
{
    const auto label = mNowCenterObject ? mNowCenterObject->component<Label>() : nullptr;
    // A wheel without a name, or a centred node without a label, sends nothing.
    if (!label || MsgType.empty())
        return;
    const int32_t number = BQUtil::ParseInt(label->text());
    MsgDispatch::SendMsg("HuntSetTime_Change" + MsgType, number, true);
}
