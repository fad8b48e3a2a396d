#pragma once

#include "activities/offline/offline_content.h"
#include "core/time/answer_slot.h"
#include "ui/panels/view_logic.h"

namespace engine {
class Label;
class Sprite;
}

// One of the two ways to claim (普通领取, 双倍领取): what it brings, and bars that grow to where
// the hero will stand.
class OfflineOffer : public Component {
public:
    void show(const OfflineContent::Offer& offer, std::optional<float> present);
    void light(bool isLight);

    Ref<Label> LabelExp, LabelYuanBao, LevelUpTitleLevel;
    // The player's level now, what the claim adds to it, and what is left for a new level.
    Ref<Sprite> SliderExp, SliderExp2, SliderExp3;
    Ref<Sprite> button;

private:
    Routine AddExpHander(float target, bool isLevelUp);

    RoutineSlot growing{this};
};

// The page on which a player claims the experience of his absence.
class OfflineData : public CustomBehavior {
public:
    void OnSingleExpClick();
    void OnDoubleExpClick();

    void HandleContent(const OfflineContent& content);

    Ref<Label> LabelHour, LabelMinute, Label_Minute, Label_Second;
    Ref<Node> objDeadLine;
    Ref<OfflineOffer> single, twice;

protected:
    void onCreate() override;
    void onStart() override;

private:
    void SetOffTime(int32_t seconds);
    void SetDeadTime(int32_t seconds);

    CountdownSlot deadline{this};
};

namespace LogicLibrary {

// Asks the server for the page's content, and claims the experience.
class OffLineLogic : public ViewLogic<OfflineData> {
public:
    OffLineLogic() : ViewLogic("OffLine_Awake") {}

private:
    void bind() override;
    void ask();
    void claimPlain();
    void claimDouble();
    void claim(const Text& way);
    void OnNpcTalkWindow(const ValueMap& talk);

    DeedSlot claiming;
};

}
