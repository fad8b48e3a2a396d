#pragma once

#include "engine/widgets/list.h"
#include "ui/panels/view_logic.h"

// The chooser of the attack mode, "otherpanel". It closes after any choice.
class LeftTopOtherData : public CustomBehavior {
public:
    void Init(const Value& param) override;  // the main screen gives 0
    void ButtonClick(const Ref<Node>& button);
    void Close();

    Ref<Grid> itemGrid;
    Ref<Sprite> spriteBg, mTips;  // mTips marks the present mode
    Ref<Node> PeaceButton, TeamButton, CampButton, AllButton, Guildutton, Evilutton;

    Callback<int32_t> LogicBQUIInit;
    Callback<Ref<Node>> LogicButtonClick;
    DataCallLogic LogicClose, LogicOnDestroy;

protected:
    void onCreate() override;
    void onDestroy() override;
};

namespace LogicLibrary {

class LeftTopOtherLogic : public ViewLogic<LeftTopOtherData> {
public:
    LeftTopOtherLogic();
    void LogicBQUIInit(int32_t index);
    void SetTip(int32_t mode);
    void LogicButtonClick(const Ref<Node>& button);
    void LogicClose();
    void LogicOnDestroy();

    // A player who has left his team can't stay in its mode, whether the chooser is open or not.
    static void OnLeaveGroup();
    static int32_t GetFirstAttackMode();

private:
    void bind() override;
    void place();
    static Text whyNot(int32_t mode);  // empty if the mode may be chosen

    int32_t modeIndex = 0;
    Map<int32_t, Ref<Node>> buttonTransformDic;  // by mode
};

}
