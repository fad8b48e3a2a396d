#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"

namespace engine {
class Grid;
class ScrollBar;
class Sprite;
}
namespace DeadHelpSysSpace {
struct DeadHelpData;
struct HelpPlayerData;
}
class DeadHelpPanel;

// A row with one call for help, which stays until its time is over.
class DeadHelpItem : public Component {
public:
    void Init(const Ref<DeadHelpPanel>& owner, int32_t call,
              const Ref<DeadHelpSysSpace::HelpPlayerData>& caller);
    int32_t GetIndex() const;
    void OnGo();

    Ref<Sprite> spriteHead, spriteHeadKuang;
    Ref<Label> labelLevel, labelWord, labelButtonText;

private:
    void SetData();

    int32_t index = 0;
    Ref<DeadHelpSysSpace::HelpPlayerData> data;
    Ref<DeadHelpPanel> panel;
    AnswerSlot going;
    CountdownSlot corAutoCutButtonText{this};
};

// The panel 江湖救急, which lists the players who ask for help.
class DeadHelpPanel : public CustomBehavior {
public:
    static void AddParam(const Ref<DeadHelpSysSpace::DeadHelpData>& data);  // or refreshes a call
    static void DeleteParam(int32_t index);
    static void ClearParam();

    void OnAddParam(const Ref<DeadHelpSysSpace::DeadHelpData>& call);
    void OnRefreshParam(const Ref<DeadHelpSysSpace::DeadHelpData>& call);
    void DeleteItem(const Ref<DeadHelpItem>& item);
    void OnClose();
    void OnHelp();

    static Map<int32_t, Ref<DeadHelpSysSpace::HelpPlayerData>> msgDic;

    Ref<Grid> rewardItemTran;
    Ref<DeadHelpItem> itemBlueprint;
    Ref<Grid> itemGrid;
    Ref<ScrollBar> itemBar;
    Ref<Node> pubParent;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void BuildPubBG();
    void ShowReward();
    Ref<DeadHelpItem> CreateItem();
    void showCall(int32_t index, const Ref<DeadHelpSysSpace::HelpPlayerData>& caller);

    Map<int32_t, Ref<DeadHelpItem>> itemList;  // by the index of the call
};
