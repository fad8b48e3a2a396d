#pragma once

#include "sandbox/server/server_part.h"

struct skilldefDB;

namespace sandbox {

// What a role has learnt.
struct Skills {
    static Ref<skilldefDB> rowOf(int32_t skill, int32_t level = 1);  // or none

    Ref<skilldefDB> learnt(int32_t skill) const;  // its row at his level, or none

    std::map<int32_t, int32_t> levels, practice;  // by skill
};

// Teaches a role the skills of its job, each at the level that its row names, and raises them for
// practice points.
class SkillServer : public ServerPart {
public:
    static constexpr int32_t practicePoints = 19010;  // their item type

    void onOpen() override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;

    void teach(Session& session, int32_t skill, int32_t level);
    static bool hasWork(const Role& role);  // one of his job's can reach its next level

private:
    void practiseOne(Session& session, const Text& skill);
    void practiseAll(Session& session, const Text& skills);
    bool practise(Session& session, int32_t skill);  // up to its next level
    static std::optional<int64_t> untilNextLevel(const Role& role, int32_t skill);
};

}
