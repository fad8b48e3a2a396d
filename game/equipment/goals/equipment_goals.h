#pragma once

#include "core/custom_behavior.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace AllTargetSpace {
struct AllTargetInfo;
struct TargetInfo;
}
struct TargetAttriDB;

// The tip about a goal for all eight worn pieces. It shows the level that the player has, the next
// one, and how far he is.
class AttrButeTipData : public BQBaseData {
public:
    enum Kind { Gems = 1, Polish, Strength, Advance, GodSkills };

    // Opens the tip above a page. The page keeps it in `tip`, which gets a new one if the old one
    // has gone. In the layout of the page the blueprint is `{template: attrbutetip}`.
    static void open(Ref<AttrButeTipData>& tip, const Ref<Node>& page, const Ref<Node>& blueprint,
                     int32_t kind, int32_t depth, bool isShowGoTo = false);
    // Returns how many of the hero's eight pieces meet the requirement of a level.
    static int32_t countMeeting(int32_t kind, int32_t requirement);

    void Init(int32_t tipId, bool isShowGoTo);
    void Click();  // asks the server to activate the next level
    void Hide();

    // These are empty, for scripts that show other kinds of goals.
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
    Ref<TargetAttriDB> nextLevel() const;  // none at the top
    Text GetRightStateStr();
    Text progress(int32_t count, int32_t total, const Text& words);
};
