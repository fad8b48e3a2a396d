/*
 * Drives the page on which skills are chosen and practised. onCreate subscribes to the events,
 * builds the buttons from the job's layout and selects one; ClickSkillItem stores the choice in
 * curSelectItemData, from which FreshPanel draws the details through showLocked or showLearnt.
 * Both kinds of practice request go through the practising slot, which the two answer handlers
 * mark as answered before they redraw. Changes of level or money take the shorter way through
 * freshItems, which updates the buttons and showMeans but leaves the bar alone.
 */
#include "combat/skill_panel/skill_panel3d_data.h"

#include "combat/skill_panel/skill_panel_item3d_data.h"
#include "combat/skills/job_skill_def.h"
#include "combat/skills/skill_util.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "engine/widgets/list.h"
#include "engine/widgets/tweener.h"
#include "messages/SkillUpgrade.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "protocol/records/skill.h"
#include "settings/functions/system_open_util.h"
#include "tables/jobskilldefDB.h"
#include "tables/skilldefDB.h"
#include "tables/skilldef_descDB.h"
#include "tables/vipfuncDB.h"
#include "ui/color_format_helper.h"
#include "world/map/current_map.h"

#include <fmt/format.h>

using LogicLibrary::SkillPanel3DLogic;
using SkillUpgrade::Skillupgrade;

static Text descriptionOfLevel(const skilldefDB& row)
{
    return InterClient::skillDescDic.has(row._skill_id)
               ? Global::GetSkillDesc(row._skill_id, row._t_dec)
               : Text();
}

void SkillPanel3DLogic::UpdatePracticeSkillData(const Ref<Skillupgrade>& answer)
{
    MsgDispatch::SendMsg(PracticeSkill_Data, answer);
}

void SkillPanel3DLogic::UpdateOneKeyPracticeSkillData(const Ref<Skillupgrade>& answer)
{
    MsgDispatch::SendMsg(OneKeyPracticeSkill_Data, answer);
}

void SkillPanel3DData::onCreate()
{
    using Page = SkillPanel3DData;
    listen(SkillPanel3DLogic::PracticeSkill_Data, &Page::Recieve_PracticeSkillData);
    listen(SkillPanel3DLogic::OneKeyPracticeSkill_Data, &Page::Recieve_OneKeyPracticeSkillData);
    listen(InterMsg::InterProtocol::cNotifySkillChange, &Page::Recieve_OnSkillChange);
    listen(InterMsg::InterProtocol::cNotifyLevelChange, &Page::freshItems);
    listen(InterMsg::InterProtocol::cNotifyGameMoneyChange, &Page::freshItems);

    const Ref<JobSkillDef> job = InterClient::jobSkillDefDic.get(world::self()->mJob);
    if (!job)
        return LoggerHelper::Debug(fmt::format("没有职业技能表job:{}", world::self()->mJob));
    makeItems(job->DB->_skill_type);
    // firstChoice reads the first element unchecked, so an empty list must not reach it.
    if (!itemDataList.empty())
        ClickSkillItem(firstChoice(), AtOnce);
}

// Makes the skills' buttons. In "100;101#102" the "#" begins a new row. Each row fans out from its
// beginning.
void SkillPanel3DData::makeItems(const Text& layout)
{
    constexpr float spacing = 137, seconds = 0.3f;
    const List<Text> rows = StringHelper::SplitString(layout, '#');
    for (int32_t row = 0; row < std::min(rows.size(), skillParentsGridList.size()); ++row) {
        const Ref<Node> grid = skillParentsGridList[row]->node();
        for (const int32_t skill : TableText::numbers(rows[row], ';')) {
            const auto item = Global::AddWidget<SkillPanelItem3DData>(grid, itemBlueprint->node());
            item->Init(this, skill);
            itemDataList.add(item);
            // The goal depends on the button's place among its siblings: the first stays at 0 and
            // the third moves to 274. Both take 0.3 seconds.
            PositionTween::begin(item->node(), seconds, {spacing * item->node()->index(), 0, 0});
        }
    }
}

