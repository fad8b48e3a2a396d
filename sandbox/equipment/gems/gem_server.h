#pragma once

#include "messages/StoneInlay.h"
#include "sandbox/server/server_part.h"
#include "tables/DBVector2.h"

struct StoneEnchantDB;

namespace sandbox {

// The gems of a role. They belong to the positions of equipment, so they stay when the player
// changes a piece.
struct Gems {
    static constexpr int32_t holeCount = 5, vipForLastHole = 3;
    struct Hole {
        int32_t gem = 0, polish = 0, enchantment = 0;
        int32_t experience = 0, rate = 0;  // both grow with each failure since the last enchantment
    };

    static int32_t stoneTypeOf(int32_t position);             // 0 if the position takes no gems
    static int32_t levelFor(int32_t position, int32_t type);  // 0 if the gem doesn't fit there
    static int32_t vipNeededFor(int32_t hole, int32_t vip);   // 0 if the hole is open
    // Return the cost of the next step. There is none at the highest level, or without a gem that
    // allows the step.
    static std::optional<DBVector2> polishCost(int32_t position, const Hole& hole);
    static Ref<StoneEnchantDB> enchantStep(int32_t position, const Hole& hole);
    static int64_t polishPower(const Hole& hole);
    static int64_t enchantPower(const Hole& hole);
    int64_t power(int32_t position) const;  // with polish and enchantments
    int64_t power() const;                  // of all positions
    int32_t lowestLevel(int32_t position);  // without the last hole, which only VIPs have
    Ref<StoneInlay::Msg_S2C_StoneInlay_Update_Main_Info> record(int32_t chosen, int32_t vip);

    // Return whether the player can do something on a page of the forge. The page marks its rows by
    // the same rules.
    static bool canInlay(const Role& role);
    static bool canPolish(const Role& role);
    static bool canEnchant(const Role& role);

    std::map<int32_t, std::array<Hole, holeCount>> holes;  // by position
    int32_t lastPosition = -4;
};

// Inlays, extracts, composes, polishes and enchants gems.
class GemServer : public ServerPart {
public:
    void onOpen() override;
    void onEnter(Session& session) override;

    void tell(Session& session, int32_t position);  // after a change at the position
    static Bytes inlaid(const Role& role);          // the messages about all positions with gems

private:
    using Counts = std::map<int32_t, int64_t>;  // by item type

    void tellRecord(Session& session);
    static bool canInlay(const Session& session, const StoneInlay::sStoneInlayEquipInfo& piece);
    static Bytes holesOf(const Role& role, int32_t position);
    void inlay(Session& session, const StoneInlay::Msg_C2S_StoneInlay_Notify_Inlay& request);
    void extract(Session& session, const StoneInlay::Msg_C2S_StoneInlay_Notify_Extract& request);
    void levelUp(Session& session, const StoneInlay::Msg_C2S_StoneInlay_Notify_LvUp& request);
    void composeOne(Session& session, const Text& type);
    void composeAll(Session& session,
                    const StoneInlay::Msg_C2S_StoneInlay_Notify_Auto_Fusion& request);
    void preview(Session& session, const StoneInlay::Msg_C2S_StoneInlay_Notify_Dummy_Auto_Fusion&);
    void polish(Session& session, const StoneInlay::Msg_C2S_StoneBurnish& request);
    void enchant(Session& session, const StoneInlay::Msg_C2S_StoneEnchant& request);
    static bool tryEnchanting(Gems::Hole& hole, const StoneEnchantDB& step, int32_t rate);

    // Returns null if the hole isn't open.
    static Gems::Hole* openHole(Session& session, int32_t position, int32_t number);
    // What composing all gems would change in the bag.
    static Counts composition(const Session& session);
};

}
