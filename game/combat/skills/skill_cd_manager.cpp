/*
 * Counts down the cool-downs of skills in a map keyed by skill id. BeginCD adds an entry, each
 * frame shortens them all and drops those that have run out, and having an entry is what counts as
 * cooling down. A reset of the game data clears everything.
 */
#include "combat/skills/skill_cd_manager.h"

#include "core/events/event_bus.h"
#include "core/events/event_ids.h"
#include "engine/base/clock.h"

Ref<SkillCDManager> SkillCDManager::Instance;

void SkillCDManager::onCreate()
{
    Instance = this;
    listen(LocalMsgType::ResetGameData, &SkillCDManager::BackLogin);
}

void SkillCDManager::BeginCD(int32_t skillID, float time)
{
    // Even a time of 0 makes an entry, which lasts until the next CutCD.
    cdDic.set(skillID, {skillID, time, time});
}

void SkillCDManager::RemoveCD(int32_t skillID)
{
    cdDic.remove(skillID);
}

bool SkillCDManager::IsCDIng(int32_t skillID) const
{
    return cdDic.has(skillID);
}

float SkillCDManager::GetCD(int32_t skillID) const
{
    return std::max(cdDic.get(skillID).time, 0.f);
}

float SkillCDManager::GetCDFullTime(int32_t skillID) const
{
    return std::max(cdDic.get(skillID).fullTime, 0.f);
}

void SkillCDManager::Clear()
{
    cdDic.clear();
    removeList.clear();
}

void SkillCDManager::BackLogin()
{
    Clear();
}

void SkillCDManager::onFrame()
{
    CutCD();
}

void SkillCDManager::CutCD()
{
    if (cdDic.empty())
        return;
    removeList.clear();
    // Ended skills are collected first and removed afterwards, since removing them here would
    // change the map during the loop. With frames of 0.03 seconds, 0.05 becomes 0.02 and then
    // -0.01, and goes in the second frame.
    for (auto& [skill, entry, _] : cdDic)
        if (entry.CutTime(Clock::frameTime()))
            removeList.add(skill);
    for (const int32_t skill : removeList)
        cdDic.remove(skill);
}

SkillCDManager::CDEntry::CDEntry(int32_t skillID, float time, float fullTime)
    : skillID(skillID), time(time), fullTime(fullTime == 0 ? time : fullTime)
{
}

bool SkillCDManager::CDEntry::CutTime(float value)
{
    time -= value;
    return time <= 0;
}
