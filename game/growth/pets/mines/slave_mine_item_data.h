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

// A mine, with all who have a pet in it. What can be done there goes by the tab.
class SlaveMineItemData : public BQBaseData {
public:
    using Mine = Ref<SlaveMine::singleMineInfo>;
    enum Tab { Joining = 1153, Plundering, Own };
    enum Request { Refresh, Join = 201, Plunder = 301, Collect = 401 };

    void InitData(const Mine& mine, Tab tab, int32_t rate, int32_t secondsLeft);
    void UpdateMineAward(const Mine& mine);
    bool shows(const Mine& mine) const;  // but for its yield

    void ShowMineEffect(int32_t mine);  // for scripts

    void ClickButton();       // joins or plunders it
    Callback<int32_t> asked;  // with one of the requests
    Callback<> swapped;       // he wants another pet there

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
    bool isRunning = false;  // its time wasn't up when it was shown
    CountdownSlot timeLeft{this};
    RoutineSlot chatting{this};
    EffectSlot glow{this};
};
