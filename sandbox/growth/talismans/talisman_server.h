#pragma once

#include "sandbox/server/server_part.h"
#include "tables/DBVector2.h"

#include <random>

namespace item {
struct SingleItemData;
}
namespace Wing {
struct C_S_ClickGossipLevel;
struct C_S_SpiritSymbol;
struct C_S_SpiritSymbolFusionTransform;
struct gossipArrayData;
}

namespace sandbox {

// How far a role has come in spirit refining. Its talismans lie among its items, also those that
// hang in a trigram.
struct Refining {
    struct Trigram {
        int32_t level = 1;
        std::map<int32_t, int32_t> experience;  // by kind, yang or yin
    };
    std::map<int32_t, Trigram> trigrams;
    bool hasBegun = false;
};

// Feeds the trigrams of a wing, and hangs, fuses, remodels and decomposes talismans.
class TalismanServer : public ServerPart {
public:
    void onOpen() override;
    void makeVeteran(Role& role) override;

    void add(Session& session, int32_t type, int64_t count);  // with random attributes
    static int32_t wingBonus(const Role& role);               // in hundredths of a percent
    static bool isOpen(const Role& role, int32_t trigram);
    static bool hasWork(const Role& role);

private:
    static constexpr int32_t window = 1;
    using Item = Ref<item::SingleItemData>;

    // talisman_server.cpp
    void open(Session& session);
    void showTotals(Session& session);
    void grow(Session& session, const Wing::C_S_ClickGossipLevel& wish);
    void feed(Session& session, int32_t trigram, int32_t material);
    void raise(Session& session, int32_t trigram);

    // talisman_changes.cpp
    void operate(Session& session, const Wing::C_S_SpiritSymbol& wish);
    bool wear(Session& session, int32_t position, int32_t trigram);
    bool takeOff(Session& session, int32_t position);
    bool decompose(Session& session, const Wing::C_S_SpiritSymbol& wish);
    bool moveTo(Session& session, int32_t from, int32_t to);

    void transform(Session& session, const Wing::C_S_SpiritSymbolFusionTransform& wish);
    bool fuse(Session& session, const Wing::C_S_SpiritSymbolFusionTransform& wish);
    bool remodel(Session& session, const Wing::C_S_SpiritSymbolFusionTransform& wish);

    bool pay(Session& session, const List<DBVector2>& costs, bool buysMissing);
    int32_t tellPower(Session& session);

    std::minstd_rand chance;
};

}
