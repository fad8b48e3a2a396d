#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/kit/effect_slot.h"

namespace Cornucopia {
struct RecodePanel;
struct Result;
struct mainPanel;
}

// The cornucopia: a needle turns over eight amounts, and stops where the server says.
class JbppanelData : public CustomBehavior {
public:
    void Cq_BtnClick();
    void ClickAnim();
    void Wenhao_Fun();
    void Close_Fun();

    List<Ref<Label>> BSList;  // the amounts, clockwise from the top
    Ref<Node> zhizhen_tex;    // the needle
    Ref<Node> kuang_go;       // lights up while a draw is under way
    Ref<Label> needTip_lbl, lefttime_lbl, moneyZ_lbl, num_lbl;
    Ref<Node> cq_Btn_btn, redpoint_spr, tickSpr;
    Ref<Sprite> glow_spr, effect_tf;
    Ref<Grid> grid_grid;
    Ref<Node> record_item;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void ShowState(const Ref<Cornucopia::mainPanel>& state);
    void InitPanel();
    void ShowMoney();
    void ShowResult(const Ref<Cornucopia::Result>& result);
    void ShowRecords(const Ref<Cornucopia::RecodePanel>& told);
    void listRecords();
    bool canDraw() const;
    bool isDrawing() const;
    Routine turn(float degrees);
    void settle();

    Ref<Cornucopia::mainPanel> Info;
    Ref<Cornucopia::RecodePanel> records;
    bool dontPlayAnim = false;
    DeedSlot drawing;
    RoutineSlot awaiting{this}, turning{this};
    EffectSlot buttonGlow{this}, rays{this};
};
