#pragma once

#include "core/events/event_handler.h"
#include "engine/names.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"

namespace InterMsg {
struct InterItemDef;
}
class QuickHPMoreItem;
struct ChangedItem;

// Drinks one health potion of the chosen kind. Its arrow opens the list of all kinds.
class QuickHPButton : public Component, public Listener {
public:
    void Init();
    void SelectItemID(int32_t itemID);
    void RefreshNumber();
    void OnButtonClick();
    void OnMore();
    void BeginCD(float seconds);
    void OnItemChange(const ChangedItem& change);
    void OnVMHotkeyClick(int32_t index);

    Ref<Sprite> spriteCD;
    Ref<TextureWidget> textureIcon;
    Ref<Label> labelNumber;
    Ref<Node> btnMore, objMoreContent;
    Ref<Grid> itemGrid;
    Ref<QuickHPMoreItem> moreItemBlueprint;

    List<int32_t> itemIDs;  // the kinds of potions, the strongest first
    Ref<InterMsg::InterItemDef> itemDef;

protected:
    void onEnable() override;
    void onFrame() override;
    void onDisable() override;

private:
    static constexpr float listSeconds = 10;

    std::optional<int32_t> weakestAtHand() const;
    Text whyNotDrink() const;  // empty if the player may drink
    void showList(bool shown);
    void coolDown();

    int32_t number = 0;
    bool mCDBegin = false;
    float mCDTime = 0, mCurCDTime = 0;
    // Seconds until the list closes. They pass only while it is open.
    float mOpenTime = listSeconds;
};

// A row of the list: one kind of potion.
class QuickHPMoreItem : public Component {
public:
    void Init(int32_t itemID, const Ref<QuickHPButton>& button);
    void OnItemClick();

    Ref<TextureWidget> textureIcon;
    Ref<Label> labelNumber;

private:
    int32_t itemID = 0, number = 0;
    Ref<QuickHPButton> quickButton;
};
