#pragma once

#include "core/model_manager.h"

namespace engine {
class Grid;
class Label;
class Sprite;
class TextureWidget;
}
namespace AutoPushFunction {
struct Msg_S2C_Apf_Main_PanelInfo;
}

// A row of the suggestions: something that the player could do now.
class FriendlyTipsItemData : public Component {
public:
    void InitData(int32_t key, const Text& text);  // the key is a row of auto_push_functionDB
    void ClickGoTo();

    Ref<Label> mNameLab, mTImesLab;
    Ref<Sprite> mIconSpr;
    Ref<TextureWidget> mIconTex;  // for an icon that is no sprite
    Text mGotoEvent;
};

// The server's suggestions for a player who has stood idle for a while.
class FriendlyTipsPanelData : public Component, public Listener {
public:
    void AutoPushPanelInfo(const Ref<AutoPushFunction::Msg_S2C_Apf_Main_PanelInfo>& push);
    void ClickGoToEvent();
    void ClosePanel();

    Ref<Node> G_Panel;
    Ref<Grid> mItemGrid;
    Ref<FriendlyTipsItemData> G_ItemBlueprint;

protected:
    void onCreate() override;
    void onFrame() override;
};

namespace LogicLibrary {

class FriendlyTipsPanelLogic : public ModelBase {
public:
    void SetApfMainPanelInfo(const Ref<AutoPushFunction::Msg_S2C_Apf_Main_PanelInfo>& push);

    static constexpr char AutoPushPanelInfo[] = "FriendlyTipsPanelLogic_AutoPushPanelInfo";
};

}
