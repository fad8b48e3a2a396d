/*
 * Shows how far the hero's worn pieces are towards a goal. `open` creates or reuses the tip, and
 * Init asks the server for the goals of one kind. OnGoals receives them, keeps the matching one in
 * mInfo and has PhaseDisplay draw it. On the way GetRightStateStr works out the progress and
 * leaves it in mIndex and MaxLevel, which decide how the activation button looks. Kinds that
 * goalFamilies does not list get their texts from the Lua hooks.
 */
#include "equipment/goals/equipment_goals.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/panel.h"
#include "equipment/common/equip_pos.h"
#include "items/cells/item_face.h"
#include "items/equip_util.h"
#include "messages/AllTargetSpace.h"
#include "net/inter_client.h"
#include "protocol/records/item.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "tables/TargetAttriDB.h"
#include "tables/itemdefDB.h"
#include "ui/kit/show_rows.h"
#include "ui/panels/ui_manager.h"

#include <fmt/format.h>

namespace {

// Used both for how many forge positions are asked for and as the total that the progress is
// measured against.
constexpr int32_t piecesOfAGoal = 8;

// clang-format off
constexpr struct GoalFamily {
    int32_t kind;
    // Without a goToKey the go-to button is left to the script hook, and the function number is
    // not used.
    const char *titleKey, *goToKey;
    int32_t function;
} goalFamilies[] = {
    {AttrButeTipData::Gems,      "A_B_T_D_11319", "T_gem",       1054},
    {AttrButeTipData::Strength,  "A_B_T_D_11318", "A_intensify", 1075},
    {AttrButeTipData::Advance,   "A_B_T_D_11320", "P_P_S_4",     1047},
    {AttrButeTipData::GodSkills, "A_B_T_D_11321", nullptr,       0},
};
// clang-format on

const GoalFamily* familyOf(int32_t kind)
{
    const auto family = std::ranges::find(goalFamilies, kind, &GoalFamily::kind);
    return family == std::end(goalFamilies) ? nullptr : family;
}

// The lowest phase counts, and a gem without a definition has phase 0. Phases of 5, 4, 4 and 0
// therefore give 0, which fails a requirement above 0.
int32_t weakestGemAt(int32_t position)
{
    const auto phaseOf = [](int32_t gem) {
        const auto definition = ClientState::TryGetItemDesp(gem);
        return definition ? definition->DB->_phase : 0;
    };
    const auto gems = EquipUtil::GetEquipGemInfo(position);
    return std::min({phaseOf(gems->mHoldItemId1), phaseOf(gems->mHoldItemId2),
                     phaseOf(gems->mHoldItemId3), phaseOf(gems->mHoldItemId4)});
}

// Returns whether the piece at a position meets the requirement of a goal. For advancing the
// requirement is stars * 1000 + phase * 10 + quality.
bool meetsGoal(int32_t kind, int32_t position, int32_t requirement)
{
    // Gems are looked up by position alone, so this comes before the check for a held item.
    if (kind == AttrButeTipData::Gems)
        return weakestGemAt(position) >= requirement;
    const auto item = itemFace::heldAt(position);
    if (!item)
        return false;
    if (kind == AttrButeTipData::Strength)
        return item->mUpgradeCount >= requirement;
    // A requirement of 3105 asks for 3 stars, phase 10 and quality 5, and the piece must reach all
    // three. Kinds without a rule here end up false.
    const auto definition = ClientState::TryGetItemDesp(item->mTypeID);
    return kind == AttrButeTipData::Advance && definition &&
           item->mExcellentStar >= requirement / 1000 &&
           definition->DB->_phase >= requirement / 10 % 100 &&
           definition->DB->_quality >= requirement % 10;
}

}

