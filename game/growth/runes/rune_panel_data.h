#pragma once

#include "core/custom_behavior.h"
#include "core/time/answer_slot.h"
#include "engine/widgets/list.h"
#include "ui/kit/effect_slot.h"

namespace TalentSystem {
struct Consume;
struct Talentsystem;
}
class AttributeRow;
class RuneItemData;

// The page of runes, and in another tab that of glyphs. Both are called talents. The player chooses
// one and raises it. The five runes stand in a ring; of the seven glyphs, one stands in the middle
// of the ring.
class RunePanelData : public CustomBehavior {
public:
    void Requestor(const Ref<FullShieldWindowMsg>& menu) override;
    void OnLevelup();
    void OnCheck();
    void OnHelp();

    Ref<TextureWidget> textureBg;
    Ref<Node> itemParent;
    Ref<RuneItemData> itemBlueprint;

    Ref<Label> labelNoOpenTip;
    Ref<Node> objRightContent, objRightDown;
    Ref<RuneItemData> selectRightItem;
    Ref<Grid> attr_grid;
    Ref<AttributeRow> attribute_pref;
    Ref<Node> costItem, objCheck, labelMaxLevelTip, levelup_btn;

private:
    using State = Ref<TalentSystem::Talentsystem>;
    struct Page {
        const char* function;
        int32_t count, around;  // the number of talents, and how many of them stand in the ring
        // The numbers of the page's requests, of the reply with its talents, and of its help.
        int32_t ask, choose, raise, reply, help;
        const char* ground;
    };
    static const Page pages[];

    void askForTalents();
    void showPage(const State& state);
    void showChosen(const State& state);
    void showRaised(const State& state);
    void showNeeds(const Ref<TalentSystem::Consume>& needs);
    void OnTalkID(const List<int32_t>& numbers, int32_t from);
    void SelectLeftItem(const Ref<RuneItemData>& item);
    void choose(int32_t talent);
    void redrawSoon();
    void showRing();
    bool canRise(int32_t talent) const;
    int32_t meantId() const;
    bool isLocked(int32_t talent) const;

    const Page* page = nullptr;
    List<int32_t> talents;  // in the order of their places; the id of a locked one is negative
    int32_t chosenId = 0;   // the talent beside the ring; negative if it is locked
    int32_t askedId = 0;    // the talent that was tapped last, until the server describes it
    Map<int32_t, int32_t> consumeDic;
    DeedSlot choosing, raising;
    EffectSlot success{this}, successInRing{this};
    RefreshSlot redraw{this, &RunePanelData::showRing};
};
