#pragma once

#include "engine/render/graphics.h"
#include "ui/windows/bq_window.h"

// Keeps the stack of tabbed windows: one of each title, and only the last is seen. Features ask for
// one by its function, with SystemOpenUtil::OpenPanel.
class BqWindowMgr : public Component {
public:
    static inline Ref<BqWindowMgr> Instance;

    void Show(const Ref<FullShieldWindowMsg>& msg);
    void Close();  // closes the current window, and shows the one below again
    void CloseWithoutRollback();
    void CloseAllBqWindow();

    bool isOpen(const Text& menuUid) const;
    bool isOpen(const Text& menuUid, const Text& submenu) const;
    bool FullshieldShowing() const;

    // The nodes that guides point at, or none if no window is open.
    Ref<Node> GetBtnTranform(const Text& btnName) const;
    Ref<Node> GetSubBtnTransform(const Text& btnName) const;
    Ref<Node> GetCloseTransform() const;

    void SetScaleSize(float size);
    void SetOpenAbility(bool openAbility);
    void ChangeTransparent(float value);
    void UpdateActivitCount();
    Ref<Texture> FullShieldBgTex();  // none while the picture loads

    void AddBqWindowLists(const Ref<Node>& obj, const Text& titleName);
    void RemoveBqWindowLists(const Ref<Node>& obj);
    void SetOtherPanelHide();
    void InitFullShiled(const Ref<BqWindow>& bqWindow);
    static void MenuFilter(const Ref<Menu>& menu, const Text& jsonFile);
    static Ref<Node> FindChild(const Ref<Node>& obj, const Text& name);

    Ref<Node> fullShieldBlueprint;
    Ref<BqWindow> curWindow;
    float scaleSize = 1;
    bool openAbility = true;    // false: only the tab 选择服务器 opens
    bool isFullshield = false;  // whether a window was ever made
    Text LastTitle;
    List<Ref<Node>> BqWindowLists;  // the oldest first
    List<Text> BqWindowTitleLists;

protected:
    void onCreate() override;

private:
    void makeWindow();
    void applyScale(const Text& tabName);
    void takeOffStack(const Ref<Node>& window);
    void discard(Ref<Node> window);
    void bringBackLast();
    void backgroundLoaded(const Value& picture);

    Ref<Texture> fullShieldBgTex;
};

// Values that features keep while a window is open. They are dropped when it closes, or when a
// window of another title opens.
class BqWindowCacheMgr : public Object {
public:
    static BqWindowCacheMgr& GetInstance();

    void SetCache(const Text& key, const Value& value);
    void DeleteCache(const Text& key);
    Value GetCache(const Text& key) const;
    template<class T>
    Ref<T> GetCache(const Text& key) const
    {
        return GetCache(key).to<Ref<T>>();
    }
    void ClearCache();

private:
    static inline Ref<BqWindowCacheMgr> instance;
    Map<Text, Value> cacheDic;
};
