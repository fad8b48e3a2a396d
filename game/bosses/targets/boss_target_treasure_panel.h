#pragma once

#include "bosses/targets/boss_treasure_rows.h"
#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "ui/kit/effect_slot.h"

namespace BossTarget {
struct C_S_GetLotteryRecord;
struct S_C_BossTargetPoint;
struct S_C_LotteryResult;
}
class UI3DModel;

// The page 首领宝库, which draws from pools of treasure. A light runs round the chosen pool's ring
// and stops on the prizes. They are announced once, even if the player leaves meanwhile.
class BossTargetTreasurePanelData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // takes the index of the pool to begin with, or none
    void SingleClick();
    void TenClick();
    void LogClick();
    void LogCloseClick();
    void ChangeClick();  // opens the shop that takes the points
    void JumpAnimClick();

    Ref<Grid> tag_grid;
    Ref<BossTargetTreasureTagItemData> tag_pref;
    Ref<Node> award_tf;  // the parent of the ring's cells; the first one stands on it
    Ref<BossTargetTreasureAwardItemData> award_pref;
    Ref<Sprite> model_spr, lock_spr;
    Ref<TextureWidget> bigAward_tex;
    Ref<Label> point_lbl;
    Ref<Node> single_tf, ten_tf;  // what the draws cost
    Ref<Node> jumpAnim_go;        // the tick for skipping the animation
    Ref<Node> log_go;
    Ref<ScrollView> log_sv;
    Ref<Grid> log_grid;
    Ref<BossTargetTreasureLogItemData> log_pref;

protected:
    void onCreate() override;
    void onStart() override;
    void onDisable() override;

private:
    void ClickTagItem(const Ref<BossTargetTreasureDB>& pool);
    void CreateBigAward();
    void SetConsumeNum();
    void Lottery(int32_t count);
    void ShowPoints(int32_t points);
    void OnPoints(const Ref<BossTarget::S_C_BossTargetPoint>& news);
    void OnLog(const Ref<BossTarget::C_S_GetLotteryRecord>& log);
    void OnDrawn(const Ref<BossTarget::S_C_LotteryResult>& result);
    void OnChoiceMade();

    // treasure_light.cpp: the draw itself.
    Routine DoAnim();
    void Step(const std::function<bool(int32_t cell)>& staysLit = {});
    void ShowAward();
    bool RefuseWhileRunning() const;

    List<Ref<BossTargetTreasureAwardItemData>> cells() const;

    Ref<BossTargetTreasureDB> pool;       // the chosen pool
    Ref<BossTargetTreasureDB> drawnPool;  // the pool of the last draw
    List<int32_t> drawn;                  // drawn cells, from 0 on; empty once they are announced
    int32_t lightAt = 0;                  // the cell that is lit next
    DeedSlot drawing;
    RoutineSlot light{this};
    EffectSlot lockEffect{this};
    Ref<UI3DModel> ui3DModel;
};
