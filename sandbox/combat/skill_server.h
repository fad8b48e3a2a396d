#pragma once

#include "sandbox/server/server_part.h"

struct skilldefDB;

namespace sandbox {

// The skills that a role has learnt.
struct Skills {
    // None if the table has no such level.
    static Ref<skilldefDB> rowOf(int32_t skill, int32_t level = 1);

    Ref<skilldefDB> learnt(int32_t skill) const;  // the skill's row at his level, or none

    std::map<int32_t, int32_t> levels, practice;  // by skill
};

// Teaches a role each skill of its job when it has the level that the skill's row names, and raises
// skills for practice points.
class SkillServer : public ServerPart {
public:
    static constexpr int32_t practicePoints = 19010;  // their item type

    void onOpen() override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;

    void teach(Session& session, int32_t skill, int32_t level);
    static bool hasWork(const Role& role);  // whether a skill of his job can rise now

private:
    void practiseOne(Session& session, const Text& skill);
    void practiseAll(Session& session, const Text& skills);
    // Spends points on the skill, until its next level at most.
    bool practise(Session& session, int32_t skill);
    static std::optional<int64_t> untilNextLevel(const Role& role, int32_t skill);
};

}
