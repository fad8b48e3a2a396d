#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"
#include "engine/widgets/scroll.h"

namespace engine {
class Panel;
}

// A column of numbers that the player turns, such as the hours of a time. Tells the one that has
// come to stand in the middle.
class CenterTimeCtrl : public CentreOnChild {
public:
    Text MsgType;     // which wheel it is: "HuntSetTime_Change" and this is its event
    Ref<Panel> Drag;  // clips the column
    Callback<Ref<Node>> PonCenter;

    void onCenterFinished(const Ref<Node>& centred);
    void SendMsg();

protected:
    void onStart() override;

private:
    Ref<Node> mNowCenterObject;
    Ref<Node> tran;
};
