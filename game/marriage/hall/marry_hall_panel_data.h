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

// The marriage hall, where single players look for each other. It lists their notices, the people
// whom the player follows, and those who follow him.
class MarryHallPanelData : public CustomBehavior {
public:
    void HallClick();
    void MyConcernClick();
    void MyFanClick();

    void FlowerClick();   // asks everybody for flowers
    void ConcernClick();  // asks everybody to follow the player
    void SeekMarriageClick();

    Ref<Label> name_lbl, charm_lbl;  // the player's own
    List<Ref<Sprite>> tabs;          // in the order of Tab
    Ref<Label> zhenghunInfo_lbl;     // the heading of the column between name and buttons
    Ref<ScrollView> item_sv;
    Ref<Grid> item_grid;
    Ref<MarryHallItemData> marryHallItem_pref;
    Ref<MarryFanItemData> marryFanItem_pref;
    Ref<Label> nullItem_lbl;

protected:
    void onCreate() override;
    void onStart() override;

private:
    // The server knows the last two by these numbers.
    enum Tab : int32_t { Notices, Followed, Followers };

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
