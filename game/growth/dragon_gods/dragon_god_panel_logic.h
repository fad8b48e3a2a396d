#pragma once

#include "core/model_manager.h"
#include "core/time/answer_slot.h"

namespace DragonGod {
struct DragonGodData;
struct DragonGodPartData;
struct S_C_ActDragonGodSucc;
struct S_C_DragonGodDressModelSucc;
struct S_C_DragonGodStarPanel;
struct S_C_DragonGodUpStarSucc;
}
namespace InterMsg {
struct InterItem;
}
struct DragonGodBallBestAttrDB;
struct DragonGodBallDressDB;
struct DragonGodBallSuitDB;
struct DragonGodGradeDB;
struct DragonGodOverviewDB;
struct DragonGodStarDB;

namespace LogicLibrary {

// Keeps the player's dragon gods as the server told them last. It also knows what can be done for
// them, and which balls they wear.
class DragonGodPanelLogic : public ModelBase {
public:
    using God = Ref<DragonGod::DragonGodData>;
    using Part = Ref<DragonGod::DragonGodPartData>;
    using Ball = Ref<InterMsg::InterItem>;

    enum Function : int32_t { Stars = 134401, Balls, Activation };
    enum Look : int32_t { Owned = 1, Worn };
    static constexpr const char* systemName = "DragonGod";
    static constexpr int32_t ballPlaces = 9;

    // Events: the dragon gods have changed, or another one is chosen.
    static constexpr const char* DragonGodStarPanel = "DragonGodPanelLogic_DragonGodStarPanel";
    static constexpr const char* DragonGodUpStarSucc = "DragonGodPanelLogic_DragonGodUpStarSucc";
    static constexpr const char* DragonGodDressModelSucc =
        "DragonGodPanelLogic_DragonGodDressModelSucc";
    static constexpr const char* ActDragonGodSucc = "DragonGodPanelLogic_ReceiveActDragonGodSucc";
    static constexpr const char* RefreshDragonGodItemShow =
        "DragonGodPanelLogic_RefreshDragonGodItemShow";
    // The balls have changed.
    static constexpr const char* ItemChange = "DragonGodPanelLogic_ItemChange";
    // Carries the head that the player has tapped.
    static constexpr const char* SelectSkill = "DragonGodPanelLogic_SelectSkill";

    void choose(const God& god);

    // Each kind of request waits for its answer. Requests about balls are only answered by the
    // items that move.
    void RequestActivePanelData();
    void RequestDragonGodStarPanel();  // for scripts; gets the same answer
    // Adds a star to a part. The first star lights it.
    void RequestDragonGodUpStar(int32_t dragonGodId, int32_t partId);
    // Takes on the god's look, or takes it off.
    void RequestDragonGodDressModel(int32_t dragonGodId);
    void RequestActDragonGod(int32_t dragonGodId);
    void RequestDressDragonGodBall(int32_t dragonGodId, int32_t ballPos);
    void RequestUnDressDragonBall(int32_t dragonGodId, int32_t dressPos);
    void RequestDecomposeBall(const List<int32_t>& positions);

    void ReceiveDragonGodStarPanel(const Ref<DragonGod::S_C_DragonGodStarPanel>& list);
    void ReceiveDragonGodUpStarSucc(const Ref<DragonGod::S_C_DragonGodUpStarSucc>& result);
    void ReceiveDragonGodDressModelSucc(const Ref<DragonGod::S_C_DragonGodDressModelSucc>& result);
    void ReceiveActDragonGodSucc(const Ref<DragonGod::S_C_ActDragonGodSucc>& result);

    // dragon_god_rules.cpp
    static Ref<DragonGodOverviewDB> GetDragonGodOverviewDB(const God& god);
    static Ref<DragonGodGradeDB> GetDragonGodGradeDB(const God& god);
    static Ref<DragonGodGradeDB> nextGradeOf(const God& god);
    static Ref<DragonGodStarDB> GetDragonGodStarDB(const Part& part, const God& god);
    static bool DragonGodIsCanActive(const God& god);  // it sleeps, and all its parts are lit
    static bool DargonGodPartIsCanActive(const God& god, const Part& part);
    static bool SpecifyPositionIsMaxStar(const Part& part, const God& god);
    static bool SpecifyPositionIsCanUpStar(const Part& part, const God& god);
    static bool DragonGodIsCanUpStar(const God& god);  // one of its lit parts can get a star

    // balls/dragon_ball_rules.cpp
    static Ref<DragonGodBallDressDB> GetDragonGodBallDressDB(const God& god, int32_t place);
    static Ref<DragonGodBallBestAttrDB> GetDragonGodBallBestAttrDB(int32_t typeId);
    static Ref<DragonGodBallSuitDB> GetDragonGodBallSuitDB(const God& god, int32_t phase);
    static Ball GetDragonGodDressItem(const God& god, int32_t place);  // the best ball of the bag
    static Ball wornAt(const God& god, int32_t place);
    static bool DragonGodDressItemRedPointState(const God& god, int32_t place);
    static bool DragonGodIsCanDress(const God& god);
    Ball GetGetDragonGodPositionDressItem(int32_t subType) const;  // worn by the chosen god
    bool isBetterThanWorn(const Ball& ball) const;
    static List<Ball> GetCurDragonGodDressItemList(const God& god);
    static bool SuitIsActive(const God& god);
    // Returns the phase of the poorest ball, or 1 if any is missing.
    static int32_t GetSuitPhase(const God& god);
    static int32_t GetSuitActiveNum(const God& god, int32_t suitPhase);

    // The balls that are ticked to be decomposed. If a ball of another type comes into the place of
    // a ticked one, it isn't ticked.
    void DragonGodBallBagGouItemsAdd(const Ball& ball);
    void DragonGodBallBagGouItemsRemoveToPos(int32_t position);
    void DragonGodBallBagGouItemsClear();
    List<Ball> ticked() const;
    int32_t GetDecomposeGrade() const;  // the points that the ticked balls yield
    void RequestDecomposeBallClickBtn();

    List<God> gods;
    God GetBallPanelCurSelectDragonGodData;  // the chosen god, or none

private:
    God find(int32_t dragonGodId) const;
    static void OpenUnLockPanel(const God& god);

    DeedSlot raising, changingLook, activating, dressing, undressing, decomposing;
    Map<int32_t, int32_t> tickedTypes;  // the types of the ticked balls, by position
};

}
