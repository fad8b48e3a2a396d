#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace alchemy {
struct S_C_ElixirInfo;
struct S_C_SingleAlchemyInfo;
struct S_C_UpdateAlchemyInfo;
struct S_C_UpdateLeachInfo;
struct SingleElixirInfo;
}
struct leach_attrDB;

namespace LogicLibrary {

// Keeps the elixirs as the server told them last. An elixir is refined with medicine souls, up to a
// limit for each, and extracts inner pills, which raise its level.
class AlchemyPanelLogic : public ModelBase {
public:
    using Elixir = Ref<alchemy::SingleElixirInfo>;

    enum Operation : int32_t { Refine = 1, Extract };
    static constexpr const char* SYSTEMLUA_NAME = "alchemy";
    static constexpr const char* AlchemyPanel_Data = "AlchemyPanelLogic_AlchemyPanel_Data";
    static constexpr const char* SingleAlchemyData = "AlchemyPanelLogic_SingleAlchemyData";
    static constexpr const char* AlchemyScheduleyData = "AlchemyPanelLogic_AlchemyScheduleyData";
    static constexpr const char* LeachScheduleData = "AlchemyPanelLogic_LeachScheduleData";

    void ask();
    // Sends nothing while the last operation awaits its answer.
    void operate(Operation operation, int32_t elixir);

    void UpdateAlchemyPanelData(const Ref<alchemy::S_C_ElixirInfo>& all);
    void UpdateSingleAlchemyData(const Ref<alchemy::S_C_SingleAlchemyInfo>& some);
    void UpdateAlchemyScheduleyData(const Ref<alchemy::S_C_UpdateAlchemyInfo>& change);
    void UpdateLeachScheduleData(const Ref<alchemy::S_C_UpdateLeachInfo>& change);

    Elixir find(int32_t id) const;  // none before the server has told the elixir

    // alchemy_rules.cpp
    static Ref<leach_attrDB> leachRowOf(const Elixir& elixir);
    // Returns whether the bag holds a medicine soul that the elixir still takes.
    static bool canRefine(const Elixir& elixir);
    static bool canExtract(const Elixir& elixir);
    static bool isRefined(const Elixir& elixir);  // it has taken all the souls that it ever can
    static bool isExtracted(const Elixir& elixir);
    static Map<int32_t, int64_t> attributesOf(const Elixir& elixir);
    static int64_t powerOf(const Elixir& elixir);
    // Returns what the elixir's level adds to its fight power, in percent.
    static int32_t bonusOf(const Elixir& elixir);

private:
    Elixir known(int32_t id) const;  // logs an error if the elixir is unknown

    Map<int32_t, Elixir> elixirs;
    // The server answers some operations with the whole list. So a list that wasn't asked for ends
    // the wait of `operating`.
    DeedSlot listing, operating;
};

}
