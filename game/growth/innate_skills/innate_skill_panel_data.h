#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "growth/innate_skills/innate_skill_item_data.h"

namespace genius {
struct GeniusNode;
struct S_C_Genius_Upgrade;
struct S_C_Get_Genius_List;
}

// The tree of innate skills, and what the chosen one does and takes.
class InnateSkillPanelData : public CustomBehavior {
public:
    void Click_btn_upgrade();
    void Click_btn_autoBuy();
    void Click_btn_help();
    void Click_btn_GotoChallenge();  // where they are unlocked
    void LuaCall();                  // for scripts, once the chosen skill is shown

    Ref<InnateSkillItemData> ItemBlueprint;
    List<Ref<Node>> innateSkillsParentList;  // in the order of the skills
    List<Ref<Node>> linesList;               // to the second skill of each branch
    Ref<Label> innateSkillName, innateSkilltitle, innateSkillDesc, innateSkillNextDesc;
    Ref<Node> next_go;  // the words for the next level
    Ref<Label> restrictDesc, unlockTip;
    Ref<Label> tip, autoBuyTip;              // how skills are won, and what the tick buys
    Ref<Node> lockObj, unLockObj, yimanjie;  // what he sees of a locked, an open, a full one
    Ref<Node> consumeGoodParent, selectAutoSprite, redPoint;

protected:
    void onCreate() override;

private:
    void UpdateInnateSkillsInfo(const Ref<genius::S_C_Get_Genius_List>& list);
    void UpdateUpgradeResult(const Ref<genius::S_C_Genius_Upgrade>& result);
    void take(const genius::GeniusNode& node);
    void select(int32_t type);
    void refresh();
    void showSkill(const InnateSkill& skill);

    Map<int32_t, Ref<InnateSkillItemData>> cacheInnateSkills;
    Map<int32_t, int32_t> cacheInnateSkillsLv;  // those that the player has
    int32_t currentBuffTypeID = 0;
    bool isAutoBuy = false;
    DeedSlot raising;
};
