#pragma once

#include "core/events/event_bus.h"
#include "engine/names.h"

namespace GuildWar {
struct Msg_S2C_GuildWar_Send_Init;
struct Msg_S2C_GuildWar_Update_War_Info;
struct sGuildWarColumnInfo;
}
namespace InterMsg {
struct InterGhost;
}
namespace MarrySystem {
struct S_C_DisMateTitle;
}
class SceneHeadNameItemData;

// Listens for all name plates, and hands each piece of news to the plate that it concerns. So a
// blow costs the same in a crowd as in a duel. The object lives as long as there are plates.
class PlateEvents : public Object, public Listener {
public:
    using Plate = Ref<SceneHeadNameItemData>;
    using Record = Ref<InterMsg::InterGhost>;

    static void enter(const Plate& plate);
    static void leave(const Plate& plate);

    PlateEvents();

    // guild_war_names.cpp
    void InitPlayersCamp();
    void UpdateRoleName(const Record& record);
    void UpdateMosterName(const Record& record);
    int32_t GetColumnId(int32_t x, int32_t y) const;  // -1 if no column stands there
    Ref<GuildWar::sGuildWarColumnInfo> GetColumnInfo(int32_t id) const;

private:
    Plate playerPlate(uint32_t id) const;  // none if the object isn't a player

    void rename(uint32_t id);  // also renews the owner's name over his pet
    void renamePetOf(const Record& owner);
    void renameTold(const ValueMap& news);
    void renameByNumber(int64_t id);
    void renameHero();
    void renamePlayers();
    void onRebirth(std::optional<int64_t> id);
    void onPlayerChange(int64_t id);
    void onPlayerDetails(const ValueMap& details);
    void onEffect(const ValueMap& effect);
    void onTalkWindow(const ValueMap& window);
    void onMarriage(const Ref<MarrySystem::S_C_DisMateTitle>& marriage);
    void onRide(const Text& id);
    void onNameSetting();

    void onShip(const Text& id);
    void onBodyChange(const Record& record);
    void onGroupChange();
    void onRealm(int64_t id);
    void onCamp(const Record& record);
    void onTitle(int64_t id);
    void onTitleSetting();
    void onStatus(const Value& param);
    void onTaskMark(const Record& npc);
    void ProcessDynamicOwnerInfoChange(const ValueMap& change);

    void onHealth(const ValueMap& health);
    void onHealthColor(const ValueMap& color);
    void onBossDeath(const ValueMap& death);
    void onRelive(const ValueMap& relive);

    void onWarData(const Value& message);
    void onWarColumns(const Value& message);
    void onWarCamp(const Record& record);

    static inline Ref<PlateEvents> instance;

    Map<uint32_t, Plate> plates;  // by the ids of their objects
    Ref<GuildWar::Msg_S2C_GuildWar_Update_War_Info> warInfo;
    Ref<GuildWar::Msg_S2C_GuildWar_Send_Init> warColumns;
};
