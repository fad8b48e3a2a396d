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

    // For scripts. LuaCall runs when the window is open. LuaLoadPanel runs when the player chooses
    // a page that the window's setting lists, but the client doesn't know. Scripts fill it, and
    // name its tab in NewBossLogic::LuaGetPageName.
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

// The window for the bosses of the player's own server. Its parameter is the function of a page, or
// a text like "1103;2" with the page and the layer to show first.
class ThisServerBossPanelData : public BossWindowData {
public:
    void Init(const Value& param) override;
    void ClosePanel() override;

    Ref<BossPanelData> WorldBossPanel_pref, SecretBossPanel_pref, PowerBossPanel_pref;
    Ref<BossPanelData> PersonalBossPanel_pref, VIPBossPanel_pref, SupremeBossPanel_pref;

private:
    void choose(BossPanelData& page);

    int32_t openLayer = -1;          // the layer for the first page that is chosen, from 0 on
    List<Ref<BossPanelData>> begun;  // the pages that know their layer
};

// The window for the bosses whom several servers share, on a map of their own or in the mirages.
// Its parameter is a map: "panelUID" is the function of a page, "panelLayer" the layer to show
// first.
class CrossServerPageBossPanelData : public BossWindowData {
public:
    void Init(const Value& param) override;
    void ClosePanel() override;

    Ref<BossPanelData> CrossServerBossPanel_pref;
    Ref<MountBossPanelData> MirageBossPanel_pref;
};
