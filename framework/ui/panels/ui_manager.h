#pragma once

#include "engine/base/callback.h"
#include "engine/names.h"

// Where a panel stands: on the stack of ordinary windows, or at a fixed depth that no window takes.
enum class UILayerType {
    Background,
    BackgroundTip,
    Default,  // on the stack of ordinary windows
    Foreground,
    ForegroundTip,
    ForegroundPanel,
    Loading,
    SystemTip,
    ItemTips,
    Chapter,
};

// Opens and closes every panel by the name of its template, and puts it in front of or behind the
// others.
class UIManager : public Object {
public:
    using OpenCallBack = Callback<Ref<Node>, Value>;  // the panel, and what it was opened with
    using FullShiledOpenImpl = Callback<Value>;
    // True closes all tabbed windows, false only the last one.
    using FullShiledCloseImpl = Callback<bool>;

    static UIManager& GetInstance();

    // Opens a panel. Its view gets `param` in its Init. `modelZ` is the room that a model needs in
    // front of the window below, usually 1000. A panel that is open already stays as it is. The
    // name "bqmenu" opens a tabbed window; `param` is then a FullShieldWindowMsg.
    static void Open(const Text& name, const Value& param = {}, int32_t modelZ = 0,
                     const Ref<Node>& tfParent = {}, const OpenCallBack& callback = {},
                     bool clearOther = false, UILayerType layerT = UILayerType::Default);
    static void Close(const Text& name);
    static void CloseAll(const Text& ignore = {});  // also tabbed windows
    static void CloseAllCommon(const Text& ignore = {});
    static void CloseAllBqwindow();
    static inline Text lasting;  // the name of a panel that stays open until it is closed by name

    // Hands a template to `done`, or none for an unknown name. A template of the package comes at
    // once. One that an update has brought, or that a script serves, comes later.
    static void loadTemplate(const Text& name, const Callback<Value, Value>& done,
                             const Value& param = {});

    static bool IsPanelDisplay(const Text& name);  // whether the panel is open, seen or not
    static int32_t GetDisplayPanelCount();
    // Returns whether a panel is seen. The talk of an NPC waits until none is.
    static bool HasStopTaskPanel();
    static bool HasLimitFramePanel();
    static bool HasWindow();  // whether a panel stands on the stack

    // These give a place to panels that were not opened by name. A window goes on top of the stack.
    // A sub-panel goes into the window on top, or into the one whose PanelInstanceId is given.
    static void ChangeSpecificLayer(const Ref<Node>& panel, UILayerType layer);
    static void ChangeSortLayer(const Ref<Node>& panel, int32_t zInterval, bool internalPanel);
    static void AddOtherPanelLayer(const Ref<Node>& panel, bool haveModel, int32_t zInterval);
    static void AddInternalPanelLayer(const Ref<Node>& panel, bool haveModel, int32_t zInterval);
    static void ChangeInternalLayer(const Ref<Node>& panel, int32_t depth, int32_t zInterval);
    static void ChangeInternalLayer(int32_t parentId, const Ref<Node>& panel, int32_t depth,
                                    int32_t zInterval);
    static void RefreshInternalPanelPos(const Ref<Node>& panel);
    static void RefreshOtherPanelPos(const Ref<Node>& panel, bool useLastZ);
    static void RemoveOtherPanelLayer(const Ref<Node>& panel);
    static void RemoveInternalPanelLayer(const Ref<Node>& panel);
    static void RemoveCacheUIPanel(const Ref<Node>& panel);
    static void ChangePanelDepthsFromAPanel(const Ref<Node>& start, const Ref<Node>& target);

    // Set the functions that open and close tabbed windows.
    static void SetFullShiledOpenImpl(const FullShiledOpenImpl& hook);
    static void SetFullShiledCloseImpl(const FullShiledCloseImpl& hook);

private:
    // The depths and the room that a panel on the stack takes up.
    struct CacheUIPanelData : Object {
        int32_t _baseDepth = 0;  // the depth of the last of its own widget panels
        int32_t _baseZ = 0;
        int32_t _panelZ = 0;
        int32_t _lastDepth = 0;  // the same with its sub-panels
        int32_t _lastZ = 0;
        Text objName;
        Ref<Node> panel;
    };
    struct LoadResourceData : Object {
        Text name;
        Value param;
        Ref<Node> tfParent;
        OpenCallBack openCallBack;
        UILayerType layerT = UILayerType::Default;
        int32_t modelZ = 0;
    };

    static void LoadResourceDone(const Ref<Object>& asset, const Ref<LoadResourceData>& request);
    static int32_t SetLayerData(const Ref<Node>& panel, int32_t depth, int32_t z);
    static void AddCacheUIPanel(const Ref<Node>& panel, const Ref<CacheUIPanelData>& data);
    static void ChangeOtherPanelLayer(const Ref<Node>& panel, bool internalPanel, bool haveModel,
                                      int32_t zInterval);
    static void placeInside(CacheUIPanelData& window, const Ref<Node>& panel, int32_t depth,
                            int32_t z);
    static Ref<CacheUIPanelData> top();  // the uppermost panel; none if the stack is empty
    static int32_t UILayerTypeLastDepth();
    static int32_t UILayerTypeLastZ();

    static constexpr int32_t UILayerIntervalDepth = 100;
    static constexpr int32_t UIBaseDepth = 100;
    static constexpr int32_t UIBaseZ = -1000;

    static inline Ref<UIManager> instance;
    static inline Map<Text, Ref<Node>> displayDic;
    static inline Map<int32_t, Ref<CacheUIPanelData>> defaultPanelDic;  // by the panel's id
    static inline List<Ref<CacheUIPanelData>> defaultPanelList;  // the uppermost panel is the last
    static inline FullShiledOpenImpl fullShiledOpenImpl;
    static inline FullShiledCloseImpl fullShiledCloseImpl;
};
