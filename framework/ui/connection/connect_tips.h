#pragma once

#include "engine/names.h"
#include "engine/widgets/label.h"

struct UnusualTipParam : Object {
    int32_t Type = 0;
    Text Tips;
};

void showUnusualTip(int32_t type, const Text& text);  // the notice appears in the next frame

// Tells why there is no connection, and closes itself.
class ConnectFailTips : public Component {
public:
    void SetData(const Ref<UnusualTipParam>& param);
    Routine DestroySelf();
    void DestroyThis();

    Ref<Label> mTipLabel;
};

// Covers the screen while the client connects again.
class ConnectAgainTips : public Component {
public:
    Ref<TextureWidget> mLoadBg;
    Ref<Node> BlackBG;

protected:
    void onStart() override;
};
