#pragma once

#include "sandbox/server/server_part.h"

namespace GodsSystem {
struct BattleData;
struct C_S_GodsHandle;
struct C_S_ReqBattle;
struct C_S_ReqTransform;
struct GodsData;
}
struct skilldefDB;

namespace sandbox {

struct Land;

// The gods of a role, its battle slots, and the god into whom it has turned.
struct Gods {
    struct Growth {
        int32_t star = 0, step = 0, level = 0, experience = 0;
    };
    struct Slot {
        int32_t god = 0;      // 0 for an empty slot
        int32_t readyAt = 0;  // when the god has rested, in seconds since 1970
    };
    std::map<int32_t, Growth> won;
    std::map<int32_t, Slot> slots;  // only the open ones

    int32_t form = 0, formSlot = 0;  // 0 for the role's own body
    double formLeft = 0;             // in seconds
    const Land* formLand = nullptr;  // the map on which the role has turned into the god
};

// Lets players win and raise gods, and turn into one for a while. The form ends with its time, with
// death, on leaving the map, and when the line is lost.
class GodsServer : public ServerPart {
public:
    void onOpen() override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLeave(Session& session) override;
    void onTick(double seconds) override;

    static std::map<int32_t, int32_t> marksOf(const Role& role);  // red points, by page
    // Returns null unless the god's form has this skill.
    static Ref<skilldefDB> skillOf(const Role& role, int32_t skill);

private:
    void list(Session& session);
    void handle(Session& session, const GodsSystem::C_S_GodsHandle& wish);
    void unlock(Session& session, int32_t slot);
    void arrange(Session& session, const GodsSystem::C_S_ReqBattle& wish);
    void transform(Session& session, const GodsSystem::C_S_ReqTransform& wish);
    void endForm(Session& session);
    void teachSkills(Session& session, int32_t level);
    void tellForm(Session& session);
    void tellPower(Session& session);
};

}
