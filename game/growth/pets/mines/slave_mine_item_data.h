#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"
#include "ui/kit/effect_slot.h"

namespace SlaveMine {
struct singleMineInfo;
}
namespace engine {
class Grid;
}
class SlaveMinePlayerData;
struct SlaveMine_configDB;

// A mine with the players who have a pet in it. What the player can do there depends on the tab.
class SlaveMineItemData : public BQBaseData {
public:
    using Mine = Ref<SlaveMine::singleMineInfo>;
    enum Tab { Joining = 1153, Plundering, Own };
    enum Request { Refresh, Join = 201, Plunder = 301, Collect = 401 };

    void InitData(const Mine& mine, Tab tab, int32_t rate, int32_t secondsLeft);
    void UpdateMineAward(const Mine& mine);
    bool shows(const Mine& mine) const;  // whether all but the yield is the same as shown

    // For scripts, runs when the player's pet has dug something up.
    void ShowMineEffect(int32_t mine);

    void ClickButton();       // joins or plunders the mine
    Callback<int32_t> asked;  // gets one of the requests
    Callback<> swapped;       // runs when the player wants another pet there

    Ref<Label> name_lbl, yield_lbl, owner_lbl, time_lbl;
    Ref<Sprite> yield_spr, owner_spr, plunder_btn;
    Ref<TextureWidget> picture_tex;
    Ref<Grid> place_grid;
    Ref<SlaveMinePlayerData> player_pref;

protected:
    void onCreate() override;

private:
    void showYield();
    void showOwner();
    void showPlaces();
    void startCountdown(int32_t secondsLeft);
    Text timeText(int32_t left) const;
    bool canBeJoinedLater() const;
    void timeIsUp();
    void touchWorker(int32_t place);
    void collectFrom(int32_t place);
    bool isOwn(int32_t place) const;
    Routine ShowChatText();

    List<Ref<SlaveMinePlayerData>> places;
    Mine mine;
    Ref<SlaveMine_configDB> row;
    Tab tab = Joining;
    int32_t mineRate = 1;
    // The countdown runs. Without it, the mine can't be joined or plundered.
    bool isRunning = false;
    CountdownSlot timeLeft{this};
    RoutineSlot chatting{this};
    EffectSlot glow{this};
};
