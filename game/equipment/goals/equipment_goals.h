#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace AllTargetSpace {
struct AllTargetInfo;
struct TargetInfo;
}
struct TargetAttriDB;

// A goal for all eight pieces: the level that the player has, the next one, and how far he is.
class AttrButeTipData : public BQBaseData {
public:
    enum Kind { Gems = 1, Polish, Strength, Advance, GodSkills };

    // In the window on top. `tip` is the page's own, made anew where it is gone; the blueprint is
    // `{template: attrbutetip}`.
    static void open(Ref<AttrButeTipData>& tip, const Ref<Node>& page, const Ref<Node>& blueprint,
                     int32_t kind, int32_t depth, bool isShowGoTo = false);
    // Of the hero's eight pieces, so many meet a level's requirement.
    static int32_t countMeeting(int32_t kind, int32_t requirement);

    void Init(int32_t tipId, bool isShowGoTo);
    void Click();  // activates; the server decides
    void Hide();

    // For scripts, which serve the other kinds.
    Text LuaGetTopTitle(int32_t kind, int32_t id);
    void LuaSetGoToPanel(int32_t kind);
    Text LuaGetRightStateStr();

    Ref<Label> TopTitle, lefTitle, leftLevel, leftState, RighTitle, RightLevel, RighState;
    Ref<Label> attrItem;
    Ref<Grid> leftGird, rightGird;
    Ref<Node> rightPanel, leftPanel, mObj;
    Ref<Sprite> mBtn;
    Ref<Label> mBtnLbl;
    Ref<Node> btnRedPoint_go, mGotoPanel;
    Ref<Label> mGotolab, mGotoBtnLab;
    Ref<Sprite> mGotoBtn;

    int32_t mType = 0;
    Ref<AllTargetSpace::TargetInfo> mInfo;
    int32_t mIndex = 0, MaxLevel = 0;  // the progress towards the next level
    Text defaultcolor = "[633a14]", unActiveColor = "[5F3506]", graycolor = "[757575]",
         greencolor = "[43ba27]";

protected:
    void onCreate() override;

private:
    void SetGoToPanel();
    void OnGoals(const Ref<AllTargetSpace::AllTargetInfo>& goals);
    void PhaseDisplay();
    void showLeft(const Ref<TargetAttriDB>& level, const Text& state, const Text& color);
    void showAttributes(const Ref<Grid>& grid, const Ref<TargetAttriDB>& level, const Text& color);
    Text GetRightStateStr(const TargetAttriDB& next);
    Text progress(int32_t count, int32_t total, const Text& words);
};
