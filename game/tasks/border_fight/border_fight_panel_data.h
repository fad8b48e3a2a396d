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

// A task on the board of border tasks. What its buttons do depends on how far the player is with
// the task.
class BorderFightItemData : public Component {
public:
    enum Label { NotTaken, Taken, Done };

    void show(const Ref<NpcContentSpace::NpcTask>& task);
    void PlayRefreshEffect();
    static Text currencyOf(const char* setting);  // the icon of the currency that the setting names

    Ref<NpcContentSpace::NpcTask> task;
    Ref<taskdefDB> row;

    Ref<engine::Label> labelName, labelContent, labelState;
    Ref<Sprite> spriteSanJiao;  // the coloured corner behind labelState
    List<Ref<Node>> stars;
    Ref<Grid> itemGrid;
    Ref<Node> objDelete, objBtnA, objBtnB;
    Ref<engine::Label> labelAText, labelBText;
    Ref<Sprite> sprite_yuanbao_spr, objRefreshEffect;

private:
    void showState();

    EffectSlot fresh{this};
};

// The board of border tasks. It offers three tasks at a time, with one to five stars each. The
// player can pay for other tasks.
class BorderFightPanelData : public CustomBehavior {
public:
    static inline bool isOpen = false;  // while the board is open, no task goes on by itself

    void Init(const Value& param) override;
    void OnHelp();
    void OnA();  // buys other tasks
    void OnB();  // buys tasks with five stars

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
