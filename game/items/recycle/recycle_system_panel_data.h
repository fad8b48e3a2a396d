#pragma once

#include "core/custom_behavior.h"

namespace engine {
class Label;
class Sprite;
}
class ItemRecyclePanelData;
class RecycleMainPanelData;
class RecycleRankPanelData;
struct WindowReply;

// The window of recycling. It is opened with the name of a tab: "Main", "Equip", "Prop" or "Rank".
// "Target" opens the targets in a window above it. Each page is made once, and then only moved out
// of sight.
class RecycleSystemPanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;
    void OnClickTabBtn(const Value& param);
    void CommonLuaMsg(const WindowReply& reply);
    void OnRedPointFresh();
    void SendMsg(int32_t id);
    void TargetClick();
    void CloseClick();

    Ref<Node> paneParentl_tf;
    List<Ref<Sprite>> bg_lists;  // the tabs from the top, each with its name
    Ref<Node> targetRP_go;

    Text msg;  // the tab that is shown
    Ref<RecycleMainPanelData> mainData;
    Ref<ItemRecyclePanelData> itemRecycleData;
    Ref<RecycleRankPanelData> rankData;
    Ref<Node> lastOpenPanel;

protected:
    void onCreate() override;

private:
    Routine DelayShowUI(Value param);
    void markTab();
    void showTab();
    void loadPage(const Text& name, const Value& param);
    void adopt(const Ref<Node>& page);
    void bringIn(const Ref<Node>& page);
};
