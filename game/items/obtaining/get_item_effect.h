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
// that flicker before they settle. The panel lives as long as the interface, and closes by itself.
class GetItemEffect : public Component, public Listener {
public:
    void CommonLuaMsg(const WindowReply& reply);
    // Each show waits until the one before it is closed, but an award joins an award before it.
    void ShowAward(const Ref<DisItem::DisplayPanel>& award);
    void ShowDraw(const Ref<DisItem::DisplayPanel>& draw, double afterSeconds);
    void Close_Click();
    void Close();

    Ref<Node> mObj;  // everything that is seen of the panel
    Ref<ScrollView> ItemSv;
    Ref<Grid> mGrid;
    Ref<Node> btnGo;
    Ref<Label> mBtnTimeLab;
    Ref<Sprite> effectSpr;
    Ref<GetItem> cellBlueprint;

    bool canClose = false;
    Map<int32_t, Ref<Texture>> allicons;  // the icons of the draws' items, by type

protected:
    void onCreate() override;
    void onStart() override;
    void onDisable() override;
    void onDestroy() override;

private:
    struct Show {
        List<Ref<DisItem::ItemInfo>> award;  // the items that aren't shown yet
        Ref<DisItem::DisplayPanel> draw;     // none for an award
        double earliest = 0;                 // when the show may begin, by Clock::realTime()
        List<int32_t> awaitedIcons;
    };

    void next();             // opens the first show
    void end(size_t count);  // ends the first `count` shows and opens the next one
    Routine showAward();
    Routine showDraw();
    List<int32_t> fetchIcons(const Ref<DisItem::DisplayPanel>& draw);
    void keepIcon(int32_t typeId, const Text& path, const Ref<Texture>& icon);
    Routine countDown();
    Routine goToForeground();
    void open();
    void arrange();
    void allowClosing(bool isAllowed);

    std::deque<Show> shows;  // the first one is open or about to open
    List<Text> allIconsStr;  // the paths of all icons, which are given back at the end
    RoutineSlot showing{this}, mCountTimeCor{this};
    EffectSlot glitter{this};
};