void AttrButeTipData::open(Ref<AttrButeTipData>& tip, const Ref<Node>& page,
                           const Ref<Node>& blueprint, int32_t kind, int32_t depth, bool isShowGoTo)
{
    // A node that is being destroyed can still be referred to, so a reference that is set does not
    // prove that the tip can be used again.
    if (!tip || tip->node()->dying()) {
        tip = Global::AddWidget<AttrButeTipData>(page, blueprint);
        tip->node()->add<Panel>();
    }
    tip->node()->setActive(true);
    // The depth counts within the window on top, so the page must belong to that one.
    UIManager::ChangeInternalLayer(tip->node(), depth, 0);
    tip->Init(kind, isShowGoTo);
}

int32_t AttrButeTipData::countMeeting(int32_t kind, int32_t requirement)
{
    int32_t count = 0;
    for (const int32_t position : EquipPos::inTheForge(piecesOfAGoal))
        count += meetsGoal(kind, position, requirement);
    return count;
}

void AttrButeTipData::onCreate()
{
    // The contents stay hidden until a goal has arrived and PhaseDisplay shows them.
    mObj->setActive(false);
    btnRedPoint_go->setActive(false);
    listen(87, 2, &AttrButeTipData::OnGoals);
}

void AttrButeTipData::Init(int32_t tipId, bool isShowGoTo)
{
    mGotoPanel->setActive(isShowGoTo);
    mType = tipId;
    // mType must be set by now: this call, the request below and the filter in OnGoals all read
    // it.
    SetGoToPanel();
    if (Global::mInterClient)
        Global::SendLuaMsg("AllTarget", 101, std::to_string(mType));
}

void AttrButeTipData::SetGoToPanel()
{
    mGotolab->setText(Global::GetTip("VIPP_L_I_L_11137"));
    const GoalFamily* family = familyOf(mType);
    if (!family || !family->goToKey)
        return LuaSetGoToPanel(mType);
    mGotoBtnLab->setText(Global::GetTip(family->goToKey));
    // The handler copies the function number, so it does not depend on the tip or the table entry.
    // A function that is not open yet brings up an alert instead of its page.
    mGotoBtn->events().click = [function = family->function] {
        if (isFunctionOpen(function))
            SystemOpenUtil::OpenPanel(function);
        else
            Global::Alert(Global::GetTip("A_B_T_D_11317"), false);
    };
}

void AttrButeTipData::Click()
{
    const auto request = make<AllTargetSpace::Msg_C2S_AllTarget_Notify_Active>();
    request->nType = mType;
    Global::SendLuaMsg("AllTarget", 102, request);
}

void AttrButeTipData::Hide()
{
    destroy(node());
}

void AttrButeTipData::OnGoals(const Ref<AllTargetSpace::AllTargetInfo>& goals)
{
    // The message can carry goals of several kinds, and those of other kinds are passed over.
    for (const Ref<AllTargetSpace::TargetInfo>& goal : goals->vecInfo)
        if (goal->nType == mType) {
            mInfo = goal;
            PhaseDisplay();
        }
}

void AttrButeTipData::PhaseDisplay()
{
    constexpr float besideTheNext = -150;
    // Without a definition for the goal nothing is redrawn, and the tip keeps its previous state.
    const Ref<TargetAttriDB> current = JsonDB::Get_TargetAttriDB(mInfo->nID);
    if (!current)
        return;
    const Ref<TargetAttriDB> next = nextLevel();
    const GoalFamily* family = familyOf(mType);
    mObj->setActive(true);
    TopTitle->setText(family ? Global::GetTip(family->titleKey)
                             : LuaGetTopTitle(mType, mInfo->nID));

    // While nActLv is 0, the next level takes the left column alone, together with its progress.
    // Later the current level stands on the left and the next on the right. At the top there is no
    // next level, so the current one stands alone.
    const bool isFirst = next && mInfo->nActLv == 0, hasTwoColumns = next && !isFirst;
    if (isFirst)
        showLeft(next, GetRightStateStr(), unActiveColor);
    else
        showLeft(current,
                 mInfo->nLv > 0 ? Global::GetTip("A_B_T_D_11322", greencolor, "[-]")
                                : Global::GetTip("A_B_T_D_11323", graycolor, "[-]"),
                 greencolor);
    // A single column sits in the middle; with two, the left one moves aside by 150.
    leftPanel->setLocalPosition({hasTwoColumns ? besideTheNext : 0, 0});
    rightPanel->setActive(hasTwoColumns);
    if (hasTwoColumns) {
        RighTitle->setText(defaultcolor + next->_title + "[-]");
        RightLevel->setText(std::to_string(next->_sjlv));
        RighState->setText(GetRightStateStr());
        showAttributes(rightGird, next, unActiveColor);
    }

    mBtn->node()->setActive(bool(next));
    // This has to come after the calls of GetRightStateStr above, which set both numbers. At 5 of
    // 8 the button is grey; at 8 of 8 it is not, and the red point shows.
    Global::SetGrey(mBtn, mBtnLbl, mIndex < MaxLevel, true, Effect::None);
    btnRedPoint_go->setActive(mIndex >= MaxLevel);
}

