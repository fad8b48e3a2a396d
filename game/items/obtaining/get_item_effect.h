#pragma once

#include "core/events/event_handler.h"
#include "ui/kit/effect_slot.h"

namespace DisItem {
struct DisplayPanel;
struct ItemInfo;
}
namespace engine {
class Grid;
class ScrollView;
class Texture;
}
class GetItem;
struct WindowReply;

// Shows above all windows what the player has just received: an award item by item, a draw as cells
// that flicker before they settle. It lives as long as the interface, and closes by itself.
class GetItemEffect : public Component, public Listener {
public:
    void CommonLuaMsg(const WindowReply& reply);
    // It joins one that is shown, and follows a draw.
    void ShowAward(const Ref<DisItem::DisplayPanel>& award);
    // It follows an award that is shown.
    void ShowDraw(const Ref<DisItem::DisplayPanel>& draw, double afterSeconds);
    void Close_Click();
    void Close();

    Ref<Node> mObj;  // all that is seen
    Ref<ScrollView> ItemSv;
    Ref<Grid> mGrid;
    Ref<Node> btnGo;
    Ref<Label> mBtnTimeLab;
    Ref<Sprite> effectSpr;
    Ref<GetItem> cellBlueprint;

    bool isXunBao = false;  // what came last was a draw
    bool canClose = true;
    Map<int32_t, Ref<Texture>> allicons;  // of the draws' items, by type

protected:
    void onCreate() override;
    void onStart() override;
    void onDisable() override;
    void onDestroy() override;

private:
    Routine reveal();
    Routine prepareDraw(Ref<DisItem::DisplayPanel> draw, double afterSeconds);
    Routine fetchIcons(Ref<DisItem::DisplayPanel> draw);
    void keepIcon(int32_t typeId, const Text& path, const Ref<Texture>& icon);
    Routine countDown();
    Routine goToForeground();
    void open();
    void showNext();
    void hide();
    void arrange();
    void empty();
    void allowClosing(bool isAllowed);

    List<Ref<DisItem::ItemInfo>> unrevealed, afterDraw;
    List<Text> allIconsStr;  // each is held once at the texture manager
    RoutineSlot revealing{this}, mTasklet{this}, mCountTimeCor{this};
    EffectSlot glitter{this};
};
