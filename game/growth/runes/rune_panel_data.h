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

// Talents that are chosen and raised one by one: the five runes of one tab stand in a ring, the
// seven glyphs of another in a ring with one in the middle.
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
        int32_t count, around;                    // so many talents, the last ones in the middle
        int32_t ask, choose, raise, reply, help;  // numbers of its requests, its list, its help
        const char* ground;
    };
    static const Page pages[];

    void askForTalents();
    void showPage(const State& state);
    void showChosen(const State& state);
    void showRaised(const State& state);
    void showNeeds(const Ref<TalentSystem::Consume>& needs);
    void OnTalkID(const List<int32_t>& numbers, int32_t from);
    void SelectLeftItem(int32_t talent);
    void redrawSoon();
    void showRing();
    bool canRise(int32_t talent) const;
    int32_t meantId() const;
    bool isLocked(int32_t talent) const;

    const Page* page = nullptr;
    List<int32_t> talents;  // in their places; a locked one is negative
    int32_t chosenId = 0;   // also negative
    int32_t askedId = 0;    // the last one that was tapped, until the server shows it
    Map<int32_t, int32_t> consumeDic;
    DeedSlot choosing, raising;
    EffectSlot success{this}, successInRing{this};
    RefreshSlot redraw{this, &RunePanelData::showRing};
};
