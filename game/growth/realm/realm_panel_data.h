#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "ui/kit/effect_slot.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
}
namespace Realm {
struct Msg_S2C_All_RealmInfo;
struct Msg_S2C_Realm_Notify_Uplevel_Info;
struct sGetZhenYuanInfo;
struct sRealmInfo;
}
class AttributeRow;
class BlessingBar;
class PubPowerData;
class RealmItemData;
struct realmDB;

// The page of the player's realm: what its levels give, how much true essence the next one needs,
// and where that is won or bought back.
class RealmPanelData : public CustomBehavior {
public:
    static Text attributesOf(const realmDB& level);  // as pairs of attribute and value

    void ClickUpLevel();
    void ClickGetRealm();  // opens the storyline, which leads through the realms
    void ClickSources();
    void ClickMissed();

    Ref<Label> label_upLevel_lbl;
    Ref<BlessingBar> bar;  // has a star for each level of the realm
    Ref<Sprite> btnUpLevel_spr, effectParent_spr;
    Ref<Node> upLevelRedPoint_go;
    Ref<Grid> attrs_grid, rewardItems_grid, source_grid;
    Ref<AttributeRow> attrLine_pref;
    Ref<Node> tf_PowerParent_tf;
    Ref<RealmItemData> item_pref;
    Ref<ScrollView> source_sv;
    Ref<Node> noneMissed_go, missedRedPoint_go;
    List<Ref<Sprite>> tabs;  // for the sources, and for what the player missed

protected:
    void onCreate() override;

private:
    void SendMsg(int32_t id);
    void OnUpdatePanelData(const Ref<Realm::Msg_S2C_All_RealmInfo>& all);
    void OnUpdateSingleData(const Ref<Realm::Msg_S2C_Realm_Notify_Uplevel_Info>& risen);
    void show(const Ref<Realm::sRealmInfo>& info);
    void showAttributesOf(const realmDB& level);
    void showEssence(int32_t held, int32_t needed);
    void showRewards(int32_t realm);
    void showSources();
    void chooseTab(bool showsMissed);
    int64_t missedRuns(int32_t task) const;
    void find(int32_t task);  // asks whether to buy back what was missed at this source
    void buyBack(int32_t task);

    int32_t RealLevel = 0;  // the player's level as a key of realmDB, or 0 if he has none yet
    bool isShown = false, isMax = false, canUpLevel = false, missedIsChosen = false;
    List<Ref<Realm::sGetZhenYuanInfo>> sources;
    Ref<PubPowerData> mPower;
    DeedSlot rising, finding;
    EffectSlot effect{this};
};
