#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "ui/kit/effect_slot.h"

namespace NpcContentSpace {
struct BjzgTaskShuaEff;
struct NpcContent;
struct NpcTask;
}
struct npc_bjzg_funcDB;
struct taskdefDB;

// One task of the board. What its buttons do depends on how far he is with it.
class BorderFightItemData : public Component {
public:
    enum Label { NotTaken, Taken, Done };

    void show(const Ref<NpcContentSpace::NpcTask>& task);
    void PlayRefreshEffect();
    static Text currencyOf(const char* setting);  // of what that setting says is paid

    Ref<NpcContentSpace::NpcTask> task;
    Ref<taskdefDB> row;

    Ref<engine::Label> labelName, labelContent, labelState;
    Ref<Sprite> spriteSanJiao;  // the corner behind his state
    List<Ref<Node>> stars;
    Ref<Grid> itemGrid;
    Ref<Node> objDelete, objBtnA, objBtnB;
    Ref<engine::Label> labelAText, labelBText;
    Ref<Sprite> sprite_yuanbao_spr, objRefreshEffect;

private:
    void showState();

    EffectSlot fresh{this};
};

// The border tasks: three at a time, with one to five stars. For a price the board gets others.
class BorderFightPanelData : public CustomBehavior {
public:
    static inline bool isOpen = false;  // meanwhile no task goes on by itself

    void Init(const Value& param) override;
    void OnHelp();
    void OnA();  // other tasks
    void OnB();  // only such with five stars

    Ref<Node> objContent;
    Ref<Grid> itemGrid;
    Ref<BorderFightItemData> itemBlueprint;
    Ref<Label> labelTip, labelAText, labelBText;
    Ref<Node> btnA, btnB;
    Ref<Sprite> sprite_btnAyuanbao_spr, sprite_btnByuanbao_spr;

protected:
    void onCreate() override;
    void onDestroy() override;

private:
    void takeBoard(const Ref<NpcContentSpace::NpcContent>& board);
    void takeRefreshed(const Ref<NpcContentSpace::BjzgTaskShuaEff>& tasks);
    void goOnWith(const BorderFightItemData& row);
    void finishAtOnce(const BorderFightItemData& row);
    void drop(const BorderFightItemData& row);
    void request(int32_t id, const Text& text = {});

    Ref<npc_bjzg_funcDB> prices;
    bool isFinishNum = false;  // all tasks of the day are done
    DeedSlot asking;
};
