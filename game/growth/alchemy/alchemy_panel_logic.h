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

// The elixirs as the server told them last. One is refined with medicine souls, each up to its cap,
// and takes in the strength of inner pills, level by level.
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
    void operate(Operation operation, int32_t elixir);  // waits for the answer

    void UpdateAlchemyPanelData(const Ref<alchemy::S_C_ElixirInfo>& all);
    void UpdateSingleAlchemyData(const Ref<alchemy::S_C_SingleAlchemyInfo>& some);
    void UpdateAlchemyScheduleyData(const Ref<alchemy::S_C_UpdateAlchemyInfo>& change);
    void UpdateLeachScheduleData(const Ref<alchemy::S_C_UpdateLeachInfo>& change);

    Elixir find(int32_t id) const;  // none before the server has told it

    // alchemy_rules.cpp
    static Ref<leach_attrDB> leachRowOf(const Elixir& elixir);
    static bool canRefine(const Elixir& elixir);  // the bag holds something for it
    static bool canExtract(const Elixir& elixir);
    static bool isRefined(const Elixir& elixir);  // with all souls that it takes
    static bool isExtracted(const Elixir& elixir);
    static Map<int32_t, int64_t> attributesOf(const Elixir& elixir);
    static int64_t powerOf(const Elixir& elixir);
    static int32_t bonusOf(const Elixir& elixir);  // by its level, in percent

private:
    Elixir known(int32_t id) const;  // an unknown one is an error

    Map<int32_t, Elixir> elixirs;
    DeedSlot listing, operating;  // a list that nobody has asked for answers a deed, too
};

}