// Returns the skill before the first one that isn't learnt yet, or the first skill if all are
// learnt.
Ref<SkillPanelItem3DData> SkillPanel3DData::firstChoice() const
{
    // Starting at 1 keeps i - 1 in range. For learnt, learnt, locked the second is returned; if
    // the second is locked, the first is returned whatever its own state.
    for (int32_t i = 1; i < itemDataList.size(); ++i)
        if (itemDataList[i]->IsLock())
            return itemDataList[i - 1];
    return itemDataList[0];
}

void SkillPanel3DData::ClickSkillItem(const Ref<SkillPanelItem3DData>& item, BarMove type)
{
    curSelectItemData = item;
    obj_selectEffect->setParent(item->node());
    obj_selectEffect->setLocalPosition({});
    obj_selectEffect->setActive(true);
    FreshPanel(type);
}

void SkillPanel3DData::ClickPractice()
{
    if (!curSelectItemData)
        return;
    // isMaxLevel was set by the last FreshPanel and so describes the chosen skill.
    if (isMaxLevel)
        return Global::Alert("S_P_DD_11696", true);
    if (curSelectItemData->IsLock())
        return Global::Alert("S_P_DD_11697", true);
    if (practising.ask())
        SendMsg(100, std::to_string(curSelectItemData->GetSkillID()));
}

void SkillPanel3DData::ClickOneKeyPractice()
{
    if (!curSelectItemData)
        return;
    if (world::self()->mSkillPotential < 1)
        return Global::Alert("SkillNoLingLi_tip", true);
    // Collects the learnt skills below their highest level, with a ";" behind each id, as in
    // "100;102;".
    Text skills;
    for (const Ref<SkillPanelItem3DData>& item : itemDataList)
        if (!item->IsLock() && !item->IsMaxLevel())
            skills += fmt::format("{};", item->GetSkillID());
    if (skills.empty())
        return Global::Alert("S_P_DD_11698", true);
    if (practising.ask())
        SendMsg(200, skills);
}

void SkillPanel3DData::Click_btn_GotoChallenge()
{
    SystemOpenUtil::OpenPanel(FunctionId::tower);
}

void SkillPanel3DData::Recieve_PracticeSkillData(const Ref<Skillupgrade>& answer)
{
    practising.answered();
    // With a skill chosen, the answer redraws it only if leastid is 0 or windowparam holds its id;
    // the choice doesn't jump to another skill. With none chosen, the skill named by leastid gets
    // selected.
    if (const Ref<SkillPanelItem3DData> chosen = curSelectItemData) {
        if (answer->leastid == 0 || answer->windowparam.indexOf(chosen->GetSkillID()) >= 0)
            ClickSkillItem(chosen, Animated);
        return;
    }
    for (const Ref<SkillPanelItem3DData>& item : itemDataList)
        if (item->GetSkillID() == answer->leastid)
            return ClickSkillItem(item, Animated);
}

void SkillPanel3DData::Recieve_OneKeyPracticeSkillData()
{
    practising.answered();
    if (curSelectItemData)
        FreshPanel(AtOnce);
}

// Which skills can rise depends on the hero's level and his spirit power.
void SkillPanel3DData::freshItems()
{
    // The buttons go first because showMeans copies the red point of the chosen one.
    for (const Ref<SkillPanelItem3DData>& item : itemDataList)
        item->Fresh();
    if (curSelectItemData)
        showMeans();
}

