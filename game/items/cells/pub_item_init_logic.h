#pragma once

#include "core/time/slots.h"
#include "items/cells/pub_item_init_data.h"

struct ChangedItem;
struct itemdefDB;

namespace LogicLibrary {

// Draws one common item icon, and answers its clicks.
class PubItemInitLogic : public ViewLogic<PubItemInitData> {
public:
    PubItemInitLogic();

    // pub_item_init_logic.cpp: what the view calls. Methods that get a view do nothing if it isn't
    // the view of this object.
    void Create(const Ref<Object>& param);
    void PlayEffect(const Ref<Object>& view);
    void ScaleToMin(const Ref<Object>& view);
    void CreateGodHoodEffect(const Ref<Object>& view);
    void OnDestroy(const Ref<Object>& view);
    void LoadDone();  // for scripts that load a picture themselves

    // pub_item_clicks.cpp
    void On_Click(const Ref<Object>& view);

    Ref<ItemParam> mParam;
    Ref<Node> mShenHunItem;  // a god-hood display that a script has put on the icon
    Map<Text, Ref<Node>> effectPool;
    int32_t IconId = 0;  // the id of the shown picture

private:
    void bind() override;
    bool isOwn(const Ref<Object>& view) const;
    void onItemChange(const ChangedItem& change);
    void onMoneyChange();
    void refreshTag();
    void levelChanged();
    void popUp();
    void linkDrag();
    void dropGodHood();

    // pub_item_face.cpp
    void showEmpty();
    void showFace();
    void showCount();
    void showMarks(const Ref<InterMsg::InterItem>& item);
    void showFashion();
    void showName(const Ref<itemdefDB>& row);
    void showLevel(const Ref<itemdefDB>& row);
    void showQuality(const Ref<itemdefDB>& row);
    void showPicture(const Ref<itemdefDB>& row);
    void showGrey(bool isGrey);
    Ref<InterMsg::InterItem> shownItem() const;
    void showTag(const Ref<InterMsg::InterItem>& item);

    bool takesSecondTap() const;
    void ShowClick();

    bool isAllGrey = false;
    RoutineSlot mWaitForDbClickCor;  // a first tap waits for the second
    LoadSlot effectLoad{this};
};

}
