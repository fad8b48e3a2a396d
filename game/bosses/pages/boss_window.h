#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"
#include "ui/kit/kept_pages.h"

class BossPanelData;
class MountBossPanelData;

// A window with a page for each kind of bosses.
class BossWindowData : public CustomBehavior {
public:
    virtual void ClosePanel() = 0;

    // For scripts: the window is open; and a page is chosen that the client doesn't know, though
    // the window's setting lists its function. They fill it, and name its tab in
    // NewBossLogic::LuaGetPageName.
    void LuaCall();
    void LuaLoadPanel(int32_t function, const Ref<Node>& page);

    Ref<Node> panelParent_tf;
    Ref<Grid> itemParent_grid;
    Ref<PageTab> item_pref;

protected:
    void onCreate() override;
    void addScriptPage(int32_t function);
    void showPages(int32_t asked);

    KeptPages pages{this};
};

// That of the player's own server. It opens with the function of a page, or with "1103;2": that
// page, and the layer that is open first.
class ThisServerBossPanelData : public BossWindowData {
public:
    void Init(const Value& param) override;
    void ClosePanel() override;

    Ref<BossPanelData> WorldBossPanel_pref, SecretBossPanel_pref, PowerBossPanel_pref;
    Ref<BossPanelData> PersonalBossPanel_pref, VIPBossPanel_pref, SupremeBossPanel_pref;

private:
    void choose(BossPanelData& page);

    int32_t openLayer = -1;  // from 0 on, for the first page that is chosen
};

// That of the bosses whom several servers share, on a map of their own or behind the mirage. It
// opens with a map: "panelUID" is the page's function, "panelLayer" the layer that is open first.
class CrossServerPageBossPanelData : public BossWindowData {
public:
    void Init(const Value& param) override;
    void ClosePanel() override;

    Ref<BossPanelData> CrossServerBossPanel_pref;
    Ref<MountBossPanelData> MirageBossPanel_pref;
};
