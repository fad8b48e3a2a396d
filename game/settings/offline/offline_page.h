#pragma once

#include "core/time/answer_slot.h"
#include "engine/widgets/label.h"
#include "settings/pages/settings_page.h"
#include "ui/kit/effect_slot.h"

class PubItemInitData;
struct ChangedItem;
struct WindowReply;

// Three names, one above the other, that a swipe rolls on by one.
class Setting3DOfflineSlider : public Component {
public:
    void show(const List<Text>& names);
    void onPress(bool down);
    void Step(bool up);

    List<Ref<Label>> labels;  // from the top
    Callback<bool> stepped;   // for scripts, which may then change the names

private:
    void settle(bool up);

    void printNames() const;

    List<Text> names_;
    int32_t chosen_ = 1;  // index of the name in the middle
    Vec2 startPos2;
    bool isRolling = false;
};

// The page that shows how long the hero can still fight while the player is away, and the cards
// that add to it.
class Setting3DOfflineData : public SettingsPageData {
public:
    struct HookPoint : Object {
        int32_t key = 0;
        Text monsterName;
        int32_t monsterLv = 0;
        Text mapName, pos;
        int32_t mapLevel = 0;
    };

    void OnUse(const Ref<Node>& button);

    Ref<Node> objContent;  // hidden until the server has answered
    Ref<Label> labelRemainTime, labelShow, labelRemainTimeDown;
    Ref<Label> labelTip1, labelTip2, labelTip3;
    Ref<Node> itemParent;
    List<Ref<Label>> labelAddTime;  // like the buttons, one for each card
    List<Ref<Node>> useButtons;
    Ref<Sprite> objFingerLeft;
    Ref<Setting3DOfflineSlider> Maps, Monsters;

    Callback<int32_t> LogicOnUse;  // the card, from 0
    CountdownSlot statusLeft{this};
    EffectSlot fingerEffect{this};

protected:
    void onCreate() override;
};

namespace LogicLibrary {

// The first two cards add offline time; the others give a timed status.
class Setting3DOfflineLogic : public ViewLogic<Setting3DOfflineData> {
public:
    Setting3DOfflineLogic();

    void LogicStart();
    void LogicOnUse(int32_t card);
    void CommonLuaMsg(const WindowReply& reply);
    void OnItemChange(const ChangedItem& change);

    static Text FormatTime(int32_t seconds);   // as a clock
    static Text FormatTime2(int32_t seconds);  // in hours and minutes
    static Text GetButtonText(int32_t held);

protected:
    void bind() override;

private:
    void addCard(int32_t typeId, const Text& description);
    void showCounts();
    void showStatus();
    void showPlaces();

    DeedSlot spending;  // a request that uses a card
    int32_t spentPlace = -1;
    List<int32_t> hookCardIDs;
    List<Ref<PubItemInitData>> icons;
    int32_t number1 = -1;  // how many of the first card the bag held when the page started
};

}
