#pragma once

#include "core/custom_behavior.h"
#include "core/time/slots.h"
#include "engine/widgets/label.h"

namespace GameActivity {
struct IconPic;
}

// An icon that opens its function. It decides by itself whether it is shown, and with which
// picture, red point, glow and count-down.
class IconButtonData : public BQBaseData {
public:
    static constexpr int32_t premium = 1337;
    static constexpr int32_t groupIcons[] = {9999, 9998, 9997, 9996};  // in the order of the groups

    void Init(int32_t uid, int32_t limittime);  // seconds to count down, or 0
    void takePicture();  // called again when the server names another picture
    void Unlist();       // the server doesn't list the icon any more: hides it until the next Init
    Text GetTexPath(int32_t uid, int32_t limittime) const;

    void UpdateView();

    void HandleUIDOpen();

    // The glow of a function that is new.
    void HandleOpenEffect();
    void ShowEffect(bool show);
    void CreatEffect(const Ref<Sprite>& sprite);
    void OnUpdateRedPoint();

    void TimeActive(int32_t seconds);
    void CountTime(int32_t seconds);
    void UpdateCountDownSpecified(int32_t seconds);

    void UpdateBigNewEventData();
    void GameMoneyChange();
    void ChangeDaiBi(const Text& text);

    // icon_button_click.cpp: a click and what it opens.
    void OnClick();
    void OnButtonScale();
    void dropPress();
    void OnButtonClicked();  // what a click leads to
    void ParseBigNewEvent(int32_t activityID);
    void OnClickStorylinePanelBtn();
    void OnClickDebrisBtn();
    void TweenStop();

    Ref<Node> suo_go;  // the lock of a boss icon
    Ref<Node> mICON, objRedPoint, objOpenEffect, TimeObj;
    Ref<Label> name_lbl, TimeLabel, BigNewName;
    Ref<Node> particleEffectParent;
    Ref<Label> daibi_lbl;  // premium tokens
    Ref<Sprite> effectsprite;
    Text fixedPicture;  // shown instead of the function's picture

    int32_t UID = 0;
    int32_t eventID = 0, activityID = -1;  // the big event that the icon shows

protected:
    void onCreate() override;
    void onStart() override;
    void onDisable() override;

private:
    bool isBoss() const;
    Text ownEffect() const;  // the effect that the icon always shows; empty for none
    Ref<Sprite> effectHolder() const;
    bool isOpen() const;
    Text picturePath() const;
    void showPicture(const Text& path);
    void showName();
    void timeIsUp();
    void bob();
    void forgetThatItIsNew();

    RefreshSlot openCheck{this, &IconButtonData::HandleUIDOpen};
    CountdownSlot count{this};
    // The record that the count-down began with. A newer one may exist by now.
    Ref<GameActivity::IconPic> counted;
    float clickTime = 0;
    bool isUnlisted = false;
};

namespace LogicLibrary {

// For scripts that give the icons a logic.
class IconButtonLogic : public Object {};

}
