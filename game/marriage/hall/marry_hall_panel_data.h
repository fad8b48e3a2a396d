#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/list.h"
#include "marriage/couple/marry_fan_item_data.h"
#include "marriage/hall/marry_hall_item_data.h"

namespace MarrySystem {
struct S_C_Attention_Somebody;
struct S_C_MarriageSeekingPanel;
struct S_C_Relationship_Panel;
}
namespace engine {
class ScrollView;
}

// Where single players look for each other: their notices, whom the player follows, and who follows
// him.
class MarryHallPanelData : public CustomBehavior {
public:
    void HallClick();
    void MyConcernClick();
    void MyFanClick();

    void FlowerClick();   // asks all for flowers,
    void ConcernClick();  // or to follow him
    void SeekMarriageClick();

    Ref<Label> name_lbl, charm_lbl;  // the player's own
    List<Ref<Sprite>> tabs;          // in the order of Tab
    Ref<Label> zhenghunInfo_lbl;     // what the column between name and buttons tells
    Ref<ScrollView> item_sv;
    Ref<Grid> item_grid;
    Ref<MarryHallItemData> marryHallItem_pref;
    Ref<MarryFanItemData> marryFanItem_pref;
    Ref<Label> nullItem_lbl;

protected:
    void onCreate() override;
    void onStart() override;

private:
    enum Tab : int32_t { Notices, Followed, Followers };  // the last two as the server counts them

    void choose(Tab chosen, const Text& column);
    void askForPeople();
    void showNotices();
    void cNotifyCharmChange();
    void UpdateHallData(const Ref<MarrySystem::S_C_MarriageSeekingPanel>& hall);
    void UpdateHallItemData(const Ref<MarrySystem::S_C_Attention_Somebody>& followed);
    void UpdateRelationData(const Ref<MarrySystem::S_C_Relationship_Panel>& people);

    Tab tab = Notices;
    List<Ref<MarrySystem::SeekingInfo>> notices;
};
