#pragma once

#include "core/events/event_bus.h"

namespace engine {
class Grid;
class Label;
class Sprite;
}
class UI3DModel;
struct itemRecycleRankAwardsDB;

struct RecycleRankData {
    Text playerName, num;
    int32_t rank = 0;
    int64_t roleId = 0;
};

// One player of the ranking, and what his rank wins.
class recycleRankItemData : public Component {
public:
    void SetData(const RecycleRankData& data);
    static Ref<itemRecycleRankAwardsDB> SetAward(int32_t rank);
    void CreatAward();
    void OnClickBg();

    Ref<Sprite> rankNum_spr;  // the medal of the first three
    Ref<Label> rankNum_lbl, name_lbl, num_lbl;
    Ref<Grid> award_tf;
    int32_t rank = 0;
    int64_t roleId = 0;
};

// The ranking of those who have recycled the most, with the figure of the first player.
class RecycleRankPanelData : public Component, public Listener {
public:
    void OnGetChartInfo(const List<ValueMap>& entries);
    void CreatItem(const List<ValueMap>& dicList);
    void OnResChartPlayerFacade(const Value& param);
    void ShowModel(int32_t job, int32_t gender, int32_t clothID, int32_t lWeaponID, int32_t wingID,
                   bool needShowWing);
    void OnRedPointFresh();
    void TargetClick();
    void HelpClick();

    Ref<Label> myRank_lbl, myName_lbl, myNum_lbl;
    Ref<Grid> rankItem_tf;
    Ref<recycleRankItemData> item_go;
    Ref<Sprite> model_tf;
    Ref<Node> none_tf, noRankTips, rp_go;
    Ref<UI3DModel> ui3DModel;
    ValueMap firstdic;

protected:
    void onCreate() override;

private:
    void showOwnRank();
};
