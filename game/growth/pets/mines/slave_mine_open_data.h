#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"

namespace SlaveMine {
struct mineList;
struct operateFlag;
}
namespace engine {
class Grid;
}
struct SlaveMine_configDB;

// A kind of mine: what it costs, and what it brings.
class SlaveMineOpenItemData : public Component {
public:
    void InitData(int32_t key, int32_t rate);
    void OpenMine();
    Callback<int32_t> opened;  // gets the key of the mine

    Ref<Label> name_lbl, reward1_lbl, reward2_lbl, cost_lbl, rate_lbl;
    Ref<Sprite> reward1_spr, reward2_spr, cost_spr, rate_spr;
    Ref<TextureWidget> picture_tex;

private:
    Ref<SlaveMine_configDB> mDB;
    int32_t mKey = 0;
};

// The page on which the player opens a new mine. The server first tells whether he may. Then he
// sees the reward, and decides.
class SlaveMineOpenData : public CustomBehavior {
public:
    void ShowHelpDesp();

    Ref<Grid> mine_grid;
    Ref<SlaveMineOpenItemData> mineItem_pref;
    Ref<Label> tips_lbl, times_lbl;

protected:
    void onCreate() override;

private:
    void askForMines();
    void ShowMines(const Ref<SlaveMine::mineList>& list);
    void ChecMineIfOpen(int32_t key);
    void OnFlag(const Ref<SlaveMine::operateFlag>& outcome);
    void ShowReward();
    void SureOpenMine(int32_t key);

    int32_t mOpenKey = 0, mRate = 1;
    DeedSlot asking;
};
