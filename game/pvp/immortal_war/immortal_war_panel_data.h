#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

namespace ServerInfoProto {
struct ServerInfos;
}

// The page from which the player goes to a war of several servers. The server tells where the war
// is held.
class WarEntryPage : public CustomBehavior {
public:
    void EnterClick();
    void DoShowRule();

    Ref<Label> desp_lbl;
    Ref<Grid> award_grid;

protected:
    struct Page {
        int32_t row;  // the page's key in kufuconfigDB
        int32_t help;
    };
    virtual Page page() const = 0;

    void onCreate() override;

private:
    void UpdateServerInfos(const Ref<ServerInfoProto::ServerInfos>& infos);

    bool isListKnown = false;
    int32_t cMasterServerID = 0, cServerID = 0;  // 0 until the server names a battle
};

class ImmortalWarPanelData : public WarEntryPage {
protected:
    Page page() const override { return {2, 182}; }
};

class ImmortalWorldContendingPanelData : public WarEntryPage {
protected:
    Page page() const override { return {1, 181}; }
};

class ImmortalWarAwardItemData : public Component {
public:
    void Init(int32_t rank, int32_t awardId);

    Ref<Sprite> honor_spr;
    Ref<Label> rank_lbl;
    Ref<ScrollView> award_sv;
    Ref<Grid> awardGrid_grid;
};

// The preview of what each rank in the immortal war gets.
class ImmortalWarAwardPreviewPanelData : public CustomBehavior {
public:
    void Close();

    Ref<Grid> rank_grid;
    Ref<ImmortalWarAwardItemData> awardItem_pref;
    Ref<Label> downtip_lbl;

protected:
    void onStart() override;
};
