#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "growth/innate_skills/innate_skill_item_data.h"

namespace genius {
struct GeniusNode;
struct S_C_Genius_Upgrade;
struct S_C_Get_Genius_List;
}

// The page of the innate skills: their tree, and what the chosen one does and needs.
class InnateSkillPanelData : public CustomBehavior {
public:
    void Click_btn_upgrade();
    void Click_btn_autoBuy();
    void Click_btn_help();
    void Click_btn_GotoChallenge();  // opens the tower, where skills are unlocked
    void LuaCall();                  // for scripts, runs once the chosen skill is shown

    Ref<InnateSkillItemData> ItemBlueprint;
    // The places of the skills, in the order of InnateSkill::all().
    List<Ref<Node>> innateSkillsParentList;
    List<Ref<Node>> linesList;  // the lines to the second skill of each branch
    Ref<Label> innateSkillName, innateSkilltitle, innateSkillDesc, innateSkillNextDesc;
    Ref<Node> next_go;  // what the next level does
    Ref<Label> restrictDesc, unlockTip;
    Ref<Label> tip, autoBuyTip;  // tip says how skills are won, autoBuyTip what the tick buys
    // Shown for a locked skill, for one that can still rise, and for one at the top.
    Ref<Node> lockObj, unLockObj, yimanjie;
    Ref<Node> consumeGoodParent, selectAutoSprite, redPoint;

protected:
    void onCreate() override;

private:
    void addPlaces(int32_t wanted);
    void UpdateInnateSkillsInfo(const Ref<genius::S_C_Get_Genius_List>& list);
    void UpdateUpgradeResult(const Ref<genius::S_C_Genius_Upgrade>& result);
    void take(const genius::GeniusNode& node);
    void select(int32_t type);
    void refresh();
    void showSkill(const InnateSkill& skill);

    Map<int32_t, Ref<InnateSkillItemData>> cacheInnateSkills;
    // The levels of the skills that the player has, by type.
    Map<int32_t, int32_t> cacheInnateSkillsLv;
    int32_t currentBuffTypeID = 0;
    bool isAutoBuy = false;
    DeedSlot raising;
};