Ref<TargetAttriDB> AttrButeTipData::nextLevel() const
{
    const Ref<TargetAttriDB> level = JsonDB::Get_TargetAttriDB(mInfo->nID);
    // A _next_id of 0 marks the last level.
    return level && level->_next_id != 0 ? JsonDB::Get_TargetAttriDB(level->_next_id) : nullptr;
}

void AttrButeTipData::showLeft(const Ref<TargetAttriDB>& level, const Text& state,
                               const Text& color)
{
    lefTitle->setText(defaultcolor + level->_title + "[-]");
    leftLevel->setText(std::to_string(level->_sjlv));
    leftState->setText(state);
    showAttributes(leftGird, level, color);
}

void AttrButeTipData::showAttributes(const Ref<Grid>& grid, const Ref<TargetAttriDB>& level,
                                     const Text& color)
{
    showRows(grid, attrItem, TableText::pairs(level->_attributecolumn),
             [&](Label& line, const DBVector2& gain) {
                 line.setText(color + Global::GetAttributeNameWithSpace(gain._key) + " +" +
                              Global::GetAttributeNum(gain._key, float(gain._value)) + "[-]");
             });
}

// Returns how far the player is on the way to the next level, such as "(3/8)". A level that is
// reached but not activated yet counts as complete, whatever he wears now.
Text AttrButeTipData::GetRightStateStr()
{
    if (!familyOf(mType))
        return LuaGetRightStateStr();
    const Ref<TargetAttriDB> next = nextLevel();
    if (!next)
        return {};
    // For god skills the server sends the progress itself, such as "3/5". The text is shown as it
    // came, and the parsed numbers go to the button. Text of another shape falls through to the
    // count below.
    if (const List<Text> told = TableText::entries(mInfo->sActState, '/');
        mType == GodSkills && told.size() == 2)
        return progress(BQUtil::ParseInt(told[0]), BQUtil::ParseInt(told[1]), mInfo->sActState);
    // With nLv at 3 and nActLv at 2 this gives 8 of 8. With both at 3 it counts the pieces that
    // meet the next level's _nowlv.
    const int32_t count =
        mInfo->nActLv == mInfo->nLv ? countMeeting(mType, next->_nowlv) : piecesOfAGoal;
    return progress(count, piecesOfAGoal, fmt::format("{}/{}", count, piecesOfAGoal));
}

Text AttrButeTipData::progress(int32_t count, int32_t total, const Text& words)
{
    // The caller gets only the text, so the numbers are stored here for the button and red point
    // in PhaseDisplay.
    mIndex = count;
    MaxLevel = total;
    return (count < total ? defaultcolor : greencolor) + "(" + words + ")";
}

Text AttrButeTipData::LuaGetTopTitle(int32_t, int32_t)
{
    return {};
}

void AttrButeTipData::LuaSetGoToPanel(int32_t) {}

// On this path `progress` is not run, so mIndex and MaxLevel keep their values unless a script
// sets them.
Text AttrButeTipData::LuaGetRightStateStr()
{
    return {};
}