void SkillPanel3DData::Recieve_OnSkillChange(const Value& change)
{
    if (!change.is<ValueMap>())
        return;
    const Ref<SkillPanelItem3DData> chosen = curSelectItemData;
    // Read before freshItems, whose Fresh calls may change the lock. If the chosen skill was
    // locked and the change concerns it, the whole page is drawn anew, since showMeans alone
    // wouldn't switch it from the locked to the learnt layout.
    const bool wasLocked = chosen && chosen->IsLock();
    freshItems();
    if (wasLocked &&
        chosen->GetSkillID() == change.exact<ValueMap>().at("skill_type").to<int32_t>())
        ClickSkillItem(chosen, AtOnce);
}

Ref<InterMsg::InterSkill> SkillPanel3DData::GetInterSkill(int32_t skillID)
{
    return world::self()->mSkills.get(skillID);
}

int32_t SkillPanel3DData::GetNowSkillLevel(int32_t skillID)
{
    const Ref<InterMsg::InterSkill> skill = GetInterSkill(skillID);
    // The -1 tells a skill that the hero doesn't have from one at level 0.
    return skill ? skill->mLevel : -1;
}

int32_t SkillPanel3DData::TransformVipLevelCost(int32_t input)
{
    const Ref<vipfuncDB> vip = JsonDB::vipfuncDBDict.get(world::self()->mVip);
    // Takes _skillrem percent off and rounds up: with _skillrem 15, an input of 50 gives 42.5 and
    // so 43. Without a row for the hero's mVip, the input comes back undiminished.
    return toInt(std::ceil((100.0 - (vip ? vip->_skillrem : 0)) * input / 100));
}

Text SkillPanel3DData::GetSkillIcon(int32_t skillID)
{
    for (const Ref<skilldefDB>& row : InterClient::skillDefDicString.values())
        if (row->_skill_id == skillID)
            return row->_t_icon;
    return {};
}

// Needs a chosen skill. It first brings the shared widgets into a neutral state, then lets
// showLocked or showLearnt fill in the rest. A skill without a definition stops halfway, with its
// name and descriptions empty.
void SkillPanel3DData::FreshPanel(BarMove type)
{
    const Ref<skilldefDB> now = curSelectItemData->skillDefDB;
    const bool isLocked = curSelectItemData->IsLock();
    // Reset here because a locked skill doesn't reach showLearnt, which sets it; a leftover true
    // would make ClickPractice answer with the alert for the highest level.
    isMaxLevel = false;
    mYimanjiObj->setActive(false);
    mWeikaiqiObj->setActive(now && isLocked);
    obj_UpMessage->setActive(now && !isLocked);
    label_SkillUpTip->node()->setActive(false);
    showMeans();

    label_SkillName->setText(now ? now->_t_name : Text());
    label_SkillEffect->setText(Global::GetTip(isLocked ? "S_P_DD_11694" : "S_P_DD_11695"));
    label_SkillUp->setText(Global::GetTip(isLocked ? "I_S_P_D_11472" : "D_C_L_10747"));
    label_SkillExplain->setText("");
    label_SkillNextDesp->setText("");
    if (!now)
        return;
    if (isLocked)
        showLocked(*now);
    else
        showLearnt(*now, type);
}

// Shows what the hero has for the chosen skill, and whether that is enough.
void SkillPanel3DData::showMeans()
{
    sprite_PracticeRedPoint->node()->setActive(curSelectItemData->redPoint->node()->active());
    label_HaveNum->setText(StringHelper::GetShortNum(world::self()->mSkillPotential));
    const Ref<skilldefDB> now = curSelectItemData->skillDefDB;
    if (!now)
        return;
    const bool hasLevel = world::self()->mLevel >= now->_t_upgrade_limit;
    label_RoleLeveLNum->setText(ColorFormatHelper::GetEnoughColorHex(hasLevel, true) +
                                Global::GetTotalLevelString(now->_t_upgrade_limit));
}

