#pragma once

#include "sandbox/server/server_part.h"

struct DBVector2;
namespace Mount {
struct attrKeyValue;
struct C_S_BloodlineBreak;
struct C_S_Cultivate;
struct C_S_LearnSkill;
struct C_S_MountRename;
struct C_S_SetMainBloodline;
struct C_S_Smelt;
struct C_S_UpLevel;
struct C_S_WashingMarrow;
struct S_C_MountData;
struct WashingMarrowNode;
}

namespace sandbox {

// A role's mount: what it has been fed, taught and named.
struct Stable {
    struct Bloodline {
        int32_t quality = 0, experience = 0;
    };
    static constexpr int32_t skillSlots = 5;

    // Returns what the mount adds to its rider, by attribute.
    std::map<int32_t, int64_t> attributes() const;
    int64_t power() const;

    Text name;
    int32_t level = 1, experience = 0;
    int32_t grade = 1, gradeExperience = 0;
    std::map<int32_t, Bloodline> bloodlines;  // by attribute
    int32_t mainBloodline = 0;
    std::map<int32_t, int32_t> rates;  // rates of conversion, in hundredths of a percent
    // New rates that the player has neither kept nor dropped yet.
    std::map<int32_t, int32_t> washed;
    std::map<int32_t, int32_t> skills;  // by slot, from 1
    std::map<int32_t, int32_t> elixirs;
};

// Feeds, advances and teaches mounts, and lets all see them.
class MountServer : public ServerPart {
public:
    void onOpen() override;
    void onCreateRole(Role& role) override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;

    void reach(Session& session, int32_t grade);  // gives the mount this grade at once
    // Takes a price. If the player allows it, what he lacks is bought with diamonds, provided that
    // a shop has it.
    bool pay(Session& session, const DBVector2& cost, bool buysMissing);
    static int32_t paceOf(const Role& role);  // the milliseconds for one of his steps
    static Ref<Mount::S_C_MountData> describe(const Role& role);
    static std::map<int32_t, int32_t> marksOf(const Role& role);  // red points, by page

private:
    // mount_server.cpp
    void showOther(Session& session, int64_t role);
    void feed(Session& session, const Mount::C_S_UpLevel& food);
    void feedAll(Session& session);
    void eat(Session& session, int32_t wanted, int32_t most);
    void grow(Session& session, int32_t experience);
    void showGrade(Session& session);
    void advance(Session& session, const Mount::C_S_Cultivate& attempt);
    void rename(Session& session, const Mount::C_S_MountRename& wish);

    // mount_training.cpp
    void showBloodlines(Session& session);
    void smelt(Session& session, const Mount::C_S_Smelt& food);
    void breakBloodline(Session& session, const Mount::C_S_BloodlineBreak& wish);
    void setMainBloodline(Session& session, const Mount::C_S_SetMainBloodline& wish);
    void showRates(Session& session);
    void wash(Session& session, const Mount::C_S_WashingMarrow& wish);
    void keepWashed(Session& session);
    void dropWashed(Session& session);
    void learn(Session& session, const Mount::C_S_LearnSkill& wish);
    void showElixirs(Session& session);
    void takeElixir(Session& session, int32_t position, int32_t type, int32_t count, int32_t,
                    int32_t);

    void tellPower(Session& session);  // after the mount's power has changed
    // Tells the new grade, with the power and the look that it gives.
    void tellGrade(Session& session);
    void tellExtraRates(Session& session);
    static bool canTrainBloodline(const Role& role);
    static bool canLearnFromBook(const Role& role);
};

// Returns the values as the server's messages hold them.
List<Ref<Mount::attrKeyValue>> mountValues(const std::map<int32_t, int64_t>& values);

}
