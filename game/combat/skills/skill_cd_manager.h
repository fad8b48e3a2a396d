#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"

// How long each skill still cools down, in seconds of game time.
class SkillCDManager : public Component, public Listener {
public:
    struct CDEntry {
        CDEntry() = default;
        CDEntry(int32_t skillID, float time, float fullTime);  // a full time of 0 stands for `time`
        bool CutTime(float value);  // returns whether the cool-down has ended

        int32_t skillID = 0;
        float time = 0, fullTime = 0;
    };

    void BeginCD(int32_t skillID, float time);  // replaces a cool-down that runs
    void RemoveCD(int32_t skillID);
    bool IsCDIng(int32_t skillID) const;
    float GetCD(int32_t skillID) const;
    float GetCDFullTime(int32_t skillID) const;
    void Clear();
    void BackLogin();
    void CutCD();

    static Ref<SkillCDManager> Instance;

protected:
    void onCreate() override;
    void onFrame() override;

private:
    Map<int32_t, CDEntry> cdDic;
    List<int32_t> removeList;
};