void SkillPanel3DData::showLocked(const skilldefDB& now)
{
    // A locked skill has no current effect to explain, so its own description goes into the label
    // for the next level.
    label_SkillNextDesp->setText(descriptionOfLevel(now));
    // FreshPanel has hidden the tip, and it stays hidden if no row matches. If several match, the
    // last one visited remains.
    for (const Ref<skilldef_descDB>& row : JsonDB::skilldef_descDBDict.values())
        if (row->_skill_id == now._skill_id) {
            label_SkillUpTip->setText(row->_release_Lock_Desc);
            label_SkillUpTip->node()->setActive(true);
        }
}

void SkillPanel3DData::showLearnt(const skilldefDB& now, BarMove type)
{
    // No row for the next grade means that the skill stands at its highest level.
    const Ref<skilldefDB> next = SkillUtil::GetDefByIDAndLevel(now._skill_id, now._t_grade + 1);
    isMaxLevel = !next;
    label_SkillExplain->setText(descriptionOfLevel(now));
    mGotoChallengeBtn->setActive(false);
    label_RoleLeveLNum->node()->setActive(!isMaxLevel);
    Global::SetGrey(btn_Practice, isMaxLevel);
    // Stopping comes first, or a running animation would go on moving the bar after setBar. The
    // stopped routine doesn't reach its last line, which switches the effect off, so that is done
    // here.
    expChangeCor.stop();
    mBarEffect->setActive(false);
    if (isMaxLevel)
        return showHighestLevel();
    label_SkillNextDesp->setText(descriptionOfLevel(*next));
    showPractice(now, type);
}

void SkillPanel3DData::showPractice(const skilldefDB& now, BarMove type)
{
    // The skill must be in mSkills, as the result is used unchecked. With 30 exp at a cost of 120,
    // the labels get "30/120" and 90, and the bar a share of 0.25. A cost of 0 counts as full,
    // which also avoids dividing by it.
    const int32_t exp = GetInterSkill(now._skill_id)->mExp, cost = now._t_upgrade_cost;
    label_Schedule->setText(fmt::format("{}/{}", exp, cost));
    label_DeleNum->setText(StringHelper::GetShortNum(int64_t(cost) - exp));

    const float share = cost > 0 ? std::clamp(float(exp) / float(cost), 0.f, 1.f) : 1;
    if (type == AtOnce)
        return setBar(share);
    // Counts in hundredths. A target that isn't above the start gets 100 added, so that the bar
    // fills up and begins again after a level is gained: 80 to 25 becomes 80 to 125. An equal
    // target makes one whole round.
    const int32_t from = toInt(bar_shedule->localScale().x * 100), to = toInt(share * 100);
    expChangeCor.start(PlayExpChangeAnimation(from, to > from ? to : to + 100));
}

void SkillPanel3DData::showHighestLevel()
{
    mYimanjiObj->setActive(true);
    label_Schedule->setText(Global::GetTip("TIP_GODSKILL_MAXLEVEL"));
    label_DeleNum->setText("0");
    setBar(1);
}

// The scale also serves as the record of what is shown: showPractice reads it back as the start of
// the next animation.
void SkillPanel3DData::setBar(float share)
{
    bar_shedule->setLocalScale({share, 1, 1});
}

Routine SkillPanel3DData::PlayExpChangeAnimation(int32_t from, int32_t to)
{
    constexpr int32_t frames = 15, full = 100;
    // From 80 to 125 the step is 3, which takes 15 frames, and the remainder below turns 125 into
    // 25. The minimum of 1 keeps short ways moving, as 10 / 15 would give 0 and the loop wouldn't
    // end.
    const int32_t step = std::max((to - from) / frames, 1);
    mBarEffect->setActive(true);
    for (int32_t value = from; value < to;) {
        // The cap makes the last step land on the target: from 0 to 50 the step is 3, and the last
        // one goes from 48 to 50.
        value = std::min(value + step, to);
        setBar(float(value % full) / full);
        co_await nextFrame();
    }
    mBarEffect->setActive(false);
}

void SkillPanel3DData::SendMsg(int32_t msgId, const Text& data)
{
    Global::SendLuaMsg("SkillUpgrade", msgId, data);
}
